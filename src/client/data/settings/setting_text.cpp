/*
 * Converts fonts, colours and window placements to and from the comma-separated texts of the
 * settings. Reading goes through readNumbers(), which fills an array that its caller has preset.
 * That preset decides what a missing number means: zero in LogFontFromText(), the present value in
 * WindowPlacement::readText(). Where a partial text is no use, as in readFontInfo() and
 * ColorFromText(), the caller compares the returned count instead. Writing goes through joined(),
 * and the order of the numbers must be the same in both ways.
 */
#include "client/data/settings/setting_text.h"

#include "client/data/settings/setting_records.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <charconv>

using platform::FontRecord;

namespace {

constexpr std::size_t FontNumbers = 10;

std::string joined(std::span<const int> numbers)
{
    std::string text;
    for (const int number : numbers)
        text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

// This is the stored order. setNumbers() takes the numbers back by the same places, so a change
// here needs the same change there.
std::array<int, FontNumbers> numbersOf(const FontRecord& font)
{
    return {font.height,       font.width,        font.escapement,    font.orientation, font.weight,
            font.characterSet, font.outPrecision, font.clipPrecision, font.quality,     font.pitchAndFamily};
}

void setNumbers(FontRecord& font, const std::array<int, FontNumbers>& numbers)
{
    // Only the low eight bits are kept: 128 stays 128, but 256 becomes 0.
    const auto byte = [&](std::size_t i) { return static_cast<std::uint8_t>(numbers[i]); };
    font.height = numbers[0];
    font.width = numbers[1];
    font.escapement = numbers[2];
    font.orientation = numbers[3];
    font.weight = numbers[4];
    font.italic = font.underline = font.strikeOut = 0;
    font.characterSet = byte(5);
    font.outPrecision = byte(6);
    font.clipPrecision = byte(7);
    font.quality = byte(8);
    font.pitchAndFamily = byte(9);
}

} // namespace

std::size_t readNumbers(std::string_view text, std::span<int> numbers)
{
    std::size_t count = 0;
    for (; count < numbers.size(); ++count) {
        text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
        // std::from_chars() takes a minus sign but no plus sign.
        if (text.starts_with('+'))
            text.remove_prefix(1);
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), numbers[count]);
        // A number too large for an int ends the reading too, and its element keeps the old value.
        // For "1,2,x" the third element fails and the result is 2.
        if (error != std::errc())
            break;
        text.remove_prefix(static_cast<std::size_t>(end - text.data()));
        // Only a comma directly behind the number leads on to the next, so "1 ,2" yields one
        // number.
        if (!text.starts_with(','))
            return count + 1;
        text.remove_prefix(1);
    }
    return count;
}

std::string fontInfoOf(const FontRecord& font)
{
    return joined(numbersOf(font));
}

std::string textFromLogFont(const FontRecord& font)
{
    return fontInfoOf(font) + ',' + font.face;
}

bool LogFontFromText(FontRecord& font, std::string_view text)
{
    if (text.empty())
        return false;
    std::array<int, FontNumbers> numbers{};
    readNumbers(text, numbers);
    font = {};
    setNumbers(font, numbers);

    // Steps over ten commas to reach the face. When no comma is left, the whole rest is removed;
    // when the text is already empty, the sum wraps round to 0 and nothing is removed.
    for (std::size_t i = 0; i < FontNumbers; ++i)
        text.remove_prefix(std::min(text.find(','), text.size() - 1) + 1);
    std::string face(platform::trimText(text)); // no trail byte is a comma
    std::erase(face, ',');
    // A face that does not fit with its closing zero is left out here, whereas setFace() by itself
    // would cut it.
    if (face.size() < sizeof font.face)
        setFace(font, face);
    return true;
}

bool readFontInfo(FontRecord& font, std::string_view text)
{
    std::array<int, FontNumbers> numbers{};
    if (readNumbers(text, numbers) < FontNumbers)
        return false;
    setNumbers(font, numbers);
    // Tested after the cut to eight bits, so a stored 256 becomes Japanese as well.
    if (font.characterSet == 0)
        font.characterSet = platform::CharacterSet::Japanese;
    return true;
}

void setFace(FontRecord& font, std::string_view face)
{
    // Clearing the whole array first leaves a zero behind the face, as at most all but one byte
    // are copied.
    std::ranges::fill(font.face, '\0');
    std::ranges::copy(platform::cutText(face, sizeof font.face - 1), font.face);
}

std::uint32_t ColorFromText(std::string_view text)
{
    std::array<int, 3> rgb{};
    if (readNumbers(text, rgb) < rgb.size())
        return 0;
    // "255,128,0" becomes 0x000080FF: red lies in the lowest byte.
    const auto part = [&](std::size_t i) { return static_cast<std::uint32_t>(rgb[i]) & 0xFF; };
    return part(0) | part(1) << 8 | part(2) << 16;
}

std::string textFromColor(std::uint32_t colour)
{
    return joined(std::array{int(colour & 0xFF), int(colour >> 8 & 0xFF), int(colour >> 16 & 0xFF)});
}

std::string numberedKey(std::string_view name, int number)
{
    return std::string(name) + (number < 10 ? "0" : "") + std::to_string(number);
}

std::string WindowPlacement::toText() const
{
    // The flags are unsigned and joined() takes int, so they are written separately.
    return std::to_string(flags) + ',' +
           joined(std::array{show, minimisedX, minimisedY, maximisedX, maximisedY, normal.left, normal.top,
                             normal.right, normal.bottom});
}

void WindowPlacement::readText(const std::string& text)
{
    std::array<int, 10> all{static_cast<int>(flags),
                            show,
                            minimisedX,
                            minimisedY,
                            maximisedX,
                            maximisedY,
                            normal.left,
                            normal.top,
                            normal.right,
                            normal.bottom};
    readNumbers(text, all);
    flags = static_cast<unsigned>(all[0]);
    show = all[1];
    minimisedX = all[2];
    minimisedY = all[3];
    maximisedX = all[4];
    maximisedY = all[5];
    normal = {all[6], all[7], all[8], all[9]};
}
