/*
 * Rewrites set phrases in a list of Japanese morphemes, in place, as plainer Japanese.
 * plainManuals takes the rules one by one in the order of its table and leads each over the whole
 * list, so a later rule reads what the earlier ones have left. A rule gets the index of one word,
 * compares that word and its neighbours by surface, base and part of speech, and either leaves the
 * list alone or replaces, moves, adds or drops words around the index. The rules share nothing but
 * the list, whose length may change with each call.
 */
#include "outside/translation_server/je_manual_forms.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

// The form given here is that of し; sayDegree puts the form of the verb it replaced in its place.
constexpr Plain does{u"し", u"する", "動詞", "自立", "連用形"};

// 足に軽いけがをした: one's foot is injured, lightly. 男女千人: a thousand men and women
void sayWhoOrWhere(List& list, std::size_t i)
{
    // 1 if an adjective stands before the injury. The places of に and of the part of the body are
    // counted from it: in 足に軽いけがをした, i is 3 and `how` 1, so に is looked for at 1 and 足 at 0.
    const std::size_t how = i > 0 && hasBase(list, i - 1, {u"軽い", u"ひどい"}) ? 1 : 0;
    const bool isInjury = hasSurface(list, i, {u"けが", u"ケガ", u"怪我"}) &&
                          hasSurface(list, i + 1, {u"を"}) && hasBase(list, i + 2, {u"する"});
    const Plain slightly{u"わずかに", u"わずかに", "副詞", "一般", ""},
        badly{u"ひどく", u"ひどく", "副詞", "一般", ""};
    // The test of i against `how` keeps i - how - 2 from going below zero.
    const bool isInjured = isInjury && i > how + 1 && hasSurface(list, i - how - 1, {u"に"}) &&
                           hasSurface(list, i - how - 2,
                                      {u"足", u"脚", u"腕", u"手", u"頭", u"顔", u"腰", u"背中", u"指", u"肩",
                                       u"目", u"ひざ", u"首"});
    if (isInjured) {
        const Text form = hasSurface(list, i + 2, {u"し"}) ? u"傷つけ" : u"傷つける";
        // Kept before the replacement, which takes する out of the list. The new verb needs its
        // form, so that the た or ます behind it still fits.
        const std::string inflected = list[i + 2].form;
        replace(list, i, 3, {{form, u"傷つける", "動詞", "自立", ""}});
        list[i].form = inflected;
        // The changes go from right to left and each puts one word for one here, so the places
        // further left stay right. 足に軽いけがをした ends as 足をわずかに傷つけた.
        if (how)
            replace(list, i - 1, 1, {hasBase(list, i - 1, {u"軽い"}) ? slightly : badly});
        list[i - how - 1].surface = list[i - how - 1].base = u"を";
        return;
    }
    // Without a part of the body only けがを is replaced and する stays with its ending: 乗客三人がわずかに負傷した.
    if (isInjury && how) { // 乗客三人が軽いけがをした
        replace(list, i, 2, {{u"負傷", u"負傷", "名詞", "サ変接続", ""}});
        replace(list, i - 1, 1, {hasBase(list, i - 1, {u"軽い"}) ? slightly : badly});
        return;
    }
    if (!hasSurface(list, i, {u"男女"}) || i + 1 >= list.size() || list[i + 1].detail != "数")
        return;
    std::size_t unit = i + 1;
    while (unit < list.size() && list[unit].detail == "数")
        ++unit;
    if (!hasSurface(list, unit, {u"人", u"名"}))
        return;
    const auto first = list.begin() + static_cast<std::ptrdiff_t>(i);
    // Moves 男女 behind the number and its unit. 男女, 千, 人 becomes 千, 人, 男女, and as 男女 is now at
    // `unit`, the の that goes in there gives 千人の男女. Met again later in the pass, 男女 has no number
    // behind it and is left alone.
    std::rotate(first, first + 1, list.begin() + static_cast<std::ptrdiff_t>(unit) + 1);
    insert(list, unit, {u"の", u"の", "助詞", "連体化", ""});
}

// そこで働く人: there, where そこで、 goes on
void sayThere(List& list, std::size_t i)
{
    // The verb has to follow at once. With a comma behind it, そこで links two sentences and stays
    // one word.
    if (i == 0 && hasSurface(list, i, {u"そこで"}) && list.size() > 2 && list[1].is("動詞"))
        replace(list, i, 1, {{u"そこ", u"そこ", "名詞", "代名詞", ""}, means});
}

// 意見が多く寄せられた: many came
void sayMany(List& list, std::size_t i)
{
    // The place of the verb itself: one further on if a noun that takes する comes first. The
    // passive is then looked for right behind it, so both 多く寄せられた and 多く報告された are found.
    const std::size_t verb = i + 1 + (i + 1 < list.size() && list[i + 1].detail == "サ変接続" ? 1 : 0);
    const bool isCame =
        hasBase(list, verb + 1, {u"れる", u"られる"}) ||
        hasBase(list, i + 1,
                {u"発生", u"ある", u"出る", u"集まる", u"起きる", u"起こる", u"届く", u"見られる", u"飛ぶ",
                 u"降る", u"訪れる", u"来る", u"咲く", u"並ぶ", u"住む", u"参加", u"来場"});
    // With a denial anywhere behind it the sentence stays as it is, since "many did not" is
    // another statement than "not many did".
    if (i < 2 || !hasSurface(list, i, {u"多く", u"数多く"}) || !isCame ||
        hasAny(list, i, list.size(), {u"ない", u"ん"}))
        return;
    std::size_t link = i - 1; // 事故は夜間に多く発生している
    // Steps back over a time or a place between the topic and 多く. In 事故は夜間に多く発生している, `link` goes
    // from に at 3 to は at 1.
    while (link > 0 && hasSurface(list, i - 1, {u"に", u"で"}) && !hasSurface(list, link, {u"は", u"が"}))
        --link;
    if (link == 0 || !hasSurface(list, link, {u"が", u"も", u"は"}) || !list[link - 1].is("名詞"))
        return;
    std::size_t thing = link - 1;
    // Goes back to the first noun of a compound, so that 多くの stands before all of it.
    while (thing > 0 && list[thing - 1].is("名詞"))
        --thing;
    // 多く is taken out first, because it stands to the right of `thing` and that index stays right.
    // Of the two words put in at the same place the later one comes to stand first:
    // 多くの事故は夜間に発生している.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    insert(list, thing, {u"の", u"の", "助詞", "連体化", ""});
    insert(list, thing, {u"多く", u"多く", "名詞", "副詞可能", ""});
}

// 問題点として、費用が高いことが挙げられる: it is one of them. 十億円に上るとみられる: it is thought
void sayCited(List& list, std::size_t i)
{
    // Only the verb is exchanged, and られる stays behind it: とみられる becomes と考えられる.
    if (hasSurface(list, i, {u"と"}) && hasSurface(list, i + 1, {u"み", u"見"}) &&
        hasBase(list, i + 2, {u"られる"}))
        replace(list, i + 1, 1, {{u"考え", u"考える", "動詞", "自立", "未然形"}});
    const std::size_t topic = hasSurface(list, i + 2, {u"は"}) ? 1 : 0;
    if (!hasSurface(list, i,
                    {u"点", u"問題", u"問題点", u"理由", u"原因", u"例", u"特徴", u"利点", u"欠点", u"課題",
                     u"要因", u"長所", u"短所", u"背景", u"メリット", u"デメリット"}) ||
        !hasSurface(list, i + 1, {u"として"}))
        return;
    std::size_t verb = i + 2;
    // Looks for the first 挙げる in the passive, however far off. What is cited must end in が right
    // before it, or nothing is changed.
    while (verb < list.size() &&
           !(hasBase(list, verb, {u"挙げる", u"あげる"}) && hasBase(list, verb + 1, {u"られる"})))
        ++verb;
    if (verb >= list.size() || !hasSurface(list, verb - 1, {u"が"}))
        return;
    const std::size_t polite = hasBase(list, verb + 2, {u"ます"}) ? 1 : 0;
    // The end of the sentence goes first, so that i + 1 is still the place of として.
    // 問題点として、費用が高いことが挙げられる loses が挙げられる for `is`, and then として becomes の一つは. A ます behind られる goes
    // with it, as does a は behind として.
    replace(list, verb - 1, 3 + polite, {is});
    replace(list, i + 1, 1 + topic,
            {{u"の", u"の", "助詞", "連体化", ""},
             {u"一つ", u"一つ", "名詞", "一般", ""},
             {u"は", u"は", "助詞", "係助詞", ""}});
}

// 書面によらなければ: unless it is in writing
void sayForm(List& list, std::size_t i)
{
    // によら becomes で, and the denial behind it stays: 書面によらなければ ends as 書面でなければ.
    if (i > 0 && list[i - 1].is("名詞") && hasSurface(list, i, {u"に"}) &&
        hasSurface(list, i + 1, {u"よら"}) && hasSurface(list, i + 2, {u"なけれ", u"ない"}))
        replace(list, i, 2, {{u"で", u"だ", "助動詞", "", "連用形"}});
}

// 家計に大きな負担となっている: it is one for them
void sayBurden(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"と"}) || !hasSurface(list, i + 1, {u"なっ"}) ||
        !hasSurface(list, i + 2, {u"て"}) || !hasBase(list, i + 3, {u"いる"}) ||
        !hasSurface(list, i - 1,
                    {u"負担", u"重荷", u"問題", u"打撃", u"課題", u"脅威", u"励み", u"支え", u"障害", u"妨げ",
                     u"話題"}))
        return;
    // Four words, と, なっ, て and いる, shrink to one, so a ます that followed them is now at i + 1. It
    // is taken together with だ and gives way to `is`.
    replace(list, i, 4, {{u"だ", u"だ", "助動詞", "", "基本形"}});
    if (hasBase(list, i + 1, {u"ます"}))
        replace(list, i, 2, {is});
    std::size_t whom = i - 1;
    // Goes back to the nearest particle before the noun. In 家計に大きな負担だ that is に, which becomes
    // にとって; in 家計の負担だ it is の, and nothing more is done.
    while (whom > 0 && !list[whom].is("助詞"))
        --whom;
    if (hasSurface(list, whom, {u"に"}))
        replace(list, whom, 1, {{u"にとって", u"にとって", "助詞", "格助詞", ""}});
}

// 全体の二割にとどまった: it was only that much. 家計の負担となっている: it is one. 対策が急がれる
void sayOfReports(List& list, std::size_t i)
{
    const bool isShare =
        i > 0 && (list[i - 1].detail2 == "助数詞" || hasSurface(list, i - 1, {u"割", u"％", u"%", u"半数"}));
    if (isShare && hasSurface(list, i, {u"に"}) &&
        hasBase(list, i + 1, {u"とどまる", u"留まる", u"止まる"}) && hasSurface(list, i + 2, {u"た"})) {
        // Finds where the number begins, as わずか has to stand before all of it. For 全体の二割にとどまった it
        // goes from 割 back to 二 and stops at の, which gives 全体のわずか二割だった.
        std::size_t number = i - 1;
        while (number > 0 && (list[number - 1].detail == "数" || list[number - 1].detail2 == "助数詞"))
            --number;
        // Done before わずか is put in, since that moves everything from `number` on by one place.
        replace(list, i, 3,
                {{u"だっ", u"だ", "助動詞", "", "連用タ接続"}, {u"た", u"た", "助動詞", "", "基本形"}});
        insert(list, number, {u"わずか", u"わずか", "副詞", "一般", ""});
        return;
    }
    // 急がれる, 急がれます and 急がれている are taken, but not 急がれた. With ている four words give way to 急務 and `is`,
    // otherwise two.
    if (hasSurface(list, i, {u"急が"}) && hasBase(list, i + 1, {u"れる"}) && i > 0 &&
        hasSurface(list, i - 1, {u"が"}) &&
        (hasSurface(list, i + 1, {u"れる"}) || hasBase(list, i + 2, {u"ます", u"て"})))
        replace(list, i, hasBase(list, i + 2, {u"て"}) && hasBase(list, i + 3, {u"いる"}) ? 4 : 2,
                {{u"急務", u"急務", "名詞", "一般", ""}, is});
}

// 米を研ぐ: MeCab knows 研く. 一回分を飲む: one dose
void sayDose(List& list, std::size_t i)
{
    // Only the base is changed; the surface stays as it was read.
    if (hasBase(list, i, {u"研く"}))
        list[i].base = u"研ぐ";
    // The whole list is searched, so a medicine named after the dose counts too. Without such a
    // word 一回分 may be a portion of anything and 飲む stays.
    const bool isMedical = hasAny(list, 0, list.size(), {u"薬", u"服用", u"お薬", u"錠剤", u"症状", u"医師"});
    if (isMedical && hasSurface(list, i, {u"一", u"1", u"１"}) && hasSurface(list, i + 1, {u"回"}) &&
        hasSurface(list, i + 2, {u"分"}))
        replace(list, i, 3, {{u"一回分", u"一回分", "名詞", "一般", ""}});
    // Relies on the step above: 一, 回 and 分 stand further left and have been joined into one word
    // by the time the pass gets to 飲む.
    if (isMedical && i > 1 && hasBase(list, i, {u"飲む"}) && hasSurface(list, i - 1, {u"を"}) &&
        hasSurface(list, i - 2, {u"一回分"}))
        replace(list, i, 1, {{u"服用", u"服用", "名詞", "サ変接続", ""}, does});
}

// バックアップを取っておく: it is made
void sayTaken(List& list, std::size_t i)
{
    if (i < 2 || !hasBase(list, i, {u"取る", u"とる"}) || !hasSurface(list, i, {u"取っ", u"とっ"}) ||
        !hasSurface(list, i - 1, {u"を"}) || !hasSurface(list, i + 1, {u"て"}) ||
        !hasBase(list, i + 2, {u"おく"}) ||
        !hasSurface(list, i - 2,
                    {u"バックアップ", u"メモ", u"コピー", u"予約", u"許可", u"連絡", u"写真", u"記録",
                     u"休み", u"ノート"}))
        return;
    // おく carries the ending of the whole phrase, so its form is read before it is removed and
    // picks the surface of 取る: 取っておけば becomes 取れば, 取っておきます becomes 取ります, and for 取っておいた it stays
    // 取っ.
    const std::string form = list[i + 2].form;
    const std::u16string_view surface = form == "仮定形"   ? u"取れ"
                                        : form == "連用形" ? u"取り"
                                        : form == "基本形" ? u"取る"
                                                           : u"取っ";
    replace(list, i, 3, {{surface, u"取る", "動詞", "自立", ""}});
    list[i].form = form;
}

// 窓際など、温度の変化が激しい場所: places such as that
void sayExampleOfPlace(List& list, std::size_t i)
{
    // With none of these particles before it, など ends a bare list of things. That matters because
    // everything from the start of the list up to など is moved below.
    if (i == 0 || !hasSurface(list, i, {u"など", u"等"}) || !hasSurface(list, i + 1, {u"、"}) ||
        hasAny(list, 0, i, {u"は", u"が", u"を", u"に", u"で"}))
        return;
    std::size_t thing = i + 2;
    // Stops at a mark of punctuation, so the place has to be in the clause right behind the comma.
    while (thing < list.size() && !list[thing].is("記号") &&
           !hasSurface(list, thing,
                       {u"場所", u"ところ", u"所", u"もの", u"物", u"部屋", u"食品", u"製品", u"商品",
                        u"機器", u"書類"}))
        ++thing;
    // A verb, an adjective or an auxiliary right before the noun shows that a clause describes it.
    // A noun that directly follows the comma fails here.
    const bool isDescribed =
        thing < list.size() && !list[thing].is("記号") &&
        (list[thing - 1].is("動詞") || list[thing - 1].is("形容詞") || list[thing - 1].is("助動詞"));
    if (!isDescribed)
        return;
    // Works out the iterator anew at each use, as the erase below makes those behind it invalid.
    const auto at = [&](std::size_t index) { return list.begin() + static_cast<std::ptrdiff_t>(index); };
    list.erase(at(i + 1));
    // After the comma has gone, the description changes places with the examples, and の ties these
    // to the noun: 窓際など、温度の変化が激しい場所 becomes 温度の変化が激しい窓際などの場所.
    std::rotate(list.begin(), at(i + 1), at(thing - 1));
    insert(list, thing - 1, {u"の", u"の", "助詞", "連体化", ""});
}

// 遅刻を三回した: that often one was late. 次の貸し出しができなくなる: it becomes impossible
void sayHowOften(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"を"}) && list[i - 1].detail == "サ変接続" && i + 3 < list.size() &&
        list[i + 1].detail == "数" && hasSurface(list, i + 2, {u"回", u"度"}) &&
        hasBase(list, i + 3, {u"する"})) {
        // Points to the noun, left of what is erased, and so stays valid. Without を the three
        // words 遅刻, 三, 回 are turned by one: 三回遅刻した. Only a number of a single word is matched.
        const auto first = list.begin() + static_cast<std::ptrdiff_t>(i) - 1;
        list.erase(first + 1);
        std::rotate(first, first + 1, first + 3);
    }
    // なる stays with its ending, and only できなく is replaced. Nouns that take する, and こと, are left as
    // they are.
    if (i > 1 && hasBase(list, i, {u"できる"}) && hasSurface(list, i + 1, {u"なく"}) &&
        hasBase(list, i + 2, {u"なる"}) && hasSurface(list, i - 1, {u"が"}) && list[i - 2].is("名詞") &&
        list[i - 2].detail != "サ変接続" && !hasSurface(list, i - 2, {u"こと"}))
        replace(list, i, 2, {{u"不可能", u"不可能", "名詞", "形容動詞語幹", ""}, target});
}

// 人口は、十年前の約八割に減った: of what it was then. 死者は、ほとんどが高齢者だった: most of them
void sayShare(List& list, std::size_t i)
{
    // 1 if a word such as 約 stands before the number; the number and its unit are then looked for
    // one place further on.
    const std::size_t about = hasSurface(list, i + 1, {u"約", u"およそ", u"ほぼ"}) ? 1 : 0;
    if (i > 0 && hasSurface(list, i, {u"の"}) &&
        hasSurface(
            list, i - 1,
            {u"前", u"昨年", u"前年", u"去年", u"当時", u"現在", u"従来", u"前月", u"前回", u"前年度"}) &&
        i + 2 + about < list.size() && list[i + 1 + about].detail == "数" &&
        hasSurface(list, i + 2 + about, {u"割", u"％", u"%", u"倍", u"パーセント"})) {
        // Both go in at i + 1, the last one first: 十年前の約八割 becomes 十年前の水準の約八割.
        insert(list, i + 1, {u"の", u"の", "助詞", "連体化", ""});
        insert(list, i + 1, {u"水準", u"水準", "名詞", "一般", ""});
        return;
    }
    const std::size_t comma = hasSurface(list, i + 1, {u"、"}) ? 1 : 0;
    if (i == 0 || !hasSurface(list, i, {u"は"}) || !hasSurface(list, i + 1 + comma, {u"ほとんど", u"大半"}) ||
        !hasSurface(list, i + 2 + comma, {u"が"}))
        return;
    // Goes back to the start of the noun before は. If there is none, ほとんど has nothing to stand
    // before and the sentence stays.
    std::size_t group = i;
    while (group > 0 && list[group - 1].is("名詞"))
        --group;
    if (group == i)
        return;
    // Takes out the comma, if there is one, with ほとんど and が. This comes before the insertion,
    // which would move them: 死者は、ほとんどが高齢者だった becomes ほとんどの死者は高齢者だった.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
               list.begin() + static_cast<std::ptrdiff_t>(i) + 3 + static_cast<std::ptrdiff_t>(comma));
    insert(list, group, {u"ほとんどの", u"ほとんどの", "連体詞", "", ""});
}

// 百キロまでの重さ: no time, but a limit
void sayUpTo(List& list, std::size_t i)
{
    // A unit of weight, length, volume or degree with a number before it makes this a limit. の has
    // to follow and stays: 百キロ以下の重さ.
    if (i > 1 && hasSurface(list, i, {u"まで"}) && hasSurface(list, i + 1, {u"の"}) &&
        list[i - 2].detail == "数" &&
        hasSurface(list, i - 1,
                   {u"キロ", u"グラム", u"kg", u"トン", u"メートル", u"センチ", u"リットル", u"度"}))
        replace(list, i, 1, {{u"以下", u"以下", "名詞", "非自立", ""}});
}

// 吸引力を弱に設定する: to low. 靴を脱いでお上がりください: come in. 在庫は十分にございます: it is enough
void sayOfHouses(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"弱", u"強"}) && hasSurface(list, i - 1, {u"を"}) &&
        hasSurface(list, i + 1, {u"に"}))
        replace(list, i, 1,
                {hasSurface(list, i, {u"弱"}) ? Plain{u"弱設定", u"弱設定", "名詞", "一般", ""}
                                              : Plain{u"強設定", u"強設定", "名詞", "一般", ""}});
    // With に or へ somewhere before it a goal is named, as in 二階にお上がりください, and one does go up.
    if (i > 0 && hasSurface(list, i, {u"上がり"}) && hasSurface(list, i - 1, {u"お"}) &&
        hasBase(list, i + 1, {u"くださる", u"下さる"}) && !hasAny(list, 0, i, {u"に", u"へ"}))
        replace(list, i, 1, {{u"入り", u"入る", "動詞", "自立", "連用形"}});
    // に, the verb and a ます behind it give way to `is`. A denial such as 十分にありません is left alone.
    if (i > 0 && hasSurface(list, i, {u"十分"}) && hasSurface(list, i + 1, {u"に"}) &&
        hasSurface(list, i - 1, {u"は", u"が"}) && hasSurface(list, i + 2, {u"あり", u"ござい", u"ある"}) &&
        !denialAt(list, i + 3))
        replace(list, i + 1, hasBase(list, i + 3, {u"ます"}) ? 3 : 2, {is});
    if (i > 2 && hasSurface(list, i, {u"左右"}) &&
        hasSurface(list, i + 1, {u"さ"})) { // 天候に大きく左右される
        // 1 if 大きく stands between に and the verb, so that に is found either way: 天候に大きく左右される
        // becomes 天候によって大いに左右される.
        const std::size_t much = hasSurface(list, i - 1, {u"大きく"}) ? 1 : 0;
        if (hasSurface(list, i - 1 - much, {u"に"}))
            list[i - 1 - much].surface = list[i - 1 - much].base = u"によって";
        if (much)
            replace(list, i - 1, 1, {{u"大いに", u"大いに", "副詞", "一般", ""}});
    }
}

// 虫眼鏡のアイコン: what it shows. 上に物を置く: on it. 会費は、班長が集めに伺います: he collects it
void sayPlainly(List& list, std::size_t i)
{
    // Without の the two nouns stand as one compound, 虫眼鏡アイコン. Words for a side, a colour or an
    // owner such as 画面 keep it, since the icon does not show them.
    if (i > 0 && hasSurface(list, i, {u"の"}) &&
        hasSurface(list, i + 1, {u"アイコン", u"マーク", u"絵文字"}) && list[i - 1].is("名詞") &&
        !hasSurface(list, i - 1,
                    {u"画面", u"左", u"右", u"上", u"下", u"これ", u"それ", u"色", u"サイト", u"アプリ"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    // Only at the start of a clause, where nothing says on top of what. Once それの is in, 上 has の
    // before it and no longer matches when the pass comes to it again.
    if (hasSurface(list, i, {u"上"}) && hasSurface(list, i + 1, {u"に"}) && i + 4 < list.size() &&
        (i == 0 || list[i - 1].is("記号")) && list[i + 2].is("名詞") && hasSurface(list, i + 3, {u"を"}) &&
        hasBase(list, i + 4, {u"置く", u"載せる", u"のせる"})) {
        insert(list, i, {u"の", u"の", "助詞", "連体化", ""});
        insert(list, i, {u"それ", u"それ", "名詞", "代名詞", ""});
    }
    const bool isVisit = i > 1 && hasSurface(list, i, {u"に"}) && list[i - 1].is("動詞") &&
                         list[i - 1].form == "連用形" &&
                         hasBase(list, i + 1, {u"伺う", u"うかがう", u"参る"}) &&
                         hasAny(list, 0, i, {u"は"}) && hasAny(list, 0, i, {u"が"});
    // に and the verb of going are dropped, and the ending joins the stem before them: 集めに伺います
    // becomes 集めます.
    if (isVisit)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i),
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
    // Before these verbs 十分 is taken as ten minutes and not as "enough".
    if (hasSurface(list, i, {u"十分"}) &&
        hasBase(list, i + 1, {u"置く", u"おく", u"待つ", u"歩く", u"煮込む", u"蒸らす"})) {
        replace(list, i, 1, {{u"十", u"十", "名詞", "数", ""}, {u"分", u"分", "名詞", "接尾", ""}});
        // Set by hand, as it is not among the five values given for a new word. Other rules know a
        // counter by it, such as sayOfReports.
        list[i + 1].detail2 = std::string("助数詞");
    }
}

// 裁判所は、会社に賠償を命じた: it is the firm that is ordered to
void sayOrdered(List& list, std::size_t i)
{
    // Counts back from the verb: を, the payment, then the に of the one who is to pay. Only that
    // particle changes.
    if (i > 2 && hasBase(list, i, {u"命じる", u"命ずる"}) && hasSurface(list, i - 1, {u"を"}) &&
        hasSurface(list, i - 2, {u"賠償", u"支払い"}) && hasSurface(list, i - 3, {u"に"}))
        list[i - 3].surface = list[i - 3].base = u"を";
}

// 必ず温度が下がっていることを確認してください: one always has to confirm it. 来週は休ませていただきます
void sayAlways(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"必ず"})) {
        // Looks for the end of what is to be confirmed, which is こと or か.
        std::size_t fact = i + 1;
        while (!ends(list, fact) && !hasSurface(list, fact, {u"こと", u"か"}))
            ++fact;
        // The place where the verb of confirming must stand: two behind こと if を comes between,
        // otherwise right behind こと or か.
        const std::size_t check =
            fact + (hasSurface(list, fact, {u"こと"}) && hasSurface(list, fact + 1, {u"を"}) ? 2 : 1);
        if (!ends(list, fact) && check < list.size() && hasSurface(list, check, {u"確認", u"確かめ"}) &&
            list[fact - 1].surface != u"の") {
            const auto first = list.begin() + static_cast<std::ptrdiff_t>(i);
            // Moves 必ず to just before the verb: 必ず温度が下がっていることを確認 becomes 温度が下がっていることを必ず確認. Left in
            // front, it would belong to 下がって.
            std::rotate(first, first + 1, list.begin() + static_cast<std::ptrdiff_t>(check));
            return;
        }
    }
    if (hasSurface(list, i, {u"休ま"}) && hasSurface(list, i + 1, {u"せ"}) &&
        hasSurface(list, i + 2, {u"て"}) && hasSurface(list, i + 3, {u"いただき", u"頂き"}) &&
        !hasAny(list, 0, i, {u"本日", u"今日", u"当店"})) {
        // 休ませていただき becomes 休暇を取り, and the ます behind it still fits.
        replace(list, i, 4,
                {{u"休暇", u"休暇", "名詞", "一般", ""},
                 {u"を", u"を", "助詞", "格助詞", ""},
                 {u"取り", u"取る", "動詞", "自立", "連用形"}});
        // Comes last, since words at the front move every index. は goes in before 私 so that 私 ends
        // up first: 私は来週は休暇を取ります.
        insert(list, 0, {u"は", u"は", "助詞", "係助詞", ""});
        insert(list, 0, {u"私", u"私", "名詞", "代名詞", ""});
    }
}

// お忘れかもしれませんが: you may have forgotten. 事故の直前、: just before it. 正面玄関を入って右側に:
// inside it
void sayBeforeOrInside(List& list, std::size_t i)
{
    // お goes as well, and かも stays: お忘れかもしれません becomes あなたは忘れているかもしれません.
    if (i > 0 && hasSurface(list, i, {u"忘れ"}) && hasSurface(list, i - 1, {u"お"}) &&
        hasSurface(list, i + 1, {u"かも"}))
        replace(list, i - 1, 2,
                {{u"あなた", u"あなた", "名詞", "代名詞", ""},
                 {u"は", u"は", "助詞", "係助詞", ""},
                 {u"忘れ", u"忘れる", "動詞", "自立", "連用形"},
                 {u"て", u"て", "助詞", "接続助詞", ""},
                 {u"いる", u"いる", "動詞", "非自立", "基本形"}});
    // Only where something is said to be there, with ある or ござる behind に. 正面玄関を入って右側にある becomes
    // 正面玄関の中の右側にある.
    if (i > 0 && hasSurface(list, i, {u"を"}) && hasSurface(list, i + 1, {u"入っ"}) &&
        hasSurface(list, i + 2, {u"て"}) &&
        hasSurface(list, i + 3, {u"右側", u"左側", u"右", u"左", u"正面"}) &&
        hasSurface(list, i + 4, {u"に"}) && hasBase(list, i + 5, {u"ある", u"ござる"}))
        replace(list, i, 3,
                {{u"の", u"の", "助詞", "連体化", ""},
                 {u"中", u"中", "名詞", "非自立", ""},
                 {u"の", u"の", "助詞", "連体化", ""}});
    // の, the noun and the comma or に behind it become one particle, so that 事故の直前、 reads 事故直前に.
    if (i > 1 && hasSurface(list, i, {u"直前", u"直後"}) && hasSurface(list, i - 1, {u"の"}) &&
        list[i - 2].is("名詞") && hasSurface(list, i + 1, {u"、", u"に"}))
        replace(list, i - 1, 3,
                {hasSurface(list, i, {u"直前"}) ? Plain{u"直前に", u"直前に", "助詞", "格助詞", ""}
                                                : Plain{u"直後に", u"直後に", "助詞", "格助詞", ""}});
}

// 十分ほど早く着けます: one can arrive. 月に百万人を超える: a month
void sayArrival(List& list, std::size_t i)
{
    // With を before it, 着ける may have an object and is left alone. Otherwise it is what one can do,
    // spelled out as 着くこと and できる.
    if (i > 0 && hasBase(list, i, {u"着ける"}) && !hasAny(list, 0, i, {u"を"}) &&
        hasSurface(list, i - 1, {u"早く", u"に", u"へ", u"まで"}))
        replace(list, i, 1,
                {{u"着く", u"着く", "動詞", "自立", "基本形"},
                 {u"こと", u"こと", "名詞", "非自立", ""},
                 subject,
                 {u"できる", u"できる", "動詞", "自立", "基本形"}});
    // A number before 月 makes it a month of the calendar, as in 五月に, and that stays. Otherwise a
    // number has to follow, as in 月に百万人.
    if (hasSurface(list, i, {u"月"}) && hasSurface(list, i + 1, {u"に"}) && i + 2 < list.size() &&
        list[i + 2].detail == "数" && (i == 0 || list[i - 1].detail != "数")) {
        replace(list, i, 1, {{u"一", u"一", "名詞", "数", ""}, {u"か月", u"か月", "名詞", "接尾", ""}});
        list[i + 1].detail2 = std::string("助数詞");
    }
}

// 卵を割り入れる: it is broken first. 国によって大きく違う: significantly. 急な変更: sudden, where hills are
// steep
void sayInSteps(List& list, std::size_t i)
{
    // After 時間 or 日, 割り may belong to that word and is not split. 卵を割り入れる becomes 卵を割って入れる.
    if (i > 0 && hasSurface(list, i, {u"割り"}) && !hasSurface(list, i - 1, {u"時間", u"日"}) &&
        hasBase(list, i + 1, {u"入れる"}))
        replace(list, i, 1,
                {{u"割っ", u"割る", "動詞", "自立", "連用タ接続"}, {u"て", u"て", "助詞", "接続助詞", ""}});
    if (hasSurface(list, i, {u"大きく"}) && hasBase(list, i + 1, {u"違う", u"異なる", u"変わる", u"変化"}))
        replace(list, i, 1, {{u"大幅に", u"大幅に", "副詞", "一般", ""}});
    if (hasSurface(list, i, {u"急"}) && hasSurface(list, i + 1, {u"な"}) &&
        hasSurface(list, i + 2,
                   {u"変更", u"連絡", u"話", u"予定", u"出張", u"雨", u"停電", u"キャンセル", u"依頼"}))
        replace(list, i, 2,
                {{u"突然", u"突然", "名詞", "形容動詞語幹", ""}, {u"の", u"の", "助詞", "連体化", ""}});
    // The comma parts the thanks from what they are for. It also keeps the rule from matching
    // again at the next index, where 感謝 now stands.
    if (i > 0 && hasSurface(list, i - 1, {u"いただき", u"頂き", u"くださり"}) &&
        hasSurface(list, i, {u"感謝"}))
        insert(list, i, {u"、", u"、", "記号", "読点", ""});
}

// 本に書き込みをする, 部品の取り付けを行う: the verb that the noun is made of says it
void sayWithVerb(List& list, std::size_t i)
{
    static constexpr std::u16string_view verbs[][2] = {
        {u"書き込み", u"書き込む"},   {u"取り付け", u"取り付ける"}, {u"取り外し", u"取り外す"},
        {u"組み立て", u"組み立てる"}, {u"貸し出し", u"貸し出す"},   {u"切り替え", u"切り替える"},
        {u"取り消し", u"取り消す"},   {u"見直し", u"見直す"},       {u"入れ替え", u"入れ替える"},
        {u"申し込み", u"申し込む"},   {u"呼びかけ", u"呼びかける"}, {u"引き渡し", u"引き渡す"},
        {u"積み込み", u"積み込む"},   {u"取り替え", u"取り替える"}, {u"持ち出し", u"持ち出す"},
        {u"立ち入り", u"立ち入る"},   {u"取り壊し", u"取り壊す"},   {u"受け渡し", u"受け渡す"}};
    const std::u16string_view verb = besideIn(verbs, list[i].surface);
    // The passive, 書き込みがされる or 書き込みをされる, and でき are left alone, as the verb put in here is a plain
    // active one.
    if (verb.empty() || !hasSurface(list, i + 1, {u"を"}) ||
        !hasBase(list, i + 2, {u"する", u"行う", u"いたす"}) || list[i + 2].form == "未然レル接続" ||
        hasSurface(list, i + 2, {u"でき"}))
        return;
    const std::string form = list[i + 2].form;
    // の before the noun marked what is now the object of the verb: 部品の取り付けを行う becomes 部品を取り付ける.
    if (i > 0 && hasSurface(list, i - 1, {u"の"}))
        list[i - 1].surface = list[i - 1].base = u"を", list[i - 1].detail = "格助詞";
    replace(list, i, 3, {{list[i].surface, verb, "動詞", "自立", ""}});
    list[i].form = form;
    // In other forms the spelling of the noun may stay, since it is also the stem that ます follows:
    // 書き込みをします becomes 書き込みます.
    if (form == "基本形")
        list[i].surface = list[i].base;
}

// 前の方の席: no person. 三百人を超える人: more than that. 本社三階の会議室. お車で
void sayPlaceOrNumber(List& list, std::size_t i)
{
    if (hasSurface(list, i, {u"前", u"後ろ", u"奥", u"上", u"下", u"右", u"左", u"手前"}) &&
        hasSurface(list, i + 1, {u"の"}) && hasSurface(list, i + 2, {u"方", u"ほう"}) &&
        hasSurface(list, i + 3, {u"の"}) && i + 4 < list.size() && list[i + 4].is("名詞") &&
        !(i > 0 && list[i - 1].is("名詞"))) {
        const bool isFront = hasSurface(list, i, {u"前"});
        // Drops の方 and keeps the second の: 後ろの方の席 becomes 後ろの席, while 前 is further changed into
        // 前方.
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                   list.begin() + static_cast<std::ptrdiff_t>(i) + 3);
        if (isFront)
            replace(list, i, 1, {{u"前方", u"前方", "名詞", "一般", ""}});
    }
    // The verb must be in its dictionary form, with the people it describes right behind. If these
    // are only 人, the word goes too, as the unit says it already: 三百人以上. A noun such as 市民 stays
    // behind 以上.
    if (i > 1 && hasSurface(list, i, {u"を"}) && hasBase(list, i + 1, {u"超える", u"上回る"}) &&
        hasSurface(list, i + 1, {u"超える", u"上回る"}) && hasSurface(list, i - 1, {u"人", u"名"}) &&
        list[i - 2].detail == "数" &&
        hasSurface(list, i + 2,
                   {u"人", u"参加", u"来場", u"観客", u"市民", u"学生", u"社員", u"住民", u"ファン"}))
        replace(list, i, hasSurface(list, i + 2, {u"人"}) ? 3 : 2,
                {{u"以上", u"以上", "名詞", "非自立", ""}});
    // A floor behind the name of a building: 本社三階 becomes 本社の三階. The new の also keeps 三 from
    // matching again at the next index.
    if (i > 0 && list[i].detail == "数" && list[i - 1].is("名詞") && list[i - 1].detail != "数" &&
        hasSurface(list, i - 1,
                   {u"本社", u"本館", u"新館", u"別館", u"ビル", u"校舎", u"庁舎", u"ホテル", u"会館",
                    u"東館", u"西館", u"支社", u"駅ビル", u"病院", u"センター"}) &&
        hasSurface(list, i + 1, {u"階"}))
        insert(list, i, {u"の", u"の", "助詞", "連体化", ""});
    // お車 may come as one word or as two, and both end as 車.
    if (hasSurface(list, i, {u"お車"}) && hasSurface(list, i + 1, {u"で"}))
        list[i].surface = list[i].base = u"車";
    if (hasSurface(list, i, {u"お"}) && hasSurface(list, i + 1, {u"車"}) && hasSurface(list, i + 2, {u"で"}))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// 水をたっぷり与える: plenty of it
void sayPlenty(List& list, std::size_t i)
{
    if (i < 2 || !hasSurface(list, i, {u"たっぷり"}) || !hasSurface(list, i - 1, {u"を"}) ||
        !list[i - 2].is("名詞"))
        return;
    // 水をたっぷり becomes たっぷりの水を. The erase is to the right of i - 2 and leaves that index as it is.
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    insert(list, i - 2, {u"たっぷりの", u"たっぷりの", "連体詞", "", ""});
}

// 次の画面に進めません: one cannot proceed, where 計画を進める has an object. ダブルクリックして開きます
void sayProceed(List& list, std::size_t i)
{
    // に or へ right before it and no を anywhere earlier mean that the verb has no object, so it is
    // what one can do: 進むこと and でき, with ます or ない left behind it.
    if (i > 0 && hasBase(list, i, {u"進める"}) && !hasSurface(list, i, {u"進めよ"}) &&
        hasSurface(list, i - 1, {u"に", u"へ"}) && !hasAny(list, 0, i, {u"を"}) &&
        (hasBase(list, i + 1, {u"ます", u"ない"}) || ends(list, i + 1))) {
        replace(list, i, 1,
                {{u"進む", u"進む", "動詞", "自立", "基本形"},
                 {u"こと", u"こと", "名詞", "非自立", ""},
                 subject,
                 {u"でき", u"できる", "動詞", "自立", "連用形"}});
        return;
    }
    std::size_t clause = std::min(i, list.size() - 1);
    // Goes back to the last punctuation mark, or to the start of the list, so that an object in an
    // earlier clause does not count.
    while (clause > 0 && !list[clause].is("記号"))
        --clause;
    // The object belongs to the verb before て, so 開く is given one of its own: ファイルをダブルクリックして開きます
    // becomes ファイルをダブルクリックしてそれを開きます. With を now before 開き, the rule does not match again.
    if (i > 2 && hasSurface(list, i, {u"開き", u"開く"}) && hasBase(list, i, {u"開く"}) &&
        hasSurface(list, i - 1, {u"て"}) && hasAny(list, clause, i, {u"を"}) &&
        !hasAny(list, clause, i, {u"が", u"と"})) {
        insert(list, i, {u"を", u"を", "助詞", "格助詞", ""});
        insert(list, i, {u"それ", u"それ", "名詞", "代名詞", ""});
    }
}

// 二分加熱します: two minutes, no halves
void sayMinutes(List& list, std::size_t i)
{
    // A noun such as 加熱, or a verb other than する and ある, has to follow at once. 二分する does mean
    // halving and stays. The commas make all that follows one statement, so the base and the
    // counter are set only after the split.
    if (hasSurface(list, i, {u"二分", u"三分", u"四分"}) && list[i].is("名詞") &&
        (hasSurface(list, i + 1, {u"加熱", u"間", u"放置", u"待機", u"休憩"}) ||
         (i + 1 < list.size() && list[i + 1].is("動詞") && !hasBase(list, i + 1, {u"する", u"ある"}))))
        replace(list, i, 1,
                {{std::u16string_view(list[i].surface).substr(0, 1) == u"二"   ? u"二"
                  : std::u16string_view(list[i].surface).substr(0, 1) == u"三" ? u"三"
                                                                               : u"四",
                  u"", "名詞", "数", ""},
                 {u"分", u"分", "名詞", "接尾", ""}}),
            list[i].base = list[i].surface, list[i + 1].detail2 = std::string("助数詞");
}

// パスワードは八文字以上で、数字を含めてください: it has to be as long as that
void sayRequirement(List& list, std::size_t i)
{
    // The limit becomes a demand, in line with the request that must come later in the list:
    // 八文字以上で、 is put as `target` and し. An を or が before it would mean that the clause has more to
    // say than the limit.
    if (i > 2 && hasSurface(list, i, {u"で"}) && hasSurface(list, i + 1, {u"、"}) &&
        hasSurface(list, i - 1, {u"以上", u"以内", u"以下", u"未満"}) && hasAny(list, 0, i, {u"は"}) &&
        !hasAny(list, 0, i, {u"を", u"が"}) &&
        std::any_of(list.begin() + static_cast<std::ptrdiff_t>(i), list.end(),
                    [](const Morpheme& word) { return word.base == u"くださる" || word.base == u"下さる"; }))
        replace(list, i, 1, {target, does});
}

// 期限を過ぎると延滞扱いになります: と says when, though no comma follows
void sayConsequence(List& list, std::size_t i)
{
    // と after a verb in its dictionary form may also quote. Before nouns such as 連絡 or 予定 it gives
    // their content, and it stays a case particle.
    if (i == 0 || !hasSurface(list, i, {u"と"}) || list[i].detail != "格助詞" || !list[i - 1].is("動詞") ||
        list[i - 1].form != "基本形" || i + 1 >= list.size() || !list[i + 1].is("名詞") ||
        hasSurface(list, i + 1, {u"連絡", u"報告", u"発表",   u"説明", u"予定", u"約束", u"判断", u"決定",
                                 u"意見", u"考え", u"情報",   u"通知", u"回答", u"返事", u"話",   u"噂",
                                 u"予想", u"予測", u"見込み", u"宣言", u"主張", u"期待", u"想定", u"仮定",
                                 u"規定", u"同時", u"同様",   u"指摘", u"推定", u"確信"}))
        return;
    std::size_t verb = i + 1;
    while (verb < list.size() && !list[verb].is("動詞"))
        ++verb;
    // The next verb decides: one of saying or thinking takes と as its quotation, any other leaves
    // it to say when. In 過ぎると延滞扱いになります it is なる. No word moves; only the detail changes. If no
    // verb follows, nothing does.
    if (verb < list.size() &&
        !hasBase(list, verb,
                 {u"思う", u"言う", u"いう", u"考える", u"する", u"述べる", u"伝える", u"聞く", u"信じる",
                  u"答える", u"書く", u"見る", u"呼ぶ", u"決める", u"話す", u"認める"}))
        list[i].detail = std::string("接続助詞");
}

// 社員の数は二倍になった: it doubled. きつく巻く: tightly. 右上の×印を押す: the X
void sayDegree(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"倍"}) && hasSurface(list, i - 1, {u"二", u"2", u"２"}) &&
        hasSurface(list, i + 1, {u"に"}) && hasBase(list, i + 2, {u"なる"})) {
        const std::string form = list[i + 2].form;
        // Four words, from 二 to なる, give way to two. し is then at i and takes the form of なる:
        // 二倍になった becomes 倍増した.
        replace(list, i - 1, 4, {{u"倍増", u"倍増", "名詞", "サ変接続", ""}, does});
        list[i].form = form;
    }
    if (hasSurface(list, i, {u"きつく"}) &&
        hasBase(list, i + 1, {u"巻く", u"締める", u"縛る", u"結ぶ", u"閉める"}))
        replace(list, i, 1, {{u"しっかり", u"しっかり", "副詞", "助詞類接続", ""}});
    if (hasSurface(list, i, {u"×", u"✕"}) && hasSurface(list, i + 1, {u"印", u"マーク", u"ボタン"}))
        replace(list, i, 2, {{u"バツ印", u"バツ印", "名詞", "一般", ""}});
}

} // namespace

// Changes the list in place. Its order of rules counts, since each one matches the words as the
// rules before it have left them.
void plainManuals(List& list)
{
    // The length is read anew at each step because a rule may add or drop words. A rule that puts
    // words in before the one it matched will meet that word again, so what it puts in has to make
    // the match fail there, or the pass would go on adding.
    for (const auto say :
         {&sayDegree,     &sayInSteps,  &sayArrival,        &sayAlways,     &sayBeforeOrInside, &sayOrdered,
          &sayPlainly,    &sayOfHouses, &sayExampleOfPlace, &sayHowOften,   &sayShare,          &sayUpTo,
          &sayTaken,      &sayDose,     &sayBurden,         &sayOfReports,  &sayCited,          &sayForm,
          &sayPlenty,     &sayWithVerb, &sayPlaceOrNumber,  &sayProceed,    &sayMinutes,        &sayMany,
          &sayWhoOrWhere, &sayThere,    &sayRequirement,    &sayConsequence})
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].isUsers) // what he has a word for stays as he wrote it
                say(list, i);
}

} // namespace translation::je
