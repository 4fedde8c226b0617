// Sentences that begin with a place or a time: "In winter birds fly south" tells of birds and not of winter
// birds, and "On the table stood a vase" of a vase.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void tellOpeningPhrasesApart(std::vector<EnglishWord>&);

} // namespace translation
