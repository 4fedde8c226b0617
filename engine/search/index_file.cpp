#include "engine/search/index_file.h"

#include "engine/text/language.h"

#include <bit>

// The content of the file: a Header, one PartPlace for each part, and at the places that these name the
// blocks of the parts (see index_part.h) and the ids of their removed entries. All places are multiples of
// ColumnAlignment. A file with another signature is made anew, so the signature changes whenever the contents
// of a block do: also when texts get other normal forms or keys.
namespace mvtm {

static_assert(std::endian::native == std::endian::little, "index files are little-endian");

namespace {

constexpr std::uint64_t signature = 0x0002'58444E49'5954; // "TYINDX" and the format number

struct Header
{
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

template <typename Item>
std::span<const Item> itemsAt(const CheckedFile& file, std::uint64_t offset, std::uint64_t count)
{
    const std::span<const std::byte> content = file.content();
    if (offset % ColumnAlignment != 0 || offset > content.size() ||
        count > (content.size() - offset) / sizeof(Item))
        throw DamagedIndex("an index file names a place outside of it");
    return {reinterpret_cast<const Item*>(content.data() + offset), count};
}

// The same, for items that are looked at now.
template <typename Item>
std::span<const Item> readItems(const CheckedFile& file, std::uint64_t offset, std::uint64_t count)
{
    const std::span<const Item> items = itemsAt<Item>(file, offset, count);
    file.need(items.data(), items.size_bytes());
    return items;
}

struct StoredPart
{
    StoredPart(std::shared_ptr<const CheckedFile> file, std::span<const std::byte> block)
        : file(std::move(file)), part(block, this->file.get())
    {}

    const std::shared_ptr<const CheckedFile> file;
    const IndexPart part;
};

void writeAligned(CheckedFileWriter& writer, std::span<const std::byte> bytes)
{
    static constexpr std::byte padding[ColumnAlignment]{};
    writer.write(bytes);
    writer.write(std::span(padding).first(align(bytes.size()) - bytes.size()));
}

} // namespace

std::shared_ptr<const LanguageIndex> readIndexFile(const std::filesystem::path& path,
                                                   const LanguageInfo& language)
{
    try {
        const auto file = std::make_shared<const CheckedFile>(path, signature);
        const Header& header = readItems<Header>(*file, 0, 1)[0];
        if (header.language != language.id)
            return nullptr;
        const auto index = std::make_shared<LanguageIndex>(header.token);
        index->highestId = header.highestId;
        for (const PartPlace& place : readItems<PartPlace>(*file, align(sizeof(Header)), header.partCount)) {
            const auto part = std::make_shared<const StoredPart>(
                file, itemsAt<std::byte>(*file, place.block, place.blockSize));
            const auto removed = readItems<std::int64_t>(*file, place.removed, place.removedCount);
            index->parts.push_back({std::shared_ptr<const IndexPart>(part, &part->part),
                                    std::vector(removed.begin(), removed.end())});
        }
        return index;
    } catch (const DamagedIndex&) {
        return nullptr;
    }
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
    const Header header{index.token, index.highestId, language.id, static_cast<std::uint32_t>(places.size())};

    CheckedFileWriter writer(file, signature);
    writeAligned(writer, std::as_bytes(std::span(&header, 1)));
    writeAligned(writer, std::as_bytes(std::span(places)));
    for (const LanguageIndex::Part& part : index.parts) {
        writeAligned(writer, part.rows->block());
        writeAligned(writer, std::as_bytes(std::span(part.removed)));
    }
    writer.putInPlace();
}

} // namespace mvtm
