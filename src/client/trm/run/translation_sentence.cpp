// One sentence of a run: what is skipped, what the memory knows, what the engine gets and answers.
#include "client/trm/run/split_point.h"
#include "client/trm/run/translation_run.h"
#include "outside/kelpra/message_ids.h"

#include "client/edit/desk_edit.h"
#include "client/trm/run/sentence_request.h"

#include <algorithm>

using namespace model;

namespace {

constexpr std::size_t ResultBuffer = 2048;

// Match is tested bit by bit in the order of the table, so when several bits are set the earliest
// row wins: Exact together with Similar gives Origin::Exact. Without a known bit the origin is
// None.
Origin originOf(int match)
{
    constexpr std::pair<int, Origin> Origins[] = {
        {MemoryMatch::Exact, Origin::Exact},
        {MemoryMatch::Pattern, Origin::Pattern},
        {MemoryMatch::AutomaticPattern, Origin::AutomaticPattern},
        {MemoryMatch::PartialExact, Origin::PartialExact},
        {MemoryMatch::PartialPattern, Origin::PartialPattern},
        {MemoryMatch::Similar, Origin::Similar},
    };
    for (const auto& [bit, origin] : Origins)
        if (match & bit)
            return origin;
    return Origin::None;
}

// The origin goes above the low eight bits, beside the flag: an origin of value 3 becomes 0x0300
// before Translated is added. storeResult relies on OriginMask to take an old origin out again.
std::uint16_t translatedFrom(Origin origin)
{
    return static_cast<std::uint16_t>(int(origin) << 8 | SentenceFlag::Translated);
}

// Some sentences can be translated in two parts.
bool mayGoInParts(int code)
{
    return code == EngineResult::NotTranslatable || code == EngineResult::PhraseNotTranslatable ||
           code == EngineResult::TooComplex || code == EngineResult::TooLong;
}

// The engine cannot work at all, or nobody knows what is wrong.
bool endsRun(int code)
{
    constexpr int Fatal = 3;
    const CmsgApi::EngineMessage message = CmsgApi::GetId(code);
    // A code without a message counts as fatal too, whatever its level.
    return !message.id || message.level >= Fatal;
}

} // namespace

// Tries the cheap ways first: locked, too long, blank, known to the memory. Only what is left goes
// to the engine. Finished also covers a sentence that was counted as failed; it only says that no
// answer is to be waited for.
CcmdTrsState::Step CcmdTrsState::doTranslateOne()
{
    DtrsStatus& status = frame.status();
    status.oneShown = false;
    showCurrent();
    // With RunWithKind the kind of the command stays in the status for the whole run; otherwise
    // each sentence brings its own. The memory search and the engine request both read it from
    // there.
    if (status.runMode != DtrsStatus::RunWithKind)
        status.kind = text().GetSentStatus(line());
    if (skipsLocked())
        return Step::Finished;
    const bool plain = status.runMode == DtrsStatus::RunWithKind && status.kind == 0;
    // A plain run leaves the tag phrases alone but still cuts long sentences. If dissolving fails,
    // no cut is tried.
    if ((!plain && text().DissolveTagPhrases(line()) < 0) || !splitLong()) {
        countFailure();
        return Step::Finished;
    }

    const std::string source = text().GetDisplayText(line(), Side::Source);
    // Also true for an empty source, as nothing is found there either. Such a sentence loses its
    // flags and its old translation, but is not a failure.
    if (source.find_first_not_of(" \t") == source.npos) {
        text().SetSentFlags(line(), 0, Action::Continued);
        clearTranslation();
        return Step::Finished;
    }
    const Lookup lookup = searchMemory(source);
    // A stop can arrive while the memory searches. It is checked before anything is cleared or
    // sent, so the sentence then keeps the translation it had.
    if (lookup == Lookup::Hit || stopRequested())
        return Step::Finished;
    // Only a real NoHit removes the old translation; when the memory was busy or absent it stays.
    // With noMemory set, the engine is asked even if the sources are memory only.
    if (frame.sources().isMemoryOnly && !status.noMemory) {
        if (lookup == Lookup::NoHit)
            clearTranslation();
        frame.edit().ClearMarkedSentence();
        return Step::Finished;
    }
    return askEngine();
}

// Called at the start of each sentence, and again by splitLong, because a cut moves the end of the
// range that is selected here.
void CcmdTrsState::showCurrent()
{
    CqvDeskEdit& edit = frame.edit();
    const DtrsStatus& status = frame.status();
    edit.ClearMarkedSentence();
    // Phrases and cuts of the sentence before may have taken the selection away.
    if (edit.GetSelectionFlags() != SelectionFlag::ReadOnly)
        edit.SelectSentences(status.first, status.last, false);
    edit.SetTranslatingSentence(status.current);
    const TextPosition start{line(), 0, Side::Source};
    edit.MoveCaret(start, true);
    if (!edit.ScrollToPos(start))
        edit.RedrawEdited(atSentence(std::max(status.current - 1, status.first)), 0, RedrawPart::Everything);
}

void CcmdTrsState::countFailure()
{
    DtrsStatus& status = frame.status();
    // The old count is compared, so firstFailed is written at the first failure only and later
    // ones leave it alone.
    if (status.failed++ == 0)
        status.firstFailed = status.current;
    if (isOne())
        CmsgApi::instance().Beep();
}

bool CcmdTrsState::skipsLocked()
{
    const bool locked = text().GetLockKind(line()) != LockKind::None;
    if (!locked && !(text().GetSentFlags(line()) & SentenceFlag::NotSentence))
        return false;
    if (frame.isActive())
        show(MessageKind::StatusLine, locked ? MessageId::SentenceLocked : MessageId::NotASentence);
    if (isOne()) {
        frame.status().oneShown = true;
        CmsgApi::instance().Beep();
    }
    // Adds 1 for a locked sentence and 0 for one that is merely marked as not a sentence; the
    // latter is skipped uncounted.
    frame.status().lockedSkipped += locked;
    return true;
}

// False when the sentence is too long and cannot be cut. What is cut off is the run's next sentence.
bool CcmdTrsState::splitLong()
{
    if (text().GetTextLength(line(), Side::Source) <= MaxSentenceLength)
        return true;
    const int count = text().GetSentCount();
    // A cut that adds no sentence counts as failed, even if the call itself succeeded.
    if (text().SplitAtByte(line(), MaxSentenceLength) < 0 || text().GetSentCount() <= count)
        return false;
    // The range grows with the document: with 10 sentences and last at 10, one cut gives 11 and
    // 11. Without this the run would end before the part that was cut off.
    frame.status().last += text().GetSentCount() - count;
    showCurrent();
    frame.edit().RedrawEdited(line(), 0, RedrawPart::Everything);
    return true;
}

void CcmdTrsState::clearTranslation()
{
    text().SetText(line(), Side::Target, {}, Action::New);
    text().SetTranslated(line(), false, Action::Continued);
    text().ClearUndo(); // the user did something else last
}

// Memory

bool CcmdTrsState::asksMemory(LineAddress line, int kind) const
{
    // A sentence with source phrases is never looked up. Kind 0 needs no further permission; any
    // other kind needs memoryWithKind.
    const TranslationSources sources = frame.sources();
    return sources.memoryMatches && !frame.status().noMemory && !text().HasPhrases(line, Side::Source) &&
           (!kind || sources.memoryWithKind);
}

// Keeps NoHit and Unavailable apart because doTranslateOne clears the old translation only after
// NoHit. A sentence that asksMemory turns down counts as NoHit.
CcmdTrsState::Lookup CcmdTrsState::searchMemory(const std::string& source)
{
    DtrsStatus& status = frame.status();
    if (!asksMemory(line(), status.kind))
        return Lookup::NoHit;
    TranslationMemory* memory = frame.memory();
    if (!memory)
        return Lookup::Unavailable;
    if (memory->isBusy()) {
        ++status.memoryBusySkipped;
        return Lookup::Unavailable;
    }
    // The flag stands only while the search runs, and is taken back before the result is looked
    // at, so no way out leaves it set.
    status.flags |= DtrsStatus::AnsweredByMemory;
    const std::optional<TranslationMemory::Hit> hit =
        memory->TMSrch2(*frame.engine(), source, frame.sources().memoryMatches);
    status.flags &= ~DtrsStatus::AnsweredByMemory;
    // A hit that comes in after a stop is dropped, neither stored nor counted. The caller checks
    // for the stop itself, so NoHit clears nothing here.
    if (!hit || stopRequested())
        return Lookup::NoHit;
    storeHit(*hit);
    ++status.fromMemory;
    return Lookup::Hit;
}

void CcmdTrsState::storeHit(const TranslationMemory::Hit& hit)
{
    const Origin origin = originOf(hit.match);
    // Rests on the order of the enumerators in Origin: whatever stands from Pattern to
    // AutomaticPattern is treated as a pattern and gets its phrases and colours.
    const bool pattern = origin >= Origin::Pattern && origin <= Origin::AutomaticPattern;
    CdataNBase& model = text();
    model.SetText(line(), Side::Target, hit.translation, Action::New);
    model.ForgetExtraData(line(), Action::Continued);
    if (pattern) {
        PhraseTable phrases;
        for (const EnginePhrase& phrase : hit.phrases)
            phrases.push_back({phrase.code, phrase.start, phrase.end});
        model.SetPhrases(line(), Side::Target, std::move(phrases), Action::Continued);
    }
    // Unlike storeResult, this carries over none of the sentence's earlier flags.
    model.SetSentFlags(line(), translatedFrom(origin), Action::Continued);
    model.SetSentStatus(line(), frame.status().kind, Action::Continued);
    model.ColorFromResult(line(), {}, pattern ? &hit.phrases : nullptr);
    model.FlushCurrent();
    model.ClearUndo();
    frame.edit().ClearMarkedSentence();
    frame.edit().RedrawEdited(line(), 0, RedrawPart::Everything);
}

// Engine

CcmdTrsState::Step CcmdTrsState::askEngine()
{
    const DtrsStatus& status = frame.status();
    std::string source = text().PeekSourceForTranslation(line());
    if (source.empty()) {
        clearTranslation();
        return Step::Finished;
    }
    std::optional<EnginePhrases> phrases = text().GetPhraseList(line(), Side::Source);
    // Unreadable phrases cost only this sentence. The run goes on, and the message box appears
    // only when there is no other sentence.
    if (!phrases) {
        countFailure();
        if (isOne())
            frame.showError(
                CmsgApi::LoadString(MessageId::PhrasesUnreadable, {status.last - status.current}));
        return Step::Finished;
    }
    CMorvaneBase& engine = *frame.engine();
    CMorvaneParam parameter =
        sentenceRequest(frame.engine()->GetEngineType(), status.kind, std::move(source), std::move(*phrases));
    parameter.SetTranslateCmdID(frame.completionCommand());
    if (!engine.Request(EngineRequest::Translate, &parameter))
        return refused(engine.GetResultCode());
    // The window waits half as long again as the engine's own limit: 20 becomes 30. The timer
    // starts only after the request was accepted, so a refusal leaves none running.
    frame.startResponseTimer(frame.sources().engineTimeOut * 3 / 2);
    announceNext();
    return Step::Sent;
}

// The engine goes on with the next sentences while the window stores and shows this one. Only with those that
// will reach it as they stand: a lock or a cut must not make its work useless. What the memory turns out to
// know is passed over.
void CcmdTrsState::announceNext()
{
    constexpr int Ahead = 32; // the window may be painting meanwhile
    const DtrsStatus& status = frame.status();
    CdataNBase& model = text();
    // Starts behind what was announced before, so nothing is announced twice. With current 5, last
    // 100 and nothing announced, sentences 6 to 37 are looked at; at current 6 only 38 is new.
    // Unsuitable sentences are passed over but still move the mark.
    for (announced = std::max(announced, status.current);
         announced < std::min(status.last, status.current + Ahead);) {
        const LineAddress next = atSentence(++announced);
        const int kind = status.runMode == DtrsStatus::RunWithKind ? status.kind : model.GetSentStatus(next);
        std::string source = model.PeekSourceForTranslation(next);
        // Sentences with phrases are left out, which is why the request below can carry an empty
        // phrase list.
        if (model.GetLockKind(next) == LockKind::None &&
            !(model.GetSentFlags(next) & SentenceFlag::NotSentence) &&
            !model.HasPhrases(next, Side::Source) &&
            model.GetTextLength(next, Side::Source) <= MaxSentenceLength &&
            source.find_first_not_of(" \t") != source.npos)
            frame.engine()->expect(
                sentenceRequest(frame.engine()->GetEngineType(), kind, std::move(source), {}));
    }
}

// For a request the engine did not take. It never ends the run itself: Finished lets it go on to
// the next sentence, Fatal tells the caller to give up, after the user has seen the error.
CcmdTrsState::Step CcmdTrsState::refused(int code)
{
    clearTranslation();
    countFailure();
    if (!isOne() && !endsRun(code))
        return Step::Finished;
    showError(code);
    return Step::Fatal;
}

void CcmdTrsState::showError(int code)
{
    const std::optional<MessageId> id = CmsgApi::GetId(code).id;
    // A code without a message of its own is shown as a general error with the sentence number and
    // the code.
    frame.showError(id ? CmsgApi::LoadString(*id)
                       : CmsgApi::LoadString(MessageId::TranslationError, {frame.status().current, code}));
}

void CcmdTrsState::OnAnswer()
{
    if (state != State::Conduct)
        return;
    CMorvaneBase& engine = *frame.engine();
    CMorvaneParam parameter;
    parameter.SetTranslateBufferSize(ResultBuffer);
    const bool answered = engine.Request(EngineRequest::TranslateResult, &parameter);
    const int code = engine.GetResultCode();
    if (!answered && code == EngineResult::Busy)
        return; // the late answer to an earlier request
    // Set before anything is stored or shown, so that events arriving meanwhile, such as from a
    // message box, are not taken for another answer.
    state = State::Working;
    frame.stopResponseTimer();
    if (answered) {
        storeResult(parameter);
        advance();
        return;
    }
    DtrsStatus& status = frame.status();
    // Each sentence gets one second try. Sentence 7 fails as too long, is cut, and lastSplit
    // becomes 7; if it fails again, the comparison stops a further cut and failed() takes over.
    if (mayGoInParts(code) && status.lastSplit != status.current && SplitSentence()) {
        status.lastSplit = status.current;
        translateCurrent();
        return;
    }
    failed(code);
}

void CcmdTrsState::storeResult(const CMorvaneParam& result)
{
    DtrsStatus& status = frame.status();
    CdataNBase& model = text();
    status.lastSplit = 0;
    // Everything but the origin is kept, since the new origin is or-ed in below and would mix with
    // the old one.
    const std::uint16_t kept = model.GetSentFlags(line()) & ~SentenceFlag::OriginMask;
    const std::optional<EnginePhrases> phrases = model.GetPhraseList(line(), Side::Source);
    model.SetText(line(), Side::Target, result.GetTranslateText(), Action::New);
    const std::string& info = result.GetTranslateInfo();
    // Engine data over the limit is replaced by an empty string; the translation itself is stored
    // all the same.
    model.SetExtraData(line(), info.size() <= MaxEngineBlock ? info : std::string(),
                       phrases ? &*phrases : nullptr, &result.GetTranslatePhraseTrs(), true);
    model.SetSentFlags(line(), kept | translatedFrom(Origin::Machine), Action::Continued);
    model.SetSentStatus(line(), status.kind, Action::Continued);
    model.FlushCurrent();
    frame.edit().SetMarkedSentence(status.current);
    model.ClearUndo();
    frame.edit().RedrawEdited(line(), 0, RedrawPart::Everything);
}

void CcmdTrsState::failed(int code)
{
    frame.stopResponseTimer();
    // Has to come before advance(), as it works on the current sentence.
    takeBackCut();
    countFailure();
    frame.edit().ClearMarkedSentence();
    if (!isOne() && !endsRun(code)) {
        advance();
        return;
    }
    frame.activate();
    showError(code);
    end(End::Failed);
}

// Marks two phrases in the source instead of making two sentences, so the run's range stays as it
// is. Sentences that already have phrases are refused: takeBackCut clears all source phrases and
// would remove those as well.
bool CcmdTrsState::SplitSentence()
{
    CdataNBase& model = text();
    if (model.HasPhrases(line(), Side::Source))
        return false;
    const auto cut = FindSplitPoint(model.GetDisplayText(line(), Side::Source), model.isEnglishSource());
    if (!cut)
        return false;
    constexpr int PhraseAttribute = 5;
    if (model.SetPhrase(line(), cut->leftStart, cut->leftEnd, PhraseAttribute, true, Action::Continued) >=
            0 &&
        model.SetPhrase(line(), cut->rightStart, cut->rightEnd, PhraseAttribute, true, Action::Continued) >=
            0)
        return true;
    // Both parts or none: if the second phrase is refused, the first must not stay behind.
    model.ClearPhrases(line(), Side::Source, Action::Continued);
    return false;
}

void CcmdTrsState::takeBackCut()
{
    DtrsStatus& status = frame.status();
    // Zero means that no cut is pending. The mark is reset in either case, but phrases are cleared
    // only if the cut belongs to the current sentence.
    if (status.lastSplit && status.lastSplit == status.current) {
        text().ClearPhrases(line(), Side::Source, Action::Continued);
        text().ClearUndo();
    }
    status.lastSplit = 0;
}
