// A clause without a subject, for those who look for whom it is about.
#pragma once

#include "outside/translation_server/je_grammar.h"

namespace translation::je {

// What the clause tells of him, read once.
struct Grammar::Omission
{
    const Clause& clause;
    const JapaneseWord& predicate;
    const Ending& ending;
    const JapaneseWord* last; // the sentence's last predicate
    bool isLast, isFeeling, isWeather, isSignal;
    bool isThing = false, asksYou = false, asksForMyself = false;
};

// What nobody means to do: 転ぶ
bool isMishap(const JapaneseWord& verb);
// 猫が病気になって、病院に連れて行った: the teller does the second, not the one whom が names in the first.
bool isTellersAnswer(const std::vector<JapaneseWord>& words, const JapaneseWord& predicate);

} // namespace translation::je
