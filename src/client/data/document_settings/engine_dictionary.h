// One dictionary: what the translation engine says of it, and its name.
#pragma once

#include "outside/morvane/morvane.h"

// Unknown without an engine, or when it has no answer.
DictionaryKind QueryDictKind(CMorvaneBase* engine, const platform::Path& path);
// In code page 932; the file's name without an engine, empty when it has no answer.
std::string QueryDictName(CMorvaneBase* engine, const platform::Path& path);
// Writes the name into the dictionary itself.
[[nodiscard]] bool RenameDictFile(const platform::Path& path, int direction, const std::string& name);
