#include "engine/patterns/value_change.h"

#include "engine/text/analyzed_segment.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/text.h"
#include "engine/text/tokenizer.h"
#include "engine/values/value_generator.h"
#include "engine/values/value_recognizer.h"

#include <algorithm>

namespace mvtm {

namespace {

// A value that is read at a character of the folded text, and how much of the folded text lies behind it.
struct ValueAt
{
    RecognizedValue value;
    Span place;
    std::size_t rest;
};

std::optional<ValueAt> readValue(std::u16string_view text, const FoldedText& folded, std::size_t character,
                                 const LanguageInfo& language)
{
    std::size_t start = folded.places[character].offset, length = text.size() - start;
    ValueAt found;
    if (!language.GetRecognizer().RecognizeAt(found.value, start, length, text))
        return std::nullopt;
    found.place = {static_cast<int>(start), static_cast<int>(length)};
    const auto behind =
        std::ranges::lower_bound(folded.places, static_cast<int>(start + length), {}, &Span::offset);
    found.rest = folded.places.end() - behind;
    return found;
}

bool isSameKind(const RecognizedValue& a, const RecognizedValue& b)
{
    return a.GetKind() == b.GetKind() || (a.IsNumber() && b.IsNumber()); // «999» and «1,000», «3» and «three»
}

// Where a value can begin: at a word, in languages without blanks anywhere.
bool canBegin(const std::vector<Span>& words, Span place, bool writesBlanks)
{
    return !writesBlanks || std::ranges::binary_search(words, place.offset, {}, &Span::offset);
}

// Whether two neighbouring characters belong to one word or number, so that a value cannot begin or end
// between them.
bool areJoined(char16_t a, char16_t b)
{
    constexpr std::u16string_view numerals = u"〇一二三四五六七八九十百千万億兆";
    const auto isNumeral = [&](char16_t c) { return IsDigit(c) || numerals.find(c) != numerals.npos; };
    const auto isAlphabetic = [](char16_t c) {
        constexpr char16_t firstKana = 0x3040;
        return IsDigit(c) || (c < firstKana && CharClassOf(c) == CharClass::Letter);
    };
    return (isNumeral(a) && isNumeral(b)) || (isAlphabetic(a) && isAlphabetic(b));
}

bool isWhole(std::u16string_view text, std::size_t start, std::size_t end)
{
    const auto isPartOfNumber = [&](std::size_t mark, std::size_t digit) {
        return digit < text.size() && (text[mark] == u'.' || text[mark] == u',') && IsDigit(text[digit]);
    };
    const bool beginsAlone = start == 0 || (!areJoined(text[start - 1], text[start]) &&
                                            !(IsDigit(text[start]) && isPartOfNumber(start - 1, start - 2)));
    const bool endsAlone = end == text.size() || (!areJoined(text[end - 1], text[end]) &&
                                                  !(IsDigit(text[end - 1]) && isPartOfNumber(end, end + 1)));
    return beginsAlone && endsAlone;
}

std::vector<Span> findWhole(const FoldedText& folded, const std::u16string& form)
{
    std::vector<Span> places;
    for (std::size_t at = folded.text.find(form); at != folded.text.npos; at = folded.text.find(form, at + 1))
        if (isWhole(folded.text, at, at + form.size()))
            places.push_back(folded.placeOf(at, form.size()));
    return places;
}

} // namespace

std::optional<ValueChange> findValueChange(std::u16string_view before, std::u16string_view after,
                                           const LanguageInfo& language, std::uint32_t searchOptions)
{
    const FoldedText first = foldText(before, searchOptions), second = foldText(after, searchOptions);
    const std::size_t shorter = std::min(first.text.size(), second.text.size());
    if (first.text == second.text)
        return std::nullopt;
    const std::size_t same = std::ranges::mismatch(first.text, second.text).in1 - first.text.begin();
    const auto reversed = [](const std::u16string& text) {
        return std::ranges::subrange(text.rbegin(), text.rend());
    };
    const std::size_t sameAtEnd = std::min<std::size_t>(
        std::ranges::mismatch(reversed(first.text), reversed(second.text)).in1 - first.text.rbegin(),
        shorter - same);

    // The value may begin before the first difference, as in «January 15» and «January 20». The longest is
    // tried first.
    constexpr std::size_t longestBeginning = 40;
    const bool writesBlanks = language.tokenizer().WritesBlanks();
    const std::vector<Span> words = writesBlanks ? language.tokenizer().Split(after) : std::vector<Span>();
    const std::size_t last = std::min(same, shorter - (shorter > 0));
    for (std::size_t i = same - std::min(same, longestBeginning); shorter > 0 && i <= last; ++i) {
        if (!canBegin(words, second.places[i], writesBlanks))
            continue;
        const auto old = readValue(before, first, i, language),
                   changed = readValue(after, second, i, language);
        if (old && changed && isSameKind(old->value, changed->value) && old->rest <= sameAtEnd &&
            old->rest == changed->rest)
            return ValueChange{old->value, changed->value, changed->place};
    }
    return std::nullopt;
}

std::optional<Span> replaceValue(std::u16string& translation, const ValueChange& change,
                                 const LanguageInfo& language)
{
    const ValueGenerator& generator = language.GetGenerator();
    TextList forms = generator.ListForms(change.before);
    std::ranges::stable_sort(forms, std::ranges::greater(), &std::u16string::size);
    const FoldedText folded = foldText(translation, IgnoreCase);
    for (const std::u16string& form : forms) {
        const std::vector<Span> places = findWhole(folded, foldText(form, IgnoreCase).text);
        if (places.empty())
            continue;
        if (places.size() > 1)
            return std::nullopt;
        Span place = places[0];
        place.length -= static_cast<int>(form.size() - TrimRightSpaces(form).size()); // «Sun »
        AnalyzedSegment segment(translation, {place});
        if (const std::u16string alike = generator.FormatLike(form, change.before, change.after);
            !alike.empty())
            segment.ReplaceToken(0, alike);
        else
            generator.Generate(change.after, 0, segment);
        if (!segment.isFilled(0))
            return std::nullopt;
        const bool hadCapital = IsAsciiCapital(translation[place.offset]);
        translation = segment.text();
        if (char16_t& first = translation[place.offset]; hadCapital && first >= u'a' && first <= u'z')
            first -= u'a' - u'A'; // «Three questions» at the beginning of a sentence
        return segment.variables()[0];
    }
    return std::nullopt;
}

} // namespace mvtm
