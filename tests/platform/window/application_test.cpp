/*
 * Sends synthetic key and input method events to stock Qt text boxes and checks which of them
 * become text. The events go through QApplication, so handling for the whole application sees them
 * before the widget does. The last test checks that the focus comes back after the active window
 * was lost.
 */
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QTextEdit>
#include <gtest/gtest.h>

namespace {

void press(QWidget& box, int key, Qt::KeyboardModifiers modifiers, const QString& text = {})
{
    QKeyEvent event(QEvent::KeyPress, key, modifiers, text);
    QApplication::sendEvent(&box, &event);
}

TEST(Application, NothingCanBePasted)
{
    QPlainTextEdit plain;
    QTextEdit rich;
    // The clipboard takes ownership of this object. It holds no format, so a paste finds nothing
    // to insert.
    QGuiApplication::clipboard()->setMimeData(new QMimeData);
    for (QWidget* box : {static_cast<QWidget*>(&plain), static_cast<QWidget*>(&rich)}) {
        press(*box, Qt::Key_V, Qt::ControlModifier);
        press(*box, Qt::Key_Insert, Qt::ShiftModifier);
    }
    EXPECT_TRUE(plain.toPlainText().isEmpty());

    QGuiApplication::clipboard()->setText(u"文"_qs);
    press(plain, Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(plain.toPlainText(), u"文"_qs);
}

TEST(Application, AnAccessKeyWithoutItsButtonIsNoText)
{
    QPlainTextEdit plain;
    QComboBox list;
    list.setEditable(true);
    for (QWidget* box : {static_cast<QWidget*>(&plain), static_cast<QWidget*>(&list)}) {
        // Alt marks an access key, so its "a" is dropped, while the "b" with the group switch is
        // real input.
        press(*box, Qt::Key_A, Qt::AltModifier, u"a"_qs);
        press(*box, Qt::Key_B, Qt::GroupSwitchModifier, u"b"_qs); // another sign of the same key
    }
    EXPECT_EQ(plain.toPlainText(), u"b"_qs);
    EXPECT_EQ(list.currentText(), u"b"_qs);
}

TEST(Application, ABoxForKeysGetsThoseWithAlt)
{
    struct KeyBox : QLineEdit
    {
        int keys = 0;
        void keyPressEvent(QKeyEvent*) override { ++keys; }
    } box;
    // A read-only box takes in no text, so the test counts the key presses that reach it.
    box.setReadOnly(true);
    press(box, Qt::Key_A, Qt::AltModifier, u"a"_qs);
    EXPECT_EQ(box.keys, 1);
}

TEST(Application, TextThatAnInputMethodEntersTwiceIsEnteredOnce)
{
    QPlainTextEdit first, second;
    const auto input = [](QWidget& box, const QString& preedit, const QString& text) {
        QInputMethodEvent event(preedit, {});
        event.setCommitString(text);
        QApplication::sendEvent(&box, &event);
    };
    input(first, u"かな"_qs, {});
    input(first, {}, u"かな"_qs);
    // This text was not composed in the second box and equals what the first has just taken, so it
    // is dropped.
    input(second, {}, u"かな"_qs); // late, after the focus has moved
    EXPECT_EQ(first.toPlainText(), u"かな"_qs);
    EXPECT_EQ(second.toPlainText(), QString());
    for (int i = 0; i < 2; ++i) { // the user's own repetition
        // Both か have a composition of their own and are entered. The blank was not composed, but
        // it differs from the text just entered, so it is kept as well.
        input(first, u"か"_qs, {});
        input(first, {}, u"か"_qs);
        input(second, {}, u"　"_qs);
    }
    EXPECT_EQ(first.toPlainText(), u"かなかか"_qs);
    EXPECT_EQ(second.toPlainText(), u"　　"_qs);
}

TEST(Application, KeysReachTheWindowThatHasThemAfterDialogsInQuickSuccession)
{
    QLineEdit box;
    box.show();
    box.activateWindow();
    QApplication::processEvents();
    ASSERT_EQ(QApplication::focusWidget(), &box);
    QApplication::setActiveWindow(nullptr); // as the last dialog does that ends late
    ASSERT_FALSE(QApplication::focusWidget());
    // The focus is given back from the event loop, not within the call that took it away.
    QApplication::processEvents();
    EXPECT_EQ(QApplication::focusWidget(), &box);
}

} // namespace
