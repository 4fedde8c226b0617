// Code page 932 text: the editor's own text form.
//
// Sentences, attributes, phrases, limits and files count the bytes of this encoding, so everything that
// walks, cuts or searches such text must respect its double-byte characters: the second byte of many of them
// looks like a backslash, a letter or even a lead byte. Use the functions here instead of those of the
// standard library. The conversion follows the Windows table (0x8160 is U+FF5E, NEC and IBM rows) and yields
// exactly one character of text for every UTF-16 unit and back. Everything here is stateless and thread-safe.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

constexpr bool isLeadByte(unsigned char byte)
{
    return (byte >= 0x81 && byte <= 0x9F) || (byte >= 0xE0 && byte <= 0xFC);
}

constexpr bool isTrailByte(unsigned char byte)
{
    return byte >= 0x40 && byte <= 0xFC && byte != 0x7F;
}

// The bytes of the character that begins at `position`: 2 for a lead byte with a trail byte behind it, else 1
// (so a lone lead byte at the end never reads past the text). 0 at or behind the end.
std::size_t characterLength(std::string_view text, std::size_t position);

// The start of the character that holds the byte at `position` (the size of the text at its end).
std::size_t characterStart(std::string_view text, std::size_t position);

// The start of the character before `position`; 0 at the beginning.
std::size_t previousCharacter(std::string_view text, std::size_t position);

// The longest beginning of `text` that has at most `bytes` bytes and ends between two characters.
std::string_view cutText(std::string_view text, std::size_t bytes);

// Searches that match whole characters only; std::string_view::npos when there is none.
std::size_t findCharacter(std::string_view text, char wanted, std::size_t from = 0);
std::size_t findLastCharacter(std::string_view text, char wanted);
std::size_t findText(std::string_view text, std::string_view wanted, std::size_t from = 0);

// Without blanks, tabs and line breaks at both ends (the ideographic space stays).
std::string_view trimText(std::string_view text);
// Without white space at both ends, ideographic spaces included: for what a user typed.
std::string_view trimSpaces(std::string_view text);

// ASCII letters only; double-byte characters keep their second byte.
std::string toLowerAscii(std::string_view text);
bool equalIgnoringCase(std::string_view left, std::string_view right);

// What becomes of a character that code page 932 does not have.
enum class Unmappable {
    NearEquivalent,     // the same in plainer characters (— to ―, é to e, ﬁ to fi), then "?"
    QuestionMark,       // "?" at once
    CharacterReference, // no equivalents are used: "&#8212;", for HTML and SGML documents
};

struct NarrowText
{
    std::string text;
    std::size_t lost = 0;   // characters that became "?"
    char32_t firstLost = 0; // the first of them
    explicit operator bool() const { return lost == 0; }
};

// `starts` receives, for every UTF-16 unit of the text, where its bytes begin.
[[nodiscard]] NarrowText toCp932(std::u16string_view text, Unmappable policy = Unmappable::NearEquivalent,
                                 std::vector<std::size_t>* starts = nullptr);

struct WideText
{
    std::u16string text;
    std::size_t invalid = 0; // bytes that are no character; each became U+30FB, as on Windows
};

[[nodiscard]] WideText decodeCp932(std::string_view text);
std::u16string fromCp932(std::string_view text);

// UTF-8, for paths, messages and the files of today. Invalid sequences become U+FFFD.
std::string toUtf8(std::u16string_view text);
std::u16string fromUtf8(std::string_view text);
bool isValidUtf8(std::string_view text);

} // namespace platform
