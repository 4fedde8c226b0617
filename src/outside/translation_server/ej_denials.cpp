// "not" where no verb takes it up: "but the others do not", "Not for sale", "nor is it new", "not because …".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// "Some do, but the others do not": the verb was said before.
bool Grammar::leavesDenialOpen(const Clause& read, const VerbGroup& group) const
{
    if (!group.begun || !read.negative || group.verb || group.copula || group.passive || read.exists ||
        is(Tag::Adjective))
        return false;
    if (!group.modal.empty())
        return true;
    std::size_t helper = 1;
    while (earlier(helper).tag == Tag::Not || earlier(helper).tag == Tag::Adverb)
        ++helper;
    return earlier(helper).tag == Tag::Do || earlier(helper).tag == Tag::Have ||
           earlier(helper).tag == Tag::Modal;
}

// そうではない; 犬はそうしてはならない
void Grammar::sayDenialAlone(Clause& read, VerbGroup& group) const
{
    const int number = earlier(1).number;
    read.verbWord = number;
    const bool isOrder = !read.subject && group.modal.empty() && !read.lacksSubject;
    if (isOrder || isOneOf(group.modal, {"can", "could", "may", "might", "must", "should", "have to",
                                         "need to", "want to", "be able to"})) {
        read.imperative = isOrder;
        read.say(Predicate::of(u"そうする", "vs-i"));
        return;
    }
    group.modal.clear();
    const bool isSomebody =
        read.subject && (read.subject->person || isOneOf(read.subject->head, {"he", "she"}));
    if (isSomebody &&
        (earlier(2).tag == Tag::Do || earlier(1).tag == Tag::Do)) { // "He said he would come, but he didn't"
        read.say(Predicate::of(u"そうする", "vs-i"));
        return;
    }
    read.complement = {u"そう", number};
    read.predicate = Predicate({}, Predicate::Kind::Copula);
}

// "in no file": どのファイルにも, and the verb denies it.
void Grammar::denyByVerb(NounPhrase& noun)
{
    leaveOut(noun.pieces, u"どの");
    if (!noun.pieces.empty()) {
        Text& first = noun.pieces.list.front().text;
        if (first == u"誰も" || first == u"何も")
            first.pop_back();
    }
    noun.negative = false;
    deniesInPhrase = true;
}

// What "not" denies beside a verb, with its ではなく: "not because it is old", "not to hurt you", "not now".
std::optional<Pieces> Grammar::deniedPart(Clause& read)
{
    const std::size_t start = at;
    const int number = words[at++].number;
    if (is(Tag::Subordinator) && !isWord("that"))
        return subordinateClause().add(u"ではなく", number);
    if (isWord("including")) { // "up to but not including the last"
        ++at;
        return (beginsNoun() ? nounPhrase(false).pieces.add(u"を") : Pieces()).add(u"含まずに", number);
    }
    if (is(Tag::Preposition) && beginsQuestion(1)) { // "not on how it is said"
        const EnglishWord& joint = words[at++];
        return askedClause()
            .add(preposition(joint.lemma, OfVerb, style), joint.number)
            .add(u"ではなく", number);
    }
    if (beginsPrepositionPhrase())
        return prepositionPhrase(OfVerb).add(u"ではなく", number);
    if (beginsQuestion())
        return askedClause().add(u"ではなく", number);
    if (beginsNoun())
        return nounPhrase(true).pieces.add(u"ではなく", number);
    if (is(Tag::Verb) && words[at].form == EnglishForm::Base) { // "protect her, not hurt her"
        Clause action = clause(false);
        action.imperative = false;
        if (action.predicate)
            return finish(action, Ending::Attributive).add(u"のではなく", number);
    }
    if (is(Tag::To) && (is(Tag::Verb, 1) || is(Tag::Be, 1))) {
        ++at;
        const Clause action = clause(false);
        if (action.predicate)
            return finish(action, Ending::Attributive).add(u"ためではなく", number);
    } else if (is(Tag::Ing) || is(Tag::Participle)) {
        const EnglishWord& done = words[at];
        if (is(Tag::Ing)) {
            const Clause action = clause(false);
            if (action.predicate)
                return finish(action, Ending::Attributive).add(u"のではなく", number);
        } else {
            ++at;
            return Pieces(verbOf(done, true).passive().attributive(), done.number).add(u"のではなく", number);
        }
    } else if (is(Tag::Adjective)) {
        const EnglishWord& quality = words[at++];
        return Pieces(stateOf(quality).attributive(), quality.number).add(u"のではなく", number);
    } else if (is(Tag::Adverb)) {
        return readAdverb(read).add(u"ではなく", number);
    }
    at = start;
    return {};
}

// "I know not", "works not for money but for love"
bool Grammar::readLateDenial(Clause& read, const EnglishWord* verb)
{
    if (!is(Tag::Not) || isWord("only", 1))
        return false;
    const auto rest = words.begin() + static_cast<std::ptrdiff_t>(at);
    const auto but = std::find_if(rest, words.begin() + static_cast<std::ptrdiff_t>(end),
                                  [](const EnglishWord& word) { return word.lemma == "but"; });
    const bool isContrast = but != words.begin() + static_cast<std::ptrdiff_t>(end);
    if (!isContrast && verb && (words.data() + at == verb + 1 || atClauseEnd(1))) {
        ++at;
        read.negative = true;
        return true;
    }
    if (!readContrast(read))
        return false;
    const std::size_t joint = isWord(",") ? 1 : 0;
    if (isWord("but", joint) && !endsAsSubject(joint + 1))
        at += joint + 1;
    return true;
}

// "Not that I mind", "the others not", ", but not what you want": where no verb is denied.
bool Grammar::readLooseDenial(Draft& draft)
{
    if (is(Tag::Adverb) && is(Tag::Not, 1) && atClauseEnd(2) && !draft.open) { // "Of course not."
        draft.text.add(adverbText(words[at])).add(u"そうではない", words[at + 1].number);
        at += 2;
        return true;
    }
    if (!is(Tag::Not) || is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Have, 1) || is(Tag::Do, 1) ||
        isWord("only", 1))
        return false;
    const std::size_t start = at;
    const int number = words[at].number;
    const bool isOpen = draft.open && draft.open->predicate;
    if (isWord("that", 1) || (is(Tag::To, 1) && !isOpen)) {
        at += 2;
        Clause action = clause(words[start + 1].lemma == "that");
        if (!action.predicate) {
            at = start;
            return false;
        }
        close(draft, Ending::Stem);
        if (words[start + 1].lemma == "that") {
            draft.text.add(finish(action, Ending::Plain)).add(u"というわけではない", number);
            return true;
        }
        action.negative = !action.negative; // "Not to wait would be a mistake"
        action.imperative = false;
        if (!is(Tag::Be) && !is(Tag::Verb) && !is(Tag::Modal)) {
            draft.text.add(finish(action, Ending::Attributive)).add(u"ように", number);
            return true;
        }
        draft.open.emplace().subject = NounPhrase{finish(action, Ending::Nominal)};
        readVerb(*draft.open);
        return true;
    }
    if (!isOpen && !atClauseEnd(1)) // a clause may follow: "Not all of them are new"
        return false;
    if (atClauseEnd(1)) { // "The others not."
        ++at;
        close(draft, Ending::Stem);
        draft.text.add(u"そうではない", number);
        return true;
    }
    std::optional<Pieces> part = deniedPart(*draft.open);
    if (part)
        draft.open->adverbials.push_back(std::move(*part));
    return part.has_value();
}

// "Nor did he wait", ", nor is it new", "Neither was she": また、彼は待たなかった
bool Grammar::readNeither(Draft& draft)
{
    const bool isHelped = is(Tag::Do, 1) || is(Tag::Be, 1) || is(Tag::Have, 1) || is(Tag::Modal, 1);
    if (!(isWord("nor") || isWord("neither")) || !isHelped || !beginsNoun(2) ||
        !(is(Tag::Be, 1) || endsAsSubject(2))) // "nor do research": an action like the one before
        return false;
    const bool isFirst = !draft.open;
    close(draft, Ending::Stem);
    draft.text.add(isFirst ? u"また、" : u"、また、", words[at++].number);
    draft.hasSubject = false;
    deniesNext = true;
    readClause(draft);
    deniesNext = false;
    return true;
}

// "No, …", "Not for sale.", "Not in this room"
bool Grammar::readDeniedOpening(Pieces& text)
{
    const bool isHardly = isWord("hardly") || isWord("never");
    if ((!is(Tag::Not) && !isHardly) || isWord("only", 1))
        return false;
    const auto isFinite = [](const EnglishWord& word) {
        return word.tag == Tag::Verb || word.tag == Tag::Be || word.tag == Tag::Have || word.tag == Tag::Do ||
               word.tag == Tag::Modal;
    };
    std::size_t stop = 1;
    while (peek(stop) && !is(Tag::Punctuation, stop))
        ++stop;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at);
    if (std::any_of(first, first + static_cast<std::ptrdiff_t>(stop), isFinite))
        return false;
    const std::size_t start = at;
    const int number = words[at++].number;
    if (isWord("including") && atClauseEnd(1)) { // "up to (but not including) the last"
        ++at;
        text.add(u"含まない", number);
        return true;
    }
    Clause state;
    while (is(Tag::Adverb) && !beginsNoun())
        state.adverbials.push_back(readAdverb(state));
    if (is(Tag::Adjective) && !isModifier(0))
        state.complement = Pieces(stateOf(words[at]).attributive(), words[at].number).add(u"わけ"), ++at;
    else if (beginsPrepositionPhrase())
        state.complement = prepositionPhrase(OfVerb);
    else if (beginsNoun())
        state.complement = nounPhrase(true).pieces;
    if (at != start + stop) {
        at = start;
        return false;
    }
    if (isHardly)
        state.adverbials.push_back({words[start].lemma == "never" ? u"決して" : u"ほとんど", number});
    if (state.complement.empty()) {
        std::reverse(state.adverbials.begin(), state.adverbials.end());
        for (const Pieces& adverbial : state.adverbials)
            state.complement.add(adverbial);
        state.adverbials.clear();
    }
    if (!state.complement.empty() && state.complement.list.back().text == u"のために")
        state.complement.list.back().text = u"用"; // "Not for sale": 販売用ではない
    state.predicate = Predicate({}, Predicate::Kind::Copula);
    state.verbWord = number;
    state.negative = true;
    text.add(finish(state, Ending::Final));
    return true;
}

} // namespace translation::ej
