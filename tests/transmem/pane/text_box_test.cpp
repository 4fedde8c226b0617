/*
 * Drives the text box CTMView as a user would, with key presses, the clipboard and double clicks,
 * and checks what it then holds. Typed and pasted text must fit a limit counted in CP932 bytes and
 * consist of characters that this encoding has, whereas SetText is not held to the limit. The
 * other tests cover the mark for human edits, the lock during a search and the choice of words.
 */
#include "platform/text/cp932.h"
#include "transmem/pane/text_box.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <gmock/gmock.h>

namespace {

void type(CTMView& box, const QString& text, int key = 0, Qt::KeyboardModifiers modifiers = {})
{
    QKeyEvent event(QEvent::KeyPress, key, modifiers, text);
    QApplication::sendEvent(&box, &event);
}

// Goes through the real clipboard and replaces what it held.
void paste(CTMView& box, const QString& text)
{
    QApplication::clipboard()->setText(text);
    box.paste();
}

} // namespace

TEST(CTMView, TakesNoMoreBytesThanItsLimit)
{
    CTMView box(5, nullptr);
    // Each of these characters takes two bytes: two make 4, and a third would make 6, so the paste
    // is cut after a whole character. The a then fills the fifth byte and the b is refused.
    paste(box, "日本語日本語");
    EXPECT_EQ(box.toPlainText(), "日本");
    type(box, "a");
    type(box, "b");
    EXPECT_EQ(box.toPlainText(), "日本a");
    box.selectAll();
    type(box, "語");
    EXPECT_EQ(box.toPlainText(), "語") << "the selected text makes room";
    box.SetText("longer than five");
    EXPECT_EQ(box.GetText(), "longer than five");
}

TEST(CTMView, HoldsOnlyCharactersOfTheEditor)
{
    CTMView box(100, nullptr);
    std::u16string status;
    QObject::connect(&box, &CTMView::statusChanged, [&](const std::u16string& text) { status = text; });
    // CP932 has no Hangul, so the character is refused and the user is told.
    type(box, "한");
    EXPECT_EQ(box.toPlainText(), "");
    EXPECT_FALSE(status.empty());
    // This dash is replaced by the similar one that the editor's encoding has.
    type(box, "—");
    EXPECT_EQ(box.toPlainText(), "―");
    paste(box, "exam-\r\nple\ttext\n");
    EXPECT_EQ(box.toPlainText(), "―example text");
}

TEST(CTMView, KnowsWhetherAPersonWroteIt)
{
    CTMView box(100, nullptr);
    box.SetText("x");
    box.isHuman = false;
    box.SetFonts({.height = -20, .face = "MS Gothic"}, {.height = -14, .face = "Arial"}, false);
    // Lets anything the font change has put off happen before the check.
    QApplication::processEvents();
    EXPECT_FALSE(box.isHuman) << "new fonts are no edit";
    type(box, "y");
    EXPECT_TRUE(box.isHuman);
}

TEST(CTMView, LocksDuringASearch)
{
    CTMView box(100, nullptr);
    box.SetText("x");
    box.SetLocked(true);
    type(box, "y");
    paste(box, "z");
    int searches = 0;
    QObject::connect(&box, &CTMView::searchWanted, [&] { ++searches; });
    type(box, "\r", Qt::Key_Return);
    EXPECT_EQ(box.GetText(), "x");
    EXPECT_EQ(searches, 0);
    box.SetLocked(false);
    // One search and not two: the Return pressed under the lock was dropped, not kept for later.
    type(box, "\r", Qt::Key_Return);
    EXPECT_EQ(searches, 1);
}

TEST(CTMView, DoubleClickChoosesAWordOfAJapaneseSentence)
{
    CTMView box(100, nullptr);
    box.SetText(platform::toCp932(u"赤いボタンでPCを止める。").text);
    box.resize(600, 60);
    box.show();
    // Clicks at a given part of the way between the caret places before and after a character. The
    // event goes to the viewport, because cursorRect counts in its coordinates.
    const auto doubleClick = [&](int character, double part) {
        QTextCursor place(box.document());
        place.setPosition(character);
        const QPointF left = box.cursorRect(place).center();
        place.setPosition(character + 1);
        const QPointF at = left + (box.cursorRect(place).center() - left) * part;
        QMouseEvent event(QEvent::MouseButtonDblClick, at, box.viewport()->mapToGlobal(at), Qt::LeftButton,
                          Qt::LeftButton, {});
        QApplication::sendEvent(box.viewport(), &event);
        return box.textCursor().selectedText();
    };
    for (const double part : {0.3, 0.7}) { // the caret goes to the nearer side of the character
        // A word ends where the kind of script changes: 赤 without い, and ボタン from its first letter
        // as from its last.
        EXPECT_EQ(doubleClick(0, part), "赤");
        EXPECT_EQ(doubleClick(2, part), "ボタン");
        EXPECT_EQ(doubleClick(4, part), "ボタン");
        EXPECT_EQ(doubleClick(9, part), "止");
    }
}
