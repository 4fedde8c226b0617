// What goes on, has gone on since then, or is the result of something: the English tense for ている and た.
#include "outside/translation_server/je_aspect.h"

#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_mentions.h"
#include "platform/text/cp932.h"

#include <algorithm>

#include <unordered_map>
#include <unordered_set>

namespace translation::je {

// The match is exact, so each spelling has its own entry, つぶれる beside 潰れる. Each value starts with
// "be" and can stand as a verb.
std::u16string_view stateNamed(std::string_view verb)
{
    // Built once, on the first call. The views point at string literals, so what is returned stays
    // valid however long the caller keeps it.
    static const std::unordered_map<std::string_view, std::u16string_view> states = {
        {"外出", u"be out"},
        {"出かける", u"be out"},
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
        {"折れる", u"be broken"},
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
        {"空席", u"be vacant"},
        {"結婚", u"be married"},
        {"起きる", u"be awake"},
        {"離婚", u"be divorced"},
        {"閉まる", u"be closed"},
        {"疲れる", u"be tired"},
        {"入院", u"be in the hospital"},
        {"酔う", u"be drunk"},
        {"酔っ払う", u"be drunk"},
        {"怒る", u"be angry"},
        {"腹を立てる", u"be angry"},
        {"喜ぶ", u"be pleased"},
        {"慣れる", u"be used"},
        {"死ぬ", u"be dead"},
        {"咲く", u"be in bloom"},
        {"沸く", u"be boiling"},
        {"枯れる", u"be dead"},
        {"心配", u"be worried"},
        {"留学", u"be studying abroad"},
        {"混乱", u"be confused"},
        {"緊張", u"be nervous"},
        {"凍結", u"be frozen"},
        {"充血", u"be bloodshot"},
        {"渋滞", u"be congested"},
        {"腫れる", u"be swollen"},
        {"はれる", u"be swollen"},
        {"散らかる", u"be messy"},
        {"曇る", u"be cloudy"},
        {"傾く", u"be tilted"},
        {"へこむ", u"be dented"},
        {"腐る", u"be rotten"},
        {"錆びる", u"be rusty"},
        {"さびる", u"be rusty"}};
    const auto found = states.find(verb);
    // An empty view means that the verb has no such state, and a caller must test for it before
    // using the words.
    return found == states.end() ? std::u16string_view() : found->second;
}

// 濡れた手, 手が濡れている: "wet"
std::u16string_view resultOf(std::string_view verb)
{
    // These are bare adjectives, without the "be" of stateNamed, and the wording may differ too:
    // 空く is "empty" here and "be free" there, 故障 is "faulty" here and "be out of order" there.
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
        {"離れる", u"distant"},    {"ほどける", u"untied"},  {"空く", u"empty"}};
    const auto state = states.find(verb);
    return state == states.end() ? std::u16string_view() : state->second;
}

// English verbs stand among the Japanese ones because chooseAspect asks about predicate.base as
// well as clause.verb. A word added here also becomes an activity, since isActivity takes in this
// whole set.
bool isUnderWay(std::string_view verb)
{
    static const std::unordered_set<std::string_view> verbs = {
        "深刻化",      "rain",     "snow",     "増える",   "増加",      "減る",    "減少",     "上昇",
        "高まる",      "進む",     "進める",   "探す",     "検討",      "準備",    "募集",     "募る",
        "調査",        "作成",     "開発",     "建設",     "交渉",      "調整",    "手配",     "確認",
        "進行",        "拡大",     "膨らむ",   "悪化",     "広がる",    "伸びる",  "集める",   "修理",
        "待つ",        "計画",     "改装",     "強化",     "急ぐ",      "迫る",    "近づく",   "低迷",
        "回復",        "圧迫",     "審査",     "低下",     "下がる",    "上がる",  "編集",     "制作",
        "製作",        "移行",     "復旧",     "対策",     "取り組む",  "流行",    "寝る",     "眠る",
        "泣く",        "笑う",     "走る",     "歩く",     "話す",      "遊ぶ",    "踊る",     "歌う",
        "食べる",      "飲む",     "降る",     "吹く",     "燃える",    "書く",    "読む",     "勉強",
        "練習",        "泳ぐ",     "調べる",   "手伝う",   "並ぶ",      "座る",    "立つ",     "掃除",
        "洗濯",        "料理",     "食事",     "鳴る",     "鳴く",      "ほえる",  "吠える",   "光る",
        "輝く",        "揺れる",   "流れる",   "震える",   "叫ぶ",      "騒ぐ",    "洗う",     "磨く",
        "焼く",        "煮る",     "散歩",     "買い物",   "聞く",      "見る",    "運ぶ",     "描く",
        "編む",        "けんか",   "bleed",    "thunder",  "listen to", "watch",   "電話",     "話し合う",
        "議論",        "ノック",   "整理",     "飛ぶ",     "走り回る",  "prepare", "飛び回る", "歩き回る",
        "think about", "接近",     "高騰",     "広まる",   "沈む",      "昇る",    "浮かぶ",   "成長",
        "発展",        "縮小",     "放送",     "値上がり", "値下がり",  "看病",    "観察",     "沸騰",
        "蒸発",        "はがれる", "剥がれる", "漂う",     "育つ",      "うなる"};
    return verbs.contains(verb);
}

// chooseAspect turns ている after these into a perfect, 届いている "has arrived", but only when the clause
// was not found to be under way first. hadHappened asks for them too, behind a clause that begins
// with "before".
bool isCompleted(std::string_view verb)
{
    static const std::unordered_set<std::string_view> verbs = {
        "中止", "過ぎる",   "取りやめる", "届く",   "到着",     "受け取る", "受領",     "入金",     "完了",
        "終了", "決まる",   "決定",       "確定",   "発送",     "出荷",     "支払う",   "退職",     "移転",
        "済む", "済ませる", "終わる",     "始まる", "変わる",   "同封",     "添付",     "用意",     "取得",
        "提出", "返却",     "切れる",     "発表",   "申し込む", "注文",     "依頼",     "予約",     "連絡",
        "報告", "入荷",     "達する",     "満了",   "経過",     "見つかる", "受ける",   "手配済み", "購入",
        "導入", "採用",     "送付",       "登録",   "契約",     "お知らせ", "退社",     "送る",     "承認",
        "回収", "紛失",     "たまる",     "溜まる", "倒れる",   "落ちる",   "取れる",   "外れる",   "忘れる",
        "減額", "入社",     "積もる",     "帰る",   "来る",     "確保",     "亡くなる", "去る"};
    return verbs.contains(verb);
}

// 聞く, 作る: what takes a while, so that one was doing it when something else happened. What somebody does
// in general, 銀行で働いている, he is not doing just now.
bool isActivity(std::string_view verb)
{
    // Verbs found only in this set need more than ている to become "is doing": chooseAspect wants a
    // past ending or a word such as "now" as well. 働いている alone stays "works", while 今働いている passes
    // through isNow.
    static const std::unordered_set<std::string_view> verbs = {
        "聞く",      "聴く",        "見る",        "観る",        "作る", "つくる", "考える",   "働く",
        "弾く",      "描く",        "運ぶ",        "運転",        "洗う", "磨く",   "直す",     "焼く",
        "煮る",      "切る",        "教える",      "習う",        "学ぶ", "祈る",   "叫ぶ",     "騒ぐ",
        "けんか",    "喧嘩",        "戦う",        "飛ぶ",        "鳴る", "光る",   "揺れる",   "震える",
        "咲く",      "流れる",      "回る",        "登る",        "旅行", "散歩",   "入浴",     "休憩",
        "昼寝",      "議論",        "会議",        "作業",        "仕事", "編む",   "縫う",     "掘る",
        "植える",    "釣る",        "数える",      "押す",        "抱く", "なでる", "吸う",     "買い物",
        "眺める",    "見つめる",    "観察",        "撮影",        "する", "やる",   "片付ける", "遊ぶ",
        "着替える",  "育てる",      "入る",        "使う",        "使用", "売る",   "通う",     "暮らす",
        "過ごす",    "留学",        "楽しむ",      "続ける",      "努力", "頑張る", "営む",     "経営",
        "研究",      "take a bath", "take a walk", "go shopping", "cook", "play",   "watch",    "read",
        "listen to", "作製"};
    return isUnderWay(verb) || verbs.contains(verb);
}

// 飲み物は頼んでいない: it has not been done
static bool isLeftUndone(std::string_view verb)
{
    // Asked about only when the ending is negative. The present 頼んでいない then gets a perfect, where
    // "is not ordering" would say something else.
    static const std::unordered_set<std::string_view> verbs = {
        "頼む",     "言う",   "教える", "渡す",   "返す",   "払う",   "買う",   "出す",   "押す",
        "開ける",   "閉める", "消す",   "捨てる", "決める", "伝える", "触る",   "会う",   "もらう",
        "始める",   "謝る",   "見せる", "貸す",   "借りる", "壊す",   "直す",   "変える", "許す",
        "話す",     "着く",   "開く",   "選ぶ",   "数える", "入れる", "付ける", "塗る",   "片付ける",
        "申し込む", "招待",   "変更",   "削除",   "入力",   "設定",   "許可",   "約束",   "了承",
        "同意",     "相談",   "契約",   "署名",   "試す"};
    return verbs.contains(verb);
}

// What starts something that still goes on: 昨日から, 去年の夏から, 子供のころから
bool isPastStart(const Nominal& part)
{
    // A part may have no head, and the season test below reads it, so such a part is turned away
    // here.
    if (part.particle != "から" || !part.head)
        return false;
    // The test is made on the English wording, so that the many Japanese ways to name a past time
    // need no list of their own. If the translation of such a phrase changes, this answer may
    // change with it.
    const std::string when = platform::toUtf8(English(part.before).say(part.core).pieces.text());
    static constexpr std::string_view pasts[] = {"yesterday", "last ",        "this morning", "ago",
                                                 "before",    "childhood",    "old days",     "the past",
                                                 "long ago",  "the other day"};
    const bool isSeason = isOneOf(part.head->base, {"春", "夏", "秋", "冬"}) && when.starts_with("last");
    // The words are looked for anywhere in the phrase: "three years ago" matches by "ago", and
    // "the day before yesterday" by "yesterday".
    return isSeason ||
           std::ranges::any_of(pasts, [&](std::string_view past) { return when.find(past) != when.npos; });
}

namespace {

// Adverbs must open the phrase, but rates may stand anywhere in it: "three times a week" matches
// by " a week". The space in front keeps that "a" a word of its own.
bool isHabit(const Text& when)
{
    return when.starts_with(u"every") || when.starts_with(u"always") || when.starts_with(u"usually") ||
           when.starts_with(u"often") || when.starts_with(u"sometimes") ||
           when.find(u" a week") != Text::npos || when.find(u"per day") != Text::npos ||
           when.find(u"per week") != Text::npos || when.find(u"per month") != Text::npos ||
           when.find(u"per year") != Text::npos || when.find(u" a day") != Text::npos;
}

// The whole phrase must match, so "now and then" is not taken for something going on at the
// moment.
bool isNow(const Text& when)
{
    return when == u"now" || when == u"at the moment" || when == u"right now" || when == u"currently";
}

// Both uses in chooseAspect go with a negative ending, where such a phrase calls for "has not met"
// and not "does not meet".
bool isWhile(const Text& when) // しばらく会っていない
{
    return when == u"for a while" || when == u"for a long time" || when == u"recently" || when == u"lately";
}

// 変わった, since then: it still is so
bool isChange(std::string_view verb)
{
    // Native verbs and the nouns used with する are both listed, 増える and 増加, since the base of a
    // predicate may be either.
    return isOneOf(verb, {"変わる", "変化", "増える", "減る", "増加", "減少",     "上がる",   "下がる",
                          "上昇",   "低下", "成長",   "発展", "進歩", "よくなる", "良くなる", "なる",
                          "伸びる", "改善", "悪化",   "回復", "太る", "痩せる",   "やせる"});
}

} // namespace

// 朝から雨が降っている, 三年前から習っている: "has been raining"
bool Grammar::goesOnSince(const Clause& clause) const
{
    // The cases go from ている in the present to plain states, then to what still cannot be done, and
    // last to changes in the past. The earlier returns decide for good: a present ている never gets
    // as far as isChange.
    const Ending& ending = clause.predicate.ending;
    // With まで the stretch has an end, as in 9時から5時まで, and "since" would no longer fit. The
    // particle is asked for with its comma as well, since it can be stored that way.
    const bool isOpenStart =
        !clause.has("まで") && !clause.has("まで、") && (clause.has(isStart) || clause.has(isPastStart));
    // This reads the English written so far, so the clause with てから must have been put into text
    // before this one is judged.
    const bool isAfterSince = text.pieces.text().starts_with(u"since "); // 日本に来てから、
    const bool isLong =                                                  // ずっと使っている
        std::ranges::any_of(clause.ways,
                            [](const English& way) { return way.pieces.text() == u"for a long time"; });
    // What happens again and again, or is a rule about keeping things, has not been going on since
    // some point. All words of the sentence are looked at, not just those of this clause.
    const bool isEachTime = // 毎週日曜日の6時から開かれている, 製造を終えた後6年間保管している
        (ending.passive && std::ranges::any_of(words,
                                               [](const JapaneseWord& word) {
                                                   return word.base.starts_with("毎") ||
                                                          lemmaOf(word).starts_with("every ");
                                               })) ||
        (isOneOf(clause.predicate.base, {"保有", "保管", "保存", "保証"}) &&
         std::ranges::any_of(words, [](const JapaneseWord& word) { return word.base.ends_with("後"); }));
    // ずっと outweighs the signs of repetition, so a clause with "for a long time" goes on to the
    // test below.
    if (isEachTime && ending.progressive && !isLong)
        return false;
    // ている alone is not enough; a start, a span or ずっと has to go with it. With 遅れる a span says how
    // late something is, 三十分遅れている, and not for how long it has been so.
    if (ending.progressive && !ending.past && !ending.desire)
        return isOpenStart || isLong || (clause.has(isSpan) && clause.predicate.base != "遅れる") ||
               isAfterSince;
    // Negation is not ruled out here, so a state that is missing, 昨日から元気がない, can still count as
    // going on.
    const bool isPlain = !ending.past && !ending.desire && !ending.question && !ending.request &&
                         !ending.potential && !ending.passive && !clause.has("まで");
    // The spaces matter: "be " takes "be busy" but not "begin", and "have " takes "have a
    // headache" without taking any longer verb.
    const bool isState = clause.verb == "be" || clause.verb.starts_with("have ") ||
                         clause.verb.starts_with("feel ") || clause.verb.starts_with("be ");
    // With a plain "be", only these feelings and absences last through a span. Other wordings,
    // such as "have a headache", pass whatever the Japanese base is.
    const bool isFeeling = // but 一年間有効とする
        clause.verb != "be" || isOneOf(clause.predicate.base, {"悪い", "忙しい", "痛い", "眠い", "寂しい",
                                                               "暇", "不在", "留守", "元気"});
    // A start in the past is enough for any state, but a bare span needs isFeeling too. 三日間忙しい has
    // a listed base and becomes "has been busy"; 一年間有効 has not, and stays "is valid for a year".
    if (isPlain && isState && !isRules) // 昨日から頭が痛い, 三日前から具合が悪い
        return clause.has(isPastStart) ||
               (isFeeling && clause.has(isSpan) && clause.predicate.base != "遅れる");
    // Being unable to do something lasts like a state, though its verb names an act, so it needs
    // no ている to be told as going on since then.
    const bool isStillNot =
        ending.negative && ending.potential && !ending.past && clause.form == ClauseForm::Finite;
    if (isStillNot && !isRules && (clause.has(isPastStart) || (clause.has(isStart) && !clause.has("まで"))))
        return true; // 昨日の夜から送れません
    // Left over are changes told with plain た. They took place at some time after the start and
    // still hold, so English wants "has changed" here.
    return ending.past && isChange(clause.predicate.base) && !ending.progressive &&
           (clause.has(isPastStart) || isAfterSince); // 子供のころから変わった
}

// もう届きましたか: "has it already arrived"
bool Grammar::hasHappened(const Clause& clause) const
{
    const Ending& ending = clause.predicate.ending;
    const bool isOver =
        std::ranges::any_of(clause.ways, [](const English& way) { return way.pieces.text() == u"already"; });
    // A named time rules the perfect out, for English does not say "has arrived yesterday".
    const bool isThen = clause.has([](const Nominal& part) { return part.time; });
    // text.empty() keeps this to a clause that nothing has been written before. Behind an earlier
    // clause the simple past stands.
    return ending.past && !ending.progressive && isOver && !isThen && clause.form == ClauseForm::Finite &&
           clause.predicate.part == Part::Verb && text.empty() && !ending.desire && !ending.must;
}

// 私が着いたときには、電車はもう出ていた: it had left.
bool Grammar::hadHappened(const Clause& clause) const
{
    const Ending& ending = clause.predicate.ending;
    // The clause in front must already be in English, since its opening word decides whether this
    // one lies further back in the past.
    const Text before = text.pieces.text();
    const bool isWhen = before.starts_with(u"when ") || before.starts_with(u"by the time ");
    const bool isOver =
        std::ranges::any_of(clause.ways, [](const English& way) { return way.pieces.text() == u"already"; });
    // Behind "before", a verb of completion with ていた is enough, and neither もう nor まだ has to be
    // there.
    if (before.starts_with(u"before ") && ending.past && ending.progressive &&
        isCompleted(clause.predicate.base) && clause.form == ClauseForm::Finite)
        return true; // 私が生まれる前に、亡くなっていた
    // Without もう or まだ the clause is left to chooseAspect, which may read it as going on at that
    // moment: 電話したとき、寝ていた is "was sleeping", not "had slept". Wordings with "be" are states and
    // stay in the simple past.
    return ending.past && ending.progressive && !ending.passive && clause.predicate.part == Part::Verb &&
           clause.verb != "be" && !clause.verb.starts_with("be ") && isWhen &&
           (isOver || clause.isYetToCome) && clause.form == ClauseForm::Finite;
}

// 十年住んでいる, 準備しています
void Grammar::chooseAspect(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    // ending is what the Japanese says and stays untouched; shown is what the English will say,
    // and only it is changed. The rewordings come first, because the tests further down look at
    // clause.verb for "wear" and "look at".
    Ending& shown = clause.shown;
    const std::optional<Nominal>& job = clause.roles.object;
    // する with a person as its object names a trade, so "do a nurse" becomes "work as a nurse".
    // Words for family are kept out, as they are no trade.
    if (ending.progressive && predicate.base == "する" && job && job->head && job->head->person &&
        !isFamily(lemmaOf(*job->head))) // 看護師をしている
        clause.sayWith(u"work as", "work as");
    // つけている tells of having the thing on and not of the act of putting it on. "wear" is in the
    // list of isBusy, so that ていた can go on to become "was wearing".
    if (ending.progressive && clause.verb == "put on" && clause.roles.object) // 赤いリボンをつけていた
        clause.sayWith(u"wear", "wear");
    if (clause.verb == "see" && !clause.roles.object && !clause.shown.passive &&
        clause.has("の外")) // 窓の外を見た
        clause.sayWith(u"look", "look");
    const std::optional<Nominal>& seen = clause.roles.object;
    // An object that is bare and opens with "that " is a whole statement. Nobody sees it with his
    // eyes, so 見ている must mean an opinion.
    const bool isBelief =
        clause.verb == "see" && seen && seen->bare && seen->core.pieces.text().starts_with(u"that ");
    if (isBelief) // 居眠りをしていたと見ている
        clause.sayWith(u"believe", "believe");
    // Passive and potential forms keep "see", since 見える things and things that can be seen are not
    // being looked at. Without ている the object itself must be something one looks at, such as a
    // clock.
    if (clause.verb == "see" && seen && seen->head && !ending.passive && !ending.potential &&
        (ending.progressive || isLookedAt(lemmaOf(*seen->head)))) // 外を見ていた, 時計を見た
        clause.sayWith(u"look at", "look at");
    const bool isSince = std::ranges::find(words, "いつから", &JapaneseWord::base) != words.end();
    // "how long" by itself may ask how much time a thing takes, どのくらいかかりますか, and that must stay in
    // the present. ている or いつから shows that the question is about something still going on.
    const bool asksHowLong =
        (ending.progressive || isSince) && !ending.past && questionWord.pieces.text() == u"how long";
    // The three ways to a perfect exclude each other, and going on since then is asked first. The
    // tense set here is then read by isTold below.
    if (goesOnSince(clause) || asksHowLong) { // どのくらい日本に住んでいますか
        shown.perfect = true, shown.past = false;
        // Only activities get "has been doing". 住む is not in isActivity, so 十年住んでいる becomes "has
        // lived", while 三年前から習っている becomes "has been learning".
        shown.ongoing = ending.progressive && !ending.negative && !ending.passive && !shown.passive &&
                        !ending.potential && style.progressive == 1 && isActivity(predicate.base) &&
                        !clause.verb.starts_with("be ");
    } else if (hasHappened(clause)) {
        shown.perfect = true, shown.past = false;
    } else if (hadHappened(clause)) {
        // Here shown.past is left as it is, unlike in the two branches above: past and perfect
        // together give "had left".
        shown.perfect = true;
    }
    // "If it is not deleting" would be wrong for a thing to be done once, so the condition asks
    // whether that has been done. Verbs of using, having, wearing and knowing stay out, since with
    // them ていない denies a state: "if you are not using it".
    const bool isNotDoneYet = // 開いていなければ、削除してください
        ending.progressive && ending.negative && !ending.past && !ending.passive && predicate.needsObject &&
        isOneOf(ending.joint, {"ば", "たら", "なら"}) && !isUnderWay(predicate.base) &&
        !isActivity(predicate.base) &&
        !isOneOf(predicate.base, {"使う", "使用", "利用", "持つ", "知る", "着る", "飼う", "覚える"});
    shown.perfect = shown.perfect || isNotDoneYet;
    // This must come after the perfect has been settled: a clause that already has one is no
    // longer open to the choice between "is doing" and "has done".
    const bool isTold = ending.progressive && !shown.perfect && !ending.passive && !ending.desire &&
                        !ending.byOthers && clause.form == ClauseForm::Finite && style.progressive == 1;
    const bool tellsAspect = isTold && !clause.verb.starts_with("be ") && !ending.past;
    // Adverbs and nominal parts are both tried, as 今 or 毎晩 may have been stored as either. The
    // parts are put into English first, since the tests know only English phrases.
    const auto isAny = [&](bool (*isSuch)(const Text&)) {
        return std::ranges::any_of(clause.ways,
                                   [&](const English& way) { return isSuch(way.pieces.text()); }) ||
               std::ranges::any_of(clause.parts, [&](const Nominal& part) {
                   return isSuch(English(part.before).say(part.core).pieces.text());
               });
    };
    const bool isRepeated = // 毎晩勉強している
        isAny(isHabit) || clause.has([](const Nominal& part) { return part.isRepeated; });
    // A span makes it a finished stretch. 二時間勉強していた is past, so tellsAspect is false as well, and
    // the simple past is left standing.
    const bool wasUnderWay = isTold && ending.past && !clause.has(isSpan); // 私が電話したとき、彼は寝ていた
    // The verb may be known by its Japanese base or by its English wording, and either will do. An
    // activity that is not in isUnderWay also needs a past setting or a "now". An object that
    // asks, 何をしている, counts as under way too.
    const bool isBusy =
        isUnderWay(predicate.base) || isUnderWay(clause.verb) ||
        (isActivity(predicate.base) && (wasUnderWay || isAny(isNow))) ||
        (predicate.base == "する" && clause.roles.object && clause.roles.object->asks) ||
        isOneOf(clause.verb, {"wear", "watch", "stay", "look at", "look for", "blink", "bloom", "sing",
                              "shine", "listen to", "leak", "drip", "ring", "bark", "sweat"}) ||
        (clause.verb == "think" && clause.roles.object && clause.roles.object->asks);
    // Being under way is tried before being done. What is repeated falls out of the first branch,
    // so 毎晩勉強している stays "studies every night". In the second, から with まで marks fixed hours and
    // gets no perfect, while 届いている gets one from isCompleted.
    if ((tellsAspect || wasUnderWay) && !ending.negative && !ending.continues && !ending.tries &&
        !isRepeated && isBusy)
        shown.ongoing = true;
    else if (tellsAspect && !(clause.has("まで") && clause.has("から")) &&
             ((ending.negative && isAny(isWhile)) || isCompleted(predicate.base) ||
              (ending.negative && (isUnderWay(predicate.base) || isLeftUndone(predicate.base)))))
        shown.perfect = true;
    const JapaneseWord* last = lastPredicate();
    // isTold holds for finite clauses only, so isBusy has no past setting to lean on here, and a
    // few verbs are named again. 働く, 勉強 and the like are taken out, since 銀行で働いている友人 tells what
    // the friend does in general. The noun described must be a person or an animal.
    const bool isDescribedBusy = // 駅で待っている友達に電話した: who was waiting there
        clause.form == ClauseForm::Relative && ending.progressive && !ending.past && !ending.negative &&
        !ending.passive && !ending.potential && !ending.byOthers && !isRules && style.progressive == 1 &&
        !isRepeated && isDescribedDoer() && peek() && (peek()->person || isAnimal(peek()->base)) &&
        !clause.verb.starts_with("be ") &&
        (isBusy || isOneOf(predicate.base, {"待つ", "泣く", "歌う", "走る", "読む"})) &&
        !isOneOf(predicate.base, {"働く", "住む", "通う", "飲む", "勉強", "使う", "持つ", "着る"}) &&
        clause.verb != "wear";
    if (isDescribedBusy) {
        shown.ongoing = true;
        // The describing clause follows the tense of the main verb behind it. In 待っている友達に電話した the
        // last predicate is past and starts later, so it is "was waiting". Without a last
        // predicate, or if it is this very one, the present stays.
        shown.past = last && last->ending.past && last->place.start > predicate.place.start;
    }
    // A negative ている before a noun tells what has not happened yet, but only with まだ or a phrase
    // such as しばらく. Without these it may just describe the noun.
    const bool isStillToDo = // まだ読んでいない本, しばらく会っていない友人
        clause.form == ClauseForm::Relative && ending.negative && ending.progressive && !ending.past &&
        !ending.potential && !ending.desire && clause.verb != "be" && (clause.isYetToCome || isAny(isWhile));
    shown.perfect = shown.perfect || isStillToDo;
}

// 結婚して、名古屋に住んでいる, 鍵をなくして困っている: the one has happened, the other is so now.
// 雪だるまを作って遊んでいる: both go on.
void Grammar::shareAspect(const JapaneseWord& last, Ending& ending, const JapaneseWord& predicate) const
{
    // These happen at one moment and are over when the next state holds. English phrases stand
    // among them because a base can hold one. 直す and 修理 are activities too, but this set is asked
    // first, so they count as done.
    static const std::unordered_set<std::string_view> events = {
        "結婚",         "けんか",      "喧嘩",         "離婚",         "なくす",      "無くす",
        "失くす",       "忘れる",      "引っ越す",     "引越す",       "卒業",        "辞める",
        "やめる",       "生まれる",    "落とす",       "壊れる",       "けが",        "怪我",
        "転ぶ",         "負ける",      "勝つ",         "入社",         "入学",        "退職",
        "入院",         "退院",        "独立",         "失敗",         "倒れる",      "着く",
        "帰る",         "買う",        "借りる",       "もらう",       "遅れる",      "止まる",
        "故障",         "落ちる",      "lose",         "be injured",   "引く",        "ひく",
        "成功",         "合格",        "break",        "get married",  "亡くなる",    "死ぬ",
        "逃げる",       "いなくなる",  "産まれる",     "catch a cold", "get injured", "have an accident",
        "have a child", "have a baby", "have a fever", "get sick",     "盗む",        "破る",
        "振る",         "受かる",      "拾う",         "直す",         "修理"};
    // A firm as topic, or a word such as 毎日, makes the sentence tell of what is usually done. Its
    // first verb is then no single event and must not become past.
    const auto isFirm = [this](const JapaneseWord& word) {
        // The next word is found by its address, so word has to be a reference into words and
        // never a copy. The last word is caught first, or this would point past the end.
        const JapaneseWord* behind = &word == &words.back() ? nullptr : &word + 1;
        const bool tells =
            behind && behind->part == Part::Particle && isOneOf(behind->base, {"は", "が", "も"});
        return (word.group && tells) ||
               isOneOf(word.base, {"当社", "弊社", "当店", "毎日", "毎朝", "毎晩", "いつも"});
    };
    // Only a bare て form takes its tense from the end of the sentence. One that has a tense or a
    // sense of its own keeps it.
    const bool isPlain = predicate.part == Part::Verb && !ending.progressive && !ending.past &&
                         !ending.negative && !ending.passive && !ending.potential;
    // The sentence has to end in a state, for only a state lets the verb before it be its cause.
    // なる is a change and does not count.
    const bool isHowItIs = // 犬が逃げて、悲しい, 熱を出して、動けない
        last.ending.progressive || last.ending.negative ||
        (!isOwnAction(last) && !isDoneByThings(last) && !last.needsObject && !last.ending.planned &&
         last.base != "なる");
    const auto isToCome = [](const JapaneseWord& word) { // 来年大学を卒業して、銀行で働く
        return isOneOf(word.base,
                       {"明日", "あした", "明後日", "あさって", "来週", "来月", "来年", "再来週", "再来月",
                        "再来年", "将来", "今度", "今夜", "今晩", "もうすぐ", "これから"});
    };
    // Steps of a machine told in the polite present follow one another each time. The first of
    // them is no more past than the last.
    const bool isProcess = // タンクが空になると、運転が止まり、ランプが点滅します
        isDoneByThings(predicate) && last.ending.polite && !last.ending.progressive &&
        !last.ending.negative && last.part == Part::Verb;
    // All reasons to leave the clause alone are gathered before anything is changed, so ending is
    // either untouched or gets just one of the two marks below.
    if (!isPlain || isRules || !isHowItIs || isProcess || last.ending.past || last.ending.passive ||
        std::ranges::any_of(words, isFirm) || std::ranges::any_of(words, isToCome))
        return;
    // 結婚して、名古屋に住んでいる: 住んでいる is a state and 結婚 is listed, so the first becomes past. 雪だるまを作って遊んでいる:
    // 作る is not listed but is an activity, and 遊ぶ is under way, so 作る goes on as well. Forms of
    // しまう and すぎる make any verb an event.
    if (events.contains(predicate.base) || ending.excess || predicate.base.ends_with("すぎる") ||
        predicate.base == "なる" || predicate.surface.find(u"しまっ") != Text::npos ||
        predicate.surface.find(u"しまい") != Text::npos)
        ending.past = true;
    else if (last.ending.progressive && isActivity(predicate.base) && isUnderWay(last.base) &&
             !last.ending.negative)
        ending.progressive = true;
}

} // namespace translation::je
