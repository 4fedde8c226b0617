// What rewriting the tokens of a sentence needs: looking at some, and putting others in their place.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

namespace translation {

using Tokens = std::vector<Token>;

// What the token says; nothing beyond the end.
inline const std::string& at(const Tokens& tokens, std::size_t i)
{
    static const std::string none;
    return i < tokens.size() ? tokens[i].lower : none;
}

// As the subject
inline bool isPersonalPronoun(const std::string& word)
{
    return isOneOf(word, {"i", "you", "he", "she", "it", "we", "they"});
}

// A part goes from one sign to the next.
inline bool endsPart(const Tokens& tokens, std::size_t i)
{
    return i >= tokens.size() || !tokens[i].isWord;
}

inline std::size_t beginOfPart(const Tokens& tokens, std::size_t i)
{
    while (i > 0 && tokens[i - 1].isWord)
        --i;
    return i;
}

inline std::size_t endOfPart(const Tokens& tokens, std::size_t i)
{
    while (!endsPart(tokens, i))
        ++i;
    return i;
}

inline void leaveOut(Tokens& tokens, std::size_t first, std::size_t count)
{
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first);
    tokens.erase(begin, begin + static_cast<std::ptrdiff_t>(count));
}

inline void insert(Tokens& tokens, std::size_t i, std::string word)
{
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                  {tokens[std::min(i, tokens.size() - 1)].place, std::move(word)});
}

// The words in the place of `count` tokens; each stands for all of them.
inline void replace(Tokens& tokens, std::size_t first, std::size_t count,
                    std::initializer_list<std::string> words)
{
    const Range place{tokens[first].place.start,
                      tokens[first + count - 1].place.end() - tokens[first].place.start};
    leaveOut(tokens, first, count);
    Tokens added;
    for (const std::string& word : words)
        added.push_back({place, word});
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(first), added.begin(), added.end());
}

} // namespace translation
