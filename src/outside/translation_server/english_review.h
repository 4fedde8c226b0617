// A second look at the words of a sentence when the class of each is known: which joints begin a clause, and
// which verbs have their particle behind the object ("turn the lamp off").
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

void reviewEnglish(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
