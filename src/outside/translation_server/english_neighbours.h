// What two words beside each other say about their classes: "the right to change" has a verb, "a change"
// none.
#pragma once

#include "outside/translation_server/english_candidates.h"

#include <algorithm>

namespace translation {

// Two words beside each other, with the classes that they may have.
struct Pair
{
    const std::vector<Slot>& slots;
    std::size_t i; // of the second
    const Candidate &previous, &next;

    const std::string& lemma(std::size_t at) const { return slots[at].candidates.front().lemma; }
    bool follow(Tag first, Tag second) const { return previous.tag == first && next.tag == second; }
    bool isLast() const
    {
        return i + 1 == slots.size() || slots[i + 1].candidates.front().tag == Tag::Punctuation;
    }
    bool canBe(Tag tag) const // the second word
    {
        return std::ranges::any_of(slots[i].candidates, [&](const Candidate& word) {
            return word.tag == tag && (tag != Tag::Verb || word.form == EnglishForm::Base);
        });
    }
};

// What the words around say about a class after another, beyond the classes themselves.
double disagreement(const Pair&, bool isQuestion);

} // namespace translation
