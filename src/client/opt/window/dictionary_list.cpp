/*
 * Shows one row for each index in a given order and looks the row's dictionary up in the shared
 * record through callbacks. The sharing states are not looked up that way: showDictionaries() asks
 * for them beforehand and keeps them by row. After the order or the record has changed, it has to
 * run again, or states and rows no longer match.
 */
#include "client/opt/window/dictionary_list.h"

#include "platform/window/stored_text.h"

using platform::ReportCell;

CoptDictList::CoptDictList(const CoptDictData& data, const std::vector<std::size_t>& order, int direction,
                           bool isSharing, bool showsTerminology)
    : data(data), order(order), direction(direction), isSharing(isSharing)
{
    addColumn({
        .title = u"辞書名"_qs,
        .cell = [this](int row) { return ReportCell{.text = platform::toQString(entry(row).name)}; },
    });
    addColumn({.title = u"種別"_qs,
               .cell =
                   [this](int row) {
                       return ReportCell{
                           .text = platform::toQString(CMorvaneDataDict::KindName(entry(row).kind))};
                   },
               .width = fontMetrics().horizontalAdvance(u"ユーザー(書込)"_qs) + 16});
    // The optional columns are settled here for the life of the list.
    if (isSharing)
        addColumn({.title = u"共有"_qs,
                   .cell =
                       [this](int row) {
                           return share(row) == ShareStatus::None
                                      ? ReportCell{.text = u"--"_qs}
                                      : ReportCell{.picture = shareStatusPicture(share(row), *this)};
                       },
                   .width = 50,
                   .alignment = Qt::AlignHCenter});
    if (showsTerminology)
        addColumn(
            {.title = u"用語集"_qs,
             .cell =
                 [this](int row) { return ReportCell{.text = entry(row).terminology ? u"○"_qs : u"--"_qs}; },
             .width = 56,
             .alignment = Qt::AlignHCenter});
}

void CoptDictList::showDictionaries()
{
    // The states are in place before the row count is set, because share() throws for a row that
    // has none.
    shares.clear();
    for (const std::size_t index : order)
        shares.push_back(isSharing ? askShare(data.dictionaries.at(index).path) : ShareStatus::None);
    setRows(int(order.size()));
}

ShareStatus CoptDictList::askShare(const platform::Path& path) const
{
    // The direction serves as the shared file type. A path that yields no element counts as not
    // shared.
    const auto element = CsharedFileMgr::GetInstance().CreateElmObjFromDownloadPath(
        static_cast<SharedFileType>(direction), path);
    return element ? shareStatusOf(*element) : ShareStatus::None;
}
