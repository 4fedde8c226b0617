// Whose deed it is where the grammar shows that nobody tells it of himself: 行きたいと言っていた,
// うれしそうに笑った, 手伝ってあげたのに、文句ばかり言う.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void nameOthers(std::vector<Morpheme>&);

} // namespace translation::je
