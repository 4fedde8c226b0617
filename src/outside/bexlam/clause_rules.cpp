// Rules that must know a subject that is no pronoun: a noun with its determiner where a clause begins, as in
// "The new filter need", or behind the auxiliary of a question. Anything less clear is left alone.
#include "outside/bexlam/sentence_check.h"
#include "outside/bexlam/verb_forms.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

using translation::EnglishForm;
using translation::inflect;

namespace bexlam {

namespace {

using Words = std::unordered_set<std::string_view>;

// The walk back from a verb ends at one of these, which is then the start of the subject.
const Words determiners = {"that",    "the",  "a",   "an",   "this", "these",   "those", "my",
                           "your",    "his",  "her", "its",  "our",  "their",   "each",  "every",
                           "another", "both", "all", "some", "most", "several", "many"};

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
// Behind a word that could be noun or verb, a number speaks for the verb, as an adjective does.
const Words numbers = {"two",    "three",   "four",   "five",   "six",   "seven", "eight",   "nine",    "ten",
                       "twelve", "fifteen", "twenty", "thirty", "forty", "fifty", "hundred", "thousand"};
const Words asking = {"where", "how", "when", "why"};
const Words everybody = {"everyone", "everybody", "nobody", "everything"};

} // namespace

// Whether a subject at this place can belong to the verb behind it. The comma case fits one shape:
// a single adverb, the comma, then the subject as the third token, as in "However, the price are".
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
    // None means that the noun does not settle the number, and rules about the subject's verb then
    // stay silent. Groups are asked for first, because "series" or "people" would otherwise be
    // given one number.
    if (groups.contains(noun))
        return Subject::None;
    // Ends like a plural, so it is settled before isPlural is asked.
    if (noun == "news")
        return Subject::One;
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
    // The dot is a token of its own: in "Dr. Smith are" the name is token 2 and the verb token 3.
    // This is looked for at the start of the sentence alone.
    if (verb == 3 && titles.contains(all[0].lower) && isMark(1, ".") && isCapitalized(all[2].text))
        return {0, Subject::One};
    if (everybody.contains(all[verb - 1].lower))
        return {verb - 1, Subject::One};
    // Walks back from the noun to its determiner. In "The new filter need" the verb is 3; "filter"
    // and "new" can belong to the noun phrase, "the" at 0 ends the walk, and "filter" gives the
    // number: {0, One}.
    std::size_t first = verb - 1;
    for (; !determiners.contains(lowerAt(first)); --first) {
        const std::string word(lowerAt(first));
        const bool canBelong = counting.contains(word) || (!word.empty() && !isClosed(word));
        // The test for 0 comes before the step back, which would wrap the unsigned index. A
        // capital ends the search as well, since a name may follow other rules than a plain noun.
        if (first == 0 || !canBelong || isCapitalized(all[first].text))
            return {};
        std::string singular;
        const bool isNounOrQuality = words.isNoun(word) || words.isAdjective(word) ||
                                     counting.contains(word) || isPlural(word, singular);
        if (!isNounOrQuality)
            return {};
    }
    // The determiner stands right before the verb, so there is no noun to take a number from.
    if (first + 1 == verb)
        return {};
    // "Each members", "these car": another rule's matter
    static const Words ofOne = {"a", "an", "each", "every", "another", "this", "that"};
    static const Words ofMany = {"these", "those", "both", "all", "some", "most", "several", "many"};
    const Subject::Number number = numberOf(all[verb - 1].lower);
    // A singular noun is checked against ofMany, any other against ofOne. "These car" and "this
    // cars" both give an empty subject, as it is unclear whether determiner or noun is wrong.
    const Words& wrong = number == Subject::One ? ofMany : ofOne;
    return wrong.contains(all[first].lower) ? Subject{} : Subject{first, number};
}

// With what its noun is part of: "One of the lamps", "The quality of these parts".
SentenceCheck::Subject SentenceCheck::wholeSubject(std::size_t verb) const
{
    Subject subject = subjectBefore(verb);
    std::string singular;
    // "The price of tickets"
    if (subject.number == Subject::None && verb > 3 && lowerAt(verb - 2) == "of" &&
        isPlural(all[verb - 1].lower, singular))
        subject = {verb - 1, Subject::Many};
    // Goes from the part to the whole. In "The quality of these parts are" the first subject is
    // {3, Many}; "of" stands at 2, so the search is repeated before it and gives {0, One} for "the
    // quality". If nothing clear stands before "of", the subject becomes empty and the loop ends.
    while (subject.number != Subject::None && subject.start > 1 && lowerAt(subject.start - 1) == "of") {
        if (subject.start == 2 && (all[0].lower == "one" || all[0].lower == "each"))
            return {0, Subject::One};
        // "number" is among the groups and would give None, but "the number of" takes a singular
        // verb. "The number of guests" starts as {3, Many} and ends here as {0, One}.
        if (subject.start == 3 && all[0].lower == "the" && all[1].lower == "number")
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
    // An adjective that can be a verb too proves nothing, as it may itself be the verb of the
    // sentence.
    const bool isQuality = (words.isAdjective(next) && !words.isVerb(next)) || numbers.contains(next);
    if (!isClosed(next) && !isQuality && !next.ends_with("ing") && !isMark(all.size() - 1, ".?"))
        return false;                                     // a heading
    if (!lemmaOf(words, next, EnglishForm::Past).empty()) // "A cargo ship ran aground"
        return false;
    // A second finite verb further on means that the word at i is a noun. In "The call on the line
    // fails", "fails" is an S form and no plural, so "call" is not the verb. "May" with a capital
    // is taken for the month.
    return std::none_of(all.begin() + std::ptrdiff_t(i) + 1, all.end(), [&](const Token& token) {
        static const Words finite = {"can", "could", "will", "would", "may", "might", "must", "should"};
        std::string singular;
        return (finite.contains(token.lower) && token.text != "May") || !manyOf(token.lower).empty() ||
               !formForOne(token.lower).empty() ||
               (!lemmaOf(words, token.lower, EnglishForm::S).empty() && !isPlural(token.lower, singular));
    });
}

// "The customer are", "The doors opens", "One of the lamps are"
void SentenceCheck::checkNounSubject(std::size_t i)
{
    const Subject subject = wholeSubject(i);
    // Keeps nouns inside a longer subject out. In "The man near the lamps is" the nearest noun
    // phrase is "the lamps" at 3, but "near" opens no clause, so "is" is left alone.
    if (subject.number == Subject::None || !startsClause(subject.start))
        return;
    const std::string& form = all[i].lower;
    std::string right;
    // If the word before can be a common verb itself, the word at i may be its object, so the verb
    // rules below are switched off. Forms found by formForOne and manyOf are still corrected.
    const bool mayBeVerb = !rules.isCommonVerb(all[i - 1].lower); // not in "The poor need help"
    if (subject.number == Subject::One) {
        // After an opener such as "if", "were" can be right with a singular subject. At the very
        // start of the sentence, where start is 0, it is treated like the other forms.
        if (!form.starts_with("were") || subject.start == 0) // "if the price were"
            right = formForOne(form);
        if (right.empty() && mayBeVerb && rules.isCommonVerb(form) && isClearlyVerb(i))
            right = inflect(form, WordClass::Verb, EnglishForm::S);
    } else {
        right = manyOf(form);
        // In "The doors opens at nine" manyOf has nothing for "opens"; its lemma "open" is the
        // correction once isClearlyVerb agrees, here because "at" follows.
        const std::string lemma = lemmaOf(words, form, EnglishForm::S);
        if (right.empty() && mayBeVerb && rules.isCommonVerb(lemma) && isClearlyVerb(i))
            right = lemma;
    }
    if (!right.empty())
        add(Rule::SubjectAndVerb, replace(all[i], {right}));
}

// "Where is my glasses?"
void SentenceCheck::checkAskedNumber(std::size_t i)
{
    const std::string_view many = manyOf(lowerAt(i + 1));
    const std::size_t end = all.size() - 1;
    if (i == 0 && asking.contains(all[0].lower) && !many.empty() && isMark(end, "?") &&
        subjectBefore(end - 1).number == Subject::None && end > 3) {
        std::string singular;
        // Exactly five tokens are accepted: in "Where is my glasses?" the mark is token 4, "my" 2
        // and the plural 3. With more words the plural might not be the subject.
        if (end == 4 && determiners.contains(all[2].lower) && isPlural(all[3].lower, singular))
            add(Rule::SubjectAndVerb, replace(all[1], {std::string(many)}));
    }
}

// "Does the price includes", "Did you received"
void SentenceCheck::checkQuestion(std::size_t i)
{
    checkAskedNumber(i);
    static const Words auxiliaries = {"do", "does", "did", "can", "could", "will", "would", "should"};
    static const Words persons = {"i", "you", "he", "she", "it", "we", "they"};
    // The auxiliary may be the first token or the second, as in "Why does". Without the question
    // mark at the end, the words behind it need not be a question.
    if (!auxiliaries.contains(all[i].lower) || i > 1 || !isMark(all.size() - 1, "?"))
        return;
    // Right for a pronoun, which is one word long: in "Did you received" the verb is token 2. For
    // a noun subject this is where the search begins.
    std::size_t verb = i + 2;
    std::string lemma;
    if (persons.contains(lowerAt(i + 1))) {
        lemma = lemmaOf(words, lowerAt(verb), EnglishForm::Past);
        if (lemma.empty())
            lemma = lemmaOf(words, lowerAt(verb), EnglishForm::S);
        // "saw" can be a present form of its own, so lemmaOf may find nothing. usualPresent is
        // asked for "did" alone, which is sure to want the plain form.
        if (lemma.empty() && all[i].lower == "did") // "Did you saw him?"
            lemma = usualPresent(lowerAt(verb));
    } else if (all[i].lower == "does") { // "Do the price changes help?"
        // Moves on until the words from the auxiliary to here form one singular subject. In "Does
        // the price includes" token 2 has just "the" before it, while token 3 has {1, One}. The
        // closing mark is no word and ends the search.
        while (wordAt(verb) &&
               (subjectBefore(verb).start != i + 1 || subjectBefore(verb).number != Subject::One))
            ++verb;
        std::string singular;
        // A word that is a plural noun too, like "changes" in "the price changes", has to pass the
        // stricter test.
        if (wordAt(verb) && (!isPlural(all[verb].lower, singular) || isClearlyVerb(verb)))
            lemma = lemmaOf(words, lowerAt(verb), EnglishForm::S);
    } else if (all[i].lower == "did") { // "Did the customer paid the bill?"
        // "did" goes with both numbers, so the number is not asked for. Instead a determiner must
        // follow, which marks an object: in "Did the customer paid the bill?" the search stops at
        // "paid", because "the" stands behind it.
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
    if (all[i].lower != "there")
        return;
    // many is filled for a singular form such as "is", one for a plural form such as "are"; they
    // lead to the two opposite corrections below.
    const std::string_view many = manyOf(lowerAt(i + 1)), one = formForOne(lowerAt(i + 1));
    if (!one.empty() && (lowerAt(i + 2) == "a" || lowerAt(i + 2) == "an")) {
        std::size_t last = i + 3; // "a post office"
        // Runs to the last noun of a compound: in "There are a post office" last goes from 3
        // ("post") to 4 ("office").
        while (isSingular(std::string(lowerAt(last))) && isSingular(std::string(lowerAt(last + 1))))
            ++last;
        static const Words more = {"and", "or", "of"};
        // Left alone are groups ("There are a lot of") and lists ("There are a chair and a
        // table"), where the plural verb can be right.
        if (isSingular(std::string(lowerAt(last))) && !groups.contains(lowerAt(last)) &&
            !isMark(last + 1, ",") && !more.contains(lowerAt(last + 1)) &&
            (endsPhrase(last + 1) || isClosed(lowerAt(last + 1))))
            add(Rule::ThereIs, replace(all[i + 1], {std::string(one)}));
        return;
    }
    if (many.empty())
        return;
    std::size_t noun = i + 2;
    if (lowerAt(noun) == "a" && lowerAt(noun + 1) == "lot" && lowerAt(noun + 2) == "of")
        noun += 3;
    // Finds the noun behind the amount. In "There is a lot of problems" noun has gone from 2 to 5;
    // in "There is some big problems" this loop passes "some" and the adjective step below passes
    // "big".
    while (amounts.contains(lowerAt(noun)))
        ++noun;
    const std::string quality(lowerAt(noun));
    std::string singular;
    // One adjective is passed over. A word that can also be a noun is kept, since it may be the
    // very noun that is looked for.
    if (words.isAdjective(quality) && !words.isNoun(quality) && !isPlural(quality, singular))
        ++noun;
    // "There is sales tax"
    if (wordAt(noun) && (isPlural(all[noun].lower, singular) || all[noun].lower == "people") &&
        !isCapitalized(all[noun].text) && (endsPhrase(noun + 1) || isClosed(lowerAt(noun + 1))))
        add(Rule::ThereIs, replace(all[i + 1], {std::string(many)}));
}

// "heavier then that", "more expensive then last year"
void SentenceCheck::checkComparison(std::size_t i)
{
    const std::string_view next = lowerAt(i + 1);
    const bool isCompared = isComparative(all[i].lower, EnglishForm::Comparative);
    const std::string_view before = i > 0 ? std::string_view(all[i - 1].lower) : std::string_view();
    static const Words behindQuality = {"today", "now", "tomorrow", "here", "there", "outside", "again"};
    // "more" is wrong here if it belongs to the comparative. In "more heavier boxes" it could
    // belong to the boxes, so the phrase has to end behind the comparative or go on with a closed
    // word or one of the adverbs above.
    if (before == "more" && isCompared &&
        (endsPhrase(i + 1) || isClosed(next) || behindQuality.contains(next)))
        return add(Rule::DoubleComparative, remove(all[i - 1], all[i]));
    if (before == "most" && isComparative(all[i].lower, EnglishForm::Superlative))
        return add(Rule::DoubleComparative, remove(all[i - 1], all[i]));
    // From here on i is the word before "then", and i + 2 the first word of what is compared.
    if (next != "then")
        return;
    const bool isMore = (before == "more" || before == "less") && words.isAdjective(all[i].lower);
    static const Words adverbs = {"earlier", "later", "sooner", "harder", "faster"};
    const bool isAdverb = adverbs.contains(all[i].lower);
    // "fewer guests then we expected"
    const bool isAmount =
        (before == "more" || before == "less" || before == "fewer") && words.isNoun(all[i].lower);
    std::string singular;
    const bool isCounted = (before == "more" || before == "fewer") && isPlural(all[i].lower, singular);
    const std::string other(lowerAt(i + 2));
    if (other.empty())
        return;
    static const Words persons = {"i", "you", "he", "she", "it", "we", "they"};
    static const Words thoughts = {"expected", "thought", "planned", "hoped",  "think",   "expect",
                                   "imagined", "needed",  "need",    "wanted", "ordered", "did",
                                   "do",       "does",    "can",     "could"};
    // Two words are needed, a person and what he thinks or does, as in "then we expected"; a
    // person alone may begin a new clause.
    const bool isThought = persons.contains(other) && thoughts.contains(lowerAt(i + 3));
    const bool isPlainMore = all[i].lower == "more" || all[i].lower == "less"; // "eats more then I do"
    const bool isRather = before == "rather" && i > 1 && words.isVerb(all[i].lower) && words.isVerb(other) &&
                          (lowerAt(i - 2) == "would" || lowerAt(i - 2).ends_with("'d"));
    // "He came earlier then the others."
    const bool endsSentence =
        std::none_of(all.begin() + std::ptrdiff_t(i) + 2, all.end(), [&](const Token& token) {
            // A comma or another verb behind "then" suggests that it tells what happened next, so
            // an adverb such as "earlier" is not taken as a comparison on the strength of the
            // sentence's end.
            return token.text == "," || !manyOf(token.lower).empty() || !formForOne(token.lower).empty() ||
                   !lemmaOf(words, token.lower, EnglishForm::Past).empty() ||
                   !lemmaOf(words, token.lower, EnglishForm::S).empty();
        });
    static const Words clauses = {"to", "than", "and", "or", "but", "because"}; // "easier then to find it"
    static const Words times = {"last", "usual", "before", "expected", "ever"};
    static const Words owned = {"mine", "yours", "ours", "theirs"};
    const bool isOther = owned.contains(other) ||
                         (!clauses.contains(other) && (times.contains(other) || !words.isVerb(other)));
    const bool isPerson = isCounted && persons.contains(other) && endsPhrase(i + 3); // "more books then you"
    // The weaker the sign of a comparison, the more must follow. A comparative is content with
    // isOther or isThought; an amount needs the full thought, because "He bought more books then
    // left" is right. In "He came earlier then the others." the closed word "the" and the lack of
    // a further verb suffice.
    if (!isRather && !isPerson && !((isCompared || isMore) && (isOther || isThought)) &&
        !((isAmount || isCounted || isPlainMore) && isThought) &&
        !(isAdverb && isOther && (isThought || (endsSentence && isClosed(other)))))
        return;
    // "If it is larger then we need another."
    static const Words conditions = {"if", "when", "once", "until"};
    if (std::none_of(all.begin(), all.begin() + std::ptrdiff_t(i),
                     [](const Token& token) { return conditions.contains(token.lower); }))
        add(Rule::Than, replace(all[i + 1], {"than"}));
}

// "The cat hurt it's paw", "I think your right"
void SentenceCheck::checkOwner(std::size_t i)
{
    static const std::unordered_map<std::string_view, std::string_view> owners = {{"it's", "its"},
                                                                                  {"you're", "your"}};
    static const Words saying = {
        "think", "know", "hope", "believe", "guess", "feel",   "say",     "see",      "hear",  "show",
        "tell",  "mean", "find", "suppose", "sure",  "if",     "when",    "because",  "that",  "understand",
        "wish",  "fear", "bet",  "imagine", "swear", "notice", "realize", "consider", "assume"};
    static const Words places = {"of", "with", "from", "by",    "into", "on",
                                 "in", "for",  "at",   "under", "about"};
    // At the start of a sentence "that" stands in, which is among the saying words. So "Your
    // right." can be corrected below, while "It's" at the start is not taken for an object.
    const std::string before(i > 0 ? lowerAt(i - 1) : "that"); // as if said by somebody
    // In spite of its name, past holds the plain form of the verb before, from whichever ending
    // fits first: "cleaned", "cleans" and "cleaning" all lead to "clean".
    std::string past = lemmaOf(words, before, EnglishForm::Past);
    if (past.empty())
        past = lemmaOf(words, before, EnglishForm::S);
    if (past.empty())
        past = lemmaOf(words, before, EnglishForm::Ing);
    // A word that is already in its plain form may be a noun. It counts as a verb if a subject, a
    // closed word or a form in "n't" stands before it, as in "The cat hurt" or "didn't hurt".
    if (past.empty() && words.isVerb(before) &&
        (i > 1 && (subjectBefore(i - 1).number != Subject::None || isClosed(lowerAt(i - 2)) ||
                   lowerAt(i - 2).ends_with("n't"))))
        past = before;
    std::string singular;
    const std::string next(lowerAt(i + 1));
    // The noun must end its phrase or be followed by a closed word; otherwise it may just describe
    // the next word.
    const bool isThing = ((words.isNoun(next) && !isClosed(next)) || isPlural(next, singular)) &&
                         (endsPhrase(i + 2) || isClosed(lowerAt(i + 2)));
    if (const auto owner = owners.find(all[i].lower); owner != owners.end()) {
        static const Words shown = {"this", "that", "these", "those"};
        const auto isBe = [](std::string_view word) {
            return !manyOf(word).empty() || !formForOne(word).empty();
        };
        const bool isAsked =
            i == 2 && ((shown.contains(before) && isBe(lowerAt(0))) || // "Is this you're bag?"
                       (asking.contains(lowerAt(0)) && isBe(before)));
        const bool isObject =
            isAsked || places.contains(before) || (!past.empty() && past != "be" && !saying.contains(past));
        if (isObject && isThing)
            add(Rule::Its, replace(all[i], {std::string(owner->second)}));
        return;
    }
    // "Its cold today", but "Its cold waters"
    static const Words times = {"today", "now", "here", "outside", "tonight", "again"};
    if (i == 0 && all[0].lower == "its" && words.isAdjective(next) &&
        (times.contains(lowerAt(2)) || (isMark(2, ".!") && all.size() == 3)))
        return add(Rule::Its, replace(all[0], {"it's"}));
    // "Your going to love it", but "Your going to Rome"
    if (i == 0 && all[0].lower == "your" && next == "going" && lowerAt(2) == "to" && wordAt(3) &&
        !isCapitalized(all[3].text) && words.isVerb(all[3].lower))
        return add(Rule::Your, replace(all[0], {"you're"}));
    // What somebody is, not what he has.
    static const Words behind = {"again", "now", "today", "here", "too", "to", "about"};
    // "right", "wrong" and "well" are named because they can be nouns too, which the general test
    // would turn down.
    const bool isQuality = next == "right" || next == "wrong" || next == "well" ||
                           (words.isAdjective(next) && !words.isNoun(next));
    if (all[i].lower == "your" && (saying.contains(before) || saying.contains(past)) && isQuality &&
        (isMark(i + 2, ".!?") || (next != "right" && behind.contains(lowerAt(i + 2)))))
        add(Rule::Your, replace(all[i], {"you're"}));
}

bool SentenceCheck::isComparative(const std::string& word, EnglishForm form) const
{
    // The form must lead back to an adjective that the word list knows, as "heavier" does to
    // "heavy". Words that are nouns as well, such as "cooler", are turned down, since "more"
    // before them can be right.
    return !words.isNoun(word) && std::ranges::any_of(translation::readingsOf(word),
                                                      [&](const translation::EnglishReading& reading) {
                                                          return reading.wordClass == WordClass::Adjective &&
                                                                 reading.form == form &&
                                                                 words.isAdjective(reading.lemma);
                                                      });
}

} // namespace bexlam
