// Hashes by which texts find their equals. They are stored in index files, whose format number changes with
// them.
#pragma once

#include <cstdint>
#include <string_view>

namespace mvtm {

struct LanguageInfo;

// The same for texts that are equal but for case, width, blanks and punctuation.
std::uint32_t contentKey(std::u16string_view plainText);

// The same for texts that are equal but for numbers, dates, times and weekdays, and for a few more whose
// other words happen to be the same. NoFrame for a text that holds nothing else.
inline constexpr std::uint32_t NoFrame = 0;
std::uint32_t frameKey(std::u16string_view normalForm, const LanguageInfo& language);

} // namespace mvtm
