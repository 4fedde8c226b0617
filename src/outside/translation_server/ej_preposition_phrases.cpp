// Phrases with a preposition, and the particle that takes its place behind the noun.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// What the user registered comes before what the preposition usually is.
static Text wordingOf(const EnglishWord& word, PrepositionUse use, const Style& style)
{
    Text own = usersPreposition(word, use);
    return own.empty() ? preposition(word.lemma, use, style) : own;
}

// "without seeing anyone": 誰も見ないで; "without telling anyone": 誰にも伝えないで
static void denyAnybody(Clause& omitted)
{
    constexpr std::u16string_view Anybody = u"誰でも";
    if (omitted.object.text() == Anybody) {
        omitted.adverbials.push_back({u"誰も", omitted.object.list.front().word});
        omitted.object = {};
    }
    for (Pieces& piece : omitted.adverbials)
        if (const Text text = piece.text(); text.starts_with(Anybody) && text.size() == Anybody.size() + 1)
            piece = {u"誰" + text.substr(Anybody.size()) + u"も", piece.list.front().word};
}

// "proud of you for not giving up", "angry with my son for lying": where the one begins who did it; else 0
static std::size_t whomOneFeelsSoAt(std::span<const EnglishWord> words, const EnglishWord& joint)
{
    const std::size_t end = static_cast<std::size_t>(&joint - words.data());
    for (std::size_t i = end; i-- > 1;)
        if (words[i].tag == Tag::Preposition)
            return words[i - 1].tag == Tag::Adjective && i + 1 < end &&
                           isOneOf(words[i].lemma, {"of", "at", "with", "to", "in"})
                       ? i + 1
                       : 0;
    return 0;
}

// "after saving the file"
Pieces Grammar::actionPhrase(const EnglishWord& joint, PrepositionUse use, const EnglishWord* verb)
{
    const bool outer = std::exchange(isBeforeDeeds, joint.lemma == "before");
    const Clause done = clause(false);
    isBeforeDeeds = outer;
    if (joint.lemma == "by" && verb && isOneOf(verb->lemma, {"start", "begin"})) // カバーを外すことから
        return finish(done, Ending::Attributive).add(u"ことから", joint.number);
    if (const VerbFrame* frame =
            verb ? frameOf(verb->lemma, joint.lemma) : nullptr) { // "apologize for not calling"
        const bool isReason = isAmong(Words::HavingReasons, verb->lemma);
        return finish(done, isReason ? Ending::Past : Ending::Attributive)
            .add(u"こと" + Text(frame->phrase), joint.number);
    }
    if (isOneOf(joint.lemma, {"upon", "on"}) && !hasWording(joint.lemma, use, style)) // 署名する際に
        return finish(done, Ending::Attributive).add(use == OfNoun ? u"際の" : u"際に", joint.number);
    if (!hasWording(joint.lemma, use, style) && use != OfNoun) {
        if (joint.lemma == "without") { // 理由を示さないで
            Clause omitted = done;
            omitted.negative = !omitted.negative;
            omitted.past = false; // "without having read it"
            leaveOut(omitted.object, u"任意の");
            denyAnybody(omitted);
            if (omitted.object.text() == u"何か") // "without buying anything": 何も買わないで
                omitted.object = {u"何も", omitted.object.list.front().word};
            return finish(omitted, Ending::Attributive).add(u"で", joint.number);
        }
        if (isOneOf(joint.lemma, {"instead of", "rather than"}))
            return finish(done, Ending::Attributive).add(u"代わりに", joint.number);
        if (joint.lemma == "before")
            return finish(done, Ending::Attributive).add(u"前に", joint.number);
        if (joint.lemma == "after")
            return finish(done, Ending::Past).add(u"後に", joint.number);
        if (joint.lemma == "long before")
            return finish(done, Ending::Attributive).add(u"ずっと前に", joint.number);
        if (joint.lemma == "right before") // "just before serving"
            return finish(done, Ending::Attributive).add(u"直前に", joint.number);
        if (joint.lemma == "right after")
            return finish(done, Ending::Past).add(u"直後に", joint.number);
        if (isOneOf(joint.lemma, {"because of", "due to"})) // "was punished because of lying"
            return finish(done, Ending::Past).add(u"ために", joint.number);
        if (joint.lemma == "for") { // a reason, or a purpose
            const bool isFelt =     // "was angry with me for not calling"
                !verb && std::any_of(words.data(), &joint, [](const EnglishWord& feeling) {
                    return feeling.tag == Tag::Adjective &&
                           isOneOf(feeling.lemma, {"angry", "mad", "proud", "sorry", "grateful", "thankful",
                                                   "furious", "upset", "annoyed", "disappointed"});
                });
            const bool isReason = isFelt || (verb && isAmong(Words::HavingReasons, verb->lemma));
            if (const std::size_t who = isFelt ? whomOneFeelsSoAt(words, joint) : 0) {
                Clause theirs = done;
                const std::size_t behind = std::exchange(at, who);
                theirs.subject = nounPhrase(false);
                at = behind;
                return finish(theirs, Ending::Past).add(u"ために", joint.number);
            }
            return finish(done, isReason ? Ending::Past : Ending::Attributive).add(u"ために", joint.number);
        }
    }
    const Text plain = done.predicate ? done.predicate->plain() : Text();
    if (use == OfNoun && joint.lemma == "of" && !hasWording("of", OfNoun, style) && done.predicate) {
        if (plain.ends_with(u"する") && done.object.empty() && done.adverbials.empty())
            return Pieces(plain.substr(0, plain.size() - 2), done.verbWord)
                .add(u"の", joint.number); // "head of purchasing"
        const bool wasBefore =
            &joint != words.data() && isOneOf(beside(joint, -1).lemma, {"record", "memory", "experience"});
        return finish(done, wasBefore ? Ending::Past : Ending::Attributive).add({}, joint.number);
    }
    if (use == OfNoun && joint.lemma == "for" && !hasWording("for", OfNoun, style)) // "a tool for cutting"
        return finish(done, Ending::Attributive).add(u"ための", joint.number);
    const Text own = usersPreposition(joint, use);
    if (!own.empty())
        return finish(done, Ending::Nominal).add(own, joint.number);
    Text text = preposition(joint.lemma, use, style);
    if (joint.lemma == "by" && use != OfNoun && !hasWording("by", use, style))
        return inCommand ? finish(done, Ending::Te).add({}, joint.number) // タップして選択してください
                         : finish(done, Ending::Nominal).add(use == OfVerb ? u"で" : u"により", joint.number);
    if (joint.lemma == "by" && use == OfNoun)
        text = u"による";
    return finish(done, Ending::Nominal).add(std::move(text), joint.number);
}

// "within two weeks of receiving your order": 注文を受け取ってから2週間以内に. Empty when no start is named.
Pieces Grammar::deadlineAfter(const EnglishWord& joint)
{
    const std::size_t start = at;
    const auto isBeing = [this](std::size_t i) { // "within an hour of being born"
        return is(Tag::Be, i) && words[at + i].form == EnglishForm::Ing;
    };
    std::size_t from = 0;
    while (is(Tag::Number, from) || is(Tag::Noun, from))
        ++from;
    const bool isClause = is(Tag::Subordinator, from);
    const bool isStart = from > 1 && is(Tag::Number) &&
                         (isWord("of", from) || isWord("after", from) || isWord("from", from) ||
                          (isWord("before", from) && !isClause)) &&
                         (beginsNoun(from + 1) || is(Tag::Ing, from + 1) || isBeing(from + 1));
    if (!isStart)
        return {};
    Pieces length;
    for (; at < start + from; ++at)
        length.add(words[at].tag == Tag::Number ? plainNumber(words[at])
                   : !unitOf(words[at]).empty() ? Pieces(unitOf(words[at]), words[at].number)
                                                : nounText(words[at]));
    const bool isBefore = isWord("before"); // "no later than three days before the hearing"
    const int after = words[at++].number;
    const bool outer = std::exchange(commaEnds, true); // a clause inside has no topic of its own
    Pieces event = isClause                                         ? finish(clause(), Ending::Te)
                   : isBeing(0) || (is(Tag::Ing) && !isModifier(0)) ? finish(clause(false), Ending::Te)
                                                                    : nounPhrase(true).pieces;
    commaEnds = outer;
    if (isBefore && joint.lemma == "within") // "within 48 hours before arrival"
        return event.add(u"の前", after).add(length).add(u"以内に", joint.number);
    if (isBefore)
        return event.add(u"の").add(length).add(u"前までに", after).add({}, joint.number);
    return event.add(u"から", after).add(length).add(u"以内に", joint.number);
}

// "with the label facing up": ラベルを上に向けて. Empty when nothing faces anywhere.
Pieces Grammar::facingSide(const EnglishWord& with)
{
    static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {
        {"up", u"上"},       {"upward", u"上"},    {"upwards", u"上"},  {"down", u"下"},
        {"downward", u"下"}, {"downwards", u"下"}, {"inward", u"内側"}, {"outward", u"外側"},
        {"forward", u"前"},  {"backward", u"後ろ"}};
    const auto isSide = [](const EnglishWord& word) {
        return word.surface == u"facing" || word.surface == u"pointing";
    };
    std::size_t facing = 1;
    while (is(Tag::Noun, facing) || is(Tag::Adjective, facing) || is(Tag::Participle, facing) ||
           (is(Tag::Ing, facing) &&
            (peek(facing + 1) && isSide(words[at + facing + 1])))) // "the opening facing down"
        if (isSide(words[at + facing]))
            break;
        else
            ++facing;
    const bool isFacing = beginsNoun() && peek(facing + 1) && isSide(words[at + facing]);
    const Text side(isFacing ? valueFor(sides, words[at + facing + 1].lemma) : u"");
    if (side.empty() && !(isFacing && beginsNoun(facing + 1)))
        return {};
    const std::size_t outer = std::exchange(end, at + facing);
    Pieces thing = simpleNoun().pieces;
    end = outer;
    at += at < end && isSide(words[at]) ? 1 : 0;
    thing.add(u"を");
    if (side.empty()) // "facing the back of the camera"
        return thing.add(nounPhrase(true).pieces).add(u"に向けて", with.number);
    const int number = words[at++].number;
    return thing.add(side + u"に", number).add(u"向けて", with.number);
}

// ケースの中に, その中に
static Pieces placed(Pieces thing, const Text& particle, int word)
{
    const bool isIt = particle.size() > 1 && particle.starts_with(u'の') &&
                      !particle.starts_with(u"のこと") && thing.list.size() == 1 &&
                      (thing.list[0].text == u"それ" || thing.list[0].text == u"それら");
    if (!isIt)
        return thing.add(particle, word);
    thing.list[0].text = u"その";
    return thing.add(particle.substr(1), word);
}

// "with the lid on", "with the engine off"
static std::u16string_view switchedState(const std::string& thing, bool isOn)
{
    const bool isSwitched = isOneOf(
        lastWord(thing),
        {"engine",   "motor",      "power",     "ignition", "light",  "lamp",      "heater", "machine",
         "unit",     "device",     "appliance", "fan",      "pump",   "water",     "gas",    "printer",
         "computer", "television", "tv",        "phone",    "camera", "headlight", "burner", "sound",
         "supply",   "flash",      "radio",     "heating",  "oven",   "screen",    "vehicle"});
    if (isSwitched)
        return isOn ? u"をオンにした状態で" : u"をオフにした状態で";
    return isOn ? u"を付けた状態で" : u"を外した状態で";
}

// "between 9 and 11 a.m."
std::optional<Pieces> Grammar::hoursBetween(PrepositionUse use)
{
    if (!isWord("between") || !is(Tag::Number, 1) || !isWord("and", 2) || !is(Tag::Number, 3) ||
        !(isWord("a.m.", 4) || isWord("p.m.", 4)))
        return {};
    const Text half = isWord("a.m.", 4) ? u"午前" : u"午後";
    const auto hour = [&](const EnglishWord& word) { // "6:30" has its minutes
        const Text time = clockTime(word.surface);
        return time.empty() ? plainNumber(word).add(u"時") : Pieces(time, word.number);
    };
    const Pieces span = Pieces(half, words[at + 4].number)
                            .add(hour(words[at + 1]))
                            .add(u"から", words[at].number)
                            .add(hour(words[at + 3]))
                            .add(use == OfNoun ? u"までの" : u"の間に");
    at += 5;
    return span;
}

// "than most people think", but "than the old one does"
bool Grammar::comparesWithDeed() const
{
    std::size_t verb = 0;
    while (is(Tag::Determiner, verb) || is(Tag::Adjective, verb) || is(Tag::Noun, verb))
        ++verb;
    if (!verb || !beginsNoun() || (!is(Tag::Verb, verb) && !is(Tag::Modal, verb)))
        return false;
    while (is(Tag::Modal, verb) || is(Tag::Have, verb) || is(Tag::Adverb, verb))
        ++verb;
    return peek(verb) &&
           isOneOf(words[at + verb].lemma,
                   {"think",    "expect",   "believe", "realize", "realise",   "know",    "admit", "say",
                    "suggest",  "imagine",  "assume",  "earn",    "need",      "like",    "want",  "have",
                    "suppose",  "promise",  "claim",   "state",   "advertise", "predict", "hope",  "fear",
                    "remember", "estimate", "plan",    "report",  "recommend", "advise",  "allow", "offer",
                    "show",     "indicate", "ask for", "suspect"});
}

// "than we had expected", "as well as we expect", "than what we paid": a clause that a preposition begins.
std::optional<Pieces> Grammar::comparedClause(const EnglishWord& word)
{
    std::u16string_view particle;
    if (word.lemma == "as well as" && is(Tag::Pronoun)) { // "go as well as we expect"
        particle = u"とおりにうまく";
    } else if (word.lemma == "than" && isWord("what") && beginsNoun(1)) { // "higher than what we paid"
        ++at;
        particle = u"ものより";
    } else if (word.lemma == "than" && endsAsSubject(0) &&
               (is(Tag::Pronoun) ? peek(2) && (!is(Tag::Punctuation, 2) || is(Tag::Verb, 1))
                                 : comparesWithDeed())) {
        particle = u"より"; // "higher than we had expected": 予想したより高い
    } else {
        return {};
    }
    hasGap = true;
    Clause compared = clause();
    const bool isSameOne = // "She spends more than she earns"
        compared.subject && compared.subject->pronoun &&
        std::any_of(words.data(), &word, [&](const EnglishWord& before) {
            return before.tag == Tag::Pronoun && before.lemma == compared.subject->head;
        });
    if (isSameOne)
        compared.subject.reset();
    return finish(compared, Ending::Attributive).add(Text(particle), word.number);
}

// "instead of by air", "from inside the printer"
std::optional<Pieces> Grammar::phraseInPhrase(const EnglishWord& word, PrepositionUse use,
                                              const EnglishWord* verb)
{
    if (!is(Tag::Preposition))
        return {};
    if (isOneOf(word.lemma, {"instead of", "rather than"})) {
        Pieces avoided = prepositionPhrase(use, verb); // メールではなく, 支店にではなく
        const bool endsSo = avoided.text().ends_with(u'で');
        return avoided.add(endsSo ? u"はなく" : u"ではなく", word.number);
    }
    if (word.lemma != "from" || !beginsNoun(1) ||
        !isOneOf(words[at].lemma, {"inside", "under", "behind", "above", "below", "between", "around",
                                   "outside", "near", "next to", "in front of", "among", "across"}))
        return {};
    Pieces place = prepositionPhrase(OfNoun); // プリンターの中から
    if (!place.empty() && place.list.back().text.ends_with(u'の'))
        place.list.back().text.pop_back();
    return place.add(use == OfNoun ? u"からの" : u"から", word.number);
}

// "after saving files" is an action, "with running water" a thing.
std::optional<Pieces> Grammar::actionBehind(const EnglishWord& word, PrepositionUse use,
                                            const EnglishWord* verb)
{
    if (word.lemma == "to" && verb && verb->lemma == "prefer" &&
        is(Tag::Ing)) { // "prefer walking to driving"
        Clause other = clause(false);
        other.imperative = other.gerund = false;
        return finish(other, Ending::Nominal).add(u"より", word.number);
    }
    if (isWord("have") && is(Tag::To, 1) && word.lemma == "without")
        at += 2; // "without having to visit it"
    else if ((is(Tag::Be) || is(Tag::Have)) && words[at].form == EnglishForm::Ing)
        return actionPhrase(word, use, verb); // "without being asked"
    else if (word.lemma == "without" && is(Tag::Adverb) && (is(Tag::Ing, 1) || is(Tag::Be, 1)))
        return actionPhrase(word, use, verb); // "without actually opening it"
    const bool isNegated =                    // "for not answering", "about never being invited"
        (is(Tag::Not) || isWord("never")) &&
        (is(Tag::Ing, 1) || ((is(Tag::Be, 1) || is(Tag::Have, 1)) && words[at + 1].form == EnglishForm::Ing));
    const bool hasAdverb = (is(Tag::Adverb) || isWord("first")) && is(Tag::Ing, 1) &&
                           is(Tag::Determiner, 2) &&
                           isOneOf(word.lemma, {"without", "by", "before", "after"});
    if (hasAdverb && !is(Tag::Adverb)) { // "without first obtaining the consent"
        const int first = words[at++].number;
        return Pieces(u"最初に", first).add(actionPhrase(word, use, verb));
    }
    // "Beware of falling rocks": what they do, nothing that somebody does to them
    const bool isOfThing =
        isOneOf(peek() ? words[at].lemma : std::string(),
                {"fall",  "bark",   "burn",   "boil",  "flow",   "sleep", "rise", "work",  "smile",
                 "cry",   "suffer", "starve", "labor", "dangle", "live",  "grow", "shine", "wither",
                 "cough", "laugh",  "scream", "dance", "sing",   "shout", "chat", "run",   "swim"});
    const auto takesAction = [&] {
        return !(isOfThing && is(Tag::Noun, 1)) &&
               (isOneOf(word.lemma, {"by", "after", "before", "without", "for", "of", "when", "upon",
                                     "right before", "right after"}) ||
                (word.lemma == "in" &&
                 isOneOf(beside(word, -1).lemma, {"progress", "interest", "success", "experience", "role",
                                                  "involve", "succeed", "participate", "difficulty"})) ||
                (word.lemma == "from" && verb && frameOf(verb->lemma, "from")) ||
                (word.lemma == "because of" && // "was accused of selling secrets"
                 isOneOf(beside(word, -1).lemma,
                         {"accuse", "fine", "arrest", "convict", "blame", "punish"})));
    };
    if (isNegated || hasAdverb || (is(Tag::Verb) && earlier(1).tag == Tag::To) ||
        (is(Tag::Ing) && (!isModifier(0) || takesAction())))
        return actionPhrase(word, use, verb);
    return {};
}

// "before and during use": 使用前と使用中に
std::optional<Pieces> Grammar::phrasesSharingNoun(const EnglishWord& first, PrepositionUse use,
                                                  const EnglishWord* verb)
{
    if (!is(Tag::Coordinator) || !is(Tag::Preposition, 1) || !beginsNoun(2) || use != OfVerb)
        return {};
    const EnglishWord &joint = words[at], &second = words[at + 1];
    at += 2;
    const NounPhrase shared = nounPhrase(false);
    static constexpr std::pair<std::string_view, std::u16string_view> times[] = {
        {"before", u"前"}, {"during", u"中"}, {"after", u"後"}};
    const auto phrase = [&](const EnglishWord& each) {
        const Text time(valueFor(times, each.lemma));
        return Pieces(shared.pieces)
            .add(time.empty() ? particleFor(each, use, shared, verb) : time, each.number);
    };
    const bool isTime = !valueFor(times, second.lemma).empty();
    return phrase(first)
        .add(joint.lemma != "or" ? u"と"
             : isTime            ? u"か"
                                 : u"、または",
             joint.number)
        .add(phrase(second))
        .add(isTime ? u"に" : u"");
}

// What needs no look at the noun behind the preposition.
std::optional<Pieces> Grammar::phraseWithoutNoun(const EnglishWord& word, PrepositionUse use,
                                                 const EnglishWord* verb)
{
    if (std::optional<Pieces> inner = phraseInPhrase(word, use, verb))
        return inner;
    const bool isAskedToo = // "What you eat is more important than how much you eat"
        word.lemma == "than" && beginsQuestion() &&
        isOneOf(words.front().lemma, {"what", "how", "where", "who", "when", "why"});
    if (isAskedToo)
        return askedClause().add(u"より", word.number);
    if (std::optional<Pieces> compared = comparedClause(word))
        return compared;
    if (isWord("where") && beginsNoun(1) && endsAsSubject(1) && isOneOf(word.lemma, {"from", "near", "to"}) &&
        use != OfNoun) { // "see the stage from where you're sitting"
        ++at;
        return finish(clause(), Ending::Attributive)
            .add(word.lemma == "from"   ? u"所から"
                 : word.lemma == "near" ? u"所の近くに"
                                        : u"所に",
                 word.number);
    }
    if (isOneOf(word.lemma, {"within", "no later than", "not later than"}) && use != OfNoun)
        if (Pieces deadline = deadlineAfter(word); !deadline.empty())
            return deadline;
    if (beginsQuestion() &&
        isOneOf(word.lemma, {"depending on", "regardless of"})) // "depending on how it is used"
        return askedClause().add(wordingOf(word, use, style), word.number);
    const bool isAsked = // "surprised at how small it was", "worried about what will happen"
        isOneOf(word.lemma, {"at", "about", "by", "of", "instead of", "on", "with", "for"}) &&
        beginsQuestion() &&
        (isWord("how") || isWord("who") || (isWord("what") && (is(Tag::Modal, 1) || is(Tag::Verb, 1))));
    if (use != OfNoun && isAsked && !hasWording(word.lemma, use, style))
        return askedClause().add(word.lemma == "about"        ? u"について"
                                 : word.lemma == "instead of" ? u"ではなく"
                                                              : u"に",
                                 word.number);
    if (word.lemma == "about" && (isWord("why") || isWord("where") || isWord("how")) && beginsQuestion() &&
        !hasWording(word.lemma, use, style)) // "a story about why he was late"
        return askedClause().add(use == OfNoun ? u"についての" : u"について", word.number);
    if (word.lemma == "with" && use != OfNoun)
        if (Pieces direction = facingSide(word); !direction.empty())
            return direction;
    if (std::optional<Pieces> action = actionBehind(word, use, verb))
        return action;
    return phrasesSharingNoun(word, use, verb);
}

// "between $200 and $250", "between noon and 2 p.m."; reads the second noun where `noun` is only the first.
std::optional<Pieces> Grammar::spanBetween(const EnglishWord& between, PrepositionUse use, NounPhrase& noun)
{
    const auto pair = std::ranges::find(noun.pieces.list, Text(u"と"), &Piece::text);
    if (use != OfNoun && pair != noun.pieces.list.end() && (noun.counted || noun.time)) {
        pair->text = u"から";
        const bool isLength =
            noun.counted && !noun.pieces.text().ends_with(u'時'); // "between two and three days"
        return noun.pieces.add(isLength ? u"" : u"の間に", between.number);
    }
    if (!isWord("and") || !beginsNoun(1))
        return {};
    const int also = words[at++].number;
    if (noun.time) // "between 6 a.m. and 10 p.m."
        return noun.pieces.add(u"から", between.number)
            .add(nounPhrase(true).pieces)
            .add(use == OfNoun ? u"までの" : u"まで", also);
    noun.pieces.add(conjunction("and", BetweenNouns, style), also).add(nounPhrase(true).pieces);
    return {}; // "between it and the wall"
}

// "a ten-minute walk from the station to the office": 駅からオフィスまで
std::optional<Pieces> Grammar::wayFrom(const EnglishWord& from, PrepositionUse use, const EnglishWord* verb,
                                       NounPhrase& start)
{
    const bool isWay =
        use == OfNoun ? isOf(beside(from, -1), "Vehicle") || isOf(beside(from, -1), "Trip") ||
                            isOf(beside(from, -1), "Road") ||
                            isOneOf(lastWord(beside(from, -1).lemma), {"way", "distance", "ride", "service"})
                      : !verb || isOneOf(verb->lemma, {"be", "walk", "drive", "ride", "fly", "travel", "run",
                                                       "take", "cycle", "swim", "sail", "stretch"});
    if (from.lemma != "from" || !isWord("to") || !beginsNoun(1) || !isWay || start.time || start.counted ||
        start.pronoun || !wordBehind(1) || namesPerson(*wordBehind(1)) || isTime(headBehind(1)) ||
        hasWording("from", use, style) || hasWording("to", use, style))
        return {};
    const int to = words[at++].number;
    return start.pieces.add(u"から", from.number)
        .add(nounPhrase(false).pieces)
        .add(use == OfNoun ? u"までの" : u"まで", to);
}

// "payment by Friday": 金曜日までの. Empty when the preposition's usual particle stands before a noun.
static std::u16string_view particleBeforeNoun(const std::string& preposition, const NounPhrase& noun)
{
    const bool isDeadline = noun.time || isOneOf(noun.head, {"end", "deadline"});
    if ((preposition == "by" && isDeadline) ||
        (preposition == "before" && noun.pieces.text().ends_with(u'末')))
        return u"までの";
    if (preposition == "after" && noun.time && noun.head == "day" && !noun.counted)
        return u"以降の"; // "orders received after May 1"
    if (preposition == "within" && noun.time)
        return u"以内の";
    const bool isWay = isOneOf(noun.head, {"corridor", "street", "road", "hall", "hallway", "path", "row",
                                           "platform", "pier", "garden", "table"});
    if (preposition == "at the end of" && isWay) // "the stairs at the end of the corridor"
        return u"の端の";
    if (preposition == "around" && noun.head == "corner") // "the shop around the corner"
        return u"を曲がった所の";
    if (preposition == "by" && noun.definite && isAmong(Words::Spot, noun.head))
        return u"のそばの"; // "a village by the sea"
    const bool isAmount = noun.counted && noun.head == "dollar";
    return preposition == "for" && (isAmount || noun.time) ? u"の" : u""; // "a check for $250"
}

// How one holds oneself: "with his hands in his pockets" 手をポケットに入れて. Empty for other things.
static std::u16string_view postureOf(const EnglishWord& thing, const std::string& joint,
                                     const EnglishWord& place)
{
    if (isOneOf(thing.lemma, {"smile", "grin", "frown"}))
        return u"を浮かべて";
    static constexpr std::pair<std::string_view, std::u16string_view> holds[] = {
        {"hand", u"を持って"},   {"arm", u"を抱えて"},     {"arms", u"を抱いて"},   {"shoulder", u"を乗せて"},
        {"back", u"を背負って"}, {"lap", u"を乗せて"},     {"knee", u"を乗せて"},   {"head", u"を載せて"},
        {"neck", u"を掛けて"},   {"mouth", u"をくわえて"}, {"face", u"を浮かべて"}, {"eye", u"を浮かべて"},
        {"finger", u"をはめて"}};
    const std::u16string_view held = valueFor(holds, place.lemma);
    if (!held.empty() && !isOf(thing, "Body") && !isOf(thing, "Limb"))
        return held;
    if (!isOf(thing, "Body") && !isOf(thing, "Limb"))
        return {};
    return joint == "in" ? u"を入れて" : isOneOf(joint, {"on", "against"}) ? u"を乗せて" : u"を置いて";
}

// "with the lid on": 蓋を付けた状態で
std::optional<Pieces> Grammar::stateBehind(NounPhrase& noun)
{
    const EnglishWord* place = wordBehind(1);
    const bool isThere = is(Tag::Preposition) && place && beginsNoun(1) && !noun.pronoun && !noun.time &&
                         isOneOf(words[at].lemma, {"in", "on", "at", "under", "against", "around"});
    if (isThere && is(Tag::Determiner, 1)) {
        const EnglishWord& thing = earlier(1);
        const std::u16string_view posture = postureOf(thing, words[at].lemma, *place);
        const bool isSomebody = !lastVerb() && (thing.isPerson || isOf(thing, "Animal") || noun.person);
        if (!posture.empty() || isSomebody) { // "With so many people in the room, …": 部屋に多くの人がいて
            const int joint = words[at++].number;
            Pieces where = nounPhrase(true).pieces.add(u"に", joint);
            return where.add(noun.pieces).add(isSomebody ? Text(u"がいて") : Text(posture));
        }
    }
    static constexpr std::pair<std::string_view, std::u16string_view> states[] = {
        {"unplug", u"のプラグを抜いた状態で"},
        {"unplugged", u"のプラグを抜いた状態で"},
        {"disconnect", u"の接続を外した状態で"},
        {"connect", u"を接続した状態で"},
        {"ready", u"を用意して"},
        {"full", u"が満杯の状態で"},
        {"empty", u"が空の状態で"},
        {"frozen", u"が凍って"},
        {"freeze", u"が凍って"},
        {"bend", u"を曲げて"},
        {"straight", u"を伸ばして"},
        {"raise", u"を上げて"},
        {"cross", u"を組んで"},
        {"flat", u"を平らに付けて"},
        {"apart", u"を離して"},
        {"shoulder-width-apart", u"を肩幅に開いて"},
        {"together", u"をそろえて"},
        {"spread", u"を広げて"},
        {"plug in", u"のプラグを差し込んだ状態で"},
        {"open", u"を開いた状態で"},
        {"closed", u"を閉じた状態で"},
        {"close", u"を閉じた状態で"},
        {"attached", u"を取り付けた状態で"},
        {"attach", u"を取り付けた状態で"},
        {"down", u"を下にして"},
        {"up", u"を上にして"},
        {"in place", u"を取り付けた状態で"},
        {"install", u"を取り付けた状態で"},
        {"remove", u"を取り外した状態で"},
        {"switch on", u"をオンにした状態で"},
        {"turn on", u"をオンにした状態で"},
        {"switch off", u"をオフにした状態で"},
        {"turn off", u"をオフにした状態で"}};
    if (isWord("in") && isWord("place", 1) && atClauseEnd(2)) {
        at += 2; // "with the turntable in place"
        return noun.pieces.add(u"を取り付けた状態で", earlier(1).number);
    }
    static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {
        {"left", u"左"},         {"left side", u"左側"}, {"right", u"右"},
        {"right side", u"右側"}, {"top", u"上"},         {"bottom", u"下"},
        {"outside", u"外側"},    {"inside", u"内側"},    {"front", u"手前"}};
    const Text side(isOneOf(peek() ? words[at].lemma : std::string(), {"on", "at"}) && atClauseEnd(3)
                        ? valueFor(sides, peek(2) ? words[at + 2].lemma : std::string())
                        : u"");
    const EnglishWord* placed = lastVerb();
    if (!side.empty() && isWord("the", 1) && placed && // "Insert the card with the cut corner on the left"
        isOneOf(placed->lemma, {"insert", "place", "put", "load", "hold", "lay", "fold", "position",
                                "install", "store", "hang", "wear", "stand", "set", "attach"})) {
        at += 3;
        return noun.pieces.add(u"を" + side + u"にして", earlier(1).number);
    }
    const bool isBody = isOf(earlier(1), "Body") || isOf(earlier(1), "Limb");
    const std::size_t how =
        isBody && is(Tag::Adverb) && !atClauseEnd(1) && !isWord("and", 1) && !is(Tag::Preposition, 1) ? 1 : 0;
    const bool isHeld = isBody && is(Tag::Preposition, how + 1) && beginsNoun(how + 2);
    if (!peek(how) || (!atClauseEnd(how + 1) && !isWord("and", how + 1) && !isHeld))
        return {};
    if (const Text held(isHeld || how ? valueFor(states, words[at + how].lemma) : u"");
        held.starts_with(u'を') && (how || isHeld)) { // "with your feet flat on the floor": 床に足を
        const Pieces slightly = how ? adverbText(words[at]) : Pieces();
        const int number = words[at + how].number;
        at += how + 1;
        Pieces posture;
        if (isHeld)
            posture = prepositionPhrase(OfVerb);
        if (!posture.empty() && posture.list.back().text.ends_with(u'で'))
            posture.list.back().text.back() = u'に';
        return posture.add(noun.pieces).add(u"を").add(slightly).add(held.substr(1), number);
    }
    const std::string& state = words[at].lemma;
    const EnglishWord& worn = earlier(1);
    if (state == "in" && isOneOf(std::string(lastWord(noun.head)), {"lens", "contact", "earphone", "earplug",
                                                                    "headphone", "denture", "key", "plug"}))
        return noun.pieces.add(u"を入れたまま", words[at++].number); // "slept with his lenses in"
    const std::u16string_view wearing = isOf(worn, "Legwear")   ? u"を履いたまま"
                                        : isOf(worn, "Hat")     ? u"をかぶったまま"
                                        : isOf(worn, "Glasses") ? u"をかけたまま"
                                        : isOf(worn, "Clothes") ? u"を着たまま"
                                                                : u"";
    if (state == "on" && !wearing.empty()) // "with his shoes on"
        return noun.pieces.add(Text(wearing), words[at++].number);
    const Text text(isOneOf(state, {"on", "off"}) ? switchedState(noun.head, state == "on")
                                                  : valueFor(states, state));
    if (text.empty())
        return {};
    noun.pieces.add(text, words[at++].number);
    if (isWord("and") && beginsNoun(1)) { // "with your knees bent and your back straight"
        const std::size_t start = at++;
        if (Pieces side = facingSide(words[start]); !side.empty()) // "closed and the label facing up"
            return noun.pieces.add(u"、", words[start].number).add(side);
        NounPhrase next = nounPhrase(false);
        if (std::optional<Pieces> second = stateBehind(next))
            return noun.pieces.add(u"、", words[start].number).add(*second);
        at = start;
    }
    return noun.pieces;
}

// "takes minutes for the printer to warm up"
std::optional<Pieces> Grammar::actionFor(const EnglishWord& word, const EnglishWord* verb, NounPhrase& doer)
{
    if (word.lemma != "for" || doer.time || !is(Tag::To) || !(is(Tag::Verb, 1) || is(Tag::Be, 1)))
        return {};
    ++at;
    Clause action = clause(false);
    action.imperative = false;
    action.subject = std::move(doer);
    const Text joint = verb && verb->lemma == "take"   ? u"のに"
                       : verb && verb->lemma == "wait" ? u"のを" // "waits at the window for him to come home"
                                                       : u"ように";
    return finish(action, Ending::Attributive).add(joint, word.number);
}

// Where the user's wish for a preposition would say something else: "by the end of May" is no means, "by a
// third" no cause, nobody lives 町で, and "checked for damage" hopes for none.
static bool saysMore(const EnglishWord& preposition, const NounPhrase& noun, const EnglishWord* verb,
                     const Text& wish)
{
    if (preposition.lemma == "by")
        return isOneOf(noun.head, {"end", "deadline", "beginning", "start", "middle"}) ||
               noun.pieces.text().find(u"分の") != Text::npos ||
               (noun.definite && isAmong(Words::Spot, noun.head));
    if (const VerbFrame* frame = verb ? frameOf(verb->lemma, preposition.lemma) : nullptr;
        frame && frame->phrase == u"がないか")
        return true;
    const bool isWhere = verb && (verb->tag == Tag::Be || isOneOf(verb->lemma, {"be", "live", "stay"}));
    return isWhere && isOneOf(preposition.lemma, {"in", "at", "on"}) &&
           (wish.ends_with(u'で') || wish.ends_with(u'て'));
}

// The phrase where preposition and noun settle it, or the words behind them.
std::optional<Pieces> Grammar::settledPhrase(const EnglishWord& word, PrepositionUse use,
                                             const EnglishWord* verb, NounPhrase& noun)
{
    const Text text = noun.pieces.text();
    const bool isPlace = use == OfNoun || !(noun.time || text.ends_with(u'年') || text.ends_with(u'%'));
    const bool isOwn = (isPlace && hasWording(word.lemma, use, style) &&
                        !saysMore(word, noun, verb, preposition(word.lemma, use, style))) ||
                       !usersPreposition(word, use).empty();
    if (use == OfNoun && !isOwn)
        if (const Text particle(particleBeforeNoun(word.lemma, noun)); !particle.empty())
            return noun.pieces.add(particle, word.number);
    if (use == OfNoun || isOwn) {
        const bool isAge = word.lemma == "under" && use == OfNoun && noun.pieces.text().ends_with(u'歳');
        return placed(std::move(noun.pieces), isAge ? u"未満の" : wordingOf(word, use, style), word.number);
    }
    if (std::optional<Pieces> action = actionFor(word, verb, noun))
        return action;
    if (word.lemma == "with")
        return stateBehind(noun);
    if (word.lemma != "after" || !noun.counted || !noun.time || !isWord("as") || !beginsNoun(1))
        return {};
    const int as = words[at++].number; // "after eight years as our director"
    return nounPhrase(true).pieces.add(u"として", as).add(noun.pieces).add(u"務めた後に", word.number);
}

Pieces Grammar::prepositionPhrase(PrepositionUse use, const EnglishWord* verb, NounPhrase* found)
{
    const bool isPercentage = at > 0 && earlier(1).surface.ends_with(u'%');
    if (isWord("per") && !hasWording("per", use, style)) // "the price per unit"
        if (Pieces rate = readRate(!isPercentage); !rate.empty())
            return rate.add(use == OfNoun && !isPercentage ? u"の" : u"");
    if (std::optional<Pieces> hours = hoursBetween(use))
        return *hours;
    const EnglishWord& word = words[at++];
    if (word.lemma == "than" && is(Tag::Preposition)) // "higher than in May"
        ++at;
    if (isOneOf(word.lemma, {"over", "under", "above", "below"}) && use == OfNoun && is(Tag::Number)) {
        const Pieces limit = simpleNoun().pieces; // "orders over 500 units"
        return Pieces(limit).add(isOneOf(word.lemma, {"over", "above"}) ? u"を超える" : u"未満の",
                                 word.number);
    }
    if (std::optional<Pieces> phrase = phraseWithoutNoun(word, use, verb))
        return *phrase;
    if (word.lemma == "to" && use != OfNoun) // "set it to 4 cm in summer and 3 cm in autumn"
        if (Pieces amounts = amountsByTime(); !amounts.empty())
            return amounts.add(u"に", word.number);
    if (word.lemma == "for" && (isWord("every") || isWord("each")) && is(Tag::Number, 1) &&
        measureLength(1)) { // "for every 10 square meters of wall": 壁10平方メートルにつき
        ++at;
        Pieces span = readExcess(measureLength(0));
        if (isWord("of") && beginsNoun(1)) {
            ++at;
            span = simpleNoun().pieces.add(span);
        }
        return span.add(u"につき", word.number);
    }
    const bool isEach = use != OfNoun && (isWord("each") || isWord("every")) && is(Tag::Noun, 1) &&
                        !isAmong(Words::Time, words[at + 1].lemma);
    if (isEach && word.lemma == "before") { // "before every ride": 走行の前に毎回
        const int each = words[at++].number;
        return nounPhrase(false).pieces.add(u"の前に", word.number).add(u"毎回", each);
    }
    at += isEach && isOneOf(word.lemma, {"after", "for"}) ? 1 : 0; // "after every use": 使用のたびに
    const EnglishWord* compared = word.lemma == "than" ? wordBehind(0) : nullptr;
    const bool hasGoal = compared && isOneOf(beside(*compared, 1).lemma, {"to", "from"});
    NounPhrase noun = nounPhrase((word.lemma == "of" && !verb) || use == OfNoun ||
                                 hasGoal); // "faster than exports to Europe"
    if (noun.negative && !noun.pronoun && use == OfNoun && word.lemma == "of") { // "a point of no return"
        leaveOut(noun.pieces, u"どの");
        return noun.pieces.add(u"のない", word.number);
    }
    const bool isOnSide = // "in the top drawer on the right"
        use != OfNoun && isOneOf(word.lemma, {"in", "on", "at", "at the end of"}) && !noun.time &&
        !noun.pronoun && isWord("on") && isWord("the", 1) && peek(2) &&
        isOneOf(words[at + 2].lemma, {"left", "right"}) && atClauseEnd(3) && (!verb || verb->tag == Tag::Be);
    if (isOnSide) {
        at += 3;
        putBefore(noun, {earlier(1).lemma == "left" ? u"左の" : u"右の", earlier(1).number});
    }
    const bool isHourOfDay = // "from 6 p.m. today until noon tomorrow"
        noun.time && !noun.counted && use != OfNoun &&
        isOneOf(word.lemma, {"from", "until", "till", "by", "before"}) && peek() &&
        isOneOf(words[at].lemma, {"today", "tomorrow", "yesterday"}) &&
        noun.pieces.text().find_first_of(u"時午") != Text::npos;
    if (isHourOfDay) {
        const EnglishWord& day = words[at++];
        putBefore(noun, Pieces(day.lemma == "today"      ? u"今日"
                               : day.lemma == "tomorrow" ? u"明日"
                                                         : u"昨日",
                               day.number)
                            .add(u"の"));
    }
    if (noun.time && noun.pieces.text().ends_with(u'時') && noun.pieces.list.front().text == u"約") {
        noun.pieces.list.erase(noun.pieces.list.begin()); // "around five": 5時頃
        noun.pieces.add(u"頃");
    }
    if ((noun.time || word.lemma == "after") && isOneOf(word.lemma, {"after", "within", "in"}) &&
        noun.pieces.text().ends_with(u"のみ") &&
        noun.pieces.list.back().text == u"のみ") { // "after only three weeks": わずか3週間後に
        noun.pieces.list.pop_back();
        putBefore(noun, Pieces(u"わずか", word.number));
    }
    if (noun.negative)
        denyByVerb(noun);
    if (std::optional<Pieces> way = wayFrom(word, use, verb, noun))
        return *way;
    if (word.lemma == "between")
        if (std::optional<Pieces> span = spanBetween(word, use, noun))
            return *span;
    const bool isWeekly =
        isOneOf(word.lemma, {"by", "before", "until"}) && noun.time && isWord("every") && is(Tag::Noun, 1);
    if (isWeekly) // "by noon every Friday"
        noun.pieces = Pieces(simpleNoun().pieces).add(u"の").add(noun.pieces);
    if (word.lemma == "than" && noun.pronoun && (is(Tag::Do) || is(Tag::Be)) && atClauseEnd(1))
        ++at; // "than I do"
    if (std::optional<Pieces> phrase = settledPhrase(word, use, verb, noun))
        return *phrase;
    if (word.lemma == "without")
        leaveOut(noun.pieces, u"任意の");
    if (word.lemma == "subject to" && is(Tag::Preposition) && peek(1) && // "subject to a review in October"
        isAmong(Words::Time, words[at + 1].lemma))
        noun.pieces = prepositionPhrase(OfNoun).add(noun.pieces);
    const Text particle = particleFor(word, use, noun, verb);
    if (word.lemma == "than" && noun.time && !noun.pieces.empty() &&
        noun.pieces.list.back().text.ends_with(u'に'))
        noun.pieces.list.back().text.pop_back(); // "than ten years ago": 10年前より
    Pieces phrase = placed(std::exchange(noun.pieces, {}), particle, word.number);
    if (found)
        *found = std::move(noun);
    return phrase;
}

} // namespace translation::ej
