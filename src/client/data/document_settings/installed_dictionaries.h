// Dictionaries that are on this computer: in folders, in the installation's list of optional ones, and
// installed by other set-up programs. Entries have path, name and kind; nothing here opens a dictionary.
#pragma once

#include "outside/morvane/dictionary_list.h"

#include <vector>

namespace InstalledDictionaries {

using platform::Path;

std::vector<CMorvaneDataDict> inFolder(const Path& folder, int direction, DictionaryKind kind);

// A text file: "name;path" or "name=path" in each line, the path without extension and below the installation
// when it is not absolute. Lines that begin with ";" or "#" are comments.
std::vector<CMorvaneDataDict> inListFile(const Path& file, const Path& systemFolder, int direction);

// Set-up programs enter them below HKEY_LOCAL_MACHINE\SOFTWARE\Mavoretix\OptDic. A program accepts those with
// one of the keywords that the "*.ods" files in its folder name.
std::vector<CMorvaneDataDict> optional(const Path& programFolder, int direction);

} // namespace InstalledDictionaries
