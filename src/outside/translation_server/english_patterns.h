// Patterns of everyday grammar that say the same as plainer ones: "It looks like it is closed" is "It seems
// that it is closed".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void simplifyPatterns(std::vector<Token>&);

} // namespace translation
