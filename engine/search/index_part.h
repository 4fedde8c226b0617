// The searchable form of many texts of one language: columns that lie in one block of bytes, the same in
// memory as in an index file. IndexBuilder makes such a block.
//
// Rows are ordered by the length of their normal form (see folding.h), so that texts of a similar length are
// one range. Each row has the entry's id, kind and date, its text as it is stored, its normal form, and the
// letters of that. Two tables lead from the key of a text to its rows (see text_keys.h).
//
// In languages that write blanks, normal forms are lists of words, and each different word is written once.
// What a search finds out about a word then holds for all texts with it.
#pragma once

#include "engine/search/checked_file.h"
#include "engine/search/letter_counts.h"
#include "engine/search/packed_text.h"

namespace mvtm {

using Row = std::uint32_t;
struct RowRange
{
    Row begin = 0, end = 0;
};
using WordNumber = std::uint32_t; // the most frequent words have the smallest

struct KeyRow
{
    std::uint32_t key;
    Row row;
    auto operator<=>(const KeyRow&) const = default;
};

// What the block begins with: where each column lies, in the order of its members in IndexPart.
struct ColumnPlace
{
    std::uint64_t offset, size; // in bytes; offsets are multiples of ColumnAlignment
};
inline constexpr std::size_t ColumnCount = 15, ColumnAlignment = 64;

// The cells of one column, which a file hands out when they are asked for.
template <typename Cell> class Column
{
public:
    Column() = default;
    Column(std::span<const Cell> cells, const CheckedFile* file) : cells(cells), file(file) {}

    std::size_t size() const { return cells.size(); }
    const Cell& operator[](std::size_t index) const { return between(index, index + 1)[0]; }
    std::span<const Cell> between(std::size_t begin, std::size_t end) const
    {
        const std::span<const Cell> some = cells.subspan(begin, end - begin);
        if (file)
            file->need(some.data(), some.size_bytes());
        return some;
    }
    std::span<const Cell> all() const { return between(0, size()); }

    PackedText textAt(TextPlace place) const requires std::same_as<Cell, std::byte>
    {
        const PackedText text = mvtm::textAt(place, cells);
        if (file)
            file->need(text.bytes().data(), text.bytes().size());
        return text;
    }

private:
    std::span<const Cell> cells;
    const CheckedFile* file = nullptr;
};

class IndexPart
{
public:
    // The block must stay in place as long as the part is used; so must the file in whose content it lies, if
    // there is one. Every operation throws DamagedIndex when the file no longer has what was written. What
    // single rows say is checked when they are read, so no block leads outside.
    explicit IndexPart(std::span<const std::byte> block, const CheckedFile* file = nullptr);

    std::span<const std::byte> block() const { return bytes.all(); }
    Row size() const { return static_cast<Row>(ids.size()); }
    std::int64_t id(Row row) const { return ids[row]; }
    std::int64_t date(Row row) const { return dateCells[row]; }
    std::span<const std::int64_t> dates(RowRange rows) const
    {
        return dateCells.between(rows.begin, rows.end);
    }
    int info(Row row) const { return infos[row]; }
    PackedText text(Row row) const { return texts.textAt(textPlaces[row]); } // with its pattern tags

    // The rows whose normal form has a length of at least `shortest` and at most `longest`.
    RowRange withLengths(std::size_t shortest, std::size_t longest) const;
    std::size_t longest() const { return size() == 0 ? 0 : lengthAt(normalPlaces[size() - 1]); }
    std::span<const LetterCounts> letters(RowRange rows) const
    {
        return letterCounts.between(rows.begin, rows.end);
    }

    // Normal forms in languages without blanks,
    PackedText normalForm(Row row) const { return normals.textAt(normalPlaces[row]); }
    // and in those with blanks. A number can be too large in a block from elsewhere.
    std::span<const WordNumber> words(Row row) const { return NeighbouringWords(*this, {row, row + 1})[row]; }
    std::size_t wordCount() const { return wordPlaces.size(); }
    PackedText word(WordNumber number) const { return wordTexts.textAt(wordPlaces[number]); }
    std::u16string joinedWords(Row row) const;

    std::vector<Row> withContent(std::uint32_t key) const { return find(contentKeys, key); }
    std::vector<Row> withFrame(std::uint32_t key) const { return find(frameKeys, key); }

    // The rows whose text holds pattern tags, and the letters that stand beside the tags of each.
    std::span<const Row> taggedRows() const { return tagged.all(); }
    const LetterCounts& lettersBesideTags(std::size_t taggedIndex) const
    {
        return taggedLetters[taggedIndex];
    }

    // The words of many rows at once.
    class NeighbouringWords
    {
    public:
        NeighbouringWords(const IndexPart& part, RowRange rows);
        std::span<const WordNumber> operator[](Row row) const
        {
            const std::size_t begin = offsetAt(places[row - first]) - offset, end = endOf(row);
            return begin <= end && end <= numbers.size() ? numbers.subspan(begin, end - begin)
                                                         : std::span<const WordNumber>();
        }
        // One text behind the other, and where each ends.
        std::span<const WordNumber> all() const { return numbers; }
        std::size_t endOf(Row row) const
        {
            return row - first + 1 < places.size() ? offsetAt(places[row - first + 1]) - offset
                                                   : numbers.size();
        }

    private:
        const Row first;
        std::span<const TextPlace> places;
        std::size_t offset = 0;
        std::span<const WordNumber> numbers;
    };

private:
    std::vector<Row> find(const Column<KeyRow>& table, std::uint32_t key) const;

    Column<std::byte> bytes;
    // In the order in which they lie in the block.
    Column<std::int64_t> ids, dateCells;
    Column<std::uint8_t> infos;
    Column<LetterCounts> letterCounts;
    Column<std::byte> texts;
    Column<TextPlace> textPlaces;
    Column<std::byte> normals;
    Column<TextPlace> normalPlaces; // in `normals`, or of the first word in `wordNumbers`
    Column<WordNumber> wordNumbers; // row by row
    Column<std::byte> wordTexts;
    Column<TextPlace> wordPlaces;
    Column<KeyRow> contentKeys, frameKeys; // ordered by key
    Column<Row> tagged;
    Column<LetterCounts> taggedLetters;
};

} // namespace mvtm
