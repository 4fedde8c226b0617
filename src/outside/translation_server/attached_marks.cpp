/*
 * Takes small marks out of a sentence before it is translated and puts them back into the result.
 * The constructor finds the marks, builds the text without them and moves the phrases to fit.
 * restore() then expects a translation of exactly that text with those phrases in the same order;
 * it turns the source places back and inserts the marks one after another. Source and phrases are
 * held by reference and have to outlive the object.
 */
#include "outside/translation_server/attached_marks.h"

#include "outside/translation_server/english_candidates.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

constexpr int LongestMark = 3;

bool isLatinLetter(char16_t c)
{
    return c < 0x80 && isEnglishLetter(c);
}

// Letters behind which a digit belongs to the word: a single capital, "a", "i" or one of the
// formulas. So the 2 of "CO2" stays, while that of "km2" can be a mark.
bool isCode(const Text& letters)
{
    constexpr std::u16string_view formulas[] = {u"CO", u"SO", u"NO", u"CH", u"NH", u"PO"};
    const bool isLetter =
        letters.size() == 1 && (letters[0] <= u'Z' || letters[0] == u'a' || letters[0] == u'i');
    return isLetter || std::ranges::find(formulas, letters) != std::end(formulas);
}

} // namespace

AttachedMarks::AttachedMarks(const Text& source, const std::vector<Phrase>& phrases)
    : source(source), phrases(phrases)
{
    for (const Phrase& phrase : phrases)
        if (isMark(phrase.source))
            marks.push_back(phrase.source);
    std::ranges::sort(marks, {}, &Range::start);
    // Duplicates have to go: placeWithout() would subtract the same characters twice.
    const auto same = std::ranges::unique(marks); // a link in the mark
    marks.erase(same.begin(), same.end());

    // With "20 m2 x" and the mark {4, 1}, the loop copies "20 m" and sets `done` to 5; the rest, "
    // x", follows behind it.
    int done = 0;
    for (const Range& mark : marks) {
        without += sub(source, {done, mark.start - done});
        done = mark.end();
    }
    without += source.substr(std::size_t(done));
    // The phrase of a mark shrinks to length 0 but stays in the row, so that indexes still agree
    // with `phrases` in restore().
    for (Phrase phrase : phrases) {
        const int start = placeWithout(phrase.source.start), end = placeWithout(phrase.source.end());
        phrase.source = {start, end - start};
        shifted.push_back(phrase);
    }
}

// Digits behind a number, a unit or a word, and the letter of a note. "A4", "CO2" and "H2O" are words as they
// are.
bool AttachedMarks::isMark(Range place) const
{
    // Places outside the source read as a blank, which spares the tests below their bounds checks.
    const auto at = [&](int i) { return i >= 0 && i < int(source.size()) ? source[std::size_t(i)] : u' '; };
    const char16_t before = at(place.start - 1), behind = at(place.end());
    const bool isInNumber =
        isDigit(behind) && std::ranges::none_of(phrases, [&](const Phrase& next) { // "1", "2", "3" of a menu
            return next.source.start == place.end() && next.source.length > 0;
        });
    if (place.length <= 0 || place.length > LongestMark || isInNumber)
        return false;
    const Text text = sub(source, place);
    if (isDigit(before))
        return std::ranges::all_of(text, isDigit);
    // A letter behind means that the word goes on, as with the 2 in "H2O".
    if (!isLatinLetter(before) || isLatinLetter(behind))
        return false;
    int start = place.start - 1;
    while (isLatinLetter(at(start - 1)))
        --start;
    const Text word = sub(source, {start, place.start - start});
    if (std::ranges::all_of(text, isDigit))
        return !isCode(word);
    constexpr std::u16string_view notes = u"abcef"; // no ending of a word
    return word.size() > 1 && text.size() == 1 && notes.find(text[0]) != notes.npos;
}

int AttachedMarks::placeWithout(int position) const
{
    int removed = 0;
    for (const Range& mark : marks)
        removed += std::clamp(position - mark.start, 0, mark.length);
    return position - removed;
}

Range AttachedMarks::placeInSource(Range range) const
{
    // Works only with the marks in ascending order: adding the earlier ones brings the position
    // into the source's own count before the next comparison.
    const auto characterInSource = [&](int position) {
        for (const Range& mark : marks)
            position += mark.start <= position ? mark.length : 0;
        return position;
    };
    if (range.length <= 0)
        return {characterInSource(range.start), range.length};
    const int start = characterInSource(range.start);
    // The last character is converted, not the end. With a mark at {4, 1}, the "m" at {3, 1} keeps
    // its length; its end, 4, would have become 5 and taken in the mark.
    return {start, characterInSource(range.end() - 1) + 1 - start};
}

// Behind the same letters or digits as in the source when the translation has them, else behind the word.
int AttachedMarks::placeFor(Range mark, const Translation& translation) const
{
    // The word that starts last before the mark and has a translation. Without one the mark goes
    // to the front of the text.
    const Word* touched = nullptr;
    for (const Word& word : translation.words)
        if (!word.source.empty() && !word.translation.empty() && word.source.front().start < mark.start &&
            (!touched || word.source.front().start > touched->source.front().start))
            touched = &word;
    if (!touched)
        return 0;
    int start = mark.start - 1;
    // Walks back over characters of one kind, digits or letters: for "10" with a raised 6 it finds
    // "10", for "km" with a 2 it finds "km".
    while (start > 0 && isDigit(source[std::size_t(start)]) == isDigit(source[std::size_t(start) - 1]) &&
           (isLatinLetter(source[std::size_t(start) - 1]) || isDigit(source[std::size_t(start) - 1])))
        --start;
    const Text attached = sub(source, {start, mark.start - start});
    for (const Range& range : touched->translation)
        if (const std::size_t found = sub(translation.text, range).rfind(attached); found != Text::npos)
            return range.start + static_cast<int>(found + attached.size());
    return touched->translation.back().end();
}

void AttachedMarks::restore(Translation& translation) const
{
    if (marks.empty())
        return;
    // Has to come before placeFor(), which compares these places with marks in the whole source.
    for (Word& word : translation.words)
        for (Range& range : word.source)
            range = placeInSource(range);
    for (std::size_t i = 0; i < phrases.size(); ++i)
        translation.phrases[i].source = phrases[i].source;
    for (const Range& mark : marks) {
        const int place = placeFor(mark, translation);
        translation.text.insert(std::size_t(place), sub(source, mark));
        for (Word& word : translation.words)
            for (Range& range : word.translation) {
                // With a mark of length 1 at place 4, {2, 4} becomes {2, 5} and {4, 2} becomes {5,
                // 2}, while {1, 3}, which ends there, stays. The next mark relies on these
                // corrected places.
                range.length += range.start < place && place < range.end() ? mark.length : 0;
                range.start += range.start >= place ? mark.length : 0;
            }
        translation.words.push_back({{mark}, {{place, mark.length}}, WordClass::Noun, BasicDictionary});
    }
}

} // namespace translation
