/*
 * Measures the token at the front of a text: a number with its marks, a stretch up to a separator,
 * or a tag with the tags nested in it. The functions cut nothing and keep nothing; they answer a
 * length and leave it to the caller to take that many characters off. TokenLength hands numbers to
 * NumberRunLength, while TagLength stands alone and has to be asked separately. Letters and digits
 * that steer these decisions are ASCII, so full-width forms count as ordinary characters.
 */
#include "engine/text/token_length.h"

#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

namespace {

// The bound shuts out accented, full-width and East Asian letters, which CharClassOf may also call
// letters.
bool isAsciiLetter(char16_t c)
{
    return c < 0x80 && CharClassOf(c) == CharClass::Letter;
}

// IsDigit alone would let the full-width digits in.
bool isAsciiDigit(char16_t c)
{
    return c < 0x80 && IsDigit(c);
}

} // namespace

// A pass takes either one digit or a mark together with the digit behind it. «1,000.» gives 5, as
// no digit follows the point; «1,,2» gives 1; «.5» gives 2, since a mark may also come first.
std::size_t NumberRunLength(std::u16string_view text)
{
    std::size_t length = 0;
    while (length < text.size()) {
        const bool isMark = text[length] == u',' || text[length] == u'.';
        // The index at which a digit has to stand: this one, or the next when a mark is here.
        const std::size_t digit = length + (isMark ? 1 : 0);
        // The size is tested first, because a mark at the end of the text puts the digit index
        // behind it.
        if (digit >= text.size() || !isAsciiDigit(text[digit]))
            break;
        length = digit + 1;
    }
    return length;
}

// A first digit or «$» decides for a number, and the separators are then not consulted: «$1,000 a»
// gives 1 + 5 = 6 even when «,» is a separator. A «$» without a number behind it gives 1. A
// separator at the very front, like an empty text, gives 0.
std::size_t TokenLength(std::u16string_view text, std::u16string_view separators)
{
    if (!text.empty() && (isAsciiDigit(text[0]) || text[0] == u'$'))
        return 1 + NumberRunLength(text.substr(1));
    // Without a separator find_first_of answers npos, which is cut to the whole text.
    return std::min(text.find_first_of(separators), text.size());
}

// Covers one tag and not the element it opens: «<b>x</b>» gives 3. In «<$a<b>>» the depth goes to
// 1 at index 0 and to 2 at 3, falls to 1 at 5 and to 0 at 6, so the length is 7.
std::size_t TagLength(std::u16string_view text)
{
    // Tells a tag from a plain «<»: behind it must come «$», a letter, or «/» and a letter. The
    // comparison sign in «1 < 2» therefore opens nothing.
    const auto opensTag = [text](std::size_t place) {
        std::size_t name = place + 1;
        if (name < text.size() && text[name] == u'$')
            return true;
        if (name < text.size() && text[name] == u'/')
            ++name;
        return name < text.size() && isAsciiLetter(text[name]);
    };
    if (text.empty() || text[0] != u'<' || !opensTag(0))
        return 0;
    // The first pass meets the opening «<» checked above and raises the depth to 1, so a «>»
    // cannot bring it below 0: the function returns as soon as it reaches 0.
    int depth = 0;
    // A «<» that opens no tag is not counted, so it needs no «>» of its own: «<a 1 < 2>» closes at
    // its last character and gives 9.
    for (std::size_t place = 0; place < text.size(); ++place) {
        if (text[place] == u'<' && opensTag(place))
            ++depth;
        else if (text[place] == u'>' && --depth == 0)
            return place + 1;
    }
    return text.size();
}

} // namespace mvtm
