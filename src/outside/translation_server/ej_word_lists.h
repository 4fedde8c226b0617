// Groups of English words that the grammar treats alike, such as verbs of saying or nouns for persons.
#pragma once

#include <algorithm>
#include <iterator>
#include <string>
#include <string_view>

namespace translation::ej {

enum class Words {
    // Verbs
    BeingSomewhere,
    ShowingOneself, // in what one wears: パジャマ姿で
    Reaching,       // what is over in a moment: 着いたら
    DoneWithSomebody,
    Lasting,
    LastingResult,
    Planned,
    Enduring,
    Saying,
    Quoting,
    ActionAsObject,
    Ordering,
    ChangingByAmount,
    TakingTimeAsObject,
    HavingReasons,
    Perceiving,
    Pointing,
    TakingIng,
    Asking,
    Naming,
    Telling,
    Resulting,
    Harming,
    Giving,
    Forbidden,
    Permitted,
    Appearing,
    // Adverbs
    Manner,
    // Adjectives
    BehindNoun,
    Emotion,
    // Nouns
    ThereIs,
    Required,
    Meeting,
    Event,
    Party,
    Person,
    Animal,
    Time,
    Instrument,
    Recording,
    Building,
    Place,
    Document,
    Transport,
    WithPurpose,
    Anybody,
    Shape,
    Content,
    Aim,
    Spot,
    Counter, // where papers are shown and things handed over
    Numbered,
    Count
};

bool isAmong(Words list, const std::string& word);

// "date" of "effective date"
inline std::string_view lastWord(std::string_view words)
{
    return words.substr(words.rfind(' ') + 1);
}

// The value that a table of pairs has for a word; empty when it has none.
template <typename Value, std::size_t Size>
Value valueFor(const std::pair<std::string_view, Value> (&table)[Size], std::string_view word)
{
    const auto found = std::ranges::find(table, word, &std::pair<std::string_view, Value>::first);
    return found == std::end(table) ? Value() : found->second;
}

} // namespace translation::ej
