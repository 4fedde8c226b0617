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

bool overlaps(const std::vector<Range>& taken, Range range)
{
    return std::ranges::any_of(
        taken, [&](const Range& other) { return range.start < other.end() && other.start < range.end(); });
}

// Everywhere that a Japanese word stands in the text, inflected words by the part that stays.
std::vector<Range> placesInJapanese(const Text& text, const dictionary::Entry& entry)
{
    const Text word = platform::fromUtf8(entry.translation);
    const bool inflects = entry.wordClass == WordClass::Verb || entry.wordClass == WordClass::Adjective;
    const Text stem = inflects && word.size() > 1 && word.ends_with(u"する") ? word.substr(0, word.size() - 2)
                      : inflects && word.size() > 1 && word.back() >= u'ぁ' && word.back() <= u'ん'
                          ? word.substr(0, word.size() - 1)
                          : word;
    std::vector<Range> places;
    for (std::size_t at = text.find(stem); !stem.empty() && at != Text::npos;
         at = text.find(stem, at + stem.size())) {
        Range range{static_cast<int>(at), static_cast<int>(stem.size())};
        // The ending belongs to it: 走った, 新しかった.
        while (stem != word && range.length < static_cast<int>(stem.size()) + 4 &&
               range.end() < static_cast<int>(text.size())) {
            const char16_t next = text[static_cast<std::size_t>(range.end())];
            if (std::u16string_view(
                    u"いうえきくけこさしすせたちっつてでとなにぬねばびぶべまみむめらりるれろんだかった")
                    .find(next) == std::u16string_view::npos)
                break;
            ++range.length;
        }
        places.push_back(range);
    }
    return places;
}

std::vector<Range> placesInEnglish(const Text& text, const std::vector<Range>& tokens,
                                   const dictionary::Entry& entry)
{
    const Text wanted = platform::fromUtf8(entry.translation);
    const std::vector<Range> words = englishTokens(wanted, {0, static_cast<int>(wanted.size())});
    std::vector<Range> places;
    const auto same = [&](Range token, Range word) {
        const std::string there = asciiLower(sub(text, token)), lemma = asciiLower(sub(wanted, word));
        return there == lemma || std::ranges::any_of(readingsOf(there), [&](const EnglishReading& reading) {
                   return reading.lemma == lemma && reading.form != EnglishForm::Base;
               });
    };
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
    if (!japanese)
        return englishTokens(source, all);
    std::vector<Range> places;
    for (const Morpheme& morpheme : japanese->analyse(source, all))
        places.push_back(morpheme.place);
    return places;
}

std::vector<Term> TermSearch::terms(const Text& source, const std::vector<int>& dictionaries) const
{
    std::vector<Term> found;
    const std::vector<Range> places = tokens(source);
    std::vector<Text> bases; // of Japanese words, which may end a term
    if (japanese)
        for (const Morpheme& morpheme : japanese->analyse(source, {0, static_cast<int>(source.size())}))
            bases.push_back(morpheme.base);
    const auto lookUp = [&](std::size_t first, std::size_t last) {
        const Range range{places[first].start, places[last].end() - places[first].start};
        if (japanese) {
            std::vector<Choice> choices = lexicon.find(platform::toUtf8(sub(source, range)), dictionaries);
            const Text base = sub(source, {range.start, places[last].start - range.start}) + bases[last];
            return choices.empty() ? lexicon.find(platform::toUtf8(base), dictionaries) : choices;
        }
        std::vector<Choice> choices = englishMeanings(lexicon, asciiLower(sub(source, range)), dictionaries);
        if (!isInCapitals(platform::toUtf8(sub(source, range)))) // "it" is no use of "IT"
            std::erase_if(choices, [](const Choice& choice) { return isInCapitals(choice.entry.headword); });
        return choices;
    };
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
    const std::vector<Range> words =
        japanese ? englishTokens(translation, {0, static_cast<int>(translation.size())})
                 : std::vector<Range>();
    // Long words first: a short one may be a part of them.
    std::vector<Term*> order;
    for (Term& term : terms)
        order.push_back(&term);
    std::ranges::stable_sort(order, std::ranges::greater(),
                             [](const Term* term) { return term->source.length; });
    for (Term* term : order) {
        for (std::size_t i = 0; i < term->choices.size() && term->translation.empty(); ++i) {
            const dictionary::Entry& entry = term->choices[i].entry;
            std::vector<Range> places =
                japanese ? placesInEnglish(translation, words, entry) : placesInJapanese(translation, entry);
            std::erase_if(places, [&](const Range& place) { return overlaps(taken, place); });
            if (places.empty())
                continue;
            // Of several the one at about the same part of the sentence.
            const auto distance = [&](const Range& place) {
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
