// What people ask, propose and exclaim in shapes of their own, said as plain sentences: "Why don't we go?" is
// "Let's go.", and "isn't it?" behind a sentence only asks for a nod.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void simplifySpeech(std::vector<Token>&);

// Whether the end of a sentence is ", isn't it?" and the like, as written.
bool asksForNod(std::u16string_view mark);

} // namespace translation
