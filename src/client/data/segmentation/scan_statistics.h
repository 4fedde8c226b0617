// What the sentence scanners know of the segment and the line that they are in.
//
// Line breaks end a sentence only after lines that look like headings, rows of symbols or list items. That is
// judged from the tokens counted here and from how long the lines of this text usually are.
#pragma once

#include "client/data/segmentation/token.h"

#include <cstddef>
#include <string_view>

class ScanStatistics
{
public:
    // Why the last segment or line began where it did; some kinds make a line break more likely to end it.
    enum class LastKind { None, WideGap, LineBreak, Indentation, Label, SentenceEnd };

    void add(unsigned tokenFlags, std::string_view token);
    void resetSegment();
    void newLine();
    void countInLine(std::string_view punctuation) { ++line.tokens, lineLength += punctuation.size(); }

    // The indentation of the line that begins, in columns; true when the line before had less.
    bool setIndentation(std::string_view blanks);

    bool isEmpty() const { return segment.tokens == 0; } // nothing but blanks since the segment began
    bool onlyLabels() const { return segment.tokens == labels; }
    bool hasLabels() const { return labels > 0; }
    bool isSingleNumber() const { return segment.tokens == 1 && segment.numbers == 1; }
    bool hasWideText() const { return segment.wide > 0; }

    bool isOneLine() const { return segment.tokens == line.tokens; } // and nothing before it on the line

    bool isSymbolLine() const;
    bool isHeading() const;
    bool isShortLine() const;
    bool isVeryShortLine() const;
    void countNormalLine() { normalLines.add(lineLength); }
    void countShortLine() { shortLines.add(lineLength); }

    LastKind last = LastKind::None;
    bool beganLine() const
    {
        return last == LastKind::LineBreak || last == LastKind::Indentation || last == LastKind::Label;
    }
    bool followsGap() const { return last == LastKind::WideGap || last == LastKind::Indentation; }

    bool lowerCaseStart = false;  // the line's first letter
    bool endedOnThisLine = false; // a sentence ended: what follows on the line is no heading

private:
    struct Counts
    {
        std::size_t characters = 0, upper = 0, lower = 0, digits = 0, wide = 0, other = 0, blanks = 0;
        std::size_t tokens = 0, longTokens = 0, numbers = 0, symbols = 0, wideTokens = 0;
        std::size_t oneLetter = 0, capitalised = 0, shortLower = 0, longLower = 0;
        std::size_t words() const { return oneLetter + capitalised + shortLower + longLower; }
        void add(unsigned tokenFlags, std::string_view token);
        void addWord(std::string_view word);
    };
    struct Average
    {
        double count, sum;
        double value() const { return sum / count; }
        void add(std::size_t length) { ++count, sum += static_cast<double>(length); }
    };

    Counts segment, line;
    std::size_t labels = 0;     // of the segment
    std::size_t lineLength = 0; // without blanks and labels
    std::size_t indentation = 0;
    Average normalLines{10, 700}, shortLines{5, 100}; // a usual text, until this one is known better
};
