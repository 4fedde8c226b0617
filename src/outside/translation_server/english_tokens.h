// The words and signs of an English text.
#pragma once

#include "outside/translation_server/sentence.h"

#include <string>
#include <string_view>
#include <vector>

namespace translation {

struct Token
{
    Range place;
    std::string lower; // as the grammar sees it: "don't" is "do" and "not"
    bool isWord = true;
};

// Places where something else begins, such as a link: most words end there, too.
using Borders = std::vector<int>;

std::vector<Token> tokensOf(const Text&, Range part, const Borders& = {});
// Without the signs.
std::vector<Range> englishTokens(const Text&, Range part, const Borders& = {});

// UTF-8, ASCII letters in lower case, and a plain apostrophe for a curled one.
std::string asciiLower(std::u16string_view);
Text sub(const Text&, Range);
// Web pages hold some characters as names: "&mdash;", "&#8212;". The length of a name that begins here, else
// 0.
int characterName(const Text&, int start, int end);
bool isEnglishLetter(char16_t);
// An address, a path or an option of a program, which is written the same in every language.
bool isIdentifier(std::u16string_view word);
bool isDigit(char16_t);
// "seven" is 7, "twenty-five" 25; 0 for other words and from a hundred on.
int spelledNumber(std::string_view lower);
bool isWeekday(const std::string& lower);
// "click", "pressing": what is done to a button, whose name follows
bool choosesControl(const std::string& lower);

} // namespace translation
