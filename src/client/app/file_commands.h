// The commands of the file menu that work on documents, and the ways in which files are opened, inserted and
// saved without a dialog.
#pragma once

#include "client/app/desk_document.h"
#include "client/file/file_choice.h"
#include "client/file/prepared_file.h"

class CqvDeskApp;
class WebWindows;

class CcmdFile
{
public:
    explicit CcmdFile(CqvDeskApp& application) : application(application) {}

    // With dialogs. Without a type, or for one that this edition doesn't list, the list of file types shows
    // the one used last. `form` is a place in that list, from 1.
    void Open(OpenType type = OpenType::None);
    void SaveAs(CqvDeskDoc& document, int form = 0);
    void Insert(CqvDeskDoc& document);
    void PastePreprocessed(CqvDeskDoc& document); // the clipboard's text, through the user's filter or script
    void ShowProperties(CqvDeskDoc& document);
    void SetUpPage();
    bool SetUpPrinter(QWidget* owner);
    void ReopenPreview(); // if one is shown: paper or settings are others now

    // None: the user knows why. A file that is open already comes to the front.
    FrameDocument* execOpenProcess(const FileChoice& choice);
    // Into this document's window, whatever it holds. A script works on it in front of the user.
    bool openInto(CqvDeskDoc& document, const FileChoice& choice);
    bool execSaveProcess(CqvDeskDoc& document, const FileChoice& choice);
    bool execInsertProcess(CqvDeskDoc& document, const FileChoice& choice);
    // A text that the document's pane can read, whatever its encoding; 0: the likeliest one.
    std::optional<PreparedFile> prepareText(CqvDeskDoc& document, const platform::Path& file,
                                            int codePage = 0);

private:
    void openPage(WebWindows& pages);
    std::optional<PreparedFile> prepare(const FileChoice& choice);
    CqvDeskDoc::Source sourceOf(const FileChoice& choice, const PreparedFile& prepared) const;
    FrameDocument* openPrepared(const FileChoice& choice, const PreparedFile& prepared);
    FrameDocument* openPrepared(const FileChoice& choice, const PreparedFile& prepared, CqvDeskDoc* unused);
    bool runScript(const FileChoice& choice, const char* event, std::vector<platform::Path> arguments);
    bool writeByScript(CqvDeskDoc& document, const FileChoice& choice, const platform::Path& path);
    void openSaved(const CqvDeskDoc& document, const FileChoice& choice);
    bool writePairPage(const CqvDeskDoc& document, const FileChoice& choice, const platform::Path& page);

    CqvDeskApp& application;
};
