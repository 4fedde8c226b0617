/*
 * Pins how pattern tags such as $1=x in angle brackets are found, parsed, built and placed in
 * UTF-16 text. Positions count UTF-16 units from zero. FindTags and MakeTag are checked against
 * each other, and the last two tests cover where a tag may go and how a selection is adjusted.
 */
#include "transmem/text/pattern_tags.h"

#include "client/project/models/exception.h"

#include <gmock/gmock.h>

using namespace mavo;
using namespace mavo::PatternTagUtil;

TEST(PatternTagUtil, TagsAreFoundBetweenOtherBrackets)
{
    const std::vector<PatternTag> tags = FindTags(u"<b>あ</b> <$1=x> <$=y> <$2#NUM/a/b=3> <$4");
    // Stops the test on a mismatch, because the lines below index both tags. The nameless $=y and
    // the unclosed $4 don't count as tags.
    ASSERT_EQ(tags.size(), 2u);
    EXPECT_EQ(tags[0].start, 9);
    // One less than the tag's six characters, so start plus length lands on the closing bracket: 9
    // + 5 = 14.
    EXPECT_EQ(tags[0].length, 5);
    EXPECT_EQ(tags[0].text, u"<$1=x>");
    EXPECT_EQ(static_cast<const TagParts&>(tags[0]), (TagParts{.name = u"1", .value = u"x"}));
    const TagParts second{.name = u"2", .value = u"3", .generation = {u"a", u"b"}, .analysis = u"NUM"};
    EXPECT_EQ(static_cast<const TagParts&>(tags[1]), second);
    EXPECT_EQ(MakeTag(second), tags[1].text);
    EXPECT_TRUE(FindTags(u"").empty());
}

TEST(PatternTagUtil, EmptyArgumentsAreRefused)
{
    EXPECT_THROW(ParseTagText(u""), Exception);
    EXPECT_THROW(MakeTag({.value = u"x"}), Exception);
    EXPECT_EQ(ParseTagText(u"<$1=x").value, u"") << "nothing closed the value";
}

TEST(PatternTagUtil, NamesAreComparedWithoutCase)
{
    EXPECT_TRUE(HasTagName(u"a <$Name=x>", u"nAME"));
    EXPECT_FALSE(HasTagName(u"a <$10=x>", u"1"));
    EXPECT_FALSE(HasTagName(u"", u"1"));
    EXPECT_FALSE(HasTagName(u"<$1>", u""));
}

TEST(PatternTagUtil, ATagFitsOnlyBesideOthers)
{
    const std::u16string text = u"ab <$1=x> cd";
    EXPECT_TRUE(CanInsertTag(text, {0, 2}));
    EXPECT_TRUE(CanInsertTag(text, {0, 12})) << "around the whole tag";
    EXPECT_FALSE(CanInsertTag(text, {3, 0}));
    // Units 0 to 7 would cut the tag at 3 to 8 just before its closing bracket.
    EXPECT_FALSE(CanInsertTag(text, {0, 8}));
    EXPECT_FALSE(CanInsertTag(u"", {0, 0}));
    std::u16string full = u"word";
    for (int i = 0; i < 10; ++i)
        full += u" <$1=x>";
    EXPECT_FALSE(CanInsertTag(full, {0, 4}));
}

TEST(PatternTagUtil, SelectionsSnapToWords)
{
    struct Case
    {
        std::u16string text;
        mvtm::Span selection, adjusted;
    };
    // Spans are start and length. A start past the end falls back to the last word, while empty
    // text returns the span unchanged. A hit inside a tag selects it up to, but not including, its
    // closing bracket.
    const Case cases[] = {
        {u"a  word next", {1, 6}, {3, 4}},
        {u"one word more", {5, 1}, {4, 4}},
        {u"one word", {4, 1}, {4, 4}},
        {u"The end.", {4, 4}, {4, 3}},
        {u"<$1=value> word", {4, 5}, {0, 9}},
        {u"<$1=x>word", {8, 1}, {6, 4}},
        {u"東京 end", {0, 3}, {0, 2}},
        {u"東京", {0, 2}, {0, 2}},
        {u"東京abc", {0, 2}, {0, 2}},
        {u"東京は", {0, 2}, {0, 2}},
        {u"東京abc", {3, 1}, {2, 3}},
        {u"", {0, 3}, {0, 3}},
        {u"ab", {7, 3}, {0, 2}},
    };
    for (const Case& c : cases)
        EXPECT_EQ(AdjustSelection(c.text, c.selection), c.adjusted) << testing::PrintToString(c.text);
}
