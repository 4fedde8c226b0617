#include "client/modules/data/segmentation/line_label.h"
#include "client/modules/data/segmentation/scanner_support.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace platform;

namespace {

TEST(LineLabel, RecognisesListAndHeadingLabels)
{
    const struct
    {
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
        {u"(a) x", LineLabel::Ascii, 3},
        {u"[1]. x", LineLabel::Ascii, 4},
        {u"[2004] x", LineLabel::Ascii, 6},
        {u"(however) x", LineLabel::None, 0},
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

TEST(ScanModeStack, EndsTheScanWhenItIsMisused)
{
    RecordingPresenter presenter;
    MessagePresenter* before = CmsgApi::instance().setPresenter(&presenter);
    ScanModeStack modes(0);
    for (int mode = 1; mode < 100; ++mode)
        modes.push(mode);
    EXPECT_THROW(modes.push(100), ScanAborted);
    modes.popTo(7);
    EXPECT_EQ(modes.mode(), 6);
    EXPECT_THROW(modes.popTo(50), ScanAborted);
    CmsgApi::instance().setPresenter(before);
    ASSERT_EQ(presenter.shown().size(), 2u);
    EXPECT_EQ(presenter.shown()[0].text, u"字句解析条件用スタックオーバーフロー\n");
    EXPECT_EQ(presenter.shown()[1].text, u"字句解析条件用スタックアンダーフロー\n");
}

TEST(ScannerSupport, CountsLines)
{
    EXPECT_EQ(countLines("a\r\nb"), 1u);
    EXPECT_EQ(countLines("\n\n"), 2u);
    EXPECT_EQ(countLines("\r\r"), 2u);
    EXPECT_EQ(countTrailingLineBreaks("a\r\n\nb", 4), 3u);
}

} // namespace
