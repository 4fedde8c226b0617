/*
 * Trims, splits, joins and replaces in short texts. Arguments come as views and results are new
 * strings that own their characters; RemoveDuplicateStrings is the exception and changes its list
 * in place. The trimming functions lean on the way npos behaves at the edges, so that a text made
 * up of nothing but trimmed characters becomes empty. Splitting and replacing both walk from match
 * to match and treat an empty search text apart, because the walk would not get past it.
 */
#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

std::u16string TrimRightSpaces(std::u16string_view text)
{
    // The count is at most the size of the text, so the difference cannot wrap; a text of white
    // space alone gives an empty one.
    return std::u16string(text.substr(0, text.size() - CountSpacesBefore(text, text.size())));
}

// The characters are a set, not a sequence: with «ab» both «abba» and «ba» are cut.
std::u16string TrimLeftChars(std::u16string_view text, std::u16string_view characters)
{
    // find_first_not_of answers npos when nothing is to be kept, and substr would throw for that.
    // Clipped to the size, it gives the empty text.
    return std::u16string(text.substr(std::min(text.find_first_not_of(characters), text.size())));
}

std::u16string TrimRightChars(std::u16string_view text, std::u16string_view characters)
{
    // The last character kept is at the index found, so its length is one more: «12//» finds index
    // 1 and keeps 2 characters. When nothing is to be kept, npos + 1 wraps to 0 and the result is
    // empty.
    return std::u16string(text.substr(0, text.find_last_not_of(characters) + 1));
}

std::u16string TrimChars(std::u16string_view text, std::u16string_view characters)
{
    // The string from the inner call is a temporary. It lives until the end of the full
    // expression, long enough for the outer call to read it through a view and make its own copy.
    return TrimRightChars(TrimLeftChars(text, characters), characters);
}

// Slashes inside stay: «/5/2024/» becomes «5/2024».
std::u16string TrimSlashes(std::u16string_view date)
{
    return TrimChars(date, u"/");
}

// «:10:30:» becomes «10:30»; the colon between the parts is not touched.
std::u16string TrimColons(std::u16string_view time)
{
    return TrimChars(time, u":");
}

// The start moves the search for separators, not the beginning of the first piece: «a,b,c» split
// at «,» from 2 gives «a,b» and «c». JoinStrings with the same separator puts the text together
// again.
TextList SplitText(std::u16string_view text, std::u16string_view separator, std::size_t start)
{
    TextList pieces;
    if (text.empty())
        return pieces;
    // An empty separator must not reach the loop below: find would report it at the same index
    // again and again, and the loop would not end. The start has no influence in this case.
    if (separator.empty()) {
        // The string is built from a count of one and the character.
        for (char16_t c : text)
            pieces.emplace_back(1, c);
        return pieces;
    }
    std::size_t pieceStart = 0;
    // With a start behind the end of the text find answers npos, and the whole text becomes one
    // piece.
    std::size_t found = text.find(separator, start);
    while (found != text.npos) {
        pieces.emplace_back(text.substr(pieceStart, found - pieceStart));
        // The next piece begins behind the whole separator, so separators do not overlap: «a,,,b»
        // at «,,» gives «a» and «,b».
        pieceStart = found + separator.size();
        found = text.find(separator, pieceStart);
    }
    // What follows the last separator is a piece, too, even an empty one: for «a,» pieceStart is
    // 2, equal to the size, which substr still accepts, and the pieces are «a» and an empty text.
    pieces.emplace_back(text.substr(pieceStart));
    return pieces;
}

// No separator goes in front of the first text or behind the last. An empty list gives an empty
// text, and empty texts in the list still get their separators: «a», an empty one and «b» give
// «a,,b».
std::u16string JoinStrings(const TextList& texts, std::u16string_view separator)
{
    std::u16string joined;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        if (i > 0)
            joined += separator;
        joined += texts[i];
    }
    return joined;
}

// Replaces from left to right in a copy. What lies in front of start is kept as it is, and matches
// do not overlap.
std::u16string ReplaceAll(std::u16string_view text, std::u16string_view find, std::u16string_view replacement,
                          std::size_t start)
{
    std::u16string result(text);
    // An empty text to find would match at each place the search is resumed from, so the loop
    // would not come to an end.
    if (find.empty())
        return result;
    // The index refers to the changed result, hence the step by the length of the replacement and
    // not of the text found. Inserted text is not searched again: replacing «a» by «aa» in «ba»
    // finds index 1, gives «baa» and goes on from 3.
    for (std::size_t found = result.find(find, start); found != result.npos;
         found = result.find(find, found + replacement.size()))
        result.replace(found, find.size(), replacement);
    return result;
}

// Keeps the order of first appearance. Texts are compared exactly, so «A» and «a» both stay. Each
// text is compared with those kept so far, which costs quadratic time and suits short lists.
void RemoveDuplicateStrings(TextList& texts)
{
    TextList kept;
    // A text is compared before it is moved, and the comparison looks at the kept ones, not at
    // texts, whose earlier elements may already be moved from.
    for (auto& text : texts)
        if (std::ranges::find(kept, text) == kept.end())
            kept.push_back(std::move(text));
    // The old list now holds moved-from strings, so it has to be replaced as a whole.
    texts = std::move(kept);
}

} // namespace mvtm
