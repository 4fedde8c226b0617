// Actions and states that hang on another verb: "let it cool", "continue to run", "keep the lid closed".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"
#include "platform/text/cp932.h"

#include <utility>

namespace translation::ej {

// What is done to things that one lets do something.
static constexpr std::pair<std::string_view, std::u16string_view> lettings[] = {
    {"cool", u"冷ます"},    {"cool down", u"冷ます"}, {"dry", u"乾かす"},
    {"soak", u"浸す"},      {"run", u"動かす"},       {"rest", u"寝かせる"},
    {"stand", u"寝かせる"}, {"heat up", u"温める"},   {"warm up", u"温める"}};

// What something becomes or stays: "makes it easier to start", "remains open".
bool Grammar::readState(Clause& read, const EnglishWord& verb)
{
    if ((!read.object.empty() || read.group.passive) && likingAt()) { // "keep it free of dust"
        Clause state;
        readLiking(state);
        read.adverbials.push_back(finish(state, Ending::Attributive).add(u"状態に"));
        return true;
    }
    if (!read.object.empty() && isWord("ready") && is(Tag::Adjective) && !isModifier(0) &&
        isOneOf(verb.lemma, {"have", "keep"})) { // "have your number ready"
        read.verbWord = words[at++].number;
        read.say(Predicate::of(u"用意しておく", "v5k"));
        return true;
    }
    if (verb.lemma == "leave" && !read.object.empty() && (isWord("unattended") || isWord("alone"))) {
        read.verbWord = words[at++].number; // "leave it unattended"
        read.say(Predicate::of(u"放置する", "vs"));
        return true;
    }
    if (!read.object.empty() && isWord("dry") && !isModifier(0) &&
        isOneOf(verb.lemma, {"wipe", "pat", "rub"})) {
        read.verbWord = words[at++].number; // "wipe it dry"
        read.say(Predicate::of(u"拭いて乾かす", "v5s"));
        return true;
    }
    const bool isOpen = isWord("open") && is(Tag::Adjective) && !isModifier(0);
    const bool isClosed = isWord("closed") && is(Tag::Adjective) && !isModifier(0);
    if (!read.object.empty() && (is(Tag::Participle) || isOpen || isClosed) &&
        (isOneOf(verb.lemma, {"keep", "leave"}) || (isOpen && verb.tag == Tag::Have))) {
        const EnglishWord& state = words[at++]; // "keep the lid closed": 閉じたままにする
        read.complement = {(isOpen     ? Text(u"開けた")
                            : isClosed ? Text(u"閉じた")
                                       : verbOf(state, true).past()) +
                               u"ままに",
                           state.number};
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    if (!read.object.empty() && is(Tag::Ing) && isOneOf(verb.lemma, {"keep", "leave"})) {
        const EnglishWord& state = words[at++]; // "leave the engine running": 動かしたままにする
        const Text kept(valueFor(lettings, state.lemma));
        read.complement = {(kept.empty() ? verbOf(state, false) : Predicate::of(kept, "v5s")).past() +
                               u"ままに",
                           state.number};
        read.say(Predicate::of(u"する", "vs-i"));
        return true;
    }
    if (isWord("too") && is(Tag::Adjective, 1) && !isModifier(1) && read.object.empty() &&
        isOneOf(verb.lemma,
                {"look", "seem", "appear", "feel", "taste", "sound", "set"})) { // "looks too bright"
        const int too = words[at].number;
        const Text stem = qualityOf(words[at + 1]).stemForm();
        const Text how = verb.lemma == "set" ? u"すぎる値に" : u"すぎるように"; // "is set too high"
        read.adverbials.push_back(
            Pieces(stem.substr(0, stem.size() - 1), words[at + 1].number).add(how, too));
        at += 2;
        return true;
    }
    if (read.group.passive && is(Tag::Participle) && isOneOf(verb.lemma, {"keep", "store"})) {
        const EnglishWord& state = words[at++]; // "must be kept refrigerated"
        read.adverbials.push_back({verbOf(state, true).passive().past() + u"状態で", state.number});
        return true;
    }
    if (isWord("too") && is(Tag::Adjective, 1) && !isModifier(1) && read.object.empty() &&
        isOneOf(verb.lemma, {"get", "become", "grow"})) { // "gets too warm": 温かくなりすぎる
        read.excess = words[at].number;
        read.complement = {qualityOf(words[at + 1]).stemForm(), words[at + 1].number};
        read.say(Predicate::of(u"なる", "v5r"));
        at += 2;
        return true;
    }
    Pieces degree; // "becomes extremely hot"
    if (is(Tag::Adverb) && is(Tag::Adjective, 1) && !isModifier(1) && !isWord("too"))
        degree = readAdverb(read);
    if (!is(Tag::Adjective) || isModifier(0))
        return false;
    const EnglishWord& word = words[at++];
    const Choice* choice = choiceOf(word);
    const Text text = choice ? platform::fromUtf8(choice->entry.translation) : word.surface;
    const Predicate state = text.ends_with(u'の') ? stateOf(word) : qualityOf(word);
    if (isOneOf(verb.lemma, {"remain", "stay"})) {
        read.complement = adjectiveText(word);
        read.predicate = Predicate(u"まま", Predicate::Kind::Copula);
    } else if (!read.object.empty() && isOneOf(verb.lemma, {"make", "keep", "leave", "have"})) {
        const bool isDone = text.ends_with(u'た');
        const bool isLess = at > 1 && earlier(2).lemma == "less"; // "makes it less bright"
        const Text less = state.kindOf() == Predicate::Kind::Adjective ? u"なく" : u"でなく";
        read.complement = {isDone   ? text + u"状態に"
                           : isLess ? state.attributive().substr(0, state.attributive().size() - 1) +
                                          (less == u"なく" ? u"くなく" : less)
                                    : state.stemForm(),
                           word.number};
        if (is(Tag::Coordinator) && is(Tag::Adjective, 1) && !isModifier(1)) { // "make it brighter or darker"
            const EnglishWord& joint = words[at];
            at += 2;
            read.complement.add(conjunction(joint.lemma, BetweenNouns, style), joint.number)
                .add(qualityOf(earlier(1)).stemForm(), earlier(1).number);
        }
        read.predicate = verb.lemma == "keep" && !isDone ? Predicate::of(u"保つ", "v5t") // 温かく保つ
                                                         : Predicate::of(u"する", "vs-i");
        const bool isIt = read.object.text() == pronoun("it", style);
        if (isIt && isWord("for") && beginsNoun(1)) { // "makes it harder for small companies to export"
            const std::size_t start = at++;
            Clause action;
            action.subject = nounPhrase(false);
            if (is(Tag::To)) {
                ++at;
                readVerb(action);
                read.object = finish(action, Ending::Nominal);
            } else {
                at = start;
            }
        }
        if (is(Tag::To) && isIt) { // "it" is the action that follows
            ++at;
            read.object = finish(clause(false), Ending::Nominal);
        }
    } else if (text.ends_with(u"のある")) { // "becomes binding": 拘束力を持つように
        read.adverbials.push_back(degree.add(text.substr(0, text.size() - 3) + u"を持つように", word.number));
    } else if (isOneOf(verb.lemma, {"go", "get", "turn", "grow"}) &&
               !isOneOf(word.lemma, {"fast", "slow", "quick"})) { // "goes dark"
        read.adverbials.push_back(degree.add(state.stemForm(), word.number));
        read.predicate = Predicate::of(u"なる", "v5r");
    } else if (isOneOf(verb.lemma, {"look", "seem"}) && text.ends_with(u'た')) {
        read.adverbials.push_back({text + u"ように", word.number}); // "looks tired"
    } else {
        if (verb.lemma == "look" && read.object.empty()) // "looks great"
            read.say(Predicate::of(u"見える", "v1"));
        const bool isDone = text.ends_with(u'た'); // 濁って, not 濁ったに
        read.adverbials.push_back(
            degree.add(text.ends_with(u"とした") && verb.lemma == "become" // パリッとなる
                           ? text.substr(0, text.size() - 2)
                           : isDone           ? text.substr(0, text.size() - 1) + u"て"
                             : state.isVerb() ? state.te() // 異なって見える
                                              : state.stemForm(),
                       word.number));
    }
    if (read.predicate)
        read.verbText = read.predicate->plain();
    return true;
}

// "keeps stopping": 停止し続ける. Empty for other verbs.
static Text phaseOf(const std::string& verb)
{
    static constexpr std::pair<std::string_view, std::u16string_view> phases[] = {
        {"keep", u"続け"}, {"continue", u"続け"}, {"start", u"始め"}, {"begin", u"始め"}};
    return Text(valueFor(phases, verb));
}

// "… to save the file" behind a verb; false when there is none.
bool Grammar::readInfinitive(Clause& read, const EnglishWord* verb)
{
    const std::size_t to = is(Tag::Not) ? 1 : 0; // "told me not to wait"
    if (!is(Tag::To, to) || !(is(Tag::Verb, to + 1) || is(Tag::Be, to + 1) || is(Tag::Have, to + 1) ||
                              is(Tag::Do, to + 1) || is(Tag::Adverb, to + 1)))
        return false;
    at += to;
    const bool isAvoided = to > 0 || words[at].lemma.find("not ") != std::string::npos; // "in order not to"
    const int number = words[at++].number;
    hasGap = read.hasGap && read.object.empty();
    Clause action;
    if (verb && read.group.passive && is(Tag::Be)) { // "is found to be damaged": no order
        VerbGroup infinitive;
        infinitive.begun = true;
        hasGap = false;
        action.lacksSubject = true;
        readVerb(action, infinitive);
    } else {
        action = actionsJoined();
    }
    action.negative = action.negative != isAvoided;
    if (isAvoided)
        leaveOut(action.object, u"任意の"); // "not to leave any bubbles"
    leaveAnyOut(action);
    const bool hasObject = !read.object.empty();
    if (const Text phase = verb ? phaseOf(verb->lemma) : Text();
        !phase.empty() && !hasObject && action.predicate &&
        action.predicate->isVerb()) { // "continues to run"
        read.adopt(action);
        read.object = action.object;
        read.say(Predicate(action.predicate->stemForm() + phase, Predicate::Kind::Ichidan));
    } else if (verb && verb->lemma == "make sure" && isAvoided) { // "Make sure not to miss the deadline"
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように", number));
        read.say(Predicate(u"", Predicate::Kind::Suru));
    } else if (verb && hasObject && isOneOf(verb->lemma, {"wait", "wait for"})) { // "wait for it to stop"
        read.object.add(u"が").add(finish(action, Ending::Attributive)).add(u"の", number);
    } else if (verb && hasObject && isOneOf(verb->lemma, {"want", "like"}) && action.predicate) {
        // "want you to read it": 読んでほしい
        read.objectTo(u"に");
        read.adopt(action);
        read.object = action.object;
        read.quoted = action.quoted;
        read.complement = action.complement;
        read.verbWord = action.verbWord;
        read.verbText = action.verbText;
        read.helperWord = verb->number;
        read.predicate = Predicate(action.predicate->te() + u"ほし", Predicate::Kind::Adjective);
    } else if (verb && verb->lemma == "cause" && hasObject) { // "can cause the printer to vibrate"
        read.adverbials.push_back(std::exchange(read.object, {})
                                      .add(u"が")
                                      .add(finish(action, Ending::Attributive))
                                      .add(u"原因に", number));
        read.say(Predicate::of(u"なる", "v5r"));
    } else if (verb && verb->lemma == "allow" && hasObject && read.subject && read.subject->empty() &&
               action.predicate) { // "Changing lenses may allow dirt to enter it"
        read.subject->pieces = std::exchange(read.object, action.object);
        read.subject->indefinite = true;
        read.adopt(action);
        read.say(*action.predicate);
    } else if (verb && isOneOf(verb->lemma, {"allow", "enable", "permit"}) && hasObject && isToReader &&
               letsReader(read, action)) {
        read.helperWord = number;
    } else if (verb && read.group.passive && isOneOf(verb->lemma, {"need", "require"}) && read.subject) {
        read.front.push_back(finish(action, Ending::Attributive).add(u"には、", number));
        read.subject->indefinite = true; // "is required to start it": 開始するには、…が必要
    } else if (verb && isOneOf(verb->lemma, {"set", "design", "program", "configure", "adjust", "train"})) {
        read.adverbials.push_back(
            finish(action, Ending::Attributive).add(u"ように", number)); // "set to turn off"
    } else if (verb && read.group.passive && read.subject && read.subject->head == "it") {
        read.subject = NounPhrase{finish(action, Ending::Nominal)}; // "It is forbidden to enter"
    } else if (verb && isAmong(Words::Ordering, verb->lemma) &&
               !(verb->lemma == "require" && read.group.passive) && // "is required to confirm it"
               (hasObject || read.hasReceiver ||
                read.group.passive)) { // "ordered the company to pay", "are asked to pay"
        read.objectTo(u"に");
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"ように", number));
        const bool isPolite = read.group.passive && !read.past && !read.group.perfect &&
                              read.group.modal.empty() && read.subject && !read.subject->pronoun &&
                              isOneOf(verb->lemma, {"remind", "ask", "request", "advise", "urge"});
        const bool isAsking = verb->lemma == "ask" && !read.group.passive && read.subject && !read.past &&
                              isOneOf(read.subject->head, {"i", "we"}) &&
                              isOneOf(read.group.modal, {"would", "must"});
        if (isAsking) { // "We would ask you to check it"
            read.group.modal.clear();
            std::erase_if(read.adverbials,
                          [&](const Pieces& piece) { return piece.text() == pronoun("you", style) + u"に"; });
        }
        if (isPolite || isAsking) { // "Employees are reminded to lock the door"
            read.adverbials.back().list.back().text = u"ようお願い";
            read.say(Predicate(u"いたし", Predicate::Kind::Polite));
        } else if (verb->lemma == "ask" && read.group.passive)
            read.say(Predicate::of(u"求める", "v1").passive());
        else if (verb->lemma == "ask")
            read.say(Predicate::of(u"頼む", "v5m"));
        else if (verb->lemma == "order")
            read.say(Predicate::of(u"命じる", "v1"));
        else if (verb->lemma == "require") {
            read.isGiven = false;
            read.say(Predicate::of(u"義務付ける", "v1"));
        }
    } else if (verb && read.group.passive && action.predicate &&
               isOneOf(verb->lemma,
                       {"find", "hold", "deem", "consider", "believe", "know", "say", "report", "think",
                        "estimate", "judge", "determine", "assume"})) { // "is found to be invalid"
        read.quoted = true;
        const bool isNoun = action.predicate->kindOf() == Predicate::Kind::Copula && !action.negative;
        read.object = finish(action, isNoun ? Ending::Attributive : Ending::Plain).add(u"と", number);
        if (isOneOf(verb->lemma, {"find", "determine", "hold"}))
            read.say(Predicate::of(u"判断する", "vs").passive());
    } else if (verb && verb->lemma == "expect" && read.group.passive && !read.past && read.subject &&
               read.subject->person && !read.subject->pronoun && read.group.modal.empty()) {
        read.adverbials.push_back( // "Employees are expected to wear a badge"
            finish(action, Ending::Attributive).add(u"ことが", number));
        read.say(Predicate::of(u"求める", "v1").passive().progressive());
        read.group.passive = false;
    } else if (verb && verb->tag == Tag::Participle && verb->lemma == "expect") { // "is expected to rise"
        read.quoted = true;
        read.object = finish(action, Ending::Plain).add(u"と", number);
    } else if (const Text kept(verb && verb->lemma == "allow" && read.imperative && action.group.verb
                                   ? valueFor(lettings, action.group.verb->lemma)
                                   : u"");
               !kept.empty() && hasObject) { // "Allow the paint to dry": 乾かす
        read.adopt(action);
        read.say(Predicate::of(kept, kept.ends_with(u'る') ? "v1" : "v5s"));
    } else if (verb && verb->lemma == "allow" && read.imperative && !read.negative && hasObject &&
               action.object.empty() && action.predicate &&
               action.predicate->isVerb()) { // "Allow the engine to idle"
        if (!action.object.empty())
            read.adverbials.push_back(std::exchange(read.object, action.object).add(u"に"));
        read.adopt(action);
        read.say(action.predicate->causative());
    } else if (verb && read.group.passive && isOneOf(verb->lemma, {"intend", "design"}) && !is(Tag::Be)) {
        read.adverbials.push_back(finish(action, Ending::Nominal).add(u"を", number));
        read.say(Predicate::of(u"目的とする", "vs-i").progressive()); // "is intended to protect them"
        read.group.passive = false;
    } else if (verb && verb->lemma == "entitle" && hasObject && !read.group.passive) { // 請求する権利を与える
        read.objectTo(u"に");
        read.object = finish(action, Ending::Attributive).add(u"権利", number);
    } else if (verb && isOneOf(verb->lemma, {"allow", "enable"}) && hasObject &&
               makesPossible(read, action)) {
        // The thing is how it can be done.
    } else if (verb && verb->lemma == "afford" && !hasObject) { // "cannot afford to lose it": 失う余裕がない
        read.adverbials.push_back(finish(action, Ending::Attributive).add(u"余裕が", number));
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
        read.group.modal.clear();
    } else if (verb && isAmong(Words::ActionAsObject, verb->lemma) &&
               !(isOneOf(verb->lemma, {"enable", "choose"}) && read.imperative &&
                 hasObject)) { // "decided to go", "allows you to save"
        read.object.add(hasObject ? u"が" : u"").add(finish(action, Ending::Nominal));
    } else {
        const bool isDuration =
            verb && isOneOf(verb->lemma, {"take", "cost"}) && !hasObject; // 着くのに1時間かかる
        Pieces purpose = finish(action, Ending::Attributive).add(isDuration ? u"のに" : u"ために", number);
        if (read.imperative && !read.negative && depth == 1 && read.before.empty() && hasObject)
            read.front.push_back(purpose.add(u"、")); // カーソルを移動するために、キーを使用してください
        else
            read.adverbials.push_back(std::move(purpose));
    }
    return true;
}

// "The app lets you share photos": アプリでは写真を共有できる. False when somebody is allowed to.
bool Grammar::letsReader(Clause& read, const Clause& action) const
{
    const bool isReader = read.object.text() == pronoun("you", style);
    if (!isReader || !read.subject || read.subject->person || read.subject->pronoun || !action.predicate ||
        !action.predicate->isVerb() || read.group.passive)
        return false;
    read.object = action.object;
    read.adopt(action);
    read.subject->pieces.add(u"で");
    read.verbWord = action.verbWord;
    read.verbText = action.verbText;
    read.predicate = action.predicate->potential();
    read.group.modal.clear();
    return true;
}

// "had my car repaired", but not "has a car made in Japan"
bool Grammar::isDoneByOthers() const
{
    std::size_t i = 0;
    while (is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Noun, i) || is(Tag::Pronoun, i))
        ++i;
    const bool isOwn = peek() && (isOneOf(words[at].lemma, {"the", "it", "them"}) ||
                                  !possessive(words[at].lemma, style).empty());
    return is(Tag::Participle, i) && isOwn &&
           (!is(Tag::Preposition, i + 1) || earlier(2).tag == Tag::To || isWord("by", i + 1) ||
            isWord("before", i + 1) || isWord("after", i + 1));
}

// "lets you share", "made me wait", "had the car repaired", "may result in injury"
bool Grammar::readCausedAction(Clause& read, const EnglishWord& verb)
{
    const bool hasObject = !read.object.empty();
    if (verb.lemma == "result" && !hasObject && isWord("in") && beginsNoun(1)) {
        ++at;
        read.object = nounPhrase(true).pieces;
        read.say(Predicate::of(u"もたらす", "v5s"));
        return true;
    }
    if (!hasObject)
        return false;
    if (verb.lemma == "let" && (read.imperative || read.question) && is(Tag::Have) &&
        beginsNoun(1)) { // "let us have your decision"
        ++at;
        read.objectTo(u"に");
        const NounPhrase wanted = nounPhrase(false);
        read.object = wanted.pieces;
        const bool isSaid =
            isOneOf(wanted.head, {"decision", "answer", "reply", "opinion", "comment", "view"});
        read.say(isSaid ? Predicate::of(u"知らせる", "v1") : Predicate::of(u"送る", "v5r"));
        return true;
    }
    if (verb.lemma == "let" && isWord("know")) { // "let us know"
        ++at;
        read.objectTo(u"に");
        read.say(Predicate::of(u"知らせる", "v1"));
        if (isWord("when") && beginsNoun(1)) { // "let us know when it will be shipped"
            const int when = words[at++].number;
            Clause asked = clause();
            asked.times.insert(asked.times.begin(), Pieces(u"いつ", when));
            read.object = finish(asked, Ending::Attributive).add(u"か");
        }
        return true;
    }
    if (verb.lemma == "keep" && peek() &&
        words[at].surface == u"informed") { // "keep us informed of the progress"
        const int informed = words[at++].number;
        read.objectTo(u"に");
        if ((isWord("of") || isWord("about")) && beginsNoun(1)) {
            ++at;
            read.object = nounPhrase(true).pieces;
        }
        read.say(Predicate::of(u"随時知らせる", "v1"));
        read.verbWord = informed;
        return true;
    }
    if (verb.lemma == "help" && is(Tag::Verb) &&
        words[at].form == EnglishForm::Base) { // "help us improve it"
        const Clause action = clause(false);
        read.object.add(u"が").add(finish(action, Ending::Attributive)).add(u"の");
        read.say(Predicate::of(u"助ける", "v1"));
        return true;
    }
    if (verb.lemma == "make" && isWord("a") && isWord("success", 1)) { // "make the event a success"
        read.verbWord = words[at + 1].number;
        at += 2;
        read.say(Predicate::of(u"成功させる", "v1"));
        return true;
    }
    const bool isAsked = verb.tag == Tag::Have && is(Tag::Verb) && words[at].form == EnglishForm::Base &&
                         (earlier(1).isPerson || isAmong(Words::Person, earlier(1).lemma) ||
                          isAmong(Words::Party, earlier(1).lemma));
    if (isAsked) { // "have an electrician check the circuit"
        const int asked = words[at].number;
        Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.objectTo(u"に");
        read.adopt(action);
        read.object = action.object;
        read.say(Predicate(action.predicate->te() + u"もらう", Predicate::Kind::Godan));
        read.verbWord = asked;
        return true;
    }
    if (verb.tag == Tag::Have && is(Tag::Participle) && words[at].surface == u"left") {
        read.verbWord = words[at++].number; // "have only three units left"
        read.objectTo(u"が");
        read.say(Predicate::of(u"残る", "v5r").progressive());
        return true;
    }
    if (verb.tag == Tag::Have && is(Tag::Participle)) {
        const EnglishWord& done = words[at++];
        if (isWord("by") && beginsNoun(1)) { // "have it checked by a mechanic"
            const int by = words[at++].number;
            read.adverbials.push_back(nounPhrase(true).pieces.add(u"に", by));
        }
        read.say(Predicate(verbOf(done, true).te() + u"もらう", Predicate::Kind::Godan));
        read.verbWord = done.number;
        return true;
    }
    const bool isOffer = read.imperative && isOneOf(earlier(1).lemma, {"me", "us"}); // "let me help"
    if (verb.lemma == "let" && is(Tag::Verb) && !isOffer) {
        const bool thing = !earlier(1).isPerson && !isAmong(Words::Person, earlier(1).lemma);
        Clause action = clause(false);
        if (isToReader && letsReader(read, action))
            return true;
        if (const Text kept(thing && action.group.verb ? valueFor(lettings, action.group.verb->lemma) : u"");
            !kept.empty()) { // "let it cool": 冷ます
            read.adopt(action);
            read.say(Predicate::of(kept, kept.ends_with(u'る') ? "v1" : "v5s"));
            return true;
        }
        if ((read.negative || read.imperative) && action.predicate &&
            action.predicate->isVerb()) { // "never let children play"
            read.adopt(action);
            if (!action.object.empty())
                read.adverbials.push_back(std::exchange(read.object, action.object).add(u"に"));
            const bool isCausative = action.predicate->plain().ends_with(u"せる"); // 寝かせる
            read.say(isCausative ? *action.predicate : action.predicate->causative());
            return true;
        }
        if (action.predicate)
            action.predicate = action.predicate->potential();
        read.object.add(u"が").add(finish(action, Ending::Attributive));
        read.objectTo(u"ように");
        read.predicate = Predicate::of(u"する", "vs");
        return true;
    }
    if (verb.lemma != "make" || !is(Tag::Verb) || words[at].form != EnglishForm::Base)
        return false;
    const EnglishWord& action = words[at]; // "made me wait"
    Clause done = clause(false);
    if (!done.predicate)
        return false;
    if (!done.object.empty())
        read.adverbials.push_back(std::exchange(read.object, done.object).add(u"に"));
    read.adopt(done);
    read.say(done.predicate->causative());
    read.verbWord = action.number;
    return true;
}

// "saw him crossing the street"
bool Grammar::readSeenAction(Clause& read, const EnglishWord& verb)
{
    if (read.object.empty() || !isAmong(Words::Perceiving, verb.lemma) || (!is(Tag::Ing) && !is(Tag::Verb)))
        return false;
    const bool goesOn = is(Tag::Ing);
    Clause seen = clause(false);
    if (!seen.predicate)
        return false;
    if (goesOn)
        seen.predicate = seen.predicate->progressive();
    read.object.add(u"が").add(finish(seen, Ending::Attributive)).add(u"の");
    return true;
}

// "stop running, jumping and shouting"
bool Grammar::readActions(Clause& read, bool passive)
{
    if (!read.object.empty())
        return false;
    if (is(Tag::Punctuation) && isWord(":") && peek(1) && read.group.verb == nullptr) {
        ++at; // "comprising: a sensor"
        return true;
    }
    if (!is(Tag::Ing) || passive)
        return false;
    const std::string verb = read.group.verb ? read.group.verb->lemma : std::string();
    const bool isIt = read.subject && !read.subject->person && !read.subject->pronoun;
    if (isOneOf(verb, {"stop", "cease"}) && isIt && !read.negative) { // "stops flashing": 点滅しなくなる
        const Clause action = clause(false);
        if (!action.predicate)
            return false;
        read.adopt(action);
        read.object = action.object;
        const bool turns = action.group.verb && action.group.verb->lemma == "turn" && action.object.empty();
        const Predicate end = turns ? Predicate::of(u"回る", "v5r") : *action.predicate;
        read.say(Predicate::of(end.negative().stemForm() + u"なる", "v5r"));
        return true;
    }
    if (const Text phase = phaseOf(verb); !phase.empty()) { // "keeps stopping": 停止し続ける
        const Clause action = clause(false);
        if (!action.predicate || !action.predicate->isVerb())
            return false;
        read.adopt(action);
        read.object = action.object;
        read.say(Predicate(action.predicate->stemForm() + phase, Predicate::Kind::Ichidan));
        return true;
    }
    read.object = finish(clause(false), Ending::Nominal);
    while (is(Tag::Punctuation) && (is(Tag::Ing, 1) || (is(Tag::Coordinator, 1) && is(Tag::Ing, 2)))) {
        at += is(Tag::Coordinator, 1) ? 2 : 1;
        read.object.add(u"、").add(finish(clause(false), Ending::Nominal));
    }
    return true;
}

} // namespace translation::ej
