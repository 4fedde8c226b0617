// Finds where the phrases of a source are in its translation. Most are elements of a web page: a link whose
// words have no counterpart ("the", "is") still gets a place, and no two lie across each other.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation {

void placePhrases(const Text& source, Translation&);

} // namespace translation
