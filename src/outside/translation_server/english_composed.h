// Sentences composed of clauses: whose verb a word is, and what a clause says in a roundabout way.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

// Before the words are read: "All I want to do is sleep" is "I only want to sleep".
void simplifyComposed(std::vector<Token>&);
// After: "whose dog barks", "took off his coat, sat down and read the paper"
void reviewComposed(std::vector<EnglishWord>&, const Lexicon&);

} // namespace translation
