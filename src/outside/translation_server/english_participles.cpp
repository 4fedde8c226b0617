#include "outside/translation_server/english_participles.h"

#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <utility>

namespace translation {

bool isPastForm(const EnglishWord& word)
{
    return word.tag == Tag::Verb && word.form == EnglishForm::Past;
}

bool canBeParticiple(const EnglishWord& word)
{
    const std::string surface = asciiLower(word.surface.substr(0, word.surface.find(u' ')));
    const std::string verb = word.lemma.substr(0, word.lemma.find(' '));
    return std::ranges::any_of(readingsOf(surface), [&](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Participle &&
               (reading.lemma == verb || surface != verb); // "need" is no form of another verb
    });
}

bool happensByItself(const EnglishWord& verb)
{
    return isOf(verb, "WithoutObject") && !isOneOf(verb.lemma, {"agree", "stop", "work", "turn"});
}

namespace {

using Words = std::vector<EnglishWord>;

// Whether a noun before this place has a participle behind it: "workers employed by the agency"
bool hasDoneBefore(const Words& words, std::size_t i)
{
    while (i-- > 1 && words[i].tag != Tag::Punctuation && words[i].tag != Tag::Subordinator)
        if (words[i].tag == Tag::Participle && words[i - 1].tag == Tag::Noun)
            return true;
    return false;
}

bool takesReport(const EnglishWord& verb)
{
    return isOneOf(verb.lemma,
                   {"say",    "think",   "know",    "believe", "hope",   "feel",   "find",    "hear",
                    "learn",  "tell",    "mean",    "suggest", "claim",  "guess",  "wish",    "make sure",
                    "notice", "realize", "realise", "decide",  "assume", "ensure", "explain", "understand"});
}

// Whether a clause can follow without "that": "said the parcel arrived", "are sure the client agreed"
bool takesClause(const Words& words, std::size_t verb)
{
    const bool isSure = words[verb].tag == Tag::Be && verb + 1 < words.size() &&
                        isOneOf(words[verb + 1].lemma, {"sure", "certain", "glad", "happy", "sorry", "afraid",
                                                        "aware", "confident", "sad"});
    return isSure || takesReport(words[verb]);
}

// Where the noun phrase before this word begins.
std::size_t nounBefore(const Words& words, std::size_t i)
{
    while (i > 0 && words[i - 1].tag == Tag::Adverb)
        --i;
    if (i > 0 && words[i - 1].tag == Tag::Pronoun)
        return i - 1;
    while (i > 0 && (words[i - 1].tag == Tag::Noun || words[i - 1].tag == Tag::Adjective ||
                     words[i - 1].tag == Tag::Number || words[i - 1].tag == Tag::Possessive))
        --i;
    return i > 0 && words[i - 1].tag == Tag::Determiner ? i - 1 : i;
}

// "the price the parties agreed", "the chair you ordered": its subject stands right behind another noun.
bool isInContactClause(const Words& words, std::size_t verb)
{
    const std::size_t subject = nounBefore(words, verb);
    return subject > 0 && subject < verb && words[subject - 1].tag == Tag::Noun &&
           (words[subject].tag == Tag::Determiner || words[subject].tag == Tag::Pronoun);
}

// "Items found to be faulty will be replaced", "Workers employed by the agency and paid by the hour are":
// whether the clause has a verb of its own behind this one.
bool hasVerbBehind(const Words& words, std::size_t i)
{
    for (++i; i < words.size(); ++i) {
        const EnglishWord& word = words[i];
        if (word.tag == Tag::Punctuation || word.tag == Tag::Subordinator || word.tag == Tag::Relative ||
            word.tag == Tag::Question)
            return false;
        if (word.tag == Tag::Coordinator && i + 1 < words.size() &&
            (isPastForm(words[i + 1]) || words[i + 1].tag == Tag::Participle))
            ++i;                               // what was done as well
        else if (word.tag == Tag::Coordinator) // "Her mood changed and she was …"
            return false;
        else if (isFinite(word) && words[i - 1].tag != Tag::To && !isInContactClause(words, i))
            return true;
    }
    return false;
}

// "last year", "yesterday"
bool tellsWhen(const EnglishWord& word)
{
    return word.lemma.starts_with("last ") ||
           isOneOf(word.lemma, {"yesterday", "today", "this year", "this month", "this week"});
}

// "the methods used", "those collected upstream": something was done to what stands before, and nothing
// follows that it could have done it to.
bool tellsOfThing(const Words& words, std::size_t i)
{
    const EnglishWord &thing = words[i - 1], &next = words[i + 1];
    const bool isThing =
        thing.tag == Tag::Noun || isOneOf(thing.lemma, {"those", "anything", "everything", "something"});
    const bool isWhen = tellsWhen(next);
    const bool hasObject =
        !isWhen && (next.tag == Tag::Determiner || next.tag == Tag::Noun || next.tag == Tag::Pronoun ||
                    next.tag == Tag::Number || next.tag == Tag::Adjective);
    return isThing && !hasObject && isPastForm(words[i]) && canBeParticiple(words[i]) &&
           !happensByItself(words[i]) && !isInContactClause(words, i);
}

// The clause has its verb already, and no second one without an "and": "shows the price agreed in March". Or
// its verb is still to come: "Items found to be faulty will be replaced".
void findDoneThings(Words& words)
{
    std::size_t verb = 0; // behind that of the clause; 0: not yet
    bool hasJoint = false, isInside = false;
    if (!words.empty() && words[0].tag == Tag::Verb && words[0].form == EnglishForm::Base)
        verb = 1; // "Measure it with the cup supplied and level it off"
    for (std::size_t i = 1; i + 1 < words.size(); ++i) {
        const EnglishWord &word = words[i], &next = words[i + 1];
        if (word.tag == Tag::Relative)
            isInside = !verb; // "The files that the user saved appeared": the next verb is not the clause's
        if (word.tag == Tag::Relative || word.tag == Tag::Subordinator || word.tag == Tag::Question ||
            (word.tag == Tag::Punctuation && word.lemma != ",")) {
            verb = 0;
            hasJoint = false;
            continue;
        }
        hasJoint = hasJoint || word.lemma == "," || word.tag == Tag::Coordinator;
        const bool isJoined = // "employed by the agency and paid by the hour"
            !verb && !isInside && words[i - 1].tag == Tag::Coordinator && isPastForm(word) &&
            canBeParticiple(word) && hasDoneBefore(words, i - 1) && hasVerbBehind(words, i);
        const bool isOfSubject = !verb && !isInside && tellsOfThing(words, i) &&
                                 (next.tag == Tag::To || tellsWhen(next) || !takesReport(word)) &&
                                 hasVerbBehind(words, i);
        const bool isSecond = verb && tellsOfThing(words, i) &&
                              !(hasJoint && words[verb - 1].form == EnglishForm::Past) &&
                              (next.lemma == "by" || !takesClause(words, verb - 1));
        if (isJoined || isOfSubject || isSecond) {
            becomesParticiple(words[i]);
            continue;
        }
        if (!isFinite(word) || word.tag == Tag::Modal || word.tag == Tag::Do)
            continue;
        if (!std::exchange(isInside, false) && !(!verb && isInContactClause(words, i)))
            verb = i + 1;
        hasJoint = false;
    }
}

// "The meeting opened at nine, was interrupted for lunch and ended at four": the comma goes on with what it
// did.
void findPastsInRows(Words& words)
{
    const auto isSubject = [](const EnglishWord& word) {
        return word.tag == Tag::Determiner || word.tag == Tag::Adjective || word.tag == Tag::Noun;
    };
    const std::size_t verb =
        static_cast<std::size_t>(std::ranges::find_if_not(words, isSubject) - words.begin());
    if (verb == 0 || verb >= words.size() ||
        !(words[verb].tag == Tag::Participle || isPastForm(words[verb])) ||
        words[verb].surface.ends_with(u"ing"))
        return;
    std::size_t next = verb + 1;
    while (next < words.size() && words[next].lemma != "," && !isFinite(words[next]))
        ++next;
    if (next + 1 >= words.size() || words[next].lemma != "," || words[next + 1].form != EnglishForm::Past ||
        !isFinite(words[next + 1]))
        return;
    words[verb].tag = Tag::Verb;
    words[verb].form = EnglishForm::Past;
    for (std::size_t i = next + 2; i < words.size(); ++i)
        if (words[i - 1].tag == Tag::Coordinator && words[i].tag == Tag::Participle &&
            isOneOf(words[i].lemma, {"end", "begin", "start", "finish", "continue", "close"})) {
            words[i].tag = Tag::Verb;
            words[i].form = EnglishForm::Past;
        }
}

// "Items left here after closing time will be removed": what was left, and no closing time that will be
// removed.
void findDeadlines(Words& words)
{
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (!isPastForm(words[i]) || !canBeParticiple(words[i]) ||
            (words[i - 1].tag != Tag::Noun && words[i - 1].tag != Tag::Pronoun))
            continue;
        std::size_t joint = i + 1;
        while (joint < words.size() && words[joint].tag != Tag::Subordinator &&
               words[joint].tag != Tag::Punctuation && !isFinite(words[joint]) &&
               words[joint].tag != Tag::Coordinator)
            ++joint;
        std::size_t next = joint + 1;
        while (next < words.size() && (words[next].tag == Tag::Noun || words[next].tag == Tag::Determiner))
            ++next;
        const bool isLater = joint < words.size() && next < words.size() && next > joint + 1 &&
                             words[next].tag == Tag::Modal &&
                             isOneOf(words[joint].lemma, {"after", "before", "until", "since"});
        if (!isLater)
            continue;
        words[joint].tag = Tag::Preposition;
        becomesParticiple(words[i]);
    }
}

// "The students interviewed said that": what they did, no quality
void findSaying(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 1; i + 1 < words.size(); ++i)
        if (words[i].surface == u"said" && words[i].tag == Tag::Adjective && words[i + 1].lemma == "that")
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

// "Those who replied said they were satisfied": nobody was said
void findVerbsBehindRelatives(Words& words, const Lexicon& lexicon)
{
    for (std::size_t i = 3; i + 1 < words.size(); ++i)
        if (words[i].tag == Tag::Participle && words[i - 1].tag == Tag::Verb &&
            words[i - 1].form == EnglishForm::Past && words[i - 2].tag == Tag::Relative &&
            isPastForm(words[i]) &&
            (words[i + 1].tag == Tag::Pronoun || words[i + 1].tag == Tag::Determiner ||
             words[i + 1].tag == Tag::Subordinator || words[i + 1].lemma == "that"))
            becomesFormOf(words[i], EnglishForm::Past, Tag::Verb, lexicon);
}

bool isAmount(const EnglishWord& word)
{
    return word.tag == Tag::Number ||
           isOneOf(word.lemma, {"many", "most", "some", "half", "all", "none", "both"});
}

// "of whom 40 replied": "40 of whom replied". "Of the 56 machines tested, nine failed": "nine of the 56
// machines …"
void putPartFirst(Words& words)
{
    const auto at = [&](std::size_t i) { return words.begin() + static_cast<std::ptrdiff_t>(i); };
    for (std::size_t i = 1; i + 3 < words.size(); ++i)
        if (words[i - 1].lemma == "," && words[i].lemma == "of" &&
            isOneOf(words[i + 1].lemma, {"whom", "which"}) && isAmount(words[i + 2]) &&
            isFinite(words[i + 3]))
            std::rotate(at(i), at(i + 2), at(i + 3));
    const auto comma = std::ranges::find(words, std::string(","), &EnglishWord::lemma);
    const std::size_t part = static_cast<std::size_t>(comma - words.begin()) + 1;
    const std::size_t verb =
        part + 1 < words.size() && words[part + 1].lemma == "percent" ? part + 2 : part + 1;
    if (words.size() < 6 || words[0].lemma != "of" || words[1].tag != Tag::Determiner ||
        verb >= words.size() || !isAmount(words[part]) ||
        !(isFinite(words[verb]) || words[verb].tag == Tag::Participle))
        return;
    if (words[verb].tag == Tag::Participle) { // "nine failed"
        words[verb].tag = Tag::Verb;
        words[verb].form = EnglishForm::Past;
    }
    for (std::size_t i = 2; i + 1 < part; ++i)
        if (isPastForm(words[i]) && canBeParticiple(words[i]))
            becomesParticiple(words[i]); // "tested"
    leaveOut(words, part - 1);
    std::rotate(words.begin(), at(part - 1), at(verb - 1));
}

// ", most of them in small towns": most of which are there; ", each weighing 12 kg": each of which weighs
// that
void completeParts(Words& words, const Lexicon& lexicon)
{
    const auto at = [&](std::size_t i) { return words.begin() + static_cast<std::ptrdiff_t>(i); };
    for (std::size_t i = 1; i + 3 < words.size(); ++i) {
        if (words[i - 1].lemma != "," || words[i - 1].tag != Tag::Punctuation)
            continue;
        EnglishWord which = words[i];
        which.tag = Tag::Relative;
        which.lemma = "which";
        EnglishWord of = which;
        of.tag = Tag::Preposition;
        of.lemma = "of";
        const bool arePlaced = isAmount(words[i]) && words[i + 1].lemma == "of" &&
                               words[i + 2].lemma == "them" && words[i + 3].tag == Tag::Preposition;
        const bool doesEach = words[i].lemma == "each" && words[i + 1].surface.ends_with(u"ing");
        if (arePlaced) {
            which.place = words[i + 2].place;
            words[i + 2] = which;
            EnglishWord are = which;
            are.tag = Tag::Be;
            are.lemma = "be";
            are.surface = u"are";
            words.insert(at(i + 3), are);
        } else if (doesEach && becomesFormOf(words[i + 1], EnglishForm::Ing, Tag::Verb, lexicon)) {
            words[i + 1].form = EnglishForm::S;
            words.insert(at(i + 1), {of, which});
        }
    }
}

} // namespace

void reviewParticiples(Words& words, const Lexicon& lexicon)
{
    findSaying(words, lexicon);
    completeParts(words, lexicon);
    findDeadlines(words);
    putPartFirst(words);
    findPastsInRows(words);
    findDoneThings(words);
    findVerbsBehindRelatives(words, lexicon);
}

} // namespace translation
