// The languages of memories, and how their texts are told apart.
#pragma once

#include "client/project/models/safe_enum.h"

#include <string_view>
#include <vector>

namespace mavo {

struct TmLanguages
{
    enum Value : std::int32_t {
        None,
        SearchLanguage,
        English,
        Japanese,
        Korean,
        SimplifiedChinese,
        TraditionalChinese,
        French,
        German,
        Italian,
        Portuguese,
        Spanish,
        Russian,
        Ukrainian,
        Polish,
        PatternLanguage,
    };
};
using TmLanguage = SafeEnum<TmLanguages>;

const DisplayNames<TmLanguage>& TmLanguageNames();

// Those of a new memory: English, then Japanese.
std::vector<TmLanguage> GetDefaultTmLanguages();

namespace TmLanguageUtil {

// The engine's number of a language, and back; 0 and None for what the other side does not know.
int ToPrimaryLanguageId(TmLanguage language);
TmLanguage FromPrimaryLanguageId(int id);

// Japanese or English. `removesTags`: pattern tags count as the words that they stand for.
TmLanguage DetectLanguage(std::u16string_view text, bool removesTags);
bool IsJapaneseText(std::u16string_view text, bool removesTags);
bool IsEnglishOrJapanese(TmLanguage language);

} // namespace TmLanguageUtil

} // namespace mavo
