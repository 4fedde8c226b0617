// What the models need to know of the module's application object. CTransMemApp owns the record, names it to
// TmSetting and keeps it up to date; without one the module has no system memories and no search options.
#pragma once

#include <string>

namespace mavo {

struct TmApplicationOptions
{
    // The module's edition
    std::string settingsFile = "DefaultSettings.ini", helpFile = "libOrlam.chm"; // beside the module
    std::u16string entryNotMade = u"翻訳メモリエントリーの生成に失敗しました。";
    std::u16string numberTagItem = u"数値パターン指定(&P)"; // of the registration dialog
    bool tellsWhenAdoptedExists = false;                    // after the user has kept the entry that is there

    // The editor's edition, from TMSetVersion2()
    bool isZubEdition = false, isRukEdition = false;

    // For searches
    bool ignoresCase = true;           // TMCASE
    bool ignoresSpaces = true;         // TMSPACE
    bool findsRecursivePattern = true; // TmRecursivePattern
    int searchKind = 0;                // TMMODE: 0 exact, 1 similar, 4 keywords
    int hostTypes = 0;                 // bits of TmTranslationType
};

} // namespace mavo
