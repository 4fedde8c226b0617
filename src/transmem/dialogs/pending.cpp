// Dialogs that are not made yet: each counts as cancelled. Whoever makes one takes it out of here.
#include "transmem/dialogs/exchange_dialogs.h"
#include "transmem/dialogs/setting_pages.h"

void ShowTmImportDialog(QWidget*, std::shared_ptr<mavo::TmImportSetting>,
                        std::shared_ptr<mavo::TmMemorySettings>)
{}

void ShowTmExportDialog(QWidget*, std::shared_ptr<mavo::TmExportSetting>,
                        std::shared_ptr<mavo::TmMemorySettings>)
{}

std::vector<TmSettingPage*> MakeTmSettingPages(CTransMemApp&)
{
    return {};
}
