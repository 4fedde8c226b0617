// One shared file with its two copies: the master in the shared folder and the user's download copy.
//
// To change a shared file: SharedExclusiveForNetFile(), change the closed or open download
// copy, close it, UpSync(), delete the element. From the first step until the element is gone nobody else can
// change the master, so the copy is complete when it is written back. Stamps are recorded by the transfers
// themselves.
//
// Changes that did not reach the master, because the network or a program failed, are sent by the next
// transfer. When the master has changed meanwhile, they are kept in a file of their own beside the copy, and
// the user is told.
#pragma once

#include "outside/tarnell/share_lock.h"
#include "outside/tarnell/shared_file_registry.h"

class CsharedFileMgr;

class CsharedFileElement
{
public:
    CsharedFileElement(CsharedFileMgr& manager, DsharedFileInfo info);

    const DsharedFileInfo& info() const { return file; }
    bool IsExistNetFile() const { return FindNetFile() == 0; }
    // Missing, or what keeps this computer from seeing whether the master is there.
    int FindNetFile() const;
    // Success, NotAdministered, or what forbids writing.
    int CheckWritePermission() const;
    // Whether the next DownSync() has something to do: a newer master, or changes not sent yet.
    bool IsChangedModTimeWithDB() const;
    // Whether the copy holds changes that the master lacks.
    bool IsChangedModTimeForDLFile() const;

    // Brings both copies to the same state. The download copy must be closed in this program.
    [[nodiscard]] int DownSync();
    // Takes the file for this element alone, with a download copy that is up to date; it must be closed here.
    [[nodiscard]] int SharedExclusiveForNetFile();
    // Writes the changed copy back.
    [[nodiscard]] int UpSync();
    // After a failed UpSync(), with the copy closed again: tries once more, and tells the user where the
    // changes are if that fails too. Success: the master has them.
    int RescueUpSync(int code);

    // Forgets which master the copy was made from.
    bool ClearModTime() const;
    bool RemoveFromDB() const;

private:
    enum class Aim { SameState, OnlySend };
    struct States;

    bool isOneFile() const;
    int readStates(States&) const;
    int bringTogether(Aim, const TransferProgress&);
    int canSend(const States&) const;
    int send(const States&, const TransferProgress&);
    int keepAside(const States&);
    int fetch(const States&, const TransferProgress&);
    int record(const FileStamp& master, const FileStamp& copy) const;
    int lockToRead();
    int bringToSameState();
    void tellWhatWasKept();

    CsharedFileMgr& manager;
    DsharedFileInfo file;
    platform::Path master, copy; // the main files
    std::shared_ptr<ShareLock> lock;
    platform::Path kept; // changes put aside that the user does not know of yet
};
