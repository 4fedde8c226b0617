// What the text model knows of the bytes of code page 932: their classes, the attribute word that goes with
// every byte of a sentence, and the normal form of text that enters a document. Searching, cutting and
// converting such text is in platform/text/cp932.h.
#pragma once

#include "platform/text/cp932.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace model {

// One for each byte of a sentence text and one for the terminator behind it.
using AttributeWord = std::uint16_t;

namespace Attribute {
enum : AttributeWord {
    ColourMask = 0x007F,  // index into the colour table
    DisplayMask = 0x0380, // left to the panes
    Counted = 0x0800,     // part of the visible text: positions, lengths and copies count only such bytes
    ClassMask = 0xF000,

    Single = 0x0000,   // printable single-byte character
    Lead = 0x1000,     // first byte of a double-byte character
    Trail = 0x2000,    // second byte; given by position, never by the classifier
    Other = 0x3000,    // control and undefined bytes
    Space = 0x4000,    // blank, tab and line breaks
    Marker = 0x5000,   // 0x1A and 0x1B
    HalfKana = 0x6000, // half-width katakana; widened when text enters a document
    Separator = 0x7000,

    PlainColour = 1,
    Terminator = Marker | Counted,
    TypedSpace = Space | Counted | PlainColour,
};
}

constexpr AttributeWord classOf(AttributeWord word)
{
    return word & Attribute::ClassMask;
}
constexpr bool isCounted(AttributeWord word)
{
    return word & Attribute::Counted;
}
// Counted and of a class that takes a place in the visible text.
constexpr bool isUnit(AttributeWord word)
{
    const AttributeWord c = classOf(word);
    return isCounted(word) && (c <= Attribute::Trail || c == Attribute::Space);
}

AttributeWord ClassifyByte(unsigned char byte);

constexpr bool IsHalfWidthKana(unsigned char byte)
{
    return byte >= 0xA0 && byte <= 0xDF;
}
constexpr bool IsLineBreakByte(unsigned char byte)
{
    return byte >= 0x0A && byte <= 0x0D;
}
constexpr bool IsSpaceByte(unsigned char byte)
{
    return (byte >= 0x09 && byte <= 0x0D) || byte == 0x20;
}
// What a pane accepts as typed single-byte input.
constexpr bool IsPlainByte(unsigned char byte)
{
    return byte == 0x09 || byte == 0x0A || byte == 0x0D || (byte >= 0x20 && byte <= 0x7E) ||
           IsHalfWidthKana(byte);
}
bool IsWordDelimiter(unsigned char byte, bool bracketsBelongToWords = false);

// A double-byte character as one number, its lead byte high.
using DoubleByte = std::uint16_t;
enum class CharacterKind { Unknown = -1, Symbol = 0, Katakana = 1, Hiragana = 2, Kanji = 3 };
CharacterKind DoubleByteKind(DoubleByte character); // full-width letters and digits count as Kanji

// The ASCII quote for a double-byte curly one, else 0.
char CurlyQuoteToAscii(DoubleByte character);

// The full-width form of a half-width katakana byte.
DoubleByte WidenHalfKana(unsigned char byte);
// The full-width katakana `before` with the half-width voiced (0xDE) or semi-voiced (0xDF) mark behind it
// made one character; 0 when they do not merge.
DoubleByte MergeVoicedMark(DoubleByte before, unsigned char mark);

enum class EightBit {
    Japanese,      // bytes from 0x80 are code page 932
    Transliterate, // they are Western letters, and become ASCII texts
};

// The form in which text is stored: every line break one LF, katakana full-width, control bytes and broken
// double-byte characters dropped. Stops at a NUL.
std::string NormalizeText(std::string_view source, bool asciiQuotes, EightBit eightBit = EightBit::Japanese);
// The same for find and replace texts, in place; true when the text changed.
bool NormalizeKanaInString(std::string& text);
// Stored text without its line breaks: between English words a blank stands for each.
std::string JoinLines(std::string text, bool english);

struct SjisCheck
{
    bool valid = false;      // well-formed code page 932 text
    bool endsInLead = false; // ... whose last character lacks its second byte
    bool endsInCr = false;
    explicit operator bool() const { return valid; }
};
SjisCheck IsSjisBoundary(std::string_view text);

enum class TagClass { None = 0, Tags = 1, DollarTags = 2 }; // DollarTags: some "<" is followed by "$"
TagClass DetectTags(std::string_view text);

} // namespace model
