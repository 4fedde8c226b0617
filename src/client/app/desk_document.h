// A translation document in its window: what it was read from, where it is saved, and that no work in it gets
// lost.
//
// A document that was read from a.txt is called a.erh from then on: Save writes a translation file beside the
// source, which stays as it is. A file that others have changed, or that this document does not come from, is
// never replaced without a question. While backups are switched on, a copy of the document lies beside it and
// goes away with the window; after a crash the next start offers it. The copy also follows his work at each
// pause that he makes; that of a large document, which takes long to write, less often.
#pragma once

#include "client/data/document/document_backup.h"
#include "client/data/document/document_forms.h"
#include "client/data/document/file_state.h"
#include "client/frames/frame_document.h"

#include <QPointer>
#include <QTimer>

#include <chrono>
#include <optional>

class CdataDocParam;
class CqvDeskApp;
class CqvDeskEdit;
class CqvDeskView;
class WorkFileSettings;

class CqvDeskDoc : public FrameDocument
{
    Q_OBJECT
public:
    CqvDeskDoc(int direction, CqvDeskApp& application);
    ~CqvDeskDoc() override;

    const int direction;
    // Before the document is opened; the view lives as long as the window.
    void setView(CqvDeskView& view);
    CqvDeskEdit* GetEdit() const; // null while a preview is shown

    bool isModified() const { return modified; }
    void setModified(bool on);
    void settingsChanged() override;
    bool isTranslating() const;
    // An empty window that nobody has worked in, so that a file can be opened into it.
    bool isUnused() const;

    struct Source
    {
        platform::Path file;    // as the user knows it; for a new document only a title
        platform::Path content; // what is read: the file, or a copy that was prepared for it
        OpenType type = OpenType::None;
        bool lineMode = false;    // every line break ends a sentence
        bool westernText = false; // an English text's bytes from 0x80 are Western letters
    };
    // Both tell the user why they refuse. A document that could not be opened is empty.
    [[nodiscard]] virtual bool open(const Source& source);
    // After open(): a translation file may bring a style that is not known here. Only who has opened it
    // himself is asked about it.
    void settleStyle(bool asks);
    [[nodiscard]] bool insert(const Source& source); // at the caret's sentence
    void clear();
    // Files of a batch only pass through the window: no copies are kept of them, and they are not among the
    // user's recent ones. Afterwards the window is as new, with this title.
    void beginBatch();
    void endBatch(const QString& title);
    // What a crash has left of a document; the user has yet to save it.
    [[nodiscard]] bool recover(const BackupList::Entry& left);

    // Writes the document in this form; it stays where it is. False: the old file is as it was, and the user
    // has been told.
    [[nodiscard]] bool write(const platform::Path& file, OpenType form, const std::string& charset = {});
    // Writes a translation file, which is the document's own from then on.
    [[nodiscard]] bool saveAs(const platform::Path& file);

    // None for a new document.
    const platform::Path& originalFile() const { return original; }
    OpenType originalType() const { return type; }
    platform::Path fileToPropose() const; // its own, or its title as a name
    // The document comes from this file now; its title and path follow. A name without a folder is only a
    // title.
    void SetDocTitle(const platform::Path& file, bool modified, bool addToRecent);

    // Starts, restarts or ends backups, as the settings say.
    void SetupBackup();
    // The program ends and nobody can be asked: unsaved work stays as a backup for the next start.
    void leaveBackup();

    bool OnNewDocument() override;
    bool OnOpenDocument(const platform::Path& file) override;
    bool SaveModified() override;

protected:
    std::span<const Entry> commands() const override;

private:
    int backupInterval() const;
    DocumentParts parts() const;
    void resetSettings();
    void showStyle() const;
    void comeFrom(const platform::Path& file, OpenType fileType, bool modified, bool addToRecent);
    void takeNames(const platform::Path& file, OpenType fileType, bool addToRecent);
    QString knownTitle() const; // never empty
    platform::Path titleAsFileName() const;
    bool saveWork();
    std::optional<platform::Path> askForFile();
    bool mayReplace(const platform::Path& file);
    void DoBackup();
    void writeBackup();
    void backupAtPause();
    void backupEnded(std::error_code error);
    void documentReplaced();

    void onSave();
    void onSaveAs();
    void onInsert();
    void onPastePreprocessed();
    void updatePastePreprocessed(CommandState&);
    void onProperties();
    void onBrowserView();
    void updateBrowserView(CommandState&);
    void updateSave(CommandState&);
    void updateSaveAs(CommandState&);
    void updateInsert(CommandState&);

    CqvDeskApp& application;
    QPointer<CqvDeskView> view;
    std::unique_ptr<WorkFileSettings> settings;

    // What a document has brought with it must not work on the next one in this window.
    bool hasHeldWork = false;           // a file's, or the user's own
    std::string ownStyle, broughtStyle; // the user's, and that of a translation file
    struct Prepared                     // by the user for all files of a batch
    {
        std::unique_ptr<CdataDocParam> settings;
        std::string definedWords;
    };
    std::optional<Prepared> prepared;

    platform::Path original;
    OpenType type = OpenType::None;
    bool modified = false, isInBatch = false;
    bool isRecovered = false; // and only its copy holds the work

    // The file at path() as this document last read or wrote it; of no file when it does not come from there.
    FileState ownFile;

    DocumentBackup backup;
    QTimer backupTimer, pauseTimer;
    std::chrono::steady_clock::time_point nextBackup; // not earlier
    bool backupMoveTold = false, backupIsQuick = true; // it follows the user's pauses
};
