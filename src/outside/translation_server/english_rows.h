// Words that "and", "or" and commas put in a row are of one kind: "frayed, cut or damaged", "clean, tidy and
// dry".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void reviewRows(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
