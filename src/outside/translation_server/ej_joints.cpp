// Verbs that "and", "or" and "but" join: "must be washed and dried", "opens the file and saves it".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_orders.h"
#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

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
        if (peek(next) && words[at + next].tag == words[at + comma + 1].tag)
            return word;
    }
    return nullptr;
}

// Whether the verb at `next` can go on with this clause's subject, and with which of its helping verbs.
bool Grammar::share(Joint& joint, const Clause& read, std::size_t next) const
{
    const EnglishWord& word = words[at + next];
    const VerbGroup& group = read.group;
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
        return (group.passive || group.perfect) && keepHelpers(false);
    case Tag::Ing:
        return group.progressive ? keepHelpers(false) : read.gerund;
    case Tag::Adjective:
        if (group.progressive && !group.passive && !isModifier(next) && atClauseEnd(next + 1)) {
            joint.shared.copula = joint.shared.begun = true; // "whether he's joking or serious"
            joint.sharesHelpers = true;
            return true;
        }
        return group.copula && !read.exists && read.complement.empty() && !isModifier(next) &&
               keepHelpers(true);
    case Tag::Verb:
    case Tag::Have:
    case Tag::Do:
    case Tag::Be:
        break;
    case Tag::Modal:
        return read.subject.has_value();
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
    if (word.form != EnglishForm::Base || (word.tag == Tag::Be && word.surface != u"be"))
        return read.subject || !group.verb || group.verb->form != EnglishForm::Base;
    if (word.tag == Tag::Do && is(Tag::Not, next + 1)) // "must be read and do not change": it has its own
        return true;
    const bool isHelped =
        group.begun && (!group.verb || group.verb != &words[0]) && (!group.modal.empty() || group.negative);
    if (!isHelped) // "that they have read it and understand it"
        return (group.verb && group.verb->form == EnglishForm::Base) ||
               (group.perfect && read.subject && isOneOf(read.subject->head, {"they", "we", "you", "i"}));
    VerbGroup helpers;
    helpers.modal = group.modal;
    helpers.said = group.said;
    helpers.begun = true;
    helpers.trying = group.trying;
    joint.shared = helpers;
    joint.sharesHelpers = true;
    return true;
}

bool Grammar::isBare(const Clause& read) const
{
    const EnglishWord* verb = read.group.verb;
    const Choice* choice = verb ? choiceOf(*verb) : nullptr;
    const bool hasNoObject = // "He sat down and opened his newspaper", but "return or destroy the copies"
        verb && isOf(*verb, "WithoutObject") && !isWord("or");
    return verb && !hasNoObject && words.data() + at == verb + 1 && !read.group.passive && !read.hasGap &&
           !(choice &&
             (choice->entry.grammar.ends_with(",vi") ||
              choice->entry.translation.find("を") != std::string::npos)); // "make eye contact": 目を
}

// "the rules are being followed": no verb of a single thing goes on.
bool Grammar::hasPluralHelper() const
{
    for (std::size_t i = at;
         i-- > 0 && words[i].tag != Tag::Subordinator && words[i].tag != Tag::Punctuation;)
        if (words[i].tag == Tag::Be || words[i].tag == Tag::Have || words[i].tag == Tag::Do)
            return words[i].surface == u"are" || words[i].surface == u"were" || words[i].surface == u"have" ||
                   words[i].surface == u"do";
    return false;
}

// "left school when I was sixteen and started working", "woke up when the alarm rang and got dressed": behind
// "and" goes on what stands before the "when".
static bool returnsToEarlier(const std::vector<EnglishWord>& words, const Clause& read,
                             const EnglishWord& next)
{
    const std::size_t here = static_cast<std::size_t>(&next - words.data());
    std::size_t joint = here;
    while (joint > 0 && words[joint].tag != Tag::Subordinator && words[joint].tag != Tag::Punctuation &&
           words[joint].tag != Tag::Relative && words[joint].tag != Tag::Question)
        --joint;
    const bool isSaid = words[joint].lemma == "that"; // "said that he was tired and went home"
    if (joint == 0 ||
        (!isSaid && !isOneOf(words[joint].lemma, {"when", "while", "because", "after", "before"})) ||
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
    return hasDeedBefore && (isState || (!isSaid && !read.subject->person && !read.subject->pronoun));
}

Grammar::Joint Grammar::jointAt(const Clause& read) const
{
    Joint joint;
    std::size_t i = is(Tag::Punctuation) && isWord(",") ? 1 : 0;
    const bool bare = isBare(read);
    const auto isMark = [](const EnglishWord& word) { return word.lemma == ","; };
    const bool isLastComma = i > 0 && std::none_of(words.begin() + static_cast<std::ptrdiff_t>(at) + 1,
                                                   words.begin() + static_cast<std::ptrdiff_t>(end), isMark);
    if (i > 0 && commaEnds && (!bare || isLastComma)) // "If it does not respond, close it and start it again"
        return {};
    if (is(Tag::Coordinator, i))
        joint.word = peek(i++);
    else if (i == 0 || (depth > 1 && !bare) || !(joint.word = jointOfRow(0)))
        return {};
    std::size_t next = i;
    while (is(Tag::Adverb, next) || is(Tag::Not, next))
        ++next;
    const bool isOrder = // "Let him talk and don't interrupt": nobody is let not interrupt
        depth > 1 && is(Tag::Do, next) && is(Tag::Not, next + 1) && words[0].tag == Tag::Verb &&
        words[0].form == EnglishForm::Base;
    if (isOrder)
        return {};
    if (!peek(next) || !share(joint, read, next) || returnsToEarlier(words, read, words[at + next]))
        return {};
    if (depth > 1 && words[at + next].tag == Tag::Verb && words[at + next].form == EnglishForm::S &&
        hasPluralHelper())
        return {}; // "checks whether the rules are followed and reports …"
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
        return {}; // "Tighten the screws, but do not …": a sentence of its own
    if (inLateCondition && !bare && read.group.modal.empty() && words[at + next].form == EnglishForm::Base &&
        words[at + next].tag == Tag::Verb)
        return {}; // "must check it as soon as they arrive and report …"
    // "Click the file you want to open and press OK": the order goes on.
    if (inCommand && !bare && words[at + next].form == EnglishForm::Base && words[at + next].tag == Tag::Verb)
        return {};
    joint.length = i;
    return joint;
}

// The clause goes on with the next verb; false when none follows.
bool Grammar::joinVerb(Clause& read)
{
    const Joint joint = jointAt(read);
    if (!joint.length)
        return false;
    const bool bare = isBare(read), isAlone = read.group.verb && &words[at] == read.group.verb + 1;
    const bool deniesAlone = joint.word->lemma == "nor" && !joint.sharesHelpers; // "… nor drinks"
    const bool isOr = isOneOf(joint.word->lemma, {"or", "nor"}) && !deniesAlone;
    std::size_t verb = joint.length;
    while (is(Tag::Adverb, verb))
        ++verb;
    const bool hasOwnDenial = is(Tag::Not, verb) || // "is not printed and not exported"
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
        (isOnlyComma || isReassured ||
         (!bare && isOneOf(words[at + verb].lemma, {"call", "contact", "consult", "ask", "inform", "notify",
                                                    "tell", "stay", "remain", "keep", "seek"})));
    const bool isNever = // "He never smiles or laughs"
        isOr && read.group.verb && beside(*read.group.verb, -1).lemma == "never" && !is(Tag::Do, verb) &&
        !is(Tag::Modal, verb) && !is(Tag::Be, verb) && !is(Tag::Have, verb);
    const bool sharesDenial = ((joint.sharesHelpers && read.group.negative) || isNever) && !hasOwnDenial &&
                              !isInstead && (isOr || bare || !isApart);
    next.negative = sharesDenial || deniesAlone;
    std::size_t to = at; // "agree not to copy or resell it": the whole is denied behind the clause
    while (to > 0 && words[to].tag != Tag::To && words[to].tag != Tag::Be && words[to].tag != Tag::Modal &&
           words[to].tag != Tag::Subordinator)
        --to;
    const bool isDenied = next.negative || (next.subject && next.subject->negative) ||
                          (to > 0 && words[to].tag == Tag::To && words[to - 1].tag == Tag::Not);
    std::size_t first = joint.length;
    while (is(Tag::Adverb, first) || is(Tag::Not, first))
        ++first;
    const bool isHelped =
        is(Tag::Do, first) || is(Tag::Modal, first) || is(Tag::Be, first) || is(Tag::Have, first);
    next.past = read.past && joint.sharesHelpers && !isHelped; // "was empty and dirty"
    // "is not clean or safe": きれいではなく、安全ではない
    const bool deniesEach =
        sharesDenial && isOr && (joint.shared.copula || !read.predicate->isVerb()) && !read.imperative;
    next.alternates =
        !deniesEach &&
        (read.alternates || (read.predicate->isVerb() &&
                             (sharesDenial || // "Do not bend and twist it": 曲げたりねじったりしない
                              (isOr && (isDenied || isOneOf(joint.shared.modal, {"can", "could", "may"}))))));
    read.alternates = false; // linked() says it
    if (joint.sharesHelpers) {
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
    const Text text = conjunction(joint.lemma, BetweenVerbs, style);
    if (isOneOf(joint.lemma, {"and", "as well as"}) && (text.starts_with(u'、') || text == u"～て"))
        return finish(read, read.negative && !read.imperative ? Ending::Stem : Ending::Te)
            .add(text == u"～て" ? Text(u"、") : text, joint.number);
    const bool isNoun = joint.lemma == "or" && read.predicate->kindOf() == Predicate::Kind::Copula;
    return finish(read, isNoun ? Ending::Attributive : Ending::Plain).add(text, joint.number);
}

} // namespace translation::ej
