// Numbers of several words, and amounts in the order in which the grammar reads them.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <string>
#include <vector>

namespace translation {

// "12", "8:30", "10%", "seven", and "2~3", which arrangeAmounts() makes of "two to three";
// "3|2" is a ratio.
bool isNumber(const std::string& word);
// Where the number ends that begins here: "5 million", "two hundred and fifty"; `first` when none does.
std::size_t endOfNumber(const std::vector<Token>&, std::size_t first);
// "$5 million" becomes "5 million dollars", "two to three weeks" and "2-3 weeks" become "2~3 weeks".
void arrangeAmounts(std::vector<Token>&);

} // namespace translation
