// How far the token at the beginning of a text reaches. The alignment of words cuts texts by these measures.
#pragma once

#include <cstddef>
#include <string_view>

namespace mvtm {

std::size_t NumberRunLength(std::u16string_view text); // digits, each "," and "." followed by a digit
std::size_t TokenLength(std::u16string_view text, std::u16string_view separators);

// A markup tag or pattern variable with all tags inside it: «<b>», «</b>», «<$name>». 0 for none; one that is
// not closed reaches to the end.
std::size_t TagLength(std::u16string_view text);

} // namespace mvtm
