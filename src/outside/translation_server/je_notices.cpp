/*
 * Rewrites the stock phrases of notices, signs and polite letters into plainer Japanese, in place,
 * on the list of morphemes. Each rule is called with one position, tests the morphemes around it
 * and leaves the list alone unless the whole pattern fits. plainNotices takes one rule through the
 * entire list before the next begins, so later rules meet what earlier ones wrote. Rules may
 * lengthen or shorten the list, which is why indices hold only until the first edit before them.
 */
#include "outside/translation_server/je_notices.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// Put behind a noun such as 休館 it makes a verb of it. Being the 連用形, it can take the ます or て that
// follows.
constexpr Plain does{u"し", u"する", "動詞", "自立", "連用形"};

// 明日は断水となります: there will be one. 明日は休館となります: it is closed. 道路は通行止めになります
void sayEvent(List& list, std::size_t i)
{
    // i stands on と or に, with the event before it and なり and ます behind.
    if (i == 0 || !hasSurface(list, i, {u"と", u"に"}) || !hasBase(list, i + 1, {u"なる"}) ||
        !hasSurface(list, i + 1, {u"なり"}) || !hasBase(list, i + 2, {u"ます"}))
        return;
    // The first two cases replace と and なり and leave ます to close the sentence: 休館となります becomes
    // 休館します. The third takes ます away as well, since a state needs no verb of doing.
    if (hasSurface(list, i - 1, {u"断水", u"停電", u"渋滞", u"雨", u"雪", u"大雨", u"大雪"}))
        replace(list, i, 2, {subject, exists});
    else if (hasSurface(list, i - 1,
                        {u"休館", u"休業", u"休診", u"休園", u"休校", u"休講", u"閉館", u"閉店"}))
        replace(list, i, 2, {does});
    else if (hasSurface(list, i - 1, {u"通行止め", u"立入禁止", u"立ち入り禁止", u"満席", u"満室", u"休み"}))
        replace(list, i, 3, {is});
}

// ご返信は金曜日までにいただけると幸いです: it is the reply that is asked for
void sayWhatIsAsked(List& list, std::size_t i)
{
    // i is the noun itself, 返信, with ご before it and は or を behind.
    const bool isAction =
        i > 0 && hasSurface(list, i - 1, {u"ご", u"お"}) &&
        hasSurface(list, i,
                   {u"返信", u"連絡", u"返事", u"回答", u"提出", u"確認", u"入金", u"返送", u"返却"}) &&
        hasSurface(list, i + 1, {u"は", u"を"});
    if (!isAction)
        return;
    std::size_t asked = i + 2;
    // Looks for いただける no further than the clause goes. The loop may also stop at the end of it,
    // hence the second test below, which wants に right before the verb too.
    while (!ends(list, asked) && !hasBase(list, asked, {u"いただける", u"頂ける"}))
        ++asked;
    if (!hasBase(list, asked, {u"いただける", u"頂ける"}) || !hasSurface(list, asked - 1, {u"に"}))
        return;
    // Set before the erase, while asked still points at いただける.
    list[asked].detail = std::string("非自立");
    const auto at = [&](std::size_t index) { return list.begin() + static_cast<std::ptrdiff_t>(index); };
    // With は gone, asked - 1 is the place of いただける, so the rotation ends just before it. ご, 返信,
    // 金曜日, まで, に turns into 金曜日, まで, に, ご, 返信, and the verb now follows the noun it belongs to.
    list.erase(at(i + 1));
    std::rotate(at(i - 1), at(i + 1), at(asked - 1));
}

// ご署名のうえ一部をご返送ください: sign it, and then. 急な用事 is 急用.
void sayFirst(List& list, std::size_t i)
{
    // うえ means "after" only behind a noun of action and with a request further on. A particle or a
    // mark right after it, as in 上に, rules this reading out. 署名のうえ一部 becomes 署名して、一部.
    if (i > 0 && hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"うえ", u"上"}) &&
        list[i - 1].detail == "サ変接続" && i + 2 < list.size() && !list[i + 2].is("助詞") &&
        !list[i + 2].is("記号") &&
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(), [](const Morpheme& word) {
            return word.base == u"くださる" || word.base == u"下さる" || word.base == u"願う" ||
                   word.surface == u"お願い";
        }))
        replace(list, i, 2,
                {does, {u"て", u"て", "助詞", "接続助詞", ""}, {u"、", u"、", "記号", "読点", ""}});
    if (hasSurface(list, i, {u"急"}) && hasSurface(list, i + 1, {u"な"}) &&
        hasSurface(list, i + 2, {u"用事", u"用件"}))
        replace(list, i, 3, {{u"急用", u"急用", "名詞", "一般", ""}});
}

// 不具合があったとのこと、申し訳ございません: one is sorry that it was so
void sayHeardOf(List& list, std::size_t i)
{
    // Wants a verb or auxiliary before と and an apology or regret later on; without these the
    // hearsay stays as it is.
    if (i > 0 && (list[i - 1].is("動詞") || list[i - 1].is("助動詞")) && hasSurface(list, i, {u"と"}) &&
        hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"こと"}) &&
        hasSurface(list, i + 3, {u"、", u"で"}) &&
        hasAny(list, i, list.size(), {u"申し訳", u"お詫び", u"おわび", u"残念"})) {
        // Drops と and の and keeps こと, so あったとのこと is あったこと.
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
        // こと has moved to i, and what followed it to i + 1. A で there is dropped, a comma stays.
        if (hasSurface(list, i + 1, {u"で"}))
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    }
}

// 間違いがないかご確認ください, 破損がないかお確かめください: no basket and no face
void partBasket(List& list, std::size_t i)
{
    // かお is split only when a clause ends before it and a verb with ください follows; any other かお is
    // still a face.
    if (i > 0 && hasSurface(list, i, {u"かお"}) && isClauseEnd(list, i - 1) && i + 2 < list.size() &&
        list[i + 1].is("動詞") && list[i + 1].form == "連用形" &&
        hasBase(list, i + 2, {u"くださる", u"下さる"}))
        replace(list, i, 1,
                {{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""},
                 {u"お", u"お", "接頭詞", "名詞接続", ""}});
    // A noun or particle before かご keeps the basket whole, as in 買い物のかご. After ない, with 確認 behind,
    // it is the question か and the polite ご.
    if (i > 0 && hasSurface(list, i, {u"かご"}) && !list[i - 1].is("名詞") && !list[i - 1].is("助詞") &&
        i + 1 < list.size() &&
        (list[i + 1].detail == "サ変接続" || hasSurface(list, i + 1, {u"確認", u"検討"})))
        replace(list, i, 1,
                {{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""},
                 {u"ご", u"ご", "接頭詞", "名詞接続", ""}});
}

// 店内での飲食はできません, 酒類の販売はいたしません: one cannot eat there, they are not sold
void sayDeniedDeed(List& list, std::size_t i)
{
    // i is は. Before it stand the deed, の and what の hangs on, so three morphemes are needed.
    // Words of time before の, such as 後 or 以降, are left out because they are not what the deed is
    // done to.
    if (i < 3 || !hasSurface(list, i, {u"は"}) || list[i - 1].detail != "サ変接続" ||
        list[i - 2].surface != u"の" ||
        !hasBase(list, i + 1, {u"できる", u"する", u"いたす", u"致す", u"行う"}) || !denialAt(list, i + 2) ||
        list[i - 3].detail == "副詞可能" ||
        hasSurface(list, i - 3, {u"後", u"前", u"中", u"時", u"以降", u"以外"}))
        return;
    // 1 if a particle such as で stands before の and already gives the role: then の just goes, and
    // 店内での飲食は becomes 店内で飲食. Otherwise the noun is the object, and 酒類の販売は becomes 酒類を販売.
    const std::size_t role = hasSurface(list, i - 3, {u"で", u"へ", u"から", u"まで", u"て"}) ? 1 : 0;
    if (role == 0 && !list[i - 3].is("名詞"))
        return;
    // Done first, while は still holds its place and the verb is at i + 1. 販売は行いません ends as 販売しません.
    if (hasBase(list, i + 1, {u"行う"}))
        replace(list, i + 1, 1, {does});
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    if (role)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) - 2);
    else
        replace(list, i - 2, 1, {{u"を", u"を", "助詞", "格助詞", ""}});
}

// 電器店でお求めください: buy it there. 応募は月末必着です: it must arrive by then
void sayWhenAndWhere(List& list, std::size_t i)
{
    // お求め is a noun here, so a noun of action with its own ご takes its place and the polite verb
    // behind stays.
    if (hasSurface(list, i, {u"お求め", u"お買い求め"}) &&
        hasBase(list, i + 1, {u"くださる", u"いただく", u"いただける", u"下さる"}))
        replace(list, i, 1,
                {{u"ご", u"ご", "接頭詞", "名詞接続", ""}, {u"購入", u"購入", "名詞", "サ変接続", ""}});
    // Nonzero only with です or だ behind 必着, because both are replaced and the new words bring their
    // own ending.
    const std::size_t link = hasSurface(list, i, {u"必着"}) && hasBase(list, i + 1, {u"です", u"だ"}) ? 1 : 0;
    if (link && i > 0 && list[i - 1].is("名詞"))
        replace(list, i, 2,
                {{u"まで", u"まで", "助詞", "副助詞", ""},
                 target,
                 {u"届く", u"届く", "動詞", "自立", "基本形"},
                 {u"必要", u"必要", "名詞", "形容動詞語幹", ""},
                 subject,
                 exists,
                 {u"ます", u"ます", "助動詞", "", "基本形"}});
}

// 雨天決行です: it is held even if it rains. ただいま、混み合っております: now. 事故当時: at the time
void sayOccasion(List& list, std::size_t i)
{
    // です is taken along where it stands, since ます now closes the sentence; otherwise only the two
    // nouns go.
    if (hasSurface(list, i, {u"雨天", u"小雨"}) && hasSurface(list, i + 1, {u"決行"}))
        replace(list, i, hasBase(list, i + 2, {u"です"}) ? 3 : 2,
                {{u"雨", u"雨", "名詞", "一般", ""},
                 {u"でも", u"でも", "助詞", "副助詞", ""},
                 {u"開催", u"開催", "名詞", "サ変接続", ""},
                 {u"さ", u"する", "動詞", "自立", "未然レル接続"},
                 {u"れ", u"れる", "動詞", "接尾", "連用形"},
                 {u"ます", u"ます", "助動詞", "", "基本形"}});
    // Only at the head of a list of more than four morphemes, so a bare ただいま, the greeting, is
    // untouched.
    if (i == 0 && hasSurface(list, 0, {u"ただいま", u"只今"}) && list.size() > 4) {
        // A comma already there is replaced together with the word and then put back, so there is
        // one comma either way.
        replace(list, 0, hasSurface(list, 1, {u"、"}) ? 2 : 1, {{u"現在", u"現在", "名詞", "副詞可能", ""}});
        insert(list, 1, {u"、", u"、", "記号", "読点", ""});
    }
    // 当時 alone means "in those days"; only behind an event such as 事故 does it become the time of
    // that event.
    if (i > 0 && hasSurface(list, i, {u"当時"}) &&
        hasSurface(list, i - 1,
                   {u"事故", u"地震", u"火災", u"発生", u"災害", u"事件", u"開業", u"入社", u"契約"}))
        replace(list, i, 1,
                {{u"の", u"の", "助詞", "連体化", ""}, {u"とき", u"とき", "名詞", "非自立", ""}, target});
}

// ペットを連れてのご来店はご遠慮ください: do not come with them
void sayUnwanted(List& list, std::size_t i)
{
    // i is the の between て and the visit: 連れ, て, の, ご, 来店.
    if (i < 2 || !hasSurface(list, i, {u"の"}) || !hasSurface(list, i - 1, {u"て"}) ||
        !list[i - 2].is("動詞"))
        return;
    // deed is the place of 来店, one further on if ご comes before it. It is checked against the size
    // before the list is read there.
    const std::size_t polite = hasSurface(list, i + 1, {u"ご", u"お"}) ? 1 : 0, deed = i + 1 + polite;
    if (deed >= list.size() || list[deed].detail != "サ変接続" || !hasSurface(list, deed + 1, {u"は"}) ||
        !hasSurface(list, deed + 2, {u"ご"}) || !hasSurface(list, deed + 3, {u"遠慮"}) ||
        !hasBase(list, deed + 4, {u"くださる", u"下さる"}))
        return;
    // は, ご and 遠慮 become し, ない and で, and ください stays: 来店しないでください.
    replace(list, deed + 1, 3,
            {{u"し", u"する", "動詞", "自立", "未然形"},
             {u"ない", u"ない", "助動詞", "", "連用デ接続"},
             {u"で", u"で", "助詞", "接続助詞", ""}});
    // The の and any ご before the deed go last. They lie in front of the words just replaced, so
    // erasing them earlier would have shifted deed.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
               list.begin() + static_cast<std::ptrdiff_t>(deed));
}

// 非常時以外は、このドアを開けないでください: except then
void sayExceptThen(List& list, std::size_t i)
{
    // Asks for a time before 以外 and for an を later, that is, for a sentence that acts on
    // something. 非常時以外は、 becomes 非常時を除いて、 with the comma written anew.
    if (i > 0 && hasSurface(list, i, {u"以外"}) && hasSurface(list, i + 1, {u"は"}) &&
        hasSurface(list, i + 2, {u"、"}) &&
        (list[i - 1].surface.ends_with(u"時") || hasSurface(list, i - 1, {u"場合", u"とき", u"日", u"際"})) &&
        hasAny(list, i + 2, list.size(), {u"を"}))
        replace(list, i, 3,
                {{u"を", u"を", "助詞", "格助詞", ""},
                 {u"除い", u"除く", "動詞", "自立", "連用タ接続"},
                 {u"て", u"て", "助詞", "接続助詞", ""},
                 {u"、", u"、", "記号", "読点", ""}});
}

// 三番線に電車がまいります: it arrives there. 黄色い線の内側までお下がりください: stand behind it
void sayOfTrains(List& list, std::size_t i)
{
    // まいる is also the humble "go" of a person, so a vehicle must come earlier and が directly
    // before the verb. まいり becomes 到着し, and its ます stays.
    const bool isVehicle = hasAny(list, 0, i, {u"電車", u"列車", u"バス", u"新幹線", u"特急", u"急行"});
    if (isVehicle && i > 0 && hasSurface(list, i - 1, {u"が"}) && hasBase(list, i, {u"まいる", u"参る"}))
        replace(list, i, 1, {{u"到着", u"到着", "名詞", "サ変接続", ""}, does});
    // Five morphemes for five: の内側までお下がり becomes の後ろにお立ち, and the ください behind it still fits.
    if (hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"内側"}) &&
        hasSurface(list, i + 2, {u"まで", u"に"}) && hasSurface(list, i + 3, {u"お"}) &&
        hasBase(list, i + 4, {u"下がる", u"さがる"}))
        replace(list, i, 5,
                {{u"の", u"の", "助詞", "連体化", ""},
                 {u"後ろ", u"後ろ", "名詞", "一般", ""},
                 {u"に", u"に", "助詞", "格助詞", ""},
                 {u"お", u"お", "接頭詞", "名詞接続", ""},
                 {u"立ち", u"立つ", "動詞", "自立", "連用形"}});
    if (i > 0 && hasSurface(list, i, {u"足元", u"足もと", u"足下"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"滑る", u"すべる"}))
        replace(list, i, 1, {{u"床", u"床", "名詞", "一般", ""}});
    if (i == 0 && hasSurface(list, i, {u"足元", u"足もと", u"足下"}) && hasSurface(list, i + 1, {u"が"}) &&
        hasBase(list, i + 2, {u"滑る", u"すべる"}))
        replace(list, i, 1, {{u"床", u"床", "名詞", "一般", ""}});
}

// 近隣のご迷惑になりますので: it disturbs them. お申し込みは先着順です: they are accepted so
void sayDisturbance(List& list, std::size_t i)
{
    // 1 if ご stands before 迷惑; it moves each later position by one and is counted among the words
    // replaced.
    const std::size_t polite = hasSurface(list, i + 1, {u"ご"}) ? 1 : 0;
    if (i > 0 && hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1 + polite, {u"迷惑"}) &&
        hasSurface(list, i + 2 + polite, {u"に", u"と"}) && hasBase(list, i + 3 + polite, {u"なる"})) {
        // Read before the replacement takes なり away. なり needs かけ, so that ます can follow:
        // 近隣のご迷惑になります becomes 近隣に迷惑をかけます.
        const bool isPolite = hasSurface(list, i + 3 + polite, {u"なり"});
        replace(list, i, 4 + polite,
                {{u"に", u"に", "助詞", "格助詞", ""},
                 {u"迷惑", u"迷惑", "名詞", "サ変接続", ""},
                 {u"を", u"を", "助詞", "格助詞", ""},
                 isPolite ? Plain{u"かけ", u"かける", "動詞", "自立", "連用形"}
                          : Plain{u"かける", u"かける", "動詞", "自立", "基本形"}});
        // With no は, が or も before it, the sentence has nothing that disturbs, so it gets これは.
        // Both go in at 0, the later word first.
        if (!hasAny(list, 0, i, {u"は", u"が", u"も"})) {
            insert(list, 0, {u"は", u"は", "助詞", "係助詞", ""});
            insert(list, 0, {u"これ", u"これ", "名詞", "代名詞", ""});
        }
    }
    // How many morphemes 先着順 came as, one or two; 0 if it isn't here. です is replaced as well,
    // hence order + 1 below.
    const std::size_t order = hasSurface(list, i, {u"先着順"})                                     ? 1
                              : hasSurface(list, i, {u"先着"}) && hasSurface(list, i + 1, {u"順"}) ? 2
                                                                                                   : 0;
    if (order && i > 0 && hasSurface(list, i - 1, {u"は"}) && hasBase(list, i + order, {u"です"}))
        replace(list, i, order + 1,
                {{u"先着順に", u"先着順に", "副詞", "一般", ""},
                 {u"受け付け", u"受け付ける", "動詞", "自立", "連用形"},
                 {u"ます", u"ます", "助動詞", "", "基本形"}});
}

// 手続きには一週間ほどお時間をいただきます: it takes that long. 丁寧に扱う: with care
void sayTimeTaken(List& list, std::size_t i)
{
    // お時間 may come as one morpheme or as two; polite is 1 for two and shifts what follows.
    const std::size_t polite = hasSurface(list, i, {u"お"}) && hasSurface(list, i + 1, {u"時間"}) ? 1 : 0;
    // A length of time must stand before it, a counter or a word like ほど. 一週間ほどお時間をいただきます becomes
    // 一週間ほどかかります; before 場合 or こと the plain いただく becomes かかる.
    if (i > 0 && (polite || hasSurface(list, i, {u"お時間"})) && hasSurface(list, i + 1 + polite, {u"を"}) &&
        hasSurface(list, i + 2 + polite, {u"いただき", u"頂き", u"いただく"}) &&
        (hasBase(list, i + 3 + polite, {u"ます"}) || hasSurface(list, i + 3 + polite, {u"場合", u"こと"})) &&
        (list[i - 1].detail2 == "助数詞" || hasSurface(list, i - 1, {u"ほど", u"程度", u"くらい", u"間"})))
        replace(list, i, 3 + polite,
                {hasSurface(list, i + 2 + polite, {u"いただく"})
                     ? Plain{u"かかる", u"かかる", "動詞", "自立", "基本形"}
                     : Plain{u"かかり", u"かかる", "動詞", "自立", "連用形"}});
    // Only before work done with the hands or with care; in 丁寧に説明する the word keeps its own sense.
    if (hasSurface(list, i, {u"丁寧", u"ていねい"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasBase(list, i + 2,
                {u"扱う", u"取り扱う", u"洗う", u"拭く", u"塗る", u"包む", u"磨く", u"取り出す", u"はがす",
                 u"剥がす", u"たたむ", u"畳む", u"縫う", u"掃除", u"確認", u"仕上げる"}))
        replace(list, i, 1, {{u"慎重", u"慎重", "名詞", "形容動詞語幹", ""}});
}

// 今月の配達は二十五日で終わります: on that day
void sayLastDay(List& list, std::size_t i)
{
    // 五日で終わる can mean "within five days", so で becomes に only if a month or year was named
    // earlier: then 二十五日 is a date.
    if (i > 1 && hasSurface(list, i, {u"で"}) && hasSurface(list, i - 1, {u"日"}) &&
        list[i - 2].detail == "数" &&
        hasBase(list, i + 1, {u"終わる", u"終了", u"締め切る", u"閉店", u"満了"}) &&
        hasAny(list, 0, i, {u"今月", u"来月", u"月", u"今年", u"年内"}))
        list[i].surface = list[i].base = u"に";
}

// カタログを一部お送りします: one copy. 地震はいつ起きてもおかしくない: it may occur at any time.
// 矢印のボタン
void sayCopy(List& list, std::size_t i)
{
    // Without a verb of sending or handing over behind it, 一部 remains "a part".
    if (hasSurface(list, i, {u"一部"}) &&
        (hasSurface(list, i + 1, {u"お送り", u"お届け", u"お渡し"}) ||
         (hasSurface(list, i + 1, {u"お", u"ご"}) &&
          hasSurface(list, i + 2, {u"送り", u"送付", u"持ち", u"渡し", u"届け"})))) {
        replace(list, i, 1,
                {{u"一", u"一", "名詞", "数", ""},
                 {u"部", u"部", "名詞", "接尾", ""},
                 {u"を", u"を", "助詞", "格助詞", ""}});
        // i + 1 is 部 now. The rows above have no place for detail2, so it is set here to make 部 a
        // counter.
        list[i + 1].detail2 = std::string("助数詞");
        return;
    }
    // の goes, and 矢印のボタン becomes the compound 矢印ボタン.
    if (i > 0 && hasSurface(list, i, {u"の"}) && hasSurface(list, i + 1, {u"ボタン", u"キー"}) &&
        hasSurface(list, i - 1, {u"矢印", u"プラス", u"マイナス", u"星", u"丸", u"三角"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// ご遠慮願います is ご遠慮ください. 費用として三千円をいただきます: it is charged
void sayAskedPolitely(List& list, std::size_t i)
{
    if (i > 1 && hasSurface(list, i, {u"ご"}) && hasSurface(list, i - 2, {u"足元", u"足もと"}) &&
        hasSurface(list, i + 1, {u"注意"}) && hasBase(list, i + 2, {u"くださる", u"下さる"})) {
        // Both go in at i + 2, so て comes first and し lands before it: 注意, し, て, ください. ご is erased
        // last, as that moves everything behind it.
        insert(list, i + 2, {u"て", u"て", "助詞", "接続助詞", ""}); // 足元にご注意ください
        insert(list, i + 2, does);
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return;
    }
    // The noun must carry its politeness, either as ご or お two places back or as an お of its own.
    // 願い and ます then become one ください.
    const bool isAsked =
        i > 1 && hasSurface(list, i, {u"願い"}) && hasSurface(list, i + 1, {u"ます"}) &&
        (hasSurface(list, i - 2, {u"ご", u"お"}) || list[i - 1].surface.starts_with(u'お')) &&
        !list[i - 1].is("助詞");
    if (isAsked)
        replace(list, i, 2, {{u"ください", u"くださる", "動詞", "非自立", "命令ｉ"}});
    // Only money directly before を makes いただく a charge: 三千円をいただきます becomes 三千円を請求いたします.
    if (i > 1 && hasSurface(list, i, {u"いただき", u"頂き", u"いただく"}) &&
        hasSurface(list, i - 1, {u"を"}) && (hasSurface(list, i - 2, {u"円", u"料金", u"手数料", u"送料"})))
        replace(
            list, i, 1,
            {{u"請求", u"請求", "名詞", "サ変接続", ""}, {u"いたし", u"いたす", "動詞", "非自立", "連用形"}});
}

// お時間をいただき誠にありがとうございました: thanks begin there
void sayThanksApart(List& list, std::size_t i)
{
    // The comma takes place i and 誠に moves to i + 1. There it no longer has いただき before it, so the
    // next step adds no second comma.
    if (i > 0 && hasSurface(list, i - 1, {u"いただき", u"頂き", u"くださり", u"下さり", u"賜り"}) &&
        hasSurface(list, i,
                   {u"誠に", u"まことに", u"本当に", u"大変", u"心より", u"心から", u"厚く", u"どうも"}) &&
        hasAny(list, i, list.size(), {u"ありがとう", u"感謝", u"御礼", u"お礼"}))
        insert(list, i, {u"、", u"、", "記号", "読点", ""});
}

// お呼びするまで: MeCab takes お呼び for a noun. 二時からでいかがでしょうか: at two
void sayOffer(List& list, std::size_t i)
{
    // Splits it into お and the verb 呼ぶ, with する left behind as the humble ending.
    if (hasSurface(list, i, {u"お呼び"}) && hasBase(list, i + 1, {u"する", u"いたす", u"致す"}))
        replace(list, i, 1,
                {{u"お", u"お", "接頭詞", "名詞接続", ""}, {u"呼び", u"呼ぶ", "動詞", "自立", "連用形"}});
    // One morpheme stands for から and で, so that 二時 is the time proposed and not the start of a
    // span.
    if (hasSurface(list, i, {u"から"}) && hasSurface(list, i + 1, {u"で"}) &&
        hasSurface(list, i + 2, {u"いかが", u"どう"}))
        replace(list, i, 2, {means});
}

// 受付を午後三時までとさせていただきます: it is until then. 録音は固くお断りします: strictly
void sayUntilThen(List& list, std::size_t i)
{
    // Goes back from まで to the nearest を and makes it は: 受付を午後三時まで becomes 受付は午後三時まで. A verb on
    // the way ends the search, because an を before it belongs to that verb.
    if (i > 1 && hasSurface(list, i, {u"まで"}) && hasSurface(list, i + 1, {u"と"}) &&
        (hasSurface(list, i + 2, {u"さ"}) || hasSurface(list, i + 2, {u"いたし", u"し"})))
        for (std::size_t k = i - 1; k > 0 && !list[k].is("動詞"); --k)
            if (hasSurface(list, k, {u"を"})) {
                list[k].surface = list[k].base = u"は";
                list[k].detail = std::string("係助詞");
                break;
            }
    // Only before a refusal or ban; 固く閉める is left alone.
    if (hasSurface(list, i, {u"固く", u"堅く"}) &&
        (hasSurface(list, i + 1, {u"お断り", u"お", u"禁じ", u"禁止"}) || hasSurface(list, i + 2, {u"断り"})))
        replace(list, i, 1, {{u"厳重", u"厳重", "名詞", "形容動詞語幹", ""}, target});
}

} // namespace

void plainNotices(List& list)
{
    // The size is read anew at each step, since a rule may have changed it. Each rule sees a
    // position once per pass, and words it inserts further on are visited in the same pass.
    for (const auto say :
         {&sayUntilThen, &sayEvent, &sayWhatIsAsked, &sayThanksApart, &sayCopy, &sayLastDay, &sayTimeTaken,
          &sayOfTrains, &sayDisturbance, &sayExceptThen, &sayUnwanted, &sayOccasion, &sayDeniedDeed,
          &sayWhenAndWhere, &sayAskedPolitely, &sayFirst, &sayHeardOf, &partBasket, &sayOffer})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
