// Rows of words that say together what the grammar reads more simply: "half past six" is 6:30, "half a
// million" five hundred thousand, "than I expected" the same as "than expected".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void simplifySayings(std::vector<Token>&);

} // namespace translation
