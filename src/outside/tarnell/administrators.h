// Who may write to a shared file: the list of administrators that lies beside it.
//
// An administrator is known by a key, "account@host" with other characters than letters, digits, ".", "-" and
// "_" as %XX. Keys are compared exactly. A file without a list, or with an empty one, belongs to everybody.
// The list keeps colleagues from mistakes; whoever must be kept out needs the rights of the file system.
#pragma once

#include "outside/tarnell/share_lock.h"

#include <optional>
#include <string>
#include <vector>

class CadminInfoParser
{
public:
    static std::optional<std::string> GetOwnAdminInfoStr();
    static bool IsValidAdminInfo(const std::string& key);
    // In code page 932; none for a key that is not valid.
    static std::optional<std::string> ExtractUserAccount(const std::string& key);
    static std::optional<std::string> ExtractNetBiosName(const std::string& key);
};

// The list held open: nobody else can change it meanwhile.
class CadminFile
{
public:
    CadminFile(platform::Path file, std::shared_ptr<ShareLock> lock)
        : file(std::move(file)), lock(std::move(lock))
    {}
    const platform::Path& path() const { return file; }

private:
    platform::Path file;
    std::shared_ptr<ShareLock> lock;
};

namespace Administrators {
[[nodiscard]] int read(const platform::Path& file, std::vector<std::string>& keys);
[[nodiscard]] int write(const platform::Path& file, const std::vector<std::string>& keys);
} // namespace Administrators
