// Measures, places, times and limits that stand apart from the word they belong to: "Wrap it around your arm,
// about two centimeters above the elbow", "Report any damage, however small, to the driver".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void tieLoosePhrases(std::vector<Token>&);

} // namespace translation
