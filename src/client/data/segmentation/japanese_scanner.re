#include "client/data/segmentation/japanese_scanner.h"

#include "client/data/segmentation/line_label.h"
#include "platform/text/cp932.h"

#include <algorithm>

/*!include:re2c "patterns.re2c" */
/*!re2c
// ー, hiragana, katakana and Greek, Cyrillic, kanji
JapaneseText = "\x81\x5B" | "\x82" [\x9F-\xF1] | "\x83" Trail | "\x84" [\x40-\x7E\x80-\x91]
             | "\x88" [\x9F-\xFC] | [\x89-\x9F\xE0-\xEA] Trail;
WideStopMark = "\x81" [\x42\x44\x46-\x49\x62]; // 。．：；？！｜
WideBullet = "\x81" [\x45\x96-\xA6];           // ・, ＊ to ※
WideTime = WideDigit+ (":" | WideColon) WideDigit+ ((":" | WideColon) WideDigit+)?;
*/

using LastKind = ScanStatistics::LastKind;

namespace {

// Whole sentences often stand on lines of their own without a full stop.
bool endsPolitely(std::string_view text)
{
    constexpr std::string_view endings[] = {
        "\x82\xC5\x82\xB7",                 // です
        "\x82\xDC\x82\xB7",                 // ます
        "\x82\xB5\x82\xBD",                 // した
        "\x82\xDC\x82\xB9\x82\xF1",         // ません
        "\x82\xBE\x82\xB3\x82\xA2"};        // ださい
    return std::ranges::any_of(endings, [&](std::string_view ending) { return text.ends_with(ending); });
}

} // namespace

SentenceScanner::Flags JapaneseScanner::scan()
{
    if (mode == Mode::NewLine && isLineStart())
        return lineStart();
    if (mode == Mode::FirstWord)
        return firstWord();
    mode = Mode::Body;
    return body();
}

SentenceScanner::Flags JapaneseScanner::lineStart()
{
    if (isTabbedLine() && !stats.isEmpty()) // a row of a table; what it holds is looked at next
        return Token::End | endSegment(stats.last);
    if (isAsciiLine()) {
        mode = Mode::Body;
        return Token::End | endSegment(LastKind::LineBreak);
    }
    mode = Mode::FirstWord;
    /*!re2c
    Gap* Newline+ { return blankLines(); }
    Gap+          { return indentation(); }
    *             { at = start; stats.setIndentation({}); return firstWord(); }
    $             { return endOfText(); }
    */
}

bool JapaneseScanner::isAsciiLine() const
{
    const std::string_view line = restOfLine();
    return line.find_first_not_of(' ') != line.npos &&
           std::all_of(line.begin(), line.end(), [](unsigned char c) { return c >= ' ' && c <= 0x7F; });
}

unsigned JapaneseScanner::blankLines()
{
    mode = Mode::NewLine;
    const unsigned flags = Token::LineBreak | (stats.isEmpty() ? 0u : Token::End | endSegment(stats.last));
    stats.newLine();
    return flags;
}

unsigned JapaneseScanner::indentation()
{
    unsigned flags = Token::LineStart | Token::Blank;
    if (stats.setIndentation(taken()) && !options.markup && !stats.hasLabels() && !stats.isEmpty())
        flags |= Token::End | endSegment(LastKind::Indentation);
    stats.last = LastKind::Indentation;
    return keep(flags);
}

SentenceScanner::Flags JapaneseScanner::firstWord()
{
    mode = Mode::Body;
    /*!re2c
    // A number or letter alone on its line.
    Alnum Digit* Gap* Newline {
        at = start;
        while (peek() < 0x80 && peek() > ' ')
            ++at;
        const unsigned flags = Token::Word | Token::End | endSegment(LastKind::LineBreak);
        stats.add(Token::Word, taken());
        return flags;
    }
    Clock | WideTime { return back(); }
    *                { at = start; return lineLabel(); }
    $                { return endOfText(); }
    */
}

SentenceScanner::Flags JapaneseScanner::lineLabel()
{
    const LineLabel label = recogniseLineLabel(restOfLine());
    if (label.kind == LineLabel::None)
        return back();
    endSegment(LastKind::LineBreak);
    at = start + label.length;
    stats.setIndentation(taken());
    return keep(Token::Label | (isMostlyLetters(taken()) ? Token::NotTranslated : 0u));
}

// Longest match; of two equal ones the upper. "/" stands before what is looked at but not taken.
SentenceScanner::Flags JapaneseScanner::body()
{
    /*!re2c
    Stop = [.!)?\]:;|];
    Closing = [!"')?\]];

    Newline+                            { return lineBreak(); }
    " " | WideBlank                     { return Token::Blank; }
    "\t"+ | " "{4,} | WideBlank{2,}     { return wideGap(); }

    // Words and numbers, with the punctuation that belongs to them.
    Reference                           { return takeReference(); }
    "<"                                 { return options.markup ? markup() : keep(Token::Symbol); }
    NumberedCode | CountedAbbreviation | "Inc." | "Ltd." { return keep(Token::Word); }
    "\\_" Stop+                         { return keep(Token::Word); }
    "\\_" WideStopMark ([)\]}] | WideClose)? { return keep(Token::Word); }
    ["'] [A-Za-z0-9!,\-./:?]+ / ["']    { return keep(Token::Word); }
    [([{] [A-Za-z0-9!,\-./:?]+ / [)\]}] { return keep(Token::Word); }
    WideStop WideDigit+                 { return keep(Token::WideText); } // ．５
    Amount ([ %] | "\x81\x93" | WideBlank)? ([:;] | "\x81" [\x46\x47]) { return keep(Token::Word); }
    Address                             { return keep(Token::Symbol); }
    Hyphenated                          { return keepOverLines(Token::Word); }
    Letter+ ("'" Letter)?               { return keep(Token::Word); }
    [+\-$\\]? Amount | Clock            { return keep(Token::Word); }
    WideAlnum+ (WideStop WideAlnum+)* | JapaneseText+ | WideTime { return keep(Token::WideText); }
    "\x81" [\x41\x43\x45\x4A-\x5A\x5C-\x61\x63-\x7E\x80-\xAC] { return keep(Token::WideText); }

    // Punctuation that does not end the sentence.
    "." / [^ \t\r\n<]                   { return keep(Token::Symbol); }
    ". " / Lower                        { return keep(Token::Symbol); }
    ":" / "//"                          { return keep(Token::Symbol); } // an address broken at a line's end
    Closing " "? / [^ \t\r\n!\-"').<?\]] { return keep(Token::Symbol); }
    "\x81\x42\x81\x6A" / JapaneseText   { return keep(Token::Symbol); } // 。）
    ("..." | Closing) Wrap / Lower      { return keepOverLines(Token::Symbol); }
    (Stop | ["'}])+ Wrap? / ","         { return keepOverLines(Token::Symbol); }
    ([#%&*+\-]+ | WideBullet) Gap* / Newline { return bulletsAtLineEnd(); }

    // Punctuation that does.
    [)\]]                               { return keep(Token::Symbol); }
    Stop+                               { return sentenceEnd(); }
    WideStopMark+ ([)\]}] | WideClose)? ("[" Digit{1,3} "]")* { return sentenceEnd(); } // with marks of notes
    WideStopMark+ "\x81\x76" / (JapaneseText | "\x81\x41") { // 。」と: the quotation is part of what follows
        at -= 2;
        return sentenceEnd();
    }

    // Marks that the translator set.
    "\\|" {
        if (options.markup)
            return keep(Token::Symbol);
        return Token::Blank | Token::End | endSegment(LastKind::SentenceEnd);
    }
    "\\" [[{]                           { if (!options.markup) takeProtected(); return keep(Token::Symbol); }
    "\\" Punctuation                    { return keep(Token::Symbol); }

    Double                              { return keep(Token::Symbol); }
    *                                   { return keep(Token::Symbol); }
    $                                   { return endOfText(); }
    */
}

// Signs at the end of a list item's line may be the next item's bullet.
SentenceScanner::Flags JapaneseScanner::bulletsAtLineEnd()
{
    if (!stats.hasLabels())
        return keep(Token::Symbol);
    at = start;
    mode = Mode::FirstWord;
    return Token::End | endSegment(LastKind::LineBreak);
}

unsigned JapaneseScanner::lineBreak()
{
    if (isFlowing())
        return takeBlanks();
    mode = Mode::NewLine;
    unsigned flags = Token::LineBreak;
    bool ends = options.lineMode || countLines(taken()) > 1 || isForeign();
    if (!isForeign()) {
        const bool isShort = stats.beganLine() ? stats.isShortLine() : stats.isVeryShortLine();
        if (!stats.isEmpty() && isShort)
            stats.countShortLine();
        else
            stats.countNormalLine();
        ends = ends || isShort;
    }
    if (ends && !stats.isEmpty())
        flags |= Token::End | endSegment(LastKind::LineBreak);
    stats.newLine();
    return flags;
}

// A line of an address or a verse ends with "<br>"; prose that was wrapped has long lines, mostly broken behind
// a particle or a comma.
unsigned JapaneseScanner::markup()
{
    if (stats.isEmpty() && takeNoteMarks())
        return Token::Symbol | Token::End;
    const std::string_view line = text.substr(0, at);
    const unsigned flags = takeTag();
    if (!tookLineBreak())
        return flags;
    const std::string_view last = platform::trimText(line.substr(0, start));
    const std::size_t end = platform::previousCharacter(last, last.size());
    const std::string_view character = last.substr(end);
    const bool isOpen = (character == "\x81\x41" || (character >= "\x82\x9F" && character <= "\x82\xF1")) &&
                        !endsPolitely(last);
    const bool goesOn = isOpen && !stats.isShortLine() && !restBehindBreak().empty();
    stats.newLine();
    if (goesOn)
        return flags;
    return Token::LineBreak | (stats.isEmpty() ? 0u : Token::End | endSegment(LastKind::LineBreak));
}

unsigned JapaneseScanner::wideGap()
{
    if (isFlowing() || stats.isEmpty())
        return Token::Blank;
    return Token::Blank | Token::End | endSegment(LastKind::WideGap);
}

unsigned JapaneseScanner::sentenceEnd()
{
    if (options.markup)
        takeEndTag();
    const unsigned ended = endSegment(LastKind::SentenceEnd);
    stats.countInLine(taken());
    return Token::Symbol | Token::End | ended;
}

unsigned JapaneseScanner::endOfText()
{
    return stats.isEmpty() ? 0 : Token::End | endSegment(LastKind::None);
}

// Neither Japanese text nor a label.
bool JapaneseScanner::isForeign() const
{
    return !stats.hasWideText() && !stats.onlyLabels();
}

unsigned JapaneseScanner::endSegment(LastKind why)
{
    const unsigned flags = isForeign() ? Token::NotTranslated : 0u;
    stats.resetSegment();
    stats.last = why;
    return flags;
}
