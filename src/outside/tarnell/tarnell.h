// The user's shared dictionaries and memories: which there are, who may write them, and their transfers.
//
// The application initialises the one manager at its start; other parts of the program ask it by type and
// base path. A path may be the network path or the download path where nothing else is said. The list is read
// from its file at each use and written at once, so there is nothing to load or save. Operations answer with
// SharedFileCode values; those that wait keep windows painting (SharedFileHost). File names: SharedFileNames;
// network names: platform/system/network_paths.h. docs/sharing.md tells users how shares are set up.
#pragma once

#include "outside/kelpra/kelpra.h"
#include "outside/tarnell/administrators.h"
#include "outside/tarnell/shared_file_element.h"
#include "outside/tarnell/shared_file_host.h"

#include <source_location>

// What a message of success or failure is about.
enum class SharedFileAction { Other = -1, Copy = 0, Move = 1, Delete = 2, Share = 3, Administrators = 5 };

// Keeps everybody else from changing a shared file while it lives.
class CopenLocker
{
public:
    explicit CopenLocker(std::shared_ptr<ShareLock> lock) : lock(std::move(lock)) {}

private:
    std::shared_ptr<ShareLock> lock;
};

class CsharedFileMgr
{
public:
    static CsharedFileMgr& GetInstance();

    // `host` stays alive until Terminate(). False when a folder cannot be made; sharing is then off.
    [[nodiscard]] bool Initialize(SharedFileHost& host, const platform::Path& downloadRoot,
                                  const platform::Path& environmentRoot);
    void Terminate();
    bool IsActive() const { return active; }

    // The list
    std::vector<DsharedFileInfo> GetAllInfo() const;
    std::vector<DsharedFileInfo> ExtractInfoByType(SharedFileType) const;
    std::optional<DsharedFileInfo> GetInfoFromNetPath(SharedFileType, const platform::Path&) const;
    std::optional<DsharedFileInfo> GetInfoFromDownloadPath(SharedFileType, const platform::Path&) const;
    // For a master and a copy of which one was just made from the other. `copy` is the state in which they
    // were the same; none: the present one.
    bool AddInfo(const DsharedFileInfo&, const std::optional<FileStamp>& copy = {});
    bool SetTitle(const DsharedFileInfo&, const std::string& title) const;
    // The files stay. True also when there was no record.
    bool RemoveInfoFromNetPath(SharedFileType, const platform::Path&) const;
    bool RemoveInfoFromDownloadPath(SharedFileType, const platform::Path&) const;
    // Takes out the records whose files are both gone, and returns them.
    std::vector<DsharedFileInfo> VerifyInfoDB() const;

    // Files
    bool IsExist(SharedFileType, const platform::Path&) const; // the master, or a file that is not shared
    [[nodiscard]] int DeleteFiles(SharedFileType, const platform::Path& base) const;
    // Writes the name (code page 932) into a dictionary: for a shared one also into its master and the list.
    [[nodiscard]] int RenameDictionary(SharedFileType, const platform::Path&, const std::string& name);
    platform::Path GetDownloadFolderPath(SharedFileType) const;
    [[nodiscard]] bool CreateDownloadDirIfNeed(SharedFileType) const;

    // Transfers
    std::unique_ptr<CsharedFileElement> CreateElmObjFromNetPath(SharedFileType, const platform::Path&);
    std::unique_ptr<CsharedFileElement> CreateElmObjFromDownloadPath(SharedFileType, const platform::Path&);
    bool CheckModifiedWithNetPath(SharedFileType, const platform::Path&);
    bool CheckModifiedWithInfoType(SharedFileType);
    bool CheckModifiedAll();
    // Makes a first download copy; AddInfo() comes next.
    [[nodiscard]] int Download(SharedFileType, const platform::Path& networkPath,
                               platform::Path& downloadPath);
    [[nodiscard]] int DownSyncWithNetPath(SharedFileType, const platform::Path& networkPath);
    // Brings all files up to date, with a message for each that fails. False when any did, or the user
    // stopped.
    [[nodiscard]] bool DownloadAll();

    // Others who use a file
    void BroadcastCloseAllUserDict() { host().closeDictionariesElsewhere(); }
    void BroadcastCloseAllUserTMDB() { host().closeMemoriesElsewhere(); }
    // Until neither the master nor the copy is in use elsewhere; false when the time is over.
    [[nodiscard]] bool WaitForAccess(SharedFileType, const platform::Path&, int milliseconds);
    // After a failed WaitForAccess(); title and path may be empty.
    void ShowErrorMessageForAnotherClientUsing(SharedFileType, const std::string& title,
                                               const platform::Path& path) const;
    enum class OpenMode { Write = 17, Read = 32 };
    bool CanOpen(SharedFileType, const platform::Path&, OpenMode) const;
    // Null, and why in `code`, when somebody else has the file.
    std::unique_ptr<CopenLocker> CreateOpenLocker(SharedFileType, const platform::Path&, int& code) const;

    // Rights
    int CheckWritePermission(SharedFileType, const platform::Path&) const;
    bool IsExistIniFile(SharedFileType, const platform::Path&) const;
    // Makes this user the first administrator.
    [[nodiscard]] int CreateIniFile(SharedFileType, const platform::Path&) const;
    // Null when the list is not there or somebody else has it open.
    std::unique_ptr<CadminFile> OpenIniFile(SharedFileType, const platform::Path&) const;
    [[nodiscard]] int GetAdminInfoArray(SharedFileType, const platform::Path&,
                                        std::vector<std::string>& keys) const;
    // Nobody may have the list open, this program included.
    [[nodiscard]] int UpdateAdminInfo(SharedFileType, const platform::Path&,
                                      const std::vector<std::string>& keys) const;

    // Texts
    enum class TitleForm { Heading = 0, InSentence = 1 };
    static std::u16string GetInfoTitleByType(SharedFileType, TitleForm);
    static std::u16string GetErrorMessage(int code, SharedFileAction);
    static std::u16string GetWritePermissionErrorMessage(int code, const std::string& title);

    // The log of failures; off until a file is set.
    void SetLogFile(const platform::Path& file) { log = file; }
    void WriteErrorLog(int code, const std::string& utf8, std::optional<SharedFileType> type = {},
                       std::source_location place = std::source_location::current()) const;

private:
    friend class CsharedFileElement;
    SharedFileHost& host() const { return *currentHost; }
    std::optional<SharedFileRecord> recordOf(SharedFileType, const platform::Path&) const;
    platform::Path masterBase(SharedFileType, const platform::Path&) const;
    platform::Path administratorsFile(SharedFileType, const platform::Path&) const;

    SharedFileHost alone;
    SharedFileHost* currentHost = &alone;
    bool active = true;
    platform::Path downloads, log;
    SharedFileRegistry registry;
    // States of copies that Download() has made, until AddInfo() records them.
    std::vector<SharedFileRecord> downloaded;
};
