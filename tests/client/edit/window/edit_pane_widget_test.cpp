// The painted pane with real fonts, keys, mouse and input-method events.
#include "client/edit/window/edit_pane_widget.h"

#include "client/edit/row_picture.h"
#include "client/edit/window/pane_fonts.h"
#include "platform/window/fonts.h"
#include "tests/client/edit/fake_owner.h"

#include <QApplication>
#include <QClipboard>
#include <QFontMetricsF>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QScrollBar>
#include <QTextCharFormat>
#include <gmock/gmock.h>

using namespace model;

namespace {

std::string sjis(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

platform::FontRecord fontRecord(std::u16string_view face, int pixels)
{
    platform::FontRecord record;
    record.height = -pixels;
    std::ranges::copy(sjis(face), record.face);
    return record;
}

class EditPaneWidgetTest : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_EQ(upper.pane().Create(DirectionEJ, {}), 0);
        ASSERT_EQ(lower.pane().Create(upper.pane()), 0);
        view.resize(600, 400);
        upper.setGeometry(0, 0, 600, 195);
        lower.setGeometry(0, 200, 600, 200);
        for (const auto& [source, target] : {std::pair{u"The first sentence.", u"最初の文です。"},
                                             std::pair{u"The second one.", u"二番目の文です。"}}) {
            const std::string first = sjis(source), second = sjis(target);
            CdataNBase& text = lower.pane().model();
            // The sentences go straight into the model, past the panes, so the Redraw below is
            // needed to show them. The line count is read again for each, which puts the second
            // behind the first.
            text.InsertSent(atLine(text.GetLineCount()), {.source = first, .target = second});
        }
        lower.pane().Redraw();
        window.resize(600, 450);
        window.show();
        lower.pane().Activate();
        // Lets the window be laid out and take the focus before the first key is sent.
        QApplication::processEvents();
    }
    void press(int key, const QString& text = {}, Qt::KeyboardModifiers modifiers = {})
    {
        QKeyEvent event(QEvent::KeyPress, key, modifiers, text);
        QApplication::sendEvent(&lower, &event);
    }
    void mouse(QEvent::Type type, QPointF point, Qt::MouseButton button = Qt::LeftButton)
    {
        // Points are in the viewport's coordinates. Qt gives the button that caused the event and,
        // apart from it, those still down afterwards, so a release carries none.
        QMouseEvent event(type, point, lower.viewport()->mapToGlobal(point), button,
                          type == QEvent::MouseButtonRelease ? Qt::NoButton : button, {});
        QApplication::sendEvent(lower.viewport(), &event);
    }
    // Stands for one message of an input method: preedit text keeps the composition open, while an
    // empty preedit with a commit string enters the string and ends it.
    void compose(const QString& preedit, const QString& commit = {})
    {
        QInputMethodEvent event(preedit, {});
        event.setCommitString(commit);
        QApplication::sendEvent(&lower, &event);
        QApplication::processEvents();
    }
    bool keepsAltKey()
    {
        QKeyEvent event(QEvent::ShortcutOverride, Qt::Key_Alt, Qt::AltModifier);
        // A new event counts as accepted, so it is refused first; otherwise the answer would be
        // true even if the pane left the key alone.
        event.ignore();
        QApplication::sendEvent(&lower, &event);
        return event.isAccepted();
    }
    std::string text(int sentence, Side side) const
    {
        return lower.pane().model().GetDisplayText(atSentence(sentence), side);
    }
    QRect caret() const { return lower.inputMethodQuery(Qt::ImCursorRectangle).toRect(); }

    // The order matters at destruction: the panes go before view, view before window, and owner
    // last. So no parent deletes a child that it does not own on the heap, and the owner outlives
    // the panes that were given it.
    FakeOwner owner;
    QWidget window, view{&window};
    mutable EditPaneWidget upper{&view, owner}, lower{&view, owner};
};

TEST_F(EditPaneWidgetTest, AnInputMethodEntersJapaneseAtTheCaret)
{
    EXPECT_FALSE(lower.wantsJapaneseInput());
    // Qt would use Tab to move the focus; the pane keeps it and goes to the Japanese side instead.
    press(Qt::Key_Tab, "\t");
    EXPECT_TRUE(lower.hasFocus());
    EXPECT_TRUE(lower.wantsJapaneseInput());
    QApplication::processEvents();
    const QRect before = caret();
    compose(u"にほん"_qs);
    EXPECT_TRUE(lower.isComposing());
    EXPECT_TRUE(keepsAltKey()); // the menu bar would end the composition
    EXPECT_GT(caret().left(), before.left() + 20);
    EXPECT_EQ(text(1, Side::Target), sjis(u"最初の文です。"));
    view.move(0, 30); // in the main window, as when a bar opens above
    compose(u"にほ"_qs);
    // Qt keeps this rectangle in the coordinates of the top-level window, so the pane's move
    // inside it has to reach the input method, or the candidates would open at the old place.
    EXPECT_EQ(QGuiApplication::inputMethod()->cursorRectangle().topLeft(),
              QPointF(lower.mapTo(&window, caret().topLeft())));
    compose({}, u"日本"_qs);
    EXPECT_FALSE(lower.isComposing());
    EXPECT_FALSE(keepsAltKey());
    EXPECT_EQ(text(1, Side::Target), sjis(u"日本最初の文です。"));
    EXPECT_GT(caret().left(), before.left() + 20);
}

TEST_F(EditPaneWidgetTest, TheClauseBeingConvertedStandsOut)
{
    press(Qt::Key_Tab, "\t");
    QTextCharFormat underlined, converted;
    underlined.setFontUnderline(true);
    converted.setBackground(Qt::blue);
    using Attribute = QInputMethodEvent::Attribute;
    // Both formats cover 晴れ, and the one with a background cuts the row into three runs: 今日は, 晴れ
    // and the sentence already there. Its blue is replaced by the pane's selection colour.
    QInputMethodEvent event(u"今日は晴れ"_qs, {Attribute(QInputMethodEvent::TextFormat, 0, 5, underlined),
                                               Attribute(QInputMethodEvent::TextFormat, 3, 2, converted),
                                               Attribute(QInputMethodEvent::Cursor, 3, 1)});
    QApplication::sendEvent(&lower, &event);
    const CqvDeskEdit& pane = lower.pane();
    const RowPicture row =
        pictureOf(pane.display(), pane.model(), pane.colours(), pane.display().rows().front());
    const std::vector<TextRun>& runs = row.columns[1].runs;
    ASSERT_EQ(runs.size(), 3u);
    EXPECT_EQ(runs[0].text, sjis(u"今日は"));
    EXPECT_EQ(runs[1].text, sjis(u"晴れ"));
    EXPECT_EQ(runs[1].background, pane.colours().background(Background::Selection));
    EXPECT_TRUE(runs[1].composed);
}

TEST_F(EditPaneWidgetTest, AnInputMethodConvertsEnteredTextAgain)
{
    lower.pane().MoveCaret({atSentence(1), 6, Side::Target});
    EXPECT_EQ(lower.inputMethodQuery(Qt::ImSurroundingText), u"最初の文です。"_qs);
    // Qt counts characters and the pane counts bytes: unit 6 lies behind three two-byte
    // characters, hence 3.
    EXPECT_EQ(lower.inputMethodQuery(Qt::ImCursorPosition), 3);
    QInputMethodEvent event;
    // From the caret at 3, -3 goes back to the start and 2 characters are replaced, so 最初 becomes
    // 最後 and の stays.
    event.setCommitString(u"最後"_qs, -3, 2);
    QApplication::sendEvent(&lower, &event);
    EXPECT_EQ(text(1, Side::Target), sjis(u"最後の文です。"));

    // Selected text is replaced by what is composed for it.
    lower.pane().SetSelection({atSentence(1), 6, Side::Target}, {atSentence(1), 8, Side::Target},
                              CeditNEditBase::CaretTo::End);
    EXPECT_EQ(lower.inputMethodQuery(Qt::ImAnchorPosition), 3);
    EXPECT_EQ(lower.inputMethodQuery(Qt::ImCurrentSelection), u"文"_qs);
    compose(u"ぶん"_qs);
    compose({}, u"分"_qs);
    EXPECT_EQ(text(1, Side::Target), sjis(u"最後の分です。"));
}

TEST_F(EditPaneWidgetTest, KeysAndClicksReachTheTextAndCommandsDoNot)
{
    press(Qt::Key_X, u"x"_qs);
    // Control and C arrives with a control character as its text, which must not be typed.
    press(Qt::Key_C, u"\x03"_qs, Qt::ControlModifier);
    EXPECT_EQ(text(1, Side::Source), "xThe first sentence.");
    const auto point = lower.pane().display().PosToPoint({atSentence(2), 4, Side::Source});
    ASSERT_TRUE(point);
    mouse(QEvent::MouseButtonPress, {point->x, point->y + 3.0});
    mouse(QEvent::MouseButtonRelease, {point->x, point->y + 3.0});
    press(Qt::Key_Y, u"y"_qs);
    EXPECT_EQ(text(2, Side::Source), "The ysecond one.");
    EXPECT_EQ(owner.active, &lower.pane());
}

TEST_F(EditPaneWidgetTest, TheClipboardKeepsWhatTheLinesWere)
{
    PaneWindow& window = lower.pane().window();
    EXPECT_TRUE(window.writeClipboard({u"日本\r\n", 2}));
    EXPECT_EQ(QApplication::clipboard()->text(), u"日本\r\n"_qs);
    EXPECT_EQ(window.readClipboard()->flag, 2);
    // Plain text set from elsewhere carries no flag, and the 2 of the earlier copy must not be
    // taken for it.
    QApplication::clipboard()->setText("plain");
    EXPECT_EQ(window.readClipboard()->flag, std::nullopt);
}

TEST_F(EditPaneWidgetTest, TheScrollBarCountsSentences)
{
    CdataNBase& text = lower.pane().model();
    // 498 more sentences make 500. The bar's values are sentence numbers, and its end is the last
    // sentence at the top, not the last full page.
    for (int n = 2; n < 500; ++n)
        text.InsertSent(atLine(n), CdataNBase::NewSentence{});
    lower.pane().Redraw();
    QScrollBar* bar = lower.verticalScrollBar();
    EXPECT_EQ(bar->maximum(), 500);
    bar->triggerAction(QScrollBar::SliderToMaximum);
    EXPECT_EQ(lower.pane().GetTopSentence(), 500);
    bar->triggerAction(QScrollBar::SliderSingleStepSub);
    EXPECT_EQ(lower.pane().GetTopSentence(), 499);
    EXPECT_EQ(bar->value(), 499);
    EXPECT_EQ(upper.verticalScrollBar()->value(), 1);
}

TEST_F(EditPaneWidgetTest, OnlyTheTranslationScrollsWhileItRuns)
{
    CdataNBase& text = lower.pane().model();
    for (int n = 2; n < 100; ++n)
        text.InsertSent(atLine(n), CdataNBase::NewSentence{});
    lower.pane().Redraw();
    owner.translating = true;
    QScrollBar* bar = lower.verticalScrollBar();
    for (const auto action :
         {QScrollBar::SliderSingleStepAdd, QScrollBar::SliderPageStepAdd, QScrollBar::SliderToMaximum}) {
        // Refusing to scroll is not enough: the bar's own value must be 1 too, or its handle would
        // show a place where the pane is not.
        bar->triggerAction(action);
        EXPECT_EQ(lower.pane().GetTopSentence(), 1);
        EXPECT_EQ(bar->value(), 1);
    }
    mouse(QEvent::MouseMove, {100, 50}, Qt::NoButton);
    EXPECT_EQ(lower.viewport()->cursor().shape(), Qt::WaitCursor);
}

TEST(PaneFonts, TextIsAsWideAsItsCharactersAndFitsIntoItsRow)
{
    PaneFonts fonts;
    for (const int pixels : {11, 16, 27})
        for (const bool condensed : {false, true}) {
            fonts.set(fontRecord(u"メイリオ", pixels), fontRecord(u"Arial", pixels), condensed);
            for (const PaneFont which : {PaneFont::Japanese, PaneFont::European}) {
                // The sample has pairs such as AV that kerning draws together. The whole line must
                // still be as wide as the sum of its characters, within half a pixel.
                const QString sample = u"AVATAR Wavelength file, 日本語の「文章」。"_qs;
                const QFontMetricsF metrics(fonts.font(which));
                double sum = 0;
                const std::string bytes = sjis(sample.toStdU16String());
                for (std::size_t at = 0; at < bytes.size(); at += platform::characterLength(bytes, at)) {
                    const auto first = static_cast<unsigned char>(bytes[at]);
                    const bool isDouble = platform::characterLength(bytes, at) == 2;
                    // A two-byte character is passed as one number with the lead byte on top: 日 is
                    // 93 FA and becomes 0x93FA. The casts keep a signed char above 0x7F from
                    // turning negative.
                    sum += fonts.width(
                        which, isDouble ? DoubleByte(first << 8 | static_cast<unsigned char>(bytes[at + 1]))
                                        : DoubleByte(first));
                }
                EXPECT_NEAR(metrics.horizontalAdvance(sample), sum, 0.5);
                // The ink rectangle is measured from the baseline, so its top is negative; adding
                // the baseline gives the place within the row, from 0 to lineHeight().
                const QRectF ink = metrics.tightBoundingRect(u"鬱gjy(|「"_qs);
                EXPECT_GE(fonts.baseline() + ink.top(), -0.5);
                EXPECT_LE(fonts.baseline() + ink.bottom(), fonts.lineHeight() + 0.5);
            }
        }
}

} // namespace

int main(int argc, char** argv)
{
    // Widgets and fonts need the application object, so it comes first, and the substitutes are in
    // place before a test asks for a font. InitGoogleMock() sets up GoogleTest as well.
    QApplication application(argc, argv);
    platform::addFontSubstitutes();
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
