// A file to open, insert or save, with everything that the user has chosen for it.
#pragma once

#include "client/data/opening/file_types.h"
#include "client/file/tool_scripts.h"

struct FileChoice
{
    platform::Path file;
    int direction = 0;
    OpenType type = OpenType::None;
    int codePage = 0; // 0: as found, or the editor's own
    FileFilter filter;
    platform::Path script; // does the opening or saving itself
    bool lineMode = false; // every line break ends a sentence
    bool extractsDefinedWords = false, opensAfterSave = false;
};
