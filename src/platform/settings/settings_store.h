// The user's settings: a tree of keys with typed values, shared by every program of the editor.
//
// Key paths have "\" between their parts; key and value names are compared without case; the value with the
// empty name belongs to the key itself. A value is an integer of 32 bits or a text in code page 932, and
// reads as absent when it has the other type. The trees lie in files below the user's configuration folder,
// or in the folder that the environment variable EDITOR_SETTINGS_DIR names (tests). A write is in the file,
// whole, when the call returns: other processes see it with their next read, and no end of the program loses
// it (a power cut may cost the last seconds). Reads cost a few microseconds, so callers need no copies of
// their own.
#pragma once

#include "platform/files/path.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class SettingsTree { ClassesRoot, CurrentUser, LocalMachine, Users, CurrentConfig };

class SettingsStore
{
public:
    // The store of this user. One object for each process; all operations may be called from any thread.
    static SettingsStore& instance();
    // Where the files lie; also the place for other files of the user's configuration.
    static Path folder();

    std::optional<std::uint32_t> integer(SettingsTree, std::string_view key, std::string_view name) const;
    std::optional<std::string> text(SettingsTree, std::string_view key, std::string_view name) const;
    bool hasKey(SettingsTree, std::string_view key) const;
    std::vector<std::string> subKeys(SettingsTree, std::string_view key) const; // in the order they were made
    std::vector<std::string> valueNames(SettingsTree, std::string_view key) const;

    // A write makes the missing keys on its way. False: nothing was changed, the file could not be written.
    [[nodiscard]] bool setInteger(SettingsTree, std::string_view key, std::string_view name,
                                  std::uint32_t value);
    [[nodiscard]] bool setText(SettingsTree, std::string_view key, std::string_view name,
                               std::string_view value);
    [[nodiscard]] bool createKey(SettingsTree, std::string_view key);
    [[nodiscard]] bool removeValue(SettingsTree, std::string_view key, std::string_view name);
    // Refused while the key has sub-keys. Both answer false when there is nothing to remove.
    [[nodiscard]] bool removeKey(SettingsTree, std::string_view key);

    // A key with all below it, as a file that a person can read; importing replaces equal names and keeps
    // others, and changes nothing when any line of the file is not understood.
    [[nodiscard]] bool exportTree(SettingsTree, std::string_view key, const Path& file) const;
    [[nodiscard]] bool importTree(const Path& file);

    // Puts a damaged file right. False: changes cannot be kept. Writes do the same, but a value that is
    // already there is not written: this tells at once.
    [[nodiscard]] bool makeWritable();
    // Copies of damaged settings files that this process has put aside before it wrote a sound one. What
    // could still be read of them is in the store.
    std::vector<Path> damagedFiles() const;
    // Values that this process could not write so far: who saves many compares it before and after.
    std::size_t failedWrites() const;

    SettingsStore(const SettingsStore&) = delete;
    SettingsStore& operator=(const SettingsStore&) = delete;

private:
    SettingsStore();
    ~SettingsStore();
    struct State;
    std::unique_ptr<State> state;
};

} // namespace platform
