/*
 * Builds a yes/no question with a check box that silences it, and writes the state of the box back
 * through the caller's reference when the dialog ends.
 */
#include "client/app/read_shared_files_dialog.h"

#include "platform/window/dialog_items.h"

#include <QApplication>
#include <QCheckBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QStyle>

namespace {

constexpr int question = 6676, silence = 6678; // controls

} // namespace

CbootDLMsgDlg::CbootDLMsgDlg(QWidget* owner, bool& asksAgain)
    : Dialog(owner, 850, u"共有ファイルの読み込み"_qs), asksAgain(asksAgain)
{
    auto* layout = new QGridLayout(this);
    auto* icon = platform::numbered(question, new QLabel(this));
    const int size = style()->pixelMetric(QStyle::PM_MessageBoxIconSize);
    icon->setPixmap(style()->standardIcon(QStyle::SP_MessageBoxQuestion).pixmap(size));
    layout->addWidget(icon, 0, 0, Qt::AlignTop);
    layout->addWidget(
        new QLabel(u"再読み込みが必要な共有ファイルが見つかりました。\n読み込みを行いますか？"_qs, this), 0,
        1);
    auto* box = platform::numbered(silence, new QCheckBox(u"このメッセージを表示しない(&M)"_qs, this));
    // The box says the opposite of the flag: with `asksAgain` true it starts empty, and ticking it
    // gives false.
    box->setChecked(!asksAgain);
    layout->addWidget(box, 1, 1);
    layout->addWidget(addButtons({{ok, u"はい(&Y)"_qs}, {cancel, u"いいえ(&N)"_qs}}), 2, 0, 1, 2);
}

void CbootDLMsgDlg::done(int result)
{
    // Stored before the base class ends the dialog and for any result, so a "no" with the box
    // ticked also silences the question.
    asksAgain = !platform::DlgGetCheck(this, silence);
    Dialog::done(result);
}
