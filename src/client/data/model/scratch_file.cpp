/*
 * Stores blocks of bytes in one unlinked temporary file and hands out shared records that know
 * their place in it. Write takes a freed hole of fitting size or appends at the end, and the
 * destructor of a record gives its room back through File::release. Records share ownership of the
 * file, so its descriptor stays open until the last of them and the writer are gone.
 */
#include "client/data/model/scratch_file.h"

#include <cerrno>
#include <fcntl.h>
#include <map>
#include <mutex>
#include <unistd.h>

namespace {

int openNameless(const platform::Path& folder)
{
    const int file = ::open(folder.c_str(), O_TMPFILE | O_RDWR | O_CLOEXEC, 0600);
    if (file >= 0)
        return file;
    // Not every file system has nameless files.
    std::string name = (folder / "rukXXXXXX").string();
    const int named = ::mkostemp(name.data(), O_CLOEXEC);
    // The open descriptor keeps the file usable after its name is gone.
    if (named >= 0)
        ::unlink(name.c_str());
    return named;
}

bool writeAll(int file, std::string_view bytes, std::int64_t place)
{
    while (!bytes.empty()) {
        const ssize_t written = ::pwrite(file, bytes.data(), bytes.size(), place);
        if (written < 0 && errno == EINTR)
            continue;
        // A result of 0 counts as failure too, since retrying it could loop forever.
        if (written <= 0)
            return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
        place += written;
    }
    return true;
}

} // namespace

struct CdataNWio::File
{
    explicit File(int descriptor) : descriptor(descriptor) {}
    ~File() { ::close(descriptor); }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    void release(std::int64_t place, std::size_t capacity);

    const int descriptor;
    std::mutex guard; // of what follows
    std::int64_t total = 0;
    int records = 0;
    std::multimap<std::size_t, std::int64_t> unused; // capacity and place
};

void CdataNWio::File::release(std::int64_t place, std::size_t capacity)
{
    const std::lock_guard lock(guard);
    // With no record left all holes join into one empty file, and writing starts again at 0.
    if (--records == 0) {
        unused.clear();
        total = 0;
        return;
    }
    if (place + static_cast<std::int64_t>(capacity) == total)
        total = place;
    else
        unused.emplace(capacity, place);
}

int CdataNWio::Open(const platform::Path& folder)
{
    if (file)
        return 0;
    int made = folder.empty() ? -1 : openNameless(folder);
    if (made < 0) {
        std::error_code error;
        made = openNameless(std::filesystem::temp_directory_path(error));
    }
    if (made < 0)
        return model::CannotOpen;
    file = std::make_shared<File>(made);
    return 0;
}

CdataNWio::RecordPtr CdataNWio::Write(std::string_view block)
{
    if (!file)
        return nullptr;
    // Results of similar sentences have similar sizes; steps let them use each other's room.
    constexpr std::size_t Step = 64;
    // 100 bytes become 163 / 64 * 64 = 128. A hole is then accepted from 128 to 256 bytes, and the
    // record keeps its full capacity so that release returns all of it.
    const std::size_t wanted = (block.size() + Step - 1) / Step * Step;

    const std::lock_guard lock(file->guard);
    std::int64_t place = file->total;
    std::size_t capacity = wanted;
    const auto room = file->unused.lower_bound(wanted);
    if (room != file->unused.end() && room->first <= 2 * wanted) {
        capacity = room->first;
        place = room->second;
    }
    // The bookkeeping follows only after a complete write, so a failed one leaves the room free
    // and the counts right.
    if (!writeAll(file->descriptor, block, place))
        return nullptr;
    if (place == file->total)
        file->total += static_cast<std::int64_t>(capacity);
    else
        file->unused.erase(room);
    ++file->records;
    return RecordPtr(new Record(file, place, capacity, block.size()));
}

CdataNWio::Record::~Record()
{
    file->release(place, capacity);
}

int CdataNWio::Record::read(std::string& block) const
{
    block.resize(length);
    std::size_t done = 0;
    while (done < block.size()) {
        // No lock is needed: pread does not use the shared file offset, and the room is not reused
        // while this record lives.
        const ssize_t got = ::pread(file->descriptor, block.data() + done, block.size() - done,
                                    place + static_cast<std::int64_t>(done));
        if (got < 0 && errno == EINTR)
            continue;
        if (got <= 0) {
            block.clear();
            return model::ReadError;
        }
        done += static_cast<std::size_t>(got);
    }
    return 0;
}
