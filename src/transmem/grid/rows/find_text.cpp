/*
 * Looks for the wanted words row by row, replaces the marks of the first row that has them, and
 * remembers where to go on.
 */
#include "transmem/grid/rows/find_text.h"

#include "platform/text/cp932.h"
#include "transmem/text/pattern_analyzer.h"
#include "transmem/text/position_maps.h"

static bool findIn(GridRow& row, TextSide side)
{
    // The search works on bytes of code page 932, the marks on UTF-16 units. In "あb" the b is byte
    // 2 but unit 1, so its mark is {1, 1}.
    const std::string text = platform::toCp932(row.texts[std::size_t(ColumnOf(side))]).text;
    const TmFindOptions& wanted = GridFinder::options;
    const mavo::PosLenA2W characters(text);
    GridMarks found;
    for (const mavo::ByteRange& bytes :
         mavo::PatternAnalyzer::FindKeywords(text, wanted.text, wanted.matchCase, wanted.wholeWord)) {
        const int start = characters.Position(bytes.first);
        found.push_back({start, characters.Position(bytes.last) + 1 - start, mavo::Highlight::Found});
    }
    if (found.empty())
        return false;
    (side == TextSide::Source ? row.sourceMarks : row.translationMarks) = std::move(found);
    return true;
}

void GridFinder::Begin(int firstRow)
{
    row = firstRow;
    isAtEnd = false;
}

GridFinder::Outcome GridFinder::FindNext(GridRows& rows, TextSide side)
{
    std::u16string_view status;
    if (std::exchange(isAtEnd, false)) {
        status = u"最初に戻って検索します";
        row = 0;
    }
    const int column = ColumnOf(side);
    // A merged cell is examined once, by the first row of its range. When the place already lies
    // behind the rows, the loop does not run, and the search after this one starts over.
    for (bool isFirst = true; row < int(rows.size()); isFirst = false) {
        const auto [examined, next] = MergedRows(rows, row, column);
        row = next;
        if (findIn(rows[std::size_t(examined)], side)) {
            isAtEnd = row >= int(rows.size());
            return {examined, isFirst ? std::u16string_view(u"見つかりました") : status};
        }
    }
    isAtEnd = true;
    return {-1, u"見つかりません"};
}
