#include "platform/text/cp932.h"

#include "platform/text/surrogates.h"

#include <iconv.h>
#include <unicode/unorm2.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <stdexcept>

namespace platform {

namespace {

constexpr char16_t Missing = 0xFFFF;
constexpr char32_t SoftHyphen = 0xAD;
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
    char32_t character;
    const char16_t* text;
};

// Sorted by character. Signs that code page 932 has in another form come first to mind for a typist. Letters
// with accents, ligatures and other forms of a character need no entry: Unicode takes them apart. 0x2EA0 to
// 0x2EF2 are parts of characters, for which PDF documents give away the whole ones; 0xF0A7 and 0xF0B7 are the
// bullets of symbol fonts.
constexpr Equivalent equivalents[] = {
    {0x00A1, u"!"},  {0x00A2, u"￠"},  {0x00A3, u"￡"},   {0x00A5, u"￥"},  {0x00A6, u"|"},  {0x00A9, u"(C)"},
    {0x00AB, u"≪"},  {0x00AC, u"￢"},  {0x00AD, u""},     {0x00AE, u"(R)"}, {0x00AF, u"￣"}, {0x00B7, u"・"},
    {0x00B8, u","},  {0x00BB, u"≫"},   {0x00BF, u"?"},    {0x00C6, u"AE"},  {0x00D0, u"D"},  {0x00D8, u"O"},
    {0x00DE, u"T"},  {0x00DF, u"ss"},  {0x00E6, u"ae"},   {0x00F0, u"d"},   {0x00F8, u"o"},  {0x00FE, u"t"},
    {0x0110, u"D"},  {0x0111, u"d"},   {0x0126, u"H"},    {0x0127, u"h"},   {0x0131, u"i"},  {0x0138, u"k"},
    {0x013F, u"L"},  {0x0140, u"l"},   {0x0141, u"L"},    {0x0142, u"l"},   {0x014A, u"N"},  {0x014B, u"n"},
    {0x0152, u"OE"}, {0x0153, u"oe"},  {0x0166, u"T"},    {0x0167, u"t"},   {0x02BB, u"‘"},  {0x02BC, u"’"},
    {0x02DC, u"~"},  {0x1E9E, u"SS"},  {0x200B, u""},     {0x200C, u""},    {0x200D, u""},   {0x200E, u""},
    {0x200F, u""},   {0x2011, u"-"},   {0x2012, u"-"},    {0x2013, u"-"},   {0x2014, u"―"},  {0x2016, u"∥"},
    {0x201A, u","},  {0x201B, u"‘"},   {0x201E, u"\""},   {0x201F, u"\""},  {0x2022, u"・"}, {0x2023, u"・"},
    {0x2028, u"\n"}, {0x2029, u"\n"},  {0x2039, u"<"},    {0x203A, u">"},   {0x2043, u"-"},  {0x2044, u"/"},
    {0x2060, u""},   {0x20AC, u"EUR"}, {0x2122, u"(TM)"}, {0x2194, u"⇔"},   {0x21D0, u"←"},  {0x2212, u"－"},
    {0x2215, u"/"},  {0x2217, u"*"},   {0x2219, u"・"},   {0x223C, u"～"},  {0x2248, u"≒"},  {0x2264, u"≦"},
    {0x2265, u"≧"},  {0x22C5, u"・"},  {0x25AA, u"■"},    {0x25AB, u"□"},   {0x25E6, u"○"},  {0x2610, u"□"},
    {0x2611, u"■"},  {0x2612, u"■"},   {0x2713, u"√"},    {0x2714, u"√"},   {0x2717, u"×"},  {0x2718, u"×"},
    {0x2794, u"→"},  {0x279C, u"→"},   {0x27A2, u"→"},    {0x2EA0, u"民"},  {0x2EC1, u"虎"}, {0x2EC4, u"西"},
    {0x2EC6, u"角"}, {0x2ED1, u"長"},  {0x2ED8, u"青"},   {0x2EDD, u"食"},  {0x2EE4, u"鬼"}, {0x2EE8, u"麦"},
    {0x2EE9, u"黄"}, {0x2EEB, u"斉"},  {0x2EED, u"歯"},   {0x2EEF, u"竜"},  {0x2EF2, u"亀"}, {0x301C, u"～"},
    {0x3099, u"゛"}, {0x309A, u"゜"},  {0x525D, u"剥"},   {0x5861, u"填"},  {0x9830, u"頬"}, {0xF0A7, u"■"},
    {0xF0B7, u"・"}, {0xFEFF, u""},    {0x20B9F, u"叱"},  {0x20BB7, u"吉"},
};

const char16_t* nearEquivalent(char32_t character)
{
    const auto* found = std::lower_bound(std::begin(equivalents), std::end(equivalents), character,
                                         [](const Equivalent& e, char32_t c) { return e.character < c; });
    return found != std::end(equivalents) && found->character == character ? found->text : nullptr;
}

// The plainer characters of which Unicode says that this one consists; empty for others.
std::u16string decomposition(char32_t character)
{
    constexpr int Longest = 18;
    char16_t parts[Longest];
    UErrorCode error = U_ZERO_ERROR;
    const int length = unorm2_getDecomposition(unorm2_getNFKDInstance(&error),
                                               static_cast<UChar32>(character), parts, Longest, &error);
    return U_SUCCESS(error) && length > 0 ? std::u16string(parts, parts + length) : std::u16string();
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

bool isDigit(char byte)
{
    return byte >= '0' && byte <= '9';
}

enum class Height { Line, Raised, Lowered };

Height heightOf(char32_t character)
{
    if (character == 0xB2 || character == 0xB3 || character == 0xB9 ||
        (character >= 0x2070 && character <= 0x207F))
        return Height::Raised;
    return character >= 0x2080 && character <= 0x208E ? Height::Lowered : Height::Line;
}

// The digits of a note's mark, which stand raised behind the end of a sentence: "long.²" is no "long.2".
// Empty when there is none.
std::string noteNumberAt(std::u16string_view text, std::size_t position)
{
    constexpr std::u16string_view ends = u".!?\"'”’。！？」』", raisedDigits = u"⁰¹²³⁴⁵⁶⁷⁸⁹";
    std::string number;
    if (position == 0 || ends.find(text[position - 1]) == ends.npos)
        return number;
    for (std::size_t digit; position < text.size(); ++position) {
        if ((digit = raisedDigits.find(text[position])) == raisedDigits.npos)
            break;
        number += static_cast<char>('0' + digit);
    }
    return number;
}

// The sign of an exponent, as in "10⁻⁶"; behind a charge, as in "Ca²⁺", nothing follows.
char exponentSign(char32_t character, char32_t next)
{
    if (heightOf(next) != Height::Raised)
        return 0;
    return character == 0x207A ? '+' : character == 0x207B ? '-' : char(0);
}

// False when there is none. `before` and `next` are the characters beside it, 0 for none.
bool appendEquivalent(std::string& text, char32_t character, char32_t before, char32_t next)
{
    const Height height = heightOf(character);
    const bool beginsScript = height != Height::Line && height != heightOf(before);
    if (const char sign = exponentSign(character, next)) {
        if (beginsScript && !text.empty() && isDigit(text.back()))
            text += '^';
        text += sign;
        return true;
    }
    const char16_t* near = nearEquivalent(character);
    const std::u16string parts = near ? std::u16string(near) : decomposition(character);
    const NarrowText narrow = toCp932(parts);
    if (!near && (parts.empty() || !narrow))
        return false;
    // "2½" and "10²" are neither 21/2 nor 102, "(a + b)²" is no product, but "C₁₂" is C12. No second byte of
    // a character is a digit or a bracket.
    const bool isPower = height == Height::Raised && !text.empty() && text.back() == ')';
    if (!text.empty() && !narrow.text.empty() && (isDigit(text.back()) || isPower) &&
        isDigit(narrow.text.front())) {
        if (height == Height::Line)
            text += narrow.text.find('/') == std::string::npos ? '^' : ' ';
        else if (beginsScript)
            text += height == Height::Raised ? '^' : '_';
    }
    text += narrow.text;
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

NarrowText toCp932(std::u16string_view text, Unmappable policy, std::vector<std::size_t>* starts)
{
    NarrowText result;
    result.text.reserve(text.size() * 2);
    for (std::size_t i = 0, start = 0; i < text.size(); start = i) {
        const char32_t character = takeCharacter(text, i);
        if (starts)
            starts->resize(i, result.text.size());
        if (character < 0x10000 && appendNarrow(result.text, static_cast<char16_t>(character)))
            continue;
        if (policy == Unmappable::CharacterReference) {
            result.text += "&#" + std::to_string(static_cast<std::uint32_t>(character)) + ";";
            continue;
        }
        if (policy == Unmappable::NearEquivalent) {
            if (start > 0 && onlyChangesForm(character))
                continue;
            if (const char16_t kana = start > 0 ? combinedKana(text[start - 1], character) : char16_t(0)) {
                result.text.resize(result.text.size() - 2);
                appendNarrow(result.text, kana);
                continue;
            }
            if (const std::string note = noteNumberAt(text, start); !note.empty()) {
                result.text += '[' + note + ']'; // as notes of documents are marked
                i = start + note.size();
                continue;
            }
            if (character == SoftHyphen && i < text.size() && (text[i] == u'\r' || text[i] == u'\n')) {
                result.text += '-'; // a word is divided there
                continue;
            }
            if (appendEquivalent(result.text, character, start > 0 ? text[start - 1] : u'\0',
                                 i < text.size() ? text[i] : u'\0'))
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
