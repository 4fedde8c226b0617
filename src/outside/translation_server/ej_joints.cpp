// Verbs that "and", "or" and "but" join: "must be washed and dried", "opens the file and saves it".
#include "outside/translation_server/ej_grammar.h"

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
    if (isHelper && words.back().lemma == "?" && beginsNoun(next + 1))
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
    if (word.form != EnglishForm::Base || (word.tag == Tag::Be && word.surface != u"be"))
        return read.subject || !group.verb || group.verb->form != EnglishForm::Base;
    const bool isHelped =
        group.begun && (!group.verb || group.verb != &words[0]) && (!group.modal.empty() || group.negative);
    if (!isHelped)
        return group.verb && group.verb->form == EnglishForm::Base;
    VerbGroup helpers;
    helpers.modal = group.modal;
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
    return verb && &words[at] == verb + 1 && !read.group.passive && !read.hasGap &&
           !(choice && choice->entry.grammar.ends_with(",vi"));
}

Grammar::Joint Grammar::jointAt(const Clause& read) const
{
    Joint joint;
    std::size_t i = is(Tag::Punctuation) && isWord(",") ? 1 : 0;
    const bool bare = isBare(read);
    if (i > 0 && commaEnds && !bare)
        return {};
    if (is(Tag::Coordinator, i))
        joint.word = peek(i++);
    else if (i == 0 || (depth > 1 && !bare) || !(joint.word = jointOfRow(0)))
        return {};
    std::size_t next = i;
    while (is(Tag::Adverb, next) || is(Tag::Not, next))
        ++next;
    if (!peek(next) || !share(joint, read, next))
        return {};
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
    const bool bare = isBare(read);
    const bool isOr = isOneOf(joint.word->lemma, {"or", "nor"});
    Clause next;
    next.hasGap = read.hasGap;
    next.lacksSubject = true;
    next.subject = std::move(read.subject);
    next.front = std::move(read.front);
    read.subject.reset();
    read.front.clear();
    next.question = read.question;
    next.negative = joint.sharesHelpers && read.group.negative &&
                    (isOr || bare || !joint.shared.modal.empty() || joint.shared.passive);
    const bool isDenied = next.negative || (next.subject && next.subject->negative);
    next.alternates = read.alternates || (isOr && read.predicate->isVerb() &&
                                          (isDenied || isOneOf(joint.shared.modal, {"can", "could", "may"})));
    read.alternates = next.alternates;
    if (joint.sharesHelpers)
        read.negative = false;
    else
        settle(read, read.group);
    Pieces before = std::exchange(read.before, {}), sharing = std::exchange(read.sharingObject, {});
    at += joint.length;
    readVerb(next, joint.shared);
    if (!next.predicate) { // what looked like a verb was none
        next.predicate = read.predicate;
        next.before = before;
        read = std::move(next);
        return true;
    }
    Pieces earlier = linked(read, *joint.word);
    if (bare && !next.object.empty())
        next.sharingObject = sharing.add(earlier).add(next.sharingObject);
    else
        next.before = before.add(sharing).add(earlier).add(next.before);
    read = std::move(next);
    return true;
}

// The earlier verb, and what stands for the "and" behind it.
Pieces Grammar::linked(const Clause& read, const EnglishWord& joint) const
{
    if (read.alternates && read.predicate->isVerb()) {
        Clause alternative = read;
        alternative.predicate = Predicate(read.predicate->past() + u"り", Predicate::Kind::Aru);
        return finish(alternative, Ending::Plain).add({}, joint.number);
    }
    const Text text = conjunction(joint.lemma, BetweenVerbs, style);
    if (isOneOf(joint.lemma, {"and", "as well as"}) && (text.starts_with(u'、') || text == u"～て"))
        return finish(read, Ending::Te).add(text == u"～て" ? Text(u"、") : text, joint.number);
    return finish(read, Ending::Plain).add(text, joint.number);
}

} // namespace translation::ej
