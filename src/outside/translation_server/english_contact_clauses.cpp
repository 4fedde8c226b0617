#include "outside/translation_server/english_contact_clauses.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_slots.h"

#include <algorithm>

namespace translation {

namespace {

// What the word is by itself
Tag usually(const Slots& slots, std::size_t i)
{
    return i < slots.size() ? usual(slots[i]).tag : Tag::Punctuation;
}

bool isMark(const Slots& slots, std::size_t i)
{
    return i >= slots.size() || slots[i].candidates.front().tag == Tag::Punctuation;
}

// "bought", "is", "will": not a mere participle or infinitive
bool canBeFinite(const Slots& slots, std::size_t i)
{
    return i < slots.size() && std::ranges::any_of(slots[i].candidates, [](const Candidate& word) {
               return isFinite(word) && word.cost < 3;
           });
}

bool isName(const Slots& slots, std::size_t i, const Text& text)
{
    if (i >= slots.size() || i == 0)
        return false;
    if (canBe(slots, i, Tag::Adjective) && canBe(slots, i + 1, Tag::Noun) && !canBeFinite(slots, i + 1))
        return false; // "the old Greek man told me"
    const char16_t first = text[static_cast<std::size_t>(slots[i].place.start)];
    return first >= u'A' && first <= u'Z' && lemma(slots, i) != "i" && canBe(slots, i, Tag::Noun);
}

// "a song everyone knows", "decisions people make"
bool isEverybody(const Slots& slots, std::size_t i)
{
    return isOneOf(lemma(slots, i), {"everyone", "everybody", "nobody",  "no one",   "someone", "somebody",
                                     "people",   "anyone",    "anybody", "others",   "person",  "child",
                                     "children", "kid",       "parent",  "woman",    "man",     "girl",
                                     "boy",      "student",   "teacher", "customer", "doctor",  "friend"}) &&
           !canBe(slots, i, Tag::Verb) &&
           (!canBe(slots, i, Tag::Noun) || lemma(slots, i) == "people" ||
            std::ranges::any_of(slots[i].candidates,
                                [](const Candidate& word) { return word.form == EnglishForm::S; }));
}

bool beginsObject(const Slots& slots, std::size_t i)
{
    if (isMark(slots, i) || canBeFinite(slots, i))
        return false;
    if (ej::isTime(lemma(slots, i)) || ej::isDayWord(lemma(slots, i)) ||
        isOneOf(lemma(slots, i), {"last", "next", "every", "this", "so", "all"}))
        return false;
    const Tag tag = usually(slots, i);
    if (tag == Tag::Adjective && isMark(slots, i + 1)) // "Is the book you lent me good?"
        return false;
    if (tag == Tag::To && !canBe(slots, i + 1, Tag::Verb)) // "the letter Grandpa wrote to me"
        return false;
    return tag == Tag::Determiner || tag == Tag::Pronoun || tag == Tag::Noun || tag == Tag::Adjective ||
           tag == Tag::Number || tag == Tag::Subordinator || tag == Tag::Ing || tag == Tag::Participle ||
           tag == Tag::Question || tag == Tag::Relative || tag == Tag::To;
}

// "The invoice you sent us shows", "The noise you hear when it starts is": the second verb tells of the thing
bool resumesBehind(const Slots& slots, std::size_t verb)
{
    const bool hasReceiver = isOneOf(lemma(slots, verb + 1), {"me", "us", "him", "her", "them"});
    const auto isMainVerb = [&](std::size_t i) {
        return canBe(slots, i, Tag::Be) || canBe(slots, i, Tag::Modal) || canBe(slots, i, Tag::Have);
    };
    if (hasReceiver) // no "shows" that somebody was sent
        return canBeFinite(slots, verb + 2) &&
               (isMainVerb(verb + 2) || canBe(slots, verb + 3, Tag::Determiner) ||
                canBe(slots, verb + 3, Tag::Preposition));
    const bool isNext = // "until the number you want appears"
        verb + 1 < slots.size() && isMark(slots, verb + 2) &&
        std::ranges::any_of(slots[verb + 1].candidates, [](const Candidate& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::S && word.cost < 3;
        });
    if (isNext)
        return true;
    if (!isOneOf(lemma(slots, verb + 1), {"when", "while", "if", "before", "after", "whenever"}))
        return false;
    for (std::size_t i = verb + 3; i + 1 < slots.size() && !isMark(slots, i); ++i)
        if (canBeFinite(slots, i) && isMainVerb(i + 1) && usually(slots, i - 1) != Tag::Determiner)
            return true;
    return false;
}

// The verb of a clause without its object whose subject begins at `first`; 0 when there is none.
std::size_t verbWithGap(const Slots& slots, std::size_t first, const Text& text)
{
    std::size_t verb = first + 1;
    if (!isName(slots, first, text) && !isEverybody(slots, first) &&
        !isOneOf(lemma(slots, first), {"i", "you", "he", "she", "we", "they"})) {
        constexpr std::size_t LongestSubject = 3;
        while (verb < first + 1 + LongestSubject && canBe(slots, verb, Tag::Noun) &&
               !canBeFinite(slots, verb + 1) && !isMark(slots, verb + 1))
            ++verb;
        while (verb < first + 1 + LongestSubject && canBe(slots, verb, Tag::Adjective) &&
               canBe(slots, verb + 1, Tag::Noun))
            ++verb;
        if (!canBe(slots, verb, Tag::Noun))
            return 0;
        ++verb;
    }
    const bool isOwned = // "the talks we had on the porch"
        usually(slots, verb) == Tag::Have &&
        (isMark(slots, verb + 1) || usually(slots, verb + 1) == Tag::Preposition ||
         usually(slots, verb + 1) == Tag::Coordinator);
    if (isOwned)
        return verb;
    bool isHelped = false;
    for (;; ++verb) {
        if (isOneOf(lemma(slots, verb), {"used", "use", "have"}) && canBe(slots, verb + 1, Tag::To)) {
            ++verb; // "the boy my sister used to go out with", "the medicine your child has to take"
            continue;
        }
        const Tag tag = usually(slots, verb);
        const bool helps =
            tag == Tag::Modal || tag == Tag::Have ||
            (tag == Tag::Do && !isMark(slots, verb + 1) && !canBe(slots, verb + 1, Tag::Preposition)) ||
            tag == Tag::Not || (tag == Tag::Be && canBe(slots, verb + 1, Tag::Ing));
        if (!helps && tag != Tag::Adverb)
            break;
        isHelped = isHelped || helps;
    }
    const bool leavesPreposition = // "the house they lived in was sold"
        canBe(slots, verb + 1, Tag::Preposition) &&
        (isMark(slots, verb + 2) || canBeFinite(slots, verb + 2) ||
         usually(slots, verb + 2) == Tag::Subordinator);
    const auto isDeed = [&](const Candidate& word) {
        const bool isVerb = // "the things he does for you"
            word.tag == Tag::Verb || (word.tag == Tag::Do && !isHelped) ||
            (word.tag == Tag::Have && isHelped) ||
            (isHelped && (word.tag == Tag::Participle || word.tag == Tag::Ing));
        const bool isHelper = word.tag == Tag::Do || word.tag == Tag::Have;
        return isVerb && (!word.choices.empty() || isHelper) &&
               (leavesPreposition || isHelper || !word.choices.front().entry.grammar.ends_with(",vi") ||
                isOneOf(word.lemma,
                        {"meet", "marry", "join", "ride", "call", "visit", "contact", "live in"}));
    };
    if (verb >= slots.size() || std::ranges::none_of(slots[verb].candidates, isDeed))
        return 0;
    const bool hasReceiver =
        isOneOf(lemma(slots, verb + 1), {"me", "us", "him", "her", "them", "you"}) &&
        std::ranges::any_of(slots[verb].candidates, [](const Candidate& word) {
            return isOneOf(word.lemma, {"give", "send", "tell", "show", "lend", "bring", "buy", "make",
                                        "teach", "offer", "write", "sell", "leave"});
        });
    const std::size_t aim =
        verb +
        (hasReceiver || isOneOf(lemma(slots, verb + 1), {"me", "us", "him", "her", "them", "you"}) ? 2 : 1);
    const bool isToDo = // "the dumplings your mother taught me to make", "the coat she wants to buy"
        canBe(slots, aim, Tag::To) && canBe(slots, aim + 1, Tag::Verb) &&
        (isMark(slots, aim + 2) || usually(slots, aim + 2) == Tag::Subordinator ||
         (usually(slots, aim + 2) == Tag::Preposition && isMark(slots, aim + 3)) ||
         isOneOf(lemma(slots, aim + 2), {"for", "before", "after", "at", "on", "when"})) &&
        isOneOf(lemma(slots, verb),
                {"ask",   "tell",   "teach", "give", "want", "advise", "help",  "need", "send",  "lend",
                 "allow", "expect", "hope",  "plan", "like", "try",    "force", "buy",  "bring", "show"});
    if (isToDo)
        return verb;
    const bool isThen = // "the man people call when their pipes burst"
        isOneOf(lemma(slots, verb + 1), {"when", "if", "because", "before", "after", "while", "until"}) &&
        !isOneOf(lemma(slots, verb),
                 {"know", "ask", "say", "tell", "remember", "see", "wonder", "decide", "forget"});
    return !isThen && beginsObject(slots, verb + 1 + (hasReceiver ? 1 : 0)) && !resumesBehind(slots, verb)
               ? 0
               : verb;
}

// Where the clause around begins, and whether its verb stands before the noun or comes behind the clause.
bool hasOtherVerb(const Slots& slots, std::size_t noun, std::size_t innerVerb)
{
    std::size_t begin = noun;
    while (begin > 0 && !isMark(slots, begin - 1))
        --begin;
    const Tag first = usually(slots, begin);
    bool isFound = false;
    for (std::size_t i = innerVerb + 1; i < slots.size() && !isMark(slots, i) && !isFound; ++i) {
        if (canBe(slots, i, Tag::Coordinator) || canBe(slots, i, Tag::Subordinator))
            break;
        isFound = canBeFinite(slots, i);
    }
    if (isFound || first == Tag::Preposition || first == Tag::Subordinator)
        return isFound; // "After the meeting my boss called"
    for (std::size_t i = begin; i < noun; ++i)
        if (canBeFinite(slots, i) &&
            (i == begin || usually(slots, i - 1) != Tag::Determiner || canBe(slots, i, Tag::Be)))
            return true; // "This is the cake my sister baked"
    return false;
}

// "When I saw the coat I bought last winter, I smiled": the second of two clauses before the comma
bool isWithinCondition(const Slots& slots, std::size_t actor, std::size_t innerVerb)
{
    std::size_t begin = actor, end = innerVerb;
    while (begin > 0 && !isMark(slots, begin - 1))
        --begin;
    while (!isMark(slots, end))
        ++end;
    if (!canBe(slots, begin, Tag::Subordinator) || lemma(slots, end) != ",")
        return false;
    for (std::size_t i = begin + 2; i + 1 < actor; ++i)
        if (canBeFinite(slots, i) && usually(slots, i - 1) != Tag::Determiner)
            return true;
    return false;
}

bool isThingWithMore(const Slots& slots, std::size_t i)
{
    const std::string& noun = lemma(slots, i);
    const auto isAnyOf = [](const std::string& word) {
        return isOneOf(word, {"everything", "something", "anything", "nothing", "anyone", "anybody",
                              "someone", "somebody", "nobody"});
    };
    const bool isOneMore = // "anything else you need", "anything special you'd like"
        i > 0 && isAnyOf(lemma(slots, i - 1)) && (noun == "else" || canBe(slots, i, Tag::Adjective));
    if (isAnyOf(noun) || isOneMore) // "everything my mother said"
        return true;
    const bool isMany = std::ranges::any_of(slots[i].candidates, [](const Candidate& word) {
        return word.tag == Tag::Noun && (word.form == EnglishForm::S || word.lemma == "clothes");
    });
    if (isMany && isEverybody(slots, i + 1)) // "Decisions children make now"
        return true;
    const bool isNamed = // "the ring my husband gave me"
        canBe(slots, i, Tag::Noun) && i > 0 && canBe(slots, i - 1, Tag::Determiner);
    if ((usually(slots, i) != Tag::Noun && !isNamed) || ej::isTime(noun) ||
        isOneOf(noun, {"way", "reason", "moment", "place", "hour", "weekend"}))
        return false;
    std::size_t first = i;
    while (first > 0 && i - first < 3 &&
           (usually(slots, first - 1) == Tag::Adjective || usually(slots, first - 1) == Tag::Noun ||
            usually(slots, first - 1) == Tag::Number))
        --first;
    if (first == 0 || !canBe(slots, first - 1, Tag::Determiner) ||
        isOneOf(lemma(slots, first - 1), {"which", "what", "whose"})) // "which version you are using"
        return false;
    const bool isAsked = // "which areas of the picture the camera should watch"
        first > 3 && lemma(slots, first - 2) == "of" &&
        isOneOf(lemma(slots, first - 4), {"which", "what", "many", "much", "whose"});
    if (isAsked)
        return false;
    const bool isTold =
        first > 1 && isOneOf(lemma(slots, first - 2), {"tell", "remind", "promise", "inform", "assure",
                                                       "show", "give", "ask", "teach", "call", "make"});
    return !isTold;
}

} // namespace

// "your cakes and the walks we took": what stands before the noun joins it to another one
static bool isLastOfRow(const Slots& slots, std::size_t noun)
{
    std::size_t first = noun;
    while (first > 0 && noun - first < 4 && !canBe(slots, first, Tag::Determiner))
        --first;
    return first > 1 && first < noun && canBe(slots, first, Tag::Determiner) &&
           canBe(slots, first - 1, Tag::Coordinator) &&
           (usually(slots, first - 2) == Tag::Noun || usually(slots, first - 2) == Tag::Pronoun);
}

void markContactClauses(Slots& slots, const Text& sentence)
{
    for (std::size_t i = 1; i + 1 < slots.size(); ++i) {
        const bool isOwned = isOneOf(lemma(slots, i), {"my", "your", "his", "her", "our", "their", "the"});
        const bool isActor = isOneOf(lemma(slots, i), {"i", "you", "he", "she", "we", "they"});
        const bool isAsked = // "Is the book you lent me good?"; the grammar finds the others
            slots.back().candidates.front().lemma == "?" && isActor &&
            (canBe(slots, 0, Tag::Be) || canBe(slots, 0, Tag::Do) || canBe(slots, 0, Tag::Have) ||
             canBe(slots, 0, Tag::Modal));
        if ((!isOwned && !isActor && !isEverybody(slots, i) && !isName(slots, i, sentence)) ||
            slots[i].place.start == 0 || !isThingWithMore(slots, i - 1))
            continue;
        const std::size_t verb = verbWithGap(slots, i, sentence);
        const bool isInner = verb && isActor && isWithinCondition(slots, i, verb);
        const bool resumes = isActor && verb && resumesBehind(slots, verb);
        const bool isInRow = isActor && verb && isLastOfRow(slots, i - 1);
        if (!verb || (isActor && !isAsked && !isInner && !resumes && !isInRow) ||
            !(isInner || resumes || isInRow || hasOtherVerb(slots, i - 1, verb)))
            continue;
        if (resumes && isMark(slots, verb + 2) &&
            canBeFinite(slots, verb + 1)) // "the number you want appears"
            std::erase_if(slots[verb + 1].candidates, [](const Candidate& word) { return !isFinite(word); });
        if (resumes && canBe(slots, verb + 1, Tag::Pronoun))
            std::erase_if(slots[verb + 2].candidates, [](const Candidate& word) { return !isFinite(word); });
        const auto isNoDeed = [](const Candidate& word) { // "The car my parents drive is …"
            return word.tag == Tag::Noun || word.tag == Tag::Adjective;
        };
        if (!std::ranges::all_of(slots[verb].candidates, isNoDeed))
            std::erase_if(slots[verb].candidates, isNoDeed);
        if (canBe(slots, verb + 1, Tag::Modal)) // "Decisions children make can …"
            std::erase_if(slots[verb + 1].candidates,
                          [](const Candidate& word) { return word.tag != Tag::Modal; });
        slots.insert(slots.begin() + static_cast<std::ptrdiff_t>(i),
                     {{slots[i].place.start - 1, 1},
                      {{Tag::Relative, EnglishForm::Base, isEverybody(slots, i) ? "which" : "that", {}, 0}}});
        i = verb + 1;
    }
}

} // namespace translation
