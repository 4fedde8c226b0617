// How often, how old, in what ratio: what manuals and reports say in several words is read as a plain amount.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

// "500 hours of operation" becomes "500 operating hours", "six years of age" "six years old", "just under 4
// kg" one amount. Currencies stand behind their numbers already.
void sayRatesPlainly(std::vector<Token>&);

} // namespace translation
