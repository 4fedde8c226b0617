// A font as settings, files and the memory module's exports hold it: 60 bytes, plain data without Qt.
#pragma once

#include <cstdint>

namespace platform {

namespace CharacterSet {
enum : std::uint8_t { Western = 0, Default = 1, Japanese = 128 };
}

struct FontRecord
{
    std::int32_t height = 0; // below 0: size of the letters in pixels; above 0: height of the line
    std::int32_t width = 0, escapement = 0, orientation = 0;
    std::int32_t weight = 400;
    std::uint8_t italic = 0, underline = 0, strikeOut = 0;
    std::uint8_t characterSet = CharacterSet::Default;
    std::uint8_t outPrecision = 0, clipPrecision = 0, quality = 0, pitchAndFamily = 0;
    char face[32] = {}; // code page 932, ended by a zero byte
};
static_assert(sizeof(FontRecord) == 60);

} // namespace platform
