// Which English verb is meant, as the noun beside the Japanese one tells: 煙が出る, 薬を飲む
#include "outside/translation_server/je_grammar.h"

#include "platform/text/cp932.h"

#include <algorithm>

namespace translation::je {

namespace {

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
    {"する", Subject, {"音", "異音", "異臭", "物音", "雑音", "感じ", "気"}, u"occur"},
    {"する", Subject, {"臭い", "匂い", "におい", "香り", "味", "声"}, u"be"},
    {"飲む", Object, {"薬", "錠剤", "お薬"}, u"take"},
    {"立つ", Object, {"席"}, u"leave"},
    {"止める", Object, {"息"}, u"hold"},
    {"閉じる", Object, {"目", "口"}, u"close"},
    {"守る", Object, {"時間"}, u"keep to"},
    {"代わる", Object, {"席"}, u"change"},
    {"取る", Object, {"チケット", "切符"}, u"get"},
    {"振る", Object, {"塩", "こしょう", "粉"}, u"sprinkle"},
    {"かける", Object, {"しょうゆ", "醤油", "ソース", "ドレッシング"}, u"pour"},
    {"抜く", Object, {"朝ご飯", "朝食", "昼食", "昼ご飯", "夕食"}, u"skip"},
    {"詰まる", Subject, {"予定", "スケジュール"}, u"be full"},
    {"詰まる", Subject, {"鼻"}, u"be stuffed up"},
    {"出る", Subject, {"虹"}, u"appear"},
    {"つける", Object, {"暖房", "冷房", "エアコン", "テレビ", "電気", "ラジオ"}, u"turn on"},
    {"取り込む", Object, {"洗濯物"}, u"bring in"},
    {"借りる", Object, {"部屋", "家", "アパート", "車"}, u"rent"},
    {"する", Object, {"食事", "話"}, u"have"},
    {"する", Object, {"散歩", "旅行"}, u"take"},
    {"する", Object, {"質問"}, u"ask"},
    {"する",
     Object,
     {"説明", "回答", "返事", "返答", "指示", "報告", "助言", "アドバイス", "評価", "対応"},
     u"give"},
    {"する", Object, {"変更", "修正", "調整", "発表", "提案", "約束", "発言", "選択", "判断"}, u"make"},
    {"破る", Object, {"紙", "服", "手紙", "袋", "ページ"}, u"tear"},
    {"切れる", Subject, {"電話"}, u"be cut off"},
    {"遅れる", Subject, {"時計"}, u"be slow"},
    {"進む", Subject, {"時計"}, u"be fast"},
    {"飛ぶ", Object, {"空"}, u"fly in"},
    {"落ちる", Subject, {"雷"}, u"strike"},
    {"出る", Subject, {"涙"}, u"come"},
    {"潰す", Object, {"時間", "暇"}, u"kill"},
    {"つぶす", Object, {"時間", "暇"}, u"kill"},
    {"つく", Object, {"ため息"}, u"give"},
    {"受ける", Object, {"授業"}, u"take"},
    {"炊く", Object, {"ご飯", "ごはん", "米"}, u"cook"},
    {"出す", Object, {"舌"}, u"stick out"},
    {"出る", Subject, {"芽", "月", "星"}, u"come out"},
    {"出る", Subject, {"お化け", "幽霊", "熊", "虫"}, u"appear"},
    {"出る", Subject, {"ボーナス", "手当", "賞与"}, u"be paid"},
    {"沈む", Subject, {"日", "太陽"}, u"set"},
    {"昇る", Subject, {"日", "太陽", "月"}, u"rise"},
    {"のぼる", Subject, {"日", "太陽", "月"}, u"rise"},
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
    {"出る", Subject, {"バス", "電車", "列車", "船", "便"}, u"leave"},
    {"出す", Object, {"音", "声", "大声", "騒音", "物音"}, u"make"},
    {"かかる", Subject, {"指"}, u"cover"},
    {"出す",
     Object,
     {"カード", "切符", "免許証", "パスポート", "保険証", "チケット", "身分証明書", "会員証", "学生証",
      "クーポン"},
     u"show"},
    {"出す", Object, {"宿題", "レポート", "願書"}, u"hand in"},
    {"取る", Object, {"塩", "醤油", "しょうゆ", "砂糖", "ソース"}, u"pass"},
    {"取る", Object, {"免許", "資格", "ビザ"}, u"get"},
    {"する", Object, {"テニス", "サッカー", "野球", "ゴルフ", "卓球", "ゲーム", "トランプ"}, u"play"},
    {"見る", Object, {"映画", "テレビ", "試合", "ドラマ", "番組", "アニメ", "動画"}, u"watch"},
    {"見る", Object, {"夢"}, u"have"},
    {"差す", Object, {"傘"}, u"put up"},
    {"立てる", Object, {"計画", "予定"}, u"make"},
    {"入れる", Object, {"お茶", "コーヒー", "紅茶"}, u"make"},
    {"下ろす", Object, {"お金", "預金", "貯金"}, u"withdraw"},
    {"聞く", Object, {"音楽", "ラジオ", "話", "曲", "講義", "歌", "説明"}, u"listen to"},
    {"聞く", Object, {"名前", "住所", "電話番号", "値段", "理由", "予定"}, u"ask for"},
    {"磨く", Object, {"歯"}, u"brush"},
    {"かける", Object, {"眼鏡", "めがね", "サングラス"}, u"wear"},
    {"回る", Object, {"世界", "国", "街", "町"}, u"travel around"},
    {"破る", Object, {"約束", "規則", "記録"}, u"break"},
    {"やめる", Object, {"会社", "仕事", "学校", "大学", "アルバイト"}, u"quit"},
    {"やめる", Object, {"たばこ", "タバコ", "酒", "お酒"}, u"give up"},
    {"汚す", Object, {"空気", "川", "海", "環境"}, u"pollute"},
    {"返す", Object, {"借金"}, u"pay back"},
    {"飛ばす", Subject, {"屋根", "帽子", "看板", "洗濯物"}, u"blow off"},
    {"折る", Object, {"腕", "足", "骨", "指"}, u"break"},
    {"する", Object, {"間違い", "失敗", "ミス"}, u"make"},
    {"考える", Object, {"方法", "計画", "対策", "案", "問題", "将来"}, u"think about"},
    {"持つ", Object, {"荷物"}, u"carry"},
    {"流す", Subject, {"橋", "家", "車"}, u"wash away"},
    {"さす", Object, {"傘"}, u"put up"},
    {"話す", Object, {"こと", "件"}, u"tell"},
    {"かく", Object, {"絵", "図", "地図"}, u"draw"},
    {"かく", Object, {"字", "手紙", "名前"}, u"write"},
    {"やむ", Subject, {"雨", "雪", "風"}, u"stop"},
    {"止む", Subject, {"雨", "雪", "風"}, u"stop"},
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
     {"全額", "会費", "送料", "手数料", "料金", "費用", "代金", "実費", "配送料", "キャンセル料", "追加料金",
      "罰金"},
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
    {"受ける", Object, {"払い", "返品", "注文", "キャンセル", "依頼", "申し込み", "予約", "交換"}, u"accept"},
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
    {"消える", Subject, {"信号", "火", "明かり", "ランプ", "電気", "照明", "炎"}, u"go out"},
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
    {"流す", Object, {"広告", "テレビ広告", "CM", "コマーシャル"}, u"run"},
    {"流す", Object, {"音楽", "曲", "アナウンス"}, u"play"},
    {"研ぐ", Object, {"米", "お米"}, u"wash"},
    {"とぐ", Object, {"米", "お米"}, u"wash"},
    {"流出", Subject, {"情報", "個人情報", "データ", "機密"}, u"leak"},
    {"かける", Object, {"ロック", "チャイルドロック", "鍵", "カギ"}, u"set"},
    {"出す", Object, {"結論"}, u"reach"},
    {"迎える", Object, {"ピーク", "最盛期"}, u"reach"},
    {"損傷", Subject, {}, u"be damaged"},
    {"破損", Subject, {}, u"be damaged"},
    {"遅延", Subject, {}, u"be delayed"},
    {"上がる", Subject, {"意見", "声", "要望", "反対意見"}, u"be raised"},
    {"出す", Subject, {"意見", "提案", "要望", "質問"}, u"express"},
    {"出す", Subject, {"案"}, u"propose"},
    {"出す", Object, {"意見", "提案", "要望"}, u"give"}};

} // namespace

// 乾電池 is a 電池, too.
bool isAmong(std::string_view noun, std::initializer_list<std::string_view> nouns)
{
    constexpr std::size_t TwoCharacters = 6; // bytes
    return std::ranges::any_of(nouns, [&](std::string_view known) {
        return noun == known || (known.size() >= TwoCharacters && noun.ends_with(known));
    });
}

// "raise" for 立てる with ワイパー; empty when the object says nothing special.
std::u16string_view wordingOf(std::string_view verb, std::string_view object)
{
    const auto wording = std::ranges::find_if(wordings, [&](const Wording& known) {
        return known.verb == verb && known.isObject && isAmong(object, known.nouns);
    });
    return wording == std::end(wordings) ? std::u16string_view() : wording->english;
}

// 所有権は売主にある, 原因は設定にある
void Grammar::sayWhoseRight(Clause& clause) const
{
    const auto& [subject, object, topic] = clause.roles;
    if (clause.predicate.base != "ある" || object || subject || !topic || !topic->head || !clause.has("に"))
        return;
    if (isAmong(topic->head->base, {"所有権", "著作権", "権利", "権限", "知的財産権"}))
        clause.sayWith(u"belong to", "belong to");
    else if (isOneOf(topic->head->base, {"責任", "過失", "原因"}))
        clause.sayWith(u"lie with", "lie with");
    else
        return;
    clause.roles.object = clause.take("に");
}

// 従業員が欠勤した場合は、解雇することがある: he does not dismiss, he is dismissed.
void Grammar::doToActor(Clause& clause) const
{
    auto& [subject, object, topic] = clause.roles;
    clause.shown.passive = true;
    if (subject || topic || lastActor.empty())
        return;
    subject.emplace();
    subject->core = English(lastActor);
    subject->particle = "が";
    subject->bare = true;
}

// 煙が出る, 薬を飲む: the noun tells which English verb is meant.
void Grammar::wordBesideNoun(Clause& clause) const
{
    const auto& [subject, object, topic] = clause.roles;
    sayWhoseRight(clause);
    if (clause.predicate.base == "請求" && clause.predicate.ending.passive && object) {
        clause.sayWith(u"be charged", "be charged"); // 違約金を請求される
        clause.shown.passive = false;
        return;
    }
    if (takeSense(clause))
        return;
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
    if (clause.predicate.base == "了承" &&
        clause.predicate.ending.request) // キャンセルできませんので、ご了承ください
        clause.sayWith(u"understand", "understand");
    if (!object && clause.predicate.part == Part::Verb && isRules &&
        isOneOf(clause.predicate.base, {"解雇", "除名", "懲戒", "懲戒解雇"}))
        doToActor(clause); // 欠勤した場合は、解雇することがある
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

} // namespace translation::je
