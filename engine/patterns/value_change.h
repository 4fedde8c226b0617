// The one value in which two sentences differ, and what follows from it for a translation.
#pragma once

#include "engine/include/engine_api.h"
#include "engine/values/recognized_value.h"

#include <optional>
#include <string>
#include <string_view>

namespace mvtm {

struct LanguageInfo;

struct ValueChange
{
    RecognizedValue before, after;
    Span place; // of the value afterwards
};

// None when the sentences differ in anything else, or not at all. The options say what counts as a
// difference.
std::optional<ValueChange> findValueChange(std::u16string_view before, std::u16string_view after,
                                           const LanguageInfo& language, std::uint32_t searchOptions);

// Writes the new value where the translation holds the old one, and answers its place. None, with the
// translation as it was, when the old value does not stand there exactly once.
std::optional<Span> replaceValue(std::u16string& translation, const ValueChange& change,
                                 const LanguageInfo& language);

} // namespace mvtm
