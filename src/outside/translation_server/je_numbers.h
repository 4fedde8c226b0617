// Japanese numbers, and what is counted with them, in English.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

Text westernNumber(const Text& number); // "1400万" is 14,000,000, "二十五" 25
// As the settings want numbers: "100", "one hundred", or "one hundred (100)" for contracts.
Text numberText(const Text& digits, const Style& style);

Text monthName(const Text& number);                      // empty for numbers that are no month
Text unitName(const std::string& unit, bool isSingular); // 時間 is "hours"; empty for others

} // namespace translation::je
