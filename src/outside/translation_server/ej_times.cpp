// Days, dates and times: "March 12, 2026", "at nine", "every six months", "this morning".
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"
#include "outside/translation_server/ej_word_lists.h"
#include "outside/translation_server/english_tokens.h"

#include <algorithm>
#include <cstdlib>

namespace translation::ej {

// "this morning" is 今朝, not この朝; empty for other words.
Text Grammar::thisDay(std::size_t ahead) const
{
    // Words that may follow "this". Some have a Japanese word of their own, such as 今朝, and others
    // are built with の.
    static constexpr std::pair<std::string_view, std::u16string_view> days[] = {
        {"morning", u"今朝"},    {"afternoon", u"今日の午後"}, {"evening", u"今晩"},
        {"week", u"今週"},       {"month", u"今月"},           {"year", u"今年"},
        {"summer", u"今年の夏"}, {"winter", u"今年の冬"},      {"spring", u"今年の春"},
        {"autumn", u"今年の秋"}, {"fall", u"今年の秋"},        {"weekend", u"今週末"},
        {"quarter", u"今四半期"}};
    // Words that may follow "every" or "each". Where Japanese has no short form with 毎, the row
    // already ends in ごとに.
    static constexpr std::pair<std::string_view, std::u16string_view> each[] = {{"day", u"毎日"},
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
                                                                                {"business day", u"毎営業日"},
                                                                                {"quarter", u"四半期ごとに"},
                                                                                {"half-year", u"半年ごとに"}};
    // "every day of the week" is left alone, because there the noun goes on behind "of".
    if ((isWord("every", ahead) || isWord("each", ahead)) && is(Tag::Noun, ahead + 1) &&
        !isWord("of", ahead + 2)) {
        const EnglishWord& time = words[at + ahead + 1];
        // A month comes round once a year, so "every April" is 毎年4月に. The number from monthOf is
        // both the test and the figure to write.
        if (const int month = monthOf(time.lemma); month > 0) // "every April"
            return u"毎年" + digitsOf(month) + u"月に";
        // Picks out names of weekdays by their ending. The length keeps out the bare "day", and
        // the space keeps out "working day", which has its own row in the table.
        if (isTime(time.lemma) && time.lemma.size() > 4 && time.lemma.ends_with("day") &&
            !time.lemma.ends_with(" day")) // "every Monday"
            return u"毎週" + nounText(time).text();
        if (isOneOf(time.lemma, {"spring", "summer", "autumn", "winter"}))
            return u"毎年" + nounText(time).text() + u"に";
        return Text(valueFor(each, time.lemma));
    }
    if ((isWord("last", ahead) || isWord("next", ahead)) && isWord("weekend", ahead + 1))
        return isWord("last", ahead) ? u"先週末" : u"来週末";
    // "last Friday" is 先週の金曜日, while "next Friday" is 次の金曜日 and not tied to the coming week.
    if ((isWord("last", ahead) || isWord("next", ahead)) && is(Tag::Noun, ahead + 1) &&
        words[at + ahead + 1].lemma.ends_with(
            "day") && // "next Tuesday", but "her last day", "my last birthday"
        !isOneOf(words[at + ahead + 1].lemma, {"day", "birthday", "holiday", "working day", "business day"}))
        return (isWord("last", ahead) ? u"先週の" : u"次の") + nounText(words[at + ahead + 1]).text();
    if ((isWord("last", ahead) || isWord("next", ahead)) && is(Tag::Noun, ahead + 1)) {
        const EnglishWord& time = words[at + ahead + 1];
        // Months and feasts come once a year, so neither 先週 nor 来週 would do: "last August" becomes
        // この前の8月に.
        const Text which = isWord("last", ahead) ? u"この前の" : u"次の";
        if (const int month = monthOf(time.lemma); month > 0) // "last August"
            return which + digitsOf(month) + u"月に";
        if (isOneOf(time.lemma, {"christmas", "easter", "halloween", "thanksgiving"}))
            return which + nounText(time).text() + u"に";
    }
    // "That" can also join clauses, so it has to be tagged as a determiner before the noun behind
    // it is taken as its own.
    if (isWord("that", ahead) && is(Tag::Determiner, ahead) && peek(ahead + 1) &&
        isOneOf(words[at + ahead + 1].lemma,
                {"day", "week", "month", "year", "morning", "afternoon", "evening"}))
        return u"その" + nounText(words[at + ahead + 1]).text();
    if (!isWord("this", ahead) || !peek(ahead + 1))
        return {};
    // Weekday names are checked before the table, which has no rows for them.
    if (const std::string& day = peek(ahead + 1)->lemma;
        is(Tag::Noun, ahead + 1) && day.ends_with("day") && isTime(day) &&
        !isOneOf(day, {"day", "yesterday", "today"}) && !day.starts_with("every")) // "does this every day"
        return u"今週の" + nounText(words[at + ahead + 1]).text();                 // "this Friday"
    // A noun that isn't in the table gives an empty text. isDay and readTimePhrase take that to
    // mean that no day phrase begins here.
    return Text(valueFor(days, peek(ahead + 1)->lemma));
}

// Adds "only" to a time. A recent one gets つい in front, as in つい3日前に, and any other gets のみ
// behind, as in 月曜日のみ.
void sayOnly(Pieces& thing, int only)
{
    // Compared with the beginning of the text, so 先週 also covers 先週の金曜日.
    static constexpr std::u16string_view lately[] = {u"昨日", u"一昨日", u"先週", u"先月", u"昨年", u"去年",
                                                     u"今朝", u"昨夜",   u"夕べ", u"昨晩", u"最近"};
    const Text text = thing.text();
    const bool isLately =
        text.ends_with(u"前に") ||
        std::ranges::any_of(lately, [&](std::u16string_view when) { return text.starts_with(when); });
    if (isLately)
        thing = Pieces(u"つい", only).add(thing);
    else
        thing.add(u"のみ", only);
}

// "Monday through Friday", but not "moved from Thursday to Wednesday", "from Monday to Friday noon"
bool Grammar::isRowOfDays(std::size_t ahead) const
{
    // Behind a verb of moving and "from", two days are the old and the new one, not the ends of a
    // row. This is tested for ahead 0 only, because earlier(1) looks back from at and not from the
    // word ahead.
    const bool isChange =
        ahead == 0 && at > 0 && earlier(1).lemma == "from" && !words.empty() &&
        std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                    [](const EnglishWord& word) {
                        return isOneOf(word.lemma, {"move", "change", "postpone", "shift", "reschedule"});
                    });
    // With a time behind the second day, as in "Friday noon", the end is an hour and not a whole
    // day.
    if (isChange || (is(Tag::Noun, ahead + 3) && isTime(words[at + ahead + 3].lemma)))
        return false;
    return is(Tag::Noun, ahead) && words[at + ahead].lemma.ends_with("day") &&
           (isWord("through", ahead + 1) || isWord("to", ahead + 1)) && is(Tag::Noun, ahead + 2) &&
           words[at + ahead + 2].lemma.ends_with("day");
}

bool Grammar::isDay(std::size_t ahead) const
{
    // A look ahead that never moves at. It accepts a row of days, a stretch with "ago", a word
    // that is a day by itself, and whatever thisDay knows.
    if (isRowOfDays(ahead))
        return true;
    // Words such as "about" are stepped over first. In "about ten years ago" the number is at 1,
    // the unit at 2 and "ago" at 3, counted from ahead.
    const std::size_t number = ahead + amountWords(ahead); // "about ten years ago"
    const bool isAgo = (is(Tag::Number, number) || is(Tag::Determiner, number)) && peek(number + 1) &&
                       isTime(peek(number + 1)->lemma) && isWord("ago", number + 2);
    // How many words the vague amount takes: 2 for "a few", 1 for "several". 0 means there is none
    // and switches off the next test.
    const std::size_t few = isWord("a", ahead) && isWord("few", ahead + 1) ? 2
                            : isWord("several", ahead)                     ? 1
                                                                           : 0;
    const bool isSomeAgo = // "at the store a few days ago"
        few && peek(ahead + few) && isTime(peek(ahead + few)->lemma) && isWord("ago", ahead + few + 1);
    return isSomeAgo || (peek(ahead) && isDayWord(peek(ahead)->lemma)) || isAgo || !thisDay(ahead).empty();
}

bool Grammar::isRepeated(std::size_t ahead) const
{
    // Needs an amount between "every" and the unit; "every month" has none and belongs to thisDay.
    // A unit of measure counts as well as a unit of time.
    return isWord("every", ahead) && (is(Tag::Number, ahead + 1) || isWord("few", ahead + 1)) &&
           peek(ahead + 2) &&
           (isTime(peek(ahead + 2)->lemma) || !unitOf(words[at + ahead + 2]).empty()); // "every 10,000 km"
}

int Grammar::monthAt(std::size_t ahead) const
{
    // No month has the number 0, so callers can use the result as a yes or no.
    return peek(ahead) ? monthOf(words[at + ahead].lemma) : 0;
}

// 1 to 31; 0 for other words.
int Grammar::dayAt(std::size_t ahead) const
{
    const EnglishWord* word = peek(ahead);
    if (!word || word->lemma.empty())
        return 0;
    // Figures are taken up to two digits, so a year such as 2026 isn't read as a day. Everything
    // else has to be an ordinal, such as "tenth".
    const bool isNumber = word->tag == Tag::Number && word->surface.size() <= 2 && isDigit(word->surface[0]);
    const int day = isNumber ? std::atoi(word->lemma.c_str()) : ordinalOf(word->lemma);
    // A number like 45 is too large for a day and gives 0, the same as a word that is no day.
    return day <= 31 ? day : 0;
}

Grammar::DateParts Grammar::dateAhead() const
{
    // The result holds offsets from at: the day, the month, and the first word behind the date.
    // For "March 12" these are 1, 0 and 2. A next of 0 means there is no date.
    if (monthAt(0) && dayAt(1))
        return {1, 0, 2};
    // From here on the day comes first, perhaps behind "the", and each offset below shifts by that
    // one word.
    const std::size_t day = isWord("the") ? 1 : 0;
    if (!dayAt(day))
        return {};
    if (monthAt(day + 1))
        return {day, day + 1, day + 2};
    if (isWord("of", day + 1) && monthAt(day + 2))
        return {day, day + 2, day + 3};
    // A day without a month could also count something, as in "the first customer". What follows
    // must therefore show that the expression ends here.
    const bool isAlone =
        !peek(day + 1) || is(Tag::Punctuation, day + 1) ||
        (is(Tag::Coordinator, day + 1) && peek(day) && isDigit(words[at + day].surface[0])) ||
        isWord("to", day + 1) || is(Tag::Modal, day + 1) ||
        (at > 0 && earlier(1).lemma == "on" && isOneOf(words[at + day + 1].lemma, {"at", "in", "from"}) &&
         isDigit(words[at + day].surface[0])); // "on the 14th at 7 p.m."
    // A bare day needs both "the" and a fitting preposition in front. Behind "of" it must also be
    // written in figures, so "of the 14th" is a date and "of the first" isn't.
    const bool isDayAlone = // "by the tenth", but not "a copy of the first", "in the second"
        day && isAlone && at > 0 && earlier(1).lemma != "in" && at > 0 &&
        earlier(1).tag == Tag::Preposition &&
        isOneOf(earlier(1).lemma,
                {"on", "by", "from", "until", "till", "before", "after", "since", "to", "of"}) &&
        (earlier(1).lemma != "of" || isDigit(words[at + 1].surface[0])) && ordinalOf(words[at + 1].lemma);
    // No month is named, so its offset is set to that of the day. readDate knows a bare day by the
    // two being equal.
    return isDayAlone ? DateParts{day, day, day + 1} : DateParts{};
}

// "from 12 to 14 October": the first of the two days
bool Grammar::readFirstDay(NounPhrase& phrase)
{
    // The month is said once, behind the second day, but Japanese needs it at the first: 10月12日
    // for "12 to 14 October".
    if (!dayAt(0) || !(isWord("to", 1) || isWord("and", 1)) || !dayAt(2) || !monthAt(3))
        return false;
    phrase.pieces.add(digitsOf(monthAt(3)) + u"月", words[at + 3].number)
        .add(digitsOf(dayAt(0)) + u"日", words[at].number);
    phrase.head = "day";
    // Only the first number is used up. The joining word, the second day and the month stay where
    // they are, to be read on their own.
    ++at;
    return phrase.time = true;
}

// "the first of next month", "of each month"
bool Grammar::readDayOfMonth(NounPhrase& phrase)
{
    // The month may stand right behind "of", as in "of next month", or one place later behind
    // another "the".
    const bool isOther = isWord("the", 3) && peek(4) && words[at + 4].lemma.ends_with(" month");
    if (!isWord("the") || !dayAt(1) || !isWord("of", 2) || !peek(3) ||
        !(isOther || words[at + 3].lemma.ends_with(" month") || words[at + 3].lemma == "month" ||
          isWord("month", 4)))
        return false;
    // The day and its word number are taken before at moves, as they are offsets from "the".
    const int day = dayAt(1), word = words[at + 1].number;
    at += 3;
    // The whole phrase is replaced by the month, so the day can be added behind it, and head has
    // to be set afterwards.
    phrase = simpleNoun();
    phrase.pieces.add(digitsOf(day) + u"日", word);
    phrase.head = "day";
    return phrase.time = true;
}

// "12 March 2026", "March 12, 2026", "the 12th of March", "by the tenth"
bool Grammar::readDate(NounPhrase& phrase)
{
    if (peek() && words[at].lemma.ends_with("day") && is(Tag::Noun) && isWord(",", 1)) { // "Monday, 3 August"
        const EnglishWord& weekday = words[at];
        // Steps over the weekday and its comma and reads the rest as a date of its own. The
        // weekday goes behind it, 8月3日月曜日; if no date follows, at returns to the weekday.
        at += 2;
        if (readDate(phrase)) {
            phrase.pieces.add(nounText(weekday));
            return true;
        }
        at -= 2;
    }
    if (is(Tag::Number) && (isWord("bc", 1) || isWord("bce", 1))) { // "in 4000 BC"
        // The era stands before the year in Japanese: "4000 BC" becomes 紀元前4000年.
        phrase.pieces.add(u"紀元前", words[at + 1].number).add(words[at].surface + u"年", words[at].number);
        phrase.head = "year";
        at += 2;
        return phrase.time = true;
    }
    if (readFirstDay(phrase) || readDayOfMonth(phrase))
        return true;
    const DateParts date = dateAhead();
    if (!date.next)
        return false;
    // Joins a value and its unit into one piece, tied to the English word it came from; word is an
    // offset from at, so at must not move until all the pieces are added.
    const auto add = [&](const Text& value, std::u16string_view unit, std::size_t word) {
        phrase.pieces.add(value + Text(unit), words[at + word].number);
    };
    const bool hasMonth = date.month != date.day;
    // The year may stand behind a comma. In "March 12, 2026" next is 2 and the year is at 3; in
    // "12 March 2026" both are 2.
    const std::size_t year = isWord(",", date.next) ? date.next + 1 : date.next;
    const bool hasYear = hasMonth && is(Tag::Number, year) && isYear(words[at + year].surface);
    // Year, month and day are added in this order whatever the English order was, so both ways of
    // writing give 2026年3月12日.
    if (hasYear)
        add(words[at + year].surface, u"年", year);
    if (hasMonth)
        add(digitsOf(monthAt(date.month)), u"月", date.month);
    add(digitsOf(dayAt(date.day)), u"日", date.day);
    // The comma is passed only when a year follows it. Otherwise it belongs to the sentence and
    // stays.
    at += hasYear ? year + 1 : date.next;
    if (isWord(",") && (isWord("at", 1) || isWord("from", 1)) && is(Tag::Number, 2) && hadVerb(true))
        ++at; // "on Thursday, April 20, at 10:00"
    phrase.head = "day";
    return phrase.time = true;
}

// "at nine", "by eight", but not "divide it by eight"
bool Grammar::namesHour(const EnglishWord& preposition) const
{
    // Behind a verb of change or reckoning, a number after "by" is an amount: "rose by eight"
    // isn't about eight o'clock.
    const EnglishWord* verb = lastVerb();
    const bool counts = verb && (isAmong(Words::ChangingByAmount, verb->lemma) ||
                                 isOneOf(verb->lemma, {"divide", "multiply", "count"}));
    if (preposition.lemma == "for" && verb && verb->lemma.ends_with("alarm")) // "set the alarm for six"
        return true;
    // "At" names an hour without a look at the verb; the others do so only when the verb doesn't
    // count.
    return preposition.lemma == "at" ||
           (!counts && isOneOf(preposition.lemma, {"by", "until", "till", "before", "after"}));
}

// Gives the offset of the unit word, or 0 if there is no such span. For "the past two years" that
// is 3, and readSpanAround finds the number and the side word by counting back from it.
std::size_t Grammar::spanAround() const
{
    const std::size_t side = isWord("the") ? 1 : 0;
    const bool isSpan =
        peek(side + 2) && is(Tag::Number, side + 1) &&
        isOneOf(words[at + side].lemma,
                {"past", "last", "previous", "next", "coming", "final", "next-then"}) &&
        isOneOf(words[at + side + 2].lemma, {"year", "month", "week", "day", "hour", "minute", "night"});
    return isSpan ? side + 2 : 0;
}

// "half an hour", "half a meter", "half a cup of sugar"
bool Grammar::readHalf(NounPhrase& phrase)
{
    if (!isWord("half") || !(isWord("a", 1) || isWord("an", 1)) || !peek(2))
        return false;
    const EnglishWord& unit = words[at + 2];
    // With a counter the half goes in front of it, as in 半メートル. Half an hour is said in minutes
    // instead, 30分.
    if (const Text counter = unitOf(unit); !counter.empty()) {
        phrase.pieces.add(unit.lemma == "hour" ? Text(u"30分") : u"半" + counter, unit.number);
        phrase.head = unit.lemma;
        at += 3;
        phrase.counted = true;
        phrase.time = isTime(phrase.head);
        // A word for early or late ends the phrase. Otherwise the half hour may be measured from
        // an event or a time. Their answers are dropped, because the phrase is complete without
        // them.
        if (phrase.time && (isWord("early") || isWord("late"))) // "half an hour earlier"
            phrase.pieces.add(isWord("early") ? u"早く" : u"遅れて", words[at].number), ++at;
        else if (phrase.time) // "about half an hour after sunset"
            (void)(addEventMeasuredFrom(phrase) || addTimeMeasuredFrom(phrase));
        return true;
    }
    if (unit.tag != Tag::Noun || isTime(unit.lemma))
        return false;
    // For other nouns only "half" is passed, the phrase is read whole from the article on, and の半分
    // is put behind it: りんごの半分 for "half an apple".
    const int half = words[at++].number;
    phrase = nounPhrase(true);
    phrase.pieces.add(u"の半分", half);
    return true;
}

// "within seconds": 数秒以内
bool Grammar::readUnitsAlone(NounPhrase& phrase)
{
    // A bare plural is a vague amount only behind words that ask for a length. A second noun
    // behind it would make the unit part of a longer name.
    if (at == 0 ||
        !isOneOf(earlier(1).lemma, {"within", "for", "after", "take", "need", "spend", "last", "wait"}) ||
        !is(Tag::Noun) || is(Tag::Noun, 1))
        return false;
    const EnglishWord& unit = words[at];
    if (!(unit.form == EnglishForm::S || unit.lemma == "seconds") || !isTime(unit.lemma) ||
        counterOf(unit.lemma).empty())
        return false;
    // 数 stands for the amount that isn't told. 以内 isn't added here, as "within" lies before at and
    // has been read already.
    phrase.pieces.add(u"数" + counterOf(unit.lemma), unit.number);
    phrase.head = unit.lemma;
    ++at;
    return phrase.time = phrase.counted = true;
}

// "for an hour"
bool Grammar::readOneUnit(NounPhrase& phrase)
{
    // Nothing may follow the unit as a noun, so "a day trip" isn't taken for one day. The test for
    // the first word comes before earlier(1) is used.
    if (at == 0 || !(isWord("a") || isWord("an")) || !is(Tag::Determiner) || !is(Tag::Noun, 1) ||
        is(Tag::Noun, 2) || !isOneOf(words[at + 1].lemma, {"hour", "minute", "day", "week", "month", "year"}))
        return false;
    const EnglishWord& before = earlier(1);
    // "An hour" is a measured length only in some company: a preposition, a word of amount or a
    // verb such as "wait" before it, or "late" or "early" behind it. Elsewhere the article doesn't
    // count, and no 1 should appear.
    const bool isLength = before.tag == Tag::Preposition || before.lemma.ends_with(" for") ||
                          !amountText(before.lemma).empty() ||
                          isOneOf(before.lemma, {"wait", "take", "than", "take off", "spend", "lose", "need",
                                                 "save", "waste", "last", "give"}) ||
                          isWord("late", 2) || isWord("early", 2);
    if (!isLength)
        return false;
    phrase.pieces.add(u"1", words[at].number).add(counterOf(words[at + 1].lemma), words[at + 1].number);
    phrase.head = words[at + 1].lemma;
    at += 2;
    // "an hour late" ends in 遅れて, which takes up the word behind the unit as well.
    if (isWord("late") || isWord("early"))
        phrase.pieces.add(isWord("late") ? u"遅れて" : u"早く", words[at].number), ++at;
    return phrase.time = true;
}

// "opens at nine"
bool Grammar::readHour(NounPhrase& phrase)
{
    const bool isPlace = is(Tag::Preposition, 1) && // "starts at ten in front of the town hall"
                         isOneOf(words[at + 1].lemma, {"in", "on", "at", "from", "in front of", "near", "for",
                                                       "with", "until", "outside", "inside", "behind"});
    // The number must stand by itself. In "at nine stores" a noun follows, so nine counts the
    // stores. Behind "at" a few more kinds of words may follow than behind the other prepositions.
    const bool isEnd = !peek(1) || is(Tag::Punctuation, 1) || is(Tag::Coordinator, 1) || isWord("sharp", 1) ||
                       is(Tag::Subordinator, 1) || isPlace || isWord("in order to", 1) ||
                       (at > 0 && earlier(1).lemma == "at" &&
                        (is(Tag::To, 1) || is(Tag::Preposition, 1) || is(Tag::Adverb, 1))) ||
                       peek(1)->lemma.starts_with("every"); // "gets up at three every morning"
    if (at == 0 || !is(Tag::Number) || !isEnd || !namesHour(earlier(1)))
        return false;
    // Looks for a word anywhere before the number that goes with a time of day. It matters for
    // figures only.
    const bool isTimed = // "The shop opens at 11", but "set at 8"
        std::any_of(
            words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at), [](const EnglishWord& earlier) {
                return isOneOf(earlier.lemma,
                               {"open",      "close",    "closed",    "start",   "begin",       "end",
                                "finish",    "leave",    "arrive",    "depart",  "meet",        "get up",
                                "wake up",   "serve",    "come",      "go",      "return",      "back",
                                "eat",       "pick up",  "call",      "home",    "land",        "gather",
                                "go to bed", "check in", "check out", "be here", "meeting",     "check-out",
                                "check-in",  "checkout", "concert",   "film",    "appointment", "lesson",
                                "interview", "exam",     "party"});
            });
    // A number that numberWord knows needs no further proof. Plain figures could be a setting or a
    // level, so they need isTimed as well.
    Text hour = numberWord(words[at].lemma);
    if (hour.empty() && isTimed && std::ranges::all_of(words[at].surface, isDigit))
        hour = words[at].surface;
    // Hours go up to 24. Comparing as text works here because both sides have two characters: "25"
    // is refused and "11" passes.
    if (hour.empty() || hour.size() > 2 || (hour.size() == 2 && hour > u"24"))
        return false;
    phrase.pieces.add(hour + u"時", words[at++].number);
    return phrase.time = true;
}

// "for another year", but not "move it to another day"
bool Grammar::readFurtherUnit(NounPhrase& phrase)
{
    // Behind "to" or "on", "another day" means a different day and not one day more.
    if (!isWord("another") || !is(Tag::Noun, 1) || is(Tag::Noun, 2) ||
        (at > 0 && isOneOf(earlier(1).lemma, {"to", "on"})) ||
        !isOneOf(words[at + 1].lemma, {"year", "month", "week", "hour", "day", "minute"}))
        return false;
    // "Another" carries the amount itself, so さらに and the 1 form one piece and the counter
    // follows.
    phrase.pieces.add(u"さらに1", words[at].number).add(counterOf(words[at + 1].lemma), words[at + 1].number);
    phrase.head = words[at + 1].lemma;
    phrase.counted = true;
    at += 2;
    return phrase.time = true;
}

// "the past two years": 過去2年間
bool Grammar::readSpanAround(NounPhrase& phrase)
{
    static constexpr std::pair<std::string_view, std::u16string_view> sides[] = {
        {"past", u"過去"},   {"last", u"過去"},    {"previous", u"過去"},     {"next", u"今後"},
        {"coming", u"今後"}, {"final", u"最後の"}, {"next-then", u"その後の"}};
    const std::size_t span = spanAround();
    if (!span)
        return false;
    // Counted back from the unit, which works with and without "the".
    const EnglishWord &side = words[at + span - 2], &unit = words[at + span];
    const bool isNight = unit.lemma == "night"; // ここ3晩, no 3泊
    const Text counter = isNight ? Text(u"晩") : counterOf(unit.lemma);
    // 間 marks a length of time and has no place in a limit: "within the next two years" must stay
    // ready for 以内. Nor does it follow 晩.
    const bool isLimit = isNight || (at > 0 && earlier(1).lemma == "within");
    // With "of" or a form of "be" behind it, "last" means the end of something and not the time up
    // to now, so 最後の takes the place of 過去.
    const bool isPart = side.lemma == "last" && (isWord("of", span + 1) ||
                                                 is(Tag::Be, span + 1)); // "the last 15 minutes of the exam"
    // Side, number and unit in this order give 過去2年間. A counter that ends in 間 already, such as
    // 時間, doesn't get a second one.
    phrase.pieces.add(isPart ? Text(u"最後の") : Text(valueFor(sides, side.lemma)), side.number)
        .add(plainNumber(words[at + span - 1]))
        .add(counter + (isLimit || counter.ends_with(u'間') ? u"" : u"間"), unit.number);
    phrase.head = unit.lemma;
    phrase.counted = true;
    at += span + 1;
    return phrase.time = true;
}

// "morning", "night"; empty for other words.
Text Grammar::partOfDay() const
{
    static constexpr std::pair<std::string_view, std::u16string_view> parts[] = {
        {"morning", u"朝"}, {"afternoon", u"午後"}, {"evening", u"夕方"}, {"night", u"夜"}};
    // Used for what stands behind a weekday. An empty text tells readTimePhrase that the day has
    // no such part.
    return is(Tag::Noun) ? Text(valueFor(parts, words[at].lemma)) : Text();
}

// "an hour", "at nine", "this week", "every six months"
bool Grammar::readTimePhrase(NounPhrase& phrase)
{
    // Each of these checks its whole pattern before it moves at or adds a piece, so after a
    // refusal the next one starts from the same words.
    if (readHalf(phrase) || readUnitsAlone(phrase) || readOneUnit(phrase) || readHour(phrase))
        return true;
    // Every pattern in thisDay is two words long, so at can move on by two whichever of them
    // matched.
    if (const Text day = thisDay(0); !day.empty()) {
        phrase.pieces.add(day, words[at + 1].number);
        phrase.head = words[at + 1].lemma;
        at += 2;
        // Only a weekday can be narrowed down like this: 毎週日曜日の朝. Other days leave the word where
        // it is.
        if (const Text part = day.ends_with(u"曜日") ? partOfDay() : Text(); !part.empty())
            phrase.pieces.add(u"の" + part, words[at++].number); // "every Sunday morning"
        return phrase.time = true;
    }
    if (readFurtherUnit(phrase))
        return true;
    // から and まで both come from the one joining word, so they share its number: 月曜日から金曜日まで.
    if (isRowOfDays(0)) {
        phrase.pieces.add(nounText(words[at])).add(u"から", words[at + 1].number);
        phrase.pieces.add(nounText(words[at + 2])).add(u"まで", words[at + 1].number);
        phrase.head = words[at + 2].lemma;
        at += 3;
        return phrase.time = true;
    }
    if (readSpanAround(phrase))
        return true;
    if (!isRepeated())
        return false;
    const int every = words[at++].number; // 6か月ごとに
    // "Six months" is read as an ordinary amount that replaces the phrase, and ごとに is put behind
    // it with the number kept from "every".
    phrase = simpleNoun();
    phrase.pieces.add(u"ごとに", every);
    return true;
}

// 午後3時
bool Grammar::readClock(NounPhrase& phrase, const EnglishWord& number)
{
    // The number has been read already and is passed in; at stands on "a.m." or "p.m.".
    if (number.tag != Tag::Number || !(isWord("p.m.") || isWord("a.m.")))
        return false;
    // Japanese puts the half of the day before the hour, so the later word is written first.
    phrase.pieces.add(isWord("p.m.") ? u"午後" : u"午前", words[at].number);
    ++at;
    Text hour = numberWord(number.lemma).empty() ? number.surface : numberWord(number.lemma);
    // Only the first two characters are replaced, so the minutes stay: "12:30" becomes "0:30".
    if (hour == u"12" || hour.starts_with(u"12:")) // noon is 午後0時
        hour.replace(0, 2, u"0");
    const Text time = clockTime(hour);
    // clockTime gives nothing for a bare hour, which then simply gets 時, as in 午後3時.
    phrase.pieces.add(time.empty() ? hour + u"時" : time, number.number);
    const EnglishWord& before = beside(number, -1);
    // Without "from", the whole range is finished here: 午前9時から, then the second time, then まで.
    // Behind "from" the second time is left unread.
    if (isWord("to") && is(Tag::Number, 1) && (isWord("a.m.", 2) || isWord("p.m.", 2)) &&
        before.lemma != "from" &&
        (before.tag == Tag::Be || before.lemma == "," ||
         before.lemma == "open")) { // "are 9 a.m. to 5:30 p.m."
        const int to = words[at++].number;
        phrase.pieces.add(u"から", to).add(simpleNoun().pieces).add(u"まで", to);
    }
    return phrase.time = true;
}

// "our conversation this morning", "the same period last year"
bool Grammar::isDayOfNoun(const NounPhrase& phrase) const
{
    const bool isThisDay =
        is(Tag::Adverb) && (words[at].lemma.starts_with("this ") || isDayWord(words[at].lemma));
    // How far back the comparing word stands. In "compared with 130 last year" it is two words
    // back, and with a unit behind the number, as in "9 days", it is three.
    const std::size_t figure =
        earlier(1).tag == Tag::Number ? 2 : 3; // "compared with 9 days the year before"
    const bool isBefore = is(Tag::Adverb) && words[at].lemma.starts_with("on-the-previous-");
    if (at > figure && earlier(figure - 1).tag == Tag::Number && ((isDay() && beginsNoun()) || isBefore) &&
        isOneOf(earlier(figure).lemma, {"compared with", "compared to", "from", "against", "than"}))
        return true; // "compared with 130 last year"
    // Apart from comparisons, the time can belong only to a noun directly before it, never to a
    // pronoun.
    if (!((isDay() && beginsNoun()) || isThisDay) || phrase.pronoun || phrase.empty() ||
        earlier(1).tag != Tag::Noun)
        return false;
    // These nouns take a time of their own wherever they stand, so the search for a verb is
    // skipped.
    if (isOneOf(phrase.head, {"period", "quarter", "season"}))
        return true;
    const bool hadVerb = std::any_of(words.begin(), words.begin() + static_cast<std::ptrdiff_t>(at),
                                     [](const EnglishWord& earlier) {
                                         return earlier.tag == Tag::Verb || earlier.tag == Tag::Be ||
                                                earlier.tag == Tag::Modal || earlier.tag == Tag::Have;
                                     });
    return !hadVerb && !phrase.time;
}

// "every six months, or sooner if it gets slower": 6か月ごとに、または遅くなる場合はもっと早く
bool Grammar::readOtherTime(Draft& draft)
{
    // Looked up by surface and not by lemma, so the comparative itself has to stand there.
    static constexpr std::pair<std::u16string_view, std::u16string_view> sooner[] = {
        {u"sooner", u"もっと早く"}, {u"earlier", u"もっと早く"}, {u"later", u"もっと遅く"}};
    const std::size_t joint = isWord(",") ? 1 : 0, next = joint + 1;
    if (!draft.open || !draft.open->predicate || !isWord("or", joint) || !peek(next))
        return false;
    // The phrase to be added to. The times are searched first and the adverbials after them, and a
    // later match replaces an earlier one, so the last phrase that tells how often wins.
    Pieces* often = nullptr;
    for (std::vector<Pieces>* phrases : {&draft.open->times, &draft.open->adverbials})
        for (Pieces& phrase : *phrases) {
            const Text said = phrase.text();
            const bool isOften = said.ends_with(u"ごとに") || said.ends_with(u"回") ||
                                 said.starts_with(u'毎') || said.ends_with(u"以内に") ||
                                 said.ends_with(u"おきに");
            often = isOften ? &phrase : often;
        }
    const auto known = std::ranges::find(sooner, std::u16string_view(words[at + next].surface),
                                         [](const auto& row) { return row.first; });
    const bool isMore = (isWord("more", next) || isWord("less", next)) &&
                        (isWord("often", next + 1) || isWord("frequently", next + 1));
    const bool isRate = isRepeated(next) || !thisDay(next).empty() ||
                        isOneOf(words[at + next].lemma,
                                {"daily", "weekly", "monthly", "yearly", "quarterly", "hourly", "annually",
                                 "immediately", "more often", "more frequently", "when needed"}) ||
                        (is(Tag::Adverb, next) && (words[at + next].lemma.starts_with("once") ||
                                                   words[at + next].lemma.starts_with("twice")));
    const bool isWhen = is(Tag::Subordinator, next) &&
                        isOneOf(words[at + next].lemma, {"when", "whenever", "if", "after", "as soon as"});
    const bool isAfter = // "every three months or after an illness"
        is(Tag::Preposition, next) && isOneOf(words[at + next].lemma, {"after", "before"}) &&
        beginsNoun(next + 1);
    // Both halves are needed: a phrase that tells how often, and another choice behind "or". Up to
    // here at hasn't moved, so other uses of "or" are left as they were.
    if (!often || !(known != std::end(sooner) || isMore || isRate || isWhen || isAfter))
        return false;
    // Taken now, because joint no longer fits once at has moved.
    const int number = words[at + joint].number;
    at += next;
    Pieces how, when;
    if (known != std::end(sooner)) {
        how = Pieces(Text(known->second), words[at++].number);
    } else if (isMore) {
        how = Pieces(isWord("more") ? u"もっと頻繁に" : u"もっと少ない頻度で", words[at].number);
        at += 2;
    } else if (isRate) {
        // readAdverb needs a clause to work on. A throwaway one keeps it away from the open
        // clause, whose lists often points into.
        Clause scratch;
        how = is(Tag::Adverb) ? readAdverb(scratch) : nounPhrase(false).pieces;
    }
    if (!how.empty() && how.list.back().text.ends_with(u"週の")) // "weekly" may be a quality, too
        how.list.back().text.pop_back();
    // The condition is kept apart from the manner, because it is said second in English and first
    // in Japanese.
    if (is(Tag::Subordinator))
        when = subordinateClause();
    while (is(Tag::Preposition) && beginsNoun(1))
        when.add(prepositionPhrase(OfVerb));
    // Alone, the condition tells the time and gets に. With a manner behind it, it sets the frame
    // and gets は, as in 遅くなる場合はもっと早く.
    if (const Text said = when.text(); said.ends_with(u"場合") || said.ends_with(u"とき"))
        when.add(how.empty() ? u"に" : u"は");
    if (is(Tag::Adverb) && words[at].lemma.starts_with("whichever-")) // "…, whichever comes first"
        how.add(u"、").add(adverbText(words[at++]));
    // The other choice is added to the phrase itself, so both stay together wherever that phrase
    // is placed. 6か月ごとに is followed by 、または, then 遅くなる場合は, then もっと早く.
    often->add(u"、または", number).add(when).add(how).add(u"、");
    return true;
}

// "from 9 to 6 on weekdays and from 10 to 4 on Saturdays": 平日は9時から6時まで、土曜日は…
// "every ten minutes during the day and every hour at night"
bool Grammar::readHoursOfDays(Clause& read)
{
    // Two patterns share this method: hours that begin with a preposition, and "every ten
    // minutes". In both, each half has to name its own days.
    const bool isOften = isWord("every") && peek(1);
    if (!isOften && (!is(Tag::Preposition) || !isOneOf(words[at].lemma, {"at", "from", "until"})))
        return false;
    // Days come either as a single adverb or as "on" or "during" with a noun; the length of the
    // first day phrase depends on which it is.
    const auto isDays = [&](std::size_t i) { // "on Sundays", "during the day", "at night"
        return (isOneOf(peek(i) ? words[at + i].lemma : std::string(), {"on", "during"}) &&
                (is(Tag::Noun, i + 1) || is(Tag::Determiner, i + 1))) ||
               (is(Tag::Adverb, i) &&
                isOneOf(words[at + i].lemma, {"on weekdays", "on weekends", "at night", "at weekends",
                                              "during the day", "in the evening", "in the morning",
                                              "on public holidays", "in summer", "in winter"}));
    };
    const auto dayBehind = [&](std::size_t i) { // where "on Sundays" begins before the next mark
        while (peek(i) && !is(Tag::Punctuation, i) && !is(Tag::Coordinator, i) && !isDays(i))
            ++i;
        // 0 can stand for "none", because the searches begin at 1 or later.
        return isDays(i) ? i : 0;
    };
    const std::size_t first = dayBehind(1);
    // Where "and" must stand: one word behind an adverb, or behind the preposition, its noun and
    // any further nouns. In "from 9 to 6 on weekdays and from 10 to 4 on Saturdays", with "on
    // weekdays" as one adverb, first is 4 and joint is 5.
    std::size_t joint = first + (is(Tag::Adverb, first) ? 1 : 2);
    while (first && is(Tag::Noun, joint))
        ++joint;
    if (!first || !isWord("and", joint))
        return false;
    // The second half may leave out "at" and begin with the number itself, so its search for the
    // day starts one word sooner.
    const bool isSame = // "at 4:50 on weekdays and 5:20 on Sundays"
        isWord("at") && is(Tag::Number, joint + 1);
    const bool isPair = isOften ? isWord("every", joint + 1)
                                : isSame || (is(Tag::Preposition, joint + 1) &&
                                             isOneOf(words[at + joint + 1].lemma, {"at", "from", "until"}));
    const std::size_t second = isPair ? dayBehind(joint + (isSame ? 1 : 2)) : 0;
    if (!second)
        return false;
    // Reading the halves moves both at and end, so the old values are kept to count from and to go
    // back to.
    const std::size_t start = at, outer = end;
    // Reads one half. from and day are offsets from start, but stop is a position in words. end is
    // first drawn in to the day phrase, so that the hours can't run into the days.
    const auto hoursOf = [&](std::size_t from, std::size_t day, std::size_t stop) {
        at = start + from;
        end = start + day;
        Clause hours;
        // A time such as 5:20 is tried first. A plain number or "every" is read as a noun phrase,
        // and hours with their preposition go through readAdverbial.
        if (const Text time = is(Tag::Number) ? clockTime(words[at].surface) : Text(); !time.empty())
            hours.times.push_back({time, words[at++].number});
        else if (isOften || is(Tag::Number))
            hours.times.push_back(nounPhrase(false).pieces);
        else
            readAdverbial(hours, nullptr);
        // The second half has no "at" of its own to supply に, so it is added here with the number
        // of the first one.
        if (from > 0 && isSame && !hours.times.empty())
            hours.times.back().add(u"に", words[start].number);
        // Now the day phrase gets its own limit, so that it can't reach past "and" into the second
        // half.
        end = stop;
        at = start + day;
        Pieces said;
        if (is(Tag::Adverb)) {
            said = adverbText(words[at++]);
            // は takes the place of に here, so 夜に becomes 夜は.
            if (said.text().ends_with(u'に'))
                said.list.back().text.pop_back();
            said.add(u"は");
        } else {
            const int on = words[at++].number;
            said = nounPhrase(false).pieces.add(u"は", on);
        }
        // The day was read last but is already in place as the topic, and the hours follow it:
        // 平日は, then 9時から6時まで.
        for (const Pieces& piece : hours.times)
            said.add(piece);
        for (const Pieces& piece : hours.adverbials)
            said.add(piece);
        // The end of the clause must be put back, or whatever is read next would stop too early.
        end = outer;
        return said;
    };
    // The halves are read in two separate statements, because each sets at. The second has to come
    // last to leave at behind the whole pair.
    Pieces all = hoursOf(0, first, start + joint);
    all.add(u"、", words[start + joint].number).add(hoursOf(joint + 1, second, outer));
    // Added as one piece, so that the hours can't be parted from their days when the adverbials
    // are put in order.
    read.adverbials.push_back(std::move(all));
    return true;
}

} // namespace translation::ej
