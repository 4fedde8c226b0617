// Inflection of English words, in both directions: the dictionary form of a word met in a text, and the form
// that a sentence needs. Lower case throughout.
#pragma once

#include "outside/fendil/word_class.h"

#include <string>
#include <string_view>
#include <vector>

namespace translation {

enum class EnglishForm { Base, S, Past, Participle, Ing, Comparative, Superlative };

struct EnglishReading
{
    std::string lemma;
    WordClass wordClass; // Noun, Verb or Adjective; adverbs are compared as adjectives
    EnglishForm form;
    bool operator==(const EnglishReading&) const = default;
};

// What the word may be a form of, itself included for every class. Only a dictionary tells which of them
// exist. The list stays for a sentence at least.
const std::vector<EnglishReading>& readingsOf(std::string_view word);

std::string inflect(std::string_view lemma, WordClass, EnglishForm);
// "a" or "an"
std::string_view indefiniteArticle(std::string_view nextWord);

} // namespace translation
