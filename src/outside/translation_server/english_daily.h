// What everyday talk says with words that are usually something else: "young people like it", "have to go now".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void reviewDaily(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
