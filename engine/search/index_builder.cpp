/*
 * Collects entries as records in the order of add() and turns them into one block of aligned
 * columns in finish(). Texts, normal forms and word numbers wait in shared pools, and the records
 * hold their places there. finish() sorts the record numbers into rows and writes the columns
 * through a BlockWriter, which numbers them in the order of the writes. Languages that write
 * blanks store normal forms as word numbers, others as packed text.
 */
#include "engine/search/index_builder.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/search/search_listener.h"
#include "engine/search/text_keys.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"

#include <algorithm>
#include <cstring>
#include <functional>
#include <numeric>

namespace mvtm {

namespace {

// Puts the columns of a block one behind the other.
class BlockWriter
{
public:
    BlockWriter(std::size_t expectedSize, SearchListener& listener) : listener(listener)
    {
        block.reserve(expectedSize);
        // Room for the table of places, which finish() fills in when they are known.
        block.resize(sizeof places);
    }

    // A column of as many cells as `rows` has items, each computed from its item.
    template <typename Rows, typename CellOf> void write(const Rows& rows, CellOf cellOf)
    {
        using Cell = std::decay_t<decltype(cellOf(*rows.begin()))>;
        begin();
        block.resize(block.size() + rows.size() * sizeof(Cell));
        Cell* cell = reinterpret_cast<Cell*>(block.data() + places[column].offset);
        for (const auto& row : rows)
            *cell++ = cellOf(row);
        end();
    }

    // Two columns: the texts at these places of another pool, and their places in the new one.
    void writeTexts(std::vector<TextPlace> textPlaces, std::span<const std::byte> pool)
    {
        begin();
        // The places can be written only after the texts, since repackText() settles them as it
        // fills the block.
        for (TextPlace& place : textPlaces)
            place = repackText(place, pool, block, places[column].offset);
        end();
        write(textPlaces, std::identity{});
    }

    std::vector<std::byte> finish()
    {
        std::memcpy(block.data(), places, sizeof places);
        return std::move(block);
    }

private:
    void begin()
    {
        listener.mayEnd();
        // Rounds up to the next multiple: with an alignment of 64, size 130 would become 192.
        // Cells are written through typed pointers and need this.
        block.resize((block.size() + ColumnAlignment - 1) / ColumnAlignment * ColumnAlignment);
        places[column].offset = block.size();
    }
    void end()
    {
        places[column].size = block.size() - places[column].offset;
        ++column;
    }

    SearchListener& listener;
    ColumnPlace places[ColumnCount];
    std::size_t column = 0;
    std::vector<std::byte> block;
};

// The four columns of normal forms that are lists of words, behind that of normal forms as text.
void writeWords(BlockWriter& block, const WordNumbers& words,
                const std::vector<std::span<const WordNumber>>& rows, std::vector<TextPlace> normalPlaces)
{
    const std::vector<std::uint32_t> order = words.byFrequency();
    std::vector<WordNumber> newNumbers(order.size()), numbers;
    std::vector<std::byte> pool;
    std::vector<TextPlace> wordPlaces;
    for (WordNumber number = 0; number < order.size(); ++number) {
        // `order` lists old numbers by their new place: {2, 0, 1} makes old word 2 the new 0, old
        // 0 the new 1 and old 1 the new 2.
        newNumbers[order[number]] = number;
        wordPlaces.push_back(packText(words.word(order[number]), pool));
    }
    for (std::size_t row = 0; row < rows.size(); ++row) {
        // From here on the offset counts words in the new list, while the length still counts
        // characters.
        normalPlaces[row] = placeAt(numbers.size(), lengthAt(normalPlaces[row]));
        for (const WordNumber number : rows[row])
            numbers.push_back(newNumbers[number]);
    }
    // This empty column keeps the later ones at the same numbers in both kinds of languages:
    // either branch of finish() writes five columns.
    block.write(std::span<const std::byte>(), std::identity{});
    block.write(normalPlaces, std::identity{});
    block.write(numbers, std::identity{});
    block.writeTexts(std::move(wordPlaces), pool);
}

} // namespace

void IndexBuilder::add(const StoredText& entry)
{
    std::u16string_view plain = entry.text;
    std::u16string withoutTags;
    if (mayHoldTags(entry.text)) {
        // `plain` views withoutTags, which is therefore declared outside of this block and must
        // not change afterwards.
        plain = withoutTags = textWithoutTags(entry.text);
        // records.size() is the number that this entry gets below, so this must come before its
        // push_back.
        if (const PatternText pattern = parsePatternText(entry.text); !pattern.tags.empty())
            tagged.push_back({records.size(), LetterCounts(normalForm(
                                                  textWithMarks(entry.text, pattern.tags, u'\n'), false))});
    }
    const std::u16string normal = normalForm(plain, language->tokenizer().WritesBlanks());
    records.push_back({entry.id, entry.date, entry.info, packText(entry.text, texts), packNormalForm(normal),
                       LetterCounts(normal), contentKey(plain), frameKey(normal, *language)});
}

std::vector<std::int64_t> IndexBuilder::ids() const
{
    std::vector<std::int64_t> result;
    for (const Record& record : records)
        result.push_back(record.id);
    return result;
}

TextPlace IndexBuilder::packNormalForm(std::u16string_view normal)
{
    if (!language->tokenizer().WritesBlanks())
        return packText(normal, normals);
    const std::size_t first = wordNumbers.size();
    // For "the red car" the words begin at 0, 4 and 8, and begin = 12 ends the loop; the place
    // then says 11 characters, not 3 words.
    for (std::size_t begin = 0, end = 0; begin < normal.size(); begin = end + 1) {
        end = std::min(normal.find(u' ', begin), normal.size());
        wordNumbers.push_back(words.take(normal.substr(begin, end - begin)));
    }
    return placeAt(first, normal.size());
}

std::span<const WordNumber> IndexBuilder::wordsOf(std::size_t record) const
{
    // A place does not tell the number of words, so they end where the next record's begin. This
    // holds as long as records and wordNumbers grow together, in the same order.
    const std::size_t begin = offsetAt(records[record].normalForm);
    const std::size_t end =
        record + 1 < records.size() ? offsetAt(records[record + 1].normalForm) : wordNumbers.size();
    return std::span(wordNumbers).subspan(begin, end - begin);
}

std::vector<KeyRow> IndexBuilder::keyTable(const std::vector<Row>& order, std::uint32_t Record::*key) const
{
    std::vector<KeyRow> table;
    table.reserve(order.size());
    // `row` is the final row and order[row] the record it comes from. Rows whose key is NoFrame
    // are left out, so the table can be shorter.
    for (Row row = 0; row < order.size(); ++row)
        if (const std::uint32_t value = records[order[row]].*key; value != NoFrame)
            table.push_back({value, row});
    std::ranges::sort(table);
    return table;
}

std::vector<std::byte> IndexBuilder::finish(SearchListener& listener)
{
    std::vector<Row> order(records.size()); // of the records, row by row
    std::iota(order.begin(), order.end(), Row{0});
    // Rows of equal length lie together, which lets the fuzzy search ask for one length as a
    // range. Records with lengths 12, 5, 12 and ids 7, 9, 3 give the order 1, 2, 0 and rowOfRecord
    // 2, 0, 1.
    std::ranges::sort(order, {},
                      [this](Row i) { return std::pair(lengthAt(records[i].normalForm), records[i].id); });
    std::vector<Row> rowOfRecord(order.size());
    for (Row row = 0; row < order.size(); ++row)
        rowOfRecord[order[row]] = row;

    const auto places = [&](TextPlace Record::*text) {
        std::vector<TextPlace> result;
        for (const Row record : order)
            result.push_back(records[record].*text);
        return result;
    };
    BlockWriter block(texts.size() + normals.size() + wordNumbers.size() * sizeof(WordNumber) +
                          records.size() * (sizeof(Record) + 2),
                      listener);
    block.write(order, [this](Row record) { return records[record].id; });
    block.write(order, [this](Row record) { return records[record].date; });
    block.write(order, [this](Row record) { return static_cast<std::uint8_t>(records[record].info); });
    block.write(order, [this](Row record) { return records[record].letters; });
    block.writeTexts(places(&Record::text), texts);
    if (!language->tokenizer().WritesBlanks()) {
        block.writeTexts(places(&Record::normalForm), normals);
        for (int column = 0; column < 3; ++column)
            block.write(std::span<const std::byte>(), std::identity{});
    } else {
        std::vector<std::span<const WordNumber>> rows;
        for (const Row record : order)
            rows.push_back(wordsOf(record));
        writeWords(block, words, rows, places(&Record::normalForm));
    }
    block.write(keyTable(order, &Record::contentKey), std::identity{});
    block.write(keyTable(order, &Record::frameKey), std::identity{});
    // These two columns stay in the order of add(), and items at the same place in them belong
    // together; the record numbers must become rows.
    block.write(tagged, [&](const Tagged& entry) { return rowOfRecord[entry.record]; });
    block.write(tagged, [](const Tagged& entry) { return entry.letters; });
    return block.finish();
}

} // namespace mvtm
