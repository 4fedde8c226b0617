// Ini files under the rules of private profiles: code page 932, CR LF, names without case, order and comments
// kept. Each call reads the file afresh and a write replaces it atomically under a lock, so two processes can
// change different keys of one file. A line break inside a value cannot make a new line.
#pragma once

#include "platform/files/path.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class IniFile {
public:
    IniFile() = default;
    explicit IniFile(Path file) : file(std::move(file)) {}
    const Path& path() const { return file; }

    // Without blanks around it and one pair of quotes; none when the key is missing. At most 31999 bytes.
    std::optional<std::string> text(std::string_view section, std::string_view key) const;
    // Leading digits with their sign, 0 for a text without any, `missing` without the key.
    int integer(std::string_view section, std::string_view key, int missing) const;
    std::vector<std::string> sections() const;
    std::vector<std::string> keys(std::string_view section) const;

    [[nodiscard]] bool setText(std::string_view section, std::string_view key, std::string_view value) const;
    [[nodiscard]] bool createSection(std::string_view section) const;
    [[nodiscard]] bool removeKey(std::string_view section, std::string_view key) const;
    [[nodiscard]] bool removeSection(std::string_view section) const;

private:
    Path file;
};

} // namespace platform
