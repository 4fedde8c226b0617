// What a word is where its part of the clause shows it: "gave her flowers", "nice and kind", "singing and
// dancing".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void reviewClauseWords(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
