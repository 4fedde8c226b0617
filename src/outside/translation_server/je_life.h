// What people tell of their days, rewritten as the words that the grammar reads: since when, on the way,
// at a shop, how to do something.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainLife(std::vector<Morpheme>&);

} // namespace translation::je
