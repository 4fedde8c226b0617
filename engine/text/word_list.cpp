/*
 * Answers whether a word or character can be part of a written number, date, time or weekday. The
 * base class knows none, the English list looks up whole words in a hash set, and the East Asian
 * list searches one string of characters. Each class hands out one shared constant instance by a
 * reference to the base, through which the virtual Contains picks the list. Nothing is folded
 * here, so the caller has to bring the word into normal form first.
 */
#include "engine/text/word_list.h"

#include "engine/values/english_words.h"

#include <algorithm>
#include <unordered_set>

namespace mvtm {

namespace {

using Words = std::unordered_set<std::u16string_view>;

// Joins the small words below with those of the number and calendar tables. The set holds views
// and copies no characters, so the words in the tables must live as long as the program, as the
// literals do.
Words englishValueWords()
{
    Words words{u"a",  u"an",    u"and",  u"the",   u"of",
                u"on", u"minus", u"plus", u"point", // within numbers and dates
                u"am", u"pm",    u"m",    u"p",     u"oclock",
                u"st", u"nd",    u"rd",   u"th"};
    // A word that occurs in several tables enters the set once; the values that go with the words
    // are not used here.
    for (const auto& table :
         {CardinalWords, OrdinalWords, ScaleWords, OrdinalScaleWords, MonthNames, WeekdayNames})
        for (const WordValue& entry : table)
            words.insert(entry.word);
    return words;
}

} // namespace

// The list for languages without one of their own: callers get a valid object and need no test for
// null.
const WordList& WordList::GetInstance()
{
    static const WordList instance;
    return instance;
}

// The answer for each word, which derived lists override.
bool WordList::Contains(std::u16string_view) const
{
    return false;
}

const WordList& EnglishWordList::GetInstance()
{
    static const EnglishWordList instance;
    return instance;
}

// Takes one word at a time and compares it exactly: «The» or «one hundred» is not found, «the» is.
bool EnglishWordList::Contains(std::u16string_view word) const
{
    // Filled at the first question and kept, so later calls cost one hash lookup and need no copy
    // of the word, as the key is a view as well.
    static const Words words = englishValueWords();
    return words.contains(word);
}

const WordList& EastAsianWordList::GetInstance()
{
    static const EastAsianWordList instance;
    return instance;
}

// Meant for a single character. The search is for a substring, so a longer view is found where its
// characters stand side by side in the list, as «年月» does, and an empty view counts as contained.
bool EastAsianWordList::Contains(std::u16string_view character) const
{
    // The three literals join into one string. Some characters serve two rows: «日» is also a
    // weekday but is listed with the dates alone, so it must not be dropped there; «月» is listed
    // twice, which does not change the answer.
    constexpr std::u16string_view characters = u"〇零一二三四五六七八九十百千万萬億亿两兩" // numbers
                                               u"年月日号號時时分秒点點半刻元午前後上下"   // dates and times
                                               u"月火水木金土曜天星期周週礼禮拜";          // weekdays
    return characters.find(character) != characters.npos;
}

} // namespace mvtm
