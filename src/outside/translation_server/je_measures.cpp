// Reads numbers, what they count, and the limits behind them.
#include "outside/translation_server/je_nouns.h"

#include "outside/translation_server/english_tokens.h"
#include "outside/translation_server/je_countless.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// Behind a number with its unit: "30 days or more", "about 30 days"
struct Limit
{
    // Compared for equality with the whole base of the next word, so 前 does not catch 前後 and 程
    // does not catch 程度. Every spelling that is to be understood needs a row of its own, as ごろ and
    // 頃 have.
    std::string_view japanese;
    // Said on the two sides of the amount: 以内 fills the first for "within 30 days", 以上 the second
    // for "30 days or more", 引き both for "a 20% discount". 分 and 間 leave both empty, so they are
    // consumed without adding a word.
    std::u16string_view before, behind;
    // readLimit copies this into isRepeated of the noun, unless one of its special cases for 前, 後
    // and the like has returned earlier.
    bool isFree; // "within 30 days" needs no preposition
};
// The order of the rows does not matter, since no word has two. 前, 後 and ずつ have more meanings
// than a row can hold: readLimit handles those first and falls back on the words given here.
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
                            {"近く", u"nearly", u"", false},
                            {"引き", u"a", u"discount", false},
                            {"増し", u"", u"extra", false},
                            {"台", u"the", u"range", false},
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
                            {"過ぎ", u"after", u"", false},
                            {"前", u"", u"ago", true},
                            {"後", u"", u"later", true},
                            {"先", u"", u"ahead", true},
                            {"だけ", u"only", u"", false},
                            {"のみ", u"only", u"", false},
                            {"分", u"", u"", false},
                            {"間", u"", u"", false}};

// 第2章 is "Chapter 2"; nothing for what is counted, as in 第3世代.
std::u16string_view numberedPart(std::string_view unit)
{
    // readOrdinal takes an empty answer as the sign to say an ordinal instead, so a row added here
    // turns 第3 with that unit from "3rd" into a name with a number behind it.
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"条", u"Article"}, {"章", u"Chapter"},         {"節", u"Section"}, {"項", u"Paragraph"},
        {"号", u"Item"},    {"号議案", u"Agenda Item"}, {"部", u"Part"},    {"巻", u"Volume"}};
    return valueFor(parts, unit);
}

// 契約書二通, 資料五部: copies of it. 手紙が三通: three letters
bool isCopied(const JapaneseWord& unit, const JapaneseWord& thing)
{
    // Matched as endings, so that compounds are caught too: 売買契約書 ends with 契約書, and 許可証 with 証.
    static constexpr std::string_view written[] = {"契約書", "本書", "覚書", "協定書", "証書", "正本",
                                                   "副本",   "写し", "謄本", "抄本",   "票",   "証明書",
                                                   "念書",   "書類", "書面", "本状",   "証",   "証文"};
    // 部 means copies whatever the thing is. 通 also counts letters and messages, so it needs one of
    // the documents above; otherwise 手紙が三通 would become copies of a letter.
    return unit.base == "部" || (unit.base == "通" && std::ranges::any_of(written, [&](std::string_view end) {
                                     return thing.base.ends_with(end);
                                 }));
}

bool isGroupOfPeople(const JapaneseWord& noun)
{
    // Asked when 人 or 名 stands before the noun with の: the number then tells the size of one
    // group, "a team of 10 people", and not how many groups there are. The whole base must match,
    // so a compound of these words does not count.
    return isOneOf(noun.base, {"チーム", "グループ", "班",     "組織",        "部署", "会社",   "劇団",
                               "部隊",   "バンド",   "団体",   "クラス",      "体制", "集団",   "列",
                               "行列",   "委員会",   "家族",   "村",          "町",   "事務所", "一行",
                               "編成",   "サークル", "合唱団", "オーケストラ"});
}

bool isAction(const JapaneseWord& thing) // 工事が3件
{
    // 情報 and 荷物 stay things even if they are marked as actions. Without the exception pieceOf
    // would give up on them, and they could not become "2 pieces of" something.
    return thing.action && !isOneOf(thing.base, {"情報", "荷物"});
}

// What tells how much of a stuff there is, or how heavy or large a thing is
bool isWeight(std::string_view unit)
{
    // Upper and lower case are listed side by side, because the comparison is exact and texts
    // write both L and l.
    return isOneOf(unit, {"グラム", "キログラム", "トン", "リットル", "ミリリットル", "g", "kg", "mg", "t",
                          "L", "l", "ml", "mL", "cc", "dl", "dL"});
}

// "sheets" for 紙を10枚, "slices" for パンを2枚: of what English cannot count; empty for all else
Text pieceOf(const JapaneseWord& thing, const JapaneseWord& unit, bool isSingle)
{
    // The test for what cannot be counted is made on the English word, since the need for "sheets
    // of" comes from English grammar and not from the Japanese counter.
    const std::string lemma = lemmaOf(thing);
    // 論文 and 用紙 can both end in "paper" in English. The Japanese ending tells them apart: without
    // 紙 it is a paper that one writes, which takes a plain plural.
    const bool isCounted = // 論文を一本, コップを二つ
        thing.time || (lemma.ends_with("paper") && !thing.base.ends_with("紙")) ||
        isOneOf(thing.base, {"コップ", "グラス", "日時", "眼鏡", "回数", "アイロン"});
    // The callers read an empty result as "say no piece word", and most of them then put the noun
    // itself into the plural. So everything that has a plural of its own has to leave here.
    if (!isCountless(lemma) || isCounted || thing.person || thing.group || isAnimal(thing.base) ||
        isAction(thing))
        return {};
    // Asked before the piece is chosen, since a drink would otherwise end as "2 pieces of coffee".
    // With 本 the same drink goes on and becomes a bottle.
    const bool isServed = // コーヒーを二つ: "two coffees"
        unit.base == "つ" && (isOf(thing, "Drink") || isOneOf(thing.base, {"ラーメン", "うどん", "そば"}));
    if (isServed)
        return {};
    const bool isFlat = unit.base == "枚";
    // The first match wins, so bread and food counted with 枚 are slices before sheets are
    // considered. Whatever has no fitting row is a "piece", hence the result is not empty from
    // here on.
    const Text piece = isFlat && (isOf(thing, "Food") || thing.base.ends_with("パン")) ? u"slice"
                       : isFlat && isOneOf(thing.base, {"紙", "用紙", "ガラス", "色紙", "板紙", "和紙",
                                                        "画用紙", "コピー用紙", "段ボール", "布", "紙やすり"})
                           ? u"sheet"
                       : unit.base == "本" && isOf(thing, "Drink") ? u"bottle"
                                                                   : u"piece";
    // A plain "s" is enough because slice, sheet, bottle and piece are all regular. A new word
    // above has to be regular too.
    return isSingle ? piece : piece + u"s";
}

// Tells the year 1900年 from a length of time such as 30年. It judges the form alone; readMeasure
// still looks at the next word, because 1000年間 is a length in spite of its four digits.
bool isYearNumber(const JapaneseWord& unit, const JapaneseWord& number, const Text& digits)
{
    // Both the written number and its western form must have four characters. 400万 has four as
    // written but more once it is turned into digits; 千九百 has only three as written; 12.5 has four
    // in both and falls to the test for the point.
    constexpr std::size_t Digits = 4; // 1900, but 400万
    return unit.base == "年" && number.surface.size() == Digits && digits.size() == Digits &&
           digits.find(u'.') == Text::npos;
}

} // namespace

// 前から2番目の席, 前から三列目: "from the front"; empty where no side stands before it
static English sideBefore(std::vector<Nominal>& arguments)
{
    static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {
        {"前", u"the front"}, {"後ろ", u"the back"},  {"上", u"the top"},     {"下", u"the bottom"},
        {"左", u"the left"},  {"右", u"the right"},   {"手前", u"the front"}, {"奥", u"the back"},
        {"端", u"the end"},   {"先頭", u"the front"}, {"最後", u"the end"},   {"一番上", u"the top"}};
    // The tests for an empty list and for a missing head come first, because the search reads the
    // base of that head. A failed test gives the end of the table, the same as a word that is no
    // side.
    const auto side = !arguments.empty() && arguments.back().particle == "から" && arguments.back().head
                          ? std::ranges::find(sides, std::string_view(arguments.back().head->base),
                                              [](const auto& row) { return row.first; })
                          : std::end(sides);
    if (side == std::end(sides))
        return {};
    // Built while the argument is still in the list, since its particle and head supply the word
    // numbers; the removal has to come after it.
    const English from = English(u"from", arguments.back().particleWord)
                             .say(Text(side->second), arguments.back().head->number);
    // The side now belongs to the ordinal. Left in the list, it would be there a second time for
    // the rest of the sentence: "from the front" both at the seat and at the verb.
    arguments.pop_back();
    return from;
}

// 第3条, 第3世代
bool Grammar::readOrdinal(Nominal& noun)
{
    // Leaves the position alone unless a number follows 第, so a caller can try another reading of
    // the same word.
    if (words[at].base != "第" || !peek(1) || peek(1)->part != Part::Number)
        return false;
    const JapaneseWord& number = words[at + 1];
    const Text digits = westernNumber(number.surface);
    const std::u16string_view part = peek(2) ? numberedPart(peek(2)->base) : std::u16string_view();
    // Past 第 and the number; from here peek() is the unit, and may be null at the end of the
    // sentence.
    at += 2;
    // A heading opens the text: nothing is said yet, no argument waits, and a gap in the source
    // parts the unit from the next noun. 第1条第2項 is no heading, since another 第 follows, and 第1条の
    // has no noun next.
    const bool isHeading = !part.empty() && text.empty() && arguments.empty() && peek(1) && // 第1条　甲は
                           peek(1)->part == Part::Noun && peek(1)->base != "第" &&
                           peek(1)->place.start > peek()->place.end();
    // The heading goes straight into the text, closed with a period. False is returned although
    // the position has moved: no noun was read, and reading can go on with the first word of the
    // clause itself.
    if (isHeading) {
        text.say(Text(part), peek()->number).say(digits, number.number).say(u".");
        ++at;
        return false;
    }
    // Nothing to name, so 第3世代 starts with the ordinal alone. The unit 世代 is not consumed here and
    // is left for the caller to read as the noun.
    if (part.empty()) {
        noun.core.say(ordinal(digits), number.number);
        noun.head = &number;
        noun.behind.say(sideBefore(arguments));
        // In 第3回定例会議 the ordinal already says what 回 means, so it is skipped when a full noun
        // follows. A suffix behind it keeps 回 in place.
        if (peek() && peek()->base == "回" && peek(1) && peek(1)->part == Part::Noun && !peek(1)->suffix)
            ++at; // 第3回定例会議
        return true;
    }
    // Here the unit is consumed and becomes the head, while its English name goes in front of the
    // number: "Article 3".
    noun.head = &words[at++];
    noun.core.say(Text(part), noun.head->number).say(digits, number.number);
    // A numbered part is a name, which takes no article.
    noun.bare = true;
    return true;
}

// 価格表と見本を二、三点: "the price list and 2 or 3 samples"
static bool countLast(Nominal& counted, const English& count)
{
    // A copy, because counted.core is replaced at the end while the iterators below still point
    // into the list.
    const std::vector<Piece> pieces = counted.core.pieces.list;
    // Searched from the back, so that in "a, b and c" the number goes to the last member.
    const auto link = std::ranges::find(pieces.rbegin(), pieces.rend(), Text(u"and"), &Piece::text);
    // False leaves the noun unchanged, and the caller then puts the number in front of the whole
    // phrase.
    if (!counted.bare || link == pieces.rend())
        return false;
    English all;
    // The base of a reverse iterator points one behind the element it found, so this is the first
    // piece after "and", and "and" itself is copied with the first part.
    const auto last = link.base(); // behind "and"
    // Blanks are pieces of their own, and say() sets new ones between words. Copying the old ones
    // too would double them.
    for (auto piece = pieces.begin(); piece != last; ++piece)
        if (piece->text != u" ")
            all.say(piece->text, piece->word);
    all.say(count);
    // The article of the last member gives way to the number: "the price list and a sample" with
    // "2 or 3" becomes "the price list and 2 or 3 sample". The plural is made by the caller.
    for (auto piece = last; piece != pieces.end(); ++piece)
        if (!isOneOf(platform::toUtf8(piece->text), {" ", "the", "a", "an"}))
            all.say(piece->text, piece->word);
    counted.core = std::move(all);
    return true;
}

// 本や雑誌: what is counted is one or the other
static bool isOfSeveralKinds(const std::vector<JapaneseWord>& words, const JapaneseWord& last)
{
    // The reference must be to an element of the same vector, since the walk goes back by pointer
    // until its first word. A copy of the word would compare unrelated addresses.
    const JapaneseWord* word = &last;
    // Goes to the start of a compound, so that や is also found before a noun made of several
    // words.
    while (word > words.data() && (word - 1)->part == Part::Noun)
        --word;
    // Needs at least one word before や. For 本, や, 雑誌 the pointer stands on index 2, や is index 1,
    // which lies above 0, and the answer is true.
    return word - 1 > words.data() && (word - 1)->part == Part::Particle && (word - 1)->base == "や";
}

// "猫を二匹飼う" is "keep 2 cats": the number belongs to the noun before it.
bool Grammar::countBefore(const Nominal& number, const Unit& unit, bool isSingle)
{
    // しか comes with a negative verb, where English says "only" with a positive one. So wherever
    // "only" is said for it below, isOnly is set as well and the particle is skipped.
    const bool isOnlyThat = isParticle("しか"); // 卵が一つしか残っていない
    const bool isAll = isParticle("とも");      // 電池は2本とも交換する
    // The limit reads as "up to" when the noun is what is counted. 会員は五個まで買える fails because
    // members are persons and 個 does not count persons; with 増やす or 絞る the number is the goal of a
    // change and not a limit.
    const bool isMost = // 紙を50枚まで入れる, but 会員は五個まで買える and 数量を500個まで増やす
        isParticle("まで") && peek(1) && peek(1)->part == Part::Verb && peek(1)->predicate &&
        !arguments.empty() && arguments.back().head &&
        arguments.back().head->person == isOneOf(number.head->base, {"人", "名"}) &&
        !isOneOf(peek(1)->base,
                 {"増やす", "減らす", "増える", "減る", "絞る", "下げる", "上げる", "だ", "です", "である"});
    // Such a word is a noun by its part of speech but acts as the verb. Without this test
    // beginsNoun would make the number look as if it belonged to the noun behind it.
    const bool isAsked = // 日を三つほどお知らせください
        peek() && peek()->predicate && peek()->part == Part::Noun && peek()->action;
    // A length of 0 means that the pronoun has no characters in the source. It was put in and does
    // not claim the number before it.
    const bool isPut = peek() && peek()->pronoun && peek()->place.length == 0; // 本を2冊くらい読んであげる
    const bool isSaidTwice = // 写しを一部をお渡しします, as a set phrase leaves it
        isParticle("を") && !arguments.empty() && arguments.back().particle == "を" &&
        peek()->place.length == 0;
    // The number is alone when nothing behind it can take it: no noun that it would describe, no
    // conjunction that goes on with a second number, and no particle except those handled below.
    const bool isAlone =
        peek() && (!beginsNoun(0) || isAsked || isPut) &&
        peek()->part != Part::Conjunction && // 10名または20名です
        (peek()->part != Part::Particle || isParticle("と") || isOnlyThat || isAll || isMost || isSaidTwice);
    if (!isAlone || arguments.empty() || number.head->predicate || peek()->base == "満たない")
        return false;
    const bool countsPeople = isOneOf(number.head->base, {"人", "名"});
    // Starts with the nearest argument and steps back over places and times: in 会員は全国に5千人いる it
    // passes 全国に and stops at 会員は, so it is the members that are 5,000.
    auto thing = arguments.end() - 1; // 会員は全国に5千人いる
    while (thing != arguments.begin() && !number.isRepeated &&
           isOneOf(thing->particle, {"に", "で", "から", "まで"}) &&
           (unit.kind == Unit::Thing || unit.kind == Unit::Amount))
        --thing;
    const bool isFar = thing != arguments.end() - 1;
    // A noun farther away gets the number only if it is a plain one: no name, no pronoun, not yet
    // determined, and a person exactly when the counter counts persons. Else the nearest argument
    // is taken again.
    const bool isTheirNumber = isFar && isOneOf(thing->particle, {"が", "を", "は", "も"}) && thing->head &&
                               !thing->head->name && !thing->head->pronoun && !thing->determined &&
                               (thing->head->person == countsPeople);
    if (isFar && !isTheirNumber)
        thing = arguments.end() - 1;
    const JapaneseWord* deed = nextPredicate();
    // With these verbs the number is the difference between two sides. Given to the noun, it would
    // say that there are 2,000 newcomers.
    const bool isMargin = deed && isOneOf(deed->base, {"上回る", "下回る", "リード", "引き離す", "勝る"});
    if (isMargin) // 新人を約2千票上回る: by so many
        return false;
    // A reference into the list of arguments, valid because nothing is added to or removed from
    // that list below.
    Nominal& counted = *thing;
    // Money and time are not counted by the unit but measured by it, so the amount replaces the
    // noun altogether: "only 1,000 yen" and not "only 1,000 yen of money".
    if (isOnlyThat && counted.head && isOneOf(counted.particle, {"が", "は"}) &&
        isOneOf(counted.head->base, {"お金", "金", "現金", "時間", "残高", "貯金"})) { // お金が千円しかない
        counted.become(English(u"only", peek()->number).say(number.core));
        counted.plural = !isSingle;
        isOnly = true;
        ++at;
        return true;
    }
    // Limited to stuff that is cut to length and to units of length, so that a measure beside
    // another object does not become "10 centimeters of" it.
    const bool isLength = // 糸を10センチほど残す
        unit.kind == Unit::Measure && counted.particle == "を" && counted.head && counted.behind.empty() &&
        isOneOf(number.head->base, {"センチ", "メートル", "センチメートル", "ミリ", "cm", "m"}) &&
        isOneOf(counted.head->base, {"糸", "毛糸", "布", "ひも", "紐", "テープ", "ロープ", "リボン", "生地",
                                     "コード", "ケーブル", "針金", "ワイヤー"});
    if (isLength) {
        counted.core =
            English(number.before).say(number.core).say(u"of").say(counted.before).say(counted.core);
        // These words have just been built into the core. Kept here as well, they would be said
        // twice.
        counted.before = {};
        counted.bare = true;
        return true;
    }
    // From here on the number is taken to count the noun. Measures, floors, room numbers and
    // suffixes do not, and are left to the caller.
    if (unit.kind != Unit::Thing && unit.kind != Unit::Amount)
        return false;
    // Finds whichever comes first, the next predicate or the same particle again.
    const auto next = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), [&](const JapaneseWord& word) {
            return word.predicate || (word.part == Part::Particle && word.base == counted.particle);
        });
    // In 賛成は8名、反対は2名であった the second は comes before any predicate. The comma then closes a
    // statement of its own, "8 in favor", and the number must not move in front of 賛成.
    const bool isEquation = isComma() && counted.particle == "は" && next != words.end() &&
                            !next->predicate; // 賛成は8名、反対は2名であった
    if (isEquation)
        return false;
    if (!isOneOf(counted.particle, {"が", "を", "は", "も"}) || counted.time || counted.core.empty() ||
        counted.head->pronoun || counted.head->base.ends_with("数")) // 従業員数は50名となった
        return false;
    if (isAll) {
        const bool isPair = number.core.pieces.text().starts_with(u"2");
        counted.before =
            English(isPair ? Text(u"both") : u"all " + number.core.pieces.list.front().text, peek()->number)
                .say(counted.before);
        counted.determined = true;
        makePlural(counted);
        ++at;
        return true;
    }
    // The noun keeps its own article or "this" behind "of": "2 copies of this document". A bare
    // noun, such as a list or a name, goes on to the general case.
    if (isCopied(*number.head, *counted.head) && !counted.bare) { // 本書を二通
        counted.become(English(number.core).say(u"of").say(whole(counted)));
        counted.plural = !isSingle;
        return true;
    }
    const Text said = English(counted.before).say(counted.core).pieces.text();
    // Nothing can be counted in front of "this" or "the same", so the number goes outside: "2 of
    // the same one" and not "2 the same ones".
    if (said.starts_with(u"this ") || said.starts_with(u"the same ")) {      // 同じものを二つ
        counted.become(English(number.core).say(u"of").say(whole(counted))); // 本製品を2台以上
        counted.plural = !isSingle;
        return true;
    }
    // Takes a core such as "3 cups per day" apart, because the noun has to go between the two: "3
    // cups of" before coffee, "per day" behind it.
    English count, rate; // "3 cups of coffee" "per day"
    for (const Piece& piece : number.core.pieces.list) {
        // Once the first of these words is met, all later pieces go to the rate. Pieces that stem
        // from the counter are dropped for things, since the noun replaces them, but kept for
        // amounts, where "cups" must be said.
        if (!rate.empty() || isOneOf(platform::toUtf8(piece.text), {"per", "every", "each"}))
            rate.say(piece.text == u" " ? Text() : piece.text, piece.word);
        else if (piece.text != u" " && // "3 books", not "3 copies books"
                 (piece.word != number.head->number || unit.kind == Unit::Amount))
            count.say(piece.text, piece.word);
    }
    if (!number.before.empty()) // 切手を約500枚
        count = English(number.before).say(count);
    // Goes behind the noun before any of the returns below, so the rate is kept whichever way the
    // count is placed.
    counted.behind.say(rate);
    // A noun that is already plural has shown that English counts it, so no piece word is looked
    // for.
    const Text piece = unit.kind == Unit::Thing && counted.head && !counted.plural
                           ? pieceOf(*counted.head, *number.head, isSingle)
                           : Text();
    // For an amount the unit is already in the count and the piece is empty, which leaves just
    // "of" to add: "3 cups of". For things the piece comes first: "10 sheets of".
    if (unit.kind == Unit::Amount || !piece.empty())
        count.say(piece).say(u"of");
    if (isOnlyThat) {
        count = English(u"only", peek()->number).say(count);
        isOnly = true;
        ++at;
    }
    if (isMost) {
        count = English(u"up to", peek()->number).say(count);
        ++at;
    }
    // The number covers both kinds together. In front of the last noun it would read as the number
    // of magazines alone, so it goes behind: "old books and magazines, 20 in total".
    if (!isSingle && isOfSeveralKinds(words, *counted.head)) { // 古い本や雑誌を20冊: of both together
        counted.behind.say(u",").say(count).say(u"in total");
        return true;
    }
    if (countLast(counted, count)) { // 価格表と見本を二、三点
        // With a clause behind the noun, the plural could fall on the wrong word, so it is not
        // made.
        const bool isDescribed = counted.core.pieces.text().find(u" that ") != Text::npos; // behind it
        if (!isSingle && unit.kind == Unit::Thing && !isDescribed)
            makePlural(counted);
        return true;
    }
    // The count goes ahead of whatever stood before the noun, and being marked as determined keeps
    // an article from being added.
    counted.before = count.say(counted.before);
    counted.determined = true;
    // A container or a pair holds several of the thing, so the noun is plural even after one: "a
    // pack of eggs". What cannot be counted stays as it is.
    const bool isOfMany = // "2 pairs of socks", "a pack of eggs", but "3 slices of cake"
        isOneOf(number.head->base, {"足", "膳", "房", "パック", "袋", "箱", "束", "種類", "種"}) &&
        !isCountless(counted);
    if ((!isSingle && unit.kind == Unit::Thing && piece.empty()) || isOfMany)
        makePlural(counted);
    return true;
}

// 学生三人が is "3 students", 本書二通を "2 copies of this document".
bool Grammar::countSelf(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    // The position is at the counter, which the caller has checked; the null test has been made
    // there.
    const JapaneseWord& unit = *peek();
    const Unit* known = unitOf(unit.base);
    const bool isCount = known && (known->kind == Unit::Thing || known->kind == Unit::Amount);
    const bool isListed = // 小麦粉100グラムとバター50グラム
        isParticle("と", 1) || isParticle("や", 1) || isComma(1);
    // The count has to close the noun phrase. Without one of these particles the number could
    // belong to what follows. に is accepted for persons alone, since after a thing it often marks
    // a place or a goal.
    const bool hasRole = isParticle("を", 1) || isParticle("が", 1) || isParticle("は", 1) || isListed ||
                         isParticle("で", 1) || isParticle("のうち", 1) || isParticle("を対象に", 1) ||
                         isParticle("しか", 1) || (isParticle("に", 1) && noun.head && noun.head->person);
    if (!noun.head || noun.core.empty() || noun.time || !isCount || !hasRole || noun.head->part != Part::Noun)
        return false;
    // Nothing has been changed up to here, so each earlier return leaves the number to be read
    // another way. The particle behind the counter is left for the caller.
    ++at;
    // An amount or a copy is said by name, "2 copies of", and so needs no piece word. For the rest
    // the counter itself is not said: 学生三人 is "3 students" and not "3 persons students".
    const bool hasName = known->kind == Unit::Amount || isCopied(unit, *noun.head);
    const Text piece = hasName ? Text() : pieceOf(*noun.head, unit, isOne(digits));
    // Tells the number of the whole phrase, which follows the copies or pieces: "2 copies of this
    // document" is plural though the document is one.
    noun.plural = (hasName || !piece.empty()) && !isOne(digits);
    English count(digits, number.number);
    if (!piece.empty()) // 紙10枚
        count.say(piece, unit.number).say(u"of");
    else if (hasName)
        count.say(platform::fromUtf8(isOne(digits) ? known->one : known->many), unit.number).say(u"of");
    else if (!isOne(digits))
        makePlural(noun);
    // Japanese puts the count behind the noun; here it moves to the front, ahead of a "this" that
    // may stand there.
    noun.before = count.say(noun.before);
    noun.determined = true;
    return true;
}

// 19世紀末, 16世紀の初め: "the end of the 19th century"
bool Grammar::readCentury(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    // Each text must run on into an ordinal with "century", so the article is part of it: "the
    // early" and "19th century". The decades below have a table of their own, where the article is
    // set apart.
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"末", u"the end of the"},          {"初め", u"the early"},
        {"はじめ", u"the early"},           {"初頭", u"the early"},
        {"前半", u"the first half of the"}, {"後半", u"the second half of the"},
        {"半ば", u"the middle of the"},     {"中頃", u"the middle of the"},
        {"中ごろ", u"the middle of the"},   {"以降", u"from the"}};
    // Leaves out the case where a noun has been read before the number, as the core is overwritten
    // here.
    if (noun.core.empty() && peek() && peek()->base == "年代") { // 1990年代半ば
        static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
            {"前半", u"early "}, {"初め", u"early "}, {"初頭", u"early "}, {"半ば", u"mid-"},
            {"中頃", u"mid-"},   {"後半", u"late "},  {"末", u"late "}};
        // How far the part of the decade is from 年代: one word in 1990年代半ば, two in 1990年代の半ば, where
        // の stands between.
        const std::size_t of = isParticle("の", 1) ? 2 : 1;
        // A decade with no part named behind it is still a decade: the search then ends at the end
        // of the table and the result is "the 1990s".
        const auto part =
            std::ranges::find(parts, peek(of) ? std::string_view(peek(of)->base) : std::string_view(),
                              [](const auto& row) { return row.first; });
        noun.core = English(u"the", peek()->number);
        if (part != std::end(parts))
            noun.core.say(Text(part->second) + digits + u"s", number.number);
        else
            noun.core.say(digits + u"s", number.number);
        noun.head = peek();
        noun.time = noun.bare = true;
        // Without a part just 年代 is consumed and the rest stays. With one it is two words for
        // 1990年代半ば and three with の.
        at += part == std::end(parts) ? 1 : of + 1;
        return true;
    }
    // 世紀末 may come as a single word, which is the century and its end at once.
    const bool isOver = peek() && peek()->base == "世紀末";
    if (!noun.core.empty() || !(isOver || (peek() && peek()->base == "世紀" && peek(1))))
        return false;
    // 0 points at 世紀末 itself, 1 at the word behind 世紀, 2 at the word behind の. The name and the
    // number of words consumed both depend on it.
    const std::size_t behind = isOver ? 0 : isParticle("の", 1) ? 2 : 1;
    const std::string_view named = isOver         ? std::string_view("末")
                                   : peek(behind) ? std::string_view(peek(behind)->base)
                                                  : std::string_view();
    const auto part = std::ranges::find(parts, named, [](const auto& row) { return row.first; });
    // A century with no known part, such as 19世紀の画家, is not handled here and stays an ordinary
    // measure.
    if (part == std::end(parts))
        return false;
    noun.core = English(Text(part->second), peek(behind)->number)
                    .say(ordinal(digits), number.number)
                    .say(u"century", peek()->number);
    noun.head = peek(behind);
    noun.time = noun.bare = true;
    at += behind + 1;
    return true;
}

// 国道16号線, 県道24号: "National Route 16"
bool Grammar::readRoad(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    static constexpr std::pair<std::string_view, std::u16string_view> roads[] = {
        {"国道", u"National Route"},   {"県道", u"Prefectural Road"}, {"都道", u"Metropolitan Road"},
        {"府道", u"Prefectural Road"}, {"市道", u"City Road"},        {"町道", u"Town Road"}};
    // The road stands two words back, before the number, so at least two words must have been
    // consumed before it can be looked at.
    if (at < 2 || !peek() || !isOneOf(peek()->base, {"号線", "号"}))
        return false;
    const auto road = std::ranges::find(roads, earlier(2).base, [](const auto& row) { return row.first; });
    if (road == std::end(roads))
        return false;
    // Replaces the core instead of adding to it, since the road has been read as a noun already
    // and would otherwise be said twice.
    noun.core = English(Text(road->second), earlier(2).number).say(digits, number.number);
    noun.bare = true;
    noun.head = &earlier(2);
    ++at;
    return true;
}

// 30代の男を逮捕した: what happened to one, while 30代の女性に人気だ tells of many
static bool isOneOfAge(const std::vector<JapaneseWord>& words, std::size_t noun)
{
    if (noun + 1 >= words.size() || words[noun + 1].part != Part::Particle ||
        !isOneOf(words[noun + 1].base, {"が", "を", "は", "に"}))
        return false;
    // The main verb of a Japanese sentence comes last, so the search runs from the back.
    const auto last =
        std::find_if(words.rbegin(), words.rend(), [](const JapaneseWord& word) { return word.predicate; });
    // With no predicate at all this is true, and that also protects the last line: it looks at the
    // ending only after this has been found false.
    const bool isOfMany = last == words.rend() ||
                          isOneOf(last->base, {"多い", "少ない", "増える", "減る", "集まる", "占める", "参加",
                                               "訪れる", "募集", "答える", "回答", "並ぶ", "支持", "目立つ"});
    // 男 and 女 are taken as one person whatever the verb is. The politer 男性 and 女性 may be a whole
    // group, so they need a past event and a verb that does not speak of crowds.
    return isOneOf(words[noun].base, {"男", "女"}) ||
           (isOneOf(words[noun].base, {"男性", "女性"}) && !isOfMany && last->ending.past);
}

static std::u16string_view ownerOfAge(std::string_view noun)
{
    // Called just for the nouns that isOneOfAge accepts, all of which begin with 女 or 男, so the
    // second answer is the one for men.
    return noun.starts_with("女") ? u"in her" : u"in his";
}

// Special phrases are tried first, the general measure after them, a bare number last. IsTaken is
// the answer once the content has been handed on to the next noun, the arguments or the adverbs;
// the noun itself is then not to be used any further.
Grammar::Progress Grammar::readNumber(Nominal& noun)
{
    const JapaneseWord& word = words[at++];
    const Text figures = westernNumber(word.surface);
    // "a few" brings its own article, which would give "the past a few years".
    const bool isOfSpan = // 過去数年: "the past few years"
        figures == u"a few" &&
        (noun.before.pieces.text().ends_with(u"past") || noun.before.pieces.text().ends_with(u"next"));
    const Text digits = isOfSpan ? Text(u"few") : figures;
    // A true answer has moved the position past the phrase, so earlier(1) is its last word. If
    // that word carries です, the phrase is the predicate of the sentence.
    if (readCentury(noun, word, digits))
        return earlier(1).predicate ? readPredicateOf(noun) : Progress::Ends;
    if (readRoad(noun, word, digits))
        return earlier(1).predicate ? readPredicateOf(noun) : Progress::GoesOn;
    // The noun behind の is needed because the age is kept for it in details. Numbers that do not
    // end in 0 are no decade of life.
    if (peek() && peek()->base == "代" && digits.ends_with(u'0') && isParticle("の", 1) && beginsNoun(2)) {
        // 20代から has been read as an argument before this. Its last piece is "20s", taken from
        // "people in their 20s", which gives "in their 20s to 40s".
        const bool isRange = !arguments.empty() && arguments.back().particle == "から" &&
                             arguments.back().head && arguments.back().head->base == "代";
        const bool isOne = !isRange && isOneOfAge(words, at + 2);
        details = English(
            Text(isOne ? ownerOfAge(peek(2)->base) : u"in their")); // 三十代の女性, 20代から40代の会社員
        if (isRange) {
            details.say(arguments.back().core.pieces.list.back().text, arguments.back().particleWord)
                .say(u"to");
            // The first age is now part of the details, and would otherwise remain as a "from" of
            // the verb.
            arguments.pop_back();
        }
        details.say(digits + u"s", word.number).say(noun.behind);
        // Several persons share the age unless it was found to be one, so the coming noun is told
        // to be plural: "women in their 30s" but "a man in his 30s".
        pluralNext = !isOne;
        at += 2;
        return Progress::IsTaken;
    }
    // Three digits or more make a flight number. With fewer, 3便 can also be the number of flights,
    // and is left to the readers below.
    const bool isFlight = peek() && peek()->base == "便" && digits.size() > 2;
    if (isFlight) { // 東京行き302便
        const JapaneseWord& flight = words[at++];
        noun.core.say(u"Flight", flight.number).say(digits, word.number);
        noun.head = &flight;
        noun.bare = true;
        return flight.predicate ? readPredicateOf(noun) : Progress::GoesOn;
    }
    if (peek() && peek()->counter && !peek()->predicate && countSelf(noun, word, digits))
        return Progress::Ends;
    // The topic with は is what the sentence counts, and the noun before the number says what kind
    // they are: 対象は会社員1,000人である gives "1,000 office workers" as the predicate.
    const bool isCountedEnd = // 対象は会社員1,000人である
        peek() && peek()->counter && peek()->predicate && noun.head && noun.head->part == Part::Noun &&
        !noun.core.empty() && !noun.time && !noun.head->time && unitOf(peek()->base) &&
        unitOf(peek()->base)->kind == Unit::Thing && !noun.head->name && !arguments.empty() &&
        arguments.back().particle == "は" && noun.head->base != "約" &&
        isOneOf(peek()->base, {"人", "名", "匹", "頭", "台", "冊", "本", "枚", "個", "点", "社", "か所"});
    if (isCountedEnd) {
        const Text piece = pieceOf(*noun.head, *peek(), isOne(digits));
        if (!isOne(digits) && piece.empty())
            makePlural(noun);
        noun.before = English(digits, word.number).say(piece.empty() ? u"" : piece + u" of").say(noun.before);
        noun.determined = true;
        ++at;
        return readPredicateOf(noun);
    }
    const bool isSum = noun.head && noun.head->part == Part::Noun && !noun.head->person && !noun.time &&
                       !noun.core.empty() && peek() && !peek()->predicate &&
                       isOneOf(peek()->base, {"円", "ドル", "ユーロ"});
    // Puts "of" behind the noun already read, so that the sum read below joins it: "loss of 500
    // million yen".
    if (isSum) // 特別損失五億円
        noun.core.say(u"of");
    // A first setting for a number without a unit; readMeasure replaces it with the unit.
    noun.head = &word;
    if (peek() && peek()->counter && !word.predicate)
        return readMeasure(noun, word, digits);
    // The exchange empties the rate as it is said, so that it cannot turn up again at a later
    // number.
    noun.core.say(digits, word.number).say(std::exchange(measureTail, {}));
    if (peek() && peek()->base == "以降" && !word.predicate) // Windows 10以降が必要です
        noun.core.say(u"or later", words[at++].number);
    // A plain number takes no article.
    noun.bare = true;
    if (!word.predicate)
        return Progress::GoesOn;
    return readPredicateOf(noun); // 既定値は0です
}

// 3人, 3階, 三分の二, and units that no table has
English Grammar::measured(const JapaneseWord& number, const Text& digits, const JapaneseWord& unit)
{
    // In 三分の二 the number already read is the lower one and the upper one follows, so the two
    // change places: "2/3". This consumes a word, as 目 and 半 do below; calling this method twice
    // for one number would therefore go too far.
    if (unit.base == "分の" && peek() && peek()->part == Part::Number) {
        const JapaneseWord& share = words[at++]; // "2/3"
        return {westernNumber(share.surface) + u"/" + digits, share.number};
    }
    // With 目 behind it, 二回目 is "the 2nd time", so it has to get past this line.
    if (unit.base == "回" && (isOne(digits) || digits == u"2") && !(peek() && peek()->base == "目"))
        return {isOne(digits) ? u"once" : u"twice", number.number};
    // A rate is waiting from the words before, as in 3か月に1度. Then a figure 1 or 2 is also a number
    // of times, which gives "once every 3 months".
    const bool isOften = !measureTail.empty() && digits.size() == 1; // 3か月に1度
    // 度 is also the degree. It counts times only if no word of the sentence has to do with
    // temperature, if the number is the kanji 一 or 二 or a rate waits, and if no limit follows. 30度
    // fails on the number alone.
    const bool isTimes =
        unit.base == "度" &&
        std::ranges::none_of(words,
                             [](const JapaneseWord& word) {
                                 return word.base.ends_with("温度") ||
                                        isOneOf(word.base, {"気温", "体温", "室温", "水温", "暖房", "冷房"});
                             }) && // 温度を二度下げる
        (number.surface == u"一" || number.surface == u"二" || (isOften && digits <= u"2")) &&
        !(peek() && isOneOf(peek()->base, {"以上", "以下", "前後"})); // 一度, no temperature
    if (isTimes)
        return {isOne(digits) ? u"once" : u"twice", number.number};
    if (unit.base == "割") // "30%"
        return {digits + u"0%", number.number};
    // Age without a noun behind it means the people themselves. readNumber relies on "20s" being
    // the last piece when it joins 20代から with a second age.
    if (unit.base == "代" && digits.size() == 2 && digits.ends_with(u'0')) // 20代
        return English(u"people in their", unit.number).say(digits + u"s", number.number);
    if (unit.base == "年度") // 2023年度
        return English(u"fiscal", unit.number).say(digits, number.number);
    if (unit.base == "割引") // 2割引
        return English(u"a").say(digits + u"0%", number.number).say(u"discount", unit.number);
    // 3ページ is either page 3 or 3 pages. These words find, show or mark something at a page, so the
    // number names it; with other words it stays a count.
    const bool isPage =
        unit.base == "ページ" && (isParticle("を") || isParticle("に")) && peek(1) &&
        isOneOf(
            peek(1)->base,
            {"書く", "載る",   "記載",   "ある", "見る", "ご覧",   "see", "参照",
             "開く", "誤り",   "間違い", "ミス", "誤字", "説明",   "図",  "写真",
             "印",   "しおり", "戻る",   "移る", "進む", "載せる", "貼る"}); // 資料の3ページをご覧ください
    const JapaneseWord* deed = nextPredicate();
    const bool isPageReached = // 5ページに、地図がある, 30ページまで読む
        unit.base == "ページ" && deed &&
        ((isParticle("に") && isOneOf(deed->base, {"ある", "載る", "書く", "載せる", "見つかる", "出る"})) ||
         (isParticle("まで") && isOneOf(deed->base, {"読む", "進む", "見る", "終わる"})));
    if (isPage || isPageReached)
        return English(u"page", unit.number).say(digits, number.number);
    // Null for a unit that the table does not know. Such a unit is later said as the word itself
    // is translated, and the uses of its kind test for null first.
    const Unit* known = unitOf(unit.base);
    const bool isSingle = isOne(digits);
    // The plural of "fish" is the same word, so 1 and 2 need no distinction here.
    const bool isFish = unit.base == "匹" && std::ranges::any_of(words, [](const JapaneseWord& word) {
                            return isOneOf(word.base, {"釣る", "釣れる", "魚", "釣り上げる"});
                        });
    if (isFish) // 二匹しか釣れない
        return English(digits, number.number).say(u"fish", unit.number);
    // 点 also counts points in a score. A word about exhibits or goods anywhere in the sentence
    // makes them items.
    const bool isExhibit =
        unit.base == "点" && std::ranges::any_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"展示", "展示室", "展覧会", "作品", "商品", "所蔵", "出品", "美術館",
                                       "博物館", "品物", "収蔵", "など"});
        });
    if (isExhibit) // 着物など約80点を展示する
        return English(digits, number.number).say(isSingle ? u"item" : u"items", unit.number);
    // Letters are also counted with 通, so a word about mail in the sentence has to decide for
    // messages.
    const bool isMail = unit.base == "通" && std::ranges::any_of(words, [](const JapaneseWord& word) {
                            return isOneOf(word.base, {"メール", "容量", "添付", "添付ファイル"});
                        });
    if (isMail) // メールを二通に分ける
        return English(digits, number.number).say(isSingle ? u"message" : u"messages", unit.number);
    // キロ alone is a kilogram or a kilometer. This and the next three tests gather hints from the
    // sentence: words of distance, a limit right behind, words of moving, words of weight.
    const bool isFar = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.base.ends_with("距離") || word.base.ends_with("速度") ||
               isOneOf(word.base,
                       {"長さ", "全長",   "高さ",           "走る", "歩く", "離れる",   "道",   "道路",
                        "先",   "時速",   "走行",           "駅",   "運転", "速度",     "制限", "周囲",
                        "一周", "タイヤ", "エンジンオイル", "燃費", "車検", "マラソン", "地点"});
    });
    const bool isAway =
        peek() && isOneOf(peek()->base, {"以内", "圏内", "先", "手前", "離れる"}); // 20キロ以内の住民
    const bool isWay = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return isOneOf(word.base, {"走る", "歩く", "泳ぐ", "距離", "離れる", "走行", "ペース"});
    });
    const bool isHeavy = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return isOneOf(word.base,
                       {"重さ", "体重", "重量", "荷物", "重い", "太る", "やせる", "痩せる", "米", "肉"});
    });
    // Without a hint of distance it is a kilogram. A word of weight wins over roads and places, so
    // 荷物 with 駅 still gives kilograms, but not over moving: with 走る or 歩く the unit goes on to the
    // table.
    if (unit.base == "キロ" && ((!isFar && !isAway && !isWay) || (isHeavy && !isWay)) &&
        !(peek() && peek()->base == "目")) // 十キロの荷物
        return English(digits, number.number).say(isSingle ? u"kilogram" : u"kilograms", unit.number);
    // 二時半 is a time of day and not two and a half of something, so 時 is kept out.
    const bool isWithHalf = peek() && peek()->base == "半" && unit.base != "時"; // one and a half hours
    const bool isRowOfSeats =
        unit.base == "列" && std::ranges::any_of(words, [](const JapaneseWord& word) {
            return isOneOf(word.base, {"席", "座席", "前", "後ろ", "並ぶ", "座る", "客席"});
        });
    // Both ends of a span have to be recognized, each from its own side: 2ページから looks ahead to the
    // second number, 5ページまで looks back at the argument with から.
    const bool isPageOfSpan = // 2ページから5ページまで
        unit.base == "ページ" &&
        ((isParticle("から") && peek(1) && peek(1)->part == Part::Number && peek(2) &&
          peek(2)->base == "ページ") ||
         (isParticle("まで") && !arguments.empty() && arguments.back().particle == "から" &&
          arguments.back().head && arguments.back().head->base == "ページ"));
    if (isPageOfSpan)
        return English(u"page", unit.number).say(digits, number.number);
    // One and a half is plural in English, so 1時間半 takes "hours" although the number is 1. A row
    // with 目 is singular at any number, as it becomes "the 3rd row".
    const Text name = isRowOfSeats ? Text(isSingle || (peek() && peek()->base == "目") ? u"row" : u"rows")
                      : !known     ? textOf(unit).pieces.text()
                                   : platform::fromUtf8(isSingle && !isWithHalf ? known->one : known->many);
    // 目 must be a suffix here; the noun for an eye is not meant.
    const bool isCounted = peek() && peek()->base == "目" && peek()->suffix; // 三列目
    if (isCounted && unit.base == "時間") {                                  // 二時間目は体育だ
        ++at;
        return English(u"the").say(ordinal(digits), number.number).say(u"period", unit.number);
    }
    // Floors and the like are ordinal even without 目. Both cases use the singular name, since one
    // place is meant however high the number is.
    if (isCounted || (known && known->kind == Unit::Place)) {
        at += isCounted ? 1 : 0;
        return English(u"the")
            .say(ordinal(digits), number.number)
            .say(known && !isRowOfSeats ? platform::fromUtf8(known->one) : name, unit.number);
    }
    if (known && known->kind == Unit::Label) // "Room 3", and no "Rooms 3"
        return English(platform::fromUtf8(known->one), unit.number).say(digits, number.number);
    Text written = inMillions(digits);
    // The comma is set after the first digit, which is right for exactly four: 3000 becomes
    // "3,000". The test for digits keeps out other texts of four characters, such as a number with
    // a point.
    if (unit.base == "円" && written.size() == 4 && std::ranges::all_of(written, isDigit))
        written.insert(1, 1, u','); // 3,000 yen
    English phrase(written, number.number);
    // "2 and a half" must come before the name of the unit, so 半 is consumed here although it
    // stands behind the unit in the source.
    if (isWithHalf) // 2時間半
        phrase.say(u"and a half", words[at++].number);
    return phrase.say(name, unit.number);
}

// 十五日に and 十五日から tell a day, 十五日かかる how long.
bool Grammar::isDayOfMonth(const JapaneseWord& unit, const Text& digits, bool hasMonth) const
{
    // Looks only at the words still to come. かかる makes it a length of time, unless a month has
    // been named before the day.
    const bool lasts =
        std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                    [](const JapaneseWord& word) { return word.base == "かかる"; }); // 3日から5日かかる
    // A か anywhere in the sentence may join two days, so it speaks for a date; one digit is not
    // enough for that.
    const bool isChoice = digits.size() == 2 && std::ranges::any_of(words, [](const JapaneseWord& word) {
                              return word.part == Part::Particle && word.base == "か"; // 16日か17日であれば
                          });
    // Counted back from the position: the unit is 1, its number 2, the conjunction 3, the other 日
    // 4. The test of the position keeps the look back inside the sentence.
    const bool isSecond =
        at > 4 && earlier(3).part == Part::Conjunction && earlier(4).base == "日"; // 一日と五日です
    const bool isSpan = std::ranges::any_of(words, [](const JapaneseWord& word) {
        return word.base.ends_with("期間") || word.base.ends_with("日数");
    });
    // Walks to the last noun of the compound behind の, because that one says what the whole is: in
    // 19日の金融政策決定会合 it is 会合, an event.
    std::size_t lastNoun = 1; // 19日の金融政策決定会合
    while (peek(lastNoun + 1) && peek(lastNoun + 1)->part == Part::Noun)
        ++lastNoun;
    // News style: a topic, a day in figures and a comma, with a past verb at the end. The
    // comparison lets a figure such as 3 pass and stops 三, as kanji numbers begin at 一 in the
    // character table.
    const bool isReported = // 警察は3日、男を逮捕した
        isComma() && !arguments.empty() && arguments.back().particle == "は" && lastPredicate() &&
        lastPredicate()->ending.past && at > 1 && earlier(2).surface[0] < u'一';
    const bool hasWeekday = // 5日（月）まで
        unit.base == "日" && digits.size() < 3 && peek(1) && isOneOf(peek()->base, {"（", "("}) &&
        isOneOf(peek(1)->base, {"月", "火", "水", "木", "金", "土", "日", "祝"});
    if (hasWeekday)
        return true;
    // A day joined to another day is a date, unless the sentence speaks of a period or a number of
    // days: then 3日または5日 is a choice between two lengths.
    if (unit.base == "日" && !isSpan && // 期間は3日または5日です
        (isSecond || (peek() && peek()->part == Part::Conjunction && isNumberOf(1, "日"))))
        return true;
    // The default is a length of time. It takes a sign in the words around to make a date, and a
    // waiting rate, three digits or a day that ends the sentence rule it out before any sign is
    // looked at.
    return unit.base == "日" && !unit.predicate && digits.size() < 3 && measureTail.empty() &&
           (hasMonth || !lasts) &&
           (isChoice ||
            (isParticle("が") && peek(1) && isOneOf(peek(1)->base, {"休日", "祝日", "日曜日", "土曜日"})) ||
            isParticle("に") || isParticle("から") || isParticle("まで") || isParticle("は") ||
            isParticle("にかけて") || hasMonth ||
            (peek() && isOneOf(peek()->base, {"以降", "以後"}) && digits != u"1") || // 十七日以降に
            (isParticle("の") && peek(1) &&
             (isOneOf(peek(1)->base, {"午前", "午後", "朝", "昼", "夕方", "夜", "正午"}) || // 十日の午後
              isNumberOf(1, "時") || isEvent(peek(lastNoun)->base))) ||                     // 19日の会合
            (peek() && isOneOf(peek()->base, {"未明", "早朝", "朝", "午前", "午後", "夕方", "夜", "深夜"})) ||
            isReported);
}

// 30日以内, 3個以上, 五十部ほど
bool Grammar::readLimit(Nominal& noun)
{
    const auto limit = peek() ? std::ranges::find(limits, peek()->base, &Limit::japanese) : std::end(limits);
    // These counters count things or persons, and no moment lies before or behind them.
    const bool counts =
        isOneOf(noun.head->base, {"人", "つ", "個", "本", "枚", "台", "冊", "匹", "件", "部"});
    // 三人前 is food for three, not "3 people ago", so 前 behind a counter is not consumed here.
    if (limit == std::end(limits) || (limit->japanese == "前" && counts))
        return false;
    // From here on each return is true and one word is consumed, which is what lets readMeasure
    // call this in a loop until it fails.
    const int word = words[at++].number;
    // 時 names a point on the clock, so 前 is "before 8 o'clock" there, while behind a length such
    // as 時間 it is "ago".
    if (limit->japanese == "前" && noun.head->base == "時") { // 八時前に出た
        noun.core = English(u"before", word).say(noun.core);
        noun.isRepeated = true;
        return true;
    }
    // まで will add its own "at least" below, and the sentence would say it twice.
    if (limit->japanese == "前" && isParticle("まで") && noun.before.pieces.text() == u"at least")
        noun.before = {}; // 少なくとも三十日前までに
    const JapaneseWord *last = nextPredicate(), *end = lastPredicate();
    // A first clause in て followed by a past or lasting end tells of something done: 三年前に離婚して. It
    // must stay "3 years ago" although the first verb itself has no past form.
    const bool isOver = last && last->ending.joint == "て" &&
                        end && // 三年前に離婚して、今は一人で暮らしている
                        (end->ending.past || end->ending.progressive);
    // 三日前から with a lasting state is a length up to now, "for 3 days". The listed verbs are those
    // of opening and booking, where から gives the start of a time to come.
    const bool isStill = // 三日前から熱がある, but 一週間前から予約できる
        isParticle("から") && last && !last->ending.potential &&
        !isOneOf(last->base, {"始まる", "始める", "受け付ける", "受付", "開始", "販売", "予約", "準備",
                              "募集", "できる", "可能"});
    if (isStill && limit->japanese == "前" && last->ending.joint != "て" && !last->ending.past &&
        (!last->ending.progressive || last->ending.negative) && noun.behind.empty()) {
        noun.core = English(u"for", word).say(noun.core);
        noun.isRepeated = true;
        return true;
    }
    // Passes over verbs in て, which take their tense from a later verb, and stops at the first one
    // that shows its own.
    const auto told =
        std::find_if(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                     [](const JapaneseWord& next) { return next.predicate && next.ending.joint != "て"; });
    const bool wasThen = (told != words.end() && told->ending.past) || // 百年前に寄付を集めて造った橋
                         (peek() && peek()->base.find("比べ") != std::string::npos);
    // 前 is "ago" for what has happened and "in advance" for what is to be done: 三か月前に通知する becomes
    // "3 months in advance". A following の, a past verb or a comparison speak against it.
    const bool isToCome = limit->japanese == "前" && last && !last->ending.past && !isOver && !wasThen &&
                          !isParticle("の"); // 三か月前に通知する
    // The event with から becomes the point that is counted from: 発生から十分後 gives "10 minutes after
    // the occurrence". Its argument is then removed, as it is said here.
    if (limit->japanese == "後" && !arguments.empty() && arguments.back().particle == "から" && !counts &&
        noun.behind.empty()) { // 事故の発生から十分後に
        noun.core.say(u"after", word).say(whole(arguments.back()));
        arguments.pop_back();
        noun.isRepeated = true;
        return true;
    }
    // Both the next and the last verb must be without past, else 三日後 lies in a story and is "3
    // days later". Then it is counted from today: "in 3 days".
    const bool isSoon = limit->japanese == "後" && isParticle("に") && noun.behind.empty() && !counts &&
                        last && end && !last->ending.past && !end->ending.past &&
                        last->ending.joint != "て" && noun.before.empty();
    if (isSoon) { // 三日後に会いましょう
        noun.core = English(u"in", word).say(noun.core);
        noun.isRepeated = true;
        return true;
    }
    const bool isAhead = limit->japanese == "前" && isParticle("まで");     // 一か月前までに
    // 約 and 程度 say the same thing. The second word has been consumed, but adds nothing.
    if (limit->before == u"about" && noun.before.pieces.text() == u"about") // 約100名程度
        return true;
    // The day counted from stands in front with の and was kept as "of the departure date".
    const bool isFromThen = isOneOf(limit->japanese, {"前", "後"}) && !noun.behind.empty() &&
                            noun.behind.pieces.list.front().text == u"of";
    if (isFromThen) { // 出発日の十日前から
        noun.core = English(isAhead ? u"at least" : u"", word).say(noun.core);
        // Replaces just the first piece, so "10 days" with "of the departure date" turns into "10
        // days before the departure date". The test above has made sure that the list is not
        // empty.
        noun.behind.pieces.list.front() = {limit->japanese == "前" ? u"before" : u"after", word};
        noun.isRepeated = isParticle("まで") || isParticle("に") || isParticle("までに");
        return true;
    }
    // "only" has to stand before the article and the order: "only the first 30 days". In the core
    // it would come between them and the number.
    if (limit->before == u"only" && !noun.before.empty()) // 最初の30日間だけ: "only the first 30 days"
        noun.before = English(u"only", word).say(noun.before);
    else
        noun.core = English(Text(isAhead ? u"at least" : limit->before), word).say(noun.core);
    const Unit* unit = unitOf(noun.head->base);
    // The units in this list are measures in the table but are handled one by one like things, so
    // ずつ gives "1 page at a time". For a centimeter it gives "1 centimeter each".
    const bool isLength =
        unit && unit->kind == Unit::Measure && // 1センチずつ広げる
        !isOneOf(noun.head->base, {"回", "歩", "ページ", "段", "行", "分", "日", "字", "語", "品", "度"});
    // The blank in "1 " keeps 10 and 15 out. Persons go in groups at any number, 二人ずつ, and a
    // fraction is one portion each time.
    const bool isOneByOne = limit->japanese == "ずつ" && !isLength && // 1枚ずつ, 二人ずつ入る
                            (noun.core.pieces.text().starts_with(u"1 ") || noun.head->base == "人" ||
                             noun.core.pieces.text().find(u'/') != Text::npos); // 3分の1ずつ
    // One ending is chosen: "at a time" goes before "in advance", and that before the words of the
    // table. 一か月前までに thus becomes "at least 1 month in advance", with the beginning set above.
    noun.core.say(isOneByOne ? u"at a time" : Text(isAhead || isToCome ? u"in advance" : limit->behind),
                  word);
    noun.isRepeated = limit->isFree;
    return true;
}

// 三日から五日かかる
bool Grammar::isRangeOf(const JapaneseWord& unit) const
{
    const Unit* known = unitOf(unit.base);
    // Clock times, days, months and years are kept out, because から between them gives a start and
    // not the lower end of a range.
    const bool isRange = isParticle("の", 3) && beginsNoun(4) && // 5%から15%の割引
                         !isOneOf(unit.base, {"時", "日", "月", "年"});
    // Both numbers need the same known unit, and a floor is no amount. Then the sentence has to
    // show a range: a noun described by it, things counted with a verb, or かかる. に and へ mean a
    // change, so 10人から15人に増えた stays "from" and "to".
    return isParticle("から") && peek(1) && peek(1)->part == Part::Number && peek(2) &&
           peek(2)->base == unit.base && known && known->kind != Unit::Place &&
           (isRange ||                                        // 0.5%から2%の範囲
            (known->kind == Unit::Thing && nextPredicate() && // 10人から15人来る, but 10人から15人に増えた
             !isParticle("に", 3) && !isParticle("へ", 3)) ||
            std::any_of(words.begin() + static_cast<std::ptrdiff_t>(at), words.end(),
                        [](const JapaneseWord& word) { return word.base == "かかる"; }));
}

// 棚板1枚あたりの耐荷重, 100gあたり350kcal: "per shelf", "per 100 g"
bool Grammar::readShareOf(const Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    // につき also means "because of". So it needs a noun before the number and then a second number,
    // 約, a comma or a count above one.
    const bool isPer = isParticle("につき") && peek(1) && !noun.core.empty() && // 布団1枚につき約60分
                       (peek(1)->part == Part::Number || peek(1)->base == "約" || isComma(1) ||
                        !isOne(digits)); // 注射器1万本につき
    if (!peek() || !(isPer || isOneOf(peek()->base, {"当たり", "あたり", "当り"})))
        return false;
    // The unit has just been consumed by readMeasure. This method and the others that it calls in
    // turn look back at it with earlier(1), so they have to start right behind the unit.
    const JapaneseWord& unit = earlier(1);
    const Unit* known = unitOf(unit.base);
    English share(u"per", peek()->number);
    // A count above one is said with the thing in the plural: "per 10,000 syringes". For one, the
    // number is left out: "per shelf".
    const bool isOfMany = !isOne(digits) && !noun.core.empty() && known && known->kind == Unit::Thing;
    if (isOfMany) { // 注射器1万本につき
        // A copy, because the plural is wanted here alone and the noun is constant.
        Nominal all = noun;
        makePlural(all);
        share.say(digits, number.number).say(all.before).say(all.core);
    } else if (!isOne(digits))
        share.say(measured(number, digits, unit));
    else if (!noun.core.empty())
        share.say(noun.before).say(noun.core);
    else if (unit.base == "キロ") // a kilogram or a kilometer
        share.say(measured(number, digits, unit).pieces.list.back().text, unit.number);
    else
        share.say(known ? platform::fromUtf8(known->one) : textOf(unit).pieces.text(), unit.number);
    ++at;
    // The share goes where it is needed next: with の to the noun that follows, before a number to
    // that number, and otherwise to the verb as an adverb.
    if (isParticle("の")) {
        ++at;
        details = std::move(share);
    } else if (peek() && (peek()->part == Part::Number || (peek()->base == "約" && peek(1)))) {
        measureTail = std::move(share);
    } else {
        adverbs.push_back(std::move(share));
        at += isComma() ? 1 : 0; // 本製品1台につき、保証書が付く
    }
    return true;
}

// 一日八時間, 二週間に一度: what it is measured by
bool Grammar::readRate(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    // Tried first, as あたり leaves no doubt; the tests below have to guess from the number that
    // follows.
    if (readShareOf(noun, number, digits))
        return true;
    const JapaneseWord& unit = earlier(1);
    const Unit* known = unitOf(unit.base);
    const Unit::Kind kind = known ? known->kind : Unit::Measure;
    const bool isYear = isYearNumber(unit, number, digits);
    const bool isPer = isParticle("につき") || (peek() && peek()->base == "につき");
    // The number of words between the unit and the second amount: 1 in 一日に八時間, 0 in 一日八時間. The
    // list of units keeps に after others as a place or a goal.
    const std::size_t share = isPer || (isParticle("に") && isOneOf(unit.base, {"日", "週間", "か月", "年",
                                                                                "回", "人", "時間", "分"}))
                                  ? 1
                                  : 0;
    // Looks one word farther where a word such as 約 or 平均 stands before the number.
    const bool isAmount = // 一日に約20時間
        peek(share) &&
        (peek(share)->part == Part::Number ||
         (isOneOf(peek(share)->base, {"約", "およそ", "平均", "平均で", "最大", "最低", "最大で", "at least",
                                      "at most", "少なくとも", "approximately", "計", "合計"}) &&
          peek(share + 1) && peek(share + 1)->part == Part::Number));
    // For 一日に八時間 the day is kept as "per day" and nothing is said yet. The next call of readNumber
    // reads 八時間 and takes the rate up behind it: "8 hours per day".
    if (isOne(digits) && known && isAmount && noun.core.empty() && kind != Unit::Label) {
        at += share; // 一日に一時間
        measureTail =
            English(u"per", number.number).say(platform::fromUtf8(known->one), unit.number); // 一日八時間
        return true;
    }
    if (!isYear && isParticle("の") && beginsNoun(1) && unit.base != "分の" && peek(1)->base != "間" &&
        describeWithMeasure(noun, number, digits, kind))
        return true;
    // Here the period itself has a number, so it is "every 2 weeks". The words after に are read as
    // the next number, and since the rate is not empty by then, 一度 becomes "once".
    const bool isFrequency = isParticle("に") && peek(1) && peek(1)->part == Part::Number && peek(2) &&
                             isOneOf(peek(2)->base, {"回", "度"}) && known && kind == Unit::Measure;
    if (isFrequency) { // 二週間に一度
        measureTail = English(u"every", number.number).say(measured(number, digits, unit));
        ++at;
        return true;
    }
    return false;
}

namespace {

// 締め切り, 給料日, 会議: what is on a day; but 有効期限は30日です
bool namesDay(const Nominal& topic)
{
    // The listed words must match as a whole. 期限 alone names a day, while 有効期限 in 有効期限は30日です is a
    // length and must not be caught by its ending.
    return topic.head && isOneOf(topic.particle, {"は", "も", "が"}) &&
           (isEvent(topic.head->base) || topic.head->base.ends_with("日") ||
            isOneOf(topic.head->base,
                    {"締め切り", "締切", "〆切",   "期限",     "支払期限", "支払い期限", "提出期限",
                     "納期",     "試験", "テスト", "引っ越し", "試合",     "コンサート", "出発",
                     "発売",     "命日", "出勤",   "初出勤",   "仕事始め", "仕事納め"}));
}

} // namespace

// 来月の十五日に, 80歳で, 創立30周年
std::optional<Grammar::Progress> Grammar::readDayOrAge(Nominal& noun, const JapaneseWord& number,
                                                       const Text& digits)
{
    const JapaneseWord& unit = earlier(1);
    // The month comes before with の or as an argument of its own, and 日 carries です, so the day is
    // the predicate. Three digits would be a length.
    const bool hasMonth = unit.predicate && unit.base == "日" && digits.size() < 3 && !arguments.empty() &&
                          arguments.back().head &&
                          isOneOf(arguments.back().head->base, {"来月", "今月", "先月", "翌月", "毎月"});
    if (hasMonth) { // 締め切りは来月10日です
        // Moved out before the removal, since the last element is gone after it and the month is
        // still needed for the text.
        const Nominal month = std::move(arguments.back());
        arguments.pop_back();
        noun.core.say(u"the").say(ordinal(digits), number.number).say(u"of").say(month.core);
        noun.bare = true;
        return readPredicateOf(noun);
    }
    // A day at the end of the sentence is a length by default. A month in front of it, or a topic
    // that names a day, turns 20日 into "the 20th".
    const bool isDate =
        unit.predicate && unit.base == "日" && digits.size() < 3 && noun.core.empty() &&
        (noun.behind.pieces.text().ends_with(u"month") ||
         std::ranges::any_of(arguments, namesDay)); // 給料日は毎月25日です, 締め切りは20日です
    if (isDate) {
        noun.core.say(u"the").say(ordinal(digits), number.number);
        noun.time = noun.bare = true;
        return readPredicateOf(noun);
    }
    // A noun with の before the day, as in 来月の十五日に, is passed on as a sign that the month is known;
    // it outweighs かかる later in the sentence.
    if (isDayOfMonth(unit, digits,
                     !noun.behind.empty() && peek() && peek()->part == Part::Particle)) { // 来月の十五日に
        if (peek() && isOneOf(peek()->base, {"以降", "以後"})) { // 十七日以降に
            noun.core.say(u"on or after", peek()->number);
            noun.isRepeated = true;
            ++at;
        }
        noun.core.say(u"the").say(ordinal(digits), number.number);
        noun.time = noun.bare = true;
        // The result does not matter: with or without a remark such as （月） the date is complete.
        if (peek())
            (void)readRemark(noun); // 5日（月）
        return Progress::Ends;
    }
    if (unit.base == "歳" && isParticle("で")) { // 80歳で
        noun.core = English(u"the age of", unit.number).say(digits, number.number);
        noun.bare = true;
        return Progress::Ends;
    }
    if (unit.base == "周年") { // 創立30周年
        // Counted back, 周年 is 1, the number 2 and 創立 3. An empty core means that no noun stands
        // before the number, and then the look back is not made.
        const bool isOwn = isOneOf(noun.core.pieces.text() == u"" ? "" : earlier(3).base,
                                   {"創立", "創業", "設立", "開業", "開店", "開設"});
        // 創立 is not said again: "our 30th anniversary". Any other noun stays inside: "the" noun
        // "30th anniversary".
        noun.core = (isOwn ? English(u"our") : English(u"the").say(noun.core))
                        .say(ordinal(digits), number.number)
                        .say(u"anniversary", unit.number);
        noun.bare = true;
        return Progress::GoesOn;
    }
    // No value means that none of these cases applied and readMeasure goes on with the same noun.
    return {};
}

// 三割安く買う, 30分早く集合する
bool Grammar::readDifference(const JapaneseWord& number, const Text& digits)
{
    const JapaneseWord& unit = earlier(1);
    // The word after the rough one must be an adverb, or else 二割ほど is a plain amount that
    // readLimit will read.
    const bool isRough = peek(1) && peek(1)->adverbial &&
                         isOneOf(peek()->base, {"ほど", "くらい", "ぐらい", "程度", "近く", "以上"});
    if (isRough) { // 二割ほど安くなる, 十分ほど早く着く
        const std::u16string_view limit = peek()->base == "近く"   ? u"nearly"
                                          : peek()->base == "以上" ? u"at least"
                                                                   : u"about";
        // Steps over the rough word for its number. The position goes back for the call of
        // measured, which looks at the word behind the unit, and then forward again to the adverb.
        const int word = words[at++].number;
        English amount(Text(limit), word);
        --at; // the unit stands before what tells how much
        amount.say(measured(number, digits, unit));
        ++at;
        adverbs.push_back(amount.say(comparative(textOf(words[at++]))));
        return true;
    }
    // A share with an adverb is always a comparison: 三割安く is "30% cheaper", even where nothing is
    // said to compare with.
    if (peek() && peek()->adverbial && isOneOf(unit.base, {"割", "%", "％", "パーセント"})) { // 三割安く買う
        adverbs.push_back(measured(number, digits, unit).say(comparative(textOf(words[at++]))));
        return true;
    }
    // With なる the adverb tells of a change, so it is compared as well: "30 minutes shorter". The
    // list keeps out adverbs that have no such measure.
    const bool isChanged = peek() && peek()->adverbial && peek(1) && peek(1)->base == "なる" &&
                           isOneOf(peek()->base, {"短い", "長い", "安い", "高い", "低い", "大きい", "小さい",
                                                  "早い", "遅い", "速い", "重い", "軽い", "多い", "少ない"});
    if (isChanged) { // 三十分短くなった
        adverbs.push_back(measured(number, digits, unit).say(comparative(textOf(words[at++]))));
        return true;
    }
    // Without より, 30分長く need not be a comparison, so the other side has to be among the arguments.
    const bool isMoreThanThat = // 予定より30分長くかかった
        peek() && peek()->adverbial && hasArgument("より") &&
        isOneOf(peek()->base, {"長い", "短い", "多い", "少ない", "高い", "安い", "遠い", "近い", "低い"});
    if (isMoreThanThat) {
        adverbs.push_back(measured(number, digits, unit).say(comparative(textOf(words[at++]))));
        return true;
    }
    // For early and late both forms exist: 30分早く集合する is "30 minutes early", and with 予定より it
    // becomes "30 minutes earlier".
    if (peek() && peek()->adverbial && isOneOf(peek()->base, {"早い", "遅い"})) { // 30分早く集合する
        const English manner = textOf(words[at++]); // 予定より一時間早く
        adverbs.push_back(
            measured(number, digits, unit).say(hasArgument("より") ? comparative(manner) : manner));
        return true;
    }
    return false;
}

// 1～2回, 3回続けて, 3日連続で
std::optional<Grammar::Progress> Grammar::readRepetition(Nominal& noun, const JapaneseWord& unit)
{
    // 回 does not count the noun behind it: in 1～2回窓を開ける the window is the object. So the phrase
    // ends here, before the noun can join it.
    const bool isCountOfTimes = unit.base == "回" && peek() && peek()->part == Part::Noun &&
                                !peek()->suffix && !peek()->counter && !peek()->predicate; // 1～2回窓を開ける
    if (isCountOfTimes) {
        noun.core.say(std::exchange(measureTail, {}));
        noun.isRepeated = true;
        return Progress::Ends;
    }
    const Unit* known = unitOf(unit.base);
    // In 1日に8杯以上の水 the rate has to come behind the water, "8 cups or more of water per day". It is
    // therefore left waiting here, and endMeasure gives it to the noun that follows.
    const bool isOfNext = // 1日に8杯以上の水: the cups are of water, and so many a day
        isParticle("の") && beginsNoun(1) && known &&
        (known->kind == Unit::Thing || known->kind == Unit::Amount);
    if (!isOfNext)
        noun.core.say(std::exchange(measureTail, {}));
    if (peek() && peek()->base == "in succession") { // 3回続けて
        // A length of time goes on "for 2 hours straight", while a number of times happens "3
        // times in a row".
        const bool isTime =
            isOneOf(unit.base, {"分", "分間", "時間", "日", "日間", "週間", "年"}); // 二時間続けて
        if (isTime)
            noun.core = English(u"for").say(noun.core);
        noun.core.say(isTime ? u"straight" : u"in a row", words[at++].number);
        noun.isRepeated = true;
        return Progress::Ends;
    }
    // で is consumed together with 連続, so the phrase puts itself into the arguments instead of
    // leaving its role to be read.
    if (peek() && peek()->base == "連続" && isParticle("で", 1)) { // 3日連続で
        noun.core = English(u"for").say(noun.core).say(u"in a row", peek()->number);
        noun.isRepeated = true;
        at += 2;
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    return {};
}

// 12時間30分, 1年6か月: the second amount goes on with the first one.
bool Grammar::hasRest(const JapaneseWord& unit) const
{
    // Each pair is a unit and the smaller one that may follow it. The spellings are matched
    // exactly, so every way of writing か月 has its own row.
    static constexpr std::pair<std::string_view, std::string_view> smaller[] = {
        {"時間", "分"}, {"分", "秒"},           {"年", "か月"},   {"年", "ヶ月"},         {"年", "カ月"},
        {"年", "ヵ月"}, {"メートル", "センチ"}, {"m", "cm"},      {"週間", "日"},         {"時間", "分間"},
        {"分", "秒間"}, {"年", "か月間"},       {"年", "ヶ月間"}, {"フィート", "インチ"}, {"キロ", "グラム"},
        {"kg", "g"},    {"か月", "日"}};
    // A word at 1 means that there is one at 0 as well, so one test is enough for both.
    return peek(1) && peek()->part == Part::Number &&
           std::ranges::find(smaller, std::pair<std::string_view, std::string_view>(
                                          unit.base, peek(1)->base)) != std::end(smaller);
}

// 3人, 2020年, 30日以内
Grammar::Progress Grammar::readMeasure(Nominal& noun, const JapaneseWord& number, const Text& digits)
{
    // The steps below go from the narrow to the general, and each may consume words. Their order
    // matters: a rate, a date or a comparison has to be recognized before the measure is put into
    // the core.
    const JapaneseWord& unit = words[at++];
    const Unit* known = unitOf(unit.base);
    const Unit::Kind kind = known ? known->kind : Unit::Measure;
    noun.head = &unit;
    // The first number goes into the words before, with から as "to", and the second is read as a
    // number of its own: "3 to" and "5 days". The core stays empty until then.
    if (noun.core.empty() && isRangeOf(unit)) { // 三日から五日かかる
        noun.before.say(digits, number.number).say(u"to", words[at++].number);
        return readNumber(noun);
    }
    // Says the first part and reads the second into the same noun, which gives "12 hours 30
    // minutes". The unit of the second part becomes the head.
    if (hasRest(unit)) {
        noun.core.say(measured(number, digits, unit));
        noun.plural = true;
        noun.time = false;
        return readNumber(noun);
    }
    if (readRate(noun, number, digits))
        return Progress::IsTaken;
    if (const auto progress = readDayOrAge(noun, number, digits))
        return *progress;
    if (readDifference(number, digits))
        return Progress::IsTaken;
    // Words of length or limit behind the four digits make them a number of years: 1000年間 is "1000
    // years", while 1900年 is just "1900".
    const bool isYear =
        isYearNumber(unit, number, digits) && // 1200年以上前, 1000年間
        !(peek() && isOneOf(peek()->base, {"前", "以上", "ほど", "近く", "間", "余り", "後"}));
    const English measure = isYear ? English(digits, number.number) : measured(number, digits, unit);
    // An ordinal such as "the 3rd row" is known by its first piece, as measured builds it that
    // way. It is one thing, whatever the number.
    noun.plural = kind != Unit::Place && kind != Unit::Label && measure.pieces.list.front().text != u"the";
    std::vector<Piece>& owner = noun.behind.pieces.list;
    // The noun before was kept as "of the capacity". Taking off "of" and its blank leaves "the
    // capacity", and with "twice" in the core this is "twice the capacity". The size is tested so
    // that something remains.
    const bool isTimesOfOther = // 定員の2倍
        unit.base == "倍" && noun.core.empty() && owner.size() > 2 && owner.front().text == u"of";
    if (isTimesOfOther) {
        owner.erase(owner.begin(), owner.begin() + 2);
        noun.core.say(digits == u"2" ? Text(u"twice") : digits + u" times", number.number);
    } else {
        noun.core.say(measure);
    }
    // measured has consumed 目, so it is now the last word. A side that waits among the arguments
    // belongs behind the ordinal: "the 3rd row from the front".
    if (earlier(1).base == "目") // 前から三列目
        noun.behind.say(sideBefore(arguments));
    const bool isOfOrder = noun.plural && isOneOf(platform::toUtf8(noun.before.pieces.text()),
                                                  {"first", "last", "next", "remaining", "following"});
    if (isOfOrder) // 最初の三日間
        noun.before = English(u"the").say(noun.before);
    // "the first 1 month" is not said, so the number is dropped and the unit stands alone: "the
    // first month".
    if (isOfOrder && isOne(digits) && known) { // 最初の一か月
        noun.core = English(platform::fromUtf8(known->one), unit.number);
        noun.plural = false;
    }
    // Overrides what has been set before: plural amounts take no mark here, and a single one, a
    // floor or a label counts as determined.
    noun.determined = !noun.plural;
    noun.time = isOneOf(unit.base, {"年", "月", "日", "時", "分", "年度"});
    if (unit.base == "年度" || isYear) // 1900年、留学した
        noun.bare = true, noun.plural = false;
    if (isYear && peek() && isOneOf(peek()->base, {"春", "夏", "秋", "冬"})) { // 2027年春の稼働
        noun.core = English(u"the").say(textOf(*peek())).say(u"of").say(digits, number.number);
        ++at; // the year stays its head, so that 春の稼働 is no "spring operation"
        return earlier(1).predicate ? readPredicateOf(noun) : Progress::Ends;
    }
    // With a limit 七日以上 is an amount and no longer a point in time, so it must not be treated as a
    // date.
    const bool isMinimum = peek() && isOneOf(peek()->base, {"以上", "以下", "未満"}); // 七日以上に及ぶ
    noun.time = noun.time && !isMinimum;
    // そのうち comes first in Japanese but goes behind the number: "150 companies of them".
    if (noun.before.pieces.text() == u"of them") // そのうち150社から
        noun.behind = std::exchange(noun.before, {});
    // The table has ぶり as "for the first time in", which suits a verb. Before a noun it is split
    // around it: "the first reunion in 10 years".
    const bool isFirstSince = peek() && peek()->base == "ぶり" && isParticle("の", 1) && beginsNoun(2);
    if (isFirstSince) { // 十年ぶりの同窓会: the first one in 10 years
        modifier = English(u"first", peek()->number);
        details = English(u"in").say(noun.core);
        at += 2;
        return Progress::IsTaken;
    }
    // Kept to see later whether a limit has been read; the position is the only trace that the
    // loop leaves.
    const std::size_t measureEnd = at;
    // Limits can follow one another: in 三日ほど前 the first round makes "about 3 days" and the second
    // adds "ago". Each round consumes a word, so the loop ends. A year takes no limit.
    while (!isYear && readLimit(noun)) // 三日ほど前
        ;
    // 100名以上 has been read as a lower limit, and a second number with the same unit and an upper
    // limit belongs to it. Both join into one phrase, "or more but less than", and the three words
    // of the second are skipped.
    const bool isBelow = at > measureEnd && earlier(1).base == "以上" && peek(2) &&
                         peek()->part == Part::Number && peek(1)->base == unit.base &&
                         isOneOf(peek(2)->base, {"未満", "以下", "以内"});
    if (isBelow) { // 100名以上200名未満
        noun.core.say(peek(2)->base == "未満" ? u"but less than" : u"but no more than", peek(2)->number)
            .say(measured(words[at], westernNumber(words[at].surface), unit));
        at += 3;
    }
    if (readChange(noun))
        return Progress::IsTaken;
    const bool isLimited = at > measureEnd;
    // A rate that begins with "after" waits from 接種後. With は the time lasts from then on, so the
    // phrase becomes "for 30 minutes after" it, provided that the verb is not past.
    const bool lastsAfter = // 接種後30分は会場で待つ: for 30 minutes
        !isLimited && peek() &&
        isOneOf(unit.base, {"分", "分間", "時間", "日", "日間", "週間", "か月", "ヶ月", "年"}) &&
        (isParticle("は") || isParticle("を") || isParticle("間は") || peek()->base == "間") &&
        measureTail.pieces.text().starts_with(u"after ");
    if (lastsAfter && nextPredicate() && !nextPredicate()->ending.past) {
        at += isParticle("は") || isParticle("を") ? 1 : 0;
        noun.core = English(u"for").say(noun.core).say(std::exchange(measureTail, {}));
        noun.isRepeated = true;
        noun.time = false;
        noun.bare = true;
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    if (const auto progress = readRepetition(noun, unit))
        return *progress;
    if (isLimited && describeWithMeasuredQuality(noun))
        return Progress::IsTaken;
    // A time with a limit does not join the noun behind it: in 10分ほど水に浸す the water is not one of
    // ten minutes. Ending the phrase here keeps them apart.
    const bool isLimitedTime = isLimited && isOneOf(unit.base, {"分", "秒", "時間", "日"}) && peek() &&
                               peek()->part == Part::Noun && !peek()->suffix;
    if (earlier(1).predicate) // 保証期間は1年間です
        return readPredicateOf(noun);
    return isLimitedTime ? Progress::Ends : endMeasure(noun, unit, digits); // 10分ほど水に浸す
}

// 容量が2GB以上のカード: "a card with a capacity of 2 GB or more"
bool Grammar::describeWithMeasuredQuality(const Nominal& measure)
{
    // The noun before must be a trait with が, such as 容量, and the one behind の a thing that can
    // have it. Nouns like 場合 or 増加 make the clause a condition or a change instead.
    const bool isOfThing =
        isParticle("の") && beginsNoun(1) && !arguments.empty() && arguments.back().particle == "が" &&
        arguments.back().head && isTrait(*arguments.back().head) &&
        !isOneOf(peek(1)->base, {"場合", "とき", "時", "際", "ため", "増加", "減少", "上昇"});
    if (!isOfThing)
        return false;
    const Nominal quality = std::move(arguments.back());
    arguments.pop_back();
    // The argument has been removed by now and stays so: 年齢が18歳未満の方 goes on as if it were 18歳未満の方,
    // since the age says by itself what is measured.
    if (quality.head->base == "年齢") // 年齢が18歳未満の方
        return false;
    details = English(u"with", quality.particleWord).say(whole(quality, true)).say(u"of").say(measure.core);
    ++at;
    return true;
}

// 会議が始まる10分前までに, 使用する48時間ほど前に: how long before
void Grammar::readTimeAhead(const JapaneseWord& predicate)
{
    // Index of the first word behind the number, the unit and any rough words. The word there has
    // to be 前, or nothing is read and nothing moves.
    std::size_t behind = 2;
    while (peek(behind) && isOneOf(peek(behind)->base, {"ほど", "くらい", "ぐらい", "程度", "以上"}))
        ++behind;
    // Only a plain verb qualifies. A past or negative one, or one that is joined to the next
    // clause, does not give the point that is counted back from.
    const bool isBefore = predicate.part == Part::Verb && predicate.ending.joint.empty() &&
                          !predicate.ending.past && !predicate.ending.negative && peek(behind) &&
                          peek()->part == Part::Number && peek(1)->counter && peek(behind)->base == "前";
    if (!isBefore)
        return;
    const JapaneseWord &number = words[at], &unit = words[at + 1];
    const std::string_view limit = behind > 2 ? std::string_view(peek(2)->base) : std::string_view();
    // measured expects to stand behind the unit, since it looks at what follows. The rough words
    // are skipped afterwards, and 前 itself is left for the next reader.
    at += 2;
    const English time = measured(number, westernNumber(number.surface), unit);
    at += behind - 2;
    // 以上 says so directly, and 前まで sets a last moment. So 10分前までに gives "at least 10 minutes" and
    // 48時間ほど前 "about 48 hours".
    const bool isLeast = limit == "以上" || isParticle("まで", 1);
    ahead = English(isLeast ? u"at least" : limit.empty() ? u"" : u"about").say(time);
}

// 8.5%増の: "up 8.5%", of the noun to come
bool Grammar::readChange(Nominal& noun)
{
    const bool isMore = peek() && isOneOf(peek()->base, {"増", "増加", "高", "アップ"});
    const bool isLess = peek() && isOneOf(peek()->base, {"減", "減少", "安", "ダウン"});
    // All is tested before anything is changed. Without の and a noun the growth is not a
    // description, and the words stay where they are.
    if (!(isMore || isLess) || !isParticle("の", 1) || !beginsNoun(2))
        return false;
    // Kept for the coming noun and set off by a comma: "sales of 3 million yen, up 8.5%". A
    // waiting comparison goes behind it and is used up.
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
    if (peek() && peek()->base == "（" && readRemark(noun)) // 3色（黒、紺及びベージュ）から選ぶ
        return Progress::Ends;
    const Unit* known = unitOf(unit.base);
    // A share of persons is taken from a known whole: "80% or more of the customers". Other nouns
    // take the path of describeWithMeasure or stay as they are.
    const bool isShare = isParticle("の") && isOneOf(unit.base, {"割", "%", "％", "パーセント"}) && peek(1) &&
                         (peek(1)->person || peek(1)->group);
    if (isShare) { // 八割以上のお客様
        modifier = noun.core.say(u"of the");
        determinedNext = pluralNext = true;
        ++at;
        return Progress::IsTaken;
    }
    // The whole stands before with のうち. Measures are kept out, because a length or a weight does
    // not pick members from a group.
    if (!arguments.empty() && arguments.back().particle == "のうち" && known &&
        known->kind != Unit::Measure) {
        Nominal all = std::move(arguments.back()); // 商品のうち一点が
        arguments.pop_back();
        if (!all.plural && !all.bare && !all.core.empty())
            makePlural(all);
        all.determined = false;
        const bool isOnly = isOneOf(earlier(1).base, {"だけ", "のみ"}) ||
                            (peek() && isOneOf(peek()->base, {"だけ", "のみ"})); // 三つのうち、一つだけ
        // The core is built again from the digits, so the name of the counter is dropped: 商品のうち一点
        // is "1 of the products" and not "1 item of the products".
        noun.core = English(isOnly ? u"only" : u"", unit.number).say(digits, unit.number);
        // A pronoun takes neither article nor plural, but needs the form of an object: "3 of
        // them".
        if (isPersonalPronoun(all.core.pieces.text())) // 彼らのうち三人が, そのうち三人が
            noun.core.say(u"of").say(asObject(all));
        else
            noun.core.say(u"of the").say(all.before).say(all.core).say(all.behind);
        noun.bare = true;
        noun.plural = !isOne(digits);
        return Progress::Ends;
    }
    // The size describes one group, so the coming noun is not told to be plural: "a group of 3
    // people or more". This has to come before the general case for things.
    if (isParticle("の") && peek(1) && isOneOf(unit.base, {"人", "名"}) && isGroupOfPeople(*peek(1))) {
        modifier = std::move(noun.before); // 3人以上のグループ
        details = English(u"of").say(noun.core);
        ++at;
        return Progress::IsTaken;
    }
    // Hands the number to the noun and leaves the counter out by its word number: of "2 units or
    // more" the pieces "2" and "or more" remain, which gives "2 or more devices".
    if (isParticle("の") && beginsNoun(1) && known && known->kind == Unit::Thing) { // 二台以上の機器
        modifier = noun.before;
        for (const Piece& piece : noun.core.pieces.list)
            if (piece.text != u" " && piece.word != unit.number)
                modifier.say(piece.text, piece.word);
        determinedNext = true;
        pluralNext = noun.plural; // but 2台目の端末
        details = std::exchange(measureTail, {});
        ++at;
        return Progress::IsTaken;
    }
    // For an amount the unit must be said, so the whole phrase goes in front with "of". The rate
    // that readRepetition left waiting goes behind the noun.
    if (isParticle("の") && beginsNoun(1) && known && known->kind == Unit::Amount &&
        noun.behind.empty()) { // 8杯以上の水
        modifier = noun.before.say(noun.core).say(u"of");
        determinedNext = true;
        details = std::exchange(measureTail, {});
        ++at;
        return Progress::IsTaken;
    }
    // None of the cases for の applied. The phrase ends here, before the tests below, which look
    // for a number that stands alone.
    if (isParticle("の") && beginsNoun(1))
        return Progress::Ends;
    if (known && countBefore(noun, *known, isOne(digits)))
        return Progress::IsTaken;
    const JapaneseWord* deed = peek() && peek()->predicate ? peek() : nullptr;
    const bool isOnly = isOneOf(earlier(1).base, {"だけ", "のみ"});         // 一枚だけ印刷した
    const bool isLine = isOneOf(unit.base, {"行", "列", "文字", "ページ"}); // 間に1行入れる
    // The number stands for the thing, as neither an object nor a subject is named. The size of
    // the list makes sure that nothing else was said: number, blank and unit are 3 pieces, and
    // "only" with its blank makes 5.
    const bool isThingItself = // 帰りに一本買ってきて: buy one
        deed && known && (known->kind == Unit::Thing || isLine) && deed->part == Part::Verb &&
        deed->needsObject && !deed->ending.passive && !hasArgument("を") && !hasArgument("が") &&
        noun.behind.empty() &&
        isOneOf(unit.base, {"本", "個", "つ", "枚", "台", "冊", "着", "部", "行", "列", "文字", "ページ"}) &&
        !noun.isRepeated && noun.before.empty() && noun.core.pieces.list.size() == (isOnly ? 5 : 3);
    if (isThingItself) {
        // For copies, lines and pages the unit is what is bought or printed and stays: "print 5
        // copies". Else the number alone is the object: "buy one".
        if (unit.base != "部" && !isLine) // 5部印刷する: "print 5 copies"
            noun.core =
                English(isOnly ? u"only" : u"").say(digits == u"1" ? Text(u"one") : digits, unit.number);
        noun.bare = true;
        // No を stands in the source. It is set so that the verb finds its object among the
        // arguments.
        noun.particle = "を";
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    // The verb needs an object and has none, so the limited number is the object itself: "borrow
    // up to 10 books". Persons are left out, as they may well be the subject.
    const bool isMost = // 一度に10冊まで借りられる
        isParticle("まで") && peek(1) && peek(1)->part == Part::Verb && peek(1)->predicate && known &&
        known->kind == Unit::Thing && peek(1)->needsObject && !hasArgument("を") && noun.behind.empty() &&
        noun.before.empty() && !isOneOf(unit.base, {"人", "名"});
    if (isMost) {
        noun.core = English(u"up to", peek()->number).say(noun.core);
        noun.bare = true;
        noun.particle = "を";
        ++at;
        arguments.push_back(std::move(noun));
        return Progress::IsTaken;
    }
    const bool isDuration =
        earlier(1).base == "間" ||
        isOneOf(unit.base, {"分間", "秒間", "時間", "日間", "週間", "年間", "か月間", "ヶ月間", "カ月間"});
    const bool hasRemark = peek() && isOneOf(peek()->base, {"（", "("});
    // A noun directly behind 三年 could form a compound, as in 三年計画. A particle right after that
    // noun shows that it has its own role, unless it is の.
    const bool isForYears = // もう三年日本に住んでいる, but 三年計画
        isOneOf(unit.base, {"年", "か月", "ヶ月", "カ月"}) && digits.size() < 3 && peek() &&
        peek()->part == Part::Noun && !peek()->suffix && peek(1) && peek(1)->part == Part::Particle &&
        peek(1)->base != "の";                    // 三年年上の兄
    if ((isDuration || isForYears) && !hasRemark) // 三十分間何も操作しない
        return Progress::Ends;
    // A remark or a noun behind lets the phrase go on and grow into a compound. One that needs no
    // preposition has been closed by its limit and ends.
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
    // A large sum in yen is written in words, "4.8 billion yen", and does not fit in front of a
    // noun with a hyphen.
    const bool isSum =
        (unit.base == "円" && inMillions(digits) != digits) || digits.ends_with(u" of"); // 48億円の収入
    const bool isShare = isOneOf(unit.base, {"割", "%", "％", "パーセント"}) && peek(1) &&
                         (peek(1)->person || peek(1)->group);               // 七割の人が
    // Counted back, the unit is 1, its number 2 and the counter of the first part 3. 2時間30分の会議
    // cannot be said with one hyphenated unit.
    const bool isRest = !noun.core.empty() && at > 2 && earlier(3).counter; // 2時間30分の会議
    // Nothing has been changed yet, so false leaves the noun for the general reading.
    if (isSum || isShare || isSpan || isRest || kind == Unit::Place || kind == Unit::Label ||
        isOneOf(unit.base, {"時", "分", "日", "月", "年度"}))
        return false;
    const bool isTeam = isOneOf(unit.base, {"人", "名"}) && peek(1) && isGroupOfPeople(*peek(1));
    // "a team of 10 people": the number goes behind the noun, and the noun itself stays singular.
    if (isTeam && noun.core.empty()) { // 十人のチーム: one team
        modifier = std::move(noun.before);
        details = English(u"of").say(measured(number, digits, unit));
        ++at;
        return true;
    }
    // ところ adds no meaning of its own here. The point with から is what the distance starts at, and
    // both make one phrase of place: "2 centimeters from the edge".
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
        // Skips の and ところ, so that readRole finds the particle that belongs to the whole phrase.
        at += 2;
        readRole(noun);
        return true;
    }
    // Degrees are mostly written in figures, so a number in kanji before a plain noun is read as
    // so many of them: 三度の火災 is "3 fires". The nouns in the list can have a temperature or an
    // angle, or form a set phrase, and are kept out.
    const bool isSoOften = // 三度の火災: three of them, and no temperature
        unit.base == "度" && !number.surface.empty() && number.surface[0] >= u'一' && peek(1) &&
        peek(1)->part == Part::Noun &&
        !isOneOf(peek(1)->base, {"熱", "気温", "角度", "傾き", "お湯", "水", "温度", "酒", "傾斜", "高温",
                                 "低温", "差", "暑さ", "寒さ", "飯", "食事", "ご飯", "お茶"});
    if (isSoOften) {
        modifier = English(noun.before).say(digits, number.number);
        determinedNext = true;
        pluralNext = !isOne(digits);
        details = std::move(noun.behind);
        ++at;
        return true;
    }
    // These are found on a page, so the number names it. A booklet of 12ページ is not in the list and
    // becomes "12-page" further down.
    const bool isOnPage = // 12ページの図, but 12ページの冊子
        unit.base == "ページ" && peek(1) && noun.core.empty() &&
        (isOneOf(peek(1)->base,
                 {"図",   "表",   "写真", "絵",   "地図", "説明", "手順",   "数字", "誤り", "グラフ", "注意",
                  "問題", "文章", "記述", "内容", "例",   "一覧", "見出し", "脚注", "上",   "下"}));
    if (isOnPage) {
        details = English(u"on page", unit.number).say(digits, number.number).say(noun.behind);
        modifier = std::move(noun.before);
        ++at;
        return true;
    }
    const bool isAgeThen =
        unit.base == "歳" && peek(1) && noun.core.empty() && isOneOf(peek(1)->base, {"春", "夏", "秋", "冬"});
    // A birthday is counted by its ordinal: "20th birthday" and not "20-year-old birthday". It has
    // to leave before the rule for ages.
    if (unit.base == "歳" && peek(1) && peek(1)->base.ends_with("誕生日") && noun.core.empty()) {
        modifier = English(ordinal(digits), number.number); // 二十歳の誕生日
        ++at;
        return true;
    }
    if (isAgeThen) { // 十八歳の春
        details = English(u"at the age of").say(digits, number.number);
        ++at;
        return true;
    }
    const Unit* known = unitOf(unit.base);
    // The noun behind の is an act, and the number tells what is dealt with. As a plain count it
    // would give 300 shipments instead of a "shipment of 300 units".
    const bool isDealtWith = isOneOf(unit.base, {"台", "個", "本", "枚"}) && peek(1) && isParticle("の") &&
                             isOneOf(peek(1)->base, {"出荷", "納入", "納品", "生産", "製造", "販売", "輸出",
                                                     "輸入", "発送", "注文", "受注", "発注"});
    if (isDealtWith) { // 300台の出荷
        if (!noun.core.empty() && !isOne(digits))
            makePlural(noun);
        English amount = English(u"of").say(noun.before).say(digits, number.number);
        if (noun.core.empty())
            amount.say(platform::fromUtf8(isOne(digits) ? known->one : known->many), unit.number);
        else
            amount.say(noun.core); // 部品500個の納品
        details = amount.say(noun.behind).say(std::exchange(measureTail, {}));
        ++at;
        return true;
    }
    // In 商品2点の代金 the number counts the noun before it and not the one behind: one price, of 2
    // products. The thing is found three words back, before number and counter.
    const bool isOfCounted = // 商品2点の代金: the price of 2 products
        kind == Unit::Thing && !noun.core.empty() && noun.head && at > 2 && earlier(3).part == Part::Noun &&
        !earlier(3).time && peek(1)->part == Part::Noun;
    if (isOfCounted) {
        // readMeasure has made the counter the head. The thing has to be put back, because the
        // piece word and the plural depend on it.
        noun.head = &earlier(3);
        const Text piece = pieceOf(*noun.head, unit, isOne(digits));
        if (!isOne(digits) && piece.empty())
            makePlural(noun);
        details = English(u"of")
                      .say(digits, number.number)
                      .say(piece.empty() ? u"" : piece + u" of")
                      .say(noun.before)
                      .say(noun.core)
                      .say(noun.behind);
        ++at;
        return true;
    }
    if (!noun.core.empty() && kind == Unit::Measure && at > 2 && earlier(3).part == Part::Noun &&
        isOneOf(unit.base, {"階建て", "人乗り", "人掛け", "人がけ", "人用"})) { // 木造2階建ての住宅
        modifier = English(digits, number.number);
        // add() sets no blank, unlike say(), so the unit joins the number: "2" and "-story".
        modifier.pieces.add(u"-" + platform::fromUtf8(unitOf(unit.base)->one), unit.number);
        modifier.say(noun.before).say(noun.core);
        details = std::move(noun.behind);
        ++at;
        return true;
    }
    // Copied first, because say() in the next line adds the number to noun.before itself, and the
    // case of 倍 at the end needs the words without it.
    const English quality = noun.before;
    English description = noun.before.say(digits, number.number);
    const bool isWritten = !known || kind == Unit::Suffix;
    // A thing has a weight and is described by it, "a 500-gram package". A stuff is measured out,
    // "500 grams of sugar", so what cannot be counted, food and drink are kept out.
    const bool isWeightOfThing = // 500グラムの荷物, but 500グラムの砂糖
        isWeight(unit.base) && peek(1) && !isCountless(lemmaOf(*peek(1))) && !isOf(*peek(1), "Food") &&
        !isOf(*peek(1), "Fluid") && !isOf(*peek(1), "Seasoning") && !isOf(*peek(1), "Drink");
    // Behind the next noun no further one may stand: in a compound the last noun says what the
    // thing is, and the piece would be chosen for the wrong word.
    const Text piece = kind == Unit::Thing && peek(1) && peek(1)->part == Part::Noun &&
                               !(peek(2) && peek(2)->part == Part::Noun)
                           ? pieceOf(*peek(1), unit, isOne(digits))
                           : Text();
    // The piece takes the plural, so pluralNext is not set: "10 sheets of paper".
    if (!piece.empty()) { // 10枚の紙
        modifier = description.say(piece, unit.number).say(u"of");
        details = std::move(noun.behind);
        determinedNext = true;
        ++at;
        return true;
    }
    if (isWeightOfThing) {
        modifier = std::move(description);
        modifier.pieces.add(u"-" + platform::fromUtf8(known->one), unit.number);
        details = std::move(noun.behind);
        ++at;
        return true;
    }
    // The container was read as the noun before the number and replaces the counter: バケツ一杯の水 is a
    // bucket of water. Its plural follows the number.
    if (unit.base == "杯" && !noun.core.empty()) { // バケツ一杯の水
        if (!isOne(digits))
            makePlural(noun);
        description.say(noun.core).say(u"of");
    } else if (kind == Unit::Amount)
        description.say(platform::fromUtf8(isOne(digits) ? known->one : known->many), unit.number).say(u"of");
    else if (isOneOf(unit.base, {"キロ", "割"}))
        description = measured(number, digits, unit);
    else if (isWritten)
        description.say(known ? platform::fromUtf8(known->one) : textOf(unit).pieces.text(), unit.number);
    else if (isOneOf(unit.base, {"歳", "才"}))
        description.pieces.add(u"-year-old", unit.number);
    else if (kind == Unit::Measure)
        description.pieces.add(u"-" + platform::fromUtf8(known->one), unit.number);
    // Starts again from the saved words, dropping what the branches above have added. "the" is
    // part of it, so that the noun and what it is compared with follow: "twice the strength of the
    // conventional product".
    if (unit.base == "倍") // 従来品の二倍の強度
        description = English(quality)
                          .say(digits == u"2" ? Text(u"twice") : digits + u" times", number.number)
                          .say(u"the");
    modifier = std::move(description);
    // What stood before the number with の goes behind the coming noun, and a waiting rate after
    // it, so that neither is lost.
    details = std::move(noun.behind);
    details.say(std::exchange(measureTail, {}));
    // A number or "twice the" already takes the place of the article. A hyphenated measure does
    // not: "2-meter line" still needs its "a".
    determinedNext = kind == Unit::Thing || kind == Unit::Amount || unit.base == "倍";
    // Only counted things and kinds make the noun plural. After an amount it keeps its form, "3
    // cups of coffee", and after a measure one thing is meant.
    pluralNext = (kind == Unit::Thing || isOneOf(unit.base, {"種類", "種"})) && !isOne(digits);
    ++at;
    return true;
}

} // namespace translation::je
