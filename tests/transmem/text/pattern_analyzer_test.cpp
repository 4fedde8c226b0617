/*
 * Checks PatternAnalyzer on CP932 text: removing tags, fitting a selection to them and finding
 * keywords. Positions are bytes and a range includes its last byte. Several texts hold characters
 * such as 表, 能 and ソ, whose second byte is a backslash, so a scan that goes byte by byte would
 * stumble over them.
 */
#include "transmem/text/pattern_analyzer.h"

#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace mavo;
using testing::ElementsAre;
using Selection = PatternAnalyzer::Selection;

static std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

TEST(PatternAnalyzer, TagsAreReplacedByTheirValues)
{
    PatternAnalyzer analyzer;
    std::string text = narrow(u"表<$1#NUM/x=<b>能</b>>あ<$2>い <$3");
    std::vector<ByteRange> values;
    EXPECT_EQ(analyzer.StripTags(text, &values), 2);
    EXPECT_EQ(text, narrow(u"表<b>能</b>あい <$3"));
    // 表 takes bytes 0 and 1, so the first value, with its own markup, fills 2 to 10. The second
    // tag has no value: its range starts at 13, where it stood, and ends at -1. The unclosed <$3
    // stays in the text and is not counted.
    EXPECT_THAT(values, ElementsAre(ByteRange{2, 10}, ByteRange{13, -1}));
    EXPECT_EQ(analyzer.tags()[0].name, "$1#NUM");
    EXPECT_EQ(analyzer.tags()[0].generation, "/x");

    // A second run finds no tag and must also empty the list left by the first.
    EXPECT_EQ(analyzer.StripTags(text, &values), 0);
    EXPECT_THAT(values, ElementsAre());
}

TEST(PatternAnalyzer, TagCommandsFollowTheSelection)
{
    struct Case
    {
        std::u16string text;
        int start, end;
        Selection selection;
        int newStart, newEnd;
    };
    // Bytes: in the long text the tags lie at 4..9 and 22..27.
    const std::u16string two = u"abc <$1=x> one two k <$2=y> end";
    // A caret inside a tag, or a selection that touches one, becomes the whole tag: 5..5 and 0..4
    // both give 4..9. A selection over both tags shrinks to 4..26, from the start of the first to
    // the end of the second.
    const Case cases[] = {
        {u"plain words", 0, 5, Selection::Text, 0, 5},
        {u"日本", 0, 0, Selection::None, 0, 0},
        {u"ソ ", 2, 2, Selection::Text, 2, 2},
        {u"end.", 4, 4, Selection::None, 4, 4},
        {two, 5, 5, Selection::Tags, 4, 9},
        {two, 0, 4, Selection::Tags, 4, 9},
        {two, 0, 30, Selection::Tags, 4, 26},
        {two, 10, 10, Selection::None, 10, 10},
        {two, 15, 18, Selection::Text, 15, 18},
        {two, 19, 20, Selection::None, 19, 20},
        {two, 28, 31, Selection::None, 28, 31},
    };
    for (const Case& c : cases) {
        // Copies, because CheckSelection moves both ends in place.
        int start = c.start, end = c.end;
        EXPECT_EQ(PatternAnalyzer().CheckSelection(narrow(c.text), start, end), c.selection)
            << c.start << ".." << c.end;
        EXPECT_EQ(start, c.newStart);
        EXPECT_EQ(end, c.newEnd);
    }
}

TEST(PatternAnalyzer, KeywordsAreFoundInTheOrderOfTheText)
{
    const std::string text = narrow(u"The cat, cats and ソA cat");
    // The first switch makes case count and the second admits whole words only. With both off, the
    // cat in cats is found at 9..11; with both on it is left out. The hits follow the text, not
    // the order of the keywords.
    EXPECT_THAT(PatternAnalyzer::FindKeywords(text, "CAT the", false, false),
                ElementsAre(ByteRange{0, 2}, ByteRange{4, 6}, ByteRange{9, 11}, ByteRange{22, 24}));
    EXPECT_THAT(PatternAnalyzer::FindKeywords(text, "cat The", true, true),
                ElementsAre(ByteRange{0, 2}, ByteRange{4, 6}, ByteRange{22, 24}));
    EXPECT_THAT(PatternAnalyzer::FindKeywords(text, "CAT", true, false), ElementsAre());
    // The second byte of ソ is a backslash.
    EXPECT_THAT(PatternAnalyzer::FindKeywords(text, "\\", false, false), ElementsAre());
    // Spaces and a comma alone make no keyword.
    EXPECT_THAT(PatternAnalyzer::FindKeywords(text, " , ", false, false), ElementsAre());
}
