/*
 * Turns English number words, clock times, ordinals and counted nouns into Japanese text or plain
 * numbers. The work is mostly table look-up by exact spelling, and an empty text, 0 or false tells
 * the caller that nothing matched. numberWord adds up a spelled number and writes it in Japanese
 * groups of ten thousand with digitsOf. unitOf settles nouns whose counter depends on sense or on
 * neighbouring words, then asks counterOf, and last lets isUnit decide whether the English
 * abbreviation stays. The tables are constant, so no state passes from one call to the next.
 */
#include "outside/translation_server/ej_numbers.h"

#include "outside/translation_server/ej_grammar.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <sstream>
#include <utility>

namespace translation::ej {

// Plain decimal digits without grouping commas, so that numberWord can set 万 or 億 right behind
// them.
Text digitsOf(long long number)
{
    return platform::fromUtf8(std::to_string(number));
}

// Expects lower-case words parted by spaces, with '~' marking a range and '|' a ratio. The range
// is split off first, and its halves may come back here as simple numbers. An empty result means
// that the words were no number, or held digits alone, and the caller has to deal with them
// itself.
Text numberWord(const std::string& words)
{
    if (const std::size_t to = words.find('~'); to != std::string::npos) // "two to three"
    {
        const std::string first = words.substr(0, to), second = words.substr(to + 1);
        // A space in the second half means that a scale word follows. "50~55 million" is cut into
        // "50" and "55 million", and " million" is lent to the first half, which gives
        // 5000万～5500万. Without a space, as in "10~20", both halves are copied as they stand.
        const std::size_t scale = second.find(' '); // "50 to 55 million": both are millions
        return scale == std::string::npos
                   ? platform::fromUtf8(first) + u"～" + platform::fromUtf8(second)
                   : numberWord(first + second.substr(scale)) + u"～" + numberWord(second);
    }
    if (const std::size_t to = words.find('|'); to != std::string::npos) // "at a ratio of 50 to 1"
        return platform::fromUtf8(words.substr(0, to)) + u"対" + platform::fromUtf8(words.substr(to + 1));
    // Compared with whole words, so the plural "millions" is not a scale here.
    static constexpr std::pair<std::string_view, double> scales[] = {
        {"hundred", 1e2}, {"thousand", 1e3}, {"million", 1e6}, {"billion", 1e9}, {"trillion", 1e12}};
    // sum holds the parts closed by thousand or higher, group the part still being read. For
    // "three hundred thousand" group goes 3, 300, 300000 and then moves into sum.
    double sum = 0, group = 0; // "three hundred" is the group of "three hundred thousand"
    // Set by spelled words and scales but not by digits, which is how "1,500" alone is told from
    // "1,500 million".
    bool hasWord = false;
    std::istringstream all(words);
    for (std::string word; all >> word;) {
        const auto scale = std::ranges::find(scales, word, [](const auto& row) { return row.first; });
        if (scale != std::end(scales)) {
            // A scale with nothing before it counts once: "hundred" alone is 100.
            group = (group > 0 ? group : 1) * scale->second;
            // "hundred" stays in the group because "thousand" may still multiply it. Larger scales
            // close the group, and it has to go back to 0: in "two thousand five hundred" the 5
            // would otherwise join the 2000 before being multiplied by 100, instead of giving 2000
            // + 500.
            if (scale->first != "hundred")
                sum += std::exchange(group, 0);
        } else if (const int small = spelledNumber(word)) {
            // Added, not appended: "two hundred and fifty" is 200 + 50. A result of 0 from
            // spelledNumber counts as "not a number word" and drops to the next tests.
            group += small;
        } else if (isDigit(static_cast<unsigned char>(word[0])) && word.size() <= 9) {
            // strtod stops at a comma and would read "1,500" as 1, so the commas go first. The
            // length limit above is tested with the commas still in.
            std::erase(word, ',');
            // Read as a floating-point value so that "2.5 million" becomes 2500000 and is written
            // 250万.
            group += std::strtod(word.c_str(), nullptr);
            // Skips the line that sets hasWord, since digits alone give no reason to rewrite the
            // number.
            continue;
        } else if (word != "and") {
            // One unknown word rejects the whole phrase. A partial sum would pass for a complete
            // number.
            return {};
        }
        hasWord = true;
    }
    if (!hasWord) // digits stay as they are
        return {};
    Text text;
    // Rounded, not cut off: a decimal times a scale can land a hair below the whole number, and
    // truncation would then lose 1.
    long long rest = std::llround(sum + group);
    // Largest unit first, as each step leaves only the remainder for the next. 1234567 has no 兆 or
    // 億, gives 123万 and leaves 4567, so the text is 123万4567.
    for (const auto& [size, name] :
         {std::pair{1000000000000LL, u"兆"}, {100000000LL, u"億"}, {10000LL, u"万"}}) {
        if (rest >= size)
            text += digitsOf(rest / size) + name;
        rest %= size;
    }
    // A remainder of 0 is not written: 300000 is 30万, not 30万0. A total of 0 therefore gives an
    // empty text.
    return rest > 0 ? text + digitsOf(rest) : text;
}

// Accepts 1900 to 2099 in exactly four ASCII digits. "1850" and "1,995" are refused, the first for
// its century and the second for its length.
bool isYear(const Text& number)
{
    return number.size() == 4 && (number.starts_with(u"19") || number.starts_with(u"20")) &&
           std::ranges::all_of(number, [](char16_t c) { return c >= u'0' && c <= u'9'; });
}

Text clockTime(const Text& number)
{
    const std::size_t colon = number.find(u':');
    // One or two characters may stand before the colon and exactly two after it. "9:30" has its
    // colon at 1 and a length of 4, which fits; "9:5" is one short and gives an empty text.
    if (colon == Text::npos || colon > 2 || number.size() != colon + 3)
        return {};
    const Text minutes = number.substr(colon + 1);
    // Full hours drop the minutes: "10:00" becomes 10時, while "9:30" becomes 9時30分.
    return number.substr(0, colon) + u"時" + (minutes == u"00" ? Text() : minutes + u"分");
}

// Japanese counters for things and animals, such as 冊 for bound volumes or 匹 for small animals.
// They tell the kind of thing but not the thing itself, unlike the units in counterOf. The keys
// are singular, so the noun has to come as its lemma.
Text classifierOf(const std::string& noun)
{
    // Some nouns, such as "film" and "bicycle", have two rows with the same counter. Change both
    // together, or the result will depend on which one the look-up meets. "company" and
    // "percentage point" stand in counterOf too and agree with it.
    static constexpr std::pair<std::string_view, std::u16string_view> all[] = {
        {"book", u"冊"},
        {"company", u"社"},
        {"firm", u"社"},
        {"business", u"社"},

        {"cigarette", u"本"},
        {"rose", u"本"},
        {"flower", u"本"},
        {"umbrella", u"本"},
        {"tulip", u"本"},
        {"candle", u"本"},
        {"banana", u"本"},
        {"carrot", u"本"},
        {"film", u"本"},
        {"bike", u"台"},
        {"taxi", u"台"},
        {"laptop", u"台"},
        {"apple", u"個"},
        {"orange", u"個"},
        {"egg", u"個"},
        {"lemon", u"個"},
        {"onion", u"個"},
        {"potato", u"個"},
        {"tomato", u"個"},
        {"peach", u"個"},
        {"stone", u"個"},
        {"ball", u"個"},
        {"suit", u"着"},
        {"dress", u"着"},
        {"coat", u"着"},
        {"magazine", u"冊"},
        {"dictionary", u"冊"},
        {"notebook", u"冊"},
        {"car", u"台"},
        {"truck", u"台"},
        {"computer", u"台"},
        {"machine", u"台"},
        {"camera", u"台"},
        {"printer", u"台"},
        {"bus", u"台"},
        {"bicycle", u"台"},
        {"bottle", u"本"},
        {"pencil", u"本"},
        {"pen", u"本"},
        {"tree", u"本"},
        {"movie", u"本"},
        {"ticket", u"枚"},
        {"photo", u"枚"},
        {"photograph", u"枚"},
        {"picture", u"枚"},
        {"sheet", u"枚"},
        {"shirt", u"枚"},
        {"stamp", u"枚"},
        {"plate", u"枚"},
        {"dog", u"匹"},
        {"cat", u"匹"},
        {"fish", u"匹"},
        {"bird", u"羽"},
        {"horse", u"頭"},
        {"cow", u"頭"},
        {"house", u"軒"},
        {"sheet of paper", u"枚"},
        {"letter", u"通"},
        {"email", u"通"},
        {"ship", u"隻"},
        {"country", u"か国"},
        {"company", u"社"},
        {"supplier", u"社"},
        {"percentage point", u"ポイント"},
        {"shop", u"店舗"},
        {"response", u"件"},
        {"complaint", u"件"},
        {"inquiry", u"件"},
        {"case", u"件"},
        {"claim", u"件"},
        {"accident", u"件"},
        {"incident", u"件"},
        {"patent", u"件"},
        {"application", u"件"},
        {"project", u"件"},
        {"request", u"件"},
        {"factory", u"か所"},
        {"plant", u"か所"},
        {"location", u"か所"},
        {"site", u"か所"},
        {"contract", u"件"},
        {"order", u"件"},
        {"quote", u"件"},
        {"quotation", u"件"},
        {"offer", u"件"},
        {"booking", u"件"},
        {"reservation", u"件"},
        {"transaction", u"件"},
        {"payment", u"件"},
        {"job offer", u"件"},
        {"vacancy", u"件"},
        {"burglary", u"件"},
        {"invoice", u"通"},
        {"reminder", u"通"},
        {"vehicle", u"台"},
        {"van", u"台"},
        {"lorry", u"台"},
        {"forklift", u"台"},
        {"tractor", u"台"},
        {"device", u"台"},
        {"chair", u"脚"},
        {"pallet", u"枚"},
        {"blanket", u"枚"},
        {"towel", u"枚"},
        {"flat", u"戸"},
        {"apartment", u"戸"},
        {"home", u"戸"},
        {"affordable home", u"戸"},
        {"pig", u"頭"},
        {"goat", u"頭"},
        {"sheep", u"頭"},
        {"dairy cow", u"頭"},
        {"calf", u"頭"},
        {"chicken", u"羽"},
        {"hen", u"羽"},
        {"laying hen", u"羽"},
        {"duck", u"羽"},
        {"goose", u"羽"},
        {"wind turbine", u"基"},
        {"elevator", u"基"},
        {"bank", u"行"},
        {"retailer", u"社"},
        {"publisher", u"社"},
        {"airline", u"社"},
        {"insurer", u"社"},
        {"start-up", u"社"},
        {"charging point", u"か所"},
        {"power station", u"か所"},
        {"power plant", u"か所"},
        {"sampling point", u"か所"},
        {"hospital", u"か所"},
        {"airport", u"か所"},
        {"competitor", u"社"},
        {"manufacturer", u"社"},
        {"puppy", u"匹"},
        {"kitten", u"匹"},
        {"mouse", u"匹"},
        {"rat", u"匹"},
        {"rabbit", u"匹"},
        {"hamster", u"匹"},
        {"snake", u"匹"},
        {"frog", u"匹"},
        {"monkey", u"匹"},
        {"fox", u"匹"},
        {"wolf", u"匹"},
        {"insect", u"匹"},
        {"bee", u"匹"},
        {"fly", u"匹"},
        {"spider", u"匹"},
        {"butterfly", u"匹"},
        {"squirrel", u"匹"},
        {"hedgehog", u"匹"},
        {"turtle", u"匹"},
        {"trout", u"匹"},
        {"salmon", u"匹"},
        {"elephant", u"頭"},
        {"lion", u"頭"},
        {"tiger", u"頭"},
        {"deer", u"頭"},
        {"bear", u"頭"},
        {"whale", u"頭"},
        {"dolphin", u"頭"},
        {"donkey", u"頭"},
        {"camel", u"頭"},
        {"bull", u"頭"},
        {"seal", u"頭"},
        {"parrot", u"羽"},
        {"pigeon", u"羽"},
        {"swan", u"羽"},
        {"owl", u"羽"},
        {"eagle", u"羽"},
        {"gull", u"羽"},
        {"penguin", u"羽"},
        {"turkey", u"羽"},
        {"screw", u"本"},
        {"nail", u"本"},
        {"cable", u"本"},
        {"key", u"本"},
        {"knife", u"本"},
        {"spoon", u"本"},
        {"fork", u"本"},
        {"brush", u"本"},
        {"pole", u"本"},
        {"post", u"本"},
        {"rope", u"本"},
        {"hose", u"本"},
        {"stick", u"本"},
        {"string", u"本"},
        {"pipe", u"本"},
        {"battery", u"本"},
        {"river", u"本"},
        {"road", u"本"},
        {"bridge", u"本"},
        {"cucumber", u"本"},
        {"sausage", u"本"},
        {"song", u"本"},
        {"film", u"本"},
        {"card", u"枚"},
        {"coin", u"枚"},
        {"tile", u"枚"},
        {"leaf", u"枚"},
        {"board", u"枚"},
        {"carpet", u"枚"},
        {"curtain", u"枚"},
        {"plank", u"枚"},
        {"slice", u"枚"},
        {"poster", u"枚"},
        {"postcard", u"枚"},
        {"letterhead", u"枚"},
        {"mat", u"枚"},
        {"cloth", u"枚"},
        {"napkin", u"枚"},
        {"sail", u"枚"},
        {"mirror", u"枚"},
        {"mask", u"枚"},
        {"box", u"個"},
        {"parcel", u"個"},
        {"package", u"個"},
        {"cup", u"個"},
        {"button", u"個"},
        {"bulb", u"個"},
        {"bag", u"個"},
        {"suitcase", u"個"},
        {"basket", u"個"},
        {"bucket", u"個"},
        {"jar", u"個"},
        {"pot", u"個"},
        {"bowl", u"個"},
        {"brick", u"個"},
        {"potato", u"個"},
        {"ring", u"個"},
        {"pumpkin", u"個"},
        {"cushion", u"個"},
        {"lamp", u"個"},
        {"clock", u"個"},
        {"sandwich", u"個"},
        {"bun", u"個"},
        {"biscuit", u"個"},
        {"cookie", u"個"},
        {"bed", u"台"},
        {"table", u"台"},
        {"sofa", u"台"},
        {"piano", u"台"},
        {"television", u"台"},
        {"telephone", u"台"},
        {"phone", u"台"},
        {"tablet", u"台"},
        {"bicycle", u"台"},
        {"scooter", u"台"},
        {"lorry", u"台"},
        {"tank", u"台"},
        {"ambulance", u"台"},
        {"monitor", u"台"},
        {"screen", u"台"},
        {"scanner", u"台"},
        {"plane", u"機"},
        {"aircraft", u"機"},
        {"helicopter", u"機"},
        {"drone", u"機"},
        {"boat", u"隻"},
        {"ferry", u"隻"},
        {"yacht", u"隻"},
        {"building", u"棟"},
        {"tower", u"棟"},
        {"greenhouse", u"棟"},
        {"barn", u"棟"},
    };
    return Text(valueFor(all, noun));
}

// Takes the whole phrase, such as "no more than", not its single words. The view returned points
// at string literals, so it stays valid after the call. It says nothing about position, which
// differs in Japanese: 約 goes before the number, 以上 and 弱 after it.
std::u16string_view amountText(const std::string& word)
{
    static constexpr std::pair<std::string_view, std::u16string_view> all[] = {
        {"about", u"約"},
        {"around", u"約"},
        {"approximately", u"約"},
        {"roughly", u"約"},
        {"nearly", u"ほぼ"},
        {"almost", u"ほぼ"},
        {"exactly", u"ちょうど"},
        {"at least", u"少なくとも"},
        {"at most", u"最大"},
        {"over", u"以上"},
        {"up to", u"最大"},
        {"only", u"わずか"},
        {"a maximum of", u"最大"},
        {"a total of", u"合計"},
        {"an average of", u"平均"},
        {"no more than", u"最大"},
        {"no longer than", u"最大"},
        {"no closer than", u"少なくとも"},
        {"not more than", u"最大"},
        {"as many as", u"最大"},
        {"no less than", u"少なくとも"},
        {"no fewer than", u"少なくとも"},
        {"a minimum of", u"最低"},
        {"just", u"わずか"},
        {"just-over", u"以上"},
        {"just-under", u"弱"}};
    return valueFor(all, word);
}

bool isTime(const std::string& words)
{
    // Only the last word counts, so "last year" is tested as "year". For a single word rfind
    // returns npos, and npos + 1 wraps to 0, which keeps the whole word.
    return isAmong(Words::Time, words.substr(words.rfind(' ') + 1)); // "last year"
}

// Gives 1 to 12, or 0 for any other word. Only the lower-case spelling is compared, so the verb
// "may" also gives 5 and the caller has to know from the context that a month is meant.
int monthOf(const std::string& lemma)
{
    static constexpr std::string_view months[] = {"january",   "february", "march",    "april",
                                                  "may",       "june",     "july",     "august",
                                                  "september", "october",  "november", "december"};
    const auto month = std::ranges::find(months, lemma);
    // The index starts at 0: "march" is found at 2 and returned as 3.
    return month == std::end(months) ? 0 : static_cast<int>(month - std::begin(months)) + 1;
}

bool isDayWord(const std::string& lemma)
{
    // The space in the prefixes matters: "last week" passes, but "last" alone and "lasting" do
    // not. "next to" is left out because it is a preposition of place.
    return isOneOf(lemma, {"today", "yesterday", "tomorrow", "tonight"}) || lemma.starts_with("tomorrow ") ||
           lemma.starts_with("yesterday ") || lemma.starts_with("last ") ||
           (lemma.starts_with("next ") && lemma != "next to");
}

// Reads "21st", "twenty-first" and "first" in three separate ways, and returns 0 when the word is
// no ordinal it knows.
int ordinalOf(const std::string& word)
{
    static constexpr std::pair<std::string_view, int> small[] = {
        {"first", 1},      {"second", 2},       {"third", 3},       {"fourth", 4},      {"fifth", 5},
        {"sixth", 6},      {"seventh", 7},      {"eighth", 8},      {"ninth", 9},       {"tenth", 10},
        {"eleventh", 11},  {"twelfth", 12},     {"thirteenth", 13}, {"fourteenth", 14}, {"fifteenth", 15},
        {"sixteenth", 16}, {"seventeenth", 17}, {"eighteenth", 18}, {"nineteenth", 19}, {"twentieth", 20},
        {"thirtieth", 30}, {"fortieth", 40},    {"fiftieth", 50},   {"sixtieth", 60},   {"hundredth", 100}};
    // Up to four characters, so two digits and a suffix: "21st" is split at 2, "st" is accepted
    // and atoi reads 21. For bare digits the search returns npos, which would make substr throw,
    // so the word's length is used instead; the rest is then empty and the result is 0.
    if (isDigit(static_cast<unsigned char>(word[0])))
        return word.size() < 5 &&
                       isOneOf(word.substr(word.find_first_not_of("0123456789") == std::string::npos
                                               ? word.size()
                                               : word.find_first_not_of("0123456789")),
                               {"st", "nd", "rd", "th"})
                   ? std::atoi(word.c_str())
                   : 0;
    const std::size_t hyphen = word.find('-'); // "twenty-first"
    if (hyphen != std::string::npos) {
        const int tens = spelledNumber(word.substr(0, hyphen)), rest = ordinalOf(word.substr(hyphen + 1));
        // The tens must be at least 20 and the last part 1 to 9. "twenty-first" is 20 + 1, whereas
        // "twenty-tenth" gives 0.
        return tens >= 20 && rest > 0 && rest < 10 ? tens + rest : 0;
    }
    return valueFor(small, word);
}

// Units of time, money and measure, together with counted nouns whose counter already carries the
// meaning, such as 人 for "person". Spelling alone decides: "second" gives 秒 here but 2 in
// ordinalOf, so the caller must know which one is meant.
Text counterOf(const std::string& noun)
{
    // The texts are made to follow the digits directly. Where a space is wanted it is part of the
    // entry, as in " km/h", while "%" and ℃ have none.
    static constexpr std::pair<std::string_view, std::u16string_view> all[] = {
        {"hour", u"時間"},
        {"o'clock", u"時"},
        {"minute", u"分"},
        {"second", u"秒"},
        {"seconds", u"秒"},
        {"night", u"泊"},
        {"day", u"日"},
        {"week", u"週間"},
        {"month", u"か月"},
        {"year", u"年"},
        {"km/h", u" km/h"},
        {"mph", u" mph"},
        {"person", u"人"},
        {"time", u"回"},
        {"page", u"ページ"},
        {"dollar", u"ドル"},
        {"yen", u"円"},
        {"percent", u"%"},
        {"degree", u"度"},
        {"°c", u"℃"},
        {"°f", u"°F"},
        {"euro", u"ユーロ"},
        {"pound", u"ポンド"},
        {"copy", u"部"},
        {"character", u"文字"},
        {"meter", u"メートル"},
        {"metre", u"メートル"},
        {"centimetre", u"センチメートル"},
        {"millimetre", u"ミリメートル"},
        {"kilometre", u"キロメートル"},
        {"litre", u"リットル"},
        {"millilitre", u"ミリリットル"},
        {"kilogram", u"キログラム"},
        {"kilo", u"キロ"},
        {"piece", u"個"},
        {"kilometer", u"キロメートル"},
        {"centimeter", u"センチメートル"},
        {"millimeter", u"ミリメートル"},
        {"square meter", u"平方メートル"},
        {"square metre", u"平方メートル"},
        {"square foot", u"平方フィート"},
        {"square kilometer", u"平方キロメートル"},
        {"square kilometre", u"平方キロメートル"},
        {"square centimeter", u"平方センチメートル"},
        {"square centimetre", u"平方センチメートル"},
        {"square mile", u"平方マイル"},
        {"square inch", u"平方インチ"},
        {"cubic metre", u"立方メートル"},
        {"cubic foot", u"立方フィート"},
        {"cubic centimeter", u"立方センチメートル"},
        {"cubic centimetre", u"立方センチメートル"},
        {"cubic meter", u"立方メートル"},
        {"liter", u"リットル"},
        {"milliliter", u"ミリリットル"},
        {"gram", u"グラム"},
        {"milligram", u"ミリグラム"},
        {"ton", u"トン"},
        {"tonne", u"トン"},
        {"ounce", u"オンス"},
        {"inch", u"インチ"},
        {"foot", u"フィート"},
        {"yard", u"ヤード"},
        {"mile", u"マイル"},
        {"gallon", u"ガロン"},
        {"watt", u"ワット"},
        {"kilowatt", u"キロワット"},
        {"volt", u"ボルト"},
        {"ampere", u"アンペア"},
        {"hertz", u"ヘルツ"},
        {"decibel", u"デシベル"},
        {"byte", u"バイト"},
        {"kilobyte", u"キロバイト"},
        {"megabyte", u"メガバイト"},
        {"gigabyte", u"ギガバイト"},
        {"terabyte", u"テラバイト"},
        {"bit", u"ビット"},
        {"pixel", u"ピクセル"},
        {"hectare", u"ヘクタール"},
        {"acre", u"エーカー"},
        {"calorie", u"カロリー"},
        {"country", u"か国"},
        {"company", u"社"},
        {"working days", u"営業日"},
        {"business days", u"営業日"},
        {"working day", u"営業日"},
        {"business day", u"営業日"},
        {"digit", u"桁"},
        {"cent", u"セント"},
        {"franc", u"フラン"},
        {"yuan", u"元"},
        {"won", u"ウォン"},
        {"rupee", u"ルピー"},
        {"vote", u"票"},
        {"household", u"世帯"},
        {"firm", u"社"},
        {"percentage point", u"ポイント"},
        {"point", u"点"},
        {"episode", u"話"},
        {"dozen", u"ダース"},
        {"unit", u"ユニット"},
        {"operating-hour", u"運転時間"},
        {"hours-of-use", u"時間の使用"},
        {"cycle", u"サイクル"},
        {"revolution", u"回転"},
        {"rotation", u"回転"},
        {"sachet", u"包"},
        {"capsule", u"カプセル"},
        {"lap", u"周"},
        {"repetition", u"回"},
        {"dose", u"回分"},
        {"word", u"語"},
        {"generation", u"世代"},
        {"barrel", u"バレル"},
        {"dark-night", u"晩"},
        {"bar", u"バール"}};
    return Text(valueFor(all, noun));
}

// "25 MB": a unit that Japanese writes as it is.
static bool isUnit(const EnglishWord& noun)
{
    // Needs its own test, because the middle dot is not ASCII and the check below would refuse it.
    if (noun.lemma == "n·m")
        return true;
    // A capitalised abbreviation with a plural s names things that are counted, not a unit. The
    // ending is tested first, so surface[0] is read only when the surface is not empty.
    const bool isCounted = noun.form == EnglishForm::S && noun.surface.ends_with(u's') && // "three KPIs"
                           noun.surface[0] >= u'A' && noun.surface[0] <= u'Z';
    // A first choice from a dictionary other than number 1 rules the noun out as a unit, however
    // short it is.
    const bool isUsers = !noun.choices.empty() && noun.choices.front().dictionary != 1;
    // Short ASCII words pass if they have no dictionary entry, if the first entry's headword is in
    // capitals, or if the lemma is listed here. The list is for units whose entry would otherwise
    // make them look like ordinary words. The emptiness test has to come before front().
    return noun.surface.size() <= 4 && isPlainAscii(noun.surface) && !isCounted && !isUsers &&
           (noun.choices.empty() || isInCapitals(noun.choices.front().entry.headword) ||
            isOneOf(noun.lemma,
                    {"mm", "cm",  "km", "kg",  "mg",  "ml",  "khz", "mhz", "ghz", "kb", "mb", "gb", "tb",
                     "kw", "kwh", "db", "dpi", "rpm", "psi", "ms",  "hz",  "v",   "w",  "m",  "g"}));
}

// The order of the tests matters: cases that depend on sense or neighbours come before the general
// table, which knows only the lemma. An empty result means that no unit was found.
Text Grammar::unitOf(const EnglishWord& noun) const
{
    // nounText gives the translation chosen for this noun, which tells the senses apart. Letters
    // of the alphabet are counted with 文字; for letters that are posted the result stays empty
    // here, and classifierOf has 通.
    if (noun.lemma == "letter" && nounText(noun).text() == u"文字")
        return u"文字";
    // Only the medicine gets 錠. The device is listed in classifierOf with 台.
    if (noun.lemma == "tablet" && nounText(noun).text() == u"錠剤") // "take two tablets"
        return u"錠";
    if (noun.lemma == "drop" && nounText(noun).text() == u"しずく")
        return u"滴";
    const EnglishWord& next = beside(noun, 1);
    // The surface is compared, not the lemma, so the plural "bars" does not match. "one bar" is
    // passed over as well and goes on to counterOf.
    if (noun.surface == u"bar" && beside(noun, -1).tag == Tag::Number && beside(noun, -1).lemma != "one")
        return u" bar"; // of pressure: 6 bars are counted
    // Must come before counterOf, which has 回 for "time". "three times" alone is a number of
    // occasions, but before a comparative or "more" it is a factor.
    if (noun.lemma == "time" &&
        (next.form == EnglishForm::Comparative || isOneOf(next.lemma, {"more", "longer"})))
        return u"倍"; // "three times heavier"
    // Asked before isUnit so that a short word with a Japanese name gets it: "bit" becomes ビット and
    // does not stay in English.
    if (const Text counter = counterOf(noun.lemma); !counter.empty())
        return counter;
    // The surface is used because the lemma may have lost its capitals: "25 MB" keeps MB. The
    // space parts it from the digits, as in the table entries for km/h and mph.
    return isUnit(noun) ? u" " + noun.surface : Text();
}

} // namespace translation::ej
