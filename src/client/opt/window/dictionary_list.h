// A list of dictionaries: name, kind, whether it is shared and who may write it then, and for those in use
// whether it is a terminology dictionary. The rows stand in an order of the page's record.
#pragma once

#include "client/opt/data/dictionary_options.h"
#include "client/tool/sharing/share_status.h"
#include "platform/window/report_list.h"

class CoptDictList : public platform::ReportList
{
    Q_OBJECT
public:
    // Both must outlive the list. `isSharing`: with a column for it.
    CoptDictList(const CoptDictData& data, const std::vector<std::size_t>& order, int direction,
                 bool isSharing, bool showsTerminology);

    void showDictionaries(); // after every change
    ShareStatus share(int row) const { return isSharing ? shares.at(std::size_t(row)) : ShareStatus::None; }

private:
    const CoptDictParam& entry(int row) const { return data.dictionaries.at(order.at(std::size_t(row))); }
    ShareStatus askShare(const platform::Path& path) const;

    const CoptDictData& data;
    const std::vector<std::size_t>& order;
    const int direction;
    const bool isSharing;
    std::vector<ShareStatus> shares; // by row: asking costs a look at the network
};
