/*
 * Works through a batch of files in one window, one step at a time: a queued next opens a file and
 * starts its translation, the run's end signal leads to saving, and endFile fills the file's row
 * and queues the next one. A stop or the loss of the document ends in finish too. Messages pass
 * through FileTranslations, the presenter, which asks the batches whether one is theirs before the
 * earlier presenter gets it. What a batch hears becomes the notes of the current file, and an
 * error box heard before the run's end keeps that file from being saved.
 */
#include "client/app/file_translation.h"

#include "client/app/application.h"
#include "client/data/opening/document_text.h"
#include "client/data/opening/work_names.h"
#include "client/edit/desk_edit.h"
#include "client/file/window/document_conversion.h"
#include "client/file/window/translate_files_dialog.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/tool/script_runner.h"
#include "client/trm/run/translation_run.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/network_paths.h"
#include "platform/window/command_ids.h"
#include "platform/window/progress.h"

using platform::Path;

namespace {

// Boxes is tested bit by bit, so either kind is enough. Severity cuts out the low four bits, which
// are compared as one number.
constexpr unsigned Boxes = MessageKind::Box | MessageKind::Question, Severity = 0xF;

bool isWithin(void* window, const QWidget& frame)
{
    // The pointer must really be a QWidget's, as nothing checks the cast. Null belongs to no
    // frame.
    const auto* widget = static_cast<const QWidget*>(window);
    return widget && (widget == &frame || frame.isAncestorOf(widget));
}

} // namespace

// Members are initialised in the header's order: batch has taken over files before outputs,
// logFile and window read it, so they must not read the parameter. The title is kept before
// beginBatch, for endBatch in finish.
FileTranslation::FileTranslation(CqvDeskApp& application, FileBatch files, CqvDeskDoc& document,
                                 CqvDeskChildFrame* front)
    : application(application), batch(std::move(files)), outputs(batch, application.settings.edition.product),
      document(&document), front(front), title(document.title()),
      logFile(application.settings.GetWorkPath() /
              (batch.direction == DirectionEJ ? "FileTranslationEJ.log" : "FileTranslationJE.log")),
      window(new FileBatchWindow(
          application.mainFrame(),
          u"ファイル翻訳(%1)"_qs.arg(batch.direction == DirectionEJ ? u"EJ"_qs : u"JE"_qs), batch.files))
{
    (void)DeleteFileIfExists(logFile);
    document.beginBatch();
    // The signal tells of any window's run; translationEnded picks out this document's.
    connect(application.mainFrame(), &CqvDeskMainFrame::translationEnded, this,
            [this](const CqvDeskChildFrame* frame, int, bool wasStopped) {
                translationEnded(frame, wasStopped);
            });
    // By then Qt has already cleared the QPointer, so stop finds no document and goes straight to
    // the end.
    connect(&document, &QObject::destroyed, this, [this] { stop(); });
    connect(window, &FileBatchWindow::stopped, this, &FileTranslation::stop);
    window->show();
    nextSoon();
}

// The event loop goes on between two files.
void FileTranslation::nextSoon()
{
    step = Step::Working;
    // Queued, so that the caller returns first and files don't nest in each other's calls. Qt
    // drops the call if the batch is destroyed before it comes.
    QMetaObject::invokeMethod(this, &FileTranslation::next, Qt::QueuedConnection);
}

void FileTranslation::next()
{
    const OwnTurn::Scope now(turn);
    // An empty batch ends here at once, as does one whose last file is done.
    if (isStopped || !document || current == batch.files.size()) {
        finish();
        return;
    }
    // These belong to one file. isStopped and failures last for the whole batch and are not reset.
    notes.clear();
    hasFailed = isOtherLanguage = false;
    type = OpenType::None;
    if (window)
        window->begin(current);
    // If both succeed, the file stays open-ended: translationEnded or the call posted by
    // checkStart ends it later. Otherwise it ends here as failed.
    if (!open() || !translate())
        endFile({});
}

// Opening

bool FileTranslation::open()
{
    // The user may have gone to another window, which takes the engine away from this one.
    CqvDeskChildFrame& frame = *document->frame();
    CMorvaneManage& engine = frame.mainFrame().services().engine;
    if (engine.IsMultiServer())
        (void)engine.Connect(batch.direction, &frame, 0, false);
    const std::optional<FileChoice> choice = choose(batch.files[current]);
    // Opening can let events in, so a stop or a closed window is looked for before openInto, and
    // the document once more after it.
    if (choice && !isStopped && document && application.files().openInto(*document, *choice) && document)
        return true;
    // Messages shown on the way are in notes already, through hear. The general one is only for a
    // failure that nobody has explained, such as a refused conversion.
    if (notes.empty())
        tell(MessageId::DocumentNotOpened);
    return false;
}

// Besides the choice it sets type, which save needs later for the output's name and form.
std::optional<FileChoice> FileTranslation::choose(const Path& file)
{
    const Edition& edition = application.settings.edition;
    const FileClass found = ClassifyFile(file);
    // Pair files are taken as plain text from here on, in opening as well as in saving.
    type = found.refined;
    if (type == OpenType::PairFile || type == OpenType::CsvPairFile)
        type = OpenType::Text;
    // A negative direction means that the file doesn't tell one, and fits either batch. A file
    // known as JE is refused in an EJ batch.
    if (type == OpenType::None || (found.direction >= 0 && found.direction != batch.direction)) {
        tell(MessageId::NamedFileTypeUnsupported, {file});
        return std::nullopt;
    }
    const CqvDeskDoc* open = application.FindOpenDocument(batch.direction, file, type);
    // The batch's own window doesn't count as open elsewhere.
    if (open && open != document) {
        CmsgApi::instance().Display(document->frame(), MessageKind::Box | MessageKind::Warning,
                                    u"次のファイルは既に開かれているので、スキップします。\r\n\r\n" +
                                        platform::shownPath(file));
        return std::nullopt;
    }
    FileChoice choice{.file = file, .direction = batch.direction, .type = type, .codePage = batch.codePage};
    // Code page 0 leaves the encoding to be found. With a given one, conversion and check are
    // skipped, and isOtherLanguage stays false.
    if (IsTextSourceType(type, edition) && choice.codePage == 0) {
        if (!convertBeforeOpening(application.mainFrame(), file, type, edition))
            return std::nullopt;
        const DocumentCheck check = PrepareOpenFile(file, type, edition);
        if (!check)
            return std::nullopt;
        choice.codePage = check.codePage;
        // Japanese text in an EJ batch gives true != false, so it is the other language; in a JE
        // batch true != true gives false. The file is translated all the same, and endFile adds a
        // hint.
        isOtherLanguage = check.japanese != (batch.direction == DirectionJE);
    }
    if (IsOpenTypeAvailable(FilterUse::Input, type, edition)) {
        choice.filter = batch.opening.filter;
        choice.script = batch.opening.script;
    }
    return choice;
}

// Translating

bool FileTranslation::translate()
{
    auto* view = static_cast<CqvDeskView*>(document->frame()->documentView());
    if (view->GetEdit()->IsEmptyDocument()) {
        CmsgApi::instance().Display(document->frame(), MessageKind::Box | MessageKind::Warning,
                                    u"翻訳する文がありません。");
        return false;
    }
    // The place is counted from 1: with current 0 of three files it is {1, 3}.
    if (!view->translateAll({int(current) + 1, int(batch.files.size())}))
        return false;
    // From here isSpeaking is false, so questions in this window go to the user. It must be set
    // before checkStart, whose posted call looks for this step.
    step = Step::Translating;
    checkStart();
    return true;
}

// A run that never started does not end either. One that has ended says so in the event loop, before what is
// posted now.
void FileTranslation::checkStart()
{
    if (document->isTranslating())
        return;
    // The call remembers its file, as it may come late: if file 0 has ended and current is 1, it
    // must not end file 1.
    QMetaObject::invokeMethod(
        this,
        [this, file = current] {
            if (step != Step::Translating || file != current)
                return;
            step = Step::Working;
            endFile({});
        },
        Qt::QueuedConnection);
}

void FileTranslation::translationEnded(const CqvDeskChildFrame* frame, bool wasStopped)
{
    if (step != Step::Translating || !document || frame != document->frame())
        return;
    const OwnTurn::Scope now(turn);
    step = Step::Working;
    // A run stopped by the user in the window itself stops the whole batch, not just this file.
    isStopped = isStopped || wasStopped;
    if (isStopped || hasFailed) {
        endFile({});
        return;
    }
    // Asked for only now, so a file that failed earlier takes no output name.
    const Path output = outputs.take(current, outputTypeOf(batch, type));
    endFile(save(output) ? QString::fromStdString(output.string()) : QString());
}

// Saving

bool FileTranslation::save(const Path& file)
{
    std::error_code error;
    // If the lookup itself fails, exists gives false and saving goes on. Without showsMessages
    // nothing is asked here.
    if (batch.showsMessages && std::filesystem::exists(file, error)) {
        const QStringList before = notes; // an answered question is no result
        const bool mayReplace = CmsgApi::instance().Ask(document->frame(), MessageId::AskReplaceFile, {file});
        notes = before;
        if (!mayReplace) {
            // The empty success that follows makes this note the row's text, and the file counts
            // as failed.
            notes << u"上書きしませんでした。"_qs;
            return false;
        }
    }
    const OpenType form = SelectOpenType(outputTypeOf(batch, type));
    if (batch.output == OutputType::WorkFile) // the window's document does not become this file
        return document->write(file, form);
    if (!batch.saving.script.empty())
        application.mainFrame()->activateSheet(*document->frame()); // scripts work on the active document
    return application.files().execSaveProcess(*document, {.file = file,
                                                           .direction = batch.direction,
                                                           .type = form,
                                                           .filter = batch.saving.filter,
                                                           .script = batch.saving.script});
}

// End

// Without a success the file has failed.
void FileTranslation::endFile(const QString& success)
{
    if (isOtherLanguage && !success.isEmpty())
        notes << (batch.direction == DirectionJE
                      ? u"英語の文書のようです。翻訳の方向を確かめてください。"_qs
                      : u"日本語の文書のようです。翻訳の方向を確かめてください。"_qs);
    // The output's path comes first, then the notes. A stop replaces all notes, and a failure
    // without any gets a general text.
    QStringList text = notes;
    if (!success.isEmpty())
        text.prepend(success);
    else if (isStopped)
        text = {u"中止しました。"_qs};
    else if (text.isEmpty())
        text = {u"翻訳できませんでした。"_qs};
    // Adds 1 for a failure, else 0. The file at work during a stop counts too, but not those after
    // it: stopped in the third of five, the last two are in no count.
    failures += success.isEmpty();
    const Path& file = batch.files[current];
    QString shown = text.join(u' ');
    if (success.isEmpty()) // the row has its name, and needs the room
        shown.replace(QString::fromStdString(file.string()),
                      QString::fromStdString(file.filename().string()));
    // A saved file with notes is marked as well, so that its warnings are seen.
    if (window)
        window->end(current, {shown, success.isEmpty() || !notes.isEmpty()});
    // Only after the last use of current, since hear and log take the file from it. It also makes
    // a call still posted by checkStart out of date.
    ++current;
    nextSoon();
}

void FileTranslation::stop()
{
    if (!isOn())
        return;
    const OwnTurn::Scope now(turn);
    // Set before the run or script is told to end, so that whatever follows from it finds the
    // stop.
    isStopped = true;
    // Without a document translationEnded ignores every signal, so the end has to be queued here.
    if (!document) {
        nextSoon();
        return;
    }
    ScriptRunner& scripts = application.mainFrame()->scripts();
    // The file is not ended here: the run's end comes back as translationEnded. If neither run nor
    // script is at work, open or next finds isStopped.
    if (step == Step::Translating)
        static_cast<CqvDeskView*>(document->frame()->documentView())->translationRun()->DoStop();
    else if (scripts.isRunning())
        scripts.abort();
}

void FileTranslation::finish()
{
    // next may be queued twice, by endFile and by a stop without a document; the second call must
    // do nothing.
    if (!isOn())
        return;
    // Set first, so that this batch no longer hears the closing message as its own.
    step = Step::Done;
    if (document) {
        document->endBatch(title);
        CqvDeskMainFrame& frame = *application.mainFrame();
        // Read before activateSheet, which can change the active window.
        const bool isWatched = window && window->isActiveWindow();
        // The earlier window comes back only if the user is still on the batch's; if he has gone
        // elsewhere, he stays there.
        if (front && frame.GetActiveChildFrame() == document->frame())
            frame.activateSheet(*front);
        if (isWatched)
            window->activateWindow(); // the Enter that closes it is not for the document
    }
    const MessageId message = isStopped ? MessageId::FileTranslationStopped : MessageId::FilesTranslated;
    QString summary = QString::fromStdU16String(CmsgApi::LoadString(message));
    if (failures > 0)
        summary += u" 翻訳できなかったファイル数 = %1"_qs.arg(failures);
    if (window)
        window->finish(summary);
    CmsgApi::instance().Display(application.mainFrame(),
                                isStopped ? MessageKind::Box | MessageKind::Warning : MessageKind::StatusLine,
                                message);
}

// Messages

void FileTranslation::tell(MessageId id, std::initializer_list<MessageArgument> arguments)
{
    // It comes back through FileTranslations::show to hear, which puts it into notes.
    CmsgApi::instance().Display(document ? document->frame() : nullptr,
                                MessageKind::Box | MessageKind::Warning, id, arguments);
}

// While the engine translates or a script runs, the user can work: then questions are for him, as is what
// names no window.
FileTranslation::Hearing FileTranslation::hear(void* owner, const Message& message)
{
    const bool isWorking = isSpeaking() || isScriptOutput(message);
    const bool isAboutFile = document && isWithin(owner, *document->frame()) &&
                             (isWorking || !(message.kind & MessageKind::Question));
    // A message without a window, or on the main frame, is taken only in the batch's own working
    // time, and only if it is a box.
    const bool isAboutWork = isWorking && (!owner || owner == application.mainFrame());
    const bool isBox = message.kind & Boxes;
    if (!isOn() || (!isAboutFile && !(isAboutWork && isBox)))
        return Hearing::NotMine;
    // Plain information on the status line is left out. simplified folds line breaks, as a row has
    // one line.
    if (isBox || (message.kind & Severity) != MessageKind::Information)
        notes << QString::fromStdU16String(message.text).simplified();
    if (!isBox)
        return Hearing::Noted;
    hasFailed = hasFailed || (message.kind & Severity) == MessageKind::Error;
    // Noted only, so the presenter goes on to show it to the user.
    if (batch.showsMessages)
        return Hearing::Noted;
    log(message);
    return Hearing::Answered;
}

// In a script's time only the script itself speaks for the batch.
bool FileTranslation::isSpeaking() const
{
    // A script lets events in, and with them the user's messages from elsewhere. Outside the
    // batch's own turn, only an answer to the script counts then.
    const bool isWaiting = application.mainFrame()->isScriptRunning() && !turn.isOn();
    return step == Step::Working && turn.hasBegun() && (!isWaiting || application.isAnsweringScript());
}

// It comes after the script's end, when the engine may be at work already.
bool FileTranslation::isScriptOutput(const Message& message) const
{
    const auto isFrom = [&](const Path& script) {
        // An empty path would be found in every text, so it must be ruled out first.
        return !script.empty() && message.text.find(script.u16string()) != message.text.npos;
    };
    return message.number == CmsgApi::Number(MessageId::ScriptOutput) &&
           (isFrom(batch.opening.script) || isFrom(batch.saving.script) ||
            isFrom(batch.opening.filter.runner) || isFrom(batch.saving.filter.runner));
}

void FileTranslation::log(const Message& message) const
{
    CmsgApi& messages = CmsgApi::instance();
    messages.ControlConfirm(true, logFile);
    // After the last file current equals the size until finish runs, and there is no name to give.
    if (current < batch.files.size())
        messages.SetControlConfirmFileName(batch.files[current]);
    messages.Display(nullptr, message.kind, message.text);
    messages.ControlConfirm(false);
}

// Both directions

FileTranslations::FileTranslations(CqvDeskApp& application)
    : application(application), before(CmsgApi::instance().setPresenter(this))
{}

FileTranslations::~FileTranslations()
{
    // Whoever sets a presenter after this one must take it away earlier, or this call would
    // displace it.
    CmsgApi::instance().setPresenter(before);
}

bool FileTranslations::isOn(int direction) const
{
    const auto& running = batches.at(std::size_t(direction));
    return running && running->isOn();
}

void FileTranslations::start(int direction)
{
    CqvDeskMainFrame& frame = *application.mainFrame();
    CmsgApi& messages = CmsgApi::instance();
    const int most = application.settings.engine.multiTranMax;
    // A negative limit means none. With 2, a third translation of this direction is refused; with
    // 0, every one.
    if (most >= 0 && application.settings.windows.CountTranslating(direction) >= most) {
        messages.Display(&frame, MessageKind::Box, MessageId::TooManyForFileTranslation,
                         {direction == DirectionEJ ? "EJ" : "JE"});
        return;
    }
    if (!application.unusedDocument(direction) && !application.canOpenWindow(direction)) {
        messages.Display(&frame, MessageKind::Box | MessageKind::Warning, MessageId::TooManyWindows);
        return;
    }
    std::optional<FileBatch> batch =
        CtoolTrsFileRunDlg(direction, application.settings, application.scripts(), &frame).choose();
    if (!batch)
        return;
    // Taken before a new document is opened, which may itself become the active window.
    CqvDeskChildFrame* front = frame.GetActiveChildFrame();
    CqvDeskDoc* document = application.unusedDocument(direction);
    if (!document)
        document = static_cast<CqvDeskDoc*>(application.OpenNewDocument(direction));
    // Replaces and destroys the earlier batch of this direction. The constructor only queues the
    // first file, so the batch is in its place, and can hear messages, before work begins.
    if (document)
        batches[std::size_t(direction)] =
            std::make_unique<FileTranslation>(application, std::move(*batch), *document, front);
}

MessagePresenter::Answer FileTranslations::show(void* window, const Message& message)
{
    // The batches have no lock, so only messages of the GUI thread are offered to them.
    if (platform::isGuiThread()) {
        for (const auto& batch : batches) {
            const auto hearing = batch ? batch->hear(window, message) : FileTranslation::Hearing::NotMine;
            // Nobody sees this box, so a question is answered with Yes and the work goes on.
            if (hearing == FileTranslation::Hearing::Answered)
                return message.kind & MessageKind::Question ? Answer::Yes : Answer::Ok;
            if (hearing == FileTranslation::Hearing::Noted)
                break;
        }
    }
    return before ? before->show(window, message) : Answer::Ok;
}
