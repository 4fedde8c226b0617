#include "outside/translation_server/je_amounts.h"

#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_plain.h"
#include "platform/text/cp932.h"

#include <cstdlib>

namespace translation::je {

namespace {

// Behind the amount that begins here: 十四人, 三つ; the same place when none does
std::size_t behindAmount(const List& list, std::size_t from)
{
    std::size_t end = from;
    while (end < list.size() && list[end].detail == "数")
        ++end;
    if (end > from && end < list.size() && list[end].detail == "接尾")
        return end + 1;
    const bool isCounted = from < list.size() && list[from].is("名詞") && list[from].surface.size() == 2 &&
                           list[from].surface.ends_with(u'つ');
    return isCounted ? from + 1 : from;
}

// 女子が十四人、男子が十六人いる, 靴を二足とシャツを三枚買う: so many of the one and so many of the other
void joinTwoAmounts(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"が", u"を"}))
        return;
    const auto isThing = [&](std::size_t at) {
        return at < list.size() && list[at].is("名詞") &&
               !isOneOf(list[at].detail, {"数", "接尾", "副詞可能", "非自立", "代名詞"});
    };
    const std::size_t joint = behindAmount(list, i + 1), next = joint + 1;
    if (joint == i + 1 || !hasSurface(list, joint, {u"、", u"と"}))
        return;
    std::size_t first = i, role = next;
    while (first > 0 && isThing(first - 1))
        --first;
    while (isThing(role))
        ++role;
    const std::size_t end = behindAmount(list, role + 1);
    if (first == i || role == next || !hasSurface(list, role, {list[i].surface}) || end == role + 1 ||
        end >= list.size() || list[end].is("助詞"))
        return;
    const auto piece = [&](std::size_t at) { return list.begin() + static_cast<std::ptrdiff_t>(at); };
    List joined;
    const auto count = [&](std::size_t thing, std::size_t particle, std::size_t behind) {
        joined.insert(joined.end(), piece(particle + 1), piece(behind));
        joined.push_back(morphemeOf(of, {list[particle].place.start, 0}));
        joined.insert(joined.end(), piece(thing), piece(particle));
    };
    count(first, i, joint);
    joined.push_back(morphemeOf({u"と", u"と", "助詞", "並立助詞", ""}, list[joint].place));
    count(next, role, end);
    joined.push_back(list[role]);
    list.erase(piece(first), piece(end));
    list.insert(piece(first), joined.begin(), joined.end());
}

// 単三電池, of which MeCab makes a number
void findBattery(List& list, std::size_t i)
{
    if (!hasSurface(list, i, {u"単"}) || !hasSurface(list, i + 2, {u"電池", u"乾電池"}))
        return;
    if (hasSurface(list, i + 1, {u"三", u"3", u"３"}))
        replace(list, i, 3, {{u"単三電池", u"単三電池", "名詞", "一般", ""}});
    else if (hasSurface(list, i + 1, {u"四", u"4", u"４"}))
        replace(list, i, 3, {{u"単四電池", u"単四電池", "名詞", "一般", ""}});
}

// The number that ends before `end`, as one piece in figures; where it begins
std::size_t writeInFigures(List& list, std::size_t end)
{
    std::size_t first = end;
    Text number;
    while (first > 0 && list[first - 1].detail == "数")
        number = list[--first].surface + number;
    const Text figures = westernNumber(number);
    if (first == end || figures.empty())
        return end;
    list[first].surface = list[first].base = figures;
    list[first].place.length = list[end - 1].place.end() - list[first].place.start;
    erase(list, first + 1, end - first - 1);
    return first;
}

// 三日から五日以内に, 12、13人, 四人に三人が: ranges and shares, no dates and no meetings
void joinNumbers(List& list, std::size_t i)
{
    constexpr Plain to{u"～", u"～", "記号", "一般", ""};
    const std::size_t end = i + 1 < list.size() ? behindAmount(list, i + 1) : i + 1;
    if (i == 0 || end < i + 3 || list[end - 1].detail != "接尾")
        return;
    const bool isSameUnit =
        i > 1 && list[end - 1].surface == list[i - 1].surface && list[i - 2].detail == "数";
    if (hasSurface(list, i, {u"から"}) && isSameUnit && hasSurface(list, end, {u"以内"})) {
        writeInFigures(list, end - 1);
        replace(list, i - 1, 2, {to});
        writeInFigures(list, i - 1);
    } else if (hasSurface(list, i, {u"に"}) && isSameUnit && hasSurface(list, i - 1, {u"人"}) &&
               hasSurface(list, end, {u"が", u"は"})) {
        replace(list, i, 1, {of, {u"うち", u"うち", "名詞", "非自立", ""}});
    } else if (hasSurface(list, i, {u"、"}) && list[i - 1].detail == "数") {
        const auto valueBefore = [&](std::size_t behind) {
            Text number;
            for (; behind > 0 && list[behind - 1].detail == "数"; --behind)
                number = list[behind - 1].surface + number;
            return std::atoi(platform::toUtf8(westernNumber(number)).c_str());
        };
        const int least = valueBefore(i), most = valueBefore(end - 1);
        const bool isShort = most == least % 10 + 1;       // 十二、三人
        if (least < 10 || !(most == least + 1 || isShort)) // 二、三日 is known
            return;
        const std::size_t second = writeInFigures(list, end - 1);
        list[second].surface = list[second].base = platform::fromUtf8(std::to_string(least + 1));
        replace(list, i, 1, {to});
        writeInFigures(list, i);
    }
}

} // namespace

void joinAmounts(List& list)
{
    for (std::size_t i = 0; i < list.size(); ++i)
        for (const auto say : {&joinTwoAmounts, &joinNumbers, &findBattery})
            say(list, i);
}

} // namespace translation::je
