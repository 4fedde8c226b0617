/*
 * Translates between network names such as "//host/share/file" and the local folders where the
 * shares are mounted. networkShares() lists the pairs afresh at each call, those from the settings
 * before those from the mount table, and moved() swaps one side of a pair for the other.
 * localPath() also asks whether the share still answers; a dead server can block a system call for
 * good, so a detached thread does the asking and callers wait for a limited time. Its answers are
 * kept for a short while in a table that threads share under a mutex.
 */
#include "platform/system/network_paths.h"

#include "platform/settings/settings_store.h"
#include "platform/text/cp932.h"

#include <mntent.h>
#include <sys/vfs.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>

namespace platform {

namespace fs = std::filesystem;

namespace {

constexpr char SharesKey[] = "Network";
constexpr auto Tree = SettingsTree::CurrentUser;

// A look at a share by a thread that nobody needs: it may never come back.
class Look
{
public:
    static std::shared_ptr<Look> begin(const Path& folder)
    {
        auto look = std::make_shared<Look>();
        // The thread has its own reference to the Look, which therefore lives until statfs()
        // returns, even if the table has a newer one by then.
        std::thread([look, folder] {
            struct statfs system
            {};
            (void)statfs(folder.c_str(), &system); // asks the server, where stat() may remember its answer
            look->end();
        }).detach();
        return look;
    }
    // Waits as long as the look is young.
    bool hasEnded()
    {
        std::unique_lock lock(guard);
        // The time counts from the start of the look, not from this call: who comes 2 s later
        // waits 1 s at most, and after 3 s an unfinished look gives false at once.
        return change.wait_until(lock, start + Patience, [this] { return endTime.has_value(); });
    }
    bool isOutdated()
    {
        const std::lock_guard lock(guard);
        // A look that has not ended is never outdated. So a dead share keeps one hanging thread
        // instead of gaining another with each question.
        return endTime && Clock::now() > *endTime + Validity;
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::seconds Patience{3}, Validity{1};
    void end()
    {
        const std::lock_guard lock(guard);
        endTime = Clock::now();
        change.notify_all();
    }
    const Clock::time_point start = Clock::now();
    std::mutex guard;
    std::condition_variable change;
    std::optional<Clock::time_point> endTime;
};

bool isAnswering(const Path& folder)
{
    static std::mutex guard;
    static std::map<Path, std::shared_ptr<Look>> looks;
    std::shared_ptr<Look> look;
    {
        const std::lock_guard lock(guard);
        std::shared_ptr<Look>& latest = looks[folder];
        if (!latest || latest->isOutdated())
            latest = Look::begin(folder);
        // Copied out so that the waiting happens without the lock; otherwise one dead share would
        // hold up questions about the others.
        look = latest;
    }
    return look->hasEnded();
}

// "host:/export" is the form of NFS; the others write "//host/share".
Path shareName(std::string device)
{
    if (const std::size_t colon = device.find(":/"); !device.starts_with('/') && colon != std::string::npos)
        device = "//" + device.erase(colon, 1);
    return isNetworkPath(device) ? normalPath(device) : Path();
}

void addMounted(std::vector<NetworkShare>& shares, const char* mounts)
{
    std::FILE* table = setmntent(mounts, "re");
    if (!table)
        return;
    mntent entry{};
    std::array<char, 8192> texts;
    // The strings of `entry` lie in `texts` and are overwritten by the next round; the share keeps
    // copies.
    while (getmntent_r(table, &entry, texts.data(), texts.size()))
        if (Path name = shareName(entry.mnt_fsname); !name.empty())
            shares.push_back({std::move(name), entry.mnt_dir});
    endmntent(table);
}

// What follows `folder` in `path`; none when `path` is not inside it.
std::optional<Path> pathBelow(const Path& folder, const Path& path, bool ignoreCase)
{
    const std::string& whole = path.native();
    std::string_view start = folder.native();
    // This turns "/" into an empty start, which then holds every absolute path.
    while (start.ends_with('/'))
        start.remove_suffix(1);
    // The match has to end at a slash: "/mnt/a" holds "/mnt/a/b" but not "/mnt/ab".
    if (whole.size() < start.size() || (whole.size() > start.size() && whole[start.size()] != '/'))
        return std::nullopt;
    const std::string_view beginning = std::string_view(whole).substr(0, start.size());
    if (ignoreCase ? !equalNames(beginning, start) : beginning != start)
        return std::nullopt;
    const std::size_t rest = whole.find_first_not_of('/', start.size());
    // An empty path means `path` is the folder itself, unlike nullopt, which means outside.
    return rest == std::string::npos ? Path() : Path(whole.substr(rest));
}

// The path in the innermost share that holds it, moved from one side of the share to the other.
Path moved(const Path& path, Path NetworkShare::*from, Path NetworkShare::*to, bool ignoreCase,
           Path* folder = nullptr)
{
    Path result;
    std::size_t longest = 0;
    for (const NetworkShare& share : networkShares()) {
        const auto rest = pathBelow(share.*from, path, ignoreCase);
        // With shares at "/mnt" and "/mnt/nas", "/mnt/nas/x" belongs to the second. Of two equally
        // long ones the earlier wins, so the settings go before the mount table.
        if (rest && (share.*from).native().size() > longest) {
            longest = (share.*from).native().size();
            // Joining an empty rest would add a slash at the end.
            result = rest->empty() ? share.*to : share.*to / *rest;
            if (folder)
                *folder = share.folder;
        }
    }
    return result;
}

} // namespace

std::vector<NetworkShare> networkShares(const char* mounts)
{
    std::vector<NetworkShare> shares;
    const SettingsStore& store = SettingsStore::instance();
    for (const std::string& name : store.valueNames(Tree, SharesKey)) {
        const Path network = normalPath(fromStored(name));
        const Path folder = fromStored(store.text(Tree, SharesKey, name).value_or(""));
        // "//host/share" passes is_absolute() as well, so it has to be ruled out as a folder by
        // itself.
        if (isNetworkPath(network) && folder.is_absolute() && !isNetworkPath(folder))
            shares.push_back({network, normalPath(folder)});
    }
    addMounted(shares, mounts);
    return shares;
}

bool setNetworkShare(const Path& name, const Path& folder)
{
    SettingsStore& store = SettingsStore::instance();
    const std::string value = toStored(name);
    // An empty folder removes the entry, and having none to remove is a success.
    if (folder.empty())
        return !store.text(Tree, SharesKey, value) || store.removeValue(Tree, SharesKey, value);
    return isNetworkPath(name) && folder.is_absolute() &&
           store.setText(Tree, SharesKey, value, toStored(folder));
}

std::vector<Path> reachableShares()
{
    std::vector<Path> folders;
    // The shares are asked one after the other, so the waits for several dead ones add up.
    for (const NetworkShare& share : networkShares())
        if (!localPath(share.name).empty())
            folders.push_back(share.folder);
    return folders;
}

bool isNetworkPath(const Path& path)
{
    const std::string& text = path.native();
    if (!text.starts_with("//") || text.size() < 3 || text[2] == '/')
        return false;
    const std::size_t share = text.find('/', 2);
    // Host and share must both be there: "//host" and "//host/" are not network paths.
    return share != std::string::npos && share + 1 < text.size() && text[share + 1] != '/';
}

Path localPath(const Path& path)
{
    if (!isNetworkPath(path))
        return path;
    Path folder;
    // Names of shares are compared without case, local folders in networkPath() with it.
    const Path local = moved(normalPath(path), &NetworkShare::name, &NetworkShare::folder, true, &folder);
    if (local.empty() || !isAnswering(folder))
        return {};
    // The last name stays as written; resolveCase() gets the folder above it.
    return local.has_filename() ? resolveCase(local.parent_path()) / local.filename() : local;
}

Path networkPath(const Path& path)
{
    if (isNetworkPath(path))
        return path;
    const Path normal = normalPath(path);
    // Comparing the text comes first, as it needs no access to the disk.
    if (Path name = moved(normal, &NetworkShare::folder, &NetworkShare::name, false); !name.empty())
        return name;
    // The share's folder may have been reached through a link.
    std::error_code error;
    const Path real = fs::weakly_canonical(normal, error);
    return error ? Path() : moved(real, &NetworkShare::folder, &NetworkShare::name, false);
}

bool isOnThisComputer(const Path& path)
{
    // The kernel's numbers of nfs, smbfs, cifs, smb2 and fuse (sshfs and the desktops' own mounts).
    static constexpr std::uint32_t network[] = {0x6969, 0x517B, 0xFF534D42, 0xFE534D42, 0x65735546};
    struct statfs system
    {};
    // A path that does not exist yet is judged by its nearest existing parent. The walk ends at
    // "/", which is its own parent, or at the empty path after a relative one.
    for (Path existing = localPath(path); !existing.empty(); existing = existing.parent_path()) {
        if (statfs(existing.c_str(), &system) == 0)
            return std::ranges::find(network, static_cast<std::uint32_t>(system.f_type)) == std::end(network);
        if (existing == existing.parent_path())
            break;
    }
    return false;
}

std::u16string shownPath(const Path& path)
{
    std::u16string text = fromUtf8(path.string());
    if (isNetworkPath(path))
        std::ranges::replace(text, u'/', u'\\');
    return text;
}

} // namespace platform
