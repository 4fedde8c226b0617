// Words that belong together although others stand between them, or although each could belong to its
// neighbour: "higher than a year earlier", "contact you should a vacancy arise", "nothing was left but a
// coin". They are said in an order that the grammar reads as one.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void holdPhrasesTogether(std::vector<Token>&);

} // namespace translation
