#include "client/data/segmentation/line_label.h"

#include <algorithm>

/*!include:re2c "patterns.re2c" */

namespace {

constexpr std::size_t LongestBracketed = 6; // bytes between double-byte brackets

// 「 and 『 also quote a word of a sentence, which then goes on directly behind them.
bool isQuotation(std::string_view line) { return line.starts_with("\x81\x75") || line.starts_with("\x81\x77"); }

bool isFollowed(std::string_view line, std::size_t position)
{
    constexpr std::string_view blanks = " \t\r\n";
    const std::string_view rest = line.substr(position);
    return !rest.empty() && blanks.find(rest.front()) == blanks.npos && !rest.starts_with("\x81\x40");
}

} // namespace

LineLabel recogniseLineLabel(std::string_view line)
{
    line.remove_prefix(std::min(line.find_first_not_of(" \t\r\n"), line.size()));
    std::size_t at = 0, accepted = 0;
    const std::size_t limit = line.size();
    const auto peek = [&] { return at < limit ? static_cast<unsigned char>(line[at]) : 0; };
    /*!re2c
    Sign = [#%&*+\-];
    Number = Digit{1,3} | Letter Digit{0,3};
    Roman = [Xx]{0,3} ([Vv]? [Ii]{1,3} | [Ii] [VvXx] | [Vv]) | [Xx]{1,3}; // longer than other letters can be
    Open = [([{];
    Close = [)\]}];
    End = [.:]?;
    // The first byte of the double-byte punctuation stands in no bracketed label.
    Bracketed = [^\r\n\x81-\x9F\xE0-\xFC] | [\x82-\x9F\xE0-\xFC] Trail;

    // Numbers, references, times and rulers.
    WideDigit+ (("." | WideStop) WideDigit+)+      { return {}; }
    Sign* "&" "#"? [A-Za-z0-9().\-]{0,31} ";"      { return {}; }
    Digit{1,2} ":" Digit{2}                        { return {}; }
    Sign{4,}                                       { return {}; }

    (Number ".")+ Number? Blank                    { return {LineLabel::Ascii, at}; }
    Sign? Number Sign? ":"                         { return {LineLabel::Ascii, at}; }
    Open? (Digit{1,3} | Letter{1,3} | Roman | Digit{1,3} Letter) "."? Close End { return {LineLabel::Ascii, at}; }
    Sign{1,3}                                      { return {LineLabel::Ascii, at}; }
    Sign{1,2} Close End                            { return {LineLabel::Ascii, at}; }
    "[" Digit{4,} "]"                              { return {LineLabel::Ascii, at}; }

    WideAlnum+ (WideStop | WideColon | [.:])       { return {LineLabel::DoubleByte, at}; }
    // ・ 〇 ― － ◯ ─, and ＊ to ※
    "\x81" [\x45\x5A\x5C\x7C\xFC\x96-\xA6] | "\x84\x9F" { return {LineLabel::DoubleByte, at}; }
    "\x87" [\x40-\x5D] (WideStop | WideColon | [.:])?   { return {LineLabel::DoubleByte, at}; } // ① Ⅹ
    WideOpen Bracketed{1,6} WideClose {
        const bool isLabel = at - 4 <= LongestBracketed && !(isQuotation(line) && isFollowed(line, at));
        return isLabel ? LineLabel{LineLabel::DoubleByte, at} : LineLabel{};
    }
    Open Gap* Double Gap* Close                    { return {LineLabel::DoubleByte, at}; }
    WideAlnum{1,3} WideClose                       { return {LineLabel::DoubleByte, at}; }

    *                                              { return {}; }
    $                                              { return {}; }
    */
}

bool isMostlyLetters(std::string_view text)
{
    std::size_t letters = 0;
    for (const char c : text) {
        if (static_cast<unsigned char>(c) >= 0x80)
            return false;
        letters += (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    }
    return letters * 2 >= text.size() - letters;
}
