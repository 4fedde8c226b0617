// Some tools write characters into TMX that no XML file may hold, and a strict parser would give up the whole
// file for one of them. This takes them out: what stands before the first tag, as a blank line or a second
// byte-order mark, and control characters, also as references (&#x1F;). It joins the two references by which
// some write one character beyond the first plane (&#xD83D;&#xDE00;).
#pragma once

#include <string>

namespace mvtm {

class XmlRepair
{
public:
    // Takes the file in parts, in UTF-8; a few characters of each may come with the next one.
    std::string repair(std::string_view part, bool isLast);

private:
    std::string held;
    bool hasBegun = false;
};

} // namespace mvtm
