/*
 * Shows the text it is given in a read-only field above two buttons. It changes nothing in the
 * document; that is left to its caller.
 */
#include "client/cmd/window/original_dialog.h"

#include <QDialogButtonBox>
#include <QPlainTextEdit>
#include <QVBoxLayout>

CeditSetOriginalDlg::CeditSetOriginalDlg(QWidget* owner, const QString& text)
    : Dialog(owner, 736, u"オリジナル文"_qs)
{
    auto* shown = platform::numbered(6290, new QPlainTextEdit(text, this));
    shown->setReadOnly(true);
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(shown);
    layout->addWidget(addButtons({{ok, u"原文にセット(&S)"_qs}, {cancel, u"キャンセル"_qs}}));
    resize(480, 200);
}
