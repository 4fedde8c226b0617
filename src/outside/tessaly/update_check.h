// Whether there is a newer version of the editor. Whoever looks after the installation names a folder in its
// defaults file, as UpdateFolder of [Product]; it holds the installation that the others are to take over.
#pragma once

#include "platform/files/path.h"

#include <string>

struct UpdateCheck
{
    enum class Result { NoFolder, FolderUnreadable, Current, Newer } result = Result::NoFolder;
    platform::Path folder;
    std::string installed, offered; // versions as their installations name them, in code page 932
};

UpdateCheck lookForUpdate(const platform::Path& programFolder);

// By the numbers in them: "Version 11.10" is newer than "Version 11.9".
bool isNewerVersion(const std::string& offered, const std::string& installed);
