/*
 * Runs phrase commands on a selection or at the caret and compares the phrases that the model then
 * holds for the source of sentence 1. Within a test each command works on what the one before it
 * left, so the order of the steps matters. A phrase is compared as its code and text together,
 * which shows a wrong kind as well as a wrong range.
 */
#include "tests/client/cmd/command_fixture.h"

#include "platform/window/command_ids.h"

using enum CommandId;

namespace {

// "code:text" of each phrase that the engine gets.
std::vector<std::string> phrasesOf(const CqvDeskEdit& pane)
{
    std::vector<std::string> phrases;
    const std::string text = pane.model().GetDisplayText(model::atSentence(1), model::Side::Source);
    const auto list = pane.model().GetPhraseList(model::atSentence(1), model::Side::Source);
    // The end of a phrase is its last character, not the place after it, hence the + 1: "big cat"
    // from 4 to 10 has 10 - 4 + 1 = 7 characters.
    for (const EnginePhrase& phrase : list.value())
        phrases.push_back(std::to_string(phrase.code) + ":" +
                          text.substr(std::size_t(phrase.start), std::size_t(phrase.end - phrase.start + 1)));
    return phrases;
}

using testing::ElementsAre;
using testing::IsEmpty;

} // namespace

TEST_F(CommandTest, SetsChangesRemovesAndRestoresPhrases)
{
    open();
    add(u"The big cat sleeps.");
    pane.SetSelection(at(1, 4), at(1, 11), CeditNEditBase::CaretTo::End);
    run(SetNounPhrase);
    EXPECT_THAT(phrasesOf(pane), ElementsAre("6:big cat"));

    pane.ClearHighlights(false);
    pane.MoveCaret(at(1, 13));
    run(SetPhraseUntranslated); // the word at the caret
    EXPECT_THAT(phrasesOf(pane), ElementsAre("6:big cat", "4:sleeps"));

    // Caret 5 is inside "big cat", so only that code changes, from 6 to 5, 4 and 12, while
    // "sleeps" keeps its 4.
    pane.MoveCaret(at(1, 5));
    run(ChangeToAutomatic);
    EXPECT_THAT(phrasesOf(pane), ElementsAre("5:big cat", "4:sleeps"));
    run(ChangeToUntranslated);
    EXPECT_THAT(phrasesOf(pane), ElementsAre("4:big cat", "4:sleeps"));
    run(ChangeToClause);
    EXPECT_THAT(phrasesOf(pane), ElementsAre("12:big cat", "4:sleeps"));

    run(RemovePhrase);
    EXPECT_THAT(phrasesOf(pane), ElementsAre("4:sleeps"));
    // Only the removal is taken back: the phrase returns with 12, its latest code, not with the 6
    // it began with.
    run(Undo);
    EXPECT_THAT(phrasesOf(pane), ElementsAre("12:big cat", "4:sleeps"));
}

TEST_F(CommandTest, AHighlightedWordLeavesItsPhraseToBeChanged)
{
    open();
    add(u"The big cat sleeps.", u"大きい猫は眠る。");
    pane.SetSelection(at(1, 4), at(1, 11), CeditNEditBase::CaretTo::End);
    run(SetNounPhrase);
    pane.MoveCaret(at(1, 5));
    EquivRecord words{.sourceCount = 1};
    // Start and length: three characters from 4 are "big", a part of the phrase around the caret.
    words.words[0] = {4, 3};
    pane.HighlightRanges(1, words, model::Side::Source);
    EXPECT_TRUE(pane.CanChangePhrase());
    // The same three letters, now selected instead of highlighted, turn the answer to false.
    pane.SetSelection(at(1, 4), at(1, 7), CeditNEditBase::CaretTo::End);
    EXPECT_FALSE(pane.CanChangePhrase());
}

TEST_F(CommandTest, JapanesePhrasesHaveTheirOwnCodes)
{
    open(DirectionJE);
    add(u"猫が眠る。");
    pane.SetSelection(at(1, 0), at(1, 2), CeditNEditBase::CaretTo::End);
    run(SetVerbPhrase);
    EXPECT_THAT(phrasesOf(pane), ElementsAre(sjis(u"9:猫")));
    run(Undo);
    EXPECT_THAT(phrasesOf(pane), IsEmpty());
    // Code 0 is a real phrase too; the list has one entry, unlike the empty one after Undo.
    run(SetPhrase);
    EXPECT_THAT(phrasesOf(pane), ElementsAre(sjis(u"0:猫")));
}
