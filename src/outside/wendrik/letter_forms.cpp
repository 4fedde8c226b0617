/*
 * Turns characters into others that carry the meaning of their form: digits and their signs into
 * raised ones, codes of two sign fonts into Unicode characters. A caller gets a SignFont from the
 * font's name and passes it on with the text to signsOf, which reduces characters to codes up to
 * 0xFF and looks them up in that font's table. Nothing is kept between calls.
 */
#include "outside/wendrik/letter_forms.h"

#include <algorithm>

namespace {

constexpr char16_t PrivateCodes = 0xF000, FirstSign = 0x20, Missing = u' ';

// From 0x20 on; blanks are signs without a character.
constexpr std::u16string_view SymbolLetters = u" !∀#∃%&∋()∗+,−./0123456789:;<=>?"
                                              u"≅ΑΒΧΔΕΦΓΗΙϑΚΛΜΝΟΠΘΡΣΤΥςΩΞΨΖ[∴]⊥_"
                                              u"‾αβχδεφγηιϕκλμνοπθρστυϖωξψζ{|}∼ ";
// From 0xA0 on.
constexpr std::u16string_view SymbolSigns = u"€ϒ′≤⁄∞ƒ♣♦♥♠↔←↑→↓°±″≥×∝∂•÷≠≡≈…|―↵"
                                            u"ℵℑℜ℘⊗⊕∅∩∪⊃⊇⊄⊂⊆∈∉∠∇®©™∏√⋅¬∧∨⇔⇐⇑⇒⇓"
                                            u"◊〈®©™∑⎛⎜⎝⎡⎢⎣⎧⎨⎩⎪ 〉∫⌠⎮⌡⎞⎟⎠⎤⎥⎦⎫⎬⎭ ";

struct Sign
{
    char16_t code, character;
};
constexpr Sign wingdings[] = {
    {0x28, u'☎'}, {0x2A, u'✉'}, {0x46, u'☞'}, {0x4A, u'☺'}, {0x6C, u'●'}, {0x6E, u'■'}, {0x6F, u'□'},
    {0x70, u'□'}, {0x71, u'□'}, {0x72, u'□'}, {0x75, u'◆'}, {0x80, u'⓪'}, {0x81, u'①'}, {0x82, u'②'},
    {0x83, u'③'}, {0x84, u'④'}, {0x85, u'⑤'}, {0x86, u'⑥'}, {0x87, u'⑦'}, {0x88, u'⑧'}, {0x89, u'⑨'},
    {0x8A, u'⑩'}, {0x9F, u'•'}, {0xA1, u'○'}, {0xA7, u'▪'}, {0xA8, u'☐'}, {0xAB, u'★'}, {0xD8, u'➢'},
    {0xDF, u'←'}, {0xE0, u'→'}, {0xE1, u'↑'}, {0xE2, u'↓'}, {0xE8, u'➔'}, {0xF0, u'⇨'}, {0xFB, u'✗'},
    {0xFC, u'✓'}, {0xFD, u'☒'}, {0xFE, u'☑'},
};

// The place in the table is the distance from its first code: 0x61 is place 65 in SymbolLetters
// and gives α. The letters end at 0x7F, so 0x80 to 0x9F fall behind the table and count as
// missing.
char16_t symbolOf(char16_t code)
{
    constexpr char16_t FirstSpecial = 0xA0;
    const std::u16string_view part = code < FirstSpecial ? SymbolLetters : SymbolSigns;
    const std::size_t place = code - (code < FirstSpecial ? FirstSign : FirstSpecial);
    return place < part.size() ? part[place] : Missing;
}

char16_t wingdingOf(char16_t code)
{
    const auto* sign = std::ranges::find(wingdings, code, &Sign::code);
    return sign == std::end(wingdings) ? Missing : sign->character;
}

} // namespace

std::u16string raised(std::u16string_view text)
{
    constexpr std::u16string_view digits = u"⁰¹²³⁴⁵⁶⁷⁸⁹", minus = u"-−–";
    const auto isDigit = [](char16_t c) { return c >= u'0' && c <= u'9'; };
    std::u16string result(text);
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A sign is raised only in front of a digit: "10-6" becomes "¹⁰⁻⁶", while the hyphen of
        // "a-b" stays. The test reads `text`, not `result`, where digits may have been replaced.
        const bool isSign = i + 1 < text.size() && isDigit(text[i + 1]);
        if (isDigit(text[i]))
            result[i] = digits[text[i] - u'0'];
        else if (isSign && minus.find(text[i]) != minus.npos)
            result[i] = u'⁻';
        else if (isSign && text[i] == u'+')
            result[i] = u'⁺';
    }
    return result;
}

SignFont signFontOf(std::u16string_view name)
{
    return name == u"Symbol" ? SignFont::Symbol : name == u"Wingdings" ? SignFont::Wingdings : SignFont::None;
}

std::u16string signsOf(std::u16string_view text, SignFont font)
{
    std::u16string result;
    for (const char16_t character : text) {
        // U+F061 and a plain 0x61 both end as code 0x61.
        const char16_t code = character >= PrivateCodes + FirstSign && character <= PrivateCodes + 0xFF
                                  ? static_cast<char16_t>(character - PrivateCodes)
                                  : character;
        // Characters above 0xFF, such as kanji, are no codes of these fonts and pass unchanged.
        if (font == SignFont::None || code <= FirstSign || code > 0xFF) {
            result += character;
            continue;
        }
        const char16_t sign = font == SignFont::Symbol ? symbolOf(code) : wingdingOf(code);
        if (sign != Missing)
            result += sign;
    }
    return result;
}
