// The English word forms that no rule of endings explains.
#pragma once

#include <optional>
#include <string_view>

namespace mvtm {

// Also answers for words that only look inflected («evening»), with the word itself.
std::optional<std::u16string_view> BaseOfIrregularForm(std::u16string_view word);

} // namespace mvtm
