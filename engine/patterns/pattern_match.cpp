/*
 * Fits a pattern onto a text by trying and going back. The constructor folds the text and notes at
 * which folded positions words begin and end. match folds what stands around the tags into
 * literals, and matchRest places one variable after another, each followed by its literal. The
 * spans found are then turned from folded offsets into places of the original text, where a
 * stricter comparison has the last word.
 */
#include "engine/patterns/pattern_match.h"

#include "engine/text/comparable.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"
#include "engine/values/value_recognizer.h"

#include <algorithm>

namespace mvtm {

namespace {

constexpr std::u16string_view numberAnalysis = u"NUM";

// What stands before, between and behind the tags.
std::vector<std::u16string> literalsOf(std::u16string_view pattern, const std::vector<PatternTag>& tags,
                                       std::uint32_t options)
{
    constexpr char16_t variable = 0xE000; // for private use, and no punctuation
    std::vector<std::u16string> literals(1);
    for (const char16_t c : foldText(textWithMarks(pattern, tags, variable), options).text)
        c == variable ? literals.emplace_back() : literals.back() += c;
    // Makes sure that there is one literal more than tags: literal i stands before tag i, and
    // matchRest reads the one at variable + 1.
    literals.resize(tags.size() + 1);
    return literals;
}

} // namespace

struct PatternMatcher::Attempt
{
    const std::vector<PatternTag>& tags;
    const std::vector<std::u16string> literals;
    std::vector<Span> variables;           // of the folded text
    std::vector<std::vector<bool>> failed; // by variable and place: nothing fits behind it
};

PatternMatcher::PatternMatcher(std::u16string_view text, const LanguageInfo& language,
                               std::uint32_t searchOptions)
    : text(text), language(language),
      options(searchOptions & (IgnoreCase | IgnoreSpaces | IgnorePunctuation)),
      folded(foldText(text, options)), isWordStart(folded.text.size() + 1), isWordEnd(folded.text.size() + 1)
{
    const std::vector<Span> words = language.tokenizer().Split(text);
    std::size_t start = 0, end = 0;
    // Words and folded characters both run in the order of the text, so `start` and `end` only
    // move forward and one pass is enough.
    for (std::size_t i = 0; i < folded.places.size(); ++i) {
        const Span place = folded.places[i];
        while (start < words.size() && words[start].offset < place.offset)
            ++start;
        isWordStart[i] = start < words.size() && words[start].offset == place.offset;
        const std::int32_t placeEnd = place.offset + place.length;
        while (end < words.size() && words[end].offset + words[end].length < placeEnd)
            ++end;
        // Stored one further on, because ends are exclusive: a word whose last folded character is
        // 4 ends at 5.
        isWordEnd[i + 1] = end < words.size() && words[end].offset + words[end].length == placeEnd;
    }
}

std::optional<std::vector<Span>> PatternMatcher::match(std::u16string_view pattern,
                                                       const std::vector<PatternTag>& tags) const
{
    Attempt attempt{tags, literalsOf(pattern, tags, options), {}, {}};
    attempt.failed.assign(tags.size(), std::vector<bool>(folded.text.size() + 1));
    if (tags.empty() || !folded.text.starts_with(attempt.literals[0]) ||
        !matchRest(attempt, attempt.literals[0].size(), 0))
        return std::nullopt;
    std::vector<Span> places;
    for (const Span variable : attempt.variables)
        places.push_back(folded.placeOf(variable.offset, variable.length));
    if (!hasSameMarks(pattern, tags, places))
        return std::nullopt;
    return places;
}

// The literals were found by their letters; signs and points beside them count as well.
bool PatternMatcher::hasSameMarks(std::u16string_view pattern, const std::vector<PatternTag>& tags,
                                  const std::vector<Span>& variables) const
{
    // Puts the words found in place of the tags. The result must equal the whole text in its
    // comparable form.
    std::u16string filled;
    std::size_t end = 0;
    for (std::size_t i = 0; i < tags.size(); ++i) {
        filled += pattern.substr(end, tags[i].start - end);
        filled += text.substr(variables[i].offset, variables[i].length);
        end = tags[i].end;
    }
    filled += pattern.substr(end);
    return comparableText(filled, options).text == comparableText(text, options).text;
}

bool PatternMatcher::matchRest(Attempt& attempt, std::size_t position, std::size_t variable) const
{
    // With all variables placed, the pattern fits only if no text is left over.
    if (variable == attempt.tags.size())
        return position == folded.text.size();
    // Whether the rest fits depends on nothing but the variable and the position, so a failure
    // noted once holds for every way that leads here. Without it, patterns with many tags could
    // repeat the same attempts over and over.
    if (position >= folded.text.size() || attempt.failed[variable][position])
        return false;
    const std::u16string& next = attempt.literals[variable + 1];
    const bool isLast = variable + 1 == attempt.tags.size();
    // Begins one behind the position, so a variable is never empty, and grows from there, so the
    // shortest fit wins.
    for (std::size_t end = position + 1; end + next.size() <= folded.text.size(); ++end) {
        // The last literal must end with the text, which leaves one possible end: with 20
        // characters and a literal of 1 it is 19. The condition of the loop has already ensured
        // that at least one character remains for the variable.
        if (isLast)
            end = folded.text.size() - next.size();
        if (folded.text.compare(end, next.size(), next) != 0 ||
            !canBeVariable(attempt.tags[variable], position, end))
            continue;
        attempt.variables.push_back({static_cast<int>(position), static_cast<int>(end - position)});
        if (matchRest(attempt, end + next.size(), variable + 1))
            return true;
        attempt.variables.pop_back();
    }
    attempt.failed[variable][position] = true;
    return false;
}

bool PatternMatcher::canBeVariable(const PatternTag& tag, std::size_t start, std::size_t end) const
{
    if (!isWordStart[start] || !isWordEnd[end])
        return false;
    if (tag.analysis != numberAnalysis)
        return true;
    // The recognizer works on the original text, so the folded span is translated back first.
    const Span place = folded.placeOf(start, end - start);
    RecognizedValue value;
    return language.GetRecognizer().RecognizeWhole(value, RecognizeNumbers, text, place.offset, place.length);
}

} // namespace mvtm
