// The dialog that does something with the files of one dictionary or memory: copies, moves or deletes them on
// its first page, shares them on the second. A derived dialog chooses the pages:
//
//     CdictOperationDlg::CdictOperationDlg(...) : CfileOperationBaseDlg(owner, settings, u"辞書操作"_qs,
//     subject)
//     {
//         addPage(new CdictOperationFilePage(*this));
//         addPage(new CfileOperationStartSharedPage(*this));
//     }
//
// A page that has done its work fills result(), which the caller reads when run() was true.
#pragma once

#include "outside/tarnell/tarnell.h"
#include "platform/window/dialog.h"

#include <memory>
#include <optional>
#include <vector>

class CdataAppParam;
class CfileOperationBaseDlg;
class QPushButton;
class QTabWidget;

// Paths are base paths: folder and name, without extension.
struct DfileOperationResult
{
    enum class Code {
        None = -1,
        Copied = 0,
        Moved = 1,
        Deleted = 2,
        SharingStarted = 3,
        SharingStopped = 4,
        AdministratorsChanged = 5,
    };
    Code code = Code::None;
    bool isShared = false; // moved, or sharing started
    platform::Path source, destination;
    // The download copy of a file that was moved into a shared folder; the destination again when sharing
    // started.
    platform::Path secondDestination;
    std::string name, comment; // code page 932
    bool isValid = false;      // an operation was completed
};

class CfileOperationPage : public QWidget
{
    Q_OBJECT
public:
    explicit CfileOperationPage(CfileOperationBaseDlg& dialog);

    // Once, before the dialog appears: the stored settings into the controls, and what a derived page changes
    // of its base.
    virtual void InitPage() {}
    virtual void SaveSettings() {} // whenever the dialog closes

    virtual bool CanExecute() const = 0;
    // True: the dialog may close. Else the user has been told why not.
    [[nodiscard]] virtual bool Execute() = 0;

protected:
    void UpdateExecute(); // whenever CanExecute() may have changed
    void ShowDone(SharedFileAction);
    void ShowError(SharedFileAction, int code);
    // Network folders are chosen among the shares, and named by their network names.
    enum class Root { Desktop, Network };
    std::optional<platform::Path> BrowseFolder(const platform::Path& start, const QString& title, Root);

    CfileOperationBaseDlg& dialog;
};

class CfileOperationBaseDlg : public platform::Dialog
{
    Q_OBJECT
public:
    struct Subject
    {
        SharedFileType type;
        platform::Path file; // base path
        std::string name;    // code page 932
    };
    CfileOperationBaseDlg(QWidget* owner, CdataAppParam& settings, const QString& title, const Subject&);
    ~CfileOperationBaseDlg() override;

    const Subject& subject() const { return file; }
    CdataAppParam& settings() const { return parameters; }
    DfileOperationResult& result() { return outcome; }
    void UpdateExecute();

    // The list of administrators, while nobody else is to change it.
    std::unique_ptr<CadminFile> adminFile;
    // Deletes the list, after the shared file has gone.
    void CloseAdminFile();

    [[nodiscard]] bool run() override;

protected:
    void addPage(CfileOperationPage*); // from the left; the dialog owns it
    void done(int result) override;

private:
    CfileOperationPage* currentPage() const;
    void ShowSelectedPage();
    void execute();

    const Subject file;
    CdataAppParam& parameters;
    DfileOperationResult outcome;
    QTabWidget* tabs;
    QWidget* location; // stands on the page that is shown
    QPushButton* executeButton;
    std::vector<CfileOperationPage*> pages;
};

// Folders as the user reads and types them: "\\host\share\folder" for one of the network.
QString folderText(const platform::Path&);
platform::Path folderFromText(const QString&);
