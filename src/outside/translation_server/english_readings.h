// Words whose part of speech the verb or the end of their clause tells: "painted the door red", "have just
// finished lunch".
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

void reviewReadings(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
