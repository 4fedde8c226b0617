// How a word came to be written wrongly: what hands and ears usually do to it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace bexlam {

// The less, the likelier it is that `written` was meant to be `meant`; both in lower case.
double slipCost(std::string_view written, std::string_view meant);

// The word with letters doubled, or single where they were double, in one place or two.
std::vector<std::string> doublingsOf(const std::string& word);

} // namespace bexlam
