/*
 * Checks how pairs of sentences pass between the document and the translation memory: sent to its
 * pane, registered singly or in a batch, and adopted into the text. The fake memory records what
 * reaches it. For a batch, the fixture's fields play the user: batch is the choice in the dialog,
 * counted is what the dialog was offered, and stopsAt is the position at which the user stops. The
 * summary message at the end of a batch is compared number by number.
 */
#include "client/cmd/memory_batch.h"
#include "client/cmd/memory_command.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"
#include "tests/client/cmd/command_fixture.h"
#include "tests/client/frames/fake_memory.h"

using namespace model;
using testing::ElementsAre;
using testing::Pair;

namespace {

class MemoryCommand : public CommandTest
{
protected:
    MemoryCommand()
    {
        module = &memory;
        open();
    }
    void lock(int sentence, std::uint16_t flags)
    {
        pane.model().SetSentFlags(atSentence(sentence), flags, Action::New);
    }
    // Hides the fixture's memory() function by name only; commands still call that one through
    // CommandServices and get this object by way of module.
    FakeMemory memory;
};

TEST_F(MemoryCommand, TheCurrentPairGoesToThePane)
{
    add(u"One.", u"一。");
    add(u"", u"");
    pane.MoveCaret(at(1, 0));
    run(CommandId::SendSentenceToMemory);
    ASSERT_TRUE(memory.shown);
    EXPECT_EQ(memory.shown->source, "One.");
    EXPECT_EQ(memory.shown->translation, sjis(u"一。"));
    EXPECT_TRUE(memory.isShownHuman);
    // The origin stands in the flags from bit 8 up. With a machine origin the same pair is no
    // longer shown as human.
    lock(1, SentenceFlag::Translated | int(Origin::Machine) << 8);
    run(CommandId::RegisterSentence);
    EXPECT_FALSE(memory.isShownHuman);
    EXPECT_THAT(memory.calls, ElementsAre("add"));

    // Sentence 2 is empty on both sides: neither command shows a pair, and the single "add" is
    // still the one from sentence 1.
    memory.shown.reset();
    pane.MoveCaret(at(2, 0));
    run(CommandId::SendSentenceToMemory);
    run(CommandId::RegisterSentence);
    EXPECT_FALSE(memory.shown);
    EXPECT_THAT(memory.calls, ElementsAre("add"));
}

TEST_F(MemoryCommand, TakesOverWhatThePaneHasAsOneStep)
{
    add(u"3 cats", u"ねこ");
    pane.MoveCaret(at(1, 0));
    memory.shown = {"2 cats", sjis(u"3 匹の猫")};
    run(CommandId::AdoptMemoryPair);
    const LineAddress line = atSentence(1);
    // Only the translation is taken over. The source keeps its "3 cats", although the pane has "2
    // cats".
    EXPECT_EQ(pane.model().GetDisplayText(line, Side::Source), "3 cats");
    EXPECT_EQ(pane.model().GetDisplayText(line, Side::Target), sjis(u"3 匹の猫"));
    // The mask leaves the origin, in bits 8 to 11, and the bit 0x02: the origin must now be 1 and
    // that bit set.
    EXPECT_EQ(pane.model().GetSentFlags(line) & 0x0F02, 0x0102);
    // The caret goes to the end of the new translation: a digit, a blank and three characters of
    // two bytes make 8.
    EXPECT_EQ(pane.GetCaretPos(), at(1, 8, target));
    run(CommandId::Undo);
    EXPECT_EQ(pane.model().GetDisplayText(line, Side::Target), sjis(u"ねこ"));

    memory.shown.reset();
    run(CommandId::AdoptMemoryPair);
    EXPECT_EQ(pane.model().GetDisplayText(line, Side::Target), sjis(u"ねこ"));
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::NoPairToAdopt));
}

TEST_F(MemoryCommand, RegistersBySelectionLockAndBookmark)
{
    for (const char16_t* source : {u"A", u"B", u"C", u"D", u"E"})
        add(source, u"x");
    add(u"only a source", u"");
    // A and E stay without a lock, B gets both, C the user's and D the translation's. E and the
    // sentence without a translation get the same bookmark.
    lock(2, SentenceFlag::TranslationLock | SentenceFlag::UserLock);
    lock(3, SentenceFlag::UserLock);
    lock(4, SentenceFlag::TranslationLock | int(Origin::Machine) << 8);
    pane.model().SetBookmarkBits(atSentence(5), 0b100, Action::New);
    pane.model().SetBookmarkBits(atSentence(6), 0b100, Action::New);
    pane.MoveCaret(at(1, 0));

    run(CommandId::RegisterSentencesInBatch); // and cancels the dialog
    // B has both locks but counts under the translation lock, which leaves C alone for the user
    // lock. The sentence without a translation is in none of these numbers: the two without a lock
    // are A and E, and the bookmarked one is E.
    const DtrmEntryCounts::Scope& all = counted.of(BatchScope::All);
    EXPECT_EQ(std::tuple(all.withoutLock, all.translationLock, all.userLock, all.bookmarked, all.categories),
              std::tuple(2, 2, 1, 1, BookmarkMask(0b100)));
    EXPECT_EQ(counted.of(BatchScope::Current).withoutLock, 1);
    EXPECT_TRUE(counted.of(BatchScope::Selected).isEmpty());
    EXPECT_TRUE(memory.registered.empty());

    struct Case
    {
        BatchChoice choice;
        std::vector<std::string> sources;
        std::array<int, 6> summary; // matched, registered, failed, skipped, empty, cancelled
    };
    // In the first row three sentences have no lock: A and E are registered, and the last one
    // counts as empty. Choosing the user lock takes B as well as C, unlike the counts above. The
    // categories 0b110 share the bit 0b100 with the bookmarks, 0b010 shares none. The last row
    // reaches only A, where the caret is.
    const Case cases[] = {
        {{.withoutLock = true}, {"A", "E"}, {3, 2, 0, 0, 1, 0}},
        {{.userLock = true}, {"B", "C"}, {2, 2, 0, 0, 0, 0}},
        {{.translationLock = true}, {"B", "D"}, {2, 2, 0, 0, 0, 0}},
        {{.categories = 0b110}, {"E"}, {2, 1, 0, 0, 1, 0}},
        {{.categories = 0b010}, {}, {0, 0, 0, 0, 0, 0}},
        {{.scope = BatchScope::Current, .withoutLock = true, .userLock = true}, {"A"}, {1, 1, 0, 0, 0, 0}},
    };
    for (const Case& each : cases) {
        memory.registered.clear();
        batch = each.choice;
        run(CommandId::RegisterSentencesInBatch);
        std::vector<std::string> sources;
        for (const auto& [pair, isHuman] : memory.registered)
            sources.push_back(pair.substr(0, pair.find('=')));
        EXPECT_EQ(sources, each.sources);
        const auto& n = each.summary;
        EXPECT_EQ(lastMessage(),
                  CmsgApi::LoadString(MessageId::RegistrationSummary, {n[0], n[1], n[2], n[3], n[4], n[5]}));
    }
}

TEST_F(MemoryCommand, ASummaryAccountsForEverySentence)
{
    add(u"same", u"x");
    add(u"same", u"x");
    add(std::u16string(200, u'a'), u"x"); // the module refuses it
    for (int i = 0; i < 4; ++i)
        add(u"later", u"x");
    lock(1, SentenceFlag::Translated | int(Origin::Machine) << 8);
    pane.SelectSentences(1, 6);
    batch = {.scope = BatchScope::Selected, .withoutLock = true};
    stopsAt = 3;
    run(CommandId::RegisterSentencesInBatch);
    // Of the six selected, the first is registered, the second skipped as the same pair and the
    // third refused; the stop leaves 4 to 6 as cancelled. Sentence 7 is outside the selection.
    EXPECT_EQ(lastMessage(), CmsgApi::LoadString(MessageId::RegistrationSummary, {3, 1, 1, 1, 0, 3}));
    EXPECT_THAT(memory.registered, ElementsAre(Pair("same=x", false)));
    // The memory gets its "end" even though the user stopped the run.
    EXPECT_THAT(memory.calls, ElementsAre("end"));

    // The group's memory does not have what was written.
    memory.registered.clear();
    memory.isStored = false;
    // The first pair moves from registered to failed, so failures rise from 1 to 2; the second is
    // still skipped as its double.
    run(CommandId::RegisterSentencesInBatch);
    EXPECT_EQ(lastMessage(), CmsgApi::LoadString(MessageId::RegistrationSummary, {3, 0, 2, 1, 0, 3}));

    // Somebody else writes into the memory: nothing happens after that message.
    memory.isWritable = false;
    messages.clear();
    run(CommandId::RegisterSentencesInBatch);
    EXPECT_TRUE(messages.shown().empty());
}

TEST_F(MemoryCommand, ManyPairsAreWrittenInFewStepsAndStayWhenTheUserStops)
{
    constexpr int sentences = 1000, stop = 700;
    // Sentence 9 repeats "0" and sentence 19 repeats "10", counted from 0. The first 700 therefore
    // give 630 new pairs and 70 skipped ones, and 300 are cancelled.
    for (int i = 0; i < sentences; ++i) // every tenth is there already
        add(platform::fromUtf8(std::to_string(i % 10 == 9 ? i - 9 : i)), u"x");
    batch = {.withoutLock = true};
    stopsAt = stop;
    run(CommandId::RegisterSentencesInBatch);
    EXPECT_EQ(lastMessage(), CmsgApi::LoadString(MessageId::RegistrationSummary,
                                                 {stop, stop / 10 * 9, 0, stop / 10, 0, sentences - stop}));
    EXPECT_EQ(memory.registered.size(), std::size_t(stop / 10 * 9));
    // At most 7 steps for 700 sentences, so pairs have to be written in groups and not one by one.
    EXPECT_LE(memory.steps, stop / 100);
}

// A word processor's user confirms one pair while the next ones arrive, and the editor goes on to their
// sentences. Nobody would press the command's key again for them.
TEST_F(MemoryCommand, PairsWaitForTheirTurnWhileTheDialogIsOpen)
{
    constexpr int requests = 100;
    add(u"0", u"x");
    pane.MoveCaret(at(1, 0));
    int next = 1;
    // All requests are about the one sentence, whose source is overwritten each time. A waiting
    // request must therefore keep the text it came with, or numbers would be missing at the end.
    const auto arrive = [&](int count) {
        for (; count > 0 && next < requests; --count, ++next) {
            pane.model().SetText(atSentence(1), Side::Source, std::to_string(next), Action::New);
            registerInTurn(pane, *this);
        }
    };
    // Runs while a pair is being confirmed. The command pressed again must add nothing, while the
    // three arrivals must wait; each dialog brings up to three more until 100 is reached.
    memory.whileDialogIsOpen = [&] {
        run(CommandId::RegisterSentence);
        arrive(3);
    };
    // By the time this first call returns, the whole queue has been worked off.
    registerInTurn(pane, *this);
    EXPECT_EQ(memory.calls.size(), std::size_t(requests));
    for (int i = 0; i < requests; ++i)
        EXPECT_TRUE(memory.registered.contains(std::to_string(i) + "=x")) << i;
    // With nothing arriving, the command works again and adds exactly one call, so the queue has
    // not left it blocked.
    memory.whileDialogIsOpen = [] {};
    run(CommandId::RegisterSentence);
    EXPECT_EQ(memory.calls.size(), std::size_t(requests + 1));
}

} // namespace
