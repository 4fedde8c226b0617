// "a man proud of his work": a quality with more about it that follows its noun without "who is".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void supplyWhich(std::vector<EnglishWord>&, const Lexicon&);
// "able", "eager": what one can do or wants to follows with "to".
bool takesAction(const std::string& quality);

} // namespace translation
