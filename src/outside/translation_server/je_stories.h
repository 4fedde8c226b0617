// What stories and everyday talk leave open, named for the grammar: whom a clause without a subject is about,
// and what people do with their days.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainStories(std::vector<Morpheme>&);

} // namespace translation::je
