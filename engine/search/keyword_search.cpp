// Entries that hold all words of the query. In languages with blanks a word is found at the beginning of
// words and in all its inflections, in the others wherever its characters stand.
#include "engine/search/search_run.h"

#include "engine/patterns/pattern_tags.h"
#include "engine/search/letter_counts.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/lemmatizer.h"
#include "engine/text/text.h"
#include "engine/text/tokenizer.h"

#include <algorithm>
#include <utility>

namespace mvtm {

namespace {

template <typename Text> bool startsWithText(Text text, std::u16string_view wanted)
{
    return text.size() >= wanted.size() && std::equal(wanted.begin(), wanted.end(), text.begin(),
                                                      [](char16_t a, auto b) { return a == characterOf(b); });
}

class SearchedWord
{
public:
    SearchedWord(Span place, std::u16string_view query, const LanguageInfo& language, std::uint32_t options)
        : place(place), options(options & IgnoreCase), atWordStart(language.tokenizer().WritesBlanks()),
          word(foldText(query.substr(place.offset, place.length), this->options).text),
          normal(normalForm(word, atWordStart)), letters(normal)
    {
        const bool isAsWritten =
            this->options == 0 && std::ranges::any_of(word, [](char16_t c) { return LowerChar(c) != c; });
        if (!atWordStart || isAsWritten)
            return;
        for (const std::u16string& form : language.GetLemmatizer().FormsOf(word)) {
            inflections.push_back(normalForm(form, true));
            letters.keepSmaller(LetterCounts(inflections.back()));
        }
    }

    // Never misses a text that holds the word; when isCertain, never finds another one.
    bool mayStandIn(const PackedText& normalForm, const LetterCounts& textLetters) const
    {
        return textLetters.include(letters) &&
               (normal.empty() || normalForm.visit([this](auto text) { return standsInNormalForm(text); }));
    }
    bool isCertain() const
    {
        return options != 0 && !normal.empty() &&
               std::ranges::all_of(word, [](char16_t c) { return isContent(c) && !IsDigit(c); });
    }

    // The places in a text, from left to right; `most` of them.
    std::vector<Span> find(std::u16string_view text, std::size_t most = -1) const
    {
        std::vector<Span> places;
        bool isInWord = false;
        for (std::size_t i = 0; i < text.size() && places.size() < most;) {
            const bool isWordStart = !std::exchange(isInWord, isContent(text[i])) || !isInWord;
            const std::size_t length = !atWordStart || isWordStart ? lengthAt(text, i) : 0;
            if (length > 0)
                places.push_back({static_cast<int>(i), static_cast<int>(length)});
            i += std::max<std::size_t>(length, 1);
        }
        return places;
    }

    const Span place; // in the query

private:
    template <typename Text> bool standsInNormalForm(Text text) const
    {
        if (!atWordStart) {
            const auto isSame = [](auto a, char16_t b) { return characterOf(a) == b; };
            return std::search(text.begin(), text.end(), normal.begin(), normal.end(), isSame) != text.end();
        }
        for (std::size_t start = 0; start < text.size();) {
            const Text rest = text.substr(start);
            if (startsWithText(rest, normal) ||
                std::ranges::any_of(inflections, [&](const std::u16string& form) {
                    return startsWithText(rest, form) &&
                           (rest.size() == form.size() || rest[form.size()] == ' ');
                }))
                return true;
            const std::size_t blank = text.find(' ', start);
            start = blank == text.npos ? text.size() : blank + 1;
        }
        return false;
    }

    std::size_t lengthAt(std::u16string_view text, std::size_t position) const
    {
        if (const std::size_t length = foldedLengthAt(text, position, word, options != 0))
            return length;
        if (inflections.empty())
            return 0;
        std::size_t end = position;
        while (end < text.size() && isContent(text[end]))
            ++end;
        const bool isInflection = std::ranges::any_of(inflections, [&](const std::u16string& form) {
            return foldedLengthAt(text, position, form, options != 0) == end - position;
        });
        return isInflection ? end - position : 0;
    }

    const std::uint32_t options;
    const bool atWordStart;
    const std::u16string word, normal;
    std::vector<std::u16string> inflections; // small letters
    LetterCounts letters;                    // those that all forms have
};

std::vector<SearchedWord> wordsOf(const SearchRun& run)
{
    std::vector<SearchedWord> words;
    const std::u16string& query = run.query;
    for (std::size_t start = CountSpaces(query, 0); start < query.size();) {
        std::size_t end = start;
        while (end < query.size() && !IsSpace(query[end]))
            ++end;
        words.emplace_back(Span{static_cast<int>(start), static_cast<int>(end - start)}, query, run.source,
                           run.options);
        start = end + CountSpaces(query, end);
    }
    return words;
}

} // namespace

void searchKeywords(SearchRun& run)
{
    const std::vector<SearchedWord> words = wordsOf(run);
    if (words.empty())
        return;
    const auto standsIn = [](const SearchedWord& word, const IndexPart& rows, Row row) {
        return word.mayStandIn(rows.normalForm(row), rows.letters(row)) &&
               (word.isCertain() || !word.find(textWithoutTags(rows.text(row).unpacked()), 1).empty());
    };

    constexpr Row rowsBetweenQuestions = 10'000;
    std::vector<Candidate> candidates;
    for (int memory = 0; memory < run.memoryCount(); ++memory) {
        const SearchListener::Step step(run.listener, memory, run.memoryCount());
        const LanguageIndex* index = run.index(memory);
        for (std::size_t i = 0; index && i < index->parts.size(); ++i) {
            const LanguageIndex::Part& part = index->parts[i];
            const IndexPart& rows = *part.rows;
            for (Row row = 0; row < rows.size(); ++row) {
                if (row % rowsBetweenQuestions == 0)
                    run.listener.reached(i * rows.size() + row, index->parts.size() * rows.size());
                if (std::ranges::all_of(
                        words, [&](const SearchedWord& word) { return standsIn(word, rows, row); }) &&
                    !part.isRemoved(row))
                    candidates.push_back({100, rows.info(row), memory, rows.date(row), rows.id(row)});
            }
        }
    }
    run.addBest(Keyword, std::move(candidates), [&](Hit& hit) {
        for (const SearchedWord& word : words)
            for (const Span place : word.find(hit.texts[0].text))
                hit.keywords.push_back({word.place, place});
        return true;
    });
}

} // namespace mvtm
