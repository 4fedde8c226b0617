/*
 * Classifies the bytes of code page 932 text, brings incoming text into its stored form and
 * inspects raw text for validity and tags. NormalizeText() cuts at the first NUL, unifies the line
 * breaks and hands the text either to transliterate() or to a Normalizer, which reads it character
 * by character. The Normalizer remembers the double-byte character it has just written, so that a
 * voiced mark behind it can still change it. The functions outside that class keep no state
 * between calls.
 */
#include "client/data/model/sjis.h"

#include <algorithm>
#include <array>

namespace model {

namespace {

constexpr DoubleByte LongVowelMark = 0x815B;
constexpr DoubleByte FirstKatakana = 0x8341, LastKatakana = 0x8396;

// 0xA0 to 0xDF.
constexpr std::array<DoubleByte, 64> FullWidthKana = {
    0x8140, 0x8142, 0x8175, 0x8176, 0x8141, 0x8145, 0x8392, 0x8340, 0x8342, 0x8344, 0x8346, 0x8348, 0x8383,
    0x8385, 0x8387, 0x8362, 0x815B, 0x8341, 0x8343, 0x8345, 0x8347, 0x8349, 0x834A, 0x834C, 0x834E, 0x8350,
    0x8352, 0x8354, 0x8356, 0x8358, 0x835A, 0x835C, 0x835E, 0x8360, 0x8363, 0x8365, 0x8367, 0x8369, 0x836A,
    0x836B, 0x836C, 0x836D, 0x836E, 0x8371, 0x8374, 0x8377, 0x837A, 0x837D, 0x837E, 0x8380, 0x8381, 0x8382,
    0x8384, 0x8386, 0x8388, 0x8389, 0x838A, 0x838B, 0x838C, 0x838D, 0x838F, 0x8393, 0x814A, 0x814B};

// 0x80 to 0xFF of the Western code page.
constexpr std::array<const char*, 128> WesternText = {
    "C",    " ",    ",",  "f",  "\"",  "...",   "!",   "!!",
    "^",    "0/00", "S",  "<",  "OE",  " ",     "Z",   " ", //
    " ",    "`",    "'",  "\"", "\"",  "*",     "-",   "-",
    "~",    "TM",   "s",  ">",  "oe",  " ",     "z",   "Y", //
    " ",    "!",    "c.", "l.", "*",   "Yen",   "|",   "Section",
    ":",    "(C)",  "a",  "<<", "-",   "-",     "(R)", "-", //
    "deg.", "+/-",  "2",  "3",  "'",   "micro", "|",   "*",
    ",",    "1",    "0",  ">>", "1/4", "1/2",   "3/4", "?", //
    "A",    "A",    "A",  "A",  "A",   "A",     "AE",  "C",
    "E",    "E",    "E",  "E",  "I",   "I",     "I",   "I", //
    "D",    "N",    "O",  "O",  "O",   "O",     "O",   "*",
    "PHI",  "U",    "U",  "U",  "U",   "Y",     "P",   "B", //
    "a",    "a",    "a",  "a",  "a",   "a",     "ae",  "c",
    "e",    "e",    "e",  "e",  "i",   "i",     "i",   "i", //
    "o",    "n",    "o",  "o",  "o",   "o",     "o",   "/",
    "phi",  "u",    "u",  "u",  "u",   "y",     "p",   "Y"};

constexpr unsigned char byteAt(std::string_view text, std::size_t i)
{
    return static_cast<unsigned char>(text[i]);
}

void append(std::string& text, DoubleByte character)
{
    text += static_cast<char>(character >> 8);
    text += static_cast<char>(character);
}

// Writes the normal form of text whose bytes are code page 932.
class Normalizer
{
public:
    Normalizer(std::string_view source, bool asciiQuotes) : source(source), asciiQuotes(asciiQuotes) {}

    std::string run()
    {
        result.reserve(source.size());
        // convert() returns how many source bytes it used, 1 or 2, so the loop moves on even past
        // bytes that are dropped.
        for (std::size_t i = 0; i < source.size();)
            i += convert(i);
        return std::move(result);
    }

private:
    std::size_t convert(std::size_t i)
    {
        const unsigned char byte = byteAt(source, i);
        switch (ClassifyByte(byte)) {
        case Attribute::Lead:
            return convertDoubleByte(i);
        case Attribute::HalfKana:
            widen(byte);
            return 1;
        case Attribute::Single:
        case Attribute::Space:
            copy(static_cast<char>(byte));
            return 1;
        default:
            // Of the classes that end up here, 0x1B alone is kept. A dropped byte resets
            // `previous` as well, so a kana and a mark with such a byte between them do not merge.
            if (byte == 0x1B)
                copy(0x1B);
            previous = 0;
            return 1;
        }
    }

    void copy(char byte)
    {
        result += byte;
        previous = 0;
    }

    std::size_t convertDoubleByte(std::size_t i)
    {
        if (platform::characterLength(source, i) != 2)
            return 1; // dropped; the next byte stands for itself
        // Full-width katakana from the source is remembered too and can merge with a half-width
        // mark behind it. When a quote is written instead, copy() sets `previous` back to 0.
        previous = DoubleByte(byteAt(source, i) << 8 | byteAt(source, i + 1));
        if (const char quote = asciiQuotes ? CurlyQuoteToAscii(previous) : char(0))
            copy(quote);
        else
            append(result, previous);
        return 2;
    }

    void widen(unsigned char byte)
    {
        // A merge needs katakana in `previous`, which is then the last two bytes of the result and
        // gives way to the merged character: 0x834A and the mark 0xDE leave 0x834B. A second 0xDE
        // finds no partner in 0x834B and is written as a character of its own.
        if (const DoubleByte merged = MergeVoicedMark(previous, byte)) {
            result.resize(result.size() - 2);
            previous = merged;
        } else {
            previous = WidenHalfKana(byte);
        }
        append(result, previous);
    }

    std::string_view source;
    bool asciiQuotes;
    std::string result;
    DoubleByte previous = 0; // the double-byte character just written
};

std::string transliterate(std::string_view source)
{
    std::string result;
    result.reserve(source.size());
    for (const char c : source) {
        const unsigned char byte = static_cast<unsigned char>(c);
        if (byte < 0x80)
            result += c;
        else
            result += WesternText[byte - 0x80];
    }
    return result;
}

std::string withLineFeeds(std::string_view source)
{
    std::string result;
    result.reserve(source.size());
    for (std::size_t i = 0; i < source.size(); ++i) {
        // The CR of a CR LF pair is skipped and its LF kept, while a lone CR becomes an LF itself,
        // so CR CR LF gives two. Working byte by byte is possible because the second byte of a
        // double-byte character is 0x40 or higher.
        if (source[i] == '\r' && i + 1 < source.size() && source[i + 1] == '\n')
            continue;
        result += IsLineBreakByte(byteAt(source, i)) ? '\n' : source[i];
    }
    return result;
}

} // namespace

AttributeWord ClassifyByte(unsigned char byte)
{
    // The byte is judged alone. The second byte of a double-byte character would get the class of
    // its bare value, so callers have to step by whole characters.
    if (platform::isLeadByte(byte))
        return Attribute::Lead;
    if (IsHalfWidthKana(byte))
        return Attribute::HalfKana;
    if (IsSpaceByte(byte))
        return Attribute::Space;
    if (byte == 0x1A || byte == 0x1B)
        return Attribute::Marker;
    if (byte == 0x1C)
        return Attribute::Separator;
    return byte > 0x20 && byte < 0x7F ? Attribute::Single : Attribute::Other;
}

bool IsWordDelimiter(unsigned char byte, bool bracketsBelongToWords)
{
    if (IsSpaceByte(byte))
        return true;
    if (!byte)
        return false;
    return std::string_view("!&()*+,-./:;<=>?\\").find(char(byte)) != std::string_view::npos ||
           (!bracketsBelongToWords && std::string_view("[]{}").find(char(byte)) != std::string_view::npos);
}

CharacterKind DoubleByteKind(DoubleByte character)
{
    const unsigned trail = character & 0xFF;
    // The long vowel mark lies within the symbol range below, so it has to be tested first.
    if (character == LongVowelMark)
        return CharacterKind::Katakana;
    if (!platform::isTrailByte(static_cast<unsigned char>(trail)) || character < 0x8140 ||
        character > 0xFCFC || !platform::isLeadByte(static_cast<unsigned char>(character >> 8)))
        return CharacterKind::Unknown;
    if (character <= 0x81AC)
        return CharacterKind::Symbol;
    if (character >= 0x829F && character <= 0x82F1)
        return CharacterKind::Hiragana;
    if (character >= 0x8340 && character <= LastKatakana)
        return CharacterKind::Katakana;
    return CharacterKind::Kanji;
}

char CurlyQuoteToAscii(DoubleByte character)
{
    if (character == 0x8165 || character == 0x8166)
        return '\'';
    return character == 0x8167 || character == 0x8168 ? '"' : char(0);
}

DoubleByte WidenHalfKana(unsigned char byte)
{
    return IsHalfWidthKana(byte) ? FullWidthKana[byte - 0xA0] : DoubleByte(0);
}

DoubleByte MergeVoicedMark(DoubleByte before, unsigned char mark)
{
    constexpr DoubleByte U = 0x8345, Vu = 0x8394, Ka = 0x834A, Chi = 0x8360, Tsu = 0x8363, To = 0x8367,
                         Ha = 0x836E, Ho = 0x837A;
    constexpr unsigned char Voiced = 0xDE, SemiVoiced = 0xDF;
    if (before < FirstKatakana || before > LastKatakana)
        return 0;
    // From Ha to Ho a plain kana is followed by its voiced and its semi-voiced form, so the plain
    // ones are three codes apart: 0x836E, 0x8371 and so on to 0x837A. Voiced is + 1, semi-voiced +
    // 2.
    const bool ha = before >= Ha && before <= Ho && (before - Ha) % 3 == 0;
    if (mark == SemiVoiced)
        return ha ? DoubleByte(before + 2) : DoubleByte(0);
    if (mark != Voiced)
        return 0;
    if (before == U)
        return Vu;
    // Here the plain kana are two codes apart. Two ranges are needed because Chi at 0x8360 and Tsu
    // at 0x8363 are three apart, which would make the even offsets from Ka odd.
    const bool ka = (before >= Ka && before <= Chi && (before - Ka) % 2 == 0) ||
                    (before >= Tsu && before <= To && (before - Tsu) % 2 == 0);
    return ka || ha ? DoubleByte(before + 1) : DoubleByte(0);
}

std::string NormalizeText(std::string_view source, bool asciiQuotes, EightBit eightBit)
{
    const std::string text = withLineFeeds(source.substr(0, source.find('\0')));
    return eightBit == EightBit::Transliterate ? transliterate(text) : Normalizer(text, asciiQuotes).run();
}

bool NormalizeKanaInString(std::string& text)
{
    std::string normal = NormalizeText(text, true);
    if (normal == text)
        return false;
    text = std::move(normal);
    return true;
}

std::string JoinLines(std::string text, bool english)
{
    if (english)
        std::ranges::replace(text, '\n', ' ');
    else
        std::erase(text, '\n');
    return text;
}

SjisCheck IsSjisBoundary(std::string_view text)
{
    SjisCheck result;
    for (std::size_t i = 0; i < text.size();) {
        const unsigned char byte = byteAt(text, i);
        const AttributeWord c = ClassifyByte(byte);
        // Undefined and control bytes make the text invalid, but markers, separators and line
        // breaks pass. Empty text is valid.
        if (c == Attribute::Other)
            return {};
        // A lead byte at the very end is accepted and reported as a cut character. Elsewhere, a
        // lead byte whose successor does not complete it makes the text invalid.
        if (c == Attribute::Lead && i + 1 == text.size())
            result.endsInLead = true;
        const std::size_t length = platform::characterLength(text, i);
        if (c == Attribute::Lead && length != 2 && !result.endsInLead)
            return {};
        i += length;
        // Overwritten for every character, so the last one decides.
        result.endsInCr = byte == '\r';
    }
    result.valid = true;
    return result;
}

TagClass DetectTags(std::string_view text)
{
    constexpr std::size_t Inspected = 32768;
    text = text.substr(0, Inspected);
    bool open = false, closed = false, dollar = false;
    for (std::size_t i = 0; i < text.size(); i += platform::characterLength(text, i)) {
        // Once a "<" has been met, any later ">" closes it, so "a > b < c" gives None. The "$" may
        // belong to another "<" than the closed one: "<a> <$" gives DollarTags.
        if (text[i] == '<') {
            open = true;
            dollar = dollar || (i + 1 < text.size() && text[i + 1] == '$');
        } else if (text[i] == '>' && open) {
            closed = true;
        }
    }
    if (!closed)
        return TagClass::None;
    return dollar ? TagClass::DollarTags : TagClass::Tags;
}

} // namespace model
