/*
 * Shows one text box and stays open until its text passes the caller's check or the user cancels.
 */
#include "client/frames/name_dialog.h"

#include "platform/window/standard_dialogs.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>

NameDialog::NameDialog(QWidget* owner, const QString& title, const QString& label, const QString& proposal,
                       Check check)
    : Dialog(owner, Number, title), nameBox(platform::numbered(NameBox, new QLineEdit(proposal, this))),
      check(std::move(check))
{
    constexpr int nameWidth = 320;
    nameBox->setMinimumWidth(nameWidth);
    nameBox->selectAll();
    auto* text = new QLabel(label, this);
    text->setBuddy(nameBox);
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(text);
    layout->addWidget(nameBox);
    layout->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

std::optional<QString> NameDialog::ask()
{
    return run() ? std::optional(nameBox->text().trimmed()) : std::nullopt;
}

// Checks the text trimmed just as ask() returns it, so the caller gets exactly the name that
// passed. The base class is called, and the dialog closed, only when the check reports no problem.
void NameDialog::accept()
{
    const QString problem = check(nameBox->text().trimmed());
    if (problem.isEmpty()) {
        Dialog::accept();
        return;
    }
    platform::showBox(this, {.text = problem, .icon = platform::BoxIcon::Warning, .title = windowTitle()});
    nameBox->setFocus();
    // The refused name is selected as a whole, so typing replaces it.
    nameBox->selectAll();
}
