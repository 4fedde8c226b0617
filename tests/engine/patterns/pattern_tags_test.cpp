/*
 * Checks how variable tags such as <$1#NUM/x=5> are read from a text, what is left of a text
 * without them, and which code a pair of source and target text gets. Tags without the dollar
 * sign, such as <b>, and the nameless <$> count as plain text when tags are read or removed.
 */
#include "engine/patterns/pattern_tags.h"

#include <gtest/gtest.h>

namespace mvtm {
namespace {

TEST(PatternTags, AreReadWithAllTheirParts)
{
    // The value has tags of its own, so the first ">" does not end the variable, and "/" and "="
    // after the first "=" belong to the value. The start is 6 because "a <b> " has six characters.
    const PatternText text = parsePatternText(u"a <b> <$1#NUM/x/yz=1/2=<i>5</i>> c <$2>");
    EXPECT_EQ(text.error, Ok);
    ASSERT_EQ(text.tags.size(), 2u);
    EXPECT_EQ(text.tags[0].start, 6u);
    EXPECT_EQ(text.tags[0].name, u"1");
    EXPECT_EQ(text.tags[0].analysis, u"NUM");
    EXPECT_EQ(text.tags[0].generation, (std::vector<std::u16string>{u"x", u"yz"}));
    EXPECT_EQ(text.tags[0].value, u"1/2=<i>5</i>");
    EXPECT_EQ(text.tags[1].name, u"2");
    // A tag with a value leaves that value behind, one without a value leaves nothing.
    EXPECT_EQ(textWithoutTags(u"a <b> <$1#NUM=<i>5</i>> <$> c<$2>!"), u"a <b> <i>5</i> <$> c!");
}

TEST(PatternTags, ThePairCheckNamesTheFirstFault)
{
    struct Case
    {
        std::u16string source, target;
        int code;
    };
    std::u16string eleven;
    // Gives the names a to k, with "x " before each tag so that no two tags are adjacent and the
    // number of tags is the only fault.
    for (char16_t name = u'a'; name < u'a' + 11; ++name)
        eleven += std::u16string(u"x <$") + name + u">";
    // Names are compared without regard to case and width: <$b> pairs with <$B>, and <$1> has the
    // same name as its full-width form. Several faulty sources stand against a target without
    // tags, so their own fault must be reported before the differing counts.
    const Case cases[] = {
        {u"I like <$1>.", u"<$1>が好きです。", Ok},
        {u"<$1> or <$b>", u"<$B>か<$1>", Ok},
        {u"a < b", u"a > b", PatternNone},
        {u"I like <$1=tea>.", u"<$1=お茶>が好きです。", PatternAllValues},
        {u"I like <$1=tea>.", u"<$1>が好きです。", PatternSomeValues},
        {u"I like <$1=tea> and <$2>.", u"<$1>と<$2>", PatternSomeValues},
        {eleven, eleven, PatternTooMany},
        {u"a <$1><$2>", u"a", PatternAdjacent},
        {u"a <$1=<$2>>", u"a", PatternNested},
        {u"a <$1", u"a", PatternUnclosed},
        {u"a <$=x>", u"a", PatternNoName},
        {u"a <$1> <$１>", u"a", PatternSameName},
        {u"a <$1/>", u"a", PatternEmptyGeneration},
        {u"a <$1=>", u"a", PatternEmptyValue},
        {u"a <$1#=x>", u"a", PatternEmptyAnalysis},
        {u"a <$1/x#NUM>", u"a", PatternPartOrder},
        {u"a <$1#NUM#NUM>", u"a", PatternPartOrder},
        {u"a <$1>", u"a", PatternCounts},
        {u"a <$1>", u"a <$2>", PatternPairing},
        {u"(<$1>) <$2>.", u"a <$1> <$2>", PatternOnlyTags},
    };
    for (const Case& c : cases)
        EXPECT_EQ(checkPatternPair(c.source, c.target), c.code) << testing::PrintToString(c.source);
}

} // namespace
} // namespace mvtm
