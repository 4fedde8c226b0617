/*
 * Decodes a character reference at the start of a text, by name or by number. characterReference()
 * takes the complete form with a semicolon and passes the part between to characterNamed() or
 * characterNumbered(), both of which return 0 for no character. unfinishedReference() finds where
 * a reference without a semicolon ends, adds one, lets characterReference() decode it, and then
 * accepts fewer names. A result of length 0 means that no reference stands there.
 */
#include "client/data/sgml/character_references.h"

#include "client/data/sgml/markup.h"

#include <algorithm>
#include <charconv>
#include <cstdint>

namespace sgml {

namespace {

// Counted with the ampersand and the semicolon; "&#x0010FFFF;" just fits. The limit also keeps a
// lone ampersand from starting a search through the whole text.
constexpr std::size_t longestReference = 12;

// U+00A0 to U+00FF, in their order.
constexpr std::string_view westernNames =
    "nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr deg plusmn sup2 "
    "sup3 acute micro para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave Aacute Acirc "
    "Atilde Auml Aring AElig Ccedil Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml ETH Ntilde Ograve "
    "Oacute Ocirc Otilde Ouml times Oslash Ugrave Uacute Ucirc Uuml Yacute THORN szlig agrave aacute "
    "acirc atilde auml aring aelig ccedil egrave eacute ecirc euml igrave iacute icirc iuml eth ntilde "
    "ograve oacute ocirc otilde ouml divide oslash ugrave uacute ucirc uuml yacute thorn yuml ";
// The place of a name in the list above is added to this: "nbsp" is 0xA0, "cent" at place 2 is
// 0xA2, "yuml" at place 95 is 0xFF. A name added or dropped there would shift all that follow.
constexpr char32_t firstWestern = 0xA0;

struct Named
{
    std::string_view name;
    char32_t character;
};
// Searched from the front, so the order is free. Case matters: "Dagger" and "dagger" are different
// characters.
constexpr Named otherNames[] = {
    {"quot", 0x0022},   {"amp", 0x0026},     {"apos", 0x0027},     {"lt", 0x003C},     {"gt", 0x003E},
    {"OElig", 0x0152},  {"oelig", 0x0153},   {"Scaron", 0x0160},   {"scaron", 0x0161}, {"Yuml", 0x0178},
    {"fnof", 0x0192},   {"circ", 0x02C6},    {"tilde", 0x02DC},    {"Alpha", 0x0391},  {"Beta", 0x0392},
    {"Gamma", 0x0393},  {"Delta", 0x0394},   {"Epsilon", 0x0395},  {"Zeta", 0x0396},   {"Eta", 0x0397},
    {"Theta", 0x0398},  {"Iota", 0x0399},    {"Kappa", 0x039A},    {"Lambda", 0x039B}, {"Mu", 0x039C},
    {"Nu", 0x039D},     {"Xi", 0x039E},      {"Omicron", 0x039F},  {"Pi", 0x03A0},     {"Rho", 0x03A1},
    {"Sigma", 0x03A3},  {"Tau", 0x03A4},     {"Upsilon", 0x03A5},  {"Phi", 0x03A6},    {"Chi", 0x03A7},
    {"Psi", 0x03A8},    {"Omega", 0x03A9},   {"alpha", 0x03B1},    {"beta", 0x03B2},   {"gamma", 0x03B3},
    {"delta", 0x03B4},  {"epsilon", 0x03B5}, {"zeta", 0x03B6},     {"eta", 0x03B7},    {"theta", 0x03B8},
    {"iota", 0x03B9},   {"kappa", 0x03BA},   {"lambda", 0x03BB},   {"mu", 0x03BC},     {"nu", 0x03BD},
    {"xi", 0x03BE},     {"omicron", 0x03BF}, {"pi", 0x03C0},       {"rho", 0x03C1},    {"sigmaf", 0x03C2},
    {"sigma", 0x03C3},  {"tau", 0x03C4},     {"upsilon", 0x03C5},  {"phi", 0x03C6},    {"chi", 0x03C7},
    {"psi", 0x03C8},    {"omega", 0x03C9},   {"thetasym", 0x03D1}, {"upsih", 0x03D2},  {"piv", 0x03D6},
    {"ensp", 0x2002},   {"emsp", 0x2003},    {"thinsp", 0x2009},   {"zwnj", 0x200C},   {"zwj", 0x200D},
    {"lrm", 0x200E},    {"rlm", 0x200F},     {"ndash", 0x2013},    {"mdash", 0x2014},  {"lsquo", 0x2018},
    {"rsquo", 0x2019},  {"sbquo", 0x201A},   {"ldquo", 0x201C},    {"rdquo", 0x201D},  {"bdquo", 0x201E},
    {"dagger", 0x2020}, {"Dagger", 0x2021},  {"bull", 0x2022},     {"hellip", 0x2026}, {"permil", 0x2030},
    {"prime", 0x2032},  {"Prime", 0x2033},   {"lsaquo", 0x2039},   {"rsaquo", 0x203A}, {"oline", 0x203E},
    {"frasl", 0x2044},  {"euro", 0x20AC},    {"image", 0x2111},    {"weierp", 0x2118}, {"real", 0x211C},
    {"trade", 0x2122},  {"alefsym", 0x2135}, {"larr", 0x2190},     {"uarr", 0x2191},   {"rarr", 0x2192},
    {"darr", 0x2193},   {"harr", 0x2194},    {"crarr", 0x21B5},    {"lArr", 0x21D0},   {"uArr", 0x21D1},
    {"rArr", 0x21D2},   {"dArr", 0x21D3},    {"hArr", 0x21D4},     {"forall", 0x2200}, {"part", 0x2202},
    {"exist", 0x2203},  {"empty", 0x2205},   {"nabla", 0x2207},    {"isin", 0x2208},   {"notin", 0x2209},
    {"ni", 0x220B},     {"prod", 0x220F},    {"sum", 0x2211},      {"minus", 0x2212},  {"lowast", 0x2217},
    {"radic", 0x221A},  {"prop", 0x221D},    {"infin", 0x221E},    {"ang", 0x2220},    {"and", 0x2227},
    {"or", 0x2228},     {"cap", 0x2229},     {"cup", 0x222A},      {"int", 0x222B},    {"there4", 0x2234},
    {"sim", 0x223C},    {"cong", 0x2245},    {"asymp", 0x2248},    {"ne", 0x2260},     {"equiv", 0x2261},
    {"le", 0x2264},     {"ge", 0x2265},      {"sub", 0x2282},      {"sup", 0x2283},    {"nsub", 0x2284},
    {"sube", 0x2286},   {"supe", 0x2287},    {"oplus", 0x2295},    {"otimes", 0x2297}, {"perp", 0x22A5},
    {"sdot", 0x22C5},   {"lceil", 0x2308},   {"rceil", 0x2309},    {"lfloor", 0x230A}, {"rfloor", 0x230B},
    {"lang", 0x2329},   {"rang", 0x232A},    {"loz", 0x25CA},      {"spades", 0x2660}, {"clubs", 0x2663},
    {"hearts", 0x2665}, {"diams", 0x2666},
};

char32_t characterNamed(std::string_view name)
{
    const auto* other = std::ranges::find(otherNames, name, &Named::name);
    if (other != std::end(otherNames))
        return other->character;
    char32_t character = firstWestern;
    // A name counts only when a blank follows it, which is why the list ends with one; without it
    // "yuml" would not be found.
    for (std::size_t start = 0, end; (end = westernNames.find(' ', start)) != westernNames.npos;
         start = end + 1, ++character)
        if (westernNames.substr(start, end - start) == name)
            return character;
    return 0;
}

char32_t characterNumbered(std::string_view number)
{
    // "x41" is read as hexadecimal and "65" as decimal, and both give the letter A. The prefix has
    // to go because std::from_chars() does not accept it.
    const bool isHexadecimal = number.starts_with('x') || number.starts_with('X');
    number.remove_prefix(isHexadecimal);
    std::uint32_t character = 0;
    const char* const end = number.data() + number.size();
    const auto [stop, error] = std::from_chars(number.data(), end, character, isHexadecimal ? 16 : 10);
    const bool isBlank = character == '\t' || character == '\n' || character == '\r';
    // Clearing the low eleven bits turns every surrogate, 0xD800 to 0xDFFF, into 0xD800, so one
    // comparison refuses them all. Control characters below the blank are refused except tab, line
    // feed and carriage return. Numbers from 0x80 to 0x9F are taken as they stand, without a
    // detour through a Windows code page.
    const bool isCharacter =
        (character >= ' ' || isBlank) && character < 0x110000 && (character & ~0x7FFu) != 0xD800;
    // Every character must have been used up, so "12a" is refused, as is an empty number.
    return error == std::errc() && stop == end && isCharacter ? char32_t(character) : char32_t(0);
}

} // namespace

CharacterReference characterReference(std::string_view text)
{
    // An end below 2 means that nothing stands between the ampersand and the semicolon.
    const std::size_t end = text.substr(0, longestReference).find(';');
    if (!text.starts_with('&') || end == text.npos || end < 2)
        return {};
    const std::string_view name = text.substr(1, end - 1);
    const char32_t character =
        name.starts_with('#') ? characterNumbered(name.substr(1)) : characterNamed(name);
    // The length includes the semicolon: "&lt;" gives 4.
    return character ? CharacterReference{character, end + 1} : CharacterReference{};
}

// Meant for text that characterReference() has not matched: for "&amp;" this would report length 4
// and leave the semicolon standing.
CharacterReference unfinishedReference(std::string_view text)
{
    if (!text.starts_with('&'))
        return {};
    std::size_t end = text.starts_with("&#") ? 2 : 1;
    while (end < std::min(text.size(), longestReference) && (isLetter(text[end]) || isDigit(text[end])))
        ++end;
    if (end < text.size() && (isLetter(text[end]) || isDigit(text[end]) || text[end] == '='))
        return {};
    const CharacterReference whole = characterReference(std::string(text.substr(0, end)) + ';');
    constexpr char32_t lastWestern = 0xFF;
    // Without a semicolon, names count only up to U+00FF and without "apos": "&copy 2001" gives
    // U+00A9, while "&alpha" followed by a blank gives nothing. Numbers have no such limit.
    const bool isKnown =
        text.starts_with("&#") || (whole.character != '\'' && whole.character <= lastWestern);
    // The length is that of the text itself, without the added semicolon: 5 for "&copy".
    return whole.length > 0 && isKnown ? CharacterReference{whole.character, end} : CharacterReference{};
}

} // namespace sgml
