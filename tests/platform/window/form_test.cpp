/*
 * Checks a form that binds numbered controls to the fields of a record. The fixture declares the
 * controls once; show() copies the record into them and take() copies them back, so edits stay in
 * the window until then. isValid() reports unsuitable input through the message presenter, which
 * the fixture replaces with a recording one. Texts are Unicode in the controls and Shift-JIS bytes
 * in the record, so lengths and comparisons on the record side count bytes.
 */
#include "platform/window/form.h"

#include "outside/kelpra/kelpra.h"
#include "platform/window/dialog_items.h"

#include <QApplication>
#include <QKeyEvent>
#include <gmock/gmock.h>

using namespace platform;

namespace {

// The two check boxes are bound to a bool and an int, and the font names a face that isn't
// installed, so that a silent replacement would be noticed.
struct Record
{
    enum class Order { Date, Creator, Document };
    bool ignoreCase = true;
    int switches = 0, items = 100;
    Order order = Order::Creator;
    std::string creator = "\x95\x5c"; // 表
    std::string comment;
    FontRecord font{.height = -20, .face = "No such face"};
};

// Sends the key straight to the widget and returns once it is handled, without needing an active
// window. Key 0 with a text stands for a typed character.
void press(QWidget& box, int key, const QString& text = {})
{
    QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier, text);
    QApplication::sendEvent(&box, &event);
}

class FormTest : public testing::Test
{
protected:
    FormTest()
    {
        form.check(1, u"大文字"_qs, record.ignoreCase);
        form.group(u"表示"_qs).check(2, u"訳文"_qs, record.switches);
        form.number(3, u"表示件数"_qs, record.items, 1, 999);
        // Each button has a box beside it, and still only one of them is checked.
        form.line().radio(10, u"日時"_qs, record.order, Record::Order::Date);
        Form& line = form.line();
        line.radio(11, u"作成者"_qs, record.order, Record::Order::Creator);
        // The limit of 4 counts bytes: two Japanese characters fill it.
        line.text(4, {}, record.creator, 4);
        form.longText(5, u"コメント"_qs, record.comment, 6);
        form.font(6, u"字体"_qs, 7, u"大きさ"_qs, record.font);
        form.show();
    }
    // The API instance outlives the fixture, so it must let go of the recording presenter before
    // that member is destroyed.
    ~FormTest() override { CmsgApi::instance().setPresenter(before); }

    RecordingPresenter messages;
    MessagePresenter* before = CmsgApi::instance().setPresenter(&messages);
    Record record;
    QWidget window;
    // The form refers to the window and to the record's fields, so both are declared earlier and
    // destroyed later.
    Form form{window};
};

} // namespace

TEST_F(FormTest, ControlsShowAndChangeTheirValues)
{
    EXPECT_TRUE(DlgGetCheck(&window, 1));
    EXPECT_TRUE(DlgGetCheck(&window, 11));
    EXPECT_EQ(DlgGetItemText(&window, 4), u"表"_qs);

    DlgSetCheck(&window, 1, false);
    DlgSetCheck(&window, 2, true);
    DlgSetCheck(&window, 10, true);
    EXPECT_FALSE(DlgGetCheck(&window, 11));
    // Both characters end in the byte 0x5C, the code of a backslash, which must not be mistaken
    // for an escape beside the line break.
    DlgSetItemText(&window, 5, u"ソ\n能"_qs);
    EXPECT_EQ(record.switches, 0) << "not before take()";
    form.take();
    EXPECT_FALSE(record.ignoreCase);
    EXPECT_EQ(record.switches, 1);
    EXPECT_EQ(record.order, Record::Order::Date);
    EXPECT_EQ(record.comment, "\x83\x5c\n\x94\x5c");

    // Assigned in place, so the form's bindings stay valid and show() finds the default values.
    record = {};
    form.show();
    EXPECT_TRUE(DlgGetCheck(&window, 11));
    EXPECT_EQ(DlgGetItemText(&window, 5), QString());
}

// A typed size need not be one of the list.
TEST_F(FormTest, KeysGoOnFromTheSizeThatIsShown)
{
    auto* sizes = control<QComboBox>(window, 7);
    sizes->clear();
    sizes->addItems({u"8"_qs, u"10"_qs, u"12"_qs, u"14"_qs});
    struct
    {
        const char* shown;
        Qt::Key key;
        // 11 isn't in the list: Down goes to the next larger size, 12, and Up to the next smaller,
        // 10. At 14, the end of the list, Down changes nothing.
        const char* next;
    } const cases[] = {{"12", Qt::Key_Down, "14"}, {"12", Qt::Key_Up, "10"}, {"11", Qt::Key_Down, "12"},
                       {"11", Qt::Key_Up, "10"},   {"5", Qt::Key_Down, "8"}, {"14", Qt::Key_Down, "14"}};
    for (const auto& each : cases) {
        sizes->setEditText(QString::fromLatin1(each.shown));
        QKeyEvent press(QEvent::KeyPress, each.key, Qt::NoModifier);
        QApplication::sendEvent(sizes, &press);
        EXPECT_EQ(sizes->currentText(), QString::fromLatin1(each.next)) << each.shown;
    }
}

TEST_F(FormTest, ASizeIsTypedOverTheSelectedOneAndAtTheCaret)
{
    auto* sizes = control<QComboBox>(window, 7);
    sizes->setEditText(u"10"_qs);
    sizes->lineEdit()->selectAll();
    for (const QChar digit : u"24"_qs)
        press(*sizes, 0, digit);
    EXPECT_EQ(sizes->currentText(), u"24"_qs);
    // From 24, Home and Delete leave 4 with the caret before it, so typing 1 gives 14 and not 41.
    press(*sizes, Qt::Key_Home);
    press(*sizes, Qt::Key_Delete);
    press(*sizes, 0, u"1"_qs);
    EXPECT_EQ(sizes->currentText(), u"14"_qs);
}

TEST_F(FormTest, WrongInputIsToldAndNeverTaken)
{
    auto* items = control<QSpinBox>(window, 3);
    window.show();
    struct
    {
        const char* typed;
        bool isValid;
        // The first case stores 7, and the others must leave it there. An empty box is valid but
        // takes nothing, and the long number is beyond the range of an int.
        int taken;
    } const cases[] = {{"7", true, 7},     {"x7", false, 7},          {"0", false, 7},
                       {"1000", false, 7}, {"99999999999", false, 7}, {"", true, 7}};
    for (const auto& c : cases) {
        items->setFocus();
        items->selectAll();
        press(*items, Qt::Key_Delete);
        for (const char* letter = c.typed; *letter; ++letter)
            press(*items, 0, QChar::fromLatin1(*letter));
        // Return, loss of focus and hiding are moments at which a spin box may correct its text.
        // The wrong text must survive them so that isValid() can still report it.
        press(*items, Qt::Key_Return);
        control<QLineEdit>(window, 4)->setFocus();
        QFocusEvent leave(QEvent::FocusOut);
        QApplication::sendEvent(items, &leave);
        window.hide(); // another page shows
        window.show();
        EXPECT_EQ(items->text().toStdString(), c.typed);
        const std::size_t told = messages.shown().size();
        EXPECT_EQ(form.isValid(), c.isValid) << c.typed;
        // One message is added for wrong input and none for valid input.
        EXPECT_EQ(messages.shown().size(), told + !c.isValid);
        form.take();
        EXPECT_EQ(record.items, c.taken) << c.typed;
    }
    form.show();
    DlgSetItemText(&window, 4, u"表表"_qs);
    EXPECT_TRUE(form.isValid());
    DlgSetItemText(&window, 4, u"表表x"_qs);
    EXPECT_FALSE(form.isValid());
}

TEST_F(FormTest, AFontKeepsWhatTheUserDidNotChange)
{
    form.take();
    EXPECT_STREQ(record.font.face, "No such face");
    EXPECT_EQ(record.font.height, -20);
    control<QComboBox>(window, 7)->setEditText(u"36"_qs);
    form.take();
    // Points become pixels at 72 to the inch: 36 points at 96 dpi give -48. Changing the size
    // leaves the face name alone.
    EXPECT_EQ(record.font.height, -qRound(36 * window.logicalDpiY() / 72.0));
    EXPECT_STREQ(record.font.face, "No such face");
}
