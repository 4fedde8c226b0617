// How the translation engine understood a sentence, laid out for drawing: its words in a row, each with its
// counterpart and part of speech, and the phrases that join them, level by level.
#pragma once

#include "common/analysis_record.h"

#include <optional>
#include <string>
#include <vector>

struct SyntaxSegment
{
    AnalysisRecord::Range source;
    std::optional<AnalysisRecord::Range> translation;
    int partOfSpeech = -1; // none for text that the engine did not analyse
};

struct SyntaxPhrase
{
    int depth = 1;              // of phrases within it, itself included
    AnalysisRecord::Range text; // of the source
    int partOfSpeech = 0;
};

struct SyntaxLayout
{
    std::string source, translation; // code page 932
    std::vector<SyntaxSegment> segments;
    std::vector<SyntaxPhrase> phrases;
    int depth = 0; // of the deepest phrase, which is the sentence
    int direction = 0;

    // Its first character, which stands below a word.
    std::u16string markOf(int partOfSpeech) const;
};

// Empty when the block is damaged or holds no analysis.
SyntaxLayout layOutSyntax(std::string_view block, int direction);

std::u16string GetJapanesePosName(int code);
