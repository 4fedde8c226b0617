// The user, the folders and the programs of this machine. Programs are started from argument lists, never
// through a shell.
#pragma once

#include "platform/files/path.h"

#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

std::string loginName(); // UTF-8
std::string hostName();
Path programFolder(); // of the running program
// Of the shared library (or program) that holds this function or object.
Path moduleFolder(const void* address);
Path documentsFolder();
Path homeFolder();
Path temporaryFolder();
// Where running programs of this user with these settings meet: sockets and named objects. It is private to
// the user, and its path is short enough for a socket. Empty when no such folder can be had.
Path runtimeFolder();
// Makes the folder with all its parents; false when it is no writable folder afterwards. `onlyForUser` gives
// it the mode 0700 and refuses one that belongs to somebody else.
[[nodiscard]] bool makeFolder(const Path& folder, bool onlyForUser = false);

// Starts a program that goes on by itself; false when it could not be started.
[[nodiscard]] bool startDetached(const Path& program, const std::vector<std::string>& arguments);
// What a program may take before it is ended. Files from outside can make one take everything there is.
struct ProgramLimits
{
    std::chrono::milliseconds time;
    std::size_t memory = std::size_t(4) << 30; // bytes in use; never more than half of the machine's
};
// The code of a program that was ended: at the time limit or because `goesOn` said so (also when it crashed),
// or because it took too much memory.
constexpr int ProgramEnded = -1, ProgramTooLarge = -2;

// Runs a program and waits for its end; its output goes into the file, and what it says about errors into the
// other one. Gives its exit code or one of the above, none when it could not be started.
[[nodiscard]] std::optional<int> runProgram(const Path& program, const std::vector<std::string>& arguments,
                                            const Path& output, const ProgramLimits& limits,
                                            const std::function<bool()>& goesOn = {},
                                            const Path& errors = {});
// Opens a file or web address with the program the desktop has for it. Waits a moment for its answer.
enum class OpenResult { Opened, NoProgram, NotFound, Denied };
[[nodiscard]] OpenResult openWithDesktop(const std::string& fileOrAddress);

// A module loaded by name. Settings name modules as ".\Orlam.dll"; the file beside the program is
// libOrlam.so. A loaded module stays mapped until the program ends, for Qt's sake.
class Module
{
public:
    // The file that a name in the settings stands for; it need not exist.
    static Path fileOf(const Path& folder, std::string_view settingsName);
    [[nodiscard]] static std::unique_ptr<Module> load(const Path& folder, std::string_view settingsName,
                                                      std::string* error = nullptr);
    void* symbol(const char* name) const;
    template <class Function> Function* function(const char* name) const
    {
        return reinterpret_cast<Function*>(symbol(name));
    }
    const Path& path() const { return file; }

private:
    Module(void* handle, Path file) : handle(handle), file(std::move(file)) {}
    void* handle;
    Path file;
};

} // namespace platform
