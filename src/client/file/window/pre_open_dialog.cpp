/*
 * Asks for direction, encoding and filters of a file already chosen, starting from what is known
 * of it, and keeps the answers under the same section as the dialog for opening.
 */
#include "client/file/window/pre_open_dialog.h"

#include "platform/system/network_paths.h"

#include <QDialogButtonBox>
#include <QGridLayout>

CfilePreOpenTypeDlg::CfilePreOpenTypeDlg(const FileChoice& file, CdataAppParam& settings,
                                         ToolScripts& scripts, QWidget* owner)
    : Dialog(owner, 730,
             u"前処理操作 - "_qs + QString::fromStdU16String(platform::shownPath(file.file.filename()))),
      panel(PreparationPanel::Use::Open, "FileOpen", settings, scripts, this)
{
    panel.setDirection(file.direction);
    panel.setCodePage(file.codePage);
    auto* grid = new QGridLayout(this);
    panel.addTo(*grid, 0, 0);
    if (!settings.edition.features.documentConverter)
        panel.hideFilters();
    grid->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}), grid->rowCount(), 0, 1, 2);
    grid->setColumnStretch(1, 1);
}

void CfilePreOpenTypeDlg::accept()
{
    // Stored on OK only; the caller's FileChoice is not changed, so the choices are found in the
    // panel.
    panel.store();
    Dialog::accept();
}
