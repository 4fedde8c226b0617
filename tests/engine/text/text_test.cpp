/*
 * Checks the text helpers that other text code can build on: folding characters, classifying them,
 * reading words in both directions, looking beside a range, splitting and joining, and arithmetic
 * on numbers kept as text. Many expectations sit on borders such as empty input, a missing part or
 * the smallest integer.
 */
#include "engine/text/text.h"

#include <gmock/gmock.h>

using namespace mvtm;
using testing::ElementsAre;

TEST(Text, foldsWidthAndCase)
{
    std::u16string text = u"ＡＢｃ　￥ÀŸŁŽİ ΆΣ ЁЖӁ ア";
    EXPECT_EQ(NormalizeChars(text), u"ABc \\ÀŸŁŽİ ΆΣ ЁЖӁ ア");
    NormalizeAndLower(text);
    EXPECT_EQ(text, u"abc \\àÿłži άσ ёжӂ ア");
}

TEST(Text, classesMeetAtTheirBorders)
{
    EXPECT_EQ(CharClassOf(u'9'), CharClass::Other);
    EXPECT_EQ(CharClassOf(u':'), CharClass::Symbol);
    EXPECT_EQ(CharClassOf(u'×'), CharClass::Symbol);
    EXPECT_EQ(CharClassOf(u'ー'), CharClass::Letter);
    EXPECT_EQ(CharClassOf(u'。'), CharClass::Symbol);
    EXPECT_EQ(CharClassOf(0xFFFF), CharClass::Symbol);
    EXPECT_FALSE(IsSpace(0));
    EXPECT_TRUE(IsSpace(u'　'));
}

TEST(Text, readsWordsForwardsAndBackwards)
{
    const std::u16string text = u"At 7 o'clock, Twenty-One  (1,000.50) ...";
    TextList forwards, backwards;
    // Both positions are passed as the place to start from and also receive where the word found
    // ended or began, which moves the loops along. An empty word ends them.
    std::size_t end = 0, start = text.size();
    for (std::u16string word = NextWord(text, 0, end, true); !word.empty();
         word = NextWord(text, end, end, true))
        forwards.push_back(word);
    for (std::u16string word = PreviousWord(text, start, start, true); !word.empty();
         word = PreviousWord(text, start, start, true))
        backwards.insert(backwards.begin(), word);
    EXPECT_THAT(forwards,
                ElementsAre(u"at", u"7", u"o'clock", u",", u"twenty-one", u"(", u"1,000.50", u")", u"..."));
    EXPECT_EQ(forwards, backwards);
    EXPECT_EQ(NextWord(u"end  ", 3, end, false), u"");
    // Only spaces were left: the word is empty, yet the position moves past them to the end.
    EXPECT_EQ(end, 5u);
}

TEST(Text, looksBesideARange)
{
    const std::u16string text = u"( 5 ) 月";
    EXPECT_TRUE(EnclosedBy(text, 2, 1, u"(", u")"));
    // The result counts the space and the word together, 1 + 1. It is 0 if the word is not there,
    // even when spaces are.
    EXPECT_EQ(SpaceThenWordAfter(text, 4, 1, u"月"), 2u);
    EXPECT_EQ(SpaceThenCharBefore(text, 2, u"[("), 2u);
    EXPECT_EQ(SpaceThenCharBefore(u"  5", 2, u"("), 0u);
    EXPECT_EQ(SpaceThenWordAfter(text, 6, 1, u"日"), 0u);

    // From 1 to the end the range holds ` b  `; trimmed, it is the single b at 2.
    std::size_t start = 1, length = NoLimit;
    EXPECT_EQ(TrimRange(u"a b  ", start, length), 2u);
    EXPECT_EQ(start, 2u);
    EXPECT_EQ(length, 1u);
}

TEST(Text, splitsAndJoins)
{
    EXPECT_THAT(SplitText(u"2010//", u"/"), ElementsAre(u"2010", u"", u""));
    // An empty separator splits into characters. An empty text has no parts at all, while
    // separators at the end leave empty ones.
    EXPECT_THAT(SplitText(u"ab", u""), ElementsAre(u"a", u"b"));
    EXPECT_TRUE(SplitText(u"", u"/").empty());
    EXPECT_EQ(JoinStrings({u"", u"5", u""}, u"/"), u"/5/");
    // Starts at index 1 and does not search what it has inserted: a + aa + aa.
    EXPECT_EQ(ReplaceAll(u"aaa", u"a", u"aa", 1), u"aaaaa");
    TextList texts{u"b", u"a", u"b", u"a", u"c"};
    RemoveDuplicateStrings(texts);
    EXPECT_THAT(texts, ElementsAre(u"b", u"a", u"c"));
}

TEST(Text, calculatesOnNumberTexts)
{
    // The positive counterpart of this value does not fit into 64 bits, so simply negating it
    // would overflow.
    EXPECT_EQ(FormatInteger(INT64_MIN, true), u"-9,223,372,036,854,775,808");
    EXPECT_EQ(FormatInteger(0, true), u"0");
    // Reading stops at the comma; group separators are not skipped.
    EXPECT_EQ(WStringToInt(u"2,000"), 2);
    EXPECT_EQ(WStringToInt(u"-99999999999999999999"), -INT32_MAX);
    // The point moves three places and the leading zero stays, so it is grouped as a digit.
    EXPECT_EQ(ScaleNumberText(u"0.5", 1000), u"0,500");
    EXPECT_EQ(ScaleNumberText(u"-1,234.5678", 100), u"-123,456.78");
    EXPECT_EQ(GroupDigits(u"±1234567.25"), u"±1,234,567.25");
    // Groups are cut from the right: 1000 and 0005, which loses its zeros. Empty texts in front
    // fill the list up to four.
    EXPECT_THAT(SplitDigitGroups(u"10000005", 4, true, 4), ElementsAre(u"", u"", u"1000", u"5"));
    EXPECT_THAT(StripLeadingZerosEach({u"000", u"", u"05"}), ElementsAre(u"0", u"", u"5"));
    EXPECT_THAT(PadWithZerosEach({u"5", u"", u"2010"}, 2), ElementsAre(u"05", u"", u"2010"));
}
