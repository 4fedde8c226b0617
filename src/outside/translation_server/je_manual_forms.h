// What manuals and reports say in forms of their own, rewritten as the words that the grammar reads already:
// 全体の二割にとどまった is 全体のわずか二割だった, 二分加熱する no halving.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainManuals(std::vector<Morpheme>&);

} // namespace translation::je
