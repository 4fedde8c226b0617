// The pages of the options dialog, made by the sheet that shows them.
#pragma once

#include "client/opt/window/option_sheet.h"

// Environment
OptionPage* makeFontPage(CoptDataMgr&);
OptionPage* makeColourPage(CoptDataMgr&);
OptionPage* makeEditorPage(CoptDataMgr&);
OptionPage* makeBookmarkPage(CoptDataMgr&);
OptionPage* makeWebPage(CoptDataMgr&);
OptionPage* makeSystemPage(CoptDataMgr&);
OptionPage* makeExchangePage(CoptDataMgr&, CoptOptionPropertySheet&);

// Translation
OptionPage* makeEnglishModePage(CoptDataMgr&);
OptionPage* makeJapaneseModePage(CoptDataMgr&);
OptionPage* makeSpecificationPage(CoptDataMgr&);
OptionPage* makeDictionaryPage(CoptDataMgr&);
OptionPage* makeEnglishCheckPage(CoptDataMgr&);
