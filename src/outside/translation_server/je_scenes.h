// What people ask, offer and decide in the scenes of a day: 昼ご飯は何にする, 荷物を持ちましょうか,
// 駅の近くに住んでいるので 便利だ; rewritten with the person that each of them is about.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainScenes(std::vector<Morpheme>&);

} // namespace translation::je
