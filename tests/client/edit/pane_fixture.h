// Two panes of one document without windows. Every byte is 10 pixels wide and every row 20 high.
#pragma once

#include "client/edit/pane_input.h"
#include "outside/kelpra/kelpra.h"
#include "tests/client/edit/fake_owner.h"

#include <gmock/gmock.h>

// Panes count positions in the bytes of CP932, so a kanji takes two units. Expected texts have to
// be converted before they are compared.
inline std::string sjis(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

class FixedWidths : public TextMeasurer
{
public:
    static constexpr int Byte = 10, Row = 20;
    double width(PaneFont, model::DoubleByte character) const override
    {
        // A value above 0xFF is a double-byte character and takes 20 pixels, which keeps widths in
        // step with the byte count.
        return character > 0xFF ? 2 * Byte : Byte;
    }
    int characterWidth() const override { return Byte; }
    int lineHeight() const override { return Row; }
};

class FakeWindow : public PaneWindow
{
public:
    // Not owned. It must be set before the pane asks for the focus, as takeFocus uses it
    // unchecked.
    CqvDeskEdit* pane = nullptr;
    FixedWidths widths;
    int repaints = 0;
    bool japanese = false;
    Modifiers modifiers;
    // Shared by both windows, like a system clipboard. Being static it also outlives a test, so
    // what one test copies is there for the next in the same process.
    static inline std::optional<model::ClipboardContent> clipboard;

    const TextMeasurer& measurer() const override { return widths; }
    void setFonts(const platform::FontRecord&, const platform::FontRecord&, bool) override {}
    SystemColours systemColours() const override { return {}; }
    void repaintAll() override { ++repaints; }
    void repaintRows(int, int) override { ++repaints; }
    void caretMoved() override {}
    void setScrollBar(int, int) override {}
    // No window system sends the event here, so the pane is told directly.
    void takeFocus() override { pane->OnSetFocus(); }
    Modifiers pressedModifiers() const override { return modifiers; }
    void showWaitCursor(bool) override {}
    void preferJapaneseInput(bool on) override { japanese = on; }
    std::optional<model::ClipboardContent> readClipboard() const override { return clipboard; }
    bool writeClipboard(const model::ClipboardContent& content) override
    {
        clipboard = content;
        return true;
    }
    void* messageOwner() override { return nullptr; }
};

class PaneTest : public testing::Test
{
protected:
    using Key = PaneInput::Key;
    using Side = model::Side;
    static constexpr Side source = Side::Source, target = Side::Target;

    // The presenter is global. The destructor puts the former one back, or later messages would go
    // to a destroyed member.
    PaneTest() : before(CmsgApi::instance().setPresenter(&messages))
    {
        upperWindow.pane = &upper;
        window.pane = &pane;
    }
    ~PaneTest() override { CmsgApi::instance().setPresenter(before); }

    // Text columns 200 pixels wide: 19 bytes a row. 10 rows.
    void open(int direction = DirectionEJ)
    {
        // The upper pane comes first because the lower one is created from it. A failed ASSERT
        // leaves just this function, and the test goes on.
        ASSERT_EQ(upper.Create(direction, {}), 0);
        ASSERT_EQ(pane.Create(upper), 0);
        for (CqvDeskEdit* each : {&upper, &pane})
            each->Resize(442, 2 * PaneLayout::Margin + 10 * FixedWidths::Row);
        pane.Activate();
    }
    // Appends at the end of the document, so the order of the calls is the order of the sentences.
    // The pane is redrawn for tests that ask for points right afterwards.
    void add(std::u16string_view sourceText, std::u16string_view targetText = {}, int flags = 0)
    {
        const std::string first = sjis(sourceText), second = sjis(targetText);
        pane.model().InsertSent(model::atLine(pane.model().GetLineCount()),
                                {.source = first, .target = second, .flags = std::uint16_t(flags)});
        pane.Redraw();
    }
    // Sentences count from 1, units from 0 in bytes.
    model::TextPosition at(int sentence, int unit, Side side = source) const
    {
        return {model::atSentence(sentence), unit, side};
    }
    std::string text(int sentence, Side side = source) const
    {
        return pane.model().GetDisplayText(model::atSentence(sentence), side);
    }
    // The middle of the character at a position.
    std::pair<double, double> pointOf(const model::TextPosition& position) const
    {
        const auto point = pane.display().PosToPoint(position);
        // 2.5 pixels from the left edge is nearer to this position than to the next one, at 10 or
        // 20 pixels, so a click lands here and not behind the character.
        return {point->x + FixedWidths::Byte / 4.0, point->y + FixedWidths::Row / 2.0};
    }
    void click(std::pair<double, double> point, PaneWindow::Modifiers modifiers = {})
    {
        input.OnButtonDown(point.first, point.second, modifiers);
        input.OnButtonUp(point.first, point.second);
    }
    // Regions other than Marks give the number column. The point lies 2 pixels inside the column's
    // left edge.
    std::pair<double, double> inColumn(PaneRegion region, int sentence) const
    {
        const PaneLayout& layout = pane.display().layout();
        const double y = pointOf(at(sentence, 0)).second;
        return {region == PaneRegion::Marks ? layout.bookmarkWidth + 2.0 : layout.numberLeft() + 2.0, y};
    }
    // Looks at the last message alone, so an earlier beep followed by another message doesn't
    // count.
    bool beeped() const
    {
        const auto shown = messages.shown();
        return !shown.empty() && (shown.back().kind & MessageKind::Beep);
    }

    // The order of these members matters. The presenter must exist when its address is handed
    // over, and the panes are built from windows and owner, so they come later and are destroyed
    // first.
    RecordingPresenter messages;
    MessagePresenter* before;
    FakeOwner owner;
    FakeWindow upperWindow, window;
    CqvDeskEdit upper{upperWindow, owner}, pane{window, owner};
    PaneInput input{pane};
};
