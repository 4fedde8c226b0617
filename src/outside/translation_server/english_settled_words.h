// Words that could be several things, but whose neighbours leave only one: "which means that we must go",
// "pain or swelling", "the houses built before 1960 have no heating".
#pragma once

#include "outside/translation_server/english_candidates.h"

#include <vector>

namespace translation {

void settleByNeighbours(std::vector<Slot>&);

} // namespace translation
