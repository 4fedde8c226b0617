// What the translation engine says of one dictionary.
#pragma once

#include "outside/morvane/morvane.h"

// Unknown without an engine, or when it has no answer.
DictionaryKind QueryDictKind(CMorvaneBase* engine, const platform::Path& path);
// In code page 932; the file's name without an engine, empty when it has no answer.
std::string QueryDictName(CMorvaneBase* engine, const platform::Path& path);
