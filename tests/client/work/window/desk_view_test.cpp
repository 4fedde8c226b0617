// Documents in the main window: what commands do there, and when they are enabled.
#include "client/work/window/desk_view.h"
#include "platform/window/command_ids.h"

#include "client/data/model/text_model.h"
#include "client/find/window/search_box.h"
#include "client/work/window/frame_services.h"
#include "platform/window/dialog.h"
#include "tests/client/frames/frames_fixture.h"

#include <QClipboard>
#include <QMouseEvent>
#include <QPushButton>

using enum CommandId;

namespace {

// Opens real desk views over fake documents. Both directions get a template whose maker builds the
// view and runs Create on it; if Create fails, the view is dropped and null returned. The makers
// capture this, as they use services whenever a view is opened.
class DeskViewTest : public FramesTest
{
protected:
    DeskViewTest()
    {
        for (int direction : {DirectionEJ, DirectionJE})
            templates[direction] = std::make_unique<CqvMultiDocTemplate>(
                *frame, direction,
                DocumentMakers{[] { return std::make_unique<FakeDocument>(); },
                               [this](CqvDeskChildFrame& child) -> std::unique_ptr<FrameView> {
                                   auto view = std::make_unique<CqvDeskView>(child, services);
                                   return view->Create() ? std::move(view) : nullptr;
                               }});
    }

    CqvDeskView& openView(int direction = DirectionEJ)
    {
        auto& view = static_cast<CqvDeskView&>(*open(direction).view());
        settle();
        return view;
    }
    static void add(CqvDeskView& view, std::u16string_view source, std::u16string_view target = {})
    {
        CdataNBase& text = view.GetEdit()->model();
        const std::string first = narrow(source), second = narrow(target);
        // Asked before the insertion, since afterwards the text is no longer empty. The new
        // sentence goes in behind the first line, which can then be deleted.
        const bool isNew = text.IsEmpty();
        text.InsertSent(model::atLine(text.GetLineCount()), {.source = first, .target = second});
        if (isNew)
            text.DeleteSent(model::atLine(1)); // the one that a new document has
        view.GetEdit()->Redraw();
    }
    static std::string source(const CqvDeskView& view, int sentence)
    {
        return view.GetEdit()->model().GetDisplayText(model::atSentence(sentence), model::Side::Source);
    }
    static bool enabled(CqvDeskView& view, CommandId id) { return *view.commandState(id).enabled; }
    // Sends the event straight to the view, whatever child lies at that point. Qt keeps the button
    // that caused an event apart from those held down, and a move has no cause, so the default for
    // pressed makes a move a drag and Qt::NoButton a plain move.
    static void mouse(CqvDeskView& view, QEvent::Type type, int y, Qt::MouseButtons pressed = Qt::LeftButton)
    {
        const QPointF at(10, y);
        const auto button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
        QMouseEvent event(type, at, view.mapToGlobal(at), button, pressed, {});
        QApplication::sendEvent(&view, &event);
    }

    FrameServices services{*frame, *app};
};

TEST_F(DeskViewTest, CommandsFollowTheFocusAndTheText)
{
    CqvDeskView& view = openView();
    EXPECT_FALSE(enabled(view, Cut));
    EXPECT_FALSE(enabled(view, JoinWithNext)); // nothing is written yet
    add(view, u"One.");
    EXPECT_TRUE(enabled(view, JoinWithNext));
    EXPECT_FALSE(enabled(view, FindNext));
    EXPECT_TRUE(view.runCommand(SelectAll));
    EXPECT_TRUE(view.runCommand(Cut));
    EXPECT_EQ(source(view, 1), "");
    EXPECT_TRUE(view.runCommand(Undo));
    EXPECT_EQ(source(view, 1), "One.");

    // The text stays as it is; losing the focus is enough to turn the command off.
    frame->setFocus();
    EXPECT_FALSE(enabled(view, SelectAll));
    view.setFocus();
    EXPECT_TRUE(enabled(view, SelectAll));
}

TEST_F(DeskViewTest, WhatNobodyRunsIsDisabled)
{
    CqvDeskView& view = openView();
    add(view, u"One.", u"一。");
    // The view has a sentence with its translation, so missing text is not what disables these.
    for (const CommandId id : {TranslateFiles, RegisterSentence, MemorySettings, SearchMemorySimilar,
                               WebSearch, CheckEnglish, WebReload})
        EXPECT_FALSE(enabled(view, id)) << commandNumber(id);
}

TEST_F(DeskViewTest, FindDialogSearchesItsOwnWindow)
{
    CqvDeskView& view = openView();
    add(view, u"One cat.");
    add(view, u"Two cats.");
    ASSERT_TRUE(view.runCommand(Find));
    auto* dialog = view.findChild<platform::Dialog*>(u"738"_qs);
    ASSERT_TRUE(dialog);
    platform::control<SearchBox>(*dialog, 6623)->setPlainText(u"cats"_qs);
    // "One cat." does not contain the word, so the search moves the caret to sentence 2.
    platform::control<QPushButton>(*dialog, 6023)->click();
    EXPECT_EQ(view.GetEdit()->GetCaretSentence(), 2);
    dialog->reject();
    frame->activateWindow();
    settle();
    EXPECT_FALSE(view.findChild<platform::Dialog*>(u"738"_qs));
    EXPECT_TRUE(enabled(view, FindPrevious));

    // Views share the words searched for: this one finds "cats" without having had a dialog.
    CqvDeskView& other = openView();
    add(other, u"The cats.");
    ASSERT_TRUE(other.runCommand(FindNext));
    EXPECT_EQ(other.GetEdit()->GetSelectedText(), "cats");
}

TEST_F(DeskViewTest, BothPanesShowTheSameText)
{
    CqvDeskView& view = openView();
    add(view, u"One.");
    const auto panes = view.findChildren<EditPaneWidget*>();
    ASSERT_EQ(panes.size(), 2);
    EXPECT_TRUE(panes[0]->isHidden());
    // While the upper pane is hidden the bar lies at the top edge, so y = 2 hits it, and the
    // double click brings the pane back.
    mouse(view, QEvent::MouseButtonDblClick, 2);
    EXPECT_FALSE(panes[0]->isHidden());
    EXPECT_FALSE(panes[1]->isHidden());
    panes[0]->setFocus();
    EXPECT_EQ(view.GetEdit(), &panes[0]->pane());
    view.runCommand(SelectAll);
    view.runCommand(Cut);
    // Both panes work on one text, so the cut made in the upper one empties sentence 1 here too.
    EXPECT_EQ(panes[1]->pane().model().GetTextLength(model::atSentence(1), model::Side::Source), 0);

    // Dragged to the lower edge, the bar closes the lower pane.
    mouse(view, QEvent::MouseButtonPress, view.height() / 2);
    // The press at half the height took hold of the bar because the double click had put it in the
    // middle.
    mouse(view, QEvent::MouseMove, view.height());
    mouse(view, QEvent::MouseButtonRelease, view.height());
    EXPECT_TRUE(panes[1]->isHidden());
    EXPECT_TRUE(panes[0]->hasFocus());
}

TEST_F(DeskViewTest, TheSplitCommandLetsTheBarFollowTheMouse)
{
    CqvDeskView& view = openView();
    const auto panes = view.findChildren<EditPaneWidget*>();
    ASSERT_TRUE(view.runCommand(SplitView));
    // After the command the bar follows moves without a held button, shown by the rubber band, and
    // the click then fixes it at 200.
    mouse(view, QEvent::MouseMove, 200, Qt::NoButton);
    EXPECT_EQ(view.findChild<QRubberBand*>()->y(), 200);
    mouse(view, QEvent::MouseButtonPress, 200);
    mouse(view, QEvent::MouseButtonRelease, 200);
    EXPECT_EQ(panes[0]->height(), 200);

    // A pane that gives way in a small window gets no commands, wherever the focus is.
    frame->setFocus();
    // The upper pane's 200 would leave 10 pixels for the bar and the lower pane, too little for
    // both. The place of the bar is kept and holds again at 600.
    view.resize(view.width(), 210);
    EXPECT_TRUE(panes[1]->isHidden());
    EXPECT_EQ(view.GetEdit(), &panes[0]->pane());
    view.resize(view.width(), 600);
    EXPECT_EQ(panes[0]->height(), 200);
}

TEST_F(DeskViewTest, TheFindDialogWaitsForItsWindow)
{
    CqvDeskView& view = openView();
    view.runCommand(Find);
    const auto* dialog = view.findChild<platform::Dialog*>(u"738"_qs);
    // The new view becomes the active one, which hides the first one's dialog without destroying
    // it: the pointer taken before is still the dialog that Find shows again.
    openView();
    EXPECT_FALSE(dialog->isVisible());
    frame->activateSheet(view.frame());
    settle();
    view.runCommand(Find);
    EXPECT_TRUE(dialog->isVisible());
}

} // namespace
