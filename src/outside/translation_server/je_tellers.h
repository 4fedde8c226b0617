// Things and facts that Japanese makes the topic, where English names the one who knows, hears or can: 名前は
// 知っている is "I know the name", 彼は病気だと聞いた "I heard that he is ill".
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void nameTellers(std::vector<Morpheme>&);

} // namespace translation::je
