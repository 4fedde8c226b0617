// Whether the reader goes without saying where English has "you".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation::ej {

struct Clause;

// "The package you sent", "I was asleep when you called", "You forgot your umbrella": without あなた it would
// be the writer who did it. `isToReader`: the sentence tells nobody else to do anything.
bool hasToNameReader(const Clause&, const std::vector<EnglishWord>& words, bool isToReader);

} // namespace translation::ej
