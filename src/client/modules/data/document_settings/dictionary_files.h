// What a dictionary says of itself, read and changed in its file without the engine. Paths have no extension.
#pragma once

#include "platform/files/path.h"

#include <optional>
#include <string>

namespace DictionaryFiles {

std::string name(const platform::Path&, int direction); // code page 932; the file's name when it has none
[[nodiscard]] bool rename(const platform::Path&, int direction, const std::string& name);

struct Size
{
    int headwords = 0, translations = 0;
};
std::optional<Size> size(const platform::Path&, int direction); // none when it cannot be read

} // namespace DictionaryFiles
