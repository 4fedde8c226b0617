// Names of people and firms, which English writes by their sound.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation::je {

// Hepburn, without marks for long vowels; other characters stay.
Text romanized(const Text& kana, bool isName);

bool isFirmMark(std::string_view word); // 株式会社

// What 商事 and 食品 are in the name of a firm; empty for words that end no such name.
struct FirmKind
{
    std::string_view japanese, english;
    bool isAlwaysFirm; // 商事, whatever stands before it; else only behind a name
};
const FirmKind* firmKindOf(std::string_view word);

} // namespace translation::je
