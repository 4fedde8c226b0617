// An English text as the checker sees it: sentences, and the words and marks in them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace bexlam {

struct Span
{
    int start = 0, length = 0;
    int end() const { return start + length; }
    bool operator==(const Span&) const = default;
};

struct Token
{
    enum class Kind {
        Word,
        Mark,
        Other // numbers, addresses, names of files and commands: nothing that has a spelling
    };
    Kind kind = Kind::Mark;
    Span span;
    std::string text, lower;
    bool afterBlank = false;
};

// The bytes up to the next sentence; the blanks and line breaks behind a sentence belong to it.
std::size_t sentenceLength(std::string_view text);

std::vector<Token> tokensOf(std::string_view sentence);

std::string lowered(std::string_view word);
std::string capitalized(std::string word);
bool isCapitalized(std::string_view word);
bool isAllCapitals(std::string_view word);

} // namespace bexlam
