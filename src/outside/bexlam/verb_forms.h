// What the form of a verb tells, and which form agrees with its subject. Words are in lower case.
#pragma once

#include "outside/bexlam/word_list.h"
#include "outside/translation_server/english_forms.h"

#include <string>
#include <string_view>

namespace bexlam {

// The basic form of a verb that stands in this form and cannot be meant as a basic form itself.
std::string lemmaOf(const WordList& words, std::string_view word, translation::EnglishForm form);
// "went", "took": no participle either.
std::string lemmaOfPast(const WordList& words, std::string_view word);

// "saw", "found" and the like are mostly a past, seldom a verb of their own: the past's basic form, else empty.
std::string usualPresent(std::string_view word);

// Of "be", "have" and "do", the form for the other number; empty for other words.
std::string_view formForOne(std::string_view word);
std::string_view manyOf(std::string_view word);

// Whether the word holds a sentence together: "the", "of", "who".
bool isClosed(std::string_view word);

} // namespace bexlam
