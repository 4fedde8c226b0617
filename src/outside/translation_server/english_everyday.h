// More words of everyday prose that only their neighbours explain: "They all went home", "even colder", "He is
// Japanese".
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

void reviewEveryday(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
