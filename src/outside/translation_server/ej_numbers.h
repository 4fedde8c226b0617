// Numbers, months and days of English as words, and what Japanese counts with.
#pragma once

#include "outside/translation_server/sentence.h"

#include <string>
#include <string_view>

namespace translation::ej {

Text digitsOf(long long number);
// "eight" is 8, "5 million" 500万, "two hundred and fifty" 250; empty for other words.
Text numberWord(const std::string& words);
bool isYear(const Text& number);
// "8:30" is 8時30分; empty for other numbers, such as the ratio 16:9.
Text clockTime(const Text& number);

// What things are counted with: 3冊の本. Empty for those that take the general つ.
Text classifierOf(const std::string& noun);
// "about 20": 約20. Empty for other words.
std::u16string_view amountText(const std::string& word);

bool isTime(const std::string& words); // "last year"
int monthOf(const std::string& lemma); // 1 to 12; 0 for other words
bool isDayWord(const std::string& lemma);

} // namespace translation::ej
