// The pages of the module's settings sheet.
#pragma once

#include "platform/window/property_sheet.h"
#include "transmem/application/trans_mem_app.h"

#include <vector>

class TmSettingPage : public platform::PropertyPage
{
public:
    using PropertyPage::PropertyPage;
    virtual void ResetPage() = 0; // for the sheet's reset button
    virtual void OnSheetCancelled() {}
};

// Search options, registration and the list of memories, in this order. They read the settings when they are
// first shown and write them back in store(); the sheet's owner saves them. The caller owns the pages.
std::vector<TmSettingPage*> MakeTmSettingPages(CTransMemApp& application);
