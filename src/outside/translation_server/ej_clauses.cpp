// Reading clauses.
#include "outside/translation_server/ej_grammar.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

namespace {

constexpr int MostDepth = 12;

// Being somewhere, not acting there: に, not で.
bool isState(const std::string& verb)
{
    return isOneOf(verb, {"be",     "live",    "stay",    "exist",  "remain", "stand",   "sit",   "lie",
                          "appear", "save",    "store",   "put",    "place",  "write",   "enter", "arrive",
                          "insert", "include", "display", "locate", "set",    "install", "add",   "register",
                          "attach", "fall",    "occur",   "depend", "keep"});
}

// What Japanese says somebody has as something that there is: 問題がある.
bool isThere(const std::string& noun)
{
    return isOneOf(noun, {"problem",    "question",    "time",     "effect",     "interest",    "reason",
                          "experience", "trouble",     "value",    "error",      "doubt",       "chance",
                          "influence",  "advantage",   "impact",   "difficulty", "opportunity", "meeting",
                          "comment",    "possibility", "objection"});
}

bool takesPerson(const std::string& verb)
{
    return isOneOf(verb,
                   {"talk", "speak", "meet", "live", "work", "agree", "compare", "replace", "connect", "go"});
}

} // namespace

// ---- Reading a clause ----

Clause Grammar::clause(bool withSubject)
{
    Clause read;
    if (++depth <= MostDepth) {
        bool isNotAll = false; // "Not all students passed": 合格したわけではない
        if (withSubject) {
            readFront(read);
            isNotAll = is(Tag::Not) && (isWord("all", 1) || isWord("every", 1)) && beginsNoun(1);
            at += isNotAll ? 1 : 0;
            readSubject(read);
        }
        readVerb(read);
        if (isNotAll && read.predicate) {
            const Predicate& verb = *read.predicate;
            read.predicate =
                Predicate((read.past ? verb.past() : verb.attributive()) + u"わけ", Predicate::Kind::Copula);
            read.negative = true;
            read.past = false;
        }
    }
    --depth;
    return read;
}

static bool isRequired(const std::string& noun)
{
    return isOneOf(noun, {"requirement", "need", "demand", "standard", "condition", "criterion", "criteria",
                          "deadline", "target", "goal", "expectation", "specification", "regulation", "cost",
                          "obligation", "objective", "challenge"});
}

Pieces Grammar::readAdverb(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> denying[] = {{"never", u""},
                                                                                   {"no longer", u"もう"},
                                                                                   {"hardly", u"ほとんど"},
                                                                                   {"rarely", u"めったに"},
                                                                                   {"seldom", u"めったに"}};
    const EnglishWord& word = words[at++];
    if (word.lemma == "more" && is(Tag::Adverb) && word.fixed.empty()) // "more slowly"
        return Pieces(u"もっと", word.number).add(readAdverb(read));
    const auto denial = std::ranges::find(denying, word.lemma, [](const auto& row) { return row.first; });
    if (denial == std::end(denying) || !word.fixed.empty())
        return adverbText(word);
    read.negative = true;
    return denial->second.empty() ? adverbText(word) : Pieces(Text(denial->second), word.number);
}

// "Today,", "In this chapter,"
void Grammar::readFront(Clause& read)
{
    while (const EnglishWord* word = peek()) {
        Pieces piece;
        if (word->tag == Tag::Adverb && word->lemma.starts_with("how ")) { // "How long does it take"
            read.adverbials.push_back(readAdverb(read));
            read.question = true;
            continue;
        }
        if (word->tag == Tag::Adverb && !isModifier(0) && !amountWords(0)) {
            piece = readAdverb(read);
        } else if (word->tag == Tag::Preposition && !amountWords(0) && (beginsNoun(1) || is(Tag::Ing, 1))) {
            piece = prepositionPhrase(OfSentence);
        } else {
            return;
        }
        if (is(Tag::Punctuation) && isWord(","))
            piece.add(u"、", words[at++].number);
        if (!piece.empty())
            read.front.push_back(std::move(piece));
    }
}

Pieces Grammar::questionPhrase(Clause& read)
{
    const EnglishWord& word = words[at++];
    read.question = true;
    if (word.lemma == "how" && (isWord("many") || isWord("much"))) {
        Pieces amount(isWord("many") ? u"いくつの" : u"どれだけの", word.number);
        ++at;
        if (isWord("people") || isWord("person"))
            return amount = Pieces(u"何人", words[at++].number);
        if (beginsNoun()) {
            const NounPhrase noun = simpleNoun();
            if (noun.person)
                amount = Pieces(u"何人の", word.number);
            if (isOneOf(noun.head, {"hour", "day", "week", "month", "year", "minute", "page", "time"}))
                return {u"何" + counterOf(noun.head), word.number};
            return amount.add(noun.pieces);
        }
        return {u"いくら", word.number};
    }
    if (word.lemma == "how" && isWord("old") && is(Tag::Be, 1) && peek(2) &&
        isOneOf(words[at + 2].lemma, {"you", "he", "she"})) {
        ++at;
        return {u"何歳", word.number};
    }
    return {questionWord(word.lemma), word.number};
}

// "Which house was he born in": a participle follows the subject.
bool Grammar::asksPassive() const
{
    for (std::size_t i = 1; const EnglishWord* word = peek(i); ++i)
        if (word->tag == Tag::Participle || word->tag == Tag::Ing)
            return true;
    return false;
}

void Grammar::readSubject(Clause& read)
{
    if (is(Tag::Question)) {
        const bool asksCount =
            isWord("how") && (isWord("many", 1) || isWord("much", 1)) && beginsNoun(2) && !is(Tag::Do, 2);
        const std::string lemma = asksCount ? "which" : words[at].lemma;
        Pieces asked = questionPhrase(read);
        const bool inverted = is(Tag::Be) || is(Tag::Do) || is(Tag::Modal) || is(Tag::Have);
        if (inverted && beginsNoun(1)) {
            if (is(Tag::Be) && lemma != "why") {
                read.complement = std::move(asked);
                return;
            }
            if (isOneOf(lemma, {"what", "who", "which"}))
                read.object = std::move(asked);
            else {
                std::size_t verb = 1;
                while (peek(verb) && !is(Tag::Verb, verb))
                    ++verb;
                if (lemma == "where")
                    asked.add(peek(verb) && (isState(words[at + verb].lemma) || isWord("go", verb)) ? u"に"
                                                                                                    : u"で");
                read.adverbials.push_back(std::move(asked));
            }
            return;
        }
        if (isOneOf(lemma, {"what", "who", "which"}) && (inverted || is(Tag::Verb)))
            read.subject = NounPhrase{std::move(asked), lemma, true};
        else
            read.adverbials.push_back(std::move(asked));
        if (read.subject || !beginsNoun())
            return;
    }
    if (is(Tag::There) && (is(Tag::Be, 1) || is(Tag::Modal, 1))) {
        read.exists = true;
        ++at;
        return;
    }
    if (is(Tag::Ing) && !isModifier(0)) { // "Saving the file takes time"
        const std::size_t start = at;
        Clause action = clause(false);
        if (is(Tag::Verb) || is(Tag::Be) || is(Tag::Modal)) {
            read.subject = NounPhrase{finish(action, Ending::Nominal)};
            return;
        }
        at = start;
        return;
    }
    if (!beginsNoun())
        return;
    const bool asksWhich = is(Tag::Determiner) && isOneOf(words[at].lemma, {"what", "which", "whose"});
    NounPhrase noun = nounPhrase(true);
    const bool inverted = is(Tag::Do) || is(Tag::Modal) || is(Tag::Have) || is(Tag::Be);
    if (asksWhich && is(Tag::Be) && beginsNoun(1) && !asksPassive()) { // "Whose bag is this?"
        read.question = true;
        read.complement = std::move(noun.pieces);
        return;
    }
    if (asksWhich && inverted && beginsNoun(1)) { // "What time does it start"
        if (noun.head == "time")
            read.times.push_back(Pieces(u"何時", words[at - 1].number).add(u"に"));
        else
            read.object = std::move(noun.pieces);
        return;
    }
    read.question = read.question || asksWhich;
    read.subject = std::move(noun);
}

namespace {

struct Auxiliaries
{
    std::string modal;
    bool perfect = false, progressive = false, passive = false, copula = false;
    bool trying = false; // "is trying to": it is the trying that goes on
    bool seen = false;
};

} // namespace

// "Have you ever been there?": a participle follows the subject.
bool Grammar::asksPerfect() const
{
    for (std::size_t i = 1; const EnglishWord* word = peek(i); ++i) {
        if (word->tag == Tag::Participle || (word->tag == Tag::Be && word->form == EnglishForm::Participle) ||
            (word->tag == Tag::Verb && word->form == EnglishForm::Participle))
            return true;
        if (word->tag == Tag::Verb || word->tag == Tag::Punctuation || word->tag == Tag::To)
            return false;
    }
    return false;
}

void Grammar::readVerb(Clause& read)
{
    Auxiliaries group;
    const EnglishWord* verb = nullptr;
    bool saysNever = false, saysEver = false, usedTo = false;
    const auto note = [&](const EnglishWord& word) {
        read.past = read.past || (!group.seen && word.form == EnglishForm::Past);
        group.seen = true;
        ++at;
    };
    const auto readAskedSubject = [&] {
        if (!read.subject && beginsNoun() && !read.exists) { // "Do you know"
            read.question = true;
            const std::size_t start = at;
            read.subject = simpleNoun();
            if (!is(Tag::Participle) && !is(Tag::Ing)) { // "was the company founded": its verb, no modifier
                at = start;
                read.subject = nounPhrase(false);
            }
        }
    };
    // Looks over "not" and adverbs.
    const auto next = [&](std::size_t ahead) {
        while (is(Tag::Not, ahead) || (is(Tag::Adverb, ahead) && !isWord("please", ahead)))
            ++ahead;
        return peek(ahead) ? words[at + ahead].tag : Tag::Punctuation;
    };
    while (const EnglishWord* word = peek()) {
        if (word->tag == Tag::Not) {
            read.negative = true;
            note(*word);
        } else if (word->tag == Tag::Adverb && group.perfect && isOneOf(word->lemma, {"never", "ever"})) {
            saysNever = saysNever || word->lemma == "never"; // the verb says it
            saysEver = saysEver || word->lemma == "ever";
            read.negative = read.negative || word->lemma == "never";
            ++at;
        } else if (word->tag == Tag::Adverb) {
            read.adverbials.push_back(readAdverb(read));
        } else if (word->tag == Tag::Modal) {
            group.modal = word->lemma;
            read.helperWord = word->number;
            note(*word);
            readAskedSubject();
        } else if (word->tag == Tag::Do && !group.seen && !read.subject && is(Tag::Not, 1) && beginsNoun(2) &&
                   endsAsSubject(2)) { // "Don't you like it?"
            read.negative = true;
            note(*word);
            ++at;
            readAskedSubject();
        } else if (word->tag == Tag::Have && !group.seen && !read.subject && beginsNoun(1) && asksPerfect()) {
            group.perfect = true; // "Have you seen it?"
            note(*word);
            readAskedSubject();
        } else if (word->tag == Tag::Do &&
                   (next(1) == Tag::Verb || next(1) == Tag::Be || next(1) == Tag::Have ||
                    (!group.seen && !read.subject && beginsNoun(1) && endsAsSubject(1)))) {
            note(*word);
            readAskedSubject();
        } else if (word->tag == Tag::Have &&
                   (next(1) == Tag::Participle || next(1) == Tag::Be || next(1) == Tag::Verb)) {
            group.perfect = true;
            note(*word);
        } else if (word->tag == Tag::Have && is(Tag::To, 1)) {
            group.modal = "have to";
            note(*word);
            read.helperWord = word->number;
            ++at;
        } else if (word->lemma == "use" && !group.seen && word->form == EnglishForm::Past && is(Tag::To, 1) &&
                   (is(Tag::Verb, 2) || is(Tag::Be, 2))) { // "I used to play"
            read.times.push_back({u"以前", word->number});
            usedTo = true;
            note(*word);
            ++at;
        } else if (word->tag == Tag::Verb && is(Tag::To, 1) &&
                   isOneOf(word->lemma, {"need", "want", "try"})) {
            group.modal = word->lemma + " to";
            note(*word);
            read.helperWord = word->number;
            ++at;
        } else if (word->tag == Tag::Verb && word->lemma == "regret" && is(Tag::To, 1)) {
            read.adverbials.push_back({u"残念ながら", word->number}); // "regret to inform you"
            ++at;
            ++at;
        } else if (word->tag == Tag::Ing && group.progressive && word->lemma == "try" && is(Tag::To, 1)) {
            group.modal = "try to";
            group.progressive = false;
            group.trying = true;
            note(*word);
            read.helperWord = word->number;
            ++at;
        } else if (word->lemma == "like" && word->tag == Tag::Verb && group.modal == "would" &&
                   is(Tag::To, 1)) {
            group.modal = "would like to";
            note(*word);
            read.helperWord = word->number;
            ++at;
        } else if (word->tag == Tag::Be) {
            group.progressive = group.progressive || (group.seen && word->form == EnglishForm::Ing);
            read.imperative = (!group.seen || read.negative) && group.modal.empty() && !read.subject &&
                              !read.exists && word->surface.ends_with(u"e") &&
                              word->form == EnglishForm::Base && word->surface.size() == 2; // "Be careful"
            note(*word);
            if (is(Tag::There) && !read.subject) { // "Is there a discount"
                read.exists = read.question = true;
                ++at;
            }
            for (; is(Tag::Not); ++at)
                read.negative = true;
            const Tag following = next(0);
            if (isWord("able") && is(Tag::To, 1)) {
                group.modal = "be able to";
                read.helperWord = words[at].number;
                at += 2;
            } else if (peek() && peek()->surface == u"going" && is(Tag::To, 1) && is(Tag::Verb, 2)) {
                at += 2;
            } else if (likingAt() || isWord("too") || (peek() && peek()->surface == u"missing")) {
                group.copula = true;
                break;
            } else if (following == Tag::Participle && !(is(Tag::Participle) && isModifier(0))) {
                group.passive = true;
            } else if (following == Tag::Ing) { // "is waiting for two hours": no thing that waits
                group.progressive = true;
            } else if (following != Tag::Be) {
                readAskedSubject();
                if (next(0) == Tag::Participle && !isModifier(0)) {
                    group.passive = true;
                    continue;
                }
                if (next(0) == Tag::Ing && !isModifier(0)) {
                    group.progressive = true;
                    continue;
                }
                group.copula = true;
                break;
            }
        } else if (word->tag == Tag::Verb || word->tag == Tag::Participle || word->tag == Tag::Ing ||
                   word->tag == Tag::Have || word->tag == Tag::Do) {
            verb = word;
            read.verbWord = word->number;
            read.imperative = !group.seen
                                  ? !read.subject && word->form == EnglishForm::Base && word->tag != Tag::Ing
                                  : !read.subject && group.modal.empty() && !read.question && read.negative &&
                                        word->tag == Tag::Verb;
            read.gerund = word->tag == Tag::Ing && !group.seen;
            note(*word);
            break;
        } else {
            break;
        }
    }
    std::vector<Clause> mindedAction;
    if (verb && verb->lemma == "mind" && group.modal == "would" && is(Tag::Ing)) {
        mindedAction.push_back(clause(false));
        read.predicate = mindedAction.front().predicate;
    } else if (group.copula || (read.exists && !verb)) {
        readCopula(read);
    } else if (verb) {
        readRest(read, verb, group.passive);
        const bool isActor = read.subject && read.subject->pronoun && read.subject->head != "it" &&
                             isOneOf(verb->lemma, {"begin", "start", "finish"}); // 私が始める, 会議が始まる
        const bool actsOnThing = group.passive || isActor || !read.object.empty();
        // "could not be opened": Japanese says 開けなかった.
        const bool hasAgent = std::ranges::any_of(read.adverbials, [](const Pieces& piece) {
            return !piece.empty() && piece.list.back().text == u"によって";
        });
        if (group.passive && hasAgent && group.modal == "can") // "can be damaged by water": it happens
            group.modal = "may";
        if (group.passive && isOneOf(group.modal, {"can", "could", "be able to"}))
            group.passive = false, read.object = {};
        if (!read.predicate) {
            Predicate base = verb->tag == Tag::Have ? Predicate::of(u"持つ", "v5t")
                             : verb->tag == Tag::Do ? Predicate::of(u"行う", "v5u")
                             : verb->lemma == "hold" && group.passive // meetings, elections
                                 ? Predicate::of(u"開催する", "vs")
                                 : verbOf(*verb, actsOnThing);
            read.verbText = base.plain();
            // "is connected": what was done and lasts, 接続されている
            const bool isResult =
                group.passive && !read.past && !group.perfect && !group.progressive && group.modal.empty() &&
                !hasAgent &&
                isOneOf(verb->lemma, {"connect", "install", "lock", "attach", "include", "locate", "set",
                                      "damage", "register", "insert", "break", "close", "equip", "fix",
                                      "mount", "enclose", "print", "store", "write"});
            const bool isBroken = isResult && isOneOf(verb->lemma, {"break", "close"});
            if (isBroken) // nobody need have done it
                base =
                    verb->lemma == "break" ? Predicate::of(u"壊れる", "v1") : Predicate::of(u"閉まる", "v5r");
            else if (group.passive)
                base = base.passive();
            // A state that lasts: 知っている, not 知る; but 知らない.
            const bool lasts =
                (!read.past || usedTo) && !read.imperative && group.modal.empty() && !group.passive &&
                !((read.negative || (read.subject && read.subject->negative)) && verb->lemma == "know") &&
                isOneOf(verb->lemma, {"have", "know", "live", "own", "wear", "resemble"});
            // "Are you going there tomorrow?" is a plan.
            const bool isPlan =
                group.progressive && !read.past &&
                isOneOf(verb->lemma, {"go", "come", "leave", "arrive", "visit", "meet"}) &&
                std::ranges::any_of(words, [](const EnglishWord& word) {
                    return isOneOf(word.lemma, {"tomorrow", "tonight"}) || word.lemma.starts_with("next ");
                });
            if ((group.progressive && !isPlan) || lasts || isResult)
                base = base.progressive();
            read.predicate = base;
        }
        // "has not arrived yet": 到着していない; "have never seen it": 見たことがない
        const bool hasNever = group.perfect && !group.passive && !read.past && group.modal.empty() &&
                              read.predicate && read.predicate->isVerb() &&
                              (saysNever || (read.question && saysEver));
        if (hasNever) {
            read.predicate = Predicate(read.predicate->past() + u"ことがある", Predicate::Kind::Aru);
            group.perfect = false;
        } else if (group.perfect && read.negative && !group.progressive && !read.past &&
                   group.modal.empty() && read.predicate && read.predicate->isVerb()) {
            read.predicate = read.predicate->progressive();
            group.perfect = false;
        }
        read.past = read.past || (group.perfect && !group.progressive && !group.trying) ||
                    (verb->tag == Tag::Verb && verb->form == EnglishForm::Past);
    } else {
        return;
    }
    if (verb && isOneOf(verb->lemma, {"turn on", "turn off"}) && read.object.empty() && !group.passive &&
        read.subject && !read.subject->person && group.modal.empty()) { // the lamp does it by itself
        read.predicate =
            verb->lemma == "turn on" ? Predicate::of(u"つく", "v5k") : Predicate::of(u"消える", "v1");
        read.verbText = read.predicate->plain();
    }
    if (verb && verb->lemma == "play" && read.object.empty() && read.subject && read.subject->person &&
        group.modal.empty() && !group.passive) {
        read.predicate = Predicate::of(u"遊ぶ", "v5b");
        if (group.progressive)
            read.predicate = read.predicate->progressive();
        read.verbText = read.predicate->plain();
    }
    if (verb && verb->lemma == "like" && group.modal == "would" && read.question && !read.object.empty() &&
        read.subject && read.subject->head == "you") { // "Would you like some tea?"
        Pieces offered = std::move(read.object);
        std::erase_if(offered.list, [](const Piece& piece) { return piece.text == u"いくつかの"; });
        read = {};
        read.complement = offered.add(u"はいかがですか", verb->number);
        return;
    }
    if (verb && verb->lemma == "run" && read.object.empty() && read.subject && read.subject->person &&
        group.modal.empty() && !group.passive) { // programs run, people too
        read.predicate = Predicate::of(u"走る", "v5r");
        if (group.progressive)
            read.predicate = read.predicate->progressive();
        read.verbText = read.predicate->plain();
    }
    if (verb && verb->lemma == "take" && read.verbText == u"かかる" && read.subject &&
        read.subject->head == "it")
        read.subject.reset(); // "It took three hours"
    if (verb && isOneOf(verb->lemma, {"rain", "snow"}) && read.subject && read.subject->head == "it")
        read.subject.reset();
    // "Would you mind opening …?"
    if (verb && verb->lemma == "mind" && read.question && group.modal == "would" && !mindedAction.empty()) {
        read = std::move(mindedAction.front());
        read.question = true;
        read.gerund = false;
        read.predicate = Predicate(read.predicate->te() + u"いただけ", Predicate::Kind::Polite);
        return;
    }
    // "Could you send …?" asks for it, and so does "Can you help me?".
    const bool isForMe = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"me", "us", "please"});
    });
    if (verb && read.question && read.subject && read.subject->head == "you" && read.predicate &&
        !read.negative &&
        (isOneOf(group.modal, {"could", "would"}) || (isOneOf(group.modal, {"can", "will"}) && isForMe)) &&
        !hasWording(group.modal, 0, style)) {
        read.subject.reset();
        read.predicate = Predicate(read.predicate->te() + u"いただけ", Predicate::Kind::Polite);
        read.past = false;
        return;
    }
    if (group.modal == "may" && read.negative && read.subject && read.subject->head == "you" &&
        !hasWording("may", 0, style))
        group.modal = "must"; // "you may not enter" forbids it
    // "May I ask?"
    if (isOneOf(group.modal, {"may", "can"}) && read.question && read.subject && verb && read.predicate &&
        isOneOf(read.subject->head, {"i", "we"}) && !read.negative && !hasWording(group.modal, 0, style) &&
        group.modal == "may") {
        read.subject.reset();
        read.predicate = Predicate(read.predicate->te() + u"もよ", Predicate::Kind::Adjective);
        return;
    }
    // What a contract allows, forbids and settles.
    const bool isParty =
        read.subject &&
        isOneOf(read.subject->head,
                {"party",      "parties",  "buyer",  "seller", "licensee",    "licensor",  "supplier",
                 "contractor", "lessee",   "lessor", "tenant", "landlord",    "purchaser", "employee",
                 "employer",   "borrower", "lender", "vendor", "distributor", "recipient"});
    if (isParty && verb && read.predicate && isOneOf(group.modal, {"may", "shall"}) &&
        !hasWording(group.modal, 0, style)) {
        const bool denies = read.negative || read.subject->negative;
        if (group.modal == "shall" && denies)
            group.modal = "must";
        else if (group.modal == "shall")
            read.predicate = Predicate(read.predicate->attributive() + u"ものと", Predicate::Kind::Suru);
        else if (read.negative)
            group.modal = "must";
        else
            group.modal = "can";
    }
    // "He must be tired" is a guess, "it must be clean" a duty.
    if (group.modal == "must" && group.copula && read.subject && read.predicate && !read.negative &&
        isOneOf(read.subject->head, {"he", "she", "they"}) && !hasWording("must", 0, style)) {
        const Text state = read.predicate->plain();
        const bool isNoun = read.predicate->kindOf() == Predicate::Kind::Copula;
        read.predicate = Predicate((isNoun ? state.substr(0, state.size() - 1) : state) + u"にちがいな",
                                   Predicate::Kind::Adjective);
        return;
    }
    // "will" adds nothing, unless the user wants it to.
    const bool isPlain =
        isOneOf(group.modal, {"will", "shall", "would"}) && !hasWording(group.modal, 0, style);
    if (!group.modal.empty() && !isPlain && read.predicate) {
        const bool wasNegative = read.negative;
        read.predicate = withModal(group.modal, *read.predicate, read.negative, style);
        read.negative = false;
        if (group.trying)
            read.predicate = read.predicate->progressive();
        read.past =
            (read.past && isOneOf(group.modal, {"have to", "want to", "need to", "try to", "be able to"})) ||
            (group.modal == "could" && wasNegative) || hasPastWording(group.modal, style);
    }
}

// What Japanese says of the thing, not of the person: "interested in music" is 音楽に興味がある.
const Grammar::Liking* Grammar::likingAt() const
{
    using Kind = Predicate::Kind;
    static constexpr Liking all[] = {{"interested", "in", u"に", u"興味がある", Kind::Aru},
                                     {"good", "at", u"が", u"得意", Kind::Copula},
                                     {"bad", "at", u"が", u"苦手", Kind::Copula},
                                     {"poor", "at", u"が", u"苦手", Kind::Copula},
                                     {"fond", "of", u"が", u"好き", Kind::Copula},
                                     {"afraid", "of", u"を", u"恐れてい", Kind::Ichidan},
                                     {"proud", "of", u"を", u"誇りに思ってい", Kind::Ichidan},
                                     {"famous", "for", u"で", u"有名", Kind::Copula},
                                     {"responsible", "for", u"に", u"責任がある", Kind::Aru},
                                     {"similar", "to", u"に", u"似てい", Kind::Ichidan},
                                     {"different", "from", u"と", u"異なってい", Kind::Ichidan},
                                     {"familiar", "with", u"に", u"詳し", Kind::Adjective},
                                     {"tired", "of", u"に", u"飽きてい", Kind::Ichidan},
                                     {"full", "of", u"で", u"いっぱい", Kind::Copula},
                                     {"entitle", "to", u"を受ける", u"権利がある", Kind::Aru},
                                     {"liable", "for", u"に", u"責任がある", Kind::Aru},
                                     {"govern", "by", u"に", u"準拠する", Kind::Suru}};
    const auto found = std::ranges::find_if(all, [this](const Liking& liking) {
        return isWord(liking.quality) && isWord(liking.joint, 1) && (beginsNoun(2) || is(Tag::Ing, 2));
    });
    return found == std::end(all) ? nullptr : &*found;
}

// What something is in, on or out of, without being there: "in use" is 使用中. Empty for places.
Text Grammar::stateAt() const
{
    struct State
    {
        std::string_view joint, noun;
        std::u16string_view japanese;
    };
    static constexpr State all[] = {{"out of", "order", u"故障中"},
                                    {"out of", "office", u"不在"},
                                    {"in", "use", u"使用中"},
                                    {"in", "progress", u"進行中"},
                                    {"on", "sale", u"販売中"},
                                    {"on", "vacation", u"休暇中"},
                                    {"under", "construction", u"建設中"},
                                    {"on", "holiday", u"休暇中"},
                                    {"in", "operation", u"稼働中"},
                                    {"under", "repair", u"修理中"},
                                    {"in", "preparation", u"準備中"},
                                    {"under", "development", u"開発中"}};
    const std::size_t noun = is(Tag::Determiner, 1) ? 2 : 1;
    const auto found = std::ranges::find_if(
        all, [&](const State& state) { return isWord(state.joint) && isWord(state.noun, noun); });
    return found == std::end(all) ? Text() : Text(found->japanese);
}

// "… is new", "… is a file", "there is a file in the folder"
void Grammar::readCopula(Clause& read)
{
    const auto copula = [&](Text text) {
        read.predicate = Predicate(std::move(text), Predicate::Kind::Copula);
    };
    int excess = NoWord; // "too small" is 小さすぎる
    while (is(Tag::Adverb) && !beginsNoun() && !isWord("late")) {
        const bool isState =
            is(Tag::Adjective, 1) || (is(Tag::To, 2) && (is(Tag::Verb, 1) || is(Tag::Participle, 1)));
        if (isWord("too") && isState) { // "too small", "too tired to walk"
            excess = words[at++].number;
            continue;
        }
        read.adverbials.push_back(readAdverb(read));
    }
    if (read.exists) {
        NounPhrase thing = beginsNoun() ? nounPhrase(false) : NounPhrase();
        if (thing.negative) // "there is no need": the verb says it
            std::erase_if(thing.pieces.list, [](const Piece& piece) { return piece.text == u"どの"; });
        read.negative = read.negative || thing.negative;
        while (is(Tag::Preposition) && beginsNoun(1)) {
            Pieces place = prepositionPhrase(OfVerb);
            if (!place.empty() && place.list.back().text.ends_with(u'で'))
                place.list.back().text.back() = u'に';
            read.adverbials.push_back(std::move(place));
        }
        const bool isSomebody =
            isOneOf(thing.head, {"nobody", "no one", "somebody", "someone", "anybody", "anyone"});
        read.predicate = thing.person || isSomebody ? Predicate(u"い", Predicate::Kind::Ichidan)
                                                    : Predicate(u"ある", Predicate::Kind::Aru);
        read.subject = std::move(thing);
        return;
    }
    if (!read.complement.empty()) { // "What is this?"
        copula({});
    } else if (peek() && peek()->surface == u"missing") {
        read.verbWord = words[at++].number; // nobody misses the file, it is not there
        read.predicate = Predicate(u"見つからな", Predicate::Kind::Adjective);
    } else if (isWord("raining") || isWord("snowing")) {
        read.verbWord = words[at].number;
        read.predicate =
            Predicate(isWord("raining") ? u"雨が降ってい" : u"雪が降ってい", Predicate::Kind::Ichidan);
        read.subject.reset();
        ++at;
    } else if ((isWord("off") || isWord("on")) && !beginsNoun(1)) { // "the power is off"
        read.verbWord = words[at].number;
        read.predicate = Predicate(isWord("off") ? u"切れてい" : u"ついてい", Predicate::Kind::Ichidan);
        ++at;
    } else if (isWord("as") && is(Tag::Adjective, 1) && isWord("as", 2) && beginsNoun(3)) { // "as tall as he"
        const EnglishWord& adjective = words[at + 1];
        const int same = words[at].number;
        at += 3;
        read.adverbials.push_back(nounPhrase(false).pieces.add(u"と同じくらい", same));
        const Choice* choice = choiceOf(adjective);
        read.verbWord = adjective.number;
        read.predicate =
            Predicate::of(choice ? platform::fromUtf8(choice->entry.translation) : adjective.surface,
                          choice ? std::string_view(choice->entry.grammar) : "", false);
    } else if (const Liking* liking = likingAt()) { // "good at cooking": 料理が得意
        read.verbWord = words[at].number;
        ++at;
        const int joint = words[at++].number;
        Pieces thing =
            is(Tag::Ing) && !isModifier(0) ? finish(clause(false), Ending::Nominal) : nounPhrase(true).pieces;
        read.adverbials.push_back(thing.add(Text(liking->particle), joint));
        read.predicate = liking->kind == Predicate::Kind::Suru
                             ? Predicate::of(Text(liking->japanese), "vs")
                             : Predicate(Text(liking->japanese), liking->kind);
    } else if (isWord("late") && read.subject && read.subject->person) {
        read.verbWord = words[at++].number; // people are not slow, they come late
        read.predicate = Predicate::of(u"遅れる", "v1");
        if (isWord("for") && beginsNoun(1)) {
            const int joint = words[at++].number;
            read.adverbials.push_back(nounPhrase(false).pieces.add(u"に", joint));
        }
    } else if ((is(Tag::Adjective) || (excess != NoWord && !is(Tag::To))) && !isModifier(0)) {
        const EnglishWord& adjective = words[at++];
        const Choice* choice = choiceOf(adjective);
        const Text text = choice ? platform::fromUtf8(choice->entry.translation) : adjective.surface;
        read.verbWord = adjective.number;
        const std::string_view grammar =
            choice ? std::string_view(choice->entry.grammar) : std::string_view();
        Text bare = text.size() > 1 && text.ends_with(u'の') ? text.substr(0, text.size() - 1) : text;
        read.predicate =
            text.ends_with(u'る') ? Predicate::of(text, "") : Predicate::of(std::move(bare), grammar, false);
        if (adjective.lemma == "complete") // the action, not how it is: 完了する
            read.predicate = Predicate::of(u"完了する", "vs");
        else if (text.ends_with(u'た'))
            read.predicate = Predicate(text.substr(0, text.size() - 1) + u"てい", Predicate::Kind::Ichidan);
        if (excess != NoWord) {
            const Text stem = read.predicate->stemForm(); // 小さく, 静かに
            read.verbText = read.predicate->isVerb() ? stem : stem.substr(0, stem.size() - 1);
            read.predicate = Predicate(read.verbText + u"すぎ", Predicate::Kind::Ichidan);
            read.helperWord = excess;
        }
        const bool careful = adjective.lemma == "careful";
        if (read.imperative || careful) // 注意する, 静かにする
            read.predicate = careful ? Predicate::of(u"注意する", "vs")
                                     : Predicate::of(read.predicate->stemForm() + u"する", "vs");
        const bool avoids = is(Tag::Not) && is(Tag::To, 1);
        if (avoids || (careful && is(Tag::To))) { // "careful not to drop it"
            at += avoids ? 2 : 1;
            Clause action = clause(false);
            action.negative = action.negative != avoids;
            read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように"));
        } else if (is(Tag::To) && !read.negative &&
                   isOneOf(adjective.lemma, {"happy", "glad", "pleased", "delighted"})) {
            ++at; // "happy to help": 喜んで
            Clause action = clause(false);
            action.subject = std::move(read.subject);
            action.front = std::move(read.front);
            action.past = read.past;
            action.imperative = false;
            action.adverbials.push_back({u"喜んで", adjective.number});
            read = std::move(action);
            return;
        }
        if (excess != NoWord && is(Tag::To) && is(Tag::Verb, 1)) { // "too tired to walk": 疲れすぎて歩けない
            ++at;
            Clause action = clause(false);
            if (action.predicate) {
                read.adverbials.push_back(
                    Pieces(read.verbText, read.verbWord).add(u"すぎて", std::exchange(excess, NoWord)));
                read.predicate = action.predicate->potential();
                read.negative = !read.negative;
                read.verbWord = action.verbWord;
                read.verbText = action.verbText;
                read.helperWord = NoWord;
                read.object = std::move(action.object);
                read.adverbials.insert(read.adverbials.begin(), action.adverbials.begin(),
                                       action.adverbials.end());
                if (read.subject && read.subject->head == "it")
                    read.subject.reset();
                return;
            }
        }
        // "It is easy to use": the action is what is easy.
        if (is(Tag::To) || (is(Tag::Subordinator) && isWord("that"))) {
            ++at;
            const Clause action = clause(words[at - 1].lemma == "that");
            const bool empty = read.subject && read.subject->head == "it";
            Pieces done = finish(action, excess == NoWord ? Ending::Nominal : Ending::Attributive);
            if (empty || !read.subject)
                read.subject = NounPhrase{std::move(done)};
            else
                read.adverbials.push_back(done.add(excess == NoWord ? u"に" : u"には"));
        }
    } else if (beginsNoun()) {
        NounPhrase noun = nounPhrase(true);
        read.negative = read.negative || noun.negative;
        read.complement = std::move(noun.pieces);
        copula({});
    } else if (isWord("to") && beginsNoun(1) && words[at - 1].form == EnglishForm::Participle) {
        read.adverbials.push_back(prepositionPhrase(OfVerb)); // "have been to Paris"
        read.predicate = Predicate(u"行ったことがある", Predicate::Kind::Aru);
    } else if (const Text state = stateAt(); !state.empty()) { // "out of order"
        at += is(Tag::Determiner, 1) ? 2 : 1;
        read.complement = {state, words[at++].number};
        copula({});
    } else if (isWord("out of") && is(Tag::Noun, 1)) { // 用紙切れ
        const int number = words[at++].number;
        read.complement = nounPhrase(false).pieces.add(u"切れ", number);
        copula({});
    } else if (is(Tag::Preposition) && beginsNoun(1)) {
        Pieces place = prepositionPhrase(OfVerb);
        if (!place.empty() && place.list.back().text.ends_with(u'で'))
            place.list.back().text.back() = u'に';
        read.adverbials.push_back(std::move(place));
        read.predicate = read.subject && read.subject->person ? Predicate(u"い", Predicate::Kind::Ichidan)
                                                              : Predicate(u"ある", Predicate::Kind::Aru);
    } else if (is(Tag::To)) { // "The purpose is to save time"
        ++at;
        read.complement = finish(clause(false), Ending::Nominal);
        copula({});
    } else {
        read.predicate = Predicate(u"ある", Predicate::Kind::Aru);
    }
    // "It is cold": nothing that is cold.
    const std::string before = read.verbWord != NoWord ? words[at - 1].lemma : std::string();
    if (read.subject && read.subject->head == "it" &&
        isOneOf(before, {"cold", "hot", "warm", "cool", "sunny", "dark", "late"})) {
        read.subject.reset();
        if (before == "cold" && excess == NoWord)
            read.predicate = Predicate(u"寒", Predicate::Kind::Adjective);
    }
    Clause rest;
    readRest(rest, nullptr, false);
    read.adverbials.insert(read.adverbials.end(), rest.adverbials.begin(), rest.adverbials.end());
    read.times.insert(read.times.end(), rest.times.begin(), rest.times.end());
}

Pieces Grammar::prepositionPhrase(PrepositionUse use, const EnglishWord* verb, bool* isTime)
{
    const EnglishWord& word = words[at++];
    Text text = preposition(word.lemma, use, style);
    // "after saving files" is an action, "with running water" a thing.
    const bool isAction =
        !isModifier(0) || isOneOf(word.lemma, {"by", "after", "before", "without", "for", "of", "when"});
    if (is(Tag::Ing) && isAction) {
        const Clause done = clause(false);
        const bool usual = !hasWording(word.lemma, use, style);
        if (usual && use != OfNoun && word.lemma == "before")
            return finish(done, Ending::Attributive).add(u"前に", word.number);
        if (usual && use != OfNoun && word.lemma == "after")
            return finish(done, Ending::Past).add(u"後に", word.number);
        if (usual && use != OfNoun && word.lemma == "for") { // a reason, or a purpose
            const bool isReason = verb && isOneOf(verb->lemma, {"arrest", "fine", "blame", "punish",
                                                                "criticize", "praise", "apologize", "thank"});
            return finish(done, isReason ? Ending::Past : Ending::Attributive).add(u"ために", word.number);
        }
        Pieces action = finish(done, Ending::Nominal);
        if (word.lemma == "by")
            text = use == OfNoun ? u"による" : u"によって";
        return action.add(std::move(text), word.number);
    }
    NounPhrase noun = nounPhrase(word.lemma == "of" || use == OfNoun);
    if (word.lemma == "than" && noun.pronoun && (is(Tag::Do) || is(Tag::Be)) &&
        (!peek(1) || is(Tag::Punctuation, 1)))
        ++at; // "than I do"
    const bool usual = !hasWording(word.lemma, use, style);
    if (usual && use != OfNoun) {
        if (word.lemma == "under" && noun.pieces.text().ends_with(u'歳'))
            text = u"未満で";
        const bool isPoint = isOneOf(noun.head, {"end", "beginning", "start"});
        if (isOneOf(word.lemma, {"in", "on", "at"}) &&
            (noun.time || isPoint || (verb && isState(verb->lemma))))
            text = u"に";
        if (word.lemma == "by" && (noun.time || isPoint))
            text = u"までに";
        if (word.lemma == "by" && noun.pieces.text().ends_with(u'%')) // "grew by 4 percent"
            text.clear();
        if (isTime)
            *isTime = noun.time && isOneOf(word.lemma, {"in", "on", "at", "by"});
        if (word.lemma == "by" && words[at - 1].tag == Tag::Noun && words[at - 2].tag == Tag::Preposition &&
            isOneOf(noun.head,
                    {"train", "bus", "car", "taxi", "plane", "ship", "fax", "phone", "telephone", "email",
                     "e-mail", "mail", "bicycle", "subway", "credit card", "boat", "air", "hand"}))
            text = u"で"; // "by train"
        if (word.lemma == "with" && verb && verb->lemma == "comply")
            text = u"に";
        else if (word.lemma == "with" && (noun.person || (verb && takesPerson(verb->lemma))))
            text = u"と";
        else if (word.lemma == "with" && verb && verb->tag == Tag::Have) // "a problem with the delivery"
            text = u"に";
        const bool isLater = word.lemma == "after" && noun.counted;
        if (isLater) // "after ten minutes"
            text = u"後に";
        if (word.lemma == "for" && noun.time) {
            const Text when = noun.pieces.text();
            const bool isMonth = when.ends_with(u'月') && !when.ends_with(u"か月");
            text = isMonth                 ? (use == OfNoun ? u"の" : u"に") // "the invoice for March"
                   : when.ends_with(u'間') ? u""
                                           : u"間";
        }
    }
    if (word.lemma == "under" && use == OfNoun && noun.pieces.text().ends_with(u'歳'))
        text = u"未満の";
    if (word.lemma == "of" && use != OfNoun)
        text = verb ? u"から" : u"の"; // "consists of"
    return noun.pieces.add(std::move(text), word.number);
}

// "from 1 to 99", "near the window or in the sun"
void Grammar::readAdverbial(Clause& read, const EnglishWord* verb)
{
    const bool isStart = isWord("from");
    bool isTime = false;
    Pieces phrase = prepositionPhrase(OfVerb, verb, &isTime);
    if (isStart && isWord("to") && beginsNoun(1) && !is(Tag::Verb, 1)) {
        const int number = words[at++].number;
        phrase.add(nounPhrase(false).pieces).add(u"まで", number);
    }
    while (is(Tag::Coordinator) && is(Tag::Preposition, 1) && beginsNoun(2)) {
        const EnglishWord& joint = words[at++];
        phrase.add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number)
            .add(prepositionPhrase(OfVerb, verb));
    }
    (isTime ? read.times : read.adverbials).push_back(std::move(phrase));
}

// What something becomes or stays: "makes it easier to start", "remains open".
void Grammar::readState(Clause& read, const EnglishWord& verb)
{
    const EnglishWord& word = words[at++];
    const Choice* choice = choiceOf(word);
    const Text text = choice ? platform::fromUtf8(choice->entry.translation) : word.surface;
    const Predicate state = Predicate::of(text, choice ? choice->entry.grammar : "", false);
    if (isOneOf(verb.lemma, {"remain", "stay"})) {
        read.complement = adjectiveText(word);
        read.predicate = Predicate(u"まま", Predicate::Kind::Copula);
    } else if (!read.object.empty() && isOneOf(verb.lemma, {"make", "keep"})) {
        read.complement = {state.stemForm(), word.number};
        read.predicate = Predicate::of(u"する", "vs-i");
        if (is(Tag::To) && read.object.text() == pronoun("it", style)) { // "it" is the action that follows
            ++at;
            read.object = finish(clause(false), Ending::Nominal);
        }
    } else if (isOneOf(verb.lemma, {"look", "seem"}) && text.ends_with(u'た')) {
        read.adverbials.push_back({text + u"ように", word.number}); // "looks tired"
    } else {
        read.adverbials.push_back({state.stemForm(), word.number});
    }
    if (read.predicate)
        read.verbText = read.predicate->plain();
}

// "… to save the file" behind a verb; false when there is none.
bool Grammar::readInfinitive(Clause& read, const EnglishWord* verb)
{
    const std::size_t to = is(Tag::Not) ? 1 : 0; // "told me not to wait"
    if (!is(Tag::To, to) || !(is(Tag::Verb, to + 1) || is(Tag::Be, to + 1) || is(Tag::Have, to + 1) ||
                              is(Tag::Do, to + 1) || is(Tag::Adverb, to + 1)))
        return false;
    at += to;
    const int number = words[at++].number;
    Clause action = clause(false);
    action.negative = action.negative != (to > 0);
    const bool wanted =
        verb &&
        isOneOf(verb->lemma, {"like",   "decide", "plan",     "agree",   "learn",    "promise", "refuse",
                              "hope",   "wish",   "continue", "forget",  "remember", "begin",   "start",
                              "expect", "intend", "allow",    "enable",  "help",     "ask",     "permit",
                              "cause",  "choose", "prefer",   "attempt", "fail",     "hesitate"});
    const bool orders = verb && !read.object.empty() &&
                        isOneOf(verb->lemma, {"order", "tell", "ask", "request", "advise", "urge", "warn",
                                              "instruct", "remind"});
    if (verb && !read.object.empty() && isOneOf(verb->lemma, {"want", "like"}) && action.predicate) {
        // "want you to read it": 読んでほしい
        read.adverbials.push_back(std::exchange(read.object, {}).add(u"に"));
        read.adverbials.insert(read.adverbials.end(), action.adverbials.begin(), action.adverbials.end());
        read.times.insert(read.times.end(), action.times.begin(), action.times.end());
        read.object = action.object;
        read.quoted = action.quoted;
        read.complement = action.complement;
        read.verbWord = action.verbWord;
        read.verbText = action.verbText;
        read.helperWord = verb->number;
        read.predicate = Predicate(action.predicate->te() + u"ほし", Predicate::Kind::Adjective);
    } else if (orders) { // "ordered the company to pay"
        read.adverbials.push_back(std::exchange(read.object, {}).add(u"に"));
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように", number));
        if (isOneOf(verb->lemma, {"order", "ask"})) {
            read.predicate =
                verb->lemma == "ask" ? Predicate::of(u"頼む", "v5m") : Predicate::of(u"命じる", "v1");
            read.verbText = read.predicate->plain();
        }
    } else if (verb && verb->tag == Tag::Participle && verb->lemma == "expect") { // "is expected to rise"
        read.quoted = true;
        read.object = finish(action, Ending::Plain).add(u"と", number);
    } else if (wanted && !read.object.empty()) { // "allows you to save"
        read.object.add(u"が").add(finish(action, Ending::Nominal));
    } else if (wanted) {
        read.object = finish(action, Ending::Nominal);
    } else {
        const bool isDuration = verb && verb->lemma == "take" && read.object.empty(); // 着くのに1時間かかる
        read.adverbials.push_back(
            finish(action, Ending::Attributive).add(isDuration ? u"のに" : u"ために", number));
    }
    return true;
}

// What somebody says. "She said that she …": Japanese names her once.
Clause Grammar::saidBy(const Clause& speaker)
{
    Clause said = clause();
    if (!said.subject || !said.subject->pronoun || !speaker.subject)
        return said;
    const std::string &inner = said.subject->head, &outer = speaker.subject->head;
    const bool isSame = speaker.subject->pronoun ? inner == outer : isOneOf(inner, {"it", "he", "she"});
    if (isSame)
        said.subject.reset();
    return said;
}

// "made me wait": a verb without "to" behind the object.
bool Grammar::isMadeTo(const EnglishWord* verb, const Clause& read) const
{
    return verb && verb->lemma == "make" && !read.object.empty() && is(Tag::Verb) &&
           words[at].form == EnglishForm::Base;
}

// "had my car repaired", but not "has a car made in Japan"
bool Grammar::isDoneByOthers() const
{
    std::size_t i = 0;
    while (is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Noun, i))
        ++i;
    return is(Tag::Participle, i) && peek() && !possessive(words[at].lemma, style).empty() &&
           (!peek(i + 1) || !is(Tag::Preposition, i + 1));
}

// Objects and everything else behind the verb.
void Grammar::readRest(Clause& read, const EnglishWord* verb, bool passive)
{
    const auto isSaid = [&] {
        return verb && isOneOf(verb->lemma, {"say", "think", "believe", "know", "feel", "hope", "suggest",
                                             "understand", "consider", "assume", "doubt"});
    };
    while (const EnglishWord* word = peek()) {
        if (isSaid() && read.object.empty() && !passive && beginsNoun() && endsAsSubject(0)) {
            read.quoted = true; // "I think this is good"
            read.object = finish(saidBy(read), Ending::Plain).add(u"と");
            if (verb->lemma == "doubt") { // 来ると思わない
                read.predicate = Predicate::of(u"思う", "v5u");
                read.verbText = read.predicate->plain();
                read.negative = !read.negative;
            }
        } else if (verb && isOneOf(verb->lemma, {"make sure", "ensure"}) && read.object.empty() &&
                   beginsNoun() && endsAsSubject(0)) {
            read.object = finish(clause(), Ending::Nominal);
        } else if (verb && verb->lemma == "let" && !read.object.empty() && isWord("know")) {
            ++at; // "let us know"
            read.adverbials.push_back(std::exchange(read.object, {}).add(u"に"));
            read.predicate = Predicate::of(u"知らせる", "v1");
            read.verbText = read.predicate->plain();
        } else if (verb && verb->lemma == "let" && read.imperative && is(Tag::Verb) &&
                   isOneOf(words[at - 1].lemma, {"me", "us"})) { // "let me help you": 助けさせてください
            Clause offer = clause(false);
            if (offer.predicate)
                offer.predicate = offer.predicate->causative();
            offer.imperative = true;
            read = std::move(offer);
            return;
        } else if (verb && verb->lemma == "let" && !read.object.empty() &&
                   is(Tag::Verb)) { // "lets you share"
            Clause action = clause(false);
            if (action.predicate)
                action.predicate = action.predicate->potential();
            read.adverbials.push_back(std::exchange(read.object, {})
                                          .add(u"が")
                                          .add(finish(action, Ending::Attributive))
                                          .add(u"ように"));
            read.predicate = Predicate::of(u"する", "vs");
        } else if (verb && word->lemma == "if" && word->tag == Tag::Subordinator &&
                   (isOneOf(verb->lemma, {"ask", "wonder", "see"}) ||
                    (verb->lemma == "know" && read.negative)) &&
                   beginsNoun(1) && endsAsSubject(1)) { // "asked if I was tired"
            const int number = word->number;
            ++at;
            if (!read.object.empty())
                read.adverbials.push_back(std::exchange(read.object, {}).add(u"に"));
            Clause asked = clause();
            const bool isNoun = asked.predicate && asked.predicate->kindOf() == Predicate::Kind::Copula;
            read.object = finish(asked, isNoun && !asked.past ? Ending::Attributive : Ending::Plain);
            read.object.add(u"かどうか", number);
        } else if (verb && verb->lemma == "result" && read.object.empty() && isWord("in") && beginsNoun(1)) {
            ++at; // "may result in injury"
            read.object = nounPhrase(true).pieces;
            read.predicate = Predicate::of(u"もたらす", "v5s");
            read.verbText = read.predicate->plain();
        } else if (isMadeTo(verb, read)) { // "made me wait"
            const EnglishWord& action = words[at];
            Clause done = clause(false);
            if (!done.predicate)
                return;
            if (!done.object.empty())
                read.adverbials.push_back(std::exchange(read.object, done.object).add(u"に"));
            read.adverbials.insert(read.adverbials.end(), done.adverbials.begin(), done.adverbials.end());
            read.times.insert(read.times.end(), done.times.begin(), done.times.end());
            read.predicate = done.predicate->causative();
            read.verbText = read.predicate->plain();
            read.verbWord = action.number;
        } else if (verb && verb->tag == Tag::Have && !read.object.empty() && word->tag == Tag::Participle) {
            read.predicate = Predicate(verbOf(*word, true).te() + u"もらう", Predicate::Kind::Godan);
            read.verbText = read.predicate->plain();
            read.verbWord = word->number;
            ++at;
        } else if (verb && !read.object.empty() && isOneOf(verb->lemma, {"see", "hear", "watch", "notice"}) &&
                   (word->tag == Tag::Ing || word->tag == Tag::Verb)) { // "saw him crossing the street"
            const bool goesOn = word->tag == Tag::Ing;
            Clause seen = clause(false);
            if (!seen.predicate)
                return;
            if (goesOn)
                seen.predicate = seen.predicate->progressive();
            read.object.add(u"が").add(finish(seen, Ending::Attributive)).add(u"の");
        } else if (verb && (isDay() || isRepeated()) &&
                   beginsNoun()) { // "will open a factory next year", "was shipped yesterday"
            read.times.push_back(nounPhrase(false).pieces);
        } else if (verb && read.object.empty() && !passive && beginsNoun()) {
            NounPhrase noun = verb->tag == Tag::Have && isDoneByOthers() ? simpleNoun() : nounPhrase(false);
            read.negative = read.negative || noun.negative;
            if (read.negative || read.question) // "don't have any money"
                std::erase_if(noun.pieces.list, [](const Piece& piece) { return piece.text == u"任意の"; });
            if (noun.negative) // "has no problems": the verb says it
                std::erase_if(noun.pieces.list, [](const Piece& piece) { return piece.text == u"どの"; });
            if (beginsNoun() && !is(Tag::Adverb) && !isDay() && !isRepeated()) { // "give me the book"
                read.adverbials.push_back(noun.pieces.add(u"に"));
                noun = nounPhrase(false);
            }
            const bool isAmount = noun.pieces.text().ends_with(u'%') &&
                                  isOneOf(verb->lemma, {"rise", "fall", "increase", "decrease", "grow",
                                                        "drop", "decline", "climb", "gain", "lose"});
            if (read.negative && noun.head == "anything") { // "did not say anything"
                read.adverbials.push_back({u"何も", words[at - 1].number});
            } else if (verb->tag == Tag::Have && noun.person && !noun.pronoun) { // "has two brothers"
                read.adverbials.insert(read.adverbials.begin(), noun.pieces.add(u"が"));
                read.predicate = Predicate(u"い", Predicate::Kind::Ichidan);
                read.verbText = read.predicate->plain();
            } else if (verb->tag == Tag::Have && isThere(noun.head)) { // "have any questions"
                for (Piece& piece : noun.pieces.list)
                    if (piece.text == u"任意の")
                        piece.text = read.negative ? u"" : u"何か";
                read.adverbials.insert(read.adverbials.begin(), noun.pieces.add(u"が"));
                read.predicate = Predicate(u"ある", Predicate::Kind::Aru);
                read.verbText = read.predicate->plain();
                if (read.subject && read.subject->head == "you")
                    read.subject.reset();
            } else if (isAmount) {
                read.adverbials.push_back(noun.pieces);
            } else if (noun.time && verb->lemma == "take") { // "takes two hours"
                read.adverbials.push_back(noun.pieces);
                read.predicate = Predicate::of(u"かかる", "v5r");
                read.verbText = read.predicate->plain();
            } else if (noun.time && noun.head != "time" &&
                       !isOneOf(verb->lemma, {"spend", "save", "take", "set", "change", "enter"}))
                read.adverbials.push_back(noun.pieces);
            else
                read.object = std::move(noun.pieces);
            const Choice* meaning = choiceOf(*verb);
            if (verb->lemma == "play" && meaning && meaning->dictionary == 1 && !read.object.empty()) {
                const bool isInstrument = isOneOf(noun.head, {"piano", "guitar", "violin", "organ", "cello"});
                const bool isRecord =
                    isOneOf(noun.head, {"music", "video", "song", "file", "recording", "movie", "sound", "cd",
                                        "dvd", "role", "part", "tape"});
                if (isInstrument || !isRecord) { // テニスをする
                    read.predicate =
                        isInstrument ? Predicate::of(u"弾く", "v5k") : Predicate::of(u"する", "vs-i");
                    read.verbText = read.predicate->plain();
                }
            }
            if (verb->lemma == "leave" && meaning && meaning->dictionary == 1 &&
                isOneOf(noun.head, {"house", "home", "office", "room", "station", "company", "school",
                                    "country", "town", "hotel", "building"})) {
                read.predicate = Predicate::of(u"出る", "v1"); // not 残す
                read.verbText = read.predicate->plain();
            }
            if (verb->lemma == "meet" && meaning && meaning->dictionary == 1 && !isRequired(noun.head)) {
                read.predicate = Predicate::of(u"会う", "v5u"); // people; what is required is 満たす
                read.verbText = read.predicate->plain();
            }
        } else if (word->tag == Tag::Preposition && (beginsNoun(1) || is(Tag::Ing, 1))) {
            readAdverbial(read, verb);
        } else if (readInfinitive(read, verb)) {
            continue;
        } else if ((word->tag == Tag::Subordinator || word->tag == Tag::Relative) && word->lemma == "that" &&
                   verb) {
            const int number = word->number;
            ++at;
            if (!read.object.empty()) // "told him that"
                read.adverbials.push_back(std::exchange(read.object, {}).add(u"に"));
            const Clause said = saidBy(read);
            read.quoted =
                isOneOf(verb->lemma, {"say", "think", "believe", "tell", "know", "feel", "hope", "expect",
                                      "suggest", "report", "state", "understand", "consider", "assume",
                                      "announce", "explain", "claim", "argue", "add"});
            read.object.add(finish(said, read.quoted ? Ending::Plain : Ending::Attributive)
                                .add(read.quoted ? u"と" : u"こと", number));
        } else if (word->tag == Tag::Punctuation && word->lemma == ":" && verb && read.object.empty() &&
                   peek(1)) {
            ++at; // "comprising: a sensor"
        } else if (word->tag == Tag::Ing && verb && read.object.empty() && !passive) { // "stop running"
            read.object = finish(clause(false), Ending::Nominal);
            while (is(Tag::Punctuation) &&
                   (is(Tag::Ing, 1) || (is(Tag::Coordinator, 1) && is(Tag::Ing, 2)))) {
                at += is(Tag::Coordinator, 1) ? 2 : 1;
                read.object.add(u"、").add(finish(clause(false), Ending::Nominal));
            }
        } else if (word->tag == Tag::Adjective && verb && !isModifier(0)) { // "become large"
            readState(read, *verb);
        } else if (word->tag == Tag::Adverb) {
            Pieces how = readAdverb(read);
            while (is(Tag::Coordinator) && is(Tag::Adverb, 1) && // "slowly and carefully"
                   (!peek(2) || is(Tag::Punctuation, 2) || is(Tag::Preposition, 2))) {
                const EnglishWord& joint = words[at++];
                how.add(conjunction(joint.lemma, BetweenAdverbs, style), joint.number).add(readAdverb(read));
            }
            read.adverbials.push_back(std::move(how));
        } else if (word->tag == Tag::Preposition && verb) { // "turn it off"
            ++at;
        } else if (!verb && beginsNoun() && read.adverbials.empty() && !is(Tag::Pronoun)) {
            read.adverbials.push_back(nounPhrase(false).pieces); // "is ready today"
        } else if ((word->tag == Tag::Question || (word->tag == Tag::Relative && word->lemma == "where")) &&
                   verb &&
                   (read.object.empty() ||
                    isOneOf(verb->lemma, {"tell", "ask", "show", "teach"}))) { // "know how to save"
            const int number = word->number;
            const bool how = word->lemma == "how";
            if (!read.object.empty()) // "tell me where"
                read.adverbials.push_back(std::exchange(read.object, {}).add(u"に"));
            std::string asks = word->lemma;
            ++at;
            const bool isAmount =
                how && (isWord("much") || isWord("long") || isWord("far") || isWord("often"));
            const Text amount = isWord("much") ? u"いくら" : u"どのくらい";
            at += isAmount ? 1 : 0;
            const bool isAdvice = is(Tag::To); // "what to do"
            at += isAdvice ? 1 : 0;
            Clause action = clause();
            Pieces asked(isAmount ? amount : how && isAdvice ? Text() : questionWord(asks), number);
            if (asks == "where") {
                const auto verbPlace = std::ranges::find(words, action.verbWord, &EnglishWord::number);
                const bool stays =
                    verbPlace == words.end() || isState(verbPlace->lemma) || verbPlace->lemma == "go";
                asked.add(action.verbWord == NoWord || stays ? u"に" : u"で");
            }
            // Who does it comes first: 彼がどこに住んでいるか
            if (isOneOf(asks, {"what", "who", "which"}) && action.object.empty() &&
                (action.subject || isAdvice))
                action.object = std::move(asked);
            else if (isOneOf(asks, {"what", "who", "which"}) && !action.subject)
                action.subject = NounPhrase{std::move(asked), asks, true};
            else if (!asked.empty())
                action.adverbials.push_back(std::move(asked));
            const bool isCopula = action.predicate && action.predicate->kindOf() == Predicate::Kind::Copula;
            read.object = finish(action, Ending::Attributive);
            if (isCopula && read.object.list.back().text.ends_with(u"である"))
                read.object.list.back().text.resize(read.object.list.back().text.size() - 3);
            read.object.add(how && isAdvice ? u"方法" : isAdvice ? u"べきか" : u"か", number);
        } else {
            return;
        }
    }
}

} // namespace translation::ej
