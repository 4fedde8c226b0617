/*
 * Builds the sheet from the pages that MakeTmSettingPages() returns, and when it is closed without
 * being confirmed tells each page so.
 */
#include "transmem/pane/settings_sheet.h"

#include <QPushButton>

namespace {

constexpr int Number = 3013, Reset = 12321;

}

CSetup::CSetup(QWidget* owner, CTransMemApp& application)
    : PropertySheet(owner, Number, u"翻訳メモリ 設定"_qs), pages(MakeTmSettingPages(application))
{
    for (TmSettingPage* page : pages)
        addPage(page);
    setStartPage(application.settings.firstPage);
    platform::control<QPushButton>(*this, ok)->setText(u"設定(&S)"_qs);
    platform::control<QPushButton>(*this, cancel)->setText(u"ｷｬﾝｾﾙ"_qs);
    connect(addButton(Reset, u"ﾘｾｯﾄ(&R)"_qs), &QPushButton::clicked, this, [this] {
        // Resets the page in front; with none of this type there the cast gives null and the click
        // does nothing.
        if (auto* page = dynamic_cast<TmSettingPage*>(activePage()))
            page->ResetPage();
    });
}

bool CSetup::run()
{
    if (PropertySheet::run())
        return true;
    for (TmSettingPage* page : pages)
        page->OnSheetCancelled();
    return false;
}
