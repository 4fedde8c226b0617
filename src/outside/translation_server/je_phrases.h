// Japanese phrases that mean something as a whole: the formulas of letters, and pairs such as 背が高い.
#pragma once

#include "outside/translation_server/sentence.h"

#include <map>

namespace translation::je {

struct Formula
{
    std::size_t length = 0; // in characters; 0: none
    std::string_view english;
};

// The formula of letters and greetings that the text begins with.
Formula formulaAt(const Text& text);
bool mayBeginFormula(char16_t first);

// What a noun and a predicate say together: 背 and 高い are "tall", whatever particle stands between them.
struct Pair
{
    std::string english;
    bool isVerb = true;
    std::map<std::string, std::string> particles; // before it: 子供の面倒を見る has を for の
};

// 田中部長 is "Manager Tanaka"; empty for other words.
std::u16string_view titleOf(std::string_view office);

// 事前に is "in advance"; empty for other texts.
bool mayBeginAdverbial(char16_t first);
std::string_view adverbialPhrase(std::string_view text);

} // namespace translation::je
