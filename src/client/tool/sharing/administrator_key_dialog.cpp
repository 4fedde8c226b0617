/*
 * Shows the user's own administrator key in a read-only box, with a button that copies it to the
 * clipboard.
 */
#include "client/tool/sharing/administrator_key_dialog.h"

#include "outside/tarnell/administrators.h"

#include <QApplication>
#include <QClipboard>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLineEdit>
#include <QPushButton>

CtoolAdminKeyDlg::CtoolAdminKeyDlg(QWidget* owner) : Dialog(owner, 835, u"管理者キーの確認"_qs)
{
    constexpr int KeyBox = 6619, CopyButton = 6620;
    // Without an own key the box stays empty.
    const QString key = QString::fromStdString(CadminInfoParser::GetOwnAdminInfoStr().value_or(""));
    auto* box = platform::numbered(KeyBox, new QLineEdit(key, this));
    box->setReadOnly(true);
    box->setMinimumWidth(box->fontMetrics().averageCharWidth() * 40);
    auto* layout = new QFormLayout(this);
    layout->addRow(u"管理者キー(&K)："_qs, box);
    auto* buttons = addButtons({{CopyButton, u"コピー(&C)"_qs}, {cancel, u"閉じる"_qs}});
    layout->addRow(buttons);
    // The key is captured by value, since the local variable is gone when the button is clicked.
    connect(platform::control<QPushButton>(*buttons, CopyButton), &QPushButton::clicked, this,
            [key] { QApplication::clipboard()->setText(key); });
}
