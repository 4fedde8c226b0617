// A sentence is read as a whole, and in parts where the whole would lose a "not".
#pragma once

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_to_japanese.h"

namespace translation::ej {

// Throws Unreadable when no reading says what is denied: nothing is better than the contrary.
Pieces readSentence(const std::vector<EnglishWord>&, EnglishKind, const Style&);

} // namespace translation::ej
