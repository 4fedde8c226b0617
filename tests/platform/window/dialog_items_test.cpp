/*
 * Runs the dialog helpers on plain widgets that carry numbers and checks values, selection and
 * messages. A recording presenter stands in during a test, so refusals are counted instead of
 * shown. The helpers find an item by window and number, and have to bear a number or a window that
 * is not there.
 */
#include "platform/window/dialog_items.h"

#include "outside/kelpra/kelpra.h"
#include "platform/window/dialog.h"

#include <QComboBox>
#include <QLineEdit>
#include <QRadioButton>
#include <QSpinBox>
#include <gmock/gmock.h>

using namespace platform;

namespace {

class DialogItems : public testing::Test
{
protected:
    DialogItems() : before(CmsgApi::instance().setPresenter(&messages)) {}
    ~DialogItems() override { CmsgApi::instance().setPresenter(before); }
    // Exists before the constructor hands over its address, because it is declared before the
    // pointer. The destructor puts the earlier presenter back while this one is still alive.
    RecordingPresenter messages;
    MessagePresenter* before;
    QWidget window;
};

} // namespace

TEST_F(DialogItems, NumbersAreChecked)
{
    auto* line = numbered(1, new QLineEdit(&window));
    struct
    {
        const char16_t* text;
        bool accepted;
        int value;
    } const cases[] = {
        {u"", true, 7},     {u"0100", true, 100}, {u"１２", false, 7},          {u"-5", false, 7},
        {u"201", false, 7}, {u"200", true, 200},  {u"99999999999999", false, 7}};
    for (const auto& c : cases) {
        line->setText(QString::fromUtf16(c.text));
        line->deselect();
        // No row yields 7 as a number, so a remaining 7 means that the value was left alone, as
        // for empty text, which is accepted all the same.
        int value = 7;
        EXPECT_EQ(DlgGetNumber(window, 1, 1, 200, value), c.accepted) << line->text().toStdString();
        EXPECT_EQ(value, c.value);
        EXPECT_EQ(line->hasSelectedText(), !c.accepted);
        value = 7;
        // With false a refused text passes silently and leaves the value alone, so the four
        // refused rows give four messages and not eight.
        EXPECT_TRUE(DlgGetNumber(window, 1, 1, 200, value, false));
        EXPECT_EQ(value, c.value);
    }
    EXPECT_EQ(messages.shown().size(), 4u);
    line->setText(u"ab表"_qs);
    // The kanji counts as two, so the three characters need a limit of 4.
    EXPECT_TRUE(DlgCheckTextLength(window, 1, 4));
    EXPECT_FALSE(DlgCheckTextLength(window, 1, 3));
}

TEST_F(DialogItems, ChoicesAndMissingItems)
{
    for (int i = 0; i < 3; ++i)
        numbered(10 + i, new QRadioButton(&window));
    EXPECT_EQ(DlgGetRadio(&window, 10, 3), 0);
    DlgSetRadio(&window, 10, 3, 2);
    // Three buttons have the choices 0 to 2, so 3 changes nothing.
    DlgSetRadio(&window, 10, 3, 3);
    EXPECT_EQ(DlgGetRadio(&window, 10, 3), 2);

    numbered(20, new QComboBox(&window));
    DlgComboFillNumbers(&window, 20, {8, 9, 10});
    EXPECT_TRUE(DlgComboSelectString(&window, 20, u"10"_qs));
    EXPECT_EQ(DlgComboGetCurSel(&window, 20), 2);
    // The whole text has to match, so "1" does not find "10". The failure clears the choice, yet
    // the index reads 0; the empty text tells this from a chosen first entry.
    EXPECT_FALSE(DlgComboSelectString(&window, 20, u"1"_qs));
    EXPECT_EQ(DlgComboGetCurText(&window, 20), QString());
    EXPECT_EQ(DlgComboGetCurSel(&window, 20), 0);
    DlgComboSetCurSel(&window, 20, 1);
    EXPECT_EQ(DlgComboGetCurText(&window, 20), u"9"_qs);

    auto* spin = numbered(30, new QSpinBox(&window));
    SetSpinRange(&window, 30, 5, 7);
    spin->setValue(9);
    EXPECT_EQ(spin->value(), 7);
    spin->move(10, 20);
    DlgMoveItem(&window, 30, 3, -4);
    EXPECT_EQ(spin->pos(), QPoint(13, 16));
    DlgShowItem(&window, 30, false);
    EXPECT_TRUE(spin->isHidden());

    DlgSetItemText(&window, 99, u"x"_qs);
    DlgSetCheck(nullptr, 10, true);
    EXPECT_EQ(DlgGetItemText(nullptr, 10), QString());
}
