// What amounts say at the end of a sentence ("…, three weeks later than last year"), and amounts that stand
// without their preposition ("won 3-1").
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void completeMeasuredRemarks(std::vector<Token>&);

} // namespace translation
