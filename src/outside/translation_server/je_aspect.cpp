#include "outside/translation_server/je_aspect.h"

#include <unordered_map>
#include <unordered_set>

namespace translation::je {

std::u16string_view stateNamed(std::string_view verb)
{
    static const std::unordered_map<std::string_view, std::u16string_view> states = {
        {"外出", u"be out"},
        {"できる", u"be ready"},
        {"出張", u"be on a business trip"},
        {"answer the phone", u"be on the phone"},
        {"故障", u"be out of order"},
        {"混み合う", u"be busy"},
        {"混雑", u"be crowded"},
        {"不足", u"be insufficient"},
        {"営業", u"be open"},
        {"完売", u"be sold out"},
        {"売り切れる", u"be sold out"},
        {"空く", u"be free"},
        {"遅れる", u"be delayed"},
        {"遅延", u"be delayed"},
        {"滞る", u"be delayed"},
        {"壊れる", u"be broken"},
        {"割れる", u"be broken"},
        {"破れる", u"be torn"},
        {"破損", u"be damaged"},
        {"傷つく", u"be damaged"},
        {"つぶれる", u"be crushed"},
        {"潰れる", u"be crushed"},
        {"汚れる", u"be dirty"},
        {"濡れる", u"be wet"},
        {"休む", u"be off"},
        {"困る", u"be in trouble"},
        {"満足", u"be satisfied"},
        {"間に合う", u"be in time"},
        {"優れる", u"be excellent"},
        {"空席", u"be vacant"}};
    const auto found = states.find(verb);
    return found == states.end() ? std::u16string_view() : found->second;
}

// 濡れた手, 手が濡れている: "wet"
std::u16string_view resultOf(std::string_view verb)
{
    static const std::unordered_map<std::string_view, std::u16string_view> states = {
        {"濡れる", u"wet"},        {"ぬれる", u"wet"},       {"湿る", u"damp"},
        {"汚れる", u"dirty"},      {"乾く", u"dry"},         {"焼き上がる", u"baked"},
        {"焼ける", u"baked"},      {"傾く", u"tilted"},      {"緩む", u"loose"},
        {"ゆるむ", u"loose"},      {"外れる", u"detached"},  {"減る", u"low"},
        {"片寄る", u"unbalanced"}, {"焦げる", u"burnt"},     {"腐る", u"rotten"},
        {"伸びる", u"stretched"},  {"縮む", u"shrunk"},      {"すり減る", u"worn"},
        {"曲がる", u"bent"},       {"壊れる", u"broken"},    {"割れる", u"broken"},
        {"折れる", u"broken"},     {"傷む", u"damaged"},     {"冷える", u"cold"},
        {"冷める", u"cooled"},     {"溶ける", u"melted"},    {"さびる", u"rusty"},
        {"錆びる", u"rusty"},      {"尖る", u"pointed"},     {"とがる", u"pointed"},
        {"凍る", u"frozen"},       {"残る", u"remaining"},   {"余る", u"leftover"},
        {"間違う", u"wrong"},      {"間違える", u"wrong"},   {"破れる", u"torn"},
        {"詰まる", u"jammed"},     {"劣化", u"worn"},        {"破損", u"damaged"},
        {"撮影", u"captured"},     {"乾燥", u"dry"},         {"故障", u"faulty"},
        {"加熱", u"heated"},       {"沸騰", u"boiling"},     {"湿らせる", u"damp"},
        {"使う", u"used"},         {"使用", u"used"},        {"切れる", u"burned-out"},
        {"固まる", u"hardened"},   {"異なる", u"different"}, {"違う", u"different"},
        {"液もれ", u"leaking"},    {"液漏れ", u"leaking"},   {"絞る", u"wrung-out"},
        {"離れる", u"distant"},    {"空く", u"empty"}};
    const auto state = states.find(verb);
    return state == states.end() ? std::u16string_view() : state->second;
}

bool isUnderWay(std::string_view verb)
{
    static const std::unordered_set<std::string_view> verbs = {
        "rain", "snow", "増える", "増加", "減る", "減少", "上昇",     "高まる", "進む",   "進める", "探す",
        "検討",   "準備", "募集", "募る", "調査",     "作成",   "開発",   "建設",   "交渉",
        "調整",   "手配", "確認", "進行", "拡大",     "膨らむ", "悪化",   "広がる", "伸びる",
        "集める", "修理", "待つ", "計画", "改装",     "強化",   "急ぐ",   "迫る",   "近づく",
        "低迷",   "回復", "圧迫", "審査", "低下",     "下がる", "上がる", "編集",   "制作",
        "製作",   "移行", "復旧", "対策", "取り組む", "流行",   "寝る",   "眠る",   "泣く",
        "笑う",   "走る", "歩く", "話す", "遊ぶ",     "踊る",   "歌う",   "食べる", "飲む",
        "降る",   "吹く", "燃える", "書く", "読む",   "勉強",   "練習",   "泳ぐ",   "調べる",
        "手伝う", "並ぶ", "座る", "立つ", "掃除",     "洗濯",   "料理",   "食事"};
    return verbs.contains(verb);
}

bool isCompleted(std::string_view verb)
{
    static const std::unordered_set<std::string_view> verbs = {
        "中止", "過ぎる",   "取りやめる", "届く",   "到着",     "受け取る", "受領",   "入金",     "完了",
        "終了", "決まる",   "決定",       "確定",   "発送",     "出荷",     "支払う", "退職",     "移転",
        "済む", "済ませる", "終わる",     "始まる", "変わる",   "同封",     "添付",   "用意",     "取得",
        "提出", "返却",     "切れる",     "発表",   "申し込む", "注文",     "依頼",   "予約",     "連絡",
        "報告", "入荷",     "達する",     "満了",   "経過",     "見つかる", "受ける", "手配済み", "購入",
        "導入", "採用",     "送付",       "登録",   "契約",     "お知らせ", "退社",   "送る",     "承認",
        "回収", "紛失",     "忘れる",     "減額",   "入社",     "帰る",     "来る",   "確保"};
    return verbs.contains(verb);
}

} // namespace translation::je
