// How people join two clauses, in an order that the grammar reads more easily: "It took longer to find the
// car than to watch the game", "not because I was ill but because I was tired".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void simplifyJoinedClauses(std::vector<Token>&);

} // namespace translation
