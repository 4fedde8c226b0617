// When something happens, said with the words for a day and its neighbours: "the next day", "the night
// before", "one morning". Each becomes one word, which says when wherever it stands.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void joinMoments(std::vector<Token>&);

} // namespace translation
