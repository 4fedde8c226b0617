// What people say at home and in the street in a way of its own, as the grammar reads it more easily:
// "It wasn't until noon that he got up", "isn't as cold today as it was yesterday".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void simplifyTurns(std::vector<Token>&);
void sayWhatDeedsMake(std::vector<Token>&); // "Reading makes me happy": when I read, I become happy

} // namespace translation
