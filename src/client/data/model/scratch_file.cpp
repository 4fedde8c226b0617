#include "client/data/model/scratch_file.h"

#include <cerrno>
#include <fcntl.h>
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
        if (written <= 0)
            return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
        place += written;
    }
    return true;
}

} // namespace

CdataNWio::Record::~Record()
{
    file.release(place, capacity);
}

CdataNWio::~CdataNWio()
{
    if (file >= 0)
        ::close(file);
}

int CdataNWio::Open(const platform::Path& folder)
{
    if (file >= 0)
        return 0;
    if (!folder.empty())
        file = openNameless(folder);
    if (file < 0) {
        std::error_code error;
        file = openNameless(std::filesystem::temp_directory_path(error));
    }
    return file < 0 ? model::CannotOpen : 0;
}

CdataNWio::RecordPtr CdataNWio::Write(std::string_view block)
{
    // Results of similar sentences have similar sizes; steps let them use each other's room.
    constexpr std::size_t Step = 64;
    const std::size_t wanted = (block.size() + Step - 1) / Step * Step;

    std::int64_t place = total;
    std::size_t capacity = wanted;
    const auto room = unused.lower_bound(wanted);
    if (room != unused.end() && room->first <= 2 * wanted) {
        capacity = room->first;
        place = room->second;
    }
    if (file < 0 || !writeAll(file, block, place))
        return nullptr;
    if (place == total)
        total += static_cast<std::int64_t>(capacity);
    else
        unused.erase(room);
    ++records;
    return RecordPtr(new Record(*this, place, capacity, block.size()));
}

int CdataNWio::Read(const Record& record, std::string& block) const
{
    block.resize(record.length);
    std::size_t done = 0;
    while (done < block.size()) {
        const ssize_t got = ::pread(file, block.data() + done, block.size() - done,
                                    record.place + static_cast<std::int64_t>(done));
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

void CdataNWio::release(std::int64_t place, std::size_t capacity)
{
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
