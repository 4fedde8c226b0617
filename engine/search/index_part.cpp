/*
 * Lays typed columns over one block of bytes without copying the cells, and answers the questions
 * that need more than a single lookup. The constructor lets ColumnReader point each column at its
 * cells and then checks that the numbers of rows agree. The other methods rely on the order inside
 * the columns: lengths and keys are found by searching, the words of a row by where the next row
 * begins. What one row or key entry says is checked only where it is used.
 */
#include "engine/search/index_part.h"

#include <algorithm>
#include <cstring>
#include <ranges>

namespace mvtm {

namespace {

// Hands out the columns of a block in their order.
class ColumnReader
{
public:
    ColumnReader(const Column<std::byte>& block, const CheckedFile* file) : block(block), file(file)
    {
        // Without this test a block shorter than the table of places would be read beyond its end.
        if (block.size() < sizeof places)
            fail();
        std::memcpy(places, block.between(0, sizeof places).data(), sizeof places);
    }

    template <typename Cell> void read(Column<Cell>& column, const std::byte* blockStart)
    {
        const ColumnPlace& place = places[next++];
        // The offset is tested before it is subtracted, so the difference cannot wrap around. In a
        // block of 1000 bytes, a column at 960 with 64 bytes fails, since only 40 are left.
        if (place.offset % ColumnAlignment != 0 || place.offset > block.size() ||
            place.size > block.size() - place.offset || place.size % sizeof(Cell) != 0)
            fail();
        const auto* cells = reinterpret_cast<const Cell*>(blockStart + place.offset);
        column = Column<Cell>({cells, place.size / sizeof(Cell)}, file);
    }

    [[noreturn]] static void fail() { throw DamagedIndex("the columns of an index do not fit together"); }

private:
    const Column<std::byte>& block;
    const CheckedFile* const file;
    ColumnPlace places[ColumnCount];
    std::size_t next = 0;
};

} // namespace

IndexPart::IndexPart(std::span<const std::byte> block, const CheckedFile* file) : bytes(block, file)
{
    ColumnReader reader(bytes, file);
    const auto read = [&](auto&... columns) { (reader.read(columns, block.data()), ...); };
    // The columns are read from left to right and each takes the next place, so this list must
    // keep the order of the block.
    read(ids, dateCells, infos, letterCounts, texts, textPlaces, normals, normalPlaces, wordNumbers,
         wordTexts, wordPlaces, contentKeys, frameKeys, tagged, taggedLetters);
    const auto isComplete = [this](const auto&... columns) {
        return ((columns.size() == ids.size()) && ...);
    };
    // Tagged rows are checked here once, so that they can be used as row numbers later. Rows in
    // the key tables are checked in find().
    if (!isComplete(dateCells, infos, letterCounts, textPlaces, normalPlaces) ||
        tagged.size() != taggedLetters.size() ||
        std::ranges::any_of(tagged.all(), [this](Row row) { return row >= size(); }))
        ColumnReader::fail();
}

RowRange IndexPart::withLengths(std::size_t shortest, std::size_t longest) const
{
    const auto rowsUpTo = [this](Row first, auto isBefore) {
        const auto rows = std::views::iota(first, size());
        return first + static_cast<Row>(std::ranges::partition_point(rows, isBefore) - rows.begin());
    };
    // Both ends are found by halving, which needs the rows ordered by length. For the lengths 2,
    // 3, 3, 5 and the limits 3 and 4 the result is rows 1 to 3, the end not included.
    const Row begin = rowsUpTo(0, [&](Row row) { return lengthAt(normalPlaces[row]) < shortest; });
    return {begin, rowsUpTo(begin, [&](Row row) { return lengthAt(normalPlaces[row]) <= longest; })};
}

IndexPart::NeighbouringWords::NeighbouringWords(const IndexPart& part, RowRange rows) : first(rows.begin)
{
    if (rows.begin >= rows.end)
        return;
    places = part.normalPlaces.between(rows.begin, rows.end);
    offset = offsetAt(places[0]);
    // A row does not store where its words end: that is where the next row's begin, or the end of
    // the column for the last row.
    const std::size_t end =
        rows.end < part.size() ? offsetAt(part.normalPlaces[rows.end]) : part.wordNumbers.size();
    // When the offsets do not fit, `numbers` stays empty, and each row then seems to have no
    // words.
    if (offset <= end && end <= part.wordNumbers.size())
        numbers = part.wordNumbers.between(offset, end);
}

std::u16string IndexPart::joinedWords(Row row) const
{
    std::u16string text;
    for (const WordNumber number : words(row)) {
        if (!text.empty())
            text += u' ';
        if (number < wordCount())
            text += word(number).unpacked();
    }
    return text;
}

std::vector<Row> IndexPart::find(const Column<KeyRow>& table, std::uint32_t key) const
{
    // Keys are spread evenly, so the place of one can be guessed closely: that touches less memory than
    // halving.
    const double spread = static_cast<double>(table.size()) / (std::uint64_t{1} << 32);
    // With 1000 entries, the key 0x80000000 is guessed at 500. From there both ends move outwards
    // in growing steps until the first entry with the key must lie between them or at `end`.
    std::size_t begin = static_cast<std::size_t>(key * spread), end = begin;
    for (std::size_t step = 16; begin > 0 && table[begin - 1].key >= key; step *= 2)
        begin -= std::min(begin, step);
    for (std::size_t step = 16; end < table.size() && table[end].key < key; step *= 2)
        end += std::min(table.size() - end, step);

    std::vector<Row> rows;
    const auto near = table.between(begin, end);
    // Entries with the same key can go on behind `end`, so the loop runs on in the whole table.
    for (std::size_t i = begin + (std::ranges::lower_bound(near, key, {}, &KeyRow::key) - near.begin());
         i < table.size() && table[i].key == key; ++i)
        if (table[i].row < size())
            rows.push_back(table[i].row);
    return rows;
}

} // namespace mvtm
