// Groups of English words that the grammar treats alike, such as verbs of saying or nouns for persons.
#pragma once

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

} // namespace translation::ej
