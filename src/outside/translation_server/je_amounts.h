// Several amounts of several things, and ranges: 靴を二足とシャツを三枚, 三日から五日以内, 十二、三人.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

void joinAmounts(std::vector<Morpheme>&);

} // namespace translation::je
