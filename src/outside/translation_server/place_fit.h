// Whether another meaning can take the place of a word in a translated sentence, as far as the words around
// it tell: after a number only what one counts with, before a denial only what goes with one.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation {

// `place`: of the word in the text. `meaning`: as a dictionary has it.
bool suitsJapanesePlace(const Text&, Range place, const Text& meaning);
bool suitsEnglishPlace(const Text&, Range place, const std::string& meaning);

} // namespace translation
