// What an English noun means by what it stands with: the strings of a guitar are 弦, those that a program
// searches are 文字列. The lists are in ../dictionary/basic/senses and have the form that verb_senses.h
// tells:
//
//     the_string of/n:Instrument = 弦        one of these roles is enough
//     the_case of:Alcohol = 箱
//
// o       the verb whose object it is ("break", and "look at" with its preposition)
// s       the verb whose subject it is
// is      its adjective, or what it is said to be
// n       the noun before it in a compound; "head": the one behind it
// of      what stands behind it with "of", or whose it is ("the watch has a white face")
//         so do "for", "in" …; "manyof:*": that is plural
// whose   only what owns it: "his", "the guitar's"
// part    the noun before "of": "a pack of cards"
// after   the preposition before it; "host": the noun before that preposition
// and     what stands in a row with it
// det     its article, pronoun or number; "many:*": it is plural, "one:*": it isn't
// by      any of the words above that are no "det", "after", "many" or "one"
// near    any other noun, verb or adjective of the sentence
//
// When no line fits, the company of the noun decides: english_noun_company.txt lists for each meaning the
// words that speak for it, in lines that begin with "amid_".
//
// The kinds "Of…" (OfSewing, OfCourt) hold words that tell what a sentence speaks of.
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <vector>

namespace translation {

// Puts the meaning first that fits. What the user chose or registered stays before it.
void chooseNounMeanings(std::vector<EnglishWord>&);

} // namespace translation
