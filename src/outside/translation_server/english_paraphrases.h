// What letters, reports and talk say in set phrases is read as the plain words that mean the same: "keep me
// posted" as "keep me informed", "took a quick look at" as "looked at".
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <span>
#include <string_view>
#include <vector>

namespace translation {

// `said` has a part for each word: "a/b" is either of them, "?a" may be left out, "=a/b" is kept and stands
// in `plain` as "1", the next ones as "2" and so on; "?=a" is kept if it is there. "~take" is any form of the
// verb, which "~look" in `plain` takes over. "MY" is any of "my", "your" …, likewise "ME", "I", "BE" and "IS".
// "@" is what a verb holds between its parts, one to six words, and is kept too. "since_yesterday" is one
// word, which the dictionary has. "^" is the beginning of a sentence or of a part of it, "$" the end.
struct Paraphrase
{
    std::string_view said, plain;
};
std::span<const Paraphrase> everydayParaphrases(); // english_everyday.cpp

void saySetPhrasesPlainly(std::vector<Token>&);

} // namespace translation
