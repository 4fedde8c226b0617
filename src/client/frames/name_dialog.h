// Asks for the name of something new, and lets nobody out with a name that cannot be.
#pragma once

#include "platform/window/dialog.h"

#include <functional>
#include <optional>

class QLineEdit;

class NameDialog : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int { Number = 743, NameBox = 6297 };

    // Why this name cannot be (shown to the user), or an empty text.
    using Check = std::function<QString(const QString& name)>;

    NameDialog(QWidget* owner, const QString& title, const QString& label, const QString& proposal,
               Check check);
    // Without blanks around it; none when the user cancels.
    std::optional<QString> ask();

    void accept() override;

private:
    QLineEdit* nameBox;
    const Check check;
};
