// The forms that everybody learns first, where the analysis or the grammar takes them for something else:
// questions that end in の, 朝でも夜でも, 忙しいのに, 休館です.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

void plainBasics(std::vector<Morpheme>&);

} // namespace translation::je
