// How far something is so, told by a clause with ほど: "as easy as people say", "so scary that children cry"
#include "outside/translation_server/je_predicates.h"

#include <algorithm>

namespace translation::je {

// 言うほど簡単ではない, 説明書に書いてあるほど簡単には組み立てられない
bool Grammar::readComparedExtent(const JapaneseWord& predicate)
{
    if (!isParticle("ほど") || predicate.part != Part::Verb || predicate.ending.negative)
        return false;
    // Looks past nouns and adverbs for the negative predicate that is being measured; a symbol, が
    // or を on the way means that another clause begins and ほど does not compare.
    std::size_t next = 1;
    while (peek(next) && !peek(next)->predicate && peek(next)->part != Part::Symbol &&
           !isParticle("が", next) && !isParticle("を", next))
        ++next;
    if (!peek(next) || !peek(next)->predicate || !peek(next)->ending.negative || peek(next)->ending.request)
        return false;
    std::vector<Nominal> outer = setTopicAside(predicate);
    // With no one named in 言うほど, it is people in general who say so.
    if (speaker.empty() && isOneOf(predicate.base, {"言う", "いう"}) &&
        std::ranges::none_of(arguments, isSubject))
        speaker = u"they";
    Nominal extent;
    extent.core = clause(predicate, ClauseForm::Finite);
    extent.head = &predicate;
    extent.bare = true;
    extent.particleWord = words[at++].number;
    // The extent joins the outer arguments like a noun, under a particle of its own that tells it
    // from a plain ほど.
    extent.particle = "ほどに";
    speaker.clear();
    arguments = std::move(outer);
    arguments.push_back(std::move(extent));
    return true;
}

// 子どもが泣くほど怖い話: "a story so scary that children cry"; 食べきれないほどの料理: "such dishes that …"
bool Grammar::readExtentOfNoun(const JapaneseWord& predicate)
{
    if (!isParticle("ほど"))
        return false;
    const JapaneseWord* quality = peek(1);
    const bool isSuch = isParticle("の", 1);
    const bool isSo = quality && quality->part == Part::Adjective && !quality->predicate &&
                      !quality->adverbial && quality->ending.joint.empty();
    // Offset 1 holds の or the adjective, so the noun has to stand at 2.
    if (!(isSuch || isSo) || !beginsNoun(2) || peek(2)->part != Part::Noun)
        return false;
    std::vector<Nominal> outer = setFirstAside(!arguments.empty() && arguments.front().particle == "は");
    const int word = words[at].number;
    English extent = English(u"that", word).say(clause(predicate, ClauseForm::Finite));
    if (isSuch) {
        // "such" goes before the noun and the "that" clause behind it; determinedNext records that
        // the noun has its determiner. With an adjective both parts go behind: "so scary that
        // children cry".
        modifier.say(u"such", word);
        determinedNext = true;
        details = std::move(extent);
    } else {
        details = English(u"so", word).say(textOf(*quality)).say(extent);
    }
    arguments = std::move(outer);
    // What was set aside is counted as apart again, so that the next clause does not take it for
    // its own.
    apart = arguments.size();
    at += 2;
    return true;
}

} // namespace translation::je
