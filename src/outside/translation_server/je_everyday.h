// Everyday matters that Japanese tells in a way of its own: the weather, prices, habits, choices, what is bad
// for one's health; rewritten as the words that the grammar reads.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainEveryday(std::vector<Morpheme>&);

} // namespace translation::je
