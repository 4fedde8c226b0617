#include <QApplication>
#include <QClipboard>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QTextEdit>
#include <gtest/gtest.h>

namespace {

void press(QWidget& box, int key, Qt::KeyboardModifiers modifiers)
{
    QKeyEvent event(QEvent::KeyPress, key, modifiers);
    QApplication::sendEvent(&box, &event);
}

TEST(Application, NothingCanBePasted)
{
    QPlainTextEdit plain;
    QTextEdit rich;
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

} // namespace
