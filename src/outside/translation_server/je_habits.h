// How long and how often people do something, what they feel about it, and who that is where the sentence
// names somebody else first: 友達が来るので、掃除しなければならない.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainHabits(std::vector<Morpheme>&);

} // namespace translation::je
