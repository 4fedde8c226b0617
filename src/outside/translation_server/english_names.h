// Names of people and companies, which no dictionary has. Each function reads the name that begins at the
// token `first` into the slot; the result is its length in tokens, or 0.
#pragma once

#include "outside/translation_server/english_candidates.h"
#include "outside/translation_server/english_tokens.h"

namespace translation {

bool isGivenName(std::string_view word); // "tom"; none that is another word, too

std::size_t titledName(const std::vector<Token>&, std::size_t first, const Text&, const Lexicon&, Slot&);
std::size_t companyName(const std::vector<Token>&, std::size_t first, const Text&, const Lexicon&, Slot&);
std::size_t givenName(const std::vector<Token>&, std::size_t first, const Text&, const Lexicon&, Slot&);
std::size_t fullName(const std::vector<Token>&, std::size_t first, const Text&, const Lexicon&, Slot&);

} // namespace translation
