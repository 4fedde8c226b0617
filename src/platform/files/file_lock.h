// A lock between processes (and threads) on a file or folder. The kernel releases it when its owner ends,
// however that comes about. A file is made when it is missing; a folder can be locked to guard the files in
// it. Devices are no lock files, and neither are links unless the folder is the user's own: somebody else may
// have put them there.
#pragma once

#include "platform/files/path.h"

#include <string_view>

namespace platform {

class FileLock
{
public:
    enum class Links { Refused, Followed };

    explicit FileLock(const Path& fileOrFolder, Links links = Links::Refused);
    ~FileLock(); // releases it
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    // Waits for at most this time, -1 for ever. A file system without locks lets everybody pass;
    // excludesOthers() is false then.
    [[nodiscard]] bool acquire(int milliseconds = -1);
    bool excludesOthers() const { return isOwned && isReal; }
    void release();
    // What the owner has to say to the others becomes the file's content. Nothing is written to a file that
    // has other names too.
    bool write(std::string_view text);
    bool owned() const { return isOwned; }
    bool isValid() const { return file >= 0; } // else it can never be acquired

private:
    int file = -1;
    bool isOwned = false, isReal = false;
};

} // namespace platform
