// Decides where the sentences of an English text end: at final punctuation, unless an abbreviation, a number,
// a quotation or a lower-case word that follows says otherwise; at blank lines, headings, list items and wide
// gaps.
#pragma once

#include "client/data/segmentation/abbreviations.h"
#include "client/data/segmentation/sentence_scanner.h"

class EnglishScanner : public SentenceScanner
{
public:
    EnglishScanner(std::string_view text, SegmentOptions options, const CAbbrevMgr& abbreviations)
        : SentenceScanner(text, options), abbreviations(abbreviations)
    {}

private:
    enum class Mode { NewLine, LineStart, FirstWord, Body };

    Flags scan() override;
    Flags lineStart();
    Flags firstWord();
    Flags lineLabel();
    Flags body();

    unsigned blankLines();
    unsigned indentation();
    unsigned endOfWord();
    unsigned wordWithPeriod();
    unsigned wordBeforeNote();
    unsigned stopBeforeNote();
    unsigned noteMark();
    bool isLower(std::size_t position) const { return text[position] >= 'a' && text[position] <= 'z'; }
    std::size_t behindDigits(std::size_t position) const
    {
        return std::min(text.find_first_not_of("0123456789", position), text.size());
    }
    unsigned lineBreak();
    bool isSalutation() const;
    unsigned markup();
    unsigned wideGap();
    unsigned sentenceEnd();
    unsigned endOfText();
    unsigned endSegment(ScanStatistics::LastKind why); // the flags that its end adds

    const CAbbrevMgr& abbreviations;
    Mode mode = Mode::NewLine;
    bool isTabbed = false, wasTabbed = false; // this line, the line before
};
