// Patterns for set phrases: "(a|b|)" stands for one of these, everything else for itself.
#pragma once

#include "outside/translation_server/sentence.h"

#include <unordered_set>

namespace translation {

// How much of the text the pattern covers from its start, at most; npos when it does not fit.
std::size_t lengthCovered(std::u16string_view pattern, std::u16string_view text);

// The characters that a text which fits can begin with.
void addFirstCharacters(std::u16string_view pattern, std::unordered_set<char16_t>& first);

} // namespace translation
