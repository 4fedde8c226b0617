// English abbreviations whose period does not end a sentence.
//
// Two tables of the installation, "non_end_abbrev.tbl" and "gen_abbrev.tbl": one entry a line with its
// period, in the case it is written in; lines that begin with "#" are comments. Code page 932, lines of any
// length.
#pragma once

#include "platform/files/path.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class CAbbrevMgr
{
public:
    enum Table { NonEnd, General };

    // The tables of the installation, read once in a process: later calls return them whatever they name. A
    // file that cannot be read leaves its table empty.
    static std::shared_ptr<const CAbbrevMgr> Shared(const platform::Path& nonEnd,
                                                    const platform::Path& general);

    CAbbrevMgr(std::string_view nonEnd, std::string_view general);

    bool IsAbbreviation(std::string_view key, Table table) const;
    // Whether `word`, which ends in a period, or its end from one of its inner periods on is in either table.
    bool endsInAbbreviation(std::string_view word) const;

private:
    std::vector<std::string> tables[2]; // sorted
};
