/*
 * Checks how the frame orders, moves, closes, activates and tiles its sheets, by commands, by the
 * mouse and by calls to the placing functions. The fixture's open() takes the kind of document
 * first, 0 for English, 1 for Japanese and 2 for a web page, and the new sheet becomes the active
 * one. FakeDocument's mayClose and the fixture's documentsOpen make closing and opening fail on
 * demand. Closing and activation are complete only after settle().
 */
#include "platform/window/command_ids.h"
#include "tests/client/frames/frames_fixture.h"

#include "client/exp/sheet_list.h"
#include "client/exp/window/sheet_tabs.h"

#include <QMouseEvent>

namespace {

TEST_F(FramesTest, TabsStandByKindAndMove)
{
    // E2 comes last but goes behind E1, since a new sheet joins those of its kind.
    open(0, u"E1"_qs), open(1, u"J1"_qs), open(2, u"W1"_qs), open(0, u"E2"_qs);
    EXPECT_EQ(tabs(), (QStringList{u"E1"_qs, u"E2"_qs, u"J1"_qs, u"W1"_qs}));
    EXPECT_EQ(frame->GetActiveChildFrame()->windowTitle(), u"E2"_qs);

    // The only web page stays at the right.
    EXPECT_TRUE(frame->runCommand(CommandId::MoveTabRight));
    // Moving may mix the kinds: E2 passes J1. It then stands next to the web page and can go no
    // further.
    EXPECT_EQ(tabs(), (QStringList{u"E1"_qs, u"J1"_qs, u"E2"_qs, u"W1"_qs}));
    EXPECT_FALSE(frame->runCommand(CommandId::MoveTabRight));
    EXPECT_FALSE(frame->MoveSheet(3, 0));
    // The command goes all the way: E2 moves from place 2 to the front, not to place 1.
    EXPECT_TRUE(frame->runCommand(CommandId::MoveTabLeft));
    EXPECT_EQ(tabs().front(), u"E2"_qs);
}

TEST(Sheets, SeveralWebPagesAreSheetsLikeOthers)
{
    using enum SheetKind;
    // The flag says whether the last web page is fixed at the right. Without it a new sheet goes
    // to the end, place 3; with it, to place 2, before the last web page but behind the other one.
    const SheetKind sheets[] = {English, WebPage, WebPage};
    EXPECT_EQ(placeOfNewSheet(sheets, Japanese, false), 3);
    EXPECT_EQ(placeOfNewSheet(sheets, Japanese, true), 2);
    EXPECT_EQ(placeOfMovedSheet(sheets, 2, 0, false), 0);
    EXPECT_EQ(placeOfMovedSheet(sheets, 2, 0, true), std::nullopt);
    // A move to the sheet's own place is no move.
    EXPECT_EQ(placeOfMovedSheet(sheets, 1, 1, false), std::nullopt);
}

TEST_F(FramesTest, TabsAnswerTheMouse)
{
    open(0, u"E1"_qs), open(1, u"J1"_qs), open(1, u"J2"_qs);
    settle();
    auto* strip = frame->findChild<SheetTabs*>();
    constexpr int outside = -1;
    // Hands the event straight to the strip, with the place worked out from where the tab lies at
    // that moment. Outside means 50 pixels above the strip.
    const auto send = [&](QEvent::Type type, int tab, Qt::MouseButton button, Qt::MouseButtons held) {
        const QPointF place = tab == outside ? QPointF(5, -50) : strip->tabRect(tab).center();
        QMouseEvent event(type, place, strip->mapToGlobal(place), button, held, {});
        QApplication::sendEvent(strip, &event);
    };
    // The press alone activates the sheet, before any release.
    send(QEvent::MouseButtonPress, 0, Qt::LeftButton, Qt::LeftButton);
    EXPECT_EQ(frame->GetActiveChildFrame()->windowTitle(), u"E1"_qs);
    send(QEvent::MouseMove, 1, Qt::NoButton, Qt::LeftButton);
    send(QEvent::MouseMove, 2, Qt::NoButton, Qt::LeftButton);
    send(QEvent::MouseButtonRelease, 2, Qt::LeftButton, Qt::NoButton);
    EXPECT_EQ(tabs(), (QStringList{u"J1"_qs, u"J2"_qs, u"E1"_qs}));

    // It moves only where it is dropped. The web page stays, and nothing goes to its place.
    open(2, u"W"_qs);
    settle();
    const QStringList before = tabs();
    ASSERT_EQ(before.back(), u"W"_qs);
    // Places are J1, J2, E1 and W from 0 to 3. The cases are a drop outside the strip, a sheet
    // dropped on the web page, and the web page dropped at the front. Each way leads over tab 1
    // first, which must change nothing.
    for (const auto& [from, to] : {std::pair(0, outside), {0, 3}, {3, 0}}) {
        send(QEvent::MouseButtonPress, from, Qt::LeftButton, Qt::LeftButton);
        send(QEvent::MouseMove, 1, Qt::NoButton, Qt::LeftButton);
        send(QEvent::MouseMove, to, Qt::NoButton, Qt::LeftButton);
        EXPECT_EQ(strip->cursor().shape(), Qt::ForbiddenCursor);
        send(QEvent::MouseButtonRelease, to, Qt::LeftButton, Qt::NoButton);
        EXPECT_EQ(tabs(), before) << from << " to " << to;
    }
    // The last drag pressed on W and so made it active. It is W that closes, and J1, J2 and E1
    // stay.
    frame->GetActiveChildFrame()->close();
    settle();

    send(QEvent::MouseButtonPress, 1, Qt::MiddleButton, Qt::MiddleButton);
    send(QEvent::MouseButtonRelease, 1, Qt::MiddleButton, Qt::NoButton);
    settle();
    EXPECT_EQ(tabs(), (QStringList{u"J1"_qs, u"E1"_qs}));

    QKeyEvent close(QEvent::KeyPress, Qt::Key_F4, Qt::ControlModifier, 0, 0x73, 0);
    // The key goes to the widget that has the focus, so it must work from inside a sheet.
    QApplication::sendEvent(frame->focusWidget(), &close);
    settle();
    EXPECT_EQ(tabs().size(), 1);
}

TEST_F(FramesTest, ClosingEndsWithoutDocument)
{
    CqvDeskChildFrame& first = open(0);
    CqvDeskChildFrame& second = open(1);
    EXPECT_EQ(frame->GetActiveChildFrame(), &second);
    static_cast<FakeDocument*>(second.document())->mayClose = false;
    EXPECT_FALSE(second.close());
    // A refused close must not move the activation either.
    EXPECT_EQ(frame->GetActiveChildFrame(), &second);
    static_cast<FakeDocument*>(second.document())->mayClose = true;
    EXPECT_TRUE(second.close());
    settle();
    EXPECT_EQ(frame->GetActiveChildFrame(), &first);
    EXPECT_TRUE(frame->runCommand(CommandId::CloseAllTabs));
    settle();
    EXPECT_EQ(frame->GetActiveChildFrame(), nullptr);
    EXPECT_TRUE(frame->sheets().empty());
    EXPECT_FALSE(*frame->commandState(CommandId::Cascade).enabled);
}

TEST_F(FramesTest, TheWindowStaysWhenOneDocumentDoes)
{
    auto* first = static_cast<FakeDocument*>(open(0).document());
    auto* second = static_cast<FakeDocument*>(open(0).document());
    second->mayClose = false;
    // All documents are asked before the first sheet closes, so one refusal keeps them all.
    EXPECT_FALSE(frame->close());
    EXPECT_EQ(frame->sheets().size(), 2u); // also the first, which could have closed
    EXPECT_EQ(first->asked, 1);
    second->mayClose = true;
    EXPECT_TRUE(frame->close());
    EXPECT_TRUE(frame->sheets().empty());
}

TEST_F(FramesTest, ADocumentThatDoesNotOpenLeavesNothing)
{
    documentsOpen = false;
    EXPECT_EQ(templates[0]->OpenDocumentFile({.file = "/missing.txt"}), nullptr);
    EXPECT_TRUE(frame->sheets().empty());
    EXPECT_TRUE(app->windows.all().empty());
    // The mark of a running opening must be taken back on failure too.
    EXPECT_FALSE(CqvMultiDocTemplate::isOpening());

    documentsOpen = true;
    // The failed opening has used up no number, so the titles begin with 1.
    EXPECT_EQ(open(0).windowTitle(), u"無題-EJ1"_qs);
    EXPECT_EQ(open(0).windowTitle(), u"無題-EJ2"_qs);
    FrameDocument* hidden = templates[0]->OpenDocumentFile({.title = u"WEB-EJ"_qs, .visible = false});
    ASSERT_NE(hidden, nullptr);
    // The hidden document counts among those of its template but does not become the active one.
    EXPECT_EQ(frame->GetActiveDocument()->title(), u"無題-EJ2"_qs);
    EXPECT_EQ(templates[0]->documents().size(), 3u);
}

TEST_F(FramesTest, TheUserComesBackToTheDocumentUsedBefore)
{
    open(0);
    // The middle one of three, so that going to the newest sheet instead would be noticed.
    CqvDeskChildFrame& used = open(0);
    open(0);
    frame->activateSheet(used);
    settle();
    documentsOpen = false;
    EXPECT_EQ(templates[0]->OpenDocumentFile({.file = "/missing.txt"}), nullptr);
    settle();
    EXPECT_EQ(frame->GetActiveChildFrame(), &used);
    documentsOpen = true;
    open(1).close();
    settle();
    EXPECT_EQ(frame->GetActiveChildFrame(), &used);
}

TEST_F(FramesTest, SheetsTileInBothDirections)
{
    for (int sheet = 0; sheet < 3; ++sheet)
        open(0);
    EXPECT_TRUE(frame->runCommand(CommandId::TileHorizontally));
    const auto sheets = frame->sheets();
    EXPECT_EQ(sheets[0]->x(), sheets[2]->x());
    // QRect's bottom() is the last row inside: a sheet at 0 with height 100 ends at 99, and the
    // next begins at 100.
    EXPECT_EQ(sheets[0]->geometry().bottom() + 1, sheets[1]->y());
    EXPECT_TRUE(frame->runCommand(CommandId::TileVertically));
    EXPECT_EQ(sheets[0]->y(), sheets[2]->y());
    EXPECT_EQ(sheets[0]->geometry().right() + 1, sheets[1]->x());
}

} // namespace
