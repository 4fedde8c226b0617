// Words in kana get the characters that they are usually written with: ねる is 寝る, おこる 怒る or 起こる.
// The table stands in ../dictionary/basic/phrases/spelling.
#pragma once

#include "outside/translation_server/je_dropped.h"

namespace translation::je {

std::vector<Mending> mendingsOfKana(const std::vector<Morpheme>&);

} // namespace translation::je
