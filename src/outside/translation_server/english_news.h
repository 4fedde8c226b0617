// How news tell who said something, and how often in a row it happened.
#pragma once

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void sayWhoTold(std::vector<Token>&);
void sayDeadlineOnce(std::vector<Token>&);
void reviewNews(std::vector<EnglishWord>&);

} // namespace translation
