// The columns of the result grid, and how the user has arranged them.
#pragma once

#include "client/project/models/event.h"
#include "client/project/models/setting.h"

#include <array>
#include <optional>
#include <string_view>
#include <vector>

// Their places in the model. Whoever names one to the grid from outside counts from 1.
namespace GridColumn {
enum : int {
    SourceNumber, // of the group
    Source,
    SourceSegment,
    Number, // of the result
    Translation,
    TranslationSegment,
    Memory,
    Similarity,
    Date,
    Creator,
    Document,
    Comment,
    Kind,
    Count,
};
}

struct GridColumnTraits
{
    std::u16string_view title;
    std::u16string_view property; // its setting is "SearchResultGridCtrl" + property
    int width;                    // in characters
};
const GridColumnTraits& TraitsOfGridColumn(int column);

namespace mavo {

// Widths are in characters of the grid's font. Each value is read once; Save() writes those that were read,
// set or reset.
class TmSearchResultGridCtrlSetting : public NotifyPropertyChanged, public ISettingImpl
{
public:
    int GetWidth(int column);
    void SetWidth(int column, int characters);
    // The columns from left to right. Always all of them.
    std::vector<int> GetOrder();
    void SetOrder(const std::vector<int>& columns);

    void Reset() override;
    void Save() override;

private:
    std::array<std::optional<int>, GridColumn::Count> widths;
    std::optional<std::vector<int>> order;
};

} // namespace mavo
