// Verb forms that are written alike: "we cut costs in 2022" and "we cut costs wherever we can", "never really
// retired" and "is retired", "the newly built house". The rest of the sentence tells which one is meant.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void tellAlikeFormsApart(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
