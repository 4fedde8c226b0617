// Whether another meaning can take the place of a word in a translated sentence, as far as the words around
// it tell: after a number only what one counts with, before a denial only what goes with one.
#pragma once

#include "outside/translation_server/sentence.h"

#include <optional>

namespace translation {

// `place`: of the word in the text. `meaning`: as a dictionary has it. `endsWord`: another word begins
// behind.
bool suitsJapanesePlace(const Text&, const std::vector<Range>& places, const Text& meaning, bool endsWord);
bool suitsEnglishPlace(const Text&, Range place, const std::string& meaning);

// The particle that stands for the word: だけ for "only", also in だけではない. Only another one can take its
// place, and nothing else changes.
std::optional<Range> particleIn(const Text&, const std::vector<Range>& places);

// 四 for the 4 of 4つ, 四月 for 4月, パーセント for %: the same number written otherwise. Nothing for others.
std::optional<Text> numberInstead(const Text&, Range place, const Text& meaning);

} // namespace translation
