// Turns of phrase whose words mean something else together, or need another order: 人でいっぱい is "crowded",
// 父の話では "according to my father".
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainTurns(std::vector<Morpheme>&);

} // namespace translation::je
