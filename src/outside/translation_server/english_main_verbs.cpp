#include "outside/translation_server/english_main_verbs.h"

#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>

namespace translation {

namespace {

using Words = std::vector<EnglishWord>;

bool isPersonAsObject(const EnglishWord& word)
{
    return isOneOf(word.lemma, {"me", "us", "him", "her", "them"});
}

bool isPartOfNoun(const EnglishWord& word)
{
    return word.tag == Tag::Noun || word.tag == Tag::Adjective || word.tag == Tag::Determiner ||
           word.tag == Tag::Number || word.tag == Tag::Possessive;
}

bool endsSentence(const EnglishWord& word)
{
    return word.tag == Tag::Punctuation && word.lemma != ",";
}

// "broken" tells nothing that somebody did, "offered" may.
bool canBePast(const EnglishWord& word)
{
    const std::string written = asciiLower(word.surface.substr(0, word.surface.find(u' ')));
    return std::ranges::any_of(readingsOf(written), [](const EnglishReading& reading) {
        return reading.wordClass == WordClass::Verb && reading.form == EnglishForm::Past;
    });
}

// Where the subject begins that ends before `verb`; `verb` itself when the words before it are none.
std::size_t beginOfSubject(const Words& words, std::size_t verb)
{
    std::size_t first = verb;
    while (first > 0 &&
           (isPartOfNoun(words[first - 1]) || words[first - 1].lemma == "of" ||
            (words[first - 1].tag == Tag::Pronoun && first < verb && words[first].lemma == "of")))
        --first; // "one of the drivers"
    const bool isWhole = first == 0 || words[first - 1].tag == Tag::Subordinator ||
                         isOneOf(words[first - 1].lemma, {"why", "how", "where", "when"}) ||
                         (words[first - 1].tag == Tag::Punctuation && words[first - 1].lemma != ",") ||
                         (words[first - 1].lemma == "but" && first > 1 && words[first - 2].lemma == ",");
    const bool isNamed = first < verb && words[verb - 1].tag == Tag::Noun &&
                         (words[first].tag == Tag::Determiner || words[first].tag == Tag::Number ||
                          words[verb - 1].form == EnglishForm::S || words[verb - 1].lemma == "person" ||
                          isOneOf(words[first].lemma, {"one", "some", "most", "many", "all"}) ||
                          (!words[first].choices.empty() &&
                           words[first].choices.front().entry.wordClass == WordClass::ProperNoun));
    return isWhole && isNamed ? first : verb;
}

// "help me change the tire", "let Tom go": a bare verb behind somebody is no verb of a clause
bool isBareBehindDoer(const Words& words, std::size_t i)
{
    if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Base)
        return false;
    const EnglishWord& before = words[i - 1];
    return isPersonAsObject(before) || before.tag == Tag::To || before.tag == Tag::Coordinator ||
           (before.tag == Tag::Noun && before.form != EnglishForm::S && before.lemma != "people" &&
            before.lemma != "person");
}

// "than the maker claims", "before the guests came"
bool beginsInnerClause(const Words& words, std::size_t i)
{
    if (words[i].tag == Tag::Subordinator || words[i].tag == Tag::Relative || words[i].tag == Tag::Question)
        return true;
    const bool isJoint = isOneOf(words[i].lemma, {"than", "as"}) ||
                         words[i].tag == Tag::Coordinator; // "The door opened and a dog ran out"
    const bool isSaid =                                    // "said they would come"
        words[i].tag == Tag::Pronoun &&
        isOneOf(words[i].lemma, {"i", "he", "she", "we", "they", "it", "you"}) &&
        words[i - 1].tag != Tag::Subordinator && words[i - 1].tag != Tag::Relative &&
        words[i - 1].tag != Tag::Question && words[i - 1].tag != Tag::Coordinator &&
        !isOneOf(words[i - 1].lemma, {"than", "as", "before", "after", "until", "since"}) &&
        !(isOneOf(words[i].lemma, {"it", "you"}) && words[i - 1].tag == Tag::Verb && // "used to open it are"
          !ej::isAmong(ej::Words::Quoting, words[i - 1].lemma));
    if (isSaid)
        return i + 1 < words.size() && isFinite(words[i + 1]);
    std::size_t next = i + 1;
    while (next < words.size() && (isPartOfNoun(words[next]) || words[next].tag == Tag::Pronoun))
        ++next;
    return isJoint && next > i + 1 && next < words.size() && isFinite(words[next]);
}

// Whether as many verbs follow as the clauses need that begin behind this word, and not one more.
bool lacksMainVerb(const Words& words, std::size_t i)
{
    const bool isWithin = // "Why the printer stopped is a mystery": the clause and the sentence need one each
        words[0].tag == Tag::Question && words.back().lemma != "?";
    int verbs = 0, clauses = isWithin ? 1 : 0;
    bool inGroup = false;
    for (std::size_t next = i + 1; next < words.size() && !endsSentence(words[next]); ++next) {
        clauses += beginsInnerClause(words, next) ? 1 : 0;
        const bool isDeed = isFinite(words[next]) && !isBareBehindDoer(words, next);
        const bool isJoined = // "when he fell and hit his head"
            words[next - 1].tag == Tag::Coordinator;
        verbs += isDeed && !inGroup && !isJoined ? 1 : 0;
        inGroup = isDeed ? words[next].tag != Tag::Verb
                         : inGroup && (words[next].tag == Tag::Adverb || words[next].tag == Tag::Not);
    }
    return verbs <= clauses;
}

// "The battery lasted longer than …": nobody lasts a battery.
bool happens(const EnglishWord& verb)
{
    return !verb.choices.empty() && verb.choices.front().entry.grammar.ends_with(",vi");
}

// "offered to help", "called and said", "asked me": a deed, and nothing that was done
bool actsOnItsOwn(const Words& words, std::size_t i)
{
    if (i + 1 >= words.size())
        return false;
    const EnglishWord& next = words[i + 1];
    const bool isIntended =
        next.tag == Tag::To &&
        isOneOf(words[i].lemma,
                {"offer",   "agree",    "decide", "refuse", "manage", "want",   "hope",    "try",
                 "promise", "threaten", "choose", "fail",   "happen", "plan",   "attempt", "continue",
                 "start",   "begin",    "need",   "learn",  "love",   "prefer", "forget"});
    const bool isUsed = words[i].surface == u"used" && next.tag == Tag::To; // "People used to think"
    const bool leaves =                                                     // "dropped out", "moved away"
        words[i].lemma.ends_with(" out") || words[i].lemma.ends_with(" away") ||
        words[i].lemma.ends_with(" off");
    return isIntended || isUsed || leaves || isPersonAsObject(next) || happens(words[i]) ||
           (next.tag == Tag::Coordinator && i + 2 < words.size() &&
            (words[i + 2].tag == Tag::Participle ||
             (words[i + 2].tag == Tag::Verb && words[i + 2].form == EnglishForm::Past)));
}

// "The first man to swim across the channel needed almost 22 hours": the subject says what he was to do, and
// the verb comes behind that.
void findDeedBehindAim(Words& words)
{
    if (words.size() < 6 || words.back().tag != Tag::Punctuation || words[0].tag != Tag::Determiner)
        return;
    std::size_t aim = 1;
    while (aim < words.size() && isPartOfNoun(words[aim]))
        ++aim;
    std::size_t done = 0;
    for (std::size_t i = aim + 2; i < words.size() && !endsSentence(words[i]); ++i) {
        if (isFinite(words[i]) || words[i].tag == Tag::Subordinator || words[i].tag == Tag::Relative)
            return;
        if (words[i].tag == Tag::Participle && canBePast(words[i]) && words[i - 1].tag == Tag::Noun)
            done = i;
    }
    if (aim + 2 < words.size() && words[aim].tag == Tag::To && done > 0 && words[done + 1].lemma != "by") {
        becomesPast(words[done]);
    }
}

// "All bicycles left here will be removed": what was done to them, as the sentence has its verb
void findDoneToSubject(Words& words, std::size_t i)
{
    if (words[i].tag != Tag::Verb || words[i].form != EnglishForm::Past || beginOfSubject(words, i) != 0 ||
        !isOneOf(words[i].lemma,
                 {"leave", "find", "park", "hold", "store", "make", "buy", "keep", "send", "build", "bring",
                  "lose", "sell", "put", "catch", "produce", "grow", "collect"}))
        return;
    for (std::size_t next = i + 1; next < words.size(); ++next) {
        const EnglishWord& word = words[next];
        if (word.tag == Tag::Punctuation || word.tag == Tag::Coordinator || beginsInnerClause(words, next) ||
            (next == i + 1 && (word.tag == Tag::Determiner || word.tag == Tag::Pronoun)))
            return;
        const bool isOther = // "Tickets bought before June remain valid"
            word.tag == Tag::Verb && words[next - 1].tag != Tag::Determiner &&
            words[next - 1].tag != Tag::To &&
            (word.form == EnglishForm::Base) == (words[i - 1].form == EnglishForm::S);
        if (isFinite(word) && (word.tag != Tag::Verb || isOther))
            return becomesParticiple(words[i]);
    }
}

// "was built by a count, burned down in 1705": that happened, and nobody did it
void findEventInRow(Words& words, std::size_t i)
{
    if (words[i].tag == Tag::Participle && i > 3 && words[i - 1].lemma == "," && happens(words[i]) &&
        canBePast(words[i]) &&
        std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(i),
            [](const EnglishWord& word) { return word.tag == Tag::Be && word.form == EnglishForm::Past; })) {
        becomesPast(words[i]);
    }
}

void findDeedOfSubject(Words& words, std::size_t i)
{
    if (words[i].tag != Tag::Participle || i == 0 || beginOfSubject(words, i) == i || !canBePast(words[i]) ||
        !lacksMainVerb(words, i))
        return;
    const bool hasInner = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, words.end(),
                                      [](const EnglishWord& word) { return isFinite(word); });
    if (!(hasInner || actsOnItsOwn(words, i)) || words.back().tag != Tag::Punctuation)
        return;
    becomesPast(words[i]);
    for (std::size_t joint = i + 1; joint + 1 < words.size() && !isFinite(words[joint]); ++joint)
        if (words[joint].tag == Tag::Coordinator && words[joint + 1].tag == Tag::Participle &&
            canBePast(words[joint + 1])) { // "called and said"
            becomesPast(words[joint + 1]);
        }
}

// "The player whose name nobody could pronounce scored twice": the clause about him has its own verb
void findDeedBehindRelative(Words& words, std::size_t i)
{
    if (i < 4 || words[i].tag != Tag::Participle || words[0].tag != Tag::Determiner || !canBePast(words[i]) ||
        words[i - 1].tag == Tag::Be || words[i - 1].tag == Tag::Have || words[i - 1].tag == Tag::Determiner ||
        words.back().lemma == "?")
        return;
    std::size_t relative = 1;
    while (relative < i && isPartOfNoun(words[relative]) && words[relative].lemma != "whose")
        ++relative;
    if (relative == i || (words[relative].tag != Tag::Relative && words[relative].lemma != "whose"))
        return;
    int groups = 0;
    for (std::size_t verb = relative + 1; verb < i; ++verb) {
        if (words[verb].tag == Tag::Be || words[verb].tag == Tag::Punctuation ||
            words[verb].tag == Tag::Coordinator)
            return; // "who was shot and killed"
        groups +=
            isFinite(words[verb]) && words[verb - 1].tag != Tag::Modal && words[verb - 1].tag != Tag::Have
                ? 1
                : 0;
    }
    const bool isLast =
        std::none_of(words.begin() + static_cast<std::ptrdiff_t>(i) + 1, words.end(), isFinite);
    if (groups == 1 && isLast && words[i - 1].tag != Tag::Noun) {
        becomesPast(words[i]);
    }
}

// "The year the war ended was 1945": what happened then
void findDeedOfDay(Words& words, std::size_t i)
{
    if (i < 4 || i + 1 >= words.size() || words[i].tag != Tag::Participle || words[i + 1].tag != Tag::Be ||
        words[i - 1].tag != Tag::Noun || words[0].tag != Tag::Determiner ||
        !isOneOf(words[1].lemma,
                 {"day", "year", "month", "week", "night", "moment", "time", "summer", "winter", "way"}))
        return;
    std::size_t subject = i - 1;
    while (subject > 2 && isPartOfNoun(words[subject]) && words[subject].tag != Tag::Determiner)
        --subject;
    if (words[subject].tag == Tag::Determiner && subject == 2 && canBePast(words[i])) {
        becomesPast(words[i]);
    }
}

// "I saw the light blink", "heard the door close": what it did, and no kind of blinking
void findSensedDeed(Words& words, std::size_t i, const Lexicon& lexicon)
{
    if (i < 3 || (words[i].tag != Tag::Noun && words[i].tag != Tag::Adjective) ||
        words[i].form != EnglishForm::Base || words[i - 1].tag != Tag::Noun ||
        !isOneOf(words[i].lemma,
                 {"blink",  "close", "open",  "ring",    "move",   "stop",   "start",  "turn", "shake",
                  "fall",   "crash", "land",  "pass",    "flash",  "drop",   "break",  "rise", "dance",
                  "sleep",  "cry",   "laugh", "smile",   "bark",   "scream", "jump",   "run",  "walk",
                  "play",   "burst", "slip",  "crack",   "rattle", "leave",  "arrive", "come", "go",
                  "change", "click", "beep",  "flicker", "sink",   "swim",   "fight",  "work"}))
        return;
    const bool endsPhrase = i + 1 == words.size() || words[i + 1].tag == Tag::Punctuation ||
                            words[i + 1].tag == Tag::Adverb || words[i + 1].tag == Tag::Preposition ||
                            words[i + 1].tag == Tag::Coordinator;
    std::size_t verb = i - 1;
    while (verb > 0 && isPartOfNoun(words[verb]))
        --verb;
    if (endsPhrase && words[verb + 1].tag == Tag::Determiner && words[verb].tag == Tag::Verb &&
        isOneOf(words[verb].lemma, {"see", "hear", "watch", "feel", "notice"}))
        becomesVerb(words[i], lexicon);
}

} // namespace

void findMainVerbs(Words& words, const Lexicon& lexicon)
{
    findDeedBehindAim(words);
    for (std::size_t i = 1; i < words.size(); ++i) {
        findDoneToSubject(words, i);
        findEventInRow(words, i);
        findDeedOfSubject(words, i);
        findDeedBehindRelative(words, i);
        findDeedOfDay(words, i);
        findSensedDeed(words, i, lexicon);
    }
}

} // namespace translation
