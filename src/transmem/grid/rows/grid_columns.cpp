/*
 * Holds the standard titles and widths of the columns, and keeps the user's widths and order in
 * the registry settings. Getters read a value at first use and keep it in the object; setters and
 * Reset change just that copy, and Save writes it back.
 */
#include "transmem/grid/rows/grid_columns.h"

#include "platform/text/cp932.h"
#include "transmem/models/tm_setting.h"

#include <algorithm>
#include <numeric>

using mavo::TmSetting;

namespace {

// Indexed by GridColumn, so the entries must stand in the order of that enum.
constexpr GridColumnTraits columns[GridColumn::Count] = {
    {u"件数", u"SrcNumberWidth", 5},      {u"原文", u"SrcTextWidth", 35},
    {u"文節", u"SrcSegmentWidth", 5},     {u"訳数", u"DstNumberWidth", 5},
    {u"訳文", u"DstTextWidth", 35},       {u"文節", u"DstSegmentWidth", 5},
    {u"メモリ", u"MemoryNameWidth", 15},  {u"類似度", u"SimilarityPercentWidth", 8},
    {u"登録日時", u"DateTimeWidth", 18},  {u"作成者", u"CreatorNameWidth", 9},
    {u"文書名", u"DocumentNameWidth", 9}, {u"コメント", u"CommentWidth", 18},
    {u"フラグ", u"EntryTypeWidth", 6},
};

std::string settingName(std::u16string_view property)
{
    return "SearchResultGridCtrl" + platform::toUtf8(property);
}

// Stored as a letter for each column: "ABC…".
constexpr std::u16string_view Order = u"ColumnOrder";

std::vector<int> standardOrder()
{
    std::vector<int> order(GridColumn::Count);
    std::iota(order.begin(), order.end(), 0);
    return order;
}

} // namespace

const GridColumnTraits& TraitsOfGridColumn(int column)
{
    return columns[column];
}

namespace mavo {

int TmSearchResultGridCtrlSetting::GetWidth(int column)
{
    std::optional<int>& width = widths[std::size_t(column)];
    // An empty optional means neither read nor set, which Save relies on to leave such a width
    // unwritten.
    if (!width)
        width = int(TmSetting::GetInstance().ReadRegistryDword(settingName(columns[column].property),
                                                               std::uint32_t(columns[column].width)));
    return *width;
}

void TmSearchResultGridCtrlSetting::SetWidth(int column, int characters)
{
    widths[std::size_t(column)] = characters;
    RaisePropertyChanged(columns[column].property);
}

std::vector<int> TmSearchResultGridCtrlSetting::GetOrder()
{
    if (!order) {
        order.emplace();
        // Letters count from A, so "CAB…" puts column 2 first, then 0 and 1.
        for (const char16_t letter : TmSetting::GetInstance().ReadRegistryString(settingName(Order), u""))
            order->push_back(letter - u'A');
        // A stored order with a column missing, repeated or unknown is dropped as a whole, because
        // the grid looks up a section for each place.
        if (!std::ranges::is_permutation(*order, standardOrder()))
            order = standardOrder();
    }
    return *order;
}

void TmSearchResultGridCtrlSetting::SetOrder(const std::vector<int>& value)
{
    order = value;
    RaisePropertyChanged(Order);
}

void TmSearchResultGridCtrlSetting::Reset()
{
    for (int i = 0; i < GridColumn::Count; ++i)
        widths[std::size_t(i)] = columns[i].width;
    order = standardOrder();
}

void TmSearchResultGridCtrlSetting::Save()
{
    TmSetting& setting = TmSetting::GetInstance();
    for (int i = 0; i < GridColumn::Count; ++i) {
        // Columns that were not touched keep what is stored, so an object that set one width does
        // not overwrite the others.
        if (const std::optional<int>& width = widths[std::size_t(i)])
            setting.WriteRegistryDword(settingName(columns[i].property), std::uint32_t(*width));
    }
    if (!order)
        return;
    std::u16string letters;
    // The reverse of GetOrder: the standard order becomes "ABCDEFGHIJKLM".
    for (const int column : *order)
        letters += char16_t(u'A' + column);
    setting.WriteRegistryString(settingName(Order), letters);
}

} // namespace mavo
