/*
 * Sets up numbered dialogs, gives them their row of buttons and runs them. Buttons made by
 * addButtons end the dialog through accept or reject, and run turns that result into a bool. While
 * a script is current, its answer is returned instead and the dialog is neither fitted nor
 * executed here.
 */
#include "platform/window/dialog.h"

#include "platform/window/screen_fit.h"
#include "platform/window/scripted_dialogs.h"

#include <QDialogButtonBox>
#include <QPushButton>

namespace platform {

Dialog::Dialog(QWidget* owner, int number, const QString& title) : QDialog(owner), id(number)
{
    setWindowTitle(title);
    setObjectName(QString::number(number));
    setAttribute(Qt::WA_KeyboardFocusChange); // shows which control has the keys, also before the first Tab
}

bool Dialog::run()
{
    if (ScriptedDialogs* script = ScriptedDialogs::current())
        return script->run(*this);
    fitInto(*this, spaceFor(*this));
    return exec() == Accepted;
}

QDialogButtonBox* Dialog::addButtons(std::initializer_list<std::pair<int, QString>> buttons)
{
    auto* row = new QDialogButtonBox(this);
    bool first = true;
    for (const auto& [buttonId, text] : buttons) {
        auto* button = numbered(buttonId, new QPushButton(text, this));
        button->setDefault(std::exchange(first, false));
        // The role decides what a click does: `ok` and `cancel` reach the two connections below,
        // while a button with another number closes nothing until the caller connects it.
        row->addButton(button, buttonId == ok       ? QDialogButtonBox::AcceptRole
                               : buttonId == cancel ? QDialogButtonBox::RejectRole
                                                    : QDialogButtonBox::ActionRole);
    }
    connect(row, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(row, &QDialogButtonBox::rejected, this, &QDialog::reject);
    return row;
}

} // namespace platform
