// Decides where the sentences of a Japanese text end: at Japanese and ASCII punctuation, blank and short
// lines, wide gaps, and before lines of ASCII text. A segment without Japanese text is not to be translated.
#pragma once

#include "client/data/segmentation/sentence_scanner.h"

class JapaneseScanner : public SentenceScanner
{
public:
    using SentenceScanner::SentenceScanner;

private:
    enum class Mode { NewLine, FirstWord, Body };

    Flags scan() override;
    Flags lineStart();
    Flags firstWord();
    Flags lineLabel();
    Flags body();

    unsigned blankLines();
    unsigned indentation();
    Flags bulletsAtLineEnd();
    unsigned lineBreak();
    unsigned markup();
    unsigned wideGap();
    unsigned sentenceEnd();
    unsigned endOfText();
    bool isAsciiLine() const;
    bool isForeign() const;
    unsigned endSegment(ScanStatistics::LastKind why); // the flags that its end adds

    Mode mode = Mode::NewLine;
};
