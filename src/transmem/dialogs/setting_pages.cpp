/*
 * Builds the three settings pages and hands the first two the same EditedTmSettings, so both work
 * on one state.
 */
#include "transmem/dialogs/setting_pages.h"

#include "transmem/dialogs/memory_page.h"
#include "transmem/dialogs/option_pages.h"

std::vector<TmSettingPage*> MakeTmSettingPages(CTransMemApp& application)
{
    const auto settings = std::make_shared<EditedTmSettings>(application);
    return {new CPageTM(settings), new CPageReg(settings), new CPageDB};
}
