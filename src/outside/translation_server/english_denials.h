// Words that only a denial near them shows to be something else: "nor does he smoke", "Rarely does he call",
// "a value of none".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

// "does *not* mean", "with nothing to do", "Not a single one was left", "not the driver but the passenger":
// as a verb can take it up.
void spellDenials(std::vector<Token>&);
void reviewDenials(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
