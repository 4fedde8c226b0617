/*
 * Turns the results of a search into rows of display texts, then groups, merges and sorts those
 * rows. MakeGridRows passes each result through one RowMaker, numbers the rows that come out and
 * hands them to GroupGridRows. MergedRows reads the group numbers left there, so they must be up
 * to date before it is asked. SortGridRows moves whole rows and changes nothing in them, so group
 * numbers describe the old order until GroupGridRows runs again.
 */
#include "transmem/grid/rows/result_rows.h"

#include "platform/text/cp932.h"
#include "transmem/api/orlam_exports.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <map>

namespace {

// Of a memory that results came from; asked once for all its rows.
struct MemoryFacts
{
    bool isOpen = false, isSystem = false;
    std::u16string name;
    std::uint32_t colour = 0;
};

// Made for one call of MakeGridRows; the facts it keeps about a memory are not refreshed.
class RowMaker
{
public:
    RowMaker(mavo::TmLanguage source, mavo::TmLanguage translation) : source(source), translation(translation)
    {}

    std::optional<GridRow> make(const std::shared_ptr<mavo::TmResult>& result)
    {
        if (!result || result->GetEntryCount() == 0)
            return std::nullopt;
        // The reference stays good, because a std::map does not move its elements when others are
        // added.
        const MemoryFacts& memory = factsOf(*result);
        if (!memory.isOpen)
            return std::nullopt;
        const std::shared_ptr<mavo::TmEntry> entry = result->GetEntry(0);
        GridRow row{.result = result, .memoryColour = memory.colour};
        auto& texts = row.texts;
        texts[GridColumn::Source] = result->GetText(source);
        texts[GridColumn::SourceSegment] = segmentOf(*entry, source);
        texts[GridColumn::Translation] = result->GetText(translation);
        texts[GridColumn::TranslationSegment] = segmentOf(*entry, translation);
        texts[GridColumn::Memory] = memory.name;
        texts[GridColumn::Similarity] = similarityOf(result);
        texts[GridColumn::Date] = dateOf(*entry, memory);
        texts[GridColumn::Creator] = entry->GetCreatorName();
        texts[GridColumn::Document] = entry->GetDocumentName();
        texts[GridColumn::Comment] = entry->GetComment();
        // Whatever is not Human, TmTranslation::Automatic included, shows as M.
        texts[GridColumn::Kind] = entry->GetTranslationKind() == mavo::TmTranslation::Human ? u"H" : u"M";
        row.sourceMarks = MarksOfResult(result, source, TextSide::Source);
        row.translationMarks = MarksOfResult(result, translation, TextSide::Translation);
        return row;
    }

private:
    const MemoryFacts& factsOf(const mavo::TmResult& result)
    {
        // Puts in closed facts for a path not met before. They stay if no memory is found, so a
        // missing memory is looked for only once too.
        const auto [place, isNew] = memories.try_emplace(result.GetMemoryPath(0));
        MemoryFacts& facts = place->second;
        if (!isNew)
            return facts;
        if (const std::shared_ptr<mavo::TmMemory> memory = result.FindMemory(0)) {
            facts = {true, memory->GetPermission() == mavo::TmMemoryPermission::System, memory->GetName(),
                     memory->GetColor()};
        }
        return facts;
    }

    static std::u16string segmentOf(const mavo::TmEntry& entry, mavo::TmLanguage language)
    {
        return mavo::DisplayName(mavo::TmSegmentNames(), entry.GetSegmentType(language));
    }

    // What was found by words has no score.
    static std::u16string similarityOf(const std::shared_ptr<mavo::TmResult>& result)
    {
        if (mavo::ToHostTranType(result) == TmTranslationType::None)
            return u"-";
        // The cast drops a fraction: 99.7 would give 99%. Grouping compares this text, so 99.2 and
        // 99.7 would count as the same score.
        return platform::fromCp932(std::to_string(int(result->GetScore())) + "%");
    }

    static std::u16string dateOf(const mavo::TmEntry& entry, const MemoryFacts& memory)
    {
        const std::int64_t date = entry.GetDate();
        // A date of -1 counts as none; entries of system memories show none, whatever they hold.
        return memory.isSystem || date == -1 ? u"-" : platform::fromCp932(CTransMemApp::ConvertDate(date));
    }

    const mavo::TmLanguage source, translation;
    std::map<platform::Path, MemoryFacts> memories;
};

// Leaves the group numbers out, since GroupGridRows calls this while it is still writing them.
bool isOneGroup(const GridRow& left, const GridRow& right)
{
    constexpr int common[] = {GridColumn::Source, GridColumn::Similarity};
    return left.result->GetMemoryPath(0) == right.result->GetMemoryPath(0) &&
           std::ranges::all_of(common, [&](int column) {
               return left.texts[std::size_t(column)] == right.texts[std::size_t(column)];
           });
}

// Below every finite number, so empty texts and dashes come first in ascending order and do not
// turn a column of numbers into one of texts.
constexpr double NoNumber = -std::numeric_limits<double>::infinity();

// None for anything but a number, which may have commas between its digits and a percent sign.
std::optional<double> numberOf(const std::u16string& text)
{
    std::string digits = platform::toUtf8(text);
    std::erase(digits, ',');
    std::erase(digits, ' ');
    if (digits.empty() || digits == "-")
        return NoNumber;
    // 1,234% becomes 1234. A lone percent sign leaves nothing to read and gives none.
    if (digits.ends_with('%'))
        digits.pop_back();
    double number = 0;
    const char* const end = digits.data() + digits.size();
    const auto read = std::from_chars(digits.data(), end, number);
    // The whole text must be used up, so 12a is no number. std::from_chars also reads inf and nan,
    // and a nan would break the ordering that a sort needs.
    return read.ec == std::errc() && read.ptr == end && std::isfinite(number) ? std::optional(number)
                                                                              : std::nullopt;
}

} // namespace

GridRows MakeGridRows(const mavo::TmResults& results, mavo::TmLanguage source, mavo::TmLanguage translation)
{
    GridRows rows;
    RowMaker maker(source, translation);
    for (std::size_t i = 0; i < results.Count(); ++i) {
        if (std::optional<GridRow> row = maker.make(results.At(i))) {
            // Counted from the rows kept, so skipped results leave no gap.
            row->texts[GridColumn::Number] = platform::fromCp932(std::to_string(rows.size() + 1));
            rows.push_back(std::move(*row));
        }
    }
    GroupGridRows(rows);
    return rows;
}

void GroupGridRows(GridRows& rows)
{
    int group = 0;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // Compares with the row just above only: sources A, A, B, A of one memory and score get 1,
        // 1, 2, 3.
        if (i == 0 || !isOneGroup(rows[i - 1], rows[i]))
            ++group;
        rows[i].group = group;
        rows[i].texts[GridColumn::SourceNumber] = platform::fromCp932(std::to_string(group));
    }
}

RowRange MergedRows(const GridRows& rows, int row, int column)
{
    if (column == GridColumn::Number || column == GridColumn::Translation)
        return {row, row + 1};
    const GridRow& own = rows[std::size_t(row)];
    const auto isAlike = [&](int other) {
        const GridRow& neighbour = rows[std::size_t(other)];
        return neighbour.group == own.group &&
               neighbour.texts[std::size_t(column)] == own.texts[std::size_t(column)];
    };
    // Grows in both directions from the row, which must exist. With groups 1, 1, 1, 2 and equal
    // texts inside the group, row 1 ends with first 0 and last 3.
    RowRange merged{row, row + 1};
    while (merged.first > 0 && isAlike(merged.first - 1))
        --merged.first;
    while (merged.last < int(rows.size()) && isAlike(merged.last))
        ++merged.last;
    return merged;
}

void SortGridRows(GridRows& rows, int column, bool isDescending,
                  const std::function<bool(const std::u16string&, const std::u16string&)>& isLess)
{
    const auto textOf = [&](const GridRow& row) -> const std::u16string& {
        return row.texts[std::size_t(column)];
    };
    // One text that is no number makes the whole column sort as texts; mixing both comparisons
    // would give no consistent order.
    const bool areNumbers =
        std::ranges::all_of(rows, [&](const GridRow& row) { return numberOf(textOf(row)).has_value(); });
    // The grid writes dates so that they sort as texts.
    const auto isBefore = [&](const GridRow& left, const GridRow& right) {
        return areNumbers ? *numberOf(textOf(left)) < *numberOf(textOf(right))
                          : isLess(textOf(left), textOf(right));
    };
    std::ranges::stable_sort(rows, [&](const GridRow& left, const GridRow& right) {
        // Swapping the operands keeps equal rows in their old order; reversing an ascending result
        // would turn them round.
        return isDescending ? isBefore(right, left) : isBefore(left, right);
    });
}
