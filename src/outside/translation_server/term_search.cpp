/*
 * Splits a sentence into words, looks up runs of neighbouring words in the lexicon, and then finds
 * which of the translations on offer stands in a given translated text. terms() goes first and
 * gives the hits in source order; align() takes that list and fills in translation and chosen. The
 * direction decides the means: English is cut into tokens and compared by lemma, Japanese goes
 * through the analyser and is compared by written form and base form.
 */
#include "outside/translation_server/term_search.h"

#include "outside/translation_server/english_analysis.h"
#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/japanese_forms.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>

namespace translation {

namespace {

constexpr std::size_t MostTokensOfTerm = 8;

// Ranges are half open, so neighbours that only touch do not overlap: {0, 3} and {3, 2} fail at 3
// < 3.
bool overlaps(const std::vector<Range>& taken, Range range)
{
    return std::ranges::any_of(
        taken, [&](const Range& other) { return range.start < other.end() && other.start < range.end(); });
}

// Without an analyser every character is taken for a word.
std::vector<Morpheme> wordsOf(const Text& text, const JapaneseAnalyser& analyser)
{
    std::vector<Morpheme> words = analyser.analyse(text, {0, static_cast<int>(text.size())});
    for (int i = 0; !analyser.isReady() && i < static_cast<int>(text.size()); ++i)
        words.push_back({.place = {i, 1}, .surface = sub(text, {i, 1}), .base = sub(text, {i, 1})});
    return words;
}

// What an inflected word is without its ending: 設定 of 設定する, 簡単 of 簡単な.
Text withoutEnding(const Text& word)
{
    // Only the first ending that fits is cut, and only if something is left: する alone stays する.
    for (const std::u16string_view ending : {u"する", u"な", u"の", u"だ"})
        if (word.size() > ending.size() && word.ends_with(ending))
            return word.substr(0, word.size() - ending.size());
    return word;
}

// Everywhere that a Japanese word stands as a whole, in any of its forms: サーバ is not in サーバー, nor 長
// in 長い.
std::vector<Range> placesInJapanese(const Text& text, const std::vector<Morpheme>& words,
                                    const dictionary::Entry& entry)
{
    const Text wanted = platform::fromUtf8(entry.translation);
    const bool inflects = entry.wordClass == WordClass::Verb || entry.wordClass == WordClass::Adjective;
    // For a noun bare equals wanted, so a noun has to stand exactly as the entry writes it.
    const Text bare = inflects ? withoutEnding(wanted) : wanted;
    const auto belongsToVerb = [](const Morpheme& word) { // 走った, 走って
        return word.is("助動詞") ||
               (word.detail == "接続助詞" && (word.surface == u"て" || word.surface == u"で"));
    };
    std::vector<Range> places;
    for (std::size_t first = 0; first < words.size(); ++first) {
        Text before;
        // Joins whole words from `first` on until the text is as long as the wanted one. An empty
        // translation has no length to reach, so it is found nowhere.
        for (std::size_t last = first; last < words.size() && before.size() < wanted.size(); ++last) {
            const Text here = before + sub(text, words[last].place);
            // The base form counts for the last word only; the words before it must stand as
            // written. For 走る the word 走っ with base 走る fits, and the following た is then taken
            // into the place.
            if (here == wanted || here == bare || (inflects && before + words[last].base == wanted)) {
                std::size_t end = last;
                while (inflects && end + 1 < words.size() && belongsToVerb(words[end + 1]))
                    ++end;
                places.push_back(
                    {words[first].place.start, words[end].place.end() - words[first].place.start});
                // One place for each starting word: the shortest run that fits.
                break;
            }
            before = here;
        }
    }
    return places;
}

std::vector<Range> placesInEnglish(const Text& text, const std::vector<Range>& tokens,
                                   const dictionary::Entry& entry)
{
    const Text wanted = platform::fromUtf8(entry.translation);
    const std::vector<Range> words = englishTokens(wanted, {0, static_cast<int>(wanted.size())});
    std::vector<Range> places;
    // Only the word in the text is reduced to its lemma, not the word of the entry: "servers" in
    // the text fits the entry "server", but "server" does not fit the entry "servers".
    const auto same = [&](Range token, Range word) {
        const std::string there = asciiLower(sub(text, token)), lemma = asciiLower(sub(wanted, word));
        return there == lemma || std::ranges::any_of(readingsOf(there), [&](const EnglishReading& reading) {
                   return reading.lemma == lemma && reading.form != EnglishForm::Base;
               });
    };
    // An entry without words would otherwise fit at each token, and `length - 1` below would wrap
    // around. The sum on the left avoids subtracting unsigned sizes when the text is shorter than
    // the entry.
    for (std::size_t i = 0; !words.empty() && i + words.size() <= tokens.size(); ++i) {
        std::size_t length = 0;
        while (length < words.size() && same(tokens[i + length], words[length]))
            ++length;
        if (length == words.size())
            places.push_back({tokens[i].start, tokens[i + length - 1].end() - tokens[i].start});
    }
    return places;
}

} // namespace

std::vector<Range> TermSearch::tokens(const Text& source) const
{
    const Range all{0, static_cast<int>(source.size())};
    if (isEnglish)
        return englishTokens(source, all);
    std::vector<Range> places;
    for (const Morpheme& morpheme : analyser.analyse(source, all))
        places.push_back(morpheme.place);
    return places;
}

std::vector<Term> TermSearch::terms(const Text& source, const std::vector<int>& dictionaries) const
{
    std::vector<Term> found;
    const std::vector<Range> places = tokens(source);
    // Shares its index with `places`: both come from analysing the same whole sentence, so
    // bases[i] belongs to places[i].
    std::vector<Text> bases; // of Japanese words, which may end a term
    if (!isEnglish)
        for (const Morpheme& morpheme : analyser.analyse(source, {0, static_cast<int>(source.size())}))
            bases.push_back(morpheme.base);
    const auto lookUp = [&](std::size_t first, std::size_t last) {
        const Range range{places[first].start, places[last].end() - places[first].start};
        if (!isEnglish) {
            std::vector<Choice> choices = lexicon.find(platform::toUtf8(sub(source, range)), dictionaries);
            // If the run as written is not found, its last word is replaced by its base form, and
            // the words before it stay as they are.
            const Text base = sub(source, {range.start, places[last].start - range.start}) + bases[last];
            return choices.empty() ? lexicon.find(platform::toUtf8(base), dictionaries) : choices;
        }
        std::vector<Choice> choices = englishMeanings(lexicon, asciiLower(sub(source, range)), dictionaries);
        if (!isInCapitals(platform::toUtf8(sub(source, range)))) // "it" is no use of "IT"
            std::erase_if(choices, [](const Choice& choice) { return isInCapitals(choice.entry.headword); });
        return choices;
    };
    // Tries the longest run first and shortens it from its end. `last` starts one past the run and
    // is lowered before each look-up: with ten words and first = 0 the first try is words 0 to 7.
    // After a hit the search goes on behind it, so terms never overlap.
    for (std::size_t first = 0; first < places.size();) {
        std::size_t last = std::min(first + MostTokensOfTerm, places.size());
        std::vector<Choice> choices;
        while (choices.empty() && last > first)
            choices = lookUp(first, --last);
        if (choices.empty()) {
            ++first;
            continue;
        }
        found.push_back(
            {{places[first].start, places[last].end() - places[first].start}, std::move(choices), {}});
        first = last + 1;
    }
    return found;
}

void TermSearch::align(std::vector<Term>& terms, const Text& source, const Text& translation) const
{
    std::vector<Range> taken;
    const std::vector<Range> englishWords =
        isEnglish ? std::vector<Range>()
                  : englishTokens(translation, {0, static_cast<int>(translation.size())});
    const std::vector<Morpheme> japaneseWords =
        isEnglish && !terms.empty() ? wordsOf(translation, analyser) : std::vector<Morpheme>();
    // Long words first: a short one may be a part of them.
    std::vector<Term*> order;
    // Pointers are sorted instead of the terms, so the caller's list keeps its source order.
    for (Term& term : terms)
        order.push_back(&term);
    // Stable, so that terms of equal length take their places in source order.
    std::ranges::stable_sort(order, std::ranges::greater(),
                             [](const Term* term) { return term->source.length; });
    for (Term* term : order) {
        // Choices are tried in their given order, and the first with a free place wins.
        for (std::size_t i = 0; i < term->choices.size() && term->translation.empty(); ++i) {
            const dictionary::Entry& entry = term->choices[i].entry;
            std::vector<Range> places = isEnglish ? placesInJapanese(translation, japaneseWords, entry)
                                                  : placesInEnglish(translation, englishWords, entry);
            std::erase_if(places, [&](const Range& place) { return overlaps(taken, place); });
            if (places.empty())
                continue;
            // Of several the one at about the same part of the sentence.
            const auto distance = [&](const Range& place) {
                // Positions are compared as shares of the length, as the two sentences differ in
                // it. A term at 10 of 20 stands at 0.5; of places at 4 and 22 of 40, that is 0.1
                // and 0.55, the second is nearer. In a tie the earlier place wins.
                return std::abs(double(place.start) / double(translation.size()) -
                                double(term->source.start) / double(source.size()));
            };
            term->translation = {*std::ranges::min_element(places, {}, distance)};
            term->chosen = i;
            taken.push_back(term->translation.front());
        }
    }
}

} // namespace translation
