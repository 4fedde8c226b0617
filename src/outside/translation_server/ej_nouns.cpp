// Words and noun phrases.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_frames.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <sstream>
#include <utility>

namespace translation::ej {

namespace {

constexpr int MostDepth = 12;

bool isPlainAscii(const Text& text)
{
    return std::ranges::all_of(text, [](char16_t c) { return c < 0x80; });
}

bool isKatakana(char16_t c)
{
    return (c >= 0x30A1 && c <= 0x30FA) || c == u'ー';
}

// "eight" is 8, "5 million" 500万, "two hundred and fifty" 250; empty for other words.
Text numberWord(const std::string& words)
{
    if (const std::size_t to = words.find('~'); to != std::string::npos) // "two to three"
        return platform::fromUtf8(words.substr(0, to)) + u"～" + platform::fromUtf8(words.substr(to + 1));
    static constexpr std::pair<std::string_view, double> scales[] = {
        {"hundred", 1e2}, {"thousand", 1e3}, {"million", 1e6}, {"billion", 1e9}, {"trillion", 1e12}};
    double sum = 0, group = 0; // "three hundred" is the group of "three hundred thousand"
    bool hasWord = false;
    std::istringstream all(words);
    for (std::string word; all >> word;) {
        const auto scale = std::ranges::find(scales, word, [](const auto& row) { return row.first; });
        if (scale != std::end(scales)) {
            group = (group > 0 ? group : 1) * scale->second;
            if (scale->first != "hundred")
                sum += std::exchange(group, 0);
        } else if (const int small = spelledNumber(word)) {
            group += small;
        } else if (isDigit(static_cast<unsigned char>(word[0])) && word.size() <= 9) {
            std::erase(word, ',');
            group += std::strtod(word.c_str(), nullptr);
            continue;
        } else if (word != "and") {
            return {};
        }
        hasWord = true;
    }
    if (!hasWord) // digits stay as they are
        return {};
    Text text;
    long long rest = std::llround(sum + group);
    for (const auto& [size, name] :
         {std::pair{1000000000000LL, u"兆"}, {100000000LL, u"億"}, {10000LL, u"万"}}) {
        if (rest >= size)
            text += platform::fromUtf8(std::to_string(rest / size)) + name;
        rest %= size;
    }
    return rest > 0 ? text + platform::fromUtf8(std::to_string(rest)) : text;
}

bool isYear(const Text& number)
{
    return number.size() == 4 && (number.starts_with(u"19") || number.starts_with(u"20")) &&
           std::ranges::all_of(number, [](char16_t c) { return c >= u'0' && c <= u'9'; });
}

// "8:30" is 8時30分; empty for other numbers, such as the ratio 16:9.
Text clockTime(const Text& number)
{
    const std::size_t colon = number.find(u':');
    if (colon == Text::npos || colon > 2 || number.size() != colon + 3)
        return {};
    const Text minutes = number.substr(colon + 1);
    return number.substr(0, colon) + u"時" + (minutes == u"00" ? Text() : minutes + u"分");
}

// What things are counted with: 3冊の本. Empty for those that take the general つ.
Text classifierOf(const std::string& noun)
{
    static constexpr std::pair<std::string_view, std::u16string_view> all[] = {
        {"book", u"冊"},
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
        {"firm", u"社"},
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
        {"household", u"世帯"},
        {"competitor", u"社"},
        {"manufacturer", u"社"}};
    return Text(valueFor(all, noun));
}

// What is counted by what it is in: 2杯の水. Empty for other nouns.
Text vesselOf(const std::string& noun)
{
    return isOneOf(noun, {"cup", "glass", "glasses"}) ? u"杯"
           : noun == "bottle"                         ? u"本"
           : isOneOf(noun, {"sheet", "slice"})        ? u"枚"
           : noun == "piece"                          ? u"つ"
                                                      : u"";
}

// "about 20": 約20. Empty for other words.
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
        {"just", u"わずか"}};
    return valueFor(all, word);
}

// 500を超える仕事, 500未満の仕事
Text beforeNoun(const Text& amount)
{
    return amount == u"超" ? u"を超える" : amount + u"の";
}

bool isTime(const std::string& words)
{
    return isAmong(Words::Time, words.substr(words.rfind(' ') + 1)); // "last year"
}

// 1 to 12; 0 for other words.
int monthOf(const std::string& lemma)
{
    static constexpr std::string_view months[] = {"january",   "february", "march",    "april",
                                                  "may",       "june",     "july",     "august",
                                                  "september", "october",  "november", "december"};
    const auto month = std::ranges::find(months, lemma);
    return month == std::end(months) ? 0 : static_cast<int>(month - std::begin(months)) + 1;
}

bool isDayWord(const std::string& lemma)
{
    return isOneOf(lemma, {"today", "yesterday", "tomorrow", "tonight"}) || lemma.starts_with("tomorrow ") ||
           lemma.starts_with("yesterday ") || lemma.starts_with("last ") ||
           (lemma.starts_with("next ") && lemma != "next to");
}

// What follows the noun in English stands before it in Japanese.
void putBefore(NounPhrase& phrase, Pieces before)
{
    phrase.pieces = before.add(phrase.pieces);
}

} // namespace

// "tenth" and "10th" are 10; 0 for other words.
int ordinalOf(const std::string& word)
{
    static constexpr std::pair<std::string_view, int> small[] = {
        {"first", 1},      {"second", 2},       {"third", 3},       {"fourth", 4},      {"fifth", 5},
        {"sixth", 6},      {"seventh", 7},      {"eighth", 8},      {"ninth", 9},       {"tenth", 10},
        {"eleventh", 11},  {"twelfth", 12},     {"thirteenth", 13}, {"fourteenth", 14}, {"fifteenth", 15},
        {"sixteenth", 16}, {"seventeenth", 17}, {"eighteenth", 18}, {"nineteenth", 19}, {"twentieth", 20},
        {"thirtieth", 30}};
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
        return tens >= 20 && rest > 0 && rest < 10 ? tens + rest : 0;
    }
    return valueFor(small, word);
}

Text counterOf(const std::string& noun)
{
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
        {"kilogram", u"キログラム"},
        {"kilo", u"キロ"},
        {"piece", u"個"},
        {"kilometer", u"キロメートル"},
        {"centimeter", u"センチメートル"},
        {"millimeter", u"ミリメートル"},
        {"square meter", u"平方メートル"},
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
        {"percentage point", u"ポイント"},
        {"dozen", u"ダース"}};
    return Text(valueFor(all, noun));
}

// "25 MB": a unit that Japanese writes as it is.
static bool isUnit(const EnglishWord& noun)
{
    return noun.surface.size() <= 4 && isPlainAscii(noun.surface) &&
           (noun.choices.empty() || isInCapitals(noun.choices.front().entry.headword) ||
            isOneOf(noun.lemma,
                    {"mm", "cm",  "km", "kg",  "mg",  "ml",  "khz", "mhz", "ghz", "kb", "mb", "gb", "tb",
                     "kw", "kwh", "db", "dpi", "rpm", "psi", "ms",  "hz",  "v",   "w",  "m",  "g"}));
}

Text Grammar::unitOf(const EnglishWord& noun) const
{
    if (noun.lemma == "letter" && nounText(noun).text() == u"文字")
        return u"文字";
    if (const Text counter = counterOf(noun.lemma); !counter.empty())
        return counter;
    return isUnit(noun) ? u" " + noun.surface : Text();
}

const Choice* Grammar::choiceOf(const EnglishWord& word) const
{
    return word.choices.empty() ? nullptr : &word.choices.front();
}

// "Tom" and "Smith"
static bool isName(const EnglishWord& word)
{
    return !word.choices.empty() && word.choices.front().entry.wordClass == WordClass::ProperNoun;
}

Pieces Grammar::plainWord(const EnglishWord& word) const
{
    switch (word.tag) {
    case Tag::Fixed:
        return word.fixed;
    case Tag::Punctuation:
        return punctuation(word);
    case Tag::Preposition:
        return {preposition(word.lemma, OfVerb, style), word.number};
    case Tag::Adjective:
        return adjectiveText(word);
    case Tag::Adverb:
        return adverbText(word);
    case Tag::Verb:
    case Tag::Ing:
    case Tag::Participle:
        return {verbOf(word, false).plain(), word.number};
    case Tag::To:
    case Tag::There:
    case Tag::Be:
    case Tag::Do:
    case Tag::Modal:
        return {};
    case Tag::Not:
        return {u"ない", word.number};
    case Tag::Question:
    case Tag::Relative:
        return {questionWord(word.lemma), word.number};
    case Tag::Coordinator:
        return {conjunction(word.lemma, BetweenSentences, style), word.number};
    default:
        return nounText(word);
    }
}

// Whether "they" may be people: nothing else is named, or people are.
bool Grammar::speaksOfPeople() const
{
    bool hasThing = false;
    for (const EnglishWord& word : words) {
        const bool isNoun = word.tag == Tag::Noun && !isTime(word.lemma);
        if (isNoun && (word.isPerson || isName(word) || isAmong(Words::Person, word.lemma) ||
                       isAmong(Words::Party, word.lemma)))
            return true;
        hasThing = hasThing || (isNoun && word.form == EnglishForm::S);
    }
    return !hasThing;
}

Pieces Grammar::nounText(const EnglishWord& word) const
{
    if (word.tag == Tag::Fixed)
        return word.fixed;
    if (word.tag == Tag::Number)
        if (Text digits = numberWord(word.lemma); !digits.empty())
            return {number(digits, style) + (digits.size() == 1 ? u"つ" : u""), word.number};
    if (word.surface.size() == 5 && word.surface.ends_with(u's') && isYear(word.surface.substr(0, 4)))
        return {word.surface.substr(0, 4) + u"年代", word.number}; // "the 1990s"
    if (const std::size_t month = word.lemma.starts_with("mid-") ? monthOf(word.lemma.substr(4)) : 0; month)
        return {platform::fromUtf8(std::to_string(month)) + u"月中旬", word.number};
    if (word.tag == Tag::Number && word.choices.empty())
        return {number(word.surface, style) + (isYear(word.surface) ? u"年" : u""), word.number};
    const bool speaks = &word != &words.back() && isAmong(Words::Quoting, beside(word, 1).lemma);
    if (word.lemma == "they" && word.tag == Tag::Pronoun && !hasWording("they", 0, style) && !speaks &&
        !speaksOfPeople())
        return {u"それら", word.number};
    if (word.lemma == "others" && &word != words.data() && beside(word, -1).lemma != "the" &&
        !hasWording("others", 0, style))
        return {u"他の人", word.number}; // "share it with others"
    if (word.tag == Tag::Pronoun)
        if (Text text = pronoun(word.lemma, style); !text.empty() || word.choices.empty())
            return {std::move(text), word.number};
    const Choice* choice = choiceOf(word);
    if (!choice || (style.keepProperNouns && isName(word) && !isTime(word.lemma))) // 月曜日
        return {word.surface, word.number};
    Text text = platform::fromUtf8(choice->entry.translation);
    if (const Text label(word.isLabel && choice->dictionary == 1 ? labelText(word.lemma) : u"");
        !label.empty())
        text = label;
    const auto isCapital = [&](const EnglishWord& other) {
        return other.tag == Tag::Noun && other.surface[0] >= u'A' && other.surface[0] <= u'Z';
    };
    const bool isInName = choice->entry.wordClass != WordClass::Verb && &word != words.data() &&
                          &word != &words.back() &&
                          (isCapital(beside(word, 1)) || isCapital(beside(word, -1)));
    if (word.isLabel && !isInName && text.size() > 1 && text.ends_with(u'の')) // 「太字」
        text.pop_back();
    const bool isSpelled = isInCapitals(platform::toUtf8(word.surface)) && choice->dictionary == 1 &&
                           std::ranges::all_of(text, isKatakana) && text.size() >= 2 * word.surface.size();
    if (isSpelled) // アイエスオー
        return {word.surface, word.number};
    if (word.isLabel && !isInName && !isPlainAscii(text)) // 「保存」, 「開く」, but "European Economic Area"
        text = u"「" + (text.ends_with(u"する") ? text.substr(0, text.size() - 2) : text) + u"」";
    return {std::move(text), word.number};
}

Pieces Grammar::adjectiveText(const EnglishWord& word) const
{
    if (word.tag == Tag::Fixed)
        return Pieces(word.fixed).add(u"の");
    if (word.tag == Tag::Number) {
        const bool isDigit = word.choices.empty() && word.surface.size() == 1;
        return nounText(word).add(isDigit ? u"つの" : u"の");
    }
    if (word.tag == Tag::Ing)
        return {verbOf(word, false).attributive(), word.number};
    if (word.tag == Tag::Participle) {
        const Predicate verb = verbOf(word, true);
        return {verb.passive().past(), word.number};
    }
    if (const int place = ordinalOf(word.lemma); place > 2 && word.form == EnglishForm::Base)
        return {platform::fromUtf8(std::to_string(place)) + u"番目の", word.number};
    if (const std::size_t age = word.surface.find(u"-year-old"); age != Text::npos)
        return {word.surface.substr(0, age) + u"歳の", word.number};
    const Choice* choice = choiceOf(word);
    if (word.lemma == "few" && &word != words.data() && (&word)[-1].lemma == "a")
        return {u"いくつかの", word.number}; // "a few samples"
    if (word.lemma == "less" || word.lemma == "fewer")
        return {u"より少ない", word.number};
    if (word.lemma == "very" && &word != &words.back() &&
        beside(word, 1).lemma.find(' ') != std::string::npos)
        return {u"とても", word.number}; // "very cold weather"
    if (!choice)
        return {word.surface + u"の", word.number};
    const bool isPlace = word.surface == u"lower" && &word != words.data() &&
                         beside(word, -1).lemma == "the" && choice->dictionary == 1;
    if (isPlace) // "the lower sensor"
        return {u"下の", word.number};
    if (word.lemma == "different" && choice->dictionary == 1 && &word != words.data() &&
        isOneOf(beside(word, -1).lemma, {"a", "an"}))
        return {u"別の", word.number}; // "a different camera"
    const bool isSecondHalf = word.lemma == "other" && &word != words.data() &&
                              beside(word, -1).lemma == "the" &&
                              isOneOf(beside(word, 1).lemma, {"end", "side", "half", "hand", "foot"});
    if (isSecondHalf) // "the other end"
        return {u"もう一方の", word.number};
    if (word.form == EnglishForm::Superlative && word.lemma == "late")
        return {u"最新の", word.number};
    const bool isCompared = // "more visitors than last year": より is said behind 昨年
        std::any_of(&word, words.data() + end,
                    [](const EnglishWord& later) { return later.lemma.starts_with("than"); });
    if (isCompared && word.lemma == "more")
        return {u"多くの", word.number};
    const Text degree = word.form == EnglishForm::Superlative                  ? u"最も"
                        : word.form == EnglishForm::Comparative && !isCompared ? u"より"
                                                                               : u"";
    const Text text = degree + platform::fromUtf8(choice->entry.translation);
    const std::string_view grammar = choice->entry.grammar;
    // Written as it stands before a noun: "次の", "同じ", "間違った".
    const bool ready = text.ends_with(u'の') || text.ends_with(u'た') || text.ends_with(u'な') ||
                       text.ends_with(u'る') || text == u"同じ" || text == u"各" || grammar == "adj-f" ||
                       grammar == "adj-pn";
    if (ready)
        return {text, word.number};
    if (grammar == "adj-no" || grammar == "n" || grammar == "vs" || grammar == "adv")
        return {text + u"の", word.number};
    return {Predicate::of(text, grammar, false).attributive(), word.number};
}

Pieces Grammar::adverbText(const EnglishWord& word) const
{
    if (!word.fixed.empty())
        return word.fixed;
    if (word.lemma == "please")
        return {};
    const std::size_t next = static_cast<std::size_t>(&word - words.data()) + 1;
    if (word.lemma == "so" && next < words.size() &&
        (words[next].tag == Tag::Adjective || words[next].tag == Tag::Adverb)) // "so hot"
        return {u"とても", word.number};
    static constexpr std::pair<std::string_view, std::u16string_view> usual[] = {
        {"once", u"一度"},          {"no more than", u"せいぜい"}, {"every time", u"毎回"},
        {"each time", u"毎回"},     {"the first time", u"初めて"}, {"the next time", u"次回"},
        {"the last time", u"前回"}, {"sooner", u"もっと早く"},     {"better", u"より良く"},
        {"earlier", u"より早く"},   {"faster", u"より速く"},       {"longer", u"より長く"},
        {"too", u"あまりに"}};
    const bool isUsual = word.choices.empty() || word.choices.front().dictionary == 1;
    if (const Text text(valueFor(usual, word.lemma)); isUsual && !text.empty()) {
        const bool isCompared = text.starts_with(u"より") && next < words.size() && // "longer than usual"
                                words[next].lemma.starts_with("than");
        return {isCompared ? text.substr(2) : text, word.number};
    }
    if (word.lemma == "kindly")
        return {};
    if (word.lemma == "much" && next < words.size() && words[next].form == EnglishForm::Comparative)
        return {u"はるかに", word.number}; // "much lower"
    const bool isAmount = word.lemma == "more" && &word != words.data() &&
                          beside(word, -1).tag == Tag::Verb && next < words.size() &&
                          words[next].tag == Tag::Preposition && words[next].lemma != "than";
    if (isAmount) // "invest more in research"
        return {u"より多く", word.number};
    if (word.lemma == "more" || word.lemma == "less")
        return {word.lemma == "more" ? u"より" : u"あまり", word.number};
    const Choice* choice = choiceOf(word);
    if (!choice)
        return {word.surface, word.number};
    const Text text = platform::fromUtf8(choice->entry.translation);
    if (choice->entry.wordClass != WordClass::Adjective)
        return {text, word.number};
    if (text.size() > 1 && text.ends_with(u'の')) // "unevenly"
        return {text.substr(0, text.size() - 1) + u"に", word.number};
    return {Predicate::of(text, choice->entry.grammar, false).stemForm(), word.number};
}

Predicate Grammar::verbOf(const EnglishWord& word, bool withObject) const
{
    // Only a verb that is known to do without an object takes the place of the usual one.
    const Choice* choice = choiceOf(word);
    const auto fits = [&](const Choice& candidate) {
        const bool isUsual = &candidate == choice;
        return withObject ? !candidate.entry.grammar.ends_with(",vi") ||
                                candidate.entry.translation.starts_with("乗")
                          : candidate.entry.grammar.ends_with(",vi") ||
                                (isUsual && !candidate.entry.grammar.ends_with(",vt"));
    };
    for (const Choice& candidate : word.choices) {
        if (candidate.dictionary != choice->dictionary)
            break;
        if (fits(candidate)) {
            choice = &candidate;
            break;
        }
    }
    if (!choice)
        return Predicate::of(word.surface, "vs");
    return Predicate::of(platform::fromUtf8(choice->entry.translation), choice->entry.grammar);
}

// "old and new batteries": 古いバッテリーと新しいバッテリー
bool Grammar::isContrastedPair(std::size_t ahead) const
{
    const auto isHalf = [&](std::size_t i) {
        return peek(i) && isOneOf(asciiLower(words[at + i].surface),
                                  {"old", "new", "used", "left", "right", "upper", "lower", "hot", "cold",
                                   "front", "rear", "large", "small", "domestic", "foreign", "wet", "dry"});
    };
    return is(Tag::Adjective, ahead) && isHalf(ahead) && is(Tag::Coordinator, ahead + 1) &&
           isHalf(ahead + 2) && is(Tag::Adjective, ahead + 2) && is(Tag::Noun, ahead + 3);
}

// "a clean and dry surface", "in hot, soapy water": two qualities of one thing.
bool Grammar::qualitiesJoined(std::size_t ahead) const
{
    const auto isQuality = [&](std::size_t i) { return is(Tag::Adjective, i) || is(Tag::Participle, i); };
    const std::size_t begin = at + ahead;
    const bool isInPhrase =
        begin > 0 && (words[begin - 1].tag == Tag::Preposition || words[begin - 1].tag == Tag::Determiner ||
                      words[begin - 1].tag == Tag::Verb || words[begin - 1].lemma == "to");
    const bool isFirst = is(Tag::Adjective, ahead) || (is(Tag::Participle, ahead) && isInPhrase);
    const bool isJoined = is(Tag::Coordinator, ahead + 1)
                              ? !isWord("but", ahead + 1) || isInPhrase
                              : isWord(",", ahead + 1) && isInPhrase && !commaEnds;
    if (is(Tag::Adjective, ahead) && isJoined && isWord(",", ahead + 1) && isWordGroup(ahead + 2))
        return is(Tag::Noun, ahead + 2); // "in hot, soapy water"
    return isFirst && isJoined && isQuality(ahead + 2) &&
           (is(Tag::Noun, ahead + 3) || (is(Tag::Adjective, ahead + 3) && is(Tag::Noun, ahead + 4)) ||
            qualitiesJoined(ahead + 2)); // "indirect, incidental or consequential damages"
}

bool Grammar::isModifier(std::size_t ahead) const
{
    if (isContrastedPair(ahead) || qualitiesJoined(ahead))
        return true;
    for (std::size_t i = ahead; const EnglishWord* word = peek(i); ++i) {
        if (i > ahead && words[at + i - 1].tag != Tag::Determiner && isDay(i))
            return false;                                             // "published next Tuesday"
        const bool isState = i > ahead && word->tag == Tag::Number && // "is available seven days a week"
                             isOneOf(words[at + i - 1].lemma, {"available", "open", "valid", "closed"});
        if (isState)
            return false;
        if (i > ahead && word->surface == u"dated")
            return false; // "the one dated February 6"
        switch (word->tag) {
        case Tag::Adjective:
            if (i > ahead && isOneOf(word->lemma, {"several", "many"}) && isWord("time", i + 1))
                return false; // "has been used several times"
            continue;
        case Tag::Participle:
        case Tag::Ing:
            continue;
        case Tag::Number:
            if (i > ahead && word->lemma == "one") // "a new one"
                return true;
            if (i > ahead && words[at + i - 1].tag == Tag::Participle) // "is cancelled two days before"
                return false;
            continue;
        case Tag::Pronoun:
            return i > ahead && word->lemma == "one";
        case Tag::Adverb:
            if (i > ahead && words[at + i - 1].tag == Tag::Participle && amountWords(i))
                return false; // "submitted at least two weeks in advance"
            if (i == ahead && word->lemma == "a little" && is(Tag::Noun, i + 1)) // "a little water"
                return true;
            if (i == ahead && !(is(Tag::Adjective, i + 1) || is(Tag::Participle, i + 1)))
                return false;
            continue;
        case Tag::Noun:
        case Tag::Fixed:
            return i > ahead && !isDayWord(word->lemma) && // "was published last month"
                   !isRowOfDays(i);
        default:
            return false;
        }
    }
    return false;
}

// "this morning" is 今朝, not この朝; empty for other words.
Text Grammar::thisDay(std::size_t ahead) const
{
    static constexpr std::pair<std::string_view, std::u16string_view> days[] = {
        {"morning", u"今朝"},    {"afternoon", u"今日の午後"}, {"evening", u"今晩"},
        {"week", u"今週"},       {"month", u"今月"},           {"year", u"今年"},
        {"summer", u"今年の夏"}, {"winter", u"今年の冬"},      {"spring", u"今年の春"},
        {"autumn", u"今年の秋"}, {"fall", u"今年の秋"},        {"weekend", u"今週末"},
        {"quarter", u"今四半期"}};
    static constexpr std::pair<std::string_view, std::u16string_view> each[] = {
        {"day", u"毎日"},
        {"week", u"毎週"},
        {"month", u"毎月"},
        {"year", u"毎年"},
        {"morning", u"毎朝"},
        {"evening", u"毎晩"},
        {"night", u"毎晩"},
        {"second", u"毎秒"},
        {"minute", u"毎分"},
        {"hour", u"1時間ごとに"},
        {"working day", u"毎営業日"},
        {"business day", u"毎営業日"}};
    if ((isWord("every", ahead) || isWord("each", ahead)) && is(Tag::Noun, ahead + 1) &&
        !isWord("of", ahead + 2)) {
        const EnglishWord& time = words[at + ahead + 1];
        if (const int month = monthOf(time.lemma); month > 0) // "every April"
            return u"毎年" + platform::fromUtf8(std::to_string(month)) + u"月に";
        if (isTime(time.lemma) && time.lemma.size() > 4 && time.lemma.ends_with("day") &&
            !time.lemma.ends_with(" day")) // "every Monday"
            return u"毎週" + nounText(time).text();
        if (isOneOf(time.lemma, {"spring", "summer", "autumn", "winter"}))
            return u"毎年" + nounText(time).text() + u"に";
        return Text(valueFor(each, time.lemma));
    }
    if ((isWord("last", ahead) || isWord("next", ahead)) && is(Tag::Noun, ahead + 1) &&
        words[at + ahead + 1].lemma.ends_with("day")) // "next Tuesday"
        return (isWord("last", ahead) ? u"先週の" : u"次の") + nounText(words[at + ahead + 1]).text();
    if (isWord("that", ahead) && is(Tag::Determiner, ahead) && peek(ahead + 1) &&
        isOneOf(words[at + ahead + 1].lemma,
                {"day", "week", "month", "year", "morning", "afternoon", "evening"}))
        return u"その" + nounText(words[at + ahead + 1]).text();
    if (!isWord("this", ahead) || !peek(ahead + 1))
        return {};
    if (const std::string& day = peek(ahead + 1)->lemma; day.ends_with("day") && isTime(day) && day != "day")
        return u"今週の" + nounText(words[at + ahead + 1]).text(); // "this Friday"
    return Text(valueFor(days, peek(ahead + 1)->lemma));
}

// "Monday through Friday"
bool Grammar::isRowOfDays(std::size_t ahead) const
{
    return is(Tag::Noun, ahead) && words[at + ahead].lemma.ends_with("day") &&
           (isWord("through", ahead + 1) || isWord("to", ahead + 1)) && is(Tag::Noun, ahead + 2) &&
           words[at + ahead + 2].lemma.ends_with("day");
}

bool Grammar::isDay(std::size_t ahead) const
{
    if (isRowOfDays(ahead))
        return true;
    const bool isAgo = is(Tag::Number, ahead) && peek(ahead + 1) && isTime(peek(ahead + 1)->lemma) &&
                       isWord("ago", ahead + 2);
    return (peek(ahead) && isDayWord(peek(ahead)->lemma)) || isAgo || !thisDay(ahead).empty();
}

bool Grammar::isRepeated(std::size_t ahead) const
{
    return isWord("every", ahead) && (is(Tag::Number, ahead + 1) || isWord("few", ahead + 1)) &&
           peek(ahead + 2) &&
           (isTime(peek(ahead + 2)->lemma) || !unitOf(words[at + ahead + 2]).empty()); // "every 10,000 km"
}

std::size_t Grammar::amountWords(std::size_t ahead) const
{
    std::size_t count = 0;
    if (const EnglishWord* word = peek(ahead)) {
        if (!amountText(word->lemma).empty())
            count = 1;
        else if (isWord("than", ahead + 1) && isOneOf(word->lemma, {"more", "less", "fewer"}))
            count = 2;
        else if (isWord("up", ahead) && isWord("to", ahead + 1))
            count = 2;
    }
    const bool isOne = (isWord("a", ahead + count) || isWord("an", ahead + count)) &&
                       peek(ahead + count + 1) &&
                       (isTime(words[at + ahead + count + 1].lemma) || is(Tag::Number, ahead + count + 1) ||
                        isOneOf(words[at + ahead + count + 1].lemma,
                                {"third", "quarter", "fifth", "tenth"})); // "at least an hour"
    return count && (isOne || is(Tag::Number, ahead + count) || isWord("half", ahead + count)) ? count : 0;
}

Pieces Grammar::plainNumber(const EnglishWord& word) const
{
    const Text digits = numberWord(word.lemma);
    return {number(digits.empty() ? word.surface : digits, style), word.number};
}

bool Grammar::beginsNoun(std::size_t ahead) const
{
    const EnglishWord* word = peek(ahead);
    if (!word)
        return false;
    if (isOneOf(word->lemma, {"most", "much", "many"}) && isWord("of", ahead + 1) && beginsNoun(ahead + 2))
        return true;
    if (word->lemma == "twice" && isWord("as", ahead + 1) &&
        (isWord("many", ahead + 2) || isWord("much", ahead + 2)))
        return true;
    if (amountWords(ahead) || (word->tag == Tag::Not && isWord("only", ahead + 1) && beginsNoun(ahead + 2)))
        return true;
    if (word->tag == Tag::Adverb && isOneOf(word->lemma, {"only", "even"}) && word->fixed.empty() &&
        (is(Tag::Determiner, ahead + 1) || is(Tag::Number, ahead + 1) || is(Tag::Fixed, ahead + 1) ||
         is(Tag::Noun, ahead + 1) || (is(Tag::Adjective, ahead + 1) && isModifier(ahead + 1))))
        return true; // "only the supplied cable", "even small parts"
    switch (word->tag) {
    case Tag::Noun:
    case Tag::Pronoun:
    case Tag::Determiner:
    case Tag::Number:
    case Tag::Fixed:
        return true;
    case Tag::Adjective:
    case Tag::Participle:
    case Tag::Adverb:
        return isModifier(ahead);
    case Tag::Ing:
        return isModifier(ahead) && !is(Tag::Determiner, ahead + 1);
    default:
        return false;
    }
}

// Determiner, adjectives and nouns: "the new file format".
NounPhrase Grammar::simpleNoun()
{
    NounPhrase phrase;
    if (readDate(phrase) || readTimePhrase(phrase))
        return phrase;
    static constexpr std::pair<std::string_view, std::u16string_view> halves[] = {
        {"end", u"片方の端"}, {"side", u"片側"}, {"hand", u"片手"}, {"foot", u"片足"}};
    if (const Text half(isWord("one") && is(Tag::Noun, 1) ? valueFor(halves, words[at + 1].lemma) : u"");
        !half.empty()) { // "one end of the cable"
        phrase.pieces.add(half, words[at + 1].number);
        phrase.head = words[at + 1].lemma;
        at += 2;
        return phrase;
    }
    if (isWord("which") && isWord("one", 1)) {
        phrase.pieces.add(u"どれ", words[at].number);
        at += 2;
        return phrase;
    }
    readDeterminers(phrase);
    if (is(Tag::Number) && isWord("time", 1) && isWord("as", 2) && (isWord("much", 3) || isWord("many", 3))) {
        phrase.pieces.add(plainNumber(words[at])).add(u"倍の", words[at + 1].number);
        at += 4;
    }
    if (is(Tag::Number) && isWord("or", 1) && isWord("more", 2) &&
        is(Tag::Noun, 3)) { // "two or more persons"
        const bool isPerson = words[at + 3].isPerson || isAmong(Words::Person, words[at + 3].lemma);
        phrase.pieces.add(plainNumber(words[at]))
            .add(isPerson ? u"人以上の" : u"つ以上の", words[at + 2].number);
        at += 3;
    }
    Amount amount = readAmount(phrase);
    const bool isLength = peek(1) && isTime(words[at + 1].lemma); // "more than a week"
    if (!amount.text.empty() && !isLength)
        readDeterminers(phrase); // "more than a hundred"
    if (at > 0 && (!amountText(earlier(1).lemma).empty() || earlier(1).lemma == "than") &&
        readTimePhrase(phrase)) {
        if (amount.text == u"超")
            amount.text = u"以上";
        phrase.pieces.add(amount.text, amount.word);
        return phrase;
    }
    const bool isOther = at > 0 && isOneOf(earlier(1).lemma, {"to", "on"}); // "move it to another day"
    if (isWord("another") && is(Tag::Noun, 1) && isTime(words[at + 1].lemma) && !isOther &&
        !counterOf(words[at + 1].lemma).empty()) {
        phrase.pieces
            .add(u"さらに", words[at].number) // "for another year"
            .add(u"1" + counterOf(words[at + 1].lemma), words[at + 1].number);
        phrase.head = words[at + 1].lemma;
        at += 2;
        phrase.time = phrase.counted = true;
        return phrase;
    }
    readShare(phrase);
    if (readFraction(phrase)) {
        phrase.pieces.add(amount.text, amount.word);
        return phrase;
    }
    if (is(Tag::Number) && is(Tag::Noun, 1) && ordinalOf(words[at + 1].lemma) > 2) { // "two thirds": 3分の2
        phrase.pieces
            .add(platform::fromUtf8(std::to_string(ordinalOf(words[at + 1].lemma))) + u"分の",
                 words[at + 1].number)
            .add(plainNumber(words[at]));
        at += 2;
        return phrase;
    }
    if (readAttributes(phrase, amount))
        return phrase;
    const std::size_t noun = at;
    readNouns(phrase);
    phrase.pieces.add(amount.text, amount.word);
    if (at == noun && is(Tag::Adjective)) { // "the following", "the second"
        const bool isOrdinal = ordinalOf(words[at].lemma) > 0;
        phrase.pieces.add(isOrdinal                    ? adjectiveText(words[at]).add(u"もの")
                          : words[at].lemma == "other" ? Pieces(u"他方", words[at].number)
                                                       : nounText(words[at]));
        phrase.head = words[at++].lemma;
    }
    return phrase;
}

// "12 March 2026", "March 12, 2026", "the 12th of March", "by the tenth"
bool Grammar::readDate(NounPhrase& phrase)
{
    if (peek() && words[at].lemma.ends_with("day") && is(Tag::Noun) && isWord(",", 1)) { // "Monday, 3 August"
        const EnglishWord& weekday = words[at];
        at += 2;
        if (readDate(phrase)) {
            phrase.pieces.add(nounText(weekday));
            return true;
        }
        at -= 2;
    }
    const auto dayAt = [&](std::size_t i) {
        const EnglishWord* word = peek(i);
        if (!word || word->lemma.empty())
            return 0;
        const bool isNumber =
            word->tag == Tag::Number && word->surface.size() <= 2 && isDigit(word->surface[0]);
        const int day = isNumber ? std::atoi(word->lemma.c_str()) : ordinalOf(word->lemma);
        return day <= 31 ? day : 0;
    };
    const auto monthAt = [&](std::size_t i) { return peek(i) ? monthOf(words[at + i].lemma) : 0; };
    if (dayAt(0) && (isWord("to", 1) || isWord("and", 1)) && dayAt(2) &&
        monthAt(3)) { // "from 12 to 14 October"
        phrase.pieces.add(platform::fromUtf8(std::to_string(monthAt(3))) + u"月", words[at + 3].number)
            .add(platform::fromUtf8(std::to_string(dayAt(0))) + u"日", words[at].number);
        phrase.head = "day";
        ++at;
        return phrase.time = true;
    }
    const std::size_t the = isWord("the") ? 1 : 0;
    if (the && dayAt(1) && isWord("of", 2) && peek(3) &&
        (words[at + 3].lemma.ends_with(" month") || words[at + 3].lemma == "month" || isWord("month", 4))) {
        const int number = dayAt(1); // "the first of next month", "of each month"
        const int word = words[at + 1].number;
        at += 3;
        phrase = simpleNoun();
        phrase.pieces.add(platform::fromUtf8(std::to_string(number)) + u"日", word);
        phrase.head = "day";
        return phrase.time = true;
    }
    std::size_t day = the, month = the + 1, next = 0;
    if (monthAt(0) && dayAt(1)) {
        month = 0, day = 1, next = 2;
    } else if (dayAt(day) && monthAt(month)) {
        next = month + 1;
    } else if (dayAt(day) && isWord("of", day + 1) && monthAt(day + 2)) {
        month = day + 2;
        next = month + 1;
    } else if (const bool isAlone = !peek(the + 1) || is(Tag::Punctuation, the + 1) ||
                                    isWord("to", the + 1) || is(Tag::Modal, the + 1);
               the && isAlone && at > 0 && earlier(1).tag == Tag::Preposition && dayAt(day) &&
               (earlier(1).lemma != "of" || isDigit(words[at + 1].surface[0])) && // "a copy of the first"
               ordinalOf(words[at + 1].lemma)) {                                  // "by the tenth"
        month = day;
        next = the + 1;
    } else {
        return false;
    }
    const auto part = [&](int value, std::u16string_view unit, std::size_t word) {
        phrase.pieces.add(platform::fromUtf8(std::to_string(value)) + Text(unit), words[at + word].number);
    };
    const std::size_t year = isWord(",", next) ? next + 1 : next;
    const bool hasYear = month != day && is(Tag::Number, year) && isYear(words[at + year].surface);
    if (hasYear)
        phrase.pieces.add(words[at + year].surface + u"年", words[at + year].number);
    if (month != day)
        part(monthAt(month), u"月", month);
    part(dayAt(day), u"日", day);
    at += hasYear ? year + 1 : next;
    phrase.head = "day";
    return phrase.time = true;
}

// "at nine", "by eight", but not "divide it by eight"
bool Grammar::namesHour(const EnglishWord& preposition) const
{
    const EnglishWord* verb = lastVerb();
    const bool counts = verb && (isAmong(Words::ChangingByAmount, verb->lemma) ||
                                 isOneOf(verb->lemma, {"divide", "multiply", "count"}));
    return preposition.lemma == "at" ||
           (!counts && isOneOf(preposition.lemma, {"by", "until", "till", "before", "after"}));
}

std::size_t Grammar::spanAround() const
{
    const std::size_t side = isWord("the") ? 1 : 0;
    const bool isSpan =
        peek(side + 2) && is(Tag::Number, side + 1) &&
        isOneOf(words[at + side].lemma, {"past", "last", "previous", "next", "coming"}) &&
        isOneOf(words[at + side + 2].lemma, {"year", "month", "week", "day", "hour", "minute"});
    return isSpan ? side + 2 : 0;
}

// "an hour", "at nine", "this week", "every six months"
bool Grammar::readTimePhrase(NounPhrase& phrase)
{
    if (isWord("half") && (isWord("a", 1) || isWord("an", 1)) && peek(2) && !unitOf(words[at + 2]).empty()) {
        const EnglishWord& unit = words[at + 2]; // "half a meter"
        phrase.pieces.add(unit.lemma == "hour" ? Text(u"30分") : u"半" + unitOf(unit), unit.number);
        phrase.head = unit.lemma;
        at += 3;
        phrase.counted = true;
        phrase.time = isTime(phrase.head);
        if (phrase.time && (isWord("early") || isWord("late"))) // "half an hour earlier"
            phrase.pieces.add(isWord("early") ? u"早く" : u"遅く", words[at].number), ++at;
        return true;
    }
    if (isWord("half") && (isWord("a", 1) || isWord("an", 1)) && is(Tag::Noun, 2) &&
        !isTime(words[at + 2].lemma)) { // "half a tablet", "half a cup of sugar"
        const int half = words[at++].number;
        phrase = nounPhrase(true);
        phrase.pieces.add(u"の半分", half);
        return true;
    }
    const EnglishWord* before = at > 0 ? &earlier(1) : nullptr;
    const bool isSome = before && isOneOf(before->lemma, {"within", "for", "after"}) && is(Tag::Noun) &&
                        (words[at].form == EnglishForm::S || words[at].lemma == "seconds") &&
                        !is(Tag::Noun, 1) && isTime(words[at].lemma) && !counterOf(words[at].lemma).empty();
    if (isSome) { // "within seconds": 数秒以内
        phrase.pieces.add(u"数" + counterOf(words[at].lemma), words[at].number);
        phrase.head = words[at++].lemma;
        return phrase.time = phrase.counted = true;
    }
    const bool isLength =
        before && (before->tag == Tag::Preposition || before->lemma.ends_with(" for") ||
                   !amountText(before->lemma).empty() || isOneOf(before->lemma, {"wait", "take", "than"}) ||
                   isWord("late", 2) || isWord("early", 2));
    if (isLength && (isWord("a") || isWord("an")) && is(Tag::Determiner) && is(Tag::Noun, 1) &&
        isOneOf(words[at + 1].lemma, {"hour", "minute", "day", "week", "month", "year"}) &&
        !is(Tag::Noun, 2)) { // "for an hour"
        phrase.pieces.add(u"1", words[at].number).add(counterOf(words[at + 1].lemma), words[at + 1].number);
        phrase.head = words[at + 1].lemma;
        at += 2;
        if (isWord("late") || isWord("early"))
            phrase.pieces.add(isWord("late") ? u"遅れて" : u"早く", words[at].number), ++at;
    } else if (before && is(Tag::Number) && namesHour(*before) &&
               (!peek(1) || is(Tag::Punctuation, 1) || is(Tag::Coordinator, 1) || isWord("sharp", 1))) {
        const Text hour = numberWord(words[at].lemma); // "opens at nine"
        if (hour.empty() || hour.size() > 2)
            return false;
        phrase.pieces.add(number(hour, style) + u"時", words[at++].number);
    } else if (const Text day = thisDay(0); !day.empty()) {
        phrase.pieces.add(day, words[at + 1].number);
        phrase.head = words[at + 1].lemma;
        at += 2;
    } else if (isWord("another") && is(Tag::Noun, 1) && !is(Tag::Noun, 2) &&
               !(at > 0 && isOneOf(earlier(1).lemma, {"to", "on"})) &&
               isOneOf(words[at + 1].lemma, {"year", "month", "week", "hour", "day", "minute"})) {
        phrase.pieces.add(u"さらに1", words[at].number)
            .add(counterOf(words[at + 1].lemma), words[at + 1].number);
        phrase.head = words[at + 1].lemma; // "for another year"
        phrase.counted = true;
        at += 2;
    } else if (isRowOfDays(0)) {
        phrase.pieces.add(nounText(words[at])).add(u"から", words[at + 1].number);
        phrase.pieces.add(nounText(words[at + 2])).add(u"まで", words[at + 1].number);
        phrase.head = words[at + 2].lemma;
        at += 3;
    } else if (const std::size_t span = spanAround()) { // 過去2年間
        static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {{"past", u"過去"},
                                                                                     {"last", u"過去"},
                                                                                     {"previous", u"過去"},
                                                                                     {"next", u"今後"},
                                                                                     {"coming", u"今後"}};
        const EnglishWord &side = words[at + span - 2], &unit = words[at + span];
        const Text counter = counterOf(unit.lemma);
        const bool isLimit = before && before->lemma == "within";
        phrase.pieces.add(Text(valueFor(sides, side.lemma)), side.number)
            .add(plainNumber(words[at + span - 1]))
            .add(counter + (isLimit || counter.ends_with(u'間') ? u"" : u"間"), unit.number);
        phrase.head = unit.lemma;
        phrase.counted = true;
        at += span + 1;
    } else if (isRepeated()) { // 6か月ごとに
        const int every = words[at++].number;
        phrase = simpleNoun();
        phrase.pieces.add(u"ごとに", every);
        return true;
    } else {
        return false;
    }
    return phrase.time = true;
}

// "any errors", "any damage"
bool Grammar::coversAll() const
{
    std::size_t i = 0;
    while (is(Tag::Adjective, i) || is(Tag::Participle, i) || (is(Tag::Noun, i) && is(Tag::Noun, i + 1)))
        ++i;
    return is(Tag::Noun, i) && (words[at + i].form == EnglishForm::S ||
                                isOneOf(words[at + i].lemma, {"damage", "loss", "liability", "information",
                                                              "cost", "dispute", "claim"}));
}

static constexpr std::pair<std::string_view, std::u16string_view> pairs[] = {
    {"hand", u"両手"}, {"side", u"両側"}, {"end", u"両端"},
    {"foot", u"両足"}, {"eye", u"両目"},  {"ear", u"両耳"}};

void Grammar::readDeterminers(NounPhrase& phrase)
{
    while (is(Tag::Determiner)) {
        const EnglishWord& word = words[at++];
        const bool isPair =
            isOneOf(word.lemma, {"both", "either"}) &&
            (is(Tag::Determiner) || qualitiesJoined(0) || (word.lemma == "either" && isWord("or", 1)));
        if (isPair && !isWord("of"))
            continue; // "both my parents", "either a key or a code"
        if (phrase.pieces.empty() && atClauseEnd() && !pronoun(word.lemma, style).empty()) { // "Reply all"
            phrase.pieces.add(pronoun(word.lemma, style), word.number);
            phrase.pronoun = true;
            phrase.head = word.lemma;
            return;
        }
        phrase.indefinite = phrase.indefinite || isOneOf(word.lemma, {"a", "an", "another"});
        phrase.definite = phrase.definite || word.lemma == "the";
        phrase.negative = phrase.negative || word.lemma == "no" || word.lemma == "neither";
        Text text = determiner(word.lemma, style);
        if (word.lemma == "any" && text == u"任意の" && peek() &&
            isOneOf(words[at].lemma, {"kind", "type", "sort", "nature", "form", "circumstance"}))
            text = u"いかなる";
        if (word.lemma == "any" && text == u"任意の" && coversAll())
            text = u"あらゆる";
        const bool isThisContract = word.lemma == "this" && text == u"この" && is(Tag::Noun) &&
                                    words[at].surface[0] >= u'A' && words[at].surface[0] <= u'Z' &&
                                    isRule(words[at].lemma.substr(words[at].lemma.rfind(' ') + 1));
        if (isThisContract)
            text = u"本";
        if (const std::size_t who = nextNoun();
            word.lemma == "some" && text == u"いくつかの" && who < end &&
            (words[who].isPerson || isAmong(Words::Person, words[who].lemma)))
            text = u"一部の";                                              // "some employees"
        if (word.lemma == "another" && is(Tag::Number) && text == u"別の") // "for another two years"
            text = u"さらに";
        if (word.lemma == "either" && isWord("party") && text == u"どちらかの")
            text = inCondition || commaEnds ? u"いずれかの" : u"いずれの";
        const bool isBoth =
            word.lemma == "neither" &&
            std::ranges::any_of(words, [](const EnglishWord& other) { return other.lemma == "nor"; });
        if (isBoth) // "neither A nor B": AもBも
            continue;
        phrase.ofReader = phrase.ofReader || (word.lemma == "your" && !hasWording("you", 0, style));
        if ((word.lemma == "your" && (isToReader || isHonored(nextNoun()))) || ownsAsActor(word.lemma) ||
            (word.lemma == "my" && isAboutAsker))
            continue;                                                 // 手を洗ってください
        const bool isWhoever = is(Tag::Noun) && is(Tag::Relative, 1); // "any employee who …"
        const std::size_t noun = nextNoun();
        const bool saysNothing =
            noun < end && isOneOf(words[noun].lemma,
                                  {"change", "delay", "problem", "difficulty", "question", "need", "comment",
                                   "suggestion", "request", "objection", "change of address", "third party"});
        if (word.lemma == "any" && (inCondition || isWhoever || saysNothing) &&
            !style.wordings.contains("any"))
            continue; // "if any part is missing"
        if (const Text both(word.lemma == "both" && peek() ? valueFor(pairs, words[at].lemma) : u"");
            !both.empty()) { // 両手
            phrase.pieces.add(both, words[at].number);
            phrase.head = words[at++].lemma;
            return;
        }
        phrase.pieces.add(text.empty() ? possessive(word.lemma, style) : text, word.number);
    }
    // "a cool, dry place"
    while (at > 0 && (earlier(1).tag == Tag::Determiner || earlier(1).lemma == ",") && is(Tag::Adjective) &&
           isWord(",", 1) && ((is(Tag::Adjective, 2) && isModifier(2)) || is(Tag::Noun, 2))) {
        phrase.pieces.add(adjectiveText(words[at]));
        at += 2;
    }
}

// "about", "more than" before a number
Amount Grammar::readAmount(NounPhrase& phrase)
{
    const std::size_t count = amountWords(0);
    if (!count)
        return {};
    const EnglishWord& word = words[at];
    at += count;
    if (isOneOf(word.lemma, {"around", "about", "approximately"}) && (isWord("a.m.", 1) || isWord("p.m.", 1)))
        return {u"頃", word.number};                                 // "around 9 p.m."
    if (word.lemma == "more" && isWord("one") && is(Tag::Noun, 1)) { // "more than one item"
        phrase.pieces.add(u"複数の", words[at++].number);
        return {};
    }
    if (const Text before(amountText(word.lemma)); !before.empty() && !before.ends_with(u'上'))
        phrase.pieces.add(before, word.number);
    else if (word.lemma == "up")
        phrase.pieces.add(u"最大", word.number);
    else
        return {isOneOf(word.lemma, {"more", "over"}) ? isWord("half") ? u"以上" : u"超" : u"未満",
                word.number};
    return {};
}

// The first of two: きれいで乾いた, 濡れた、または凍った, 内部と外部の.
void Grammar::addJoinedQuality(NounPhrase& phrase)
{
    const EnglishWord &word = words[at], &joint = words[at + 1];
    at += 2;
    Text text = adjectiveText(word).text();
    if (joint.lemma == "," && qualitiesJoined(0)) {
        phrase.pieces.add(std::move(text), word.number).add(u"、", joint.number);
    } else if (joint.lemma == "," && is(Tag::Noun)) { // "hot, soapy water"
        phrase.pieces.add(std::move(text), word.number);
    } else if (text.ends_with(u'の')) {
        text.pop_back();
        phrase.pieces.add(std::move(text), word.number)
            .add(joint.lemma == "or"    ? u"または"
                 : joint.lemma == "and" ? u"と"
                                        : u"の",
                 joint.number);
    } else if (joint.lemma == "or") {
        phrase.pieces.add(std::move(text), word.number).add(u"、または", joint.number);
    } else if (text.ends_with(u'た') || text.ends_with(u'だ')) {
        text.back() = text.ends_with(u'た') ? u'て' : u'で';
        phrase.pieces.add(std::move(text), word.number);
    } else {
        phrase.pieces.add(qualityOf(word).te(), word.number);
    }
}

// What stands between determiner and noun. True when that was all: "three hours".
bool Grammar::readAttributes(NounPhrase& phrase, Amount& amount)
{
    while (isModifier(0)) {
        if (isWord("least") && is(Tag::Adjective, 1) && at > 0 && earlier(1).tag == Tag::Determiner) {
            phrase.pieces
                .add(u"最も", words[at].number) // "the least profitable"
                .add(stateOf(words[at + 1]).negative().attributive(), words[at + 1].number);
            at += 2;
            continue;
        }
        if (isWord("most") && is(Tag::Adjective, 1) && at > 0 && earlier(1).tag == Tag::Determiner) {
            phrase.pieces.add(u"最も", words[at].number); // "the most expensive"
            ++at;
            continue;
        }
        if (is(Tag::Number) && words[at].surface.ends_with(u'%'))
            return false;
        if (isContrastedPair(0)) {
            const EnglishWord& joint = words[at + 1];
            phrase.pieces.add(adjectiveText(words[at]))
                .add(nounText(words[at + 3]).text())
                .add(conjunction(joint.lemma, BetweenNouns, style), joint.number);
            at += 2;
        }
        if (qualitiesJoined(0)) {
            addJoinedQuality(phrase);
            continue;
        }
        const EnglishWord& word = words[at++];
        if (word.lemma == "a little" && is(Tag::Noun)) {
            phrase.pieces.add(u"少量の", word.number);
            continue;
        }
        if (word.lemma == "own" && phrase.pieces.text() == u"その") { // "has its own editor"
            phrase.pieces = {u"独自の", word.number};
            continue;
        }
        if (word.lemma == "too" && (isWord("much") || isWord("many"))) { // "too much noise"
            phrase.pieces.add(u"多すぎる", words[at++].number);
            continue;
        }
        const bool countsNoun = word.tag == Tag::Number && is(Tag::Noun);
        if (readClock(phrase, word)) {
            if (!is(Tag::Noun) || isDay() || isTime(words[at].lemma)) {
                phrase.pieces.add(amount.text, amount.word);
                return true;
            }
            phrase.pieces.add(u"の"); // "the 2 p.m. meeting"
            phrase.time = false;
            continue;
        }
        if (readSeveral(phrase, word))
            return true;
        if (ordinalOf(word.lemma) > 1 && word.tag != Tag::Number && is(Tag::Noun) &&
            isOneOf(words[at].lemma, {"day", "week", "month", "year"})) { // "the third day": 3日目
            phrase.pieces.add(platform::fromUtf8(std::to_string(ordinalOf(word.lemma))) +
                                  counterOf(words[at].lemma) + u"目",
                              word.number);
            phrase.head = words[at++].lemma;
            return phrase.time = true;
        }
        if (const Pieces ordinal = readOrdinal(word); !ordinal.empty()) {
            phrase.pieces.add(ordinal);
            continue;
        }
        if (const int month = peek() ? monthOf(words[at].lemma) : 0;
            month && isOneOf(word.lemma, {"early", "late", "mid"}) && !is(Tag::Number, 1)) { // 7月上旬
            phrase.pieces.add(platform::fromUtf8(std::to_string(month)) + u"月", words[at].number)
                .add(word.lemma == "early"  ? u"上旬"
                     : word.lemma == "late" ? u"下旬"
                                            : u"中旬",
                     word.number);
            phrase.head = words[at++].lemma;
            return phrase.time = true;
        }
        const bool isThing = countsNoun && isWord("foot") && at > 1 && earlier(2).tag == Tag::Determiner;
        if (countsNoun && !isThing && !unitOf(words[at]).empty()) {
            if (readMeasure(phrase, word, amount))
                return true;
            continue;
        }
        if (word.tag == Tag::Number && isWord("more") && is(Tag::Noun, 1)) { // "two more shops"
            phrase.pieces.add(u"さらに", words[at++].number);
            if (const Text unit = counterOf(words[at].lemma); !unit.empty()) { // "two more days"
                phrase.pieces.add(plainNumber(word)).add(unit, words[at].number);
                phrase.head = words[at++].lemma;
                phrase.counted = true;
                return phrase.time = isTime(phrase.head);
            }
            const bool arePeople = words[at].isPerson || isAmong(Words::Person, words[at].lemma);
            const Text things = arePeople ? Text(u"人") : classifierOf(words[at].lemma);
            phrase.pieces.add(plainNumber(word)).add(things.empty() ? Text(u"つの") : things + u"の");
            continue;
        }
        const bool isPerson = countsNoun && (words[at].isPerson || isAmong(Words::Person, words[at].lemma));
        const Text own = countsNoun ? classifierOf(words[at].lemma) : Text();
        const Text counter = !own.empty() ? own : isPerson ? Text(u"人") : Text(); // 競合他社 are no people
        if (!counter.empty() && amount.text.empty())                               // "three books"
            phrase.pieces.add(plainNumber(word)).add(counter + u"の");
        else if (word.tag == Tag::Number && !amount.text.empty()) // 500以上の仕事
            phrase.pieces.add(plainNumber(word))
                .add(counter)
                .add(beforeNoun(std::exchange(amount.text, {})), amount.word);
        else
            phrase.pieces.add(word.tag == Tag::Adverb ? adverbText(word) : adjectiveText(word));
    }
    return false;
}

// 午後3時
bool Grammar::readClock(NounPhrase& phrase, const EnglishWord& number)
{
    if (number.tag != Tag::Number || !(isWord("p.m.") || isWord("a.m.")))
        return false;
    phrase.pieces.add(isWord("p.m.") ? u"午後" : u"午前", words[at].number);
    ++at;
    Text hour = numberWord(number.lemma).empty() ? number.surface : numberWord(number.lemma);
    if (hour == u"12" || hour.starts_with(u"12:")) // noon is 午後0時
        hour.replace(0, 2, u"0");
    const Text time = clockTime(hour);
    phrase.pieces.add(time.empty() ? hour + u"時" : time, number.number);
    return phrase.time = true;
}

// 数分
bool Grammar::readSeveral(NounPhrase& phrase, const EnglishWord& several)
{
    const bool isFew =
        several.lemma == "few" && at > 1 &&
        (earlier(2).tag == Tag::Determiner || isOneOf(earlier(2).lemma, {"first", "last", "next"}));
    const bool isCounted = (several.lemma == "several" || isFew) && is(Tag::Noun);
    const bool isLetter = isCounted && nounText(words[at]).text() == u"文字"; // "the first few letters"
    const Text counter = isLetter ? Text(u"文字") : isCounted ? counterOf(words[at].lemma) : Text();
    if (counter.empty())
        return false;
    phrase.pieces.add(u"数", several.number).add(counter, words[at].number);
    phrase.head = words[at++].lemma;
    phrase.time = isTime(phrase.head);
    if (isWord("ago"))
        phrase.pieces.add(u"前に", words[at++].number);
    return true;
}

// "three hours" is 3時間. False when it only measures what follows: "a 10 percent discount".
bool Grammar::readMeasure(NounPhrase& phrase, const EnglishWord& number, const Amount& amount)
{
    phrase.pieces.add(plainNumber(number));
    const bool isAge = isWord("year") && isWord("old", 1);
    phrase.pieces.add(isAge ? Text(u"歳") : unitOf(words[at]), words[at].number);
    const auto lasts = [](const EnglishWord& word) {
        return isOneOf(word.lemma, {"take", "wait", "last", "for", "by"});
    };
    const bool isLength = at > 4 && std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at) - 5,
                                                words.begin() + static_cast<std::ptrdiff_t>(at), lasts);
    if (amount.text == u"未満" && isWord("in advance", 1)) { // "less than 24 hours in advance"
        phrase.pieces.add(u"前を過ぎて", words[at + 1].number);
        phrase.time = true;
        at += 2;
        return true;
    }
    const bool countsMore = amount.text == u"超" && (is(Tag::Noun, 1) || is(Tag::Possessive, 1));
    phrase.pieces.add(countsMore                         ? Text()
                      : isLength && amount.text == u"超" ? Text(u"以上") // 3週間以上かかる
                                                         : amount.text,
                      amount.word);
    phrase.head = words[at].lemma;
    phrase.person = isAmong(Words::Person, phrase.head);
    phrase.time = isTime(phrase.head) && !isAge;
    phrase.counted = !isAge;
    at += isAge ? 2 : 1;
    if (const Pieces rate = readRate(!phrase.time); !rate.empty()) {
        const auto count = std::ranges::find_if(
            phrase.pieces.list, [](const Piece& piece) { return std::ranges::any_of(piece.text, isDigit); });
        phrase.pieces.list.insert(count, rate.list.begin(), rate.list.end()); // 少なくとも年4回
        return true;
    }
    if (!phrase.time && isWord("a") && is(Tag::Noun, 1) && peek(2) && isTime(words[at + 1].lemma) &&
        isOneOf(platform::toUtf8(words[at + 2].surface), {"earlier", "ago", "before"})) {
        phrase.pieces = Pieces(u"1" + counterOf(words[at + 1].lemma) + u"前の", words[at + 1].number)
                            .add(phrase.pieces); // "from $3 million a year earlier"
        at += 3;
        return true;
    }
    if (isWord("each") && (!peek(1) || is(Tag::Punctuation, 1))) { // "cost $45 each"
        phrase.pieces = Pieces(u"それぞれ", words[at++].number).add(phrase.pieces);
        return true;
    }
    if (isWord("net") && (!peek(1) || is(Tag::Punctuation, 1))) // "our terms are 30 days net"
        phrase.pieces.add(u"以内", words[at++].number);
    const bool isDistance = isOneOf(phrase.head, {"cm", "mm", "m", "meter", "centimeter", "millimeter",
                                                  "inch", "foot", "feet"}) &&
                            isWord("from");
    if ((isWord("away from") || isDistance) && beginsNoun(1)) { // "20 cm away from the wall"
        const int away = words[at++].number;
        Pieces other = nounPhrase(true).pieces;
        leaveOut(other, u"任意の");
        phrase.pieces = other.add(u"から").add(phrase.pieces).add(u"離して", away);
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> behind[] = {
        {"ago", u"前に"},    {"earlier", u"前に"}, {"before", u"前に"}, {"later", u"後に"},
        {"late", u"遅れて"}, {"away", u"離れて"},  {"early", u"早く"},  {"in advance", u"前に"}};
    const EnglishWord* placing = isWord("away") ? lastVerb() : nullptr;
    if (placing && isOneOf(placing->lemma, {"keep", "hold", "place", "put", "position", "move", "install"}) &&
        !(isWord("from", 1) && beginsNoun(2))) { // "keep children ten meters away"
        phrase.pieces.add(u"離して", words[at++].number);
        return true;
    }
    if (phrase.time && (isWord("ahead of schedule") || isWord("behind schedule"))) { // 予定より2か月早く
        const Text how = isWord("ahead of schedule") ? u"早く" : u"遅れて";
        phrase.pieces = Pieces(u"予定より", words[at].number).add(phrase.pieces).add(how, words[at].number);
        ++at;
        return true;
    }
    const bool isEnd = !peek(1) || is(Tag::Punctuation, 1) || is(Tag::Subordinator, 1);
    if (const Text when(peek() ? valueFor(behind, words[at].lemma) : u""); // 3年前に
        !when.empty() && (isEnd || isOneOf(words[at].lemma, {"ago", "late", "later", "earlier", "away"})))
        phrase.pieces.add(when, words[at++].number);
    else if (at > 2 && phrase.time && (isWord("before") || isWord("after")) && is(Tag::Subordinator) &&
             earlier(3).tag != Tag::Preposition && earlier(4).lemma != "for" &&
             beginsNoun(1)) { // "three months before it expires"
        const EnglishWord& joint = words[at++];
        const bool isBefore = joint.lemma == "before";
        const bool wasTrue = std::exchange(comesTrue, true);
        Clause event = clause();
        comesTrue = wasTrue;
        event.past = false;
        if (event.subject && event.subject->pronoun)
            event.subject.reset();
        phrase.pieces = finish(event, isBefore ? Ending::Attributive : Ending::Past)
                            .add(phrase.pieces)
                            .add(isBefore ? u"前に" : u"後に", joint.number);
        return true;
    } else if (at > 2 && phrase.time && (isWord("before") || isWord("after")) && is(Tag::Preposition) &&
               beginsNoun(1) && (earlier(3).tag != Tag::Preposition || earlier(3).lemma == "up to") &&
               (amountText(earlier(3).lemma).empty() || isOneOf(earlier(3).lemma, {"up to", "at least"})) &&
               earlier(3).lemma != "wait" && earlier(3).lemma != "take") {
        const EnglishWord& joint = words[at++]; // "six months before the end": 終わりの6か月前に
        const bool isLimit = at > 3 && earlier(4).lemma == "up to"; // 配達の24時間前まで
        if (isLimit)
            leaveOut(phrase.pieces, u"最大");
        phrase.pieces = nounPhrase(true)
                            .pieces.add(u"の")
                            .add(phrase.pieces)
                            .add(joint.lemma == "before" ? u"前" : u"後", joint.number)
                            .add(isLimit ? u"まで" : u"に", joint.number);
        return true;
    }
    if (is(Tag::Possessive) || (peek() && isOneOf(platform::toUtf8(words[at].surface), {"'", "’"}))) {
        ++at;
        const EnglishWord& given = words[std::min(nextNoun(), end - 1)];
        if (phrase.time && given.lemma.ends_with("notice")) // "60 days' notice"
            phrase.pieces.add(u"前");
    } else if (!is(Tag::Noun) || isDay()) {
        return true;
    }
    phrase.pieces.add(countsMore ? u"を超える" : u"の");
    phrase.time = false;
    return false;
}

// "file format", "April 1", "Tom's book"
void Grammar::readNouns(NounPhrase& phrase)
{
    bool first = true;
    for (; (is(Tag::Noun) && (first || !isDay())) || is(Tag::Fixed) || (first && is(Tag::Pronoun)) ||
           (is(Tag::Number) && (first || !is(Tag::Noun, 1) || !isTime(words[at + 1].lemma)));
         ++at) {
        const bool countsNext = !first && is(Tag::Number) && !isDigit(words[at].surface[0]) &&
                                (is(Tag::Adjective, 1) || is(Tag::Noun, 1)); // "send the author ten copies"
        const bool isMeasure = is(Tag::Number) && is(Tag::Noun, 1) && !unitOf(words[at + 1]).empty();
        if (countsNext ||
            (!first && (isWord("worth") || isMeasure))) // "at the terminal two hours before departure"
            break;
        const EnglishWord& word = words[at];
        const bool isClock = word.tag == Tag::Number && at > 0 && earlier(1).tag == Tag::Preposition &&
                             !clockTime(word.surface).empty();
        Pieces text = isClock ? Pieces(clockTime(word.surface), word.number) : nounInPhrase(word, phrase);
        if (first && phrase.ofReader && isHonored(at))
            text = Pieces(honored(text.text()), word.number);
        if (!first)
            joinNouns(phrase.pieces, nounText(word));
        if (!readNamedNumber(phrase, text))
            phrase.pieces.add(text);
        phrase.head = word.lemma;
        phrase.pronoun = word.tag == Tag::Pronoun;
        phrase.negative = phrase.negative || isOneOf(word.lemma, {"nobody", "no one", "nothing", "none"});
        phrase.person = word.isPerson || isAmong(Words::Person, word.lemma) ||
                        (isName(word) && text.text().ends_with(u"さん")) || text.text().ends_with(u"博士");
        phrase.time = isTime(word.lemma) || isClock || (word.tag == Tag::Number && isYear(word.surface));
        first = false;
        if (phrase.pronoun) {
            ++at;
            if (isOneOf(phrase.head, {"something", "anything"}) && is(Tag::Adjective) && !isModifier(0) &&
                !isWord("else")) {
                phrase.pieces.add(adjectiveText(words[at])).add(u"こと"); // "anything unusual"
                ++at;
            }
            if (isWord("else")) // "anything else"
                phrase.pieces = Pieces(u"他の", words[at++].number).add(phrase.pieces);
            return;
        }
        if (is(Tag::Possessive, 1)) {
            phrase.pieces.add(u"の", words[at + 1].number);
            at += 2;
            NounPhrase owned = nounPhrase(false);
            owned.pieces = Pieces(phrase.pieces).add(owned.pieces);
            phrase = std::move(owned);
            return;
        }
    }
}

// What stands between two nouns: nothing, but for English words and long rows of katakana.
void Grammar::joinNouns(Pieces& before, const Pieces& next) const
{
    if (before.empty() || next.empty())
        return;
    const Text &last = before.list.back().text, &first = next.list.front().text;
    if (last.ends_with(u"曜日") && isOneOf(words[at].lemma, {"morning", "afternoon", "evening", "night"}))
        before.add(u"の"); // 月曜日の午後
    else if (const Text name = next.text(); last.size() > 2 && !last.ends_with(u'の') &&
                                            (name.size() == 1 || name.ends_with(u'さ')) &&
                                            name[0] >= 0x4E00 && name[0] < 0xA000)
        before.add(u"の"); // 洗濯機の扉
    else if (isOneOf(earlier(1).lemma,
                     {"glass", "metal", "plastic", "rubber", "leather", "steel", "aluminum"}))
        before.add(u"の"); // ガラスのふた
    else if (isPlainAscii(last) && isPlainAscii(first))
        before.add(u" ");
    else if (isKatakana(last.back()) && isKatakana(first.front()) &&
             (last.size() + first.size() > 12 || (isName(earlier(1)) && isName(words[at]))))
        before.add(katakanaJoint(style));
}

// Nouns with a number behind them: 4月1日, 第3章, 表2, 20ページ.
bool Grammar::readNamedNumber(NounPhrase& phrase, const Pieces& noun)
{
    if (!is(Tag::Number, 1))
        return false;
    const EnglishWord &word = words[at], &numeral = words[at + 1];
    if (const int month = monthOf(word.lemma); month > 0 && isYear(numeral.surface)) { // "March 2026"
        phrase.pieces.add(numeral.surface + u"年", numeral.number)
            .add(platform::fromUtf8(std::to_string(month)) + u"月", word.number);
    } else if (word.lemma == "chapter") {
        phrase.pieces.add(u"第").add(nounText(numeral)).add(noun);
    } else if (const Text unit = unitOfContract(word.lemma); !unit.empty()) { // 第5条
        phrase.pieces.add(u"第").add(plainNumber(numeral)).add(unit, word.number);
    } else if (isOneOf(word.lemma, {"table", "figure", "fig."})) {
        phrase.pieces.add(word.lemma == "table" ? u"表" : u"図", word.number).add(plainNumber(numeral));
    } else if (word.lemma.ends_with("number") && isDigit(numeral.surface[0])) { // "invoice number 20718"
        phrase.pieces.add(noun).add(plainNumber(numeral));
    } else if (word.lemma == "page") {
        phrase.pieces.add(plainNumber(numeral)).add(noun);
    } else {
        return false;
    }
    ++at;
    return true;
}

// Nouns that mean something else in this place.
Pieces Grammar::nounInPhrase(const EnglishWord& word, const NounPhrase& phrase) const
{
    const bool isUsual = word.choices.empty() || word.choices.front().dictionary == 1;
    if (const int month = monthOf(word.lemma); month > 0 && isUsual)
        return {platform::fromUtf8(std::to_string(month)) + u"月", word.number};
    if (word.lemma == "right" && at > 1 && earlier(1).lemma == "the" && earlier(2).tag == Tag::Preposition &&
        !is(Tag::To, 1) && !isWord("of", 1) && isUsual)
        return {u"右", word.number}; // "to the right"
    if (word.lemma == "second" && word.form == EnglishForm::Base && at > 0 && earlier(1).lemma == "the")
        return {u"2番目のもの", word.number}; // "the second"; seconds are counted
    if (word.lemma == "sales" && isUsual && is(Tag::Noun, 1))
        return {u"販売", word.number}; // not 売上高
    if (word.lemma == "receipt" && isUsual && word.form == EnglishForm::S)
        return {u"領収書", word.number}; // not 受領
    if (word.lemma == "those" && word.tag == Tag::Pronoun && is(Tag::Preposition, 1) && !isWord("of", 1))
        return {u"もの", word.number}; // "lower than those in our stores"
    if (const int years = is(Tag::Noun, 1) && isWord("anniversary", 1) ? ordinalOf(word.lemma) : 0; years)
        return {platform::fromUtf8(std::to_string(years)) + u"周年", word.number};
    if (word.lemma == "floor" && isUsual && at > 0 && ordinalOf(earlier(1).lemma))
        return {u"階", word.number};
    const auto isSomebody = [](const EnglishWord& other) { return other.isPerson; };
    if (word.lemma == "one" && phrase.pieces.empty() && (is(Tag::Modal, 1) || is(Tag::Be, 1)) &&
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), isSomebody))
        return {u"1人", word.number}; // "If they have no mediator, one will be appointed"
    if (word.lemma == "one" && phrase.pieces.empty() && at > 0 && earlier(1).tag == Tag::Verb)
        return {u"1つ", word.number}; // "return one to us"
    if (word.lemma == "one" && at > 0 && earlier(1).tag == Tag::Noun && !phrase.pieces.empty() &&
        !phrase.pieces.text().ends_with(u'の'))
        return {u"のもの", word.number}; // "the default one"
    if (word.lemma == "one" &&
        (!phrase.pieces.empty() || (at > 0 && earlier(1).lemma == "the"))) // "that one"
        return {u"もの", word.number};
    return nounText(word);
}

// "Windows 10 or later": 以降, "8 years and above": 以上
void Grammar::addOpenEnd(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> ends[] = {
        {"later", u"以降"},  {"newer", u"以降"},   {"earlier", u"以前"}, {"higher", u"以上"},
        {"above", u"以上"},  {"more", u"以上"},    {"over", u"以上"},    {"greater", u"以上"},
        {"larger", u"以上"}, {"longer", u"以上"},  {"faster", u"以上"},  {"up", u"以上"},
        {"lower", u"以下"},  {"less", u"以下"},    {"below", u"以下"},   {"under", u"以下"},
        {"fewer", u"以下"},  {"smaller", u"以下"}, {"shorter", u"以下"}};
    const auto hasNumber = [](const Piece& piece) { return std::ranges::any_of(piece.text, isDigit); };
    if (!is(Tag::Coordinator) || !peek(1) || beginsNoun(2) ||
        std::ranges::none_of(phrase.pieces.list, hasNumber))
        return;
    const std::string last = asciiLower(words[at + 1].surface);
    Text open(valueFor(ends, last));
    if (last == "older")
        open = phrase.counted || phrase.pieces.text().ends_with(u'歳') ? u"以上" : u"以前";
    if (open.empty())
        return;
    phrase.pieces.add(open, words[at + 1].number);
    at += 2;
}

NounPhrase Grammar::nounPhrase(bool takesPrepositions)
{
    if (++depth > MostDepth) {
        --depth;
        return {};
    }
    if (is(Tag::Not) && isWord("only", 1)) { // "not only English but also French"
        const int number = words[at].number;
        at += 2;
        NounPhrase first = simpleNoun();
        at += is(Tag::Punctuation) && isWord("but", 1) ? 1 : 0;
        at += isWord("but") ? 1 : 0;
        at += isWord("also") ? 1 : 0;
        NounPhrase both = beginsNoun() ? simpleNoun() : NounPhrase();
        both.pieces = first.pieces.add(u"だけでなく", number).add(both.pieces);
        --depth;
        return both;
    }
    const int even = isWord("even") && is(Tag::Adverb) ? words[at++].number : NoWord;
    int only = isWord("only") && is(Tag::Adverb) ? words[at++].number : NoWord;
    NounPhrase phrase = simpleNoun();
    addOpenEnd(phrase);
    const std::size_t noun = at;
    addModifiers(phrase, takesPrepositions);
    addOpenEnd(phrase); // "1/500 of a second or faster"
    // "the width and height of the image": what follows the last noun belongs to both, unless each has its
    // own.
    const bool eachHasOwn = at > noun;
    bool isList = false;
    while (addList(phrase, takesPrepositions, eachHasOwn))
        isList = true;
    if (isList && !eachHasOwn)
        addModifiers(phrase, takesPrepositions);
    if (only == NoWord && isWord("only") && !phrase.empty() && (!peek(1) || is(Tag::Punctuation, 1)))
        only = words[at++].number; // "for clean water only"
    if (isOneOf(peek() ? words[at].lemma : std::string(), {"itself", "themselves"}) && !phrase.pronoun &&
        earlier(1).tag == Tag::Noun) // "the device itself"
        phrase.pieces.add(u"自体", words[at++].number);
    phrase.pieces.add(only == NoWord ? u"" : u"のみ", only);
    phrase.pieces.add(even == NoWord ? u"" : u"でさえ", even);
    --depth;
    return phrase;
}

// Whether the verb of the clause that begins here lacks its object: "you saved", "the buyer has to pay".
bool Grammar::endsWithGap() const
{
    std::size_t i = 0;
    while (is(Tag::Determiner, i) || is(Tag::Adjective, i) || is(Tag::Noun, i) || is(Tag::Pronoun, i))
        ++i;
    const EnglishWord* verb = nullptr;
    for (; const EnglishWord* word = peek(i); ++i) {
        const bool isVerb = word->tag == Tag::Verb || word->tag == Tag::Participle || word->tag == Tag::Ing ||
                            word->tag == Tag::Have || word->tag == Tag::Be;
        if (!isVerb && word->tag != Tag::Modal && word->tag != Tag::Do && word->tag != Tag::Not &&
            word->tag != Tag::Adverb && !(word->tag == Tag::To && verb))
            break;
        verb = isVerb ? word : verb;
    }
    const Choice* choice = verb ? choiceOf(*verb) : nullptr;
    return verb && verb->tag != Tag::Be && !beginsNoun(i) && !is(Tag::Adjective, i) &&
           !(choice && choice->entry.grammar.ends_with(",vi"));
}

bool Grammar::beginsContactClause(const NounPhrase& phrase) const
{
    if (phrase.definite && isOneOf(phrase.head, {"day", "date", "week", "month", "year", "time", "moment"}) &&
        at > 0 && earlier(1).tag == Tag::Noun && beginsNoun() && endsAsSubject(0))
        return true; // "on the day the lease begins"
    if (phrase.pronoun || phrase.time || phrase.empty() || at == 0 || earlier(1).tag != Tag::Noun)
        return false;
    if (!is(Tag::Pronoun) || !isOneOf(words[at].lemma, {"i", "you", "he", "she", "we", "they"}))
        return (isWord("it") || (is(Tag::Determiner) && is(Tag::Noun, 1))) && endsAsSubject(0) &&
               endsWithGap();
    // "When you click the icon you see …": there a new clause begins.
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Punctuation;)
        if ((words[i].tag == Tag::Subordinator && words[i].lemma != "that") ||
            (words[i].tag == Tag::To &&
             (i == 0 || words[i - 1].tag == Tag::Coordinator || words[i - 1].tag == Tag::Punctuation)))
            return endsWithGap();
    // "With this letter you will receive a gift": neither.
    if (words[0].tag == Tag::Preposition && at < 6 && !endsWithGap())
        return false;
    const std::size_t next = is(Tag::Adverb, 1) ? 2 : 1;
    return is(Tag::Verb, next) || is(Tag::Modal, next) || is(Tag::Have, next) || is(Tag::Be, next) ||
           is(Tag::Do, next);
}

void Grammar::addModifiers(NounPhrase& phrase, bool takesPrepositions)
{
    static constexpr std::pair<std::string_view, std::u16string_view> places[] = {
        {"below", u"以下の"},   {"above", u"上記の"},  {"inside", u"内部の"},
        {"outside", u"外部の"}, {"in front", u"前の"}, {"ahead", u"前の"}};
    while (const EnglishWord* word = peek()) {
        const bool isReach = isOneOf(word->lemma, {"out of reach of", "out of the reach of"}) &&
                             isOneOf(phrase.head, {"place", "location", "spot", "area"}) && beginsNoun(1);
        if (isReach) { // "in a dry place out of the reach of children": 子供の手の届かない乾燥した場所
            const int reach = words[at++].number;
            putBefore(phrase, nounPhrase(true).pieces.add(u"の手の届かない", reach));
            continue;
        }
        if ((word->lemma == "of" && addOfPhrase(phrase)) || addSpan(phrase) || addRate(phrase) ||
            addBothUses(phrase) || addLimit(phrase) || addAge(phrase))
            continue;
        if (word->tag == Tag::Preposition && belongsToVerb(phrase))
            return;
        const bool isAround = word->tag == Tag::Preposition && !headAround.empty() && word->lemma != "of" &&
                              !nounParticle(headAround, word->lemma).empty() &&
                              nounParticle(phrase.head, word->lemma).empty();
        if (isAround) // "the effects of remote work on productivity"
            return;
        const bool belongs = takesPrepositions || takesPreposition(phrase);
        if (word->tag == Tag::Preposition && belongs && (beginsNoun(1) || is(Tag::Ing, 1))) {
            putBefore(phrase, nounModifier(phrase));
        } else if (addPurpose(phrase) || addRelativeClause(phrase) || addQuality(phrase)) {
            continue;
        } else if (const Text where(valueFor(places, word->lemma));
                   !where.empty() && !phrase.pronoun && !phrase.empty() && !beginsNoun(1) && !isPutThere()) {
            putBefore(phrase, {where, word->number}); // "the steps below"
            ++at;
        } else if (word->lemma == "for" && is(Tag::Number, 1) && !is(Tag::Noun, 2) && !is(Tag::Number, 2) &&
                   !is(Tag::Adjective, 2) &&
                   isOneOf(phrase.head, {"table", "room", "dinner", "lunch", "reservation"})) {
            const int party = words[at].number; // "a table for six"
            putBefore(phrase, plainNumber(words[at + 1]).add(u"名用の", party));
            at += 2;
        } else if (isDayOfNoun(phrase)) {
            Pieces day = is(Tag::Adverb) ? adverbText(words[at++]) : nounPhrase(false).pieces;
            putBefore(phrase, day.add(u"の"));
        } else if (addExample(phrase) || addMention(phrase) || addYearBefore(phrase) ||
                   addAlternatives(phrase) || addSameAs(phrase)) {
            continue;
        } else if (word->surface == u"dated" && peek(1)) { // "your letter dated 6 May"
            const int dated = words[at++].number;
            putBefore(phrase, simpleNoun().pieces.add(u"付の", dated));
        } else if (word->tag == Tag::Punctuation && word->lemma == "(") {
            addRemark(phrase);
        } else if (!addParticiple(phrase)) {
            return;
        }
    }
}

// "our conversation this morning", "the same period last year"
bool Grammar::isDayOfNoun(const NounPhrase& phrase) const
{
    const bool isThisDay =
        is(Tag::Adverb) && (words[at].lemma.starts_with("this ") || isDayWord(words[at].lemma));
    if (!((isDay() && beginsNoun()) || isThisDay) || phrase.pronoun || phrase.empty() ||
        earlier(1).tag != Tag::Noun)
        return false;
    if (isOneOf(phrase.head, {"period", "quarter", "season"}))
        return true;
    const bool hadVerb = std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                                     [](const EnglishWord& earlier) {
                                         return earlier.tag == Tag::Verb || earlier.tag == Tag::Be ||
                                                earlier.tag == Tag::Modal || earlier.tag == Tag::Have;
                                     });
    return !hadVerb && !phrase.time;
}

// "children aged 8 or older", "aged from 3 to 6 years": 8歳以上の
bool Grammar::addAge(NounPhrase& phrase)
{
    const std::size_t number = isWord("from", 1) || isWord("between", 1) ? 2 : 1;
    if (!peek() || words[at].surface != u"aged" || phrase.empty() || !is(Tag::Number, number))
        return false;
    const int aged = words[at].number;
    at += number;
    NounPhrase age{plainNumber(words[at++])};
    if ((isWord("to") || isWord("and")) && is(Tag::Number, 1)) { // "from 3 to 6"
        age.pieces.add(u"～", words[at].number).add(plainNumber(words[at + 1]));
        at += 2;
    }
    at += isWord("year") ? 1 : 0;
    age.pieces.add(u"歳", aged);
    addOpenEnd(age);
    putBefore(phrase, age.pieces.add(u"の"));
    return true;
}

// "12 frames per second": 1秒あたり12フレーム
bool Grammar::addRate(NounPhrase& phrase)
{
    if (!isWord("per") || !is(Tag::Noun, 1) || phrase.empty())
        return false;
    const int per = words[at++].number;
    const Text unit = counterOf(words[at].lemma);
    const bool isPerson = words[at].isPerson || isAmong(Words::Person, words[at].lemma);
    Pieces rate = unit.empty() && !isPerson
                      ? simpleNoun().pieces
                      : Pieces(u"1" + (isPerson ? Text(u"人") : unit), words[at++].number);
    putBefore(phrase, rate.add(u"あたり", per));
    return true;
}

// "two settings, one for small rooms and one for large rooms": 小さい部屋用と大きい部屋用の2つの設定
bool Grammar::addBothUses(NounPhrase& phrase)
{
    const std::size_t start = isWord(",") && isWord("one", 1) ? 2 : 0;
    std::size_t next = start + 1;
    while (peek(next) && !is(Tag::Punctuation, next) && !is(Tag::Coordinator, next))
        ++next;
    const bool isPair = !phrase.empty() && isWord("for", start) && beginsNoun(start + 1) &&
                        isWord("and", next) && isWord("one", next + 1) && isWord("for", next + 2) &&
                        beginsNoun(next + 3);
    if (!isPair)
        return false;
    at += start + 1;
    Pieces uses = simpleNoun().pieces.add(u"用");
    if (!isWord("and"))
        return false;
    const int joint = words[at].number;
    at += 3;
    uses.add(u"と", joint).add(simpleNoun().pieces).add(u"用の");
    if (!start)
        leaveOut(phrase.pieces, u"1つの"); // "one input for a guitar and one for a microphone"
    putBefore(phrase, uses);
    return true;
}

// "speeds above 40 km/h": 40 km/hを超える速度
bool Grammar::addLimit(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> limits[] = {
        {"above", u"を超える"}, {"over", u"を超える"}, {"below", u"未満の"}, {"under", u"未満の"}};
    const Text limit(is(Tag::Number, 1) && is(Tag::Noun, 2) && peek() ? valueFor(limits, words[at].lemma)
                                                                      : u"");
    const bool isRange = isWord("between") && is(Tag::Number, 1) && is(Tag::Noun, 2) &&
                         words[at + 1].lemma.find('~') != std::string::npos;
    if (isRange && !phrase.empty() && !phrase.pronoun && !phrase.counted && !phrase.time) {
        ++at; // "children between 9 and 18 kg"
        putBefore(phrase, simpleNoun().pieces.add(u"の"));
        return true;
    }
    const bool isMeasured =
        !phrase.empty() && !phrase.pronoun && !phrase.person && !phrase.counted && !phrase.time;
    if (limit.empty() || !isMeasured)
        return false;
    const int number = words[at++].number;
    putBefore(phrase, simpleNoun().pieces.add(limit, number));
    return true;
}

// "hang the clothes outside": no clothes from outside
bool Grammar::isPutThere() const
{
    const EnglishWord* verb = lastVerb();
    return isOneOf(words[at].lemma, {"inside", "outside"}) && verb &&
           isAmong(Words::BeingSomewhere, verb->lemma);
}

bool Grammar::addOfPhrase(NounPhrase& phrase)
{
    if (!peek(1))
        return false;
    if (phrase.pieces.text().find(u'/') != Text::npos && is(Tag::Determiner, 1) && peek(2) &&
        !unitOf(words[at + 2]).empty()) { // "1/500 of a second"
        phrase.pieces.add(unitOf(words[at + 2]), words[at + 2].number);
        phrase.counted = true;
        at += 3;
        return true;
    }
    const int of = words[at].number;
    const bool isNounNext = is(Tag::Noun, 1) || is(Tag::Adjective, 1);
    // The Japanese noun depends on what it is of.
    if (!phrase.pieces.empty()) {
        Text& head = phrase.pieces.list.back().text;
        if (phrase.head.ends_with("number") && countsLoosely(phrase))
            return true;
        std::size_t counted = 1;
        while (is(Tag::Adjective, counted) || is(Tag::Participle, counted))
            ++counted;
        if (phrase.head == "number" && is(Tag::Noun, counted) && words[at + counted].form == EnglishForm::S)
            head = u"数"; // not 番号
        const bool isMoney =
            peek(1) && isOneOf(words[std::min(at + 2, end - 1)].lemma,
                               {"money",        "invoice", "payment", "claim",   "loss",      "damage",
                                "fee",          "price",   "rent",    "dollar",  "order",     "contract",
                                "compensation", "fine",    "premium", "pension", "dividend",  "penalty",
                                "bonus",        "loan",    "deposit", "tax",     "salary",    "interest",
                                "grant",        "refund",  "damages", "credit",  "commission"});
        if (phrase.head == "amount" && !isMoney &&
            !isOneOf(words[std::min(at + 1, end - 1)].lemma, {"money", "$"}))
            head = u"量";          // not 金額
        if (phrase.head == "part") // "change part of the water", "this part of the page"
            head = phrase.pieces.list.size() == 1 ? u"一部" : u"部分";
        if (phrase.head == "glasses")
            head = u"グラス"; // not 眼鏡
        if (phrase.head == "receipt")
            head = u"受領";         // not 領収書
        if (phrase.head == "one") { // "one of the parties"
            std::size_t noun = 1;
            while (is(Tag::Determiner, noun) || is(Tag::Adjective, noun) || is(Tag::Number, noun))
                ++noun;
            const EnglishWord* among = peek(noun);
            head =
                among && among->lemma == "party" ? u"一方"
                : isWord("same", 2)              ? u"もの" // "one of the same size"
                : among && among->lemma != "them" && (among->isPerson || isAmong(Words::Person, among->lemma))
                    ? u"1人"
                    : u"1つ";
        }
    }
    const auto countWith = [&](Pieces amount) {
        ++at;
        const NounPhrase counted = simpleNoun();
        phrase.pieces = amount.add(counted.pieces);
        phrase.head = counted.head;
        phrase.time = phrase.counted = false;
        return true;
    };
    if (const Text counter = vesselOf(phrase.head); !counter.empty() && isNounNext) { // 2杯のコーヒー
        Pieces amount, degree;
        for (const Piece& piece : phrase.pieces.list)
            if (!piece.text.empty() && isDigit(piece.text[0]))
                amount = Pieces(piece.text.substr(0, piece.text.find(u'つ')), piece.word);
            else if (amount.empty() &&
                     isOneOf(wordOf(piece.word).lemma, {"up to", "about", "at least", "up"}))
                degree.add(piece.text, piece.word); // "up to 250 sheets of paper"
        return countWith(degree.add(amount.empty() ? Pieces(u"1", of) : amount).add(counter + u"の"));
    }
    if (isOneOf(phrase.head, {"end", "beginning", "start", "middle"}) && !phrase.pieces.empty()) {
        const std::size_t start = at++;
        const std::size_t noun = is(Tag::Determiner) ? 1 : 0;
        const bool isYearOrMonth =
            peek(noun) && (monthOf(words[at + noun].lemma) ||
                           isOneOf(words[at + noun].lemma.substr(words[at + noun].lemma.rfind(' ') + 1),
                                   {"month", "year"}) ||
                           (phrase.head == "middle" && words[at + noun].lemma.ends_with("week")));
        if (isYearOrMonth && !isWord("of", noun + 1)) { // "the end of April", "of the year"
            const NounPhrase span = simpleNoun();
            phrase.pieces = Pieces(span.pieces)
                                .add(phrase.head == "end"      ? u"末"
                                     : phrase.head == "middle" ? u"半ば"
                                                               : u"初め",
                                     of);
            phrase.time = true;
            phrase.definite = false;
            return true;
        }
        at = start;
    }
    if (isOneOf(words[at + 1].lemma, {"yours", "ours", "mine"})) { // "a customer of yours"
        const EnglishWord& owner = words[at + 1];
        at += 2;
        phrase.pieces = Pieces(possessive(owner.lemma == "yours"  ? "your"
                                          : owner.lemma == "ours" ? "our"
                                                                  : "my",
                                          style),
                               owner.number)
                            .add(phrase.pieces);
        return true;
    }
    if (isOneOf(phrase.head, {"state", "city", "province"}) && is(Tag::Noun, 1) && isName(words[at + 1])) {
        ++at; // "the State of New York"
        const Text kind = phrase.head == "city" ? u"市" : u"州";
        const Text name = simpleNoun().pieces.text();
        phrase.pieces = Pieces(name.ends_with(kind) ? name : name + kind, earlier(1).number);
        return true;
    }
    const bool isKind =
        isOneOf(phrase.head, {"type", "kind", "sort"}) && phrase.pieces.list.size() > 1 && isNounNext;
    if (isKind) // "this type of machine": この種類の機械
        return countWith(Pieces(phrase.pieces).add(u"の", of));
    if (phrase.head == "age" && is(Tag::Number, 1)) { // "the age of six"
        phrase.pieces = plainNumber(words[at + 1]).add(u"歳", of);
        at += 2;
        return true;
    }
    static constexpr std::pair<std::string_view, std::u16string_view> crowds[] = {
        {"plenty", u"たくさんの"},   {"lots", u"たくさんの"},     {"lot", u"たくさんの"},
        {"small amount", u"少量の"}, {"large amount", u"大量の"}, {"small number", u"少数の"},
        {"large number", u"多数の"}, {"variety", u"さまざまな"},  {"majority", u"大多数の"},
        {"couple", u"いくつかの"},   {"hundreds", u"何百もの"},   {"thousands", u"何千もの"},
        {"millions", u"何百万もの"}, {"hundred", u"何百もの"},    {"thousand", u"何千もの"},
        {"million", u"何百万もの"}};
    if (const Text many(valueFor(crowds, phrase.head)); !many.empty() && beginsNoun(1))
        return countWith({many, of});
    if (earlier(1).tag == Tag::Number && is(Tag::Determiner, 1) && !phrase.time && !phrase.counted &&
        !earlier(1).surface.ends_with(u'%')) {
        ++at; // "45 of the 60 lamps": 60個のランプのうち45
        Pieces part = std::exchange(phrase.pieces, {});
        const NounPhrase whole = nounPhrase(true);
        if (whole.person && part.list.back().text.ends_with(u'つ')) // "two of our drivers"
            part.list.back().text.back() = u'人';
        phrase.pieces = Pieces(whole.pieces).add(u"のうち", of).add(part);
        return true;
    }
    const bool isPart = phrase.time && phrase.definite; // "the first three months of employment"
    if (phrase.counted && isNounNext && !isPart)        // "20 days of vacation"
        return countWith(Pieces(phrase.pieces).add(u"の", of));
    return false;
}

// "met with the leaders on Friday", "change the size by dragging": that is when and how it is done.
bool Grammar::belongsToVerb(const NounPhrase& phrase) const
{
    const EnglishWord& word = words[at];
    if (word.modifiesNoun)
        return false;
    static constexpr std::string_view circumstances[] = {
        "with the consent of", "without the consent of", "with the approval of", "without the approval of",
        "in accordance with",  "for the duration of",    "at the discretion of", "in the event of",
        "during the term of",  "at the request of",      "on behalf of",         "thanks to",
        "in connection with",  "throughout the term of", "pursuant to",          "subject to"};
    const auto hadVerb = [&](bool orBe) {
        return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                           [&](const EnglishWord& earlier) {
                               return earlier.tag == Tag::Verb || (orBe && earlier.tag == Tag::Be);
                           });
    };
    if (word.lemma == "for" && (isWord("each", 1) || isWord("every", 1)) && !is(Tag::Noun, 3))
        return true; // "a password for each account"
    for (std::size_t i = 1; i < 5 && word.lemma == "at" && peek(i) && !is(Tag::Preposition, i); ++i)
        if (isOneOf(words[at + i].lemma, {"expense", "cost", "risk"}))
            return hadVerb(true); // "repaired by others at the seller's expense"
    if (std::ranges::find(circumstances, word.lemma) != std::end(circumstances) &&
        nounParticle(phrase.head, word.lemma).empty())
        return hadVerb(true);
    for (std::size_t i = 1; i < 6 && word.lemma == "with" && peek(i);
         ++i) // "assign it with the prior consent of"
        if (isOneOf(words[at + i].lemma, {"consent", "approval", "permission", "notice"}))
            return hadVerb(false);
        else if (is(Tag::Preposition, i) || is(Tag::Punctuation, i))
            break;
    if (const EnglishWord* done = lastVerb();
        word.lemma == "with" && done && // "clean the inside of the case with a cloth"
        isOneOf(done->lemma, {"clean", "wipe",    "wash",  "fasten",  "secure", "tighten", "loosen",  "fill",
                              "dry",   "polish",  "rinse", "cut",     "remove", "fix",     "seal",    "cover",
                              "mark",  "stir",    "rub",   "scrub",   "mount",  "attach",  "lift",    "hold",
                              "press", "open",    "turn",  "protect", "wrap",   "tie",     "measure", "write",
                              "draw",  "support", "treat", "touch",   "push",   "pull"}))
        return true;
    const auto isTool = [](const EnglishWord& other) {
        return isOneOf(other.lemma, {"key", "button", "mouse", "dial", "knob", "remote", "slider", "finger"});
    };
    const auto next = words.begin() + static_cast<std::ptrdiff_t>(at);
    if (const EnglishWord* done = lastVerb(); // "choose a folder with enough free space"
        word.lemma == "with" && done && isOneOf(done->lemma, {"choose", "select", "buy", "need"}) &&
        !phrase.pronoun && std::none_of(next, std::min(next + 5, words.end()), isTool))
        return false;
    if (word.lemma == "with" && is(Tag::Pronoun, 1)) // "bring the documents with you"
        return true;
    if (word.lemma == "within" &&
        isOneOf(phrase.head, {"payment", "delivery", "response", "reply", "shipment"}) && is(Tag::Number, 1))
        return false; // "a discount for payment within ten days"
    if (const EnglishWord* awaited = lastVerb(); word.lemma == "on" && awaited &&
                                                 awaited->lemma.starts_with("look forward") &&
                                                 phrase.head == "meeting")
        return false;                         // "our meeting on Thursday"
    if (const EnglishWord* said = lastVerb(); // "adjust the guides to the width of the paper"
        word.lemma == "to" && said && isOneOf(said->lemma, {"report", "adjust"}))
        return true; // "report the damage to the driver"
    // "mix the hardener with resin"
    if (phrase.counted && isOneOf(word.lemma, {"in", "on", "at"})) // "pulls up to 900 kg on level ground"
        return hadVerb(false);
    const EnglishWord* verb = lastVerb();
    const bool isChange = verb && isAmong(Words::ChangingByAmount, verb->lemma);
    const std::size_t amount = isWord("a", 1) ? 2 : 1;
    if (isChange && word.lemma == "by" &&
        (is(Tag::Number, amount) ||
         (peek(amount) && isOneOf(words[at + amount].lemma, {"half", "third", "quarter", "fifth", "tenth"}))))
        return true; // "reduce our energy use by a quarter"
    if (isChange && word.lemma == "to" && peek(1) && isTime(words[at + 1].lemma))
        return true; // "extended the deadline for applications to October 31"
    const VerbFrame* frame = verb && word.lemma != "of" ? frameOf(verb->lemma, word.lemma) : nullptr;
    if (frame && !(frame->phrase == u"を" && frame->object.empty()) &&
        nounParticle(phrase.head, word.lemma).empty())
        return true;
    if (const EnglishWord* seen = lastVerb(); word.lemma == "from" && seen &&
                                              seen->form == EnglishForm::Base &&
                                              isOneOf(seen->lemma, {"note", "see", "check", "confirm"}))
        return false; // "Please note the new opening hours from May 1"
    const std::size_t day = is(Tag::Determiner, 1) ? 2 : 1;
    const std::size_t count = 1 + amountWords(1); // "after about six hours"
    const bool isCounted = is(Tag::Number, count) && peek(count + 1) && isTime(peek(count + 1)->lemma);
    if (isCounted && nounParticle(phrase.head, word.lemma).empty() &&
        isOneOf(word.lemma, {"within", "for", "after", "before", "in", "until", "during"}))
        return hadVerb(true);
    if (isOneOf(word.lemma, {"on", "in", "at", "from"}) && peek(day) && isTime(peek(day)->lemma) &&
        !is(Tag::Possessive, day + 1)) // "the error in last month's newsletter"
        return hadVerb(true);
    const bool isBareMeans = word.lemma == "by" && (is(Tag::Noun, 1) || is(Tag::Adjective, 1)) &&
                             !isAmong(Words::Party, words[at + 1].lemma);
    if (isBareMeans && !phrase.pronoun) // "extend the term by mutual agreement"
        return hadVerb(false);
    return isOneOf(word.lemma, {"by", "before", "after", "without", "when", "instead of", "upon"}) &&
           is(Tag::Ing, 1) && !phrase.pronoun && hadVerb(false);
}

const EnglishWord* Grammar::lastVerb() const
{
    for (std::size_t i = at; i-- > 0;)
        if (words[i].tag == Tag::Verb || words[i].tag == Tag::Ing)
            return &words[i];
    return nullptr;
}

// "the size of the file", "changes in temperature", "click the link on the page"
bool Grammar::takesPreposition(const NounPhrase& phrase) const
{
    const EnglishWord& word = words[at];
    const EnglishWord* verb = lastVerb();
    const bool isTaken = verb && std::any_of(verb + 1, &word, [&](const EnglishWord& earlier) {
                             return earlier.lemma == word.lemma; // "warns of a risk of injury"
                         });
    if (verb && !isTaken && !word.modifiesNoun && frameOf(verb->lemma, word.lemma) &&
        !frameOf(verb->lemma, word.lemma)->object.empty())
        return false; // "notify the buyer of defects"
    if (isOneOf(word.lemma, {"of", "such as", "including", "excluding", "other than", "beyond"}) ||
        word.modifiesNoun || !nounParticle(phrase.head, word.lemma).empty())
        return true;
    if (phrase.person && isOneOf(word.lemma, {"under", "over"}) && isWord("the", 1) && isWord("age", 2))
        return true;            // "children under the age of 13"
    std::size_t start = at - 1; // "to countries outside Europe"
    while (start > 0 && (words[start].tag == Tag::Noun || words[start].tag == Tag::Adjective ||
                         words[start].tag == Tag::Determiner))
        --start;
    const bool isHelped =
        verb && isOneOf(verb->lemma, {"support", "help", "employ", "hire", "invite", "attract"});
    if (word.lemma == "from" && phrase.person && !phrase.pronoun && isHelped)
        return true; // "supports artists from developing countries"
    if (word.lemma == "outside" && !phrase.pronoun && words[start].tag == Tag::Preposition)
        return true;
    if (word.lemma == "ended" && phrase.time) // "the six months ended September 30"
        return true;
    const bool isParty = phrase.person || isAmong(Words::Party, phrase.head);
    if (word.lemma == "with" && isParty && !phrase.pronoun && (is(Tag::Number, 1) || amountWords(1)))
        return true;                                               // "companies with more than 100 employees"
    if (word.lemma == "for" && is(Tag::Ing, 1) && !phrase.pronoun) // "a tool for cutting wood"
        return verb && verb->lemma != "use" && !isAmong(Words::HavingReasons, verb->lemma);
    if (word.lemma == "in" && is(Tag::Noun, 1) && isName(words[at + 1]) && isAmong(Words::Place, phrase.head))
        return true; // "the fair in Frankfurt"
    const std::string next = headBehind(1);
    if (word.lemma == "at" && isAmong(Words::Meeting, next) && verb && verb->lemma == "vote")
        return false; // "will vote on the merger at its meeting"
    if (isOneOf(next,
                {"order", "sequence", "direction", "way", "place", "condition", "temperature", "weather"}) ||
        (word.lemma == "in" && !counterOf(next).empty()))
        return false;       // "tighten the nuts in this order", "shows the weight in kilograms"
    const bool isFastened = // "loosen the screws on the back panel"
        word.lemma == "on" && is(Tag::Determiner, 1) && verb && !phrase.pronoun &&
        isOneOf(phrase.head.substr(phrase.head.rfind(' ') + 1),
                {"screw", "bolt", "nut",  "button", "clip",   "valve", "latch", "knob",
                 "lever", "tab",  "cap",  "key",    "switch", "label", "strap", "clamp",
                 "catch", "dial", "vent", "icon",   "lock",   "handle"}) &&
        isOneOf(verb->lemma,
                {"remove",    "loosen",  "tighten", "unscrew", "undo",  "press", "push",
                 "release",   "pull",    "open",    "close",   "turn",  "hold",  "check",
                 "use",       "locate",  "lift",    "tap",     "click", "slide", "press and hold",
                 "hold down", "take out"});
    if (isFastened)
        return true;
    const bool isOnSide =
        word.lemma == "on" && isWord("the", 1) && isOneOf(next, {"right", "left", "right side", "back"});
    if (isOnSide && !phrase.pronoun && verb && !isAmong(Words::BeingSomewhere, verb->lemma) &&
        verb->lemma != "turn")
        return true; // "the bar on the right"
    const bool isWhole = isOneOf(phrase.head, {"everything", "anything", "something", "nothing"});
    if (isWhole && isOneOf(word.lemma, {"in", "inside", "on"})) // "deletes everything inside it"
        return true;
    if (!isOneOf(word.lemma, {"in", "on", "at", "under", "next to", "near", "below", "above", "beside",
                              "behind", "inside", "outside"}) ||
        phrase.pronoun)
        return false;
    std::size_t written = is(Tag::Determiner, 1) ? 2 : 1;
    while (is(Tag::Adjective, written) || (is(Tag::Noun, written) && is(Tag::Noun, written + 1)))
        ++written;
    const bool isInDocument = // "the color in the catalog"
        verb && isOneOf(word.lemma, {"in", "on"}) && is(Tag::Noun, written) &&
        isAmong(Words::Document, words[at + written].lemma) &&
        !isOneOf(verb->lemma,
                 {"write",   "state", "specify", "mention", "describe", "mark",    "enter", "publish",
                  "include", "put",   "add",     "insert",  "place",    "set out", "list",  "find",
                  "sign",    "print", "correct", "change",  "use",      "click",   "type"});
    const bool isDemanded = verb && isOneOf(verb->lemma, {"require", "expect", "request", "demand", "offer"});
    const bool isOfEvent = word.lemma == "within" && is(Tag::Number, 1) &&
                           isOneOf(phrase.head, {"payment", "delivery", "response", "reply", "shipment"}) &&
                           (isDemanded || earlier(2).tag == Tag::Preposition);
    if (phrase.head == "those" && isOneOf(word.lemma, {"in", "on", "at", "from"}))
        return true; // "lower than those in our stores"
    const bool isAwaited = verb && verb->lemma.starts_with("look forward") && phrase.head == "meeting";
    const bool isNoted = verb && verb->lemma == "note" && word.lemma == "from";
    if (isInDocument || isOfEvent || isAwaited || isNoted)
        return true;
    const bool isFound =
        verb && verb->lemma == "find" &&
        (actor == "you" || verb->form == EnglishForm::Past); // "You will find it on the back"
    const bool isBeside =
        isOneOf(word.lemma, {"behind", "under", "below", "above", "next to", "near", "beside"}) && verb &&
        isOneOf(verb->lemma, {"clean", "wipe", "remove", "dust", "close", "open", "watch"});
    return (verb && !isFound && isAmong(Words::Pointing, verb->lemma)) || isBeside || isInPlace();
}

// The noun of the phrase that begins there.
std::string Grammar::headBehind(std::size_t ahead) const
{
    while (is(Tag::Determiner, ahead) || is(Tag::Adjective, ahead) || is(Tag::Number, ahead) ||
           (is(Tag::Noun, ahead) && is(Tag::Noun, ahead + 1)))
        ++ahead;
    return peek(ahead) ? words[at + ahead].lemma : std::string();
}

// "in the box at the bottom of the page", "with the button on the key": the second place says which thing.
bool Grammar::isInPlace() const
{
    if (earlier(1).tag != Tag::Noun || isAmong(Words::Event, earlier(1).lemma))
        return false;
    std::size_t i = at - 1;
    while (i > 0 && (words[i].tag == Tag::Noun || words[i].tag == Tag::Adjective ||
                     words[i].tag == Tag::Ing || words[i].tag == Tag::Number))
        --i;
    return i > 0 && words[i].tag == Tag::Determiner &&
           isOneOf(words[i - 1].lemma, {"with", "in", "into", "on", "to", "onto", "under", "near", "from"}) &&
           is(Tag::Determiner, 1);
}

// A phrase that belongs to the noun before it.
Pieces Grammar::nounModifier(const NounPhrase& phrase)
{
    const EnglishWord& word = words[at];
    const bool namesAge = isWord("the", 1) && isWord("age", 2) && isWord("of", 3) && is(Tag::Number, 4);
    if (phrase.person && namesAge &&
        isOneOf(word.lemma, {"under", "over"})) { // "persons under the age of 16"
        at += 5;
        return plainNumber(earlier(1)).add(word.lemma == "under" ? u"歳未満の" : u"歳以上の", word.number);
    }
    if (phrase.person && isOneOf(word.lemma, {"under", "over"}) && is(Tag::Number, 1) && !is(Tag::Noun, 2)) {
        at += 2; // "children under eight"
        return plainNumber(earlier(1)).add(word.lemma == "under" ? u"歳未満の" : u"歳以上の", word.number);
    }
    const std::u16string_view particle = nounParticle(phrase.head, word.lemma);
    const std::string outer = std::exchange(headAround, phrase.head);
    const bool isPlace = word.lemma == "at" && !isAmong(Words::Meeting, phrase.head) &&
                         !isAmong(Words::Event, phrase.head) && !phrase.person;
    Pieces modifier = prepositionPhrase(OfNoun);
    headAround = outer;
    if (isPlace && !modifier.empty() && modifier.list.back().text == u"での")
        modifier.list.back().text = Text(u"の");
    if (phrase.person && !modifier.empty() && modifier.list.back().text == u"のある")
        modifier.list.back().text = Text(u"を持つ"); // "the man with a telescope"
    if (!particle.empty() && !hasWording(word.lemma, OfNoun, style) && !modifier.empty() &&
        modifier.list.back().word == word.number) {
        const bool isIts = modifier.list.front().text == u"その" && modifier.list.size() == 2 &&
                           particle.starts_with(u'の'); // "the reasons for it"
        const bool isAction = particle == u"の" && modifier.list.back().text == u"ための";
        modifier.list.back().text = isAction ? Text() : Text(particle.substr(isIts ? 1 : 0)); // 提出する期限
    }
    return modifier;
}

// "a way to save", "something to drink", "failure to follow the rules"
bool Grammar::addPurpose(NounPhrase& phrase)
{
    const bool isThisOne = at > 1 && isOneOf(earlier(2).lemma, {"this", "these"}); // "Use this option to …"
    if (!is(Tag::To) || !is(Tag::Verb, 1) || isThisOne)
        return false;
    const bool isSomething = isOneOf(phrase.head, {"something", "anything"}),
               fails = phrase.head == "failure";
    if (!isSomething && !fails && !isAmong(Words::WithPurpose, phrase.head))
        return false;
    ++at;
    Clause action = clause(false);
    if (fails) { // 規則に従わないこと
        action.negative = !action.negative;
        phrase.pieces = finish(action, Ending::Nominal);
    } else if (isSomething) { // 何か飲むもの
        phrase.pieces.add(finish(action, Ending::Attributive)).add(u"もの");
        phrase.pronoun = false;
    } else {
        putBefore(phrase, finish(action, Ending::Attributive));
    }
    return true;
}

// "our manager, Mr. Ono, will …"
bool Grammar::addName(NounPhrase& phrase)
{
    const bool isCapital =
        is(Tag::Noun, 1) && words[at + 1].surface.front() >= u'A' && words[at + 1].surface.front() <= u'Z';
    if (!isWord(",") || !is(Tag::Noun, 1) ||
        !(isName(words[at + 1]) || (isCapital && words[at + 1].choices.empty())) || phrase.pronoun ||
        phrase.empty())
        return false;
    std::size_t last = 1; // "our agent, David Lin, will …"
    while (is(Tag::Noun, last + 1))
        ++last;
    const bool isEnd = !peek(last + 1) || isWord(".", last + 1) || // "our new manager, Mr. Tanaka."
                       (isWord(",", last + 1) && is(Tag::Relative, last + 2));
    if (!isEnd && !(isWord(",", last + 1) && endsAsSubject(last + 2)))
        return false;
    phrase.pieces.add(u"の", words[at].number);
    ++at;
    phrase.pieces.add(simpleNoun().pieces);
    phrase.person = true;
    at += isEnd ? 0 : 1;
    return true;
}

// "store it where children cannot reach it": the place belongs to the verb.
bool Grammar::placesWhere() const
{
    for (std::size_t i = at; i-- > 0 && words[i].tag != Tag::Punctuation;)
        if (words[i].tag == Tag::Verb)
            return isOneOf(words[i].lemma, {"store", "keep", "put", "place", "install", "leave", "hang"}) &&
                   !isOneOf(earlier(1).lemma, {"place", "room", "area", "position", "location", "hole",
                                               "spot", "corner", "point"});
    return false;
}

// "anyone" with more about them: 人
static void namePeople(NounPhrase& phrase)
{
    if (!phrase.pieces.empty())
        phrase.pieces.list.back().text = phrase.head.starts_with("every") ? u"すべての人" : u"人";
    phrase.pronoun = false;
    phrase.person = true;
}

bool Grammar::addRelativeClause(NounPhrase& phrase)
{
    if (saysMoreAboutVerb(phrase))
        return false;
    if (addContent(phrase) || addOwnersClause(phrase))
        return true;
    if (is(Tag::Preposition) && is(Tag::Relative, 1)) // "the house in which he lives"
        ++at;
    if (is(Tag::Relative) && (!phrase.pronoun || isAmong(Words::Anybody, phrase.head))) {
        Pieces clause = relativeClause();
        if (isOneOf(phrase.head, {"anyone", "anybody", "everyone", "everybody", "those", "someone"}))
            namePeople(phrase); // "anyone who …"
        putBefore(phrase, std::move(clause));
        return true;
    }
    if (isWord("you") && is(Tag::Modal, 1) &&
        (is(Tag::Have, 2) || isWord("give", 2) || isWord("provide", 2))) {
        const std::size_t next = isWord("us", 3) || isWord("me", 3) ? 4 : 3;
        const bool isNothingNew = !peek(next) || is(Tag::Punctuation, next) || is(Tag::Modal, next);
        at += isNothingNew ? next : 0; // "any questions you may have" are just the questions
        if (isNothingNew)
            return true;
    }
    if (beginsContactClause(phrase)) {
        hasGap = !phrase.time;
        const std::string outer = actor;
        Clause details = clause();
        leaveActorOut(details, outer);
        putBefore(phrase, finish(details, Ending::Attributive));
        return true;
    }
    // ", which is why …" speaks of all that was said.
    if (!is(Tag::Punctuation) || !isWord(",") || !is(Tag::Relative, 1) || isWord("that", 1) ||
        isWord("mean", 2) || isWord("why", 3) ||
        (is(Tag::Be, 2) && is(Tag::Adjective, 3) && (!peek(4) || isWord(".", 4))))
        return false;
    ++at;
    putBefore(phrase, relativeClause());
    // "The bridge, which is old, is …": the remark ends before the verb.
    if (is(Tag::Punctuation) && isWord(",") &&
        (is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1)))
        ++at;
    return true;
}

// "It has come to our attention that …", "tell Ms. Abe that I am late", "said on Monday that"
bool Grammar::saysMoreAboutVerb(const NounPhrase& phrase) const
{
    if (isWord("where") && placesWhere())
        return true;
    if (!isWord("that") || !(is(Tag::Relative) || is(Tag::Subordinator)))
        return false;
    const EnglishWord* verb = lastVerb();
    const bool isTold = verb && phrase.person && isAmong(Words::Telling, verb->lemma) && beginsNoun(1);
    return isTold || phrase.time || (subjectIsIt && !isAmong(Words::Content, phrase.head));
}

// "the conclusion that it works": という
bool Grammar::addContent(NounPhrase& phrase)
{
    if (!isWord("that") || !(is(Tag::Relative) || is(Tag::Subordinator)) ||
        !isAmong(Words::Content, phrase.head) || !beginsNoun(1) || !endsAsSubject(1))
        return false;
    const int that = words[at++].number;
    if (endsWithGap()) {
        --at;
        return false;
    }
    putBefore(phrase, finish(clause(), Ending::Plain).add(u"という", that));
    return true;
}

// "the company whose products we use"
bool Grammar::addOwnersClause(NounPhrase& phrase)
{
    if (!is(Tag::Determiner) || !isWord("whose") || phrase.empty() || !is(Tag::Noun, 1))
        return false;
    ++at;
    NounPhrase owned = simpleNoun();
    Clause owning;
    if (beginsNoun()) {
        owning = clause();
        owning.object = std::move(owned.pieces);
    } else {
        readVerb(owning);
        owning.subject = std::move(owned);
    }
    owning.imperative = owning.question = false;
    putBefore(phrase, finish(owning, Ending::Attributive));
    return true;
}

// "files larger than 25 MB", "the documents necessary for the visit"
bool Grammar::addQuality(NounPhrase& phrase)
{
    if (isWord("worth") && (is(Tag::Number, 1) || amountWords(1)) && !phrase.pronoun && !phrase.empty()) {
        const int worth = words[at++].number; // "gifts worth more than $50"
        Pieces value = simpleNoun().pieces;
        putBefore(phrase, value.add(value.text().ends_with(u'超') ? u"の価値の" : u"相当の", worth));
        return true;
    }
    if (peek() && words[at].surface == u"concerned" && !phrase.pronoun && !phrase.empty()) {
        putBefore(phrase, {u"当該の", words[at++].number}); // "the store concerned"
        return true;
    }
    const bool isAnybody = isOneOf(phrase.head, {"anyone", "anybody", "everyone", "those"});
    if ((isWord("interested") || isWord("eligible")) && likingAt() && !phrase.empty() &&
        (!phrase.pronoun || isAnybody) && earlier(1).tag != Tag::Be) { // "Anyone interested in the course"
        if (phrase.pronoun)
            namePeople(phrase);
        Clause state;
        readLiking(state);
        putBefore(phrase, finish(state, Ending::Attributive));
        return true;
    }
    const auto isVerb = [](const EnglishWord& word) {
        return word.tag == Tag::Be || word.tag == Tag::Verb || word.tag == Tag::Participle ||
               word.tag == Tag::Ing;
    };
    const auto before = std::find_if(
        std::make_reverse_iterator(words.begin() + static_cast<std::ptrdiff_t>(at)), words.rend(), isVerb);
    if (!is(Tag::Preposition, 1) && before != words.rend() && before->tag == Tag::Be)
        return false; // "is this seat free?"
    const EnglishWord* verb = lastVerb();
    if (!is(Tag::Adjective) || phrase.pronoun || isModifier(0) ||
        (verb && isOneOf(verb->lemma, {"keep", "leave", "make"})) ||
        !(isWord("than", 1) || ((is(Tag::Preposition, 1) || !peek(1) || is(Tag::Punctuation, 1)) &&
                                isAmong(Words::BehindNoun, words[at].lemma))))
        return false;
    const EnglishWord& word = words[at++];
    Clause quality;
    quality.predicate = stateOf(word);
    quality.verbWord = word.number;
    if (is(Tag::Preposition)) // "the department responsible"
        readAdverbial(quality, nullptr);
    putBefore(phrase, finish(quality, Ending::Attributive));
    return true;
}

// Whether the clause has a verb before this word.
bool Grammar::hasActionBefore() const
{
    for (std::size_t i = at;
         i-- > 0 && words[i].tag != Tag::Punctuation && words[i].tag != Tag::Subordinator;)
        if (words[i].tag == Tag::Verb ||
            (words[i].tag == Tag::Participle && i > 0 && words[i - 1].tag == Tag::Be))
            return true;
    return false;
}

// "the file saved yesterday", "people waiting for the bus"
bool Grammar::addParticiple(NounPhrase& phrase)
{
    // "detergents containing chlorine": no row of modifiers goes on behind the noun.
    const bool isAction = is(Tag::Ing) && at > 0 && earlier(1).tag == Tag::Noun && is(Tag::Noun, 1);
    const bool isEnd = !peek(1) || is(Tag::Punctuation, 1) || is(Tag::Preposition, 1) || is(Tag::Adverb, 1) ||
                       is(Tag::Subordinator, 1);
    if (const EnglishWord* kept = lastVerb();
        kept && isOneOf(kept->lemma, {"keep", "leave"}) && is(Tag::Ing) && isEnd)
        return false; // "leave the engine running"
    if (is(Tag::Participle) && isEnd &&
        isOneOf(words[at].lemma, {"switch on", "switch off", "turn on", "turn off"}))
        return false; // "with the heating switched on"
    if (const EnglishWord* kept = lastVerb();
        kept && isOneOf(kept->lemma, {"keep", "leave"}) && is(Tag::Participle) &&
        (!peek(1) || is(Tag::Punctuation, 1) || is(Tag::Subordinator, 1) || is(Tag::Preposition, 1)))
        return false; // "keep the lid closed"
    if (is(Tag::Ing) && isOneOf(phrase.head, {"trouble", "difficulty", "difficulties"}))
        return false; // "have trouble finding it"
    const std::size_t denied = is(Tag::Adverb, 1) ? 2 : 1;
    if (is(Tag::Not) && is(Tag::Participle, denied) && !phrase.pronoun && !phrase.empty()) {
        ++at; // "rights not expressly granted": 明示的に許諾されていない権利
        Clause missing;
        if (is(Tag::Adverb))
            missing.adverbials.push_back(readAdverb(missing));
        const EnglishWord& done = words[at++];
        missing.verbWord = done.number;
        readRest(missing, &done, true);
        missing.predicate = verbOf(done, true).passive().progressive();
        missing.negative = true;
        putBefore(phrase, finish(missing, Ending::Attributive));
        return true;
    }
    const bool isAnybody = phrase.pronoun &&
                           isOneOf(phrase.head, {"anyone", "anybody", "everyone", "those"}) &&
                           (is(Tag::Ing) || is(Tag::Participle)) && !isModifier(0);
    if (isAnybody) // "anyone wishing to use it"
        namePeople(phrase);
    if ((!is(Tag::Participle) && !is(Tag::Ing)) || phrase.pronoun || (isModifier(0) && !isAction))
        return false;
    if (phrase.time && is(Tag::Ing) && isOneOf(words[at].lemma, {"start", "begin"}))
        return false; // "until 5 p.m. starting next week"
    if (isWord("use") && is(Tag::Ing) && !phrase.person && hasActionBefore())
        return false; // "clean the filter using a soft brush"
    if (isWord("cause") && is(Tag::Participle) && isWord("by", 1) && beginsNoun(2)) {
        const int cause = words[at].number; // "damage caused by water"
        at += 2;
        putBefore(phrase, nounPhrase(true).pieces.add(u"による", cause));
        return true;
    }
    const EnglishWord& word = words[at++];
    const bool passive = word.tag == Tag::Participle;
    Clause details;
    details.verbWord = word.number;
    readRest(details, &word, passive);
    const Predicate verb = verbOf(word, passive || !details.object.empty());
    if (!details.predicate) // "weighing 10 kilograms" has said it
        details.predicate = passive ? verb.passive() : verb;
    details.past = passive;
    putBefore(phrase, finish(details, Ending::Attributive));
    return true;
}

// A remark in parentheses stays behind its noun.
void Grammar::addRemark(NounPhrase& phrase)
{
    phrase.pieces.add(u"(", words[at++].number);
    if (isWord("see") && beginsNoun(1)) { // "(see Fig. 3)"
        const int see = words[at++].number;
        phrase.pieces.add(nounPhrase(true).pieces).add(u"を参照", see);
    }
    for (; peek() && !isWord(")"); ++at)
        phrase.pieces.add(plainWord(words[at]));
    if (peek())
        phrase.pieces.add(u")", words[at++].number);
}

// Whether a verb follows the noun phrase that begins here, which makes it the subject of a clause of its own.
bool Grammar::endsAsSubject(std::size_t from) const
{
    for (std::size_t i = from; const EnglishWord* word = peek(i); ++i)
        switch (word->tag) {
        case Tag::To: // "a hammer to assemble it"
            i += is(Tag::Verb, i + 1) || is(Tag::Be, i + 1) ? 1 : 0;
            break;
        case Tag::Verb:
        case Tag::Be:
        case Tag::Modal:
        case Tag::Have:
        case Tag::Do:
            return true;
        case Tag::Punctuation:
        case Tag::Subordinator:
        case Tag::Relative:
        case Tag::Coordinator:
            return false;
        default:
            break;
        }
    return false;
}

// At the start of a clause "A and B are" is one subject; later, "A, and B is" is a new clause. The verbs of
// relative clauses do not count: "parts that show rust or cracks are …".
bool Grammar::isInSubject() const
{
    int verbs = 0;
    bool inGroup = false;
    std::size_t begin = at; // "Stop if the cord or the plug is wet": the condition has its own subject
    while (begin > stateBegins && words[begin - 1].tag != Tag::Subordinator)
        --begin;
    for (std::size_t i = begin; i < at; ++i) {
        const Tag tag = words[i].tag;
        const bool isVerb = tag == Tag::Verb || tag == Tag::Be || tag == Tag::Modal || tag == Tag::Have;
        verbs += isVerb && !inGroup ? 1 : 0;
        verbs -= tag == Tag::Relative ? 1 : 0;
        inGroup = isVerb || (inGroup && (tag == Tag::Adverb || tag == Tag::Not || tag == Tag::To));
    }
    return verbs <= 0;
}

// ", B" or "and B" after the phrase; false when none follows.
bool Grammar::addList(NounPhrase& phrase, bool takesPrepositions, bool eachHasOwn)
{
    if (phrase.empty())
        return false;
    if (isWord("but") && is(Tag::Not, 1) && beginsNoun(2)) { // "packaging but not insurance"
        const int number = words[at + 1].number;
        at += 2;
        phrase.pieces = simpleNoun().pieces.add(u"ではなく", number).add(phrase.pieces);
        return true;
    }
    const auto isPartOfNoun = [](const EnglishWord& word) {
        return word.tag == Tag::Determiner || word.tag == Tag::Adjective || word.tag == Tag::Noun;
    };
    std::size_t other = 1, before = at;
    while (peek(other) && isPartOfNoun(words[at + other]))
        ++other;
    while (before > 0 && isPartOfNoun(words[before - 1]))
        --before;
    // "the size of the loaf and the color of the crust": each has its own
    const bool isPair = isWord("and") && is(Tag::Determiner, 1) && other > 2 && isWord("of", other) &&
                        before > 1 && words[before - 1].lemma == "of" && words[before - 2].tag == Tag::Noun;
    if (isPair && phrase.pieces.list.back().word == words[at - 1].number)
        return false; // The thing before "of" goes on.
    const auto add = [&](std::size_t skip, Text joint, int word) {
        at += skip;
        phrase.pieces.add(std::move(joint), word);
        NounPhrase next = simpleNoun();
        if (isWord("of") && (next.counted || isPair)) // "a car and 25 days of vacation"
            addOfPhrase(next);
        addPurpose(next); // "skills and a willingness to travel"
        const bool isOnlyOfNext = is(Tag::Preposition) && !nounParticle(next.head, words[at].lemma).empty() &&
                                  nounParticle(phrase.head, words[at].lemma).empty();
        if (eachHasOwn || isOnlyOfNext) // "the weak yen and growing demand for cars"
            addModifiers(next, takesPrepositions);
        phrase.pieces.add(next.pieces);
    };
    const EnglishWord* done = lastVerb();
    const bool goesOn =
        done && done->tag == Tag::Ing && is(Tag::Ing, 1); // "preparing reports and training staff"
    if (is(Tag::Coordinator) && (leavesVerbOut() || goesOn))
        return false;
    if (is(Tag::Coordinator) && !isWord("but") && beginsNoun(1)) {
        if (endsAsSubject(1) && !isInSubject())
            return false;
        const EnglishWord& joint = words[at];
        add(1, conjunction(joint.lemma, BetweenNouns, style), joint.number);
        return true;
    }
    if (!is(Tag::Punctuation) || !isWord(","))
        return false;
    if (is(Tag::Coordinator, 1) && beginsNoun(2) && !(endsAsSubject(2) && !isInSubject()) &&
        phrase.pieces.text().find(u'、') != Text::npos) {
        const EnglishWord& joint = words[at + 1];
        add(2, conjunction(joint.lemma, BetweenNouns, style), joint.number);
        return true;
    }
    // "A, B, and C": a comma joins nouns only when an "and" ends the row.
    for (std::size_t i = 1; beginsNoun(1) && peek(i); ++i) {
        const Tag tag = words[at + i].tag;
        if (tag == Tag::Coordinator && beginsNoun(i + 1)) {
            if (endsAsSubject(i + 1) && !isInSubject())
                return false;
            add(1, u"、", words[at].number);
            return true;
        }
        const bool inRow =
            tag == Tag::Noun || tag == Tag::Determiner || tag == Tag::Adjective || tag == Tag::Number ||
            tag == Tag::Fixed || tag == Tag::Pronoun || isWord("of", i) || isWord(",", i) ||
            (tag == Tag::Verb && is(Tag::Pronoun, i - 1) && is(Tag::Noun, i - 2)); // "the type you use"
        if (!inRow)
            return false;
    }
    return false;
}

// "that you saved", "who knows the market and who can sell it"
Pieces Grammar::relativeClause()
{
    Pieces pieces;
    while (true) {
        const bool isPlace = words[at].lemma == "where" || (at > 0 && earlier(1).tag == Tag::Preposition);
        ++at; // "the direction in which you walk"
        const bool hasSubject = beginsNoun() && !is(Tag::Verb);
        hasGap = hasSubject && !isPlace;
        const std::string outer = actor;
        Clause details = clause(hasSubject);
        leaveActorOut(details, outer);
        if (!is(Tag::Coordinator) || !is(Tag::Relative, 1))
            return pieces.add(finish(details, Ending::Attributive));
        const EnglishWord& joint = words[at++];
        pieces.add(linked(details, joint));
    }
}

} // namespace translation::ej
