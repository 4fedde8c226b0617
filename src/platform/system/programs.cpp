#include "platform/system/system.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <fstream>
#include <future>
#include <optional>
#include <thread>

namespace platform {

namespace {

using namespace std::chrono_literals;

constexpr auto OpenerAnswer = 1500ms; // it may go on as the opened program itself

struct Started
{
    pid_t process;
    std::future<int> exitCode;
};

// Starts a program in a session of its own, without our open files. Its exit code comes later, if anybody
// waits. Its output and errors can go to files; a silent one keeps nobody waiting who reads ours.
std::optional<Started> start(const std::string& program, const std::vector<std::string>& arguments,
                             const Path& output = {}, bool isSilent = false, const Path& errors = {})
{
    std::vector<char*> words = {const_cast<char*>(program.c_str())};
    for (const std::string& argument : arguments)
        words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    for (const auto& [stream, file] : {std::pair{STDOUT_FILENO, &output}, {STDERR_FILENO, &errors}})
        if (!file->empty())
            posix_spawn_file_actions_addopen(&files, stream, file->c_str(), O_WRONLY | O_CREAT | O_TRUNC,
                                             0600);
    if (isSilent) {
        for (const int stream : {STDOUT_FILENO, STDERR_FILENO})
            posix_spawn_file_actions_addopen(&files, stream, "/dev/null", O_WRONLY, 0);
    }
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
    pid_t child = 0;
    const int error = posix_spawnp(&child, program.c_str(), &files, &attributes, words.data(), environ);
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error)
        return std::nullopt;

    // Somebody has to take the exit code, or the ended program stays in the process table.
    std::promise<int> result;
    std::future<int> answer = result.get_future();
    std::thread([child, result = std::move(result)]() mutable {
        int status = 0;
        while (waitpid(child, &status, 0) < 0 && errno == EINTR) {
        }
        result.set_value(WIFEXITED(status) ? WEXITSTATUS(status) : ProgramEnded);
    }).detach();
    return Started{child, std::move(answer)};
}

// In pages. What a program only reserves costs nothing.
std::size_t memoryInUse(pid_t process)
{
    std::size_t reserved = 0, used = 0;
    std::ifstream("/proc/" + std::to_string(process) + "/statm") >> reserved >> used;
    return used;
}

bool isWebAddress(const std::string& text)
{
    return text.find("://") != std::string::npos || text.starts_with("mailto:");
}

} // namespace

bool startDetached(const Path& program, const std::vector<std::string>& arguments)
{
    return start(program, arguments, {}, true).has_value();
}

std::optional<int> runProgram(const Path& program, const std::vector<std::string>& arguments,
                              const Path& output, const ProgramLimits& limits,
                              const std::function<bool()>& goesOn, const Path& errors)
{
    constexpr std::chrono::milliseconds step{50};
    auto started = start(program, arguments, output, false, errors);
    if (!started)
        return std::nullopt;
    const auto end = std::chrono::steady_clock::now() + limits.time;
    const auto isDue = [&] { return std::chrono::steady_clock::now() >= end || (goesOn && !goesOn()); };
    const std::size_t pages = std::min(limits.memory / static_cast<std::size_t>(sysconf(_SC_PAGESIZE)),
                                       static_cast<std::size_t>(sysconf(_SC_PHYS_PAGES)) / 2);
    bool isTooLarge = false;
    while (started->exitCode.wait_for(step) != std::future_status::ready && !isTooLarge && !isDue())
        isTooLarge = memoryInUse(started->process) > pages;
    if (started->exitCode.wait_for(step * 0) != std::future_status::ready)
        kill(-started->process, SIGKILL); // and the programs that it started
    const int exitCode = started->exitCode.get();
    return isTooLarge ? ProgramTooLarge : exitCode;
}

OpenResult openWithDesktop(const std::string& fileOrAddress)
{
    std::string target = fileOrAddress;
    if (!isWebAddress(target)) {
        target = std::filesystem::absolute(target); // no name can be taken for an option
        if (access(target.c_str(), F_OK) != 0)
            return errno == EACCES ? OpenResult::Denied : OpenResult::NotFound;
        if (access(target.c_str(), R_OK) != 0)
            return OpenResult::Denied;
    }
    auto answer = start("xdg-open", {target});
    if (!answer)
        return OpenResult::NoProgram;
    const bool failed =
        answer->exitCode.wait_for(OpenerAnswer) == std::future_status::ready && answer->exitCode.get() != 0;
    return failed ? OpenResult::NoProgram : OpenResult::Opened;
}

} // namespace platform
