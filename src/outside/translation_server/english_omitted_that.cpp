#include "outside/translation_server/english_omitted_that.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool isWholeSubject(const EnglishWord& word)
{
    return word.tag == Tag::There ||
           (word.tag == Tag::Pronoun &&
            !isOneOf(word.lemma, {"me", "him", "her", "us", "them", "who", "which", "what"}));
}

// "he was", "the door of the car is": a subject and then its verb, nothing between them.
bool beginsStatement(const Words& words, std::size_t i)
{
    if (i >= words.size() ||
        isOneOf(words[i].lemma, {"which", "what", "whose"})) // "remember which key opens it"
        return false;
    if (isWholeSubject(words[i])) {
        ++i;
    } else {
        const std::size_t start = i;
        const auto isPart = [&](std::size_t at) { // "the day my brother was born" is no subject
            const EnglishWord& word = words[at];
            return word.tag == Tag::Adjective || word.tag == Tag::Number || word.tag == Tag::Noun ||
                   word.tag == Tag::Possessive || (word.tag == Tag::Preposition && word.lemma == "of") ||
                   (word.tag == Tag::Determiner && (at == start || words[at - 1].lemma == "of"));
        };
        while (i < words.size() && isPart(i))
            ++i;
        if (i == start || words[i - 1].tag != Tag::Noun)
            return false;
    }
    while (i < words.size() && words[i].tag == Tag::Adverb)
        ++i;
    const bool isPlain = // "heard the phone ring" tells no clause
        i < words.size() && words[i].tag == Tag::Verb && words[i].form == EnglishForm::Base &&
        !isOneOf(words[i - 1].lemma, {"i", "you", "we", "they"}) && words[i - 1].form != EnglishForm::S;
    return i < words.size() && isFinite(words[i]) && !isPlain;
}

// Where the clause begins that has this word: "…, and whoever finds it"
auto beginOfClause(const Words& words, std::size_t i)
{
    while (i > 0 && words[i - 1].lemma != "," && words[i - 1].tag != Tag::Coordinator)
        --i;
    return words.begin() + static_cast<std::ptrdiff_t>(i);
}

// What is known, felt or said in a clause of its own, beside the verbs that always tell something.
bool takesStatement(const Words& words, std::size_t i)
{
    const EnglishWord& verb = words[i];
    const bool isPassive = verb.tag == Tag::Participle && i > 0 && words[i - 1].tag == Tag::Be;
    if (isPassive && verb.lemma == "tell") // "were told there would be food"
        return words[i + 1].tag == Tag::There;
    const auto here = words.begin() + static_cast<std::ptrdiff_t>(i);
    const auto isDeed = [](const EnglishWord& word) { // "should give", "will not give" are one
        return isFinite(word) && (&word - 1)->tag != Tag::Modal && (&word - 1)->tag != Tag::Not;
    };
    const bool describes = // "The man who learned English is my uncle": the last verb tells of the man
        i > 1 && isOneOf(words[i - 1].lemma, {"who", "that", "which"}) &&
        (words[i - 2].tag == Tag::Noun ||
         isOneOf(words[i - 2].lemma,
                 {"anyone", "everyone", "those", "anybody", "nobody", "no one", "someone", "somebody"})) &&
        std::none_of(beginOfClause(words, i), here, isFinite) &&
        std::count_if(here + 1, words.end(), isDeed) == 1;
    const bool isAim = // "The best way to learn a language is to speak it"
        ((i > 2 && words[i - 2].tag == Tag::Noun) || i == 1) && // "To learn a language takes time"
        words[i - 1].tag == Tag::To && std::none_of(words.begin(), here, isFinite) &&
        std::count_if(here + 1, words.end(), [](const EnglishWord& word) {
            return isFinite(word) && (&word - 1)->tag != Tag::To;
        }) == 1;
    if (describes || isAim)
        return false;
    const bool isGoingOn = // but "Checking your phone is rude"
        verb.tag == Tag::Ing && i > 0 && (words[i - 1].tag == Tag::Be || words[i - 1].lemma == "keep");
    if (isPassive || (verb.tag != Tag::Verb && verb.tag != Tag::Participle && !isGoingOn))
        return false;
    if (isOneOf(verb.lemma, {"seem", "appear", "turn out"}))
        return words[0].lemma == "it";
    if (verb.lemma == "let know" || (verb.lemma == "know" && i > 1 && words[i - 2].lemma == "let"))
        return true;          // "Let him know we're here"
    if (verb.lemma == "tell") // "can tell he's lying"
        return i > 0 && isOneOf(words[i - 1].lemma, {"can", "could"});
    return isOneOf(verb.lemma,
                   {"mean",     "notice",     "remember", "forget",   "realize",  "realise", "decide",
                    "find out", "figure out", "learn",    "discover", "dream",    "imagine", "pretend",
                    "admit",    "complain",   "prove",    "explain",  "insist",   "recall",  "regret",
                    "expect",   "point out",  "mention",  "predict",  "claim",    "check",   "confirm",
                    "hear",     "announce",   "show",     "reveal",   "indicate", "find",    "warn",
                    "argue",    "estimate",   "suspect"});
}

// "The problem is we have no car"
bool isExplained(const Words& words, std::size_t be)
{
    return be > 0 && words[be].tag == Tag::Be && words[be - 1].tag == Tag::Noun &&
           isOneOf(words[be - 1].lemma,
                   {"problem",  "trouble", "truth",      "reason", "part",      "news",   "good news",
                    "bad news", "point",   "difference", "catch",  "advantage", "issue",  "hope",
                    "fear",     "worry",   "rule",       "secret", "idea",      "result", "downside"});
}

// "so tired I fell asleep", but "so glad you came"
bool hasResult(const Words& words, std::size_t so)
{
    if (so < 2 || so + 2 >= words.size() || words[so].lemma != "so" || words[so].tag != Tag::Adverb ||
        (words[so + 1].tag != Tag::Adjective && words[so + 1].tag != Tag::Adverb &&
         words[so + 1].tag != Tag::Participle) ||
        isOneOf(words[so + 1].lemma, {"glad", "sorry", "sure", "certain", "proud", "thankful", "grateful",
                                      "pleased", "lucky", "far", "much", "many", "long", "few", "little"}) ||
        words[so - 1].tag == Tag::Subordinator ||
        words[so - 1].tag == Tag::Punctuation || // "…, so loose objects should"
        words[so - 1].tag == Tag::Relative)      // "surprised that so few …"
        return false;
    const bool isDenied = std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(so),
                                      [](const EnglishWord& word) { return word.tag == Tag::Not; });
    const std::string &who = words[so - 2].lemma, &next = words[so + 2].lemma;
    const bool isFeeling = isOneOf(who, {"i", "we", "he", "she", "they", "you"}) && next != who;
    return !isDenied && !isFeeling;
}

// "The good news is we won": what we did.
void findDeed(Words& words, std::size_t subject, const Lexicon& lexicon)
{
    if (subject + 1 < words.size() && words[subject + 1].tag == Tag::Participle &&
        isOneOf(words[subject].lemma, {"i", "you", "he", "she", "it", "we", "they"}))
        becomesFormOf(words[subject + 1], EnglishForm::Past, Tag::Verb, lexicon);
}

// "I was tired so I went to bed", but "Speak up so we can hear"
bool isConsequence(const Words& words, std::size_t so)
{
    return so > 2 && words[so].surface == u"so" && words[so].tag == Tag::Adverb &&
           words[so - 1].tag != Tag::Punctuation && words[so - 1].tag != Tag::Coordinator &&
           words[so - 1].tag != Tag::Subordinator && words[so - 1].tag != Tag::Relative &&
           !isOneOf(words[so - 1].lemma, {"think", "hope", "say", "do", "believe", "even"}) &&
           std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(so),
                       [](const EnglishWord& word) { return isFinite(word); });
}

void insertBefore(Words& words, std::size_t i, Tag tag, const char* joint)
{
    EnglishWord word = words[i];
    word.place = {words[i].place.start - 1, 1}; // the blank
    word.surface = u" ";
    word.tag = tag;
    word.form = EnglishForm::Base;
    word.lemma = joint;
    word.choices.clear();
    word.isPerson = false;
    words.insert(words.begin() + static_cast<std::ptrdiff_t>(i), std::move(word));
}

} // namespace

void supplyThat(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 0; i + 2 < words.size(); ++i) {
        if (words[i + 1].place.start == 0 ||
            words[i + 1].lemma.starts_with("last ")) // "the defects found last year"
            continue;
        if (isExplained(words, i))
            findDeed(words, i + 1, lexicon);
        if ((takesStatement(words, i) || isExplained(words, i)) && beginsStatement(words, i + 1)) {
            insertBefore(words, i + 1, Tag::Subordinator, "that");
        } else if (isOneOf(words[i].lemma, {"tell", "remind", "warn", "show", "inform", "convince"}) &&
                   isOneOf(words[i + 1].lemma, {"me", "us", "him", "her", "them", "you"}) &&
                   beginsStatement(words, i + 2)) {
            if (words[i + 1].tag == Tag::Determiner) // "Tell her dinner is ready"
                becomes(words[i + 1], Tag::Pronoun, WordClass::Pronoun, lexicon);
            insertBefore(words, i + 2, Tag::Subordinator, "that");
        } else if (hasResult(words, i) && beginsStatement(words, i + 2)) {
            insertBefore(words, i + 2, Tag::Subordinator, "to such a degree that");
        } else if (isConsequence(words, i) && beginsStatement(words, i + 1)) {
            insertBefore(words, i++, Tag::Punctuation, ",");
        }
    }
}

} // namespace translation
