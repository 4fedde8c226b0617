#include "engine/search/index_file.h"

#include "engine/exception.h"
#include "engine/text/language.h"

#include <bit>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

// The file: a Header, one PartPlace for each part, and at the places that these name the blocks of the parts
// (see index_part.h) and the ids of their removed entries. All places are multiples of ColumnAlignment. A
// file with another signature is made anew, so the signature changes whenever the contents of a block do:
// also when texts get other normal forms or keys.
namespace mvtm {

static_assert(std::endian::native == std::endian::little, "index files are little-endian");

namespace {

constexpr std::uint64_t signature = 0x0001'58444E49'5954; // "TYINDX" and the format number

struct Header
{
    std::uint64_t signature;
    std::uint64_t fileSize;
    ChangeToken token;
    std::int64_t highestId;
    std::int32_t language;
    std::uint32_t partCount;
};

struct PartPlace
{
    std::uint64_t block, blockSize, removed, removedCount;
};

std::size_t align(std::size_t offset)
{
    return (offset + ColumnAlignment - 1) / ColumnAlignment * ColumnAlignment;
}

class Descriptor
{
public:
    explicit Descriptor(int number) : number(number) {}
    ~Descriptor()
    {
        if (number >= 0)
            ::close(number);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    operator int() const { return number; }

private:
    const int number;
};

// The whole file in memory; it can be replaced or removed meanwhile.
class Mapping
{
public:
    explicit Mapping(const std::filesystem::path& file)
    {
        const Descriptor descriptor(::open(file.c_str(), O_RDONLY | O_CLOEXEC));
        struct stat status;
        if (descriptor < 0 || ::fstat(descriptor, &status) != 0 || status.st_size == 0)
            return;
        void* address = ::mmap(nullptr, status.st_size, PROT_READ, MAP_SHARED, descriptor, 0);
        if (address != MAP_FAILED)
            bytes = {static_cast<const std::byte*>(address), static_cast<std::size_t>(status.st_size)};
    }
    ~Mapping()
    {
        if (!bytes.empty())
            ::munmap(const_cast<std::byte*>(bytes.data()), bytes.size());
    }
    Mapping(const Mapping&) = delete;
    Mapping& operator=(const Mapping&) = delete;

    // Empty when they do not lie in the file.
    template <typename Item> std::span<const Item> items(std::uint64_t offset, std::uint64_t count) const
    {
        if (offset % ColumnAlignment != 0 || offset > bytes.size() ||
            count > (bytes.size() - offset) / sizeof(Item))
            return {};
        return {reinterpret_cast<const Item*>(bytes.data() + offset), count};
    }
    std::size_t size() const { return bytes.size(); }

private:
    std::span<const std::byte> bytes;
};

struct MappedPart
{
    MappedPart(std::shared_ptr<const Mapping> mapping, std::span<const std::byte> block)
        : mapping(std::move(mapping)), part(block)
    {}

    const std::shared_ptr<const Mapping> mapping;
    const IndexPart part;
};

// A new file beside the old one, which it replaces at the end. Its name is always the same, so that one that
// was left behind by a killed program is used up by the next. Only one writer at a time has it.
class Replacement
{
public:
    explicit Replacement(const std::filesystem::path& file)
        : file(file), temporary(temporaryIndexFile(file)),
          descriptor(::open(temporary.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666))
    {
        // The lock can come from a writer that has just put this very file in place.
        struct stat ours, present;
        if (descriptor < 0 || ::flock(descriptor, LOCK_EX | LOCK_NB) != 0 ||
            ::fstat(descriptor, &ours) != 0 || ::stat(temporary.c_str(), &present) != 0 ||
            ours.st_ino != present.st_ino || ::ftruncate(descriptor, 0) != 0)
            throw TMException(CannotCreate, "cannot create " + temporary.string());
    }
    ~Replacement()
    {
        if (!isDone)
            ::unlink(temporary.c_str());
    }

    void write(std::span<const std::byte> piece)
    {
        while (!piece.empty()) {
            const ssize_t written = ::write(descriptor, piece.data(), piece.size());
            if (written < 0 && errno != EINTR)
                fail();
            if (written > 0)
                piece = piece.subspan(written);
        }
    }

    void writeAligned(std::span<const std::byte> piece)
    {
        static constexpr std::byte padding[ColumnAlignment]{};
        write(piece);
        write(std::span(padding).first(align(piece.size()) - piece.size()));
    }

    void putInPlace()
    {
        // On disk before it gets its name: after a power cut a file must be whole or the old one.
        if (::fsync(descriptor) != 0 || ::rename(temporary.c_str(), file.c_str()) != 0)
            fail();
        isDone = true;
    }

private:
    [[noreturn]] void fail() const { throw TMException(CannotWrite, "cannot write " + temporary.string()); }

    const std::filesystem::path file;
    const std::filesystem::path temporary;
    Descriptor descriptor;
    bool isDone = false;
};

} // namespace

std::filesystem::path temporaryIndexFile(const std::filesystem::path& file)
{
    return file.string() + "~";
}

std::shared_ptr<const LanguageIndex> readIndexFile(const std::filesystem::path& file,
                                                   const LanguageInfo& language)
{
    const auto mapping = std::make_shared<const Mapping>(file);
    const auto headers = mapping->items<Header>(0, 1);
    if (headers.empty() || headers[0].signature != signature || headers[0].fileSize != mapping->size() ||
        headers[0].language != language.id)
        return nullptr;
    const Header& header = headers[0];
    const auto places = mapping->items<PartPlace>(align(sizeof(Header)), header.partCount);
    if (places.size() != header.partCount)
        return nullptr;

    const auto index = std::make_shared<LanguageIndex>(header.token);
    index->highestId = header.highestId;
    try {
        for (const PartPlace& place : places) {
            const auto part = std::make_shared<const MappedPart>(
                mapping, mapping->items<std::byte>(place.block, place.blockSize));
            const auto removed = mapping->items<std::int64_t>(place.removed, place.removedCount);
            if (removed.size() != place.removedCount)
                return nullptr;
            index->parts.push_back({std::shared_ptr<const IndexPart>(part, &part->part),
                                    std::vector(removed.begin(), removed.end())});
        }
    } catch (const TMException&) {
        return nullptr;
    }
    return index;
}

void writeIndexFile(const std::filesystem::path& file, const LanguageInfo& language,
                    const LanguageIndex& index)
{
    std::vector<PartPlace> places;
    std::size_t offset = align(sizeof(Header)) + align(index.parts.size() * sizeof(PartPlace));
    for (const LanguageIndex::Part& part : index.parts) {
        const std::size_t removed = offset + align(part.rows->block().size());
        places.push_back({offset, part.rows->block().size(), removed, part.removed.size()});
        offset = removed + align(part.removed.size() * sizeof(std::int64_t));
    }
    const Header header{signature,       offset,      index.token,
                        index.highestId, language.id, static_cast<std::uint32_t>(places.size())};

    Replacement replacement(file);
    replacement.writeAligned(std::as_bytes(std::span(&header, 1)));
    replacement.writeAligned(std::as_bytes(std::span(places)));
    for (const LanguageIndex::Part& part : index.parts) {
        replacement.writeAligned(part.rows->block());
        replacement.writeAligned(std::as_bytes(std::span(part.removed)));
    }
    replacement.putInPlace();
}

} // namespace mvtm
