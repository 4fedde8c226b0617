// Verbs that "and", "or" and "but" join: "must be washed and dried", "opens the file and saves it".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_orders.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_changes.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

static bool isState(const EnglishWord& word)
{
    return word.tag == Tag::Adjective || word.tag == Tag::Participle;
}

// "sign", "be", "have" behind "must"
static bool isBareVerb(const EnglishWord& word)
{
    return (word.tag == Tag::Verb || word.tag == Tag::Have || word.tag == Tag::Do ||
            (word.tag == Tag::Be && word.surface == u"be")) &&
           word.form == EnglishForm::Base;
}

static bool areAlike(const EnglishWord& word, const EnglishWord& other)
{
    return word.tag == other.tag || (isState(word) && isState(other)) ||
           (isBareVerb(word) && isBareVerb(other));
}

// What is to be done instead of something that is forbidden: "Do not induce vomiting and show the label to a
// doctor".
static bool isRemedy(const EnglishWord& verb)
{
    const EnglishWord* place = &verb + 1; // "do not touch any switches and leave the house"
    if (verb.lemma == "leave" && place->tag == Tag::Determiner)
        return isOf(place[1], "Building") || isOf(place[1], "Room") ||
               isOneOf(place[1].lemma, {"house", "building", "room", "area", "site", "place", "premises"});
    return isOneOf(verb.lemma, {"call",   "contact", "consult",    "ask",      "inform",     "notify",
                                "tell",   "stay",    "remain",     "keep",     "seek",       "show",
                                "wash",   "rinse",   "wait",       "let",      "allow",      "make sure",
                                "ensure", "check",   "switch off", "turn off", "unplug",     "disconnect",
                                "wear",   "return",  "report",     "follow",   "dispose of", "take care",
                                "see",    "avoid",   "ventilate",  "evacuate", "refer to",   "protect"});
}

// The "and" that ends the row of verbs after this comma; null when none does.
const EnglishWord* Grammar::jointOfRow(std::size_t comma) const
{
    for (std::size_t i = comma + 1; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Subordinator || word->tag == Tag::Relative || word->lemma == ";")
            return nullptr;
        if (word->tag != Tag::Coordinator)
            continue;
        std::size_t next = i + 1;
        while (is(Tag::Adverb, next))
            ++next;
        std::size_t first = comma + 1; // "too large, too heavy or badly packed"
        while (is(Tag::Adverb, first) || is(Tag::Not, first))
            ++first;
        while (is(Tag::Not, next) || is(Tag::Adverb, next))
            ++next;
        const bool hasOwnVerb = // "is lost, stolen or no longer works"
            peek(next) && first + 1 == i && isState(words[at + first]) && isFinite(words[at + next]) &&
            words[at + next].form == EnglishForm::S;
        if (peek(next) && first < i && (hasOwnVerb || areAlike(words[at + next], words[at + first])))
            return word;
    }
    return nullptr;
}

// Whether the clause around this verb could go on with a bare verb too: "Let it cool, remove the lid and …",
// but not "explained how to lift it, use the trolley and …".
static bool mayOrderBefore(const std::vector<EnglishWord>& words, const EnglishWord& verb)
{
    for (const EnglishWord* word = words.data(); word != &verb; ++word) {
        const bool isFirst = word == words.data() || (word - 1)->tag == Tag::Punctuation ||
                             (word - 1)->tag == Tag::Coordinator || (word - 1)->tag == Tag::Adverb;
        if (word->tag == Tag::Modal || word->tag == Tag::Do || (isFirst && isBareVerb(*word)))
            return true;
    }
    return false;
}

// Whether this comma parts two words of a row that an "and" ends: "if it stalls, overheats or stops", "by
// removing the lid, rinsing it and drying it". Then it ends no clause.
bool Grammar::isInRow(const Clause& read) const
{
    if (!is(Tag::Punctuation) || !isWord(","))
        return false;
    const auto goesOn = [&](std::size_t next) {
        while (is(Tag::Adverb, next) || is(Tag::Not, next))
            ++next;
        if (!peek(next))
            return false;
        const EnglishWord& word = words[at + next];
        if (read.gerund)
            return word.tag == Tag::Ing;
        if (read.group.passive || read.group.copula)
            return (isState(word) && !isModifier(next)) || (isFinite(word) && word.form == EnglishForm::S);
        if (read.group.perfect)
            return word.tag == Tag::Participle && !isModifier(next);
        const EnglishWord* verb = read.group.verb;
        const bool hasOwnEnding = word.tag == Tag::Verb && word.form == EnglishForm::S;
        if (hasOwnEnding && read.subject &&
            read.group.negative) // "does not light up, flickers or changes colour"
            return true;
        if (verb && verb->form == EnglishForm::Base)
            return !commaEnds && isBareVerb(word) && !mayOrderBefore(words, *verb);
        return verb && verb->form == EnglishForm::S && word.tag == Tag::Verb && word.form == EnglishForm::S;
    };
    if (is(Tag::Coordinator, 1))
        return goesOn(2);
    const EnglishWord* joint = jointOfRow(0);
    return joint && goesOn(1) && goesOn(static_cast<std::size_t>(joint - words.data()) - at + 1);
}

// The "and" or "or" of a row of clauses that goes on here: "if the mast is bent, the chains are loose or the
// tyres are worn". Null when it does not. `isFirst`: the clause on which they all depend is still to come,
// behind a comma.
const EnglishWord* Grammar::jointOfClauses(bool isFirst) const
{
    const auto isClause = [this](std::size_t i) { return beginsNoun(i) && endsAsSubject(i); };
    if (is(Tag::Coordinator)) // "If it lights up but the motor does not start, …"
        return (!isWord("but") ||
                (isFirst && std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                        [](const EnglishWord& word) { return word.lemma == ","; }))) &&
                       isClause(1)
                   ? peek()
                   : nullptr;
    if (!is(Tag::Punctuation) || !isWord(",") || isWord("but", 1))
        return nullptr;
    bool hadVerb = is(Tag::Coordinator, 1);
    if (!isClause(hadVerb ? 2 : 1))
        return nullptr;
    const EnglishWord* joint = nullptr;
    for (std::size_t i = 1; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Subordinator || word->tag == Tag::Relative ||
            (word->tag == Tag::Punctuation && word->lemma != ","))
            break;
        if (joint && word->lemma == "," && !is(Tag::Coordinator, i + 1))
            return joint;
        if (!joint && hadVerb && word->tag == Tag::Coordinator && isClause(i + 1))
            joint = word;
        hadVerb = hadVerb || isFinite(*word);
    }
    return isFirst ? nullptr : joint;
}

// Whether the condition that is read stands behind the clause on which it depends.
bool Grammar::isBehindMain() const
{
    std::size_t joint = at;
    while (joint > 0 && words[joint].tag != Tag::Subordinator)
        --joint;
    return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(joint), isFinite);
}

// Whether the verb at `next` can go on with this clause's subject, and with which of its helping verbs.
bool Grammar::share(Joint& joint, const Clause& read, std::size_t next) const
{
    const EnglishWord& word = words[at + next];
    const VerbGroup& group = read.group;
    const bool isReduced =
        !read.subject && !read.lacksSubject && group.copula && !group.verb && !condition.empty();
    if (isReduced && isFinite(word)) // "repairs it if possible and saves a report"
        return false;
    const bool isOrder = // "Mum says hello, and call me": she says, but nobody calls
        group.verb && group.verb->form == EnglishForm::S && group.modal.empty() && depth == 1 &&
        isWord(",") && word.tag == Tag::Verb && word.form == EnglishForm::Base &&
        inflect(word.lemma, WordClass::Verb, EnglishForm::Past) != asciiLower(word.surface);
    if (isOrder)
        return false;
    const bool isOfOuter = // "the samples you sent and are pleased to offer": nobody is pleased the samples
        read.hasGap && read.subject && word.tag == Tag::Be && is(Tag::Adjective, next + 1) &&
        is(Tag::To, next + 2);
    if (isOfOuter)
        return false;
    const bool isHelper =
        word.tag == Tag::Do || word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Modal;
    if (isHelper && (words.back().lemma == "?" || joint.word->lemma == "nor") && beginsNoun(next + 1))
        return false; // "and did they eat?"
    const auto keepHelpers = [&](bool asCopula) {
        joint.shared = group;
        joint.shared.verb = nullptr;
        joint.shared.copula = asCopula;
        joint.sharesHelpers = true;
        return true;
    };
    switch (word.tag) {
    case Tag::Participle:
        if (group.copula && !group.verb && !read.exists && group.begun && !isModifier(next)) {
            keepHelpers(false); // "is loose or frayed"
            return joint.shared.passive = true;
        }
        return (group.passive || group.perfect) && keepHelpers(false);
    case Tag::Ing:
        if (group.copula && !group.verb && !read.exists && group.begun && !isModifier(next)) {
            keepHelpers(false); // "is dim or flickering"
            return joint.shared.progressive = true;
        }
        return group.progressive ? keepHelpers(false) : read.gerund;
    case Tag::Adjective:
        if (group.progressive && !group.passive && !isModifier(next) && atClauseEnd(next + 1)) {
            joint.shared.copula = joint.shared.begun = true; // "whether he's joking or serious"
            joint.sharesHelpers = true;
            return true;
        }
        if (group.passive && !isModifier(next)) { // "must be washed and dry"
            keepHelpers(true);
            joint.shared.passive = false;
            return true;
        }
        return group.copula && !read.exists && read.complement.empty() && !isModifier(next) &&
               keepHelpers(true);
    case Tag::Verb:
    case Tag::Have:
    case Tag::Do:
    case Tag::Be:
        break;
    case Tag::Modal: // "is due when the contract is signed and will be returned": the time is told, the deed
                     // is to come
        return (read.subject || !condition.empty()) &&
               !(isOneOf(word.lemma, {"will", "shall"}) && group.modal.empty() &&
                 isOneOf(condition,
                         {"when", "if", "until", "before", "after", "once", "unless", "as soon as"}) &&
                 isBehindMain());
    default:
        return false;
    }
    if (word.form == EnglishForm::Past && group.passive && !read.past)
        return false;
    const bool isDeedOnly = // "ordered without looking at the price and got a surprise": no got surprise
        read.gerund && !read.subject && group.verb && group.verb->form == EnglishForm::Ing &&
        !group.progressive;
    if (isDeedOnly && word.form != EnglishForm::Base)
        return false;
    const bool isOfMany = // "managers who lead a team or are about to"
        read.lacksSubject && group.verb && group.verb->form == EnglishForm::Base && group.modal.empty() &&
        (word.surface == u"are" || word.surface == u"have" || word.surface == u"do");
    const bool isOwnVerb = // "are not caused by the printer and need to be fixed"
        word.tag == Tag::Verb && word.form == EnglishForm::Base && group.modal.empty() && group.negative &&
        (group.passive || group.copula || group.progressive || group.perfect);
    if (isOfMany || isOwnVerb ||
        (word.tag == Tag::Have && group.modal.empty() &&
         (is(Tag::Participle, next + 1) || is(Tag::To, next + 1))))
        return true; // "no longer need it or have lost it", "do not work and have to be exchanged"
    if (word.form != EnglishForm::Base || (word.tag == Tag::Be && word.surface != u"be"))
        return read.subject || !group.verb || group.verb->form != EnglishForm::Base;
    if (word.tag == Tag::Do && is(Tag::Not, next + 1)) // "must be read and do not change": it has its own
        return true;
    const bool isHelped =
        group.begun && (!group.verb || group.verb != &words[0]) && (!group.modal.empty() || group.negative);
    std::size_t done = next + 1; // "I'd like to buy this and have it wrapped": both are wished
    while (word.tag == Tag::Have && (is(Tag::Determiner, done) || is(Tag::Noun, done) ||
                                     is(Tag::Pronoun, done) || is(Tag::Adjective, done)))
        ++done;
    const bool isArranged = word.tag == Tag::Have && done > next + 1 && is(Tag::Participle, done);
    const bool isNeed = !isArranged && // "when you want to leave or need help": nobody wants to need it
                        isOneOf(word.lemma, {"need", "have", "feel", "notice", "know", "require"}) &&
                        isOneOf(group.modal, {"want to", "would like to", "wish to"});
    if (isNeed)
        return true;
    if (!isHelped) // "that they have read it and understand it"
        return (group.verb && group.verb->form == EnglishForm::Base) ||
               (group.perfect && read.subject && isOneOf(read.subject->head, {"they", "we", "you", "i"}));
    VerbGroup helpers;
    helpers.modal = group.modal;
    helpers.said = group.said;
    helpers.begun = true;
    helpers.trying = group.trying;
    helpers.perhaps = group.perhaps;
    joint.shared = helpers;
    joint.sharesHelpers = true;
    return true;
}

// "She left and locked the door", "paid and left the shop": the next verb's object is its own.
static bool isDoneAlone(const EnglishWord& verb)
{
    return isOneOf(verb.lemma,
                   {"leave", "call", "phone", "ring", "pay", "undress", "park", "land", "retire", "nod",
                    "smile", "resign", "merge", "take longer", "wake", "shower", "try", "queue", "vote"});
}

bool Grammar::isBare(const Clause& read) const
{
    const EnglishWord* verb = read.group.verb;
    const Choice* choice = verb ? choiceOf(*verb) : nullptr;
    const bool hasNoObject = // "He sat down and opened his newspaper", but "return or destroy the copies"
        verb &&
        (((isOf(*verb, "WithoutObject") || isDoneAlone(*verb)) && !isWord("or")) || isOf(*verb, "Happening"));
    return verb && !hasNoObject && words.data() + at == verb + 1 && !read.group.passive && !read.hasGap &&
           !(choice &&
             (choice->entry.grammar.ends_with(",vi") ||
              choice->entry.translation.find("を") != std::string::npos)); // "make eye contact": 目を
}

// "the rules are being followed": no verb of a single thing goes on.
bool Grammar::hasPluralHelper() const
{
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Subordinator &&
                             words[i].tag != Tag::Punctuation && words[i].tag != Tag::Relative;)
        if (words[i].tag == Tag::Be || words[i].tag == Tag::Have || words[i].tag == Tag::Do)
            return words[i].surface == u"are" || words[i].surface == u"were" || words[i].surface == u"have" ||
                   words[i].surface == u"do";
    return false;
}

// "He said he was tired and went to bed", "realized I had forgotten my key and went back": what the one does
// who says or notices it
static bool returnsToTeller(const std::vector<EnglishWord>& words, const Clause& read, std::size_t next)
{
    if (words[next].tag != Tag::Verb || words[next].form != EnglishForm::Past ||
        isOneOf(words[next].lemma, {"need", "want", "have", "know", "like", "cost", "look", "seem", "feel",
                                    "live", "own", "love", "hope", "believe", "think", "contain", "belong"}))
        return false;
    const bool isState = (read.group.copula && !read.group.verb) || read.group.progressive ||
                         read.group.perfect || (read.group.passive && read.past);
    std::size_t begin = next;
    while (begin > 0 && words[begin - 1].tag != Tag::Punctuation)
        --begin;
    const auto teller = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(begin),
                                     words.begin() + static_cast<std::ptrdiff_t>(next), isFinite);
    return isState && teller->tag == Tag::Verb && teller->form == EnglishForm::Past &&
           read.group.modal.empty() &&
           isOneOf(teller->lemma,
                   {"say",    "think",  "assume",   "notice",  "realize",  "realise", "find",  "see",
                    "know",   "hear",   "feel",     "believe", "discover", "guess",   "learn", "suppose",
                    "decide", "figure", "remember", "explain", "complain", "find out"});
}

// "left school when I was sixteen and started working", "woke up when the alarm rang and got dressed": behind
// "and" goes on what stands before the "when".
static bool returnsToEarlier(const std::vector<EnglishWord>& words, const Clause& read,
                             const EnglishWord& next, bool isInner)
{
    const std::size_t here = static_cast<std::size_t>(&next - words.data());
    if (isInner && returnsToTeller(words, read, here))
        return true;
    std::size_t joint = here;
    while (joint > 0 && words[joint].tag != Tag::Subordinator && words[joint].tag != Tag::Punctuation &&
           words[joint].tag != Tag::Relative && words[joint].tag != Tag::Question)
        --joint;
    const bool isSaid = words[joint].lemma == "that"; // "said that he was tired and went home"
    if (joint == 0 ||
        (!isSaid && !isOneOf(words[joint].lemma, {"when", "while", "because", "after", "before", "until",
                                                  "till", "as soon as", "once"})) ||
        next.tag != Tag::Verb || next.form != EnglishForm::Past || !read.subject)
        return false;
    const auto isDoer = [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"i", "he", "she", "we", "they"}) || namesPerson(word);
    };
    const auto start = words.begin(), when = start + static_cast<std::ptrdiff_t>(joint);
    const bool hasDeedBefore =
        std::any_of(start, when, isDoer) && std::any_of(start, when, [](const auto& word) {
            return word.tag == Tag::Verb && word.form == EnglishForm::Past;
        });
    const bool isState = read.group.copula && !read.group.verb;
    return hasDeedBefore && (isState || (!isSaid && !read.subject->person &&
                                         (!read.subject->pronoun || read.subject->head == "it")));
}

// "My sister, who is a nurse, works at night and sleeps by day": behind the second comma she works
static bool closesAside(const std::vector<EnglishWord>& words, std::size_t comma)
{
    if (comma == 0 || comma + 1 >= words.size() || words[comma].lemma != "," || !isFinite(words[comma + 1]))
        return false;
    std::size_t who = comma - 1;
    while (who > 1 && words[who].tag != Tag::Relative && words[who].tag != Tag::Punctuation)
        --who;
    return who > 1 && words[who].tag == Tag::Relative && words[who - 1].lemma == "," &&
           std::none_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(who),
                        [](const EnglishWord& word) { return isFinite(word); });
}

// "since she was a child": whether the clause that ends at `end` tells since when something has been so
static bool beganThen(const std::vector<EnglishWord>& words, std::size_t end)
{
    std::size_t since = end;
    bool isPast = false;
    while (since > 0 && words[since].lemma != "since" && words[since].tag != Tag::Punctuation &&
           words[since].tag != Tag::Relative) {
        --since;
        isPast = isPast || words[since].form == EnglishForm::Past;
    }
    return since > 0 && words[since].lemma == "since" && isPast;
}

Grammar::Joint Grammar::jointAt(const Clause& read) const
{
    Joint joint;
    if (depth > 1 && closesAside(words, at))
        return {};
    std::size_t i = is(Tag::Punctuation) && isWord(",") ? 1 : 0;
    const bool bare = isBare(read);
    const auto isMark = [](const EnglishWord& word) { return word.lemma == ","; };
    const std::size_t behind = i > 0 && is(Tag::Coordinator, i) ? i + 1 : 1;
    const bool isLet = // "Let the glue dry, remove the clamps and …", "let it dry and put it back"
        depth > 1 && bare && !isWord("or") && peek(behind + 1) && isBareVerb(words[at + behind]) &&
        beginsNoun(behind + 1) && mayOrderBefore(words, *read.group.verb) &&
        (beside(*read.group.verb, -1).tag == Tag::Noun || beside(*read.group.verb, -1).tag == Tag::Pronoun);
    if (isLet)
        return {};
    const bool isRow = i > 0 && isInRow(read);
    const bool isLastComma = i > 0 && std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at) + 1,
                                                   words.begin() + static_cast<std::ptrdiff_t>(end), isMark);
    if (i > 0 && commaEnds && !isRow &&
        (!bare || isLastComma)) // "If it does not respond, close it and start it again"
        return {};
    if (is(Tag::Coordinator, i))
        joint.word = peek(i++);
    else if (i == 0 || (depth > 1 && !bare && !isRow) || !(joint.word = jointOfRow(0)))
        return {};
    std::size_t next = i;
    while (is(Tag::Adverb, next) || is(Tag::Not, next))
        ++next;
    const bool isReport = // "will find out what it costs and report back": what it costs reports nothing
        depth > 1 && peek(next) && words[at + next].form == EnglishForm::Base &&
        isOneOf(words[at + next].lemma, {"report", "report back", "inform", "tell", "let know", "get back to",
                                         "write to", "call back", "send"}) &&
        std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), [](const EnglishWord& word) {
                return isOneOf(word.lemma, {"find out", "check", "see", "determine"}) &&
                       word.form == EnglishForm::Base &&
                       isOneOf((&word + 1)->lemma,
                               {"what", "how", "when", "where", "who", "whether", "if", "why", "which"});
            });
    if (isReport)
        return {};
    const bool isOrder = // "Let him talk and don't interrupt": nobody is let not interrupt
        depth > 1 && is(Tag::Do, next) && words[at + next].surface == u"do" && is(Tag::Not, next + 1) &&
        words[0].tag == Tag::Verb && words[0].form == EnglishForm::Base;
    if (isOrder)
        return {};
    if (!peek(next) || !share(joint, read, next) ||
        returnsToEarlier(words, read, words[at + next], depth > 1))
        return {};
    if (depth > 1 && words[at + next].tag == Tag::Verb && words[at + next].form == EnglishForm::S &&
        hasPluralHelper())
        return {}; // "checks whether the rules are followed and reports …"
    if (words[at + next].form == EnglishForm::S && words[at + next].tag == Tag::Verb && !condition.empty() &&
        beganThen(words, at))
        return {}; // "has lived here since she was a child and knows everyone"
    if (depth > 1 && read.group.verb && read.group.verb->form == EnglishForm::S && !read.past &&
        words[at + next].tag == Tag::Verb && words[at + next].form == EnglishForm::Past)
        return {};         // "found a box that contains ten books and took it home"
    const bool isRequest = // "You can borrow my car, but be careful"
        i == 2 && joint.word->lemma == "but" && read.subject && read.subject->head == "you" &&
        !read.group.modal.empty() && words[at + next].form == EnglishForm::Base &&
        (words[at + next].tag == Tag::Verb || words[at + next].tag == Tag::Be ||
         words[at + next].tag == Tag::Do);
    if (isRequest || (i == 2 && read.subject && beginsOrder(words, at + i)))
        return {};
    if (words[at + next].lemma == "beware" || (joint.word->lemma == "but" && read.imperative))
        return {};        // "Tighten the screws, but do not …": a sentence of its own
    const bool isEither = // "when you hear a noise or feel a vibration": both are conditions
        joint.word->lemma == "or" && isOneOf(condition, {"if", "when", "whenever", "unless", "before",
                                                         "after", "until", "as soon as", "once", "while"});
    const bool isGone = // "Lock the door when you leave and put the key in the box"
        bare && !isEither && isOneOf(read.group.verb->lemma, {"leave", "finish", "arrive", "go out"}) &&
        beginsNoun(next + 1);
    if (inLateCondition && !isEither && (!bare || isGone) && read.group.modal.empty() &&
        words[at + next].form == EnglishForm::Base && words[at + next].tag == Tag::Verb)
        return {}; // "must check it as soon as they arrive and report …"
    const bool isAsked =
        condition == "whether" && joint.word->lemma == "or"; // "whether you want to stay or leave"
    // "Click the file you want to open and press OK": the order goes on.
    if (inCommand && !bare && !isAsked && !isEither && words[at + next].form == EnglishForm::Base &&
        words[at + next].tag == Tag::Verb)
        return {};
    joint.length = i;
    return joint;
}

// What is wrong with a thing, which nobody wishes for: "not connected or broken" is broken.
static bool isFault(const EnglishWord& word)
{
    return isOneOf(word.lemma,
                   {"expired",      "expire",    "broken",     "break",     "damaged",   "damage",
                    "missing",      "empty",     "late",       "invalid",   "lost",      "lose",
                    "stolen",       "steal",     "blocked",    "block",     "faulty",    "wrong",
                    "corrupt",      "worn",      "defective",  "exhausted", "exhaust",   "blank",
                    "dead",         "cracked",   "crack",      "illegible", "incorrect", "incomplete",
                    "unavailable",  "unknown",   "unreadable", "overdue",   "cancelled", "cancel",
                    "disconnected", "disconnect"});
}

// What a thing should be: "valid", "connected"
static bool isWished(const EnglishWord& word)
{
    return isOneOf(word.lemma, {"valid",     "available",  "specify",   "specified", "set",      "connect",
                                "connected", "pay",        "paid",      "find",      "use",      "insert",
                                "install",   "charge",     "charged",   "ready",     "complete", "present",
                                "register",  "registered", "sign",      "signed",    "fill",     "deliver",
                                "receive",   "return",     "recognize", "activate",  "correct",  "legible",
                                "readable",  "supported",  "support",   "provide",   "enter",    "attach"});
}

// "not valid or expired", "not specified or empty": only the first is denied.
bool Grammar::isFaultBesideQuality(const Clause& read, std::size_t next) const
{
    if (!peek(next) || !isFault(words[at + next]) || !(read.group.copula || read.group.passive))
        return false;
    std::size_t denial = at;
    while (denial > 0 && words[denial].tag != Tag::Not)
        --denial;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(denial);
    const auto joint = words.begin() + static_cast<std::ptrdiff_t>(at);
    return std::any_of(first, joint, isWished) && std::none_of(first, joint, isFault);
}

// The clause goes on with the next verb; false when none follows.
bool Grammar::joinVerb(Clause& read)
{
    const Joint joint = jointAt(read);
    if (!joint.length)
        return false;
    const bool bare = isBare(read), isAlone = read.group.verb && &words[at] == read.group.verb + 1;
    if (isAlone && !bare && read.group.verb->lemma == "leave" && !read.group.passive)
        read.say(Predicate::of(u"出る", "v1"));                                  // "left and locked the door"
    const bool deniesAlone = joint.word->lemma == "nor" && !joint.sharesHelpers; // "… nor drinks"
    const bool isOr = isOneOf(joint.word->lemma, {"or", "nor"}) && !deniesAlone;
    std::size_t verb = joint.length;
    while (is(Tag::Adverb, verb))
        ++verb;
    const bool isTrouble = // "if the goods do not match the sample or arrive late"
        condition == "if" && peek(verb) &&
        (isOneOf(words[at + verb].lemma, {"fail", "refuse", "leak", "exceed", "break down", "arrive late"}) ||
         (words[at + verb].lemma == "arrive" &&
          isOneOf(peek(verb + 1) ? words[at + verb + 1].lemma : "", {"late", "damaged", "broken"})));
    const bool hasOwnDenial = isTrouble || (isOr && isFaultBesideQuality(read, verb)) ||
                              is(Tag::Not, verb) || // "is not printed and not exported"
                              isWord("no", verb + 1) || isWord("nothing", verb + 1);
    Clause next;
    next.hasGap = read.hasGap;
    next.lacksSubject = true;
    next.subject = std::move(read.subject);
    next.front = std::move(read.front);
    read.subject.reset();
    read.front.clear();
    next.question = read.question;
    const bool isApart = joint.word->lemma == "but" || isWord(","); // "Do not open it, and call us"
    const bool
        isOnlyComma = // "Don't work too hard, and get some sleep", but "Do not bend, twist, and pull it"
        isWord(",") && is(Tag::Coordinator, 1) &&
        std::none_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                     [](const EnglishWord& word) { return word.lemma == ","; });
    const bool isReassured = // "Don't worry and get some rest"
        read.group.verb && isOneOf(read.group.verb->lemma, {"worry", "panic", "hesitate", "rush", "overdo"});
    const bool isInstead = // "Do not touch the wires and call an electrician"
        read.imperative && !isOr && peek(verb) &&
        (isOnlyComma || isReassured || (!bare && isRemedy(words[at + verb])));
    const bool isNever = // "He never smiles or laughs"
        isOr && read.group.verb &&
        isOneOf(beside(*read.group.verb, -1).lemma,
                {"never", "seldom", "rarely", "hardly", "hardly ever", "scarcely"}) &&
        !is(Tag::Do, verb) && !is(Tag::Modal, verb) && !is(Tag::Be, verb) && !is(Tag::Have, verb);
    const bool sharesDenial = ((joint.sharesHelpers && read.group.negative) || isNever) && !hasOwnDenial &&
                              !isInstead && (isOr || bare || !isApart);
    next.negative = sharesDenial || deniesAlone;
    std::size_t to = at; // "agree not to copy or resell it": the whole is denied behind the clause
    while (to > 0 && words[to].tag != Tag::To && words[to].tag != Tag::Be && words[to].tag != Tag::Modal &&
           words[to].tag != Tag::Subordinator)
        --to;
    const EnglishWord* deed = read.group.verb;
    while (deed && deed != words.data() && deed->lemma != "without" && !isFinite(*deed) &&
           deed->tag != Tag::Punctuation)
        --deed;
    const bool isLeftOut = read.gerund && deed && deed->lemma == "without"; // "without knocking or asking"
    const bool isDenied = next.negative || isLeftOut || (next.subject && next.subject->negative) ||
                          (to > 0 && words[to].tag == Tag::To && words[to - 1].tag == Tag::Not);
    std::size_t first = joint.length;
    while (is(Tag::Adverb, first) || is(Tag::Not, first))
        ++first;
    const bool isHelped =
        is(Tag::Do, first) || is(Tag::Modal, first) || is(Tag::Be, first) || is(Tag::Have, first);
    next.past = read.past && joint.sharesHelpers && !isHelped; // "was empty and dirty"
    // "is not clean or safe": きれいではなく、安全ではない
    const bool deniesEach =
        sharesDenial && isOr && !read.imperative &&
        (joint.shared.copula || !read.predicate->isVerb() ||
         ((joint.shared.perfect || joint.shared.progressive) && joint.shared.modal.empty()));
    const bool isEither = // "could either fix it or sell it": one of the two
        isOr && !isDenied && read.group.verb && beside(*read.group.verb, -1).lemma == "either";
    const bool isBeforeBoth = // "before emptying the tank and putting it away": 空にしたり片付けたりする前に
        isBeforeDeeds && read.gerund && !read.subject && !bare;
    next.alternates =
        !deniesEach && !isEither &&
        (read.alternates ||
         (read.predicate->isVerb() &&
          (sharesDenial || // "Do not bend and twist it": 曲げたりねじったりしない
           (isOr && (isDenied || isOneOf(joint.shared.modal, {"can", "could", "may"}))) || isBeforeBoth)));
    read.alternates = false; // linked() says it
    const bool isAsked =     // "whether you want to extend it or move out": each has its own "want"
        condition == "whether" && isOr && !joint.shared.modal.empty() && !sharesDenial;
    if (joint.sharesHelpers && !isAsked) {
        read.negative = read.negative && (!sharesDenial || deniesEach);
    } else {
        read.subject = next.subject; // who it is tells what "may not" means
        settle(read, read.group);
        read.subject.reset();
        read.negative = read.negative && !isNever; // 微笑んだり笑ったりしない
    }
    read.alternates = next.alternates;
    Pieces before = std::exchange(read.before, {});
    const Pieces sharing = bare ? std::exchange(read.sharingObject, {}) : Pieces();
    const Pieces earlier =
        notOnly != NoWord
            ? finish(read, Ending::Attributive).add(u"だけでなく、", std::exchange(notOnly, NoWord))
        : deniesEach && !hasWording(joint.word->lemma, BetweenVerbs, style)
            ? finish(read, Ending::Stem).add(u"、", joint.word->number)
            : linked(read, *joint.word);
    const bool isHeld = bare || (next.alternates && isAlone);
    if (isHeld) // 返却するか破棄して: what shares the object of the next verb stands right before it
        next.sharingObject = Pieces(sharing).add(earlier);
    at += joint.length;
    if (is(Tag::Not) && joint.shared.copula) { // "splash-proof but not waterproof"
        next.negative = true;
        ++at;
    }
    next.imperative = isInstead;
    next.past = joint.sharesHelpers && read.past && joint.shared.modal.empty();
    readVerb(next, joint.shared);
    if (!next.predicate) { // what looked like a verb was none
        next.predicate = read.predicate;
        next.before = before;
        next.sharingObject = sharing;
        read = std::move(next);
        return true;
    }
    // "sit and wait in the room", but "Do not sit or stand on the table"
    const bool sharesRest = next.object.empty() ? next.alternates && isAlone : bare;
    const Pieces apart = sharesRest ? Pieces() : isHeld ? std::exchange(next.sharingObject, {}) : earlier;
    next.before = before.add(apart).add(next.before);
    read = std::move(next);
    return true;
}

// "The red wire is connected to A and the blue wire to B", "deliver ten in May and the rest in June": whether
// what this "and" joins shares the verb, but has a phrase of its own.
bool Grammar::leavesVerbOut() const
{
    if (!isWord("and") || !beginsNoun(1) || is(Tag::Ing, 1))
        return false;
    const auto isInNoun = [&](std::size_t i) {
        return is(Tag::Noun, i) || is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Number, i) ||
               is(Tag::Fixed, i) || is(Tag::Participle, i);
    };
    std::size_t joint = 1;
    while (isInNoun(joint))
        ++joint;
    const bool isPhrase = (is(Tag::Preposition, joint) || is(Tag::To, joint)) && isInNoun(joint + 1);
    if (!isPhrase)
        return false;
    const std::string& preposition = words[at + joint].lemma;
    std::size_t last = joint + 1;
    while (isInNoun(last))
        ++last;
    if (peek(last) && !is(Tag::Punctuation, last))
        return false;
    const bool isTime =
        isOneOf(preposition, {"in", "on", "at", "by"}) && isAmong(Words::Time, words[at + last - 1].lemma);
    const EnglishWord* verb = lastVerb();
    const bool isPlaced = isOneOf(preposition, {"on", "in"}) &&
                          verb && // "the cups on the left and the plates on …"
                          isOneOf(verb->lemma, {"place", "put", "lay", "set", "write", "hang", "store"});
    const bool isUsed = preposition == "for" && verb && verb->lemma == "use"; // "the large one for the walls"
    if (!isTime && !isPlaced && !isUsed && !isOneOf(preposition, {"to", "into", "onto"}))
        return false;
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Punctuation && words[i].tag != Tag::Verb;)
        if (words[i].lemma == preposition && words[i].tag == Tag::Preposition)
            return true;
    return false;
}

// 赤い線はAに、青い線はBに接続する: the verb stands once, behind the last.
bool Grammar::readWithoutVerb(Clause& read)
{
    if (!leavesVerbOut())
        return false;
    const int joint = words[at++].number;
    Clause first = read;
    const bool sharesSubject = !read.object.empty();
    if (sharesSubject) {
        first.subject.reset();
        first.front.clear();
        first.before = {};
        read.object = {};
        read.before.add(arguments(first, false)).add(u"、", joint);
    } else {
        read.front = {arguments(first, !commaEnds).add(u"、", joint)};
        read.before = {};
    }
    read.times.clear();
    read.adverbials.clear();
    NounPhrase next = simpleNoun();
    if (sharesSubject)
        read.object = std::move(next.pieces);
    else
        read.subject = std::move(next);
    readAdverbial(read, read.group.verb);
    return true;
}

// The earlier verb, and what stands for the "and" behind it.
Pieces Grammar::linked(const Clause& read, const EnglishWord& joint) const
{
    if (read.alternates && read.predicate->isVerb()) {
        Clause alternative = read;
        alternative.predicate = Predicate(read.predicate->past() + u"り", Predicate::Kind::Aru);
        alternative.past = false; // the last verb says it
        return finish(alternative, Ending::Plain).add({}, joint.number);
    }
    if (joint.lemma == "nor" && read.negative) // "neither called nor wrote"
        return finish(read, Ending::Stem).add(u"、", joint.number);
    const Text text = conjunction(joint.lemma, BetweenVerbs, style);
    if (isOneOf(joint.lemma, {"and", "as well as"}) && (text.starts_with(u'、') || text == u"～て"))
        return finish(read, read.negative && !read.imperative ? Ending::Stem : Ending::Te)
            .add(text == u"～て" ? Text(u"、") : text, joint.number);
    const bool isNoun = joint.lemma == "or" && read.predicate->kindOf() == Predicate::Kind::Copula;
    return finish(read, isNoun ? Ending::Attributive : Ending::Plain).add(text, joint.number);
}

} // namespace translation::ej
