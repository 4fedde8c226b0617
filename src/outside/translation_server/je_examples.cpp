// Clauses that are examples of the noun behind them: 煙が出る、水が漏れるなどの異常 is "an abnormality such
// as smoke coming out or water leaking".
#include "outside/translation_server/je_predicates.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace translation::je {

namespace {

bool isExampleMark(const JapaneseWord& word)
{
    return word.part == Part::Particle && isOneOf(word.base, {"など", "などの", "といった", "などといった"});
}

// 異音がする: the noise itself is the example
bool isJustThere(const JapaneseWord& predicate)
{
    return !predicate.ending.negative &&
           isOneOf(predicate.base, {"ある", "する", "発生", "生じる", "起きる", "起こる", "見られる"});
}

} // namespace

// Where the mark behind the clause that ended here stands, or behind others like it; the end when there is
// none.
std::size_t Grammar::exampleMark() const
{
    // Each round passes one more clause: in 煙が出る、水が漏れるなどの異常 it starts on the comma behind 出る, runs
    // on to 漏れる and stops on など. words.size() stands for no mark, so a caller has to compare with
    // it before using the index.
    std::size_t i = at;
    while (i < words.size() && !isExampleMark(words[i])) {
        if (!isOneOf(words[i].base, {"、", "，"}) || words[i].part != Part::Symbol)
            return words.size();
        const auto endsClause = [&] { // but 焦げた in 焦げたにおいがする
            return words[i].predicate && !(i + 1 < words.size() && words[i + 1].part == Part::Noun);
        };
        // A symbol or a topic inside a later clause means that it is no mere example, and the
        // search is given up.
        for (++i; i < words.size() && !endsClause(); ++i)
            if (words[i].part == Part::Symbol || isOneOf(words[i].base, {"は", "では", "には"}))
                return words.size();
        // A predicate with a joint leads on to a further clause instead of closing the list.
        if (i == words.size() || !words[i].ending.joint.empty())
            return words.size();
        ++i;
    }
    return i;
}

English Grammar::exampleOf(const JapaneseWord& predicate)
{
    const auto thing = std::ranges::find(arguments, "が", &Nominal::particle);
    const bool isThing = // 運転中に異音がする
        thing != arguments.end() && shared.empty() && isJustThere(predicate) &&
        (arguments.size() == 1 || (arguments.size() == 2 && arguments.front().time));
    if (isThing) {
        English said = whole(*thing, true);
        arguments.erase(thing);
        for (const Nominal& when : std::exchange(arguments, {}))
            said.say(prepositionFor(when, "be", false), when.particleWord).say(whole(when));
        for (const English& way : std::exchange(adverbs, {}))
            said.say(way);
        return said;
    }
    return clause(predicate, ClauseForm::Gerund);
}

bool Grammar::readExample(const JapaneseWord& predicate)
{
    const std::size_t mark = exampleMark();
    if (mark == words.size())
        return false;
    // The first apartAdverbs adverbs belong to the outer sentence, so the example's clause must
    // not say them. They are put back below, and both counters are then set to cover what was
    // restored.
    const auto outerCount = static_cast<std::ptrdiff_t>(std::min(apartAdverbs, adverbs.size()));
    std::vector<English> outerWays(adverbs.begin(), adverbs.begin() + outerCount);
    adverbs.erase(adverbs.begin(), adverbs.begin() + outerCount);
    std::vector<Nominal> outer = setOuterAside(predicate);
    const bool isLast = mark == at;
    // The first example has nothing before it, the last of several takes "or", and one in between
    // takes a comma.
    examples.say(examples.empty() ? u"" : isLast ? u"or" : u",").say(exampleOf(predicate));
    arguments = std::move(outer);
    adverbs = std::move(outerWays);
    apart = arguments.size();
    apartAdverbs = adverbs.size();
    ++at;
    if (!isLast)
        return true;
    const int word = words[mark].number;
    at += isParticle("の") ? 1 : 0;
    const std::size_t comma = isComma() ? 1 : 0;
    if (beginsNoun(comma)) {
        at += comma;
        // With a noun behind the mark the examples wait in details for it; without one they become
        // an adverb, "for example by …". Either way exchange empties the list for the next one.
        details = English(u"such as", word).say(std::exchange(examples, {}));
        return true;
    }
    at += peek() && peek()->base == "する" && !peek()->ending.joint.empty() ? 1 : 0; // 部品を交換するなどして
    skipSymbol();
    adverbs.push_back(English(u"for example by", word).say(std::exchange(examples, {})));
    return true;
}

} // namespace translation::je
