// "The car my father bought is old": clauses that follow their noun without "that".
#pragma once

#include "outside/translation_server/english_candidates.h"

#include <vector>

namespace translation {

// Puts the "that" in front of each, in the place of the blank there.
void markContactClauses(std::vector<Slot>&, const Text& sentence);

} // namespace translation
