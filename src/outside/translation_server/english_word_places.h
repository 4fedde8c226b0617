// Words that stand beside another word than the one they belong to: "The letter we sent still has not come",
// "a hot cup of tea".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void putWordsInPlace(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
