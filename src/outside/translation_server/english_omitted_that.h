// Clauses that people join without "that": "It means we can't go", "so tired I fell asleep".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void supplyThat(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
