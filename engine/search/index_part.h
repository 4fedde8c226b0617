// The searchable form of many texts of one language: columns that lie in one block of bytes, the same in
// memory as in an index file. IndexBuilder makes such a block.
//
// Rows are ordered by the length of their normal form (see folding.h), so that texts of a similar length are
// one range. Each row has the entry's id, kind and date, its text as it is stored, its normal form, and the
// letters of that. Two tables lead from the key of a text to its rows (see text_keys.h).
#pragma once

#include "engine/search/letter_counts.h"
#include "engine/search/packed_text.h"

namespace mvtm {

using Row = std::uint32_t;
struct RowRange
{
    Row begin = 0, end = 0;
};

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
inline constexpr std::size_t ColumnCount = 12, ColumnAlignment = 64;

class IndexPart
{
public:
    // The block must stay in place as long as the part is used. Throws TMException(DataDamaged) when its
    // columns do not fit together; what single rows say is checked when they are read, so a damaged block
    // never leads outside.
    explicit IndexPart(std::span<const std::byte> block);

    std::span<const std::byte> block() const { return bytes; }
    Row size() const { return static_cast<Row>(ids.size()); }
    std::int64_t id(Row row) const { return ids[row]; }
    std::int64_t date(Row row) const { return dates[row]; }
    int info(Row row) const { return infos[row]; }
    PackedText text(Row row) const { return textAt(textPlaces[row], texts); } // with its pattern tags
    PackedText normalForm(Row row) const { return textAt(normalPlaces[row], normals); }
    const LetterCounts& letters(Row row) const { return letterCounts[row]; }

    // The rows whose normal form has a length of at least `shortest` and at most `longest`.
    RowRange withLengths(std::size_t shortest, std::size_t longest) const;

    std::vector<Row> withContent(std::uint32_t key) const { return find(contentKeys, key); }
    std::vector<Row> withFrame(std::uint32_t key) const { return find(frameKeys, key); }

    // The rows whose text holds pattern tags, and the letters that stand beside the tags of each.
    std::span<const Row> taggedRows() const { return tagged; }
    const LetterCounts& lettersBesideTags(std::size_t taggedIndex) const
    {
        return taggedLetters[taggedIndex];
    }

private:
    std::vector<Row> find(std::span<const KeyRow> table, std::uint32_t key) const;

    std::span<const std::byte> bytes;
    // In the order in which they lie in the block.
    std::span<const std::int64_t> ids, dates;
    std::span<const std::uint8_t> infos;
    std::span<const LetterCounts> letterCounts;
    std::span<const std::byte> texts;
    std::span<const TextPlace> textPlaces;
    std::span<const std::byte> normals;
    std::span<const TextPlace> normalPlaces;
    std::span<const KeyRow> contentKeys, frameKeys; // ordered by key
    std::span<const Row> tagged;
    std::span<const LetterCounts> taggedLetters;
};

} // namespace mvtm
