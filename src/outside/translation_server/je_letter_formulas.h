// What every letter says in much the same words: greetings of the season, thanks, apologies and good wishes.
#pragma once

#include <span>
#include <string_view>
#include <utility>

namespace translation::je {

// "(a|b|)" stands for one of these.
using FormulaPattern = std::pair<std::u16string_view, std::string_view>;
std::span<const FormulaPattern> letterFormulas();

} // namespace translation::je
