// Ini files under the rules of private profiles: code page 932, CR LF, names without case, order and comments
// kept. Each call reads the file afresh and a write replaces it atomically under a lock, so two processes can
// change different keys of one file. A line break inside a value becomes a blank; a value that reading would
// strip is written in quotes. Writes answer false when the file could not be written or a name is impossible
// there.
#pragma once

#include "platform/files/path.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class IniFile
{
public:
    IniFile() = default;
    explicit IniFile(Path file) : file(std::move(file)) {}
    const Path& path() const { return file; }

    // Without blanks around it and one pair of quotes; none when the key is missing. At most 31999 bytes.
    std::optional<std::string> text(std::string_view section, std::string_view key) const;
    // Leading digits with their sign, 0 for a text without any, `missing` without the key or its value.
    int integer(std::string_view section, std::string_view key, int missing) const;
    std::vector<std::string> sections() const;
    std::vector<std::string> keys(std::string_view section) const;

    [[nodiscard]] bool setText(std::string_view section, std::string_view key, std::string_view value) const;
    [[nodiscard]] bool createSection(std::string_view section) const;
    // True also when there was nothing to remove.
    [[nodiscard]] bool removeKey(std::string_view section, std::string_view key) const;
    [[nodiscard]] bool removeSection(std::string_view section) const;

    class Batch;

private:
    template <class Change> bool change(Change change) const;
    std::string content() const;
    Path file;
};

// Keeps this thread's reads and writes of one file in memory, for code that reads or writes hundreds of
// values through objects of its own. commit() writes the file once; without it nothing changes on disk. Other
// processes that write the folder's ini files wait meanwhile, so it must not live across a dialog. Without a
// file, or inside another batch for the same one, it does nothing: the outer batch writes.
class IniFile::Batch
{
public:
    explicit Batch(const Path& file);
    ~Batch();
    Batch(const Batch&) = delete;
    Batch& operator=(const Batch&) = delete;
    [[nodiscard]] bool commit();

private:
    friend class IniFile;
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
