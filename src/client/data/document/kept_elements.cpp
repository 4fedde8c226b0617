/*
 * Finds the tags of a source sentence that its translation lacks and puts back those it can place.
 * missingElements() compares the start tags, and withElementsOfSource() then sorts each missing
 * element by where the words of the source stand: in front, behind, or around a word that occurs
 * once in the translation. A pair that fits none of these is left out. Attributes run parallel to
 * the bytes of a text, and isCounted() tells visible bytes from hidden markup.
 */
#include "client/data/document/kept_elements.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <map>
#include <optional>

using namespace model;

namespace {

bool isPair(const Phrase& phrase)
{
    return phrase.code & PhraseCode::TagPair;
}

std::string_view between(std::string_view text, int first, int end)
{
    return text.substr(std::size_t(first), std::size_t(end - first));
}

std::string_view startTag(const SideView& side, const Phrase& phrase)
{
    // In a pair, start to start2 is the start tag and end2 to end the end tag, last bytes
    // included. With a start tag of three bytes, "hi" and an end tag of four, start is 0, start2
    // 2, end2 5 and end 8. A single tag lies between start2 and end2.
    return isPair(phrase) ? between(side.text, phrase.start, phrase.start2 + 1)
                          : between(side.text, phrase.start2, phrase.end2 + 1);
}

std::vector<Phrase> missingElements(const SideView& source, const SideView& translation)
{
    std::map<std::string_view, std::size_t> found; // behind the last that was looked for
    std::vector<Phrase> missing;
    for (const Phrase& phrase : source.phrases) {
        if (!isValid(phrase) || !isTagPhrase(phrase))
            continue;
        const std::string_view tag = startTag(source, phrase);
        // A new tag starts at 0. With the same tag twice in the source and once in the
        // translation, the first search finds it and moves on behind it; the second finds nothing
        // and the element is missing. From then on npos stays, so further equal tags are missing
        // without a search.
        std::size_t& from = found[tag];
        const std::size_t place = from == tag.npos ? from : translation.text.find(tag, from);
        from = place == tag.npos ? place : place + tag.size();
        if (place == tag.npos)
            missing.push_back(phrase);
    }
    return missing;
}

// Letters, digits and characters; marks at the end of a sentence often stand outside its link.
bool hasWords(const SideView& side, int first, int end)
{
    constexpr std::string_view marks = " .,!?:;";
    // Going byte by byte is enough: the marks are below 0x40, where no trail byte of code page 932
    // lies.
    for (int i = first; i < end; ++i)
        if (isCounted(side.attributes[std::size_t(i)]) && marks.find(side.text[std::size_t(i)]) == marks.npos)
            return true;
    return false;
}

std::string visible(const SideView& side, int first, int end)
{
    std::string text;
    for (int i = first; i < end; ++i)
        if (isCounted(side.attributes[std::size_t(i)]))
            text += side.text[std::size_t(i)];
    return text;
}

// Where the text stands as a word of its own; none when it does so twice.
std::optional<int> onlyPlace(const SideView& side, std::string_view word)
{
    // An edge of the hit lies inside a word if there is a Latin letter or digit on both sides of
    // it, so "art" is not found in "part". characterStart() keeps a trail byte that looks like a
    // letter from counting as one.
    const auto isPartOfWord = [&](int outer, int inner) {
        const auto isLatin = [&](int i) {
            return i >= 0 && i < side.size() && isCounted(side.attributes[std::size_t(i)]) &&
                   platform::characterStart(side.text, std::size_t(i)) == std::size_t(i) &&
                   std::isalnum(static_cast<unsigned char>(side.text[std::size_t(i)]));
        };
        return isLatin(outer) && isLatin(inner);
    };
    std::optional<int> place;
    // The test for an empty word also ends the loop, as the search would never move on.
    for (std::size_t at = platform::findText(side.text, word, 0); !word.empty() && at != side.text.npos;
         at = platform::findText(side.text, word, at + word.size())) {
        const int first = int(at), end = int(at + word.size());
        const bool isVisible = std::all_of(side.attributes.begin() + first, side.attributes.begin() + end,
                                           [](AttributeWord each) { return isCounted(each); });
        if (!isVisible || isPartOfWord(first - 1, first) || isPartOfWord(end, end - 1))
            continue;
        if (place)
            return std::nullopt;
        place = first;
    }
    return place;
}

void insertHidden(SideText& text, int at, std::string_view tag)
{
    const int end = text.insert(at, tag);
    // Marked as hidden so that onlyPlace() does not take the tag for text when the next element is
    // placed.
    text.setCounted(at, end, false);
}

} // namespace

std::string withElementsOfSource(const SideView& source, const SideView& translation)
{
    SideText result = SideText::stored(translation);
    std::string before;
    std::vector<Phrase> behind;
    for (const Phrase& element : missingElements(source, translation)) {
        const bool isFirst = !hasWords(source, 0, element.start);
        if (!isPair(element)) {
            // A single tag with words before it goes to the end, wherever it stood among them.
            if (isFirst)
                before += startTag(source, element);
            else
                behind.push_back(element);
        } else if (isFirst && !hasWords(source, element.end + 1, source.size())) {
            before += startTag(source, element);
            // The end tag becomes a single tag of its own: code 0 makes it no pair, and its range
            // is that of the end tag in the source.
            behind.push_back({0, element.end2, element.end, element.end2, element.end});
        } else {
            const std::string word = visible(source, element.start2 + 1, element.end2);
            if (const std::optional<int> place = onlyPlace(result, word)) {
                // The end tag goes in first. The start tag would push the word along and make the
                // place wrong.
                insertHidden(result, *place + int(word.size()),
                             between(source.text, element.end2, element.end + 1));
                insertHidden(result, *place, startTag(source, element));
            }
        }
    }
    // Back into the order of the source: with one pair inside another, the outer end tag may have
    // been collected first but must close last.
    std::ranges::stable_sort(behind, {}, &Phrase::start);
    std::string text = before + result.text();
    for (const Phrase& tag : behind)
        text += between(source.text, tag.start2, tag.end2 + 1);
    return text;
}
