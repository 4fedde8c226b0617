// Who is meant where Japanese names nobody: the reader of a manual, the writer of a letter, or a thing.
#include "outside/translation_server/je_experience.h"
#include "outside/translation_server/je_grammar.h"
#include "outside/translation_server/je_omitted_subjects.h"
#include "outside/translation_server/je_promises.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace translation::je {

namespace {

using Words = std::unordered_set<std::string_view>;

// What people tell of themselves; in a manual nobody is asked to do it.
const Words ownActions = {"押印",
                          "捺印",
                          "失礼",
                          "休む",
                          "歩く",
                          "立つ",
                          "お会い",
                          "好き",
                          "嫌い",
                          "気に入る",
                          "おごる",
                          "入会",
                          "退会",
                          "許す",
                          "雨宿り",
                          "大泣き",
                          "妊娠",
                          "日焼け",
                          "質問",
                          "早起き",
                          "仕事",
                          "無駄遣い",
                          "夜更かし",
                          "留守番",
                          "思い出す",
                          "同意",
                          "賛成",
                          "納得",
                          "通勤",
                          "通学",
                          "合格",
                          "卒業",
                          "入学",
                          "結婚",
                          "離婚",
                          "入院",
                          "退院",
                          "旅行",
                          "留学",
                          "就職",
                          "緊張",
                          "感動",
                          "興奮",
                          "安心",
                          "後悔",
                          "反省",
                          "失敗",
                          "我慢",
                          "仲直り",
                          "遠慮",
                          "転職",
                          "遅刻",
                          "寝坊",
                          "朝寝坊",
                          "散歩",
                          "買い物",
                          "料理",
                          "昼寝",
                          "帰省",
                          "引っ越し",
                          "食べる",
                          "飲む",
                          "過ごす",
                          "寝る",
                          "眠る",
                          "行く",
                          "来る",
                          "買う",
                          "働く",
                          "勉強",
                          "思う",
                          "考える",
                          "知る",
                          "好む",
                          "住む",
                          "会う",
                          "遊ぶ",
                          "歌う",
                          "泳ぐ",
                          "走る",
                          "話す",
                          "聞く",
                          "言う",
                          "着る",
                          "起きる",
                          "帰る",
                          "習う",
                          "借りる",
                          "貸す",
                          "売る",
                          "愛する",
                          "信じる",
                          "感じる",
                          "願う",
                          "祈る",
                          "望む",
                          "読む",
                          "払う",
                          "支払う",
                          "認める",
                          "分かる",
                          "わかる",
                          "参る",
                          "伺う",
                          "存じる",
                          "申す",
                          "申し上げる",
                          "期待",
                          "希望",
                          "感謝",
                          "謝る",
                          "詫びる",
                          "喜ぶ",
                          "検討",
                          "対応",
                          "返信",
                          "返事",
                          "回答",
                          "報告",
                          "連絡",
                          "提案",
                          "発送",
                          "送付",
                          "添付",
                          "出荷",
                          "納品",
                          "手配",
                          "訪問",
                          "出席",
                          "参加",
                          "欠席",
                          "出張",
                          "依頼",
                          "注文",
                          "購入",
                          "承る",
                          "協力",
                          "努力",
                          "努める",
                          "支援",
                          "探す",
                          "迎える",
                          "断る",
                          "辞退",
                          "決定",
                          "贈る",
                          "差し上げる",
                          "お知らせ",
                          "約束",
                          "教える",
                          "手伝う",
                          "書く",
                          "作る",
                          "欲しい",
                          "ほしい",
                          "覚える",
                          "忘れる",
                          "お願い",
                          "相談",
                          "学ぶ",
                          "伝える",
                          "尊敬",
                          "信頼",
                          "応援",
                          "招待",
                          "求める",
                          "受け取る",
                          "いただく",
                          "もらう",
                          "乗る",
                          "answer the phone",
                          "電話",
                          "メモ",
                          "やめる",
                          "諦める",
                          "あきらめる",
                          "知り合う",
                          "別れる",
                          "残業",
                          "がっかり",
                          "貯金",
                          "節約",
                          "読書",
                          "飼う",
                          "feel unwell",
                          "feel sick",
                          "沿う",
                          "応える",
                          "頼む",
                          "侮辱",
                          "骨折",
                          "付き添う",
                          "居眠り",
                          "入居",
                          "優勝",
                          "旅",
                          "win the championship",
                          "昇進",
                          "出会う",
                          "出勤",
                          "外出",
                          "見逃す",
                          "紛失",
                          "徹夜",
                          "禁酒",
                          "禁煙",
                          "自炊",
                          "なくす",
                          "落とす",
                          "やり直す",
                          "診る",
                          "see a doctor",
                          "lose your job",
                          "work overtime",
                          "go to work",
                          "勧める",
                          "薦める",
                          "楽しむ",
                          "弾く",
                          "ひく",
                          "死ぬ",
                          "話し合う",
                          "慣れる",
                          "なれる",
                          "発言",
                          "投票",
                          "訪ねる",
                          "満足",
                          "喧嘩",
                          "けんか",
                          "受験",
                          "勘違い",
                          "遠回り",
                          "寄り道",
                          "誤解",
                          "告白",
                          "デート",
                          "待ち合わせ",
                          "準備",
                          "集中",
                          "退職",
                          "勤務"};

// What a firm or an author tells of itself
const Words firmActions = {
    "建設",         "増設",     "新設",     "設立",       "出店",         "増強",        "推進",     "発行",
    "計上",         "据え置く", "見込む",   "申し受ける", "受け付ける",   "返金",        "値上げ",   "値下げ",
    "休業",         "改定",     "値引き",   "説明",       "紹介",         "解説",        "販売",     "製造",
    "提供",         "募集",     "実施",     "開催",       "開設",         "発売",        "発表",     "案内",
    "歓迎",         "採用",     "生産",     "取り扱う",   "扱う",         "目指す",      "述べる",   "輸出",
    "輸入",         "出版",     "運営",     "展開",       "論じる",       "閉店",        "開店",     "移転",
    "引き取る",     "公開",     "導入",     "創業",       "締め切る",     "do our best", "迎える",   "適用",
    "リニューアル", "回収",     "臨時休業", "waive",      "年末年始休業", "夏季休業",    "冬季休業", "表彰",
    "処分",         "撤去",     "支給",     "配達",       "発送",         "配送",        "返送",     "精算",
    "運行",         "順延",     "延期",     "郵送",       "収集",         "休館",        "休診",     "断水",
    "交付",         "給付",     "徴収",     "掲載",       "上映",         "上演",        "展示",     "増便",
    "減便",         "運休",     "派遣",     "補助",       "還元",         "抽選",        "審査",     "保有",
    "受け入れる",   "貸与",     "開館",     "閉館"};

// What people do, and no thing, though the verb has no object
const Words peoplesActions = {
    "両替",           "眠り込む",   "寝入る",     "うたた寝",     "飛び降りる",
    "飛び起きる",     "老ける",     "苦労",       "慌てる",       "照れる",
    "恥じる",         "憧れる",     "あこがれる", "あきる",       "横たわる",
    "寝転ぶ",         "寝転がる",   "もたれる",   "寄りかかる",   "よじ登る",
    "潜る",           "もぐる",     "潜り込む",   "凍える",       "咳き込む",
    "いびき",         "むせる",     "吐く",       "泣き叫ぶ",     "すすり泣く",
    "出て行く",       "駆けつける", "駆け寄る",   "立ち会う",     "通りかかる",
    "出くわす",       "巡り合う",   "話し合う",   "黙り込む",     "張り切る",
    "がんばる",       "踏ん張る",   "慣れ親しむ", "親しむ",       "仕える",
    "勤める",         "嫁ぐ",       "再婚",       "婚約",         "失恋",
    "浮気",           "病む",       "怪我",       "けが",         "やけど",
    "火傷",           "骨折",       "捻挫",       "気絶",         "失神",
    "食べ過ぎる",     "飲み過ぎる", "着飾る",     "化粧",         "歯磨き",
    "早寝",           "遊び回る",   "出歩く",     "歩き回る",     "走り回る",
    "さまよう",       "うろつく",   "うろうろ",   "割り込む",     "抱き合う",
    "乾杯",           "口論",       "言い争う",   "争う",         "戦う",
    "競う",           "優勝",       "敗れる",     "降参",         "挫折",
    "くじける",       "立ち直る",   "長生き",     "引きこもる",   "閉じこもる",
    "自立",           "上京",       "里帰り",     "帰郷",         "移住",
    "亡命",           "倹約",       "油断",       "躊躇",         "とまどう",
    "困惑",           "呆れる",     "あきれる",   "感心",         "感激",
    "苛立つ",         "いらだつ",   "嫉妬",       "ふざける",     "威張る",
    "いばる",         "気取る",     "すねる",     "ぐずる",       "懲りる",
    "深呼吸",         "立ち退く",   "演説",       "講演",         "落第",
    "留年",           "中退",       "退学",       "進級",         "出世",
    "再就職",         "アルバイト", "就く",       "会議",         "打ち合わせ",
    "面接",           "面談",       "着用",       "滑る",         "つまずく",
    "よろける",       "飲食",       "喫煙",       "点眼",         "洗顔",
    "洗髪",           "服薬",       "試着",       "記帳",         "来院",
    "発声",           "入園",       "入館",       "入室",         "入店",
    "入浴",           "来店",       "来場",       "来館",         "来社",
    "通行",           "立ち入る",   "駐車",       "停車",         "乗車",
    "降車",           "下車",       "乗り換える", "搭乗",         "着席",
    "起立",           "退席",       "退室",       "退場",         "避難",
    "登校",           "下校",       "早退",       "受診",         "通院",
    "外出",           "帰宅",       "外泊",       "宿泊",         "滞在",
    "転居",           "転校",       "進学",       "休憩",         "会食",
    "飲酒",           "運動",       "体操",       "応募",         "立候補",
    "投票",           "登山",       "遊泳",       "捕まる",       "無駄遣い",
    "着替える",       "握手",       "妊娠",       "日焼け",       "早起き",
    "夜更かし",       "留守番",     "酔っ払う",   "酔っぱらう",   "受かる",
    "寄る",           "入場",       "がっかり",   "びっくり",     "わくわく",
    "ワクワク",       "どきどき",   "ドキドキ",   "いらいら",     "イライラ",
    "のんびり",       "ほっと",     "うんざり",   "失望",         "感動",
    "緊張",           "安心",       "興奮",       "昼寝",         "徹夜",
    "寝坊",           "起床",       "就寝",       "通勤",         "通学",
    "昇進",           "引退",       "失業",       "出産",         "買い物",
    "散歩",           "料理",       "ジョギング", "熱中",         "集中",
    "挑戦",           "うなずく",   "微笑む",     "叫ぶ",         "騒ぐ",
    "怒鳴る",         "隠れる",     "引き返す",   "立ち上がる",   "立ち止まる",
    "振り返る",       "目覚める",   "悲しむ",     "苦しむ",       "恐れる",
    "怠ける",         "耐える",     "出会う",     "付き合う",     "別れる",
    "けんか",         "喧嘩",       "仲直り",     "助け合う",     "甘える",
    "生きる",         "帰省",       "入学",       "ダイエット",   "禁煙",
    "キャンプ",       "get hungry", "乗り遅れる", "太る",         "やせる",
    "痩せる",         "疲れる",     "転ぶ",       "泣く",         "笑う",
    "怒る",           "酔う",       "迷う",       "驚く",         "引っ越す",
    "結婚",           "離婚",       "卒業",       "入院",         "退院",
    "転職",           "就職",       "合格",       "遅刻",         "残業",
    "外食",           "帰国",       "留学",       "我慢",         "後悔",
    "間に合う",       "洗車",       "給油",       "改行",         "曲がる",
    "走行",           "発進",       "右折",       "左折",         "追い越す",
    "減速",           "加速",       "気付く",     "上る",         "近づく",
    "離れる",         "着く",       "到着",       "遅れる",       "行く",
    "来る",           "帰る",       "入る",       "出る",         "出かける",
    "起きる",         "寝る",       "眠る",       "働く",         "住む",
    "泊まる",         "休む",       "会う",       "話す",         "歩く",
    "走る",           "乗る",       "降りる",     "待つ",         "座る",
    "立つ",           "登る",       "泳ぐ",       "遊ぶ",         "急ぐ",
    "黙る",           "困る",       "慣れる",     "従う",         "欠勤",
    "休職",           "退職",       "出勤",       "勤務",         "入社",
    "加入",           "脱退",       "退会",       "辞任",         "就任",
    "頼る",           "気づく",     "勝つ",       "負ける",       "向かう",
    "参加",           "出席",       "欠席",       "出張",         "旅行",
    "勉強",           "食事",       "相談",       "連絡",         "訪問",
    "出発",           "成功",       "失敗",       "努力",         "注意",
    "賛成",           "反対",       "同意",       "合意",         "協力",
    "ログイン",       "ログアウト", "アクセス",   "クリック",     "タップ",
    "操作",           "作業",       "返信",       "回答",         "対応",
    "感謝",           "満足",       "参る",       "伺う",         "思う",
    "考える",         "分かる",     "わかる",     "知る",         "そうする",
    "誓う",           "頼む",       "申し込む",   "登録",         "同行",
    "面会",           "触る",       "触れる",     "さわる",       "手伝う",
    "ダブルクリック", "右クリック", "答える",     "応じる",       "努める",
    "悩む",           "学ぶ",       "通う",       "暮らす",       "過ごす",
    "渡る",           "逃げる",     "運転",       "違反",         "依頼",
    "終了",           "検索",       "設定",       "感電",         "転倒",
    "転落",           "転勤",       "異動",       "赴任",         "頑張る",
    "着任",           "退任",       "帰社",       "復帰",         "見学",
    "励む",           "退勤",       "心がける",   "退社",         "専念",
    "乗り降り",       "集まる",     "集合",       "いらっしゃる", "be away from the desk",
    "生まれる",       "並ぶ",       "練習",       "知り合う",     "帰ってくる",
    "帰って来る",     "戻ってくる", "戻って来る", "復習",         "予習",
    "拍手",           "冒険",       "育つ",       "受験",         "独立",
    "駆け込む",       "飛び込む",   "逃げ出す",   "駆け出す",     "走り出す",
    "歩き出す",       "泣き出す",   "笑い出す",   "立ち去る",     "座り込む",
    "寝込む",         "振り向く",   "立ち寄る",   "追いつく",     "乗り込む",
    "乗り越す",       "乗り過ごす", "寝過ごす",   "逃げ込む",     "歩き疲れる",
    "助かる",         "傷つく",     "実験",       "合流",         "加わる",
    "代わる",         "預金",       "チャット",   "遠回り",       "感染",
    "つかまる",       "うつむく",   "しゃがむ",   "ひざまずく",   "ためらう",
    "溺れる",         "おぼれる",   "近寄る",     "はしゃぐ",     "居眠り",
    "くしゃみ",       "あくび",     "お辞儀",     "挨拶",         "あいさつ",
    "デート",         "キス",       "家出",       "大喜び",       "大笑い",
    "一休み",         "見とれる",   "目が覚める", "夢中",         "戸惑う",
    "焦る",           "落ち込む",   "飛び乗る",   "駆け込む",     "駆け上がる",
    "逃げ出す",       "忍び込む",   "立ち尽くす", "飽きる"};

// Steps of an instruction whose verb has no object in Japanese
const Words steps = {"cut",
                     "divide",
                     "chop",
                     "slice",
                     "ゆでる",
                     "茹でる",
                     "蒸す",
                     "煮る",
                     "煮込む",
                     "炒める",
                     "揚げる",
                     "season",
                     "cover",
                     "serve",
                     "服用",
                     "進む",
                     "戻る",
                     "後退",
                     "前進",
                     "発進",
                     "停車",
                     "移る",
                     "移動",
                     "クリック",
                     "ダブルクリック",
                     "右クリック",
                     "タップ",
                     "ログイン",
                     "ログアウト",
                     "アクセス",
                     "触れる",
                     "登る",
                     "従う",
                     "待つ",
                     "接続",
                     "知らせる",
                     "伝える",
                     "問い合わせる",
                     "着替える",
                     "話しかける",
                     "座る",
                     "make a mark",
                     "drill a hole",
                     "apply the brakes",
                     "have it inspected",
                     "select",
                     "clear",
                     "release the shutter",
                     "apply force",
                     "turn upside down",
                     "fold in three",
                     "fold in half",
                     "rest",
                     "take a break",
                     "turn off the heat",
                     "point downward",
                     "point upward"};

// What no thing does, though は marks one: ニスは、薄く塗る作業を繰り返します
const Words handwork = {
    "使う",     "使用",     "交換",     "かぶる",     "着る",       "履く",       "はく",
    "繰り返す", "塗る",     "入れる",   "開ける",     "外す",       "取り付ける", "締める",
    "差し込む", "拭く",     "洗う",     "貼る",       "引く",       "回す",       "置く",
    "載せる",   "混ぜる",   "加える",   "巻く",       "付ける",     "つける",     "押す",
    "抜く",     "捨てる",   "選ぶ",     "折る",       "切る",       "研ぐ",       "磨く",
    "縫う",     "通す",     "かぶせる", "はめる",     "敷く",       "結ぶ",       "絞る",
    "つなぐ",   "合わせる", "替える",   "入れ替える", "取り替える", "張り替える", "詰め替える"};

// Works on a single word next to a particle, while the overload for Nominal further down judges a
// whole noun phrase. The flags of the word decide first; the ending たち catches plurals such as
// 学生たち even where no flag is set.
bool isActor(const JapaneseWord& word)
{
    // A pronoun counts as an actor unless it points at a thing or a place. The overload for
    // Nominal leaves out fewer pronouns, so ここ can be an actor there and not here; keep this in
    // mind before joining the two.
    return word.person || word.group || word.name || word.base.ends_with("たち") ||
           (word.pronoun && !isOneOf(word.base, {"これ", "それ", "あれ", "ここ", "そこ", "何"}));
}

// この装置は、信号を受信して処理します: it does so itself.
bool isMachine(std::string_view word)
{
    // Compared with the end of the word, so that compounds need no entry of their own: 洗濯機 is
    // found through 機, 加湿器 through 器. The endings of one character reach far, and a word caught by
    // them that is no machine has to be excluded below.
    static constexpr std::string_view endings[] = {
        "装置",     "機器",         "機械",       "機",       "器",     "システム", "プログラム",
        "ソフト",   "ソフトウェア", "アプリ",     "サーバー", "製品",   "機能",     "部",
        "センサー", "カメラ",       "プリンター", "ロボット", "ツール", "サービス", "本体"};
    // 容器 and 食器 end in 器 but only hold things. They are compared as whole words, before the
    // endings are tried.
    return !isOneOf(word, {"容器", "食器"}) &&
           std::ranges::any_of(endings, [&](std::string_view ending) { return word.ends_with(ending); });
}

// True where no listed flag gives the verb a tense, a mood or a voice of its own: 切ります passes,
// 切りました fails by past, 切れます by potential. Politeness, requests and humble forms are not looked at
// here, so callers that care about them ask for themselves.
bool isPlainStatement(const Ending& ending)
{
    // The list names what is not plain. A flag added to Ending later counts as plain until it is
    // added here too, and sentences that carry it could then be taken for steps of a manual.
    return !(ending.volitional || ending.continues || ending.past || ending.negative || ending.progressive ||
             ending.passive || ending.causative || ending.potential || ending.desire || ending.must ||
             ending.need || ending.may || ending.should || ending.perhaps || ending.probably ||
             ending.question || ending.perfect || ending.planned || ending.expected || ending.byOthers ||
             ending.offers || ending.shall || ending.together || ending.aboutTo || ending.easyTo ||
             ending.hardTo || ending.easily);
}

// 休みの日は本を読んで過ごします, 妻と相談して決めます: what people tell of their own days, and no manual
bool isOfPrivateLife(const std::vector<JapaneseWord>& words)
{
    // One such word anywhere in the sentence is enough, in plain or polite style. The set is built
    // at the first call and kept, as are the other static sets in these functions.
    static const Words life = {
        "妻",     "夫",     "母",       "父",     "お母さん",   "お父さん",   "両親",   "友達",
        "友人",   "彼女",   "彼",       "息子",   "娘",         "兄",         "姉",     "弟",
        "妹",     "祖父",   "祖母",     "恋人",   "おじいさん", "おばあさん", "彼氏",   "同僚",
        "いとこ", "おじ",   "おば",     "私",     "たいてい",   "普段",       "ふだん", "usually",
        "週末",   "休日",   "休みの日", "夏休み", "冬休み",     "春休み",     "放課後", "昼休み",
        "過ごす", "日曜日", "土曜日",   "日記",   "宿題",       "朝ご飯",     "昼ご飯", "晩ご飯",
        "夕飯",   "夕食",   "朝食",     "昼食",   "お酒",       "ビール",     "お風呂", "犬",
        "猫",     "旅行",   "散歩",     "学校",   "家",         "帰る"};
    static const Words errands = {// which people talk of politely
                                  "親",   "お茶",   "コーヒー", "紅茶",     "買い物", "子ども", "子供",
                                  "孫",   "奥さん", "主人",     "病院",     "医者",   "血圧",   "レントゲン",
                                  "体温", "電車",   "バス",     "タクシー", "切符",   "ホテル"};
    // Politeness is looked for in every word, not just in the last verb, since it decides whether
    // the second set counts at all: コーヒーを入れます is private through コーヒー, コーヒーを入れる is not.
    const bool isPolite =
        std::ranges::any_of(words, [](const JapaneseWord& word) { return word.ending.polite; });
    // Bases are compared whole, so a compound that merely contains 家 or 犬 is not found by these
    // sets. Sports and instruments are recognised by their class instead of by a list.
    return std::ranges::any_of(words, [&](const JapaneseWord& word) {
        return life.contains(word.base) || (isPolite && errands.contains(word.base)) || isOf(word, "Sport") ||
               isOf(word, "Instrument");
    });
}

// What letters, offices and shops speak of, and no manual
const Words businessWords = {
    "論文",       "本書",     "本稿",   "工事",           "日程",   "募集",   "改修",
    "選考",       "抽選",     "お客様", "皆様",           "弊社",   "当社",   "御社",
    "貴社",       "いただく", "頂く",   "返金",           "発送",   "配送",   "納品",
    "出荷",       "当店",     "貴店",   "契約",           "休業",   "開催",   "売上目標",
    "営業担当者", "新入社員", "経費",   "出張",           "予算",   "利益",   "午前",
    "午後",       "株主",     "取引先", "海外事業",       "新製品", "新商品", "会場",
    "ごみ",       "開始時間", "人員",   "定員",           "参加費", "応募",   "規約",
    "本規約",     "請求書",   "見積書", "free of charge", "セール", "昼休み", "人手不足",
    "外国人",     "売上",     "無断",   "不正",           "違反"};

// A veto for isInstructionByRule: one word of this kind anywhere, not only the verb, turns a
// possible step into something that a firm tells of itself.
bool isOfBusiness(const std::vector<JapaneseWord>& words)
{
    // An offer or a humble ending on any word counts as well as the vocabulary. Compounds such as
    // 道路工事 are found by their ending, and events only if the word is a noun, because isEvent looks
    // at nothing but the characters.
    return std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.ending.offers || word.ending.humble || businessWords.contains(word.base) ||
               word.base.ends_with("工事") || (word.part == Part::Noun && isEvent(word.base));
    });
}

// 会議室を予約します, 予約しておきます: what a colleague says that he will do
bool isOfColleague(const std::vector<JapaneseWord>& words, const JapaneseWord& last)
{
    // Any of these words in the sentence is enough once the last verb is polite; which part they
    // play in it, as object, place or verb, makes no difference.
    static const Words office = {
        "会議室", "議事録", "資料",     "契約書", "名簿",   "アンケート", "領収書", "プレゼント", "傘",
        "駐車場", "返事",   "締め切り", "会社",   "部長",   "課長",       "上司",   "社長",       "担当者",
        "経理",   "後日",   "夕方",     "改札",   "名刺",   "注文書",     "納品書", "報告書",     "企画書",
        "提案書", "同封",   "カタログ", "郵送",   "参加者", "出席者",     "会費",   "郵便局",     "在庫",
        "注文",   "再送",   "贈る",     "払う",   "延ばす", "仕上げる",   "届く",   "知らせる",   "ミス",
        "席",     "事務所", "オフィス", "職場",   "先方",   "伝言",       "お礼",   "出社",       "出勤",
        "仕事",   "社員",   "教育",     "挨拶",   "考える", "相談",       "給料",   "返金",       "お詫び",
        "商品",   "品物"};
    // These verbs are common in manuals too, so they count only with the ending that says
    // something is done beforehand: 予約しておきます is a colleague speaking, while 予約します needs a word
    // from the other set, such as 会議室.
    static const Words favours = {"予約",   "更新",     "伝える",   "送る", "用意", "準備", "連絡",    "貼る",
                                  "調べる", "片付ける", "片づける", "消す", "頼む", "注文", "買う",    "転送",
                                  "コピー", "手配",     "書く",     "渡す", "直す", "修正", "申し込む"};
    // Plain style is refused first, whatever the words are. After that one of three signs is
    // enough: メール as the verb itself, a favour done beforehand, or a word of the office.
    return last.ending.polite &&
           (last.base == "メール" || (last.ending.beforehand && favours.contains(last.base)) ||
            std::ranges::any_of(words, [](const JapaneseWord& word) { return office.contains(word.base); }));
}

// ボタンを押すと、録画を始めます: nobody is asked for what follows by itself
bool happensByItself(const std::vector<JapaneseWord>& words, const JapaneseWord& last)
{
    // Goes back from the end and stops at the first verb other than the last, so the adverb must
    // stand in the final clause. The last verb is known by its address: last has to be an element
    // of words, as a copy would end the walk at once.
    for (auto word = words.rbegin(); word != words.rend() && (word->part != Part::Verb || &*word == &last);
         ++word)
        if (isOneOf(word->base, {"automatically", "自動的"})) // 設定すれば、自動的に運転を始めます
            return true;
    // Set when a noun that is no time carries は. The loop begins at 1 because it looks at the word
    // before the particle; a sentence of one word has no topic.
    bool isOfThing = false; // 反応は速く進む
    for (std::size_t i = 1; i < words.size(); ++i)
        isOfThing = isOfThing || (words[i].part == Part::Particle && words[i].base == "は" &&
                                  !words[i - 1].time && words[i - 1].part == Part::Noun);
    // With a thing as topic these three verbs tell how it goes on by itself. Without such a topic,
    // 進む may still tell the reader to go on, so the verb alone decides nothing.
    if (isOfThing && isOneOf(last.base, {"進む", "移る", "限る"}))
        return true;
    // For verbs of moving, ば and たら count as conditions below; for other verbs they do not, since
    // 古くなったら、交換します asks the reader for something.
    const bool isMove = isOneOf(last.base, {"戻る", "進む", "移る", "移動"}); // ボタンを押すと、戻ります
    const auto isReason = [](const JapaneseWord& word) { return word.ending.joint == "ので"; };
    // The first clause that ends in ので. What stands before it explains why, and a と in there says
    // nothing about who does the last verb.
    const auto reason = std::ranges::find_if(words, isReason); // 一度に外すと傷むので、一本ずつ替えます
    // The search begins at the ので clause if there is one. In the example と belongs to 外す, which
    // stands before 傷むので, so it is passed over, the result is false and the sentence can still be
    // a step.
    return std::any_of(
        reason == words.end() ? words.begin() : reason, words.end(), [&](const JapaneseWord& word) {
            // と makes the last verb follow by itself with any verb. The milder conditions need a
            // verb of moving: ボタンを押せば、戻ります matches through ば.
            return word.ending.joint == "と" || (isMove && isOneOf(word.ending.joint, {"ば", "たら"}));
        });
}

} // namespace

// Tells nouns that name a measurable side or a part of something from the things themselves.
// People, groups, names and times are refused first, so a word flagged as time is out even if it
// ends in 度 or 数.
bool isTrait(const JapaneseWord& noun)
{
    // Matched at the end of the noun: 耐久性 by 性, 温度 by 度, 速さ by さ. Nouns without such an ending
    // stand in the list of whole words below.
    static constexpr std::string_view endings[] = {"性", "度", "量", "率", "さ",
                                                   "数", "額", "温", "圧", "力"};
    return noun.part == Part::Noun && !noun.person && !noun.group && !noun.name && !noun.time &&
           (std::ranges::any_of(endings,
                                [&](std::string_view ending) { return noun.base.ends_with(ending); }) ||
            isOneOf(noun.base,
                    {"底",   "表面", "刃",   "先端", "残高",   "価格",   "値段", "幅",   "サイズ", "体重",
                     "身長", "直径", "画面", "色",   "資本金", "売上高", "単価", "距離", "年齢",   "面積"}));
}

// Who can do something by himself.
bool isActor(const Nominal& noun)
{
    // The phrase may be English already, with a pronoun put in for somebody whom the Japanese does
    // not name. These two are accepted by their text alone, so they need no head.
    const Text said = noun.core.pieces.text();
    if (said == u"we" || said == u"you")
        return true;
    // Everything else needs a head, questions included: a phrase with asks set but no head is no
    // actor. Groups count here, in contrast to isPerson.
    return noun.head &&
           ((noun.head->pronoun && !isOneOf(noun.head->base, {"これ", "それ", "あれ"})) || noun.head->name ||
            noun.head->person || noun.head->group || noun.head->base.ends_with("たち") || noun.asks);
}

// Bodies that act like somebody without being a person.
bool isInstitution(const Nominal& noun)
{
    // The head must equal an entry. Unlike the endings in isMachine, 大学 here does not cover a
    // compound that is kept as one word, such as 女子大学.
    return noun.head &&
           isOneOf(noun.head->base,
                   {"市",   "県",   "国",     "町",   "村",   "区",       "都",     "府",     "州",   "省",
                    "政府", "役所", "市役所", "警察", "消防", "裁判所",   "気象庁", "委員会", "学校", "大学",
                    "病院", "空港", "銀行",   "会社", "店",   "メーカー", "チーム", "両国",   "両社"});
}

// Narrower than isActor: a group alone does not make a person, and more pronouns are refused,
// among them those for places, directions and times. Use this where the translation needs a human
// being, and isActor where a firm would do.
bool isPerson(const Nominal& noun)
{
    // The words for "who" are accepted by name at the end, so they count even where the dictionary
    // gives them no flag. A phrase without a head is no person.
    return noun.head && (noun.head->person || noun.head->base.ends_with("たち") ||
                         (noun.head->pronoun &&
                          !isOneOf(noun.head->base, {"ここ", "そこ", "あそこ", "これ", "それ", "あれ", "どこ",
                                                     "こちら", "そちら", "あちら", "何", "どれ", "いつ"})) ||
                         noun.head->name || isOneOf(noun.head->base, {"誰", "だれ", "どなた"}));
}

// Somebody who receives or is addressed, as in 友達に渡す. The particle must be exactly に; a person
// with another particle does not match.
bool isToPerson(const Nominal& part)
{
    return part.particle == "に" && isPerson(part);
}

// 感電します: the reader of a manual, if he is not careful
bool isHarmful(const JapaneseWord& verb)
{
    // Compared with the base alone, so tense and politeness do not matter. The English entries are
    // phrases that stand in the base in place of a Japanese verb. reader() answers "you" for
    // these, as long as none of its earlier cases applies.
    return isOneOf(verb.base, {"感電", "失明", "巻き込む", "転倒", "転落", "be injured", "get burned"});
}

// 拝見する, 伺う: the writer does it, whoever reads
bool isHumble(const JapaneseWord& verb)
{
    // A request turns the direction round: whoever is asked is not the writer, so the same verb no
    // longer points to him.
    return isOneOf(verb.base, {"申し伝える", "拝見", "拝読", "拝受", "拝借", "拝聴", "拝察", "伺う", "参る",
                               "承る", "存じる"}) &&
           !verb.ending.request;
}

// Takes the bare word and knows nothing of its part of speech. isOfBusiness therefore checks for a
// noun itself, and isAdvice calls it for the word in front of を or は.
bool isEvent(std::string_view noun)
{
    // Matched at the end, so that 説明会 is found by 会 and 卒業式 by 式 without entries of their own.
    static constexpr std::string_view endings[] = {
        "面接", "会議", "会",     "式典",         "セミナー", "訓練", "打ち合わせ", "面談", "研修",
        "朝礼", "式",   "フェア", "キャンペーン", "葬儀",     "通夜", "法要",       "会合", "試合"};
    // These end in 会 or 式 and are no events. They are refused before the endings are tried; a
    // further word of this kind belongs in this list, or sentences about it count as business.
    return !isOneOf(noun, {"機会", "会", "社会", "協会", "委員会", "形式", "方式", "株式", "書式", "様式",
                           "公式", "退会", "入会", "再会", "照会"}) &&
           std::ranges::any_of(endings, [&](std::string_view ending) { return noun.ends_with(ending); });
}

// Joins people and machines for callers that only ask whether the noun can do something by itself,
// as in この装置は、信号を受信します. It uses the overload of isActor for single words.
bool isActing(const JapaneseWord& noun)
{
    return isActor(noun) || isMachine(noun.base);
}

// Covers what people and what firms tell of themselves. endsInStep refuses these verbs as steps,
// apart from taking medicine, and reader() leans towards "I" for them, so a word added to either
// set changes both.
bool isOwnAction(const JapaneseWord& verb)
{
    return ownActions.contains(verb.base) || firmActions.contains(verb.base);
}

// The part of isOwnAction that belongs to firms. Some verbs, such as 発送 and 迎える, stand in both
// sets, so true here does not mean that no private person does it.
bool isFirmAction(const JapaneseWord& verb)
{
    return firmActions.contains(verb.base);
}

// Takes the base instead of the word, so flags such as ofPeople play no part. The verbs of firms
// are not asked about.
bool isPeoplesAction(std::string_view verb)
{
    return peoplesActions.contains(verb) || ownActions.contains(verb);
}

// English phrases that tell something of a thing. isDoneByThings knows a phrase only through this
// set: one that is missing here counts as done by people, so a new pattern about things needs its
// entry.
const Words ofThings = {"be confirmed",
                        "take effect",
                        "be useful",
                        "be helpful",
                        "be informative",
                        "be encouraging",
                        "affect",
                        "wrinkle",
                        "be muted",
                        "take time",
                        "take a little time",
                        "cause",
                        "get scratched",
                        "be in focus",
                        "be cooked",
                        "be on",
                        "be off",
                        "get hot",
                        "sound muffled",
                        "be reversed",
                        "be enabled",
                        "be disabled",
                        "be noticeable",
                        "return to normal",
                        "get wet",
                        "click",
                        "be level",
                        "be ready",
                        "be profitable",
                        "be to your taste",
                        "last",
                        "get light",
                        "get dark",
                        "be obtained",
                        "be in the way",
                        "be wasted",
                        "be ruined",
                        "be locked",
                        "valuable",
                        "sprout",
                        "leak",
                        "get sunlight",
                        "be unlocked"};

// Decides whether a verb without a named subject is likely to have a thing as its subject. English
// phrases and Japanese verbs go separate ways, because the phrases are judged by a list of what
// things do and the verbs by lists of what people do.
bool isDoneByThings(const JapaneseWord& verb)
{
    // A phrase is known by a small Latin letter at its start; a Japanese character does not begin
    // with such a byte in UTF-8 or CP932. The test for an empty base has to come first, since the
    // first character is read right after it.
    const bool isPhrase = !verb.base.empty() && verb.base[0] >= 'a' && verb.base[0] <= 'z'; // 散歩に行く
    if (isPhrase)
        return ofThings.contains(verb.base); // 乗る: "ride", "get cold at night" is what people do
    // Any errand can be put before these verbs, so they are matched at the end: 買いに行く is in no set
    // and is still something that people do.
    static constexpr std::string_view moves[] = {"に行く", "に来る", "に帰る", "に出かける"}; // 遊びに行く
    // A verb that needs an object needs somebody who acts, so it is refused. What is left counts
    // as done by things, a verb known only from firmActions included, unless a flag or one of the
    // two sets speaks for people.
    return verb.part == Part::Verb && !verb.needsObject && !verb.ofPeople &&
           !peoplesActions.contains(verb.base) && !ownActions.contains(verb.base) &&
           std::ranges::none_of(moves, [&](std::string_view move) { return verb.base.ends_with(move); });
}

// Whether an を stands between the verb and the one before it: メニューを開く
bool Grammar::hasDirectObject(const JapaneseWord& verb) const
{
    // Goes back from the end of the sentence, so the answer holds for its last verb; asked about
    // an earlier one, the walk stops at the later verb. In メニューを開いて選ぶ the を belongs to 開く: from 選ぶ
    // the walk meets 開く first and gives false. Verbs are compared by place, not by address, so a
    // copy of the word may be passed.
    for (auto word = words.rbegin(); word != words.rend(); ++word)
        if (word->part == Part::Particle && word->base == "を")
            return true;
        else if (word->part == Part::Verb && word->place != verb.place)
            return false;
    return false;
}

// 水気を切ります: the verb and its object are one word; オーブンで焼きます: what is baked was told before
static bool isHandling(const std::vector<JapaneseWord>& words, const JapaneseWord& last)
{
    // Needs polite style and a sentence about handiwork as a whole. An を inside the surface shows
    // that the object has become part of the verb, where hasDirectObject, which looks for a
    // separate particle, does not see it.
    return last.ending.polite && (last.surface.find(u'を') != Text::npos || isHandiwork(last)) &&
           isOfHandiwork(words);
}

// Whether the last verb is a step, whatever the sentence speaks of
bool Grammar::endsInStep(const JapaneseWord* last) const
{
    // The last word that is neither a mark nor a particle. Below, the predicate has to be this
    // very word; if a noun follows it, the verb does not end the sentence and gives no step.
    const auto behind = std::ranges::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) {
        return word.part != Part::Symbol && word.part != Part::Particle;
    });
    // 飲む is among the verbs that people tell of themselves and would be refused as a step. With 薬
    // as a word of its own in the sentence it is let through: 薬を飲みます can be a step, お茶を飲みます
    // cannot.
    const bool isMedicine =
        last && last->base == "飲む" && std::ranges::find(words, "薬", &JapaneseWord::base) != words.end();
    // These verbs state a rule or an origin. 推奨 is refused in plain style only, the others in any
    // style.
    const bool isForbidden = last && (isOneOf(last->base, {"禁止", "禁じる", "禁ずる", "由来"}) ||
                                      (last->base == "推奨" && !last->ending.polite));
    // 示す in plain style refers to a figure or a table, and what gathers, as with たまる, is done by
    // nobody. Both could otherwise pass as steps if an を stands before them.
    const bool isShown =
        last && ((last->base == "示す" && !last->ending.polite) || isOneOf(last->base, {"たまる", "溜まる"}));
    const bool isWarned = last && last->base == "cause"; // 感電の原因になります
    // Only the last two words are searched, which leaves room for one mark after よ or ね. The
    // minimum keeps the start inside the sentence when it has a single word.
    const bool isSaidAloud =                             // 起きなかったら水をかけるよ
        !words.empty() && std::any_of(words.end() - std::min<std::ptrdiff_t>(2, std::ssize(words)),
                                      words.end(), [](const JapaneseWord& word) {
                                          return isOneOf(word.base, {"よ", "ね"});
                                      });
    // Compares the English lemma instead of the base, so several Japanese adverbs with the same
    // sense are caught by one entry.
    const bool isSlip = std::ranges::any_of(words, [](const JapaneseWord& word) { // つい食べてしまう
        return isOneOf(lemmaOf(word),
                       {"unintentionally", "by mistake", "accidentally", "by accident", "carelessly"});
    });
    // The surface is searched because the form has many endings: 食べてしまう and 食べてしまいます share てしま,
    // 飲んでしまう has でしま.
    const bool isSorry = last && (last->surface.find(u"てしま") != Text::npos || // 抱え込んでしまう
                                  last->surface.find(u"でしま") != Text::npos);
    // First everything that speaks against a step, then one sign that something is handled: a verb
    // that needs an object, a known step, an を, or handiwork. 電源を切ります passes: 切る ends the
    // sentence, is plain and no own action, and has an を. The test of last must stay ahead of the
    // comparison with behind, which has nothing to point at in a sentence without words.
    return !isSlip && !isSorry && !isWarned && !isSaidAloud && !isRules && !isForbidden && !isShown && last &&
           last == &*behind && last->part == Part::Verb && isPlainStatement(last->ending) &&
           (!isOwnAction(*last) || isMedicine) &&
           (last->needsObject || steps.contains(last->base) || hasDirectObject(*last) ||
            isHandling(words, *last));
}

// 電源を切ります in a manual: the reader is to do it.
bool Grammar::isInstruction() const
{
    // Speech in quotation marks belongs to whoever is quoted, so it gives no orders to the reader.
    // This is decided before the kept answer is looked at and is not stored itself.
    if (isQuotation)
        return false;
    // The answer is worked out once and kept, although the method is const. The words must be
    // complete before the first call, as later changes to them do not alter it. Keeping it also
    // avoids recording the same sentence twice in kind.omitted.
    if (!isStep)
        isStep = isInstructionByExample();
    return *isStep;
}

// The same sentence can tell what the writer does. Rules make a first guess, examples know better.
bool Grammar::isInstructionByExample() const
{
    // Worked out in any case: it is the answer wherever examples cannot help, and it is handed on
    // as one of the things that the examples are weighed with.
    const bool byRule = isInstructionByRule();
    const JapaneseWord* last = lastPredicate();
    const auto behind = std::ranges::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) {
        return word.part != Part::Symbol && word.part != Part::Particle;
    });
    // A copy, because the causative is switched off in it for the test that follows. The word
    // itself keeps its flag for the translation.
    Ending ending = last ? last->ending : Ending();
    ending.causative = false; // 生地を休ませます
    // Only a sentence that ends in a plain polite verb can be read both ways, as the writer's plan
    // or as an order to the reader. Humble or honorific forms, requests and a joint to a further
    // clause settle it already; so does a verb that things do, unless it has an object.
    const bool isOpen = last && last == &*behind && !isRules && last->part == Part::Verb &&
                        last->ending.polite && isPlainStatement(ending) && !last->ending.humble &&
                        !last->ending.honors && !last->ending.request && !last->ending.could &&
                        last->ending.joint.empty() && (!isDoneByThings(*last) || hasDirectObject(*last));
    // These tell what something has or is, not what somebody does, so examples of steps say
    // nothing about them.
    const bool isState =
        last && isOneOf(last->base, {"できる", "含む", "持つ", "要する", "備える", "伴う", "意味する", "示す",
                                     "表す", "有する", "占める", "上回る", "下回る"});
    // With nothing to compare with, neither the text around nor collected examples, the rule
    // stands alone.
    if (!isOpen || isState || (!kind.omitted && !kind.experience))
        return byRule;
    // Looks at the word before the particle by going back one address. That works only for
    // elements of words itself, not for copies, and the first word is excluded since nothing
    // stands before it.
    const auto acts = [this](const JapaneseWord& particle) {
        return &particle != words.data() && isOneOf(particle.base, {"は", "が", "も"}) &&
               particle.part == Part::Particle &&
               (isActor(*(&particle - 1)) ||
                isOneOf((&particle - 1)->base, {"当サイト", "本サイト", "当社", "当店", "サイト", "弊社"}));
    };
    // The nearest が seen from the end; an earlier one more likely belongs to an earlier clause.
    const auto named = std::ranges::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) {
        return word.part == Part::Particle && word.base == "が";
    });
    // The subject holds for the last verb if every predicate between them is joined by て. In the
    // example あふれて is, so 雨水 also does the damage and nobody is left out. In ゴムが古くなったら、交換します the
    // たら breaks the chain, and who replaces it stays open.
    const bool isNamed = // 雨水があふれて壁を傷めます
        named != words.rend() && std::all_of(words.rbegin(), named, [&](const JapaneseWord& word) {
            return &word == last || !word.predicate || word.ending.joint == "て";
        });
    const bool isByItself = std::ranges::any_of(words, [](const JapaneseWord& word) { // 自動で保存します
        return isOneOf(word.base, {"automatically", "自動的", "自動"});
    });
    // Where the one who acts is named or it happens by itself, no subject has been omitted, and
    // the examples, which are about omitted ones, are not asked.
    if (isNamed || isByItself || std::ranges::any_of(words, acts))
        return byRule;
    // The clues are taken once, and one of the two branches below uses them up.
    std::vector<std::string> clues = stepClues(*last, byRule);
    // The sentence is recorded before the question is put, so that its own clues are there when
    // its place is looked up. If no answer is known for the place, the rule decides. The clues are
    // moved away here, which is possible because this branch returns.
    if (kind.omitted && kind.omitted->isStep) {
        kind.omitted->steps.push_back({last->place, std::move(clues)});
        return kind.omitted->isStep(last->place).value_or(byRule);
    }
    // Without the text around, the collected examples judge this sentence by itself; the guess of
    // the rule goes in as well.
    return kind.experience ? kind.experience->isStep(clues, byRule) : byRule;
}

// Works in three stages: signs that speak against a manual, then a walk over the particles to see
// who acts and whether something is handled, and at the end the question whether enough was found.
// A single contrary sign outweighs everything in favour.
bool Grammar::isInstructionByRule() const
{
    const JapaneseWord* last = lastPredicate();
    // A reason that lies in the past tells what happened to somebody. With ので or から it is a joint
    // on the verb; ため is a word of its own and has to follow the past form directly, which is why
    // neighbours are compared.
    const bool isStory =
        std::ranges::any_of(words,
                            [](const JapaneseWord& word) {
                                return word.ending.past &&
                                       isOneOf(word.ending.joint,
                                               {"ので", "から"}); // 忘れ物をしたので、戻ります
                            }) ||
        std::ranges::adjacent_find(words, [](const JapaneseWord& word, const JapaneseWord& next) {
            return word.ending.past && next.base == "ため"; // 予約が取れなかったため、場所を変更します
        }) != words.end();
    // Searched in the whole sentence, but as a particle only, while endsInStep looks for fewer of
    // these words, near the end and without asking for their part of speech.
    const bool isTalk = std::ranges::any_of(words, [](const JapaneseWord& word) { // じゃあ鍵を渡すね
        return word.part == Part::Particle && isOneOf(word.base, {"ね", "よ", "よね", "ぞ", "な"});
    });
    // The reason has to hang on something other than a verb, and the style has to be plain; a
    // polite sentence with the same reason may still be a step.
    const bool isReasoned = // 古い型なので、電気をたくさん使う
        last && !last->ending.polite && std::ranges::any_of(words, [](const JapaneseWord& word) {
            return word.part != Part::Verb && isOneOf(word.ending.joint, {"ので", "から"});
        });
    // The order matters: endsInStep is false when there is no predicate, and so ends the test
    // before anything to its right reads through last. Whoever moves the tests must keep it ahead
    // of them.
    if (isStory || isTalk || isReasoned || !endsInStep(last) || last->base == "できる" ||
        last->base.starts_with("be ") || isOfBusiness(words) || isOfColleague(words, *last) ||
        isOfPrivateLife(words) || happensByItself(words, *last) || isPromise(words, *last))
        return false;
    // A known step or handiwork needs no を and counts as having its object from the start. The
    // walk below can add an object but does not take one away.
    bool hasObject = steps.contains(last->base) || isHandling(words, *last), hasTopic = false,
         topicActs = false;
    // 下にして brings an を of its own. In the example 用紙 is the topic and 印刷面を belongs to the phrase,
    // so this を must not make the paper the one who acts.
    const bool isLaid = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return isOneOf(word.base, {"face down", "face up"}); // 用紙は、印刷面を下にして入れます
    });
    // Goes over neighbours, a word and the one before it, and therefore begins at 1. A sentence of
    // a single word skips the loop and depends on what was set above.
    for (std::size_t i = 1; i < words.size(); ++i) {
        const JapaneseWord &word = words[i], &before = words[i - 1];
        // Plans and habits are what somebody tells of himself: 毎朝窓を開けます is no step. The space
        // after "every" keeps "everything" out. This has to be tested before the particles are
        // singled out, since such words need not have one.
        if (saysFuture(before.base) || before.base == "in the future" ||
            isOneOf(before.base,
                    {"毎日", "毎朝", "毎晩", "いつも", "今日中", "本日中", "今週中", "今月中"}) ||
            lemmaOf(before).starts_with("by the end of t") || lemmaOf(before).starts_with("every "))
            return false;
        if (word.part != Part::Particle)
            continue;
        const bool isNoun = before.part == Part::Noun;
        // In plain style a person with が rules out a step even from an earlier clause; in polite
        // style it depends on the clause, which is settled next.
        if (word.base == "が" && isNoun && isActor(before) && !last->ending.polite)
            return false; // 会員が死亡したときは、資格を失う
        // True if no verb but the last one follows the particle, so that both stand in the same
        // clause.
        const bool isHere = std::none_of(words.begin() + static_cast<std::ptrdiff_t>(i), words.end(),
                                         [&](const JapaneseWord& later) {
                                             return later.part == Part::Verb && &later != last;
                                         }); // not in a clause before
        // は and も reach over the whole sentence, so an actor with them does the last verb wherever
        // they stand. With が this holds only within the final clause.
        if ((isOneOf(word.base, {"は", "も"}) || (word.base == "が" && isHere)) && isNoun && isActor(before))
            return false;
        // 使用後は or 場合は says when, not what the sentence is about, so it must not count as a topic.
        const bool isWhen =
            before.time || isOneOf(before.base, {"とき", "時", "場合", "際", "あと", "後", "前", "間", "ため",
                                                 "まま", "うち", "最中", "途中"});
        // With several topics the last one decides whether the topic acts. In 余白は、定規を動かして変えます the
        // margin is no machine, so topicActs is false; the を belongs to 動かす and not to 変える, so the
        // test below does not refuse the sentence, and it counts as a step.
        if (word.base == "は" && isNoun && !isWhen) {
            hasTopic = true;
            topicActs = isMachine(before.base); // but 余白は、定規を動かして変えます
        }
        // A topic beside an object does the work itself: 装置 acts, so the sentence describes it.
        // Exempt are things laid face down or up, what is done beforehand, and handwork on a topic
        // that is no machine: ニスは、薄く塗る作業を繰り返します stays a step, as 繰り返す is handwork and varnish does
        // not act.
        if (word.base == "を" && hasTopic && !isLaid && !last->ending.beforehand &&
            !(handwork.contains(last->base) && !topicActs) &&
            (hasDirectObject(*last) || topicActs)) // この装置は信号を処理する
            return false;
        // What is worn or broken in the condition is also what the last verb handles: ゴム stands
        // with が in the earlier clause, 交換 needs an object, so the rubber serves as one although
        // there is no を.
        const bool isMatter =
            word.base == "が" && !isHere && last->needsObject; // ゴムが古くなったら、交換します
        hasObject = hasObject || word.base == "を" || isMatter;
    }
    // With たら or てから something has just been finished, and a polite verb that needs an object then
    // gives the next step, even if that object is not repeated.
    const bool isNextStep = last->ending.polite && last->needsObject &&
                            !isOneOf(last->base, {"知らせる", "伝える"}) &&
                            std::ranges::any_of(words, [](const JapaneseWord& word) {
                                return isOneOf(word.ending.joint, {"たら", "てから"});
                            }); // 炊き上がったら、底からほぐします
    const bool isHandwork = last->ending.polite && handwork.contains(last->base); // 離れた位置に取り付けます
    // One sign is enough. A topic alone counts only in polite style, where it can stand for the
    // object: フィルターは、水で掃除します has no を, yet the filter is what is cleaned.
    return hasObject || isNextStep || isHandwork || (hasTopic && last->ending.polite);
}

// このチェックを外すと、更新を確認しなくなります: the program does so when the reader has done something.
bool Grammar::followsAction(const JapaneseWord& last) const
{
    // Unlike a plain statement the verb may be negative, which the example needs: 確認しなくなります is
    // polite, 確認 needs an object, and と on 外す shows what the reader did. Own actions are left out,
    // because there the writer would be the one who reacts.
    return last.ending.polite && !last.ending.past && !last.ending.volitional && !last.ending.offers &&
           !last.ending.question && !last.ending.potential && !isOwnAction(last) && last.part == Part::Verb &&
           last.needsObject && std::ranges::any_of(words, [&](const JapaneseWord& word) {
               // Two ways to tie the verb to the reader: と after his action, or a time word while
               // something is under way. The second needs the progressive, since とき with a
               // finished act says nothing of the kind.
               return word.ending.joint == "と" || // ランプが点滅しているときは、書き込んでいます
                      (last.ending.progressive && isOneOf(word.base, {"とき", "間"}));
           });
}

// 濡れた手で触らない: what a manual lists
bool Grammar::isBan(const JapaneseWord& last) const
{
    // The negative must stand bare. A polite, past or modal form tells or judges instead of
    // forbidding.
    const Ending& ending = last.ending;
    const bool isBare = ending.negative && !ending.polite && !ending.past && !ending.passive &&
                        !ending.potential && !ending.progressive && !ending.desire && !ending.must &&
                        !ending.need && !ending.may && !ending.should && !ending.perhaps &&
                        !ending.question && !ending.byOthers && !ending.shall && !ending.easily &&
                        !ending.notSo;
    // An item of a list has no full stop, so a mark at the end rules it out; the test for an empty
    // sentence comes first because the last word is read. With が or は somebody or something is
    // named that does not do it, and it is a statement.
    return isBare && last.part == Part::Verb && last.needsObject && !isOwnAction(last) && !words.empty() &&
           words.back().part != Part::Symbol && !hasArgument("が") && !hasArgument("は");
}

// フィルターを掃除しましょう: a manual tells the reader, a friend says "let's".
bool Grammar::isAdvice(const JapaneseWord& last) const
{
    // An event directly before を or は shows colleagues who plan something together. The loop
    // starts at 1 to have a word before the particle.
    bool isAtWork = false; // 会議を開きましょう
    for (std::size_t i = 1; i < words.size(); ++i)
        isAtWork = isAtWork || (isOneOf(words[i].base, {"を", "は"}) && isEvent(words[i - 1].base));
    // する without an object settles on something, which speakers do together; with an を it can
    // still be work that the reader is told to do.
    const bool isChoice = last.base == "する" && !hasDirectObject(last); // また今度にしましょう
    // Politeness is needed, and a question is an offer rather than advice. Beyond that the
    // sentence must be about handiwork and have something to handle. Verbs such as 始める or 決める and
    // any pronoun or word for "together" point to a group that includes the speaker, so they
    // refuse it.
    return last.ending.together && last.ending.polite && !last.ending.question && !isAtWork && !isChoice &&
           !isOfPrivateLife(words) && !isPromise(words, last) &&
           (isOfHandiwork(words) || isHandiwork(last)) &&
           (last.needsObject || hasDirectObject(last) || steps.contains(last.base) ||
            isOneOf(last.base, {"注意", "be careful"})) &&
           !isOwnAction(last) && last.ending.joint.empty() &&
           !isOneOf(last.base, {"始める", "続ける", "待つ", "終える", "決める", "選ぶ", "試す", "集める"}) &&
           std::ranges::none_of(words, [](const JapaneseWord& word) {
               return word.pronoun ||
                      isOneOf(word.base, {"一緒に", "みんな", "みんなで", "皆で", "together"});
           });
}

// What "you" or "I" does in a part of the sentence, told by its last verb.
Text Grammar::reader() const
{
    // The cases are tried in order and the first that fits wins, so each later one may rely on the
    // earlier ones having failed. If nothing speaks for the reader, the answer is "I".
    const JapaneseWord* last = lastPredicate();
    // A heading ends in a noun that is no predicate. It is tested before the past tense, as 出勤した場合
    // in rules would otherwise give "I".
    const bool isTitle = !words.empty() && words.back().part == Part::Noun && !words.back().predicate;
    const bool isAssumed = last && last->ending.deemed; // 利用を継続した場合、承諾したものとみなします
    if (isTitle || isRules || isAssumed) // 電池を交換するときのお願い, 休日に出勤した場合は
        return u"you";
    // Without a predicate there is nothing to judge by, and what is past is told by the one to
    // whom it happened. All later cases may read last because of this line.
    if (!last || last->ending.past)
        return u"I";
    // Must come before isAllowed, where should would lead to "you": whoever asks what he ought to
    // do asks about himself.
    if (last->ending.question && last->ending.should) // 忘れた場合は、どうすればよいですか
        return u"I";
    // Only the speaker knows what he wants. As a question the same ending asks for the reader's
    // wish and goes on to the cases below.
    const bool isWish = last->ending.desire && !last->ending.question; // 大人になったら医者になりたい
    if (last->base == "困る" && !last->ending.question && !last->ending.polite) // まとめられなくて困っている
        return u"I";
    if (isWish || isOneOf(lemmaOf(*last), {"sorry", "glad", "happy"})) // 遅れてしまい、申し訳ありません
        return u"I";
    const Ending& ending = last->ending;
    // いただく and 申し受ける are verbs of the receiver and count as own actions, but in polite style it is
    // the reader who has to pay.
    const bool isCharged = // 罰金をいただきます
        ending.polite && isOneOf(last->base, {"いただく", "頂く", "申し受ける"});
    // Any one of these is enough. isInstruction stands near the end because it can be costly and
    // can record the sentence in kind.omitted; it is not asked when an earlier sign has settled
    // the matter.
    const bool isAddressed = isCharged || ending.request || ending.imperative ||
                             (ending.together && !ending.question) || isHarmful(*last) ||
                             lemmaOf(*last) == "recommend" || followsAction(*last) || isInstruction() ||
                             isBan(*last);
    // Verbs that a customer does as well as the writer. Most of them are own actions, and without
    // this list 購入できます would speak of the writer.
    const bool isReadersToo =
        isOneOf(last->base, {"探す", "作る", "書く", "読む", "聞く", "見る", "使う", "覚える", "購入", "買う",
                             "注文", "参加", "招待", "学ぶ", "受け取る", "添付", "送信"});
    // May, must and can address the reader unless the verb is an own action. 購入できます is polite and
    // in the list above, so it gives "you"; 行かなければなりません has must, but 行く is an own action and not
    // in the list, so it falls through to "I".
    const bool isAllowed = (ending.potential || ending.must || ending.may || ending.need || ending.should) &&
                           (!isOwnAction(*last) || (isReadersToo && ending.polite && !ending.humble));
    const auto isSubject = [](const JapaneseWord& word) {
        return word.part == Part::Particle && isOneOf(word.base, {"は", "が", "も"});
    };
    // The nearest subject from the end. In this reversed walk the step forward leads to the word
    // before the particle.
    const auto subject = std::ranges::find_if(words.rbegin(), words.rend(), isSubject);
    // Both ends are checked before the word in front is read. In メッセージが出ます the verb is one of
    // those that people do, so isDoneByThings says no; the noun with が, neither time nor actor,
    // shows that a thing does it after all. も ends the search but does not count.
    const bool hasThing = subject != words.rend() && subject + 1 != words.rend() && !(subject + 1)->time &&
                          (subject + 1)->part == Part::Noun && !isActor(*(subject + 1)) &&
                          isOneOf(subject->base, {"が", "は"}) &&
                          !last->needsObject; // …すると、メッセージが出ます
    // 分かる is otherwise an own action. With a condition in ば or と it tells the reader how he can
    // find something out.
    const bool isFound = ending.polite &&
                         isOneOf(last->base, {"分かる", "わかる"}) && // 履歴を見れば分かります
                         std::ranges::any_of(words, [](const JapaneseWord& word) {
                             return isOneOf(word.ending.joint, {"と", "ば"});
                         });
    // If the sentence speaks of a thing, the person left unnamed in it is taken to be the reader,
    // whom the thing concerns. A predicate that is no verb counts the same way.
    const bool isOfThings = isFound || last->part != Part::Verb || isDoneByThings(*last) || ending.passive ||
                            hasThing || (ending.byOthers && ending.fromOthers) ||
                            std::ranges::any_of(words, [](const JapaneseWord& word) {
                                return isOneOf(word.base, {"automatically", "自動的"});
                            });
    return isAddressed || isAllowed || isOfThings ? u"you" : u"I";
}

// Who is named with は in the clause to come; nobody where he does a favour, which is for another's sake
Text Grammar::laterPerson(bool mayHelp) const
{
    // Read in the loop only if mayHelp is false. A caller who passes false needs a sentence with a
    // predicate.
    const JapaneseWord* last = lastPredicate();
    // Starts behind the current position. A mark must stand right before the person, as in
    // 雨が降ったので、彼は帰った, so that he opens a new clause; i has to be above 1 since the word two places
    // back is read.
    for (std::size_t i = at + 1; i < words.size() && (mayHelp || !last->ending.byOthers); ++i)
        if (words[i].base == "は" && (words[i - 1].person || words[i - 1].pronoun) && i > 1 &&
            words[i - 2].part == Part::Symbol) {
            // A noun phrase of one word, built only to have its pronoun chosen as for any other.
            // Its head points into words and is not meant to outlive the call.
            Nominal named;
            named.head = &words[i - 1];
            named.core = textOf(words[i - 1]);
            const Text pronoun = pronounFor(named);
            // The first person found decides, even if the answer is empty. "it" is refused because
            // somebody is wanted here, and a phrase that is no pronoun would be no use as a
            // subject.
            return isPersonalPronoun(pronoun) && pronoun != u"it" ? pronoun : Text();
        }
    return {};
}

// 解約する場合、借主は…: who the rule is about does what stands before, too.
Text Grammar::laterActor() const
{
    // Rules and stories are written in plain style. In polite style, or without a predicate,
    // nothing is claimed and the caller gets an empty text.
    const JapaneseWord* last = lastPredicate();
    if (!last || last->ending.polite)
        return {};
    // In contrast to laterPerson no mark has to stand before the actor, firms count as well, and
    // the pronoun is chosen here and not by pronounFor. The first actor with は decides.
    for (std::size_t i = at + 1; i < words.size(); ++i) {
        const JapaneseWord& actor = words[i - 1];
        if (words[i].part != Part::Particle || words[i].base != "は" || !isActor(actor))
            continue;
        // These have a fixed pronoun, and they must be tested before the general case, which would
        // make "he" of 彼女 if she is flagged as a person.
        if (isOneOf(actor.base, {"私", "彼", "彼女"})) // その知らせを聞いて、彼女は泣いた
            return isOneOf(actor.base, {"彼女"}) ? Text(u"she")
                   : isOneOf(actor.base, {"彼"}) ? Text(u"he")
                                                 : Text(u"I");
        // Also ahead of the general case, since a plural flagged as a person would become "he".
        if (actor.base.ends_with("たち")) // 試合に負けて、選手たちは泣いていた
            return u"they";
        // The firm that writes is "we", a person "he", and the rest, such as companies and
        // offices, "it". 甲, 乙 and 丙 stand for the parties to a contract, which need not be people,
        // so they get "it" even if flagged as persons.
        return isOneOf(actor.base, {"当社", "弊社"})                      ? Text(u"we")
               : actor.person && !isOneOf(actor.base, {"甲", "乙", "丙"}) ? Text(u"he")
                                                                          : Text(u"it");
    }
    return {};
}

} // namespace translation::je
