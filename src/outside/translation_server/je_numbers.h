// Japanese numbers, and what is counted with them, in English.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

Text westernNumber(const Text& number); // "1400万" is 14,000,000, "二十五" 25
// Writes what is counted as the settings want it: "100", "one hundred", or "one hundred (100)" for contracts.
// Dates, times, shares and what only names something keep their figures.
void writeNumbers(Pieces&, const Style&);

Text inMillions(const Text& digits); // "12 billion" for 12,000,000,000; other numbers stay
Text monthName(const Text& number);  // empty for numbers that are no month

// What a number counts.
struct Unit
{
    enum Kind {
        Thing,   // 3本: the noun beside it tells what; the name is for when there is none
        Amount,  // 3杯: "3 cups of"
        Measure, // 3時間
        Place,   // 3階 is "the 3rd floor"
        Label,   // 3号室 is "Room 3"
        Suffix   // 3%, 3 kg: written as it is
    } kind;
    std::string_view one, many;
};
const Unit* unitOf(std::string_view japanese); // null for unknown ones
Text ordinal(Text digits);                     // "3rd"
bool isOne(const Text& digits);

} // namespace translation::je
