// Puts right what MeCab takes apart or together against the sense: 長さ is one word, 十二月 a number and a
// month.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void tidy(std::vector<Morpheme>&);

} // namespace translation::je
