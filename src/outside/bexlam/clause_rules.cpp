// Rules that must know a subject that is no pronoun: a noun with its determiner where a clause begins, as in
// "The new filter need", or behind the auxiliary of a question. Anything less clear is left alone.
#include "outside/bexlam/sentence_check.h"
#include "outside/bexlam/verb_forms.h"

#include <algorithm>
#include <unordered_set>

using translation::EnglishForm;
using translation::inflect;

namespace bexlam {

namespace {

using Words = std::unordered_set<std::string_view>;

const Words determiners = {"the",  "a",   "an",   "this", "these",   "those", "my",    "your",
                           "his",  "her", "its",  "our",  "their",   "each",  "every", "another",
                           "both", "all", "some", "most", "several", "many"};

// Nouns that go with "is" and with "are".
const Words groups = {
    "army",      "government", "navy",      "council",   "opposition",  "management", "club",    "audience",
    "board",     "cast",       "committee", "couple",    "crew",        "data",       "enemy",   "family",
    "group",     "jury",       "lot",       "majority",  "media",       "minority",   "number",  "pair",
    "people",    "police",     "press",     "public",    "range",       "rest",       "series",  "staff",
    "team",      "remainder",  "variety",   "following", "latter",      "former",     "above",   "half",
    "kind",      "type",       "sort",      "set",       "list",        "total",      "handful", "dozen",
    "bunch",     "array",      "mix",       "mixture",   "combination", "percentage", "part",    "collection",
    "selection", "host",       "class",     "maximum",   "minimum",     "average",    "percent"};
const Words onlyMany = {"goods", "premises", "clothes"};
const Words titles = {"mr", "mrs", "ms", "dr"};
const Words everybody = {"everyone", "everybody", "nobody", "everything"};

} // namespace

bool SentenceCheck::startsClause(std::size_t i) const
{
    static const Words openers = {"because", "although", "though", "while", "when", "since", "if"};
    static const Words adverbs = {"however", "therefore", "today", "now", "yesterday", "thus"};
    if (i == 0 || openers.contains(all[i - 1].lower))
        return true;
    return i == 2 && isMark(1, ",") && (all[0].lower.ends_with("ly") || adverbs.contains(all[0].lower));
}

SentenceCheck::Subject::Number SentenceCheck::numberOf(const std::string& noun) const
{
    std::string singular;
    if (groups.contains(noun))
        return Subject::None;
    if (onlyMany.contains(noun) || isPlural(noun, singular))
        return Subject::Many;
    return isSingular(noun) ? Subject::One : Subject::None;
}

// The subject that ends before this word.
SentenceCheck::Subject SentenceCheck::subjectBefore(std::size_t verb) const
{
    static const Words counting = {"following", "other", "same", "last", "next", "first", "two", "three"};
    if (verb == 0 || !wordAt(verb))
        return {};
    if (verb == 3 && titles.contains(all[0].lower) && isMark(1, ".") && isCapitalized(all[2].text))
        return {0, Subject::One};
    if (everybody.contains(all[verb - 1].lower))
        return {verb - 1, Subject::One};
    std::size_t first = verb - 1;
    for (; !determiners.contains(lowerAt(first)); --first) {
        const std::string word(lowerAt(first));
        const bool canBelong = counting.contains(word) || (!word.empty() && !isClosed(word));
        if (first == 0 || !canBelong || isCapitalized(all[first].text))
            return {};
        std::string singular;
        const bool isNounOrQuality = words.isNoun(word) || words.isAdjective(word) ||
                                     counting.contains(word) || isPlural(word, singular);
        if (!isNounOrQuality)
            return {};
    }
    if (first + 1 == verb)
        return {};
    // "Each members", "these car": another rule's matter
    static const Words ofOne = {"a", "an", "each", "every", "another", "this"};
    static const Words ofMany = {"these", "those", "both", "all", "some", "most", "several", "many"};
    const Subject::Number number = numberOf(all[verb - 1].lower);
    const Words& wrong = number == Subject::One ? ofMany : ofOne;
    return wrong.contains(all[first].lower) ? Subject{} : Subject{first, number};
}

// With what its noun is part of: "One of the lamps", "The quality of these parts".
SentenceCheck::Subject SentenceCheck::wholeSubject(std::size_t verb) const
{
    Subject subject = subjectBefore(verb);
    while (subject.number != Subject::None && subject.start > 1 && lowerAt(subject.start - 1) == "of") {
        if (subject.start == 2 && (all[0].lower == "one" || all[0].lower == "each"))
            return {0, Subject::One};
        subject = subjectBefore(subject.start - 1);
    }
    return subject;
}

// Whether a word that could also belong to the nouns is the verb here: "The doors opens at nine", but not
// "The receive buffer", "The call on the line fails".
bool SentenceCheck::isClearlyVerb(std::size_t i) const
{
    const std::string next(lowerAt(i + 1));
    const bool isQuality = words.isAdjective(next) && !words.isVerb(next);
    if (!isClosed(next) && !isQuality && !next.ends_with("ing") && !isMark(all.size() - 1, ".?"))
        return false; // a heading
    return std::none_of(all.begin() + std::ptrdiff_t(i) + 1, all.end(), [&](const Token& token) {
        static const Words finite = {"can", "could", "will", "would", "may", "might", "must", "should"};
        std::string singular;
        return finite.contains(token.lower) || !manyOf(token.lower).empty() ||
               !formForOne(token.lower).empty() ||
               (!lemmaOf(words, token.lower, EnglishForm::S).empty() && !isPlural(token.lower, singular));
    });
}

// "The customer are", "The doors opens", "One of the lamps are"
void SentenceCheck::checkNounSubject(std::size_t i)
{
    const Subject subject = wholeSubject(i);
    if (subject.number == Subject::None || !startsClause(subject.start))
        return;
    const std::string& form = all[i].lower;
    std::string right;
    const bool mayBeVerb = !rules.isCommonVerb(all[i - 1].lower); // not in "The poor need help"
    if (subject.number == Subject::One) {
        if (!form.starts_with("were") || subject.start == 0) // "if the price were"
            right = formForOne(form);
        if (right.empty() && mayBeVerb && rules.isCommonVerb(form) && isClearlyVerb(i))
            right = inflect(form, WordClass::Verb, EnglishForm::S);
    } else {
        right = manyOf(form);
        const std::string lemma = lemmaOf(words, form, EnglishForm::S);
        if (right.empty() && mayBeVerb && rules.isCommonVerb(lemma) && isClearlyVerb(i))
            right = lemma;
    }
    if (!right.empty())
        add(Rule::SubjectAndVerb, replace(all[i], {right}));
}

// "Does the price includes", "Did you received"
void SentenceCheck::checkQuestion(std::size_t i)
{
    static const Words auxiliaries = {"do", "does", "did", "can", "could", "will", "would", "should"};
    static const Words persons = {"i", "you", "he", "she", "it", "we", "they"};
    if (!auxiliaries.contains(all[i].lower) || i > 1 || !isMark(all.size() - 1, "?"))
        return;
    std::size_t verb = i + 2;
    std::string lemma;
    if (persons.contains(lowerAt(i + 1))) {
        lemma = lemmaOf(words, lowerAt(verb), EnglishForm::Past);
        if (lemma.empty())
            lemma = lemmaOf(words, lowerAt(verb), EnglishForm::S);
    } else if (all[i].lower == "does") { // "Do the price changes help?"
        while (wordAt(verb) &&
               (subjectBefore(verb).start != i + 1 || subjectBefore(verb).number != Subject::One))
            ++verb;
        std::string singular;
        if (wordAt(verb) && (!isPlural(all[verb].lower, singular) || isClearlyVerb(verb)))
            lemma = lemmaOf(words, lowerAt(verb), EnglishForm::S);
    } else if (all[i].lower == "did") { // "Did the customer paid the bill?"
        while (wordAt(verb) &&
               !(subjectBefore(verb).start == i + 1 && determiners.contains(lowerAt(verb + 1))))
            ++verb;
        lemma = lemmaOf(words, lowerAt(verb), EnglishForm::Past);
    }
    if (!lemma.empty())
        add(Rule::Auxiliary, replace(all[verb], {lemma}));
}

// "There is some problems"
void SentenceCheck::checkThere(std::size_t i)
{
    static const Words amounts = {"no", "some", "any", "enough", "other", "still"};
    const std::string_view many = manyOf(lowerAt(i + 1));
    if (all[i].lower != "there" || many.empty())
        return;
    std::size_t noun = i + 2;
    while (amounts.contains(lowerAt(noun)))
        ++noun;
    const std::string quality(lowerAt(noun));
    std::string singular;
    if (words.isAdjective(quality) && !words.isNoun(quality) && !isPlural(quality, singular))
        ++noun;
    // "There is sales tax"
    if (wordAt(noun) && isPlural(all[noun].lower, singular) && !isCapitalized(all[noun].text) &&
        (endsPhrase(noun + 1) || isClosed(lowerAt(noun + 1))))
        add(Rule::ThereIs, replace(all[i + 1], {std::string(many)}));
}

// "heavier then that", "more expensive then last year"
void SentenceCheck::checkComparison(std::size_t i)
{
    const std::string_view next = lowerAt(i + 1);
    const bool isCompared = isComparative(all[i].lower, EnglishForm::Comparative);
    const std::string_view before = i > 0 ? std::string_view(all[i - 1].lower) : std::string_view();
    if (before == "more" && isCompared && (endsPhrase(i + 1) || isClosed(next)))
        return add(Rule::DoubleComparative, remove(all[i - 1], all[i]));
    if (before == "most" && isComparative(all[i].lower, EnglishForm::Superlative))
        return add(Rule::DoubleComparative, remove(all[i - 1], all[i]));
    const bool isMore = (before == "more" || before == "less") && words.isAdjective(all[i].lower);
    const std::string other(lowerAt(i + 2));
    static const Words clauses = {"to", "than", "and", "or", "but", "because"}; // "easier then to find it"
    if (next != "then" || (!isCompared && !isMore) || other.empty() || clauses.contains(other) ||
        words.isVerb(other))
        return;
    // "If it is larger then we need another."
    static const Words conditions = {"if", "when", "once", "until"};
    if (std::none_of(all.begin(), all.begin() + std::ptrdiff_t(i),
                     [](const Token& token) { return conditions.contains(token.lower); }))
        add(Rule::Than, replace(all[i + 1], {"than"}));
}

bool SentenceCheck::isComparative(const std::string& word, EnglishForm form) const
{
    return !words.isNoun(word) && std::ranges::any_of(translation::readingsOf(word),
                                                      [&](const translation::EnglishReading& reading) {
                                                          return reading.wordClass == WordClass::Adjective &&
                                                                 reading.form == form &&
                                                                 words.isAdjective(reading.lemma);
                                                      });
}

} // namespace bexlam
