// The common half of the two sentence scanners: the text, the position in it, and the judgements both need.
//
// A scanner is a longest-match scanner with modes, written for re2c (the .re files). Every mode is one
// function that looks at the text from `at` on. It returns the flags of the token it took, none when it only
// changed the mode, and 0 at the end of the text.
#pragma once

#include "client/data/segmentation/scan_statistics.h"
#include "client/data/segmentation/segmenter.h"

#include <optional>
#include <string_view>

class SentenceScanner
{
public:
    SentenceScanner(std::string_view text, SegmentOptions options) : text(text), options(options) {}
    virtual ~SentenceScanner() = default;

    Token next();
    bool metJisText() const { return isJis; }
    char marker = 0; // letter of the marked region that the scan is in

protected:
    using Flags = std::optional<unsigned>;
    virtual Flags scan() = 0;

    unsigned char peek() const { return at < limit ? static_cast<unsigned char>(text[at]) : 0; }
    std::string_view taken() const { return text.substr(start, at - start); }
    bool isLineStart() const { return start == 0 || text[start - 1] == '\n'; }
    static std::size_t countLines(std::string_view text); // its line breaks; CR LF is one
    std::string_view restOfLine() const;
    // A line of text, a tab and more text, as tables have them.
    bool isTabbedLine() const;

    unsigned keep(unsigned flags); // counts the token and returns its flags
    // For a token that may run over a line break, which ends it when every line break ends a sentence.
    unsigned keepOverLines(unsigned flags);
    Flags back() // the mode's function took nothing
    {
        at = start;
        return {};
    }

    // In markup, blanks and line breaks are no layout.
    bool isFlowing() const { return options.markup && !options.lineMode && !options.preformatted; }
    unsigned takeBlanks();
    std::size_t tagAt(std::size_t position); // the length of the tag there; 0 when it has no end
    unsigned takeTag();                      // at "<", in markup; a lone "<" is a symbol
    bool tookLineBreak() const;              // "<br>" was taken
    // What follows a line break; empty when an element, such as a link, or another break begins the line.
    std::string_view restBehindBreak() const;
    unsigned takeReference(); // "&…;" was taken
    void takeEndTag();        // the one that follows, if any, behind blanks
    // At "<", where a segment begins: "<sup>2</sup>" is the mark of a note to the sentence before, and stands
    // alone.
    bool takeNoteMarks();
    void takeProtected();     // at "\[" or "\{": up to the closing mark, if there is one

    const std::string_view text;
    const SegmentOptions options;
    ScanStatistics stats;
    std::size_t start = 0;    // of the token
    std::size_t at = 0;       // behind what has been taken of it
    std::size_t accepted = 0; // re2c's: behind the longest match so far
    std::size_t limit = 0;    // how far a match may look
    Token::Tag tag = Token::Tag::None;

private:
    std::size_t noteMarkAt(std::size_t position); // the length of an element that holds nothing else

    bool isJis = false;
    bool noMoreTags = false;    // no ">" follows
    bool noMoreRegions[2] = {}; // no "\}", no "\]" follows
};
