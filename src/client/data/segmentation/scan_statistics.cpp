/*
 * Keeps two sets of counts, one for the segment and one for the line, and judges from them whether
 * a line looks like a heading, a row of symbols or a short line. add() feeds both sets, while
 * resetSegment() and newLine() clear one each, so a caller has to call each at its own boundary.
 * The average line lengths outlast both.
 */
#include "client/data/segmentation/scan_statistics.h"

#include <algorithm>

namespace {

constexpr std::size_t JudgedLetters = 16; // of a word
constexpr std::size_t LongLowerCase = 6, LongToken = 4;
constexpr std::size_t TabWidth = 8;

bool isUpper(char c)
{
    return c >= 'A' && c <= 'Z';
}
bool isLower(char c)
{
    return c >= 'a' && c <= 'z';
}

} // namespace

// The word must not be empty, since its first letter is read. Long or short goes by the lower-case
// letters among the first 16 characters, not by the size: "window" has six and is long, "e-mail"
// has five and is short.
void ScanStatistics::Counts::addWord(std::string_view word)
{
    std::size_t small = 0;
    for (char c : word.substr(0, JudgedLetters)) {
        upper += isUpper(c);
        small += isLower(c);
        other += !isUpper(c) && !isLower(c);
    }
    lower += small;
    if (word.size() == 1)
        ++oneLetter;
    else if (isUpper(word.front()))
        ++capitalised;
    else
        ++(small < LongLowerCase ? shortLower : longLower);
}

void ScanStatistics::Counts::add(unsigned flags, std::string_view token)
{
    if (!(flags & Token::Blank)) {
        characters += token.size();
        ++tokens;
    }
    if (flags & Token::Word)
        addWord(token);
    else if (flags & Token::Number)
        digits += token.size(), ++numbers;
    else if (flags & Token::WideText)
        wide += token.size(), ++wideTokens;
    else if (flags & Token::Symbol)
        other += token.size(), ++symbols;
    longTokens += token.size() >= LongToken;
    if (flags & (Token::LineStart | Token::Blank))
        blanks += token.size();
}

void ScanStatistics::add(unsigned flags, std::string_view token)
{
    if (token.empty())
        return;
    segment.add(flags, token);
    line.add(flags, token);
    if (!(flags & (Token::LineStart | Token::Blank)))
        lineLength += token.size();
    // Label contains the LineStart bit, so both bits must match; a test for non-zero would count
    // every line-start token as a label.
    labels += (flags & Token::Label) == Token::Label;
}

// Also clears endedOnThisLine, so a caller that wants it set for the rest of the line must set it
// after this call.
void ScanStatistics::resetSegment()
{
    segment = {};
    labels = 0;
    lowerCaseStart = false;
    endedOnThisLine = false;
}

void ScanStatistics::newLine()
{
    line = {};
    lineLength = 0;
}

bool ScanStatistics::setIndentation(std::string_view blanks)
{
    const std::size_t before = indentation;
    indentation = 0;
    for (char c : blanks) // an ideographic space has two bytes and two columns
        indentation += c == '\t' ? TabWidth : 1;
    return before < indentation;
}

// More signs than words, and hardly a letter: rulers, tables, text of the other language.
bool ScanStatistics::isSymbolLine() const
{
    const std::size_t signs = segment.symbols + segment.wideTokens;
    if (signs == 0 || segment.words() == 0)
        return signs != 0;
    const double readable = static_cast<double>(segment.upper + segment.lower + segment.digits);
    const double all =
        static_cast<double>(segment.other + segment.digits) + static_cast<double>(segment.wide) / 2;
    // Ten one-byte symbols and "ab" pass: 10 signs against 1 word, and 2 letters are below 0.3 *
    // 10. With "abcd" they fail.
    return signs > segment.words() && readable < 0.3 * all;
}

bool ScanStatistics::isHeading() const
{
    if (endedOnThisLine || lowerCaseStart)
        return false;
    if (line.upper * 100 > line.characters * 95)
        return true;
    const std::size_t capitals = line.capitalised;
    if (capitals <= 1)
        return capitals == 1 && line.words() == 1;
    // "Using the Print Menu" passes: 3 capitalised words, no long lower-case word, 3 long tokens
    // (6 <= 9) and 4 tokens (4 <= 6).
    return line.numbers < capitals && line.longLower < 2 &&
           line.longTokens * 2 <= (capitals + line.numbers) * 3 && line.tokens <= capitals * 2;
}

bool ScanStatistics::isShortLine() const
{
    const double usual = normalLines.value(), length = static_cast<double>(lineLength);
    if (length < usual / 2 || length < shortLines.value() + 6)
        return true;
    // With a usual length of 70, a line of 50 behind 9 blanks is short, as 50 + 18 < 70.
    return line.blanks >= 8 && length + 2 * static_cast<double>(line.blanks) < usual; // a centred line
}

bool ScanStatistics::isVeryShortLine() const
{
    return static_cast<double>(lineLength) < normalLines.value() / 3;
}
