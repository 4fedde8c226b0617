#include "outside/translation_server/je_grammar.h"

#include "outside/translation_server/je_numbers.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>
#include <utility>

namespace translation::je {

namespace {

const std::unordered_map<std::string, const char*> determiners = {
    {"この", "this"},   {"その", "that"},   {"あの", "that"},         {"どの", "which"},
    {"こんな", "such"}, {"そんな", "such"}, {"ある", "a certain"},    {"同じ", "the same"},
    {"何か", "any"},    {"your", "your"},   {"いずれかの", "either"}, {"いわゆる", "so-called"},
    {"本", "this"},     {"約", "about"},    {"あらゆる", "every"},    {"各", "each"}};

const std::unordered_map<std::string, const char*> pronouns = {
    {"私", "I"},        {"わたし", "I"},     {"僕", "I"},      {"あなた", "you"}, {"彼", "he"},
    {"彼女", "she"},    {"それ", "it"},      {"これ", "this"}, {"あれ", "that"},  {"私たち", "we"},
    {"我々", "we"},     {"私達", "we"},      {"彼ら", "they"}, {"誰", "who"},     {"何", "what"},
    {"どこ", "where"},  {"いつ", "when"},    {"ここ", "here"}, {"そこ", "there"}, {"なぜ", "why"},
    {"それら", "they"}, {"これら", "these"}, {"当社", "we"},   {"弊社", "we"}};

// The forms of a pronoun: as an object, and before a noun.
const std::unordered_map<std::string, std::pair<const char*, const char*>> pronounForms = {
    {"I", {"me", "my"}},      {"he", {"him", "his"}},      {"she", {"her", "her"}},
    {"we", {"us", "our"}},    {"they", {"them", "their"}}, {"it", {"it", "its"}},
    {"you", {"you", "your"}}, {"who", {"whom", "whose"}}};

// What a noun without a meaning of its own makes of the clause before it.
struct FormalNoun
{
    const char* english;
    bool gerund; // "before saving", when nobody is named
};
const std::unordered_map<std::string, FormalNoun> formalNouns = {
    {"とき", {"when", true}},        {"時", {"when", true}},       {"場合", {"if", false}},
    {"前", {"before", true}},        {"後", {"after", true}},      {"あと", {"after", true}},
    {"間", {"while", true}},         {"ため", {"because", false}}, {"際", {"when", true}},
    {"限り", {"as long as", false}}, {"たび", {"whenever", true}}, {"うち", {"while", true}},
    {"まま", {"with", false}},       {"よう", {"so that", false}}};

const std::unordered_map<std::string, const char*> joints = {
    {"て", "and"},        {"で", "and"},       {"し", "and"},         {"が", "but"},
    {"けど", "but"},      {"けれど", "but"},   {"けれども", "but"},   {"ば", "if"},
    {"たら", "when"},     {"と", "when"},      {"ので", "because"},   {"から", "because"},
    {"のに", "although"}, {"ても", "even if"}, {"ながら", "while"},   {"つつ", "while"},
    {"たり", "or"},       {"てから", "after"}, {"次第", "as soon as"}};

// 本 is counted, 年 tells a time.
bool countsThings(std::string_view unit)
{
    return isOneOf(unit, {"人", "名", "つ", "個", "本", "枚", "台", "冊", "匹", "件", "頭", "羽", "通", "軒",
                          "点", "部", "着", "足"});
}

// 来月, but not 先月
bool isFuture(std::string_view time)
{
    return time.starts_with("来") ||
           isOneOf(time, {"明日", "明後日", "今度", "今夜", "後日", "後ほど", "のちほど", "まもなく"});
}

English comparative(English adjective)
{
    constexpr std::size_t LongestWithEnding = 6; // "better", but "more important"
    if (adjective.empty())
        return adjective;
    Text& word = adjective.pieces.list.back().text;
    if (word.size() > LongestWithEnding)
        return English(u"more").say(adjective);
    word =
        platform::fromUtf8(inflect(platform::toUtf8(word), WordClass::Adjective, EnglishForm::Comparative));
    return adjective;
}

// "automatically" from "automatic"
English adverbOf(English adjective)
{
    if (adjective.empty())
        return adjective;
    Text& word = adjective.pieces.list.back().text;
    if (word.find(u' ') != Text::npos || word.ends_with(u"ly"))
        return adjective;
    if (word.ends_with(u"ic"))
        word += u"al";
    if (word.ends_with(u"le"))
        word.pop_back();
    else if (word.ends_with(u'y'))
        word.back() = u'i';
    word +=
        adjective.pieces.list.back().text.ends_with(u'l') && word.size() > 2 && word[word.size() - 2] != u'a'
            ? u"y"
            : u"ly";
    return adjective;
}

// 緑色: the English word is an adjective too.
bool isQuality(const JapaneseWord& word)
{
    return std::ranges::any_of(word.choices, [&](const Choice& choice) {
        return choice.entry.wordClass == WordClass::Adjective &&
               choice.entry.translation == word.choices.front().entry.translation;
    });
}

// 第2章 is "Chapter 2"; nothing for what is counted, as in 第3世代.
std::u16string_view numberedPart(std::string_view unit)
{
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"条", u"Article"}, {"章", u"Chapter"}, {"節", u"Section"}, {"項", u"Paragraph"},
        {"号", u"Item"},    {"部", u"Part"},    {"巻", u"Volume"}};
    const auto part = std::ranges::find(parts, unit, [](const auto& row) { return row.first; });
    return part == std::end(parts) ? std::u16string_view() : part->second;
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

Text ordinal(Text digits)
{
    const bool isTeen = digits.size() > 1 && digits[digits.size() - 2] == u'1';
    const char16_t last = digits.empty() || isTeen ? u'0' : digits.back();
    return digits + (last == u'1' ? u"st" : last == u'2' ? u"nd" : last == u'3' ? u"rd" : u"th");
}

bool standsBeforeClause(std::string_view joint)
{
    return !isOneOf(joint, {"and", "but", "or"});
}

} // namespace

bool Grammar::beginsNoun(std::size_t ahead) const
{
    const JapaneseWord* word = peek(ahead);
    if (!word)
        return false;
    const Part part = word->part;
    if (part == Part::Symbol)
        return isOneOf(word->base, {"「", "［", "『", "[", "“"}) && beginsNoun(ahead + 1);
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
        return "において"; // a place or a frame, not a tool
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
    if (isOneOf(word.base, {"午前", "午後"}) && isNumberOf(1, "時")) {
        noun.core.say(westernNumber(peek(1)->surface), peek(1)->number)
            .say(word.base == "午後" ? u"p.m." : u"a.m.", word.number);
        noun.head = peek(2);
        at += 3;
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
    if (part.empty()) {
        noun.core.say(ordinal(digits), number.number);
        noun.head = &number;
        return true;
    }
    noun.head = &words[at++];
    noun.core.say(Text(part), noun.head->number).say(digits, number.number);
    noun.bare = true;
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
    if (remark.size() > 2 && remark.front().base == "以下" &&
        isOneOf(remark.back().base, {"いう", "言う", "呼ぶ", "称する", "略す"})) {
        inside.say(u"hereinafter", remark.front().number).say(u"called", remark.back().number);
        remark.erase(remark.begin());
        remark.pop_back();
        if (remark.back().part == Part::Particle)
            remark.pop_back();
    }
    if (remark.size() > 1 && remark.back().base == "参照") { // 図2を参照
        inside.say(u"see", remark.back().number);
        remark.pop_back();
        if (remark.back().part == Part::Particle)
            remark.pop_back();
    }
    if (const Text day = noun.time && remark.size() == 1 ? weekday(remark.front().base) : Text();
        !day.empty()) {
        inside.say(day, remark.front().number);
    } else {
        English rest;
        rest.pieces = Grammar(remark, kind, style).sentence();
        inside.say(rest);
    }
    noun.core.say(u"(", words[at].number).say(inside).say(u")", last->number);
    at = static_cast<std::size_t>(last - words.begin()) + 1;
    return true;
}

// "猫を二匹飼う" is "keep 2 cats": the number belongs to the noun before it.
bool Grammar::countBefore(const Nominal& number, const Text& digits)
{
    const bool isAlone = peek() && peek()->part != Part::Particle && !beginsNoun(0);
    if (!isAlone || arguments.empty() || !countsThings(number.head->base) || number.head->predicate)
        return false;
    Nominal& counted = arguments.back();
    if (!isOneOf(counted.particle, {"が", "を", "は", "も"}) || counted.time || counted.core.empty() ||
        counted.head->pronoun)
        return false;
    counted.before = English(digits, number.head->number).say(counted.before);
    counted.determined = true;
    if (digits != u"1") {
        Text& last = counted.core.pieces.list.back().text;
        last = platform::fromUtf8(inflect(platform::toUtf8(last), WordClass::Noun, EnglishForm::S));
        counted.plural = true;
    }
    return true;
}

// The next noun phrase and this one become one.
void Grammar::joinNext(const Nominal& first, Text joint, int word)
{
    const English before = whole(first);
    const std::size_t count = arguments.size();
    readNominal();
    if (arguments.size() <= count) { // it belongs to a noun that follows
        modifier = English(before).say(std::move(joint), word).say(modifier);
        return;
    }
    Nominal& both = arguments.back();
    both.core = English(before).say(std::move(joint), word).say(whole(both));
    both.before = both.behind = {};
    both.bare = both.plural = true;
}

void Grammar::readNominal()
{
    Nominal noun;
    noun.before = std::exchange(modifier, {});
    noun.behind = std::exchange(details, {});
    noun.determined = std::exchange(determinedNext, false);
    noun.asks = std::exchange(asksNext, false);
    bool isDuring = false, isRepeated = false; // "every 6 months" and "within 30 days" have no preposition
    while (const JapaneseWord* word = peek()) {
        if (word->part == Part::Symbol &&
            isOneOf(word->base, {"「", "」", "［", "］", "『", "』", "[", "]", "“", "”", "・"})) {
            ++at;
            continue;
        }
        if (readTime(noun)) {
            if (peek())
                (void)readRemark(noun); // 10月5日（月）
            break;
        }
        if (readOrdinal(noun) || readRemark(noun))
            continue;
        if (noun.head && word->base == "以外" && isParticle("の", 1) && beginsNoun(2)) { // 水以外の液体
            details = English(u"other than", word->number).say(whole(noun));
            at += 2;
            return;
        }
        if (word->part == Part::Number) {
            const JapaneseWord* unit = peek(1);
            const Text digits = numberText(westernNumber(word->surface), style);
            ++at;
            if (unit && isOneOf(unit->base, {"人", "つ", "個", "本", "枚", "台", "冊", "匹", "件"}) &&
                isParticle("の", 1) && beginsNoun(2)) { // "3人の学生" is "3 students"
                modifier = noun.before.say(digits, word->number);
                determinedNext = true;
                pluralNext = digits != u"1";
                at += 2;
                return;
            }
            if (unit && unit->counter) { // 3人, 2020年
                ++at;
                noun.head = unit;
                const bool year = unit->base == "年" && word->surface.size() == 4;
                noun.core.say(digits, word->number);
                if (peek() && peek()->base == "半" && unit->base != "時") // 2時間半
                    noun.core.say(u"and a half", words[at++].number);
                if (Text name = unitName(unit->base, digits == u"1"); !name.empty() && !year)
                    noun.core.say(std::move(name), unit->number);
                noun.plural = true;
                noun.time = isOneOf(unit->base, {"年", "月", "日", "時", "分"});
                static const std::unordered_map<std::string, const char*> limits = {
                    {"以上", "or more"}, {"以下", "or less"}, {"未満", "or less"}, {"前", "ago"}};
                if (peek() && peek()->base == "以内") { // 30日以内に
                    noun.core = English(u"within", words[at++].number).say(noun.core);
                    isRepeated = true;
                    break;
                }
                const auto limit = peek() && !year ? limits.find(peek()->base) : limits.end();
                isRepeated = limit != limits.end() && limit->first == "前"; // "10 years ago"
                if (limit != limits.end())
                    noun.core.say(platform::fromUtf8(limit->second), words[at++].number);
                if (peek() && peek()->base == "ごと") { // 6か月ごとに
                    noun.core = English(u"every", words[at++].number).say(noun.core);
                    isRepeated = true;
                    break;
                }
                if (peek() && peek()->base == "連続" && isParticle("で", 1)) { // 3日連続で
                    noun.core = English(u"for").say(noun.core).say(u"in a row", peek()->number);
                    at += 2;
                    noun.particle.clear();
                    arguments.push_back(std::move(noun));
                    return;
                }
                if (unit->predicate && &words[at - 1] == unit) { // 保証期間は1年間です
                    --at;
                    arguments.push_back(std::move(noun));
                    readPredicate();
                    return;
                }
                if (isParticle("の") && beginsNoun(1))
                    break;
                if (limit == limits.end() && countBefore(noun, digits))
                    return;
                if (peek() && peek()->part == Part::Noun)
                    continue;
                break;
            }
            noun.core.say(digits, word->number);
            noun.head = word;
            noun.bare = true;
            continue;
        }
        if (word->part != Part::Noun && word->part != Part::Fixed)
            break;
        ++at;
        noun.head = word;
        noun.time = noun.time || word->time;
        noun.yours = noun.yours || (word->yours && noun.core.empty());
        if (word->asks) {
            noun.asks = noun.bare = true;
            noun.plural = word->base.starts_with("何") && lemmaOf(*word).starts_with("how many");
        }
        const auto known = pronouns.find(word->base);
        const bool user = !word->choices.empty() && word->choices.front().dictionary != 1;
        if (known != pronouns.end() && !user && !word->asks && noun.core.empty()) {
            noun.core.say(platform::fromUtf8(known->second), word->number);
            noun.bare = true;
        } else if (word->suffix && isOneOf(word->base, {"たち", "達", "ら"})) {
            noun.plural = true;
        } else if (word->suffix && word->base == "中" && !noun.core.empty()) { // 運転中
            isDuring = true;
            noun.time = false;
        } else if (word->suffix && isOneOf(word->base, {"さん", "様", "氏", "くん", "君"})) {
            noun.core = English(u"Mr.", word->number).say(noun.core);
            noun.bare = true;
        } else {
            noun.core.say(textOf(*word));
        }
        if (word->time && noun.before.empty() && peek() && !peek()->suffix &&
            (peek()->part == Part::Noun || peek()->part == Part::Number)) {
            noun.bare = true; // "昨日 友達と"
            arguments.push_back(std::move(noun));
            return;
        }
        noun.adjective =
            !word->choices.empty() && (word->choices.front().entry.wordClass == WordClass::Adjective ||
                                       word->choices.front().entry.wordClass == WordClass::AdjectivalNoun);
        if (word->predicate) {
            --at;
            arguments.push_back(std::move(noun));
            readPredicate();
            return;
        }
    }
    if (!noun.head)
        return;
    if (std::exchange(pluralNext, false) && !noun.core.empty()) {
        Text& last = noun.core.pieces.list.back().text;
        last = platform::fromUtf8(inflect(platform::toUtf8(last), WordClass::Noun, EnglishForm::S));
        noun.plural = true;
    }
    // "机の上に" is "on the desk".
    const JapaneseWord *place = peek(1), *behind = peek(2);
    if (isParticle("の") && place && isOneOf(place->base, {"前", "後"}) && behind &&
        behind->base == "、") { // 地震の後、
        noun.particle = "の" + place->base;
        noun.particleWord = place->number;
        at += 3;
        arguments.push_back(std::move(noun));
        return;
    }
    if (isParticle("の") && place && place->part == Part::Noun && behind && behind->part == Part::Particle &&
        isOneOf(place->base, {"上", "下", "中", "前", "後", "近く", "隣", "横", "間", "外", "後ろ", "裏"}) &&
        isOneOf(behind->base, {"に", "で", "から", "へ"})) {
        noun.particle = "の" + place->base;
        noun.particleWord = place->number;
        at += 3;
        if (isParticle("は"))
            ++at;
        arguments.push_back(std::move(noun));
        return;
    }
    if (isParticle("の") && place && place->base == "上" && behind && behind->base == "、") { // 協議の上、
        noun.particle = "の上、";
        noun.particleWord = place->number;
        at += 2;
        arguments.push_back(std::move(noun));
        return;
    }
    const bool isCause = isParticle("の") && place && place->base == "ため" && !place->predicate &&
                         !arguments.empty() && arguments.back().particle == "が";
    if (isCause) { // "担当者が不在のため"
        const Nominal who = std::move(arguments.back());
        arguments.pop_back();
        text.say(u"because", place->number)
            .say(whole(who))
            .say(personOf(who) == Person::Plural ? u"are" : u"is");
        const auto quality = std::ranges::find_if(noun.head->choices, [](const Choice& choice) {
            return choice.entry.wordClass == WordClass::AdjectivalNoun;
        });
        text.say(quality == noun.head->choices.end()
                     ? whole(noun, true)
                     : English(platform::fromUtf8(quality->entry.translation), noun.head->number));
        text.say(u",");
        at += 2;
        if (peek() && peek()->base == "、")
            ++at;
        return;
    }
    if (isParticle("の") && place && place->base == "ため" && !place->predicate) { // 安全のため
        const auto last = std::find_if(words.rbegin(), words.rend(),
                                       [](const JapaneseWord& word) { return word.predicate; });
        const bool isReason = !isParticle("に", 2) && last != words.rend() && !last->ending.request &&
                              !last->ending.imperative; // 雨のため中止された
        noun.particle = isReason ? "のため" : "のために";
        noun.particleWord = place->number;
        at += 2;
        (void)readParticle(noun.particleWord);
        noun.particleWord = place->number;
        arguments.push_back(std::move(noun));
        return;
    }
    if (isParticle("の") && beginsNoun(1)) { // "N1 の N2" is "N2 of N1"
        const int word = peek()->number;
        ++at;
        const std::string lemma = platform::toUtf8(noun.core.pieces.text());
        const auto owner = pronounForms.find(lemma);
        static const std::unordered_map<std::string, const char*> describing = {
            {"一部", "some"},      {"現在", "current"},  {"最新", "latest"}, {"通常", "normal"},
            {"以下", "following"}, {"添付", "attached"}, {"上記", "above"}};
        if (const auto known = describing.find(noun.head->base); known != describing.end()) {
            modifier = noun.before.say(platform::fromUtf8(known->second), noun.head->number);
            determinedNext = pluralNext = noun.head->base == "一部";
            return;
        }
        const auto describes = [&] {
            modifier = noun.before.say(noun.core);
            pluralNext = isOneOf(lemma, {"many", "several", "few", "multiple", "various"});
            determinedNext = noun.determined || pluralNext;
            details = std::move(noun.behind);
        };
        if (owner != pronounForms.end()) {
            modifier = English(platform::fromUtf8(owner->second.second), noun.head->number);
            determinedNext = true;
        } else if (noun.adjective || isQuality(*noun.head) ||
                   (noun.plural && !noun.head->base.ends_with("国")) || noun.bare ||
                   isOneOf(lemma, {"many", "most", "next", "previous", "following", "latest"})) {
            describes();
        } else {
            details = English(u"of", word).say(whole(noun));
        }
        return;
    }
    const bool companion =
        isOneOf(lemmaOf(*noun.head), {"friend", "mother", "father", "family", "colleague", "child", "wife",
                                      "husband", "brother", "sister", "he", "she", "customer"});
    if (isParticle("と") && beginsNoun(1) && peek(2) && !companion) { // "A と B"
        std::size_t end = 1;
        while (peek(end) && (peek(end)->part == Part::Noun || peek(end)->part == Part::Adjective))
            ++end;
        if (peek(end) && peek(end)->part == Part::Particle && !isParticle("と", end)) {
            const int word = peek()->number;
            ++at;
            joinNext(noun, u"and", word);
            return;
        }
    }
    if (peek() && peek()->part == Part::Conjunction && beginsNoun(1)) { // "A 及び B"
        const JapaneseWord& joint = *peek();
        const bool isEither = isOneOf(joint.base, {"又は", "または", "若しくは", "もしくは"});
        if (isEither || isOneOf(joint.base, {"及び", "および", "並びに", "ならびに"})) {
            ++at;
            joinNext(noun, isEither ? u"or" : u"and", joint.number);
            return;
        }
    }
    if (isParticle("だけ") && peek(1) && isOneOf(peek(1)->base, {"で", "だ"}) && peek(2) &&
        isOneOf(peek(2)->base, {"ない", "無い"}) && beginsNoun(3)) {
        const int word = peek()->number; // "A だけでなく B"
        at += 3;
        joinNext(noun, u"as well as", word);
        return;
    }
    noun.particle = readParticle(noun.particleWord);
    if (noun.particle.ends_with("しか")) { // 百円しかない
        isOnly = true;
        noun.core = English(u"only", noun.particleWord).say(whole(noun));
        noun.before = noun.behind = {};
        noun.bare = true;
        if (noun.particle != "しか")
            noun.particle.resize(noun.particle.size() - std::string_view("しか").size());
    }
    if (isOneOf(noun.head->base, {"誰", "何"}) && noun.particle != "も" &&
        words[at - 1].base == "も") // 誰にも
        noun.core = English(noun.head->base == "誰" ? u"anyone" : u"anything", noun.head->number);
    if (isRepeated)
        noun.particle.clear();
    noun.bare = noun.bare || noun.particle == "なく"; // "without notice"
    if (isDuring && isOneOf(noun.particle, {"", "は", "に"}))
        noun.particle = "中";
    if (isOneOf(noun.particle, {"とを", "とが", "とに"})) { // "AとBとを"
        noun.particle.erase(0, std::string_view("と").size());
        if (!arguments.empty() && arguments.back().particle == "と") {
            noun.core = whole(arguments.back()).say(u"and", arguments.back().particleWord).say(whole(noun));
            noun.before = noun.behind = {};
            noun.bare = noun.plural = true;
            arguments.pop_back();
        }
    }
    if (isOneOf(noun.particle, {"のない", "のある", "に基づく", "に関連する", "における", "に関する",
                                "による", "に対する", "という", "からの", "への", "との", "での"}) &&
        beginsNoun(0)) {
        const Text preposition = prepositionFor(noun, "", false);
        details = English(preposition, noun.particleWord).say(whole(noun));
        return;
    }
    // "ことができる" and the like have been read with the verb; a time without a particle is an adverb.
    arguments.push_back(std::move(noun));
}

// "… とき", "… 場合は", "… こと": false when an ordinary noun follows the clause.
bool Grammar::readFormalNoun(const JapaneseWord& predicate)
{
    const JapaneseWord* noun = peek();
    if (!noun || noun->part != Part::Noun)
        return false;
    if (isOneOf(noun->base, {"こと", "の"})) {
        ++at;
        Nominal action;
        std::vector<Nominal> outer; // "彼女は署名することを拒否した": she refuses
        if (!arguments.empty() && arguments.front().particle == "は" && !isParticle("は")) {
            outer.push_back(std::move(arguments.front()));
            arguments.erase(arguments.begin());
        }
        const bool isNamed =
            isParticle("を") && std::ranges::find(arguments, "が", &Nominal::particle) != arguments.end();
        std::size_t verb = 0; // "forget to call"
        while (peek(verb) && peek(verb)->part != Part::Verb)
            ++verb;
        const bool isDecision = noun->base == "こと" && isParticle("に") && peek(1) &&
                                peek(1)->base == "する" && peek(1)->ending.joint.empty();
        const bool isAim =
            isDecision || (isParticle("を") && peek(verb) &&
                           isOneOf(lemmaOf(*peek(verb)), {"forget", "decide", "plan", "hope", "promise",
                                                          "refuse", "want", "agree", "demand", "wish"}));
        action.core = isNamed ? English(u"that", noun->number).say(clause(predicate, ClauseForm::Finite))
                              : clause(predicate, isAim ? ClauseForm::Infinitive : ClauseForm::Gerund);
        action.head = noun;
        action.bare = true;
        action.particle = readParticle(action.particleWord);
        if (isDecision)
            action.particle = "を";
        arguments = std::move(outer);
        arguments.push_back(std::move(action));
        if (isDecision) { // 辞めることにした
            JapaneseWord decision = words[at++];
            decision.choices.clear();
            decision.surface = u"decide";
            close(clause(decision, ClauseForm::Finite));
            return true;
        }
        if (noun->predicate && noun->ending.joint.empty()) // 趣味は写真を撮ることです
            close(clause(*noun, ClauseForm::Finite));
        return true;
    }
    if (noun->base == "方" && noun->suffix) { // 行き方
        ++at;
        Nominal way;
        way.core = English(u"how", noun->number).say(clause(predicate, ClauseForm::Infinitive));
        way.head = noun;
        way.bare = true;
        way.particle = readParticle(way.particleWord);
        arguments.push_back(std::move(way));
        return true;
    }
    if (isOneOf(noun->base, {"予定", "計画", "見込み", "見通し"}) && noun->predicate &&
        noun->ending.joint.empty()) {
        ++at;
        JapaneseWord planned = predicate;
        (noun->base.starts_with("見") ? planned.ending.expected : planned.ending.planned) = true;
        planned.ending.past = noun->ending.past;
        close(clause(planned, ClauseForm::Finite));
        return true;
    }
    if (noun->base == "よう" && isParticle("に", 1) && peek(2) &&
        peek(2)->base == "なる") { // 使えるようになる
        JapaneseWord reached = predicate;
        reached.ending.past = peek(2)->ending.past;
        reached.ending.joint = peek(2)->ending.joint;
        at += 3;
        close(clause(reached, ClauseForm::Finite));
        if (const auto joint = joints.find(reached.ending.joint); joint != joints.end())
            text.say(u",").say(platform::fromUtf8(joint->second));
        return true;
    }
    if (noun->base == "よう" && noun->predicate && noun->ending.joint.empty()) { // 遅れているようです
        text.say(noun->ending.past ? u"it seemed that" : u"it seems that", noun->number);
        ++at;
        close(clause(predicate, ClauseForm::Finite));
        return true;
    }
    if (noun->base == "まま") { // ふたを開けたまま, 読まないまま
        ++at;
        const auto object = std::ranges::find(arguments, "を", &Nominal::particle);
        if (predicate.ending.negative) {
            JapaneseWord omitted = predicate;
            omitted.ending.negative = false;
            std::erase_if(arguments, [](const Nominal& part) {
                return isOneOf(part.particle, {"が", "は"});
            });
            adverbs.push_back(English(u"without", noun->number).say(clause(omitted, ClauseForm::Gerund)));
        } else if (object != arguments.end()) {
            English state = English(u"with", noun->number).say(whole(*object));
            state.say(
                platform::fromUtf8(inflect(lemmaOf(predicate), WordClass::Verb, EnglishForm::Participle)),
                predicate.number);
            arguments.erase(object);
            adverbs.push_back(std::move(state));
        } else {
            adverbs.push_back(English(u"while", noun->number).say(clause(predicate, ClauseForm::Gerund)));
        }
        return true;
    }
    const auto formal = formalNouns.find(noun->base);
    if (formal == formalNouns.end())
        return false;
    ++at;
    int word = NoWord;
    const std::string particle = readParticle(word);
    const bool named = std::ranges::any_of(arguments, [](const Nominal& a) {
        return isOneOf(a.particle, {"が", "は"});
    });
    if (noun->base == "ため" && particle == "に" && !predicate.ending.past && !predicate.ending.negative) {
        // Who does it is said for the whole sentence.
        std::vector<Nominal> outer;
        if (arguments.size() > 1 && arguments.front().particle == "は") {
            outer.push_back(std::move(arguments.front()));
            arguments.erase(arguments.begin());
        }
        text.say(u"in order", noun->number).say(clause(predicate, ClauseForm::Infinitive));
        arguments = std::move(outer);
    } else {
        JapaneseWord timeless = predicate; // "if an error occurs"
        timeless.ending.past =
            predicate.ending.past && isOneOf(noun->base, {"とき", "時", "ため", "間", "よう"});
        timeless.ending.just = false;
        std::vector<Nominal> outer; // "このエラーは、…ないときに表示される": it is the error that is shown
        const bool isOuter =
            !arguments.empty() && arguments.front().particle == "は" && !arguments.front().time;
        if (isOuter) {
            const bool hasOwn = std::ranges::find(arguments, "が", &Nominal::particle) != arguments.end();
            speaker = hasOwn ? Text() : pronounFor(arguments.front());
            outer.push_back(std::move(arguments.front()));
            arguments.erase(arguments.begin());
        }
        const ClauseForm form = isOuter                           ? ClauseForm::Finite
                                : formal->second.gerund && !named ? ClauseForm::Gerund
                                                                  : ClauseForm::Finite;
        const bool isSame = noun->base == "よう" && predicate.ending.past; // 説明したように
        text.say(isSame ? u"as" : platform::fromUtf8(formal->second.english), noun->number)
            .say(clause(timeless, form));
        speaker.clear();
        arguments = std::move(outer);
    }
    if (peek() && peek()->part == Part::Symbol && isOneOf(peek()->base, {"、", "，"}))
        text.say(u",", words[at++].number);
    else
        text.say(u",");
    return true;
}

// "…いただき、ありがとうございます" is "Thank you for …".
bool Grammar::readThanks(const JapaneseWord& predicate)
{
    std::size_t ahead = 0;
    English much;
    for (; peek(ahead) && (peek(ahead)->part == Part::Symbol || peek(ahead)->part == Part::Adverb); ++ahead)
        if (peek(ahead)->part == Part::Adverb)
            much = English(u"very much", peek(ahead)->number);
    if (predicate.ending.joint != "て" || !peek(ahead) || !peek(ahead)->base.starts_with("ありがとう"))
        return false;
    for (Nominal& part : arguments)
        if (part.time && part.particle == "は")
            part.particle.clear();
    std::erase_if(arguments, [](const Nominal& part) { // "this time" says nothing
        return part.head && isOneOf(part.head->base, {"このたび", "この度", "たび", "度"});
    });
    text.say(u"thank you", peek(ahead)->number).say(much).say(u"for");
    const auto given = std::ranges::find(arguments, "を", &Nominal::particle);
    if (given != arguments.end() &&
        isOneOf(predicate.base, {"いただく", "頂く", "くださる", "下さる", "賜る", "持つ"})) {
        text.say(u"your").say(given->before).say(given->core).say(given->behind); // お時間をいただき
        arguments.clear();
    } else {
        text.say(clause(predicate, ClauseForm::Gerund));
    }
    at += ahead + 1;
    return true;
}

// What stands for the noun when it is named again.
Text Grammar::pronounFor(const Nominal& noun) const
{
    const Text said = noun.core.pieces.text();
    if (pronounForms.contains(platform::toUtf8(said)))
        return said;
    if (personOf(noun) == Person::Plural)
        return u"they";
    const std::string who = noun.head && noun.head->person ? lemmaOf(*noun.head) : std::string();
    const std::string last = who.substr(who.rfind(' ') + 1);
    return who.empty() ? u"it"
           : isOneOf(last, {"mother", "sister", "wife", "daughter", "woman", "girl", "aunt", "queen",
                            "grandmother"})
               ? u"she"
               : u"he";
}

void Grammar::readPredicate()
{
    const JapaneseWord& predicate = words[at++];
    const Ending& ending = predicate.ending;
    if (readThanks(predicate))
        return;
    if (ending.joint.empty()) {
        if (readFormalNoun(predicate))
            return;
        if (isParticle("の") && peek(1) && peek(1)->part == Part::Particle) { // "するのは": the action itself
            ++at;
            Nominal action;
            action.core = clause(predicate, ClauseForm::Gerund);
            action.head = &predicate;
            action.bare = true;
            action.particle = readParticle(action.particleWord);
            arguments.push_back(std::move(action));
            return;
        }
        if (isParticle("まで")) { // "点灯するまで待つ"
            int word = NoWord;
            const bool isLimit = readParticle(word).starts_with("までに");
            text.say(isLimit ? u"by the time" : u"until", word).say(clause(predicate, ClauseForm::Finite));
            if (peek() && peek()->part == Part::Symbol)
                ++at;
            text.say(u",");
            return;
        }
        if (isParticle("に") && peek(1) &&
            isOneOf(peek(1)->base, {"行く", "来る", "出かける", "戻る", "帰る"})) {
            ++at; // 食べに行く
            std::vector<Nominal> outer;
            if (!arguments.empty() && isOneOf(arguments.front().particle, {"は", "が"})) {
                outer.push_back(std::move(arguments.front()));
                arguments.erase(arguments.begin());
            }
            English aim = clause(predicate, ClauseForm::Infinitive);
            arguments = std::move(outer);
            adverbs.push_back(std::move(aim));
            return;
        }
        if (isParticle("に") || isParticle("には")) { // "保存するには"
            int word = NoWord;
            (void)readParticle(word);
            text.say(clause(predicate, ClauseForm::Infinitive));
            if (peek() && peek()->part == Part::Symbol)
                ++at;
            text.say(u",");
            return;
        }
        const bool isOpen = isParticle("か") && peek(1) && peek(1)->base == "どうか"; // "…かどうか分からない"
        const bool asksHere = !questionWord.empty() || std::ranges::any_of(arguments, &Nominal::asks);
        if (isParticle("か") && peek(1) && !isOpen && asksHere) { // どこに住んでいるか知らない
            ++at;
            Nominal asked;
            std::vector<Nominal> outer;
            const bool isTopic = !arguments.empty() && arguments.front().particle == "は";
            const auto later = std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                                            [](const JapaneseWord& word) { return word.predicate; });
            const bool isTold = later != words.end() && !later->ending.request && later->ending.byOthers;
            if (isTopic && isTold) { // "彼はいつ来るか教えてくれない": it is he who does not tell
                speaker = pronounFor(arguments.front());
                outer.push_back(std::move(arguments.front()));
                arguments.erase(arguments.begin());
            }
            isInside = true;
            asked.core = clause(predicate, ClauseForm::Finite);
            isInside = false;
            speaker.clear();
            asked.head = &predicate;
            asked.bare = true;
            asked.particle = "を";
            int ignored = NoWord;
            (void)readParticle(ignored);
            arguments = std::move(outer);
            arguments.push_back(std::move(asked));
            return;
        }
        if (isOpen || (isParticle("と") && peek(1) && peek(1)->part == Part::Verb)) { // "… と言う"
            const JapaneseWord& verb = *peek(1);
            const int word = peek()->number;
            at += isOpen ? 2 : 1;
            Nominal said;
            // Who says it stands before what is said.
            std::vector<Nominal> outer;
            const auto isSubject = [](const Nominal& part) { return isOneOf(part.particle, {"は", "が"}); };
            const bool hasOwnSubject = std::ranges::count_if(arguments, isSubject) > 1;
            // "彼は来ないと思います": it is I who think so.
            const bool isMyThought = verb.base == "思う" && !verb.ending.past && !verb.ending.progressive &&
                                     !arguments.empty() &&
                                     !isOneOf(platform::toUtf8(pronounFor(arguments.front())), {"I", "we"});
            if (!arguments.empty() && !isMyThought &&
                (arguments.front().particle == "は" || (isSubject(arguments.front()) && hasOwnSubject))) {
                speaker = pronounFor(arguments.front());
                outer.push_back(std::move(arguments.front()));
                arguments.erase(arguments.begin());
            }
            said.core =
                English(isOpen ? u"whether" : u"that", word).say(clause(predicate, ClauseForm::Finite));
            int ignored = NoWord;
            (void)readParticle(ignored);
            speaker.clear();
            said.head = &predicate;
            said.bare = true;
            said.particle = "を";
            arguments = std::move(outer);
            arguments.push_back(std::move(said));
            return;
        }
        if (beginsNoun(0)) { // a relative clause
            std::vector<Nominal> outer;
            // A topic belongs to the sentence, and so does the first of "AとBとを".
            auto topic = std::ranges::find(arguments, "は", &Nominal::particle);
            for (auto part = arguments.begin(); part != arguments.end(); ++part)
                if (part->particle == "と" && !part->behind.empty())
                    topic = part;
            if (topic != arguments.end()) {
                outer.assign(std::make_move_iterator(arguments.begin()), std::make_move_iterator(topic + 1));
                arguments.erase(arguments.begin(), topic + 1);
            }
            const bool simple = arguments.empty() && adverbs.empty() && predicate.part == Part::Adjective &&
                                !ending.past && !ending.negative;
            // "病院を建てる計画" is a plan to build it.
            const bool isAim = arguments.end() == std::ranges::find(arguments, "が", &Nominal::particle) &&
                               !ending.past && predicate.part == Part::Verb &&
                               isOneOf(peek()->base, {"意向", "方針", "義務", "目的", "決定", "計画", "方法",
                                                      "能力", "機会", "権利", "時間", "努力", "約束"});
            if (isAim)
                details = clause(predicate, ClauseForm::Infinitive);
            else if (simple)
                modifier.say(textOf(predicate));
            else
                details =
                    English(peek()->person ? u"who" : u"that").say(clause(predicate, ClauseForm::Relative));
            arguments = std::move(outer);
            return;
        }
    }
    if (ending.joint == "ないで") { // "保存しないで終了する"
        JapaneseWord omitted = predicate;
        omitted.ending.negative = false;
        adverbs.push_back(English(u"without").say(clause(omitted, ClauseForm::Gerund)));
        return;
    }
    const bool asks = (ending.request || ending.imperative) && ending.joint.empty();
    const auto joint = joints.find(ending.joint);
    std::string english = joint == joints.end() ? std::string() : joint->second;
    // "点滅したら、確認する": nothing has happened yet, unless the sentence is about the past.
    const auto last =
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.predicate; });
    const bool isOpen = ending.joint == "たら" && !last->ending.past;
    if (isOpen)
        english = "if";
    const bool named = std::ranges::any_of(arguments, [](const Nominal& a) {
        return isOneOf(a.particle, {"が", "は"});
    });
    if (isOneOf(ending.joint, {"ながら", "つつ"}) &&
        std::ranges::find(arguments, "が", &Nominal::particle) == arguments.end()) {
        std::vector<Nominal> outer; // "彼女は笑いながら話した"
        if (!arguments.empty() && arguments.front().particle == "は") {
            outer.push_back(std::move(arguments.front()));
            arguments.erase(arguments.begin());
        }
        English meanwhile = English(u"while", predicate.number).say(clause(predicate, ClauseForm::Gerund));
        arguments = std::move(outer);
        adverbs.push_back(std::move(meanwhile));
        return;
    }
    if (!english.empty() && standsBeforeClause(english)) {
        const bool gerund = isOneOf(english, {"while", "after"}) && !named;
        JapaneseWord condition = predicate;
        condition.ending.past = ending.past && !isOpen;
        text.say(platform::fromUtf8(english), predicate.number)
            .say(clause(condition, gerund ? ClauseForm::Gerund : ClauseForm::Finite));
        text.say(u",");
        if (peek() && peek()->part == Part::Symbol)
            ++at;
        return;
    }
    // "して、…してください": the request counts for all its verbs.
    bool laterAsks = false;
    if (isOneOf(english, {"and", "or"}) && !named)
        for (std::size_t i = 0; const JapaneseWord* later = peek(i); ++i)
            if (later->predicate && later->ending.joint.empty())
                laterAsks = later->ending.request || later->ending.imperative;
    if (ending.notSo)
        text.say(u"it is not that", predicate.number);
    if (ending.request && ending.joint.empty() && ending.please && !laterAsks)
        text.say(u"please", predicate.number);
    JapaneseWord timed = predicate; // "書いて、出した": what joins clauses has the time of the last one
    if (english == "and" && last != words.rend() && last->ending.past)
        timed.ending.past = true;
    if (english == "or" && laterAsks && last->ending.negative)
        timed.ending.negative = true; // "分解したり改造したりしないでください"
    if (std::exchange(feelsFree, false) && asks)
        text.say(u"feel free to", predicate.number);
    if (ending.could && asks && !ending.negative) { // 送っていただけますか
        text.say(u"could", predicate.number).say(u"you");
        asksNow = peek() && peek()->base == "。";
    }
    close(clause(timed, asks || laterAsks ? ClauseForm::Imperative : ClauseForm::Finite));
    if (!english.empty()) {
        if (peek() && peek()->part == Part::Symbol && isOneOf(peek()->base, {"、", "，"}))
            text.say(u",", words[at++].number);
        text.say(platform::fromUtf8(english), predicate.number);
    }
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

// "to him", "for my friend"
English Grammar::asObject(const Nominal& noun, bool indefinite) const
{
    const auto forms = pronounForms.find(platform::toUtf8(noun.core.pieces.text()));
    if (forms != pronounForms.end() && noun.before.empty() && noun.head)
        return {platform::fromUtf8(forms->second.first), noun.head->number};
    return whole(noun, indefinite);
}

// What "be" links to the subject: a noun with だ, which is the last thing said, or an adjective.
English Grammar::complementOf(const JapaneseWord& predicate, std::vector<Nominal>& parts)
{
    if (predicate.part == Part::Verb)
        return {};
    if (!parts.empty() && parts.back().head && parts.back().head->place == predicate.place) {
        const Nominal noun = std::move(parts.back());
        parts.pop_back();
        return whole(noun, !noun.adjective && noun.behind.empty());
    }
    English adjective = textOf(predicate);
    if (std::ranges::find(parts, "より", &Nominal::particle) != parts.end())
        adjective = comparative(adjective);
    if (predicate.ending.excess)
        adjective = English(u"too").say(adjective);
    return std::exchange(modifier, {}).say(adjective); // "very" good
}

// 誰も and 何も with a verb that denies are "nobody" and "nothing", and the verb denies no more.
bool Grammar::denyWithNoun(std::vector<Nominal>& parts, std::string_view verb) const
{
    const auto found = std::ranges::find_if(parts, [](const Nominal& part) {
        return part.particle == "も" && part.head && isOneOf(part.head->base, {"誰", "だれ", "何"});
    });
    if (found == parts.end())
        return false;
    const bool isThing = found->head->base == "何";
    found->core = English(isThing ? u"nothing" : u"nobody", found->head->number);
    if (isThing && !isOneOf(verb, {"be", "exist", "happen", "occur", "change"}))
        found->particle = "を";
    return true;
}

English Grammar::clause(const JapaneseWord& predicate, ClauseForm form)
{
    std::vector<Nominal> parts = std::exchange(arguments, {});
    const std::vector<English> ways = std::exchange(adverbs, {});
    const bool isYetToCome = std::exchange(saysYet, false);
    const Ending& ending = predicate.ending;
    std::string verb = predicate.part == Part::Verb ? lemmaOf(predicate) : "be";
    const auto take = [&](std::string_view particle) {
        std::optional<Nominal> found;
        const auto place = std::ranges::find(parts, particle, &Nominal::particle);
        const std::string when = place != parts.end() && place->head ? lemmaOf(*place->head) : std::string();
        const bool isTime = place != parts.end() && (place->time || when.starts_with("after ") ||
                                                     when.starts_with("before ")); // 使用後は
        const bool isWhen = isTime && particle == "は" &&
                            (parts.size() > 1 || predicate.part != Part::Noun) &&
                            predicate.base != "です"; // 昨日は忙しかった, but 営業時間は9時から5時までです
        if (place != parts.end() && !isWhen) {
            found = std::move(*place);
            parts.erase(place);
        }
        return found;
    };
    const Text outerOwner = owner;
    const bool asksComplement = predicate.asks && (ending.question || isInside); // トイレはどこですか
    English complement = complementOf(predicate, parts);
    if (asksComplement)
        questionWord = std::exchange(complement, {});
    const bool hasSubject = std::ranges::any_of(parts, [](const Nominal& part) {
        return isOneOf(part.particle, {"は", "が"});
    });
    for (Nominal& part : parts) {
        if (part.particle == "しか")
            part.particle = hasSubject && verb != "be" ? "を" : "が";
        if (ending.request && part.particle == "は" && part.head &&
            isOneOf(part.head->base, {"時", "とき"})) {
            part.particle = "に"; // "火事の時は…使わないでください"
            part.time = true;
        }
    }
    // "nobody came", "only he came": the noun denies it.
    const bool saysNobody = ending.negative && (std::exchange(isOnly, false) || denyWithNoun(parts, verb));
    if (const auto first = std::ranges::find(parts, "も", &Nominal::particle);
        first != parts.end() && !saysNobody) // "英語もフランス語も"
        if (const auto second = std::find_if(first + 1, parts.end(),
                                             [](const Nominal& part) { return part.particle == "も"; });
            second == first + 1 && second != parts.end()) {
            second->core = English(ending.negative ? u"either" : u"both")
                               .say(whole(*first))
                               .say(ending.negative ? u"or" : u"and", first->particleWord)
                               .say(whole(*second));
            second->before = second->behind = {};
            second->bare = second->plural = true;
            parts.erase(first);
        }
    std::optional<Nominal> object = take("を"), subject = take("が"), topic = take("は");
    if (!topic)
        topic = take("も");
    if (topic && !subject && !object && (ending.request || ending.imperative)) // "この薬は…飲んでください"
        object = std::exchange(topic, std::nullopt);
    const auto isActor = [](const Nominal& noun) {
        return noun.head && ((noun.head->pronoun && !isOneOf(noun.head->base, {"これ", "それ", "あれ"})) ||
                             noun.head->name || noun.head->person || noun.head->group || noun.asks);
    };
    const auto isPerson = [](const Nominal& noun) {
        return noun.head && (noun.head->person || noun.head->pronoun || noun.head->name ||
                             isOneOf(noun.head->base, {"誰", "だれ", "どなた"}));
    };
    const bool isActive = predicate.needsObject && verb != "be" && !ending.shall && !ending.passive &&
                          !ending.potential && !ending.need && !ending.must && !ending.should && !ending.may;
    if (topic && !subject && !object && isActive && !isActor(*topic) &&
        form == ClauseForm::Finite) // "報告書は提出しました": nobody is named who did
        object = std::exchange(topic, std::nullopt);
    if (subject && !topic && !object && ending.desire && predicate.needsObject && !isActor(*subject))
        object = std::exchange(subject, std::nullopt); // "水が飲みたい"
    for (auto part = parts.begin(); part != parts.end() && !object && predicate.needsObject; ++part)
        if (part->particle.empty() && part->head && part->head->base == "何か") { // "何か食べたい"
            object = std::move(*part);
            parts.erase(part);
            break;
        }
    if (ending.fromOthers) // "友達に貸してもらう": it is the friend who lends
        if (const auto giver = std::ranges::find(parts, "に", &Nominal::particle);
            giver != parts.end() && isActor(*giver)) {
            subject = std::move(*giver);
            parts.erase(giver);
            topic.reset();
        }
    if (const auto matter = std::ranges::find(parts, "について", &Nominal::particle);
        matter != parts.end() && !object && isOneOf(verb, {"explain", "describe", "discuss", "consider"})) {
        object = std::move(*matter);
        parts.erase(matter);
    }
    // "私は猫が好き", "日本語が話せる": what が marks is the object.
    const bool takesObject = ending.potential || ending.desire ||
                             isOneOf(verb, {"understand", "need", "be able to do", "can"}) ||
                             isOneOf(predicate.base, {"好き", "嫌い", "欲しい", "ほしい", "上手", "下手",
                                                      "得意", "苦手", "できる", "分かる", "わかる"});
    if (topic && !subject && !object && predicate.base == "好き" && topic->head && !topic->head->pronoun &&
        !topic->head->name) // "映画は好きです": it is I who like them
        object = std::exchange(topic, std::nullopt);
    if (subject && topic && takesObject && !object) {
        object = std::move(subject);
        subject = std::move(topic);
        topic.reset();
    }
    if (subject && !topic && !object && takesObject &&
        (subject->asks || isOneOf(predicate.base, {"好き", "分かる", "わかる", "欲しい", "ほしい"})))
        object = std::exchange(subject, std::nullopt); // "どちらが好きですか"
    // "私は…に興味がある": I have an interest in …
    std::optional<JapaneseWord> having;
    if (subject && !topic && !object && isOneOf(predicate.base, {"ある", "いる"}) &&
        subject->particle == "が")
        if (const auto holder = std::ranges::find(parts, "に", &Nominal::particle);
            holder != parts.end() && holder->head && (holder->head->pronoun || holder->head->person)) {
            topic = std::move(*holder); // "私には兄がいる"
            parts.erase(holder);
        }
    if (subject && topic && !object && isOneOf(predicate.base, {"ある", "いる"}) &&
        (topic->head->person || pronounForms.contains(platform::toUtf8(topic->core.pieces.text())))) {
        having = predicate;
        having->choices.clear();
        having->surface = u"have";
        verb = "have";
        object = std::move(subject);
        subject = std::move(topic);
        topic.reset();
    }
    if (object && object->head && isOneOf(object->head->base, {"電源", "スイッチ", "照明"}) &&
        isOneOf(predicate.base, {"入れる", "切る"})) {
        having = predicate;
        having->choices.clear();
        having->surface = predicate.base == "切る" ? u"turn off" : u"turn on";
        verb = "turn";
    }
    const bool isAsked = predicate.base == "教える" && (ending.request || ending.byOthers);
    if (isAsked) { // to tell the way, not to teach it
        having = predicate;
        having->choices.clear();
        having->surface = u"tell";
        verb = "tell";
    }
    if (predicate.base == "聞く" && std::ranges::any_of(parts, [&](const Nominal& part) {
            return part.particle == "に" && isPerson(part);
        })) { // "誰に聞く"
        having = predicate;
        having->choices.clear();
        having->surface = u"ask";
        verb = "ask";
    }
    if (isOneOf(predicate.base, {"出る", "起きる"}) && subject && !object && !isActor(*subject)) { // 煙が出る
        having = predicate;
        having->choices.clear();
        having->surface = predicate.base == "出る" ? u"come out" : u"occur";
        verb = platform::toUtf8(having->surface);
    }
    const bool isPower = subject && subject->head &&
                         isOneOf(subject->head->base, {"電源", "スイッチ", "照明"}) &&
                         isOneOf(predicate.base, {"入る", "切れる"});
    if (isPower) {
        having = predicate;
        having->choices.clear();
        having->surface = predicate.base == "入る" ? u"turn on" : u"turn off";
        verb = "turn";
    }
    std::optional<Nominal> agent; // "弟に掃除させる"
    if (ending.causative && !ending.passive)
        if (const auto made =
                std::ranges::find_if(parts,
                                     [&](const Nominal& part) {
                                         return isOneOf(part.particle, {"に", "だけで"}) && isPerson(part);
                                     });
            made != parts.end()) {
            agent = std::move(*made);
            parts.erase(made);
            having = predicate;
            having->choices.clear();
            having->surface = form == ClauseForm::Imperative ? u"let" : u"make";
        }
    if (!subject)
        std::swap(subject, topic);
    if (topic && !object && predicate.part == Part::Verb && verb != "be" && !ending.passive &&
        !isOneOf(verb, {"go", "come", "live"})) {
        object = std::move(topic); // "この本は私が書いた"
        topic.reset();
    }
    if (ending.offers && !subject && !topic) // "担当者からご連絡いたします"
        if (const auto speaking = std::ranges::find(parts, "から", &Nominal::particle);
            speaking != parts.end() && isPerson(*speaking)) {
            subject = std::move(*speaking);
            parts.erase(speaking);
        }
    Ending shown = ending;
    shown.probably = ending.probably && !ending.question; // 可能でしょうか
    if (ending.orCan && object && std::ranges::none_of(parts, [&](const Nominal& part) {
            return part.particle == "に" && isPerson(part);
        }))
        shown.passive = false, shown.potential = true; // "昼ご飯を食べられなかった"
    shown.causative = ending.causative && !agent;
    shown.negative = ending.negative && !saysNobody;
    const auto isStart = [](const Nominal& part) { return part.particle == "から" && part.time; };
    const auto isSpan = [](const Nominal& part) { // 10年住んでいる
        return part.particle.empty() && part.head && part.head->counter &&
               isOneOf(part.head->base, {"年", "年間", "時間", "か月", "ヶ月", "か月間", "週間", "日間"}) &&
               !part.core.pieces.text().ends_with(u"ago") && !part.core.pieces.text().starts_with(u"every");
    };
    if (ending.progressive && (std::ranges::any_of(parts, isStart) ||
                               std::ranges::any_of(parts, isSpan))) // "has lived there since 2008"
        shown.perfect = true, shown.past = false;
    // 注文した商品: it does not order, it was ordered.
    const bool isDoer = peek() && (peek()->person || peek()->group);
    if (form == ClauseForm::Relative && !subject && !topic && !object && !ending.causative && !isDoer &&
        (predicate.needsObject ||
         isOneOf(predicate.base, {"示す", "定める", "規定", "記載", "述べる", "使う", "使用", "用いる"})))
        shown.passive = true;
    if (ending.passive && topic && subject && !object && !topic->time) { // "男性は死亡が確認された"
        subject->behind.say(u"of").say(whole(*topic));
        topic.reset();
    }
    if (shown.passive && object && form == ClauseForm::Finite && (!subject || isActor(*subject))) {
        if (subject && pronounForms.contains(platform::toUtf8(subject->core.pieces.text())))
            owner = platform::fromUtf8(pronounForms.at(platform::toUtf8(subject->core.pieces.text())).second);
        if (!object->determined && !object->bare && object->behind.empty()) { // "財布を盗まれた": my purse
            object->before = English(owner).say(object->before);
            object->determined = true;
        }
        subject = std::exchange(object, std::nullopt);
    }
    // "明日訪問します", "お送りします": it is still to come.
    const bool isLater = std::ranges::any_of(parts, [](const Nominal& part) {
        return part.head && (isFuture(part.head->base) || isFuture(part.head->base.substr(0, 6)));
    });
    if (form == ClauseForm::Finite && (isLater || ending.offers) && !ending.past && !ending.progressive &&
        !ending.potential && !ending.desire && !ending.planned && !ending.expected && !ending.request &&
        ending.joint.empty() && !ending.question && predicate.base != "勧める")
        shown.volitional = true;
    if (isYetToCome && form == ClauseForm::Finite && ending.negative && !ending.potential && !ending.desire &&
        predicate.part == Part::Verb && verb != "be") // "まだ届かない"
        shown.perfect = true, shown.past = false;
    if (ending.shall)
        shown.volitional = false;
    if (form == ClauseForm::Finite && !subject && kind.passive && object) {
        subject = std::move(object);
        object.reset();
        shown.passive = true;
    }

    if (subject)
        if (const auto forms = pronounForms.find(platform::toUtf8(subject->core.pieces.text()));
            forms != pronounForms.end() && subject->head && subject->head->pronoun && !subject->asks)
            owner = platform::fromUtf8(forms->second.second);
    English said;
    if (topic)
        said.say(topic->time ? Text() : Text(u"as for")).say(whole(*topic)).say(u",");
    Person person = Person::Third;
    if (form == ClauseForm::Relative && peek() && peek()->part == Part::Noun) { // "materials that were sent"
        Nominal described;
        described.head = peek();
        described.plural = peek(1) && peek(1)->suffix && isOneOf(peek(1)->base, {"たち", "達"});
        person = personOf(described);
    }
    if (subject) {
        person = personOf(*subject);
        const bool exists =
            verb == "be" && complement.empty() && !topic && form == ClauseForm::Finite && !asksComplement &&
            !subject->asks && // "銀行はありますか" asks for any
            (subject->particle == "が" || (ending.question && predicate.base == "ある" && parts.empty()));
        if (exists) {                                                 // "本がある": there is a book
            const bool isNone = std::exchange(shown.negative, false); // "there is no reason"
            English phrase = verbPhrase(predicate, shown, person, form, {});
            if (ending.question) { // "is there"
                said.say(phrase).say(u"there");
                asksNow = peek() && peek()->base == "。";
            } else {
                said.say(u"there").say(phrase);
            }
            if (isNone)
                said.say(u"no").say(subject->before).say(subject->core).say(subject->behind);
            else
                said.say(whole(*subject, true));
            subject.reset();
            for (const English& way : ways)
                said.say(way);
            for (auto part = parts.rbegin(); part != parts.rend(); ++part)
                said.say(part->particle.empty() ? Text() : prepositionFor(*part, verb, false),
                         part->particleWord)
                    .say(asObject(*part));
            owner = outerOwner;
            return said;
        }
        said.say(whole(*subject));
        if (form == ClauseForm::Finite && subject->particle == "は" && !ending.joint.empty())
            lastSubject = pronounFor(*subject);
        if (form == ClauseForm::Imperative)
            form = ClauseForm::Finite;
    } else if (form == ClauseForm::Finite && ending.together && !ending.question) {
        said.say(u"let's", predicate.number);
        form = ClauseForm::Imperative;
    } else if (form == ClauseForm::Finite && !(topic && topic->time)) {
        if (kind.omission > 0) { // "Take …", "Takes …"
            person = kind.omission == 2 ? Person::First : kind.omission == 3 ? Person::Plural : Person::Third;
            if (kind.omission == 1)
                form = ClauseForm::Imperative;
        } else {
            const bool isFeeling = isOneOf(lemmaOf(predicate), {"sorry", "happy", "glad", "sad", "busy",
                                                                "tired", "hungry", "sleepy", "lonely"});
            const bool isMyLoss = ending.passive && std::ranges::any_of(parts, [&](const Nominal& part) {
                                      return part.particle == "に" && isPerson(part);
                                  }); // 先生にほめられた
            const bool thing = (predicate.part != Part::Verb && !isFeeling) ||
                               (shown.passive && !isMyLoss) || // "It is cold"
                               isOneOf(verb, {"rain", "snow"}) ||
                               (!object && isOneOf(predicate.base,
                                                   {"かかる", "動作",   "作動",   "起動", "故障",    "始まる",
                                                    "終わる", "止まる", "壊れる", "届く", "起こる",  "落ちる",
                                                    "消える", "変わる", "増える", "減る", "決まる",  "開く",
                                                    "閉まる", "割れる", "切れる", "直る", "見つかる"}));
            const bool asksYou = ending.question && !thing && !ending.may && !ending.should &&
                                 !ending.together && kind.subject == u"I";
            const bool isMine = predicate.needsObject || isOneOf(verb, {"understand", "know"});
            const Text supplied = !speaker.empty()                  ? speaker
                                  : isOneOf(verb, {"rain", "snow"}) ? Text(u"it")
                                  : !lastSubject.empty() && !asksYou && !(lastSubject == u"it" && isMine) &&
                                          !isFeeling && !ending.byOthers
                                      ? lastSubject
                                  : asksYou                                             ? Text(u"you")
                                  : ending.byOthers && !ending.past && !ending.negative ? Text(u"you")
                                  : ending.byOthers                                     ? Text(u"they")
                                  : thing && kind.subject == u"I"                       ? Text(u"it")
                                                                                        : kind.subject;
            said.say(supplied);
            person = supplied == u"I"                                                 ? Person::First
                     : supplied == u"you" || supplied == u"we" || supplied == u"they" ? Person::Plural
                                                                                      : Person::Third;
        }
    }
    // "この機能は利用できる", "書類は提出しなければならない": a thing is used or handed in.
    const bool isThing = subject && subject->head && !subject->head->pronoun && !subject->head->name;
    if (isThing && !object && !ending.passive &&
        (shown.potential || shown.must || shown.need || shown.should || shown.shall) &&
        ((predicate.needsObject && !subject->head->person && !subject->head->group) ||
         isOneOf(verb, {"use",     "change",  "open",     "save",    "select", "buy", "print",
                        "delete",  "set",     "purchase", "confirm", "submit", "pay", "send",
                        "replace", "install", "return",   "speak",   "drink",  "eat", "read"})))
        shown.passive = true;
    const bool asksWho = subject && subject->asks;
    shown.question = shown.question && !asksWho; // "who wrote this"
    English question;
    bool asksObject = false;
    if (form == ClauseForm::Finite && (ending.question || isInside) && !asksWho) {
        if (object && object->asks) {
            asksObject = true;
            question = whole(*object);
            object.reset();
        } else {
            question = askedFor(parts);
        }
    }
    const bool invites = ending.invites && !subject && question.empty() && verb != "be" &&
                         !isOneOf(verb, {"understand", "know"}) && form == ClauseForm::Finite;
    English verbs;
    if (invites) { // 食べませんか
        Ending plain;
        verbs = English(u"would", predicate.number)
                    .say(u"like", predicate.number)
                    .say(verbPhrase(predicate, plain, person, ClauseForm::Infinitive, {}));
    } else {
        verbs = verbPhrase(having ? *having : predicate, shown, person, form, complement);
    }
    if (ending.question && form == ClauseForm::Finite) {
        said = asksWho ? said.say(verbs) : question.say(asked(said, verbs));
        if (peek() && peek()->base == "。")
            asksNow = true;
    } else {
        said = question.say(said).say(verbs);
    }
    const bool isForMe =
        (ending.request || predicate.base == "くださる" || (ending.byOthers && !ending.request)) &&
        form != ClauseForm::Relative && isOneOf(verb, {"tell", "teach", "show", "lend", "give", "send"}) &&
        (object || !style.object.empty() || verb == "tell") &&
        std::ranges::find(parts, "に", &Nominal::particle) == parts.end() &&
        std::ranges::find(parts, "へ", &Nominal::particle) == parts.end();
    if (agent) {
        said.say(asObject(*agent)).say(platform::fromUtf8(lemmaOf(predicate)), predicate.number);
    }
    const bool suppliesObject = !object && !style.object.empty() && verb != "tell" && verb != "teach";
    if (isForMe && kind.subject == u"I" && !suppliesObject)
        said.say(u"me", predicate.number);
    // "ご連絡ください": English names who is contacted.
    const bool needsPerson = isOneOf(verb, {"contact", "call", "inform", "notify"}) && !object &&
                             !shown.passive && std::ranges::none_of(parts, [](const Nominal& part) {
                                 return isOneOf(part.particle, {"に", "へ", "まで"});
                             });
    if (needsPerson && (ending.request || ending.offers || form == ClauseForm::Gerund) &&
        kind.subject == u"I")
        said.say(ending.offers && !ending.request && form == ClauseForm::Finite ? u"you"
                 : ending.please || form == ClauseForm::Gerund                  ? u"us"
                                                                                : u"me",
                 predicate.number);
    if (object && verb == "inform" && !isPerson(*object) && !shown.passive)
        said.say(ending.request ? u"us of" : u"you of", predicate.number);
    if (object) {
        said.say(verb == "wait" ? u"for" : u"");
        const bool indefinite =
            isOneOf(verb, {"have", "buy", "want", "make", "create", "write", "need", "purchase"});
        said.say(asObject(*object, indefinite));
    } else if (predicate.part == Part::Verb && form != ClauseForm::Relative && !style.object.empty() &&
               !shown.passive && !asksObject &&
               (predicate.needsObject || isOneOf(verb, {"use", "buy", "send"})) &&
               !isOneOf(verb, {"help", "call", "inform", "contact", "reply", "tell", "teach", "notify",
                               "support"})) {
        said.say(style.object);
        if (isForMe && suppliesObject && kind.subject == u"I") // "send it to me"
            said.say(u"to", predicate.number).say(u"me", predicate.number);
    }
    // The last one said comes first, but "from Monday to Friday" keeps its order.
    for (std::size_t i = 0; i + 1 < parts.size(); ++i)
        if (parts[i].particle == "から" && parts[i + 1].particle == "まで")
            std::swap(parts[i], parts[i + 1]);
    for (const English& way : ways)
        said.say(way);
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
        const bool isDifference =
            part->particle.empty() && part->head &&
            isOneOf(part->head->base, {"%", "％", "パーセント", "ポイント", "週間", "日間", "か月"}) &&
            isOneOf(verb, {"extend", "postpone", "increase", "rise", "fall", "decrease", "grow", "drop",
                           "decline"});
        const std::string when = part->head && part->time ? lemmaOf(*part->head) : std::string();
        if (shown.perfect && ending.progressive && isSpan(*part))
            said.say(u"for").say(whole(*part));
        else if (part->particle == "は" && when.ends_with("day") && when[0] < 'a') // 日曜日は
            said.say(u"on", part->particleWord).say(whole(*part));
        else if (isDifference) // "10%増加した"
            said.say(u"by", part->head->number).say(whole(*part));
        else if (part->particle.empty() || part->particle == "は" || part->particle == "も")
            said.say(asObject(*part));
        else if (shown.perfect && isStart(*part))
            said.say(u"since", part->particleWord).say(whole(*part));
        else if (shown.passive && part->particle == "に" && isPerson(*part)) // 誰かに割られた
            said.say(u"by", part->particleWord).say(asObject(*part));
        else
            said.say(prepositionFor(*part, verb, object.has_value()), part->particleWord)
                .say(asObject(*part));
    }
    owner = outerOwner;
    return said;
}

void Grammar::close(English done)
{
    text.say(done);
}

// "まだ届いていません": not yet, where "still" is meant otherwise.
bool Grammar::isYet(const JapaneseWord& adverb) const
{
    for (std::size_t i = 0; adverb.base == "まだ" && peek(i); ++i)
        if (peek(i)->predicate)
            return peek(i)->ending.negative;
    return false;
}

void Grammar::readSymbol()
{
    static const std::unordered_map<std::string, const char*> signs = {
        {"。", "."}, {"、", ","}, {"，", ","}, {"．", "."},  {"？", "?"},  {"！", "!"}, {"：", ":"},
        {"；", ";"}, {"（", "("}, {"）", ")"}, {"「", "\""}, {"」", "\""}, {"・", "/"}, {"　", ""}};
    const JapaneseWord& symbol = words[at++];
    if (std::exchange(asksNow, false)) {
        text.say(u"?", symbol.number);
        return;
    }
    const auto sign = signs.find(symbol.base);
    const bool comma = isOneOf(symbol.base, {"、", "，"});
    if (comma && (!arguments.empty() || !adverbs.empty())) // inside a clause English has none
        return;
    const bool ends = isOneOf(symbol.base, {"。", "．", "？", "！"});
    if (ends)
        for (Nominal& left : arguments) // a sentence without a verb
            text.say(whole(left));
    if (ends)
        arguments.clear();
    const Text written = sign == signs.end() ? symbol.surface : platform::fromUtf8(sign->second);
    const bool hasStop = !text.empty() && (text.pieces.list.back().text.ends_with(u'.') ||
                                           text.pieces.list.back().text.ends_with(u'?'));
    if (written != u"." || !hasStop) // "at 2 p.m."
        text.say(written, symbol.number);
}

// "背が高い人", but "会社が新しい薬を開発した": companies are not what medicine is new in.
bool Grammar::describesSubject() const
{
    const auto subject = std::ranges::find(arguments, "が", &Nominal::particle);
    return subject != arguments.end() && subject->head && !subject->head->person && !subject->head->group &&
           !subject->head->name && !subject->head->pronoun;
}

Pieces Grammar::sentence()
{
    while (const JapaneseWord* word = peek()) {
        const std::size_t before = at;
        switch (word->part) {
        case Part::Symbol:
            if (isOneOf(word->base, {"「", "［", "『", "[", "“"}) && beginsNoun(1))
                readNominal();
            else
                readSymbol();
            break;
        case Part::Determiner: {
            const auto known = determiners.find(word->base);
            modifier.say(known == determiners.end()
                             ? textOf(*word)
                             : English(platform::fromUtf8(known->second), word->number));
            determinedNext = known != determiners.end();
            asksNext = word->base == "どの";
            ++at;
            break;
        }
        case Part::Adverb:
            ++at;
            if (word->asks)
                questionWord = textOf(*word);
            else if (word->base == "もし" || word->base == "もしも")
                ; // the condition says it
            else if (word->base == "もっと" && peek() && peek()->adverbial)
                adverbs.push_back(comparative(textOf(words[at++])));
            else if (word->base == "もっと" && peek() && peek()->part == Part::Adjective &&
                     !peek()->predicate) {
                modifier.say(comparative(textOf(words[at++])));
            } else if (peek() && (peek()->part == Part::Adjective || peek()->part == Part::Adverb) &&
                       !beginsNoun(0))
                modifier.say(textOf(*word)); // "very good"
            else if (isParticle("しか"))     // 少ししか残っていない
                ++at, isOnly = true, adverbs.push_back(English(u"only").say(textOf(*word)));
            else if (isParticle("に") || isParticle("と"))
                ++at, adverbs.push_back(textOf(*word));
            else
                saysYet = isYet(*word),
                adverbs.push_back(saysYet ? English(u"yet", word->number) : textOf(*word));
            break;
        case Part::Conjunction:
        case Part::Interjection:
            if (word->base == "ようこそ" && !arguments.empty() &&
                isOneOf(arguments.back().particle, {"へ", "に"})) { // 東京へようこそ
                text.say(u"welcome to", word->number).say(whole(arguments.back()));
                arguments.pop_back();
            } else if (word->base == "いかが") { // 明日はいかがですか
                English proposed;
                for (const Nominal& part : std::exchange(arguments, {}))
                    proposed.say(whole(part));
                text.say(proposed.empty() ? u"how is it" : u"how about", word->number).say(proposed);
                asksNow = peek(1) && peek(1)->base == "。";
            } else if (word->base.starts_with("ありがとう") &&
                       !arguments.empty()) { // ご返信ありがとうございます
                Nominal reason = std::move(arguments.back());
                arguments.clear();
                if (!reason.determined && !reason.bare) {
                    reason.before = English(u"your").say(reason.before);
                    reason.determined = true;
                }
                text.say(u"thank you", word->number);
                for (const English& much : std::exchange(adverbs, {}))
                    text.say(much.pieces.text().starts_with(u"very") ? English(u"very much") : much);
                text.say(u"for").say(whole(reason));
            } else {
                text.say(textOf(*word));
            }
            ++at;
            if (peek() && peek()->part == Part::Symbol)
                readSymbol();
            break;
        case Part::Adjective:
            if (word->base == "詳しい" && isParticle("は", 1)) { // 詳しくは
                text.say(u"for details,", word->number);
                at += 2;
            } else if (word->adverbial) { // 良くなる
                const bool compares =
                    std::ranges::find(arguments, "より", &Nominal::particle) != arguments.end();
                adverbs.push_back(compares ? comparative(textOf(*word)) : textOf(*word));
                ++at;
            } else if (!word->predicate && beginsNoun(1) && !describesSubject()) {
                modifier.say(textOf(*word));
                ++at;
            } else if (word->base == "気軽" && isParticle("に", 1)) { // お気軽にお問い合わせください
                feelsFree = true;
                at += 2;
            } else if (!word->predicate && isParticle("に", 1)) { // 簡単に
                adverbs.push_back(adverbOf(textOf(*word)));
                at += 2;
            } else {
                readPredicate();
            }
            break;
        case Part::Verb:
            readPredicate();
            break;
        case Part::Particle:
            ++at; // left over
            break;
        default:
            readNominal();
        }
        if (at == before)
            ++at;
    }
    for (const Nominal& left : arguments)
        text.say(whole(left));
    for (const English& left : adverbs)
        text.say(left);
    text.say(modifier).say(details);
    return std::move(text.pieces);
}

} // namespace translation::je
