/*
 * Builds forms out of rows, lines, groups and columns, and moves values between the controls and
 * the caller's variables. Every part shares one Whole with the form that it was made from, so the
 * show, take and check functions of nested parts end up in the same lists and run in the order in
 * which they were added. Adding a control places it in the layout and registers its functions;
 * show(), isValid() and take() then walk the lists. isValid() belongs before take(), which does
 * not look at the checks.
 */
#include "platform/window/form.h"

#include "platform/text/cp932.h"
#include "platform/window/dialog_items.h"
#include "platform/window/size_box.h"
#include "platform/window/stored_text.h"

#include <QFontDatabase>
#include <QFormLayout>
#include <QGroupBox>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QSignalBlocker>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace platform {

namespace {

// Qt's own box puts a wrong number right without a word when it loses the focus. This one leaves what was
// typed as it is, for Form::isValid() to tell.
class NumberBox : public QSpinBox
{
public:
    using QSpinBox::QSpinBox;

    // Everything counts as acceptable, so the base class neither blocks a key nor corrects the
    // text.
    QValidator::State validate(QString&, int&) const override { return QValidator::Acceptable; }
    // Text that is no number starts from the current value, and one outside the range from its
    // nearest end: with 0 to 60, a typed 75 starts from 60.
    int valueFromText(const QString& text) const override // where the arrow keys start
    {
        bool isNumber = false;
        const qlonglong number = text.toLongLong(&isNumber);
        return isNumber ? int(std::clamp<qlonglong>(number, minimum(), maximum())) : value();
    }

protected:
    bool event(QEvent* event) override
    {
        // The base class may rewrite the text while it handles an event, as on losing the focus,
        // where 75 would become 60. Text that changed without the user's doing is put back.
        const QString typed = lineEdit()->text();
        const bool isDone = QSpinBox::event(event);
        const bool isUsers = event->isInputEvent() || event->type() == QEvent::InputMethod ||
                             event->type() == QEvent::Timer; // a button that is held down
        if (!isUsers && lineEdit()->text() != typed) {
            // Without the blocker the spin box would take the restored text for new typing.
            const QSignalBlocker quiet(lineEdit());
            lineEdit()->setText(typed);
        }
        return isDone;
    }
    void keyPressEvent(QKeyEvent* event) override
    {
        if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
            event->ignore(); // for the dialog
        else
            QSpinBox::keyPressEvent(event);
    }
};

void fillSizes(QComboBox& sizes, const QString& face)
{
    // clear() empties the edit line as well, so the typed size is saved here and put back at the
    // end.
    const QString chosen = sizes.currentText();
    sizes.clear();
    // A face that is not installed has no sizes of its own to ask for, so it gets the standard
    // ones like a scalable face.
    const bool anySize = QFontDatabase::isSmoothlyScalable(face) || !QFontDatabase::hasFamily(face);
    for (const int points : anySize ? QFontDatabase::standardSizes() : QFontDatabase::smoothSizes(face, {}))
        sizes.addItem(QString::number(points));
    sizes.setEditText(chosen);
}

void storeFace(const std::string& face, FontRecord& font)
{
    // An unchanged name leaves all 32 bytes of the record as they were.
    if (face == font.face)
        return;
    const std::string_view kept = cutText(face, sizeof font.face - 1);
    // copy() writes no zero byte. Clearing the field first and keeping at most 31 bytes leaves the
    // name terminated and no rest of a longer one behind it.
    std::memset(font.face, 0, sizeof font.face);
    kept.copy(font.face, kept.size());
}

} // namespace

Form::Form(QWidget& window) : Form(window, std::make_shared<Whole>(), false) {}

Form::Form(QWidget& window, const std::shared_ptr<Whole>& whole, bool isLine) : window(window), whole(whole)
{
    // Exactly one of `beside` and `rows` is set, and place() goes by which one it is.
    if (isLine)
        (beside = new QHBoxLayout(&window))->setContentsMargins({});
    else
        rows = new QFormLayout(&window);
}

void Form::place(const QString& label, QWidget* control)
{
    // Without a label the control spans both columns of the form.
    if (rows && label.isEmpty())
        return rows->addRow(control);
    if (rows)
        return rows->addRow(label, control);
    // The row's label was made for the whole line, a plain widget that takes no typing. The
    // exchange clears `title`, so later controls in the line leave the label alone.
    if (title)
        std::exchange(title, nullptr)->setBuddy(control); // its access key leads to the first control
    if (!label.isEmpty()) {
        auto* text = new QLabel(label, &window);
        text->setBuddy(control);
        beside->addWidget(text);
    }
    // Controls that can grow sideways share the spare width; the others keep their own.
    beside->addWidget(control, control->sizePolicy().expandingDirections() & Qt::Horizontal ? 1 : 0);
}

Form& Form::part(QWidget* box, bool isLine)
{
    // Parts are held by pointer, so the references handed out stay good when the vector grows.
    whole->parts.push_back(std::unique_ptr<Form>(new Form(*box, whole, isLine)));
    return *whole->parts.back();
}

Form& Form::group(const QString& title)
{
    auto* box = new QGroupBox(title, &window);
    place({}, box);
    return part(box, false);
}

Form& Form::line(const QString& label)
{
    auto* row = new QWidget(&window);
    place(label, row);
    Form& line = part(row, true);
    // Stays null when the line has no label or stands inside another line.
    line.title = rows ? qobject_cast<QLabel*>(rows->labelForField(row)) : nullptr;
    return line;
}

Form& Form::column()
{
    auto* column = new QWidget(&window);
    // Set before place(), which reads the policy to give the column its share of the width.
    column->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    place({}, column);
    Form& rowsOfColumn = part(column, false);
    rowsOfColumn.rows->setContentsMargins({});
    return rowsOfColumn;
}

void Form::tie(std::function<void()> show, std::function<void()> take)
{
    whole->shows.push_back(std::move(show));
    whole->takes.push_back(std::move(take));
}

void Form::mustHold(std::function<bool()> check)
{
    whole->checks.push_back(std::move(check));
}

void Form::show() const
{
    for (const auto& show : whole->shows)
        show();
}

void Form::take() const
{
    for (const auto& take : whole->takes)
        take();
}

bool Form::isValid() const
{
    // Stops at the first check that fails, so the user is told of one problem at a time, in the
    // order in which the checks were added.
    return std::ranges::all_of(whole->checks, [](const auto& check) { return check(); });
}

QCheckBox* Form::addCheck(int id, const QString& text)
{
    return add(id, {}, new QCheckBox(text, &window));
}

// Qt takes the buttons of one parent for a group; here the value makes it.
QRadioButton* Form::addRadio(int id, const QString& text, const void* value)
{
    auto* button = add(id, {}, new QRadioButton(text, &window));
    // The address of the value is the key, so buttons in different groups or columns of the form
    // still exclude one another. The reference lets the first button fill the new map entry.
    QButtonGroup*& group = whole->radios[value];
    if (!group)
        group = new QButtonGroup(button);
    group->addButton(button);
    return button;
}

QSpinBox* Form::number(int id, const QString& label, int& value, int least, int most)
{
    auto* box = add(id, label, new NumberBox(&window));
    box->setRange(least, most);
    mustHold([=, this] {
        int ignored = 0;
        // A disabled box passes whatever it holds. The number goes into a local, so a check leaves
        // the value alone.
        return !box->isEnabled() || DlgGetNumber(window, id, least, most, ignored);
    });
    tie([=, &value] { box->setValue(value); },
        [=, this, &value] { (void)DlgGetNumber(window, id, least, most, value, false); });
    return box;
}

void Form::checkText(int id, int mostBytes)
{
    // The check for characters is registered before the one for length and so speaks first. With
    // `mostBytes` at 0 there is no check for length.
    mustHold([=, this] { return DlgCheckCharacters(window, id); });
    if (mostBytes > 0)
        mustHold([=, this] { return DlgCheckTextLength(window, id, mostBytes); });
}

QLineEdit* Form::text(int id, const QString& label, std::string& value, int mostBytes)
{
    auto* box = add(id, label, new QLineEdit(&window));
    checkText(id, mostBytes);
    tie([=, &value] { box->setText(toQString(value)); }, [=, &value] { value = fromQString(box->text()); });
    return box;
}

QPlainTextEdit* Form::longText(int id, const QString& label, std::string& value, int mostBytes)
{
    auto* box = add(id, label, new QPlainTextEdit(&window));
    // Tab goes on to the next control instead of into the text.
    box->setTabChangesFocus(true);
    checkText(id, mostBytes);
    tie([=, &value] { box->setPlainText(toQString(value)); },
        [=, &value] { value = fromQString(box->toPlainText()); });
    return box;
}

QLineEdit* Form::fixedText(int id, const QString& label, const QString& text)
{
    auto* box = add(id, label, new QLineEdit(text, &window));
    box->setReadOnly(true);
    // Shows the start of a text that is longer than the box.
    box->setCursorPosition(0);
    return box;
}

void Form::font(int faceId, const QString& faceLabel, int sizeId, const QString& sizeLabel, FontRecord& value)
{
    auto* faces = add(faceId, faceLabel, new QComboBox(&window));
    auto* sizes = add(sizeId, sizeLabel, new SizeBox(&window));
    faces->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    for (const QString& family : QFontDatabase::families(QFontDatabase::Japanese)) {
        // A leading @ marks the Windows variant of a face for vertical writing.
        if (!family.startsWith(u'@'))
            faces->addItem(family);
    }
    QObject::connect(faces, &QComboBox::currentTextChanged, sizes,
                     [=](const QString& face) { fillSizes(*sizes, face); });
    tie(
        [=, this, &value] {
            // A box that cannot be typed in only accepts a face from its list, so a missing one is
            // inserted first. Setting the face can refill the sizes, so the size comes last. At 96
            // dpi a height of 16 pixels shows as 16 * 72 / 96 = 12 points.
            const QString face = toQString(value.face);
            if (faces->findText(face) < 0)
                faces->insertItem(0, face);
            faces->setCurrentText(face);
            sizes->setEditText(QString::number(qRound(std::abs(value.height) * 72.0 / window.logicalDpiY())));
        },
        [=, this, &value] {
            storeFace(fromQString(faces->currentText()), value);
            // 12 points at 96 dpi give 16 pixels again. An equal size leaves the record alone, so
            // a height above 0 keeps its sign and meaning; a new size is stored as a letter size,
            // below 0. Text that is empty or no number gives 0 and changes nothing.
            const int height = qRound(sizes->currentText().toInt() * window.logicalDpiY() / 72.0);
            if (height > 0 && height != std::abs(value.height))
                value.height = -height;
        });
}

void Form::enableWith(QAbstractButton* button, std::initializer_list<QWidget*> controls)
{
    for (QWidget* control : controls) {
        // toggled() reports only changes, so the present state is applied first. Later a show()
        // that checks the button reaches the controls through the signal.
        control->setEnabled(button->isChecked());
        QObject::connect(button, &QAbstractButton::toggled, control, &QWidget::setEnabled);
    }
}

} // namespace platform
