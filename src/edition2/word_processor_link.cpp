/*
 * Answers the word processor's requests and sends it the user's wishes. Incoming records reach
 * OnVorbeReceiveData through the event queue, and the command picks the method. Titles and
 * questions are dealt with at once; a sentence to translate and a request to register are only
 * noted, in waiting and registers. workOff takes them up when translation, memory and search are
 * idle, and registers the old pair before a new sentence replaces it. wasRefused keeps the
 * translation of an earlier sentence from going out as the answer to a refused one.
 */
#include "edition2/word_processor_link.h"

#include "client/data/model/sjis.h"
#include "client/frames/child_frame.h"
#include "client/frames/memory_access.h"
#include "client/frames/memory_commands.h"
#include "client/trm/run/run_frame.h"
#include "edition2/vorbe_frame.h"
#include "edition2/vorbe_view.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"

#include <QTimer>

using model::Side;

namespace {

// A word processor's selection as one line. Runs of blanks only become shorter: some are meant.
std::string inOneLine(std::string_view text)
{
    std::string line;
    for (std::size_t at = 0; at < text.size(); ++at) {
        // No second byte of a two-byte character in code page 932 is below 0x40, so a break or a
        // blank found here is never half a character.
        const bool isBreak = text[at] == '\r' || text[at] == '\n' || text[at] == '\v';
        // Steps over the second half of a pair after the break has been noted: "a\r\nb" becomes "a
        // b".
        at += text.substr(at, 2) == "\r\n";
        line += isBreak ? ' ' : text[at];
    }
    std::string result;
    for (std::size_t at = 0; at < line.size(); ++at) {
        result += line[at];
        // Each two blanks give one: two become one, three become two, and four become two as well.
        at += line.compare(at, 2, "  ") == 0;
    }
    return std::string(platform::trimText(result));
}

DvorbeCommRecord answerTo(const DvorbeCommRecord& request, std::string_view data)
{
    DvorbeCommRecord answer{.requestId = request.requestId, .command = request.command};
    // copy takes no more than the record holds; longer data is cut, and length tells how much went
    // in.
    answer.length = std::uint32_t(data.copy(answer.data.data(), answer.data.size()));
    return answer;
}

} // namespace

WordProcessorLink::WordProcessorLink(VorbeFrame& editor, const std::string& product)
    : editor(editor),
      manager(
          product,
          [this] {
              // Queued, the call runs in this object's thread, whichever thread the manager calls
              // from.
              QMetaObject::invokeMethod(this, &WordProcessorLink::OnVorbeReceiveData, Qt::QueuedConnection);
          },
          [this](LinkCommand command) {
              // An Act is the user's own wish, so its failure is told; an answer that reaches
              // nobody passes in silence.
              if (command == LinkCommand::Act)
                  QMetaObject::invokeMethod(this, &WordProcessorLink::tellNobodyThere, Qt::QueuedConnection);
          })
{}

void WordProcessorLink::ask(Wish wish)
{
    if (wish == Wish::TakeTranslation)
        wasRefused = false; // the user sees what he sends
    const char byte = char(wish);
    // The wish travels as the one data byte of a new Act record, with no request behind it.
    manager.Send(answerTo({.command = LinkCommand::Act}, {&byte, 1}));
}

void WordProcessorLink::tellNobodyThere()
{
    CmsgApi::instance().Display(
        &editor, MessageKind::Box | MessageKind::Warning,
        u"連携できるWordが見つかりません。Wordで文書を開いてから、もう一度実行してください。");
}

void WordProcessorLink::OnVorbeReceiveData()
{
    const auto record = manager.Receive();
    if (!record)
        return;
    switch (record->command) {
    case LinkCommand::SetTitle:
        editor.setLinkTitle(platform::toQString(record->text()));
        break;
    case LinkCommand::Translate:
        VorbeInsertSourceText(record->text());
        break;
    case LinkCommand::GetTranslation:
        VorbeReplyTranslation(*record);
        break;
    case LinkCommand::GetDirection:
        VorbeReplyEditorState(*record);
        break;
    case LinkCommand::Act:
        VorbeRegisterCurrentPair(*record);
        break;
    }
}

// The translation of the last sentence would become that of this one, and a run skips the memory while the
// pane searches. Nobody needs either any more.
void WordProcessorLink::VorbeInsertSourceText(std::string_view text)
{
    const std::string sentence = inOneLine(text);
    if (sentence.empty())
        return;
    // Only one sentence waits: a newer one takes the place of one that has not had its turn.
    waiting = sentence;
    if (const VorbeView* view = editor.activeSentence(); view && view->frame().isTranslating())
        editor.commandTarget()->runCommand(CommandId::StopTranslation);
    workOff();
}

bool WordProcessorLink::isEditorBusy() const
{
    const VorbeView* view = editor.activeSentence();
    MemoryAccess* module = editor.services().memory;
    const TranslationMemory* memory = module ? module->sentences() : nullptr;
    return (view && view->frame().isTranslating()) || (memory && memory->isBusy()) ||
           editor.isMemorySearching();
}

void WordProcessorLink::workOff()
{
    // Without a view both jobs are still taken out below, and so dropped.
    VorbeView* view = editor.activeSentence();
    if (isEditorBusy()) {
        // Only a waiting sentence cuts a search short; a registration alone waits for its end.
        if (!waiting.empty())
            editor.memory().stopSearch();
        // A timer instead of a wait here lets the events through that end the run. Several calls
        // may be pending at once, but exchange takes each job out, so it is done once.
        QTimer::singleShot(20, this, &WordProcessorLink::workOff);
    } else if (std::exchange(registers, false) && view) {
        // The module's dialog may open, and the link works on behind it.
        QMetaObject::invokeMethod(
            view, [view] { view->runCommand(CommandId::RegisterSentence); }, Qt::QueuedConnection);
        // The waiting sentence gets its turn in a later round, which first asks again whether the
        // editor is busy.
        QTimer::singleShot(0, this, &WordProcessorLink::workOff);
    } else if (const std::string text = std::exchange(waiting, {}); view && !text.empty()) {
        translate(*view, text);
    }
}

// Its user is in the word processor: no pane here has the focus.
void WordProcessorLink::translate(VorbeView& view, const std::string& text)
{
    const std::string sentence = model::NormalizeText(text, view.frame().direction() == DirectionEJ);
    if (sentence.empty())
        return;
    wasRefused = true; // also while the user reads why
    // After a refusal the old sentence and its translation are still in the window; the flag stays
    // set, so that VorbeReplyTranslation does not send them.
    if (!view.InsertSourceSentence(sentence))
        return;
    wasRefused = false;
    // The view is the context of the call: if it is gone before the turn comes, the call is
    // dropped.
    QMetaObject::invokeMethod(
        &view, [&view] { view.translateAll(); }, Qt::QueuedConnection);
}

// What the word processor has needs no saving here. The end of a run would mark it as changed once more.
void WordProcessorLink::VorbeReplyTranslation(const DvorbeCommRecord& request)
{
    const VorbeView* view = editor.activeSentence();
    // Until all of this holds, no answer goes out at all, not even an empty one.
    const bool isReady = view && waiting.empty() && !wasRefused && !view->frame().isTranslating();
    const std::string text = isReady ? view->GetCurrentSideText(Side::Target) : std::string();
    // The mark is cleared only after Send has succeeded; otherwise the text still counts as
    // unsaved.
    if (!text.empty() && manager.Send(answerTo(request, text)))
        view->activePane().model().ClearModified();
}

void WordProcessorLink::VorbeReplyEditorState(const DvorbeCommRecord& request)
{
    if (const VorbeView* view = editor.activeSentence()) {
        const char direction = view->frame().direction() == DirectionEJ ? 0 : 1;
        manager.Send(answerTo(request, {&direction, 1}));
    }
}

void WordProcessorLink::VorbeRegisterCurrentPair(const DvorbeCommRecord& request)
{
    // An Act with another first byte is ignored.
    if (request.data[0] != 1)
        return;
    // Requests that come in before workOff reaches them merge into one registration.
    registers = true;
    workOff();
}
