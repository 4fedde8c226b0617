/*
 * Gives ready English for Japanese wording that should not be translated word by word, from three
 * constant tables: whole formulas written as patterns, set adverbs, and pairs of a noun and its
 * predicate. Each table has a quick test on one UTF-16 character and a full lookup. A false from
 * the test rules the lookup out, while a true promises nothing yet. Formulas are tried from the
 * start of the text and the longest fit wins; the other two lookups need the exact wording. The
 * sets of first characters are built on first use and only read afterwards, so the functions can
 * be called in any order.
 */
#include "outside/translation_server/je_phrases.h"

#include "outside/translation_server/wording_pattern.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace translation::je {

namespace {

// "(a|b|)" stands for one of these; the longest formula that fits is meant.
constexpr std::pair<std::u16string_view, std::string_view> formulas[] = {
    {u"(いつも|平素より|平素は|日頃より|日頃は|)(大変|たいへん|)お世話になって(おります|います)",
     "thank you for your continued support"},
    {u"(大変|たいへん|)お世話になりました", "thank you for all your help"},
    {u"(平素|日頃|毎度)(は|より|)(格別の|格別なる|ひとかたならぬ|)(ご|御|お)(高配|愛顧|厚情|支援|協力|"
     u"引き立て|引立て|厚誼)"
     u"を(賜り|いただき|頂き)(、|)(厚く|誠に|心より|大変|)(御礼申し上げます|お礼申し上げます|"
     u"ありがとうございます|"
     u"ありがとう存じます|感謝申し上げます)",
     "thank you very much for your continued patronage"},
    {u"(以上、|)(何卒|どうぞ|どうか|今後とも|今後とも何卒|今後ともどうぞ|引き続き|)(よろしく|宜しく)(お願い|"
     u"御願い)"
     u"(いたします|致します|します|申し上げます)",
     "thank you for your kind cooperation"},
    {u"お疲れ(様|さま)(です|でした|でございます)", "thank you for your hard work"},
    {u"(拝啓|前略|謹啓|拝復)", "Dear Sir or Madam"},
    {u"(敬具|草々|敬白)", "Yours sincerely"},
    {u"(大変|)お(手数|手間)(です|ではございます|ではあります|をおかけします|をおかけいたします|"
     u"をお掛けします|"
     u"をお掛けいたします)が(、|)",
     "we are sorry to trouble you, but"},
    {u"(この度は|このたびは|)(大変|多大な|)(ご迷惑|ご不便|ご面倒|ご心配|お手数)を(おかけ|お掛け)"
     u"(して|し|いたしまして|いたし|しましたこと|いたしましたこと)(を|、|)(大変|誠に|深く|心より|)"
     u"(申し訳(ありません|ございません|ありませんでした|ございませんでした)|お詫び(申し上げます|いたします))",
     "we apologize for the inconvenience"},
    {u"お忙しいところ(を|)(大変|誠に|)(恐れ入りますが|恐縮ですが|恐縮ではございますが|申し訳ありませんが|"
     u"申し訳ございませんが|すみませんが)(、|)",
     "we know that you are busy, but"},
    {u"(大変|誠に|)(恐れ入りますが|恐縮ですが|恐縮ではございますが)(、|)",
     "we are sorry to trouble you, but"},
    {u"すみませんが(、|)", "excuse me, but"},
    {u"(大変|誠に)申し訳(ございません|ありません)が(、|)", "we are very sorry, but"},
    {u"(先日は|本日は|この度は|このたびは|)お忙しい(中|ところ)(を|)(、|)", "despite your busy schedule,"},
    {u"(お|ご)(返事|返信|回答|連絡|応募)(を|)(心より|心から|楽しみに|)お待ち"
     u"(しております|しています|いたしております|申し上げております|申し上げます)",
     "we look forward to hearing from you"},
    {u"取り急ぎ(、|)(ご連絡|お礼|御礼|ご報告|お知らせ)(まで|申し上げます|いたします)",
     "this is just a short note to let you know"},
    {u"突然(の|)ご(連絡|メール)(、|)(大変|)失礼(いたします|致します|します)",
     "excuse me for writing to you unexpectedly"},
    {u"(お客様の|皆様の|)ご(意見|感想|要望)をお聞かせください", "please tell us your opinion"},
    {u"(誠に|)(大変|とても|)助かりました", "it was a great help"},
    {u"(大変|とても|)助かります", "it would be a great help"},
    {u"(貴社|御社|皆様|)(におかれましては|におかれまして|には|)(、|)(ますます|益々|いよいよ|)ご(清栄|清祥|"
     u"発展|繁栄|隆盛|健勝)のことと(お|御)(慶び|喜び)申し上げます",
     "we hope that your business is prospering"},
    {u"(時下|)(ますます|益々|いよいよ|)ご(清栄|清祥|発展|繁栄|隆盛|健勝)のことと(お|御)(慶び|喜び)"
     u"申し上げます",
     "we hope that your business is prospering"},
    {u"(予め|あらかじめ|何卒|どうか|)ご(了承|理解|容赦)(ください|くださいますよう|いただきますよう|のほど)("
     u"何卒|よろしく|)(お願い|)(申し上げます|いたします|します|)",
     "thank you for your understanding"},
    {u"ご(査収|確認|高覧)のほど(、|)(何卒|)(よろしく|宜しく)お願い(いたします|致します|申し上げます)",
     "please check it"},
    {u"(ご|)ご査収ください(ませ|)", "please check it"},
    {u"(大変|)ご無沙汰(して|いたして)(おります|います)", "it has been a long time since I last wrote to you"},
    {u"(お会いできる|お目にかかれる)(の|こと|日)を(心より|)楽しみにしております",
     "I look forward to meeting you"},
    {u"お手数ですが(、|)", "we are sorry to trouble you, but"},
    {u"恐れ入りますが(、|)", "we are sorry to trouble you, but"},
    {u"(ご|)(遠慮なく|お気軽に|ぜひ|)お聞かせください(ませ|)", "please feel free to tell us"},
    {u"(ご多忙|お忙しい)(のこと|こと|ところ|中|)と(は|)(存じます|思います)が(、|)",
     "we know that you are busy, but"},
    {u"故障(かな|か)(？|)と思ったら(、|)", "if you think that it is broken,"},
    {u"(皆様の|お客様の|)(お|ご)(来店|来場|参加|越し|来社|光臨|出席)を(心より|心から|)お待ち(しております|"
     u"しています|いたしております|申し上げております)",
     "we look forward to seeing you"},
    {u"おはようございます", "good morning"},
    {u"お元気ですか", "how are you?"},
    {u"お元気でお過ごしのことと存じます", "I hope that you are well"},
    {u"お大事に(なさってください|してください|どうぞ|)", "take good care of yourself"},
    {u"(はじめまして|初めまして)", "nice to meet you"},
    {u"(誠に|本当に|)おめでとう(ございます|)", "congratulations"},
    {u"はい", "yes"},
    {u"いいえ", "no"},
};

// What an adverb of several words means, and what MeCab takes for a noun.
const std::unordered_map<std::string_view, std::string_view> adverbials = {
    {"一緒に", "together"},
    {"世界中で", "all over the world"},
    {"同時に", "at the same time"},
    {"そうして", "in that way"},
    {"もう少し", "a little more"},
    {"残念ながら", "unfortunately"},
    {"残念なことに", "unfortunately"},
    {"幸いなことに", "fortunately"},
    {"いつか", "someday"},
    {"昨日の夜", "last night"},
    {"明日の朝", "tomorrow morning"},
    {"今日の午後", "this afternoon"},
    {"明日の午後", "tomorrow afternoon"},
    {"できるだけ早く", "as soon as possible"},
    {"なるべく早く", "as soon as possible"},
    {"できるだけ", "as much as possible"},
    {"可能な限り", "as far as possible"},
    {"お客様各位", "dear customers"},
    {"必要に応じて", "as necessary"},
    {"必要に応じ", "as necessary"},
    {"場合によっては", "in some cases"},
    {"場合により", "in some cases"},
    {"下記のとおり", "as follows"},
    {"下記の通り", "as follows"},
    {"以下のとおり", "as follows"},
    {"以下の通り", "as follows"},
    {"次のとおり", "as follows"},
    {"次の通り", "as follows"},
    {"以下のように", "as follows"},
    {"次のように", "as follows"},
    {"下記のように", "as follows"},
    {"以上のとおり", "as described above"},
    {"上記のとおり", "as described above"},
    {"最大で", "at most"},
    {"最大", "at most"},
    {"お早めに", "early"},
    {"早めに", "early"},
    {"思ったより", "more than expected"},
    {"予想以上に", "more than expected"},
    {"都合により", "due to circumstances"},
    {"諸般の事情により", "due to various circumstances"},
    {"お子様の手の届かない所に", "out of the reach of children"},
    {"お子様の手の届かないところに", "out of the reach of children"},
    {"子供の手の届かない所に", "out of the reach of children"},
    {"子供の手の届かない場所に", "out of the reach of children"},
    {"お子様の手の届かない場所に", "out of the reach of children"},
    {"いつでも", "at any time"},
    {"どこでも", "anywhere"},
    {"オンラインで", "online"},
    {"大量に", "in large quantities"},
    {"二重に", "twice"},
    {"追加で", "additionally"},
    {"遠慮なく", "without hesitation"},
    {"ご遠慮なく", "without hesitation"},
    {"一時", "temporarily"},
    {"一時的に", "temporarily"},
    {"別に", "separately"},
    {"先ほど", "a short while ago"},
    {"先程", "a short while ago"},
    {"しばらく", "for a while"},
    {"間違えて", "by mistake"},
    {"すべて", "entirely"},
    {"全て", "entirely"},
    {"一人で", "alone"},
    {"1人で", "alone"},
    {"社員一同", "on behalf of all our employees"},
    {"従業員一同", "on behalf of all our employees"},
    {"スタッフ一同", "on behalf of all our staff"},
    {"当日は", "on the day"},
    {"本日は", "today"},
    {"現在は", "currently"},
    {"今後は", "in the future"},
    {"事前に", "in advance"},
    {"前もって", "in advance"},
    {"あらかじめ", "in advance"},
    {"途中で", "halfway"},
    {"最初に", "first"},
    {"はじめに", "first"},
    {"初めに", "first"},
    {"まず", "first"},
    {"先に", "first"},
    {"最後に", "finally"},
    {"次に", "next"},
    {"次回", "next time"},
    {"その後", "after that"},
    {"このとき", "at this time"},
    {"その際", "at that time"},
    {"この場合", "in this case"},
    {"その場合", "in that case"},
    {"その他", "in addition"},
    {"また", "also"},
    {"なお", "please note that"},
    {"さらに", "furthermore"},
    {"ただし", "however"},
    {"したがって", "therefore"},
    {"従って", "therefore"},
    {"そのため", "therefore"},
    {"このため", "for this reason"},
    {"つきましては", "therefore"},
    {"共同で", "jointly"},
    {"無償で", "free of charge"},
    {"無料で", "free of charge"},
    {"有償で", "for a fee"},
    {"無断で", "without permission"},
    {"自分で", "yourself"},
    {"自動的に", "automatically"},
    {"自動で", "automatically"},
    {"手動で", "manually"},
    {"別途", "separately"},
    {"別々に", "separately"},
    {"甲乙協議のうえ", "after consultation between the parties"},
    {"甲乙協議の上", "after consultation between the parties"},
    {"両者協議のうえ", "after consultation between the parties"},
    {"両者協議の上", "after consultation between the parties"},
    {"当事者協議のうえ", "after consultation between the parties"},
    {"社内で", "internally"},
    {"前向きに", "positively"},
    {"いかなる場合も", "in any case"},
    {"いかなる場合でも", "in any case"},
    {"いかなる場合においても", "in any case"},
    {"一つずつ", "one by one"},
    {"一人ずつ", "one by one"},
    {"個別に", "individually"},
    {"一度に", "at once"},
    {"一斉に", "all at once"},
    {"一晩", "overnight"},
    {"少しずつ", "little by little"},
    {"徐々に", "gradually"},
    {"次第に", "gradually"},
    {"そのまま", "as it is"},
    {"そのままに", "as it is"},
    {"そのままの状態で", "as it is"},
    {"まとめて", "together"},
    {"あわせて", "also"},
    {"併せて", "also"},
    {"急いで", "quickly"},
    {"慌てて", "in a hurry"},
    {"すぐに", "immediately"},
    {"すぐ", "immediately"},
    {"直ちに", "immediately"},
    {"ただちに", "immediately"},
    {"速やかに", "promptly"},
    {"すみやかに", "promptly"},
    {"遅滞なく", "without delay"},
    {"大至急", "as soon as possible"},
    {"至急", "urgently"},
    {"間違って", "by mistake"},
    {"誤って", "by mistake"},
    {"うっかり", "by mistake"},
    {"続けて", "in succession"},
    {"引き続き", "continuously"},
    {"初めて", "for the first time"},
    {"はじめて", "for the first time"},
    {"改めて", "again"},
    {"再度", "again"},
    {"もう一度", "once more"},
    {"二度と", "again"},
    {"二度も", "twice"},
    {"三度も", "three times"},
    {"何度も", "many times"},
    {"何度か", "several times"},
    {"何回か", "several times"},
    {"繰り返し", "repeatedly"},
    {"定期的に", "regularly"},
    {"原則として", "in principle"},
    {"基本的に", "basically"},
    {"一般に", "generally"},
    {"一般的に", "generally"},
    {"通常", "usually"},
    {"通常は", "usually"},
    {"特に", "especially"},
    {"非常に", "very"},
    {"大変", "very"},
    {"とても", "very"},
    {"かなり", "considerably"},
    {"少なくとも", "at least"},
    {"遅くとも", "at the latest"},
    {"多くとも", "at most"},
    {"およそ", "about"},
    {"夜間に", "at night"},
    {"日中に", "during the day"},
    {"書面で", "in writing"},
    {"書面により", "in writing"},
    {"書面にて", "in writing"},
    {"郵送で", "by mail"},
    {"郵便で", "by mail"},
    {"書留で", "by registered mail"},
    {"書留郵便で", "by registered mail"},
    {"メールで", "by e-mail"},
    {"メールにて", "by e-mail"},
    {"電話で", "by telephone"},
    {"電話にて", "by telephone"},
    {"お電話で", "by telephone"},
    {"お電話にて", "by telephone"},
    {"口頭で", "orally"},
    {"現金で", "in cash"},
    {"心より", "sincerely"},
    {"心から", "sincerely"},
    {"誠に", "sincerely"},
    {"厚く", "sincerely"},
    {"深く", "deeply"},
    {"ご多忙のところ", "despite your busy schedule"},
    {"お忙しいところ", "despite your busy schedule"},
    {"お忙しい中", "despite your busy schedule"},
    {"結果として", "as a result"},
    {"その結果", "as a result"},
    {"一部", "partly"},
    {"全部で", "in total"},
    {"合計で", "in total"},
    {"合わせて", "in total"},
    {"平均で", "on average"},
    {"平均して", "on average"},
    {"いずれも", "both"},
    {"両方とも", "both"},
    {"ほとんど", "almost"},
    {"実際に", "actually"},
    {"実際には", "actually"},
    {"正式に", "officially"},
    {"正しく", "correctly"},
    {"しっかり", "firmly"},
    {"しっかりと", "firmly"},
    {"ゆっくり", "slowly"},
    {"ゆっくりと", "slowly"},
    {"きちんと", "properly"},
    {"確実に", "securely"},
    {"十分に", "sufficiently"},
    {"十分", "sufficiently"},
    {"完全に", "completely"},
    {"今後", "in the future"},
    {"今後とも", "in the future"},
    {"将来", "in the future"},
    {"現在", "currently"},
    {"本日", "today"},
    {"当日", "on that day"},
    {"同日", "on the same day"},
    {"翌日", "on the next day"},
    {"翌月", "in the following month"},
    {"毎月", "every month"},
    {"毎年", "every year"},
    {"毎日", "every day"},
    {"毎回", "every time"},
    {"全体的に", "overall"},
    {"別紙のとおり", "as described in the attachment"},
    {"予定どおり", "as planned"},
    {"予定通り", "as planned"},
    {"従来どおり", "as before"},
    {"これまでどおり", "as before"},
    {"逆に", "on the contrary"},
    {"たとえば", "for example"},
    {"例えば", "for example"},
    {"右に", "to the right"},
    {"左に", "to the left"},
    {"上に", "up"},
    {"下に", "down"},
    {"手前に", "toward you"},
    {"奥まで", "all the way in"},
    {"最後まで", "to the end"},
    {"元どおりに", "back to its original state"},
    {"横に", "sideways"},
    {"縦に", "vertically"},
    {"水平に", "horizontally"},
    {"垂直に", "vertically"},
    {"時計回りに", "clockwise"},
    {"反時計回りに", "counterclockwise"},
    {"交互に", "alternately"},
    {"順番に", "in order"},
    {"順に", "in order"},
    {"代わりに", "instead"},
    {"かわりに", "instead"},
    {"ほかに", "besides"},
    {"他に", "besides"},
    {"互いに", "mutually"},
    {"相互に", "mutually"},
    {"単独で", "alone"},
    {"連帯して", "jointly and severally"},
    {"一方的に", "unilaterally"},
    {"合理的に", "reasonably"},
    {"絶対に", "absolutely"},
    {"何度でも", "as many times as you like"},
    {"何回でも", "as many times as you like"},
    {"近くに", "nearby"},
    {"無線で", "wirelessly"},
    {"下にして", "face down"},
    {"上にして", "face up"},
    {"カチッと", "with a click"},
    {"カチっと", "with a click"},
    {"屋外で", "outdoors"},
    {"屋外では", "outdoors"},
    {"屋内で", "indoors"},
    {"屋内では", "indoors"},
    {"無理に", "forcibly"},
    {"長期間", "for a long period"},
    {"短期間", "for a short period"},
    {"短時間", "for a short time"},
    {"新しい順に", "from the newest"},
    {"古い順に", "from the oldest"},
    {"大きい順に", "from the largest"},
    {"小さい順に", "from the smallest"},
    {"高い順に", "from the highest"},
    {"低い順に", "from the lowest"},
    {"安い順に", "from the cheapest"},
    {"直接", "directly"},
    {"間接的に", "indirectly"}};

// Rows name no particle: 気 with なる stands for 気になる, and 気 with 入る for 気に入る. The predicate is in
// its dictionary form, and spellings are compared as they are, so いい, 良い and よい each need a row.
// The last field is false where the English is an adjective, such as "tall" or "convenient", and
// true where it is a verb phrase, such as "take effect"; a new row has to keep to that. No two
// rows share both noun and predicate, so their order does not matter.
constexpr Pair pairs[] = {
    {"背", "高い", "tall", false},
    {"背", "低い", "short", false},
    {"人気", "ある", "popular", false},
    {"人気", "高い", "popular", false},
    {"都合", "いい", "convenient", false},
    {"都合", "良い", "convenient", false},
    {"都合", "よい", "convenient", false},
    {"都合", "悪い", "inconvenient", false},
    {"元", "戻す", "undo", true},
    {"アイロン", "かける", "iron", true},
    {"席", "外す", "be away from the desk", true},
    {"掃除機", "かける", "vacuum", true},
    {"鍵", "かける", "lock", true},
    {"やけど", "する", "get burned", true},
    {"火傷", "する", "get burned", true},
    {"限り", "ある", "be limited", true},
    {"効力", "生じる", "take effect", true},
    {"有効", "する", "enable", true},
    {"無効", "する", "disable", true},
    {"火", "かける", "heat", true},
    {"火", "つける", "light a fire", true},
    {"手", "伸ばす", "reach for", true},
    {"安静", "する", "rest", true},
    {"気", "なる", "be noticeable", true},
    {"スピード", "出す", "go fast", true},
    {"オン", "なる", "be on", true},
    {"オフ", "なる", "be off", true},
    {"有効", "なる", "be enabled", true},
    {"無効", "なる", "be disabled", true},
    {"オン", "する", "turn on", true},
    {"オフ", "する", "turn off", true},
    {"都合", "つく", "be available", true},
    {"意味", "ある", "meaningful", false},
    {"頭", "痛い", "have a headache", true},
    {"お腹", "痛い", "have a stomachache", true},
    {"お腹", "空く", "get hungry", true},
    {"おなか", "すく", "get hungry", true},
    {"お腹", "すく", "get hungry", true},
    {"のど", "渇く", "get thirsty", true},
    {"喉", "渇く", "get thirsty", true},
    {"熱", "ある", "have a fever", true},
    {"風邪", "引く", "catch a cold", true},
    {"風邪", "ひく", "catch a cold", true},
    {"役", "立つ", "be useful", true},
    {"気", "入る", "like", true},
    {"気", "付ける", "be careful", true},
    {"気", "つける", "be careful", true},
    {"気", "付く", "notice", true},
    {"気", "つく", "notice", true},
    {"けが", "する", "be injured", true},
    {"怪我", "する", "be injured", true},
    {"目", "覚める", "wake up", true},
    {"電話", "かける", "call", true},
    {"雨", "降る", "rain", true},
    {"雪", "降る", "snow", true},
    {"ご覧", "なる", "see", true},
    {"会社", "休む", "take the day off", true},
    {"仕事", "休む", "take the day off", true},
    {"学校", "休む", "be absent from school", true},
    {"散歩", "行く", "go for a walk", true},
    {"買い物", "行く", "go shopping", true},
    {"旅行", "行く", "go on a trip", true},
    {"仕事", "行く", "go to work", true},
    {"影響", "与える", "affect", true},
    {"迷惑", "かける", "cause trouble", true},
    {"合意", "至る", "reach an agreement", true},
    {"合意", "達する", "reach an agreement", true},
    {"希望", "沿う", "meet your wishes", true},
    {"期待", "沿う", "meet your expectations", true},
    {"要望", "沿う", "meet your wishes", true},
    {"気", "召す", "like", true},
    {"お気", "召す", "like", true},
    {"お気", "入る", "like", true},
    {"環境", "やさしい", "environmentally friendly", false},
    {"環境", "優しい", "environmentally friendly", false},
};

} // namespace

// Which formulas a text that begins with the character can be, by their places.
const std::vector<std::size_t>* formulasFrom(char16_t character)
{
    // Built once, on the first call, and never changed afterwards, which is why a pointer into it
    // can be handed out. It holds places in formulas and not copies, so the table stays the one
    // source of patterns and English.
    static const std::unordered_map<char16_t, std::vector<std::size_t>> all = [] {
        std::unordered_map<char16_t, std::vector<std::size_t>> places;
        for (std::size_t i = 0; i < std::size(formulas); ++i) {
            // A set, because several openings of one pattern can share a character: 平素より and 平素は
            // both begin with 平. Without it the same place would be listed twice under 平 and the
            // pattern tried twice.
            std::unordered_set<char16_t> first;
            // A pattern whose first group may be empty can also begin with what follows the group.
            // お世話になっております has to be found under お just as 大変お世話になっております is found under 大.
            addFirstCharacters(formulas[i].first, first);
            // The outer loop goes up through the table, so the places under each character are in
            // table order. formulaAt relies on this when two formulas fit equally well.
            for (const char16_t c : first)
                places[c].push_back(i);
        }
        return places;
    }();
    // Uses find and not the index operator, which would add an empty entry for each unknown
    // character and cannot be used on a constant map. The result belongs to the map and lasts as
    // long as the program; callers must not free it.
    const auto found = all.find(character);
    return found == all.end() ? nullptr : &found->second;
}

// A cheap check for each position of a text, before a part of it is cut out for formulaAt. It
// looks at one character only, so お gives true for many texts that turn out to be no formula.
bool mayBeginFormula(char16_t character)
{
    return formulasFrom(character) != nullptr;
}

// The text has to begin where the formula may begin, since the candidates are chosen by its first
// character; a formula further inside is not searched for. Text may follow the formula, and the
// length in the result tells how much of it was covered. If nothing fits, the result is a Formula
// as it is first made.
Formula formulaAt(const Text& text)
{
    Formula best;
    // An empty text has no first character to look up. It is treated like a character that begins
    // no formula: places is null and the loop below does not run.
    const std::vector<std::size_t>* places = text.empty() ? nullptr : formulasFrom(text[0]);
    for (std::size_t i = 0; places && i < places->size(); ++i) {
        const auto& [pattern, english] = formulas[(*places)[i]];
        // npos means that the pattern does not fit. It is the largest value of its type, so it
        // must be ruled out before lengths are compared, or a failed pattern would beat all the
        // others.
        const std::size_t length = lengthCovered(pattern, text);
        // For お忙しいところ恐れ入りますが、 one formula covers only the 7 characters of お忙しいところ, "despite your
        // busy schedule,", and another all 15, "we know that you are busy, but"; the longer one is
        // kept. On a tie the earlier row stays, because the comparison is strict: お手数ですが、 fits two
        // rows with 7 characters each. Those two have the same English, but for rows that differ,
        // the order in the table decides.
        if (length != Text::npos && length > best.length)
            best = {length, english};
    }
    return best;
}

// Tells whether adverbialPhrase can be worth asking for wording that begins here. The set is made
// from the table itself, so a new adverb needs no second entry elsewhere.
bool mayBeginAdverbial(char16_t character)
{
    static const std::unordered_set<char16_t> first = [] {
        // These four characters are let in whatever the table holds; the loop adds the rest.
        std::unordered_set<char16_t> all = {u'こ', u'長', u'前', u'そ'};
        // The keys are UTF-8 but the question comes as a UTF-16 character, so each key is
        // converted before its first character is taken. Every key needs at least one character.
        // Widths are not evened out: 1人で is filed under the narrow digit, and a wide １ would not
        // find it.
        for (const auto& [japanese, english] : adverbials)
            all.insert(platform::fromUtf8(japanese)[0]);
        return all;
    }();
    return first.contains(character);
}

// The whole text must equal a key; the longest beginning is not searched for here. Whoever calls
// decides how much to pass, and that can change the answer: 当日 gives "on that day", but 当日は gives
// "on the day". The text has to be UTF-8, like the keys.
std::string_view adverbialPhrase(std::string_view text)
{
    const auto phrase = adverbials.find(text);
    // An empty view means "not found". This is unambiguous as long as no row has empty English,
    // and none has. The views point to string literals, so a caller may keep them.
    return phrase == adverbials.end() ? std::string_view() : phrase->second;
}

// Looks only at the first character of the noun, never at the predicate. お gives true because of
// お腹 and お気, and says nothing about whether the rest of the noun or its predicate will fit.
bool mayBeginPair(char16_t character)
{
    static const std::unordered_set<char16_t> first = [] {
        std::unordered_set<char16_t> all;
        // Many nouns stand in several rows, such as 気 and 都合; the set keeps their first character
        // once.
        for (const Pair& pair : pairs)
            all.insert(platform::fromUtf8(pair.noun)[0]);
        return all;
    }();
    return first.contains(character);
}

// Both words must match exactly, and the noun alone decides nothing: 火 with かける is "heat", but
// with つける it is "light a fire". An inflected form such as かけた finds no row, so the predicate has
// to come in its dictionary form.
const Pair* pairOf(std::string_view noun, std::string_view predicate)
{
    // A plain walk through the table, comparing the noun first, so most rows are dismissed without
    // looking at the predicate.
    const auto found = std::ranges::find_if(
        pairs, [&](const Pair& pair) { return pair.noun == noun && pair.predicate == predicate; });
    // Null means that there is no such pair, so the result has to be checked before use. Otherwise
    // it points into the constant table: it stays good for the whole run and must not be freed.
    return found == std::end(pairs) ? nullptr : &*found;
}

} // namespace translation::je
