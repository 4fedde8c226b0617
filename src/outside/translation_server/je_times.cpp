// Reads dates, times of day, and what happens before, during or after something.
#include "outside/translation_server/je_nouns.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>
#include <utility>

namespace translation::je {

// Gives the adverbial phrase for a habitual time, such as "on Sundays" for 日曜日, or an empty Text
// when the noun is not in the table; callers have to test for the empty result.
Text habitualTimeOf(const JapaneseWord& noun)
{
    // The match is on the whole base form, so 日曜日 and 日曜 need an entry each. A short weekday
    // without its own entry, such as 火曜, yields the empty Text.
    static constexpr std::pair<std::string_view, std::u16string_view> times[] = {
        {"週末", u"on weekends"},     {"平日", u"on weekdays"},      {"休日", u"on holidays"},
        {"日曜日", u"on Sundays"},    {"月曜日", u"on Mondays"},     {"火曜日", u"on Tuesdays"},
        {"水曜日", u"on Wednesdays"}, {"木曜日", u"on Thursdays"},   {"金曜日", u"on Fridays"},
        {"土曜日", u"on Saturdays"},  {"日曜", u"on Sundays"},       {"土曜", u"on Saturdays"},
        {"夜", u"at night"},          {"朝", u"in the morning"},     {"昼", u"in the daytime"},
        {"夏", u"in summer"},         {"冬", u"in winter"},          {"春", u"in spring"},
        {"秋", u"in autumn"},         {"午前中", u"in the morning"}, {"午後", u"in the afternoon"}};
    const auto time =
        std::ranges::find(times, noun.base, &std::pair<std::string_view, std::u16string_view>::first);
    return time == std::end(times) ? Text() : Text(time->second);
}

namespace {

// 9時から17時まで: hours that go on behind noon
bool hasLateHour(const std::vector<JapaneseWord>& words)
{
    // Starts at 1 because each 時 is checked against the word before it. One hour from 13 to 24
    // anywhere in the sentence is enough for readTime to write its bare hours as 9:00 and 17:00.
    for (std::size_t i = 1; i < words.size(); ++i) {
        const Text hour = words[i].base == "時" && words[i - 1].part == Part::Number
                              ? westernNumber(words[i - 1].surface)
                              : Text();
        // Text compares character by character, so "9" would count as greater than "12". Requiring
        // two characters first makes the order agree with the numeric one: "17" and "24" pass,
        // "12" and "9" do not.
        if (hour.size() == 2 && hour > u"12" && hour <= u"24")
            return true;
    }
    return false;
}

// 到着後, which dictionaries have as "after arrival"
std::string relationIn(const JapaneseWord& word)
{
    // Both languages must agree: the word ends in the Japanese relation and its lemma begins with
    // the matching English preposition. A word that merely ends in 中 but has another meaning is
    // left alone, and so is the bare relation itself. relateTime relies on this match when it cuts
    // the lemma at its first space.
    for (const auto& [japanese, english] :
         {std::pair("後", "after "), std::pair("前", "before "), std::pair("中", "during ")})
        if (word.base.ends_with(japanese) && word.base != japanese && lemmaOf(word).starts_with(english))
            return japanese;
    return {};
}

// 使用後, 開始前
bool isTimeRelation(const JapaneseWord& word)
{
    // Several of these words are also ordinary nouns, so the base form is not enough; the word
    // must also be marked as a suffix or as a time.
    return isOneOf(word.base,
                   {"中", "後", "前", "時", "分", "以降", "以後", "以前", "以来", "直後", "直前"}) &&
           (word.suffix || word.time);
}

// 夜9時 is 9 p.m.
std::u16string_view halfOfDay(std::string_view word)
{
    // 昼 counts as p.m., while 深夜 and 未明 count as a.m. An empty view means that the word does not
    // name a half of the day, which is what hasHalfOfDay tests.
    return isOneOf(word, {"午後", "夜", "夕方", "昼", "晩"})       ? u"p.m."
           : isOneOf(word, {"午前", "朝", "深夜", "早朝", "未明"}) ? u"a.m."
                                                                   : std::u16string_view();
}

// Of a Japanese era; 0 for other words.
int firstYearOf(std::string_view era)
{
    // These are the years in which each era's year 1 falls, so a date in an era converts as first
    // year - 1 + year; readYear does that sum.
    static constexpr std::pair<std::string_view, int> eras[] = {
        {"明治", 1868}, {"大正", 1912}, {"昭和", 1926}, {"平成", 1989}, {"令和", 2019}};
    return valueFor(eras, era);
}

} // namespace

bool hasHalfOfDay(std::string_view word)
{
    return !halfOfDay(word).empty();
}

bool Grammar::isNumberOf(std::size_t ahead, std::string_view unit) const
{
    // The farther word is tested for existence first, which also covers the nearer one that is
    // dereferenced next. Offsets count from the current position, so the same call means something
    // else once the position has moved.
    return peek(ahead + 1) && peek(ahead)->part == Part::Number && peek(ahead + 1)->base == unit;
}

// 毎月最後の木曜日, 来月の第2・第4日曜日
bool Grammar::readWeekdayOfMonth(Nominal& noun)
{
    static const std::unordered_map<std::string_view, std::u16string_view> months = {
        {"毎月", u"every month"}, {"今月", u"this month"}, {"来月", u"next month"}, {"先月", u"last month"}};
    const auto relative = months.find(words[at].base);
    // The month is either a relative word, which takes one word, or a number with 月, which takes
    // two. An empty month means the weekday stands without one, as in 第2日曜日.
    const Text month = relative != months.end() ? Text(relative->second)
                       : isNumberOf(0, "月")    ? monthName(words[at].surface) // 十月の第二土曜
                                                : Text();
    // Everything is read through this offset while the position and the noun stay untouched, so a
    // false return lets the next reader start from the same word. For 来月の第2・第4日曜日 it runs 1, 2
    // after の, 4 after 第2, 5 after ・, and 7 after 第4, where the weekday stands.
    std::size_t ahead = month.empty() ? 0 : relative != months.end() ? 1 : 2;
    const auto skip = [&](std::string_view base) {
        const bool is = peek(ahead) && peek(ahead)->base == base;
        ahead += is ? 1 : 0;
        return is;
    };
    if (ahead)
        (void)skip("の");
    English which;
    int days = 0;
    // Each round takes 第 with its number and then at most one separator, so 第2・第4 and 第2第4 both
    // give two ordinals joined by "and".
    while (peek(ahead + 1) && peek(ahead)->base == "第" && peek(ahead + 1)->part == Part::Number) {
        which.say(days++ ? u"and" : u"")
            .say(ordinal(westernNumber(peek(ahead + 1)->surface)), peek(ahead + 1)->number);
        ahead += 2;
        (void)(skip("・") || skip("、") || skip("と"));
    }
    // 最後, 最終 and 最初 take the place of an ordinal and are accepted only behind a month, since "the
    // last Thursday" needs a period to be last in. Setting days to 1 lets the phrase pass the
    // count check below.
    if (!days && !month.empty() && peek(ahead) && isOneOf(peek(ahead)->base, {"最後", "最終", "最初"})) {
        which.say(peek(ahead)->base == "最初" ? u"first" : u"last", peek(ahead)->number);
        ++ahead;
        (void)skip("の");
        days = 1;
    }
    // 週 counts as a day here only when a month was read.
    const bool isDay =
        peek(ahead) && (peek(ahead)->base.ends_with("曜日") || peek(ahead)->base.ends_with("曜") ||
                        (peek(ahead)->base == "週" && !month.empty()));
    // One or two ordinals are handled; with none or with three or more the words are left to other
    // readers.
    if (days < 1 || days > 2 || !isDay)
        return false;
    noun.core.say(u"the").say(which).say(textOf(*peek(ahead)));
    if (!month.empty())
        noun.core.say(u"of").say(month, words[at].number);
    // The head has to be taken before the position moves, because peek counts from it.
    noun.head = peek(ahead);
    at += ahead + 1;
    noun.time = noun.bare = true;
    return true;
}

// 三月末, 来月上旬
bool Grammar::readPartOfPeriod(Nominal& noun)
{
    const JapaneseWord& word = words[at];
    static const std::unordered_map<std::string, std::u16string_view> partsOfMonth = {
        {"月末", u"the end of"},
        {"月初", u"the beginning of"},
        {"月初め", u"the beginning of"},
        {"月上旬", u"early"},
        {"月中旬", u"mid"},
        {"月下旬", u"late"}};
    // The offset of the word for the part: 2 in 5月下旬 and 3 in 5月の下旬, where の stands between. The
    // advance by part + 1 then covers either form.
    const std::size_t part = isParticle("の", 2) ? 3 : 2; // 5月の下旬
    // Here 月 and the part are separate words. The branch further down handles the same meaning
    // when the two arrive as one word, such as 月末 behind 三. In both, a number that monthName
    // cannot name falls through to the later cases.
    if (word.part == Part::Number && peek(1) && peek(1)->base == "月" && peek(part) &&
        isOneOf(peek(part)->base, {"末日", "上旬", "中旬", "下旬", "末", "半ば", "初め", "はじめ"}))
        if (const Text month = monthName(word.surface); !month.empty()) { // 5月末日
            const std::string_view named = peek(part)->base;
            // Words not named in the conditions, 末, 末日 among them, end up as "the end of"; a word
            // added to the list above needs its own case here unless it means the end.
            noun.core
                .say(isOneOf(named, {"上旬", "初め", "はじめ"}) ? u"early"
                     : isOneOf(named, {"中旬", "半ば"})         ? u"mid"
                     : named == "下旬"                          ? u"late"
                                                                : u"the end of",
                     peek(part)->number)
                .say(month, word.number);
            noun.head = peek(part);
            noun.time = noun.bare = true;
            at += part + 1;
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
        {"上旬", u"early"},         {"中旬", u"the middle of"},     {"下旬", u"late"},
        {"末", u"the end of"},      {"前半", u"the first half of"}, {"後半", u"the second half of"},
        {"半ば", u"the middle of"}, {"初頭", u"the beginning of"},  {"初め", u"the beginning of"}};
    // In 11月上旬から中旬まで the second part has no month of its own, so it is borrowed from the から
    // argument just before. "early November" has the month as its last piece, which gives "mid
    // November". The check for 3 pieces keeps out cores of another shape, whose last piece might
    // not be a month.
    const bool isSameMonth = // 11月上旬から中旬まで
        isOneOf(word.base, {"中旬", "下旬"}) && noun.core.empty() && !arguments.empty() &&
        arguments.back().particle == "から" && arguments.back().head &&
        isOneOf(arguments.back().head->base, {"上旬", "中旬"}) &&
        arguments.back().core.pieces.list.size() == 3;
    if (isSameMonth) {
        const Piece month = arguments.back().core.pieces.list.back();
        noun.core.say(word.base == "中旬" ? u"mid" : u"late", word.number).say(month.text, month.word);
        noun.head = &word;
        noun.time = noun.bare = true;
        ++at;
        return true;
    }
    // The size of 4 separates a calendar year such as 2020 from a count of years such as 20年,
    // which has size 2.
    const bool isYear = isNumberOf(0, "年") && word.surface.size() == 4 && peek(2) &&
                        partsOfPeriod.contains(peek(2)->base); // 2020年末
    if (isYear) {
        noun.core.say(Text(partsOfPeriod.at(peek(2)->base)), peek(2)->number)
            .say(westernNumber(word.surface), word.number);
        noun.head = peek(2);
        noun.time = noun.bare = true;
        at += 3;
        return true;
    }
    // Relative periods need no number, so the part comes directly behind: 来月 and 上旬 give "early"
    // followed by the text of 来月.
    if (isOneOf(word.base, {"今月",   "来月", "先月", "翌月", "今年",   "来年",   "毎月",   "今週",
                            "来週",   "昨年", "去年", "本年", "翌年",   "今年度", "来年度", "昨年度",
                            "本年度", "今期", "来期", "前期", "今世紀", "前世紀"}) &&
        peek(1) && partsOfPeriod.contains(peek(1)->base)) { // 来月上旬
        noun.core.say(Text(partsOfPeriod.at(peek(1)->base)), peek(1)->number).say(textOf(word));
        noun.head = peek(1);
        noun.time = noun.bare = true;
        at += 2;
        return true;
    }
    return false;
}

// 令和8年, 2026年4月1日
bool Grammar::readYear(Nominal& noun)
{
    const int era = firstYearOf(words[at].base);
    // An era name stands before the number, so every later offset shifts by one: in 令和8年4月 the
    // month's number is at 3, in 2026年4月 at 2.
    const std::size_t number = era ? 1 : 0;
    const bool hasMonth = isNumberOf(number + 2, "月") && !monthName(peek(number + 2)->surface).empty();
    // Without an era, a number with 年 is read here only when a month follows, because it may be a
    // length of time; 2026年 alone returns false.
    if (isNumberOf(number, "年") && (era || hasMonth)) {
        const int yearWord = peek(number)->number;
        Text year = westernNumber(peek(number)->surface);
        // 令和 begins in 2019, so 令和8年 gives 2019 - 1 + 8 = 2026.
        if (era) // 令和8年 is 2026
            year = platform::fromUtf8(std::to_string(era - 1 + std::atoi(platform::toUtf8(year).c_str())));
        // 年 is the head for now; readTime replaces it with 月, 日 or another word when a month
        // follows. The year's text and word number were saved above because the position now moves
        // past them.
        noun.head = peek(number + 1);
        at += number + 2;
        // English puts the year last, so month and day go into the core first. The call goes back
        // through readYear, but the position is now on the month's number, which is followed by 月
        // and not 年, so it does not recurse again.
        if (hasMonth)
            (void)readTime(noun);
        // The head left by readTime tells whether a day was read: 4月1日 ends in 日 and gets the
        // comma, 4月 ends in 月 and does not.
        if (noun.head->base == "日") // "April 1, 2026", but "April 2026"
            noun.core.say(u",");
        noun.core.say(year, yearWord);
        noun.time = noun.bare = true;
        return true;
    }
    return false;
}

// 午後3時, 11月, 4月1日
bool Grammar::readTime(Nominal& noun)
{
    // The longer patterns go first. The plain month case below would otherwise take 4月 out of 4月末
    // or 十月の第二土曜 and leave the rest behind. Each reader moves the position only when it succeeds,
    // so trying them in turn is harmless.
    if (readWeekdayOfMonth(noun) || readPartOfPeriod(noun) || readYear(noun))
        return true;
    const JapaneseWord& word = words[at];
    if (hasHalfOfDay(word.base) && isNumberOf(1, "時")) {
        Text hour = westernNumber(peek(1)->surface);
        const bool hasMinutes = isNumberOf(3, "分"), isHalf = peek(3) && peek(3)->base == "半";
        // Minutes below ten are padded, so 午後4時5分 becomes "4:05 p.m."; 半 becomes ":30".
        if (hasMinutes) { // 4:05
            const Text minutes = westernNumber(peek(3)->surface);
            hour += (minutes.size() == 1 ? u":0" : u":") + minutes;
        } else if (isHalf) {
            hour += u":30";
        }
        noun.core.say(hour, peek(1)->number).say(Text(halfOfDay(word.base)), word.number);
        noun.head = peek(2);
        // Words used up: 午後3時 has three, 午後3時半 four, and 午後3時30分 five.
        at += hasMinutes ? 5 : isHalf ? 4 : 3;
    } else if (isNumberOf(0, "時") && isNumberOf(2, "分") && word.surface.size() < 3) { // 17時30分
        // A time with minutes is clear without a half of the day, so 17時30分 becomes "17:30" as it
        // stands. The limit on the surface's size keeps longer numbers out of this form.
        const Text minutes = westernNumber(peek(2)->surface);
        noun.core.say(westernNumber(word.surface) + (minutes.size() == 1 ? u":0" : u":") + minutes,
                      word.number);
        noun.head = peek(1);
        at += 4;
    } else if (isNumberOf(0, "時") && hasLateHour(words)) { // 17時
        // 9時 by itself is reached here only when the sentence also has an hour from 13 to 24; then
        // 9時から17時 reads "9:00" and "17:00" in the same style. Without such an hour this reader
        // declines and returns false.
        noun.core.say(westernNumber(word.surface) + u":00", word.number);
        noun.head = peek(1);
        at += 2;
    } else if (const Text month = isNumberOf(0, "月") ? monthName(word.surface) : Text(); !month.empty()) {
        noun.core.say(month, word.number);
        noun.head = peek(1);
        at += 2;
        // The position is already past 月, so offset 0 is the day's number. The day is optional,
        // and the head becomes 日 only when it is there, which readYear uses to place its comma.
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

// 次回更新日, 賛成12, 全国15都市
bool Grammar::readScopeBefore(const JapaneseWord& word)
{
    // The position is already behind word, so peek() is what follows it, and it must exist: this
    // method does not test it, readPeriodBefore does. Nothing is added to a noun here; the phrase
    // is kept in a member for the noun or number that comes next.
    static const std::unordered_map<std::string_view, std::u16string_view> turns = {
        {"前回", u"previous"}, {"次回", u"next"}, {"今回", u"this"}};
    const auto turn = turns.find(word.base);
    // A following suffix or time word rules this out, since 次回 then belongs with that word and
    // does not describe a noun.
    if (turn != turns.end() && peek()->part == Part::Noun && !peek()->suffix && !peek()->time) { // 次回更新日
        modifier = English(Text(turn->second), word.number);
        // "this" already takes the place of an article, while "previous" and "next" do not.
        determinedNext = word.base == "今回";
        return true;
    }
    // A counter behind the number means that it measures something, so it is no count of votes.
    // 賛成12、反対3で gives "12 in favor" and "3 against", the tail standing behind its number.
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
        // English has the scope behind the counted noun, as in "15 cities nationwide", so it is
        // kept in details and not used as a modifier.
        details = English(word.base == "全国" ? u"nationwide" : u"in Japan", word.number);
        return true;
    }
    return false;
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
        {"前日比", u"from the previous day"},
        {"前週比", u"from the previous week"},
        {"昨年比", u"from last year"},
        {"前四半期比", u"from the previous quarter"},
        {"計画比", u"compared with the plan"},
        {"予算比", u"compared with the budget"},
        {"目標比", u"compared with the target"},
        {"従来比", u"compared with conventional products"},
        {"前回比", u"from the last time"}};
    // The period word must open the noun and have something behind it. The second test also guards
    // readScopeBefore and the lines below, which use peek() unchecked.
    if (!noun.core.empty() || !peek())
        return false;
    if (readScopeBefore(word))
        return true;
    // A year is followed by a month and a month by a day: 翌年3月 looks for 月, 翌月10日 for 日.
    const std::string_view inPeriod = word.base.ends_with("年") ? "月" : "日";
    const bool isDay = peek()->part == Part::Number ? peek(1) && peek(1)->base == inPeriod
                                                    : isOneOf(peek()->base, {"末日", "末", "初日"});
    // 毎月 is in this table and in the one for frequency, so the word behind decides: 毎月二十日 gives
    // "of every month" here, while 毎月一回 fails isDay and goes on to "a month".
    if (const auto month = months.find(word.base); month != months.end() && isDay) {
        // When 翌月 already has an "of" phrase, the month is counted from that: "of the month
        // following" and then the phrase. The first two pieces, beginning with "of", are dropped
        // so that the preposition does not appear twice.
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
    // で may stand between the comparison and its number, and 約 before the number. で is skipped so
    // that the number comes next; 約 is left for whoever reads the number.
    const bool isFollowed = isParticle("で") && peek(1) && // 計画比で約5%
                            (peek(1)->part == Part::Number ||
                             (peek(1)->base == "約" && peek(2) && peek(2)->part == Part::Number));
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
    // There are two shapes. In 使用後 as two words, the relation is a suffix behind a noun that is
    // already read; in 到着後 as one word, relationIn finds the relation inside it.
    const bool isWithin = word.base == "内" && word.suffix && at > 1; // 保証期間内, アプリ内
    const bool isSuffix = !noun.core.empty() && (isTimeRelation(word) || isWithin);
    const std::string relation = isSuffix ? word.base : relationIn(word);
    const bool isAlone = noun.core.empty() && noun.behind.empty();
    const bool hasNumber = peek() && peek()->part == Part::Number;
    // A word such as 到着後 with neither a noun before it nor a number behind it is declined here.
    if (relation.empty() || (isAlone && !hasNumber))
        return false;
    // With nothing before it, the word's own text serves as the tail of the number: 到着後七日以内 puts
    // "after arrival" behind the seven days.
    if (isAlone) {
        measureTail = textOf(word);
        return true;
    }
    if (!isSuffix) {
        ownEvent(noun, true);
        // relationIn made sure that the lemma starts with a preposition and a space, so cutting
        // behind the first space leaves the event: "after arrival" gives "arrival". A leading "the
        // " of four characters is dropped when the core already has words, as it would land in the
        // middle of the phrase.
        const Text event = platform::fromUtf8(lemmaOf(word).substr(lemmaOf(word).find(' ') + 1));
        constexpr std::size_t Article = 4;
        noun.core.say(event.starts_with(u"the ") && !noun.core.empty() ? event.substr(Article) : event,
                      word.number);
    }
    noun.relation = relation;
    noun.particleWord = word.number;
    noun.time = false;
    // Finds whichever comes first from here on, a predicate or another を.
    const auto later = std::find_if(
        words.begin() + static_cast<std::ptrdiff_t>(at), words.end(), [](const JapaneseWord& word) {
            return word.predicate || (word.part == Part::Particle && word.base == "を");
        });
    // If another を comes before the predicate, the verb has its own object, so the earlier one
    // belongs to this event. In 本製品を受領後十日以内に検査を行う, 検査 is the object of 行う and 本製品 that of 受領.
    const bool isOfObject = hasNumber && !arguments.empty() && arguments.back().particle == "を" &&
                            noun.behind.empty() && later != words.end() && !later->predicate;
    if (isOfObject) { // 本製品を受領後十日以内に検査を行う
        noun.behind = English(u"of").say(whole(arguments.back()));
        // The object has just been copied into the phrase; left in arguments it would be
        // translated a second time.
        arguments.pop_back();
    }
    // A number behind it takes over the whole phrase as its tail, as in "ten days after receipt of
    // this product". Without one, the relation stored in the noun carries the meaning.
    if (hasNumber)
        measureTail = English(prepositionNamed(relation), word.number).say(whole(noun));
    return true;
}

// 来週の火曜日, 明日の午後3時, 4月18日の夜
bool Grammar::readTimeBefore(Nominal& noun)
{
    static const std::unordered_map<std::string_view, std::u16string_view> weeks = {
        {"来週", u"next"}, {"今週", u"this"}, {"先週", u"last"}};
    // The caller must make sure that noun has a head and that a word exists at offset 1, as
    // neither is tested. Offset 0 is the link between the two, の in 来週の火曜日, so moving by one
    // leaves the next word to be read and moving by two takes it in as well.
    const JapaneseWord& next = *peek(1);
    const auto week = weeks.find(noun.head->base);
    if (week != weeks.end() && (next.base.ends_with("曜日") || next.base.ends_with("曜"))) {
        // The week is kept as a modifier for the weekday, giving "next Tuesday"; "next", "this"
        // and "last" also stand in for the article here.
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
    static const std::unordered_map<std::string_view, std::u16string_view> days = {
        {"昨日", u"yesterday"}, {"明日", u"tomorrow"}, {"今日", u"this"}};
    static const std::unordered_map<std::string_view, std::u16string_view> partsOfDay = {
        {"朝", u"morning"},   {"夜", u"night"},       {"晩", u"night"},
        {"夕方", u"evening"}, {"午後", u"afternoon"}, {"午前", u"morning"}};
    const auto day = days.find(noun.head->base);
    const auto part = partsOfDay.find(next.base);
    // A number behind the part of the day, as in 昨日の夜9時, makes it a clock time, which is left to
    // the isClock cases below.
    if (day != days.end() && part != partsOfDay.end() && noun.core.pieces.list.size() == 1 &&
        !(peek(2) && peek(2)->part == Part::Number)) { // 昨日の夜から
        // Two combinations are not word for word: 今日の夜 is "tonight" and 昨日の夜 is "last night".
        // Others join the two words, as in "yesterday morning" or "this morning".
        const bool isNight = part->second == u"night", isToday = day->second == u"this";
        if (isNight && isToday)
            noun.become(English(u"tonight", next.number));
        else
            noun.become(English(isNight && day->second == u"yesterday" ? Text(u"last") : Text(day->second),
                                noun.head->number)
                            .say(Text(part->second), next.number));
        noun.head = &next;
        noun.time = true;
        at += 2;
        // The phrase is complete and the position is past it, so what follows has to be read here:
        // first as an owner, and if that fails, as the noun's role.
        if (!readOwner(noun))
            readRole(noun);
        return true;
    }
    const bool isOfWeekday = part != partsOfDay.end() && noun.core.pieces.list.size() == 1 &&
                             noun.behind.empty() &&
                             (noun.head->base.ends_with("曜日") || noun.head->base.ends_with("曜")) &&
                             !(peek(2) && peek(2)->part == Part::Number);
    if (isOfWeekday) {                             // 土曜日の夜に: "on Saturday night"
        // Words before the weekday, such as "next", leave no place for "on".
        const bool isWhich = !noun.before.empty(); // next Saturday night
        const JapaneseWord* deed = nextPredicate();
        // As one end of a change or range, the phrase gets "from" or "to" from its role, so "on"
        // is left out. に means such an end only with a verb of moving or changing; otherwise it is
        // simply the time at which something happens. nextPredicate may find nothing, hence the
        // test of deed.
        const bool isLimit = // 火曜日の午後から木曜日の午前に変更する: "from …", "to …"
            peek(2) && (isOneOf(peek(2)->base, {"から", "まで", "までに", "へ"}) ||
                        (peek(2)->base == "に" && deed &&
                         isOneOf(deed->base, {"変更", "変える", "延期", "移す", "ずらす", "繰り上げる"})));
        noun.become(English(isWhich || isLimit ? u"" : u"on")
                        .say(noun.before)
                        .say(noun.core)
                        .say(Text(part->second), next.number));
        noun.head = &next;
        noun.time = true;
        noun.isRepeated = !isLimit;
        at += 2;
        if (!readOwner(noun))
            readRole(noun);
        return true;
    }
    // Three forms count as a clock time: 午前中, a half of the day with a number, as in 午後3時, and a
    // number with 時.
    const bool isClock = next.base == "午前中" ||
                         (hasHalfOfDay(next.base) && peek(2) && peek(2)->part == Part::Number) ||
                         (next.part == Part::Number && peek(2) && peek(2)->base == "時");
    const JapaneseWord* deed = nextPredicate();
    const bool isNewTime = // 水曜日の午後3時に変更する: "to 3 p.m. on Wednesday"
        next.base != "午前中" && deed &&
        isOneOf(deed->base, {"変更", "変える", "延期", "変わる", "移す", "ずらす", "繰り上げる", "始まる",
                             "繰り下げる", "早める"});
    // When the verb moves something to a new time, the clock time has to take the "to", so the day
    // is turned into details behind it. The particle is set first because prepositionFor is given
    // the noun and reads its preposition from there.
    if (noun.time && isClock && isNewTime) {
        noun.particle = "に";
        details = English(prepositionFor(noun, "be", false), peek()->number).say(whole(noun));
        ++at;
        return true;
    }
    if (noun.time && isClock) { // "at 3 p.m. on Tuesday"
        noun.particle = "に";
        noun.particleWord = peek()->number;
        // Day and clock time become two phrases: the day is stored as a に argument of its own and
        // the clock time is read next. The noun is moved from, so the caller must not go on using
        // its contents after this return.
        arguments.push_back(std::move(noun));
        ++at;
        return true;
    }
    const bool isDate = noun.time && noun.head->base == "日" && noun.behind.empty();
    // A full date goes behind the part of the day, so 4月18日の夜 becomes "night" with "of April 18".
    // A date followed by a clock time has already been handled above.
    if (isDate && isOneOf(next.base, {"夜", "朝", "夕方", "晩", "午後", "午前"})) {
        details = English(u"of", peek()->number).say(whole(noun));
        ++at;
        return true;
    }
    // A year before a counted amount says when the count applied: 2015年の1,200人 puts "in 2015"
    // behind the people. The unit check keeps out numbers that do not count anything.
    if (noun.time && noun.head->base == "年" && next.part == Part::Number && peek(2) &&
        unitOf(peek(2)->base)) { // 2015年の1,200人から
        details = English(u"in", peek()->number).say(noun.core);
        ++at;
        return true;
    }
    // Nothing has been changed on this path, so the caller can read the noun and the link behind
    // it in another way.
    return false;
}

} // namespace translation::je
