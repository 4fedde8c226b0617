/*
 * Breaks an explanation into lines for a fixed-width display, counting width in bytes, which
 * matches the columns because a double-byte character is two columns wide. Consecutive lines with
 * tabs are gathered and laid out together once a line without a tab or the end of the text
 * follows, as the column widths depend on all rows. Other lines go to wrap(); table rows are not
 * wrapped.
 */
#include "client/tool/check/explanation_lines.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <numeric>

namespace {

using Lines = std::vector<std::string>;

constexpr std::u16string_view neverFirst = u"!).:;?]}"
                                           u"、。，．：；？！゛゜ヽヾゝゞ々ー―‐’”）〕］｝〉》」』】°′″℃％ぁぃ"
                                           u"ぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
constexpr std::u16string_view neverLast = u"#$(@[{‘“（〔［｛〈《「『【￥＄￠￡＃＠§〒";

Lines split(std::string_view text, std::string_view separators)
{
    Lines parts;
    for (std::size_t start = 0;;) {
        const std::size_t end = text.find_first_of(separators, start);
        // At the last part `end` is npos, and substr() cuts the huge length down to the rest.
        // Empty text gives one empty part, so a table row is never without a cell.
        parts.emplace_back(text.substr(start, end - start));
        if (end == text.npos)
            return parts;
        start = end + 1;
    }
}

bool isOneOf(std::u16string_view characters, std::string_view character)
{
    const std::u16string wide = platform::fromCp932(character);
    return !wide.empty() && characters.find(wide[0]) != characters.npos;
}

// Where its characters begin, and its end.
std::vector<std::size_t> edgesOf(std::string_view line)
{
    std::vector<std::size_t> edges = {0};
    while (edges.back() < line.size())
        edges.push_back(
            std::min(line.size(), edges.back() + (platform::isLeadByte(line[edges.back()]) ? 2 : 1)));
    return edges;
}

std::size_t japaneseBreak(std::string_view line, std::size_t width)
{
    const std::vector<std::size_t> edges = edgesOf(line);
    // The last edge not beyond `width`: with edges 0, 2, 3, 5 and width 4 it is index 2, offset 3.
    // The line must be longer than `width`, so that character(last) exists.
    const auto last = std::size_t(std::ranges::upper_bound(edges, width) - edges.begin()) - 1;
    const auto character = [&](std::size_t i) { return line.substr(edges[i], edges[i + 1] - edges[i]); };
    std::size_t at = last;
    // If moving back reaches the first character, the rules are given up and the line breaks at
    // `last`.
    while (at > 1 && (isOneOf(neverFirst, character(at)) || isOneOf(neverLast, character(at - 1))))
        --at;
    return edges[at > 1 ? at : last];
}

void wrap(std::string_view line, std::size_t width, Lines& lines)
{
    const bool isJapanese = std::ranges::any_of(line, platform::isLeadByte);
    while (line.size() > width) {
        // rfind() may find the blank at `width` itself, so "hello world" at width 5 breaks into
        // "hello" and "world". Breaking at a blank at 0 would give an empty line.
        const std::size_t blank = line.rfind(' ', width);
        const std::size_t end = isJapanese                         ? japaneseBreak(line, width)
                                : blank == line.npos || blank == 0 ? width
                                                                   : blank;
        lines.emplace_back(line.substr(0, end));
        line.remove_prefix(std::min(line.size(), line.find_first_not_of(' ', end)));
    }
    lines.emplace_back(line);
}

// Narrow columns become as wide as the average.
std::vector<std::size_t> columnWidths(const std::vector<Lines>& rows)
{
    std::vector<std::size_t> widths;
    for (const Lines& row : rows) {
        widths.resize(std::max(widths.size(), row.size()));
        for (std::size_t i = 0; i < row.size(); ++i)
            widths[i] = std::max(widths[i], row[i].size());
    }
    const std::size_t average = std::accumulate(widths.begin(), widths.end(), std::size_t(0)) / widths.size();
    // Widths 2, 10 and 6 average 6 and become 6, 10 and 6.
    for (std::size_t& width : widths)
        width = std::max(width, average);
    return widths;
}

void addTable(const std::vector<Lines>& rows, Lines& lines)
{
    const std::vector<std::size_t> widths = columnWidths(rows);
    for (const Lines& row : rows) {
        std::string line;
        for (std::size_t i = 0; i + 1 < row.size(); ++i)
            line += row[i] + std::string(widths[i] + 2 - row[i].size(), ' ');
        lines.push_back(line + row.back());
    }
}

} // namespace

std::vector<std::string> DuckWrapExplanation(std::string_view text, std::size_t width)
{
    Lines lines;
    std::vector<Lines> table;
    const auto endTable = [&] {
        if (!table.empty())
            addTable(table, lines);
        table.clear();
    };
    for (const std::string& line : split(text, "\r\1")) {
        if (line.find('\t') != line.npos) {
            table.push_back(split(line, "\t"));
            continue;
        }
        endTable();
        wrap(line, width, lines);
    }
    endTable();
    return lines;
}
