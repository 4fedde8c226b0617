#include "outside/translation_server/english_missing_joints.h"

#include "outside/translation_server/english_forms.h"
#include "outside/translation_server/english_names.h"
#include "outside/translation_server/english_rewriting.h"
#include "outside/translation_server/english_tags.h"

#include <algorithm>

namespace translation {

namespace {

using Place = Tokens::difference_type;

// A "that" which describes nobody, and a "what" that belongs to no noun
constexpr const char *JointOfTold = "that-is-told", *JointBeforeName = "that-joining",
                     *WhichOfThing = "which-that-is", *WhatOfSomebody = "what-somebody-does";

bool isActor(const std::string& word)
{
    return isOneOf(word, {"i", "you", "he", "she", "it", "we", "they", "there", "someone", "somebody",
                          "everyone", "everybody", "nobody"});
}

bool isOwner(const std::string& word)
{
    return isOneOf(word, {"the",  "a",    "an",    "my",    "your", "his", "her", "its",   "our", "their",
                          "this", "that", "these", "those", "some", "any", "no",  "every", "all", "both"});
}

bool isRelative(const std::string& word)
{
    return isOneOf(word, {"dad", "mum", "mom", "daddy", "mummy", "mommy", "grandma", "grandpa", "granddad",
                          "grandad", "granny", "gran", "nan"});
}

bool isHelper(const std::string& word)
{
    return isOneOf(word,
                   {"is",  "am",    "are", "was",   "were", "has",    "have", "had",  "will", "would",
                    "can", "could", "may", "might", "must", "should", "do",   "does", "did",  "cannot"});
}

bool isAside(const std::string& word) // between a subject and its verb
{
    return isOneOf(word, {"never", "always", "just", "really", "still", "already", "often", "also", "only",
                          "probably", "finally"});
}

bool isOpen(const std::string& word)
{
    return word.size() > 1 && isEnglishLetter(static_cast<unsigned char>(word[0])) &&
           closedClasses(word).empty();
}

bool isPast(const std::string& word)
{
    return isOpen(word) && std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
               return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Past &&
                      (reading.lemma != word || isOneOf(word, {"put", "let", "cut", "hit", "shut"}));
           });
}

// The words of a subject that begins here and has its verb behind it; none: 0.
std::size_t subjectLength(const Tokens& tokens, std::size_t i)
{
    constexpr std::size_t MostWords = 5;
    const auto hasVerb = [&](std::size_t verb) {
        verb += isAside(at(tokens, verb)) ? 1 : 0;
        return isHelper(at(tokens, verb)) || isPast(at(tokens, verb));
    };
    if (isActor(at(tokens, i))) {
        const std::size_t verb = i + 1 + (isAside(at(tokens, i + 1)) ? 1 : 0);
        const bool isPlain = // "I know you're safe"
            isOpen(at(tokens, verb)) && !isOneOf(at(tokens, i), {"it", "you", "there"}) &&
            std::ranges::any_of(readingsOf(at(tokens, verb)), [](const EnglishReading& reading) {
                return reading.wordClass == WordClass::Verb && reading.form != EnglishForm::Ing;
            });
        return isPlain || hasVerb(i + 1) ? 1 : 0;
    }
    const bool isNamed = isRelative(at(tokens, i)) || isGivenName(at(tokens, i));
    const std::string& deed = at(tokens, i + 1);
    const bool doesNow = // "what Tom wants"
        isOpen(deed) && deed.ends_with('s') &&
        std::ranges::any_of(readingsOf(deed), [](const EnglishReading& reading) {
            return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::S;
        });
    if (isNamed && doesNow)
        return 1;
    if (!isNamed && !isOwner(at(tokens, i)))
        return 0;
    for (std::size_t count = isNamed ? 1 : 2; count <= MostWords; ++count) {
        if (hasVerb(i + count))
            return count;
        if (!isOpen(at(tokens, i + count)) && !isOneOf(at(tokens, i + count), {"'s", "and", "of", "own"}))
            return 0;
    }
    return 0;
}

// "Ruth", "his mother", "Tom's wife": behind whom what is told begins; 0 when that is no clause.
std::size_t endOfPerson(const Tokens& tokens, std::size_t i)
{
    constexpr std::size_t MostWords = 4;
    if (!isOwner(at(tokens, i)) && !isRelative(at(tokens, i)) && !isGivenName(at(tokens, i)) &&
        !isOneOf(at(tokens, i), {"me", "you", "him", "her", "us", "them", "everyone", "everybody", "people"}))
        return 0;
    for (std::size_t end = i + 1; end <= i + MostWords; ++end) {
        const std::string& next = at(tokens, end + 1);
        const bool isSaid = // "tell Grandpa that the part for his radio has come"
            at(tokens, end) == "that" &&
            (isActor(next) || isOwner(next) || isRelative(next) || isGivenName(next) || isOpen(next));
        if (isSaid || (at(tokens, end) != "that" && subjectLength(tokens, end) > 0))
            return end;
        if (!isOpen(at(tokens, end)) && at(tokens, end) != "'s")
            return 0;
    }
    return 0;
}

// "promised Ruth I'd look after the twins": that I would, and nobody whom I look after
void tellClauseApart(Tokens& tokens, std::size_t i)
{
    if (!isOneOf(at(tokens, i),
                 {"told",   "tell",   "tells",     "telling",  "promised",  "promise",  "promises",
                  "warned", "warn",   "warning",   "reminded", "remind",    "assured",  "assure",
                  "texted", "showed", "convinced", "informed", "persuaded", "reassured"}) ||
        (i > 0 && isOwner(at(tokens, i - 1))) || at(tokens, i + 1) == "that" ||
        (i == 0 && at(tokens, 0).ends_with("ing"))) // "Telling the police a false name is a crime"
        return;
    const std::size_t end = endOfPerson(tokens, i + 1);
    if (!end)
        return;
    if (at(tokens, end) != "that")
        tokens.insert(tokens.begin() + static_cast<Place>(end), {tokens[end].place, "that"});
    if (end > i + 2 || !isOneOf(at(tokens, i + 1), {"me", "him", "her", "us", "them"}))
        tokens[end].lower = JointOfTold;
}

// "what Dad would have said", "and that Dad is ill": the thing that he says, not which Dad
void findWhatSomebodyDoes(Tokens& tokens, std::size_t i)
{
    const bool isSomebody = isRelative(at(tokens, i + 1)) || isGivenName(at(tokens, i + 1));
    if (isSomebody && i > 0 && at(tokens, i) == "which" &&
        at(tokens, i - 1) == ",") // ", which Anna had written"
        tokens[i].lower = WhichOfThing;
    if (!isSomebody || !isOneOf(at(tokens, i), {"what", "that"}) || !subjectLength(tokens, i + 1))
        return;
    if (at(tokens, i) == "what")
        tokens[i].lower = WhatOfSomebody;
    else if (i > 0)
        tokens[i].lower = JointBeforeName;
}

// "Tom said he was ill and that he couldn't come": he said both
void joinSaid(Tokens& tokens, std::size_t i)
{
    if (at(tokens, i) != "and" || at(tokens, i + 1) != "that" || !subjectLength(tokens, i + 2))
        return;
    for (std::size_t said = 0; said + 2 < i; ++said)
        if (isOneOf(at(tokens, said),
                    {"said", "says", "say", "think", "thinks", "thought", "know", "knew"}) &&
            at(tokens, said + 1) != "that" && subjectLength(tokens, said + 1)) {
            tokens.insert(tokens.begin() + static_cast<Place>(said) + 1,
                          {tokens[said + 1].place, JointOfTold});
            tokens[i + 2].lower = JointOfTold;
            return;
        }
}

// "Bring a coat", "Please write to us", "Could you send me the address": something is asked of the reader.
bool isRequest(const Tokens& tokens, std::size_t i)
{
    const std::string &first = at(tokens, i), &next = at(tokens, i + 1);
    if (isOneOf(first, {"please", "let", "don't", "remember", "try"}) || (first == "do" && next == "not") ||
        (isOneOf(first, {"can", "could", "would", "will"}) && next == "you"))
        return true;
    const bool isBase = isOpen(first) && !first.ends_with("ing") &&
                        (!first.ends_with('s') || first.ends_with("ss")) && !isPast(first) &&
                        !isGivenName(first) && !isRelative(first);
    return isBase &&
           (isOwner(next) || isOneOf(next, {"me",   "us",  "him",  "them", "it",   "at",    "in",   "by",
                                            "on",   "up",  "to",   "with", "from", "early", "down", "off",
                                            "away", "out", "back", "over", "sure", "your"}));
}

// "Reply by Friday so we know how many are coming": what it is for, and nothing that follows from it
void findAim(Tokens& tokens, std::size_t i)
{
    if (i < 2 || at(tokens, i) != "so" || at(tokens, i + 1) == "that" || !subjectLength(tokens, i + 1))
        return;
    const std::size_t last = tokens[i - 1].isWord ? i : i - 1;
    std::size_t first = last; // of the part that "so" follows
    while (first > 0 && (tokens[first - 1].isWord || at(tokens, first - 1) == "\""))
        --first;
    const bool isSecond = first > 0 && at(tokens, first - 1) == ",";
    const bool isLater = // "If you're late, call me so I can wait"
        isSecond &&
        isOneOf(at(tokens, 0), {"if", "when", "once", "before", "after", "as", "while", "unless"});
    const bool isRow =
        isSecond && !isActor(at(tokens, first)) && !subjectLength(tokens, first); // "a hat, a scarf"
    if (!isRequest(tokens, first == 0 || isLater ? first
                           : isRow               ? 0
                                                 : first) ||
        (isSecond && !isLater && !isRow))
        return;
    if (last < i)
        leaveOut(tokens, last, 1);
    tokens.insert(tokens.begin() + static_cast<Place>(last) + 1, {tokens[last].place, "that"});
}

// "with eight people waiting behind me", "with the kids asleep": while they are. But "a house with a garden
// overlooking the sea", "helped him with his reading"
void findMeanwhile(Tokens& tokens, std::size_t i)
{
    constexpr std::size_t MostWords = 4;
    if (at(tokens, i) != "with")
        return;
    const bool isOfNoun = i > 1 && isOpen(at(tokens, i - 1)) &&
                          (isOneOf(at(tokens, i - 2), {"a", "an"}) ||
                           (i > 2 && isOpen(at(tokens, i - 2)) && isOneOf(at(tokens, i - 3), {"a", "an"})));
    const std::string& first = at(tokens, i + 1);
    const bool isSomebody =
        isOneOf(first, {"everyone", "everybody", "someone", "somebody", "nobody", "people"}) ||
        isRelative(first) || isGivenName(first);
    if (isOfNoun || !(isSomebody || isOwner(first) || spelledNumber(first) > 0 || first.ends_with('s')))
        return;
    std::size_t state = i + (isSomebody || first.ends_with('s') ? 2 : 3);
    const auto isGoingOn = [&](std::size_t state) { // "with her stage setting", "with its handle facing up"
        const std::string& word = at(tokens, state);
        const bool isEnd = state + 1 == tokens.size() || !tokens[state + 1].isWord;
        return word == "asleep" ||
               (isEnd ? isOneOf(word, {"playing", "running", "burning", "watching", "waiting", "sleeping",
                                       "barking", "crying", "ringing", "screaming", "shining", "blowing",
                                       "listening", "snoring", "shouting"})
                      : word.ends_with("ing") && word.size() > 5 &&
                            !isOneOf(word, {"during", "evening", "morning", "facing", "pointing", "including",
                                            "regarding", "nothing", "something", "everything", "anything"}));
    };
    while (state < i + 1 + MostWords && isOpen(at(tokens, state)) && !isGoingOn(state))
        ++state;
    const std::string& next = at(tokens, state + 1);
    const bool isThing = // "with a clean dressing", "with two sleeping dogs"
        (isOneOf(first, {"a", "an"}) &&
         !isOneOf(next, {"at", "on", "in", "down", "up", "behind", "over", "out"})) ||
        (isOpen(next) && next.ends_with('s'));
    if (!isGoingOn(state) || !(isSomebody || isOpen(at(tokens, state - 1))) || isThing ||
        (i == 0 && at(tokens, state) == "asleep"))
        return;
    const bool areSeveral = at(tokens, state - 1).ends_with('s') || at(tokens, state - 1) == "people" ||
                            at(tokens, state - 1) == "children";
    tokens[i].lower = i == 0 ? "because" : "while";
    tokens.insert(tokens.begin() + static_cast<Place>(state),
                  {tokens[state].place, areSeveral ? "are" : "is"});
    if (i > 0 && at(tokens, i - 1) == ",") // ", while" would tell of a contrast
        leaveOut(tokens, i - 1, 1);
}

// "I'd completely forgotten": I had, although "I'd" is mostly "I would"
void findPerfect(Tokens& tokens, std::size_t i)
{
    std::size_t done = i + 1;
    while (isAside(at(tokens, done)) || (at(tokens, done).ends_with("ly") && at(tokens, done).size() > 4))
        ++done;
    const std::string& word = at(tokens, done);
    const bool isDone =
        isOpen(word) && std::ranges::any_of(readingsOf(word), [&](const EnglishReading& reading) {
            return reading.wordClass == WordClass::Verb && reading.lemma != word &&
                   reading.form == EnglishForm::Participle;
        });
    if (at(tokens, i) == "would" && done > i + 1 && isDone && !isOneOf(word, {"found", "wound", "ground"}))
        tokens[i].lower = "had";
}

bool isSFormOfVerb(const std::string& word)
{
    return isOpen(word) && std::ranges::any_of(readingsOf(word), [](const EnglishReading& reading) {
               return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::S;
           });
}

// "You can return it, provided the box is unopened": only then. But "The firm, founded in 1990, provided the
// tools"
void findProviso(Tokens& tokens, std::size_t i)
{
    if (i < 3 || !isOneOf(at(tokens, i), {"provided", "providing"}) || at(tokens, i + 1) == "that")
        return;
    const bool isApart = at(tokens, i - 1) == ",";
    const bool isAllowed =
        std::any_of(tokens.begin(), tokens.begin() + static_cast<Place>(i) - 1, [](const Token& token) {
            return isOneOf(token.lower, {"can", "may", "will", "shall", "must", "is", "are"});
        });
    const std::string& first = at(tokens, i + 1);
    const bool isDoer = isActor(first) && !isOneOf(at(tokens, i + 2), {"with", "by", "for", "to"}) &&
                        isOpen(at(tokens, i + 2));
    const bool isNow = // "provided their manager agrees"
        isApart && isOwner(first) && isOpen(at(tokens, i + 2)) && !at(tokens, i + 2).ends_with('s') &&
        isSFormOfVerb(at(tokens, i + 3));
    if ((isApart || isAllowed) && (isDoer || isNow || subjectLength(tokens, i + 1) > 0))
        tokens.insert(tokens.begin() + static_cast<Place>(i) + 1, {tokens[i].place, "that"});
}

// "cut from five days to two": to two days
void repeatUnit(Tokens& tokens, std::size_t i)
{
    const auto isNumber = [&](std::size_t at) { return spelledNumber(translation::at(tokens, at)) > 0; };
    if (at(tokens, i) == "from" && isNumber(i + 1) && isOpen(at(tokens, i + 2)) &&
        at(tokens, i + 2).ends_with('s') && at(tokens, i + 3) == "to" && isNumber(i + 4) &&
        endsPart(tokens, i + 5))
        tokens.insert(tokens.begin() + static_cast<Place>(i) + 5, {tokens[i + 4].place, at(tokens, i + 2)});
}

// "Detectives believe the burglars entered through a window": that they did, and no burglars who were let in
void findBelief(Tokens& tokens, std::size_t i)
{
    if (i == 0 || !tokens[i - 1].isWord ||
        !isOneOf(at(tokens, i),
                 {"believe", "believes", "believed", "think",  "thinks",  "thought", "fear",
                  "fears",   "feared",   "claim",    "claims", "claimed", "hope",    "hopes",
                  "suspect", "suspects", "doubt",    "say",    "says",    "insists", "insisted"}) ||
        isOwner(at(tokens, i - 1)) || !isOwner(at(tokens, i + 1)) ||
        isOneOf(at(tokens, i + 1), {"that", "this"}) || !subjectLength(tokens, i + 1))
        return;
    tokens.insert(tokens.begin() + static_cast<Place>(i) + 1, {tokens[i + 1].place, "that"});
}

// "She wrote it the night her father left": on the night when he did. But "remember the day we met"
void findMoment(Tokens& tokens, std::size_t i)
{
    const std::string& before = i > 0 ? at(tokens, i - 1) : at(tokens, tokens.size());
    const bool isFree =
        isOpen(before) || isOneOf(before, {"it", "him", "her", "them", "there", "here", "this"});
    if (i < 2 || !isFree || at(tokens, i) != "the" ||
        !isOneOf(at(tokens, i + 1), {"night", "day", "morning", "evening", "afternoon", "week", "year",
                                     "summer", "winter", "month"}) ||
        !subjectLength(tokens, i + 2) ||
        isOneOf(before, {"remember", "remembers", "remembered", "forget",  "forgot", "recall",
                         "regret",   "regretted", "celebrate",  "mark",    "curse",  "love",
                         "loved",    "describe",  "described",  "imagine", "until",  "miss",
                         "like",     "all",       "hated",      "dread",   "count",  "about"}))
        return;
    tokens.insert(tokens.begin() + static_cast<Place>(i) + 2, {tokens[i + 2].place, "when"});
    tokens.insert(tokens.begin() + static_cast<Place>(i), {tokens[i].place, "on"});
}

} // namespace

void supplyJoints(Tokens& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i) {
        tellClauseApart(tokens, i);
        findWhatSomebodyDoes(tokens, i);
        joinSaid(tokens, i);
        findAim(tokens, i);
        findMeanwhile(tokens, i);
        findPerfect(tokens, i);
        findProviso(tokens, i);
        repeatUnit(tokens, i);
        findMoment(tokens, i);
        findBelief(tokens, i);
    }
}

} // namespace translation
