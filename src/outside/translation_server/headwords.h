// Under which headwords dictionaries have the words of a text that a user picked: "行きました" stands under
// 行く, "took care of" under "take care of". All texts are UTF-8.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

#include <string>
#include <string_view>
#include <vector>

namespace translation {

bool isJapanese(std::string_view utf8); // has a character that no English word has

// The text itself first, then what it may be a form of; only a dictionary tells which of them exist. A blank
// text has none.
std::vector<std::string> headwordsOf(std::string_view text, const JapaneseAnalyser&);

// The words of a longer text, each once, without particles, endings and signs.
std::vector<std::string> contentWordsOf(std::string_view text, const JapaneseAnalyser&);

} // namespace translation
