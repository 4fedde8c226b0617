/*
 * Checks which beginnings of a line count as a label, such as a number, bullet or bracketed mark,
 * and how long the label is. Each line is converted to Shift-JIS first, so lengths are bytes and a
 * full-width character counts as two.
 */
#include "client/data/segmentation/line_label.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace platform;

namespace {

TEST(LineLabel, RecognisesListAndHeadingLabels)
{
    const struct
    {
        // Blanks before a label are not counted, but one after a number with a dot is: "  A1. x"
        // gives 4, "(a) x" only 3. What follows can decide: "12: x" has a label, the time 12:30
        // has none. Character references such as &#8212; are text, and 「猫」 is a label only if it
        // fills the line.
        const char16_t* line;
        LineLabel::Kind kind;
        std::size_t length;
    } cases[] = {
        {u"1. Introduction", LineLabel::Ascii, 3},
        {u"1.5 kg", LineLabel::Ascii, 4},
        {u"  A1. x", LineLabel::Ascii, 4},
        {u"1.2.3\tx", LineLabel::Ascii, 6},
        {u"I think so", LineLabel::None, 0},
        {u"12 people", LineLabel::None, 0},
        {u"１．５", LineLabel::None, 0},
        {u"１．はじめに", LineLabel::DoubleByte, 4},
        {u"12:30", LineLabel::None, 0},
        {u"12: x", LineLabel::Ascii, 3},
        {u"---", LineLabel::Ascii, 3},
        {u"----", LineLabel::None, 0},
        {u"-", LineLabel::Ascii, 1},
        {u"&A1;", LineLabel::None, 0},
        {u"&#8212; x", LineLabel::None, 0},
        {u"-&gt; x", LineLabel::None, 0},
        {u"(a) x", LineLabel::Ascii, 3},
        {u"[1]. x", LineLabel::Ascii, 4},
        {u"[2004] x", LineLabel::Ascii, 6},
        {u"(however) x", LineLabel::None, 0},
        {u"(viii) x", LineLabel::Ascii, 6},
        {u"XXVIII) x", LineLabel::Ascii, 7},
        {u"（注）これ", LineLabel::DoubleByte, 6},
        {u"【長い注釈】", LineLabel::None, 0},
        {u"「猫」", LineLabel::DoubleByte, 6},
        {u"「猫」が", LineLabel::None, 0},
        {u"①", LineLabel::DoubleByte, 2},
        {u"Ⅲ．x", LineLabel::DoubleByte, 4},
        {u"( あ ) x", LineLabel::DoubleByte, 6},
        {u"ａ】x", LineLabel::DoubleByte, 4},
        {u"※印", LineLabel::DoubleByte, 2},
        {u"", LineLabel::None, 0},
    };
    for (const auto& c : cases) {
        const LineLabel label = recogniseLineLabel(toCp932(c.line).text);
        EXPECT_EQ(label.kind, c.kind) << toUtf8(c.line);
        EXPECT_EQ(label.length, c.length) << toUtf8(c.line);
    }
}

} // namespace
