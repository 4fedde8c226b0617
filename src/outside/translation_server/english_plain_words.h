// The commonest words, which mean many things: "this" before a noun and alone, "before" in time.
#pragma once

#include "outside/translation_server/english_analysis.h"

namespace translation {

void reviewPlainWords(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
