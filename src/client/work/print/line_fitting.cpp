/*
 * Finds how much of a CP932 text fits on one printed line. fitLine adds up character widths until
 * the line is full, then chooses between a cut right there and one before the current word. The
 * result holds the end of what is printed and the start of the next line; blanks and line breaks
 * between the two are skipped.
 */
#include "client/work/print/line_fitting.h"

#include "platform/text/cp932.h"

using platform::characterLength;

namespace {

// Double-byte characters are no part of a word, so a line may end before or after each of them.
bool isWordPart(std::string_view text, std::size_t place)
{
    constexpr std::string_view blanks = " \t\r\n";
    return place < text.size() && characterLength(text, place) == 1 &&
           blanks.find(text[place]) == std::string_view::npos;
}

FittedLine atBreak(std::string_view text, std::size_t end)
{
    return {end, end + (text.substr(end).starts_with("\r\n") ? 2 : 1)};
}

} // namespace

PaneFont PrintedLanguage::fontAt(std::string_view text, std::size_t place) const
{
    // In Japanese text the single-byte characters take the Japanese font too.
    return isJapanese || characterLength(text, place) == 2 ? PaneFont::Japanese : PaneFont::European;
}

double PrintedLanguage::widthAt(std::string_view text, std::size_t place) const
{
    const auto character = static_cast<unsigned char>(text[place]);
    if (characterLength(text, place) == 1)
        return measurer.width(fontAt(text, place), character);
    const auto trail = static_cast<unsigned char>(text[place + 1]);
    return measurer.width(PaneFont::Japanese, model::DoubleByte(character << 8 | trail));
}

FittedLine fitLine(std::string_view text, std::size_t start, double width, const PrintedLanguage& language)
{
    double used = 0, usedByWord = 0;
    std::size_t place = start, word = start; // where the current word begins
    for (; place < text.size(); place += characterLength(text, place)) {
        if (text[place] == '\r' || text[place] == '\n')
            return atBreak(text, place);
        const double own = language.widthAt(text, place);
        // The first character is taken even if it is too wide, so that each line moves forward.
        if (used + own >= width && place > start)
            break;
        used += own;
        usedByWord += own;
        if (!isWordPart(text, place)) {
            word = place + characterLength(text, place);
            usedByWord = 0;
        }
    }
    if (place == text.size())
        return {place, place};
    if (text[place] == ' ')
        return {place, place + 1};
    // A word moves to the next line only if it is narrower than a whole line; a longer one, or one
    // that began this line, is cut. With a width of 10 and characters of 1, "abcd efghijk" fills
    // up at i. The word measures 7, so the next line starts at 5, and the blank before it is
    // trimmed: {4, 5}.
    if (isWordPart(text, place) && word > start) {
        for (std::size_t rest = place; isWordPart(text, rest) && usedByWord < width; ++rest)
            usedByWord += language.widthAt(text, rest);
        if (usedByWord < width)
            place = word;
    }
    std::size_t end = place;
    while (end > start && text[end - 1] == ' ')
        --end;
    return {end, place};
}
