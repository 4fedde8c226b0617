// Days, dates and times: "March 12, 2026", "at nine", "every six months", "this morning".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>

namespace translation::ej {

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

} // namespace translation::ej
