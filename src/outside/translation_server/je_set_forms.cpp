#include "outside/translation_server/je_set_forms.h"

#include "outside/translation_server/je_plain.h"

namespace translation::je {

namespace {

constexpr Plain command{u"なさい", u"なさる", "動詞", "非自立", "命令ｉ"},
    although{u"のに", u"のに", "助詞", "接続助詞", ""}, doing{u"し", u"する", "動詞", "自立", "連用形"},
    intend{u"つもり", u"つもり", "名詞", "非自立", ""}, few{u"数", u"数", "名詞", "数", ""},
    comma{u"、", u"、", "記号", "読点", ""}, asks{u"か", u"か", "助詞", "副助詞／並立助詞／終助詞", ""},
    polite{u"ませ", u"ます", "助動詞", "", "未然形"}, no{u"ん", u"ん", "助動詞", "", "基本形"},
    provided{u"ば", u"ば", "助詞", "接続助詞", ""},
    happy{u"うれしい", u"うれしい", "形容詞", "自立", "基本形"}, object{u"を", u"を", "助詞", "格助詞", ""},
    want{u"望み", u"望む", "動詞", "自立", "連用形"}, does{u"ます", u"ます", "助動詞", "", "基本形"};

bool isClauseEnd(const List& list, std::size_t i)
{
    return i < list.size() && (list[i].is("動詞") || list[i].is("助動詞") || list[i].is("形容詞"));
}

// 選択範囲を削除, リストから消去: what a menu offers to do
void sayCommand(List& list, std::size_t i)
{
    if (i == 0 || i + 1 != list.size() || list[i].detail != "サ変接続" || !list[i - 1].is("助詞") ||
        !hasSurface(list, i - 1, {u"を", u"に", u"へ", u"から"}))
        return;
    static constexpr std::u16string_view events[] = {u"失敗", u"成功", u"結婚", u"発生", u"到着",
                                                     u"完了", u"合意", u"違反", u"対応", u"該当",
                                                     u"依存", u"登場", u"参加", u"出席"};
    if (std::ranges::find(events, list[i].surface) != std::end(events))
        return;
    const int end = list[i].place.end();
    for (const Plain& piece : {doing, command})
        list.push_back({.place = {end, 0},
                        .surface = Text(piece.surface),
                        .base = Text(piece.base),
                        .wordClass = piece.wordClass,
                        .detail = piece.detail,
                        .form = piece.form});
}

// 明日晴れるといいですね, which advises nothing
void sayHope(List& list, std::size_t i)
{
    if (i == 0 || !list[i - 1].is("動詞") || !hasSurface(list, i, {u"と"}) ||
        !hasSurface(list, i + 1, {u"いい", u"よい", u"良い"}))
        return;
    const std::size_t end = i + 2 + (hasBase(list, i + 2, {u"です"}) ? 1 : 0);
    if (hasSurface(list, end, {u"ね", u"な", u"なあ", u"なぁ"}))
        replace(list, i, end - i + 1, {provided, happy});
}

// 年のわりに若い, 高いわりにおいしくない
void sayDespite(List& list, std::size_t i)
{
    if (i > 0 && !list[i - 1].is("名詞") && !hasSurface(list, i - 1, {u"の"}) &&
        hasSurface(list, i, {u"わり", u"割", u"割り"}) && hasSurface(list, i + 1, {u"に"}))
        replace(list, i, hasSurface(list, i + 2, {u"は"}) ? 3 : 2, {although});
}

// どこに行く予定ですか
void sayPlan(List& list, std::size_t i)
{
    const bool isAsked = i > 0 && list[i - 1].is("動詞") && hasSurface(list, i, {u"予定"}) &&
                         hasBase(list, i + 1, {u"です"}) && hasSurface(list, i + 2, {u"か"});
    if (isAsked)
        replace(list, i, 1, {intend});
}

// 紙が何枚か足りません: a few
void sayFew(List& list, std::size_t i)
{
    const bool isCount =
        hasSurface(list, i, {u"何"}) && i + 2 < list.size() && list[i + 1].detail2 == "助数詞" &&
        hasSurface(list, i + 2, {u"か"}) && !ends(list, i + 3) &&
        !hasBase(list, i + 3, {u"分かる", u"わかる", u"知る", u"教える", u"確認", u"覚える", u"数える"});
    if (!isCount || hasSurface(list, i + 1, {u"時", u"月", u"年", u"度"}))
        return;
    replace(list, i, 1, {few});
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i) + 2);
}

// コマンド・ボタン: one thing, where nothing else is listed
bool isCompound(const List& list, std::size_t dot)
{
    const auto isForeign = [](const Morpheme& word) {
        return std::ranges::all_of(word.surface, [](char16_t c) { return c >= u'ァ' && c <= u'ー'; });
    };
    return isForeign(list[dot - 1]) && isForeign(list[dot + 1]) &&
           std::ranges::count(list, u"・", &Morpheme::surface) == 1;
}

// りんご・みかん・バナナ; but レオナルド・ダ・ヴィンチ is one name
void sayList(List& list, std::size_t i)
{
    const bool isBetween = i > 0 && i + 1 < list.size() && hasSurface(list, i, {u"・"}) &&
                           list[i - 1].is("名詞") && list[i + 1].is("名詞");
    if (isBetween && list[i - 1].detail2 != "人名" && list[i + 1].detail2 != "人名" &&
        !(list[i - 1].reading.empty() || list[i + 1].reading.empty()) && !isCompound(list, i))
        replace(list, i, 1, {comma});
}

// もう見た？ 何か食べに行かない？
void sayQuestion(List& list, std::size_t i)
{
    if (i == 0 || !hasSurface(list, i, {u"？", u"?"}) || !isClauseEnd(list, i - 1))
        return;
    const bool invites =
        i > 1 && hasSurface(list, i - 1, {u"ない"}) && list[i - 2].is("動詞") && list[i - 1].is("助動詞");
    if (invites)
        replace(list, i - 1, 1, {polite, no, asks});
    else
        list.insert(list.begin() + static_cast<std::ptrdiff_t>(i), {.place = {list[i].place.start, 0},
                                                                    .surface = Text(asks.surface),
                                                                    .base = Text(asks.base),
                                                                    .wordClass = asks.wordClass,
                                                                    .detail = asks.detail});
}

// なぜ怒っているのか分からない: の says nothing there. 何が欲しいですか
void sayAsked(List& list, std::size_t i)
{
    if (i > 0 && isClauseEnd(list, i - 1) && hasSurface(list, i, {u"の"}) &&
        hasSurface(list, i + 1, {u"か"}) && !ends(list, i + 2))
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
    if (i > 0 && hasSurface(list, i - 1, {u"何"}) && hasSurface(list, i, {u"が"}) &&
        hasBase(list, i + 1, {u"欲しい", u"ほしい"}) && hasBase(list, i + 2, {u"です"})) {
        replace(list, i + 1, 2, {want, does});
        replace(list, i, 1, {object});
    }
}

// 必要はないそうです: so one hears. 三時間も遅れた: by as much as that
void dropStress(List& list, std::size_t i)
{
    if (i > 0 && hasSurface(list, i, {u"そう"}) && hasSurface(list, i - 1, {u"ない"}) &&
        hasBase(list, i + 1, {u"です", u"だ"}))
        list[i].detail = "特殊";
    const bool isMuch = i > 1 && hasSurface(list, i, {u"も"}) && list[i - 1].detail2 == "助数詞" &&
                        list[i - 2].detail == "数" && !hasSurface(list, i - 2, {u"一", u"1", u"１", u"何"}) &&
                        i + 1 < list.size() && list[i + 1].is("動詞");
    if (isMuch)
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
}

// この計画には反対です: one opposes it
void sayStand(List& list, std::size_t i)
{
    const bool hasMatter = i > 1 && (hasSurface(list, i - 1, {u"に"}) || hasSurface(list, i - 2, {u"に"}));
    if (hasMatter && hasSurface(list, i, {u"反対", u"賛成"}) && hasSurface(list, i + 1, {u"です"}))
        replace(list, i + 1, 1, {doing, does});
}

} // namespace

void plainSetForms(List& list)
{
    for (const auto say : {&sayCommand, &sayHope, &sayDespite, &sayPlan, &sayFew, &sayList, &sayQuestion,
                           &sayAsked, &dropStress, &sayStand})
        for (std::size_t i = 0; i < list.size(); ++i)
            say(list, i);
}

} // namespace translation::je
