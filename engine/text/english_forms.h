// The English word forms that no rule of endings explains.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

// Also answers for words that only look inflected («evening»), with the word itself.
std::optional<std::u16string_view> BaseOfIrregularForm(std::u16string_view word);
std::vector<std::u16string> IrregularFormsOf(std::u16string_view base);

} // namespace mvtm
