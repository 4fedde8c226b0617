// A document's way in and out of its files. Saving and backups are in desk_document_saving.cpp.
#include "client/app/desk_document.h"

#include "client/app/application.h"
#include "client/data/document_settings/loaded_style.h"
#include "client/data/document_settings/open_document_settings.h"
#include "client/data/document_settings/work_file_settings.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/tool/bookmark_manager.h"
#include "client/work/window/desk_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/system/network_paths.h"
#include "platform/window/composed_text.h"

using platform::Path;

CqvDeskDoc::CqvDeskDoc(int direction, CqvDeskApp& application)
    : direction(direction), application(application),
      backup(direction, std::string(GetDocumentExtension(direction, application.settings.edition.product)),
             application.settings.GetWorkPath(), application.backupList())
{
    // Both timers end in DoBackup: this one repeats at the interval of the settings, while
    // pauseTimer fires once and is started anew by each change.
    connect(&backupTimer, &QTimer::timeout, this, &CqvDeskDoc::DoBackup);
    pauseTimer.setSingleShot(true);
    connect(&pauseTimer, &QTimer::timeout, this, &CqvDeskDoc::DoBackup);
}

// Defined here and not in the header because the unique_ptr members need the complete types of the
// settings to delete them.
CqvDeskDoc::~CqvDeskDoc() = default;

void CqvDeskDoc::setView(CqvDeskView& shown)
{
    view = &shown;
    // This wraps the settings of the frame, which must therefore have them already. parts()
    // dereferences both view and settings, so nothing that uses the document's text may run before
    // setView.
    settings = std::make_unique<WorkFileSettings>(*frame()->documentSettings());
    connect(view, &CqvDeskView::modified, this, &CqvDeskDoc::setModified);
}

DocumentParts CqvDeskDoc::parts() const
{
    CqvDeskEdit& pane = *view->GetEdit();
    return {pane.model(), pane.files(), *settings};
}

CqvDeskEdit* CqvDeskDoc::GetEdit() const
{
    return view && frame()->view() == view ? view->GetEdit() : nullptr;
}

void CqvDeskDoc::setModified(bool on)
{
    // hasHeldWork stays on when the changes are saved; it tells resetSettings that the window has
    // been worked in. Only endBatch takes it back.
    modified = on;
    hasHeldWork |= on;
    if (on && backupIsQuick)
        backupAtPause();
}

void CqvDeskDoc::settingsChanged()
{
    if (CdataNBase& text = parts().text; !text.IsEmpty()) // else there is nothing to save them with
        text.SetModified();
}

bool CqvDeskDoc::isTranslating() const
{
    const FrameView* shown = view;
    return shown && shown->isTranslating();
}

bool CqvDeskDoc::isUnused() const
{
    // The order matters: parts() dereferences the view, so the view is tested before it. Text
    // still being composed counts as work although the document does not contain it yet.
    return !modified && !isInBatch && view && !isTranslating() && parts().text.IsEmpty() &&
           !platform::isComposingText(frame());
}

bool CqvDeskDoc::OnNewDocument()
{
    setPath({});
    SetupBackup();
    return true;
}

bool CqvDeskDoc::OnOpenDocument(const Path& file)
{
    return application.fillDocument(*this, file);
}

bool CqvDeskDoc::open(const Source& source)
{
    std::string beginning;
    // One byte is read as a trial before anything is cleared, so a file that cannot be read leaves
    // the present document as it is. The message names the file that the user knows, not the
    // prepared copy that content may be.
    if (platform::readBeginning(source.content, beginning, 1)) {
        CmsgApi::instance().Display(frame(), MessageKind::Box | MessageKind::Error,
                                    MessageId::FileNotReadable, {source.file});
        return false;
    }
    // Texts of web pages and of the word processor belong together, and have no file.
    if (source.file.has_parent_path() && application.settings.edition.features.manySentences)
        resetSettings();
    view->ClearText();
    const Path catalogue = application.settings.GetCommonPath() / "DTD" / "html.cat";
    // Has to be set before reading, since it decides how the bytes of the text are taken; insert
    // keeps the same order.
    parts().files.SetEightBitConv(source.westernText);
    const DocumentReading reading =
        readDocument(parts(), source.content, source.type, catalogue, source.lineMode);
    if (reading.outcome == DocumentReading::Refused) {
        view->ClearText();
        setPath({}); // what is written here now must not replace the former document
        original.clear();
        ownFile = {};
        return false;
    }
    TRACE_LINE(TraceLevel::Information, "読み込んだ文数 = " + std::to_string(reading.sentences));
    // Must come before comeFrom, whose SetupBackup removes the old copy when backups are off, but
    // spares that of a recovered document.
    isRecovered = false;
    comeFrom(source.file, source.type, false, true);
    if (reading.outcome == DocumentReading::Partial) {
        // Saving must not put a part in the place of the whole.
        setPath({});
        ownFile = {};
    }
    documentReplaced();
    return true;
}

void CqvDeskDoc::settleStyle(bool asks)
{
    if (!isWorkFile(type))
        return;
    CdataDocParam& own = *frame()->documentSettings();
    asks ? own.CheckStyleAvailable() : KeepAvailableStyle(own);
    // Remembered so that resetSettings can tell a style that came with the file from one that the
    // user has picked since.
    broughtStyle = own.GetStyleInfoName();
}

void CqvDeskDoc::resetSettings()
{
    CdataDocParam& own = *frame()->documentSettings();
    // If the user works with style A and a file brings B, ownStyle stays A as long as B is in use.
    // If he then picks C, C differs from the brought style and becomes his own for the next
    // document.
    if (own.GetStyleInfoName() != broughtStyle)
        ownStyle = own.GetStyleInfoName();
    // During a batch each file starts from the snapshot that beginBatch took. Otherwise the user's
    // own style is loaded anew, but only if the window has held work: in a fresh window the
    // settings stay as they are.
    if (prepared) {
        own.CopyValues(*prepared->settings);
        own.unavailableDictionaries.clear();
        own.definedWords->ReadBlock(prepared->definedWords);
    } else if (hasHeldWork) {
        if (!own.documents.app.styles.Find(ownStyle, direction, StyleFlag::Any))
            ownStyle = emptyStyleName(); // it has been deleted
        own.LoadAsNew(ownStyle);
    }
    hasHeldWork = true;
    broughtStyle.clear();
    showStyle();
}

// The list of styles has that of the active window.
void CqvDeskDoc::showStyle() const
{
    if (application.mainFrame()->GetActiveChildFrame() != frame())
        return;
    const std::string& style = frame()->documentSettings()->GetStyleInfoName();
    application.settings.SetStyleName(direction, style);
    application.mainFrame()->FillStyleCombo(style, direction);
}

void CqvDeskDoc::clear()
{
    view->ClearText();
    documentReplaced();
}

void CqvDeskDoc::beginBatch()
{
    // Set first, because backupInterval answers 0 from here on; SetupBackup at the end then stops
    // the timer.
    isInBatch = true;
    // What a former document has brought is dropped before the snapshot is taken, else it would be
    // applied to each file of the batch.
    if (hasHeldWork)
        resetSettings();
    CdataDocParam& own = *frame()->documentSettings();
    prepared = {own.documents.createDefaults(direction), own.definedWords->WriteBlock()};
    prepared->settings->CopyValues(own);
    SetupBackup();
}

void CqvDeskDoc::endBatch(const QString& title)
{
    // Has to run while prepared still exists, as it restores the user's settings from there. It
    // also sets hasHeldWork, which is therefore cleared only afterwards.
    resetSettings();
    prepared.reset();
    clear();
    parts().text.ClearModified();
    hasHeldWork = false;
    original.clear();
    type = OpenType::None;
    setPath({});
    ownFile = {};
    setTitle(title);
    // Switched off before SetupBackup, which would otherwise still see the batch and start no
    // backups.
    isInBatch = false;
    SetupBackup();
}

bool CqvDeskDoc::recover(const BackupList::Entry& left)
{
    view->ClearText();
    if (readDocument(parts(), left.backup, OpenType::WorkFileEd, {}).outcome == DocumentReading::Refused) {
        view->ClearText();
        return false;
    }
    if (left.document.has_parent_path())
        SetDocTitle(left.document, false, false);
    else
        setPath({}); // it never had one
    ownFile = {};    // the file there is older than this
    documentReplaced();
    settleStyle(false);
    // Comes after SetDocTitle, which clears the mark. The recovered text is in no saved file, so
    // closing the window has to ask about it.
    parts().text.SetModified();
    // Adopted only after SetDocTitle, since its SetupBackup may call backup.remove(), which must
    // not meet this copy. From then on isRecovered protects it until the document is saved or
    // another one is opened.
    backup.adopt(left);
    isRecovered = true;
    return true;
}

// The window shows another document.
void CqvDeskDoc::documentReplaced()
{
    CqvDeskEdit& pane = *view->GetEdit();
    // The undo steps belong to the former text and would not fit the new one.
    pane.model().ClearUndo();
    pane.ResetCaret(true);
    frame()->documentSettings()->ApplyToEngine(frame()->connection(), view->displaySettings());
    CbookmarkMgr& bookmarks = application.mainFrame()->bookmarks();
    bookmarks.RefreshList();
    bookmarks.UpdateCategoryCombo();
}

bool CqvDeskDoc::insert(const Source& source)
{
    CqvDeskEdit& pane = *view->GetEdit();
    // Only the difference is reported: 10 sentences before and 14 after give 4.
    const int before = pane.model().GetSentCount();
    parts().files.SetEightBitConv(source.westernText);
    if (!insertIntoDocument(parts(), pane.GetCaretSentence(), source.content, source.type, source.lineMode))
        return false;
    TRACE_LINE(TraceLevel::Information,
               "読み込んだ文数 = " + std::to_string(pane.model().GetSentCount() - before));
    pane.model().ClearUndo();
    pane.model().SetModified();
    view->ApplyViewSettings();
    application.mainFrame()->bookmarks().RefreshList();
    return true;
}

void CqvDeskDoc::SetDocTitle(const Path& file, bool isChanged, bool addToRecent)
{
    comeFrom(file, ClassifyFile(file).refined, isChanged, addToRecent);
}

void CqvDeskDoc::comeFrom(const Path& file, OpenType fileType, bool isChanged, bool addToRecent)
{
    if (application.settings.edition.features.manySentences) // else its text belongs to no file
        takeNames(file, fileType, addToRecent);
    if (isChanged)
        parts().text.SetModified();
    else
        parts().text.ClearModified();
    // Runs after the names are taken, because the copy is written under the document's name.
    SetupBackup();
}

void CqvDeskDoc::takeNames(const Path& file, OpenType fileType, bool addToRecent)
{
    const ProductKind product = application.settings.edition.product;
    // For an a.txt read from a folder, original is a.txt and path() the translation file beside
    // it. The two differ, so ownFile stays empty and Save asks before it replaces an existing
    // translation file. If the translation file itself was opened, its state is noted and Save
    // asks only if it has changed since. A bare name such as "Prices" gives a title and no path.
    const Path own = ReplaceDocumentExtension(direction, file, product);
    const bool isFile = file.has_parent_path(); // only a name: where to save it is up to the user
    type = fileType;
    original = isFile ? file : Path();
    setPath(isFile ? own : Path());
    ownFile = isFile && platform::samePath(own, file) ? FileState::of(own) : FileState();
    if (isFile && addToRecent && !isInBatch)
        application.recentFiles.add(file);
    setTitle(QString::fromStdU16String(platform::shownPath(own.filename())));
}
