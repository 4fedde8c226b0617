// Dialogs whose controls are found by number.
//
// Every control that others name has its number as object name, so that tests, scripts and other dialogs find
// it. Texts carry "&" before their access key; layouts are Qt's, so that Japanese text fits. run() shows the
// dialog and waits; a test can answer it beforehand (see ScriptedDialogs).
#pragma once

#include <QDialog>
#include <QString>

#include <initializer_list>
#include <utility>

class QDialogButtonBox;

namespace platform {

// Gives a new control its number: auto* name = numbered(6441, new QLineEdit(this));
template <class Control> Control* numbered(int id, Control* control)
{
    control->setObjectName(QString::number(id));
    return control;
}

// The control with this number, or none when the window lacks it or it is of another kind.
template <class Control> Control* control(const QWidget& window, int id)
{
    return window.findChild<Control*>(QString::number(id));
}

class Dialog : public QDialog
{
    Q_OBJECT
public:
    static constexpr int ok = 1, cancel = 2; // the numbers of the two buttons that end a dialog

    Dialog(QWidget* owner, int number, const QString& title);
    int number() const { return id; }

    // True when the dialog was left with OK.
    [[nodiscard]] virtual bool run();

protected:
    // A row of buttons, the first of them the one that Enter presses. `ok` accepts and `cancel` rejects.
    QDialogButtonBox* addButtons(std::initializer_list<std::pair<int, QString>> buttons);

private:
    int id;
};

} // namespace platform
