// Controls in rows, each tied to the value that it shows and changes.
//
//     Form form(*page);
//     form.check(6398, u"文番号エリアを表示する(&S)"_qs, values.numbers);
//     form.number(6346, u"間隔:(&I)"_qs, values.interval, 0, 60);
//     form.show();                    // the values into the controls
//     ...
//     if (form.isValid())             // else the user has been told, and is back at the control
//         form.take();                // the controls into the values
//
// The values must outlive the form: a window keeps a copy of the record that it edits. Controls have their
// numbers (see dialog.h). A value may be a number, a bool or an enumeration.
#pragma once

#include "platform/window/dialog.h"
#include "platform/window/font_record.h"

#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QSpinBox>

#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <vector>

class QFormLayout;
class QHBoxLayout;
class QLabel;

namespace platform {

class Form
{
public:
    explicit Form(QWidget& window); // lays the window out
    Form(const Form&) = delete;
    Form& operator=(const Form&) = delete;

    // Parts that show, take and check with the whole.
    Form& group(const QString& title);     // rows in a box of their own
    Form& line(const QString& label = {}); // its controls stand beside one another
    Form& column();                        // in a line: rows beside those of the next column

    template <class Value> QCheckBox* check(int id, const QString& text, Value& value)
    {
        auto* box = addCheck(id, text);
        tie([=, &value] { box->setChecked(value != Value()); },
            [=, &value] { value = Value(box->isChecked()); });
        return box;
    }
    // The user may type anything; isValid() tells what is wrong. An empty box leaves the value as it is.
    QSpinBox* number(int id, const QString& label, int& value, int least, int most);
    // Of code page 932, with `mostBytes` of it; 0: any length.
    QLineEdit* text(int id, const QString& label, std::string& value, int mostBytes = 0);
    QPlainTextEdit* longText(int id, const QString& label, std::string& value, int mostBytes = 0);
    QLineEdit* fixedText(int id, const QString& label, const QString& text); // to read and copy

    // The value is the place of the chosen text.
    template <class Value>
    QComboBox* choice(int id, const QString& label, const QStringList& texts, Value& value)
    {
        auto* box = add(id, label, new QComboBox(&window));
        box->addItems(texts);
        tie([=, &value] { box->setCurrentIndex(int(value)); },
            [=, &value] {
                if (box->currentIndex() >= 0)
                    value = Value(box->currentIndex());
            });
        return box;
    }

    // One of the buttons for a value, wherever in the form the others stand.
    template <class Value> QRadioButton* radio(int id, const QString& text, Value& value, Value own)
    {
        auto* button = addRadio(id, text, &value);
        tie(
            [=, &value] {
                if (value == own)
                    button->setChecked(true);
            },
            [=, &value] {
                if (button->isChecked())
                    value = own;
            });
        return button;
    }

    // Face and size of a stored font. A face that this computer lacks stays as it is.
    void font(int faceId, const QString& faceLabel, int sizeId, const QString& sizeLabel, FontRecord& value);

    // Anything else: a control in its row, and what shows and takes its value.
    template <class Control> Control* add(int id, const QString& label, Control* control)
    {
        place(label, numbered(id, control));
        return control;
    }
    void add(QWidget* row) { place({}, row); }
    void tie(std::function<void()> show, std::function<void()> take);
    void mustHold(std::function<bool()> check); // false: the user has been told what is wrong

    // The controls can be used only while the button is checked.
    static void enableWith(QAbstractButton* button, std::initializer_list<QWidget*> controls);

    void show() const;
    void take() const;
    [[nodiscard]] bool isValid() const;

private:
    struct Whole
    {
        std::vector<std::function<void()>> shows, takes;
        std::vector<std::function<bool()>> checks;
        std::map<const void*, QButtonGroup*> radios; // by their value
        std::vector<std::unique_ptr<Form>> parts;
    };
    Form(QWidget& window, const std::shared_ptr<Whole>& whole, bool isLine);

    void place(const QString& label, QWidget* control);
    Form& part(QWidget* box, bool isLine);
    QCheckBox* addCheck(int id, const QString& text);
    QRadioButton* addRadio(int id, const QString& text, const void* value);
    void checkText(int id, int mostBytes);

    QWidget& window;
    const std::shared_ptr<Whole> whole;
    QFormLayout* rows = nullptr; // one of the two
    QHBoxLayout* beside = nullptr;
    QLabel* title = nullptr; // of a line that is still empty
};

} // namespace platform
