// Dictionaries and memories that a group shares: what the application does with them at its start, and on the
// user's wish.
#pragma once

#include "client/data/document_settings/document_ports.h"
#include "outside/tarnell/tarnell.h"
#include "outside/wexfold/shared_file_desktop.h"

// Joins the document settings, the memory module and the manager of shared files. The documents
// call it through the port interface, mostly with a direction and a path, while the application
// calls the three jobs for the start and the user's wishes. It owns neither the documents nor the
// manager, but starts the manager's work and ends it.
class CtrmAccessManage;
class OpenDocumentSettings;

class SharedFiles : public SharedFilesPort
{
public:
    // `documents` must outlive this object, whose destructor still writes to it. `memory` may be
    // null.
    SharedFiles(OpenDocumentSettings& documents, platform::Bus& bus, QWidget* mainWindow,
                CtrmAccessManage* memory);
    ~SharedFiles() override;

    // Once, when the user has a document before him: offers to read what others have changed.
    void checkAtStart();
    // Reads without asking and without comparing first, unlike `checkAtStart`.
    void reloadAll();
    void showList();

    // `checkAtStart` does nothing while this is false.
    bool isActive() const override { return manager.IsActive(); }
    // Empty if the copy is not in the list of shared files.
    std::optional<platform::Path> networkPath(int direction, const platform::Path& localCopy) const override;
    std::optional<platform::Path> localCopy(int direction, const platform::Path& networkPath) const override;
    bool IsExistIniFile(int direction, const platform::Path& localCopy) const override;
    void AddInfo(int direction, const platform::Path& networkPath, const platform::Path& localCopy,
                 const std::string& title) override;
    void SetTitle(int direction, const platform::Path& localCopy, const std::string& title) override;
    platform::Path Local2UNCPath(const platform::Path&) const override;
    // `localCopy` is open to change by the manager, so pass a variable that may be overwritten.
    int Download(int direction, const platform::Path& networkPath, platform::Path& localCopy) override;
    void DeleteFiles(int direction, const platform::Path&) override;
    int RenameDictionary(int direction, const platform::Path& localCopy, const std::string& name) override;
    void UpdateModTimeWithNetPath(int direction, const platform::Path& networkPath) override;
    int CheckWritePermission(int direction, const platform::Path& networkPath) const override;
    std::u16string GetWritePermissionErrorMessage(int code) const override;
    bool CanOpen(int direction, const platform::Path& networkPath) const override;
    void BroadcastCloseAllUserDict() override { manager.BroadcastCloseAllUserDict(); }
    void WriteErrorLog(int code, const platform::Path&) override;

private:
    void VerifySharedFileInfo();
    void readAll();
    bool closeMemories();
    // Call it only after `closeMemories` has given true: it uses `memory` without a check.
    void reopenMemories();

    OpenDocumentSettings& documents;
    // The one instance of the program, not owned here.
    CsharedFileMgr& manager;
    // Given to the manager at its start. As a member it is destroyed after the destructor's body,
    // so it still exists during Terminate.
    SharedFileDesktop desktop;
    QWidget* const mainWindow;
    CtrmAccessManage* const memory; // null without the memory module
};
