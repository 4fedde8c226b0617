// The user's list of shared files, with the states in which master and download copy were last the same.
//
// It lies in one ini file that all programs of the user share: each call reads it afresh, and a change is on
// disk when the call returns. All functions may be called from any thread.
#pragma once

#include "outside/tarnell/file_transfer.h"
#include "outside/tarnell/shared_file.h"

#include <optional>
#include <vector>

struct SharedFileRecord
{
    DsharedFileInfo info;
    // Unknown: the master has to be read again.
    std::optional<FileStamp> master;
    // Unknown, or not what the copy is now: it holds changes that the master lacks.
    std::optional<FileStamp> copy;
};

class SharedFileRegistry
{
public:
    SharedFileRegistry() = default;
    explicit SharedFileRegistry(platform::Path iniFile) : file(std::move(iniFile)) {}

    std::vector<SharedFileRecord> all() const;
    std::optional<SharedFileRecord> findByDownloadPath(SharedFileType, const platform::Path&) const;
    std::optional<SharedFileRecord> findByNetworkPath(SharedFileType, const platform::Path&) const;

    // A file has one record: that of the same type and download path is replaced.
    [[nodiscard]] bool put(const SharedFileRecord&) const;
    // Changes the record if it is still there.
    [[nodiscard]] bool update(const DsharedFileInfo&,
                              const std::function<void(SharedFileRecord&)>& change) const;
    [[nodiscard]] bool remove(const DsharedFileInfo&) const;

private:
    std::optional<SharedFileRecord> find(SharedFileType, const platform::Path&,
                                         platform::Path DsharedFileInfo::*member) const;
    platform::Path file;
};
