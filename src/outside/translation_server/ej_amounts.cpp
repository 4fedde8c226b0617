// Amounts, rates, fractions and ordinal numbers: "more than 20 days", "$20 an hour", "a third of the staff".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace translation::ej {

// Tells how many words from `ahead` on qualify a number, without moving `at`: 1 for "about 20", 2
// for "more than 20". The result is 0 when no number, "half" or counted "a" follows, so "about"
// before a plain noun is no amount.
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
    // "a" or "an" stands for one before a unit of time, a number or a fraction. peek is asked
    // first because the lines after it index words directly.
    const bool isOne = (isWord("a", ahead + count) || isWord("an", ahead + count)) &&
                       peek(ahead + count + 1) &&
                       (isTime(words[at + ahead + count + 1].lemma) || is(Tag::Number, ahead + count + 1) ||
                        isOneOf(words[at + ahead + count + 1].lemma,
                                {"third", "quarter", "fifth", "tenth"})); // "at least an hour"
    return count && (isOne || is(Tag::Number, ahead + count) || isWord("half", ahead + count)) ? count : 0;
}

// Gives the digits for a number word, or the word as it was written if numberWord has none.
Pieces Grammar::plainNumber(const EnglishWord& word) const
{
    const Text digits = numberWord(word.lemma);
    return {digits.empty() ? word.surface : digits, word.number};
}

// "about", "more than" before a number
Amount Grammar::readAmount(NounPhrase& phrase)
{
    // Some of these words stand before the number in Japanese and some behind it. The former are
    // added to the phrase at once and an empty amount is returned; the latter are returned, and
    // readMeasure adds them behind the unit.
    const std::size_t count = amountWords(0);
    if (!count)
        return {};
    const EnglishWord& word = words[at];
    at += count;
    // `at` is already on the number, so 1 is the word behind it. A time of day takes 頃 behind it.
    if (isOneOf(word.lemma, {"around", "about", "approximately"}) && (isWord("a.m.", 1) || isWord("p.m.", 1)))
        return {u"頃", word.number}; // "around 9 p.m."
    if (isOneOf(word.lemma, {"just-over", "just-under"}))
        return {word.lemma == "just-over" ? u"強" : u"弱", word.number};
    // 複数の replaces the number as well, so "one" is stepped over and nothing is left for the caller
    // to add.
    if (word.lemma == "more" && isWord("one") && is(Tag::Noun, 1) &&
        unitOf(words[at + 1]).empty()) { // "more than one item", but "more than one metre"
        phrase.pieces.add(u"複数の", words[at++].number);
        return {};
    }
    // A text ending in 上 cannot stand before a number and falls through to the words returned for
    // behind it. There "more than 20" gives 超, "more than half" 以上, and "less than" or "fewer
    // than" 未満.
    if (const Text before(amountText(word.lemma)); !before.empty() && !before.ends_with(u'上'))
        phrase.pieces.add(before, word.number);
    else if (word.lemma == "up")
        phrase.pieces.add(u"最大", word.number);
    else
        return {isOneOf(word.lemma, {"more", "over"}) ? isWord("half") ? u"以上" : u"超" : u"未満",
                word.number};
    return {};
}

// 数分
bool Grammar::readSeveral(NounPhrase& phrase, const EnglishWord& several)
{
    // `at` is already past "few", so earlier(2) is the word before it. Without "a", "the first" or
    // the like, "few" means hardly any and must not become 数.
    const bool isFew =
        several.lemma == "few" && at > 1 &&
        (earlier(2).tag == Tag::Determiner || isOneOf(earlier(2).lemma, {"first", "last", "next"}));
    if (isFew && isWord("more") && is(Tag::Noun, 1) && !counterOf(words[at + 1].lemma).empty()) {
        ++at; // "a few more minutes"
        phrase.pieces.add(u"あと数", several.number).add(counterOf(words[at].lemma), words[at].number);
        phrase.head = words[at++].lemma;
        return phrase.time = phrase.counted = true;
    }
    const bool isCounted = (several.lemma == "several" || isFew) && is(Tag::Noun);
    // 文字 serves as its own counter, giving 数文字. Other nouns need one from counterOf, and without
    // it nothing is read.
    const bool isLetter = isCounted && nounText(words[at]).text() == u"文字"; // "the first few letters"
    const Text counter = isLetter ? Text(u"文字") : isCounted ? counterOf(words[at].lemma) : Text();
    if (counter.empty())
        return false;
    phrase.pieces.add(u"数", several.number).add(counter, words[at].number);
    phrase.head = words[at++].lemma;
    // addWhen tests phrase.time, and the line above has moved `at` to the word behind the noun, so
    // both must be done before it is called.
    phrase.time = phrase.counted = isTime(phrase.head);
    if (phrase.time && isOneOf(peek() ? words[at].lemma : std::string(), {"ago", "later", "earlier"}))
        addWhen(phrase); // "a few minutes later"
    return true;
}

// "takes more than three weeks": 3週間以上かかる
bool Grammar::measuresLength() const
{
    const bool isSpan = peek() && isTime(words[at].lemma); // "take more than two tablets" lasts no time
    const auto lasts = [=](const EnglishWord& word) {
        return isOneOf(word.lemma, {"wait", "last", "for", "by"}) || (isSpan && word.lemma == "take");
    };
    // Looks at the five words before `at`, which stands on the unit. The test for at > 4 comes
    // first so that next - 5 stays inside the list. In "it takes more than three weeks" `at` is 5,
    // and "take" is found at 1.
    const auto next = words.begin() + static_cast<std::ptrdiff_t>(at);
    return at > 4 && std::any_of(next - 5, next, lasts);
}

// "four times a year", "from $3 million a year earlier", "$45 each"
bool Grammar::addShareOfAmount(NounPhrase& phrase)
{
    // A phrase that is no time is treated as money. The rate goes right before the first piece
    // with a numeral, so 少なくとも stays in front: 少なくとも, 年, 4回.
    if (const Pieces rate = readRate(!phrase.time); !rate.empty()) {
        auto count = std::ranges::find_if(phrase.pieces.list, [](const Piece& piece) {
            return std::ranges::any_of(piece.text, isNumeral);
        });
        // 約 and its like belong to the number and must not be parted from it, so the rate goes one
        // piece further forward. The test against begin() keeps std::prev inside the list.
        const bool isRough =
            count != phrase.pieces.list.begin() &&
            isOneOf(platform::toUtf8(std::prev(count)->text), {"約", "最大", "ほぼ", "わずか"});
        if (isRough) // 月額約2,000ユーロ
            --count;
        phrase.pieces.list.insert(count, rate.list.begin(), rate.list.end()); // 少なくとも年4回
        return true;
    }
    // "a year earlier" compares with a former amount: 1, the counter 年 and 前の make 1年前の, put
    // before the amount. readRate above leaves these words alone because of the "earlier" behind
    // them.
    if (!phrase.time && (isWord("a") || is(Tag::Number)) && is(Tag::Noun, 1) && peek(2) &&
        isTime(words[at + 1].lemma) &&
        isOneOf(platform::toUtf8(words[at + 2].surface), {"earlier", "ago", "before"})) {
        putBefore(phrase, (is(Tag::Number) ? plainNumber(words[at]) : Pieces(u"1", words[at].number))
                              .add(counterOf(words[at + 1].lemma) + u"前の", words[at + 1].number));
        at += 3;
        return true;
    }
    // "each" belongs to the amount only at the end or before a mark; before another word it may
    // open the next phrase.
    if (!isWord("each") || (peek(1) && !is(Tag::Punctuation, 1)))
        return false;
    putBefore(phrase, {u"それぞれ", words[at++].number});
    return true;
}

// "20 cm away from the wall", "keep children ten meters away"
bool Grammar::addDistance(NounPhrase& phrase)
{
    const bool isDistance = isOneOf(phrase.head, {"cm", "mm", "m", "meter", "centimeter", "millimeter",
                                                  "inch", "foot", "feet"}) &&
                            isWord("from");
    // Places are counted back from "from". In "a distance of 2 m from the wall" "m" is 1, "2" 2,
    // "of" 3 and "distance" 4; one qualifying word before the number shifts "of" to 4. The "from"
    // then belongs to "distance" and is not read here.
    const std::size_t of =
        at > 4 && earlier(3).lemma == "of" ? 3 : 4; // "a distance of at least 2 m from the wall"
    if (at > of + 1 && isDistance && earlier(of).lemma == "of" && earlier(of + 1).tag == Tag::Noun)
        return false;
    if ((isWord("away from") || isDistance) && beginsNoun(1)) {
        const int away = words[at++].number;
        // The order turns round: the other thing with から, then the length, then 離して, as in
        // 壁から20cm離して. 任意の for "any" is left out of it.
        Pieces other = nounPhrase(true).pieces;
        leaveOut(other, u"任意の");
        phrase.pieces = other.add(u"から").add(phrase.pieces).add(u"離して", away);
        return true;
    }
    // A bare "away" means keeping a distance only with a verb of placing. lastVerb may find none,
    // so the pointer is tested before use.
    const EnglishWord* placing = isWord("away") ? lastVerb() : nullptr;
    if (!placing ||
        !isOneOf(placing->lemma, {"keep", "hold", "place", "put", "position", "move", "install"}) ||
        (isWord("from", 1) && beginsNoun(2)))
        return false;
    phrase.pieces.add(u"離して", words[at++].number);
    return true;
}

// "three months before it expires"
bool Grammar::addEventMeasuredFrom(NounPhrase& phrase)
{
    // earlier(3) is the word before the number in "three months before". If that is a preposition
    // or "wait", the length belongs to it and not to the event.
    if (at < 2 || !phrase.time || phrase.head == "time" || !(isWord("before") || isWord("after")) ||
        !is(Tag::Subordinator) || earlier(3).tag == Tag::Preposition || earlier(4).lemma == "for" ||
        earlier(3).lemma == "wait" || (at > 3 && earlier(4).lemma == "wait") || // "wait five minutes before"
        !beginsNoun(1))
        return false;
    const EnglishWord& joint = words[at++];
    const bool isBefore = joint.lemma == "before";
    // `end` copies `at` now, before clause() moves it, so the search covers the words up to the
    // joint and not the event itself.
    const auto isNamedBefore = [this, end = at](const std::string& who) {
        return std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(end),
                           [&](const EnglishWord& word) { return word.lemma == who; });
    };
    // comesTrue is set just while this clause is read and then put back, so that a call further
    // out keeps its own value.
    const bool wasTrue = std::exchange(comesTrue, true);
    Clause event = clause();
    comesTrue = wasTrue;
    // The tense comes from the joint, not from the English verb: the plain form before 前に, even
    // for "before he arrived", and the past form before 後に.
    event.past = false;
    const bool isAnother = // "He left ten minutes after we arrived"
        event.subject && isOneOf(event.subject->head, {"i", "we", "he", "she", "they"}) &&
        !isNamedBefore(event.subject->head);
    // A pronoun is dropped as the subject unless it brings in a person not named so far. "it" in
    // "before it expires" goes; "we" in "after we arrived" stays behind "He left".
    if (event.subject && event.subject->pronoun && !isAnother)
        event.subject.reset();
    phrase.pieces = finish(event, isBefore ? Ending::Attributive : Ending::Past)
                        .add(phrase.pieces)
                        .add(isBefore ? u"前に" : u"後に", joint.number);
    return true;
}

// "three days after mailing": 郵送した3日後に
bool Grammar::addActionMeasuredFrom(NounPhrase& phrase)
{
    // The measured action is an -ing form that does not merely modify a noun.
    const bool isAction = (isWord("before") || isWord("after")) && is(Tag::Ing, 1) && !isModifier(1);
    const auto isLength = [](const EnglishWord& opening) { // "wait at least three minutes before …"
        return opening.tag == Tag::Preposition || isOneOf(opening.lemma, {"wait", "take", "last"});
    };
    if (at < 4 || !phrase.time || !phrase.counted || !isAction || isLength(earlier(3)) ||
        isLength(earlier(4)))
        return false;
    const EnglishWord& joint = words[at++];
    const bool isBefore = joint.lemma == "before";
    // The action comes first, then the length, then 前に or 後に: 郵送した, 3日, 後に. Clearing past leaves
    // the form to the ending, as in addEventMeasuredFrom.
    Clause action = clause(false);
    action.past = false;
    phrase.pieces = finish(action, isBefore ? Ending::Attributive : Ending::Past)
                        .add(phrase.pieces)
                        .add(isBefore ? u"前に" : u"後に", joint.number);
    return true;
}

// "six months before the end": 終わりの6か月前に
bool Grammar::addTimeMeasuredFrom(NounPhrase& phrase)
{
    // The tag separates this case from addEventMeasuredFrom: there the joint is a subordinator
    // with a clause behind it, here a preposition with a noun.
    if (at < 2 || !phrase.time || phrase.head == "time" || !(isWord("before") || isWord("after")) ||
        !is(Tag::Preposition) || !beginsNoun(1))
        return false;
    const EnglishWord& opening = earlier(3);
    // 未満 has already been added behind the length and is taken out again, because 前を過ぎてから says
    // that less time was left: ショーの, 48時間, 前を過ぎてから.
    if (opening.lemma == "than" && at > 3 && earlier(4).lemma == "less" && isWord("before")) {
        const int joint = words[at++].number; // "returned less than 48 hours before the show"
        leaveOut(phrase.pieces, u"未満");
        phrase.pieces = nounPhrase(true).pieces.add(u"の").add(phrase.pieces).add(u"前を過ぎてから", joint);
        return true;
    }
    // Finds "for" or "until" right before the number, or one word further back when a qualifying
    // word stands between. "for two years after the sale" is a length that starts at the sale, so
    // 後 comes before the 2 years; with "until" it is a point and 後 comes behind them.
    const std::size_t last = at > 3 && earlier(3).tag != Tag::Preposition ? 4 : 3;
    if (isWord("after") && !is(Tag::Ing, 1) &&
        isOneOf(earlier(last).lemma, {"for", "until"})) {    // "for two years after the sale"
        const bool isPoint = earlier(last).lemma == "until"; // 購入の2年後まで
        const EnglishWord& after = words[at++];
        const Pieces event = nounPhrase(true).pieces;
        phrase.pieces = isPoint ? Pieces(event).add(u"の").add(phrase.pieces).add(u"後", after.number)
                                : Pieces(event).add(u"の後", after.number).add(phrase.pieces);
        return true;
    }
    if (at > 3 && earlier(4).lemma == "for")
        return false;
    // What is left must not hang on a word before the number: other prepositions, amounts such as
    // "about", and "wait" or "take" are refused, while "up to" and "at least" are let through.
    if ((opening.tag == Tag::Preposition && opening.lemma != "up to") ||
        !(amountText(opening.lemma).empty() || isOneOf(opening.lemma, {"up to", "at least"})) ||
        (isOneOf(opening.lemma, {"wait", "take"}) && opening.tag != Tag::Participle))
        return false;
    const EnglishWord& joint = words[at++];
    // まで already states the limit, so 最大 is taken out of the length.
    const bool isLimit = opening.lemma == "up to"; // 配達の24時間前まで
    if (isLimit)
        leaveOut(phrase.pieces, u"最大");
    phrase.pieces = nounPhrase(true)
                        .pieces.add(u"の")
                        .add(phrase.pieces)
                        .add(joint.lemma == "before" ? u"前" : u"後", joint.number)
                        .add(isLimit ? u"まで" : u"に", joint.number);
    return true;
}

// "three years ago", "two months ahead of schedule". True when nothing else can belong to the phrase.
bool Grammar::addWhen(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> behind[] = {
        {"ago", u"前に"},         {"earlier", u"前に"},      {"before", u"前に"}, {"later", u"後に"},
        {"late", u"遅れて"},      {"away", u"離れて"},       {"early", u"早く"},  {"in advance", u"前に"},
        {"hours-later", u"遅く"}, {"hours-earlier", u"早く"}};
    if (phrase.time && (isWord("ahead of schedule") || isWord("behind schedule"))) { // 予定より2か月早く
        const EnglishWord& schedule = words[at++];
        putBefore(phrase, {u"予定より", schedule.number});
        phrase.pieces.add(schedule.lemma == "behind schedule" ? u"遅れて" : u"早く", schedule.number);
        return true;
    }
    // "before", "early" and "in advance" close the phrase at an end, before a mark or before a
    // subordinator, and "early" also before a preposition. "ago", "later" and the like need no
    // such test. With a noun behind it, "before" goes to the three readers below.
    const bool isEnd = !peek(1) || is(Tag::Punctuation, 1) || is(Tag::Subordinator, 1);
    if (const Text when(peek() ? valueFor(behind, words[at].lemma) : u""); // 3年前に
        !when.empty() && (isEnd ||
                          isOneOf(words[at].lemma, {"ago", "late", "later", "earlier", "away", "hours-later",
                                                    "hours-earlier"}) ||
                          (isWord("early") && (is(Tag::Preposition, 1) || is(Tag::Subordinator, 1))))) {
        // 超 cannot stand before 前に, so 100年超 becomes 100年以上 and then 100年以上前に.
        if (phrase.pieces.text().ends_with(u'超')) // "more than 100 years ago"
            phrase.pieces.list.back().text.replace(phrase.pieces.list.back().text.size() - 1, 1, u"以上");
        phrase.pieces.add(when, words[at++].number);
        // False although words were read: something may still belong to the phrase, and
        // readMeasure goes on to look for it.
        return false;
    }
    return addEventMeasuredFrom(phrase) || addActionMeasuredFrom(phrase) || addTimeMeasuredFrom(phrase);
}

// "Do not store it for more than three days": exactly three are still allowed.
bool Grammar::isLimited() const
{
    // Searches the whole list, behind `at` as well as before it. 以上 includes the number itself, so
    // a denied "more than three days" needs を超えて or the third day would be forbidden too.
    return std::ranges::any_of(words, [](const EnglishWord& word) {
        return word.tag == Tag::Not || word.lemma == "never" || word.lemma == "no";
    });
}

// "three hours" is 3時間. False when it only measures what follows: "a 10 percent discount".
bool Grammar::readMeasure(NounPhrase& phrase, const EnglishWord& number, const Amount& amount)
{
    const bool isAge = isWord("year") && isWord("old", 1);
    const bool isPregnant = isWord("pregnant", 1); // "five months pregnant": 妊娠5か月
    // `at` is on the unit here and the number has been read. Years are kept out of 生後 and get 歳
    // further down.
    if ((isPregnant || (isWord("old", 1) && !isAge)) &&
        isTime(words[at].lemma)) { // "six months old": 生後6か月
        phrase.pieces.add(isPregnant ? u"妊娠" : u"生後")
            .add(plainNumber(number))
            .add(unitOf(words[at]), words[at].number);
        at += 2;
        return true;
    }
    constexpr int OldestPerson = 120; // "The bridge is 400 years old"
    // A number over the limit cannot be a person's age, so 400 years give 400年前のもの, while 80 give
    // 80歳. atoi returns 0 for text without leading digits, which then counts as an age.
    const bool isThing =
        isAge && std::atoi(platform::toUtf8(plainNumber(number).text()).c_str()) > OldestPerson;
    if (isThing) { // 3000年以上前のもの
        phrase.pieces.add(plainNumber(number))
            .add(u"年" + (amount.text == u"超" ? Text(u"以上") : amount.text) + u"前のもの",
                 words[at].number);
        at += 2;
        return true;
    }
    phrase.pieces.add(plainNumber(number)).add(isAge ? Text(u"歳") : unitOf(words[at]), words[at].number);
    // 前を過ぎて takes the place of 未満: "less than 24 hours in advance" is 24時間前を過ぎて. "in advance" is a
    // single word in the list, so two steps cover the unit and it.
    if (amount.text == u"未満" && isWord("in advance", 1)) { // "less than 24 hours in advance"
        phrase.pieces.add(u"前を過ぎて", words[at + 1].number);
        phrase.time = true;
        at += 2;
        return true;
    }
    // Before a noun "more than" has to become を超える, which is added at the end of this method, so
    // the amount is not added behind the unit here.
    const bool isMore = amount.text == u"超";
    const bool countsMore = isMore && (is(Tag::Noun, 1) || is(Tag::Possessive, 1));
    if (!countsMore)
        phrase.pieces.add(isMore && measuresLength() ? Text(isLimited() ? u"を超えて" : u"以上")
                                                     : amount.text,
                          amount.word);
    // addShareOfAmount, addDistance and addWhen read head, time and counted and look at the word
    // behind the unit, so these fields are set and `at` is moved before they are called.
    phrase.head = words[at].lemma;
    phrase.person = isAmong(Words::Person, phrase.head);
    phrase.time = isTime(phrase.head) && !isAge;
    phrase.counted = !isAge;
    at += isAge ? 2 : 1;
    if (addShareOfAmount(phrase))
        return true;
    if (isWord("net") && (!peek(1) || is(Tag::Punctuation, 1))) // "our terms are 30 days net"
        phrase.pieces.add(u"以内", words[at++].number);
    if (addDistance(phrase) || addWhen(phrase))
        return true;
    if (is(Tag::Possessive) || (peek() && isOneOf(platform::toUtf8(words[at].surface), {"'", "’"}))) {
        ++at;
        // nextNoun may run past the last word, so the index is capped at end - 1. "60 days'
        // notice" gets 前 here and の below: 60日前の.
        const EnglishWord& given = words[std::min(nextNoun(), end - 1)];
        if (phrase.time && given.lemma.ends_with("notice")) // "60 days' notice"
            phrase.pieces.add(u"前");
    } else if (!is(Tag::Noun) || isDay()) {
        return true;
    }
    // The measure now describes the noun that follows: 20kgの, or 20kgを超える for "more than". time is
    // cleared because that noun, not the unit, will be the thing named, and false tells the caller
    // to read it.
    phrase.pieces.add(countsMore ? u"を超える" : u"の");
    phrase.time = false;
    return false;
}

// "per month", "an hour" behind an amount: 月額 or 1時間あたり, and of times 月. Empty when none comes.
Pieces Grammar::readRate(bool isMoney)
{
    static constexpr std::pair<std::string_view, std::u16string_view> ofMoney[] = {{"month", u"月額"},
                                                                                   {"year", u"年間"}};
    static constexpr std::pair<std::string_view, std::u16string_view> ofTime[] = {
        {"day", u"1日"}, {"week", u"週"}, {"month", u"月"}, {"year", u"年"}, {"season", u"1シーズンに"}};
    const bool isPer = isWord("per");
    // If usersPreposition has its own text for "per", no rate is read and `at` stays on the word.
    if (isPer && !usersPreposition(words[at], OfVerb).empty())
        return {};
    // "a" makes a rate just before a single noun: "a day trip" names a thing, and "a year earlier"
    // is left for addShareOfAmount.
    if (!(isPer || (is(Tag::Determiner) && (isWord("a") || isWord("an")))) || !is(Tag::Noun, 1) ||
        (!isPer && (is(Tag::Noun, 2) || (peek(2) && isOneOf(platform::toUtf8(words[at + 2].surface),
                                                            {"earlier", "later", "ago", "before"})))))
        return {};
    const EnglishWord& unit = words[at + 1];
    // Takes the last word of the name: "calendar year" gives "year". Without a space rfind returns
    // npos, and adding 1 wraps it to 0, so the whole name is kept.
    const std::string name = unit.lemma.substr(unit.lemma.rfind(' ') + 1); // "calendar year"
    const bool isTime = isAmong(Words::Time, name) || name == "season";
    // "a" before a noun that is neither a time nor a counted unit opens a phrase of its own and is
    // not read as "per".
    if (!isPer && !isTime && counterOf(name).empty() && !isOneOf(name, {"share", "unit", "bottle", "box"}))
        return {};
    at += 2;
    // `at` is already behind the unit, so "of" is 0 and the measured thing 1. That thing goes in
    // front of the 1: 牛乳, 1リットルあたり.
    if (isPer && isWord("of") && is(Tag::Noun, 1) && !isTime &&
        !counterOf(name).empty()) { // "42 cents per litre of milk": 牛乳1リットルあたり
        const EnglishWord& measured = words[at + 1];
        at += 2;
        return nounText(measured).add(u"1" + counterOf(name) + u"あたり", unit.number);
    }
    if (const Text span(isMoney ? valueFor(ofMoney, name) : valueFor(ofTime, name)); !span.empty())
        return {span, unit.number};
    // The counter fits a name of one word. For a longer one it would lose the first word, so the
    // whole noun is used.
    const Text counter = name == unit.lemma ? counterOf(name) : Text();
    return {u"1" + (counter.empty() ? nounText(unit).text() : counter) + u"あたり", unit.number};
}

// "one tablespoon at a time", "a few drops at a time": 大さじ1杯ずつ
bool Grammar::readPortion(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> portions[] = {
        {"tablespoon", u"大さじ"},       {"teaspoon", u"小さじ"}, {"cup", u"カップ"},
        {"spoonful", u"スプーン"},       {"ladle", u"おたま"},    {"shovel", u"シャベル"},
        {"quarter turn", u"4分の1回転"}, {"half turn", u"半回転"}};
    // Number of words before the unit. In "a few drops at a time" count is 2, "drops" is at 2 and
    // "at a time", a single word in the list, at 3, so `at` moves on by 4.
    const std::size_t count = isWord("a") && isWord("few", 1) ? 2 : 1;
    std::size_t last = count;
    while (is(Tag::Noun, last) && is(Tag::Noun, last + 1))
        ++last;
    // Without an object there is nothing to portion out, so the words are left for other readers.
    if (!(is(Tag::Number) || isWord("a") || isWord("an")) || !is(Tag::Noun, last) ||
        !isWord("at a time", last + 1) || read.object.empty())
        return false;
    const EnglishWord &number = words[at], &unit = words[at + last];
    const std::string name = last > count ? words[at + last - 1].lemma + " " + unit.lemma : unit.lemma;
    const Pieces amount = count > 1         ? Pieces(u"数", number.number)
                          : is(Tag::Number) ? plainNumber(number)
                                            : Pieces(u"1", number.number);
    const Text portion(valueFor(portions, name));
    const Text counter = !counterOf(name).empty() ? counterOf(name) : classifierOf(name);
    Pieces all;
    // The turns already contain their size and take no amount. Measures such as 大さじ go before the
    // amount and take 杯, other units go behind it as counters, and a noun without a counter
    // becomes the object with つ or 個.
    if (portion.ends_with(u"回転"))
        all = Pieces(portion, unit.number);
    else if (!portion.empty())
        all = Pieces(portion, unit.number).add(amount).add(u"杯");
    else if (!counter.empty() || name == "drop" || name == "row")
        all = Pieces(amount).add(name == "drop" ? u"滴" : name == "row" ? u"列" : counter, unit.number);
    else
        all = nounText(unit).add(u"を").add(amount).add(count > 1 ? u"個" : u"つ");
    at += last + 2;
    read.adverbials.push_back(all.add(u"ずつ", earlier(1).number));
    return true;
}

// "nine out of ten customers": 10人中9人の顧客
bool Grammar::readShare(NounPhrase& phrase)
{
    const bool isOne = isWord("one"); // "one in ten bulbs"
    // "in" before a number and a unit of time, as in "one in ten years", is no share. "out of"
    // needs no such test.
    const bool isShare = isWord("out of", 1) ||
                         (isWord("in", 1) && !isAmong(Words::Time, wordAt(std::ptrdiff_t(at) + 3).lemma));
    if (!(is(Tag::Number) || isOne) || !isShare || !is(Tag::Number, 2) || !is(Tag::Noun, 3))
        return false;
    const EnglishWord& noun = words[at + 3];
    // The same counter serves both numbers: 人 for people, otherwise the noun's own, otherwise 個.
    // The total comes first, so "nine out of ten customers" is 10人中 and then 9人の.
    const Text own = classifierOf(noun.lemma), unit = namesPerson(noun) ? u"人" : own.empty() ? u"個" : own;
    phrase.pieces.add(plainNumber(words[at + 2]))
        .add(unit + u"中", words[at + 1].number)
        .add(isOne ? Pieces(u"1", words[at].number) : plainNumber(words[at]))
        .add(unit + u"の");
    // Steps over the three words of the share and leaves `at` on the noun, which is still to be
    // read.
    at += 3;
    return true;
}

// "half the price", "most of the events", "none of these steps": イベントのほとんど
bool Grammar::readPartOfWhole(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> shares[] = {
        {"half", u"半分"}, {"most", u"ほとんど"}, {"much", u"多く"}, {"many", u"多く"}, {"none", u"どれも"}};
    const bool isHalf = isWord("half") && is(Tag::Determiner, 1) && !isWord("a", 1) && !isWord("an", 1);
    const bool hasOf = isWord("of", 1);
    std::size_t denial = at; // "did not win any of the games"
    // Walks back to the nearest "not" but stops at a mark, a subordinator or a relative word, so
    // that the denial of another clause does not count. At least one word must stand between "not"
    // and "any", such as "win" in the example.
    while (denial > 0 && words[denial].tag != Tag::Not && words[denial].tag != Tag::Subordinator &&
           words[denial].tag != Tag::Punctuation && words[denial].tag != Tag::Relative)
        --denial;
    const bool isNotAny = isWord("any") && hasOf && words[denial].tag == Tag::Not && denial + 1 < at;
    // 2 is the word behind "of" in "most of the events" and the one behind the article in "half
    // the price".
    const Text share((isHalf || hasOf) && beginsNoun(2)
                         ? valueFor(shares, isNotAny ? "none" : std::string_view(words[at].lemma))
                         : u"");
    if (share.empty())
        return false;
    const EnglishWord& part = words[at];
    // Asked before `at` moves, since the test counts from the first word. It keeps 誰も away from
    // things that "them" refers to.
    const bool areThings =
        isWord("them", 2) && !speaksOfPeople(); // "tried three coats and bought none of them"
    at += hasOf ? 2 : 1;
    // The qualifying words are copied because nounPhrase replaces the phrase. They go back in
    // behind の: 座席, の, 少なくとも, 半分.
    const Pieces atLeast = phrase.pieces; // "at least half of the seats": 座席の少なくとも半分
    phrase = nounPhrase(true);
    const bool isNone = part.lemma == "none";
    phrase.pieces.add(u"の").add(atLeast).add(
        (isNone || isNotAny) && phrase.person && !areThings ? Text(u"誰も") : share, part.number);
    phrase.negative = phrase.negative || isNone;
    if (part.lemma == "half")
        phrase.head = part.lemma;
    return true;
}

// "a third of the staff", "by a quarter"
bool Grammar::readFraction(NounPhrase& phrase)
{
    if (readPartOfWhole(phrase) || readTimesOther(phrase))
        return true;
    // 1 when a single qualifying word stands between "by" and the article, as "almost" does; the
    // places below shift by it.
    const std::size_t degree = // "rose by almost a third"
        at > 0 && earlier(1).lemma == "by" && amountWords(0) == 1 && isWord("a", 1) ? 1 : 0;
    // Place of the fraction's name behind its article, or 0 if the article was read before this
    // call. In "a third of the staff" part is 1; `at` then moves by 2 and stops at "of".
    const std::size_t part =
        isWord("a", degree) || isWord("an", degree) || isWord("one", degree) ? degree + 1 : 0;
    const bool hasArticle = at > 0 && earlier(1).lemma == "a";
    if (!(part || hasArticle) || !peek(part))
        return false;
    const std::string& name = words[at + part].lemma;
    // Sizes under 3 are refused, so "a second" is not taken for a half.
    const int size = name == "quarter" ? 4 : ordinalOf(name);
    const bool isBy = // "dropped by a third"
        at > 0 && (earlier(1).lemma == "by" || (hasArticle && at > 1 && earlier(2).lemma == "by"));
    // Behind "by" a fraction needs no "of", but a noun after it makes it an ordinal: "by a third
    // party" is not 3分の1.
    const bool isPart = isWord("of", part + 1) || (isBy && !is(Tag::Noun, part + 1));
    if (size < 3 || !isPart)
        return false;
    if (degree)
        phrase.pieces.add(Text(amountText(words[at].lemma)), words[at].number);
    phrase.pieces.add(digitsOf(size) + u"分の1", words[at + part].number);
    phrase.head = name;
    phrase.counted = isBy;
    at += part + 1;
    return true;
}

// 第2四半期, 2階の, 2回目の; empty for nouns that have no such word.
Pieces Grammar::readOrdinal(const EnglishWord& ordinal) const
{
    const int value = ordinal.tag == Tag::Number || !is(Tag::Noun) ? 0 : ordinalOf(ordinal.lemma);
    if (!value)
        return {};
    const Text digits = digitsOf(value);
    // Only the digits are returned for a floor; the word for the floor itself has to come from the
    // noun.
    if (words[at].lemma == "floor")
        return {digits, ordinal.number};
    if (isOneOf(words[at].lemma, {"quarter", "edition", "generation"}))
        return {u"第" + digits, ordinal.number};
    // Repeated events count with 回目 from the second on: "second interview" gets 2回目の, while "first
    // interview" falls through to the empty result.
    if (value > 1 && isOneOf(words[at].lemma, {"interview", "meeting", "payment", "reminder", "installment",
                                               "visit", "attempt", "session", "delivery", "dose"}))
        return {digits + u"回目の", ordinal.number};
    return {};
}

// "The station is a five-minute walk from the hotel": ホテルから徒歩5分
bool Grammar::readWayLength(Clause& read)
{
    static constexpr std::pair<std::string_view, std::u16string_view> ways[] = {
        {"walk", u"徒歩"},       {"drive", u"車で"},        {"car ride", u"車で"},
        {"bus ride", u"バスで"}, {"train ride", u"電車で"}, {"taxi ride", u"タクシーで"},
        {"boat ride", u"船で"},  {"boat trip", u"船で"},    {"ferry ride", u"フェリーで"},
        {"flight", u"飛行機で"}, {"bike ride", u"自転車で"}};
    static constexpr std::pair<std::string_view, std::u16string_view> measures[] = {
        {"about", u"約"}, {"around", u"約"}, {"roughly", u"約"}, {"a-mere", u"わずか"}};
    const Text measure(valueFor(measures, peek() ? words[at].lemma : std::string()));
    // The places build on each other. "a five-minute walk" has the article at 0, the number at 1,
    // the unit at 2 and the way at 3; "about" in front shifts them by one. "five minutes' walk"
    // has no article, but its possessive takes up place 2, so the way is again at 3.
    const std::size_t about = measure.empty() ? 0 : 1;
    const std::size_t article = isWord("a", about) || isWord("an", about) ? 1 : 0;
    const std::size_t number = about + article;
    const std::size_t unit = number + 1,
                      owner = is(Tag::Possessive, unit + 1) || isWord("'", unit + 1) ? 1 : 0;
    if (!is(Tag::Number, number) || !is(Tag::Noun, unit) || (!article && !owner) ||
        !isOneOf(words[at + unit].lemma, {"minute", "hour"}))
        return false;
    std::size_t way = unit + owner + 1;
    std::string said = peek(way) ? words[at + way].lemma : std::string();
    // Two nouns are looked up together, and way moves to the second one, so that `at += way + 1`
    // below steps over both.
    if (is(Tag::Noun, way) && is(Tag::Noun, way + 1))
        said += " " + words[at + ++way].lemma; // "bus ride"
    const Text how(valueFor(ways, said));
    if (how.empty())
        return false;
    // Nothing has been consumed up to here, so a false return above leaves `at` where it was.
    const EnglishWord &length = words[at + number], &time = words[at + unit], &walk = words[at + way];
    at += way + 1;
    Pieces along;
    if (isWord("from here") || (isWord("from") && isWord("here", 1))) {
        at += isWord("from") ? 2 : 1;
        along.add(u"ここから", words[at - 1].number);
    }
    // Reads several ends in the order they come: "from the station to the hotel" gives 駅から and
    // ホテルまで before the way and its length.
    while ((isWord("from") || isWord("to")) && beginsNoun(1)) {
        const EnglishWord& end = words[at++];
        along.add(nounPhrase(true).pieces).add(end.lemma == "from" ? u"から" : u"まで", end.number);
    }
    read.complement = along.add(how, walk.number)
                          .add(measure)
                          .add(plainNumber(length))
                          .add(counterOf(time.lemma), time.number);
    read.predicate = Predicate({}, Predicate::Kind::Copula);
    return true;
}

// "Admission is free for children and 5 euros for students": 子供は無料、学生は5ユーロ
bool Grammar::readPriceForEach(Clause& read)
{
    const auto isPrice = [&](std::size_t i) {
        return is(Tag::Number, i) || isWord("free", i) || isWord("half price", i) || isWord("half", i);
    };
    // 0 can stand for "not found" because a price is at the place where the search starts, so
    // "for" comes later. In the example "for" is at 1, "and" at 3 and the second price at 4. Both
    // halves are checked before a word is consumed.
    const auto forWhom = [&](std::size_t i) { // where "for children" begins
        while (is(Tag::Number, i) || is(Tag::Noun, i) || is(Tag::Adjective, i))
            ++i;
        return isWord("for", i) && (is(Tag::Noun, i + 1) || is(Tag::Adjective, i + 1)) ? i : 0;
    };
    const std::size_t first = isPrice(0) ? forWhom(0) : 0;
    std::size_t joint = first + 1;
    while (first && (is(Tag::Noun, joint) || is(Tag::Adjective, joint)))
        ++joint;
    const std::size_t second = joint + (is(Tag::Be, joint + 1) ? 2 : 1); // "and (are) 4 euros for children"
    if (!first || !(isWord("and", joint) || isWord("but", joint)) || !isPrice(second) || !forWhom(second))
        return false;
    // Reads price, "for" and the group in English order but returns the group first with は. It
    // moves `at`, so the joint and a possible "are" must be stepped over between its two calls.
    const auto priceFor = [&] {
        Pieces price = isWord("free") ? Pieces(u"無料", words[at++].number) : simpleNoun().pieces;
        const int whom = words[at++].number;
        return simpleNoun().pieces.add(u"は", whom).add(price);
    };
    Pieces all = priceFor();
    const int also = words[at++].number;
    at += is(Tag::Be) ? 1 : 0;
    read.complement = all.add(u"、", also).add(priceFor());
    read.predicate = Predicate({}, Predicate::Kind::Copula);
    return true;
}

} // namespace translation::ej
