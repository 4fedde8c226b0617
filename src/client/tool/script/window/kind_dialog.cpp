/*
 * Lets the user pick one of two directions and refuses OK until one is picked. Neither button is
 * checked at the start, so direction() gives -1 until then, and accept() relies on that to tell
 * whether there is an answer.
 */
#include "client/tool/script/window/kind_dialog.h"

#include "outside/kelpra/kelpra.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/system/network_paths.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QRadioButton>
#include <QVBoxLayout>

CfileOpenTypeDlg::CfileOpenTypeDlg(const platform::Path& file, QWidget* owner)
    : Dialog(owner, 729, u"翻訳種別が判定できません"_qs),
      english(platform::numbered(6000, new QRadioButton(u"ＥＪ (英→日)(&E)"_qs, this))),
      japanese(platform::numbered(6001, new QRadioButton(u"ＪＥ (日→英)(&J)"_qs, this)))
{
    if (!file.empty())
        setWindowTitle(windowTitle() + u'(' +
                       QString::fromStdU16String(platform::shownPath(file.filename())) + u')');
    auto* column = new QVBoxLayout(this);
    column->addWidget(new QLabel(u"翻訳種別を選択して下さい"_qs, this));
    column->addWidget(english);
    column->addWidget(japanese);
    column->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

int CfileOpenTypeDlg::direction() const
{
    // Both buttons have the same parent, so Qt keeps them exclusive and the order of the tests
    // does not matter.
    return english->isChecked() ? DirectionEJ : japanese->isChecked() ? DirectionJE : -1;
}

void CfileOpenTypeDlg::accept()
{
    // Without a choice the base method is not called, so the dialog stays open after the warning.
    if (direction() >= 0)
        Dialog::accept();
    else
        CmsgApi::instance().Display(this, MessageKind::Box | MessageKind::Warning,
                                    u"翻訳種別が選択されていません。");
}
