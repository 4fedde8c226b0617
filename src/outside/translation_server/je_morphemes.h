// Puts right what MeCab takes apart or together against the sense: 長さ is one word, 十二月 a number and a
// month.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

#include <functional>

namespace translation::je {

void tidy(std::vector<Morpheme>&);

// Each of its sentences by itself
void changeSentences(std::vector<Morpheme>&, const std::function<void(std::vector<Morpheme>&)>& change);

} // namespace translation::je
