// Clauses that a verb has beside it without a verb form of their own: "found the book hard to read", "don't
// like people talking". They are read as the statements that they make.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void readVerbFrames(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
