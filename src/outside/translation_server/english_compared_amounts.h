// What an amount leaves to the one beside it: "12 boxes instead of 8", "15 euros in advance and 18 at the door",
// "More people came than last year".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void completeComparedAmounts(std::vector<Token>&);

} // namespace translation
