// What the sharing of files talks about: types, records and result codes. Plain values.
//
// A shared file is a dictionary or a memory, named by its base path: folder and name without extension. Its
// master lies in a shared folder; every translator works on a download copy.
#pragma once

#include "platform/files/path.h"

#include <string>

enum class SharedFileType : int { DictionaryEJ = 0, DictionaryJE = 1, Memory = 2 };
constexpr SharedFileType AllSharedFileTypes[] = {SharedFileType::DictionaryEJ, SharedFileType::DictionaryJE,
                                                 SharedFileType::Memory};

struct DsharedFileInfo
{
    SharedFileType type = SharedFileType::DictionaryEJ;
    platform::Path networkPath;  // "//host/share/…"
    platform::Path downloadPath; // the same path again: the file is used where it lies
    std::string title;           // code page 932
};

// Results of all operations on shared files; 0 is success. CsharedFileMgr::GetErrorMessage() has the texts.
namespace SharedFileCode {
enum : int {
    Success = 0,
    Interrupted = -1, // by the user
    Damaged = -7950,
    Conflict = -7951, // the master was changed by somebody else since it was downloaded
    NoLocks = -7952,  // the shared folder cannot keep two writers apart
    UnknownShare = -7953,
    NotShared = -7954, // no record of this file
    Exists = -7955,
    Missing = -7956, // the file itself
    InUse = -7957,
    AdministratorsNotWritten = -7958,
    NotAdministered = -7961, // no failure: everybody may write
    AdministratorsUnreadable = -7962,
    MemoryNotWritable = -7965,
    DictionaryNotWritable = -7966,
    NoOwnKey = -7967,
    NoFreeName = -7972,
    NameNotWritten = -7975,
    NoDownloadFolder = -7986,
    NotPrepared = -8000, // an operation's window or module is missing
    NotActive = -9999,
    SystemError = -1000000 // minus the error number of the system
};
constexpr int ofSystem(int errorNumber)
{
    return SystemError - errorNumber;
}
// Nobody forbids writing: administrator, or a file without administrators.
constexpr bool allowsWriting(int permission)
{
    return permission == Success || permission == NotAdministered;
}
} // namespace SharedFileCode
