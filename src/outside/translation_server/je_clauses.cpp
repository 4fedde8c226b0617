// Makes an English clause of a Japanese predicate and what stands before it.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_aspect.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

bool isSubject(const Nominal& part)
{
    return isOneOf(part.particle, {"は", "が"});
}

// Who can do something by himself.
bool isActor(const Nominal& noun)
{
    const Text said = noun.core.pieces.text();
    if (said == u"we" || said == u"you")
        return true;
    return noun.head && ((noun.head->pronoun && !isOneOf(noun.head->base, {"これ", "それ", "あれ"})) ||
                         noun.head->name || noun.head->person || noun.head->group || noun.asks);
}

bool isPerson(const Nominal& noun)
{
    return noun.head && (noun.head->person ||
                         (noun.head->pronoun &&
                          !isOneOf(noun.head->base, {"ここ", "そこ", "あそこ", "これ", "それ", "どこ"})) ||
                         noun.head->name || isOneOf(noun.head->base, {"誰", "だれ", "どなた"}));
}

bool isToPerson(const Nominal& part)
{
    return part.particle == "に" && isPerson(part);
}

struct Wording
{
    std::string_view verb;
    bool isObject;                                 // else the noun is the subject
    std::initializer_list<std::string_view> nouns; // none: any thing
    std::u16string_view english;
};
constexpr bool Object = true, Subject = false;
const Wording wordings[] = {
    {"入れる", Object, {"電源", "スイッチ", "照明"}, u"turn on"},
    {"切る", Object, {"電源", "スイッチ", "照明", "エンジン", "モーター", "ヒーター"}, u"turn off"},
    {"入る", Subject, {"電源", "スイッチ", "照明"}, u"turn on"},
    {"切れる",
     Subject,
     {"電源", "スイッチ", "照明", "暖房", "冷房", "電気", "エアコン", "ライト"},
     u"turn off"},
    {"分かる",
     Object,
     {"予定", "日程", "番号", "注文番号", "電話番号", "名前", "お名前", "住所", "場所", "日時", "理由",
      "原因", "パスワード", "値段", "時間", "結果"},
     u"know"},
    {"する",
     Object,
     {"手袋", "軍手", "眼鏡", "メガネ", "マスク", "帽子", "ネクタイ", "時計", "指輪"},
     u"wear"},
    {"する",
     Subject,
     {"音", "異音", "異臭", "物音", "雑音", "臭い", "匂い", "におい", "味", "声", "感じ", "気"},
     u"occur"},
    {"飲む", Object, {"薬", "錠剤", "お薬"}, u"take"},
    {"持つ",
     Object,
     {"取っ手", "ハンドル", "持ち手", "グリップ", "プラグ", "電源プラグ", "本体", "両端", "端", "両側",
      "コネクター"},
     u"hold"},
    {"中止", Object, {"使用", "運転", "作業", "操作", "服用", "利用", "印刷", "運動"}, u"stop"},
    {"なくなる",
     Subject,
     {"紙",   "用紙", "インク",   "トナー",     "水", "洗剤", "電池", "燃料",     "オイル", "在庫", "ガス",
      "容量", "灯油", "ガソリン", "バッテリー", "液", "薬",   "下糸", "ミシン糸", "糸",     "残量"},
     u"run out"},
    {"取る", Object, {"予約", "アポイント", "アポ"}, u"make"},
    {"行う", Object, {"返金", "支払い", "振込", "予約"}, u"make"},
    {"行う", Subject, {"返金", "支払い", "振込", "予約"}, u"make"},
    {"設ける", Object, {"部署", "窓口", "部門", "委員会", "支店", "チーム", "制度"}, u"set up"},
    {"招く", Object, {"事態", "混乱", "誤解", "結果", "損失", "事故"}, u"cause"},
    {"取得", Object, {"休暇", "休業", "育児休業", "休み", "有給休暇", "休職"}, u"take"},
    {"出す", Object, {"見積もり", "見積書", "見積り", "見積"}, u"prepare"},
    {"出る", Subject, {"刃", "芯"}, u"come out"},
    {"出る", Subject, {"バス", "電車", "列車", "船", "便"}, u"run"},
    {"行う", Object, {"申請", "申し込み", "変更"}, u"make"},
    {"行う", Subject, {"申請", "申し込み", "変更"}, u"make"},
    {"出る", Subject, {"結論", "答え", "合意"}, u"be reached"},
    {"守る", Object, {"納期", "期限", "締め切り", "期日"}, u"meet"},
    {"載る", Subject, {"記事", "写真", "広告", "名前"}, u"appear"},
    {"出る", Subject, {"見積もり", "見積り", "見積", "見積書"}, u"be ready"},
    {"かかる",
     Subject,
     {"費用", "料金", "通信料", "使用料", "利用料", "手数料", "送料", "追加料金", "経費"},
     u"be charged"},
    {"押す", Object, {"印", "訂正印", "受領印", "印鑑", "判", "はんこ", "判子"}, u"put"},
    {"切れる", Subject, {"ヒューズ", "電球"}, u"blow"},
    {"切れる", Subject, {"糸", "ひも", "ベルト", "ロープ"}, u"break"},
    {"切る", Object, {"水気", "水分"}, u"drain"},
    {"切れる", Subject, {"接続", "通信", "回線"}, u"be lost"},
    {"解除", Object, {"ロック", "ブレーキ"}, u"release"},
    {"倒す", Object, {"レバー", "スイッチ", "座席", "シート"}, u"tilt"},
    {"動く",
     Subject,
     {"電子レンジ", "冷蔵庫",   "洗濯機",   "掃除機", "炊飯器",       "テレビ", "センサー",   "キーボード",
      "プリンター", "機械",     "パソコン", "ソフト", "ソフトウェア", "アプリ", "プログラム", "時計",
      "エンジン",   "モーター", "本機",     "装置",   "リモコン",     "マウス", "本体"},
     u"work"},
    {"かける", Object, {"水", "お湯", "液体", "油", "薬品"}, u"splash"},
    {"効く", Subject, {"リモコン", "ブレーキ", "エアコン", "冷房", "暖房", "スイッチ", "ボタン"}, u"work"},
    {"差す", Object, {"油", "オイル"}, u"apply"},
    {"かかる", Subject, {"ブレーキ"}, u"be applied"},
    {"かかる", Subject, {"電気代"}, u"increase"},
    {"かかる", Subject, {"負担"}, u"be put"},
    {"こもる", Subject, {"音", "声"}, u"be muffled"},
    {"離す", Object, {"ボタン"}, u"release"},
    {"取る", Object, {"ほこり", "汚れ"}, u"remove"},
    {"引く", Object, {"油"}, u"spread"},
    {"落とす", Object, {"ほこり", "木くず", "さび", "泥", "汚れ", "汚れなど"}, u"remove"},
    {"する", Object, {"工事", "作業", "点検", "操作"}, u"carry out"},
    {"打つ", Object, {"釘", "くぎ"}, u"drive in"},
    {"束ねる", Object, {"髪", "髪の毛"}, u"tie back"},
    {"こもる", Subject, {"熱", "湿気"}, u"build up"},
    {"固まる", Subject, {"画面", "アプリ", "パソコン", "動作"}, u"freeze"},
    {"切れる", Subject, {"庫内灯", "蛍光灯", "ランプ"}, u"burn out"},
    {"着ける", Object, {"マスク", "手袋", "眼鏡", "めがね", "エプロン", "ヘルメット"}, u"wear"},
    {"入れる", Object, {"タイマー"}, u"set"},
    {"かける", Object, {"ベルト", "ストラップ", "バッグ"}, u"hang"},
    {"解除", Object, {"ロック"}, u"release"},
    {"解除", Subject, {"ロック"}, u"release"},
    {"かかる", Subject, {"ロック", "チャイルドロック", "鍵", "カギ"}, u"be on"},
    {"落ちる", Subject, {"ブレーカー"}, u"trip"},
    {"かける", Object, {"カバー", "毛布", "布", "シート", "布団"}, u"put on"},
    {"かける", Object, {"エンジン"}, u"start"},
    {"いただく",
     Object,
     {"全額", "会費", "送料", "手数料", "料金", "費用", "代金", "実費", "配送料", "キャンセル料", "追加料金"},
     u"charge"},
    {"中止", Object, {"製造", "生産", "販売", "取り扱い"}, u"discontinue"},
    {"中止", Subject, {"製造", "生産", "販売", "取り扱い"}, u"discontinue"},
    {"承諾", Object, {"申込み", "申し込み", "申込", "注文", "依頼", "条件", "変更"}, u"accept"},
    {"申し込む",
     Object,
     {"セミナー", "講座", "イベント", "ツアー", "研修", "コース", "説明会", "会員", "サービス"},
     u"sign up for"},
    {"立つ", Subject, {"見通し", "めど", "目途", "目処", "見込み"}, u"become clear"},
    {"交わす", Subject, {"議論", "意見"}, u"hold"},
    {"確定", Subject, {"注文", "予約", "契約"}, u"be confirmed"},
    {"取れる", Subject, {"承認", "許可", "了承", "了解"}, u"be granted"},
    {"取れる", Subject, {"予約", "アポイント", "アポ"}, u"be made"},
    {"決まる", Subject, {"目標", "金額", "価格", "料金", "予算"}, u"be set"},
    {"当たる", Subject, {"期日", "日", "期限", "初日"}, u"fall"},
    {"受ける", Object, {"返品", "注文", "キャンセル", "依頼", "申し込み", "予約", "交換"}, u"accept"},
    {"受ける", Subject, {"返品", "注文", "キャンセル", "依頼", "申し込み", "予約", "交換"}, u"accept"},
    {"犯す", Object, {"違反", "契約違反", "罪"}, u"commit"},
    {"確定",
     Subject,
     {"納期", "日程", "日時", "日", "金額", "詳細", "場所", "会場", "時間", "内容", "予定"},
     u"be decided"},
    {"記録", Object, {"最高", "過去最高", "最高益", "最低", "過去最低"}, u"reach"},
    {"見送る", Object, {"採用"}, u"decide against"},
    {"募集", Object, {"原稿", "作品", "意見", "写真", "アイデア", "川柳", "標語"}, u"collect"},
    {"終了", Object, {"製造", "生産", "販売", "取り扱い"}, u"discontinue"},
    {"迎える", Object, {"周年"}, u"celebrate"},

    {"曲がる", Subject, {"端子", "ピン", "針", "部品", "軸", "紙", "用紙"}, u"bend"},
    {"抜く", Object, {"圧力", "空気", "ガス"}, u"release"},
    {"弱める", Object, {"火", "火力", "音量"}, u"turn down"},
    {"強める", Object, {"火", "火力", "音量"}, u"turn up"},
    {"抜く", Object, {"鍵", "キー", "カード"}, u"take out"},
    {"切る", Object, {"ハンドル"}, u"turn"},
    {"かける", Object, {"体重", "重さ"}, u"put"},
    {"かける", Object, {"めがね", "眼鏡", "メガネ", "サングラス"}, u"wear"},
    {"かける", Object, {"ラップ"}, u"cover it with"},
    {"求める", Object, {"平均値", "値", "合計", "面積", "最大値", "最小値", "平均"}, u"calculate"},
    {"回す", Object, {"換気扇", "扇風機", "洗濯機"}, u"run"},
    {"離す", Object, {"手", "両手", "足", "指"}, u"remove"},
    {"押す", Object, {"自転車", "台車", "ベビーカー", "カート"}, u"push"},
    {"持つ", Object, {"カメラ", "包丁", "ハンマー", "工具", "スマートフォン"}, u"hold"},
    {"できる",
     Subject,
     {"膜", "氷", "隙間", "すき間", "しわ", "傷", "穴", "跡", "泡", "溝", "影", "汚れ"},
     u"form"},
    {"つく", Subject, {"ランプ", "警告灯", "照明", "電源", "明かり", "火"}, u"come on"},
    {"張る", Object, {"ワイヤー", "ロープ"}, u"tighten"},
    {"付く", Subject, {"番号", "名前", "日付", "マーク", "記号"}, u"be added"},
    {"かかる", Subject, {"砂", "水", "油", "液体", "薬品", "お湯", "雨"}, u"get on it"},
    {"かかる", Subject, {"エンジン"}, u"start"},
    {"入る", Subject, {"レバー", "ギア"}, u"be in"},
    {"抜ける", Subject, {"プラグ", "ケーブル", "コード"}, u"be unplugged"},
    {"入れる",
     Object,
     {"水",     "お湯",     "洗剤",   "塩",     "砂糖",     "牛乳", "灯油", "油",       "オイル", "材料",
      "調味料", "しょうゆ", "柔軟剤", "漂白剤", "コーヒー", "粉",   "燃料", "ガソリン", "酢",     "野菜"},
     u"add"},
    {"立てる", Object, {"ワイパー", "アンテナ"}, u"raise"},
    {"負う", Object, {"けが", "重傷", "傷", "やけど"}, u"suffer"},
    {"抜く", Object, {"コンセント"}, u"unplug it from"},
    {"restore", Object, {"操作", "変更", "編集", "入力", "処理"}, u"undo"},
    {"restore",
     Object,
     {"ふた", "カバー", "部品", "ネジ", "ねじ", "フィルター", "レバー", "トレイ", "棚"},
     u"put back"},
    {"出す", Object, {"顔", "手", "頭", "体", "腕"}, u"stick out"},
    {"上がる", Subject, {"バッテリー"}, u"go dead"},
    {"解除", Object, {"共有"}, u"stop"},
    {"解除", Object, {"アラーム", "警報", "タイマー"}, u"turn off"},
    {"かける", Object, {"洗濯物", "服", "衣類", "タオル", "上着", "コート"}, u"hang"},
    {"掛ける", Object, {"洗濯物", "服", "衣類", "タオル", "上着", "コート"}, u"hang"},
    {"掛ける", Object, {"カバー", "毛布", "布", "シート", "布団"}, u"put on"},
    {"掛かる", Subject, {"ロック", "チャイルドロック", "鍵", "カギ"}, u"be on"},
    {"張る", Object, {"テント"}, u"pitch"},
    {"締める", Object, {"シートベルト", "あごひも"}, u"fasten"},
    {"落ちる", Subject, {"汚れ", "色", "塗料", "塗装", "染み", "シミ"}, u"come off"},
    {"開く", Subject, {"穴"}, u"be"},
    {"空く", Subject, {"穴"}, u"be"},
    {"入る", Subject, {"ひび", "ヒビ", "亀裂"}, u"be"},
    {"付く",
     Subject,
     {"指紋", "汚れ", "ほこり", "水滴", "油", "染み", "シミ", "ゴミ", "ごみ", "さび", "泥"},
     u"be"},
    {"つく",
     Subject,
     {"指紋", "汚れ", "ほこり", "水滴", "油", "染み", "シミ", "ゴミ", "ごみ", "さび", "泥"},
     u"be"},
    {"付着",
     Subject,
     {"指紋", "汚れ", "ほこり", "水滴", "油", "染み", "シミ", "ゴミ", "ごみ", "さび", "泥"},
     u"be"},
    {"たまる", Subject, {"ほこり", "ゴミ", "ごみ", "水", "油", "木くず"}, u"build up"},
    {"詰まる", Subject, {"紙", "用紙", "原稿"}, u"be jammed"},
    {"伸びる", Subject, {"ベルト", "ゴム", "チェーン", "ケーブル", "布", "ひも", "ワイヤー"}, u"stretch"},
    {"伺う", Object, {"話", "お話", "意見", "ご意見", "事情", "感想", "説明"}, u"hear"},
    {"出る",
     Subject,
     {"煙", "水", "お湯", "湯", "火", "音", "液", "空気", "紙", "ガス", "用紙", "油", "血", "火花"},
     u"come out"},
    {"出る", Subject, {"メッセージ", "画面", "ウィンドウ", "表示", "エラー", "メニュー"}, u"appear"},
    {"出る", Subject, {}, u"occur"},
    {"起きる", Subject, {}, u"occur"},
    {"寄せる", Subject, {"苦情", "意見", "質問", "要望", "問い合わせ", "声", "相談"}, u"receive"},
    {"消える", Subject, {"画面"}, u"turn off"},
    {"消える", Subject, {"火", "明かり", "ランプ", "電気", "照明", "炎"}, u"go out"},
    {"消える", Subject, {}, u"disappear"},
    {"完了", Subject, {}, u"be completed"},
    {"行う", Object, {"支払い", "支払", "お支払い", "提案", "変更", "修正"}, u"make"},
    {"認める",
     Subject,
     {"点", "異常", "問題", "差", "違い", "影響", "違反", "変化", "不備", "傾向", "改善"},
     u"find"},
    {"掲げる", Object, {"目標", "方針", "目的"}, u"set"},
    {"滞る", Subject, {"供給", "支払い", "作業", "物流", "配送", "業務"}, u"be delayed"},
    {"出す", Object, {"店舗", "店", "支店"}, u"open"},
    {"開く", Subject, {"理事会", "会議", "総会", "取締役会", "大会", "説明会", "株主総会"}, u"hold"},
    {"更新", Object, {"過去最高", "記録", "最高値", "最高記録"}, u"set"},
    {"表す", Object, {"意", "感謝", "敬意", "気持ち", "謝意"}, u"express"},
    {"判明", Subject, {}, u"be found"},
    {"ひく", Object, {"豆", "コーヒー豆"}, u"grind"},
    {"さばく", Object, {"用紙", "紙"}, u"fan"},
    {"入れ替える", Object, {"左右", "上下", "前後"}, u"swap"},
    {"控える", Object, {"番号", "型番", "製造番号", "内容", "名前", "コード"}, u"write down"},
    {"そろえる", Object, {"高さ", "端", "位置", "向き", "長さ", "角"}, u"align"},
    {"弾く", Object, {"弦", "ギター", "ピアノ"}, u"play"},
    {"拡大", Object, {"地図", "画像", "写真", "文字", "画面", "表示"}, u"enlarge"},
    {"入れ替える", Object, {"順番", "順序"}, u"change"},
    {"起こす", Object, {"脚", "背もたれ", "体", "レバー", "シート", "座席", "スタンド"}, u"raise"},
    {"持つ", Object, {"タブレット", "ボトル", "容器", "はさみ", "鍋", "本機", "ホース", "ナイフ"}, u"hold"},
    {"割れる", Subject, {"音"}, u"be distorted"},
    {"鳴らす", Object, {"音"}, u"play"},
    {"交換", Object, {"パッキン"}, u"replace"},
    {"保存", Object, {"料理", "食品", "肉", "野菜", "食べ物", "米", "魚"}, u"store"},
    {"解凍", Subject, {"ファイル"}, u"decompress"},
    {"解凍", Object, {"ファイル"}, u"decompress"},
    {"開く", Subject, {"鍵"}, u"unlock"},
    {"当てる", Object, {"指"}, u"place"},
    {"切れる", Subject, {"電池", "バッテリー"}, u"run out"},
    {"足りる", Subject, {"長さ", "容量", "メモリー", "明るさ", "量", "時間", "残高"}, u"be sufficient"},
    {"足りない", Subject, {"長さ", "容量", "メモリー", "明るさ", "量", "時間", "残高"}, u"be insufficient"},
    {"傷む", Subject, {"食品", "食べ物", "野菜", "果物", "料理", "肉"}, u"spoil"},
    {"出す", Object, {"結論"}, u"reach"},
    {"迎える", Object, {"ピーク", "最盛期"}, u"reach"},
    {"損傷", Subject, {}, u"be damaged"},
    {"破損", Subject, {}, u"be damaged"},
    {"遅延", Subject, {}, u"be delayed"},
    {"上がる", Subject, {"意見", "声", "要望", "反対意見"}, u"be raised"},
    {"出す", Subject, {"意見", "提案", "要望", "質問"}, u"express"},
    {"出す", Subject, {"案"}, u"propose"},
    {"出す", Object, {"意見", "提案", "要望"}, u"give"}};

// 乾電池 is a 電池, too.
bool isAmong(std::string_view noun, std::initializer_list<std::string_view> nouns)
{
    constexpr std::size_t TwoCharacters = 6; // bytes
    return std::ranges::any_of(nouns, [&](std::string_view known) {
        return noun == known || (known.size() >= TwoCharacters && noun.ends_with(known));
    });
}

// "on the lens", and no "in" or "to"
bool isOnSurface(const Nominal& thing)
{
    return thing.head && isOneOf(thing.head->base, {"指紋", "汚れ", "ほこり", "水滴", "油", "染み", "シミ",
                                                    "ゴミ", "ごみ", "さび", "泥", "傷"});
}

// How the object is in the end: "turn the box upside down"
constexpr std::string_view resultWords[] = {
    "close",  "halfway",  "together", "apart",  "upside down", "inside out", "downward",
    "upward", "in three", "in half",  "inward", "outward",     "on hold",    "in the shade"};

// "turn it on", but "step on it"
bool isSeparable(std::string_view verb)
{
    if (std::ranges::any_of(resultWords, [&](std::string_view ending) { return verb.ends_with(ending); }))
        return true;
    const std::size_t blank = verb.rfind(' ');
    if (blank == verb.npos || verb.find(' ') != blank)
        return false;
    return isOneOf(verb.substr(blank + 1), {"on", "off", "out", "up", "down", "in", "away", "back", "over",
                                            "close", "halfway", "together", "apart"}) &&
           !isOneOf(verb.substr(0, blank),
                    {"get", "be", "come", "go", "work", "rely", "step", "sit", "stand", "lean", "look", "run",
                     "fall", "break", "boil", "light", "build", "insist", "focus"});
}

bool isAsked(const Nominal& part)
{
    return part.asks;
}

bool isOfFuture(const Nominal& part)
{
    return part.head && saysFuture(part.head->base);
}

// 4月18日に, in a letter
bool isDate(const Nominal& part)
{
    return part.time && part.head &&
           isOneOf(part.head->base, {"日", "月", "夜", "末", "上旬", "中旬", "下旬"}) &&
           isOneOf(part.particle, {"に", "から", "をもって", "より"}) &&
           !part.core.pieces.text().starts_with(u"every") &&
           (part.core.pieces.list.size() > 1 || !part.behind.empty());
}

bool isStart(const Nominal& part)
{
    return part.particle == "から" && part.time;
}

// 10年住んでいる
bool isSpan(const Nominal& part)
{
    return part.particle.empty() && part.head && part.head->counter &&

           isOneOf(part.head->base, {"年", "年間", "時間", "か月", "ヶ月", "カ月", "か月間", "ヶ月間",
                                     "カ月間", "週間", "日間", "分間", "秒間", "秒", "分", "泊", "晩"}) &&
           part.plural && !part.isRepeated;
}

} // namespace

std::optional<Nominal> Clause::take(std::string_view particle)
{
    const auto place = std::ranges::find(parts, particle, &Nominal::particle);
    if (place == parts.end())
        return {};
    const std::string when = place->head ? lemmaOf(*place->head) : std::string();
    const bool isTime = place->time || hasPreposition(when); // 使用後は, 走行中は
    const bool isWhen = isTime && particle == "は" && (parts.size() > 1 || predicate.part != Part::Noun) &&
                        predicate.base != "です"; // 昨日は忙しかった, but 営業時間は9時から5時までです
    if (isWhen)
        return {};
    std::optional<Nominal> found = std::move(*place);
    parts.erase(place);
    return found;
}

std::optional<Nominal> Clause::take(bool (*isWanted)(const Nominal&))
{
    const auto place = std::ranges::find_if(parts, isWanted);
    if (place == parts.end())
        return {};
    std::optional<Nominal> found = std::move(*place);
    parts.erase(place);
    return found;
}

bool Clause::has(bool (*isWanted)(const Nominal&)) const
{
    return std::ranges::any_of(parts, isWanted);
}

bool Clause::has(std::string_view particle) const
{
    return std::ranges::find(parts, particle, &Nominal::particle) != parts.end();
}

bool Clause::hasPersonFor(std::string_view particle) const
{
    return std::ranges::any_of(
        parts, [&](const Nominal& part) { return part.particle == particle && isPerson(part); });
}

void Clause::sayWith(Text english, std::string lemma)
{
    wording = reworded(predicate, std::move(english));
    verb = std::move(lemma);
}

English Grammar::clause(const JapaneseWord& predicate, ClauseForm form)
{
    const Text outerOwner = owner;
    Clause clause = gather(predicate, form);
    giveRoles(clause);
    chooseVerb(clause);
    findDoer(clause);
    chooseVoice(clause);
    sayAchieved(clause);
    chooseTime(clause);
    denyThing(clause);
    dropLooseEnd(clause);
    English said = sayAll(clause);
    owner = outerOwner;
    return said;
}

// "wash and" before "dry"
English Grammar::sharedVerbs(Clause& with)
{
    English said;
    bool isHelped = false;
    for (Shared& verb : std::exchange(shared, {})) {
        std::vector<Nominal> parts = std::exchange(arguments, std::move(verb.parts));
        std::vector<English> ways = std::exchange(adverbs, std::move(verb.ways));
        JapaneseWord predicate = *verb.predicate;
        predicate.ending.joint.clear();
        predicate.ending.past = with.shown.past;
        Ending& main = with.shown;
        if (main.potential || main.must || main.may || main.should || main.need || main.desire) {
            Ending& ending = predicate.ending; // "can drag and change"
            ending.potential = std::exchange(main.potential, false);
            ending.must = std::exchange(main.must, false);
            ending.may = std::exchange(main.may, false);
            ending.should = std::exchange(main.should, false);
            ending.need = std::exchange(main.need, false);
            ending.desire = std::exchange(main.desire, false);
            ending.negative = std::exchange(main.negative, false);
            main.past = false;
            isHelped = true;
        }
        const bool isToAvoid = with.form == ClauseForm::Finite && with.shown.negative && at > 1 &&
                               (earlier(1).base == "よう" || earlier(2).base == "よう");
        if (isToAvoid) { // 座って遊ばないよう: neither
            predicate.ending.negative = std::exchange(with.shown.negative, false);
            isHelped = true;
        }
        if (with.form == ClauseForm::Imperative) // 混ぜて使わないでください: neither
            predicate.ending.negative = std::exchange(with.shown.negative, false);
        Clause clause = gather(predicate, with.form);
        sharesVerb = true;
        giveRoles(clause);
        sharesVerb = false;
        std::optional<Nominal>& object = with.roles.object;
        const bool isSame = !clause.roles.object && object && !object->bare && predicate.needsObject &&
                            (clause.has("に") || (object->particle == "は" && !clause.parts.empty())) &&
                            said.empty() && !with.shown.passive;
        const bool isCommon = !clause.roles.object && object && object->particle == "は" &&
                              predicate.needsObject && clause.parts.empty() &&
                              !clause.verb.ends_with(" three") &&
                              !clause.verb.ends_with(" half"); // ふたは、外して洗えます
        if (isSame) { // 動画は、転送して編集できます: "forward the video and edit it"
            clause.roles.object = object;
            object->core = English(personOf(*object) == Person::Plural ? u"them" : u"it", predicate.number);
            object->before = object->behind = {};
            object->bare = true;
        }
        chooseVerb(clause);
        clause.shown.passive = clause.shown.passive || with.shown.passive;
        clause.person = with.person;
        said.say(sayVerbs(clause, {}));
        if (!isCommon)
            sayObject(clause, said);
        sayCircumstances(clause, said);
        if (clause.roles.object)
            lastThing = personOf(*clause.roles.object) == Person::Plural ? u"them" : u"it";
        said.say(Text(verb.joint), predicate.number);
        arguments = std::move(parts);
        adverbs = std::move(ways);
    }
    if (isHelped && with.form == ClauseForm::Finite)
        with.person = Person::Plural; // the verb alone
    if (isHelped && with.form == ClauseForm::Finite && (with.shown.passive || with.verb.starts_with("be ")))
        with.form = ClauseForm::Imperative; // "be offered"
    return said;
}

// Takes what was read for this predicate.
Clause Grammar::gather(const JapaneseWord& predicate, ClauseForm form)
{
    Clause clause{.predicate = predicate, .form = form};
    clause.parts = std::exchange(arguments, {});
    clause.ways = std::exchange(adverbs, {});
    clause.isYetToCome = std::exchange(saysYet, false);
    clause.shown = predicate.ending;
    clause.verb = predicate.part == Part::Verb ? lemmaOf(predicate) : "be";
    clause.asksComplement = predicate.asks && (predicate.ending.question || isInside); // トイレはどこですか
    clause.complement = complementOf(predicate, clause.parts);
    if (clause.asksComplement)
        questionWord = std::exchange(clause.complement, {});
    const bool hasSubject = clause.has(isSubject);
    for (Nominal& part : clause.parts) {
        if (part.particle == "しか")
            part.particle = hasSubject && clause.verb != "be" ? "を" : "が";
        if (predicate.ending.request && part.particle == "は" && part.head &&
            isOneOf(part.head->base, {"時", "とき"})) {
            part.particle = "に"; // "火事の時は…使わないでください"
            part.time = true;
        }
    }
    // "nobody came", "only he came": the noun denies it.
    clause.saysNobody =
        predicate.ending.negative &&
        (std::exchange(isOnly, false) || denyWithNoun(clause.parts, clause.verb, predicate.ending.passive));
    if (!clause.saysNobody)
        joinBoth(clause);
    return clause;
}

// 英語もフランス語も is one noun phrase.
void Grammar::joinBoth(Clause& clause) const
{
    std::vector<Nominal>& parts = clause.parts;
    const auto first = std::ranges::find(parts, "も", &Nominal::particle);
    if (first == parts.end() || first + 1 == parts.end() || (first + 1)->particle != "も")
        return;
    const bool denies = clause.predicate.ending.negative;
    Nominal& both = *(first + 1);
    both.core = English(denies ? u"either" : u"both")
                    .say(whole(*first))
                    .say(denies ? u"or" : u"and", first->particleWord)
                    .say(whole(both));
    both.before = both.behind = {};
    both.bare = both.plural = true;
    parts.erase(first);
}

// Subject, object and topic, which は and が do not tell apart.
void Grammar::giveRoles(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    object = clause.take("を");
    const bool isAnswer = object && object->core.pieces.text().starts_with(u"whether") && clause.has("を") &&
                          isOneOf(predicate.base, {"くださる", "下さる"});
    if (isAnswer) { // 出席できるかどうか、返事をください
        (void)clause.take("を");
        clause.sayWith(u"tell", "tell");
    }
    if (predicate.part != Part::Verb && object && !clause.has("が") && !clause.has("は")) {
        subject = std::exchange(object, std::nullopt); // 送料を一律500円とする
        subject->particle = "が";
        return;
    }
    subject = clause.take("が");
    topic = clause.take("は");
    if (!topic) {
        topic = clause.take("も");
        clause.shown.also =
            clause.shown.also ||
            (topic && topic->head && topic->head->part == Part::Noun && !predicate.ending.negative &&
             !topic->head->asks && !topic->head->pronoun && !topic->time && topic->head->base != "どちら");
    }
    if (topic && topic->time && topic->particle == "も" && predicate.part == Part::Verb) { // 来年も続ける
        topic->particle = "は";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
    const bool isForSpan =
        topic && topic->head && topic->head->counter && (subject || object) &&
        isOneOf(topic->head->base, {"年間", "日間", "時間", "か月", "か月間", "週間", "分間"});
    if (isForSpan) { // ご入会から一年間は
        topic->particle.clear();
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
    if (isOneOf(clause.verb, {"notify", "inform"}))
        for (Nominal& part : clause.parts)
            if (isOneOf(part.particle, {"に対して", "に対し"})) // 乙に対して、書面で通知する
                part.particle = "に";
    giveTopic(clause);
    if (predicate.base == "該当" && !subject && !topic && isOneOf(platform::toUtf8(speaker), {"we", "I"}))
        subject = clause.take("に"); // 当社は、次の各号に該当する場合
    readPolitePassive(clause);
    if (subject && !topic && !object && ending.desire && predicate.needsObject && !isActor(*subject))
        object = std::exchange(subject, std::nullopt); // "水が飲みたい"
    if (!object && predicate.needsObject)
        object = clause.take([](const Nominal& part) { // "何か食べたい"
            return part.particle.empty() && part.head && part.head->base == "何か";
        });
    if (topic && !subject && !object && isActor(*topic) && predicate.needsObject && topic->particle == "は")
        object = clause.take("も"); // 当店では小切手も受け付ける
    if (ending.fromOthers)          // "友達に貸してもらう": it is the friend who lends
        if (const auto giver = std::ranges::find(clause.parts, "に", &Nominal::particle);
            giver != clause.parts.end() && isActor(*giver)) {
            subject = std::move(*giver);
            clause.parts.erase(giver);
            topic.reset();
        }
    if (!subject && !topic && !object && predicate.needsObject && !ending.polite && !ending.past &&
        ending.joint.empty() && clause.form == ClauseForm::Finite && clause.has("について") &&
        clause.verb != "be governed by") {
        subject = clause.take("について"); // 定めのない事項については、…決定する
        clause.shown.passive = true;
    }
    if (!object && isOneOf(clause.verb, {"explain", "describe", "discuss", "consider", "guarantee"}))
        object = clause.take("について");
    const auto isMatter = [](const Nominal& part) { return part.isTopic && part.particle == "について"; };
    const bool isTold =
        isOneOf(clause.verb, {"consult",   "notify",     "inform", "tell",    "ask",       "answer", "report",
                              "negotiate", "agree",      "think",  "contact", "hear",      "know",   "write",
                              "speak",     "understand", "reply",  "explain", "bear",      "claim",  "have",
                              "be liable", "request",    "give",   "provide", "guarantee", "submit"});
    if (!object && subject && predicate.needsObject && !isTold && !ending.passive)
        object = clause.take(isMatter); // 予算については、財務部が検討する
    if (!subject && !topic && !object && clause.form == ClauseForm::Finite && speaker.empty() &&
        (clause.verb == "be governed by" || clause.verb == "be" || isDoneByThings(predicate)))
        subject = clause.take(isMatter); // 定めのない事項については、法令の定めるところによる
    if (predicate.base == "歓迎" && topic && !subject && !object &&
        !isOneOf(platform::toUtf8(topic->core.pieces.text()), {"we"}))
        object = std::exchange(topic, std::nullopt); // お子様連れのお客様も歓迎します
    const bool isMine =
        predicate.base == "ある" && subject && subject->particle == "が" && !topic && !object &&
        ending.polite && !ending.question && !ending.past && std::ranges::all_of(clause.parts, isToPerson) &&
        subject->head &&
        isOneOf(subject->head->base, {"質問", "お願い", "相談", "報告", "提案", "要望", "依頼"});
    if (isMine) { // いくつか質問がございます
        clause.sayWith(u"have", "have");
        object = std::exchange(subject, std::nullopt);
        for (Nominal& person : clause.parts)
            person.particle = "のために"; // お客様にお願いがございます
        clause.shown.honors =
            !ending.joint.empty() || (peek() && peek()->part == Part::Noun); // ご質問があれば
    }
    giveObjectOfFeeling(clause);
    giveHolder(clause);
    nameNobody(clause);
}

// What は marks: whose quality it is, what something is done to, or who does it.
void Grammar::giveTopic(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    if (topic && subject && !object && predicate.part == Part::Adjective && !topic->time && topic->head &&
        !topic->head->pronoun && !topic->head->name &&
        !isOneOf(predicate.base,
                 {"好き", "嫌い", "欲しい", "ほしい", "上手", "下手", "得意", "苦手", "必要"})) {
        subject->behind.say(u"of").say(whole(*topic)); // 象は鼻が長い: its trunk is long
        topic.reset();
    }
    if (topic && !subject && object && !topic->time && !isActor(*topic) &&
        clause.form == ClauseForm::Finite && isOneOf(predicate.base, {"予約", "いただく"}) &&
        !ending.request) { // 昼食は、和食の店を予約しました
        topic->particle = "のために";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
        if (ending.passive) // 店を予約してあります
            subject = std::exchange(object, std::nullopt);
    }
    const bool isStopped = isOneOf(predicate.base, {"中止", "廃止", "支給"}); // 部品は製造を中止しました
    if (topic && !subject && object && !topic->time && !isActor(*topic) &&
        (isStopped || isOneOf(predicate.base, {"支払う", "払う", "納める"}) ||
         (ending.offers && ending.negative))) { // 賃料は、翌月分を支払う
        object->behind.say(u"of").say(whole(*topic));
        topic.reset();
        if (clause.form == ClauseForm::Finite && (isStopped || !ending.polite)) { // a rule names nobody
            subject = std::exchange(object, std::nullopt);
            clause.shown.passive = true;
        }
    }
    const bool isHandled =
        isRules && topic && !subject && object && !topic->time && topic->head && !isActing(*topic->head) &&
        !isActor(*topic) && predicate.needsObject && clause.form == ClauseForm::Finite && !ending.passive &&
        ending.joint.empty() && !ending.must && !ending.need && predicate.base != "する" &&
        clause.verb != "be" &&
        !isOneOf(clause.verb, {"have", "contain", "include", "show", "affect", "exceed", "mean"});
    if (isHandled) { // 敷金は、残額を返還する
        subject = std::exchange(object, std::nullopt);
        clause.shown.passive = true;
        return;
    }
    const bool isNamedAgain = topic && !subject && object && object->head && !topic->time &&
                              !isActor(*topic) && isOneOf(object->head->base, {"もの", "物"}) &&
                              !(object->before.empty() && object->behind.empty());
    if (isNamedAgain) { // 充電器は、付属のものを使う: "use the supplied charger"
        object->core = topic->core;
        object->head = topic->head;
        object->plural = topic->plural;
        object->bare = false;
        object->behind.say(topic->behind);
        topic.reset();
    }
    const bool isElected =
        isRules && topic && !subject && !object && topic->head && topic->head->person &&
        isOneOf(predicate.base, {"定める", "選任", "選出", "任命", "解任", "選定", "選ぶ", "決める"}) &&
        clause.form == ClauseForm::Finite && !ending.passive;
    if (isElected) { // 議長は、理事の互選により定める
        subject = std::exchange(topic, std::nullopt);
        clause.shown.passive = true;
        return;
    }
    const bool isOrder = ending.request || ending.imperative || clause.form == ClauseForm::Imperative;
    if (topic && topic->time && isOrder) { // 在宅勤務の日も、連絡してください
        topic->particle = "は";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
    }
    const bool isAddressed = topic && isActor(*topic); // ご希望の方は、お申し込みください
    if (topic && !subject && !object && isOrder && !isAddressed && !topic->time) // "この薬は…飲んでください"
        object = std::exchange(topic, std::nullopt);
    const bool changes = topic && !isActor(*topic) && // 利益率は7%に改善しました
                         isOneOf(predicate.base, {"改善", "拡大", "縮小", "回復", "再開", "悪化"});
    const bool isActive = predicate.needsObject && !changes && clause.verb != "be" &&
                          clause.verb != "affect" && !ending.shall && !ending.passive && !ending.potential &&
                          !ending.need && !ending.must && !ending.should && !ending.may;
    if (topic && !subject && !object && isActive && !isActor(*topic) && clause.form != ClauseForm::Relative) {
        const bool isReport = ending.past && !ending.polite && // 調査は、全国で実施した
                              (isSinoAction(predicate) || !isOwnAction(predicate));
        const bool isRule = clause.form == ClauseForm::Finite && !ending.polite &&
                            (!ending.past || isReport) &&
                            (ending.joint.empty() || // 本契約は日本語で作成し、…とする
                             (ending.joint == "て" && lastPredicate() && !lastPredicate()->ending.polite &&
                              (!lastPredicate()->ending.past || isReport) && !requestFollows()));
        const bool isStatement = clause.form == ClauseForm::Finite && ending.polite && !ending.past &&
                                 !ending.offers && !ending.byOthers && !ending.question && !ending.desire &&
                                 ending.joint.empty() && !ending.honors && !ending.together &&
                                 !ending.volitional && !isInstruction() && !isOwnAction(predicate) &&
                                 !requestFollows();
        if (isStatement && predicate.base == "開ける")
            clause.shown.potential = true; // 古いファイルも開けます, of 開く
        if (isRule || isStatement) // 本規則は四月から施行する, このブラシは掃除に使います
            clause.shown.passive = true;
        else // "報告書は提出しました": nobody is named who did
            object = std::exchange(topic, std::nullopt);
    }
}

// 注文をキャンセルされる場合: politeness, no loss
void Grammar::readPolitePassive(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const auto& [subject, object, topic] = clause.roles;
    const bool isThought = object && object->bare && object->core.pieces.text().starts_with(u"that ");
    if (isThought && ending.passive && !subject && !topic && clause.form == ClauseForm::Finite) {
        clause.parts.insert(clause.parts.begin(), *object); // 無効と判断された: "it was judged that"
        clause.parts.front().isFact = true;
        clause.parts.front().particle.clear();
        clause.roles.object.reset();
        return;
    }
    const bool isQuestion = object && object->bare && object->core.pieces.text().starts_with(u"wh");
    const bool isOnesOwn =
        ending.passive && !object && (!subject || isPerson(*subject)) && !topic &&
        isOneOf(predicate.base,
                {"到着", "宿泊", "来場",     "来館",          "見学", "退会", "入居", "退去", "昇進",
                 "就任", "退職", "入社",     "転勤",          "異動", "帰国", "出席", "欠席", "参加",
                 "来社", "来店", "get lost", "suffer damage", "結婚", "卒業", "退院", "入院"});
    if (isOnesOwn ||
        (ending.passive && speaker == u"you" && !object && !subject && !clause.hasPersonFor("に"))) {
        clause.shown.passive = false; // 欠席される方は
        clause.shown.honors = true;
    } else if (isQuestion && ending.passive &&
               isOneOf(predicate.base, {"聞く", "尋ねる", "たずねる"})) { // 保存するかどうか聞かれる
        clause.sayWith(u"be asked", "be asked");
        clause.shown.passive = false;
        clause.shown.honors = true;
    } else if (ending.passive && subject && !object && predicate.needsObject && !clause.hasPersonFor("に") &&
               clause.form == ClauseForm::Relative && subject->core.pieces.text() == u"you") {
        clause.shown.passive = false; // 貴社が提案された日程
        clause.shown.honors = true;
    } else if (clause.form == ClauseForm::Relative && ending.passive && !ending.past && isDescribedDoer() &&
               clause.has("に") && !clause.hasPersonFor("に") && !subject &&
               !object) { // 規約に同意されない方
        clause.shown.passive = false;
        clause.shown.honors = true;
    } else if (object && !subject && ending.passive && !ending.past && !clause.hasPersonFor("に") &&
               predicate.needsObject && !isOneOf(predicate.base, {"求める", "定める"})) {
        clause.shown.passive = false;
        clause.shown.honors = true;
    }
}

// "私は猫が好き", "日本語が話せる": what が marks is the object.
void Grammar::giveObjectOfFeeling(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    if (predicate.ending.easily) // 変化が分かりやすい
        return;
    const bool takesObject = predicate.ending.potential || predicate.ending.desire ||
                             isOneOf(clause.verb, {"understand", "need", "be able to do", "can"}) ||
                             isOneOf(predicate.base, {"like", "好き", "嫌い", "欲しい", "ほしい", "上手",
                                                      "下手", "得意", "苦手", "できる", "分かる", "わかる"});
    if (topic && !subject && !object && predicate.base == "好き" && topic->head && !topic->head->pronoun &&
        !topic->head->name) // "映画は好きです": it is I who like them
        object = std::exchange(topic, std::nullopt);
    if (subject && topic && !object && predicate.ending.honors && predicate.ending.potential &&
        !isActor(*topic) && !topic->time) { // お支払いは、現金がご利用いただけます
        topic->particle = "のために";
        clause.parts.push_back(*std::exchange(topic, std::nullopt));
        object = std::exchange(subject, std::nullopt);
    }
    if (subject && topic && predicate.ending.potential && !object && isPerson(*subject) &&
        !isPerson(*topic) && !topic->time &&
        (predicate.needsObject ||
         isOneOf(predicate.base, {"開始", "終了"}))) { // 録画は、主催者だけが開始できます
        object = std::exchange(topic, std::nullopt);
    } else if (subject && topic && takesObject && !object) {
        object = std::move(subject);
        subject = std::exchange(topic, std::nullopt);
    }
    if (subject && !topic && !object && takesObject &&
        (subject->asks || isOneOf(predicate.base, {"like", "好き", "分かる", "わかる", "欲しい", "ほしい"})))
        object = std::exchange(subject, std::nullopt); // "どちらが好きですか"
}

// "私は…に興味がある": I have an interest in …
void Grammar::giveHolder(Clause& clause) const
{
    auto& [subject, object, topic] = clause.roles;
    if (!subject || object || !isOneOf(clause.predicate.base, {"ある", "いる"}))
        return;
    if (!topic && subject->particle == "が")
        if (const auto holder = std::ranges::find(clause.parts, "に", &Nominal::particle);
            holder != clause.parts.end() && holder->head && (holder->head->pronoun || holder->head->person)) {
            topic = std::move(*holder); // "私には兄がいる"
            clause.parts.erase(holder);
        }
    const bool isHolder = topic && (topic->head->person || isPersonalPronoun(topic->core.pieces.text()));
    if (topic && !isHolder && !topic->time &&
        clause.form == ClauseForm::Finite) { // その商品は在庫がありません
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    if (!topic || !isHolder)
        return;
    clause.sayWith(u"have", "have");
    object = std::move(subject);
    subject = std::exchange(topic, std::nullopt);
}

// AをBとする and Aは問題としない: what A is taken for
void Grammar::stateIdentity(Clause& clause) const
{
    auto& [subject, object, topic] = clause.roles;
    std::optional<Nominal>& thing = object ? object : topic;
    if (!thing && !subject && isRules) { // 末日をもって退職とする
        clause.complement = whole(*clause.take("と"));
        clause.sayWith(u"be", "be");
        return;
    }
    const auto isLimit = [](const Nominal& part) {
        return part.particle == "と" && part.head && isOneOf(part.head->base, {"上限", "限度"});
    };
    if (object && topic && !isActor(*topic) && clause.has(isLimit)) { // 賠償額は、委託料を上限とする
        (void)clause.take(isLimit);
        subject = std::exchange(topic, std::nullopt);
        clause.sayWith(u"be limited to", "be limited to");
        clause.shown.passive = false;
        return;
    }
    if (!thing || (!object && isActor(*thing)))
        return;
    const std::optional<Nominal> taken = clause.take("と");
    if (object && topic && isActor(*topic)) { // 甲は乙を代理人とする
        clause.sayWith(u"make", "make");
        clause.parts.push_back(*taken);
        clause.parts.back().particle.clear();
        return;
    }
    clause.complement = whole(*taken);
    clause.verb = "be";
    clause.shown.passive = false;
    subject = std::exchange(thing, std::nullopt);
}

// 回線が大変混み合っています: "be very busy"
void Grammar::sayState(Clause& clause, Text state) const
{
    const auto very =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"very"; });
    if (very != clause.ways.end()) {
        state.insert(std::u16string_view(u"be ").size(), u"very ");
        clause.ways.erase(very);
    }
    std::string lemma = platform::toUtf8(state);
    if (const std::size_t degree = lemma.find("very "); degree != lemma.npos)
        lemma.erase(degree, std::string_view("very ").size());
    clause.sayWith(std::move(state), std::move(lemma));
}

// お返事をお待ちしております, ご支援に感謝いたします: what is spoken of is the reader's.
void Grammar::giveToReader(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    std::optional<Nominal>& object = clause.roles.object;
    const bool isGratitude = isOneOf(predicate.base, {"感謝", "お礼", "御礼", "お礼申し上げる"});
    const bool isReceipt =
        isOneOf(predicate.base, {"いただく", "頂く", "頂戴", "賜る", "拝見", "拝読", "拝受", "祈る"}) ||
        (predicate.base == "お願い" && object && object->head && object->head->action) ||
        (predicate.ending.request && object && object->head && object->head->honored);
    const bool isAwaited = predicate.base == "待つ" && (predicate.ending.offers || predicate.ending.humble) &&
                           object && object->head && !isPerson(*object) &&
                           (object->head->action || object->head->yours ||
                            isOneOf(object->head->base, {"意見", "参加", "来店"}));
    if (isAwaited)
        clause.sayWith(u"look forward to", "look forward to");
    if (!isGratitude && !isAwaited && !isReceipt)
        return;
    const auto thanked = std::ranges::find(clause.parts, "に", &Nominal::particle);
    Nominal* thing = object ? &*object : isGratitude && thanked != clause.parts.end() ? &*thanked : nullptr;
    const bool isReaders = thing && thing->head && thing->head->part == Part::Noun && !thing->determined &&
                           !thing->bare && (isGratitude || thing->behind.empty()) &&
                           (thing->head->action || thing->head->yours || isGratitude);
    if (!isReaders)
        return;
    thing->before = English(u"your").say(thing->before);
    thing->determined = true;
}

// 私が担当します: "I am in charge", with no "of" that leads to nothing
void Grammar::dropLooseEnd(Clause& clause) const
{
    const std::string_view verb = clause.verb;
    const std::size_t last = verb.rfind(' ');
    const bool isLoose =
        last != verb.npos &&
        isOneOf(verb.substr(last + 1), {"of", "for", "to", "with", "from", "in", "about", "over"}) &&
        !clause.roles.object && !clause.shown.passive && clause.form != ClauseForm::Relative &&
        !clause.has("に") && !clause.has("と") && !clause.has("から") && !clause.has("へ") &&
        !clause.roles.topic && (lastThing.empty() || verb == "search for" || verb == "be grateful for") &&
        !(clause.roles.subject && !isActor(*clause.roles.subject) && verb != "prevail over");
    if (isLoose && verb != "log in" && !isSeparable(verb) && (!clause.wording || verb == "prevail over") &&
        clause.predicate.part == Part::Verb)
        clause.sayWith(platform::fromUtf8(verb.substr(0, last)), std::string(verb.substr(0, last)));
}

// Another English verb than the dictionary's, because of what it is said of.
void Grammar::chooseVerb(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    changeRoles(clause);
    if (!predicate.choices.empty() && predicate.choices.front().dictionary != 1)
        return; // the user's own word
    wordBesideNoun(clause);
    giveToReader(clause);
    if (predicate.base == "申す" && !object)
        if (std::optional<Nominal> name = clause.take("と")) { // 高橋と申します
            clause.complement = whole(*name);
            clause.verb = "be";
        }
    const std::optional<Nominal>& planned = subject ? subject : topic;
    if (predicate.base == "予定" && object && planned && !isActor(*planned))
        clause.sayWith(u"be expected to be", "be expected to be"); // 面談は三十分ほどを予定しております
    if (predicate.base == "ある" && predicate.ending.negative && subject && subject->head &&
        subject->head->base == "こと" && subject->determined)
        clause.sayWith(u"happen", "happen"); // このようなことがないよう
    if (subject && subject->particle == "が" && subject->head && !subject->determined && !subject->bare &&
        !subject->plural && (subject->head->person || subject->head->action) &&
        isOneOf(predicate.base, {"増える", "減る", "増加", "減少"}))
        makePlural(*subject); // 希望する社員が増えています
    if (predicate.base == "話す" && clause.form == ClauseForm::Relative && !object && predicate.ending.offers)
        clause.sayWith(u"mention", "mention"); // お話しした件
    const auto back =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"back"; });
    if (predicate.base == "連絡" && back != clause.ways.end() && !object) { // 折り返しご連絡します
        clause.ways.erase(back);
        clause.sayWith(u"get back to", "contact");
    }
    if (predicate.base == "頑張る" && predicate.ending.together)
        clause.sayWith(u"do our best", "do our best");
    if (predicate.base == "破損" && object)
        clause.sayWith(u"damage", "damage"); // 商品を破損してしまいました
    if (predicate.base == "急ぐ" && predicate.ending.negative && topic && !isActor(*topic))
        clause.sayWith(u"be urgent", "be urgent"); // この件は急ぎません
    if (predicate.base == "問う" && predicate.ending.negative && !predicate.ending.request)
        clause.sayWith(u"require", "require"); // 経験は問いません
    if (predicate.base == "お願い" && object && !predicate.ending.past && predicate.ending.polite &&
        !predicate.ending.request)
        clause.sayWith(predicate.ending.progressive ? u"ask for" : u"would like",
                       predicate.ending.progressive ? "ask for" : "would like"); // もう50箱お願いします
    if (clause.verb == "would like" && ((subject && isPerson(*subject)) || (topic && isPerson(*topic))))
        clause.sayWith(u"be asked for", "be asked for"); // 初めての方は、会員登録をお願いします
    const bool isTold = predicate.base == "連絡" && object && !isPerson(*object) && !isActor(*object) &&
                        (predicate.ending.request || predicate.ending.byOthers);
    if (isTold) // 到着時刻をご連絡ください
        clause.sayWith(u"let us know", "let us know");
    if (predicate.base == "見える" && predicate.ending.honors)
        clause.sayWith(u"arrive", "arrive"); // 森様がお見えになりました
    const auto isDay = [](const Nominal& part) { return part.particle == "に" && part.time; };
    if (predicate.base == "なる" && subject && !isActor(*subject) &&
        clause.has(isDay)) { // 出荷は来週になります
        std::optional<Nominal> date = clause.take(isDay);
        clause.sayWith(u"be", "be");
        date->particle.clear();
        clause.parts.push_back(std::move(*date));
    }
    const std::optional<Nominal>& event = object ? object : subject ? subject : topic;
    if (isOneOf(predicate.base, {"行う", "実施"}) && event && event->head && isEvent(event->head->base))
        clause.sayWith(u"hold", "hold"); // 面接を行う
    const bool isState = predicate.ending.progressive || predicate.ending.ongoing;
    if (const std::u16string_view state = stateNamed(predicate.base);
        isState && !state.empty() && !object && !(state == u"be delayed" && subject && isPerson(*subject)))
        sayState(clause, Text(state));
    const bool isStatement = predicate.base == "なる" && clause.verb == "become" && predicate.ending.polite &&
                             !predicate.ending.past && !predicate.ending.progressive && subject &&
                             subject->particle == "は" && !isActor(*subject);
    if (isStatement)
        if (std::optional<Nominal> value = clause.take("と")) { // 納期は約3週間となります
            clause.sayWith(u"be", "be");
            value->particle.clear();
            value->isRepeated = true;
            clause.parts.push_back(std::move(*value));
        }
    if (clause.verb == "become")
        if (const auto state = std::ranges::find(clause.parts, "に", &Nominal::particle);
            state != clause.parts.end() && !qualityOf(*state).empty() && state->before.empty() &&
            state->behind.empty()) {
            clause.ways.insert(clause.ways.begin(),
                               English(qualityOf(*state), state->head->number)); // 無料になる
            clause.parts.erase(state);
        }
    if (predicate.base == "なる" && leavesNext)
        clause.sayWith(u"stay", "stay"); // 点灯したままになる
    else if (predicate.base == "する" && leavesNext)
        clause.sayWith(object || topic ? u"leave" : u"stay", object || topic ? "leave" : "stay");
    else if (predicate.base == "する" && changesNext)
        clause.sayWith(u"make", "make");                     // 表示を大きくする
    if (isOneOf(predicate.base, {"点灯", "消灯"}) && object) // ハザードランプを点灯する
        clause.sayWith(predicate.base == "点灯" ? u"turn on" : u"turn off",
                       predicate.base == "点灯" ? "turn on" : "turn off");
    if (predicate.ending.progressive && subject && !object && !isActor(*subject) && !clause.wording &&
        !isOneOf(predicate.base, {"切れる", "残る", "余る", "使う", "使用", "絞る", "離れる", "空く",
                                  "異なる", "違う", "乾燥", "加熱", "沸騰", "撮影"}))
        if (const std::u16string_view state = resultOf(predicate.base); !state.empty()) { // 端子が汚れている
            clause.sayWith(u"be " + Text(state), "be");
            clause.verb = "be " + platform::toUtf8(Text(state));
        }
    if (predicate.base == "解決" && subject && !object && !predicate.ending.passive && !isActor(*subject))
        clause.sayWith(u"be resolved", "be resolved");            // エラーが解決しない
    if (predicate.base == "感じる" && predicate.ending.passive) { // ペダルが重く感じられる
        clause.sayWith(u"feel", "feel");
        clause.shown.passive = false;
    }
    if (clause.verb == "turn off" && predicate.base == "切れる" && predicate.ending.progressive)
        clause.sayWith(u"be off", "be off"); // 暖房が切れている
    if (clause.verb == "turn on" && predicate.base == "入る" && predicate.ending.progressive)
        clause.sayWith(u"be on", "be on");
    if (isOneOf(predicate.base, {"つながる", "繋がる"}) && clause.has([](const Nominal& part) {
            return part.particle == "に" && part.head &&
                   isOneOf(part.head->base,
                           {"事故", "火災", "火事", "故障", "けが", "怪我", "やけど", "感電", "破損", "改善",
                            "向上", "削減", "低下", "損失", "成功", "トラブル"});
        }))
        clause.sayWith(u"lead to", "lead to");
    if (predicate.base == "つく" && clause.has("に") && !clause.wording &&
        !isOneOf(subject && subject->head ? subject->head->base : "", {"電源", "ランプ", "照明", "火"}))
        clause.sayWith(u"stick to", "stick to"); // 底についた水
    if (predicate.base == "入る" && clause.verb == "enter" && predicate.ending.progressive && subject &&
        !isActor(*subject) && !clause.has("に"))
        clause.sayWith(u"be inside", "be inside"); // フィルターが入っていない
    if (isOneOf(predicate.base, {"間違う", "間違える"}) && predicate.ending.progressive && subject &&
        !object && !isActor(*subject))
        clause.sayWith(u"be wrong", "be wrong"); // 電池の向きが間違っている
    if (isOneOf(predicate.base, {"付く", "つく"}) && predicate.ending.progressive &&
        clause.verb == "stick to")
        clause.sayWith(u"be attached to", "be attached to");        // 底に付いている脚
    if (predicate.base == "巻き込む" && predicate.ending.passive) { // 機械に巻き込まれる
        clause.sayWith(u"be caught in", "be caught in");
        clause.shown.passive = false;
    }
    if (predicate.base == "止まる" && predicate.ending.progressive && subject && !isActor(*subject))
        clause.sayWith(u"be stopped", "be stopped");
    if (predicate.base == "落ちる" && predicate.ending.progressive && clause.has("に"))
        clause.sayWith(u"be", "be"); // 床に落ちているコード
    const bool isActionDone = predicate.base == "できる" && subject && !topic && !object && subject->head &&
                              subject->head->action && !predicate.ending.past;
    const bool isNotDone =
        predicate.base == "できる" && subject && !topic && !object && subject->head &&
        predicate.ending.past && predicate.ending.negative &&
        (subject->head->action || subject->head->base.ends_with("み") || subject->head->base.ends_with("い"));
    if (isNotDone) { // 振り込みができませんでした
        clause.sayWith(u"make", "make");
        clause.shown.potential = clause.shown.passive = true;
    }
    if (isActionDone) { // 追加や削除ができる
        clause.sayWith(u"do", "do");
        clause.shown.potential = clause.shown.passive = true;
    }
    if (clause.verb == "go out" && predicate.base == "消える" && predicate.ending.progressive)
        clause.sayWith(u"be out", "be out");
    chooseReportVerb(clause);
    if (predicate.base == "なる" && clause.verb == "become" && predicate.ending.progressive &&
        (clause.has("に") || !clause.ways.empty()))
        clause.sayWith(u"be", "become"); // 灰色になっている
    if (predicate.base == "閉まる" && predicate.ending.progressive)
        clause.sayWith(u"be closed", "be closed");
    if (predicate.base == "着く" && subject && !isActor(*subject) &&
        clause.has([](const Nominal& part) { // 脚が床に着く
            return part.particle == "に" && part.head &&
                   isOneOf(part.head->base, {"床", "地面", "底", "壁", "水面", "下"});
        }))
        clause.sayWith(u"touch", "touch");
    const auto isVersion = [](const Nominal& part) { return isOneOf(part.particle, {"以降", "以上"}); };
    if (predicate.base == "対応" && !object && (subject || topic) && clause.has(isVersion)) {
        clause.sayWith(u"support", "support"); // Android 10以降に対応しています
        object = clause.take(isVersion);
        object->behind.say(u"or later", object->particleWord);
        object->particle = "を";
        object->time = false;
        clause.shown.progressive = false;
    }
    if (predicate.base == "置く" && predicate.ending.beforehand && !clause.has("に") && !clause.has("の上"))
        clause.sayWith(u"leave", "leave"); // 動かさずに置いておく
    const auto isFeature = [](const Nominal& part) {
        return part.particle == "に" && part.head && part.head->part == Part::Noun && !isPerson(part) &&
               !part.time;
    };
    if (predicate.base == "対応" && predicate.ending.progressive && clause.form == ClauseForm::Finite &&
        subject && !object && subject->head && subject->head->part == Part::Noun && !subject->head->group &&
        !isActor(*subject) && clause.has(isFeature)) { // お使いのブラウザーは、この機能に対応していません
        clause.sayWith(u"support", "support");
        object = clause.take(isFeature);
        object->particle = "を";
        clause.shown.progressive = false;
    }
    const bool isSupported =
        predicate.base == "対応" && (predicate.ending.progressive || predicate.ending.past) &&
        clause.form == ClauseForm::Relative && !subject && !topic && !object && !isDescribedDoer();
    if (isSupported) { // 対応していないカード, Bluetoothに対応した機種
        clause.sayWith(u"support", "support");
        object = clause.take("に");
        clause.shown.passive = !object;
        clause.shown.past = clause.shown.progressive = false;
    }
    if (predicate.base == "求める" && predicate.ending.passive)
        clause.sayWith(u"request", "request");
    if (predicate.base == "存じる" && predicate.ending.progressive)
        clause.sayWith(u"know", "know");
    if (clause.verb == "look" && object)
        clause.sayWith(u"look at", "look at");
    if (const auto most = std::ranges::find(clause.parts, "までに", &Nominal::particle);
        predicate.base == "する" && most != clause.parts.end() && (object || topic)) {
        most->particle = "まで"; // 量は半分までにする
        clause.sayWith(u"limit", "limit");
    }
    const auto within = std::ranges::find_if(clause.parts, [](const Nominal& part) {
        return !part.core.empty() && part.core.pieces.list.front().text == u"within";
    });
    if (predicate.base == "する" && within != clause.parts.end() && object) { // 使用は15分以内にする
        within->core.pieces.list.front().text = u"to";
        clause.sayWith(u"limit", "limit");
    }
    const auto isSuch = [](const Nominal& part) {
        return part.particle == "に" && part.head && isOneOf(part.head->base, {"もの", "物"}) &&
               !part.behind.empty();
    };
    if (predicate.base == "する" && !clause.wording && object && object->behind.empty() &&
        clause.has(isSuch)) {
        object->behind = clause.take(isSuch)->behind; // パスワードは、推測されにくいものにする
        clause.sayWith(u"choose", "choose");
        object->particle = "を";
    }
    const bool isBecoming =
        !clause.wording && predicate.base == "する" && object && predicate.part == Part::Verb;
    const bool isChosen = !clause.wording && predicate.base == "する" && predicate.part == Part::Verb &&
                          !object && !subject && !topic && clause.has([](const Nominal& part) {
                              return part.particle == "に" && part.head &&
                                     isOneOf(part.head->base, {"設定", "モード", "状態", "位置"});
                          });
    if (isChosen)
        clause.sayWith(u"set it", "set"); // この設定にする
    if (isBecoming && clause.has("として"))
        clause.sayWith(u"use", "use");
    else if (isBecoming && clause.has("に"))
        clause.sayWith(u"set", "set"); // 高さを五センチにする
    if (predicate.base == "する" && predicate.part == Part::Verb && clause.has("と"))
        stateIdentity(clause);
    if (predicate.base == "教える" && (predicate.ending.request || predicate.ending.byOthers))
        clause.sayWith(u"tell", "tell"); // the way, which one does not teach
    const bool isQuestion = object && object->bare && object->core.pieces.text().starts_with(u"wh");
    if (isQuestion && isOneOf(predicate.base, {"分かる", "わかる"}))
        clause.sayWith(u"know", "know"); // 来るかどうか分からない
    if (isQuestion && isOneOf(predicate.base, {"問い合わせる", "問い合わせ", "contact"}))
        clause.sayWith(u"ask", "ask"); // 使えるかどうか、店に問い合わせる
    if (clause.verb == "make sure" && object && !object->core.pieces.text().starts_with(u"that") &&
        !isQuestion)
        clause.sayWith(u"check", "check"); // 向きを確かめる
    const bool isBrought =
        predicate.ending.please || clause.has("に") || clause.has("へ") || clause.has("まで");
    if (predicate.base == "持つ" && clause.form == ClauseForm::Imperative && !predicate.ending.request)
        clause.sayWith(u"hold", "hold");                      // 先を持って、水を出してください
    if (predicate.base == "持つ" && predicate.ending.request) // 販売店にお持ちください, 両手で持ってください
        clause.sayWith(isBrought ? u"bring" : u"hold", isBrought ? "bring" : "hold");
    if (predicate.base == "動く" && clause.verb == "move" && !subject && !topic && !object &&
        predicate.ending.negative && clause.parts.empty() && clause.form == ClauseForm::Finite)
        clause.sayWith(u"work", "work"); // スイッチを押しても動きません
    const bool isInHand = predicate.base == "持つ" && clause.has([](const Nominal& part) {
        return part.particle == "で" && part.head && part.head->base.ends_with("手");
    });
    if (isInHand) // 必ず両手で持って操作する
        clause.sayWith(u"hold", "hold");
    const bool isBarred = predicate.base == "入れる" && !object && !subject && !topic &&
                          predicate.ending.negative && !predicate.ending.request &&
                          clause.has("に"); // 社員証がないと建物に入れない
    if (isBarred) {
        clause.sayWith(u"enter", "enter");
        clause.shown.potential = true;
    }
    if (predicate.base == "入れる" && !object && subject && isActor(*subject) && !predicate.ending.request &&
        !predicate.ending.passive && clause.has("に")) {
        clause.sayWith(u"enter", "enter"); // 関係者しか入れません, of 入る
        clause.shown.potential = true;
    }
    const bool isRumour = object && object->bare && object->core.pieces.text().starts_with(u"that ");
    if (predicate.base == "伺う" &&
        (isRumour || clause.has("と") || clause.has("について"))) // ご予定と伺いました
        clause.sayWith(u"hear", "hear");
    if (predicate.base == "確認" && !object && !topic && clause.hasPersonFor("に"))
        clause.sayWith(u"check with", "check with"); // 担当者に確認する
    if (clause.verb.starts_with("be ") && !predicate.ending.passive && !clause.shown.passive &&
        std::ranges::any_of(clause.ways, [](const English& way) { return way.pieces.text() == u"very"; }))
        sayState(clause, platform::fromUtf8(clause.verb)); // 大変勉強になりました
    if (predicate.base == "聞く" && clause.hasPersonFor("に"))
        clause.sayWith(u"ask", "ask");
    const bool isMade = subject && subject->head && !subject->head->action &&
                        !subject->head->base.ends_with("語") && subject->head->base != "こと" &&
                        subject->particle == "が";
    if (predicate.base == "できる" && !isOneOf(clause.verb, {"form", "make"}) && subject && !object &&
        !topic && (predicate.ending.past || isMade) && !isActor(*subject)) {
        clause.sayWith(u"be ready", "be ready"); // 新しいカタログができた
        clause.shown.potential = clause.shown.past = false;
    }
}

// 古いファイルも開けます, 送信に失敗する: what Japanese marks otherwise is what English speaks of.
void Grammar::changeRoles(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    auto& [subject, object, topic] = clause.roles;
    if (predicate.base == "開ける" && subject && !object && !isActor(*subject))
        clause.shown.potential = clause.shown.passive = true; // ファイルが開けませんでした
    if (predicate.base == "開ける" && !subject && !object && !topic && predicate.ending.negative &&
        !predicate.ending.request && predicate.ending.polite && !joinedSubject.empty())
        clause.shown.potential = clause.shown.passive = true; // 壊れていて開けません
    if (predicate.base == "開ける" && !subject && object && isOneOf(object->particle, {"も", "は"}) &&
        clause.form == ClauseForm::Finite) {
        clause.shown.potential = clause.shown.passive = true;
        subject = std::exchange(object, std::nullopt);
    }
    if (isOneOf(predicate.base,
                {"失敗", "成功", "be limited", "be affected", "take time", "get scratched"}) &&
        !subject && !topic)
        subject = clause.take("に"); // 移行には時間がかかる
    if (predicate.base == "過ぎる" && object && object->head && !subject && !topic &&
        clause.form == ClauseForm::Finite &&
        (object->head->base.ends_with("期限") || object->head->base.ends_with("期日"))) // 期限を過ぎています
        subject = std::exchange(object, std::nullopt);
    if (predicate.base == "かかる" && clause.verb == "take" && !subject && !topic && !object)
        subject = clause.take([](const Nominal& part) { // 審査には二週間かかる
            return part.particle == "に" && !part.time;
        });
    if (predicate.base == "記入" && !object && clause.form != ClauseForm::Relative)
        object = clause.take("に"); // 用紙に記入する
    const auto isSpanOfTime = [](const Nominal& part) {
        return isOneOf(part.particle, {"", "が", "は"}) && part.head && part.head->counter && part.plural;
    };
    if (isOneOf(predicate.base, {"たつ", "経つ", "経過"}) && !subject && !object &&
        clause.has(isSpanOfTime)) {
        subject = clause.take(isSpanOfTime); // 5分以上たたないと
        subject->particle = "が";
        subject->isRepeated = false;
    }
    const bool isContained = predicate.base == "含む" && predicate.ending.passive &&
                             predicate.ending.progressive && clause.form == ClauseForm::Finite && subject &&
                             subject->particle == "が" && !object && clause.has("に");
    if (isContained) { // 名前に記号が含まれています: "the name contains a sign"
        object = std::exchange(subject, clause.take("に"));
        subject->particle = "が";
        clause.sayWith(u"contain", "contain");
        clause.shown.passive = clause.shown.progressive = false;
    }
    const auto isLabel = [](const Nominal& part) {
        return part.particle == "と" && part.bare && part.core.pieces.text().starts_with(u"\"");
    };
    if (predicate.base == "表示" && predicate.ending.passive && !subject && !topic && clause.has(isLabel)) {
        subject = clause.take(isLabel); // 「エラー」と表示される
        subject->particle = "が";
    }
    if (isOneOf(predicate.base, {"select", "clear", "touch"}) && !object)
        object = clause.take("に"); // 「同意する」にチェックを入れる
    const auto isMoment = [](const Nominal& part) {
        return part.particle == "に" && part.head &&
               isOneOf(part.head->base, {"時刻", "時間", "日時", "日", "冬", "夏", "春", "秋", "夜", "朝"});
    };
    const bool isReached =
        predicate.base == "なる" && subject && !isActor(*subject) && !predicate.ending.progressive &&
        clause.has([](const Nominal& part) {
            return part.particle == "に" && part.head &&
                   isOneOf(part.head->base, {"量", "温度", "水位", "圧力", "速度", "濃度", "湿度"});
        });
    if (isReached) // お湯が設定した量になると
        clause.sayWith(u"reach", "reach");
    if (predicate.base == "なる" && !subject && !topic && clause.has(isMoment)) { // 予約した時刻になると
        subject = clause.take(isMoment);
        subject->particle = "が";
        clause.sayWith(u"come", "come");
    }
}

// "raise" for 立てる with ワイパー; empty when the object says nothing special.
std::u16string_view wordingOf(std::string_view verb, std::string_view object)
{
    const auto wording = std::ranges::find_if(wordings, [&](const Wording& known) {
        return known.verb == verb && known.isObject && isAmong(object, known.nouns);
    });
    return wording == std::end(wordings) ? std::u16string_view() : wording->english;
}

// 煙が出る, 薬を飲む: the noun tells which English verb is meant.
void Grammar::wordBesideNoun(Clause& clause) const
{
    const auto& [subject, object, topic] = clause.roles;
    const std::optional<Nominal>& thing = subject ? subject : topic;
    for (const Wording& wording : wordings) {
        if (wording.verb != clause.predicate.base || (wording.isObject ? !object : object || !thing))
            continue;
        const Nominal& noun = wording.isObject ? *object : *thing;
        const std::string_view base = noun.head ? std::string_view(noun.head->base) : std::string_view();
        const bool fits =
            wording.nouns.size() == 0
                ? (subject || isOneOf(wording.verb, {"消える", "完了", "損傷", "破損", "遅延"})) &&
                      !isActor(noun)
                : isAmong(base, wording.nouns);
        if (!fits)
            continue;
        clause.sayWith(Text(wording.english), platform::toUtf8(Text(wording.english)));
        return;
    }
    const bool isOpenPlace = clause.predicate.base == "入れる" && clause.verb == "put" && !clause.has("に") &&
                             !clause.has("へ") && !clause.has("まで") && !clause.has("の中") &&
                             !clause.has("の下") && clause.form != ClauseForm::Relative;
    if (isOpenPlace) // 洗ってから入れてください
        clause.sayWith(u"put in", "put in");
    if (clause.predicate.base == "持つ" && clause.predicate.ending.offers) // 資料をお持ちします
        clause.sayWith(u"bring", "bring");
    const Ending& said = clause.predicate.ending;
    const bool isCalledOff =
        !object && !subject && !topic && isOneOf(clause.predicate.base, {"中止", "延期"}) && said.polite &&
        !said.passive && !said.request && !said.potential && !said.past && !said.offers &&
        clause.form == ClauseForm::Finite && clause.predicate.ending.joint.empty();
    if (isCalledOff) // 雨天の場合は中止します
        clause.shown.passive = true;
    if (!object && clause.predicate.base == "縮小")
        clause.sayWith(u"shrink", "shrink");
    if (!object && clause.predicate.base == "進める") // この内容で進めます
        clause.sayWith(u"proceed", "proceed");
    if (!object && clause.verb == "discount" && !clause.shown.passive)
        clause.sayWith(u"give a discount", "give a discount");
    if (object && clause.verb == "stop" && isOneOf(clause.predicate.base, {"止める", "停める"}) &&
        object->head && isOneOf(object->head->base, {"車", "自転車", "バイク", "自動車"}) &&
        clause.has("に")) // 駐車場に車を止める
        clause.sayWith(u"park", "park");
    // コーヒー豆を入れずにスイッチを押す: another word of the sentence told of a switch.
    if (clause.predicate.base == "入れる" && clause.verb == "turn on" && object)
        clause.sayWith(u"put in", "put in");
}

// Who does it when neither は nor が tells.
void Grammar::findDoer(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    const std::optional<Nominal>& advised = subject ? subject : topic;
    if (lemmaOf(predicate) == "recommend" && advised && !isActor(*advised) && !advised->time && object) {
        clause.parts.push_back(*advised); // 照明器具は、点検を受けることをおすすめします
        clause.parts.back().particle = "のために";
        (subject ? subject : topic).reset();
    }
    if (ending.causative && !ending.passive) {
        clause.agent = clause.take([](const Nominal& part) { // "弟に掃除させる"
            return isOneOf(part.particle, {"に", "だけで", "に対し", "に対して"}) && isPerson(part);
        });
        if (!clause.agent && ending.othersDo) {
            clause.agent.emplace();
            clause.agent->core.say(u"someone", predicate.number);
            clause.agent->bare = true;
        }
        if (clause.agent && clause.agent->particle == "だけで")
            clause.ways.emplace_back(u"alone", clause.agent->particleWord); // 子供だけで使わせる
        if (clause.agent)
            clause.wording = reworded(predicate, ending.othersDo                         ? u"have"
                                                 : clause.form == ClauseForm::Imperative ? u"let"
                                                                                         : u"make");
        makeCompensate(clause);
    }
    if (!subject)
        std::swap(subject, topic);
    const bool isMade = ending.causative && !ending.passive && !clause.agent && subject && !object &&
                        (ending.potential || ending.must) && clause.form == ClauseForm::Finite;
    if (isMade) { // 会員を, or 会員は, 退会させることができる
        clause.wording = reworded(predicate, u"make");
        clause.shown.passive = true;
        clause.ways.insert(
            clause.ways.begin(),
            English(u"to", predicate.number).say(platform::fromUtf8(lemmaOf(predicate)), predicate.number));
    }
    const bool isSharedObject = !shared.empty() && subject && !topic && !object &&
                                subject->particle == "は" && subject->head &&
                                subject->head->part == Part::Noun && !isActing(*subject->head) &&
                                predicate.needsObject && ending.potential && kind.subject == u"I";
    if (isSharedObject) // 音声は、文字に変換して保存できます
        object = std::exchange(subject, std::nullopt);
    const bool isReaders =
        subject && !topic && object && object->behind.empty() && ending.need && subject->particle == "は" &&
        !isActor(*subject) && kind.subject == u"I" &&
        isOneOf(clause.verb, {"adjust", "replace", "clean", "check", "confirm", "change", "set", "prepare",
                              "select", "remove", "install", "update", "inspect"});
    const bool isChoice = subject && !topic && object && ending.potential && ending.polite &&
                          subject->particle == "は" && subject->head && !isActor(*subject) &&
                          kind.subject == u"I" && clause.form == ClauseForm::Finite &&
                          isOneOf(clause.verb, {"choose", "select", "set", "specify", "register"});
    if (isChoice) { // タイマーは、2秒か10秒を選べます: the reader can
        subject->particle = "向けに";
        clause.parts.push_back(*std::exchange(subject, std::nullopt));
    }
    if (isReaders) { // ベルトは張りを調整する必要がある: the reader has to
        object->behind.say(u"of").say(whole(*subject));
        subject.reset();
    }
    if (topic && subject && !object && isDoneByThings(predicate) && topic->head && !topic->head->pronoun &&
        !topic->head->name && !topic->time && subject->particle == "が") { // 椅子は色によって納期が異なる
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    if (topic && !object && predicate.part == Part::Verb && clause.verb != "be" && !clause.shown.passive &&
        !ending.passive && !isOneOf(clause.verb, {"go", "come", "live"}))
        object = std::exchange(topic, std::nullopt); // "この本は私が書いた"
    std::optional<Nominal>& told = subject ? subject : topic;
    if (ending.honors && !object && told && clause.hasPersonFor("に") && predicate.needsObject &&
        (!isActor(*told) ||
         isOneOf(platform::toUtf8(told->core.pieces.text()), {"we", "I"}))) { // 弊社はお客様にご支持いただく
        object = std::exchange(told, std::nullopt);
        subject = clause.take("に");
    }
    if (ending.honors && !object && !told && clause.hasPersonFor("に") && !predicate.needsObject &&
        !ending.request)
        subject = clause.take(isToPerson); // 多数の方にお集まりいただきました
    if (ending.honors && object && !told && clause.hasPersonFor("に") && predicate.needsObject &&
        !ending.request)
        subject = clause.take(isToPerson); // 送料はお客様にご負担いただきます
    if ((ending.offers || ending.honors) &&
        !isOneOf(predicate.base, {"預かる", "受け取る", "いただく", "受ける", "借りる", "聞く", "伺う"}) &&
        !subject && !topic) // "担当者からご連絡いたします"
        if (const auto speaking = std::ranges::find(clause.parts, "から", &Nominal::particle);
            speaking != clause.parts.end() && isPerson(*speaking)) {
            subject = std::move(*speaking);
            clause.parts.erase(speaking);
        }
}

// 注文した客, but 注文した商品
bool Grammar::isDescribedDoer() const
{
    const bool isOwner = isParticle("の", 1) && beginsNoun(2); // 知り得た甲の秘密
    return peek() && !isOwner && (peek()->person || peek()->group || (peek()->name && !peek()->placeName));
}

// Whether something does it or has it done, whatever the Japanese verb says.
void Grammar::chooseVoice(Clause& clause)
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    if (ending.question && ending.negative && ending.progressive && !clause.isYetToCome && ending.polite)
        clause.saysNobody = true; // ケーブルが抜けていませんか: whether it is
    shown.probably = ending.probably && !ending.question; // 可能でしょうか
    const bool isTold = isOneOf(predicate.base, {"求める", "定める", "認める"});
    const bool isOfFact = clause.has([](const Nominal& part) { return part.isFact; });
    if (isOfFact && (ending.passive || ending.potential))
        shown.passive = true;
    else if (ending.orCan && object && clause.verb != "be asked" && !clause.hasPersonFor("に") && !isTold)
        shown.passive = false, shown.potential = true; // "昼ご飯を食べられなかった"
    else if (ending.orCan && predicate.ending.polite && subject &&
             isOneOf(predicate.base, {"並べ替える", "分ける"}) &&
             std::ranges::any_of(words, [](const JapaneseWord& word) { return word.ending.joint == "と"; }))
        shown.potential = false; // 見出しをクリックすると、データが並べ替えられます
    else if (ending.orCan && ending.polite && !subject && !topic && !object &&
             clause.form == ClauseForm::Finite && clause.has("に") && !ending.past && !ending.progressive &&
             !clause.hasPersonFor("に") &&
             isOneOf(predicate.base, {"切り替える", "変える", "加える", "切り換える"}))
        shown.passive = false, shown.potential = true; // マナーモードに切り替えられます
    else if (ending.orCan && !ending.past && !ending.progressive && !clause.hasPersonFor("に") &&
             !clause.has("によって") && !clause.has("により") &&
             !isOneOf(predicate.base,
                      {"定める", "求める", "考える", "認める", "設ける", "含める", "寄せる", "進める",
                       "続ける", "迫る", "尋ねる", "始める", "納める", "閉じ込める", "感じる"}))
        shown.potential = predicate.needsObject; // 再生中でも切り替えられる: "can be switched"
    if (ending.orCan && ending.negative &&
        isOneOf(predicate.base, {"応じる", "応える", "答える", "耐える", "来る", "出る"}))
        shown.potential = true, shown.passive = false; // 要求には応じられません
    const bool isOnThing = object && !isActor(*object) && (!predicate.needsObject || !ending.request);
    shown.causative = ending.causative && !clause.agent && !isOnThing; // カバーをスライドさせる
    shown.negative = ending.negative && !clause.saysNobody;
    const bool isKnowledge = isOneOf(predicate.base, {"分かる", "わかる"});
    const std::optional<Nominal>& kept = subject ? subject : topic;
    if (predicate.base == "入る" && ending.progressive && !ending.negative && kept && !isActor(*kept) &&
        clause.has("に") && clause.form == ClauseForm::Finite) // 工具は、箱に入っています
        clause.sayWith(u"be", "be");
    if (predicate.base == "持つ" && !object && clause.has([](const Nominal& part) { // 両手でしっかり持つ
            return part.particle == "で" && part.head && part.head->base.ends_with("手");
        }))
        clause.sayWith(u"hold", "hold");
    if (isOneOf(predicate.base, {"撮る", "撮影"}) && !object && !subject && !topic &&
        clause.form != ClauseForm::Relative) // 明るく撮れる
        clause.sayWith(u"shoot", "shoot");
    if (ending.easily && (predicate.needsObject || isKnowledge) && !object && subject && !isActor(*subject) &&
        clause.form == ClauseForm::Finite) { // 声が聞き取りにくい: it is hard to hear
        shown.easily = shown.negative = false;
        (ending.negative ? shown.hardTo : shown.easyTo) = true;
    }
    if (ending.easily && isOneOf(predicate.base, {"見える", "聞こえる"}) && !object) { // 夜間に見えにくい
        clause.sayWith(predicate.base == "見える" ? u"see" : u"hear", "be");
        shown.easily = shown.negative = false;
        (ending.negative ? shown.hardTo : shown.easyTo) = true;
    }
    // 注文した商品: it does not order, it was ordered.
    if (clause.form == ClauseForm::Relative && !subject && !topic && !object && !ending.causative &&
        !isDescribedDoer() && !ending.desire && !ending.honors && !ending.byOthers &&
        !(ending.offers && ending.past && kind.subject == u"I") &&
        (predicate.needsObject ||
         isOneOf(predicate.base, {"示す", "定める", "規定", "記載", "述べる", "使う", "使用", "用いる"})))
        shown.passive = true;
    if (ending.passive && topic && subject && !object && !topic->time) { // "男性は死亡が確認された"
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    if (shown.passive && object && clause.form == ClauseForm::Finite && (!subject || isActor(*subject))) {
        if (subject && isPersonalPronoun(subject->core.pieces.text()))
            owner = possessiveOf(subject->core.pieces.text());
        if (!object->determined && !object->bare && object->behind.empty() &&
            !(object->head && object->head->action)) { // but 返還を求められた // "財布を盗まれた": my purse
            object->before = English(owner).say(object->before);
            object->determined = true;
        }
        subject = std::exchange(object, std::nullopt);
    }
}

// 充電できていません: "it has not been charged"
void Grammar::sayAchieved(Clause& clause) const
{
    const Ending& ending = clause.predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    if (!ending.potential || !ending.progressive || !clause.predicate.needsObject ||
        isOwnAction(clause.predicate) || clause.predicate.base == "確認" || ending.past ||
        clause.form != ClauseForm::Finite || topic || (subject && (object || isActor(*subject))))
        return;
    if (object)
        subject = std::exchange(object, std::nullopt);
    clause.shown.potential = clause.shown.progressive = false;
    clause.shown.passive = clause.shown.perfect = true;
}

void Grammar::chooseTime(Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    Ending& shown = clause.shown;
    auto& [subject, object, topic] = clause.roles;
    if (shown.planned && subject && !object && !isActor(*subject) && !predicate.needsObject &&
        predicate.part == Part::Verb) { // 商品は明日届く予定です
        shown.planned = false;
        shown.expected = true;
    }
    if (ending.progressive && !ending.past &&
        ((clause.has(isStart) && !clause.has("まで")) || clause.has(isSpan))) // "has lived there since 2008"
        shown.perfect = true, shown.past = false;
    const bool tellsAspect = ending.progressive && !shown.perfect && !ending.passive && !ending.desire &&
                             !ending.byOthers && clause.form == ClauseForm::Finite &&
                             !clause.verb.starts_with("be ") && style.progressive == 1 && !ending.past;
    if (tellsAspect && !ending.negative && isUnderWay(predicate.base))
        shown.ongoing = true;
    else if (tellsAspect && (isCompleted(predicate.base) || (ending.negative && isUnderWay(predicate.base))))
        shown.perfect = true;
    const bool isOffered = ending.question && ending.polite && !ending.past && !ending.negative &&
                           !ending.progressive && !ending.passive && !ending.potential && !ending.desire &&
                           !ending.may && !ending.should && !ending.must && !ending.need &&
                           !ending.together && !ending.could && !ending.byOthers && !ending.honors &&
                           !ending.perfect && !ending.probably && !subject && !topic &&
                           predicate.needsObject && !isOwnAction(predicate) && kind.subject == u"I" &&
                           questionWord.empty() && !(object && object->asks) && !clause.has(&isAsked);
    if (isOffered) // 上書きしますか: "do you want to overwrite it"
        shown.desire = true;
    // "明日訪問します", "お送りします": it is still to come.
    const bool isPlanned =
        ending.polite && (clause.has(isDate) || predicate.base == "do our best") &&
        (isOwnAction(predicate) || isOneOf(predicate.base, {"行う", "開く", "迎える", "終了"}));
    if (clause.form == ClauseForm::Finite && (clause.has(isOfFuture) || ending.offers || isPlanned) &&
        !ending.past && !ending.progressive && !ending.potential && !ending.desire && !ending.planned &&
        !ending.expected && !ending.request &&
        (ending.joint.empty() || (ending.offers && isOneOf(ending.joint, {"ので", "が"}))) &&
        !ending.question && !ending.ongoing &&
        !isOneOf(clause.verb, {"appreciate", "apologize", "congratulate", "thank", "recommend", "pray",
                               "hope", "pray for", "be grateful for", "look forward to", "be", "would like"}))
        shown.volitional = true;
    if (clause.isYetToCome && clause.form == ClauseForm::Finite && ending.negative && !ending.potential &&
        !ending.desire && predicate.part == Part::Verb &&
        !isOneOf(clause.verb, {"be", "know", "understand"})) // "まだ届かない"
        shown.perfect = true, shown.past = false;
    if (ending.shall)
        shown.volitional = false;
    if (clause.form == ClauseForm::Finite && !subject && kind.passive && object) {
        subject = std::exchange(object, std::nullopt);
        shown.passive = true;
    }
}

English Grammar::sayAll(Clause& clause)
{
    const Ending& ending = clause.predicate.ending;
    auto& [subject, object, topic] = clause.roles;
    if (subject && subject->head && subject->head->pronoun && !subject->asks &&
        isPersonalPronoun(subject->core.pieces.text()))
        owner = possessiveOf(subject->core.pieces.text());
    English said;
    if (topic)
        said.say(topic->time ? Text() : Text(u"as for")).say(whole(*topic)).say(u",");
    clause.person = personDescribed(clause.form);
    const bool isOwn = ending.offers && ending.past && !ending.honors; // お送りした書類
    const bool isReaders = clause.form == ClauseForm::Relative && !subject && kind.subject == u"I" &&
                           !clause.shown.passive &&
                           (!isDescribedDoer() || ((ending.honors || ending.byOthers) && !peek()->person)) &&
                           (ending.desire || ending.honors || ending.byOthers || isOwn);
    if (isReaders) { // 削除したい項目, ご契約いただいた保険
        const JapaneseWord* last = lastPredicate();
        const bool isMine = last && last->base == "ある" && !last->ending.question &&
                            isOneOf(peek()->base, {"こと", "点", "件", "もの", "話", "用件"});
        const Text who = isMine || isOwn ? kind.subject
                         : ending.desire ? reader()
                                         : Text(u"you"); // 確認したいことがあります
        clause.person = who == u"I" ? Person::First : Person::Plural;
        said.say(who);
    }
    if (subject) {
        clause.person = personOf(*subject);
        if (isPlenty(clause))
            return plenty(clause);
        if (isExistence(clause))
            return said.say(existence(clause));
        const bool isMatter = clause.form == ClauseForm::Imperative && subject->particle == "は" &&
                              !isActor(*subject) && clause.roles.object;
        if (isMatter) // パスワードは、数字を含めてください
            said.say(u"as for");
        if (clause.form == ClauseForm::Imperative && subject->core.pieces.text().starts_with(u"how to"))
            said.say(u"for"); // 外し方は、12ページをご覧ください
        const bool isAddressed = clause.form == ClauseForm::Imperative && ending.request &&
                                 subject->particle == "は" && isPerson(*subject) && !subject->determined &&
                                 !subject->bare && !subject->plural && !subject->core.empty();
        if (isAddressed) { // 参加する社員は、…してください: "employees who …, please"
            makePlural(*subject);
            subject->bare = true;
        }
        said.say(whole(*subject, isNews(clause)));
        if (clause.form == ClauseForm::Imperative && (ending.request || isMatter) &&
            subject->particle == "は") {
            said.say(u",").say(ending.please || isAddressed ? u"please" : u"");
            sayFirstAdverbs(clause, said);
            said = sayVerbs(clause, said);
            sayObject(clause, said);
            sayCircumstances(clause, said);
            return said;
        }
        if (subject->particle == "が" && isActor(*subject))
            lastActor = pronounFor(*subject);
        joinedSubject = pronounFor(*subject);
        if (clause.form == ClauseForm::Finite &&
            (subject->particle == "は" || (ending.joint == "て" && isActor(*subject))) &&
            !ending.joint.empty())
            lastSubject = pronounFor(*subject), lastActs = isActor(*subject);
        if (clause.form == ClauseForm::Imperative) {
            clause.form = ClauseForm::Finite; // 交換は技術者が行ってください
            clause.shown.must =
                (ending.request || ending.imperative) && subject->particle == "が" && isActor(*subject);
        }
    } else if (clause.form == ClauseForm::Finite && ending.together && !ending.question) {
        said.say(u"let's", clause.predicate.number);
        clause.form = ClauseForm::Imperative;
    } else if (clause.form == ClauseForm::Finite && !(topic && topic->time)) {
        said.say(joinSubject(suppliedSubject(clause)));
    }
    if (isDoneToSubject(clause))
        clause.shown.passive = true;
    lastIsDone =
        clause.shown.passive && clause.form == ClauseForm::Finite && (!subject || !isActor(*subject));
    sayFirstAdverbs(clause, said);
    if (!shared.empty())
        said.say(sharedVerbs(clause));
    said = sayVerbs(clause, said);
    sayObject(clause, said);
    sayCircumstances(clause, said);
    for (const std::optional<Nominal>* thing : {&subject, &object})
        if (*thing && (*thing)->head && (*thing)->head->part == Part::Noun && !isActor(**thing) &&
            !(*thing)->head->counter && !(*thing)->time && !(*thing)->asks &&
            !(*thing)->core.pieces.text().starts_with(u"wh"))
            lastThing = personOf(**thing) == Person::Plural ? u"them" : u"it";
    return said;
}

// "I deeply apologize for the delay that …": behind a long object the adverb would tell of that.
English Grammar::withManner(Clause& clause, English verbs) const
{
    const std::optional<Nominal>& object = clause.roles.object;
    const bool isLong = object && (!object->behind.empty() || object->bare) && clause.complement.empty();
    if (clause.form != ClauseForm::Finite || !isLong || verbs.empty() || clause.predicate.ending.question)
        return verbs;
    const auto manner = std::ranges::find_if(clause.ways, [](const English& way) {
        const Text text = way.pieces.text();
        return text.ends_with(u"ly") && text.find(u' ') == Text::npos;
    });
    if (manner == clause.ways.end())
        return verbs;
    English all;
    for (std::size_t i = 0; i < verbs.pieces.list.size(); ++i) {
        const Piece& piece = verbs.pieces.list[i];
        if (i + 1 == verbs.pieces.list.size())
            all.say(*manner);
        if (piece.text != u" ")
            all.say(piece.text, piece.word);
    }
    clause.ways.erase(manner);
    return all;
}

// "Slowly pull out the paper that is clogged", "Always unplug it": behind a long object it would tell of
// that.
void Grammar::sayFirstAdverbs(Clause& clause, English& said) const
{
    if (clause.form != ClauseForm::Imperative || clause.shown.negative)
        return;
    const bool isLong =
        clause.roles.object && (!clause.roles.object->behind.empty() ||
                                clause.roles.object->core.pieces.text().starts_with(u"whether ") ||
                                clause.roles.object->core.pieces.text().starts_with(u"that "));
    for (auto way = clause.ways.begin(); way != clause.ways.end();) {
        const Text text = way->pieces.text();
        if (text == u"always" || (isLong && text.ends_with(u"ly") && text.find(u' ') == Text::npos)) {
            said.say(*way);
            way = clause.ways.erase(way);
        } else {
            ++way;
        }
    }
}

// エラーが発生した: English hears of it for the first time.
bool Grammar::isNews(const Clause& clause) const
{
    const Nominal& subject = *clause.roles.subject;
    const bool appears = (clause.predicate.base == "必要" && clause.predicate.part == Part::Adjective) ||
                         isOneOf(clause.predicate.base,
                                 {"発生",   "起きる", "起こる", "出る",     "現れる", "見つかる", "生じる",
                                  "発見",   "表示",   "する",   "出現",     "鳴る",   "たまる",   "溜まる",
                                  "漏れる", "積もる", "増える", "入り込む", "侵入",   "詰まる"}) ||
                         (clause.predicate.base == "届く" && subject.head &&
                          isOneOf(subject.head->base, {"通知", "メール", "メッセージ"}));
    const Text quality = subject.before.pieces.text();
    const bool isKnown = isOneOf(platform::toUtf8(quality), {"entered", "selected", "specified", "saved",
                                                             "registered", "recorded", "captured"});
    return appears && !isKnown && !clause.predicate.ending.negative && subject.particle == "が" &&
           subject.behind.empty() && !subject.determined;
}

// "materials that were sent"
Person Grammar::personDescribed(ClauseForm form) const
{
    const bool isCount = form == ClauseForm::Relative && peek() && peek()->part == Part::Number && peek(1) &&
                         peek(1)->counter && isParticle("の", 2); // 裏側にある2つのつめ
    if (isCount && westernNumber(peek()->surface) != u"1")
        return Person::Plural;
    if (form != ClauseForm::Relative || !peek() || peek()->part != Part::Noun)
        return Person::Third;
    const JapaneseWord* last = lastPredicate();
    const bool isCrowd =
        isParticle("が", 1) && last && isOneOf(last->base, {"増える", "減る", "増加", "減少"});
    if (peek()->person && isCrowd) // 取得する社員が増えている
        return Person::Plural;
    if (peek()->person && isParticle("は", 1) && last && last->ending.request) // 受ける社員は、…してください
        return Person::Plural;
    Nominal described;
    described.head = peek();
    described.plural = peek(1) && peek(1)->suffix && isOneOf(peek(1)->base, {"たち", "達"});
    return personOf(described);
}

// "本がある": there is a book; "銀行はありますか" asks for any.
bool Grammar::isExistence(const Clause& clause) const
{
    const Nominal& subject = *clause.roles.subject;
    return clause.verb == "be" && clause.complement.empty() && !clause.has("より下に") &&
           !clause.has("より上に") && !clause.roles.topic && clause.form == ClauseForm::Finite &&
           clause.predicate.base != "なる" && // 承認が来週になります
           !clause.asksComplement && !subject.asks && !clause.shown.easyTo && !clause.shown.hardTo &&
           (subject.particle == "が" ||
            (clause.predicate.base == "ある" && subject.particle == "も" && clause.parts.empty()) ||
            (clause.predicate.base == "ある" && subject.particle == "は" &&
             (clause.parts.empty() ||
              std::ranges::all_of(clause.parts, // 本件について異議はない
                                  [](const Nominal& part) { return part.particle == "について"; }) ||
              // 電話番号に変更はありません
              (clause.predicate.ending.negative && subject.head &&
               (subject.head->action ||
                isOneOf(subject.head->base, {"問題", "影響", "異常", "誤り", "間違い"}))))) ||
            (clause.predicate.base == "いる" && subject.particle == "は" && clause.parts.empty() &&
             clause.predicate.ending.negative && subject.head && subject.head->base.ends_with("者") &&
             !isOneOf(subject.head->base, {"担当者", "責任者", "管理者"})) || // 負傷者はいなかった
            (clause.predicate.ending.question && clause.predicate.base == "ある" && !clause.has("に") &&
             !clause.has("で")));
}

English Grammar::existence(Clause& clause)
{
    const Nominal& subject = *clause.roles.subject;
    const bool isNone = std::exchange(clause.shown.negative, false); // "there is no reason"
    const English verbs = verbPhrase(clause.wording ? *clause.wording : clause.predicate, clause.shown,
                                     clause.person, clause.form, {});
    Nominal asked = subject; // ご質問がありましたら: no question of yours yet
    asked.yours = false;
    English said;
    if (clause.predicate.ending.question) { // "is there"
        said.say(verbs).say(u"there");
        asksNow = peek() && peek()->base == "。";
    } else {
        said.say(u"there").say(verbs);
    }
    const auto almost =
        std::ranges::find_if(clause.ways, [](const English& way) { return way.pieces.text() == u"almost"; });
    if (isNone && almost != clause.ways.end()) { // ほとんどない
        said.say(*almost);
        clause.ways.erase(almost);
    }
    if (isNone) {
        English nothing = English(subject.before).say(subject.core);
        if (nothing.pieces.list.size() > 2 && nothing.pieces.list.front().text == u"the") // "no the mortgage"
            nothing.pieces.list.erase(nothing.pieces.list.begin(), nothing.pieces.list.begin() + 2);
        said.say(u"no").say(nothing).say(subject.behind);
    } else {
        said.say(whole(asked, true));
    }
    for (const English& way : clause.ways)
        said.say(way);
    for (auto part = clause.parts.rbegin(); part != clause.parts.rend(); ++part)
        said.say(part->particle.empty()                           ? Text()
                 : part->particle == "に" && isOnSurface(subject) ? Text(u"on")
                                                                  : prepositionFor(*part, clause.verb, false),
                 part->particleWord)
            .say(asObject(*part));
    return said;
}

// "この機能は利用できる", "書類は提出しなければならない": a thing is used or handed in.
bool Grammar::isDoneToSubject(const Clause& clause) const
{
    const std::optional<Nominal>& subject = clause.roles.subject;
    const Ending& shown = clause.shown;
    return subject && subject->head && !subject->head->pronoun && !subject->head->name &&
           !isPersonalPronoun(subject->core.pieces.text()) && !clause.roles.object &&
           !clause.verb.starts_with("be ") && !clause.predicate.ending.passive && shared.empty() &&
           (shown.potential || (shown.may && subject->particle == "は") ||
            (shown.planned && subject->particle == "は") || shown.must || shown.need || shown.should ||
            shown.shall) &&
           ((clause.predicate.needsObject && !subject->head->person && !subject->head->group) ||
            (!subject->head->person &&
             isOneOf(clause.verb,
                     {"search for", "use",    "change",   "open",    "save",   "select", "buy",  "print",
                      "delete",     "set",    "purchase", "confirm", "submit", "pay",    "send", "replace",
                      "install",    "return", "speak",    "drink",   "eat",    "read"})));
}

// The verb behind its subject, or around it in a question.
English Grammar::sayVerbs(Clause& clause, const English& subject)
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    std::optional<Nominal>& object = clause.roles.object;
    const bool asksWho = clause.roles.subject && clause.roles.subject->asks; // "who wrote this"
    clause.shown.question = clause.shown.question && !asksWho;
    English question;
    if (clause.form == ClauseForm::Finite && (ending.question || isInside) && !asksWho) {
        if (object && object->asks) {
            clause.asksObject = true;
            question = whole(*object);
            object.reset();
        } else {
            question = askedFor(clause.parts);
        }
    }
    const bool invites = ending.invites && !clause.roles.subject && question.empty() && clause.verb != "be" &&
                         !isOneOf(clause.verb, {"understand", "know"}) && clause.form == ClauseForm::Finite;
    English verbs;
    if (invites) // 食べませんか
        verbs = English(u"would", predicate.number)
                    .say(u"like", predicate.number)
                    .say(verbPhrase(predicate, {}, clause.person, ClauseForm::Infinitive, {}));
    else
        verbs = verbPhrase(clause.wording ? *clause.wording : predicate, clause.shown, clause.person,
                           clause.form, clause.complement);
    if (!ending.question || clause.form != ClauseForm::Finite)
        return question.say(subject).say(withManner(clause, std::move(verbs)));
    if (peek() && peek()->base == "。")
        asksNow = true;
    return asksWho ? English(subject).say(verbs) : question.say(asked(subject, verbs));
}

// Whether the object that Japanese leaves out is what the sentence has spoken of.
bool Grammar::takesNamedThing(const Clause& clause) const
{
    static const std::unordered_set<std::string_view> without = {
        "visit",   "refuel", "work",     "start", "stop",    "begin",    "end",         "finish",  "reply",
        "answer",  "wait",   "call",     "read",  "eat",     "help",     "inform",      "tell",    "contact",
        "study",   "drive",  "rest",     "apply", "look",    "know",     "understand",  "think",   "have",
        "do",      "exit",   "speak",    "say",   "consult", "drink",    "write",       "notify",  "report",
        "operate", "act",    "pay",      "order", "talk",    "affect",   "participate", "respond", "discuss",
        "explain", "click",  "sit",      "park",  "search",  "ask",      "request",     "let",     "type",
        "confirm", "tap",    "cancel",   "shoot", "take",    "practice", "restart",     "switch",  "sew",
        "measure", "sign",   "continue", "reach", "strive",  "iron",     "vacuum",      "clean",   "exceed",
        "meet",    "gather"};
    const bool isReaders = clause.form == ClauseForm::Finite || clause.form == ClauseForm::Gerund;
    const bool isTheProduct = isReaders && clause.verb != "save" && kind.subject == u"I" && lastPredicate() &&
                              (lastPredicate()->ending.polite || lastPredicate()->ending.request) &&
                              (lastPredicate()->place != clause.predicate.place ||
                               (clause.verb == "use" && clause.shown.potential)) &&
                              clause.predicate.ending.joint != "てから" && !clause.predicate.ending.honors &&
                              !clause.predicate.ending.past && !clause.shown.easyTo && !clause.shown.hardTo &&
                              !isOneOf(clause.verb, {"connect", "back up", "spill"}) &&
                              (!clause.roles.subject || isActor(*clause.roles.subject)) &&
                              reader() == u"you"; // 使わないときは
    const bool isOffered = clause.shown.desire && clause.shown.question && !clause.predicate.ending.desire;
    const bool isKnown = !lastThing.empty() || isTheProduct ||
                         isOffered || // 絶対に触らないでください: what the manual is about
                         (clause.form == ClauseForm::Imperative && !clause.predicate.ending.please &&
                          !clause.predicate.ending.could && clause.predicate.ending.joint != "てから");
    return isKnown && clause.predicate.part == Part::Verb && clause.predicate.needsObject &&
           !clause.shown.passive && !clause.asksObject && clause.form != ClauseForm::Relative &&
           style.object.empty() && kind.subject == u"I" && !without.contains(clause.verb) &&
           clause.verb != "be" && !(clause.verb == "set" && !clause.ways.empty()) &&
           !(isOneOf(clause.verb, {"touch", "lock"}) && clause.has("に")) && // 届くように設定する
           (clause.verb.find(' ') == std::string::npos || isSeparable(clause.verb) ||
            isOneOf(clause.verb, {"dispose of", "refer to", "make use of"})) &&
           !clause.roles.topic &&
           (!clause.wording || isSeparable(clause.verb) || clause.predicate.ending.othersDo);
}

// Who is told, lent or given something, where English must name him
void Grammar::sayPerson(Clause& clause, English& said) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const std::string& verb = clause.verb;
    const std::optional<Nominal>& object = clause.roles.object;
    const bool isMine = kind.subject == u"I";
    if (clause.agent)
        said.say(asObject(*clause.agent)).say(platform::fromUtf8(lemmaOf(predicate)), predicate.number);
    const bool suppliesObject = !object && !style.object.empty() && verb != "tell" && verb != "teach";
    if (isForMe(clause) && !suppliesObject)
        said.say(u"me", predicate.number);
    // "ご連絡ください": English names who is contacted.
    const bool needsPerson = isOneOf(verb, {"contact", "call", "inform", "notify", "invite"}) && !object &&
                             !clause.shown.passive &&
                             (verb == "invite" || !clause.has([](const Nominal& part) {
                                 return isOneOf(part.particle, {"に", "へ", "まで"}) && !part.time &&
                                        part.head && !hasPreposition(lemmaOf(*part.head));
                             }));
    const bool isGerund = clause.form == ClauseForm::Gerund;
    const bool isOwnWord = clause.form == ClauseForm::Finite && !clause.roles.subject && ending.polite &&
                           (clause.person == Person::First ||
                            predicate.base == "お知らせ"); // 住所が変わりましたので、お知らせします
    if (needsPerson && ending.honors && !ending.request && isMine) // お招きいただき
        said.say(u"us", predicate.number);
    else if (needsPerson && (ending.request || ending.offers || isGerund || isOwnWord) && isMine)
        said.say((ending.offers || isOwnWord) && !ending.request && !isGerund ? u"you"
                 : ending.please || isGerund                                  ? u"us"
                                                                              : u"me",
                 predicate.number);
    if (verb == "ask" && object && object->bare && object->core.pieces.text().starts_with(u"wh"))
        if (const std::optional<Nominal> asked = clause.take("に"))
            said.say(asObject(*asked));
    const bool isNews =
        isOneOf(verb, {"inform", "notify"}) && object && !isPerson(*object) && !clause.shown.passive;
    if (isNews) { // 結果を担当者に知らせる: "inform the person of the result"
        const std::optional<Nominal> told = clause.take(isToPerson);
        said.say(told                                     ? asObject(*told)
                 : ending.request || ending.byOthers      ? English(u"us", predicate.number)
                 : !clause.roles.subject || ending.offers ? English(u"you", predicate.number)
                                                          : English());
        if (told || ending.request || ending.byOthers || !clause.roles.subject || ending.offers)
            said.say(u"of", predicate.number);
    }
}

// 辞書を貸してください: "lend me the dictionary"
bool Grammar::isForMe(const Clause& clause) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    return (ending.request || predicate.base == "くださる" || ending.byOthers) &&
           predicate.base != "与える" && kind.subject == u"I" && clause.form != ClauseForm::Relative &&
           isOneOf(clause.verb, {"tell", "teach", "show", "lend", "give", "send"}) &&
           (clause.roles.object || !style.object.empty() || clause.verb == "tell") && !clause.has("に") &&
           !clause.has("へ");
}

namespace {

// "put it on", "bring your hand close": the last word of the verb stands behind the object.
void insertObject(const English& object, std::string_view verb, English& said)
{
    const bool isShort =
        object.pieces.list.size() == 1 &&
        isOneOf(platform::toUtf8(object.pieces.text()), {"it", "them", "me", "him", "her", "us", "you"});
    const auto result = std::ranges::find_if(resultWords, [&](std::string_view ending) {
        return verb.ends_with(ending) && verb.size() > ending.size();
    });
    const bool isResult = result != std::end(resultWords);
    const Text last = platform::fromUtf8(isResult ? *result : verb.substr(verb.rfind(' ') + 1));
    const bool isSplit = !said.empty() && (isResult || (isShort && isSeparable(verb))) &&
                         said.pieces.list.back().text.ends_with(u" " + last);
    if (!isSplit) {
        said.say(object);
        return;
    }
    Piece& verbs = said.pieces.list.back();
    const int word = verbs.word;
    verbs.text.resize(verbs.text.size() - last.size() - 1);
    said.say(object).say(last, word);
}

} // namespace

void Grammar::sayObject(Clause& clause, English& said) const
{
    const JapaneseWord& predicate = clause.predicate;
    const Ending& ending = predicate.ending;
    const std::string& verb = clause.verb;
    const std::optional<Nominal>& object = clause.roles.object;
    const bool isGift = isForMe(clause);
    sayPerson(clause, said);
    if (object && verb.starts_with("carry out "))
        said.say(u"of");
    const bool isExcess = ending.excess && predicate.part == Part::Verb;
    if (isExcess && !clause.ways.empty()) // 強く閉めすぎる
        clause.ways.back() = English(u"too", predicate.number).say(clause.ways.back());
    const bool isAmount = isOneOf(verb, {"put", "put in", "insert", "use", "eat", "drink", "add", "pour",
                                         "take", "load", "apply", "buy", "make", "have", "spend", "fill"});
    if (object && isExcess && clause.ways.empty() && isAmount) { // 洗剤を入れすぎる
        Nominal much = *object;
        much.before = English(personOf(much) == Person::Plural ? u"too many" : u"too much", predicate.number)
                          .say(much.before);
        much.determined = true;
        said.say(whole(much));
    } else if (object) {
        const bool isRegretted = verb == "apologize" && !object->core.pieces.text().starts_with(u"that");
        const bool isRoad = isOneOf(verb, {"drive", "run", "walk"}) && object->head &&
                            (object->head->base.ends_with("道") || object->head->base.ends_with("道路") ||
                             object->head->base.ends_with("坂")); // 雪道を走る
        said.say(verb == "wait" || predicate.base == "申し込む" || isRegretted ? u"for"
                 : isRoad                                                      ? u"on"
                 : verb == "make a mistake"                                    ? u"in"
                                                                               : u"");
        const bool indefinite = isOneOf(verb, {"have", "buy", "want", "make", "create", "write", "need",
                                               "purchase", "cause", "contain", "add", "establish", "draw",
                                               "attach", "hold", "request", "require", "wear"});
        const bool isAnyOne = isNewThing(*object) && // 熱い液体を入れない, 柔らかい布を使う
                              ((clause.form == ClauseForm::Imperative && ending.negative) ||
                               isOneOf(verb, {"use", "wear", "prepare", "choose"}));
        insertObject(
            asObject(*object, (indefinite && object->particle != "は" && !(changesNext && verb == "make")) ||
                                  isAnyOne),
            verb, said);
        if (isExcess && clause.ways.empty()) // ねじを締めすぎる
            said.say(u"too much", predicate.number);
    } else if (takesNamedThing(clause)) { // 雪が積もったら、取り除きます: "remove it"
        insertObject(English(lastThing.empty() ? Text(u"it") : lastThing, predicate.number), verb, said);
    } else if (predicate.part == Part::Verb && clause.form != ClauseForm::Relative && !style.object.empty() &&
               !clause.shown.passive && !clause.asksObject &&
               (predicate.needsObject || isOneOf(verb, {"use", "buy", "send"})) &&
               !isOneOf(verb, {"help", "call", "inform", "contact", "reply", "tell", "teach", "notify",
                               "support"})) {
        said.say(style.object);
        if (isGift && verb != "tell" && verb != "teach") // "send it to me"
            said.say(u"to", predicate.number).say(u"me", predicate.number);
    }
}

// Adverbs, and all with a preposition.
void Grammar::sayCircumstances(Clause& clause, English& said) const
{
    std::vector<Nominal>& parts = clause.parts;
    if (!clause.roles.object && !clause.shown.passive &&
        clause.verb != "be") // "contact the police immediately"
        for (auto part = parts.begin(); part != parts.end(); ++part)
            if (isOneOf(part->particle, {"に", "へ"}) && !part->time && part->head &&
                part->head->part == Part::Noun && !hasPreposition(lemmaOf(*part->head)) &&
                prepositionFor(*part, clause.verb, false).empty()) {
                said.say(asObject(*part));
                parts.erase(part);
                break;
            }
    // The last one said comes first, but "from Monday to Friday" keeps its order.
    for (std::size_t i = 0; i + 1 < parts.size(); ++i)
        if (parts[i].particle == "から" && isOneOf(parts[i + 1].particle, {"まで", "にかけて"}))
            std::swap(parts[i], parts[i + 1]);
    if (clause.predicate.ending.excess && clause.predicate.part == Part::Verb && !clause.roles.object &&
        clause.ways.empty())
        said.say(u"too much", clause.predicate.number);
    const bool isSaidTwice = std::ranges::any_of(clause.ways, [&](const English& way) { // もう一度…し直す
        return way.pieces.text() == platform::fromUtf8(clause.predicate.way);
    });
    if (!clause.predicate.way.empty() && !isSaidTwice)
        said.say(platform::fromUtf8(clause.predicate.way), clause.predicate.number);
    const bool hasLimit = std::ranges::any_of(clause.ways, [&](const English& way) {
        return way.pieces.text().starts_with(u"until ") ||
               (clause.verb == "take" && way.pieces.text().starts_with(u"to ")); // 組み立てるのに30分かかる
    });
    for (auto part = parts.begin(); hasLimit && part != parts.end();) // 溶けるまで二時間かかる
        if (isSpan(*part) || (part->particle.empty() && part->head && part->head->counter)) {
            sayCircumstance(clause, *part, said);
            part = parts.erase(part);
        } else {
            ++part;
        }
    const auto isClause = [](const English& way) { // "without poking it with a needle"
        const Text text = way.pieces.text();
        constexpr std::ptrdiff_t ManyWords = 3;
        if (text.starts_with(u"without ") || text.starts_with(u"except ") || text.starts_with(u"unless "))
            return true;
        return (text.starts_with(u"without ") || text.starts_with(u"while ") || text.starts_with(u"with ")) &&
               std::ranges::count(text, u' ') >= ManyWords;
    };
    const auto become = std::ranges::find_if(parts, [&](const Nominal& part) {
        return clause.verb == "become" && isOneOf(part.particle, {"に", "と"}) && !part.time;
    });
    if (become != parts.end()) { // 有料修理となる: nothing stands between
        sayCircumstance(clause, *become, said);
        parts.erase(become);
    }
    std::ranges::stable_partition(clause.ways, [](const English& way) { // 温まるまで、強く踏まない
        const Text text = way.pieces.text();
        return !text.starts_with(u"until ") && !text.starts_with(u"even if ") &&
               !text.starts_with(u"by the time ");
    });
    for (const English& way : clause.ways) // "I thank you very much"
        if (!isClause(way))
            said.say(way.pieces.text() == u"very" && clause.complement.empty()
                         ? English(u"very much", clause.predicate.number)
                         : ownedBy(clause, way));
    for (auto part = parts.rbegin(); part != parts.rend(); ++part)
        sayCircumstance(clause, *part, said);
    for (const English& way : clause.ways)
        if (isClause(way))
            said.say(way);
}

// "at its own expense"
English Grammar::ownedBy(const Clause& clause, English way) const
{
    constexpr std::u16string_view Anyone = u"one's own";
    const std::optional<Nominal>& subject = clause.roles.subject;
    for (Piece& piece : way.pieces.list)
        if (const std::size_t place = piece.text.find(Anyone);
            place != Text::npos && (subject || !joinedSubject.empty()))
            piece.text.replace(place, Anyone.size(),
                               possessiveOf(subject ? pronounFor(*subject) : joinedSubject) + u" own");
    return way;
}

namespace {

// 掃除機で吸い取る: any will do
bool isTool(const Nominal& noun)
{
    return noun.head && noun.before.empty() && noun.behind.empty() &&
           isAmong(noun.head->base,
                   {"ドライバー", "クランプ", "掃除機",   "布",       "ケーブル", "ブラシ",     "はさみ",
                    "カッター",   "定規",     "針",       "ひも",     "テープ",   "スポンジ",   "タオル",
                    "ハンマー",   "やすり",   "レンチ",   "スパナ",   "ペンチ",   "ピンセット", "綿棒",
                    "フック",     "ロープ",   "スプーン", "しゃもじ", "ふきん",   "雑巾",       "ナイフ",
                    "包丁",       "棒",       "のこぎり", "ネジ",     "ねじ",     "釘",         "ワイヤー",
                    "ライター",   "フォーク"});
}

// "necessary for assembly"
bool isFitness(const English& complement)
{
    return isOneOf(platform::toUtf8(complement.pieces.text()),
                   {"necessary", "required", "suitable", "sufficient", "effective", "important", "useful",
                    "convenient", "harmful", "essential", "unsuitable", "optimal"});
}

} // namespace

void Grammar::sayCircumstance(const Clause& clause, const Nominal& given, English& said) const
{
    Nominal part = given;
    if (clause.verb == "be careful" && part.before.empty() &&
        part.core.pieces.text().find(u"following") == Text::npos) // やけどに気をつける: "of burns"
        makeGeneral(part);
    const bool isChange = clause.verb == "become" && isOneOf(part.particle, {"に", "と"});
    const bool isDifference =
        part.particle.empty() && part.head &&
        (isOneOf(part.head->base, {"%", "％", "パーセント", "ポイント", "週間", "日間", "か月"}) ||
         (part.head->counter && !isOneOf(part.head->base, {"回", "年", "年間"}))) &&
        isOneOf(clause.verb, {"extend",  "postpone", "raise",    "lower",      "cut",
                              "reduce",  "exceed",   "surpass",  "fall below", "increase",
                              "rise",    "fall",     "decrease", "grow",       "drop",
                              "decline", "delay",    "be late",  "be delayed", "be brought forward",
                              "move up", "shorten",  "push up",  "improve"});
    const std::string when = part.head && part.time ? lemmaOf(*part.head) : std::string();
    const bool isLasting = part.particle == "は" && part.head && part.head->counter && part.plural &&
                           part.head &&
                           isOneOf(part.head->base, {"時間", "分間", "日間", "週間"}); // 24時間は力をかけない
    if ((isSpan(part) || isLasting) && !isDifference &&
        !isOneOf(clause.verb, {"take", "last", "be", "pass", "require"}))
        said.say(u"for").say(whole(part));
    else if (part.particle == "は" && when.ends_with("day") && when[0] < 'a') // 日曜日は
        said.say(u"on", part.particleWord).say(whole(part));
    else if (part.particle == "は" && part.head && isOneOf(part.head->base, {"日", "当日"}) &&
             (!part.behind.empty() || part.core.pieces.list.size() > 2)) // 11月3日は
        said.say(u"on", part.particleWord).say(whole(part));             // 風の強い日は
    else if (part.particle.empty() && part.time && !part.isRepeated && part.head && part.relation.empty() &&
             isOneOf(part.head->base, {"日", "月", "年", "時"}) && !part.plural) // 7月15日、会議を開く
        said.say(part.head->base == "日"   ? u"on"
                 : part.head->base == "時" ? u"at"
                                           : u"in",
                 part.particleWord)
            .say(whole(part));
    else if (isDifference) // "10%増加した"
        said.say(u"by", part.head->number).say(whole(part));
    else if (isOneOf(part.particle, {"", "は", "も"}))
        said.say(asObject(part));
    else if (part.particle == "まで" && part.time && !clause.has("から")) // 受付は17時までです
        said.say(u"until", part.particleWord).say(asObject(part));
    else if (clause.shown.perfect && isStart(part))
        said.say(u"since", part.particleWord).say(whole(part));
    else if (part.particle == "に" && part.head && part.head->group && clause.predicate.ending.passive &&
             isOneOf(clause.predicate.base, {"雇用", "採用", "買収", "管理", "運営"})) // 他の会社に雇用される
        said.say(u"by", part.particleWord).say(asObject(part));
    else if (clause.shown.passive && clause.predicate.ending.passive && isToPerson(part) &&
             !isOneOf(
                 clause.predicate.base,
                 {"支給", "与える", "渡す",   "送る",     "支払う",     "贈る", "提供",   "通知",
                  "配る", "配布",   "限る",   "交付",     "説明",       "返す", "伝える", "知らせる",
                  "請求", "貸す",   "届ける", "引き渡す", "報告",       "公開", "開示",   "付与",
                  "返還", "提出",   "移転",   "留保",     "譲渡",       "寄付", "転送",   "郵送",
                  "配送", "送信",   "発送",   "送付",     "連絡",       "案内", "配達",   "配信",
                  "提示", "紹介",   "販売",   "委託",     "割り当てる", "適用", "課す"})) // 誰かに割られた
        said.say(u"by", part.particleWord).say(asObject(part));
    else if (clause.shown.passive && isToPerson(part) && clause.verb == "notify") // 結果は本人に通知される
        said.say(u"to", part.particleWord).say(asObject(part));
    else if (part.particle == "に" && isFitness(clause.complement))
        said.say(u"for", part.particleWord).say(asObject(part)); // 組み立てには工具が必要です
    else
        said.say(prepositionFor(part, clause.verb, clause.roles.object.has_value()), part.particleWord)
            .say(isChange && part.before.empty() && (!qualityOf(part).empty() || part.adjective)
                     ? (part.adjective ? part.core : English(qualityOf(part), part.head->number))
                     : asObject(part, isChange || (part.particle == "で" && isTool(part)) ||
                                          (isNewThing(part) && isOneOf(part.particle, {"で", "に", "と"}))));
}

// "you" and "did buy" are "did you buy".
English Grammar::asked(const English& subject, const English& verbs) const
{
    English question;
    bool first = true;
    for (const Piece& piece : verbs.pieces.list) {
        if (piece.text == u" ")
            continue;
        const std::size_t helper = first ? piece.text.find(u' ') : Text::npos; // "were late", "do not"
        question.say(piece.text.substr(0, helper), piece.word);
        if (first)
            question.say(subject);
        if (helper != Text::npos)
            question.say(piece.text.substr(helper + 1), piece.word);
        first = false;
    }
    return question;
}

// What a question asks for, which English says first: "where", "which book".
English Grammar::askedFor(std::vector<Nominal>& parts)
{
    English question = std::exchange(questionWord, {});
    const auto part = std::ranges::find_if(parts, &Nominal::asks);
    if (part == parts.end())
        return question;
    question.say(whole(*part));
    parts.erase(part);
    return question;
}

// What "be" links to the subject: a noun with だ, which is the last thing said, or an adjective.
English Grammar::complementOf(const JapaneseWord& predicate, std::vector<Nominal>& parts)
{
    if (predicate.part == Part::Verb)
        return {};
    if (!parts.empty() && parts.back().head && parts.back().head->place == predicate.place) {
        const Nominal noun = std::move(parts.back());
        parts.pop_back();
        if (noun.relation == "中" && isEvent(noun.head->base == "中" ? words[at - 1].base : noun.head->base))
            return English(u"in").say(whole(noun, true)); // 会議中です
        if (noun.relation == "中" && isOneOf(noun.head->base, {"電話", "通話"}))
            return English(u"on the phone", noun.head->number); // 電話中です
        const Text activity = noun.core.pieces.text();
        if (noun.relation == "中" &&
            (activity.find(u"trip") != Text::npos || activity.find(u"vacation") != Text::npos))
            return English(u"on").say(whole(noun, true));                 // 出張中です
        if (isOneOf(noun.relation, {"前", "後", "以前", "以後", "以降"})) // 発送前であれば
            return English(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun));
        const Text rest = noun.behind.pieces.text();
        if (isOneOf(noun.head->base, {"もの", "物"}) && noun.before.empty() &&
            noun.core.pieces.list.size() == 1 &&
            (rest.starts_with(u"under ") || rest.starts_with(u"for ") || rest.starts_with(u"about ")))
            return noun.behind; // 画面は開発中のものです
        const bool isUse = noun.head->base.ends_with("用") && noun.head->base.size() > 6 &&
                           noun.behind.empty() && !noun.head->action &&
                           noun.core.pieces.list.size() == 1; // この製品は家庭用です
        Text quality = qualityOf(noun);
        if (isUse && !quality.empty() && !hasPreposition(platform::toUtf8(quality)))
            return English(u"for").say(quality, noun.head->number).say(u"use");
        if (!quality.empty() && noun.before.empty() && noun.behind.empty())
            return {std::move(quality), noun.head->number};
        return whole(noun, !noun.adjective && noun.behind.empty());
    }
    English adjective = textOf(predicate);
    const bool isPreferred = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.surface == u"のほうが" || word.surface == u"の方が";
    });
    const auto isShare = [](const Nominal& part) {
        return part.particle.empty() && part.head &&
               isOneOf(part.head->base, {"割", "%", "％", "パーセント"});
    };
    const auto share = std::ranges::find_if(parts, isShare);
    const bool isAmount = share != parts.end() && isOneOf(predicate.base, {"多い", "少ない"});
    if (isAmount) // 消費電力が30%少ない
        adjective = English(predicate.base == "多い" ? u"high" : u"low", predicate.number);
    const bool isCompared =
        isAmount ||
        (share != parts.end() && std::ranges::any_of(parts, [](const Nominal& part) {
             return isOneOf(part.particle, {"に比べて", "と比べて", "に比べ", "と比べ", "と比較して"});
         }));
    if (isPreferred || isCompared || std::ranges::find(parts, "より", &Nominal::particle) != parts.end())
        adjective = comparative(adjective);
    if (isCompared) { // 他社と比べて二割ほど高い
        adjective = English(share->core).say(adjective);
        parts.erase(share);
    }
    if (predicate.ending.excess)
        adjective = English(u"too").say(adjective);
    return std::exchange(modifier, {}).say(adjective); // "very" good
}

// 誰も and 何も with a verb that denies are "nobody" and "nothing", and the verb denies no more.
bool Grammar::denyWithNoun(std::vector<Nominal>& parts, std::string_view verb, bool isPassive) const
{
    for (Nominal& part : parts) // いずれの当事者も…負わない
        if (!part.before.empty() && part.before.pieces.list.front().text == u"either" &&
            isOneOf(part.particle, {"も", "は"})) {
            part.before.pieces.list.front().text = u"neither";
            return true;
        }
    const auto found = std::ranges::find_if(parts, [](const Nominal& part) {
        return part.particle == "も" && part.head && isOneOf(part.head->base, {"誰", "だれ", "何"});
    });
    if (found == parts.end())
        return false;
    const bool isThing = found->head->base == "何";
    found->core = English(isThing ? u"nothing" : u"nobody", found->head->number);
    if (!isPassive && isThing && !isOneOf(verb, {"be", "exist", "happen", "occur", "change"}))
        found->particle = "を";
    return true;
}

} // namespace translation::je
