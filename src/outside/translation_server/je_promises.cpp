/*
 * Tells from word lists whether a polite Japanese sentence says what somebody means to do or
 * instructs its reader. isPromise makes the decision: signs of speech or of service, the latter
 * found by isServed, settle it at once. Otherwise the verb (isHandiwork) and the words of the
 * sentence (isOfHandiwork) must be free of handiwork before people, events or belongings can speak
 * for a promise. The functions read the words handed to them and keep no state, so they can be
 * asked in any order.
 */
#include "outside/translation_server/je_promises.h"

#include <algorithm>
#include <string_view>

namespace translation::je {

namespace {

using Kinds = std::initializer_list<std::string_view>;

// Verbs are left out, so that a kind is asked of what the sentence speaks of and not of what is
// done.
bool isOfAny(const JapaneseWord& word, Kinds kinds)
{
    return word.part != Part::Verb &&
           std::ranges::any_of(kinds, [&](std::string_view kind) { return isOf(word, kind); });
}

// Pieces of words that only instructions are full of; verbs with their object are one word here: 皮をむく
constexpr std::u16string_view workedOn[] = {
    u"ボタン",     u"メニュー",     u"画面",         u"アイコン",   u"カーソル",   u"クリック",
    u"タップ",     u"ファイル",     u"フォルダ",     u"パスワード", u"ユーザー名", u"電源",
    u"電池",       u"バッテリー",   u"プラグ",       u"コンセント", u"ネジ",       u"ねじ",
    u"ボルト",     u"ナット",       u"レバー",       u"ダイヤル",   u"スイッチ",   u"トレイ",
    u"用紙",       u"カートリッジ", u"フィルター",   u"カバー",     u"タンク",     u"エンジン",
    u"ブレーキ",   u"部品",         u"機械",         u"本体",       u"装置",       u"センサー",
    u"鍋",         u"フライパン",   u"オーブン",     u"ボウル",     u"生地",       u"弱火",
    u"中火",       u"強火",         u"火を止め",     u"水気",       u"皮をむ",     u"玉ねぎ",
    u"じゃがいも", u"にんじん",     u"にんにく",     u"砂糖",       u"しょうゆ",   u"醤油",
    u"こしょう",   u"バター",       u"小麦粉",       u"ソースを",   u"みりん",     u"だし汁",
    u"材料",       u"具材",         u"一口大",       u"みじん切り", u"千切り",     u"輪切り",
    u"盛り付け",   u"接着剤",       u"塗料",         u"型紙",       u"背筋",       u"肩幅",
    u"両手",       u"両足",         u"息を",         u"設定",       u"データ",     u"チェック",
    u"ウィンドウ", u"オプション",   u"コマンド",     u"モード",     u"洗剤",       u"洗濯機",
    u"タイマー",   u"ケーブル",     u"やすり",       u"ホース",     u"ポンプ",     u"テキスト",
    u"文字",       u"グラフ",       u"パッケージ",   u"ドライバ",   u"レイヤー",   u"ツール",
    u"ハンドル",   u"取っ手",       u"つまみ",       u"点検口",     u"パネル",     u"ダイアログ",
    u"ボックス",   u"検索",         u"入力",         u"印刷",       u"起動",       u"インストール",
    u"固定",       u"お湯",         u"シートベルト", u"錠"};

// Compared with the whole base, unlike the pieces above, which are sought anywhere in the surface.
// Short words need that: 行 as a piece would be found in 銀行 and 旅行, and 水 in 水曜日.
constexpr std::string_view workedOnWords[] = {
    "タブ", "ランプ", "セル", "リンク", "塩",   "油",     "卵",     "ごま",   "器",   "板",     "釘",
    "のり", "布",     "針",   "糸",     "膝",   "ひざ",   "欄",     "リスト", "一覧", "温度",   "土",
    "種",   "苗",     "枝",   "角",     "端",   "面",     "栓",     "弁",     "管",   "ページ", "行",
    "列",   "シート", "線",   "穴",     "溝",   "刃",     "ふた",   "蓋",     "キー", "コード", "水",
    "お湯", "値",     "色",   "項目",   "名前", "スープ", "ソース", "冷蔵庫", "野菜", "肉",     "魚",
    "豆",   "パスタ", "麺",   "砥石",   "粉",   "数式",   "関数"};

// What one does to such things
constexpr std::string_view handiwork[] = {
    "記録",       "使用",     "指定",   "設定",     "選択",     "追加",   "削除",       "実行",
    "適用",       "参照",     "定義",   "繰り返す", "表示",     "出力",   "修正",       "構成",
    "挿入",       "差し込む", "接続",   "入力",     "保存",     "印刷",   "検索",       "貼り付ける",
    "取り付ける", "取り外す", "外す",   "締める",   "ゆるめる", "緩める", "回す",       "押す",
    "長押し",     "固定",     "塗る",   "巻く",     "折る",     "縫う",   "削る",       "研ぐ",
    "磨く",       "服用",     "煮る",   "煮込む",   "炒める",   "焼く",   "蒸す",       "蒸らす",
    "揚げる",     "ゆでる",   "茹でる", "混ぜる",   "加える",   "こねる", "盛り付ける", "刻む",
    "冷ます",     "冷やす",   "溶かす", "溶く",     "仮定",     "使う",   "変換",       "クリック",
    "タップ",     "ドラッグ", "引く",   "広げる",   "伸ばす",   "はがす", "重ねる",     "浸す",
    "浸ける",     "ふき取る", "冷凍",   "解凍",     "すすぐ"};

// What one does for others or among them, and no manual tells anybody to do
const std::initializer_list<std::string_view> amongPeople = {
    "渡す",     "配る",     "預ける",     "預かる",     "呼ぶ",     "借りる",   "貸す",     "届ける",
    "迎える",   "送る",     "伝える",     "誘う",       "招待",     "紹介",     "案内",     "頼む",
    "譲る",     "払う",     "支払う",     "買う",       "運ぶ",     "持つ",     "守る",     "手伝う",
    "教える",   "見せる",   "探す",       "集める",     "予約",     "注文",     "約束",     "取り消す",
    "延期",     "手配",     "調べる",     "選ぶ",       "振り込む", "着替える", "洗う",     "片付ける",
    "片づける", "数える",   "続ける",     "take out",   "put away", "書き直す", "やり直す", "引き受ける",
    "大掃除",   "取り込む", "持っていく", "キャンセル", "通知",     "返却",     "返送",     "返金",
    "対応"};

} // namespace

bool isOfHandiwork(const std::vector<JapaneseWord>& words)
{
    return std::ranges::any_of(words, [](const JapaneseWord& word) {
        // One hit in one word is enough: a whole word of the list, a piece in the surface, or a
        // kind. The test for pieces passes over particles, the test for kinds passes over verbs.
        return std::ranges::find(workedOnWords, word.base) != std::end(workedOnWords) ||
               std::ranges::any_of(workedOn,
                                   [&](std::u16string_view thing) {
                                       return word.part != Part::Particle &&
                                              word.surface.find(thing) != Text::npos;
                                   }) ||
               isOfAny(word, {"Machine", "Part", "Software", "Seasoning", "Fluid", "Tool", "Appliance",
                              "Body", "Crop"});
    });
}

bool isHandiwork(const JapaneseWord& verb)
{
    return std::ranges::find(handiwork, verb.base) != std::end(handiwork);
}

bool isServed(const std::vector<JapaneseWord>& words)
{
    const auto isOffered = [](const JapaneseWord& word) {
        return isOneOf(word.base,
                       {"こちら", "当方", "その場", "on our side", "free of charge", "ご希望", "希望者"}) ||
               word.ending.joint == "次第" || lemmaOf(word) == "on the spot" ||
               (word.honored && isOneOf(word.base, {"希望", "要望", "注文"}));
    };
    const auto isPrice = [](const JapaneseWord& amount, const JapaneseWord& particle) {
        // The amount and the particle must be neighbours, 五百円で or 五百円から; a word between them
        // breaks the match.
        return amount.surface.ends_with(u"円") && isOneOf(particle.base, {"で", "から"});
    };
    return std::ranges::any_of(words, isOffered) || std::ranges::adjacent_find(words, isPrice) != words.end();
}

bool isPromise(const std::vector<JapaneseWord>& words, const JapaneseWord& last)
{
    if (!last.ending.polite)
        return false;
    const bool isSaidToSomebody =
        std::ranges::any_of(words.rbegin(), words.rend(), [&](const JapaneseWord& word) {
            // `last` has to be an element of `words` itself and not a copy: the particle counts
            // only behind the verb, and that is told by comparing addresses. In 窓から見ます the から
            // stands before the verb and says nothing.
            return &word > &last && isOneOf(word.base, {"ね", "よ", "よね", "から"}); // 窓を閉めますね
        });
    // These signs outweigh handiwork and so come first. 一本五百円で研ぎます has 研ぐ, which the last test
    // would turn down, but 円 with で has already made it a promise.
    if (last.ending.returns || isSaidToSomebody || isServed(words)) // ゴミを出してきます
        return true;
    // To be free of handiwork is not enough, a sign of a promise is needed too. 会議室を予約します has one
    // in 予約, while 電源を切ります, once it gets here, is refused because of 電源.
    return !isHandiwork(last) && !isOfHandiwork(words) &&
           (last.ending.beforehand || isOneOf(last.base, amongPeople) ||
            std::ranges::any_of(words, [](const JapaneseWord& word) {
                // Kinds such as "Machine" or "Tool" are missing here, as isOfHandiwork has already
                // turned them down.
                return word.person || word.name ||
                       isOfAny(word,
                               {"Person",   "Facility",  "Shop",     "Building",   "Event",   "Mail",
                                "Document", "Speech",    "Call",     "Plan",       "Trip",    "Rest",
                                "Money",    "Cost",      "Job",      "Homework",   "Vehicle", "Furniture",
                                "Trash",    "Bedding",   "Clothes",  "Belongings", "Room",    "Picture",
                                "Key",      "Readable",  "Day",      "Season",     "Opening", "Drink",
                                "Meal",     "Accessory", "Footwear", "Legwear",    "Hat",     "Show",
                                "Product",  "Contest",   "Exam",     "Plant",      "Animal",  "Dishes",
                                "Cloth",    "Light"});
            }));
}

} // namespace translation::je
