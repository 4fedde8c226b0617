/*
 * Splits a sentence into tokens once, looks for wrong spellings in them and tells which word
 * classes each word can have. A finding is a list of ways to mend it, and a way is a list of
 * errors to be mended together. Findings go through add, which drops those of unused rules and
 * those that overlap an earlier one, so the order in which the checks are called matters. At the
 * end errors flattens what is left into one list in text order, with indexes that link the errors
 * to each other.
 */
#include "outside/bexlam/sentence_check.h"

#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace bexlam {

namespace {

using Kind = Token::Kind;
using translation::Tag;

WordClass classOf(Tag tag)
{
    switch (tag) {
    case Tag::Pronoun:
    case Tag::Relative:
    case Tag::Question:
        return WordClass::Pronoun;
    case Tag::Determiner:
    case Tag::Possessive:
        return WordClass::Determiner;
    case Tag::Adjective:
        return WordClass::Adjective;
    case Tag::Number:
        return WordClass::Number;
    case Tag::Verb:
        return WordClass::Verb;
    case Tag::Modal:
    case Tag::Be:
    case Tag::Have:
    case Tag::Do:
        return WordClass::Auxiliary;
    case Tag::Preposition:
    case Tag::To:
        return WordClass::Preposition;
    case Tag::Coordinator:
        return WordClass::Coordinator;
    case Tag::Subordinator:
        return WordClass::Conjunction;
    case Tag::Interjection:
        return WordClass::Interjection;
    case Tag::Noun:
        return WordClass::Noun;
    default:
        return WordClass::Adverb;
    }
}

// Fills up to three different classes in the order they are found; places left over stay None.
// Closed classes come first and end the search unless the word is also open, so only the other
// words are looked up in the dictionary.
std::array<WordClass, 3> classesOf(const std::string& word, const WordList& words)
{
    std::array<WordClass, 3> classes{};
    const auto put = [&](WordClass found) {
        // Stops at the first free place or at the same class, so a duplicate changes nothing. When
        // three other classes are in already, no place is found and the fourth is dropped.
        const auto place = std::ranges::find_if(
            classes, [found](WordClass known) { return known == WordClass::None || known == found; });
        if (place != classes.end())
            *place = found;
    };
    for (const translation::ClosedClass& closed : translation::closedClasses(word))
        put(classOf(closed.tag));
    if (classes[0] != WordClass::None && !translation::isAlsoOpen(word))
        return classes;
    for (const translation::EnglishReading& reading : translation::readingsOf(word)) {
        const bool exists = reading.wordClass == WordClass::Noun   ? words.isNoun(reading.lemma)
                            : reading.wordClass == WordClass::Verb ? words.isVerb(reading.lemma)
                                                                   : words.isAdjective(reading.lemma);
        if (exists)
            put(reading.wordClass);
    }
    if (word.ends_with("ly"))
        put(WordClass::Adverb);
    return classes;
}

// The smallest span around the errors of all the ways. The first way must hold an error, because
// its start is the first value.
Span extentOf(const std::vector<std::vector<GrammarError>>& ways)
{
    int start = ways[0][0].span.start, end = start;
    for (const auto& way : ways)
        for (const GrammarError& error : way) {
            start = std::min(start, error.span.start);
            end = std::max(end, error.span.end());
        }
    return {start, end - start};
}

bool overlap(Span a, Span b)
{
    // Ends are exclusive: a span from 0 to 3 and one from 3 to 5 only touch and do not overlap.
    return a.start < b.end() && b.start < a.end();
}

} // namespace

SentenceCheck::SentenceCheck(std::string_view text, const WordList& words, const RuleBook& rules,
                             std::function<bool(int)> isUsed)
    : text(text), words(words), rules(rules), isUsed(std::move(isUsed)), all(tokensOf(text))
{}

GrammarError SentenceCheck::replace(const Token& token, std::vector<std::string> corrections)
{
    if (isCapitalized(token.text))
        for (std::string& correction : corrections)
            correction = capitalized(std::move(correction));
    return {.span = token.span, .corrections = std::move(corrections)};
}

// With the blank behind it.
GrammarError SentenceCheck::remove(const Token& first, const Token& next)
{
    return {.span = first.span, .deletion = Span{first.span.start, next.span.start - first.span.start}};
}

void SentenceCheck::add(Rule rule, std::vector<Way> ways)
{
    if (!isUsed(int(rule)))
        return;
    // A finding about the whole sentence would overlap all the others, so it neither blocks them
    // nor is blocked by them.
    const bool isWhole = ways[0][0].isWholeSentence;
    const Span extent = extentOf(ways);
    for (const auto& before : found)
        if (!isWhole && !before[0][0].isWholeSentence && overlap(extentOf(before), extent))
            return;
    for (Way& way : ways)
        for (GrammarError& error : way)
            error.rule = int(rule);
    found.push_back(std::move(ways));
}

std::vector<GrammarError> SentenceCheck::errors(const std::function<bool(const GrammarError&)>& wants)
{
    std::ranges::stable_sort(found, {}, [](const auto& ways) { return extentOf(ways).start; });
    std::vector<GrammarError> errors;
    for (const auto& ways : found) {
        // The first error of the first way speaks for the finding: if it is refused, all its ways
        // are left out.
        if (!wants(ways[0][0]))
            continue;
        // The links are indexes into the returned list, so they are counted after refused findings
        // are skipped. With a way of two errors at 0 and 1 and a second way at 2, `next` joins 0
        // and 1 in a ring, while `other` leads from 0 and 1 to 2 and from 2 back to 0.
        const int first = int(errors.size());
        for (const Way& way : ways) {
            const int start = int(errors.size()), count = int(way.size());
            for (int i = 0; i < count; ++i) {
                errors.push_back(way[std::size_t(i)]);
                if (count > 1)
                    errors.back().next = start + (i + 1) % count;
                if (ways.size() > 1)
                    errors.back().other = &way == &ways.back() ? first : start + count;
            }
        }
    }
    return errors;
}

const Token* SentenceCheck::wordAt(std::size_t i) const
{
    const Token* token = at(i);
    return token && token->kind == Kind::Word && (i == 0 || token->afterBlank) ? token : nullptr;
}

std::string_view SentenceCheck::lowerAt(std::size_t i) const
{
    const Token* word = wordAt(i);
    return word ? std::string_view(word->lower) : std::string_view();
}

// Spelling

bool SentenceCheck::isRight(std::size_t i) const
{
    const Token& token = all[i];
    const std::string& word = token.text;
    constexpr std::size_t longestAcronym = 5;
    if (word.size() == 1 || words.knows(word))
        return true;
    if (i > 1 && isMark(i - 1, "-") && !token.afterBlank && isCapitalized(word) &&
        isCapitalized(all[i - 2].text) && word.size() <= 3) // "Wi-Fi"
        return true;
    // A final small s does not count, so "PDFs" is judged as "PDF", which is all capitals and
    // short enough.
    const std::string_view stem =
        std::string_view(word).substr(0, word.size() - (word.ends_with('s') ? 1 : 0));
    if (stem.size() <= longestAcronym && isAllCapitals(stem))
        return true;
    // A name, unless it only looks like a word.
    const bool isFirst = std::ranges::all_of(all.begin(), all.begin() + std::ptrdiff_t(i),
                                             [](const Token& before) { return before.kind == Kind::Mark; });
    // At the start of the sentence a capital proves nothing, so the small form is tested, and
    // against the wider set of slips. Further on, only swapped letters and misspelt dates make a
    // capitalized word suspect.
    if (isCapitalized(word) && !isAllCapitals(word) &&
        !words.isNearMiss(isFirst ? token.lower : word, isFirst))
        return true;
    return words.isCompound(token.lower);
}

void SentenceCheck::checkSpelling()
{
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (all[i].kind != Kind::Word || isRight(i))
            continue;
        GrammarError error{.span = all[i].span, .isUnknownWord = true};
        // If the British rule is not in use, add drops the finding, and the word is not reported
        // as a plain misspelling either.
        if (words.isBritish(all[i].lower))
            add(Rule::BritishSpelling, error);
        else
            add(Rule::Spelling, error);
    }
}

// What each word can be

std::vector<CheckedWord> SentenceCheck::classes() const
{
    std::vector<CheckedWord> result;
    for (const Token& token : all) {
        // Marks and other tokens that are no words are passed over, so a place in the result is
        // not a token index.
        if (token.kind != Kind::Word || result.size() == CheckedSentence::MaxWords)
            continue;
        result.push_back({token.text, classesOf(token.lower, words)});
    }
    return result;
}

} // namespace bexlam
