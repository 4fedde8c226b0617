/*
 * Carries out a script's commands on one open document: loading, saving, translating, closing and
 * clipboard transfer. Most of them reach the document through open(), which raises an error once
 * it has been closed. Loading keeps an EncodingChoice alive while the text is read, because that
 * object changes an application setting and puts it back at the end. Success and failure mostly go
 * back as 1 and 0. Closing is queued for the event loop, while translating waits in a loop of its
 * own until the work is over.
 */
#include "client/app/application.h"
#include "client/app/automation_objects.h"
#include "client/data/formats/encoding.h"
#include "client/edit/desk_edit.h"
#include "client/file/clipboard_file.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/work/window/desk_view.h"

#include <QEventLoop>
#include <QTimer>

#include <algorithm>

using platform::Path;
using namespace model;

namespace {

// Bits that a script adds up: 6 empties the document and reads in line mode, 3 empties it and then
// inserts at the caret.
enum LoadFlag : int { InsertAtCaret = 1, EmptyFirst = 2, LineMode = 4 };
constexpr int TranslationCheck = 50; // milliseconds

// Links a script's word for a file format to the type used by the file code.
struct Word
{
    const char* name;
    OpenType type;
    int form = 0; // to save: place in the dialog's list of types
};
constexpr Word loadWords[] = {
    {"text", OpenType::Text}, {"out", OpenType::PairFile},   {"csv", OpenType::CsvPairFile},
    {"html", OpenType::Html}, {"doc", OpenType::Word},       {"pdf", OpenType::Pdf},
    {"rtf", OpenType::Rtf},   {"tmx", OpenType::MemoryFile},
};
// Kept apart from the words for loading, because the two sets differ: "trf" can be saved but has
// no entry for loading, and "pdf" the reverse.
constexpr Word saveWords[] = {
    {"trf", OpenType::WorkFileEd, 1},  {"out", OpenType::PairFile, 2},
    {"csv", OpenType::CsvPairFile, 3}, {"tra", OpenType::TranslationText, 4},
    {"org", OpenType::SourceText, 5},  {"html", OpenType::Html, 6},
};

Word find(std::span<const Word> words, const QCborValue& name)
{
    const auto found = std::ranges::find_if(words, [text = name.toString()](const Word& word) {
        return text.compare(QLatin1String(word.name), Qt::CaseInsensitive) == 0;
    });
    // An unknown word is no error: load() then classifies the file itself, and save() passes the
    // dialog form 0.
    return found == words.end() ? Word{"", OpenType::None, 0} : *found;
}

// What the user has said of a text in the script's own dialog counts once, in place of the setting.
class EncodingChoice
{
public:
    // The usual setting is copied before the body changes it, which the destructor relies on. The
    // exchange empties the script's answer, so the next load does not see it.
    explicit EncodingChoice(CqvDeskApp& application)
        : scripts(application.scripts()), setting(application.settings.eightBitConv), usual(setting)
    {
        if (const auto chosen = std::exchange(scripts.isNextTextWestern, std::nullopt)) {
            setting = *chosen;
            isChosen = true;
        }
    }
    // Restores the setting on each way out, including early returns and exceptions, so one
    // script's load does not affect the user's later ones.
    ~EncodingChoice() { setting = usual; }
    EncodingChoice(const EncodingChoice&) = delete;
    EncodingChoice& operator=(const EncodingChoice&) = delete;

    int of(const Path& file) // 0: he has not said anything
    {
        // Taking the entry out of the map makes the choice count for one read of this file.
        const auto chosen = scripts.chosenEncodings.extract(file);
        if (!chosen.empty())
            return chosen.mapped();
        CdataMLang text; // an English text can have some Japanese
        // The file is examined only if the user gave no answer on Western text; otherwise his
        // answer stands. A setting changed here lasts until this object is destroyed.
        if (!isChosen && text.Open(file) && text.firstCodePage() == CodePage::ShiftJis)
            setting = 0;
        return 0;
    }

private:
    ScriptHost& scripts;
    int& setting;
    const int usual;
    bool isChosen = false;
};

// Empty for an empty value: the user is asked.
Path toPath(const QCborValue& value)
{
    const Path path = value.toString().toStdString();
    // A relative name is resolved against the current directory of this process, so a.txt becomes
    // /home/a.txt when that is /home. An empty path is passed on as it is, so that callers can
    // test for it.
    return path.empty() ? path : std::filesystem::absolute(path);
}

} // namespace

DocumentObject::DocumentObject(CqvDeskApp& application, CqvDeskDoc& document)
    : application(application), document(&document)
{}

std::span<const AutomationObject::Member> DocumentObject::members() const
{
    using Self = DocumentObject;
    static const Member table[] = {
        property("trpModified", &Self::isModified, &Self::setModified),
        property("trpTitle", &Self::title, &Self::setTitle),
        property("trpSentCount", &Self::sentenceCount),
        method("trmLoad", &Self::load),
        method("trmSave", &Self::save),
        method("trmClose", &Self::close),
        method("trmTranslate", &Self::translate),
        method("trmLoadPair", &Self::loadPair),
        method("trmLoadLine", &Self::loadLines),
        method("trmCopyClipToFile", &Self::copyClipboardToFile),
        method("trmCopyFileToClip", &Self::copyFileToClipboard),
        method("trmIsEmptyClip", &Self::isClipboardEmpty),
    };
    return table;
}

// The pointer turns null when the document is destroyed, and a document without its edit pane
// counts as closed too. Callers may therefore use GetEdit() on the result without a test of their
// own.
CqvDeskDoc& DocumentObject::open() const
{
    if (!document || !document->GetEdit())
        throw AutomationError(1004, u"ドキュメントは閉じられています"_qs);
    return *document;
}

QCborValue DocumentObject::isModified()
{
    return int(open().isModified());
}

void DocumentObject::setModified(const QCborValue& value)
{
    CdataNBase& text = open().GetEdit()->model();
    if (value.toInteger())
        text.SetModified();
    else
        text.ClearModified();
}

QCborValue DocumentObject::title()
{
    return open().title();
}

void DocumentObject::setTitle(const QCborValue& value)
{
    // In an edition without this feature the new title is ignored without an error.
    if (application.settings.edition.features.manySentences) // else no file names it
        open().SetDocTitle(value.toString().toStdString(), false, true);
}

QCborValue DocumentObject::sentenceCount()
{
    return open().GetEdit()->model().GetSentCount();
}

// Files

QCborValue DocumentObject::load(const QCborArray& arguments)
{
    CqvDeskDoc& target = open();
    const Path file = toPath(arguments.at(0));
    const Word word = find(loadWords, arguments.at(1));
    const int flags = int(arguments.at(2).toInteger());
    // Without a file name the dialog takes over: the flags are not used, and the answer is 1
    // whatever the user does there.
    if (file.empty()) {
        application.files().Open(word.type);
        return 1;
    }
    if (flags & EmptyFirst)
        target.clear();
    // Must stay in scope until the file has been read, since the changed setting is restored when
    // it goes.
    EncodingChoice encoding(application);
    // For these the type comes from the file itself. With "text", by contrast, the file is read as
    // text whatever its classification would be.
    const bool isFilesOwn = word.type == OpenType::None || word.type == OpenType::MemoryFile;
    const FileChoice choice{.file = file,
                            .direction = target.direction,
                            .type = isFilesOwn ? ClassifyFile(file).refined : word.type,
                            .codePage = encoding.of(file),
                            .lineMode = (flags & LineMode) != 0};
    if (flags & InsertAtCaret)
        return int(application.files().execInsertProcess(target, choice));
    // What could be read of a damaged file belongs to none.
    const bool isPart = !application.files().openInto(target, choice) || !document ||
                        (application.settings.edition.features.manySentences && target.path().empty());
    return int(!isPart);
}

QCborValue DocumentObject::save(const QCborArray& arguments)
{
    const Path file = toPath(arguments.at(0));
    const Word word = find(saveWords, arguments.at(1));
    // The document's own file: the next Save must not take it for somebody else's.
    if (!file.empty() && isWorkFile(word.type) && platform::samePath(file, open().path()))
        return int(open().saveAs(file));
    if (!file.empty())
        return int(open().write(file, word.type, "Shift_JIS"));
    application.files().SaveAs(open(), word.form);
    return 1;
}

// Adds a source text and its translation as new sentences, and takes out what was added if either
// fails.
QCborValue DocumentObject::loadPair(const QCborArray& arguments)
{
    CqvDeskDoc& target = open();
    CqvDeskEdit& pane = *target.GetEdit();
    EncodingChoice encoding(application);
    // Behind what there is: a longer translation must not run into that of other sentences.
    const bool isNew = pane.model().IsEmpty();
    // An empty pane counts as 0 lines and 0 sentences, whatever the model reports. With 3
    // sentences present, the source goes behind the last line and the translation starts at
    // sentence 4.
    const int before = isNew ? 0 : pane.model().GetLineCount();
    const int sentences = isNew ? 0 : pane.model().GetSentCount();
    const Path source = toPath(arguments.at(0));
    const auto read = [&](const Path& file, LineAddress place, Side side) {
        // A file that cannot be prepared gives -1, which fails both tests below.
        const std::optional<PreparedFile> text =
            application.files().prepareText(target, file, encoding.of(file));
        return text ? pane.files().InsertTextFile(text->path(), place, side) : -1;
    };
    // The source must bring in something, while 0 is accepted for the translation. The source goes
    // first, because the translation is placed beside the sentences it creates.
    if (read(source, isNew ? atSentence(0) : atLine(before), Side::Source) <= 0 ||
        read(toPath(arguments.at(1)), atSentence(sentences + 1), Side::Target) < 0) {
        if (isNew)
            target.clear();
        // Removes sentences from the end until the old line count is back: grown from 10 lines to
        // 14, the text loses its last sentence until 10 remain.
        while (!isNew && pane.model().GetLineCount() > before)
            pane.model().DeleteSent(atLine(pane.model().GetLineCount()));
        return 0;
    }
    target.SetDocTitle(source, true, true);
    return 1;
}

QCborValue DocumentObject::loadLines(const QCborArray& arguments)
{
    CqvDeskEdit& pane = *open().GetEdit();
    const int flags = int(arguments.at(1).toInteger());
    if (flags & EmptyFirst)
        open().clear();
    EncodingChoice encoding(application);
    // Read after the emptying above, so it is the caret's place in the text as it is now.
    const int caret = pane.GetCaretSentence();
    // Without InsertAtCaret the lines go in at 0. With it, caret sentence 5 gives 4, and 1 stays
    // 1.
    const int after = !(flags & InsertAtCaret) ? 0 : caret > 1 ? caret - 1 : caret;
    const Path file = toPath(arguments.at(0));
    const std::optional<PreparedFile> text = application.files().prepareText(open(), file, encoding.of(file));
    if (!text || pane.files().LoadLineFile(text->path(), atSentence(after), Side::Source) < 0)
        return 0;
    pane.model().SetModified();
    return 1;
}

// Window and translation

void DocumentObject::closeLater()
{
    if (!document)
        return;
    // Queued, so the calling script method returns before the window closes. The lambda captures
    // the frame and the application but not this object, which may be gone by then; Qt drops the
    // call if the frame is destroyed first.
    QMetaObject::invokeMethod(
        document->frame(),
        [frame = document->frame(), &application = application] {
            if (!frame->close()) // the user wants to keep it
                application.endWhenUnused();
        },
        Qt::QueuedConnection);
}

QCborValue DocumentObject::close(const QCborArray&)
{
    closeLater();
    return {};
}

// Returns once the translation has ended or its window has been closed, and gives 1 in both cases;
// 0 means that it did not start.
QCborValue DocumentObject::translate(const QCborArray&)
{
    CqvDeskChildFrame& frame = *open().frame();
    frame.mainFrame().activateSheet(frame);
    auto* view = dynamic_cast<CqvDeskView*>(frame.view());
    if (!view || !view->translateAll())
        return 0;
    const QPointer<CqvDeskChildFrame> window = &frame;
    // A nested loop keeps events running, so the translation can go on and the user can still
    // close the window while the script waits.
    QEventLoop loop;
    QTimer check;
    QObject::connect(&check, &QTimer::timeout, &loop, [&] {
        // The guarded pointer is tested first, because the frame may have been destroyed between
        // two checks.
        if (!window || !window->isTranslating())
            loop.quit();
    });
    check.start(TranslationCheck);
    loop.exec();
    return 1;
}

// Clipboard

QCborValue DocumentObject::copyClipboardToFile(const QCborArray& arguments)
{
    return int(SaveClipboardToFile(*open().GetEdit(), open().direction, toPath(arguments.at(0))));
}

QCborValue DocumentObject::copyFileToClipboard(const QCborArray& arguments)
{
    return int(CopyFileToClipboard(*open().GetEdit(), toPath(arguments.at(0))));
}

QCborValue DocumentObject::isClipboardEmpty(const QCborArray&)
{
    // A closed document gives 1 here instead of the error that open() would raise.
    return int(!document || !document->GetEdit() || IsClipboardEmpty(*document->GetEdit()));
}
