// "She's lost her keys", "Who's taken my pen?", "My hair's falling out": what the short "'s" stands for.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void spellShortForms(std::vector<Token>&);
// "I got laid off", "Did you get invited?": what was done to somebody.
void findSufferedDeeds(std::vector<Token>&);

} // namespace translation
