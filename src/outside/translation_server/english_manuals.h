// Words of manuals, notices and signs that only their neighbours explain: "To stop, open Settings", "gate 3".
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

void joinSteps(std::vector<EnglishWord>&,
               const Lexicon&); // "take two steps back", before "take back" is read
void reviewManuals(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
