// The words of an English sentence while each of them can still be several things.
#pragma once

#include "outside/translation_server/english_candidates.h"

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

namespace translation {

using Slots = std::vector<Slot>;
using CandidateTest = std::function<bool(const Candidate&)>;

// Empty behind the last word.
inline const std::string& lemma(const Slots& slots, std::size_t i)
{
    static const std::string none;
    return i < slots.size() ? slots[i].candidates.front().lemma : none;
}

inline bool has(const Slots& slots, std::size_t i, const CandidateTest& isSuch)
{
    return i < slots.size() && std::ranges::any_of(slots[i].candidates, isSuch);
}

inline bool canBe(const Slots& slots, std::size_t i, Tag tag)
{
    return i < slots.size() &&
           std::ranges::any_of(slots[i].candidates, [&](const Candidate& word) { return word.tag == tag; });
}

// What the word is by itself
inline const Candidate& usual(const Slot& slot)
{
    return *std::ranges::min_element(slot.candidates, {}, &Candidate::cost);
}

// "can", "does", "has", "is"
inline bool isHelper(const Slots& slots, std::size_t i)
{
    return canBe(slots, i, Tag::Do) || canBe(slots, i, Tag::Modal) || canBe(slots, i, Tag::Have) ||
           canBe(slots, i, Tag::Be);
}

// Whether no noun or verb follows at once that what stands before could belong to
inline bool endsThere(const Slots& slots, std::size_t i)
{
    if (i >= slots.size())
        return true;
    const Tag tag = usual(slots[i]).tag;
    return tag == Tag::Punctuation || tag == Tag::Preposition || tag == Tag::Adverb || tag == Tag::To ||
           tag == Tag::Subordinator || tag == Tag::Coordinator ||
           isOneOf(lemma(slots, i), {"today", "tomorrow", "yesterday", "tonight", "now", "than", "enough"});
}

inline void keepOnly(Slot& slot, const CandidateTest& isSuch)
{
    std::erase_if(slot.candidates, [&](const Candidate& word) { return !isSuch(word); });
}

inline void keepOnly(Slot& slot, Tag tag)
{
    std::erase_if(slot.candidates, [&](const Candidate& word) { return word.tag != tag; });
}

inline void drop(Slot& slot, Tag tag)
{
    std::erase_if(slot.candidates, [&](const Candidate& word) { return word.tag == tag; });
}

inline bool isThing(const Candidate& word)
{
    return word.tag == Tag::Noun;
}

inline bool isBareVerb(const Candidate& word)
{
    return word.tag == Tag::Verb && word.form == EnglishForm::Base;
}

} // namespace translation
