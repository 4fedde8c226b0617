// Joints that people leave out in letters and talk, and the clauses that hang together by them: "promised
// Ruth I'd look after the twins", "Leave the light on so Grandma doesn't trip".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void supplyJoints(std::vector<Token>&);

} // namespace translation
