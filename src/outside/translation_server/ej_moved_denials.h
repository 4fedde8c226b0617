// The same sentence with its denials where the grammar takes them up: "the wish not to wait" as "the wish to
// wait", whose verb is denied; "nor could the wind open it" as "the wind could not open it".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation::ej {

using WordRow = std::vector<EnglishWord>;

inline bool isSign(const EnglishWord& word, std::string_view signs)
{
    return word.tag == Tag::Punctuation && word.lemma.size() == 1 && signs.find(word.lemma[0]) != signs.npos;
}

inline bool isFinite(const EnglishWord& word)
{
    return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Do ||
           word.tag == Tag::Modal;
}

// Each says the same in another way; the first that is read with all its denials is as good as the sentence.
std::vector<WordRow> movedDenials(const WordRow&);

} // namespace translation::ej
