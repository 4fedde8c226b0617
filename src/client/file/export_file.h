// A document on its way out: written in code page 932, put through a filter of the user's, converted to
// another encoding, and only then put in place of the old file.
#pragma once

#include "client/file/tool_scripts.h"

#include <functional>
#include <string>

struct FileToExport
{
    platform::Path file;
    int direction = 0;
    std::string typeName; // as scripts know it
    int codePage = 0;     // 0 and 932: as it is written
    FileFilter filter;
    bool isWrittenWhole = true; // else the writer can leave half a file, which must not become the file
};

// Writes the document; false after it has told the user why not.
using DocumentWriter = std::function<bool(const platform::Path&)>;

// False: the old file is as it was, and the user has been told. A filter that fails is left out.
[[nodiscard]] bool exportDocument(const FileToExport& file, const DocumentWriter& write,
                                  ToolScripts& scripts);
