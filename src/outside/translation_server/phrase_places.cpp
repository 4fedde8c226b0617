/*
 * Translates a text together with the phrases marked in it and looks for the place of each phrase
 * in the result. Attached marks are taken out before the given function translates and put back
 * afterwards; then Finder goes from sure evidence to guesses: words aligned with the phrase, a
 * part of a word, and last any free text. In between, overlaps of phrases with separate sources
 * are cut back. A length of -1 stands for a phrase without a place, and one for which nothing is
 * found keeps it.
 */
#include "outside/translation_server/phrase_places.h"

#include "outside/translation_server/attached_marks.h"

#include <algorithm>

namespace translation {

namespace {

bool contains(const Range& outer, const Range& inner)
{
    return outer.start <= inner.start && inner.end() <= outer.end();
}

bool overlap(const Range& a, const Range& b)
{
    return a.start < b.end() && b.start < a.end();
}

std::u16string_view in(const Text& text, Range range)
{
    return std::u16string_view(text).substr(std::size_t(range.start), std::size_t(range.length));
}

void widen(Range& range, const Range& by)
{
    // A negative length means that nothing is set yet. Otherwise the result also covers the gap:
    // {2, 3} and {8, 2} give {2, 8}.
    if (range.length < 0) {
        range = by;
        return;
    }
    // Taken before the start changes, as end() depends on it.
    const int end = std::max(range.end(), by.end());
    range.start = std::min(range.start, by.start);
    range.length = end - range.start;
}

// 々, 〆 and 〇 lie at 0x3005 to 0x3007, between the Japanese signs, and are left out because they
// occur in words.
bool isSign(char16_t c)
{
    return c <= u'/' || (c >= u':' && c <= u'@') || (c >= 0x3000 && c < 0x3005) ||
           (c >= 0x3008 && c <= 0x3011) || c == u'！' || c == u'？' || c == u'：' || c == u'（' || c == u'）';
}

class Finder
{
public:
    Finder(const Text& source, Translation& translation)
        : source(source), text(translation.text), words(translation.words), phrases(translation.phrases)
    {}

    void run()
    {
        for (Phrase& phrase : phrases) {
            phrase.translation = {0, -1};
            placeByWords(phrase);
        }
        for (Phrase& phrase : phrases)
            if (phrase.source.length > 0 && phrase.translation.length < 0)
                placeByPartOfWord(phrase);
        for (std::size_t i = 0; i < phrases.size(); ++i)
            for (std::size_t j = 0; j < phrases.size(); ++j)
                if (areApart(phrases[i], phrases[j]) && cut(phrases[i].translation, phrases[j].translation))
                    shrinkToWords(phrases[i]);
        for (Phrase& phrase : phrases)
            if (phrase.source.length > 0 && phrase.translation.length < 0 && !isPartOfWord(phrase.source))
                placeBeside(phrase);
        // Comes last, because a phrase may only spread over text that no separate phrase holds, so
        // the places must be settled. Spreading can run onto a blank, so the blanks are dropped
        // afterwards.
        for (Phrase& phrase : phrases) {
            takeWholeSentence(phrase);
            dropBlanks(phrase.translation);
        }
    }

private:
    void placeByWords(Phrase& phrase) const
    {
        // The first source range decides whether a word belongs to the phrase, but all its ranges
        // in the translation are covered.
        for (const Word& word : words)
            if (!word.source.empty() && contains(phrase.source, word.source.front()))
                for (const Range& range : word.translation)
                    widen(phrase.translation, range);
    }

    // The "2" of "H2O" where that stayed as it was, or the word that the phrase is most of.
    void placeByPartOfWord(Phrase& phrase) const
    {
        for (const Word& word : words) {
            if (word.source.empty() || word.translation.empty() ||
                !overlap(phrase.source, word.source.front()))
                continue;
            const Range whole = word.source.front();
            // If "H2O" stands at 0 in the source and unchanged at the start of a translated range
            // at 5, the phrase {1, 1} gets 5 + 0 + 1 - 0 = 6.
            const std::size_t same = in(text, word.translation.front()).find(in(source, whole));
            if (same != std::u16string_view::npos && contains(whole, phrase.source)) {
                phrase.translation = {word.translation.front().start + static_cast<int>(same) +
                                          phrase.source.start - whole.start,
                                      phrase.source.length};
                return;
            }
            if (!isPartOfWord(phrase.source))
                for (const Range& range : word.translation)
                    widen(phrase.translation, range);
        }
    }

    // "<b>N</b>orth", "20<sup>th</sup>": of no use when the word is another.
    bool isPartOfWord(Range range) const
    {
        // "N" before "orth" and "th" behind "20" are parts of words, as digits count as Latin
        // here. Beyond either end of the text a blank is assumed, so a short word alone is no
        // part.
        constexpr int LongestPart = 2;
        const auto isLatin = [&](int i) {
            const char16_t c = i >= 0 && i < int(source.size()) ? source[std::size_t(i)] : u' ';
            return c < 0x80 && !isSign(c);
        };
        return range.length <= LongestPart && isLatin(range.start) && isLatin(range.end() - 1) &&
               (isLatin(range.start - 1) || isLatin(range.end()));
    }

    // What a link around a sentence has no words for, such as a subject that had to be added, is the link's,
    // too.
    void takeWholeSentence(Phrase& phrase) const
    {
        constexpr std::u16string_view stops = u".?!。？！";
        const auto isStop = [&](char16_t c) { return stops.find(c) != stops.npos; };
        Range& place = phrase.translation;
        if (phrase.source.length <= 1 || place.length <= 0 ||
            !isStop(source[std::size_t(phrase.source.end()) - 1]))
            return;
        const auto isTaken = [&](int i) {
            return std::ranges::any_of(phrases, [&](const Phrase& other) {
                return !overlap(other.source, phrase.source) && overlap(other.translation, {i, 1});
            });
        };
        // With "Yes. It rains." and a place that starts at "rains", 8, the start moves back to 4,
        // right behind the first stop.
        while (place.start > 0 && !isStop(text[std::size_t(place.start) - 1]) && !isTaken(place.start - 1))
            --place.start, ++place.length;
    }

    void dropBlanks(Range& place) const
    {
        while (place.length > 0 && text[std::size_t(place.start)] == u' ')
            ++place.start, --place.length;
        while (place.length > 0 && text[std::size_t(place.end()) - 1] == u' ')
            --place.length;
    }

    static bool areApart(const Phrase& a, const Phrase& b)
    {
        return a.source.length > 0 && b.source.length > 0 && !overlap(a.source, b.source) &&
               a.translation.length > 0 && b.translation.length > 0;
    }

    // Without what another phrase takes; the longer rest of two.
    static bool cut(Range& range, const Range& other)
    {
        if (!overlap(range, other) || contains(other, range))
            return false;
        // {0, 10} without {6, 2} leaves {0, 6} and {8, 2}, and the first is kept. Where the other
        // range reaches an end or past it, that rest has a length of zero or less and loses; the
        // test above rules out that both do.
        const Range before{range.start, other.start - range.start},
            behind{other.end(), range.end() - other.end()};
        range = before.length > behind.length ? before : behind;
        return true;
    }

    // After a cut the rest may begin or end amid other text. It is narrowed to the phrase's own
    // words that still lie in it whole; if there are none, the rest stays.
    void shrinkToWords(Phrase& phrase) const
    {
        Range place{0, -1};
        for (const Word& word : words)
            for (const Range& range : word.translation)
                if (!word.source.empty() && contains(phrase.source, word.source.front()) &&
                    contains(phrase.translation, range))
                    widen(place, range);
        if (place.length > 0)
            phrase.translation = place;
    }

    bool isFree(const Phrase& phrase, const Range& place) const
    {
        return place.length > 0 && std::ranges::all_of(phrases, [&](const Phrase& other) {
                   if (&other == &phrase || other.translation.length <= 0 || other.source.length <= 0)
                       return true;
                   // The places must nest as the sources do: inside that of an enclosing phrase,
                   // around that of an enclosed one, and apart from the others.
                   return contains(other.source, phrase.source)   ? contains(other.translation, place)
                          : contains(phrase.source, other.source) ? contains(place, other.translation)
                                                                  : !overlap(other.translation, place);
               });
    }

    // The nearest word that no other phrase has, rather behind than before; else any other text.
    void placeBeside(Phrase& phrase) const
    {
        constexpr int Backwards = 2; // times as far
        int nearest = -1;
        for (const Word& word : words) {
            if (word.source.empty() || word.wordClass == WordClass::None)
                continue;
            const Range from = word.source.front();
            // A word that starts 3 behind the phrase has distance 3, one that ends 2 before it has
            // 2 * 2 = 4, so the one behind wins.
            const int distance = from.start >= phrase.source.end()
                                     ? from.start - phrase.source.end()
                                     : Backwards * (phrase.source.start - from.end());
            for (const Range& place : word.translation)
                if (isFree(phrase, place) && (nearest < 0 || distance < nearest)) {
                    // A word that overlaps the phrase can give a negative distance, which would
                    // read as "nothing found yet"; hence the 0.
                    nearest = std::max(distance, 0);
                    phrase.translation = place;
                }
        }
        // Runs only if no word was free, and takes the first stretch without signs that isFree
        // allows, grown by one character at a time.
        for (int start = 0; nearest < 0 && start < int(text.size()); ++start) {
            Range place{start, 0};
            while (place.end() < int(text.size()) && !isSign(text[std::size_t(place.end())]) &&
                   isFree(phrase, {start, place.length + 1}))
                ++place.length;
            if (place.length > 0) {
                phrase.translation = place;
                return;
            }
        }
    }

    const Text &source, &text;
    const std::vector<Word>& words;
    std::vector<Phrase>& phrases;
};

} // namespace

std::optional<Translation>
translateWithPhrases(const Text& source, const std::vector<Phrase>& phrases,
                     const std::function<std::optional<Translation>(const Text&, const std::vector<Phrase>&)>& translate)
{
    try {
        const AttachedMarks marks(source, phrases);
        std::optional<Translation> translation = translate(marks.sourceWithout(), marks.phrasesWithout());
        if (translation) {
            marks.restore(*translation);
            Finder(source, *translation).run();
        }
        return translation;
    } catch (const Unreadable&) {
        return std::nullopt;
    }
}

} // namespace translation
