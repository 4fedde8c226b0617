#include "client/data/segmentation/english_scanner.h"

#include "client/data/segmentation/line_label.h"

/*!include:re2c "patterns.re2c" */

using LastKind = ScanStatistics::LastKind;

SentenceScanner::Flags EnglishScanner::scan()
{
    switch (mode) {
    case Mode::NewLine:
        if (!isLineStart())
            break;
        wasTabbed = isTabbed;
        isTabbed = isTabbedLine();
        mode = Mode::LineStart;
        if (isTabbed) // a row of a table
            return Token::End | endSegment(stats.last);
        return lineStart();
    case Mode::LineStart:
        return lineStart();
    case Mode::FirstWord:
        return firstWord();
    case Mode::Body:
        break;
    }
    mode = Mode::Body;
    return body();
}

SentenceScanner::Flags EnglishScanner::lineStart()
{
    mode = Mode::Body;
    /*!re2c
    Gap* Newline+                        { return blankLines(); }
    ("\t" | " " Blank | WideBlank) Gap*  { return indentation(); }
    " "                                  { return back(); }
    *                                    { at = start; stats.setIndentation({}); return firstWord(); }
    $                                    { return endOfText(); }
    */
}

unsigned EnglishScanner::blankLines()
{
    mode = Mode::NewLine;
    const unsigned flags = Token::LineBreak | Token::Blank | (stats.isEmpty() ? 0u : unsigned(Token::End));
    const unsigned ended = endSegment(stats.last);
    stats.newLine();
    return flags | ended;
}

// A line that is set further in than the one before and begins with a capital begins a segment.
unsigned EnglishScanner::indentation()
{
    mode = Mode::FirstWord;
    const unsigned char next = peek();
    const bool isDeeper = stats.setIndentation(taken());
    unsigned flags = Token::LineStart | Token::Blank;
    if (!options.markup && !stats.isEmpty() && !stats.hasLabels() && isDeeper && next >= 'A' && next <= 'Z')
        flags |= Token::End | endSegment(LastKind::Indentation);
    return keep(flags);
}

SentenceScanner::Flags EnglishScanner::firstWord()
{
    mode = Mode::Body;
    stats.lowerCaseStart = peek() >= 'a' && peek() <= 'z';
    /*!re2c
    // "a. ", "B. ", "iv. ", "a.b. ": words and abbreviations are left to the sentence.
    (Letter | [ivxIVX]{2,4}) ("." Letter)* "." Blank {
        --at;
        if (!stats.isEmpty() && !stats.hasLabels() && !wasTabbed)
            return back();
        if (taken().size() > 2 && abbreviations.endsInAbbreviation(taken()))
            return back();
        stats.last = LastKind::Label;
        return keep(Token::Label | Token::NotTranslated);
    }
    (Letter ".")+ " "{2,} Upper { return back(); } // initials
    // A number or letter alone on its line.
    (Digit{1,2} | Letter Digit{0,2}) Gap* Newline {
        at = start;
        while (peek() < 0x80 && peek() > ' ')
            ++at;
        const unsigned flags = Token::Word | Token::End | endSegment(LastKind::LineBreak);
        stats.add(Token::Word, taken());
        return flags;
    }
    * { at = start; return lineLabel(); }
    $ { return endOfText(); }
    */
}

SentenceScanner::Flags EnglishScanner::lineLabel()
{
    std::string_view line = restOfLine();
    line = line.substr(0, line.find('\t') == line.npos ? line.npos : line.find('\t') + 1);
    const LineLabel label = recogniseLineLabel(line);
    if (label.kind == LineLabel::None || !(stats.isEmpty() || stats.hasLabels() || wasTabbed))
        return back();
    endSegment(LastKind::LineBreak);
    at = start + label.length;
    return keep(Token::Label | Token::NotTranslated);
}

// Longest match; of two equal ones the upper. "/" stands before what is looked at but not taken.
SentenceScanner::Flags EnglishScanner::body()
{
    /*!re2c
    Stop = [!).:;?\]];
    Closing = [!"')?\]];
    QuoteOrBracket = ["')\]];
    NoteMark = "[" Digit{1,3} "]"; // belongs to the sentence before it
    Word = Alnum+ ("." Alnum+)*;
    Onward = " "+ Upper | "\r"? "\n" (Upper | "\r"? "\n"); // where another sentence or paragraph can begin

    Newline+                            { return lineBreak(); }
    " "                                 { return Token::Blank; }
    WideBlank | "\t"+ | " "{4,}         { return wideGap(); }

    // Words and numbers, with the periods that belong to them.
    "I" / "."                           { return keep(Token::Word); }
    NumberedCode | CountedAbbreviation  { return keep(Token::Word); }
    Reference                           { return takeReference(); }
    "<"                                 { return options.markup ? markup() : keep(Token::Symbol); }
    Address                             { return keep(Token::Word); }
    "\\" [[{]                           { if (!options.markup) takeProtected(); return keep(Token::Symbol); }
    ([A-HJ-Z] "." | "I." Upper ".") (Upper ".")* { return keep(Token::Word); } // J.,  U.S.,
    Word "." " "{2,} Upper {            // two blanks before a capital: the period ends the sentence
        at = text.find("  ", start) - 1;
        return keep(Token::Word);
    }
    [!.?] QuoteOrBracket " "{2,} Upper  { at = start + 2; return sentenceEnd(); }
    Word "." NoteMark+ Onward           { at = text.find('[', start) - 1; return keep(Token::Word); }
    [!.?] QuoteOrBracket? NoteMark+ Onward { at = text.rfind(']', at) + 1; return sentenceEnd(); }
    Letter{3,} "." Digit{1,2} Onward    { return wordBeforeNote(); }
    "." Digit{1,2} Onward               { return stopBeforeNote(); }
    Digit{1,2} Onward                   { return noteMark(); }
    Word "." / Space                    { return wordWithPeriod(); }
    Word "."                            { return wordWithPeriod(); }
    Amount                              { return keep(Token::Number); }
    [+\-$\\] Amount                     { return keep(Token::Number); }
    Clock                               { return keep(Token::Number); }
    Digit{1,3} ("." (Digit{1,3} | Letter))+ { return keep(Token::Number); } // 1.2.a
    Hyphenated                          { return endOfWord(); }
    Letter+ ("'" Letter{1,2})?          { return endOfWord(); }
    Alnum+ ("/" Alnum+)*                { return endOfWord(); }
    "\\_" Stop                          { return keep(Token::Word); }
    "(" Alnum+ ([/'] Alnum+)* ")"       { return keep(Token::Word); }
    "[" Alnum+ ([/'] Alnum+)* "]"       { return keep(Token::Word); }
    "."? Alnum+ ("." Alnum+ | "(" Alnum+ ")")* { return keep(Token::Word); } // .NET, f(x)
    [([] Digit+ [.\-] Digit+ [)\]}]+   { return keep(Token::Word); }

    // Punctuation that does not end the sentence.
    ";" / [^ \t\r\n")]                  { return keep(Token::Symbol); }
    ":" / [^ \t\r\n]                    { return keep(Token::Symbol); }
    ("." " " | "."{2,} " "?) / Lower    { return keep(Token::Symbol); }
    "." / [^ \t\r\n").<A-Za-z\\]        { return keep(Token::Symbol); }
    "."{2,} / [^ \t\r\n").<A-Za-z\\]    { return keep(Token::Symbol); }
    Closing / [^ \t\r\n!\-.<?\\]        { return keep(Token::Symbol); }
    ("..." | "."? Closing) Wrap / Lower { return keepOverLines(Token::Symbol); }
    QuoteOrBracket " "? "." Alnum       { at = start + 1; return keep(Token::Symbol); } // a ".deb" file
    Stop+ / Lower                       { return keep(Token::Symbol); }
    (Stop | QuoteOrBracket) Wrap? / "," { return keepOverLines(Token::Symbol); }

    // Punctuation that does.
    QuoteOrBracket " "? "."             { return sentenceEnd(); }
    [!.?] QuoteOrBracket "."            { return sentenceEnd(); }
    [)\]]* [!.:;?] Stop*                { return sentenceEnd(); }
    "." (" .")+                         { return sentenceEnd(); }
    [.;] "\""                           { return sentenceEnd(); }

    // Marks that the translator set.
    "\\|" {
        if (options.markup)
            return keep(Token::Symbol);
        return Token::Blank | Token::End | endSegment(LastKind::SentenceEnd);
    }
    "\\" Upper "{" | "\\}" {
        if (options.markup)
            return keep(Token::Symbol);
        marker = taken().ends_with('{') ? text[start + 1] : char(0);
        return Token::Blank;
    }

    "\\" Punctuation                    { return keep(Token::Symbol); }
    Double                              { return keep(Token::Symbol); }
    *                                   { return keep(Token::Symbol); }
    $                                   { return endOfText(); }
    */
}

// Behind a word: an exclamation in quotes, or a quoted word and a comma, do not end the sentence.
unsigned EnglishScanner::endOfWord()
{
    const std::size_t end = at;
    /*!re2c
    "," ["']                                      { return keep(Token::Word); }
    [!?] ["'] (Wrap | WideBlank) / Lower           { return keepOverLines(Token::Word); }
    *                                             { at = end; return keepOverLines(Token::Word); }
    $                                             { at = end; return keepOverLines(Token::Word); }
    */
}

unsigned EnglishScanner::wordWithPeriod()
{
    if (!abbreviations.endsInAbbreviation(taken()))
        --at;
    return keep(Token::Word);
}

// Texts of PDF documents have the marks of notes in the line: "It took long.2 Then it ended." Behind "Fig." and
// "Step." it is another number.
unsigned EnglishScanner::wordBeforeNote()
{
    const std::size_t stop = text.find('.', start);
    const std::string_view word = text.substr(start, stop + 1 - start);
    const bool endsSentence = !stats.isEmpty() && isLower(stop - 1) && !abbreviations.endsInAbbreviation(word);
    at = endsSentence ? stop : behindDigits(stop + 1);
    return keep(Token::Word);
}

unsigned EnglishScanner::stopBeforeNote()
{
    const bool endsSentence = !stats.isEmpty() && start > 0 && isLower(start - 1);
    at = endsSentence ? start + 1 : behindDigits(start + 1);
    return endsSentence ? sentenceEnd() : keep(Token::Word);
}

unsigned EnglishScanner::noteMark()
{
    at = behindDigits(start);
    if (stats.isEmpty() && start > 1 && text[start - 1] == '.' && isLower(start - 2))
        return Token::Symbol | Token::End | Token::NotTranslated;
    return keep(Token::Number);
}

// "Dear Mr. Smith," and "Yours sincerely," stand on lines of their own, before a text or a name.
bool EnglishScanner::isSalutation() const
{
    return text[start - 1] == ',' && stats.isOneLine() && stats.isShortLine() && peek() >= 'A' && peek() <= 'Z';
}

unsigned EnglishScanner::lineBreak()
{
    if (isFlowing())
        return takeBlanks();
    mode = Mode::NewLine;
    unsigned flags = Token::LineBreak;
    if (stats.isEmpty()) {
        stats.newLine();
        return flags;
    }
    bool ends = options.lineMode || countLines(taken()) > 1 || stats.onlyLabels() || isSalutation();
    if (!stats.onlyLabels()) {
        const bool symbols = stats.isSymbolLine();
        ends = ends || symbols || stats.isHeading() || (stats.isSingleNumber() && stats.followsGap());
        if (!symbols && stats.beganLine() && stats.isShortLine()) {
            stats.countShortLine();
            ends = true;
        } else if (!symbols) {
            stats.countNormalLine();
        }
    }
    if (ends)
        flags |= Token::End | endSegment(LastKind::LineBreak);
    stats.newLine();
    return flags;
}

// A line of an address or a verse ends with "<br>"; prose that was wrapped has long lines and goes on in small
// letters.
unsigned EnglishScanner::markup()
{
    if (stats.isEmpty() && takeNoteMarks())
        return Token::Symbol | Token::End;
    const unsigned flags = takeTag();
    if (!tookLineBreak())
        return flags;
    const std::string_view next = restBehindBreak();
    const bool goesOn = !next.empty() && next[0] >= 'a' && next[0] <= 'z' && !stats.isShortLine();
    stats.newLine();
    if (goesOn && !stats.isEmpty())
        return flags;
    return Token::LineBreak | (stats.isEmpty() ? 0u : Token::End | endSegment(LastKind::LineBreak));
}

// Columns of a table, or a text set in two columns.
unsigned EnglishScanner::wideGap()
{
    if (isFlowing() || stats.isEmpty() || stats.onlyLabels())
        return Token::Blank;
    return Token::Blank | Token::End | endSegment(LastKind::WideGap);
}

unsigned EnglishScanner::sentenceEnd()
{
    if (options.markup)
        takeEndTag();
    stats.countInLine({});
    const bool isPlain = at - start < 4;
    const unsigned flags = Token::Symbol | Token::End | endSegment(LastKind::SentenceEnd);
    const std::size_t next = text.find_first_not_of(" \t", at);
    stats.endedOnThisLine = isPlain && next != text.npos && text[next] != '\r' && text[next] != '\n';
    return flags;
}

unsigned EnglishScanner::endOfText()
{
    return stats.isEmpty() ? 0 : Token::End | endSegment(LastKind::None);
}

unsigned EnglishScanner::endSegment(LastKind why)
{
    unsigned flags = 0;
    if (!stats.isEmpty() && !stats.onlyLabels())
        flags = (stats.isSymbolLine() ? Token::NotTranslated : 0u) | (stats.isHeading() ? Token::Heading : 0u);
    stats.resetSegment();
    stats.last = why;
    return flags;
}
