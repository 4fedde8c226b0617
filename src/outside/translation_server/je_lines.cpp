/*
 * Cuts a text into lines, each with the mark that stands before it and the range of its words in
 * the source. linesOf walks the source once: readMark takes a bullet or a number off the front of
 * a line, and the breaks that ended one line are carried into the mark of the next. An empty
 * source gives an empty list.
 */
#include "outside/translation_server/je_lines.h"

namespace translation::je {

namespace {

constexpr std::size_t ShortLine = 25; // a longer one may be the part of a sentence that fits on a page

bool isBlank(char16_t c)
{
    return c == u' ' || c == u'　' || c == u'\t';
}

bool isBreak(char16_t c)
{
    return c == u'\n' || c == u'\r';
}

// "1. " for １．and "2 " for ２　; "・" for a bullet. Moves `start` behind it.
Text readMark(const Text& source, std::size_t& start, std::size_t end)
{
    const auto at = [&](std::size_t i) { return i < end ? source[i] : u'\0'; };
    const auto digitAt = [&](std::size_t i) {
        const char16_t c = at(i) >= u'０' && at(i) <= u'９' ? static_cast<char16_t>(at(i) - 0xFEE0) : at(i);
        return c >= u'0' && c <= u'9' ? c : u'\0';
    };
    std::size_t next = start;
    Text mark;
    if (at(next) == u'・') {
        mark = at(next++);
    } else {
        constexpr std::size_t MostDigits = 3;
        bool hasStop = false;
        while (digitAt(next) && next < start + 3 * MostDigits) {
            for (; digitAt(next); ++next)
                mark += digitAt(next);
            hasStop = at(next) == u'.' || at(next) == u'．';
            if (hasStop)
                mark += u'.', ++next;
        }
        const bool isNumber = !mark.empty() && (hasStop || at(next) == u'　' ||
                                                (mark.find(u'.') != Text::npos && isBlank(at(next))));
        if (!isNumber || digitAt(next))
            return {};
        mark += u' ';
    }
    while (isBlank(at(next)))
        ++next;
    // A line that is nothing but a mark keeps it as text, since `start` has not moved.
    if (next >= end)
        return {};
    start = next;
    return mark;
}

} // namespace

std::vector<Line> linesOf(const Text& source)
{
    std::vector<Line> lines;
    Text mark;
    for (std::size_t start = 0; start < source.size();) {
        std::size_t end = start;
        // Once 25 characters have passed, no later break ends the line: the rest of the source
        // stays in one range.
        while (end < source.size() && !(isBreak(source[end]) && end - start < ShortLine))
            ++end;
        std::size_t next = end;
        while (next < source.size() && isBreak(source[next]))
            ++next;
        mark += readMark(source, start, end);
        lines.push_back({mark, {static_cast<int>(start), static_cast<int>(end - start)}});
        // Breaks behind the last line are not pushed.
        mark = source.substr(end, next - end);
        start = next;
    }
    return lines;
}

} // namespace translation::je
