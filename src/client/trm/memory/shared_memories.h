// The editor's functions for memories in shared folders (TmHostCallbacks), and the same care for pairs that
// the editor registers itself.
//
// A shared memory is written like this: nobody else has it, its copy is up to date, the module writes into
// the copy, and the copy goes back to the shared folder. From begin to end everybody else is kept out.
#pragma once

#include "platform/files/path.h"

class CdataAppParam;
class MemoryFiles;
struct MemoryExports;

namespace SharedMemories {

bool areAvailable();
// The module may call the functions until takeBack().
void handTo(const MemoryExports& module, CdataAppParam& settings, MemoryFiles& files);
void takeBack();

// Around pairs that are registered in one go, with the memory closed in both calls. False, after a message:
// nothing can be written now.
[[nodiscard]] bool beginRegistration(const platform::Path& memory);
bool isRegistering();   // into a shared memory
bool endRegistration(); // false: the shared memory does not have the pairs

} // namespace SharedMemories
