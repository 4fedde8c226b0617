// Conditions, means and hopes that English has short forms for: "without glasses", "just by pressing a
// button".
#include "outside/translation_server/je_predicates.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

// あなたがいないと寂しい, 水がなければ生きられない
bool Grammar::readLack(const JapaneseWord& predicate)
{
    // The predicate must not be the last one, because "without" needs a main clause to lean on.
    // One が argument and no adverb are asked for, since the short form has room for nothing but
    // the noun.
    const JapaneseWord* last = lastPredicate();
    const bool isNone = predicate.base == "ない" || predicate.base == "無い" ||
                        (isOneOf(predicate.base, {"いる", "ある"}) && predicate.ending.negative);
    const bool isPlain = isNone && arguments.size() == 1 && arguments.front().particle == "が" &&
                         adverbs.empty() && isOneOf(predicate.ending.joint, {"と", "ば", "たら"}) && last &&
                         last != &predicate;
    // With ば or たら a missing thing counts only if the last predicate is negative too: 水がなければ生きられない
    // passes because 生きられない denies. いる, or と with either kind, passes without that test.
    if (!isPlain || !(predicate.base == "いる" || last->ending.negative || predicate.ending.joint == "と"))
        return false;
    text.say(u"without", predicate.number).say(asObject(arguments.front())).say(u",");
    // The noun has been said, so it must not be left over for the main clause. The comma has been
    // said as well, hence the skipped symbol.
    arguments.clear();
    skipSymbol();
    return true;
}

// 早く治りますように
bool Grammar::readHope(const JapaneseWord& predicate)
{
    // This is the number of words to consume: 2 if a separate に follows the current word,
    // otherwise 1. Behind them the sentence has to stop, so ように before a comma or further words is
    // no hope.
    const std::size_t end = isParticle("に", 1) ? 2 : 1;
    const bool isHope = predicate.ending.polite && (!peek(end) || peek(end)->part == Part::Symbol) &&
                        !isComma(end) && !peek()->predicate;
    if (!isHope)
        return false;
    text.say(u"I hope", peek()->number);
    const bool isWell = predicate.base == "なる" && std::ranges::any_of(adverbs, [](const English& way) {
                            return isOneOf(platform::toUtf8(way.pieces.text()), {"well", "healthy", "happy"});
                        });
    // With neither が nor は the hope is for the listener. なる with "well", "healthy" or "happy" gets
    // "you" even if isDoneByThings holds; speaker is emptied after the clause so that "you" does
    // not reach the next one.
    if (!hasArgument("が") && !hasArgument("は") && predicate.part == Part::Verb &&
        (isWell || !isDoneByThings(predicate)))
        speaker = u"you";
    text.say(clause(predicate, ClauseForm::Finite));
    speaker.clear();
    at += end;
    return true;
}

// 載せるだけで始まる: "just by putting it on"
bool Grammar::readOnly(const JapaneseWord& predicate)
{
    if (!isParticle("だけ") || !(isParticle("で", 1) || isParticle("だ", 1) || isParticle("でも", 1)))
        return false;
    // だけ, で, なく and the comma fill offsets 0 to 3, hence the step of 4. Without the comma nothing
    // has been said or consumed yet when this returns false.
    if (isOneOf(peek(2) ? peek(2)->base : "", {"ない", "なく"})) { // 燃費が悪くなるだけでなく、
        if (!isComma(3))
            return false;
        text.say(clause(predicate, ClauseForm::Finite)).say(u",").say(u"and", peek()->number);
        at += 4;
        return true;
    }
    // From here on peek() is the word behind だけで, and だけ itself is reached with earlier(2).
    at += 2;
    if (peek() && isOneOf(peek()->base, {"いい", "良い", "よい", "十分", "大丈夫", "結構"}) &&
        peek()->predicate && predicate.part == Part::Verb) { // 名前を書くだけでいいです
        text.say(u"you only have", peek()->number).say(clause(predicate, ClauseForm::Infinitive));
        ++at;
        return true;
    }
    // "By" with a gerund can show neither a past nor a subject, so those cases go on to
    // readCondition. The topic waits in outer and becomes the arguments of the main clause again
    // afterwards.
    if (predicate.part == Part::Verb && !predicate.ending.past && !hasArgument("が")) {
        std::vector<Nominal> outer = setTopicAside(predicate);
        text.say(u"just by", earlier(2).number).say(std::exchange(inner, {}));
        text.say(clause(predicate, ClauseForm::Gerund)).say(u",");
        speaker.clear();
        arguments = std::move(outer);
        skipSymbol();
        return true;
    }
    // The rest is read as a と condition. A copy carries the change, with just set so that だけ is
    // not lost.
    JapaneseWord condition = predicate;
    condition.ending.joint = "と";
    condition.ending.just = true;
    return readCondition(condition);
}

// 病気になって初めて、健康のありがたさを知る
bool Grammar::readFirstTime(const JapaneseWord& predicate)
{
    const bool isFirst = predicate.ending.joint == "て" && predicate.part == Part::Verb && peek() &&
                         isOneOf(peek()->base, {"初めて", "はじめて", "for the first time"}) &&
                         !isParticle("の", 1);
    if (!isFirst)
        return false;
    const int word = words[at++].number;
    skipSymbol();
    // What belongs to the main clause waits in outer. If a subject remains, the て clause is finite
    // and borrows its tense from the last predicate, since て shows none; otherwise it is a gerund.
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    const bool isNamed = std::ranges::any_of(arguments, isSubject);
    JapaneseWord before = predicate;
    before.ending.joint.clear();
    before.ending.past = isNamed && lastPredicate()->ending.past;
    English after =
        English(u"only after", word).say(clause(before, isNamed ? ClauseForm::Finite : ClauseForm::Gerund));
    arguments = std::move(outer);
    // Nothing goes to text here: the phrase waits among the adverbs for the main clause.
    adverbs.push_back(std::move(after));
    return true;
}

// 使うと熱くなる物, 運動すれば治ると考える人: the condition is a part of what is said of the noun. But
// 窓を開けると隣に住む人が見えた.
bool Grammar::isConditionOfNoun() const
{
    // end runs to the next predicate. A symbol or は on the way means that a new clause has begun,
    // so the condition is not part of what describes the noun.
    std::size_t end = 0;
    while (peek(end) && !peek(end)->predicate)
        if (peek(end)->part == Part::Symbol || isParticle("は", end++))
            return false;
    if (!peek(end) || !peek(end)->ending.joint.empty())
        return false;
    const std::size_t verb = end + 2; // …と考える人, …という話
    if (isParticle("という", end + 1) && beginsNoun(verb))
        return true;
    if (isParticle("と", end + 1) && peek(verb) && peek(verb)->part == Part::Verb)
        return tellsOrThinks(*peek(verb)) && peek(verb)->ending.joint.empty() && beginsNoun(verb + 1) &&
               peek(verb + 1)->part == Part::Noun &&
               !isOneOf(peek(verb + 1)->base, {"とき", "時", "の", "こと"});
    // noun may be null, so it is read only after beginsNoun(end + 1) has passed. In
    // 窓を開けると隣に住む人が見えた the verb 住む is on the list of states, so the condition stays with 見えた.
    const JapaneseWord &described = *peek(end), *noun = peek(end + 1);
    const JapaneseWord* last = lastPredicate();
    return described.part == Part::Verb && !described.ending.past && !described.ending.progressive &&
           !isOneOf(described.base, {"住む", "ある", "いる", "見える", "待つ", "続く"}) &&
           beginsNoun(end + 1) && noun->part == Part::Noun && !noun->time &&
           !isOneOf(noun->base, {"とき",   "時",   "場合", "際",   "ため",   "よう",   "こと",
                                 "の",     "前",   "後",   "間",   "ところ", "はず",   "わけ",
                                 "つもり", "まま", "方",   "うち", "予定",   "可能性", "おそれ"}) &&
           last && (!last->ending.past || isParticle("を", end + 2) || isParticle("は", end + 2));
}

} // namespace translation::je
