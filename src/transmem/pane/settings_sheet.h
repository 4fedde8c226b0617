// The sheet with the module's settings.
#pragma once

#include "platform/window/property_sheet.h"
#include "transmem/dialogs/setting_pages.h"

class CSetup : public platform::PropertySheet
{
    Q_OBJECT
public:
    CSetup(QWidget* owner, CTransMemApp& application);
    [[nodiscard]] bool run() override;

private:
    const std::vector<TmSettingPage*> pages; // belong to the sheet
};
