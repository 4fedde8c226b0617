/*
 * Finds numbers, dates, times and weekdays in English text. The Match methods return the length
 * they accepted from start on, with 0 for no match, and write the value to their first parameter.
 * Dates and times try the numeric forms first and then words, where days and hours go through
 * MatchSpelledNumber. DateReader collects the parts of a date word by word, and MatchDate then
 * checks that a month belongs to them. Dates are written as year/month/day and times as
 * hour:minutes:seconds, with missing fields left empty but their separators kept.
 */
#include "engine/values/english_value_recognizer.h"

#include "engine/values/english_words.h"

namespace mvtm {

namespace {

bool isMonth(const std::u16string& word)
{
    return LookUp(MonthNames, word).has_value();
}

// Whether the words before `start` lead back to a month name over commas, «the» and numbers.
bool followsMonth(std::u16string_view text, std::size_t start)
{
    // Starting with a comma lets the loop run at least once. For «2010» in «March 3, 2010» it goes
    // back over «,» and «3» and stops at «March».
    std::u16string word = u",";
    while (start > 0 && (word == u"," || word == u"the" || CountDigits(word) > 0))
        word = PreviousWord(text, start, start, true);
    return isMonth(word);
}

// Reads the words of a date in the order they come. What follows the last accepted part is given back.
class DateReader
{
public:
    // The reading happens here in the constructor; the methods below just report the result. It
    // ends when the date is complete or at the first word that does not fit.
    DateReader(const EnglishValueRecognizer& recognizer, std::u16string_view text, std::size_t start,
               std::size_t end)
        : recognizer(recognizer), text(text), position(start), acceptedEnd(start), end(end)
    {
        while (year.empty() || month.empty() || day.empty()) {
            const std::u16string word = NextWord(text, position, position, true);
            // The position has already moved behind the word when it is refused. That does no
            // harm, as the match ends at acceptedEnd.
            if (position > end || !takeWord(word))
                break;
        }
    }

    bool hasParts() const { return !year.empty() || !month.empty() || !day.empty(); }
    bool hasMonth() const { return !month.empty(); }
    std::size_t endOfMatch() const { return acceptedEnd; }
    std::u16string date() const { return year + u"/" + month + u"/" + day; }

private:
    // Whether the date can go on behind the word.
    bool takeWord(const std::u16string& word)
    {
        constexpr std::size_t yearLength = 4;
        if (year.empty() && word.size() == yearLength && CountDigits(word) == yearLength) {
            // «15 2010» is no date, so a year behind a day needs a month between them. Accepted or
            // not, a year ends the reading: nothing is taken behind it.
            if (day.empty() || !month.empty())
                accept(year, word);
            return false;
        }
        // Once a word looks like a day, takeDay has the last word. A failure such as «45» ends the
        // date instead of being tried as something else.
        if (day.empty() && isDayCandidate(word))
            return takeDay(word);
        if (month.empty() && isMonth(word)) {
            takeMonth(static_cast<int>(*LookUp(MonthNames, word)));
            return true;
        }
        // A comma may follow a month or a day while the year is missing. It is not accepted as a
        // part, so a comma with nothing fitting behind it stays outside the match.
        return (hasMonth() || !day.empty()) && year.empty() && word == u",";
    }

    bool isDayCandidate(const std::u16string& word) const
    {
        const std::size_t digits = CountDigits(word);
        std::u16string number;
        // One or two leading digits are enough here, so that «15th» gets to takeDay. Other words
        // must be a number as a whole, like «third».
        return digits == 1 || digits == 2 ||
               (!word.empty() && recognizer.MatchSpelledNumber(number, word, 0, NoLimit) == word.size());
    }

    bool takeDay(const std::u16string& word)
    {
        std::u16string number;
        if (recognizer.MatchSpelledNumber(number, word, 0, NoLimit) != word.size())
            return false;
        const int value = WStringToInt(number);
        // Numbers with a comma, point or sign fail the digit test. The range is the same for every
        // month, so 31 passes beside February too.
        if (CountDigits(number) != number.size() || value < 1 || value > 31)
            return false;
        // The number is stored, not the word, so «third» and «3rd» both give «3».
        accept(day, number);
        return true;
    }

    void takeMonth(int value)
    {
        // Values above AbbreviatedMonth mark short names, and their point belongs to the date. It
        // must be passed before accept, which records the position as the end of the match.
        if (value > AbbreviatedMonth && position < end && text[position] == u'.')
            ++position;
        // The remainder removes the mark of the short form, so «Jan» and «January» give the same
        // month.
        accept(month, IntToWString(value % AbbreviatedMonth));
    }

    void accept(std::u16string& part, const std::u16string& value)
    {
        part = value;
        // Moves only with an accepted part, which keeps later words and commas out of the match.
        acceptedEnd = position;
    }

    const EnglishValueRecognizer& recognizer;
    std::u16string_view text;
    std::size_t position;
    std::size_t acceptedEnd;
    std::size_t end;
    std::u16string year, month, day;
};

} // namespace

const EnglishValueRecognizer& EnglishValueRecognizer::GetInstance()
{
    static const EnglishValueRecognizer recognizer;
    return recognizer;
}

std::size_t EnglishValueRecognizer::MatchDecimalNumber(std::u16string& number, std::u16string_view text,
                                                       std::size_t start, std::size_t limit) const
{
    // The comma separates groups and the point begins the fraction.
    return MatchNumber(u',', u'.', number, text, start, limit);
}

std::size_t EnglishValueRecognizer::MatchSpelledNumber(std::u16string& number, std::u16string_view text,
                                                       std::size_t start, std::size_t limit) const
{
    // Ordinals are accepted but not reported, so «third» and «three» look the same to the callers.
    // DateReader needs this for days.
    bool isOrdinal = false;
    return MatchNumberWords(number, isOrdinal, text, start, limit);
}

std::size_t EnglishValueRecognizer::MatchDate(std::u16string& date, std::u16string_view text,
                                              std::size_t start, std::size_t limit) const
{
    date.clear();
    if (const std::size_t length = MatchNumericDate(date, text, start, limit))
        return length;

    const std::size_t end = start + ClippedLength(text, start, limit);
    const DateReader reader(*this, text, start, end);
    if (!reader.hasParts())
        return 0;
    // «2010» or «15» alone could be any number. A month must stand right behind the range, if the
    // match reaches its end, or before the start; both looks go beyond the given range into the
    // whole text.
    const std::size_t matchEnd = reader.endOfMatch();
    // A year or day alone is part of a date only beside a month.
    if (!reader.hasMonth() && !(matchEnd >= end && isMonth(WordAt(text, matchEnd, true))) &&
        !followsMonth(text, start))
        return 0;
    date = reader.date();
    return matchEnd - start;
}

std::size_t EnglishValueRecognizer::MatchTime(std::u16string& time, std::u16string_view text,
                                              std::size_t start, std::size_t limit) const
{
    time.clear();
    if (const std::size_t length = MatchNumericTime(time, text, start, limit))
        return length;

    std::u16string hour;
    const std::size_t length = MatchSpelledNumber(hour, text, start, limit);
    // An hour in words or digits counts from 1 to 12, because the word demanded below belongs to
    // the 12-hour clock.
    if (length == 0 || CountDigits(hour) != hour.size() || WStringToInt(hour) < 1 || WStringToInt(hour) > 12)
        return 0;
    const std::u16string word = WordAt(text, start + length, true);
    if (word != u"am" && word != u"pm" && word != u"a.m" && word != u"p.m" && word != u"o'clock")
        return 0;
    // The two colons stand for missing minutes and seconds: «nine o'clock» gives «9::». The length
    // covers «nine» alone, so the word behind stays in the text, where FormatTime looks for «pm».
    time = hour + u"::";
    return length;
}

std::size_t EnglishValueRecognizer::MatchWeekday(int& weekday, std::u16string_view text, std::size_t start,
                                                 std::size_t limit, std::size_t* charsBefore) const
{
    // The length returned by the base class is not used; the result below comes from the English
    // names alone.
    ValueRecognizer::MatchWeekday(weekday, text, start, limit, charsBefore);
    const std::size_t range = ClippedLength(text, start, limit);
    const std::size_t letters = CountLetters(text, start);
    // A word that runs beyond the range is refused, not cut, so «Monday» limited to three letters
    // is not read as «Mon».
    if (letters == 0 || letters > range)
        return 0;
    std::u16string word(text.substr(start, letters));
    NormalizeAndLower(word);
    const auto found = LookUp(WeekdayNames, word);
    if (!found)
        return 0;
    weekday = static_cast<int>(*found);
    // The point belongs to an abbreviation, «Mon.», and is counted if it lies within the range.
    // Behind a full name it is left to the sentence.
    const bool hasPoint = weekday >= DaysInWeek && letters < range && text[start + letters] == u'.';
    return letters + (hasPoint ? 1 : 0);
}

} // namespace mvtm
