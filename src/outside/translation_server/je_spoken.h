// What people say in short and loosely, written out as the grammar reads it: 食べちゃった is 食べてしまった,
// 来るって言ってた is 来ると言っていた.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainSpeech(std::vector<Morpheme>&);

} // namespace translation::je
