// The word that a double click means: the characters of one script around a position.
#pragma once

#include <cstddef>
#include <string_view>

namespace platform {

struct WordExtent
{
    std::size_t start = 0, end = 0; // bytes; equal when there is no character at the position
};

WordExtent GetWordExtent(std::string_view text, std::size_t position);

// The Japanese word at the position or ending there, with the kana that inflect it: 調べました. Particles
// behind a noun come along.
WordExtent GetInflectedWord(std::string_view text, std::size_t position);

} // namespace platform
