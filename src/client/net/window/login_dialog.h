// Asks for the name and the password that a server wants to know. They are kept nowhere.
#pragma once

#include "platform/window/dialog.h"

class QAuthenticator;

class LoginDialog : public platform::Dialog
{
    Q_OBJECT
public:
    static constexpr int UserName = 1, Password = 2;

    // `server` is the one that asks, as the user knows it.
    LoginDialog(const QString& server, const QAuthenticator& wanted, QWidget* owner);
    void answer(QAuthenticator& wanted) const;
};
