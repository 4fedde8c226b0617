/*
 * Checks that replacing a variable's text moves the variables behind it, in whatever order they
 * are listed.
 */
#include "engine/text/analyzed_segment.h"

#include <gmock/gmock.h>

using namespace mvtm;

TEST(AnalyzedSegment, movesOnlyWhatStandsBehindTheReplacedVariable)
{
    AnalyzedSegment segment(u"on AABBB at CC", {{12, 2}, {3, 2}, {5, 3}});
    // Variable 1 is now empty and starts at 3, as variable 2 does. When it grows to `Fri ` it must
    // still push variable 2 on to 7.
    segment.ReplaceToken(1, u"");
    segment.ReplaceToken(2, u"May 5");
    segment.ReplaceToken(1, u"Fri ");
    segment.ReplaceToken(0, u"9:30");
    EXPECT_EQ(segment.text(), u"on Fri May 5 at 9:30");
    EXPECT_THAT(segment.variables(), testing::ElementsAre(Span{16, 4}, Span{3, 4}, Span{7, 5}));
}
