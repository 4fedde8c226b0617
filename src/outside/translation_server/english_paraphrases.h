// What letters, reports and talk say in set phrases is read as the plain words that mean the same: "keep me
// posted" as "keep me informed", "took a quick look at" as "looked at".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void saySetPhrasesPlainly(std::vector<Token>&);

} // namespace translation
