// What was done to a thing, said right behind it: "the price agreed in March", "items found to be faulty".
// The form looks like one that tells of the past.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

void reviewParticiples(std::vector<EnglishWord>&, const Lexicon&);

bool isPastForm(const EnglishWord&);
bool canBeParticiple(const EnglishWord&);
bool happensByItself(const EnglishWord& verb); // "arrived", but "the price agreed in March"

} // namespace translation
