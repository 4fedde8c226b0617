// What stands before a comma and is no part of a clause yet: whom the sentence speaks to, and what it is
// about.
#include "outside/translation_server/je_predicates.h"

#include "outside/translation_server/je_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

// Deals with a lone noun phrase before a comma, once it stands in `arguments` and while `text` is
// still empty. Either it is someone spoken to, who is said at once with the comma and leaves
// `arguments` empty, or it is what the clause is about, which stays there marked with は. Both
// methods test everything first and change nothing when they answer false, so the phrase can still
// be read another way.
std::u16string_view addressOf(std::string_view person)
{
    static constexpr std::pair<std::string_view, std::u16string_view> family[] = {
        {"お母さん", u"Mom"},
        {"母さん", u"Mom"},
        {"ママ", u"Mom"},
        {"お父さん", u"Dad"},
        {"父さん", u"Dad"},
        {"パパ", u"Dad"},
        {"おばあちゃん", u"Grandma"},
        {"おばあさん", u"Grandma"},
        {"おじいちゃん", u"Grandpa"},
        {"おじいさん", u"Grandpa"},
        {"お兄ちゃん", u"Big brother"},
        {"兄ちゃん", u"Big brother"},
        {"お姉ちゃん", u"Big sister"},
        {"姉ちゃん", u"Big sister"},
        {"おじさん", u"Uncle"},
        {"おばさん", u"Aunt"},
        {"皆さん", u"Everyone"},
        {"みなさん", u"Everyone"},
        {"みんな", u"Everyone"},
        {"皆様", u"Everyone"},
        {"先生", u"Teacher"}};
    const auto found =
        std::ranges::find(family, person, &std::pair<std::string_view, std::u16string_view>::first);
    return found == std::end(family) ? std::u16string_view() : found->second;
}

} // namespace

// お母さん、体の具合はどうですか
bool Grammar::addressReader()
{
    if (!text.empty() || arguments.size() != 1 || !adverbs.empty() || !arguments.front().particle.empty() ||
        !arguments.front().head || !shared.empty())
        return false;
    const Nominal& reader = arguments.front();
    const std::u16string_view known = reader.behind.empty() ? addressOf(reader.head->base) : u"";
    // A title needs something before it: 佐藤部長 passes, but 部長 alone equals its own title and does
    // not.
    const bool hasTitle = reader.bare &&
                          !titleOf(reader.head->base).empty() && // 佐藤部長、お時間はありますか
                          reader.core.pieces.text() != Text(titleOf(reader.head->base));
    // With 鈴木さん still ahead, 田中さん is the first of a list rather than someone spoken to.
    const bool isNamed =
        (hasTitle || (reader.head->name && !reader.head->placeName && !reader.head->group)) &&
        reader.behind.empty() && !(peek() && peek()->name); // 田中さん、鈴木さん
    if (known.empty() && !isNamed)
        return false;
    text.say(known.empty() ? whole(reader) : English(Text(known), reader.head->number))
        .say(u",", earlier(1).number);
    // Left here, お母さん would also be taken for a part of the clause that follows.
    arguments.clear();
    return true;
}

// 昨日買った靴、もう壊れた: talk leaves は out.
bool Grammar::readMatterBefore()
{
    if (!text.empty() || arguments.size() != 1 || !arguments.front().particle.empty() ||
        arguments.front().time || !arguments.front().head || arguments.front().head->part != Part::Noun ||
        !shared.empty() || arguments.front().head->counter)
        return false;
    Nominal& matter = arguments.front();
    const JapaneseWord* last = lastPredicate();
    // In 靴、帽子を the noun after the comma goes on with a list, so 靴 is no topic.
    const bool isListed = beginsNoun(0) && (isComma(1) || isParticle("と", 1) || isParticle("や", 1) ||
                                            isParticle("など", 1) || isParticle("を", 1));
    // A は before the next predicate already marks a topic, and this noun must not become a second
    // one.
    for (std::size_t i = 0; peek(i) && !peek(i)->predicate; ++i)
        if (isParticle("は", i)) // その年の夏、私たちは
            return false;
    // A last predicate that starts before the noun only describes it: in 昨日買った靴 alone, 買った
    // precedes 靴 and nothing is said about the shoes.
    if (!last || last->ending.together || isListed || // 荷物、持ちましょうか
        last->place.start < matter.head->place.start)
        return false;
    matter.particle = "は";
    apart = 0;
    return true;
}

} // namespace translation::je
