// What those who read predicates ask of words and noun phrases.
#pragma once

#include "outside/translation_server/je_grammar.h"

namespace translation::je {

std::string_view
jointOf(const Ending&); // "and", "if": what joins the clause to the next one; empty: nothing does
bool standsBeforeClause(std::string_view joint);
bool tellsOrThinks(const JapaneseWord& verb);
bool isSubject(const Nominal&);

} // namespace translation::je
