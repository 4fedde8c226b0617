/*
 * Looks up the names of user and computer and the folders the program works with. Environment
 * variables with an absolute path go first; the account entry or a fixed path stands in when they
 * are missing. runtimeFolder() builds on the others: it hashes the settings folder into a name and
 * has makeFolder() put a private folder of that name below the session's folder, or else below the
 * temporary one. An empty path means that nothing usable was found.
 */
#include "platform/files/file.h"
#include "platform/settings/settings_store.h"
#include "platform/system/system.h"

#include <dlfcn.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cstdint>
#include <cstdio>
#include <cstdlib>

namespace platform {

namespace fs = std::filesystem;

namespace {

struct Account
{
    std::string name;
    Path home;
};

Account account()
{
    std::array<char, 4096> buffer;
    passwd entry{};
    passwd* found = nullptr;
    // The strings of `entry` lie in `buffer`, so they are copied into the Account before it goes.
    // A user without an entry gets the number as name and "/" as home.
    if (getpwuid_r(getuid(), &entry, buffer.data(), buffer.size(), &found) == 0 && found)
        return {found->pw_name, found->pw_dir};
    return {std::to_string(getuid()), "/"};
}

Path absoluteVariable(const char* name)
{
    const char* value = std::getenv(name);
    // A relative value counts as not set, so callers need to test for an empty path only.
    return value && *value == '/' ? Path(value) : Path();
}

std::string shortHash(std::string_view text)
{
    std::uint64_t hash = 0xCBF29CE484222325; // FNV-1a: must be the same in every program
    for (const char c : text)
        hash = (hash ^ static_cast<unsigned char>(c)) * 0x100000001B3;
    char digits[17];
    std::snprintf(digits, sizeof digits, "%016llx", static_cast<unsigned long long>(hash));
    // The first 8 of the 16 digits, which are the upper half of the hash.
    return std::string(digits, 8);
}

// XDG_DOCUMENTS_DIR="$HOME/Dokumente" in the file that the desktop keeps.
Path documentsOfDesktop()
{
    const Path chosen = absoluteVariable("XDG_CONFIG_HOME");
    TextReader reader;
    if (reader.open((chosen.empty() ? homeFolder() / ".config" : chosen) / "user-dirs.dirs"))
        return {};
    constexpr std::string_view key = "XDG_DOCUMENTS_DIR=\"", home = "$HOME";
    for (std::string line; reader.readLine(line);) {
        // The size test drops a line that is just the key: its own quote passes both other tests,
        // and the length below would wrap around.
        if (!line.starts_with(key) || !line.ends_with('"') || line.size() <= key.size())
            continue;
        const std::string value = line.substr(key.size(), line.size() - key.size() - 1);
        // Joined as text, since `/` with an absolute right side such as "/Dokumente" would drop
        // the home folder.
        return value.starts_with(home) ? Path(homeFolder().native() + value.substr(home.size()))
                                       : Path(value);
    }
    return {};
}

} // namespace

std::string loginName()
{
    return account().name;
}

std::string hostName()
{
    std::array<char, 256> name{};
    // One byte less, so that a name that was cut still ends in a zero.
    gethostname(name.data(), name.size() - 1);
    return name.data();
}

Path homeFolder()
{
    const Path chosen = absoluteVariable("HOME");
    return chosen.empty() ? account().home : chosen;
}

Path temporaryFolder()
{
    std::error_code error;
    const Path folder = fs::temp_directory_path(error);
    return error ? Path("/tmp") : folder;
}

Path programFolder()
{
    std::error_code ignored;
    return fs::read_symlink("/proc/self/exe", ignored).parent_path();
}

Path moduleFolder(const void* address)
{
    Dl_info module{};
    std::error_code error;
    if (!dladdr(address, &module) || !module.dli_fname)
        return {};
    const Path file = fs::canonical(module.dli_fname, error); // a program may be known by its bare name
    return error ? programFolder() : file.parent_path();
}

Path documentsFolder()
{
    std::error_code ignored;
    for (const Path& folder : {documentsOfDesktop(), homeFolder() / "Documents"})
        if (fs::is_directory(folder, ignored))
            return folder;
    return homeFolder();
}

bool makeFolder(const Path& folder, bool onlyForUser)
{
    std::error_code error;
    if (folder.has_parent_path())
        fs::create_directories(folder.parent_path(), error);
    // The result is not looked at, since the folder may exist already; the tests below decide.
    mkdir(folder.c_str(), onlyForUser ? 0700 : 0777);
    struct stat status
    {};
    if (onlyForUser) {
        // A link could lead into a folder of somebody else's choice.
        if (lstat(folder.c_str(), &status) != 0 || !S_ISDIR(status.st_mode) || status.st_uid != geteuid())
            return false;
        if ((status.st_mode & 0777) != 0700 && chmod(folder.c_str(), 0700) != 0)
            return false;
    }
    return fs::is_directory(folder, error) && access(folder.c_str(), W_OK | X_OK) == 0;
}

Path runtimeFolder()
{
    const std::string name = "rukzem-" + shortHash(SettingsStore::folder().native());
    if (const Path session = absoluteVariable("XDG_RUNTIME_DIR");
        !session.empty() && makeFolder(session / name, true))
        return session / name;
    // Several users may share this folder, so the user's number keeps their names apart.
    const Path shared = temporaryFolder() / (name + '-' + std::to_string(getuid()));
    return makeFolder(shared, true) ? shared : Path();
}

} // namespace platform
