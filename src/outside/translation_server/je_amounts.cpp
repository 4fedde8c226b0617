/*
 * Rewrites the morphemes of a Japanese sentence in place, so that numbers, counters, ranges,
 * shares and comparisons stand in an order and wording closer to English. joinAmounts is the one
 * way in: it walks the list from front to back and offers each position to every rule in turn. A
 * rule looks at the pieces around its position, leaves the list alone when its pattern is not
 * there, and otherwise replaces, inserts, moves or erases pieces. The list is the only state they
 * share, so a rule sees what the ones before it have made, and their order counts.
 */
#include "outside/translation_server/je_amounts.h"

#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_plain.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>

namespace translation::je {

namespace {

// Behind the amount that begins here: 十四人, 三つ; the same place when none does
std::size_t behindAmount(const List& list, std::size_t from)
{
    // With 十, 四 and 人 as pieces 0 to 2, a start at 0 gives 3. Callers compare the result with
    // `from` to learn whether there was an amount.
    std::size_t end = from;
    while (end < list.size() && list[end].detail == "数")
        ++end;
    // A number without a counter is no amount here: it falls through and gives `from` back.
    if (end > from && end < list.size() && list[end].detail == "接尾")
        return end + 1;
    // 三つ can be one noun instead of a number and a suffix, so two characters ending in つ count as
    // a whole amount.
    const bool isCounted = from < list.size() && list[from].is("名詞") && list[from].surface.size() == 2 &&
                           list[from].surface.ends_with(u'つ');
    return isCounted ? from + 1 : from;
}

// 女子が十四人、男子が十六人いる, 靴を二足とシャツを三枚買う: so many of the one and so many of the other
void joinTwoAmounts(List& list, std::size_t i)
{
    // A thing must stand before the particle, so position 0 cannot match.
    if (i == 0 || !hasSurface(list, i, {u"が", u"を"}))
        return;
    // Only nouns that can be counted qualify. Numbers, counters, adverbial nouns, dependent nouns
    // and pronouns end the search for the thing on either side.
    const auto isThing = [&](std::size_t at) {
        return at < list.size() && list[at].is("名詞") &&
               !isOneOf(list[at].detail, {"数", "接尾", "副詞可能", "非自立", "代名詞"});
    };
    // `joint` is the piece behind the first amount and has to be 、 or と. If it equals i + 1, no
    // amount followed the particle.
    const std::size_t joint = behindAmount(list, i + 1), next = joint + 1;
    if (joint == i + 1 || !hasSurface(list, joint, {u"、", u"と"}))
        return;
    // Both things may be compounds of several nouns. For 女子 が 十 四 人 、 男子 が 十 六 人 いる with i = 1,
    // joint is 5, first 0, next 6, role 7 and end 11.
    std::size_t first = i, role = next;
    while (first > 0 && isThing(first - 1))
        --first;
    while (isThing(role))
        ++role;
    const std::size_t end = behindAmount(list, role + 1);
    // Both halves need a thing, an amount and the same particle, and something other than a
    // particle or auxiliary must follow, since the amounts have to belong to a verb.
    if (first == i || role == next || !hasSurface(list, role, {list[i].surface}) || end == role + 1 ||
        end >= list.size() || list[end].is("助詞") ||
        list[end].is("助動詞")) // 大人が500円、子どもが200円です
        return;
    const auto piece = [&](std::size_t at) { return list.begin() + static_cast<std::ptrdiff_t>(at); };
    List joined;
    // Turns 女子が十四人 around into 十四人, `of`, 女子. The added `of` has length 0 at the particle's start,
    // so it claims no source text of its own.
    const auto count = [&](std::size_t thing, std::size_t particle, std::size_t behind) {
        joined.insert(joined.end(), piece(particle + 1), piece(behind));
        joined.push_back(morphemeOf(of, {list[particle].place.start, 0}));
        joined.insert(joined.end(), piece(thing), piece(particle));
    };
    count(first, i, joint);
    // Whether the halves were joined by 、 or と, the result has と, at the place of the old joint.
    joined.push_back(morphemeOf({u"と", u"と", "助詞", "並立助詞", ""}, list[joint].place));
    count(next, role, end);
    // The two equal particles become one behind the second thing: 十四人 of 女子 と 十六人 of 男子 が.
    joined.push_back(list[role]);
    // `joined` holds copies of everything by now. Erasing earlier would pull the pieces away from
    // under `count`, which reads them from the list.
    list.erase(piece(first), piece(end));
    list.insert(piece(first), joined.begin(), joined.end());
}

// 単三電池, of which MeCab makes a number
void findBattery(List& list, std::size_t i)
{
    // The piece for the number lies between i and i + 2. Making one noun of the three keeps later
    // rules from counting with it.
    if (!hasSurface(list, i, {u"単"}) || !hasSurface(list, i + 2, {u"電池", u"乾電池"}))
        return;
    // Kanji, half-width and full-width figures all lead to the same noun. Other numbers leave the
    // three pieces as they are.
    if (hasSurface(list, i + 1, {u"三", u"3", u"３"}))
        replace(list, i, 3, {{u"単三電池", u"単三電池", "名詞", "一般", ""}});
    else if (hasSurface(list, i + 1, {u"四", u"4", u"４"}))
        replace(list, i, 3, {{u"単四電池", u"単四電池", "名詞", "一般", ""}});
}

// The number that ends before `end`, as one piece in figures; where it begins
std::size_t writeInFigures(List& list, std::size_t end)
{
    // Goes backwards from `end` and puts each piece in front of the text collected so far, so the
    // digits keep their reading order.
    std::size_t first = end;
    Text number;
    while (first > 0 && list[first - 1].detail == "数")
        number = list[--first].surface + number;
    const Text figures = westernNumber(number);
    // Giving back `end` means that nothing was changed, either because no number ends there or
    // because it has no western form.
    if (first == end || figures.empty())
        return end;
    // The first piece takes over the whole number and its stretch of source text. The length is
    // worked out before the erasing, while the last piece is still there. Everything behind moves
    // forward by end - first - 1 places, so callers must correct indices they keep from beyond it.
    list[first].surface = list[first].base = figures;
    list[first].place.length = list[end - 1].place.end() - list[first].place.start;
    erase(list, first + 1, end - first - 1);
    return first;
}

// 1対50の割合で混ぜる, 三対二で勝つ: "1 to 50", one number with two parts
void joinScore(List& list, std::size_t i)
{
    // A number must touch 対 on both sides, which keeps other uses of 対 out.
    const bool isScore = i > 0 && hasSurface(list, i, {u"対"}) && list[i - 1].detail == "数" &&
                         i + 1 < list.size() && list[i + 1].detail == "数";
    if (!isScore)
        return;
    std::size_t end = i + 1;
    while (end < list.size() && list[end].detail == "数")
        ++end;
    // The right-hand number comes first, because shrinking it leaves i valid. The left one then
    // moves both 対 and the other number.
    const std::size_t other = writeInFigures(list, end), one = writeInFigures(list, i);
    // For 十 二 対 五 十 with i = 2, other is 3 and one is 0. The left number lost i - one - 1 = 1
    // piece, so the right one now stands at 2.
    const std::size_t to = other - (i - one - 1);
    // If `one` is still i, the left side could not be written in figures and there is no score to
    // join.
    if (one == i || to >= list.size())
        return;
    // The merged piece keeps the detail of a number, so a counter behind it can still belong to
    // it.
    list[one].surface = list[one].base = list[one].surface + u" to " + list[to].surface;
    list[one].place.length = list[to].place.end() - list[one].place.start;
    erase(list, one + 1, to - one);
}

// 二割五分増し: 25% more
void joinShares(List& list, std::size_t i)
{
    const bool isShare = i > 0 && hasSurface(list, i, {u"割"}) && list[i - 1].detail == "数";
    if (!isShare)
        return;
    // Handles 割 followed by 分, as in 二 割 五 分, where the two figures are tenths and hundredths.
    if (i + 2 < list.size() && list[i + 1].detail == "数" && hasSurface(list, i + 2, {u"分"})) {
        const Text tenths = westernNumber(list[i - 1].surface),
                   hundredths = westernNumber(list[i + 1].surface);
        // The figures are simply set side by side, 2 and 5 giving 25, which is right only when
        // each is a single digit.
        if (tenths.size() == 1 && hundredths.size() == 1) {
            list[i - 1].surface = list[i - 1].base = tenths + hundredths;
            list[i].surface = list[i].base = u"％";
            // The sign now stands for 割, the second number and 分 together, so its place reaches to
            // the end of 分.
            list[i].place.length = list[i + 2].place.end() - list[i].place.start;
            erase(list, i + 1, 2);
        }
    }
    if (hasSurface(list, i + 1, {u"増し"}))
        list[i + 1].detail = "接尾"; // MeCab takes it for an adjective
    // After the branch above the piece is already ％, so this is for 割 alone: 三割増し becomes 30％増し by
    // adding a zero to the 3.
    if (hasSurface(list, i, {u"割"}) && hasSurface(list, i + 1, {u"増し", u"と"})) { // 九割と見る: no 割と
        const Text tenths = westernNumber(list[i - 1].surface);
        list[i - 1].surface = list[i - 1].base = tenths + u"0";
        list[i].surface = list[i].base = u"％";
    }
}

// 三日から五日以内に, 12、13人, 四人に三人が: ranges and shares, no dates and no meetings
void joinNumbers(List& list, std::size_t i)
{
    constexpr Plain to{u"～", u"～", "記号", "一般", ""};
    // Finds the end of the amount behind i. Without a next piece, or without an amount, it is i +
    // 1 and the test below gives up.
    const std::size_t end = i + 1 < list.size() ? behindAmount(list, i + 1) : i + 1;
    // Number and counter must be pieces of their own, which makes at least two of them behind i.
    // 三つ as one noun is too short for that.
    if (i == 0 || end < i + 3 || list[end - 1].detail != "接尾")
        return;
    // The amount before i must have the same counter as the one behind it, with a number in front.
    const bool isSameUnit =
        i > 1 && list[end - 1].surface == list[i - 1].surface && list[i - 2].detail == "数";
    // The steps run from back to front, so that i stays right until the last. 三日から五日以内 first gets
    // its 5, then 日 and から give way to ～, then the 3 is written: 3～5日以内.
    if (hasSurface(list, i, {u"から"}) && isSameUnit && hasSurface(list, end, {u"以内"})) {
        writeInFigures(list, end - 1);
        replace(list, i - 1, 2, {to});
        writeInFigures(list, i - 1);
    } else if (hasSurface(list, i, {u"に"}) && isSameUnit && hasSurface(list, i - 1, {u"人"}) &&
               hasSurface(list, end, {u"が", u"は"})) {
        // 四人に三人が becomes 四人 `of` うち三人が, a share of the four.
        replace(list, i, 1, {of, {u"うち", u"うち", "名詞", "非自立", ""}});
    } else if (hasSurface(list, i, {u"、"}) && list[i - 1].detail == "数") {
        // Only reads the number that ends before `behind` and changes nothing. Text without a
        // western form counts as 0.
        const auto valueBefore = [&](std::size_t behind) {
            Text number;
            for (; behind > 0 && list[behind - 1].detail == "数"; --behind)
                number = list[behind - 1].surface + number;
            return std::atoi(platform::toUtf8(westernNumber(number)).c_str());
        };
        const int least = valueBefore(i), most = valueBefore(end - 1);
        // For 十二、三人 least is 12 and most is 3, and 12 % 10 + 1 is 3. 12、13人 matches by most ==
        // least + 1 instead.
        const bool isShort = most == least % 10 + 1;       // 十二、三人
        if (least < 10 || !(most == least + 1 || isShort)) // 二、三日 is known
            return;
        // Here `most` is at least 1, so the number has figures and `second` is its piece. It is
        // overwritten with least + 1, because the short form says only 3 where 13 is meant.
        const std::size_t second = writeInFigures(list, end - 1);
        list[second].surface = list[second].base = platform::fromUtf8(std::to_string(least + 1));
        replace(list, i, 1, {to});
        writeInFigures(list, i);
    }
}

// 平年より, 予定日より: what one compares with
bool isUsualMeasure(const List& list, std::size_t i)
{
    // Compares the whole piece, so 予定日 is found but 発行日 is not. beginThere uses it to leave より
    // alone after such words.
    return hasSurface(list, i,
                      {u"前日",   u"前年", u"前月", u"前期", u"昨日", u"昨年",   u"先月", u"去年", u"前回",
                       u"平年",   u"例年", u"予定", u"平日", u"半分", u"自分",   u"今回", u"十分", u"昨季",
                       u"先週",   u"毎日", u"毎年", u"休日", u"期日", u"前々日", u"前半", u"通常", u"予定日",
                       u"計画",   u"予想", u"想像", u"目標", u"以前", u"普段",   u"従来", u"平均", u"当初",
                       u"それ",   u"これ", u"何",   u"誰",   u"もの", u"の",     u"こと", u"ほう", u"方",
                       u"いつも", u"他",   u"ほか", u"人",   u"思い", u"昔",     u"今",   u"前",   u"率"});
}

// 長さより幅が大きい, 価格より品質を重視する
bool comparesWith(const List& list, std::size_t i)
{
    // front() must not be called on an empty text, so a blank takes its place.
    const char16_t first = list[i].surface.empty() ? u' ' : list[i].surface.front();
    // Nouns and adverbs are looked up as they are written, verbs by their base form, so that 増えた
    // counts like 増える.
    return isEnglishSign(first) || // an English adverb of a set phrase: 少し多めに
           list[i].is("形容詞") || list[i].detail == "形容動詞語幹" ||
           hasSurface(list, i,
                      {u"早め",   u"遅め",   u"少なめ",   u"長め",       u"短め",   u"高め", u"低め",
                       u"大きめ", u"小さめ", u"遅れ",     u"前倒し",     u"多め",   u"増",   u"減",
                       u"増加",   u"減少",   u"上昇",     u"低下",       u"優先",   u"重視", u"先",
                       u"年上",   u"年下",   u"以上",     u"以下",       u"向上",   u"短縮", u"むしろ",
                       u"まず",   u"もっと", u"ずっと",   u"はるかに",   u"さらに", u"少し", u"やや",
                       u"倍",     u"割",     u"ポイント", u"パーセント", u"％",     u"%",    u"たい",
                       u"下",     u"上",     u"前",       u"後",         u"手前",   u"内側", u"外側",
                       u"左側",   u"右側",   u"高",       u"安",         u"好転",   u"悪化", u"改善",
                       u"縮小",   u"拡大",   u"ほう",     u"方",         u"超過"}) ||
           (list[i].is("動詞") &&
            isOneOf(platform::toUtf8(list[i].base),
                    {"増える", "減る",   "延びる",   "伸びる", "上回る", "下回る", "上がる",
                     "下がる", "遅れる", "勝る",     "劣る",   "優れる", "好む",   "選ぶ",
                     "増す",   "縮む",   "縮まる",   "増やす", "減らす", "延ばす", "伸ばす",
                     "上げる", "下げる", "進む",     "似合う", "まさる", "違う",   "異なる",
                     "信じる", "向く",   "値上がり", "長引く", "かかる", "超える", "すぐれる"}));
}

// 発行日より30日間, 4月出荷分より値上げする, 本社より担当者が伺います: from then or there. But 予定日より早い
// compares.
void beginThere(List& list, std::size_t i)
{
    // A match only makes より a candidate for "from". The rest of the sentence has to bear it out.
    const bool isStart = i > 0 && hasSurface(list, i, {u"より"}) && list[i].detail == "格助詞" &&
                         (list[i - 1].is("名詞") || list[i - 1].surface == u"曜日") &&
                         !isUsualMeasure(list, i - 1);
    // Right behind より these words already settle that it is no starting point.
    if (!isStart || hasSurface(list, i + 1, {u"も", u"は", u"早く", u"遅く", u"前", u"後", u"、"}))
        return;
    // Looks at the last character of the noun alone: 発行日 ends in 日 and 出荷分 in 分, so both are
    // times.
    constexpr std::u16string_view times = u"日分月年時期号回便週後降始";
    const bool isTime = times.find(list[i - 1].surface.back()) != times.npos;
    // Looks ahead up to the first sign or verb. A word of comparison on the way ends the whole
    // rule without a change.
    std::size_t next = i + 1;
    for (; next < list.size() && !list[next].is("記号"); ++next) {
        const bool isState = list[next].detail == "形容動詞語幹"; // 発行日より30日間有効です
        const bool isPreferred =                                  // 自転車より歩くほうが楽だ
            hasSurface(list, next + 1, {u"ほう", u"方"}) && hasSurface(list, next + 2, {u"が"});
        // Tested before the verb below, so a verb such as 増える means a comparison and does not
        // count as the deed that starts there.
        if (isPreferred || (comparesWith(list, next) && !(isTime && isState && next > i + 1)))
            return;
        // An action noun before another noun, が or の is only part of a name, so the search goes
        // on. In 練習量が少ない it gets past 練習 and finds 少ない.
        const bool isPartOfNoun = // 他の選手より練習量が少ない
            next + 1 < list.size() &&
            (list[next + 1].is("名詞") || hasSurface(list, next + 1, {u"が", u"の"}));
        if (list[next].is("動詞") || (list[next].detail == "サ変接続" && !isPartOfNoun))
            break;
    }
    // After a time, reaching the end or a sign is enough. After other nouns a verb or action must
    // have been found, as 伺います in 本社より担当者が伺います.
    if (isTime || (next < list.size() && !list[next].is("記号")))
        replace(list, i, 1, {{u"から", u"から", "助詞", "格助詞", ""}});
}

// キャスター付きワゴン, 初心者向け講座, 地域別売上: the suffix belongs to the noun before it
void tellApart(List& list, std::size_t i)
{
    // A number before the suffix, or another suffix, dependent noun or number behind it, means
    // that the pieces belong together in some other way.
    const bool isSuffix = i > 0 && hasSurface(list, i, {u"付き", u"向け", u"別"}) &&
                          list[i].detail == "接尾" && list[i - 1].is("名詞") && list[i - 1].detail != "数" &&
                          i + 1 < list.size() && list[i + 1].is("名詞") &&
                          !isOneOf(list[i + 1].detail, {"接尾", "非自立", "数", "形容動詞語幹"});
    // キャスター付きワゴン becomes キャスター付き, `of`, ワゴン.
    if (isSuffix)
        insert(list, i + 1, of);
}

// 0℃～40℃, 10cm～15cm: one range in one unit
void joinRange(List& list, std::size_t i)
{
    // The order must be number, unit, sign, number, so the number stands two places before the
    // sign.
    const bool isRange = i > 1 && hasSurface(list, i, {u"～", u"〜", u"~"}) && list[i - 2].detail == "数" &&
                         i + 1 < list.size() && list[i + 1].detail == "数";
    if (!isRange)
        return;
    const bool isBelowZero = i > 2 && hasSurface(list, i - 3, {u"-", u"－", u"−"}); // -5℃～30℃
    // Times and amounts below zero keep their first unit. Only the others may drop it further
    // down.
    const bool staysApart = isBelowZero || hasSurface(list, i - 1, {u"時", u"日", u"月", u"年", u"分"});
    // Runs over the whole second half, with ： for times like 17：30.
    std::size_t last = i + 1;
    while (last < list.size() && (list[last].is("名詞") || list[last].surface == u"："))
        ++last;
    // At the end of the sentence or before です the range is spelled out: 9時～17時です becomes
    // 9時から17時までです. まで goes in first, because it lies behind i and leaves i valid.
    if (staysApart && (ends(list, last) || list[last].is("助動詞"))) { // 9時～17時です
        insert(list, last, {u"まで", u"まで", "助詞", "副助詞", ""});
        replace(list, i, 1, {{u"から", u"から", "助詞", "格助詞", ""}});
        return;
    }
    list[i].wordClass = "記号"; // MeCab takes it for a noun
    if (staysApart)
        return;
    // Skips figures, decimal points and commas to reach the second unit.
    std::size_t end = i + 1;
    while (end < list.size() && (list[end].detail == "数" || hasSurface(list, end, {u".", u"．", u","})))
        ++end;
    // Equal units are said once, behind the range: 10cm～15cm becomes 10～15cm. Different units both
    // stay.
    if (end < list.size() && list[end].surface == list[i - 1].surface)
        erase(list, i - 1, 1);
}

// 時速60km/h, 1.0mg/L: one unit; 0.4から1.0mg/Lに保つ: one range
void joinUnits(List& list, std::size_t i)
{
    // Digits, points and slashes all come before or at '9' in ASCII, so a number never passes for
    // a unit.
    const auto isLatin = [&](std::size_t at) {
        return at < list.size() && list[at].is("名詞") && !list[at].surface.empty() &&
               std::ranges::all_of(list[at].surface, [](char16_t c) { return c < 0x80 && c > u'9'; });
    };
    const bool isPer = i > 1 && hasSurface(list, i, {u"/", u"／"}) && isLatin(i - 1) && isLatin(i + 1) &&
                       list[i - 2].detail == "数";
    if (isPer) {
        // 60 km / h becomes 60 km/h: the first unit takes in the slash and the second unit, with
        // their place.
        list[i - 1].surface += u"/" + list[i + 1].surface;
        list[i - 1].base = list[i - 1].surface;
        list[i - 1].place.length = list[i + 1].place.end() - list[i - 1].place.start;
        erase(list, i, 2);
        return;
    }
    // Finds the unit behind the second number, decimal points included.
    std::size_t end = i + 1;
    while (end < list.size() && (list[end].detail == "数" || hasSurface(list, end, {u".", u"．"})))
        ++end;
    // A unit must follow, but not one of time, where から keeps its own meaning of "from".
    const bool isRange = i > 0 && hasSurface(list, i, {u"から"}) && list[i - 1].detail == "数" &&
                         end > i + 1 && end < list.size() && (list[end].detail == "接尾" || isLatin(end)) &&
                         !hasSurface(list, end, {u"時", u"日", u"月", u"年", u"分"});
    if (isRange)
        list[i].surface = list[i].base = u"～", list[i].wordClass = "記号", list[i].detail = "一般";
}

// 開始5分前, 到着2日後: before the start. 6か月点検, 3年保証: an inspection every 6 months
void nameMoment(List& list, std::size_t i)
{
    // Works only from the first piece of a number, so that a number of several pieces is not
    // handled again at each of them.
    if (list[i].detail != "数" || (i > 0 && list[i - 1].detail == "数"))
        return;
    // A noun before 計 would make it the end of a compound, so 計 is a total only without one.
    if (i > 0 && hasSurface(list, i - 1, {u"計"}) && (i == 1 || !list[i - 2].is("名詞"))) // 計12名が出席した
        replace(list, i - 1, 1, {{u"延べ", u"延べ", "名詞", "一般", ""}});
    std::size_t unit = i;
    while (unit < list.size() && list[unit].detail == "数")
        ++unit;
    const bool isEvent = hasSurface(
        list, i - 1,
        {u"開始",   u"終了", u"開演",   u"開会",     u"開店", u"閉店", u"出発", u"到着", u"発車", u"離陸",
         u"期限",   u"満了", u"予約日", u"締め切り", u"締切", u"食事", u"就寝", u"使用", u"出荷", u"納品",
         u"入社",   u"退職", u"手術",   u"検査",     u"運転", u"集合", u"受付", u"完成", u"施術", u"閉館",
         u"開館",   u"閉場", u"開場",   u"閉園",     u"閉会", u"始業", u"終業", u"出港", u"出航", u"搭乗",
         u"締切り", u"放送", u"試合",   u"発表",     u"授業", u"会議"});
    // Needs an event, a length of time and 前 or 後 in a row. 開始5分前 becomes 開始 `of` 5分前.
    if (isEvent &&
        hasSurface(list, unit, {u"秒", u"分", u"時間", u"日", u"週間", u"か月", u"カ月", u"ヶ月", u"年"}) &&
        hasSurface(list, unit + 1, {u"前", u"後"})) {
        insert(list, i, of);
        return;
    }
    // Here `of` goes behind the unit: 6か月点検 becomes 6か月 `of` 点検.
    if (hasSurface(list, unit,
                   {u"日", u"日間", u"週間", u"か月", u"カ月", u"ヶ月", u"年", u"年間", u"時間"}) &&
        hasSurface(list, unit + 1,
                   {u"点検", u"保証", u"研修", u"コース", u"計画", u"プラン", u"講座", u"定期券"}))
        insert(list, unit + 1, of);
}

// Whether the piece counts things: 三枚, but no 三分
bool countsThings(const Morpheme& counter)
{
    // 二つ, 三つ and so on are all looked up under つ. An unknown counter has no unit and counts
    // nothing.
    const bool isJapaneseNumber = counter.surface.ends_with(u'つ');
    const Unit* unit = unitOf(isJapaneseNumber ? "つ" : platform::toUtf8(counter.surface));
    return unit && (unit->kind == Unit::Thing || unit->kind == Unit::Amount);
}

// もう2本買っておく, もう3枚ください: two more. But もう3冊読んだ: already
bool isWishedLater(const List& list, std::size_t i)
{
    // One word of wishing or needing before the next sign is enough, however far behind the amount
    // it stands.
    for (; i < list.size() && !list[i].is("記号"); ++i)
        if (hasBase(list, i,
                    {u"くださる", u"下さる", u"おく", u"ほしい", u"欲しい", u"たい", u"頼む", u"お願い",
                     u"う", u"もらえる", u"いただける"}) ||
            hasSurface(list, i, {u"ください", u"必要", u"追加"}))
            return true;
    return false;
}

// あと3枚必要だ: three more. 夕食のあと3枚撮った tells when, あと3枚しかない what is left.
void sayMoreOfThem(List& list, std::size_t i)
{
    const bool isOneWord = // もう二つください
        hasSurface(list, i, {u"もう", u"あと"}) &&
        hasSurface(list, i + 1, {u"二つ", u"三つ", u"四つ", u"五つ", u"六つ"}) && isWishedLater(list, i + 2);
    if (isOneWord) {
        // Splits 二つ into 二 and つ, so that the tests below meet a number and a counter as they do
        // for 2本.
        const Text number = list[i + 1].surface.substr(0, 1);
        replace(list, i + 1, 1, {{number, number, "名詞", "数", ""}, {u"つ", u"つ", "名詞", "接尾", ""}});
        list[i + 2].detail2 = "助数詞";
    }
    // もう needs the wish to mean "more", and もう一 is left out. あと needs no wish, as the next test
    // shows.
    const bool isWished = hasSurface(list, i, {u"もう"}) && i + 1 < list.size() &&
                          list[i + 1].detail == "数" && !hasSurface(list, i + 1, {u"一", u"1", u"１"}) &&
                          isWishedLater(list, i + 2);
    const bool isMore = (isWished || hasSurface(list, i, {u"あと"})) && i + 1 < list.size() &&
                        list[i + 1].detail == "数" && !hasSurface(list, i + 1, {u"何"}) &&
                        !hasSurface(list, i - 1, {u"の", u"た", u"だ"});
    // If this is not "more", end is i + 1 as well, so one comparison below covers both ways of
    // failing.
    const std::size_t end = isMore ? behindAmount(list, i + 1) : i + 1;
    if (end == i + 1 || !countsThings(list[end - 1]) ||
        hasSurface(list, end, {u"しか", u"で", u"だけ", u"の"}))
        return;
    // もう and あと both end up as あと in front of the figure: もう2本 becomes あと2 and 本. The piece is
    // still a number, so countThingBehind can go on with it.
    list[i + 1].surface = list[i + 1].base = u"あと" + list[i + 1].surface;
    list[i + 1].place = {list[i].place.start, list[i + 1].place.end() - list[i].place.start};
    erase(list, i, 1);
}

// もう1台パソコンがほしい, 5枚ずつカードを配る: the number belongs to the thing behind it. But
// りんごを3個友達が食べた
void countThingBehind(List& list, std::size_t i)
{
    const std::size_t end = behindAmount(list, i);
    if (end == i || !countsThings(list[end - 1]) || hasSurface(list, end - 1, {u"部", u"回分", u"人分"}))
        return;
    // After を, が, も, は, a prefix or an ordinary noun, the number belongs to what came before, as
    // in りんごを3個.
    const bool isOfOther =
        i > 0 && (hasSurface(list, i - 1, {u"を", u"が", u"も", u"は"}) || list[i - 1].is("接頭詞") ||
                  (list[i - 1].is("名詞") && list[i - 1].detail != "副詞可能"));
    const std::size_t thing = end + (hasSurface(list, end, {u"ずつ"}) ? 1 : 0);
    // Walks to the end of the thing. A suffix may continue it but not begin it, except 紙, 皿 and 箱.
    std::size_t role = thing;
    while (role < list.size() && list[role].is("名詞") &&
           (isOneOf(list[role].detail, {"一般", "サ変接続", "固有名詞"}) ||
            ((role > thing || hasSurface(list, role, {u"紙", u"皿", u"箱"})) && list[role].detail == "接尾")))
        ++role;
    // People are counted with 人 or 名 and things with other counters. If counter and noun disagree,
    // the noun is not what is counted.
    const bool isPeople = hasSurface(list, end - 1, {u"人", u"名"});
    if (isOfOther || role == thing || !hasSurface(list, role, {u"を", u"が", u"も"}) ||
        isPerson(list, role - 1) != isPeople ||
        hasSurface(list, thing, {u"セット", u"家族", u"体制", u"組", u"程度", u"以上", u"以下", u"前後"}))
        return;
    if (thing == end) {
        insert(list, end, of);
        return;
    }
    const auto at = [&](std::size_t place) { return list.begin() + static_cast<std::ptrdiff_t>(place); };
    // With ずつ the thing and its particle move to the front: 5枚ずつカードを becomes カードを5枚ずつ. When the
    // loop comes to the moved number, the particle before it keeps the rule from matching again.
    std::rotate(at(i), at(thing), at(role + 1));
}

// 毎日違う服を着る: different clothes. But 色が違う服, 前と違う店
void sayDifferent(List& list, std::size_t i)
{
    std::size_t before = i; // 色が少し違う服
    while (before > 0 && list[before - 1].is("副詞"))
        --before;
    // A particle before 違う, other than を, で, に or は, names what differs or from what, as in 色が違う服.
    // Adverbs between are skipped to find it.
    const bool isQuality = list[i].base == u"違う" && list[i].form == "基本形" && i + 1 < list.size() &&
                           list[i + 1].is("名詞") && list[i + 1].detail != "非自立" &&
                           !hasSurface(list, i + 1, {u"の", u"こと", u"とき", u"はず", u"よう", u"ん"}) &&
                           !hasSurface(list, i + 1, {u"場合", u"ところ", u"点", u"ため", u"理由"}) &&
                           !(before > 0 && list[before - 1].is("助詞") &&
                             !hasSurface(list, before - 1, {u"を", u"で", u"に", u"は"}));
    if (isQuality)
        replace(
            list, i, 1,
            {{u"別", u"different", "名詞", "形容動詞語幹", ""}, {u"な", u"だ", "助動詞", "", "体言接続"}});
}

} // namespace

void joinAmounts(List& list)
{
    // The size is read anew each time, because rules lengthen and shorten the list.
    for (std::size_t i = 0; i < list.size(); ++i)
        for (const auto say :
             {&joinTwoAmounts, &joinNumbers, &joinScore, &joinShares, &findBattery, &beginThere, &tellApart,
              &joinUnits, &joinRange, &nameMoment, &sayMoreOfThem, &countThingBehind, &sayDifferent})
            say(list, i);
}

} // namespace translation::je
