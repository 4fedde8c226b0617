// Entries of several words: whether the words that stand here are meant as one.
#pragma once

#include "outside/translation_server/english_candidates.h"
#include "outside/translation_server/english_tokens.h"

namespace translation {

// Not every row of words in a gloss is one.
bool isUnit(const Choice&, const std::vector<Token>&, std::size_t first, std::size_t count);

} // namespace translation
