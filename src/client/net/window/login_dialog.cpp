/*
 * Builds a form for a user name and a password and copies what was typed into an authenticator.
 * The caller runs the dialog and calls answer() only after OK.
 */
#include "client/net/window/login_dialog.h"

#include "platform/window/form.h"

#include <QAuthenticator>
#include <QDialogButtonBox>
#include <QLabel>

LoginDialog::LoginDialog(const QString& server, const QAuthenticator& wanted, QWidget* owner)
    : Dialog(owner, 0, u"ログイン"_qs)
{
    QString question = u"%1 に接続するには、ユーザー名とパスワードが必要です。"_qs.arg(server);
    // A server may leave the realm empty; then no empty brackets are shown.
    if (!wanted.realm().isEmpty())
        question += u"\n\n「%1」"_qs.arg(wanted.realm());
    auto* text = new QLabel(question);
    text->setTextFormat(Qt::PlainText); // the server has written a part of it
    text->setWordWrap(true);

    platform::Form form(*this);
    form.add(text);
    form.add(UserName, u"ユーザー名:(&U)"_qs, new QLineEdit)->setText(wanted.user());
    form.add(Password, u"パスワード:(&P)"_qs, new QLineEdit)->setEchoMode(QLineEdit::Password);
    form.add(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

void LoginDialog::answer(QAuthenticator& wanted) const
{
    // Finds the fields by the numbers they were added under in the constructor.
    wanted.setUser(platform::control<QLineEdit>(*this, UserName)->text());
    wanted.setPassword(platform::control<QLineEdit>(*this, Password)->text());
}
