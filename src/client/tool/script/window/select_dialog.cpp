/*
 * Offers scripts in a combo box and returns the chosen one. The constructor drops the system
 * scripts and fills the box in the order of `offered`, so that a box index is also an index into
 * that vector; choose() runs the dialog, stores the index and maps it back.
 */
#include "client/tool/script/window/select_dialog.h"

#include "client/data/settings/app_param.h"
#include "platform/window/standard_dialogs.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr char section[] = "ScriptSelect", indexKey[] = "Idx";

} // namespace

// isEmpty is declared before offered, so it is read before the vector is moved away; swapping the
// two members would break this.
CtoolScriptSelectDlg::CtoolScriptSelectDlg(std::vector<CtoolScriptData> scripts, CdataAppParam& settings,
                                           QWidget* owner)
    : Dialog(owner, 759, u"スクリプト"_qs), settings(settings), isEmpty(scripts.empty()),
      offered(std::move(scripts)), box(platform::numbered(6570, new QComboBox(this)))
{
    std::erase_if(offered,
                  [](const CtoolScriptData& script) { return script.category == CtoolScriptData::System; });
    for (const CtoolScriptData& script : offered) {
        box->addItem(QString::fromStdU16String(script.name));
        box->setItemData(box->count() - 1, QString::fromStdU16String(script.note), Qt::ToolTipRole);
    }
    const int remembered = std::max(settings.GetDialogProfileInt(section, indexKey, 0), 0);
    // A position is remembered, not a name: a stored 5 with three scripts left falls back to 0.
    box->setCurrentIndex(remembered < box->count() ? remembered : 0);
    constexpr int width = 320;
    box->setMinimumWidth(width);
    auto* column = new QVBoxLayout(this);
    column->addWidget(box);
    column->addWidget(addButtons({{ok, u"実行(&R)"_qs}, {cancel, u"キャンセル(&C)"_qs}}));
}

std::optional<CtoolScriptData> CtoolScriptSelectDlg::choose()
{
    if (isEmpty) {
        platform::showBox(parentWidget(), {.text = u"実行可能なスクリプトがありません。"_qs});
        return std::nullopt;
    }
    if (!run())
        return std::nullopt;
    const int index = box->currentIndex();
    settings.WriteDialogProfileInt(section, indexKey, index);
    // An empty box has the index -1, which has no entry in `offered`.
    return index < 0 ? std::nullopt : std::optional(offered[std::size_t(index)]);
}
