// What the dialogs for shared files ask of the memory module, which may have the files open. Paths are
// without extension, texts in code page 932. 0: done.
#pragma once

#include "platform/files/path.h"

#include <string>

class MemoryFiles
{
public:
    virtual ~MemoryFiles() = default;

    virtual int TMCloseAllDB() = 0;
    virtual int TMReopenAllDB() = 0;
    virtual int TMCloseAllUserDB() = 0;
    virtual int TMReopenAllUserDB() = 0;
    virtual int TMSetDBNameAtPath(const platform::Path&, const std::string& name,
                                  const std::string& comment) = 0;
    // Shared memories may have got other names from others.
    virtual void ReloadSharedDBNames() = 0;
};
