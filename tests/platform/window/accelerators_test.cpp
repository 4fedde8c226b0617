/*
 * Sends key events to nested widgets and checks which command runs on which target, or whether the
 * widget keeps the key. Tables are set per window, together with a function that yields the
 * target. A key is looked up from the focused widget outwards, and the target's state at that
 * moment decides whether the command takes it. Further tests cover the keys that open menus and
 * the translation between Qt keys, packed keys and their texts.
 */
#include "platform/window/accelerators.h"
#include "platform/window/command_ids.h"

#include "platform/window/key_events.h"
#include "recording_target.h"

#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QLineEdit>
#include <QMainWindow>
#include <QMenuBar>
#include <gmock/gmock.h>

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const PackedKey ctrlO = packKey('O', KeyFlag::Control), ctrlP = packKey('P', KeyFlag::Control),
                ctrlC = packKey('C', KeyFlag::Control);

// Presses a key as the window system does, in the widget that has the focus.
bool press(QWidget& widget, Qt::Key key, Qt::KeyboardModifiers held = {}, const QString& text = {})
{
    QKeyEvent event(QEvent::KeyPress, key, held, text);
    QApplication::sendEvent(&widget, &event);
    return event.isAccepted();
}

void focus(QWidget& window, QWidget& widget)
{
    window.show();
    window.activateWindow();
    widget.setFocus();
    // Activation and focus may need events to take effect, so these are processed before a test
    // sends its first key.
    QApplication::processEvents();
    ASSERT_EQ(QApplication::focusWidget(), &widget);
}

class Accelerators : public testing::Test
{
protected:
    // Declared from the outside in, so that destruction runs box, child, frame. In the other order
    // a parent would delete a child that is not on the heap.
    RecordingTarget frame;
    RecordingTarget child{&frame};
    QLineEdit box{&child};

    void SetUp() override
    {
        // Ctrl+O means Open in the frame and Copy in the child, so the recorded command shows
        // whose table was used.
        setAccelerators(&frame, {{ctrlO, CommandId::Open}, {ctrlC, CommandId::Copy}},
                        [this] { return &frame; });
        setAccelerators(&child, {{ctrlO, CommandId::Copy}, {ctrlP, CommandId::Print}},
                        [this] { return &child; });
        child.setFocusPolicy(Qt::StrongFocus);
    }
};

TEST_F(Accelerators, NearestWindowThatKnowsTheKeyDecides)
{
    focus(frame, child);
    press(child, Qt::Key_O, Qt::ControlModifier);
    // The child does not list Ctrl+C, so the key passes on to the frame. Ctrl+O with Shift is in
    // neither table, and nothing runs.
    press(child, Qt::Key_C, Qt::ControlModifier);
    press(child, Qt::Key_O, Qt::ControlModifier | Qt::ShiftModifier);
    EXPECT_THAT(child.done, ElementsAre(CommandId::Copy));
    EXPECT_THAT(frame.done, ElementsAre(CommandId::Copy));
}

TEST_F(Accelerators, StateIsAskedAtTheKeyPress)
{
    focus(frame, child);
    press(child, Qt::Key_P, Qt::ControlModifier);
    EXPECT_THAT(child.done, IsEmpty());
    child.canPrint = true;
    press(child, Qt::Key_P, Qt::ControlModifier);
    EXPECT_THAT(child.done, ElementsAre(CommandId::Print));
}

TEST_F(Accelerators, ATextBoxKeepsItsKeysWhileTheCommandIsDisabled)
{
    // While Print is disabled, Backspace reaches the box and "ab" becomes "a". Once it is enabled,
    // the command takes the key and the text stays.
    setAccelerators(&child, {{packKey(VirtualKey::Backspace), CommandId::Print}}, [this] { return &child; });
    box.setText("ab");
    focus(frame, box);
    press(box, Qt::Key_Backspace);
    EXPECT_EQ(box.text(), "a");
    child.canPrint = true;
    press(box, Qt::Key_Backspace);
    EXPECT_EQ(box.text(), "a");

    child.canPrint = false;
    // An editable combo box holds the focus itself and hands keys to its inner line edit, so the
    // widget with the focus is not the one that edits.
    QComboBox combo(&child);
    combo.setEditable(true);
    combo.setEditText("ab");
    combo.show();
    focus(frame, combo);
    press(combo, Qt::Key_Backspace);
    EXPECT_EQ(combo.currentText(), "a");
}

TEST_F(Accelerators, DialogsKeepTheirKeys)
{
    // The frame is the dialog's parent, yet the look-up must not go on from the dialog to the
    // frame's table.
    QDialog dialog(&frame);
    QLineEdit inside(&dialog);
    focus(dialog, inside);
    press(inside, Qt::Key_O, Qt::ControlModifier);
    EXPECT_THAT(frame.done, IsEmpty());
}

TEST_F(Accelerators, TheMenuBarKeepsItsKeys)
{
    setAccelerators(&frame, {{packKey(VirtualKey::Escape), CommandId::Copy}}, [this] { return &frame; });
    QMenuBar menus(&frame);
    menus.addMenu("&Edit")->addAction("Copy");
    focus(frame, box);
    // In a menu bar Escape leaves the menus, so the frame's command for the same key has to stand
    // back.
    menus.setFocus(Qt::MenuBarFocusReason);
    press(menus, Qt::Key_Escape);
    EXPECT_THAT(frame.done, IsEmpty());
}

TEST_F(Accelerators, ShiftF10OpensTheContextMenu)
{
    child.setContextMenuPolicy(Qt::CustomContextMenu);
    int wanted = 0;
    QObject::connect(&child, &QWidget::customContextMenuRequested, [&] { ++wanted; });
    focus(frame, child);
    press(child, Qt::Key_F10);
    EXPECT_EQ(wanted, 0);
    press(child, Qt::Key_F10, Qt::ShiftModifier);
    EXPECT_EQ(wanted, 1);
}

TEST_F(Accelerators, F10OpensTheFirstMenu)
{
    QMainWindow window;
    QMenu* file = window.menuBar()->addMenu("File");
    file->addAction("Open");
    auto* text = new QLineEdit;
    window.setCentralWidget(text);
    focus(window, *text);
    press(*text, Qt::Key_F10);
    EXPECT_EQ(QApplication::activePopupWidget(), file);
    // An open popup grabs the input, so it is closed before another test runs.
    file->close();
}

TEST(Keys, CodesAndTexts)
{
    // The keypad flag picks another code for the same digit: Ctrl with 5 on the pad packs as 0x65,
    // not as '5', and reads "Num 5".
    const struct
    {
        Qt::Key key;
        Qt::KeyboardModifiers held;
        PackedKey packed;
        const char* text;
    } cases[] = {
        {Qt::Key_A, Qt::ControlModifier | Qt::ShiftModifier, packKey('A', KeyFlag::Control | KeyFlag::Shift),
         "Ctrl+Shift+A"},
        {Qt::Key_F4, Qt::AltModifier, packKey(0x73, KeyFlag::Alt), "Alt+F4"},
        {Qt::Key_5, Qt::ControlModifier | Qt::KeypadModifier, packKey(0x65, KeyFlag::Control), "Ctrl+Num 5"},
        {Qt::Key_Asterisk, Qt::KeypadModifier, packKey(VirtualKey::PadMultiply), "Num *"},
        {Qt::Key_Escape, {}, packKey(VirtualKey::Escape), "Esc"},
        {Qt::Key_Backspace, Qt::ShiftModifier, packKey(VirtualKey::Backspace, KeyFlag::Shift),
         "Shift+Back Space"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(packedKey(QKeyEvent(QEvent::KeyPress, c.key, c.held)), c.packed) << c.text;
        EXPECT_EQ(keyText(c.packed), c.text);
    }
    // Shift turns the 3 key into "#", so the Qt key no longer names the digit. The scan code still
    // tells the place on the keyboard, from which the packed key gets its '3'.
    constexpr quint32 placeOfDigit3 = 12;
    const QKeyEvent shifted(QEvent::KeyPress, Qt::Key_NumberSign, Qt::ControlModifier | Qt::ShiftModifier,
                            placeOfDigit3, 0, 0);
    EXPECT_EQ(packedKey(shifted), packKey('3', KeyFlag::Control | KeyFlag::Shift));
    EXPECT_EQ(keyText(packKey('A', KeyFlag::Control | KeyFlag::Alt), true), "Ctrl+Alt");
}

} // namespace
