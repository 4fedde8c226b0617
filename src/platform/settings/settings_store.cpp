#include "platform/settings/settings_store.h"

#include "platform/files/file.h"
#include "platform/files/file_lock.h"
#include "platform/settings/settings_tree.h"
#include "platform/system/system.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <mutex>

namespace platform {

namespace {

constexpr int LockWait = 10000;          // milliseconds
constexpr std::size_t TailCheck = 64;    // bytes
constexpr std::size_t SpareLines = 2000; // outdated lines that are worth no new file
constexpr std::size_t LargestImport = 64 << 20;
constexpr std::string_view Heading =
    "# The editor's settings. One change a line; the last one of a value counts.\n";

// The same file, not written to in between (its size may tell more).
bool isSame(const struct stat& a, const struct stat& b)
{
    return a.st_ino == b.st_ino && a.st_dev == b.st_dev && a.st_mtim.tv_sec == b.st_mtim.tv_sec &&
           a.st_mtim.tv_nsec == b.st_mtim.tv_nsec;
}

} // namespace

// The file is a list of changes to which a write appends. So a write costs one system call whatever the
// file's size, cannot damage what is there, and a reader has to look only at what is new. The list is written
// afresh when most of it is outdated.
struct SettingsStore::State
{
    std::mutex guard;
    const Path folder = SettingsStore::folder();
    const Path file = folder / "settings.txt";
    SettingsContent content;
    std::vector<Path> putAside;
    std::atomic<std::size_t> failedWrites = 0;

    // What `content` was read from.
    struct stat seen
    {};
    bool isThere = false, isReadable = true, isDamaged = false;
    std::size_t readTo = 0, lines = 0;
    std::string lastBytes; // before readTo

    void refresh()
    {
        struct stat now
        {};
        const bool exists = stat(file.c_str(), &now) == 0;
        if (!exists && errno != ENOENT && errno != ENOTDIR) { // it may be there: nothing may take its place
            isReadable = false;
            return;
        }
        if (!exists)
            return forget();
        if (isThere && isReadable && isSame(now, seen) && now.st_size == seen.st_size)
            return;
        if (!isThere || !readTail(now))
            readAll();
        // The status from before reading: what is written meanwhile is noticed with the next call.
        seen = now;
        isThere = true;
    }

    void forget()
    {
        isReadable = true;
        if (!isThere)
            return;
        content = {};
        isThere = isDamaged = false;
        readTo = lines = 0;
        lastBytes.clear();
    }

    void readAll()
    {
        std::string text;
        if (readFile(file, text)) {
            isReadable = false; // what was read before is better than nothing
            return;
        }
        forget();
        take(text);
    }

    // Reads what was appended since the last time. False when the file is another one, or was changed
    // otherwise.
    bool readTail(const struct stat& now)
    {
        const auto size = static_cast<std::size_t>(now.st_size);
        if (now.st_ino != seen.st_ino || now.st_dev != seen.st_dev || size < readTo || !isReadable)
            return false;
        const int input = open(file.c_str(), O_RDONLY | O_CLOEXEC);
        if (input < 0)
            return false;
        std::string text(lastBytes.size() + size - readTo, '\0');
        const ssize_t got =
            pread(input, text.data(), text.size(), static_cast<off_t>(readTo - lastBytes.size()));
        close(input);
        if (got != static_cast<ssize_t>(text.size()) || !text.starts_with(lastBytes))
            return false;
        take(std::string_view(text).substr(lastBytes.size()));
        return true;
    }

    // Applies all whole lines. A last line without its end is still being written, or its writer was killed.
    void take(std::string_view text)
    {
        std::size_t start = 0;
        for (std::size_t end; (end = text.find('\n', start)) != std::string_view::npos; start = end + 1) {
            const std::string_view line = text.substr(start, end - start);
            ++lines;
            if (line.empty() || line[0] == '#')
                continue;
            if (const auto change = parseChange(line))
                content.apply(*change);
            else
                isDamaged = true;
        }
        lastBytes.append(text.substr(0, start));
        lastBytes.erase(0, lastBytes.size() - std::min(lastBytes.size(), TailCheck));
        readTo += start;
    }

    // A sound file, to which changes can be appended. Under the lock nobody is writing: a piece of a line at
    // the end is damage like any other.
    bool makeSound()
    {
        if (isDamaged || (isThere && readTo != static_cast<std::size_t>(seen.st_size)))
            return putDamagedFileAside() && writeAfresh();
        return isThere || writeAfresh();
    }

    bool write(const std::string& changes)
    {
        if (!makeSound())
            return false;
        if (lines > 4 * content.size() + SpareLines)
            (void)writeAfresh(); // the old list serves as well
        const int output = open(file.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
        if (output < 0)
            return false;
        const bool written =
            ::write(output, changes.data(), changes.size()) == static_cast<ssize_t>(changes.size());
        const bool undone = written || ftruncate(output, static_cast<off_t>(readTo)) == 0;
        close(output);
        refresh();
        return written && undone;
    }

    bool writeAfresh()
    {
        if (replaceFile(file, std::string(Heading) + content.format()))
            return false;
        refresh();
        return true;
    }

    bool putDamagedFileAside()
    {
        std::string damaged;
        if (readFile(file, damaged))
            return false;
        Path aside;
        for (int number = 1; aside.empty() || std::filesystem::exists(aside); ++number)
            aside = folder / ("settings-damaged-" + std::to_string(number) + ".txt");
        if (replaceFile(aside, damaged))
            return false;
        putAside.push_back(aside);
        return true;
    }

    // `prepare` sees the settings as no other process can change them, and gives the lines to add: none when
    // there is nothing to do, no value to refuse.
    template <class Prepare> bool change(Prepare prepare)
    {
        const std::lock_guard lock(guard);
        if (!makeFolder(folder))
            return false;
        // Some keep their configuration elsewhere and link the folder or each of its files.
        FileLock between(folder / "settings.lock", FileLock::Links::Followed);
        if (!between.acquire(LockWait))
            return false;
        refresh();
        if (!isReadable)
            return false;
        const std::optional<std::string> changes = prepare();
        return changes && (changes->empty() || write(*changes));
    }

    bool set(const SettingsChange& wanted)
    {
        // Most values that a program saves are the old ones. Those need no lock.
        {
            const std::lock_guard lock(guard);
            refresh();
            if (isReadable && !content.changes(wanted))
                return true;
        }
        const bool written = change([&] { return std::optional(formatChange(wanted)); });
        failedWrites += !written;
        return written;
    }

    template <class Read> auto read(Read read)
    {
        const std::lock_guard lock(guard);
        refresh();
        return read();
    }
};

SettingsStore::SettingsStore() : state(std::make_unique<State>()) {}
SettingsStore::~SettingsStore() = default;

SettingsStore& SettingsStore::instance()
{
    static SettingsStore only;
    return only;
}

Path SettingsStore::folder()
{
    if (const char* chosen = std::getenv("EDITOR_SETTINGS_DIR"); chosen && *chosen)
        return chosen;
    const char* configuration = std::getenv("XDG_CONFIG_HOME");
    const bool usable = configuration && *configuration == '/';
    return (usable ? Path(configuration) : homeFolder() / ".config") / "rukzem";
}

std::optional<std::uint32_t> SettingsStore::integer(SettingsTree tree, std::string_view key,
                                                    std::string_view name) const
{
    return state->read([&]() -> std::optional<std::uint32_t> {
        const auto* value = state->content.find(tree, key, name);
        const auto* number = value ? std::get_if<std::uint32_t>(&value->content) : nullptr;
        return number ? std::optional(*number) : std::nullopt;
    });
}

std::optional<std::string> SettingsStore::text(SettingsTree tree, std::string_view key,
                                               std::string_view name) const
{
    return state->read([&]() -> std::optional<std::string> {
        const auto* value = state->content.find(tree, key, name);
        const auto* text = value ? std::get_if<std::string>(&value->content) : nullptr;
        return text ? std::optional(*text) : std::nullopt;
    });
}

bool SettingsStore::hasKey(SettingsTree tree, std::string_view key) const
{
    return state->read([&] { return state->content.find(tree, key) != nullptr; });
}

std::vector<std::string> SettingsStore::subKeys(SettingsTree tree, std::string_view path) const
{
    return state->read([&] {
        const auto* key = state->content.find(tree, path);
        return key ? key->subKeys : std::vector<std::string>();
    });
}

std::vector<std::string> SettingsStore::valueNames(SettingsTree tree, std::string_view path) const
{
    return state->read([&] {
        std::vector<std::string> names;
        if (const auto* key = state->content.find(tree, path))
            for (const auto& value : key->values)
                names.push_back(value.name);
        return names;
    });
}

bool SettingsStore::setInteger(SettingsTree tree, std::string_view key, std::string_view name,
                               std::uint32_t value)
{
    return state->set({SettingsChange::SetNumber, tree, std::string(key), std::string(name), value, {}});
}

bool SettingsStore::setText(SettingsTree tree, std::string_view key, std::string_view name,
                            std::string_view value)
{
    return state->set(
        {SettingsChange::SetText, tree, std::string(key), std::string(name), 0, std::string(value)});
}

bool SettingsStore::createKey(SettingsTree tree, std::string_view key)
{
    return state->set({SettingsChange::CreateKey, tree, std::string(key), {}, 0, {}});
}

bool SettingsStore::removeValue(SettingsTree tree, std::string_view key, std::string_view name)
{
    return state->change([&]() -> std::optional<std::string> {
        const SettingsChange removal{SettingsChange::RemoveValue, tree, std::string(key),
                                     std::string(name),           0,    {}};
        return state->content.changes(removal) ? std::optional(formatChange(removal)) : std::nullopt;
    });
}

bool SettingsStore::removeKey(SettingsTree tree, std::string_view path)
{
    return state->change([&]() -> std::optional<std::string> {
        const auto* key = state->content.find(tree, path);
        if (!key || !key->subKeys.empty() || key->path.empty())
            return std::nullopt;
        return formatChange({SettingsChange::RemoveKey, tree, key->path, {}, 0, {}});
    });
}

bool SettingsStore::exportTree(SettingsTree tree, std::string_view key, const Path& file) const
{
    const std::string lines = state->read([&] { return state->content.format(tree, key); });
    return !lines.empty() && !replaceFile(file, std::string(Heading) + lines);
}

bool SettingsStore::importTree(const Path& file)
{
    std::string text;
    if (readFile(file, text, LargestImport))
        return false;
    TextReader reader(std::move(text));
    std::string changes;
    for (std::string line; reader.readLine(line);) {
        if (line.empty() || line[0] == '#')
            continue;
        const auto change = parseChange(line);
        if (!change || change->kind == SettingsChange::RemoveKey ||
            change->kind == SettingsChange::RemoveValue)
            return false;
        changes += formatChange(*change);
    }
    return !changes.empty() && state->change([&] { return std::optional(changes); });
}

bool SettingsStore::makeWritable()
{
    return state->change([&]() -> std::optional<std::string> {
        const bool isWritable = state->makeSound() && access(state->file.c_str(), W_OK) == 0;
        return isWritable ? std::optional(std::string()) : std::nullopt;
    });
}

std::size_t SettingsStore::failedWrites() const
{
    return state->failedWrites;
}

std::vector<Path> SettingsStore::damagedFiles() const
{
    return state->read([&] { return state->putAside; });
}

} // namespace platform
