// What prose, reports and instructions say, where the words' classes alone mislead.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void reviewWritten(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
