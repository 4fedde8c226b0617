// The rules of grammar that need more than a list of phrases. They speak up only where hardly anything else
// can be meant: a missed mistake costs less than a wrong alarm in every other sentence.
#include "outside/bexlam/sentence_check.h"
#include "outside/bexlam/verb_forms.h"

#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <unordered_set>

using translation::EnglishForm;
using translation::inflect;

namespace bexlam {

namespace {

using Words = std::unordered_set<std::string_view>;
using Kind = Token::Kind;

// The two sets part the pronouns by the verb they take: "he goes", but "they go". Entries are in
// lower case, to be compared with Token::lower.
const Words singularPronouns = {"he", "she", "it"};
const Words otherPronouns = {"i", "you", "we", "they"};
const Words negations = {"not", "n't", "never"};

bool isPronoun(std::string_view word)
{
    return singularPronouns.contains(word) || otherPronouns.contains(word);
}

// The negation is part of the word itself here; a separate "not" is looked for in `negations`.
bool isNegated(std::string_view word)
{
    return word.ends_with("n't") || word == "cannot";
}

} // namespace

// The marks are checked at each token, the other rules at words alone, so those may take all[i]
// for a word. A continued piece is not expected to begin with a capital and skips checkStart.
void SentenceCheck::checkGrammar(bool isContinued)
{
    if (!isContinued)
        checkStart();
    checkLength();
    for (std::size_t i = 0; i < all.size(); ++i) {
        checkMarks(i);
        if (all[i].kind != Kind::Word)
            continue;
        checkPhrases(i);
        checkRepeated(i);
        checkNumber(i);
        checkArticle(i);
        checkAuxiliary(i);
        checkPerfect(i);
        checkInfinitive(i);
        checkQuestion(i);
        checkSubject(i);
        checkNounSubject(i);
        checkThere(i);
        checkOwner(i);
        checkComparison(i);
        checkPronoun(i);
    }
}

// Candidates come by the first word, then `matches` compares the rest. A match also proves that
// the last token of the phrase exists, which the span below relies on.
void SentenceCheck::checkPhrases(std::size_t i)
{
    for (const Phrase& phrase : rules.phrasesWith(all[i].lower)) {
        if (!phrase.matches(all, i))
            continue;
        const int start = all[i].span.start;
        // From the start of the first token to the end of the last, blanks between them included.
        GrammarError error{.span = {start, all[i + phrase.words.size() - 1].span.end() - start}};
        if (!phrase.correction.empty())
            error.corrections = {phrase.corrected(all, i)};
        // A phrase without a correction is still reported, just with nothing to put in its place.
        add(Rule(phrase.rule), error);
    }
}

void SentenceCheck::checkRepeated(std::size_t i)
{
    static const Words usual = {"had",  "that", "her",  "no",   "so",   "very", "ha",
                                "bye",  "now",  "many", "long", "far",  "oh",   "poor",
                                "dear", "well", "come", "hear", "blah", "there"};
    const Token* next = wordAt(i + 1);
    if (!next || next->lower != all[i].lower || usual.contains(all[i].lower) || isCapitalized(next->text))
        return;
    // "What it is is a test."
    if (i > 1 && next->lower == "is" && (lowerAt(0) == "what" || lowerAt(0) == "all"))
        return;
    // The mark covers the second word, the deletion also the gap before it: in "the the" the span
    // is {4, 3} and the deletion {3, 4}, which leaves "the" with no stray blank.
    const int end = all[i].span.end();
    add(Rule::RepeatedWord, {.span = next->span, .deletion = Span{end, next->span.end() - end}});
}

void SentenceCheck::checkArticle(std::size_t i)
{
    const Token* next = wordAt(i + 1);
    const bool isArticle = all[i].lower == "a" || all[i].lower == "an";
    // "vitamin A is", "the option -a"; nobody knows how an acronym or a name is read.
    if (!isArticle || !next || (i > 0 && (isCapitalized(all[i].text) || !all[i].afterBlank)) ||
        isAllCapitals(next->text) || !words.knows(next->text))
        return;
    // The word behind decides which article is right: "a apple" asks for "an", which differs from
    // what is written. Words that the dictionary lacks were let through above.
    const std::string_view right = translation::indefiniteArticle(next->lower);
    static const Words notNamed = {"a", "an", "and", "or"}; // "a and b"
    if (right != all[i].lower && !notNamed.contains(next->lower))
        add(Rule::Article, replace(all[i], {std::string(right)}));
}

// "He can goes", "did not went", "He did went"
void SentenceCheck::checkAuxiliary(std::size_t i)
{
    static const Words modals = {"can",   "could",    "will",      "would",  "shall", "should",
                                 "may",   "might",    "must",      "cannot", "can't", "couldn't",
                                 "won't", "wouldn't", "shouldn't", "mustn't"};
    static const Words supports = {"do", "does", "did", "don't", "doesn't", "didn't"};
    const std::string& word = all[i].lower;
    // Forms of "do" can be full verbs with an object of their own, so they need more proof below
    // than the modals do.
    const bool supporting = supports.contains(word);
    if (!supporting && !modals.contains(word))
        return;
    std::size_t next = i + 1;
    bool negated = isNegated(word);
    if (negations.contains(lowerAt(next))) {
        negated = true;
        ++next;
    }
    // Without a subject or a negation, "can" or "will" may be a noun. For forms of "do" a pronoun
    // right before is asked for; a modal may also follow another kind of subject.
    const bool hasSubject =
        i > 0 && (isPronoun(all[i - 1].lower) || (!supporting && subjectBefore(i).number != Subject::None));
    if (!wordAt(next) || (!negated && !hasSubject))
        return;
    const std::string_view verb = lowerAt(next);
    if (verb == "to" && i == 1 && !supporting &&
        words.isVerb(std::string(lowerAt(next + 1)))) // "I must to go"
        return add(Rule::Auxiliary, remove(all[next], all[next + 1]));
    // Both lookups lead back to the base form: "goes" by its ending, "went" as a past. If neither
    // finds one, the verb is taken to be right already.
    std::string lemma = lemmaOf(words, verb, EnglishForm::S);
    if (lemma.empty())
        lemma = lemmaOf(words, verb, EnglishForm::Past);
    // A word like "saw" can be a base form itself, so it is read as a past only behind one of
    // these and with a negation: "did not saw" is reported.
    static const Words ofPast = {"did", "didn't", "could", "couldn't", "can't", "cannot"};
    if (lemma.empty() && negated && ofPast.contains(word)) // "Do not saw the pipe"
        lemma = usualPresent(verb);
    if (lemma.empty() || (!supporting && verb == "needs") || // "he must needs go"
        (supporting && !negated && words.isNoun(std::string(verb))))
        return;
    // "He did his work", "what he did was", "he did directed study"
    const std::string object(lowerAt(next + 1));
    std::string singular;
    // A participle before a noun or adjective may describe it rather than follow the auxiliary. In
    // "did directed study", "directed" is such a participle and "study" a noun, so the sentence is
    // left alone.
    const bool hasAttribute =
        !lemmaOf(words, verb, EnglishForm::Participle).empty() &&
        translation::closedClasses(object).empty() &&
        (words.isNoun(object) || words.isAdjective(object) || isPlural(object, singular));
    if (!negated && supporting && (!translation::closedClasses(std::string(verb)).empty() || hasAttribute))
        return;
    // "He did went" can be mended in two ways, "He did go" or "He went", and both are offered.
    // With a modal or a negation the auxiliary has to stay, so the verb alone is changed.
    const GrammarError change = replace(all[next], {lemma});
    if (supporting && !negated)
        add(Rule::Auxiliary, {{change}, {remove(all[i], all[next])}});
    else
        add(Rule::Auxiliary, change);
}

// "has went"
void SentenceCheck::checkPerfect(std::size_t i)
{
    static const Words perfect = {"have", "has", "had", "haven't", "hasn't", "hadn't"};
    static const Words between = {"not", "never", "already", "always", "just", "also", "recently", "ever"};
    if (!perfect.contains(all[i].lower) && !all[i].lower.ends_with("'ve"))
        return;
    std::size_t next = i + 1;
    // In a question that opens the sentence the subject stands between: for "Has he already went",
    // `next` moves from 1 to 2 here and to 3 below.
    if (i == 0 && isPronoun(lowerAt(next))) // "Has he"
        ++next;
    // Behind a skipped pronoun or an adverb such as "already" a verb is expected, which later
    // outweighs that the word could also be a noun. This must look at `next` before the adverb is
    // stepped over.
    const bool isSurelyVerb = next > i + 1 || between.contains(lowerAt(next));
    if (between.contains(lowerAt(next)))
        ++next;
    const std::string verb(lowerAt(next));
    std::string lemma = lemmaOfPast(words, verb);
    // usualPresent is the weaker guess and is asked when the word is no participle. "found" and
    // "felt" are right after "has" and must not be traced back to another verb.
    if (lemma.empty() && lemmaOf(words, verb, EnglishForm::Participle).empty() && verb != "found" &&
        verb != "felt")
        lemma = usualPresent(verb);
    // "has finish it", but "have work" and "have let it"
    static const Words objects = {"a",   "an",    "my", "your", "his", "her", "our",
                                  "the", "their", "it", "them", "him", "me",  "us"};
    const bool isNoun = words.isNoun(verb);
    // Last comes a base form left as it is: "has finish it" passes because "it" is an object, and
    // "finish" itself becomes the lemma. "have work" has no such object, so the noun stands.
    if (lemma.empty() && rules.isCommonVerb(verb) && !isClosed(verb) &&
        (!isNoun || isSurelyVerb || objects.contains(lowerAt(next + 1))) && verb != "need")
        lemma = verb;
    if (lemma.empty() || (isNoun && !isSurelyVerb && !isClosed(lowerAt(next + 1)))) // "have rose petals"
        return;
    // Many verbs have one form for past and participle. "has made" leads to "make" and back to
    // "made", which equals what is written, so nothing is reported.
    const std::string right = inflect(lemma, WordClass::Verb, EnglishForm::Participle);
    if (right != verb)
        add(Rule::Perfect, replace(all[next], {right}));
}

// "to went", "has to closes"
void SentenceCheck::checkInfinitive(std::size_t i)
{
    if (all[i].lower != "to")
        return;
    // The guesses below go from the surest to the weakest, and each one is tried only while
    // `lemma` is still empty. The later ones ask for more proof from the words around.
    const std::string_view verb = lowerAt(i + 1);
    std::string lemma = lemmaOfPast(words, verb);
    // "The engineer we spoke to was helpful"
    const bool endsClause =
        i > 2 && isPronoun(all[i - 2].lower) && subjectBefore(i - 2).number != Subject::None;
    // In the example above, "to" is token 4, "we" is token 2 and "engineer" stands before it as a
    // subject, so "was" starts the main verb. A word that is also a noun may simply be what "to"
    // points at.
    if (words.isNoun(std::string(verb)) || endsClause)
        lemma.clear();
    // "has to closes" gets here with "has" before the "to", and "closes" gives "close". Without
    // such a word before it, "to" may be a preposition and the -s form a plural noun.
    if (lemma.empty() && needsInfinitive(i)) {
        lemma = lemmaOf(words, verb, EnglishForm::S);
        if (lemma.empty())
            lemma = lemmaOf(words, verb, EnglishForm::Participle);
    }
    static const Words persons = {"you", "him", "her", "them", "me", "us", "it"};
    if (lemma.empty() && needsInfinitive(i) && persons.contains(lowerAt(i + 2))) // "hope to saw you"
        lemma = usualPresent(verb);
    static const Words objects = {"the", "a",     "an",   "my", "your", "his",
                                  "our", "their", "this", "it", "them"};
    // No governing word is needed here: a participle followed by "your" or "the" has an object, so
    // it must be meant as the verb.
    if (lemma.empty() && objects.contains(lowerAt(i + 2))) // "to shipped your order"
        lemma = lemmaOf(words, verb, EnglishForm::Participle);
    if (!lemma.empty())
        add(Rule::Infinitive, replace(all[i + 1], {lemma}));
}

// Whether the "to" here belongs to a verb: "need to", "allows you to", but not "according to".
bool SentenceCheck::needsInfinitive(std::size_t to) const
{
    // Words that take "to" and a verb directly; the other two sets work as a pair, with a person
    // between cause and "to".
    static const Words before = {
        "have",    "has",       "had",        "need",      "needs",    "needed",  "want",     "wants",
        "wanted",  "try",       "tries",      "tried",     "trying",   "able",    "unable",   "forget",
        "forgets", "forgot",    "decide",     "decided",   "wish",     "wishes",  "hope",     "hopes",
        "hoped",   "agree",     "agreed",     "refuse",    "refused",  "promise", "promised", "expect",
        "expects", "expected",  "plan",       "plans",     "planned",  "like",    "likes",    "seem",
        "seems",   "seemed",    "ready",      "time",      "order",    "easy",    "remember", "fail",
        "failed",  "difficult", "impossible", "important", "necessary"};
    static const Words persons = {"you", "us", "them", "him", "me"};
    static const Words causes = {"allow",  "allows", "allowed", "enable",   "enables",  "enabled", "ask",
                                 "asks",   "asked",  "require", "requires", "required", "want",    "wants",
                                 "wanted", "tell",   "told",    "help",     "helps"};
    // Position 0 has no word before it, and `to - 1` would wrap around.
    if (to == 0 || !wordAt(to))
        return false;
    // For "allows you to", `to` is 2: token 1 is a person and token 0 a cause. `to > 1` keeps the
    // second look back inside the sentence.
    return before.contains(all[to - 1].lower) ||
           (to > 1 && persons.contains(all[to - 1].lower) && causes.contains(all[to - 2].lower));
}

// "He have", "They goes", where a clause begins
void SentenceCheck::checkSubject(std::size_t i)
{
    static const Words between = {"always",    "often", "usually", "never",
                                  "sometimes", "also",  "really",  "still"};
    const std::string& subject = all[i].lower;
    // One adverb may stand between subject and verb: in "He always have" the verb is at i + 2.
    const std::size_t at = between.contains(lowerAt(i + 1)) ? i + 2 : i + 1;
    const Token* verb = wordAt(at);
    // A pronoun inside a clause need not be the subject of what follows: "make it work" is right.
    if (!verb || !isPronoun(subject) || !startsClause(i))
        return;
    const std::string_view form = verb->lower;
    const bool isOne = singularPronouns.contains(subject);
    std::string right;
    if (isOne) {
        // "if he were": no mistake
        right = form.starts_with("were") && i > 0 ? std::string_view() : formForOne(form);
        if (right.empty() && rules.isCommonVerb(verb->lower) && lowerAt(at + 1) != "not") // "he need not"
            right = inflect(form, WordClass::Verb, EnglishForm::S);
    } else if (subject != "i" || form != "was") {
        right = subject == "i" && form == "is" ? "am" : manyOf(form);
        const std::string lemma = lemmaOf(words, form, EnglishForm::S);
        if (right.empty() && rules.isCommonVerb(lemma))
            right = lemma;
    }
    if (right.empty())
        return;
    // After "I", "you" and "we" the verb alone is changed. With "he", "she", "it" and "they" the
    // pronoun may be the slip, so "They goes" offers "They go" and also "he", "she" or "it" in
    // place of "They".
    const GrammarError change = replace(*verb, {right});
    if (subject == "i" || subject == "you" || subject == "we")
        add(Rule::SubjectAndVerb, change);
    else
        add(Rule::SubjectAndVerb, {{change},
                                   {replace(all[i], isOne ? std::vector<std::string>{"they"}
                                                          : std::vector<std::string>{"he", "she", "it"})}});
}

// Fills `singular` only when it returns true. The first test relies on isNoun not knowing ordinary
// plurals: if it knew "books" as a noun, "books" would be turned away like "news".
bool SentenceCheck::isPlural(const std::string& word, std::string& singular) const
{
    if (word.ends_with('s') && words.isNoun(word)) // "news", "means"
        return false;
    for (const translation::EnglishReading& reading : translation::readingsOf(word))
        if (reading.wordClass == WordClass::Noun && reading.form == EnglishForm::S && reading.lemma != word &&
            words.isNoun(reading.lemma)) {
            singular = reading.lemma;
            return true;
        }
    return false;
}

// Strict on purpose of its callers, which turn the word into a plural: whatever could be right
// after "two" must fail.
bool SentenceCheck::isSingular(const std::string& word) const
{
    std::string singular;
    // These stay as they are behind a number: "ten percent", "two dozen", "three salmon".
    static const Words oneForm = {"percent", "tomorrow", "yen",      "yesterday", "salmon", "trout",
                                  "squid",   "shrimp",   "tuna",     "cod",       "carp",   "bison",
                                  "dozen",   "hundred",  "thousand", "million",   "billion"};
    // The built plural has to differ from the word and be in the dictionary, or else the word may
    // have no plural in use.
    const std::string many = inflect(word, WordClass::Noun, EnglishForm::S);
    return !oneForm.contains(word) && words.isNoun(word) && !words.isAdjective(word) &&
           translation::closedClasses(word).empty() && !word.ends_with('s') && !isPlural(word, singular) &&
           many != word && words.knows(many); // "fish"
}

// The end of the sentence counts as well as a mark. Brackets, quotes and hyphens do not end a
// phrase.
bool SentenceCheck::endsPhrase(std::size_t i) const
{
    const Token* token = at(i);
    constexpr std::string_view ends = ".,;:?!";
    return !token || (token->kind == Kind::Mark && ends.find(token->text) != ends.npos);
}

void SentenceCheck::checkNumber(std::size_t i)
{
    // The three checks below read all[i + 1] without asking again, so this test has to come first.
    // A capital may mean a name or a title.
    if (!wordAt(i + 1) || isCapitalized(all[i + 1].text))
        return;
    checkDeterminerOfOne(i);
    checkDeterminerOfMany(i);
    checkOneOf(i);
}

// "a books", "this books are"
void SentenceCheck::checkDeterminerOfOne(std::size_t i)
{
    const std::string& determiner = all[i].lower;
    const Token& noun = all[i + 1];
    const std::string_view next = lowerAt(i + 2);
    std::string singular;
    if (determiner == "this") {
        // A verb that has a form for one, as "are" has "is", stands in the plural. "this books
        // are" then becomes "these books are" or "this book is"; the second way changes noun and
        // verb together.
        const std::string_view one = formForOne(next);
        if (!one.empty() && isPlural(noun.lower, singular))
            add(Rule::Number, {{replace(all[i], {"these"})},
                               {replace(noun, {singular}), replace(all[i + 2], {std::string(one)})}});
        else if (!manyOf(next).empty() && numberOf(noun.lower) == Subject::Many && // "This data is"
                 isPlural(noun.lower, singular))
            add(Rule::Number, replace(noun, {singular}));
        return;
    }
    const bool isPronounToo = determiner == "each" || determiner == "another"; // "what each needs"
    const bool isEach = isPronounToo || determiner == "every";
    if ((determiner != "a" && determiner != "an" && !isEach) || !isPlural(noun.lower, singular))
        return;
    // The verb behind shows that the word really is the noun of the phrase. After "each" and the
    // like any verb with -s will do.
    const bool hasVerb = !formForOne(next).empty() || !manyOf(next).empty() ||
                         (isEach && !lemmaOf(words, next, EnglishForm::S).empty());
    const bool isTime = determiner == "every" && isClosed(next); // "Every days he walks"
    // With no verb in sight the phrase must end here. "what each needs." does end, but "need" is a
    // verb and "each" may be a pronoun, so it is let through.
    if (!hasVerb && !isTime && (!endsPhrase(i + 2) || (isPronounToo && words.isVerb(singular))))
        return;
    if (isEach)
        return add(Rule::Number, replace(noun, {singular}));
    // The article is chosen anew for the singular: "an cars" gives "car", which takes "a", so the
    // first way changes both words to "a car". The second way drops the article and keeps "cars".
    const std::string article(translation::indefiniteArticle(singular));
    Way one = {replace(noun, {singular})};
    if (article != determiner) // "an cars"
        one.insert(one.begin(), replace(all[i], {article}));
    add(Rule::Number, {one, {remove(all[i], noun)}});
}

// "one of my friend lives"
void SentenceCheck::checkOneOf(std::size_t i)
{
    static const Words owners = {"the", "my", "your", "his", "her", "our", "their", "these", "those"};
    static const Words ones = {"one", "each", "some", "many", "several", "two", "three"};
    const Token& noun = all[i + 1];
    // `i < 2` comes first because the tests behind it look two tokens back, to "one" and "of".
    if (i < 2 || !owners.contains(all[i].lower) || lowerAt(i - 1) != "of" || !ones.contains(lowerAt(i - 2)) ||
        numberOf(noun.lower) != Subject::One)
        return;
    // "one of my friend lives in Rome", but "one of the fringe benefits of the job"
    const std::string next(lowerAt(i + 2)), behind(lowerAt(i + 3));
    std::string singular;
    // "lives" is a verb form but also the plural of "life"; "my" before and "in" behind decide for
    // the verb. "benefits" after "the fringe" is a plural too, and "the" rules the verb out.
    const bool isVerb =
        !lemmaOf(words, next, EnglishForm::S).empty() &&
        (!isPlural(next, singular) || (all[i].lower != "the" && isClosed(behind) && behind != "of"));
    if (endsPhrase(i + 2) || isClosed(next) || isVerb)
        add(Rule::Number, replace(noun, {inflect(noun.lower, WordClass::Noun, EnglishForm::S)}));
}

// "these car is", "many car."
void SentenceCheck::checkDeterminerOfMany(std::size_t i)
{
    static const Words counting = {"few",    "many",  "several", "two",   "three",   "four",    "five",
                                   "six",    "seven", "eight",   "nine",  "ten",     "twelve",  "twenty",
                                   "thirty", "fifty", "both",    "dozen", "hundred", "thousand"};
    const std::string& determiner = all[i].lower;
    const Token& noun = all[i + 1];
    const bool pointing = determiner == "these" || determiner == "those";
    // A hyphen before the number makes it part of a longer word. At i = 0 the index wraps around,
    // which isMark answers with false.
    if ((!pointing && !counting.contains(determiner)) || isMark(i - 1, "-") || !isSingular(noun.lower) ||
        counting.contains(noun.lower)) // "at seven thirty"
        return;
    // An "and" or "or" anywhere later in the sentence is enough to keep quiet about "both".
    if (determiner == "both" && // "both time and money"
        std::any_of(all.begin() + std::ptrdiff_t(i), all.end(),
                    [](const Token& token) { return token.lower == "and" || token.lower == "or"; }))
        return;
    const std::string_view next = lowerAt(i + 2), many = manyOf(next), one = formForOne(next);
    // "There are four key in the box", but "Do these help?"
    static const Words places = {"in", "on", "at", "from", "for"};
    // In "There are four key in the box" the word before the number has a form for one, "is", and
    // "in" follows the noun.
    const bool isListed =
        !pointing && places.contains(next) && i > 0 && !formForOne(all[i - 1].lower).empty();
    // "bought three ticket for", but "Two work in the kitchen"
    const std::string before(i > 0 ? lowerAt(i - 1) : std::string_view());
    static const Words behind = {"in", "on", "at", "from", "for", "with", "yesterday", "today"};
    // A verb in any form before the number makes the noun its object, and the word behind shows
    // that the noun phrase is over.
    const bool isObject = !pointing && behind.contains(next) &&
                          (!manyOf(before).empty() || !formForOne(before).empty() || words.isVerb(before) ||
                           !lemmaOf(words, before, EnglishForm::Past).empty());
    // "Several customer complained", but "Many fear for their lives"
    static const Words joining = {"and", "or", "by", "to", "of"};
    static const Words finite = {"can", "could", "will", "would", "may", "might", "must", "should"};
    const bool isFollowed =
        !pointing &&
        (finite.contains(next) || (!words.isVerb(noun.lower) && !joining.contains(next) &&
                                   (isClosed(next) || !lemmaOf(words, next, EnglishForm::Past).empty())));
    // "These book belong to me", but "These help make it"
    static const Words beforeVerbs = {"help", "make", "let", "need"};
    // Asked for "these" and "those" alone: a common verb behind that cannot be a noun proves that
    // the word between is the subject.
    const bool hasVerb = pointing && rules.isCommonVerb(std::string(next)) &&
                         !words.isNoun(std::string(next)) && !beforeVerbs.contains(noun.lower);
    // At least one sign must speak for a noun here; "many car." gets through by its end alone.
    // After "these" that does not do if the word may be a verb, as in "Do these help?"
    if (many.empty() && one.empty() && !isListed && !isObject && !isFollowed && !hasVerb &&
        (!endsPhrase(i + 2) || (pointing && words.isVerb(noun.lower))))
        return;
    // The noun becomes plural and a verb for one goes along: "these car is" turns into "these cars
    // are".
    Way plural = {replace(noun, {inflect(noun.lower, WordClass::Noun, EnglishForm::S)})};
    if (!many.empty())
        plural.push_back(replace(all[i + 2], {std::string(many)}));
    // A number cannot be turned into "this", so it has just the one way.
    if (!pointing)
        return add(Rule::Number, {plural});
    // The other way keeps the noun and changes the words around it: "these book belong" becomes
    // "this book belongs", while in "these car is" the verb already fits.
    Way singular = {replace(all[i], {determiner == "these" ? "this" : "that"})};
    if (!one.empty())
        singular.push_back(replace(all[i + 2], {std::string(one)}));
    else if (hasVerb)
        singular.push_back(replace(all[i + 2], {inflect(next, WordClass::Verb, EnglishForm::S)}));
    add(Rule::Number, {plural, singular});
}

// Any index may be passed: `i - 1` at i = 0 wraps to the largest value and fails the bounds test.
// Callers count on this.
bool SentenceCheck::isMark(std::size_t i, std::string_view marks) const
{
    return i < all.size() && all[i].kind == Kind::Mark && marks.find(all[i].text) != marks.npos;
}

void SentenceCheck::checkStart()
{
    constexpr std::size_t shortest = 4; // less is a piece of a list
    // The size test must stay first, since all[0] and the last index need a token. A word unknown
    // to the dictionary may be a command or a name, and a line without a closing mark may be a
    // heading.
    if (all.size() < shortest || all[0].kind != Kind::Word || isCapitalized(all[0].text) ||
        !words.knows(all[0].text) || isMark(1, "-") || !isMark(all.size() - 1, ".?!"))
        return;
    add(Rule::SmallStart, replace(all[0], {capitalized(all[0].text)}));
}

void SentenceCheck::checkPronoun(std::size_t i)
{
    // Compares the text as written, so "I" passes. Next to a bracket, hyphen or stop, as in "(i)"
    // or "-i", the letter may be a list number or an option.
    if (all[i].text == "i" && !isMark(i - 1, "(-") && !isMark(i + 1, ").-"))
        add(Rule::PronounI, replace(all[i], {"I"}));
}

void SentenceCheck::checkMarks(std::size_t i)
{
    constexpr std::string_view marks = ",.;:!?";
    const Token& mark = all[i];
    if (i == 0 || mark.kind != Kind::Mark || marks.find(mark.text) == marks.npos)
        return;
    const Token& before = all[i - 1];
    const Token* next = at(i + 1);
    // A mark that touches the token behind it may belong to that token, as the stop in " .txt"
    // does.
    const bool standsAlone = !next || next->afterBlank;
    if (mark.afterBlank && standsAlone && before.kind != Kind::Mark) {
        // The span takes in the blank: in "Yes , it" it is {3, 2}, and the mark alone replaces
        // both bytes.
        const int start = before.span.end();
        add(Rule::BlankBeforeMark, {.span = {start, mark.span.end() - start}, .corrections = {mark.text}});
    }
    // Both neighbours have to be words, so a comma next to a number is left alone. The correction
    // adds the blank to the mark: "Yes,it" becomes "Yes, it".
    if ((mark.text == "," || mark.text == ";") && !standsAlone && next->kind == Kind::Word &&
        before.kind == Kind::Word)
        add(Rule::BlankAfterMark, {.span = mark.span, .corrections = {mark.text + " "}});
}

void SentenceCheck::checkLength()
{
    constexpr auto longest = 40;
    // Marks and technical pieces do not count. Forty words still pass, the forty-first brings the
    // report, and the span covers the whole text.
    if (std::ranges::count(all, Kind::Word, &Token::kind) > longest)
        add(Rule::LongSentence, {.span = {0, int(text.size())}, .isWholeSentence = true});
}

} // namespace bexlam
