/*
 * Keeps the crash copy of a document and the shared list of such copies. write() starts a thread,
 * in which replace() picks a place, writes the copy, lists it and then drops the one before. The
 * fields of a DocumentBackup have no lock against that thread: callers wait() for it before they
 * touch them, and the next write() waits for the last. Mutexes guard what several documents share,
 * the list file and `used`.
 */
#include "client/data/document/document_backup.h"

#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"

#include <algorithm>
#include <fcntl.h>
#include <unistd.h>
#include <utility>

using platform::Path;

namespace {

// A name that was only reserved when the program ended holds nothing.
bool holdsCopy(const Path& path)
{
    std::error_code error;
    return std::filesystem::file_size(path, error) > 0 && !error;
}

// Makes an empty file of a name that nobody has.
std::error_code reserve(const Path& path)
{
    // O_EXCL makes looking for the name and taking it one step, so that two threads or programs
    // cannot both get it.
    const int made = ::open(path.c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, 0600);
    if (made < 0)
        return {errno, std::generic_category()};
    ::close(made);
    return {};
}

std::mutex usedGuard;
std::vector<Path> used; // by the open documents

} // namespace

// The list: for each copy a line with direction, "1" for unsaved work, copy and document, with tabs between
// them.

constexpr std::size_t PathColumn = 4;

// Takes no lock, because add() and remove() call it while they hold the guard, which is not
// recursive. A list that cannot be opened counts as empty.
std::vector<BackupList::Entry> BackupList::entries() const
{
    std::vector<Entry> found;
    platform::TextReader reader;
    std::string line;
    if (reader.open(file))
        return found;
    while (reader.readLine(line)) {
        // The path starts behind digit, tab, flag and tab. In "1", "0", "/a/$x", "/b/x" the tab
        // found here ends "/a/$x", and the rest is the document. A line that is too short gives
        // npos as well, so line[0] and line[2] exist below.
        const std::size_t middle = line.find('\t', PathColumn);
        if (middle == std::string::npos)
            continue;
        Entry entry{.backup = platform::fromStored(line.substr(PathColumn, middle - PathColumn)),
                    .document = platform::fromStored(line.substr(middle + 1)),
                    .direction = line[0] == '1',
                    .holdsWork = line[2] == '1'};
        // add() and remove() write back what they get from here, so entries whose copy is gone or
        // empty leave the file with the next change.
        if (holdsCopy(entry.backup))
            found.push_back(std::move(entry));
    }
    return found;
}

std::mutex BackupList::guard;

void BackupList::add(const Entry& entry)
{
    const std::lock_guard lock(guard);
    std::vector<Entry> all = entries();
    if (std::ranges::find(all, entry) != all.end())
        return;
    // A copy has one entry: a new document or flag replaces the old line.
    std::erase_if(all, [&](const Entry& old) { return old.backup == entry.backup; });
    all.push_back(entry);
    write(all);
}

void BackupList::remove(const Path& backup)
{
    const std::lock_guard lock(guard);
    std::vector<Entry> all = entries();
    std::erase_if(all, [&](const Entry& entry) { return entry.backup == backup; });
    write(all);
}

void BackupList::write(const std::vector<Entry>& entries) const
{
    std::string text;
    // The direction must be 0 or 1: entries() expects a single digit and takes anything but "1"
    // for 0.
    for (const Entry& entry : entries)
        text += std::to_string(entry.direction) + (entry.holdsWork ? "\t1\t" : "\t0\t") +
                platform::toStored(entry.backup) + '\t' + platform::toStored(entry.document) + "\r\n";
    if (const std::error_code error = platform::replaceFile(file, text))
        TRACE_LINE(TraceLevel::Error, "list of backups: " + error.message());
}

DocumentBackup::DocumentBackup(int direction, std::string extension, Path workFolder, BackupList list)
    : direction(direction), extension(std::move(extension)), workFolder(std::move(workFolder)),
      list(std::move(list))
{}

DocumentBackup::~DocumentBackup()
{
    // The thread uses this object's members, so it has to end before they do. A kept copy stays on
    // disk and on the list, and merely stops counting as used.
    wait();
    if (!isKept)
        remove();
    setCurrent({});
}

bool DocumentBackup::isUsed(const Path& file)
{
    const std::lock_guard lock(usedGuard);
    return std::ranges::any_of(used, [&](const Path& copy) {
        return copy.filename() == file.filename() && platform::samePath(copy, file);
    });
}

void DocumentBackup::setCurrent(const Path& copy)
{
    const std::lock_guard lock(usedGuard);
    std::erase(used, current);
    current = copy;
    if (!current.empty())
        used.push_back(current);
}

// "$name" in the folder, or the first of "$name-1", "$name-2" … that is free.
Path DocumentBackup::choosePlace(const Path& document, Path folder)
{
    constexpr std::size_t Longest = 200; // what comes around it must fit into a file name too
    const std::string name = document.stem().string().substr(0, Longest);
    // A title without a folder has an empty parent, equal to the empty folder passed in, so its
    // copy in the work folder does not count as moved away.
    movedAway = folder != document.parent_path();
    if (folder.empty())
        folder = workFolder;
    for (int number = 0;;) {
        Path place = folder / ('$' + name + (number ? '-' + std::to_string(number) : "") + extension);
        const std::error_code error = reserve(place);
        if (error == std::errc::file_exists) {
            ++number;
        } else if (!error || folder == workFolder) {
            // In the work folder the place is returned even if it could not be reserved. That ends
            // the loop, and the write that follows reports the error.
            return place;
        } else {
            // Also a folder that has gone: the copy matters all the more.
            movedAway = true;
            folder = workFolder;
            number = 0;
        }
    }
}

void DocumentBackup::write(const Path& document, bool holdsWork, Content content, Ended ended)
{
    wait();
    writing = std::async(std::launch::async, [=, this, content = std::move(content)]() mutable {
        std::error_code error;
        try {
            const std::string text = std::exchange(content, {})(); // what it was made of goes at once
            error = replace(document, holdsWork, text);
        } catch (const std::bad_alloc&) {
            error = std::make_error_code(std::errc::not_enough_memory);
        }
        // Still inside the thread, before the future is ready: a callback that called a waiting
        // function of this object, such as path(), would wait for itself.
        if (ended)
            ended(error);
    });
}

bool DocumentBackup::isWriting() const
{
    return writing.valid() && writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void DocumentBackup::wait() const
{
    if (writing.valid())
        writing.wait();
}

// An old copy outlives a failure; a name that was only reserved goes.
std::error_code DocumentBackup::writeTo(const Path& place, const std::string& content) const
{
    const std::error_code error = platform::replaceFile(place, content);
    std::error_code ignored;
    if (error && place != current)
        std::filesystem::remove(place, ignored);
    return error;
}

std::error_code DocumentBackup::replace(const Path& document, bool holdsWork, const std::string& content)
{
    // The same document keeps its place as long as the copy there has content. Once it is saved
    // under another name, a place beside the new file is sought.
    const bool hasPlace = document == owner && holdsCopy(current);
    Path place = hasPlace ? current : choosePlace(document, document.parent_path());
    if (holdsWork) // the program may end as soon as the copy is there
        list.add({place, document, direction, holdsWork});
    std::error_code error = writeTo(place, content);
    if (error && place.parent_path() != workFolder) { // a full disk, or one that cannot be written any more
        place = choosePlace(document, workFolder);
        error = writeTo(place, content);
    }
    if (error)
        return error;
    isKept = false;
    // Needed again after the write: while the file was still empty, another document's change of
    // the list may have dropped the early entry.
    list.add({place, document, direction, holdsWork});
    // The old copy goes only when the new one is written and listed, so there is no moment without
    // either.
    if (place != current) {
        removeCopy();
        setCurrent(place);
    }
    owner = document;
    return {};
}

void DocumentBackup::adopt(const BackupList::Entry& left)
{
    remove();
    setCurrent(left.backup);
    // With the owner set, the next write() for this document replaces the adopted copy in its
    // place. Its list entry is left as it is.
    owner = left.document;
}

void DocumentBackup::keep()
{
    wait();
    isKept = true;
}

const Path& DocumentBackup::path() const
{
    wait();
    return current;
}

bool DocumentBackup::usesWorkFolder() const
{
    wait();
    return movedAway;
}

void DocumentBackup::remove()
{
    wait();
    removeCopy();
}

void DocumentBackup::removeCopy()
{
    // No wait() here, since replace() calls this in the writing thread, which would then wait for
    // itself. Other callers go through remove().
    if (current.empty())
        return;
    std::error_code ignored;
    std::filesystem::remove(current, ignored);
    list.remove(current);
    setCurrent({});
}
