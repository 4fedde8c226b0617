// Phrases with a preposition, and the particle that takes its place behind the noun.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// "after saving the file"
Pieces Grammar::actionPhrase(const EnglishWord& joint, PrepositionUse use, const EnglishWord* verb)
{
    const Clause done = clause(false);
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
            leaveOut(omitted.object, u"任意の");
            return finish(omitted, Ending::Attributive).add(u"で", joint.number);
        }
        if (isOneOf(joint.lemma, {"instead of", "rather than"}))
            return finish(done, Ending::Attributive).add(u"代わりに", joint.number);
        if (joint.lemma == "before")
            return finish(done, Ending::Attributive).add(u"前に", joint.number);
        if (joint.lemma == "after")
            return finish(done, Ending::Past).add(u"後に", joint.number);
        if (joint.lemma == "for") { // a reason, or a purpose
            const bool isReason = verb && isAmong(Words::HavingReasons, verb->lemma);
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
    Text text = preposition(joint.lemma, use, style);
    if (joint.lemma == "by" && use != OfNoun && !hasWording("by", use, style))
        return inCommand ? finish(done, Ending::Te).add({}, joint.number) // タップして選択してください
                         : finish(done, Ending::Nominal).add(use == OfVerb ? u"で" : u"により", joint.number);
    if (joint.lemma == "by")
        text = u"による";
    return finish(done, Ending::Nominal).add(std::move(text), joint.number);
}

// The particle behind a noun that has the preposition before it in English, as verb and noun want it.
Text Grammar::particleFor(const EnglishWord& joint, PrepositionUse use, const NounPhrase& noun,
                          const EnglishWord* verb) const
{
    const std::string& lemma = joint.lemma;
    const Text text = noun.pieces.text();
    if (std::optional<Text> particle = businessParticle(lemma, noun, verb))
        return *particle;
    if (lemma == "at the end of" && (text.ends_with(u'月') || text.ends_with(u'年')))
        return u"末に"; // "at the end of every month"
    if (verb && verb->lemma == "work" && lemma == "on" && isAmong(Words::Place, noun.head))
        return u"で"; // "contractors working on the site"
    if (verb && verb->lemma == "work" && lemma == "on" && noun.head.ends_with("holiday"))
        return u"に";
    if (lemma == "below" && !noun.head.empty() && !text.empty() && isDigit(text.front()))
        return u"未満で";                                       // "charged below 0 °C"
    if (lemma == "for" && noun.time && text.ends_with(u"のみ")) // "for one day only"
        return {};
    if (lemma == "with" && isOneOf(noun.head.substr(noun.head.rfind(' ') + 1), {"cable", "cord", "wire"}))
        return u"で"; // "connected to the router with a cable"
    if (const VerbFrame* frame = verb && !noun.time ? frameOf(verb->lemma, lemma) : nullptr)
        return Text(frame->phrase);
    if (text.starts_with(u"過去") || text.starts_with(u"今後")) // "during the past two years"
        if (isOneOf(lemma, {"in", "over", "during", "within", "for"}) && noun.time && noun.counted)
            return lemma == "for" ? u"" : lemma == "over" ? u"で" : lemma == "within" ? u"以内に" : u"に";
    if (lemma == "for" && isOneOf(beside(joint, 1).lemma, {"each", "every"})) // "for each week"
        return u"ごとに";
    if (isOneOf(lemma, {"on", "upon"}) && isAmong(Words::Event, noun.head))
        return u"時に"; // 配達時に
    if (text.ends_with(u"離れて") || text.ends_with(u"遅れて") ||
        (lemma == "from" && text.ends_with(u"まで")))
        return {}; // "from Monday to Thursday" is one phrase
    if (noun.time && isOneOf(lemma, {"over", "throughout"}))
        return u"にわたって";
    const std::string last = noun.head.substr(noun.head.rfind(' ') + 1); // "the effective date"
    const bool isPoint = noun.time || isOneOf(last, {"end", "beginning", "start", "half", "quarter"}) ||
                         (noun.definite && isOneOf(last, {"date", "deadline"}));
    if (const Text basis = basisParticle(lemma, last); !basis.empty())
        return basis;
    if (lemma == "under" && text.ends_with(u'歳'))
        return u"未満で";
    if (lemma == "in" && noun.time && noun.counted && verb) { // "in two weeks"
        const bool isProcess =                                // "heats the milk in three minutes"
            verb->form == EnglishForm::S &&
            isOneOf(verb->lemma, {"heat", "cook", "boil", "charge", "dry", "bake", "print", "clean", "scan"});
        const bool isDone = verb->form == EnglishForm::Past || verb->lemma == "be" || isProcess ||
                            std::any_of(words.data(), &joint, [](const EnglishWord& earlier) {
                                return isOneOf(earlier.lemma, {"can", "could", "have"});
                            });
        const bool isLimit = // "no more than four tablets in 24 hours"
            std::any_of(words.data(), &joint, [](const EnglishWord& earlier) {
                return isOneOf(earlier.lemma, {"more than", "no more than", "up to", "than"});
            });
        return isLimit ? u"以内に" : isDone ? u"で" : u"後に";
    }
    if (lemma == "in" && isAmong(Words::Shape, noun.head)) // "is displayed in red"
        return u"で";
    if (verb && verb->tag == Tag::Have && isOneOf(lemma, {"in", "on"})) // "has enough space on the disk"
        return u"に";
    if (lemma == "within" && !noun.counted && !noun.time) // "is within range"
        return u"内に";
    if (lemma == "in" && noun.head == "direction") // "turn it in the direction of the arrow"
        return u"に";
    if (lemma == "by" && verb && !noun.person && !isAmong(Words::Party, noun.head) &&
        beside(joint, 1).tag == Tag::Determiner &&
        isOneOf(verb->lemma, {"lift", "hold", "carry", "pull", "drag", "pick up", "grab", "lift up"}))
        return u"をつかんで";                            // "lift it by the handle"
    if (lemma == "under" && noun.head.ends_with("name")) // "save it under a new name"
        return u"で";
    if (lemma == "for" && noun.counted && !noun.time && verb && verb->lemma == "last") // "for 2,000 pages"
        return {};
    if (lemma == "above" && isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                                    {"mark", "line", "level", "limit"})) // "filled above the mark"
        return u"を超えて";
    if (lemma == "with" && noun.head.ends_with("waste")) // "thrown away with household waste"
        return u"と一緒に";
    if (lemma == "after" && isOneOf(beside(joint, 1).lemma, {"each", "every"}) &&
        !noun.time) { // "after every use"
        return u"のたびに";
    }
    if (isOneOf(lemma, {"in", "on", "at"}) &&
        (isPoint || (verb && isAmong(Words::BeingSomewhere, verb->lemma))))
        return u"に";
    if (lemma == "after" && text.ends_with(u"ごとに")) // "after every eight hours"
        return {};
    if (lemma == "by" && noun.counted && noun.time && !text.ends_with(u'時')) // "late by two days"
        return {};
    if (lemma == "by") {
        const bool isBare = earlier(1).tag == Tag::Noun && beside(joint, 1).tag != Tag::Determiner;
        if (isBare && isAmong(Words::Transport, noun.head))
            return u"で"; // "by train"
        if (text.ends_with(u'%') || text.ends_with(u"%超") || text.ends_with(u"%以上") ||
            (noun.counted && verb && isAmong(Words::ChangingByAmount, verb->lemma))) // "grew by 4 percent"
            return {};
        if (isPoint)
            return u"までに";
    }
    if (lemma == "with") {
        if (verb && isOneOf(verb->lemma, {"check", "confirm"}) && isAmong(Words::Party, noun.head))
            return u"に";                    // "check with the legal department"
        const bool isMeans = !noun.person && // "connect it with a cable", "work with the machine"
                             (isOneOf(noun.head.substr(noun.head.rfind(' ') + 1),
                                      {"cable", "cord", "wire", "hose", "adapter", "screw", "strap", "clip",
                                       "bolt", "bracket", "tape", "glue", "magnet", "nail", "rope"}) ||
                              (verb && verb->lemma == "work"));
        if (noun.person || (verb && !isMeans && isAmong(Words::DoneWithSomebody, verb->lemma)))
            return u"と";
        if (verb && verb->tag == Tag::Have) // "a problem with the delivery"
            return u"に";
    }
    if (lemma == "after" && noun.counted) // "after ten minutes"
        return u"後に";
    if (lemma == "in the presence of" && noun.person) // "signed in the presence of two witnesses"
        return u"の立ち会いの下で";
    if (lemma == "for" && !verb && noun.person && !noun.pronoun) // "mandatory for all employees"
        return u"にとって";
    if (lemma == "for" && verb && verb->lemma == "work" && isAmong(Words::Party, noun.head))
        return u"で"; // "works for our company"
    if (lemma == "following")
        return isOneOf(noun.head, {"complaint", "request", "inquiry", "audit", "conversation", "meeting",
                                   "decision", "announcement", "call", "letter", "order", "report"})
                   ? u"を受けて"
                   : u"の後に";
    if (lemma == "before" && noun.time && text.ends_with(u'末')) // "before the end of April"
        return u"までに";
    if (lemma == "for" && noun.time && !noun.counted && noun.head != "day" &&
        (text.ends_with(u"四半期") || text.ends_with(u"曜日") || text.ends_with(u"午後") ||
         text.ends_with(u"午前") || text.ends_with(u'朝')))
        return u"に"; // "reschedule the call for Monday afternoon"
    if (lemma == "for" && noun.time) {
        const bool isMonth = text.ends_with(u'月') && !text.ends_with(u"か月");
        const bool isWeek = text.ends_with(u"来週") || text.ends_with(u"今週") || text.ends_with(u"先週");
        return isMonth || isWeek ? u"に" // "the invoice for March"
               : text.ends_with(u'間') || text.ends_with(u'泊') || text.ends_with(u"以上") ? u""
               : text.ends_with(u'超')                                       ? u"にわたって"
               : noun.counted || text.starts_with(u'数') || isDigit(text[0]) ? u"間"
                                                                             : u"の間"; // "for the winter"
    }
    if (lemma == "of")
        return verb ? u"から" : u"の"; // "consists of"
    Text usual = preposition(lemma, use, style);
    if (verb && isAmong(Words::BeingSomewhere, verb->lemma) && usual.ends_with(u"で") &&
        !isOneOf(lemma, {"via", "with", "by"}) && !usual.ends_with(u"まで")) // "put it under the tap"
        usual.back() = u'に';
    return usual;
}

// "within two weeks of receiving your order": 注文を受け取ってから2週間以内に. Empty when no start is named.
Pieces Grammar::deadlineAfter(const EnglishWord& joint)
{
    const std::size_t start = at;
    std::size_t from = 0;
    while (is(Tag::Number, from) || is(Tag::Noun, from))
        ++from;
    const bool isClause = is(Tag::Subordinator, from);
    const bool isStart = from > 1 && is(Tag::Number) &&
                         (isWord("of", from) || isWord("after", from) || isWord("from", from) ||
                          (isWord("before", from) && !isClause)) &&
                         (beginsNoun(from + 1) || is(Tag::Ing, from + 1));
    if (!isStart)
        return {};
    Pieces length;
    for (; at < start + from; ++at)
        length.add(words[at].tag == Tag::Number ? plainNumber(words[at])
                   : !counterOf(words[at].lemma).empty()
                       ? Pieces(counterOf(words[at].lemma), words[at].number)
                       : nounText(words[at]));
    const bool isBefore = isWord("before"); // "no later than three days before the hearing"
    const int after = words[at++].number;
    const bool outer = std::exchange(commaEnds, true); // a clause inside has no topic of its own
    Pieces event = isClause                         ? finish(clause(), Ending::Te)
                   : is(Tag::Ing) && !isModifier(0) ? finish(clause(false), Ending::Te)
                                                    : nounPhrase(true).pieces;
    commaEnds = outer;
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
    while (is(Tag::Noun, facing) || is(Tag::Adjective, facing) || is(Tag::Participle, facing))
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
    const bool isIt = particle.size() > 1 && particle.starts_with(u'の') && thing.list.size() == 1 &&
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
        thing.substr(thing.rfind(' ') + 1),
        {"engine",   "motor",      "power",     "ignition", "light",  "lamp",      "heater", "machine",
         "unit",     "device",     "appliance", "fan",      "pump",   "water",     "gas",    "printer",
         "computer", "television", "tv",        "phone",    "camera", "headlight", "burner", "sound",
         "supply",   "flash",      "radio",     "heating",  "oven",   "screen",    "vehicle"});
    if (isSwitched)
        return isOn ? u"をオンにした状態で" : u"をオフにした状態で";
    return isOn ? u"を付けた状態で" : u"を外した状態で";
}

Pieces Grammar::prepositionPhrase(PrepositionUse use, const EnglishWord* verb, NounPhrase* found)
{
    const bool isPercentage = at > 0 && earlier(1).surface.ends_with(u'%');
    if (isWord("per") && !hasWording("per", use, style)) // "the price per unit"
        if (Pieces rate = readRate(!isPercentage); !rate.empty())
            return rate.add(use == OfNoun && !isPercentage ? u"の" : u"");
    if (isWord("between") && is(Tag::Number, 1) && isWord("and", 2) && is(Tag::Number, 3) &&
        (isWord("a.m.", 4) || isWord("p.m.", 4))) { // "between 9 and 11 a.m."
        const Text half = isWord("a.m.", 4) ? u"午前" : u"午後";
        const Pieces span = Pieces(half, words[at + 4].number)
                                .add(plainNumber(words[at + 1]))
                                .add(u"時から", words[at].number)
                                .add(plainNumber(words[at + 3]))
                                .add(use == OfNoun ? u"時までの" : u"時の間に");
        at += 5;
        return span;
    }
    const EnglishWord& word = words[at++];
    if (word.lemma == "than" && is(Tag::Preposition)) // "higher than in May"
        ++at;
    if (isOneOf(word.lemma, {"over", "under", "above", "below"}) && use == OfNoun && is(Tag::Number)) {
        const Pieces limit = simpleNoun().pieces; // "orders over 500 units"
        return Pieces(limit).add(isOneOf(word.lemma, {"over", "above"}) ? u"を超える" : u"未満の",
                                 word.number);
    }
    if (isOneOf(word.lemma, {"instead of", "rather than"}) && is(Tag::Preposition)) // "instead of by air"
    {
        Pieces avoided = prepositionPhrase(use, verb); // メールではなく, 支店にではなく
        const bool endsSo = avoided.text().ends_with(u'で');
        return avoided.add(endsSo ? u"はなく" : u"ではなく", word.number);
    }
    if (word.lemma == "as well as" && is(Tag::Pronoun)) { // "go as well as we expect"
        hasGap = true;
        return finish(clause(), Ending::Attributive).add(u"とおりにうまく", word.number);
    }
    if (word.lemma == "than" && isWord("what") && beginsNoun(1)) { // "higher than what we paid"
        ++at;
        hasGap = true;
        return finish(clause(), Ending::Attributive).add(u"ものより", word.number);
    }
    if (word.lemma == "than" && is(Tag::Pronoun) && endsAsSubject(0) && peek(2) && !is(Tag::Punctuation, 2)) {
        hasGap = true; // "higher than we had expected": 予想したより高い
        return finish(clause(), Ending::Attributive).add(u"より", word.number);
    }
    if (isOneOf(word.lemma, {"within", "no later than", "not later than"}) && use != OfNoun)
        if (Pieces deadline = deadlineAfter(word); !deadline.empty())
            return deadline;
    if (word.lemma == "from" && is(Tag::Preposition) && beginsNoun(1) &&
        isOneOf(words[at].lemma, {"inside", "under", "behind", "above", "below", "between", "around"})) {
        Pieces place = prepositionPhrase(OfNoun); // "from inside the printer": プリンターの中から
        if (!place.empty() && place.list.back().text.ends_with(u'の'))
            place.list.back().text.pop_back();
        return place.add(use == OfNoun ? u"からの" : u"から", word.number);
    }
    // "after saving files" is an action, "with running water" a thing.
    if (beginsQuestion() &&
        isOneOf(word.lemma, {"depending on", "regardless of"})) // "depending on how it is used"
        return askedClause().add(preposition(word.lemma, use, style), word.number);
    if (word.lemma == "with" && use != OfNoun)
        if (Pieces direction = facingSide(word); !direction.empty())
            return direction;
    const bool isNegated = is(Tag::Not) && is(Tag::Ing, 1); // "for not answering"
    const bool hasAdverb = (is(Tag::Adverb) || isWord("first")) && is(Tag::Ing, 1) &&
                           is(Tag::Determiner, 2) &&
                           isOneOf(word.lemma, {"without", "by", "before", "after"});
    if (hasAdverb && !is(Tag::Adverb)) { // "without first obtaining the consent"
        const int first = words[at++].number;
        return Pieces(u"最初に", first).add(actionPhrase(word, use, verb));
    }
    if (isNegated || hasAdverb ||
        (is(Tag::Ing) &&
         (!isModifier(0) ||
          isOneOf(word.lemma, {"by", "after", "before", "without", "for", "of", "when", "upon"}) ||
          (word.lemma == "in" &&
           isOneOf(beside(word, -1).lemma, {"progress", "interest", "success", "experience", "role",
                                            "involve", "succeed", "participate", "difficulty"})) ||
          (word.lemma == "from" && verb && frameOf(verb->lemma, "from")))))
        return actionPhrase(word, use, verb);
    if (is(Tag::Coordinator) && is(Tag::Preposition, 1) && beginsNoun(2) && use == OfVerb) {
        const EnglishWord &joint = words[at], &second = words[at + 1]; // "before and during use"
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
        return phrase(word)
            .add(joint.lemma != "or" ? u"と"
                 : isTime            ? u"か"
                                     : u"、または",
                 joint.number)
            .add(phrase(second))
            .add(isTime ? u"に" : u"");
    }
    if (isOneOf(word.lemma, {"after", "for"}) && use != OfNoun && (isWord("each") || isWord("every")) &&
        is(Tag::Noun, 1) && !isAmong(Words::Time, words[at + 1].lemma))
        ++at; // "after every use": 使用のたびに
    const bool isEach = word.lemma == "before" && use != OfNoun && (isWord("each") || isWord("every")) &&
                        is(Tag::Noun, 1) && !isAmong(Words::Time, words[at + 1].lemma);
    if (isEach) { // "before every ride": 走行の前に毎回
        const int each = words[at++].number;
        return nounPhrase(false).pieces.add(u"の前に", word.number).add(u"毎回", each);
    }
    NounPhrase noun = nounPhrase((word.lemma == "of" && !verb) || use == OfNoun);
    const auto pair = std::ranges::find(noun.pieces.list, Text(u"と"), &Piece::text);
    if (word.lemma == "between" && noun.counted && use != OfNoun && pair != noun.pieces.list.end()) {
        pair->text = u"から"; // "costs between $200 and $250"
        return noun.pieces.add({}, word.number);
    }
    const bool isWeekly =
        isOneOf(word.lemma, {"by", "before", "until"}) && noun.time && isWord("every") && is(Tag::Noun, 1);
    if (isWeekly) // "by noon every Friday"
        noun.pieces = Pieces(simpleNoun().pieces).add(u"の").add(noun.pieces);
    if (word.lemma == "between" && noun.time && use != OfNoun && pair != noun.pieces.list.end()) {
        pair->text = u"から"; // "between noon and 2 p.m."
        return noun.pieces.add(u"の間に", word.number);
    }
    if (word.lemma == "between" && isWord("and") && beginsNoun(1)) { // "between it and the wall"
        const int also = words[at++].number;
        if (noun.time) // "between 6 a.m. and 10 p.m."
            return noun.pieces.add(u"から", word.number)
                .add(nounPhrase(true).pieces)
                .add(use == OfNoun ? u"までの" : u"まで", also);
        noun.pieces.add(conjunction("and", BetweenNouns, style), also).add(nounPhrase(true).pieces);
    }
    if (word.lemma == "than" && noun.pronoun && (is(Tag::Do) || is(Tag::Be)) &&
        (!peek(1) || is(Tag::Punctuation, 1)))
        ++at; // "than I do"
    const bool isOwn = hasWording(word.lemma, use, style);
    const bool isDeadline = noun.time || isOneOf(noun.head, {"end", "deadline"});
    if (use == OfNoun && !isOwn && word.lemma == "by" && isDeadline)
        return noun.pieces.add(u"までの", word.number); // "payment by Friday"
    if (use == OfNoun && !isOwn && word.lemma == "before" && noun.pieces.text().ends_with(u'末'))
        return noun.pieces.add(u"までの", word.number);
    if (use == OfNoun && !isOwn && word.lemma == "after" && noun.time && noun.head == "day" && !noun.counted)
        return noun.pieces.add(u"以降の", word.number); // "orders received after May 1"
    if (use == OfNoun && !isOwn && word.lemma == "for" && noun.counted && noun.head == "dollar")
        return noun.pieces.add(u"の", word.number); // "a check for $250"
    if (use == OfNoun && !isOwn && word.lemma == "within" && noun.time)
        return noun.pieces.add(u"以内の", word.number);
    if (use == OfNoun && !isOwn && word.lemma == "for" && noun.time)
        return noun.pieces.add(u"の", word.number); // "the agenda for Friday"
    if (use == OfNoun || isOwn) {
        const bool isAge = word.lemma == "under" && use == OfNoun && noun.pieces.text().ends_with(u'歳');
        return placed(std::move(noun.pieces), isAge ? u"未満の" : preposition(word.lemma, use, style),
                      word.number);
    }
    if (word.lemma == "without")
        leaveOut(noun.pieces, u"任意の");
    if (word.lemma == "for" && !noun.time && is(Tag::To) && (is(Tag::Verb, 1) || is(Tag::Be, 1))) {
        ++at; // "takes minutes for the printer to warm up"
        Clause action = clause(false);
        action.imperative = false;
        action.subject = std::move(noun);
        const Text joint = verb && verb->lemma == "take" ? u"のに" : u"ように";
        return finish(action, Ending::Attributive).add(joint, word.number);
    }
    static constexpr std::pair<std::string_view, std::u16string_view> states[] = {
        {"unplug", u"のプラグを抜いた状態で"},
        {"unplugged", u"のプラグを抜いた状態で"},
        {"disconnect", u"の接続を外した状態で"},
        {"connect", u"を接続した状態で"},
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
    if (word.lemma == "with" && (isWord("on") || isWord("off")) && (!peek(1) || is(Tag::Punctuation, 1))) {
        const EnglishWord& state = words[at++];
        return noun.pieces.add(Text(switchedState(noun.head, state.lemma == "on")), state.number);
    }
    if (const Text state(word.lemma == "with" && peek() && (!peek(1) || is(Tag::Punctuation, 1))
                             ? valueFor(states, words[at].lemma)
                             : u"");
        !state.empty()) // "with the lid on"
        return noun.pieces.add(state, words[at++].number);
    if (word.lemma == "with" && isWord("in") && isWord("place", 1) && (!peek(2) || is(Tag::Punctuation, 2))) {
        at += 2; // "with the turntable in place"
        return noun.pieces.add(u"を取り付けた状態で", earlier(1).number);
    }
    if (word.lemma == "after" && noun.counted && noun.time && isWord("as") && beginsNoun(1)) {
        const int as = words[at++].number; // "after eight years as our director"
        return nounPhrase(true).pieces.add(u"として", as).add(noun.pieces).add(u"務めた後に", word.number);
    }
    if (word.lemma == "subject to" && is(Tag::Preposition) && peek(1) && // "subject to a review in October"
        isAmong(Words::Time, words[at + 1].lemma))
        noun.pieces = prepositionPhrase(OfNoun).add(noun.pieces);
    const Text particle = particleFor(word, use, noun, verb);
    Pieces phrase = placed(std::exchange(noun.pieces, {}), particle, word.number);
    if (found)
        *found = std::move(noun);
    return phrase;
}

} // namespace translation::ej
