#include "platform/text/cp932.h"

#include "platform/text/surrogates.h"

#include <iconv.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <stdexcept>

namespace platform {

namespace {

constexpr char16_t Missing = 0xFFFF;
constexpr char16_t InvalidMark = 0x30FB; // what Windows shows for bytes that are no character

// Both directions of the code page, made once from the system's converter. Where several codes mean one
// character, the converter's own choice is the one that Windows writes.
struct Table
{
    std::array<char16_t, 0x10000> wide;        // by code: one byte, or lead and trail
    std::array<std::uint16_t, 0x10000> narrow; // by character; 0 for none (U+0000 is handled apart)

    Table()
    {
        wide.fill(Missing);
        narrow.fill(0);
        const iconv_t decode = iconv_open("UTF-16LE", "CP932"), encode = iconv_open("CP932", "UTF-16LE");
        if (decode == iconv_t(-1) || encode == iconv_t(-1))
            throw std::runtime_error("the C library has no converter for code page 932");
        for (unsigned lead = 0; lead < 0x100; ++lead) {
            if (!isLeadByte(static_cast<unsigned char>(lead))) {
                add(decode, encode, lead, 1);
                continue;
            }
            for (unsigned trail = 0x40; trail <= 0xFC; ++trail)
                if (trail != 0x7F)
                    add(decode, encode, lead << 8 | trail, 2);
        }
        iconv_close(decode);
        iconv_close(encode);
        addPrivateCharacters();
    }

private:
    void add(iconv_t decode, iconv_t encode, unsigned code, std::size_t length)
    {
        char bytes[2] = {static_cast<char>(length == 2 ? code >> 8 : code), static_cast<char>(code)};
        unsigned char out[4];
        char *in = bytes, *to = reinterpret_cast<char*>(out);
        std::size_t inLeft = length, outLeft = sizeof out;
        if (iconv(decode, &in, &inLeft, &to, &outLeft) == std::size_t(-1) || outLeft != 2) {
            iconv(decode, nullptr, nullptr, nullptr, nullptr);
            return;
        }
        const auto character = static_cast<char16_t>(out[0] | out[1] << 8);
        wide[code] = character;
        unsigned char back[4];
        in = reinterpret_cast<char*>(out), to = reinterpret_cast<char*>(back);
        inLeft = 2, outLeft = sizeof back;
        if (iconv(encode, &in, &inLeft, &to, &outLeft) == std::size_t(-1)) {
            iconv(encode, nullptr, nullptr, nullptr, nullptr);
            narrow[character] = static_cast<std::uint16_t>(code);
        } else {
            narrow[character] = static_cast<std::uint16_t>(outLeft == 2 ? back[0] << 8 | back[1] : back[0]);
        }
    }

    void pair(unsigned code, char16_t character)
    {
        wide[code] = character;
        narrow[character] = static_cast<std::uint16_t>(code);
    }

    // Codes without a character in the standards, which Windows carries through unchanged.
    void addPrivateCharacters()
    {
        pair(0x80, 0x80);
        pair(0xA0, 0xF8F0);
        pair(0xFD, 0xF8F1), pair(0xFE, 0xF8F2), pair(0xFF, 0xF8F3);
        char16_t character = 0xE000; // rows of the user
        for (unsigned lead = 0xF0; lead <= 0xF9; ++lead)
            for (unsigned trail = 0x40; trail <= 0xFC; ++trail)
                if (trail != 0x7F)
                    pair(lead << 8 | trail, character++);
        pair(0x5C, '\\');
        pair(0x7E, '~');
    }
};

const Table& table()
{
    static const Table only;
    return only;
}

struct Equivalent
{
    char16_t character;
    const char16_t* text;
};

// Sorted by character. Signs that code page 932 has in another form come first to mind for a typist.
constexpr Equivalent equivalents[] = {
    {0x00A0, u" "},   {0x00A1, u"!"},   {0x00A5, u"￥"},   {0x00A6, u"|"},  {0x00A9, u"(C)"}, {0x00AA, u"a"},
    {0x00AB, u"≪"},   {0x00AD, u"-"},   {0x00AE, u"(R)"},  {0x00AF, u"￣"}, {0x00B2, u"2"},   {0x00B3, u"3"},
    {0x00B5, u"μ"},   {0x00B7, u"・"},  {0x00B8, u","},    {0x00B9, u"1"},  {0x00BA, u"o"},   {0x00BB, u"≫"},
    {0x00BC, u"1/4"}, {0x00BD, u"1/2"}, {0x00BE, u"3/4"},  {0x00BF, u"?"},  {0x00C0, u"A"},   {0x00C1, u"A"},
    {0x00C2, u"A"},   {0x00C3, u"A"},   {0x00C4, u"A"},    {0x00C5, u"A"},  {0x00C6, u"AE"},  {0x00C7, u"C"},
    {0x00C8, u"E"},   {0x00C9, u"E"},   {0x00CA, u"E"},    {0x00CB, u"E"},  {0x00CC, u"I"},   {0x00CD, u"I"},
    {0x00CE, u"I"},   {0x00CF, u"I"},   {0x00D0, u"D"},    {0x00D1, u"N"},  {0x00D2, u"O"},   {0x00D3, u"O"},
    {0x00D4, u"O"},   {0x00D5, u"O"},   {0x00D6, u"O"},    {0x00D8, u"O"},  {0x00D9, u"U"},   {0x00DA, u"U"},
    {0x00DB, u"U"},   {0x00DC, u"U"},   {0x00DD, u"Y"},    {0x00DE, u"T"},  {0x00DF, u"ss"},  {0x00E0, u"a"},
    {0x00E1, u"a"},   {0x00E2, u"a"},   {0x00E3, u"a"},    {0x00E4, u"a"},  {0x00E5, u"a"},   {0x00E6, u"ae"},
    {0x00E7, u"c"},   {0x00E8, u"e"},   {0x00E9, u"e"},    {0x00EA, u"e"},  {0x00EB, u"e"},   {0x00EC, u"i"},
    {0x00ED, u"i"},   {0x00EE, u"i"},   {0x00EF, u"i"},    {0x00F0, u"d"},  {0x00F1, u"n"},   {0x00F2, u"o"},
    {0x00F3, u"o"},   {0x00F4, u"o"},   {0x00F5, u"o"},    {0x00F6, u"o"},  {0x00F8, u"o"},   {0x00F9, u"u"},
    {0x00FA, u"u"},   {0x00FB, u"u"},   {0x00FC, u"u"},    {0x00FD, u"y"},  {0x00FE, u"t"},   {0x00FF, u"y"},
    {0x0131, u"i"},   {0x0141, u"L"},   {0x0142, u"l"},    {0x0152, u"OE"}, {0x0153, u"oe"},  {0x0160, u"S"},
    {0x0161, u"s"},   {0x0178, u"Y"},   {0x017D, u"Z"},    {0x017E, u"z"},  {0x2002, u" "},   {0x2003, u" "},
    {0x2009, u" "},   {0x200B, u""},    {0x2011, u"-"},    {0x2012, u"-"},  {0x2013, u"-"},   {0x2014, u"―"},
    {0x2016, u"∥"},   {0x201A, u","},   {0x201E, u"\""},   {0x2022, u"・"}, {0x202F, u" "},   {0x2039, u"<"},
    {0x203A, u">"},   {0x20AC, u"EUR"}, {0x2122, u"(TM)"}, {0x2212, u"－"}, {0x301C, u"～"},  {0x3099, u"゛"},
    {0x309A, u"゜"},  {0xFEFF, u""},
};

const char16_t* nearEquivalent(char16_t character)
{
    const auto* found = std::lower_bound(std::begin(equivalents), std::end(equivalents), character,
                                         [](const Equivalent& e, char16_t c) { return e.character < c; });
    return found != std::end(equivalents) && found->character == character ? found->text : nullptr;
}

// Texts from some systems hold が as two characters, か and a combining mark. 0 when they do not combine.
char16_t combinedKana(char16_t kana, char32_t mark)
{
    constexpr char32_t Voiced = 0x3099, SemiVoiced = 0x309A;
    constexpr std::u16string_view voiced = u"かきくけこさしすせそたちつてとはひふへほ"
                                           u"カキクケコサシスセソタチツテトハヒフヘホ",
                                  semiVoiced = u"はひふへほハヒフヘホ";
    if (mark == Voiced && kana == u'ウ')
        return u'ヴ';
    if (mark == Voiced && voiced.find(kana) != voiced.npos)
        return static_cast<char16_t>(kana + 1);
    return mark == SemiVoiced && semiVoiced.find(kana) != semiVoiced.npos ? static_cast<char16_t>(kana + 2)
                                                                          : char16_t(0);
}

// Combining accents, and selectors of a character's variant: without them it is still the same character.
bool onlyChangesForm(char32_t character)
{
    return (character >= 0x300 && character <= 0x36F) || (character >= 0xFE00 && character <= 0xFE0F) ||
           (character >= 0xE0100 && character <= 0xE01EF);
}

bool appendNarrow(std::string& text, char16_t character)
{
    if (character == 0) {
        text += '\0';
        return true;
    }
    const unsigned code = table().narrow[character];
    if (code == 0)
        return false;
    if (code > 0xFF)
        text += static_cast<char>(code >> 8);
    text += static_cast<char>(code);
    return true;
}

bool isBlank(char byte)
{
    return byte == ' ' || byte == '\t' || byte == '\r' || byte == '\n';
}

char lowerAscii(char byte)
{
    return byte >= 'A' && byte <= 'Z' ? static_cast<char>(byte + ('a' - 'A')) : byte;
}

} // namespace

std::size_t characterLength(std::string_view text, std::size_t position)
{
    if (position >= text.size())
        return 0;
    const bool isDouble = isLeadByte(static_cast<unsigned char>(text[position])) &&
                          position + 1 < text.size() &&
                          isTrailByte(static_cast<unsigned char>(text[position + 1]));
    return isDouble ? 2 : 1;
}

std::size_t characterStart(std::string_view text, std::size_t position)
{
    if (position >= text.size())
        return text.size();
    // A byte that cannot lead ends a character for certain: walk from behind the last such byte.
    std::size_t start = position;
    while (start > 0 && isLeadByte(static_cast<unsigned char>(text[start - 1])))
        --start;
    while (start < position) {
        const std::size_t next = start + characterLength(text, start);
        if (next > position)
            break;
        start = next;
    }
    return start;
}

std::size_t previousCharacter(std::string_view text, std::size_t position)
{
    return position == 0 ? 0 : characterStart(text, std::min(position, text.size()) - 1);
}

std::string_view cutText(std::string_view text, std::size_t bytes)
{
    return text.size() <= bytes ? text : text.substr(0, characterStart(text, bytes));
}

std::size_t findCharacter(std::string_view text, char wanted, std::size_t from)
{
    return findText(text, std::string_view(&wanted, 1), from);
}

std::size_t findLastCharacter(std::string_view text, char wanted)
{
    for (std::size_t position = text.size(); position > 0;) {
        position = previousCharacter(text, position);
        if (text[position] == wanted && characterLength(text, position) == 1)
            return position;
    }
    return std::string_view::npos;
}

std::size_t findText(std::string_view text, std::string_view wanted, std::size_t from)
{
    if (wanted.empty())
        return from <= text.size() ? from : std::string_view::npos;
    for (std::size_t found = text.find(wanted, from); found != std::string_view::npos;
         found = text.find(wanted, found + 1)) {
        const bool wholeEnd = characterStart(text, found + wanted.size()) == found + wanted.size();
        if (characterStart(text, found) == found && wholeEnd)
            return found;
    }
    return std::string_view::npos;
}

std::string_view trimText(std::string_view text)
{
    while (!text.empty() && isBlank(text.front()))
        text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) // no trail byte is a blank
        text.remove_suffix(1);
    return text;
}

std::string_view trimSpaces(std::string_view text)
{
    constexpr std::string_view ideographicSpace = "\x81\x40";
    const auto isSpace = [&](std::string_view character) {
        return character == ideographicSpace || character == " " ||
               (character[0] >= '\t' && character[0] <= '\r');
    };
    while (!text.empty() && isSpace(text.substr(0, characterLength(text, 0))))
        text.remove_prefix(characterLength(text, 0));
    while (!text.empty() && isSpace(text.substr(previousCharacter(text, text.size()))))
        text.remove_suffix(text.size() - previousCharacter(text, text.size()));
    return text;
}

std::string toLowerAscii(std::string_view text)
{
    std::string lower(text);
    for (std::size_t i = 0; i < lower.size(); i += characterLength(text, i))
        if (characterLength(text, i) == 1)
            lower[i] = lowerAscii(lower[i]);
    return lower;
}

bool equalIgnoringCase(std::string_view left, std::string_view right)
{
    return left.size() == right.size() && toLowerAscii(left) == toLowerAscii(right);
}

NarrowText toCp932(std::u16string_view text, Unmappable policy)
{
    NarrowText result;
    result.text.reserve(text.size() * 2);
    for (std::size_t i = 0; i < text.size();) {
        const char32_t character = takeCharacter(text, i);
        if (character < 0x10000 && appendNarrow(result.text, static_cast<char16_t>(character)))
            continue;
        if (policy == Unmappable::CharacterReference) {
            result.text += "&#" + std::to_string(static_cast<std::uint32_t>(character)) + ";";
            continue;
        }
        if (policy == Unmappable::NearEquivalent && i > 1) {
            if (onlyChangesForm(character))
                continue;
            if (const char16_t kana = combinedKana(text[i - 2], character)) {
                result.text.resize(result.text.size() - 2);
                appendNarrow(result.text, kana);
                continue;
            }
        }
        const char16_t* near = policy == Unmappable::NearEquivalent && character < 0x10000
                                   ? nearEquivalent(static_cast<char16_t>(character))
                                   : nullptr;
        if (near) {
            for (; *near; ++near)
                appendNarrow(result.text, *near);
            continue;
        }
        result.text += '?';
        if (result.lost++ == 0)
            result.firstLost = character;
    }
    return result;
}

WideText decodeCp932(std::string_view text)
{
    WideText result;
    result.text.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t length = characterLength(text, i);
        const auto lead = static_cast<unsigned char>(text[i]);
        const unsigned code = length == 2 ? lead << 8 | static_cast<unsigned char>(text[i + 1]) : lead;
        const char16_t character = length == 1 && isLeadByte(lead) ? Missing : table().wide[code];
        result.invalid += character == Missing;
        result.text += character == Missing ? InvalidMark : character;
        i += length;
    }
    return result;
}

std::u16string fromCp932(std::string_view text)
{
    return decodeCp932(text).text;
}

} // namespace platform
