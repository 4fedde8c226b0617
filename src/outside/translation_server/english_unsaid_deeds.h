// What a helping verb alone leaves unsaid: "I can't swim, but my sister can", "Your mother will".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void sayUnsaidDeeds(std::vector<Token>&);

} // namespace translation
