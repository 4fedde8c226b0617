/*
 * Moves sentence pairs between the document and the translation memory. The caret's pair is shown
 * in the memory's pane or registered, or the memory's pair replaces the caret's translation.
 * Single registrations go through one shared queue, because a further request can arrive while the
 * first is still open. A batch is enclosed by BeginRegistration and EndRegistration; in between,
 * RunBatch walks the sentences and BatchWriter collects, writes and counts them.
 */
#include "client/cmd/memory_command.h"

#include "client/cmd/memory_batch.h"
#include "client/edit/desk_edit.h"
#include "client/frames/memory_access.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

#include <deque>
#include <utility>

using namespace model;

namespace {

MemoryAccess::Pair pairOf(const CdataNBase& text, int sentence)
{
    const LineAddress line = atSentence(sentence);
    return {text.GetDisplayText(line, Side::Source), text.GetDisplayText(line, Side::Target)};
}

// What the engine has translated and nobody has changed.
bool isHuman(const CdataNBase& text, int sentence)
{
    const LineAddress line = atSentence(sentence);
    // An empty translation counts as human even if the flags still say Machine.
    return originOf(text.GetSentFlags(line)) != Origin::Machine ||
           text.GetTextLength(line, Side::Target) == 0;
}

// Writes the sentences of a batch, many at once, and counts what became of them.
class BatchWriter
{
public:
    explicit BatchWriter(MemoryAccess& memory) : memory(memory) {}

    // What the user reads of the sentence while the next one is at work.
    std::u16string add(const CdataNBase& text, int sentence, const BatchChoice& choice)
    {
        const LineAddress line = atSentence(sentence);
        const auto note = [sentence](std::u16string_view what) {
            return std::u16string(what) + u" = " + platform::fromUtf8(std::to_string(sentence));
        };
        if (!choice.matches(text.GetSentFlags(line), text.GetBookmarkBits(line)))
            return note(u"対象でない文");
        ++result.matched;
        MemoryAccess::Pair pair = pairOf(text, sentence);
        if (pair.source.empty() || pair.translation.empty()) {
            ++result.empty;
            return note(u"原文と訳文どちらかが空の文");
        }
        constexpr std::size_t mostPairs = 200; // a fraction of a second, so that the user can stop
        pairs.push_back({std::move(pair), isHuman(text, sentence)});
        // With 450 pairs, 200 are written twice from here and the last 50 by finish.
        if (pairs.size() == mostPairs)
            write();
        return note(u"登録した文");
    }

    // Must be called at the end, also after a cancel: pairs short of a full lot are still waiting,
    // and the destructor does not write them.
    BatchResult finish()
    {
        write();
        return result;
    }

private:
    void write()
    {
        // The exchange hands the lot over and leaves the member empty for the next one. An answer
        // other than Done or Exists counts as failed.
        for (const MemoryAccess::Registration one : memory.TMAddSentencePairsDirect(std::exchange(pairs, {})))
            ++(one == MemoryAccess::Registration::Done     ? result.registered
               : one == MemoryAccess::Registration::Exists ? result.skipped
                                                           : result.failed);
    }

    MemoryAccess& memory;
    std::vector<MemoryAccess::NewPair> pairs;
    BatchResult result;
};

// The module's dialog lets windows live, and with them whoever registers the next pair.
bool isRegistering = false;
// First in, first out. The outermost registerInTurn empties it; calls that come in meanwhile only
// append.
std::deque<MemoryAccess::NewPair> waitingPairs;

} // namespace

std::span<const CcmdTrm::Operation> CcmdTrm::operations()
{
    using enum CommandId;
    static constexpr Operation table[] = {
        {SendSentenceToMemory, SendSentenceToMemory,
         [](CcmdTrm& command, CqvDeskEdit& pane) { command.SendCurrentPair(pane); }},
        {AdoptMemoryPair, AdoptMemoryPair,
         [](CcmdTrm& command, CqvDeskEdit& pane) { command.AdoptResult(pane); }},
        {RegisterSentence, RegisterSentence,
         [](CcmdTrm& command, CqvDeskEdit& pane) { command.RegisterCurrent(pane); }},
        {RegisterSentencesInBatch, RegisterSentencesInBatch,
         [](CcmdTrm& command, CqvDeskEdit& pane) { command.BatchRegister(pane); }},
    };
    return table;
}

void CcmdTrm::SendCurrentPair(CqvDeskEdit& pane)
{
    const int sentence = pane.GetCaretSentence();
    const MemoryAccess::Pair pair = pairOf(pane.model(), sentence);
    if (pair.source.empty() && pair.translation.empty())
        return;
    // The pane is brought up before the memory is asked for, so this happens even if there is no
    // memory.
    services.showMemoryPane();
    if (MemoryAccess* memory = services.memory())
        memory->TMSetSentencePair(pair, isHuman(pane.model(), sentence));
}

void CcmdTrm::AdoptResult(CqvDeskEdit& pane)
{
    MemoryAccess* memory = services.memory();
    if (!memory)
        return;
    const auto pair = memory->adoptPair();
    if (!pair) {
        CmsgApi::instance().Display(pane.window().messageOwner(),
                                    MessageKind::StatusLine | MessageKind::Warning, MessageId::NoPairToAdopt);
        return;
    }
    const int sentence = pane.GetCaretSentence();
    const LineAddress line = atSentence(sentence);
    CdataNBase& text = pane.model();
    text.FlushCurrent(); // what was typed before is another step
    // Read before SetText, which replaces the text that the tags belong to.
    const bool hadElements = hasTags(text.GetPhraseKindSummary(line, Side::Target));
    // New begins the undo step and the later changes continue it, so that one undo takes back the
    // whole adoption. If this first change fails, nothing else is touched.
    if (text.SetText(line, Side::Target, pair->translation, Action::New) < 0)
        return;
    if (hadElements)
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::PhraseLostByDeletion);
    // A source that the document already has is kept; the memory's only fills an empty one.
    if (text.GetTextLength(line, Side::Source) == 0)
        text.SetText(line, Side::Source, pair->source, Action::Continued);
    text.ForgetExtraData(line, Action::Continued);
    // The old origin bits must go before Machine is put in at bit 8, or the two values would mix.
    // The other flags stay, apart from the two that are set.
    const std::uint16_t kept = text.GetSentFlags(line) & ~SentenceFlag::OriginMask;
    text.SetSentFlags(
        line, kept | int(Origin::Machine) << 8 | SentenceFlag::TranslationLock | SentenceFlag::Translated,
        Action::Continued);
    pane.ClearHighlights(false);
    pane.SetMarkedSentence(sentence);
    pane.MoveCaret({line, text.GetTextLength(line, Side::Target), Side::Target});
    pane.Redraw();
}

void CcmdTrm::RegisterCurrent(CqvDeskEdit& pane)
{
    if (!isRegistering) // the key of this command works behind the module's dialog
        registerInTurn(pane, services);
}

void registerInTurn(CqvDeskEdit& pane, CommandServices& services)
{
    const int sentence = pane.GetCaretSentence();
    // The texts are taken now, since the document may change while the pair waits.
    MemoryAccess::NewPair current{pairOf(pane.model(), sentence), isHuman(pane.model(), sentence)};
    MemoryAccess* const memory =
        current.source.empty() && current.translation.empty() ? nullptr : services.memory();
    if (!memory)
        return;
    waitingPairs.push_back(std::move(current));
    // If this call came from inside the loop below, the outer call will take the pair. With A in
    // the dialog and B requested, B is queued here and registered once A's TMAddSentencePair
    // returns.
    if (isRegistering)
        return;
    isRegistering = true;
    while (!waitingPairs.empty()) {
        // Taken out before the module is called, because a nested request may add to the queue
        // meanwhile.
        const MemoryAccess::NewPair next = std::move(waitingPairs.front());
        waitingPairs.pop_front();
        memory->TMSetSentencePair(next, next.isHuman);
        memory->TMAddSentencePair();
    }
    isRegistering = false;
    pane.OnCaretMoved(); // the terms that are shown may have changed
}

void CcmdTrm::BatchRegister(CqvDeskEdit& pane)
{
    MemoryAccess* memory = services.memory();
    if (!memory)
        return;
    CmsgApi& messages = CmsgApi::instance();
    void* const owner = pane.window().messageOwner();
    const DtrmEntryCounts counts = DtrmEntryCounts::count(pane);
    if (counts.of(BatchScope::All).isEmpty()) {
        messages.Display(owner, MessageKind::Box | MessageKind::Error, MessageId::NoSentenceToRegister);
        return;
    }
    const auto choice = GetView()->chooseSentencesToRegister(counts);
    // BeginRegistration is not called when the user gives up, so no EndRegistration is owed.
    if (!choice || !memory->BeginRegistration())
        return;
    BatchResult result = RunBatch(pane, *memory, *choice);
    // If the end fails, nothing counts as registered: 7 registered and 1 failed become 0 and 8.
    if (!memory->EndRegistration())
        result.failed += std::exchange(result.registered, 0);
    messages.Display(owner, MessageKind::StatusLine, MessageId::SentencesRegistered, {result.registered});
    messages.Display(
        owner, MessageKind::Box, MessageId::RegistrationSummary,
        {result.matched, result.registered, result.failed, result.skipped, result.empty, result.cancelled});
}

BatchResult CcmdTrm::RunBatch(CqvDeskEdit& pane, MemoryAccess& memory, const BatchChoice& choice)
{
    const CdataNBase& text = pane.model();
    CeditNEditBase::SentenceRange range{1, text.GetSentCount()};
    if (choice.scope == BatchScope::Current)
        range = {pane.GetCaretSentence(), pane.GetCaretSentence()};
    else if (choice.scope == BatchScope::Selected)
        range = pane.GetSelectedSentences();

    CommandView& view = *GetView();
    BatchWriter writer(memory);
    int cancelled = 0;
    std::u16string note;
    for (int sentence = range.first; sentence <= range.last; ++sentence) {
        const int done = sentence - range.first, count = range.last - range.first + 1;
        // The progress shows the previous sentence's note, which is empty the first time. Stopping
        // at sentence 5 of the range 3 to 10 gives done 2, count 8 and cancelled 6; sentence 5
        // itself is among the cancelled.
        if (view.updateRegistration(note, done, count)) {
            cancelled = count - done;
            break;
        }
        note = writer.add(text, sentence, choice);
    }
    BatchResult result = writer.finish();
    result.cancelled = cancelled;
    // A count of 0 cannot come from the loop, which runs only for a range of at least one
    // sentence, so it marks the end.
    view.updateRegistration({}, 0, 0);
    return result;
}
