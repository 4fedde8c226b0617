// Headers and footers of printed pages: up to three texts, separated by "|", with codes for title, page, date
// and time. A backslash makes the sign behind it part of the text.
#pragma once

#include "platform/files/path.h"
#include "platform/system/time.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

// Left, centre and right.
std::array<std::u16string, 3> splitHeader(std::u16string_view text);

// What the codes of EditorTables::printCodes stand for.
struct HeaderFields
{
    std::u16string title;
    platform::Path path; // empty for a new document
    int page = 1, pages = 1;
    std::array<std::string, 4> pictures; // UTF-8: date, date with era, time, time in words
    platform::LocalTime now;
    std::optional<platform::LocalTime> changed; // none: its codes stay as they are
};
std::u16string fillHeader(std::u16string_view text, const HeaderFields& fields);
