// What stands where in an English translation, for the choice of another word.
#pragma once

#include "outside/translation_server/sentence.h"

#include <string>
#include <vector>

namespace translation {

bool isLetter(char16_t); // or a digit

// Where the form stands in the text: as whole words, with or without a capital at the beginning.
std::size_t placeOf(const Text& form, const Text& text);

// In lower case
std::vector<std::string> wordsOf(const Text&);
std::vector<std::string> wordsBehind(const Text&, std::size_t at);

bool isPreposition(const std::string& lowerWord);

} // namespace translation
