/*
 * Converts between UTF-8 and UTF-16 and checks UTF-8, one code point at a time. Both readers take
 * characters off the front of a view through takeUtf8(); the writer joins surrogates with
 * takeCharacter() and encodes with appendUtf8(). Bad input does not stop a conversion but becomes
 * U+FFFD, so damage is reported by isValidUtf8() alone.
 */
#include "platform/text/cp932.h"

#include "platform/text/surrogates.h"

#include <cstdint>

namespace platform {

namespace {

constexpr char32_t Replacement = 0xFFFD;

// Takes one character off the front; Replacement (and one byte) for a sequence that is cut, overlong, a
// surrogate or out of range. `valid` turns false then.
char32_t takeUtf8(std::string_view& text, bool& valid)
{
    // The caller makes sure that the text is not empty.
    const auto lead = static_cast<unsigned char>(text[0]);
    if (lead < 0x80) {
        text.remove_prefix(1);
        return lead;
    }
    const std::size_t length = lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
    static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    // Keeps the payload bits of the lead byte: five, four or three. E3 81 82 starts with 3 and
    // grows to 0xC1 and then to 0x3042.
    char32_t character = lead & (0x7F >> length);
    bool good = lead >= 0xC2 && lead <= 0xF4 && text.size() >= length;
    for (std::size_t i = 1; good && i < length; ++i) {
        const auto next = static_cast<unsigned char>(text[i]);
        good = (next & 0xC0) == 0x80;
        character = character << 6 | (next & 0x3F);
    }
    good = good && character >= smallest[length] && character <= 0x10FFFF &&
           (character < 0xD800 || character > 0xDFFF);
    // A bad sequence gives up one byte only, so that a good character inside it is still found: E3
    // 81 41 gives two Replacements and then A.
    text.remove_prefix(good ? length : 1);
    valid = valid && good;
    return good ? character : Replacement;
}

void appendUtf8(std::string& text, char32_t character)
{
    const auto tail = [&](int shift) { return static_cast<char>(0x80 | ((character >> shift) & 0x3F)); };
    if (character < 0x80)
        text += static_cast<char>(character);
    else if (character < 0x800)
        text.append({static_cast<char>(0xC0 | character >> 6), tail(0)});
    else if (character < 0x10000)
        text.append({static_cast<char>(0xE0 | character >> 12), tail(6), tail(0)});
    else
        text.append({static_cast<char>(0xF0 | character >> 18), tail(12), tail(6), tail(0)});
}

} // namespace

std::string toUtf8(std::u16string_view text)
{
    std::string result;
    // Three bytes for each unit are enough, as a surrogate pair takes two units and four bytes.
    result.reserve(text.size() * 3);
    for (std::size_t i = 0; i < text.size();) {
        const char32_t character = takeCharacter(text, i);
        // A surrogate without its partner has no UTF-8 form.
        appendUtf8(result, character >= 0xD800 && character < 0xE000 ? Replacement : character);
    }
    return result;
}

std::u16string fromUtf8(std::string_view text)
{
    std::u16string result;
    result.reserve(text.size());
    for (bool valid = true; !text.empty();) {
        const char32_t character = takeUtf8(text, valid);
        if (character < 0x10000) {
            result += static_cast<char16_t>(character);
        } else {
            // U+1F600 less 0x10000 is 0xF600: the upper bits, 0x3D, give D83D and the lower ten,
            // 0x200, give DE00.
            result += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            result += static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return result;
}

bool isValidUtf8(std::string_view text)
{
    bool valid = true;
    // Stops at the first bad sequence; an empty text is valid.
    while (valid && !text.empty())
        takeUtf8(text, valid);
    return valid;
}

} // namespace platform
