// What those who read predicates ask of words and noun phrases.
#pragma once

#include "outside/translation_server/je_grammar.h"

namespace translation::je {

std::string_view
jointOf(const Ending&); // "and", "if": what joins the clause to the next one; empty: nothing does
bool standsBeforeClause(std::string_view joint);
bool tellsOrThinks(const JapaneseWord& verb);
bool readsSignals(const JapaneseWord& verb); // 受信: what a device does
bool checksState(const JapaneseWord& verb);  // 汚れていないか見る
bool isSubject(const Nominal&);
bool isInstitution(const Nominal&);                 // a town, the police, a school: it acts as people do
bool speaksForItself(const Nominal&);               // a person, a firm or an institution
bool isJudgement(const JapaneseWord& adjective);    // 大変, 大切: it tells of a deed, and of no thing
void keepSpansInOrder(std::vector<Nominal>& parts); // 9時から17時まで
// Whether the clause that ends with `condition` before word `at` is a part of what somebody said.
bool isPartOfWhatIsSaid(const std::vector<JapaneseWord>& words, std::size_t at,
                        const JapaneseWord& condition);
// Out of `parts`: who told it, or was told
std::vector<Nominal> takeHearers(std::vector<Nominal>& parts, const std::vector<JapaneseWord>& words);

} // namespace translation::je
