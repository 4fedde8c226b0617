// The articles of an English sentence in which somebody picks another word: each thing stays "the", "a" or
// bare as it was before, and the new word gets what it needs itself: "a device", "equipment", "the coming
// year".
#pragma once

#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <vector>

namespace translation {

// Puts another text in the place, and moves the words behind it.
void replace(Translation&, Range place, const Text&);

// `picked`: the words in which the two differ.
void keepArticles(const Translation& before, Translation& after, const std::vector<ChosenMeaning>& picked);

} // namespace translation
