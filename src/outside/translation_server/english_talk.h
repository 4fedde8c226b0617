// Words of everyday prose and talk that only their neighbours explain: "used to smoke", "took them home".
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

void reviewTalk(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
