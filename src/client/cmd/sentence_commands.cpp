/*
 * Restores a sentence's original source text, and lets the user choose among several translations
 * of a sentence. For the choice, a source that is too long is split first, the engine is asked for
 * its solutions and polled until it answers, and the view shows them. The chosen one is then
 * fetched from the engine by its number and stored in the document.
 */
#include "client/cmd/sentence_commands.h"

#include "client/cmd/sentence_result.h"
#include "client/data/document_settings/dictionary_lending.h"
#include "client/trm/run/sentence_request.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

#include <thread>

using namespace model;

namespace {

// Both the limit given to the engine and the limit that its answer is checked against.
constexpr int MostInterpretations = 10;
constexpr unsigned boxError = MessageKind::Box | MessageKind::Error;

// Runs of blanks shrink to one, and those at the start go.
std::string readable(std::string_view original)
{
    std::string text;
    // Starts true so that leading blanks are dropped. The first blank of a run is kept as it is:
    // two blanks, "a", a tab, a blank and "b" give "a", the tab and "b".
    bool afterBlank = true;
    for (std::size_t i = 0; i < original.size();) {
        const std::size_t length = platform::characterLength(original, i);
        const auto byte = static_cast<unsigned char>(original[i]);
        const bool isBlank = length == 1 && (byte == ' ' || (byte >= '\t' && byte <= '\r'));
        if (length == 2 || (byte < 0x80 && !(isBlank && afterBlank)))
            text += original.substr(i, length);
        afterBlank = isBlank;
        i += length;
    }
    return text;
}

} // namespace

void SentenceCommands::restoreOriginal()
{
    pane.ClearHighlights(true);
    CdataNBase& text = pane.model();
    const LineAddress line = pane.GetCaretPos().line;
    const std::string original = pane.files().ReadableText(text.GetOriginalText(line));
    // The view shows the shortened form, but what is stored below is the full original.
    if (original.empty() || !context.view.showOriginalText(readable(original)))
        return;
    CmsgApi& messages = CmsgApi::instance();
    void* const owner = pane.window().messageOwner();
    // Each question is asked only if there is something to lose, and a no to the first skips the
    // second.
    if ((text.HasPhrases(line, Side::Source) && !messages.Ask(owner, MessageId::AskRestoreLosesPhrases)) ||
        (text.GetWorkOffset(line) >= 0 && !messages.Ask(owner, MessageId::AskRestoreLosesTranslationInfo)))
        return;
    text.FlushCurrent();
    text.SetText(line, Side::Source, original, Action::New);
    pane.Redraw();
    pane.ClearMarkedSentence();
    context.show(MessageKind::StatusLine, MessageId::OriginalTextRestored);
}

// True means that the caller may go on, either because the source fits or because it has been
// split.
bool SentenceCommands::splitLong(int sentence)
{
    CdataNBase& text = pane.model();
    const LineAddress line = atSentence(sentence);
    if (text.GetTextLength(line, Side::Source) <= MaxSentenceLength)
        return true;
    if (!CmsgApi::instance().Ask(pane.window().messageOwner(), MessageId::AskSplitLongSentence))
        return false;
    const int count = text.GetSentCount();
    // A split that reports no error but adds no sentence is a failure too.
    if (text.SplitAtByte(line, MaxSentenceLength) < 0 || text.GetSentCount() <= count) {
        context.show(boxError, MessageId::LongSentenceNotSplit);
        return false;
    }
    pane.Redraw();
    pane.RefreshBookmarks();
    return true;
}

void SentenceCommands::chooseInterpretation()
{
    const int sentence = pane.GetCaretSentence();
    // splitLong comes late because it may ask the user and change the document. The source is read
    // after it, so the test for an empty text sees the sentence as the split left it.
    if (!context.engine() || pane.IsTranslating() || pane.SpansSentences() || !splitLong(sentence) ||
        platform::trimText(pane.model().GetDisplayText(atSentence(sentence), Side::Source)).empty())
        return;
    pane.MoveCaret({atSentence(sentence), 0, pane.GetCaretPos().side});
    pane.SetMarkedSentence(sentence);
    pane.ScrollToCaret();
    if (const auto found = interpretations(sentence)) {
        // Kept because useInterpretation starts with a fresh parameter and has to give the number
        // of solutions again.
        const int count = found->GetTranslateNSol();
        const auto chosen = context.view.chooseInterpretation(found->GetTranslateTexts());
        if (chosen)
            useInterpretation(sentence, *chosen, count);
    }
    pane.ClearMarkedSentence();
    pane.ClearHighlights(true);
}

std::optional<CMorvaneParam> SentenceCommands::interpretations(int sentence)
{
    const WaitCursor wait(&pane);
    const LineAddress line = atSentence(sentence);
    CdataNBase& text = pane.model();
    CMorvaneParam parameter =
        sentenceRequest(pane.direction(), text.GetSentStatus(line), text.PeekSourceForTranslation(line),
                        text.GetPhraseList(line, Side::Source).value_or(EnginePhrases()));
    parameter.SetTranslateMaxSol(MostInterpretations);
    if (!translate(parameter))
        return std::nullopt;
    const int count = parameter.GetTranslateNSol();
    TRACE_LINE(TraceLevel::Information, "翻訳実行(別解釈) 解の数=" + std::to_string(count));
    // One solution is enough to go on; more than were asked for are refused like none.
    if (count < 1 || count > MostInterpretations || parameter.GetTranslateBufferSize() == 0) {
        context.show(MessageKind::Box | MessageKind::Warning, MessageId::NoOtherInterpretation);
        return std::nullopt;
    }
    return parameter;
}

// The window lives on meanwhile, and the user can give up.
bool SentenceCommands::translate(CMorvaneParam& parameter)
{
    CMorvaneBase& engine = *context.engine();
    if (const CdataDocParam* settings = context.settings())
        DictionaryLending::instance().takeBack(settings->documents);
    parameter.SetTranslateCmdID(commandNumber(CommandId::TranslationAnswered)); // no run waits for it
    bool isAnswered = engine.Request(EngineRequest::Translate, &parameter) &&
                      engine.Request(EngineRequest::TranslateResult, &parameter);
    bool isCancelled = false;
    // Only Busy keeps the loop going; another code ends it as an error. The short sleep keeps the
    // polling from taking up the processor.
    while (!isAnswered && !isCancelled && engine.GetResultCode() == EngineResult::Busy) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        isCancelled = pane.UpdateFindCancelDlg(u"別解釈を求めています。", 0, 1);
        // Asked once more even after a cancel, but such an answer is discarded below.
        isAnswered = engine.Request(EngineRequest::TranslateResult, &parameter);
    }
    pane.UpdateFindCancelDlg({}, 0, 0);
    if (isCancelled)
        engine.Request(EngineRequest::BreakTranslate);
    else if (!isAnswered)
        context.showEngineError(boxError);
    return isAnswered && !isCancelled;
}

void SentenceCommands::useInterpretation(int sentence, int index, int count)
{
    // No source text is sent: the engine must still hold the answer that interpretations got, so
    // no other translation may run in between.
    CMorvaneParam parameter;
    parameter.SetTranslateNSol(count);
    parameter.SetTranslateSolNo(index);
    if (!context.engine()->Request(EngineRequest::TranslateResult, &parameter)) {
        context.showEngineError(boxError);
        return;
    }
    CdataNBase& text = pane.model();
    const LineAddress line = atSentence(sentence);
    // The origin bits are cleared first so that Machine replaces the old value; the sentence's
    // other flags stay.
    const std::uint16_t flags = (text.GetSentFlags(line) & ~SentenceFlag::OriginMask) |
                                SentenceFlag::TranslationLock | int(Origin::Machine) << 8;
    const EnginePhrases phrases = text.GetPhraseList(line, Side::Source).value_or(EnginePhrases());
    if (!storeTranslation(text, sentence, parameter, phrases, flags))
        return;
    pane.Redraw();
    pane.MoveCaret({line, text.GetTextLength(line, Side::Target), Side::Target});
    pane.OnCaretMoved();
}
