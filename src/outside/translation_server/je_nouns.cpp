// Reads noun phrases: a noun with all that describes, counts or places it.
#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_numbers.h"
#include "outside/translation_server/je_phrases.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

const std::unordered_map<std::string, const char*> pronouns = {{"私", "I"},
                                                               {"わたし", "I"},
                                                               {"僕", "I"},
                                                               {"あなた", "you"},
                                                               {"彼", "he"},
                                                               {"彼女", "she"},
                                                               {"それ", "it"},
                                                               {"これ", "this"},
                                                               {"あれ", "that"},
                                                               {"私たち", "we"},
                                                               {"我々", "we"},
                                                               {"私達", "we"},
                                                               {"彼ら", "they"},
                                                               {"誰", "who"},
                                                               {"何", "what"},
                                                               {"どこ", "where"},
                                                               {"いつ", "when"},
                                                               {"ここ", "here"},
                                                               {"そこ", "there"},
                                                               {"なぜ", "why"},
                                                               {"それら", "they"},
                                                               {"これら", "these"},
                                                               {"当社", "we"},
                                                               {"当店", "we"},
                                                               {"弊店", "we"},
                                                               {"御社", "you"},
                                                               {"貴社", "you"},
                                                               {"貴店", "you"},
                                                               {"貴殿", "you"},
                                                               {"貴紙", "you"},
                                                               {"貴校", "you"},
                                                               {"貴行", "you"},
                                                               {"両者", "both parties"},
                                                               {"両社", "both companies"},
                                                               {"弊社", "we"}};

// Behind a number with its unit: "30 days or more", "about 30 days"
struct Limit
{
    std::string_view japanese;
    std::u16string_view before, behind;
    bool isFree; // "within 30 days" needs no preposition
};
constexpr Limit limits[] = {{"以上", u"", u"or more", false},
                            {"以下", u"", u"or less", false},
                            {"未満", u"less than", u"", false},
                            {"超", u"more than", u"", false},
                            {"以内", u"within", u"", true},
                            {"ごと", u"every", u"", true},
                            {"おき", u"every", u"", true},
                            {"毎", u"every", u"", true},
                            {"間隔", u"at intervals of", u"", true},
                            {"単位", u"in units of", u"", true},
                            {"前後", u"about", u"", false},
                            {"引き", u"a", u"discount", false},
                            {"ぶり", u"for the first time in", u"", true},
                            {"ごろ", u"about", u"", false},
                            {"頃", u"about", u"", false},
                            {"ほど", u"about", u"", false},
                            {"くらい", u"about", u"", false},
                            {"ぐらい", u"about", u"", false},
                            {"程度", u"about", u"", false},
                            {"程", u"about", u"", false},
                            {"弱", u"a little under", u"", false},
                            {"強", u"a little over", u"", false},
                            {"ずつ", u"", u"each", true},
                            {"前", u"", u"ago", true},
                            {"後", u"", u"later", true},
                            {"だけ", u"only", u"", false},
                            {"のみ", u"only", u"", false},
                            {"分", u"", u"", false},
                            {"間", u"", u"", false}};

// 一部の, 最新の: nouns that English says with an adjective.
const std::unordered_map<std::string, std::u16string_view> describing = {{"最新", u"latest"},
                                                                         {"前方", u"front"},
                                                                         {"こちら", u"this"},
                                                                         {"追加", u"additional"},
                                                                         {"一番", u"number one"},
                                                                         {"代わり", u"replacement"},
                                                                         {"代替", u"alternative"},
                                                                         {"類似", u"similar"},
                                                                         {"長年", u"long-standing"},
                                                                         {"今回", u"this"},
                                                                         {"前任", u"previous"},
                                                                         {"後任", u"new"},
                                                                         {"午後", u"afternoon"},
                                                                         {"午前", u"morning"},
                                                                         {"夏", u"summer"},
                                                                         {"冬", u"winter"},
                                                                         {"春", u"spring"},
                                                                         {"秋", u"autumn"},
                                                                         {"現地", u"local"},
                                                                         {"社内", u"in-house"},
                                                                         {"次回", u"next"},
                                                                         {"残り", u"remaining"},
                                                                         {"国内", u"domestic"},
                                                                         {"前回", u"previous"},
                                                                         {"年内", u"this year's"},
                                                                         {"そちら", u"your"},
                                                                         {"前", u"previous"},
                                                                         {"先", u"earlier"},
                                                                         {"別", u"another"},
                                                                         {"専用", u"dedicated"},
                                                                         {"普通", u"ordinary"},
                                                                         {"一定", u"fixed"},
                                                                         {"最初", u"first"},
                                                                         {"最後", u"last"},
                                                                         {"次", u"next"},
                                                                         {"同封", u"enclosed"},
                                                                         {"同梱", u"included"},
                                                                         {"初めて", u"first"},
                                                                         {"初回", u"first"},
                                                                         {"ほか", u"other"},
                                                                         {"他", u"other"},
                                                                         {"その他", u"other"},
                                                                         {"複数", u"several"},
                                                                         {"両方", u"both"},
                                                                         {"双方", u"mutual"},
                                                                         {"自己", u"its own"},
                                                                         {"自分", u"your own"},
                                                                         {"多く", u"many"},
                                                                         {"多数", u"many"},
                                                                         {"全て", u"all"},
                                                                         {"すべて", u"all"},
                                                                         {"全部", u"all"},
                                                                         {"各種", u"various"},
                                                                         {"特別", u"special"},
                                                                         {"特定", u"specific"},
                                                                         {"所定", u"prescribed"},
                                                                         {"当該", u"relevant"},
                                                                         {"不要", u"unnecessary"},
                                                                         {"唯一", u"only"},
                                                                         {"任意", u"any"},
                                                                         {"元", u"original"},
                                                                         {"本来", u"original"},
                                                                         {"過去", u"past"},
                                                                         {"将来", u"future"},
                                                                         {"今後", u"future"},
                                                                         {"実際", u"actual"},
                                                                         {"無料", u"free"},
                                                                         {"有料", u"paid"},
                                                                         {"個別", u"individual"},
                                                                         {"共通", u"common"},
                                                                         {"共同", u"joint"},
                                                                         {"既存", u"existing"},
                                                                         {"新規", u"new"},
                                                                         {"直近", u"most recent"},
                                                                         {"一般", u"general"},
                                                                         {"独自", u"own"},
                                                                         {"大量", u"large amounts of"},
                                                                         {"少量", u"a small amount of"},
                                                                         {"緊急", u"urgent"},
                                                                         {"主", u"main"},
                                                                         {"隣", u"next"},
                                                                         {"近く", u"nearby"},
                                                                         {"地元", u"local"},
                                                                         {"付属", u"supplied"},
                                                                         {"中", u"inner"},
                                                                         {"外", u"outer"},
                                                                         {"内部", u"internal"},
                                                                         {"外部", u"external"},
                                                                         {"上", u"upper"},
                                                                         {"下", u"lower"},
                                                                         {"下記", u"following"},
                                                                         {"前記", u"above"},
                                                                         {"同様", u"similar"},
                                                                         {"同種", u"similar"},
                                                                         {"以前", u"previous"},
                                                                         {"従来", u"conventional"},
                                                                         {"通常", u"normal"},
                                                                         {"一部", u"some"},
                                                                         {"一切", u"all"},
                                                                         {"前回", u"previous"},
                                                                         {"次回", u"next"},
                                                                         {"今回", u"this"},
                                                                         {"全国", u"nationwide"},
                                                                         {"現在", u"current"},
                                                                         {"以下", u"following"},
                                                                         {"添付", u"attached"},
                                                                         {"直前", u"previous"},
                                                                         {"左", u"left"},
                                                                         {"右", u"right"},
                                                                         {"左側", u"left"},
                                                                         {"右側", u"right"},
                                                                         {"後ろ", u"rear"},
                                                                         {"手前", u"front"},
                                                                         {"奥", u"rear"},
                                                                         {"内側", u"inner"},
                                                                         {"外側", u"outer"},
                                                                         {"反対側", u"opposite"},
                                                                         {"真ん中", u"middle"},
                                                                         {"上側", u"upper"},
                                                                         {"下側", u"lower"},
                                                                         {"屋外", u"outdoor"},
                                                                         {"屋内", u"indoor"},
                                                                         {"室内", u"indoor"},
                                                                         {"法人", u"corporate"},
                                                                         {"個人", u"individual"},
                                                                         {"上記", u"above"}};

struct Brackets
{
    std::string_view open, close;
    std::u16string_view english, englishClose;
};

const Brackets* bracketsOf(const JapaneseWord& word)
{
    static constexpr Brackets all[] = {{"「", "」", u"\"", u"\""}, {"『", "』", u"\"", u"\""},
                                       {"［", "］", u"[", u"]"},   {"[", "]", u"[", u"]"},
                                       {"【", "】", u"[", u"]"},   {"“", "”", u"\"", u"\""}};
    const auto found = std::ranges::find(all, word.base, &Brackets::open);
    return found == std::end(all) || word.part != Part::Symbol ? nullptr : &*found;
}

bool isBracket(const JapaneseWord& word)
{
    return word.part == Part::Symbol &&
           isOneOf(word.base, {"「", "」", "［", "］", "『", "』", "[", "]", "“", "”", "【", "】", "・"});
}

// What a button or a menu says, where a sentence would say something else
std::u16string_view labelled(const std::string& words)
{
    static const std::unordered_map<std::string, std::u16string_view> labels = {
        {"強", u"high"},
        {"弱", u"low"},
        {"中", u"medium"},
        {"入", u"on"},
        {"切", u"off"},
        {"入り", u"on"},
        {"切り", u"off"},
        {"戻る", u"back"},
        {"次へ", u"next"},
        {"前へ", u"previous"},
        {"はい", u"yes"},
        {"いいえ", u"no"},
        {"開始", u"start"},
        {"停止", u"stop"},
        {"一時停止", u"pause"},
        {"決定", u"OK"},
        {"設定", u"settings"},
        {"表示", u"view"},
        {"編集", u"edit"},
        {"電源", u"power"},
        {"自動", u"auto"},
        {"手動", u"manual"},
        {"標準", u"standard"},
        {"ふつう", u"normal"},
        {"普通", u"normal"},
        {"うすい", u"light"},
        {"薄い", u"light"},
        {"こい", u"dark"},
        {"濃い", u"dark"},
        {"完了", u"done"},
        {"適用", u"apply"},
        {"同意する", u"agree"},
        {"同意しない", u"disagree"},
        {"新規登録", u"sign up"},
        {"ログイン", u"log in"},
        {"送信", u"send"},
        {"閉じる", u"close"},
        {"再試行", u"retry"},
        {"全般", u"general"},
        {"あたため", u"heat"},
        {"新規作成", u"new"},
        {"名前を付けて保存", u"save as"},
        {"終了", u"exit"},
        {"確認", u"confirm"},
        {"横", u"landscape"},
        {"縦", u"portrait"},
        {"ページ設定", u"page setup"},
        {"お急ぎ", u"quick"},
        {"パスワードをお忘れの方", u"forgot your password?"},
        {"取り消し", u"undo"},
        {"元に戻す", u"undo"},
        {"キャンセル", u"cancel"},
        {"あり", u"yes"},
        {"なし", u"none"},
        {"オン", u"on"},
        {"オフ", u"off"},
        {"ツール", u"tools"},
        {"詳細設定", u"advanced settings"},
        {"高", u"high"},
        {"低", u"low"},
        {"大", u"large"},
        {"小", u"small"},
        {"登録", u"register"},
        {"お気に入り", u"favorites"}};
    const auto label = labels.find(words);
    return label == labels.end() ? std::u16string_view() : label->second;
}

// 画面右上: "the upper right of the screen"
std::u16string_view partNamed(std::string_view word)
{
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"右上", u"upper right"}, {"左上", u"upper left"},   {"右下", u"lower right"},
        {"左下", u"lower left"},  {"上部", u"top"},          {"下部", u"bottom"},
        {"中央", u"center"},      {"右側", u"right side"},   {"左側", u"left side"},
        {"底", u"bottom"},        {"右側面", u"right side"}, {"左側面", u"left side"},
        {"背面", u"back"},        {"裏面", u"back"},         {"側面", u"side"},
        {"底面", u"bottom"},      {"前面", u"front"},        {"正面", u"front"},
        {"上面", u"top"},         {"右端", u"right edge"},   {"左端", u"left edge"},
        {"内部", u"inside"},      {"先端", u"tip"},          {"後部", u"rear"},
        {"表面", u"surface"},     {"裏側", u"back"},         {"下端", u"bottom edge"},
        {"上端", u"top edge"}};
    const auto part = std::ranges::find(parts, word, [](const auto& row) { return row.first; });
    return part == std::end(parts) ? std::u16string_view() : part->second;
}

// 月額三千円 is "3,000 yen a month".
std::u16string_view rateOf(std::string_view word)
{
    static constexpr std::pair<std::string_view, std::u16string_view> rates[] = {
        {"月", u"a month"},    {"週", u"a week"},       {"月額", u"a month"},   {"年", u"a year"},
        {"年額", u"a year"},   {"日", u"a day"},        {"日額", u"a day"},     {"時給", u"an hour"},
        {"日給", u"a day"},    {"年間", u"a year"},     {"年利", u"a year"},    {"時速", u"per hour"},
        {"毎時", u"per hour"}, {"毎分", u"per minute"}, {"秒速", u"per second"}};
    const auto rate = std::ranges::find(rates, word, [](const auto& row) { return row.first; });
    return rate == std::end(rates) ? std::u16string_view() : rate->second;
}

// 到着後, which dictionaries have as "after arrival"
std::string relationIn(const JapaneseWord& word)
{
    for (const auto& [japanese, english] :
         {std::pair("後", "after "), std::pair("前", "before "), std::pair("中", "during ")})
        if (word.base.ends_with(japanese) && word.base != japanese && lemmaOf(word).starts_with(english))
            return japanese;
    return {};
}

// 使用後, 開始前
bool isTimeRelation(const JapaneseWord& word)
{
    return isOneOf(word.base,
                   {"中", "後", "前", "時", "分", "以降", "以後", "以前", "以来", "直後", "直前"}) &&
           (word.suffix || word.time);
}

// 緑色: the English word is an adjective too.
bool isQuality(const JapaneseWord& word)
{
    return std::ranges::any_of(word.choices, [&](const Choice& choice) {
        return choice.entry.wordClass == WordClass::Adjective &&
               choice.entry.translation == word.choices.front().entry.translation;
    });
}

bool isAdjective(const JapaneseWord& word)
{
    return !word.choices.empty() && (word.choices.front().entry.wordClass == WordClass::Adjective ||
                                     word.choices.front().entry.wordClass == WordClass::AdjectivalNoun);
}

// 第2章 is "Chapter 2"; nothing for what is counted, as in 第3世代.
std::u16string_view numberedPart(std::string_view unit)
{
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"条", u"Article"}, {"章", u"Chapter"},         {"節", u"Section"}, {"項", u"Paragraph"},
        {"号", u"Item"},    {"号議案", u"Agenda Item"}, {"部", u"Part"},    {"巻", u"Volume"}};
    const auto part = std::ranges::find(parts, unit, [](const auto& row) { return row.first; });
    return part == std::end(parts) ? std::u16string_view() : part->second;
}

// 夜9時 is 9 p.m.
std::u16string_view halfOfDay(std::string_view word)
{
    return isOneOf(word, {"午後", "夜", "夕方", "昼", "晩"})       ? u"p.m."
           : isOneOf(word, {"午前", "朝", "深夜", "早朝", "未明"}) ? u"a.m."
                                                                   : std::u16string_view();
}

bool hasHalfOfDay(std::string_view word)
{
    return !halfOfDay(word).empty();
}

// Of a Japanese era; 0 for other words.
int firstYearOf(std::string_view era)
{
    static constexpr std::pair<std::string_view, int> eras[] = {
        {"明治", 1868}, {"大正", 1912}, {"昭和", 1926}, {"平成", 1989}, {"令和", 2019}};
    const auto found = std::ranges::find(eras, era, [](const auto& row) { return row.first; });
    return found == std::end(eras) ? 0 : found->second;
}

// 月 is "Monday" behind a date.
Text weekday(std::string_view letter)
{
    static constexpr std::pair<std::string_view, std::u16string_view> days[] = {
        {"月", u"Monday"}, {"火", u"Tuesday"},  {"水", u"Wednesday"}, {"木", u"Thursday"},
        {"金", u"Friday"}, {"土", u"Saturday"}, {"日", u"Sunday"}};
    const auto day = std::ranges::find(days, letter, [](const auto& row) { return row.first; });
    return day == std::end(days) ? Text() : Text(day->second);
}

} // namespace

void makePlural(Nominal& noun)
{
    Text& last = noun.core.pieces.list.back().text;
    noun.plural = true;
    const bool isPlainS = last.ends_with(u"ss") || last.ends_with(u"us") || last.ends_with(u"is") ||
                          last.ends_with(u"lens") || last.ends_with(u"gas");
    const bool isPlural =
        last.ends_with(u"ions") || last.ends_with(u"ents") ||                 // "laws and regulations"
        (last.ends_with(u's') && last.find(u' ') != Text::npos && !isPlainS); // "search results"
    if (isPlural ||
        isOneOf(platform::toUtf8(last),
                {"data",       "information", "equipment", "software",       "furniture", "luggage",
                 "work",       "money",       "materials", "specifications", "goods",     "damages",
                 "personnel",  "fixtures",    "clothes",   "scissors",       "gloves",    "earphones",
                 "headphones", "glasses",     "stairs",    "parts",          "contents",  "men and women"}))
        return;
    last = platform::fromUtf8(inflect(platform::toUtf8(last), WordClass::Noun, EnglishForm::S));
    noun.plural = true;
}

bool Grammar::beginsNoun(std::size_t ahead) const
{
    const JapaneseWord* word = peek(ahead);
    if (!word)
        return false;
    const Part part = word->part;
    if (part == Part::Symbol)
        return isOneOf(word->base, {"「", "［", "『", "[", "“"}) &&
               (beginsNoun(ahead + 1) || // 右上の「×」
                (peek(ahead + 1) && peek(ahead + 1)->part == Part::Symbol && !bracketsOf(*peek(ahead + 1))));
    return part == Part::Noun || part == Part::Number || part == Part::Determiner ||
           (part == Part::Fixed && !word->predicate) ||
           (part == Part::Adjective && !word->predicate && beginsNoun(ahead + 1));
}

std::string Grammar::readParticle(int& word)
{
    std::string particle;
    while (const JapaneseWord* next = peek()) {
        if (next->part != Part::Particle)
            break;
        if (particle.empty() || next->base != "も")
            word = next->number;
        particle += next->base;
        ++at;
    }
    if (particle == "では")
        return "において";        // a place or a frame, not a tool
    if (particle == "によっては") // 機種によっては使えない
        return particle;
    if (isOneOf(particle, {"からでも", "へでも"})) // 外出先からでも
        particle.resize(particle.size() - std::string_view("でも").size());
    // "には", "とは": the topic mark adds nothing.
    for (const std::string_view topic : {"は", "も"})
        if (particle.size() > topic.size() && particle.ends_with(topic))
            particle.resize(particle.size() - topic.size());
    return particle;
}

// 午後3時, 11月, 4月1日
bool Grammar::readTime(Nominal& noun)
{
    const JapaneseWord& word = words[at];
    const auto isNumberOf = [this](std::size_t ahead, std::string_view unit) {
        return peek(ahead + 1) && peek(ahead)->part == Part::Number && peek(ahead + 1)->base == unit;
    };
    static const std::unordered_map<std::string, std::u16string_view> partsOfMonth = {
        {"月末", u"the end of"},
        {"月初", u"the beginning of"},
        {"月初め", u"the beginning of"},
        {"月上旬", u"early"},
        {"月中旬", u"mid"},
        {"月下旬", u"late"}};
    if (word.part == Part::Number && peek(1) && peek(1)->base == "月" && peek(2) &&
        isOneOf(peek(2)->base, {"末日", "上旬", "中旬", "下旬", "末"}))
        if (const Text month = monthName(word.surface); !month.empty()) { // 5月末日
            const std::string_view part = peek(2)->base;
            noun.core
                .say(part == "上旬"   ? u"early"
                     : part == "中旬" ? u"the middle of"
                     : part == "下旬" ? u"late"
                                      : u"the end of",
                     peek(2)->number)
                .say(month, word.number);
            noun.head = peek(2);
            noun.time = noun.bare = true;
            at += 3;
            return true;
        }
    if (word.part == Part::Number && peek(1) && partsOfMonth.contains(peek(1)->base))
        if (const Text month = monthName(word.surface); !month.empty()) { // 三月末
            noun.core.say(Text(partsOfMonth.at(peek(1)->base)), peek(1)->number).say(month, word.number);
            noun.head = peek(1);
            noun.time = noun.bare = true;
            at += 2;
            return true;
        }
    static const std::unordered_map<std::string, std::u16string_view> partsOfPeriod = {
        {"上旬", u"early"},
        {"中旬", u"the middle of"},
        {"下旬", u"late"},
        {"末", u"the end of"},
        {"初め", u"the beginning of"}};
    if (isOneOf(word.base, {"今月", "来月", "先月", "翌月", "今年", "来年", "毎月", "今週", "来週"}) &&
        peek(1) && partsOfPeriod.contains(peek(1)->base)) { // 来月上旬
        noun.core.say(Text(partsOfPeriod.at(peek(1)->base)), peek(1)->number).say(textOf(word));
        noun.head = peek(1);
        noun.time = noun.bare = true;
        at += 2;
        return true;
    }
    const int era = firstYearOf(word.base);
    const std::size_t number = era ? 1 : 0;
    const bool hasMonth = isNumberOf(number + 2, "月") && !monthName(peek(number + 2)->surface).empty();
    if (isNumberOf(number, "年") && (era || hasMonth)) {
        const int yearWord = peek(number)->number;
        Text year = westernNumber(peek(number)->surface);
        if (era) // 令和8年 is 2026
            year = platform::fromUtf8(std::to_string(era - 1 + std::atoi(platform::toUtf8(year).c_str())));
        noun.head = peek(number + 1);
        at += number + 2;
        if (hasMonth)
            (void)readTime(noun);
        if (noun.head->base == "日") // "April 1, 2026", but "April 2026"
            noun.core.say(u",");
        noun.core.say(year, yearWord);
        noun.time = noun.bare = true;
        return true;
    }
    if (hasHalfOfDay(word.base) && isNumberOf(1, "時")) {
        Text hour = westernNumber(peek(1)->surface);
        const bool hasMinutes = isNumberOf(3, "分"), isHalf = peek(3) && peek(3)->base == "半";
        if (hasMinutes) { // 4:05
            const Text minutes = westernNumber(peek(3)->surface);
            hour += (minutes.size() == 1 ? u":0" : u":") + minutes;
        } else if (isHalf) {
            hour += u":30";
        }
        noun.core.say(hour, peek(1)->number).say(Text(halfOfDay(word.base)), word.number);
        noun.head = peek(2);
        at += hasMinutes ? 5 : isHalf ? 4 : 3;
    } else if (isNumberOf(0, "時") && isNumberOf(2, "分") && word.surface.size() < 3) { // 17時30分
        const Text minutes = westernNumber(peek(2)->surface);
        noun.core.say(westernNumber(word.surface) + (minutes.size() == 1 ? u":0" : u":") + minutes,
                      word.number);
        noun.head = peek(1);
        at += 4;
    } else if (const Text month = isNumberOf(0, "月") ? monthName(word.surface) : Text(); !month.empty()) {
        noun.core.say(month, word.number);
        noun.head = peek(1);
        at += 2;
        if (isNumberOf(0, "日")) {
            noun.core.say(westernNumber(peek()->surface), peek()->number);
            noun.head = peek(1);
            at += 2;
        }
    } else {
        return false;
    }
    noun.time = noun.bare = true;
    return true;
}

// 第3条, 第3世代
bool Grammar::readOrdinal(Nominal& noun)
{
    if (words[at].base != "第" || !peek(1) || peek(1)->part != Part::Number)
        return false;
    const JapaneseWord& number = words[at + 1];
    const Text digits = westernNumber(number.surface);
    const std::u16string_view part = peek(2) ? numberedPart(peek(2)->base) : std::u16string_view();
    at += 2;
    const bool isHeading = !part.empty() && text.empty() && arguments.empty() && peek(1) && // 第1条　甲は
                           peek(1)->part == Part::Noun && peek(1)->base != "第" &&
                           peek(1)->place.start > peek()->place.end();
    if (isHeading) {
        text.say(Text(part), peek()->number).say(digits, number.number).say(u".");
        ++at;
        return false;
    }
    if (part.empty()) {
        noun.core.say(ordinal(digits), number.number);
        noun.head = &number;
        if (peek() && peek()->base == "回" && peek(1) && peek(1)->part == Part::Noun && !peek(1)->suffix)
            ++at; // 第3回定例会議
        return true;
    }
    noun.head = &words[at++];
    noun.core.say(Text(part), noun.head->number).say(digits, number.number);
    noun.bare = true;
    return true;
}

// ［開く］をクリックする: what stands on a button or a page keeps its brackets. A quotation with a verb
// behind it is none.
bool Grammar::isLabel() const
{
    const Brackets* brackets = bracketsOf(words[at]);
    if (!brackets)
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    const auto last = std::ranges::find(first, words.end(), brackets->close, &JapaneseWord::base);
    if (last == words.end() || last == first)
        return false;
    const bool isOfNoun = last + 3 < words.end() && (last + 2)->base == "答える" && // 「はい」と答えた人
                          (last + 3)->part == Part::Noun;
    const bool isSaid = !isOfNoun && last + 1 != words.end() && (last + 1)->base == "と" &&
                        std::any_of(last + 1, words.end(), [](const JapaneseWord& word) {
                            return isOneOf(word.base, {"言う", "いう", "述べる", "話す", "答える", "思う",
                                                       "聞く", "叫ぶ", "回答", "発言", "主張", "説明", "指摘",
                                                       "約束", "語る", "尋ねる", "強調"});
                        });
    return !isSaid;
}

// 参加者は「満足している」と答えた: a sentence of its own, which the speaker is no part of
bool Grammar::readSpeech()
{
    const Brackets* brackets = bracketsOf(words[at]);
    if (!brackets || brackets->open != "「" || isLabel())
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    const auto last = std::ranges::find(first, words.end(), brackets->close, &JapaneseWord::base);
    const bool isSpeech = last != words.end() && last != first && words.end() - last > 2 &&
                          (last + 1)->base == "と" && (last + 2)->part == Part::Verb;
    if (!isSpeech)
        return false;
    JapaneseKind own;
    own.subject = u"I";
    Nominal speech;
    English inside;
    inside.pieces = Grammar({first, last}, own, style).sentence();
    if (inside.empty())
        return false;
    if (last - first == 1 && inside.pieces.list.size() > 2 && inside.pieces.list.front().text == u"the")
        inside.pieces.list.erase(inside.pieces.list.begin(), inside.pieces.list.begin() + 2); // 「不満」
    if (char16_t& letter = inside.pieces.list.front().text[0]; letter >= u'a' && letter <= u'z')
        letter = static_cast<char16_t>(letter - 32);
    speech.core.say(Text(brackets->english), words[at].number)
        .say(inside)
        .say(Text(brackets->englishClose), last->number);
    speech.head = &*last;
    speech.bare = true;
    speech.particle = "を";
    at = static_cast<std::size_t>(last - words.begin()) + 2;
    arguments.push_back(std::move(speech));
    return true;
}

bool Grammar::readLabel(Nominal& noun)
{
    if (!isLabel())
        return false;
    const Brackets& brackets = *bracketsOf(words[at]);
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    const auto last = std::ranges::find(first, words.end(), brackets.close, &JapaneseWord::base);
    JapaneseKind label;
    label.omission = 1; // "Open", not "I open"
    English inside;
    const bool isUsers = !first->choices.empty() && first->choices.front().dictionary != 1;
    std::string written;
    for (auto word = first; word != last; ++word)
        written += platform::toUtf8(word->surface);
    const std::u16string_view known = isUsers ? std::u16string_view() : labelled(written);
    const bool isQuality = last - first == 1 && first->part == Part::Adjective && !first->ending.negative;
    if (!known.empty())
        inside = English(Text(known), first->number);
    else if (isQuality)
        inside = textOf(*first);
    else
        inside.pieces = Grammar({first, last}, label, style).sentence();
    if (!inside.empty() && inside.pieces.list.front().text == u"the" && inside.pieces.list.size() > 2)
        inside.pieces.list.erase(inside.pieces.list.begin(), inside.pieces.list.begin() + 2);
    if (!inside.empty())
        if (char16_t& letter = inside.pieces.list.front().text[0]; letter >= u'a' && letter <= u'z')
            letter = static_cast<char16_t>(letter - 32);
    if (at > 0 && !noun.core.empty() && bracketsOf(earlier(1)) == nullptr && isBracket(earlier(1)))
        noun.core.say(u","); // 「弱」「強」から選ぶ
    noun.core.say(Text(brackets.english), words[at].number)
        .say(inside)
        .say(Text(brackets.englishClose), last->number);
    noun.head = &*last;
    noun.bare = true;
    at = static_cast<std::size_t>(last - words.begin()) + 1;
    return true;
}

// A remark in parentheses stays behind its noun: 本業務（以下「業務」という）を
bool Grammar::readRemark(Nominal& noun)
{
    if (!noun.head || !isOneOf(words[at].base, {"（", "("}))
        return false;
    const auto first = words.begin() + static_cast<std::ptrdiff_t>(at) + 1;
    const auto last = std::find_if(first, words.end(), [](const JapaneseWord& word) {
        return isOneOf(word.base, {"）", ")"});
    });
    if (last == words.end())
        return false;
    std::vector<JapaneseWord> remark(first, last);
    if (!remark.empty() && remark.back().base == "。")
        remark.pop_back();
    English inside;
    const auto dropLast = [&] { // with the particle before it
        remark.pop_back();
        if (!remark.empty() && remark.back().part == Part::Particle)
            remark.pop_back();
    };
    if (remark.size() > 2 && remark.front().base == "以下" &&
        isOneOf(remark.back().base, {"いう", "言う", "呼ぶ", "称する", "略す"})) {
        inside.say(u"hereinafter", remark.front().number).say(u"called", remark.back().number);
        remark.erase(remark.begin());
        dropLast();
    }
    if (remark.size() > 1 && remark.back().base == "参照") { // 図2を参照
        inside.say(u"see", remark.back().number);
        dropLast();
    }
    if (const Text day = noun.time && remark.size() == 1 ? weekday(remark.front().base) : Text();
        !day.empty()) {
        inside.say(day, remark.front().number);
    } else {
        const bool isNoun = std::ranges::none_of(remark, &JapaneseWord::predicate);
        English rest;
        rest.pieces = Grammar(std::move(remark), kind, style).sentence();
        if (isNoun && !rest.empty() && rest.pieces.list.front().text == u"the") // "Article 1 (purpose)"
            rest.pieces.list.erase(rest.pieces.list.begin(), rest.pieces.list.begin() + 2);
        inside.say(rest);
    }
    noun.core.say(u"(", words[at].number).say(inside).say(u")", last->number);
    at = static_cast<std::size_t>(last - words.begin()) + 1;
    return true;
}

// "猫を二匹飼う" is "keep 2 cats": the number belongs to the noun before it.
bool Grammar::countBefore(const Nominal& number, const Unit& unit, bool isSingle)
{
    const bool isAlone = peek() && !beginsNoun(0) && (peek()->part != Part::Particle || isParticle("と"));
    if (!isAlone || arguments.empty() || (unit.kind != Unit::Thing && unit.kind != Unit::Amount) ||
        number.head->predicate || peek()->base == "満たない")
        return false;
    Nominal& counted = arguments.back();
    const auto next = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), [&](const JapaneseWord& word) {
            return word.predicate || (word.part == Part::Particle && word.base == counted.particle);
        });
    const bool isEquation = isComma() && counted.particle == "は" && next != words.end() &&
                            !next->predicate; // 賛成は8名、反対は2名であった
    if (isEquation)
        return false;
    if (!isOneOf(counted.particle, {"が", "を", "は", "も"}) || counted.time || counted.core.empty() ||
        counted.head->pronoun || counted.head->base.ends_with("数")) // 従業員数は50名となった
        return false;
    if (isOneOf(number.head->base, {"通", "部"}) && !counted.bare) { // 本書を二通
        counted.core = English(number.core).say(u"of").say(whole(counted));
        counted.before = counted.behind = {};
        counted.bare = true;
        counted.plural = !isSingle;
        return true;
    }
    English count;
    for (const Piece& piece : number.core.pieces.list) // "3 books", not "3 copies books"
        if (piece.text != u" " && (piece.word != number.head->number || unit.kind == Unit::Amount))
            count.say(piece.text, piece.word);
    if (unit.kind == Unit::Amount)
        count.say(u"of");
    counted.before = count.say(counted.before);
    counted.determined = true;
    if (!isSingle && unit.kind == Unit::Thing)
        makePlural(counted);
    return true;
}

// The next noun phrase and this one become one.
void Grammar::joinNext(const Nominal& first, Text joint, int word, Range range, bool isOwner)
{
    const English before = whole(first, range == Range::New);
    const bool isEither = joint == u"or";
    const std::size_t count = arguments.size();
    const auto acts = [](const JapaneseWord* word) {
        return word && (word->person || word->group || word->pronoun || word->name);
    };
    const bool isRelated =
        peek(2) && isOneOf(peek(2)->base, {"原因", "向き", "間", "関係", "違い", "両方", "差", "組み合わせ",
                                           "合計", "比較", "位置", "比", "境界", "接続", "交換", "順序"});
    const bool isDone = peek(2) && peek(2)->action && !(first.head && first.head->action) && peek() &&
                        !peek()->action && !acts(peek()) && joint != u","; // 文章や画像の転載
    const bool isArticle = first.head && first.head->base == "条" && peek() && peek()->base == "第" &&
                           isParticle("の", 3); // 第8条及び第10条の規定
    const bool isShared = isArticle || (((acts(first.head) && acts(peek())) || isRelated || isDone) &&
                                        isParticle("の", 1)); // 会社と従業員の合意
    std::size_t end = 0;
    while (peek(end) && peek(end)->part == Part::Noun)
        ++end;
    const bool isCause = peek(end) && peek(end)->describesNoun && // 戦争又は災害による損害
                         isOneOf(peek(end)->base, {"による", "に基づく", "に関する", "契約上の", "への",
                                                   "からの", "での", "に対する", "向けの"});
    while (peek() && beginsNoun(0) && (peek()->part == Part::Adjective || peek()->part == Part::Determiner))
        if (peek()->part == Part::Determiner)
            readDeterminer();
        else
            modifier.say(textOf(words[at++]));
    readNominal();
    isOwner = isOwner || std::exchange(ownsList, false);
    if ((isShared || isOwner) && arguments.size() <= count && details.pieces.list.size() > 2 &&
        details.pieces.list.front().text == u"of") {
        ownsList = isOwner;
        const English rest = std::exchange(details, {});
        details = English(u"of").say(before).say(std::move(joint), word);
        for (std::size_t i = 2; i < rest.pieces.list.size(); ++i) // without its "of"
            details.say(rest.pieces.list[i].text == u" " ? Text() : rest.pieces.list[i].text,
                        rest.pieces.list[i].word);
        return;
    }
    if (isCause && arguments.size() <= count && details.pieces.list.size() > 2) {
        const English rest = std::exchange(details, {});
        details = English(rest.pieces.list[0].text, rest.pieces.list[0].word).say(before).say(joint, word);
        for (std::size_t i = 2; i < rest.pieces.list.size(); ++i)
            details.say(rest.pieces.list[i].text == u" " ? Text() : rest.pieces.list[i].text,
                        rest.pieces.list[i].word);
        return;
    }
    while (arguments.size() <= count && peek() && beginsNoun(0) &&
           peek()->part == Part::Noun) // 座席とミラーの位置
        readNominal();
    if (arguments.size() <= count) { // it belongs to a noun that follows
        modifier = English(before).say(std::move(joint), word).say(modifier);
        return;
    }
    Nominal& both = arguments.back();
    if (range == Range::Open)
        makeGeneral(both);
    English second = whole(both, range == Range::New);
    const bool isOnly = second.pieces.list.size() > 2 && second.pieces.list.front().text == u"only";
    if (isOnly) // フィルターとトレイだけ: only both
        second.pieces.list.erase(second.pieces.list.begin(), second.pieces.list.begin() + 2);
    both.core = English(isOnly ? u"only" : u"").say(before).say(std::move(joint), word).say(second);
    both.before = both.behind = {};
    both.bare = true;
    both.plural = !isEither || both.plural;
}

void Grammar::readNominal()
{
    Nominal noun;
    noun.before = std::exchange(modifier, {});
    noun.behind = std::exchange(details, {});
    noun.determined = std::exchange(determinedNext, false);
    noun.asks = std::exchange(asksNext, false);
    for (Progress progress = Progress::GoesOn; peek() && progress != Progress::Ends;) {
        progress = readPartOf(noun);
        if (progress == Progress::IsTaken)
            return;
    }
    if (!noun.head)
        return;
    if (isOneOf(noun.head->base, {"物", "もの"}) && !noun.before.empty() &&
        (noun.behind.empty() || noun.behind.pieces.text().starts_with(u"such as ")) && !noun.determined &&
        noun.core.pieces.list.size() == 1) { // 重い物: "heavy objects", 新しい物: "a new one"
        const Text quality = noun.before.pieces.text();
        const bool isOne =
            !isOneOf(platform::toUtf8(quality),
                     {"heavy", "sharp", "hot", "metal", "flammable", "hard", "thin", "soft", "dangerous",
                      "valuable", "cold", "long", "round", "fragile", "unnecessary", "many"});
        noun.core = English(isOne ? u"one" : u"objects", noun.head->number);
        noun.bare = !isOne;
        noun.plural = !isOne;
    }
    if (isOneOf(noun.head->base, {"物", "もの"}) && noun.behind.pieces.text().starts_with(u"o") &&
        noun.core.pieces.list.size() == 1 && noun.before.empty()) // 2階のもの
        noun.core = English(u"one", noun.head->number);
    const bool isAnyThing = isOneOf(noun.head->base, {"物", "もの"}) && noun.before.empty() &&
                            noun.behind.empty() && !noun.determined && noun.core.pieces.list.size() == 1 &&
                            isParticle("を");
    if (isAnyThing) { // 上に物を置かない
        noun.core = English(u"objects", noun.head->number);
        noun.bare = noun.plural = true;
    }
    if (std::exchange(pluralNext, false) && !noun.core.empty())
        makePlural(noun);
    if (!noun.before.empty() && personOf(noun) == Person::Plural) // "these regulations"
        if (Text& first = noun.before.pieces.list.front().text; first == u"this" || first == u"that")
            first = first == u"this" ? u"these" : u"those";
    sayBodyPart(noun);
    if (readPlace(noun) || readCause(noun) || readPurpose(noun) || readOwner(noun) || readPartner(noun))
        return;
    readRole(noun);
}

// 手を近づけない: "your hands" to the reader, but 濡れた手で is "with wet hands".
void Grammar::sayBodyPart(Nominal& noun) const
{
    struct BodyPart
    {
        std::u16string_view english;
        bool plural;
    };
    static const std::unordered_map<std::string_view, BodyPart> parts = {
        {"手", {u"hands", true}},     {"指", {u"fingers", true}}, {"足", {u"feet", true}},
        {"目", {u"eyes", true}},      {"耳", {u"ears", true}},    {"腕", {u"arms", true}},
        {"顔", {u"face", false}},     {"体", {u"body", false}},   {"身体", {u"body", false}},
        {"頭", {u"head", false}},     {"髪", {u"hair", false}},   {"髪の毛", {u"hair", false}},
        {"口", {u"mouth", false}},    {"皮膚", {u"skin", false}}, {"肌", {u"skin", false}},
        {"衣服", {u"clothes", true}}, {"ひざ", {u"knees", true}}, {"指先", {u"fingertips", true}},
        {"両足", {u"feet", true}}};
    const auto part = parts.find(noun.head->base);
    const bool isAlone = noun.core.pieces.list.size() == 1 && !noun.determined && !noun.yours;
    const bool isOwned = !noun.behind.empty() && noun.behind.pieces.list.front().text == u"of";
    const bool isCounted = peek() && peek(1) && peek(1)->part == Part::Number; // 指が1本入る
    const bool isSeen = noun.head->base == "顔" && isParticle("が");           // 顔が明るく写る
    if (part == parts.end() || !isAlone || isOwned || isCounted || isSeen || kind.subject != u"I" ||
        noun.head->choices.empty() || noun.head->choices.front().dictionary != 1 || reader() != u"you")
        return;
    noun.core = English(Text(part->second.english), noun.head->number);
    noun.plural = part->second.plural;
    if (noun.before.empty() && noun.behind.empty()) {
        noun.before = English(u"your");
        noun.determined = true;
    }
    noun.bare = true;
}

// The next word or words of a noun phrase.
Grammar::Progress Grammar::readPartOf(Nominal& noun)
{
    const JapaneseWord& word = words[at];
    if (noun.head && isParticle("など")) { // 火事や洪水など
        ++at;
        if (isParticle("の") || (isComma() && peek(1) && lemmaOf(*peek(1)).ends_with(" objects")))
            ++at; // カーテンなど、燃えやすいもの
        const bool isExample =
            peek() && (peek()->part == Part::Noun ||
                       (peek()->part == Part::Adjective && !peek()->predicate && beginsNoun(0)));
        if (isExample && !isOneOf(peek()->base, {"ため", "場合", "際"})) { // 浴室など湿った場所
            details = English(u"such as", word.number).say(whole(noun));
            return Progress::IsTaken;
        }
        const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                       [](const JapaneseWord& later) { return later.predicate; });
        makeGeneral(noun);
        noun.core.say(next != words.end() && next->ending.negative ? u"or the like" : u"and so on",
                      word.number);
        if (earlier(1).base == "の")
            --at;
        return Progress::Ends;
    }
    if (readLabel(noun))
        return Progress::GoesOn;
    const bool isWay =
        isOneOf(word.base, {"→", ">", "＞"}) && !noun.core.empty() && peek(1) && bracketsOf(*peek(1));
    if (isWay) // 「ファイル」→「開く」
        noun.core.say(u"→", word.number);
    if (isBracket(word) || isWay) {
        ++at;
        return Progress::GoesOn;
    }
    if (readTime(noun)) {
        if (earlier(1).predicate) { // 始業は午前九時とし
            noun.head = &words[--at];
            arguments.push_back(std::move(noun));
            readPredicate();
            return Progress::IsTaken;
        }
        if (peek())
            (void)readRemark(noun);                              // 10月5日（月）
        if (peek() && isOneOf(peek()->base, {"以降", "以後"})) { // 夜9時以降
            noun.relation = peek()->base;
            noun.particleWord = words[at++].number;
        }
        return Progress::Ends;
    }
    if (readOrdinal(noun) || readRemark(noun))
        return Progress::GoesOn;
    if (&words[at] != &word)
        return Progress::GoesOn; // a heading has been said
    if (word.part == Part::Number)
        return readNumber(noun);
    if (word.part != Part::Noun && word.part != Part::Fixed)
        return Progress::Ends;
    return readNoun(noun);
}

// 学生三人が is "3 students", 本書二通を "2 copies of this document".
bool Grammar::countSelf(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    const JapaneseWord& unit = *peek();
    const Unit* known = unitOf(unit.base);
    const bool isCount = known && (known->kind == Unit::Thing || known->kind == Unit::Amount);
    const bool hasRole = isParticle("を", 1) || isParticle("が", 1) || isParticle("は", 1) ||
                         isParticle("で", 1) || isParticle("のうち", 1) || isParticle("を対象に", 1) ||
                         (isParticle("に", 1) && noun.head && noun.head->person);
    if (!noun.head || noun.core.empty() || noun.time || !isCount || !hasRole || noun.head->part != Part::Noun)
        return false;
    ++at;
    const bool hasName = known->kind == Unit::Amount || isOneOf(unit.base, {"通", "部"});
    noun.plural = hasName && !isOne(digits);
    English count(digits, number.number);
    if (hasName)
        count.say(platform::fromUtf8(isOne(digits) ? known->one : known->many), unit.number).say(u"of");
    else if (!isOne(digits))
        makePlural(noun);
    noun.before = count.say(noun.before);
    noun.determined = true;
    return true;
}

Grammar::Progress Grammar::readNumber(Nominal& noun)
{
    const JapaneseWord& word = words[at++];
    const Text digits = numberText(westernNumber(word.surface), style);
    if (peek() && peek()->counter && !peek()->predicate && countSelf(noun, word, digits))
        return Progress::Ends;
    const bool isSum = noun.head && noun.head->part == Part::Noun && !noun.head->person && !noun.time &&
                       !noun.core.empty() && peek() && !peek()->predicate &&
                       isOneOf(peek()->base, {"円", "ドル", "ユーロ"});
    if (isSum) // 特別損失五億円
        noun.core.say(u"of");
    noun.head = &word;
    if (peek() && peek()->counter && !word.predicate)
        return readMeasure(noun, word, digits);
    noun.core.say(digits, word.number).say(std::exchange(measureTail, {}));
    if (peek() && peek()->base == "以降" && !word.predicate) // Windows 10以降が必要です
        noun.core.say(u"or later", words[at++].number);
    noun.bare = true;
    if (!word.predicate)
        return Progress::GoesOn;
    --at; // 既定値は0です
    arguments.push_back(std::move(noun));
    readPredicate();
    return Progress::IsTaken;
}

// 3人, 3階, 三分の二, and units that no table has
English Grammar::measured(const JapaneseWord& number, const Text& digits, const JapaneseWord& unit)
{
    if (unit.base == "分の" && peek() && peek()->part == Part::Number) {
        const JapaneseWord& share = words[at++]; // "2/3"
        return {westernNumber(share.surface) + u"/" + digits, share.number};
    }
    if (unit.base == "回" && (isOne(digits) || digits == u"2") && !(peek() && peek()->base == "目"))
        return {isOne(digits) ? u"once" : u"twice", number.number};
    const bool isOften = !measureTail.empty() && digits.size() == 1; // 3か月に1度
    const bool isTimes =
        unit.base == "度" &&
        (number.surface == u"一" || number.surface == u"二" || (isOften && digits <= u"2")) &&
        !(peek() && isOneOf(peek()->base, {"以上", "以下", "前後"})); // 一度, no temperature
    if (isTimes)
        return {isOne(digits) ? u"once" : u"twice", number.number};
    if (unit.base == "割") // "30%"
        return {digits + u"0%", number.number};
    if (unit.base == "代" && digits.size() == 2 && digits.ends_with(u'0')) // 20代
        return English(u"people in their", unit.number).say(digits + u"s", number.number);
    if (unit.base == "年度") // 2023年度
        return English(u"fiscal", unit.number).say(digits, number.number);
    if (unit.base == "割引") // 2割引
        return English(u"a").say(digits + u"0%", number.number).say(u"discount", unit.number);
    const bool isPage =
        unit.base == "ページ" && isParticle("を") && peek(1) &&
        isOneOf(peek(1)->base, {"見る", "ご覧", "see", "参照", "開く"}); // 資料の3ページをご覧ください
    if (isPage)
        return English(u"page", unit.number).say(digits, number.number);
    const Unit* known = unitOf(unit.base);
    const bool isSingle = isOne(digits);
    const bool isFar = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.base.ends_with("距離") ||
               isOneOf(word.base, {"走る", "歩く", "離れる", "道", "道路", "先", "時速", "走行", "駅", "運転",
                                   "速度", "制限"});
    });
    if (unit.base == "キロ" && !isFar && !(peek() && peek()->base == "目")) // 十キロの荷物
        return English(digits, number.number).say(isSingle ? u"kilogram" : u"kilograms", unit.number);
    const Text name =
        !known ? textOf(unit).pieces.text() : platform::fromUtf8(isSingle ? known->one : known->many);
    const bool isCounted = peek() && peek()->base == "目" && peek()->suffix; // 三列目
    if (isCounted || (known && known->kind == Unit::Place)) {
        at += isCounted ? 1 : 0;
        return English(u"the")
            .say(ordinal(digits), number.number)
            .say(known ? platform::fromUtf8(known->one) : name, unit.number);
    }
    if (known && known->kind == Unit::Label)
        return English(name, unit.number).say(digits, number.number);
    Text written = inMillions(digits);
    if (unit.base == "円" && written.size() == 4 && std::ranges::all_of(written, isDigit))
        written.insert(1, 1, u','); // 3,000 yen
    English phrase(written, number.number);
    if (peek() && peek()->base == "半" && unit.base != "時") // 2時間半
        phrase.say(u"and a half", words[at++].number);
    return phrase.say(name, unit.number);
}

// 十五日に and 十五日から tell a day, 十五日かかる how long.
bool Grammar::isDayOfMonth(const JapaneseWord& unit, const Text& digits, bool hasMonth) const
{
    const bool lasts =
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                    [](const JapaneseWord& word) { return word.base == "かかる"; }); // 3日から5日かかる
    const bool isChoice = digits.size() == 2 && std::ranges::any_of(words, [](const JapaneseWord& word) {
                              return word.part == Part::Particle && word.base == "か"; // 16日か17日であれば
                          });
    return unit.base == "日" && !unit.predicate && digits.size() < 3 && measureTail.empty() &&
           (hasMonth || !lasts) &&
           (isChoice ||
            (isParticle("が") && peek(1) && isOneOf(peek(1)->base, {"休日", "祝日", "日曜日", "土曜日"})) ||
            isParticle("に") || isParticle("から") || isParticle("まで") || isParticle("は") ||
            isParticle("にかけて") || hasMonth);
}

// 30日以内, 3個以上, 五十部ほど
bool Grammar::readLimit(Nominal& noun)
{
    const auto limit = peek() ? std::ranges::find(limits, peek()->base, &Limit::japanese) : std::end(limits);
    const bool counts =
        isOneOf(noun.head->base, {"人", "つ", "個", "本", "枚", "台", "冊", "匹", "件", "部"});
    if (limit == std::end(limits) || (limit->japanese == "前" && counts))
        return false;
    const int word = words[at++].number;
    if (limit->japanese == "前" && isParticle("まで") && noun.before.pieces.text() == u"at least")
        noun.before = {}; // 少なくとも三十日前までに
    const JapaneseWord* last = lastPredicate();
    const bool isToCome = limit->japanese == "前" && last && !last->ending.past; // 三か月前に通知する
    if (limit->japanese == "後" && !arguments.empty() && arguments.back().particle == "から" && !counts &&
        noun.behind.empty()) { // 事故の発生から十分後に
        noun.core.say(u"after", word).say(whole(arguments.back()));
        arguments.pop_back();
        noun.isRepeated = true;
        return true;
    }
    const bool isAhead = limit->japanese == "前" && isParticle("まで"); // 一か月前までに
    const bool isFromThen = isOneOf(limit->japanese, {"前", "後"}) && !noun.behind.empty() &&
                            noun.behind.pieces.list.front().text == u"of";
    if (isFromThen) { // 出発日の十日前から
        noun.core = English(isAhead ? u"at least" : u"", word).say(noun.core);
        noun.behind.pieces.list.front() = {limit->japanese == "前" ? u"before" : u"after", word};
        noun.isRepeated = isParticle("まで") || isParticle("に") || isParticle("までに");
        return true;
    }
    noun.core = English(Text(isAhead ? u"at least" : limit->before), word).say(noun.core);
    const bool isOneByOne =
        limit->japanese == "ずつ" && noun.core.pieces.text().starts_with(u"1 "); // 1枚ずつ
    noun.core.say(isOneByOne ? u"at a time" : Text(isAhead || isToCome ? u"in advance" : limit->behind),
                  word);
    noun.isRepeated = limit->isFree;
    return true;
}

// 3人, 2020年, 30日以内
Grammar::Progress Grammar::readMeasure(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    const JapaneseWord& unit = words[at++];
    const Unit* known = unitOf(unit.base);
    const Unit::Kind kind = known ? known->kind : Unit::Measure;
    noun.head = &unit;
    const bool isRange = isParticle("から") && peek(1) && peek(1)->part == Part::Number && peek(2) &&
                         peek(2)->base == unit.base && known && known->kind != Unit::Place &&
                         std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                     [](const JapaneseWord& word) { return word.base == "かかる"; });
    if (isRange && noun.core.empty()) { // 三日から五日かかる
        noun.before.say(digits, number.number).say(u"to", words[at++].number);
        return readNumber(noun);
    }
    const bool isYear = unit.base == "年" && number.surface.size() == 4 && digits.find(u'.') == Text::npos;
    const bool isPerHead = isOne(digits) && !noun.core.empty() && unit.base == "人" && peek() &&
                           isOneOf(peek()->base, {"当たり", "あたり", "当り"});
    if (isPerHead) { // 従業員一人当たりの残業時間
        noun.head = &unit;
        details = English(u"per", peek()->number).say(noun.core);
        ++at;
        if (isParticle("の"))
            ++at;
        return Progress::IsTaken;
    }
    const bool isPer = peek() && isOneOf(peek()->base, {"当たり", "あたり", "当り", "につき"});
    const std::size_t share = isPer || (isParticle("に") && isOneOf(unit.base, {"日", "週間", "か月", "年",
                                                                                "回", "人", "時間", "分"}))
                                  ? 1
                                  : 0;
    if (isOne(digits) && known && peek(share) && peek(share)->part == Part::Number && noun.core.empty() &&
        kind != Unit::Label) {
        at += share; // 一日に一時間
        measureTail =
            English(u"per", number.number).say(platform::fromUtf8(known->one), unit.number); // 一日八時間
        return Progress::IsTaken;
    }
    if (!isYear && isParticle("の") && beginsNoun(1) && unit.base != "分の" && peek(1)->base != "間" &&
        describeWithMeasure(noun, number, digits, kind))
        return Progress::IsTaken;
    const bool isFrequency = isParticle("に") && peek(1) && peek(1)->part == Part::Number && peek(2) &&
                             isOneOf(peek(2)->base, {"回", "度"}) && known && kind == Unit::Measure;
    if (isFrequency) { // 二週間に一度
        measureTail = English(u"every", number.number).say(measured(number, digits, unit));
        ++at;
        return Progress::IsTaken;
    }
    const bool hasMonth = unit.predicate && unit.base == "日" && digits.size() < 3 && !arguments.empty() &&
                          arguments.back().head &&
                          isOneOf(arguments.back().head->base, {"来月", "今月", "先月", "翌月", "毎月"});
    if (hasMonth) { // 締め切りは来月10日です
        const Nominal month = std::move(arguments.back());
        arguments.pop_back();
        noun.core.say(u"the").say(ordinal(digits), number.number).say(u"of").say(month.core);
        noun.bare = true;
        noun.head = &words[--at];
        arguments.push_back(std::move(noun));
        readPredicate();
        return Progress::IsTaken;
    }
    if (isDayOfMonth(unit, digits,
                     !noun.behind.empty() && peek() && peek()->part == Part::Particle)) { // 来月の十五日に
        noun.core.say(u"the").say(ordinal(digits), number.number);
        noun.time = noun.bare = true;
        return Progress::Ends;
    }
    if (unit.base == "歳" && isParticle("で")) { // 80歳で
        noun.core = English(u"the age of", unit.number).say(digits, number.number);
        noun.bare = true;
        return Progress::Ends;
    }
    if (unit.base == "周年") { // 創立30周年
        const bool isOwn = isOneOf(noun.core.pieces.text() == u"" ? "" : earlier(3).base,
                                   {"創立", "創業", "設立", "開業", "開店", "開設"});
        noun.core = (isOwn ? English(u"our") : English(u"the").say(noun.core))
                        .say(ordinal(digits), number.number)
                        .say(u"anniversary", unit.number);
        noun.bare = true;
        return Progress::GoesOn;
    }
    if (peek() && peek()->adverbial && isOneOf(unit.base, {"割", "%", "％", "パーセント"})) { // 三割安く買う
        adverbs.push_back(measured(number, digits, unit).say(comparative(textOf(words[at++]))));
        return Progress::IsTaken;
    }
    if (peek() && peek()->adverbial && isOneOf(peek()->base, {"早い", "遅い"})) { // 30分早く集合する
        adverbs.push_back(measured(number, digits, unit).say(textOf(words[at++])));
        return Progress::IsTaken;
    }
    const English measure = isYear ? English(digits, number.number) : measured(number, digits, unit);
    noun.plural = kind != Unit::Place && kind != Unit::Label && measure.pieces.list.front().text != u"the";
    noun.core.say(measure);
    noun.determined = !noun.plural;
    noun.time = isOneOf(unit.base, {"年", "月", "日", "時", "分", "年度"});
    if (unit.base == "年度")
        noun.bare = true, noun.plural = false;
    const bool isMinimum = peek() && isOneOf(peek()->base, {"以上", "以下", "未満"}); // 七日以上に及ぶ
    noun.time = noun.time && !isMinimum;
    const std::size_t measureEnd = at;
    while (!isYear && readLimit(noun)) // 三日ほど前
        ;
    if (readChange(noun))
        return Progress::IsTaken;
    const bool isLimitedTime = at > measureEnd && isOneOf(unit.base, {"分", "秒", "時間", "日"}) && peek() &&
                               peek()->part == Part::Noun && !peek()->suffix;
    const bool isCountOfTimes = unit.base == "回" && peek() && peek()->part == Part::Noun &&
                                !peek()->suffix && !peek()->counter && !peek()->predicate; // 1～2回窓を開ける
    if (isCountOfTimes) {
        noun.core.say(std::exchange(measureTail, {}));
        noun.isRepeated = true;
        return Progress::Ends;
    }
    noun.core.say(std::exchange(measureTail, {}));
    if (peek() && peek()->base == "in succession") { // 3回続けて
        noun.core.say(u"in a row", words[at++].number);
        noun.isRepeated = true;
        return Progress::Ends;
    }
    if (peek() && peek()->base == "連続" && isParticle("で", 1)) { // 3日連続で
        noun.core = English(u"for").say(noun.core).say(u"in a row", peek()->number);
        noun.isRepeated = true;
        at += 2;
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    if (earlier(1).predicate) { // 保証期間は1年間です
        noun.head = &words[--at];
        arguments.push_back(std::move(noun));
        readPredicate();
        return Progress::IsTaken;
    }
    return isLimitedTime ? Progress::Ends : endMeasure(noun, unit, digits); // 10分ほど水に浸す
}

// 8.5%増の: "up 8.5%", of the noun to come
bool Grammar::readChange(Nominal& noun)
{
    const bool isMore = peek() && isOneOf(peek()->base, {"増", "増加", "高", "アップ"});
    const bool isLess = peek() && isOneOf(peek()->base, {"減", "減少", "安", "ダウン"});
    if (!(isMore || isLess) || !isParticle("の", 1) || !beginsNoun(2))
        return false;
    details = English(u",")
                  .say(isMore ? u"up" : u"down", peek()->number)
                  .say(noun.core)
                  .say(std::exchange(measureTail, {}));
    at += 2;
    return true;
}

// What a measured thing goes on with
Grammar::Progress Grammar::endMeasure(Nominal& noun, const JapaneseWord& unit, const Text& digits)
{
    const Unit* known = unitOf(unit.base);
    const bool isShare = isParticle("の") && isOneOf(unit.base, {"割", "%", "％", "パーセント"}) && peek(1) &&
                         (peek(1)->person || peek(1)->group);
    if (isShare) { // 八割以上のお客様
        modifier = noun.core.say(u"of the");
        determinedNext = pluralNext = true;
        ++at;
        return Progress::IsTaken;
    }
    if (!arguments.empty() && arguments.back().particle == "のうち" && known &&
        known->kind != Unit::Measure) {
        Nominal all = std::move(arguments.back()); // 商品のうち一点が
        arguments.pop_back();
        if (!all.plural && !all.bare && !all.core.empty())
            makePlural(all);
        all.determined = false;
        noun.core = English(digits, unit.number).say(u"of the").say(all.before).say(all.core).say(all.behind);
        noun.bare = true;
        noun.plural = !isOne(digits);
        return Progress::Ends;
    }
    if (isParticle("の") && beginsNoun(1) && known && known->kind == Unit::Thing) { // 二台以上の機器
        modifier = noun.before;
        for (const Piece& piece : noun.core.pieces.list)
            if (piece.text != u" " && piece.word != unit.number)
                modifier.say(piece.text, piece.word);
        determinedNext = true;
        pluralNext = noun.plural; // but 2台目の端末
        ++at;
        return Progress::IsTaken;
    }
    if (isParticle("の") && beginsNoun(1))
        return Progress::Ends;
    if (known && countBefore(noun, *known, isOne(digits)))
        return Progress::IsTaken;
    const bool isDuration =
        earlier(1).base == "間" ||
        isOneOf(unit.base, {"分間", "秒間", "時間", "日間", "週間", "年間", "か月間", "ヶ月間", "カ月間"});
    const bool hasRemark = peek() && isOneOf(peek()->base, {"（", "("});
    if (isDuration && !hasRemark) // 三十分間何も操作しない
        return Progress::Ends;
    return hasRemark || (peek() && peek()->part == Part::Noun && !noun.isRepeated) ? Progress::GoesOn
                                                                                   : Progress::Ends;
}

// "3人の学生" is "3 students", "2メートルの線" a "2-meter line".
bool Grammar::describeWithMeasure(Nominal& noun, const JapaneseWord& number, const Text& digits,
                                  Unit::Kind kind)
{
    const JapaneseWord& unit = *noun.head;
    const bool isSpan = !noun.before.empty() && isOneOf(platform::toUtf8(noun.before.pieces.text()),
                                                        {"the past", "the next"}); // 過去五年間の推移
    const bool isSum = unit.base == "円" && inMillions(digits) != digits;          // 48億円の収入
    if (isSum || isSpan || kind == Unit::Place || kind == Unit::Label ||
        isOneOf(unit.base, {"時", "分", "日", "月", "年度"}))
        return false;
    const bool isDistance = kind == Unit::Measure && peek(1) &&
                            isOneOf(peek(1)->base, {"ところ", "所", "位置", "場所"}) && peek(2) &&
                            peek(2)->part == Part::Particle && !arguments.empty() &&
                            arguments.back().particle == "から";
    if (isDistance) { // 端から2センチのところに
        noun.core.say(measured(number, digits, unit))
            .say(u"from", arguments.back().particleWord)
            .say(whole(arguments.back()));
        arguments.pop_back();
        noun.bare = noun.isRepeated = true;
        at += 2;
        readRole(noun);
        return true;
    }
    const Unit* known = unitOf(unit.base);
    const English quality = noun.before;
    English description = noun.before.say(digits, number.number);
    const bool isWritten = !known || kind == Unit::Suffix;
    if (kind == Unit::Amount)
        description.say(platform::fromUtf8(isOne(digits) ? known->one : known->many), unit.number).say(u"of");
    else if (unit.base == "キロ")
        description = measured(number, digits, unit);
    else if (isWritten)
        description.say(known ? platform::fromUtf8(known->one) : textOf(unit).pieces.text(), unit.number);
    else if (kind == Unit::Measure)
        description.pieces.add(u"-" + platform::fromUtf8(known->one), unit.number);
    if (unit.base == "倍") // 従来品の二倍の強度
        description = English(quality)
                          .say(digits == u"2" ? Text(u"twice") : digits + u" times", number.number)
                          .say(u"the");
    modifier = std::move(description);
    details = std::move(noun.behind);
    details.say(std::exchange(measureTail, {}));
    determinedNext = kind == Unit::Thing || kind == Unit::Amount || unit.base == "倍";
    pluralNext = kind == Unit::Thing && !isOne(digits);
    ++at;
    return true;
}

Grammar::Progress Grammar::readNoun(Nominal& noun)
{
    const JapaneseWord& word = words[at++];
    if (at > 1 && noun.bare && isBracket(earlier(2)) && !word.suffix)
        noun.bare = false; // 「戻る」ボタン
    noun.head = &word;
    noun.time = noun.time || word.time;
    noun.yours = noun.yours || (word.yours && noun.core.empty());
    if (word.asks) {
        noun.asks = noun.bare = true;
        noun.plural = word.base.starts_with("何") && lemmaOf(word).starts_with("how many");
    }
    if (isOneOf(word.base, {"勤続", "在職"}) && peek() && peek()->part == Part::Number) {
        measureTail = English(u"of service", word.number);
        return Progress::IsTaken;
    }
    const bool isSpan = isOneOf(word.base, {"過去", "今後", "直近"}) && noun.core.empty() && peek() &&
                        peek()->part == Part::Number; // 過去一週間
    if (isSpan) {
        noun.before.say(word.base == "今後" ? u"the next" : u"the past", word.number);
        noun.time = false;
        return Progress::GoesOn;
    }
    if (word.base == "毎週" && peek() && peek()->base.ends_with("曜日")) { // 毎週月曜日
        noun.core.say(u"every", word.number);
        noun.bare = true;
        return Progress::GoesOn;
    }
    if (readPeriodBefore(noun, word))
        return Progress::IsTaken;
    const bool isEvent = isOneOf(word.base, {"完了", "終了", "開始", "締結", "満了", "発生", "到着", "成立",
                                             "受領", "決定", "確定"}) &&
                         peek() && peek()->suffix && isOneOf(peek()->base, {"後", "前", "時"});
    if (!noun.core.empty() && !word.suffix && !word.time && noun.head->part == Part::Noun)
        ownEvent(noun, isEvent); // 検収完了後
    const bool isCounted = !noun.core.empty() && !word.suffix && !word.counter && peek() &&
                           peek()->part == Part::Particle && noun.core.pieces.list.size() == 1 &&
                           earlier(2).part == Part::Number && !(at > 2 && earlier(3).base == "第") &&
                           !isOne(noun.core.pieces.text()); // 15都市
    const bool isMost = isOneOf(word.base, {"最大", "最長", "最高"}) && noun.core.empty() && peek() &&
                        peek()->part == Part::Number;
    if (isMost) { // 最長29分まで
        const auto end = words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 4, words.size()));
        const bool saysLimit = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), end,
                                           [](const JapaneseWord& next) { return next.base == "まで"; });
        noun.before.say(saysLimit ? u"" : u"up to", word.number);
        noun.time = false;
        return Progress::GoesOn;
    }
    if (relateTime(noun, word)) {
        if (!measureTail.empty())
            return Progress::IsTaken;
    } else if (!sayNoun(noun, word)) {
        noun.core.say(textOf(word));
    }
    if (isCounted && noun.relation.empty() && noun.core.pieces.text().find(u'/') == Text::npos)
        makePlural(noun);
    if (word.time && noun.before.empty() && peek() && !peek()->suffix &&
        (peek()->part == Part::Noun || peek()->part == Part::Number)) {
        noun.bare = true; // "昨日 友達と"
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    noun.adjective = isAdjective(word);
    if (word.base == "誰でも")
        return Progress::Ends;
    if (!word.predicate)
        return Progress::GoesOn;
    --at;
    arguments.push_back(std::move(noun));
    readPredicate();
    return Progress::IsTaken;
}

// 本契約終了, 本サービス利用者: the end of this Agreement
void Grammar::ownEvent(Nominal& noun, bool isEvent) const
{
    const Text said = English(noun.before).say(noun.core).pieces.text();
    if (!(isEvent || said.starts_with(u"this ")) || !noun.behind.empty() || noun.time)
        return;
    noun.behind = English(u"of").say(isEvent ? whole(noun) : English(noun.before).say(noun.core));
    noun.before = noun.core = {};
    noun.determined = noun.bare = false;
}

// 毎月二十日, 翌月末日, 前年同期比10%: the period says which day, or what is compared.
bool Grammar::readPeriodBefore(const Nominal& noun, const JapaneseWord& word)
{
    static const std::unordered_map<std::string_view, std::u16string_view> months = {
        {"毎月", u"every month"},         {"前月", u"the previous month"}, {"当月", u"the same month"},
        {"翌月", u"the following month"}, {"今月", u"this month"},         {"来月", u"next month"},
        {"先月", u"last month"},          {"翌年", u"the following year"}};
    static const std::unordered_map<std::string_view, std::u16string_view> often = {
        {"毎月", u"a month"}, {"毎週", u"a week"}, {"毎年", u"a year"}, {"毎日", u"a day"}};
    static const std::unordered_map<std::string_view, std::u16string_view> compared = {
        {"前期比", u"from the previous term"},
        {"前年比", u"from the previous year"},
        {"前年度比", u"from the previous fiscal year"},
        {"前年同期比", u"from the same period of the previous year"},
        {"前年同月比", u"from the same month of the previous year"},
        {"前月比", u"from the previous month"},
        {"前回比", u"from the last time"}};
    if (!noun.core.empty() || !peek())
        return false;
    static const std::unordered_map<std::string_view, std::u16string_view> turns = {
        {"前回", u"previous"}, {"次回", u"next"}, {"今回", u"this"}};
    const auto turn = turns.find(word.base);
    if (turn != turns.end() && peek()->part == Part::Noun && !peek()->suffix && !peek()->time) { // 次回更新日
        modifier = English(Text(turn->second), word.number);
        determinedNext = word.base == "今回";
        return true;
    }
    if (isOneOf(word.base, {"賛成", "反対"}) && peek()->part == Part::Number && peek(1) &&
        !peek(1)->counter) { // 賛成12、反対3で
        measureTail = English(word.base == "賛成" ? u"in favor" : u"against", word.number);
        return true;
    }
    if (word.base == "毎週" && peek()->base.ends_with("曜日")) { // 毎週月曜日
        modifier = English(u"every", word.number);
        determinedNext = true;
        return true;
    }
    if (isOneOf(word.base, {"全国", "国内"}) && peek()->part == Part::Number) { // 全国15都市, 国内3か所
        details = English(word.base == "全国" ? u"nationwide" : u"in Japan", word.number);
        return true;
    }
    const std::string_view inPeriod = word.base.ends_with("年") ? "月" : "日";
    const bool isDay = peek()->part == Part::Number ? peek(1) && peek(1)->base == inPeriod
                                                    : isOneOf(peek()->base, {"末日", "末", "初日"});
    if (const auto month = months.find(word.base); month != months.end() && isDay) {
        English rest; // 受領した日の翌月末日
        if (!noun.behind.empty() && noun.behind.pieces.list.front().text == u"of" && word.base == "翌月") {
            rest = noun.behind;
            rest.pieces.list.erase(rest.pieces.list.begin(), rest.pieces.list.begin() + 2);
        }
        details = English(u"of").say(rest.empty() ? Text(month->second) : Text(u"the month following"),
                                     word.number);
        details.say(rest);
        return true;
    }
    if (const auto rate = often.find(word.base);
        rate != often.end() && peek()->part == Part::Number && peek(1) && peek(1)->base == "回") {
        measureTail = English(Text(rate->second), word.number); // 毎月一回
        return true;
    }
    const bool isFollowed = isParticle("で") && peek(1) && peek(1)->part == Part::Number;
    if (const auto basis = compared.find(word.base);
        basis != compared.end() && (peek()->part == Part::Number || isFollowed)) {
        at += isFollowed ? 1 : 0; // 前年同月比で12%低下
        measureTail = English(Text(basis->second), word.number);
        return true;
    }
    return false;
}

// 運転中, 使用後, 商品到着後; with a number behind it, as in 到着後七日以内, it belongs to that.
bool Grammar::relateTime(Nominal& noun, const JapaneseWord& word)
{
    const bool isWithin = word.base == "内" && word.suffix && at > 1; // 保証期間内, アプリ内
    const bool isSuffix = !noun.core.empty() && (isTimeRelation(word) || isWithin);
    const std::string relation = isSuffix ? word.base : relationIn(word);
    const bool isAlone = noun.core.empty() && noun.behind.empty();
    const bool hasNumber = peek() && peek()->part == Part::Number;
    if (relation.empty() || (isAlone && !hasNumber))
        return false;
    if (isAlone) {
        measureTail = textOf(word);
        return true;
    }
    if (!isSuffix) {
        ownEvent(noun, true);
        const Text event = platform::fromUtf8(lemmaOf(word).substr(lemmaOf(word).find(' ') + 1));
        constexpr std::size_t Article = 4;
        noun.core.say(event.starts_with(u"the ") && !noun.core.empty() ? event.substr(Article) : event,
                      word.number);
    }
    noun.relation = relation;
    noun.particleWord = word.number;
    noun.time = false;
    const auto later = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), [](const JapaneseWord& word) {
            return word.predicate || (word.part == Part::Particle && word.base == "を");
        });
    const bool isOfObject = hasNumber && !arguments.empty() && arguments.back().particle == "を" &&
                            noun.behind.empty() && later != words.end() && !later->predicate;
    if (isOfObject) { // 本製品を受領後十日以内に検査を行う
        noun.behind = English(u"of").say(whole(arguments.back()));
        arguments.pop_back();
    }
    if (hasNumber)
        measureTail = English(prepositionNamed(relation), word.number).say(whole(noun));
    return true;
}

// Pronouns, titles and what changes the noun before it; false for all others.
bool Grammar::sayNoun(Nominal& noun, const JapaneseWord& word)
{
    const auto known = pronouns.find(word.base);
    const bool isUsersWord = !word.choices.empty() && word.choices.front().dictionary != 1;
    const bool isFirst = noun.core.empty();
    const std::u16string_view rate = rateOf(word.base);
    const bool isRate =
        !rate.empty() && isFirst && peek(1) &&
        (peek()->part == Part::Number || (word.base == "年間" && peek()->base == "約" && peek(2))) &&
        isOneOf(peek(peek()->base == "約" ? 2 : 1)->base,
                {"円", "人", "件", "ドル", "ユーロ", "%", "％", "パーセント", "日", "日間", "回", "時間",
                 "キロ", "キロメートル", "km", "メートル", "m", "マイル", "リットル"});
    const bool isOwner = peek() && peek()->part == Part::Noun && !peek()->suffix && !peek()->time &&
                         !peek()->pronoun && isOneOf(word.base, {"弊社", "当社", "御社", "貴社", "自社"});
    if (word.base == "本件" && isFirst && peek() && peek()->part == Part::Noun &&
        peek()->surface.size() > 1 && !word.predicate) { // 本件土地
        noun.before.say(u"this", word.number);
        noun.determined = true;
    } else if (known != pronouns.end() && !isUsersWord && isOwner && isFirst) { // 弊社製品
        noun.before.say(possessiveOf(platform::fromUtf8(known->second)), word.number);
        noun.determined = true;
    } else if (known != pronouns.end() && !isUsersWord && !word.asks && isFirst) {
        noun.core.say(platform::fromUtf8(known->second), word.number);
        noun.bare = true;
    } else if (const std::u16string_view part = partNamed(word.base);
               !part.empty() && !isFirst && !isUsersWord) {
        noun.core = English(Text(part), word.number).say(u"of the").say(noun.core);
    } else if (word.base == "用" && word.suffix && !isFirst && word.predicate) { // 応急用です
        noun.core = English(u"for", word.number).say(noun.core).say(u"use", word.number);
        noun.bare = true;
    } else if (word.base == "自分" && isFirst && !isUsersWord && kind.subject == u"I" && reader() == u"you") {
        noun.core.say(u"yourself", word.number);
        noun.bare = true;
    } else if (isOneOf(word.base, {"件数", "枚数", "回数", "個数", "台数"}) && !isFirst &&
               noun.head) { // 登録件数
        if (!noun.plural)
            makePlural(noun);
        noun.plural = false;
        noun.core = English(u"number of", word.number).say(noun.core);
    } else if (word.base == "全員" && !isFirst) { // 参加者全員
        makePlural(noun);
        noun.core = English(u"all", word.number).say(noun.core);
        noun.bare = true;
    } else if (word.base == "本人" && !isFirst && noun.head && noun.head->person) {
        return true; // 投稿者本人
    } else if (word.base == "等" && !isFirst && noun.head && words[at - 2].part == Part::Noun) { // 住所等
        noun.core.say(u"and the like", word.number);
    } else if (word.suffix && word.base == "どうし" && !isFirst) { // 機器どうしの距離
        makePlural(noun);
    } else if (word.suffix && isOneOf(word.base, {"たち", "達", "ら"})) {
        noun.plural = true;
    } else if (word.base == "社" && word.suffix && !isFirst) { // A社
        noun.core = English(u"Company", word.number).say(noun.core);
        noun.bare = true;
    } else if (isRate) { // 月額三千円
        measureTail = English(Text(rate), word.number);
        noun.head = nullptr;
    } else if (!isFirst && at > 1 && earlier(2).name && !earlier(2).placeName &&
               !titleOf(word.base).empty()) { // 田中部長
        noun.core = English(Text(titleOf(word.base)), word.number).say(noun.core);
        noun.bare = true;
    } else if (word.suffix && isOneOf(word.base, {"さん", "様", "氏", "くん", "君"})) {
        const JapaneseWord& before = earlier(2);
        const bool isPerson = before.name && !before.group; // but 50名様, 担当者様
        if (isPerson)
            noun.core = English(u"Mr.", word.number).say(noun.core);
        noun.bare = noun.bare || isPerson;
        noun.head = word.predicate || before.part != Part::Noun ? noun.head : &before;
    } else {
        return false;
    }
    return true;
}

void Grammar::place(Nominal& noun, std::string particle, std::size_t length)
{
    noun.particle = std::move(particle);
    noun.particleWord = peek(1)->number;
    at += length;
    arguments.push_back(std::move(noun));
}

// 机の上に is "on the desk".
bool Grammar::readPlace(Nominal& noun)
{
    const JapaneseWord *place = peek(1), *behind = peek(2);
    if (isParticle("の") && place && place->base == "まま" && !noun.time) { // 空のまま火にかける
        const auto quality = std::ranges::find_if(noun.head->choices, [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::AdjectivalNoun ||
                   choice.entry.wordClass == WordClass::Adjective;
        });
        adverbs.push_back(
            English(u"while", place->number)
                .say(quality == noun.head->choices.end()
                         ? noun.core
                         : English(platform::fromUtf8(quality->entry.translation), noun.head->number)));
        at += 2;
        return true;
    }
    if (!isParticle("の") || !place || !behind)
        return false;
    if (behind->base == "、" && isOneOf(place->base, {"前", "後", "結果"})) { // 地震の後、
        this->place(noun, "の" + place->base, 3);
        return true;
    }
    if (place->base == "中" && behind->base == "から") { // 応募者の中から
        this->place(noun, "の中から", 3);
        return true;
    }
    if (behind->base == "、" && place->base == "上") { // 協議の上、
        this->place(noun, "の上、", 2);
        return true;
    }
    if (place->base == "間" && !arguments.empty() &&
        arguments.back().particle == "から") { // 四十度から六十度の間で
        noun.core = whole(arguments.back()).say(u"and", arguments.back().particleWord).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        arguments.pop_back();
    }
    const bool isSeason = isOneOf(
        noun.head->base, {"夏", "冬", "春", "秋", "夜", "昼", "休み", "休暇", "留守", "工事", "旅行"});
    if (place->base == "間" && isSeason) { // 夏の間
        this->place(noun, "中", 2);
        while (isParticle("に") || isParticle("は"))
            ++at;
        return true;
    }
    const bool isNear =
        isOneOf(place->base, {"上", "下", "中", "前", "後", "近く", "隣", "横", "間", "外", "後ろ", "裏"}) &&
        isOneOf(behind->base, {"に", "で", "から", "へ", "を"});
    const bool isAround =
        isOneOf(place->base, {"周り", "まわり", "周囲", "周辺", "そば", "右", "左", "手前"}) &&
        (isOneOf(behind->base, {"に", "で", "へ"}) || (place->base == "そば" && behind->base == "を"));
    if (place->part != Part::Noun || behind->part != Part::Particle || !(isNear || isAround))
        return false;
    if (isOneOf(place->base, {"そば", "近く"}) && behind->base == "を") { // 火のそばを離れない
        at += 2;
        return false;
    }
    if (noun.head->action && isOneOf(place->base, {"前", "後"}))
        noun.relation = place->base; // 使用の前に: no article
    if (place->base == "間" && noun.head->person && !noun.plural && !noun.bare)
        makePlural(noun); // 女性の間で
    this->place(noun, "の" + place->base, 3);
    if (isParticle("は"))
        ++at;
    return true;
}

// 担当者が不在のため: a clause without a verb
bool Grammar::readCause(Nominal& noun)
{
    const bool isState =
        noun.head->base.ends_with("専用") ||
        isOneOf(noun.head->base, {"不在", "満席", "満室", "未定", "品切れ", "在庫切れ", "多忙", "欠品"});

    const bool isCondition =
        isParticle("の場合") || isParticle("の場合に") || isParticle("のとき") || isParticle("の時に");
    const JapaneseWord* because = isCondition ? peek() : peek(1);
    const bool isReason = isParticle("の") && because && because->base == "ため" && !because->predicate;
    if (isState && (isReason || isCondition) && !arguments.empty() && arguments.back().particle == "は" &&
        !arguments.back().time)
        arguments.back().particle = "が"; // このメールは送信専用のため、
    if (!(isReason || isCondition) || arguments.empty() || arguments.back().particle != "が")
        return false;
    const Nominal who = std::move(arguments.back());
    arguments.pop_back();
    text.say(isReason                                         ? u"because"
             : isParticle("の場合") || isParticle("の場合に") ? u"if"
                                                              : u"when",
             because->number)
        .say(whole(who))
        .say(personOf(who) == Person::Plural ? u"are" : u"is");
    const auto quality = std::ranges::find_if(noun.head->choices, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::AdjectivalNoun ||
               choice.entry.wordClass == WordClass::Adjective;
    });
    if (noun.relation == "中") // 出張中, 工事中
        text.say(who.head && who.head->person ? u"on" : u"under", noun.head->number);
    text.say(quality == noun.head->choices.end()
                 ? whole(noun, true)
                 : English(platform::fromUtf8(quality->entry.translation), noun.head->number));
    text.say(u",");
    at += isReason ? 2 : 1;
    while (isParticle("は") || isComma())
        ++at;
    return true;
}

// 安全のため, 雨のため中止された
bool Grammar::readPurpose(Nominal& noun)
{
    const JapaneseWord* aim = peek(1);
    if (!isParticle("の") || !aim || aim->base != "ため" || aim->predicate)
        return false;
    const auto last =
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.predicate; });
    const bool isReason =
        !isParticle("に", 2) && last != words.rend() && !last->ending.request && !last->ending.imperative;
    at += 2;
    int ignored = NoWord;
    (void)readParticle(ignored);
    const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.part == Part::Verb; });
    const bool isHindrance =
        next != words.end() && (isDoneByThings(*next) || (next->ending.potential && next->ending.negative));
    noun.particle = isReason || isHindrance ? "のため" : "のために";
    noun.particleWord = aim->number;
    arguments.push_back(std::move(noun));
    return true;
}

// 中古の車, 車は中古だ: "used", whatever the noun is elsewhere
Text Grammar::qualityOf(const Nominal& noun) const
{
    if (!noun.head || noun.head->counter || noun.head->choices.empty() ||
        noun.core.pieces.text() != platform::fromUtf8(noun.head->choices.front().entry.translation))
        return {};
    const auto quality = std::ranges::find_if(noun.head->choices, [](const Choice& choice) {
        return choice.entry.wordClass == WordClass::Adjective;
    });
    return quality == noun.head->choices.end() ? Text() : platform::fromUtf8(quality->entry.translation);
}

// 来週の火曜日, 明日の午後3時, 4月18日の夜
bool Grammar::readTimeBefore(Nominal& noun)
{
    static const std::unordered_map<std::string_view, std::u16string_view> weeks = {
        {"来週", u"next"}, {"今週", u"this"}, {"先週", u"last"}};
    const JapaneseWord& next = *peek(1);
    const auto week = weeks.find(noun.head->base);
    if (week != weeks.end() && (next.base.ends_with("曜日") || next.base.ends_with("曜"))) {
        modifier = English(Text(week->second), noun.head->number);
        determinedNext = true;
        ++at;
        return true;
    }
    static const std::unordered_map<std::string_view, std::u16string_view> years = {
        {"来年", u"next"}, {"今年", u"this"}, {"昨年", u"last"}, {"去年", u"last"}};
    const auto year = years.find(noun.head->base);
    if (year != years.end() && isOneOf(next.base, {"春", "夏", "秋", "冬"})) { // 来年の春
        modifier = English(Text(year->second), noun.head->number);
        determinedNext = true;
        ++at;
        return true;
    }
    const bool isClock = next.base == "午前中" ||
                         (hasHalfOfDay(next.base) && peek(2) && peek(2)->part == Part::Number) ||
                         (next.part == Part::Number && peek(2) && peek(2)->base == "時");
    if (noun.time && isClock) { // "at 3 p.m. on Tuesday"
        noun.particle = "に";
        noun.particleWord = peek()->number;
        arguments.push_back(std::move(noun));
        ++at;
        return true;
    }
    const bool isDate = noun.time && noun.head->base == "日" && noun.behind.empty();
    if (isDate && isOneOf(next.base, {"夜", "朝", "夕方", "晩", "午後", "午前"})) {
        details = English(u"of", peek()->number).say(whole(noun));
        ++at;
        return true;
    }
    return false;
}

// 本体のランプ, 画面の指示, レンズのほこり: it is on it.
bool Grammar::isOnOwner(const Nominal& owner) const
{
    std::size_t last = 0;
    while (peek(last + 1) && peek(last + 1)->part == Part::Noun)
        ++last;
    const std::string_view thing = peek(last) ? std::string_view(peek(last)->base) : std::string_view();
    const bool isMark =
        isOneOf(thing, {"ほこり", "汚れ", "傷", "指紋", "水滴", "シール", "ラベル", "さび"}) ||
        thing.ends_with("ボタン") || thing.ends_with("ランプ") || thing.ends_with("スイッチ") ||
        thing.ends_with("アイコン");
    const bool isText = isOneOf(thing, {"指示", "メッセージ", "案内", "説明", "表示", "文字"});
    const bool isShown =
        isOneOf(owner.head->base, {"画面", "ディスプレイ", "モニター", "ラベル", "表示部", "液晶画面"});
    const bool isFloor = owner.head->base == "階"; // 3階の会議室
    return isFloor ||
           (owner.head->part == Part::Noun && !owner.head->person && (isMark || (isText && isShown)));
}

// "the important issues": what one is a part of
English Grammar::allOf(Nominal group) const
{
    if (group.bare)
        return English(group.before).say(group.core);
    if (personOf(group) != Person::Plural)
        makePlural(group);
    const bool isNamed = group.core.pieces.text().starts_with(u"the ") || group.determined;
    return English(isNamed ? u"" : u"the").say(group.before).say(group.core);
}

// "N1 の N2" is "N2 of N1", "my N2" or "the latest N2".
bool Grammar::readOwner(Nominal& noun)
{
    if (!isParticle("の") || !beginsNoun(1))
        return false;
    const bool isWholeFamily = (noun.head->person || noun.head->group || noun.head->honored) &&
                               isOneOf(peek(1)->base, {"皆様", "皆さま", "皆さん"}); // ご家族の皆様
    if (isWholeFamily || (noun.head->person && peek(1)->base == "方" && !beginsNoun(2))) { // 会員の方は
        at += 2;
        if (!readOwner(noun)) // ご家族の皆様のご健康
            readRole(noun);
        return true;
    }
    if (readTimeBefore(noun))
        return true;
    if (isOneOf(peek(1)->base, {"おかげ", "ため"}) &&
        peek(1)->predicate) { // 皆様のご支援のおかげです, 雪のためです
        noun.core =
            English(peek(1)->base == "ため" ? u"because of" : u"thanks to", peek(1)->number).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.head = peek(1);
        ++at;
        arguments.push_back(std::move(noun));
        readPredicate();
        return true;
    }
    if (peek(1)->base == "有無") { // 在庫の有無
        noun.core = English(u"whether there is").say(noun.before).say(noun.core).say(noun.behind);
        noun.before = noun.behind = {};
        noun.bare = true;
        at += 2;
        readRole(noun);
        return true;
    }
    if (peek(1)->base == "可否") { // ご出席の可否
        noun.core = English(u"whether").say(whole(noun)).say(u"is possible", peek(1)->number);
        noun.before = noun.behind = {};
        noun.bare = true;
        at += 2;
        readRole(noun);
        return true;
    }
    if (noun.time && noun.head->base == "年" && peek(1)->part == Part::Number && peek(2) &&
        unitOf(peek(2)->base)) { // 2015年の1,200人から
        details = English(u"in", peek()->number).say(noun.core);
        ++at;
        return true;
    }
    const bool isAnyOf = isOneOf(peek(1)->base, {"いずれか", "どちらか", "いずれ", "どちら"}) &&
                         !noun.plural && !noun.bare && !noun.time && peek(2) &&
                         peek(2)->part == Part::Particle;
    if (isAnyOf) { // 当事者のいずれかが
        noun.core =
            English(u"any of", peek(1)->number)
                .say(noun.head->base == "次" ? English(u"the following", noun.head->number) : allOf(noun));
        noun.before = {};
        noun.bare = true;
        noun.plural = noun.determined = false;
        at += 2;
        if (isParticle("か"))
            ++at;
        readRole(noun);
        return true;
    }
    const std::size_t one = 2; // 重要な課題の一つ
    const bool isOneOfThem = peek(1)->part == Part::Number && isOne(westernNumber(peek(1)->surface)) &&
                             peek(one) && peek(one)->base == "つ" && !noun.plural && !noun.bare &&
                             !(peek(one + 1) && peek(one + 1)->base == "の");
    if (isOneOfThem) {
        noun.core = English(u"one of", peek(1)->number).say(allOf(noun));
        noun.before = {};
        noun.bare = true;
        noun.plural = noun.determined = false;
        at += one + 1;
        if (!earlier(1).predicate) {
            readRole(noun);
            return true;
        }
        noun.head = &words[--at];
        arguments.push_back(std::move(noun));
        readPredicate();
        return true;
    }
    const bool isFeature =
        isOneOf(noun.head->base, {"換気", "動き", "電波", "風通し", "日当たり", "見通し", "足場", "画質",
                                  "音質", "風",   "雨",   "値段",   "価格",     "性能",   "質",   "品質",
                                  "味",   "香り", "人気", "力",     "速度",     "温度",   "濃度", "湿度",
                                  "評判", "効率", "確率", "天気",   "数",       "量",     "幅",   "気温"}) &&
        peek(1)->part == Part::Adjective && peek(1)->base.ends_with("い");
    const bool isMuch = isOneOf(peek(1)->base, {"多い", "少ない"}) && peek(1)->part == Part::Adjective &&
                        !peek(1)->predicate && beginsNoun(2);
    if (isMuch) { // 湿気の多い場所
        details = English(u"with")
                      .say(peek(1)->base == "多い" ? u"a lot of" : u"little", peek(1)->number)
                      .say(noun.before)
                      .say(noun.core);
        at += 2;
        return true;
    }
    if (isFeature) { // 風の強い日, 値段の高い商品
        details = English(u"with").say(textOf(*peek(1))).say(noun.core);
        at += 2;
        return true;
    }
    const int word = words[at++].number;
    // 業務の全部または一部
    const bool isAnyPart = peek(2) && isOneOf(peek()->base, {"全部", "全て", "すべて"}) &&
                           isOneOf(peek(1)->base, {"または", "又は", "もしくは", "若しくは"}) &&
                           peek(2)->base == "一部";
    if (isAnyPart) {
        noun.core = English(u"all or part of", peek()->number).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        at += 3;
        readRole(noun);
        return true;
    }
    static const std::unordered_map<std::string_view, std::u16string_view> colleagues = {
        {"担当", u"our representative"}, {"前任", u"my predecessor"}, {"前任者", u"my predecessor"},
        {"後任", u"my successor"},       {"後任者", u"my successor"}, {"同僚", u"my colleague"}};
    if (const auto colleague = colleagues.find(noun.head->base);
        colleague != colleagues.end() && peek()->name && !peek()->placeName && !peek()->group) { // 担当の鈴木
        modifier = English(Text(colleague->second), noun.head->number);
        return true;
    }
    // 部長の田中
    if (isOneOf(noun.head->base,
                {"代表取締役", "取締役", "監査役", "委員", "議長", "部長", "課長", "係長", "店長", "所長",
                 "社長", "支店長", "工場長", "担当", "担当者", "営業担当", "責任者"}) &&
        peek()->name && !peek()->placeName) {
        modifier = noun.before.say(noun.core).say(std::exchange(noun.behind, {}));
        return true;
    }
    if (!noun.relation.empty()) { // 試用期間中の給与
        details = English(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun));
        return true;
    }
    if (noun.head->base == "中" && noun.before.empty() && noun.behind.empty() && !noun.determined) {
        details = English(u"inside", noun.head->number); // 中の水を抜く
        return true;
    }
    if (noun.head->base == "前" && noun.before.empty() &&
        isOneOf(peek()->base, {"席", "座席", "ドア", "車輪", "タイヤ", "部分", "カバー", "窓", "車"})) {
        modifier = English(u"front", noun.head->number); // 前の席
        return true;
    }
    if (noun.bare && noun.before.pieces.text() == u"your") { // 体の静電気
        details = English(u"of", word).say(whole(noun));
        return true;
    }
    if (const auto known = describing.find(noun.head->base); known != describing.end()) {
        const bool isList =
            noun.head->base == "次" && peek() &&
            isOneOf(peek()->base, {"行為", "事由",     "事項", "書類", "点",   "者",   "こと", "項目",
                                   "文字", "各号",     "条件", "場合", "方法", "内容", "情報", "点",
                                   "事項", "いずれか", "書類", "通り", "もの", "手順"});
        modifier = noun.before.say(isList ? Text(u"following") : Text(known->second), noun.head->number);
        details = std::move(noun.behind); // 会員との間のすべての関係
        pluralNext = isOneOf(known->second == u"some" ? "some" : platform::toUtf8(Text(known->second)),
                             {"some", "several", "many", "all", "both", "various", "other"});
        determinedNext = noun.determined || (pluralNext && known->second != u"other") ||
                         isOneOf(noun.head->base, {"こちら", "今回", "年内", "別", "任意", "大量", "少量",
                                                   "自分", "自己", "独自"});
        return true;
    }
    const bool isKind = noun.head->action && noun.before.empty() && noun.behind.empty() && !noun.determined &&
                        !noun.yours &&
                        isOneOf(peek()->base, {"メール", "メッセージ", "画面", "ボタン", "方法", "手順",
                                               "ランプ", "通知", "書類", "機能", "種類"});
    if (isKind) { // 確認のメール
        modifier = noun.core;
        return true;
    }
    const std::string said = platform::toUtf8(noun.core.pieces.text());
    const bool isDated =
        noun.time && noun.before.empty() && noun.behind.empty() &&
        isOneOf(noun.head->base, {"今日", "本日", "昨日", "明日", "今年", "昨年", "去年", "本年", "来年",
                                  "今月", "先月", "来月", "今週", "先週", "来週", "昨年度", "来年度"});
    if (isDated && !peek()->time && peek()->part == Part::Noun) { // "today's meeting"
        modifier = English(platform::fromUtf8(said) + u"'s", noun.head->number);
        determinedNext = true;
        return true;
    }
    if (noun.time && peek()->part == Part::Number && peek(1) && peek(1)->base == "回") { // 4月と10月の2回
        noun.particle = "に";
        arguments.push_back(std::move(noun));
        return true;
    }
    const bool isCountOf = !noun.plural && !noun.bare && !noun.determined && noun.behind.empty() &&
                           isOneOf(peek()->base, {"件数", "回数", "人数", "数", "台数"}) &&
                           noun.head->part == Part::Noun;
    if (isCountOf) { // 事故の件数
        makePlural(noun);
        details = English(u"of", word).say(noun.before).say(noun.core);
        return true;
    }
    if (noun.plural && peek()->person && isOneOf(noun.head->base, {"歳", "才"})) { // 13歳未満の方
        details = English(u"who is", word).say(whole(noun));
        return true;
    }
    const bool isShareOf = // 回答者の六割, 事故の七割
        (noun.head->person ||
         (noun.head->part == Part::Noun && !isCountless(noun) &&
          isOneOf(noun.head->base, {"事故", "企業", "会社", "店舗", "製品", "商品", "学校", "国", "都市",
                                    "世帯", "家庭", "車", "建物", "部品"}))) &&
        !noun.plural && noun.behind.empty() &&
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at),
                    words.begin() + static_cast<std::ptrdiff_t>(std::min(at + 3, words.size())),
                    [](const JapaneseWord& word) {
                        return isOneOf(word.base, {"割", "%", "％", "大半", "過半数", "半数", "多く"});
                    });
    if (isShareOf) {
        details = English(u"of", word).say(allOf(noun));
        return true;
    }
    if (noun.plural && noun.head->counter && peek()->person && noun.head->base.starts_with("年")) {
        details = English(u"with", word).say(whole(noun)); // 勤続三年以上の従業員
        return true;
    }
    if (noun.plural && noun.head->counter && noun.before.pieces.text() == u"the past") {
        details = English(u"over", word).say(whole(noun)); // 過去五年間の推移
        return true;
    }
    const bool isBetween = noun.plural && !noun.head->counter && noun.head->part == Part::Noun &&
                           isOneOf(peek()->base, {"距離", "間隔", "通信", "会話", "すき間", "隙間"});
    if (isBetween) { // 機器どうしの距離
        details = English(u"between", word).say(whole(noun));
        return true;
    }
    const bool isLimited =
        noun.head->counter && (said.ends_with(" or more") || said.ends_with(" or less") ||
                               said.starts_with("less than ") || said.starts_with("more than "));
    if (isLimited) { // 40キロ以上の荷物
        details = English(u"of", word).say(whole(noun));
        return true;
    }
    const bool isDayOfTime =
        noun.time && peek() && (peek()->time || peek()->part == Part::Number) &&
        (said.starts_with("every ") || isOneOf(said, {"tomorrow", "today", "yesterday"}));
    if (isDayOfTime) { // 毎週月曜日の朝9時
        details = noun.core;
        return true;
    }
    if (isPersonalPronoun(noun.core.pieces.text())) {
        modifier = English(possessiveOf(noun.core.pieces.text()), noun.head->number);
        determinedNext = true;
        return true;
    }
    const Text owned = noun.core.pieces.text();
    const bool isDay =
        noun.time && noun.before.empty() && noun.behind.empty() && !peek()->time &&
        peek()->part != Part::Number &&
        isOneOf(platform::toUtf8(owned),
                {"today", "yesterday", "tomorrow", "this week", "next week", "last week", "this month",
                 "next month", "last month", "this year", "next year", "last year"});
    const bool isOwner = noun.head->person && !noun.plural && !noun.bare && noun.behind.empty() &&
                         noun.core.pieces.list.size() == 1 && owned.find(u' ') == Text::npos &&
                         !isOneOf(noun.head->base, {"甲", "乙"}) && !peek()->person &&
                         peek()->part != Part::Number;
    if (isOwner && peek()->honored && isOneOf(noun.head->base, {"お客様", "皆様"})) { // お客様のご注文
        modifier = English(u"your", noun.head->number);
        determinedNext = true;
        return true;
    }
    if (isDay || isOwner) { // 昨日の会議, お客様の声
        modifier = whole(noun).say(owned.ends_with(u's') ? u"'" : u"'s", word);
        determinedNext = true;
        return true;
    }
    const bool isLanguage = noun.head->base.ends_with("語") && noun.before.empty() && noun.behind.empty() &&
                            owned.size() > 1 && owned[0] >= u'A' && owned[0] <= u'Z';
    if (isLanguage) { // 英語の資料
        modifier = English(owned, noun.head->number);
        return true;
    }
    const bool isName = noun.head->name && !noun.head->placeName && noun.behind.empty();
    if (isName && peek()->name) { // 山田商事の佐藤
        details = English(u"of", word).say(whole(noun));
        return true;
    }
    if (isName) { // 山本様のご紹介
        modifier = whole(noun).say(u"'s", word);
        determinedNext = true;
        return true;
    }
    if (Text quality = qualityOf(noun); hasPreposition(platform::toUtf8(quality))) { // 屋外専用の
        details = English(std::move(quality), noun.head->number);
        return true;
    } else if (!quality.empty()) {
        modifier = noun.before.say(std::move(quality), noun.head->number);
        details = std::move(noun.behind);
        return true;
    }
    const bool describes = noun.adjective || (isQuality(*noun.head) && !noun.head->counter) ||
                           (noun.plural && !noun.head->base.ends_with("国")) || noun.bare ||
                           isOneOf(said, {"many", "most", "next", "previous", "following", "latest"});
    if (!describes &&
        (said.starts_with("between ") || said.starts_with("in the ") || said.starts_with("in front of ") ||
         said.starts_with("during ")) &&
        noun.before.empty()) { // 両当事者間の合意
        details = noun.core;
        return true;
    }
    if (!describes) {
        const std::u16string_view part = partNamed(noun.head->base);
        const bool isInside = part.starts_with(u"upper") || part.starts_with(u"lower") || part == u"center";
        const bool isMenu = noun.head->base.ends_with("メニュー") || earlier(2).base.ends_with("メニュー");
        details = English(isInside || isMenu ? u"in"
                          : !part.empty()    ? u"on"
                          : isOnOwner(noun)  ? u"on"
                                             : u"of",
                          word)
                      .say(whole(noun));
        return true;
    }
    modifier = noun.before.say(noun.core);
    pluralNext = isOneOf(said, {"many", "several", "few", "multiple", "various"});
    determinedNext = noun.determined || pluralNext;
    details = std::move(noun.behind);
    return true;
}

// "A と B", "A 及び B", "A だけでなく B"
bool Grammar::readPartner(Nominal& noun)
{
    if (!peek())
        return false;
    const int word = peek()->number;
    std::size_t item = 1; // 火事、洪水及び地震: a noun without a particle, and another one
    while (peek(item) && (peek(item)->part == Part::Noun || peek(item)->part == Part::Number ||
                          peek(item)->part == Part::Adjective))
        ++item;
    const bool isList =
        isComma() && !noun.time && noun.relation.empty() && !noun.isRepeated &&
        noun.head->part == Part::Noun && noun.head->base != "回" && beginsNoun(1) && peek(item) &&
        !peek(item - 1)->predicate &&
        (peek(item)->part == Part::Conjunction || isComma(item) || isParticle("や", item) ||
         isParticle("など", item) || isParticle("を", item) ||
         (inList && peek(item)->part == Part::Particle &&
          isOneOf(peek(item)->base, {"の", "が", "は", "で", "から"}))) &&
        !isOneOf(noun.head->base, {"結果", "以上", "今回", "場合", "一方", "当日", "全員", "一同"});
    if (isList) {
        ++at;
        const bool isLast = !isComma(item - 1) && peek(item - 1)->part == Part::Particle;
        const bool isOwner = inList && isParticle("の", item - 1);
        inList = !isLast;
        ownsList = false;
        joinNext(noun, isLast ? u"and" : u",", word, Range::Named, isOwner);
        inList = false;
        return true;
    }
    const auto isPerson = [](const JapaneseWord& word) {
        return word.person || word.base.ends_with("ユーザー");
    };
    std::size_t other = 1;
    while (peek(other + 1) && peek(other)->part == Part::Noun && peek(other + 1)->part == Part::Noun)
        ++other;
    const bool isCompanion = // 他のユーザーと予定表を共有する
        (isParticle("と") && isPerson(*noun.head) && peek(other) && peek(other)->part == Part::Noun &&
         isParticle("を", other + 1) && !isPerson(*peek(other)) && !peek(other)->group &&
         !peek(other)->name) ||
        isOneOf(lemmaOf(*noun.head), {"friend", "mother", "father", "family", "colleague", "child", "wife",
                                      "husband", "brother", "sister", "he", "she", "customer"});
    const bool isToNext =
        isParticle("から") && noun.head->counter && peek(1) && peek(2) && // 10日から2週間かかります
        peek(1)->part == Part::Number && isOneOf(peek(2)->base, {"日", "日間", "週間", "か月", "ヶ月"}) &&
        std::ranges::any_of(words, [](const JapaneseWord& later) {
            return isOneOf(later.base, {"かかる", "要する"});
        });
    if (isToNext) {
        ++at;
        joinNext(noun, u"to", word, Range::New);
        return true;
    }
    if (isParticle("や") && beginsNoun(1)) { // カーテンや家具
        ++at;
        const auto next = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                       [](const JapaneseWord& word) { return word.predicate; });
        const bool isSupposed = // 破損や不足がある場合: one is enough
            next != words.end() &&
            (isOneOf(next->ending.joint, {"ば", "たら"}) ||
             (next + 1 != words.end() && isOneOf((next + 1)->base, {"場合", "とき", "時", "際"})));
        const bool denies = next != words.end() && // 改造や分解はしない: neither
                            (next->ending.negative || next->ending.may || isSupposed);
        makeGeneral(noun);
        joinNext(noun, denies ? u"or" : u"and", word, Range::Open);
        return true;
    }
    if (isParticle("と") && beginsNoun(1) && peek(2) && !isCompanion) {
        std::size_t end = 1;
        while (peek(end) && (peek(end)->part == Part::Noun || peek(end)->part == Part::Adjective ||
                             (noun.time && peek(end)->part == Part::Number)))
            ++end;
        if (peek(end) && peek(end)->part == Part::Particle && peek(end)->base.starts_with("との間")) {
            noun.particle = "と"; // 会員と当社との間の
            ++at;
            arguments.push_back(std::move(noun));
            return true;
        }
        const bool isTitle = !peek(end) && !peek(end - 1)->predicate; // 各部の名称とはたらき
        if (isTitle || (peek(end) && peek(end)->part == Part::Particle && !isParticle("と", end))) {
            const bool isNeeded = isParticle("が", end) && peek(end + 1) && peek(end + 1)->base == "必要";
            ++at;
            joinNext(noun, u"and", word, isNeeded ? Range::New : Range::Named);
            return true;
        }
    }
    if (isParticle("か") && peek(1) &&
        (peek(1)->predicate || (peek(1)->part == Part::Number && peek(2) && peek(2)->predicate))) {
        ++at; // 月曜日か火曜日であれば
        modifier = whole(noun).say(u"or", word);
        return true;
    }
    if (isParticle("か") && beginsNoun(1) &&
        (peek(1)->part == Part::Noun || peek(1)->part == Part::Number)) { // 電話かメールで, 2秒か10秒を
        ++at;
        joinNext(noun, u"or", word);
        return true;
    }
    if (peek()->part == Part::Conjunction && peek()->base == "その他") {
        ++at;
        modifier.say(u"other", word);
        pluralNext = true;
        joinNext(noun, u"or", word);
        return true;
    }
    if (peek()->part == Part::Conjunction && beginsNoun(1)) {
        const bool isEither = isOneOf(peek()->base, {"又は", "または", "若しくは", "もしくは"});
        const bool isBoth = isOneOf(peek()->base, {"及び", "および", "並びに", "ならびに"});
        if ((isEither || isBoth) && isQuality(*noun.head) && isQuality(*peek(1)) && isParticle("の", 2) &&
            !noun.determined) { // 営業上及び技術上の秘密
            details = std::move(noun.behind);
            modifier = noun.before.say(noun.core).say(isEither ? u"or" : u"and", word);
            ++at;
            return true;
        }
        if (isEither || isBoth) {
            ++at;
            joinNext(noun, isEither ? u"or" : u"and", word);
            return true;
        }
    }
    if (isParticle("だけ") && peek(1) && isOneOf(peek(1)->base, {"で", "だ"}) && peek(2) &&
        isOneOf(peek(2)->base, {"ない", "無い", "なく"}) && beginsNoun(isComma(3) ? 4 : 3)) {
        at += isComma(3) ? 4 : 3;
        joinNext(noun, u"as well as", word);
        return true;
    }
    return false;
}

// What the noun is to the verb to come, or to the noun behind it.
void Grammar::readRole(Nominal& noun)
{
    const std::size_t particle = at;
    int particleWord = NoWord;
    noun.particle = readParticle(particleWord);
    const auto verb = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                   [](const JapaneseWord& word) { return word.predicate; });
    const bool mayCompare = verb != words.end() && isOneOf(verb->base, {"ある", "開始"});
    const bool isSource =
        (!mayCompare || noun.head->person || noun.head->group || noun.time || noun.bare) &&
        verb != words.end() && verb->part == Part::Verb &&
        isOneOf(verb->base, {"ある",     "受ける",   "受け取る", "受領", "提出", "提案",   "報告", "説明",
                             "出す",     "行う",     "開始",     "施行", "発生", "送付",   "連絡", "送る",
                             "行われる", "申し出る", "請求",     "通知", "交付", "支払う", "挨拶"});
    if (noun.particle == "より" && isSource) // 監督官庁より処分を受ける
        noun.particle = "から";
    if (noun.particle == "にて")
        noun.particle = "で";
    const bool isAgo = noun.core.pieces.text().ends_with(u" ago");
    if (noun.particle == "より" && !isAgo && noun.time && peek() && peek()->part != Part::Adjective &&
        isOneOf(noun.head->base, {"日", "月", "時", "年", "来月", "本日", "今月", "今年", "来年", "明日",
                                  "来週", "今回", "年度", "来年度", "今年度", "翌日", "翌月", "当日"}))
        noun.particle = "から"; // 来月より
    const bool isDate =
        noun.particle.empty() && noun.time && noun.head->base == "日" && peek() &&
        (hasHalfOfDay(peek()->base) || (peek()->part == Part::Number && peek(1) && peek(1)->base == "時"));
    if (isDate) // 4月20日午前10時から
        noun.particle = "に";
    if (noun.particle == "より" && !isParticle("も") &&
        isOneOf(noun.head->base,
                {"貴社", "御社", "弊社", "当社", "甲", "乙", "売主", "買主", "先方", "担当者"}) &&
        peek() && peek()->part != Part::Adjective) // 貴社よりお送りいただいた荷物
        noun.particle = "から";
    if (isOneOf(noun.particle, {"において", "として"}) && noun.bare &&
        isOneOf(platform::toUtf8(noun.core.pieces.text()), {"we"})) {
        const JapaneseWord* last = lastPredicate();
        const bool isView =
            noun.particle == "として" && last && last->part == Part::Adjective; // 弊社としては難しい
        noun.particle = isView ? "にとって" : "は";                             // 弊社では
    }
    const bool isEven = noun.head->person && noun.particle == "で" && at > particle &&
                        (earlier(1).base == "も" || earlier(1).base == "でも"); // 経験がある人でも
    if (isEven || (noun.head->person && noun.particle == "でも")) {
        noun.core = English(u"even", noun.head->number).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.particle = "は";
    }
    if (noun.particle == "でも" && hasPreposition(lemmaOf(*noun.head))) // 外出中でも
        noun.before = English(u"even").say(noun.before);
    noun.isTopic = at > particle && earlier(1).base == "は";
    if (noun.relation.empty())
        noun.particleWord = particleWord;
    if (noun.particle == "の" && !noun.relation.empty() && peek() && peek()->part == Part::Verb)
        noun.particle = noun.relation; // 走行前の冷えているとき
    const bool isOfSpecified = noun.particle == "の" && peek() && peek()->part == Part::Verb &&
                               peek()->ending.passive && peek()->ending.past && beginsNoun(1) &&
                               isOneOf(peek()->base, {"指定", "選択", "登録", "保存", "表示"});
    if (isOfSpecified) { // 車体の指定された位置
        details = English(u"of", noun.particleWord).say(whole(noun));
        return;
    }
    if (noun.particle == "の" && peek() && peek()->part == Part::Verb) { // 買主の指定する場所
        noun.particle = "が";
        apart = arguments.size(); // what stands before belongs to the verb behind the place
    }
    if (noun.head->base == "こちら" && noun.particle == "から" && lastPredicate() &&
        lastPredicate()->ending.offers)
        return; // こちらからお電話いたします
    if (noun.particle == "と" && peek() && peek()->base == "同じ" && beginsNoun(1)) { // 前回と同じもの
        modifier = English(u"the same", words[at++].number);
        details = English(u"as", noun.particleWord).say(whole(noun));
        determinedNext = true;
        return;
    }
    const bool isWater = noun.particle == "で" && noun.before.empty() && noun.behind.empty() &&
                         isOneOf(noun.head->base, {"水", "お湯", "湯", "ぬるま湯", "水道水", "流水"});
    noun.bare = noun.bare || isWater;                                                          // "with water"
    if (noun.particle == "で" && isOneOf(noun.head->base, {"御社", "貴社", "弊社", "当社"})) { // 御社で働く
        noun.core = English(noun.core.pieces.text() == u"you" ? u"at your company" : u"at our company",
                            noun.head->number);
        noun.particle.clear();
    }
    readFocus(noun);
    if (isOneOf(noun.head->base, {"誰", "何"}) && noun.particle != "も" && earlier(1).base == "も") // 誰にも
        noun.core = English(noun.head->base == "誰" ? u"anyone" : u"anything", noun.head->number);
    const bool isCompared =
        (noun.isRepeated && // 十年前に比べて
         isOneOf(noun.particle, {"に比べて", "と比べて", "に比べ", "と比べ", "と比較して"})) ||
        (isAgo && noun.particle == "より");
    if (isCompared) {
        noun.core = English(u"compared with", noun.particleWord).say(noun.core);
        noun.bare = true;
    }
    if (noun.isRepeated)
        noun.particle.clear();
    const bool isReached = noun.particle == "まで" && noun.head->counter && !noun.time &&
                           verb != words.end() &&
                           isOneOf(verb->base, {"上昇", "低下", "増加", "減少", "回復", "下落", "上がる",
                                                "下がる", "増える", "減る", "拡大", "縮小", "改善"});
    if (isReached) // 80%まで上昇する
        noun.particle = "に";
    if (noun.particle == "まで" && noun.plural && noun.head->counter && !noun.time &&
        (arguments.empty() || arguments.back().particle != "から")) { // 六か月まで
        noun.core = English(u"up to", noun.particleWord).say(noun.core);
        noun.particle.clear();
        noun.isRepeated = true;
    }
    if (isOneOf(noun.particle, {"までを", "までが"}) && !arguments.empty() &&
        arguments.back().particle == "から") { // 正午から午後一時までを休憩とする
        noun.core = English(u"the period from", arguments.back().particleWord)
                        .say(whole(arguments.back()))
                        .say(u"to", noun.particleWord)
                        .say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.time = false;
        noun.particle.erase(0, std::string_view("まで").size());
        arguments.pop_back();
    }
    if (noun.particle == "までに" && !arguments.empty() && arguments.back().particle == "から")
        noun.particle = "まで"; // 十時から六時までに変更する
    if (isOneOf(noun.particle, {"との間の", "との間で"}) && !noun.plural && !noun.head->pronoun &&
        !hasArgument("と") && !isOneOf(noun.head->base, {"当社", "弊社", "当店", "貴社", "御社"}) &&
        noun.core.pieces.text().find(u" and ") == Text::npos && noun.head->part == Part::Noun) {
        makePlural(noun); // 利用者間のトラブル
        noun.bare = true;
    }
    noun.bare = noun.bare || isOneOf(noun.particle, {"ごとに", "ごとの", "毎に", "のたびに", "の度に"});
    noun.bare = noun.bare || noun.particle == "なく"; // "without notice"
    if (!noun.relation.empty() && isOneOf(noun.particle, {"", "は", "に", "で", "において", "も", "、"}))
        noun.particle = noun.relation;
    else if (!noun.relation.empty() &&
             isOneOf(noun.particle, {"と比べて", "に比べて", "と比べ", "に比べ", "から", "まで",
                                     "と比較して"})) { // 導入前と比べて
        noun.core = English(prepositionNamed(noun.relation), noun.particleWord).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
    }
    const bool isSpanOfSteps = noun.particle == "を" && noun.head->part == Part::Number &&
                               !arguments.empty() && arguments.back().particle == "から" &&
                               arguments.back().head && arguments.back().head->part == Part::Number;
    if (isSpanOfSteps) { // 手順2から4を
        noun.core = whole(arguments.back()).say(u"to", arguments.back().particleWord).say(noun.core);
        arguments.pop_back();
    }
    if (noun.head->base == "誰でも" && noun.particle.empty())
        noun.particle = "が";
    joinPair(noun);
    const bool isOfGroup = isOneOf(noun.particle, {"が", "は", "を"}) && !arguments.empty() &&
                           arguments.back().particle == "のうち" && noun.behind.empty() &&
                           (noun.head->counter || noun.head->part == Part::Number ||
                            isOneOf(noun.head->base, {"半数", "大半", "過半数", "多く"}));
    if (isOfGroup) { // 参加者のうち、四分の三が
        Nominal group = std::move(arguments.back());
        arguments.pop_back();
        noun.behind = English(u"of", group.particleWord).say(allOf(group)).say(group.behind);
    }
    const bool isShareOfGroup = isOneOf(noun.head->base, {"半数", "大半", "過半数", "多く"}) &&
                                noun.behind.pieces.text().starts_with(u"of ");
    if (noun.head->base == "一部" && noun.behind.pieces.text().starts_with(u"of "))
        noun.bare = true; // データの一部: "part of the data"
    if (isShareOfGroup) { // 回答者の多くは: "many of the respondents were"
        noun.plural = true;
        if (!noun.determined && isOneOf(noun.head->base, {"大半", "過半数"}))
            noun.before = English(u"the").say(noun.before);
        noun.determined = true;
    }
    if (noun.head->base == "詳細" && noun.particle == "は" && text.empty() && requestFollows()) {
        text.say(u"for details", noun.head->number).say(u",");
        return;
    }
    const bool describesNoun = std::any_of(words.begin() + static_cast<std::ptrdiff_t>(particle),
                                           words.begin() + static_cast<std::ptrdiff_t>(at),
                                           [](const JapaneseWord& word) { return word.describesNoun; });
    if (describesNoun && noun.particle == "による" && peek() &&
        isOneOf(peek()->base, {"損害", "損失", "事故", "被害", "遅れ", "故障", "影響", "火災", "遅延"})) {
        details = English(u"caused by", noun.particleWord).say(asObject(noun)); // 不注意による事故
        return;
    }
    if (describesNoun && beginsNoun(0)) {
        describeNext(noun);
        return;
    }
    // "ことができる" and the like have been read with the verb; a time without a particle is an adverb.
    arguments.push_back(std::move(noun));
}

// 内容だけ, 百円しか
void Grammar::readFocus(Nominal& noun)
{
    for (const std::string_view only : {"だけ", "のみ"}) // 内容だけが残る
        if (noun.particle.starts_with(only) && !noun.particle.ends_with("で")) {
            noun.core = English(u"only", noun.particleWord).say(whole(noun));
            noun.before = noun.behind = {};
            noun.bare = true;
            noun.particle.erase(0, only.size());
        }
    const auto denied = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                     [](const JapaneseWord& word) { return word.predicate; });
    const bool isOther = noun.particle == "以外" && noun.isTopic && denied != words.end() &&
                         denied->ending.negative && denied->part == Part::Verb; // 充電器以外は使用しない
    if (isOther)
        noun.particle = "以外は";
    if (isOneOf(noun.particle, {"以外を", "以外が", "以外は"})) { // ガソリン以外を入れない
        noun.core =
            English(noun.head->person ? u"anyone other than" : u"anything other than", noun.particleWord)
                .say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.particle.erase(0, std::string_view("以外").size());
    }
    if (isOneOf(noun.particle, {"以外への", "以外からの", "以外との"})) { // 関係者以外への配布
        noun.core =
            English(noun.head->person ? u"anyone other than" : u"anything other than", noun.particleWord)
                .say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.particle.erase(0, std::string_view("以外").size());
    }
    if (isOneOf(noun.particle, {"以外で", "以外では", "以外に", "以外へ"}) && !noun.head->counter) {
        const bool isWho = noun.head->person || noun.head->group; // 指定された場所以外では禁止する
        noun.core = English(isWho ? u"anyone other than"
                            : isOneOf(noun.head->base, {"場所", "所", "ところ", "区域", "地域"})
                                ? u"any place other than"
                                : u"anything other than",
                            noun.particleWord)
                        .say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.particle = noun.particle.substr(std::string_view("以外").size(), std::string_view("で").size());
    }
    if (isOneOf(noun.particle, {"だけで", "のみで"}) && !noun.head->person) { // ジャッキだけで支える
        noun.core = English(u"only", noun.particleWord).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        noun.particle = "で";
    }
    if (noun.particle.ends_with("しか")) { // 百円しかない
        isOnly = true;
        noun.core = English(u"only", noun.particleWord).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        if (noun.particle != "しか")
            noun.particle.resize(noun.particle.size() - std::string_view("しか").size());
    }
}

// 会員と当社との間で, AとBとを: what stands before it is a part of it.
void Grammar::joinPair(Nominal& noun)
{
    if (noun.particle.starts_with("との間") && !arguments.empty() && arguments.back().particle == "と") {
        noun.core = asObject(arguments.back()).say(u"and", arguments.back().particleWord).say(asObject(noun));
        noun.before = noun.behind = {};
        noun.bare = noun.plural = true;
        arguments.pop_back();
    }
    if (isOneOf(noun.particle, {"とを", "とが", "とに"})) { // "AとBとを"
        noun.particle.erase(0, std::string_view("と").size());
        if (!arguments.empty() && arguments.back().particle == "と") {
            noun.core = whole(arguments.back()).say(u"and", arguments.back().particleWord).say(whole(noun));
            noun.before = noun.behind = {};
            noun.bare = noun.plural = true;
            arguments.pop_back();
        }
    }
}

// 本契約に定めのない事項: the noun belongs to the next one.
void Grammar::describeNext(Nominal& noun)
{
    const bool hasPlace = isOneOf(noun.particle, {"のない", "のある"}) && !arguments.empty() &&
                          arguments.back().particle == "に" && arguments.size() > apart;
    if (hasPlace) { // 本契約に定めのない事項
        noun.behind.say(u"in", arguments.back().particleWord).say(whole(arguments.back()));
        arguments.pop_back();
        noun.bare = true;
    }
    const bool isRange =
        noun.particle == "までの" && !arguments.empty() && arguments.back().particle == "から";
    if (isRange) { // 20歳から59歳までの男女
        details = English(u"from", arguments.back().particleWord)
                      .say(whole(arguments.back()))
                      .say(u"to", noun.particleWord)
                      .say(asObject(noun));
        arguments.pop_back();
        return;
    }
    details = English(prepositionFor(noun, "", false), noun.particleWord).say(asObject(noun));
}

} // namespace translation::je
