// Which word a clause has as its verb, where the word alone could be something else: "A stranger offered to
// help" tells what he did, "the help offered by strangers" what was done.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void findMainVerbs(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
