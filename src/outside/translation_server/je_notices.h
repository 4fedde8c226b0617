// What notices and letters say in forms of their own, rewritten as the words that the grammar
// reads already: 断水となります is 断水があります, お呼びするまで is 呼びますまで.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainNotices(std::vector<Morpheme>&);

} // namespace translation::je
