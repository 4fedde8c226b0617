// A list of dictionaries: name, kind, whether it is shared and who may write it then, and for those in use
// whether it is a terminology dictionary. The rows stand in an order of the page's record.
#pragma once

#include "client/opt/data/dictionary_options.h"
#include "platform/window/report_list.h"

class CoptDictList : public platform::ReportList
{
    Q_OBJECT
public:
    enum class Share { None, Writable, Administrator, ReadOnly, Missing };

    // Both must outlive the list. `isSharing`: with a column for it.
    CoptDictList(const CoptDictData& data, const std::vector<std::size_t>& order, int direction,
                 bool isSharing, bool showsTerminology);

    void showDictionaries(); // after every change
    Share share(int row) const { return isSharing ? shares.at(std::size_t(row)) : Share::None; }

private:
    const CoptDictParam& entry(int row) const { return data.dictionaries.at(order.at(std::size_t(row))); }
    Share askShare(const platform::Path& path) const;
    QIcon pictureOf(Share) const;

    const CoptDictData& data;
    const std::vector<std::size_t>& order;
    const int direction;
    const bool isSharing;
    std::vector<Share> shares; // by row: asking costs a look at the network
};
