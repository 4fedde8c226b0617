#include "engine/search/index_builder.h"

#include "engine/patterns/pattern_tags.h"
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
    explicit BlockWriter(std::size_t expectedSize)
    {
        block.reserve(expectedSize);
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
        block.resize((block.size() + ColumnAlignment - 1) / ColumnAlignment * ColumnAlignment);
        places[column].offset = block.size();
    }
    void end()
    {
        places[column].size = block.size() - places[column].offset;
        ++column;
    }

    ColumnPlace places[ColumnCount];
    std::size_t column = 0;
    std::vector<std::byte> block;
};

} // namespace

void IndexBuilder::add(const StoredText& entry)
{
    const bool writesBlanks = language.tokenizer().WritesBlanks();
    const std::u16string plain = textWithoutTags(entry.text);
    const std::u16string normal = normalForm(plain, writesBlanks);
    if (mayHoldTags(entry.text))
        if (const PatternText pattern = parsePatternText(entry.text); !pattern.tags.empty())
            tagged.push_back({records.size(), LetterCounts(normalForm(
                                                  textWithMarks(entry.text, pattern.tags, u'\n'), false))});
    records.push_back({entry.id, entry.date, entry.info, packText(entry.text, texts),
                       packText(normal, normals), LetterCounts(normal), contentKey(plain),
                       frameKey(normal, language)});
}

std::vector<KeyRow> IndexBuilder::keyTable(const std::vector<Row>& order, std::uint32_t Record::*key) const
{
    std::vector<KeyRow> table;
    table.reserve(order.size());
    for (Row row = 0; row < order.size(); ++row)
        if (const std::uint32_t value = records[order[row]].*key; value != NoFrame)
            table.push_back({value, row});
    std::ranges::sort(table);
    return table;
}

std::vector<std::byte> IndexBuilder::finish()
{
    std::vector<Row> order(records.size()); // of the records, row by row
    std::iota(order.begin(), order.end(), Row{0});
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
    BlockWriter block(texts.size() + normals.size() + records.size() * (sizeof(Record) + 2));
    block.write(order, [this](Row record) { return records[record].id; });
    block.write(order, [this](Row record) { return records[record].date; });
    block.write(order, [this](Row record) { return static_cast<std::uint8_t>(records[record].info); });
    block.write(order, [this](Row record) { return records[record].letters; });
    block.writeTexts(places(&Record::text), texts);
    block.writeTexts(places(&Record::normalForm), normals);
    block.write(keyTable(order, &Record::contentKey), std::identity{});
    block.write(keyTable(order, &Record::frameKey), std::identity{});
    block.write(tagged, [&](const Tagged& entry) { return rowOfRecord[entry.record]; });
    block.write(tagged, [](const Tagged& entry) { return entry.letters; });
    return block.finish();
}

} // namespace mvtm
