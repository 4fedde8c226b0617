#include "engine/search/index_part.h"

#include "engine/exception.h"

#include <algorithm>
#include <cstring>

namespace mvtm {

namespace {

[[noreturn]] void failAsDamaged()
{
    throw TMException(DataDamaged, "the columns of an index do not fit together");
}

// Hands out the columns of a block in their order.
class ColumnReader
{
public:
    explicit ColumnReader(std::span<const std::byte> block) : block(block)
    {
        if (block.size() < sizeof places)
            failAsDamaged();
        std::memcpy(places, block.data(), sizeof places);
    }

    template <typename Cell> void read(std::span<const Cell>& column)
    {
        const ColumnPlace& place = places[next++];
        if (place.offset % ColumnAlignment != 0 || place.offset > block.size() ||
            place.size > block.size() - place.offset || place.size % sizeof(Cell) != 0)
            failAsDamaged();
        column = {reinterpret_cast<const Cell*>(block.data() + place.offset), place.size / sizeof(Cell)};
    }

private:
    std::span<const std::byte> block;
    ColumnPlace places[ColumnCount];
    std::size_t next = 0;
};

} // namespace

IndexPart::IndexPart(std::span<const std::byte> block) : bytes(block)
{
    ColumnReader reader(block);
    reader.read(ids);
    reader.read(dates);
    reader.read(infos);
    reader.read(letterCounts);
    reader.read(texts);
    reader.read(textPlaces);
    reader.read(normals);
    reader.read(normalPlaces);
    reader.read(contentKeys);
    reader.read(frameKeys);
    reader.read(tagged);
    reader.read(taggedLetters);
    const auto isComplete = [this](const auto& column) { return column.size() == ids.size(); };
    if (!isComplete(dates) || !isComplete(infos) || !isComplete(textPlaces) || !isComplete(normalPlaces) ||
        !isComplete(letterCounts) || tagged.size() != taggedLetters.size() ||
        std::ranges::any_of(tagged, [this](Row row) { return row >= size(); }))
        failAsDamaged();
}

RowRange IndexPart::withLengths(std::size_t shortest, std::size_t longest) const
{
    const auto begin = std::ranges::lower_bound(normalPlaces, shortest, {}, lengthAt);
    const auto end = std::ranges::upper_bound(begin, normalPlaces.end(), longest, {}, lengthAt);
    return {static_cast<Row>(begin - normalPlaces.begin()), static_cast<Row>(end - normalPlaces.begin())};
}

std::vector<Row> IndexPart::find(std::span<const KeyRow> table, std::uint32_t key) const
{
    // Keys are spread evenly, so the place of one can be guessed closely: that touches less memory than
    // halving.
    const double spread = static_cast<double>(table.size()) / (std::uint64_t{1} << 32);
    std::size_t begin = static_cast<std::size_t>(key * spread), end = begin;
    for (std::size_t step = 16; begin > 0 && table[begin - 1].key >= key; step *= 2)
        begin -= std::min(begin, step);
    for (std::size_t step = 16; end < table.size() && table[end].key < key; step *= 2)
        end += std::min(table.size() - end, step);

    std::vector<Row> rows;
    const auto first = std::ranges::lower_bound(table.subspan(begin, end - begin), key, {}, &KeyRow::key);
    for (const KeyRow& entry : std::span(first, table.end())) {
        if (entry.key != key)
            break;
        if (entry.row < size())
            rows.push_back(entry.row);
    }
    return rows;
}

} // namespace mvtm
