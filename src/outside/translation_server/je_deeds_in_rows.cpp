/*
 * Turns two nouns of action that share one をする into two たり clauses, by editing the list in place.
 * From a する it walks back to the や, または or ・ between them, and it changes nothing unless at least
 * one deed has its own thing before it.
 */
#include "outside/translation_server/je_deeds_in_rows.h"

namespace translation::je {

namespace {

bool isDeed(const List& list, std::size_t i)
{
    return i < list.size() && list[i].detail == "サ変接続" &&
           !hasSurface(list, i, {u"話", u"電話", u"メール", u"予約", u"質問", u"お話", u"世話", u"けが"});
}

// Whose thing the deed at `i` is done to stands before it, with の between them.
bool hasThing(const List& list, std::size_t i)
{
    // A person before の would be the one who acts, and a word of time or a pronoun is no object
    // either, so none of these may become one.
    return i > 1 && hasSurface(list, i - 1, {u"の"}) && list[i - 2].is("名詞") &&
           !isOneOf(list[i - 2].detail, {"副詞可能", "代名詞", "非自立"}) && !isPerson(list, i - 2);
}

} // namespace

void tellDeedsApart(List& list, std::size_t i)
{
    const bool isDone = i > 4 && hasBase(list, i, {u"する"}) && list[i].is("動詞") &&
                        hasSurface(list, i - 1, {u"を"}) && isDeed(list, i - 2);
    if (!isDone)
        return;
    const std::size_t second = i - 2;
    std::size_t link = second;
    while (link > 0 &&
           (list[link - 1].is("名詞") || list[link - 1].is("接頭詞") || hasSurface(list, link - 1, {u"の"})))
        --link;
    if (link < 2 || !hasSurface(list, link - 1, {u"や", u"または", u"又は", u"・"}) ||
        !isDeed(list, link - 2) || !(hasThing(list, second) || hasThing(list, link - 2)))
        return;
    constexpr Plain doing{u"し", u"する", "動詞", "自立", "連用形"},
        or_{u"たり", u"たり", "助詞", "並立助詞", ""};
    // The edits run from back to front, so the lower indices stay valid. In 車の運転や機械の操作をする, i is 8,
    // second 6, link 4 and first 2.
    const std::size_t first = link - 2;
    replace(list, i - 1, 1, {doing, or_});
    if (hasThing(list, second) && second - 1 >= link)
        replace(list, second - 1, 1, {object});
    replace(list, link - 1, 1, {doing, or_});
    if (hasThing(list, first))
        replace(list, first - 1, 1, {object});
}

} // namespace translation::je
