// How memories are searched and hits are sorted. A list of types or options becomes the engine's bits.
#pragma once

#include "client/project/models/safe_enum.h"

#include <vector>

namespace mavo {

struct TmSearchTypes
{
    enum Value : std::int32_t {
        Keyword,
        Wildcard,
        Learn,
        Exact,
        Pattern,
        AutoPattern,
        PartialExact,
        PartialPattern,
        Fuzzy,
        Translate,
        All,
    };
};
using TmSearchType = SafeEnum<TmSearchTypes>;

std::uint32_t ToEngineSearchMethods(const std::vector<TmSearchType>& types);
std::vector<TmSearchType> ToSearchTypes(std::uint32_t methods); // ends with All when it has every method

struct TmSearchOptions
{
    enum Value : std::int32_t {
        None,
        IgnoreCase,
        IgnoreSpaces,
        IgnorePunctuation,
        RecursivePatterns,
        PaneSearch,
    };
};
using TmSearchOption = SafeEnum<TmSearchOptions>;

std::uint32_t ToEngineSearchOptions(const std::vector<TmSearchOption>& options);

// Which of equal hits come first.
struct TmSearchResultSortBys
{
    enum Value : std::int32_t { Newest, Creator, DocumentName };
};
using TmSearchResultSortBy = SafeEnum<TmSearchResultSortBys>;
TmSearchResultSortBy ToTmSearchResultSortBy(int stored);

// Whether a pair is a good pattern sentence. Up to WithValues it may be registered.
struct TmAnalyzePatternTagResults
{
    enum Value : std::int32_t { Good, NoTags, WithValues, FirstRefusal };
};
using TmAnalyzePatternTagResult = SafeEnum<TmAnalyzePatternTagResults>;
TmAnalyzePatternTagResult ToTmAnalyzePatternTagResult(int engineCode);
std::u16string GetAnalyzePatternTagResultText(TmAnalyzePatternTagResult result);

} // namespace mavo
