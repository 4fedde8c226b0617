/*
 * Loads the two abbreviation tables and answers whether a word is in them. Each text becomes a
 * sorted list of lines once, in the constructor; the lookups are binary searches that change
 * nothing.
 */
#include "client/data/segmentation/abbreviations.h"

#include "platform/files/file.h"

#include <algorithm>

namespace {

std::string contentOf(const platform::Path& path)
{
    std::string content;
    // readFile returns true on failure.
    if (platform::readFile(path, content)) // an installation without the table works, with more sentence ends
        content.clear();
    return content;
}

std::vector<std::string> entriesOf(std::string_view content)
{
    std::vector<std::string> entries;
    platform::TextReader reader{std::string(content)};
    for (std::string line; reader.readLine(line);)
        if (!line.empty() && line.front() != '#')
            entries.push_back(line);
    // binary_search needs this order. Both compare bytes, so case and trailing blanks count.
    std::sort(entries.begin(), entries.end());
    return entries;
}

} // namespace

std::shared_ptr<const CAbbrevMgr> CAbbrevMgr::Shared(const platform::Path& nonEnd,
                                                     const platform::Path& general)
{
    static const auto tables = std::make_shared<const CAbbrevMgr>(contentOf(nonEnd), contentOf(general));
    return tables;
}

CAbbrevMgr::CAbbrevMgr(std::string_view nonEnd, std::string_view general)
    : tables{entriesOf(nonEnd), entriesOf(general)}
{}

bool CAbbrevMgr::IsAbbreviation(std::string_view key, Table table) const
{
    return std::binary_search(tables[table].begin(), tables[table].end(), key);
}

bool CAbbrevMgr::endsInAbbreviation(std::string_view word) const
{
    const auto known = [this](std::string_view key) {
        return IsAbbreviation(key, NonEnd) || IsAbbreviation(key, General);
    };
    // Goes from the last period towards the front: "e.g." tries ".", then ".g.", and the whole
    // word after the loop. The test for 0 stops before `period - 1` would wrap round.
    for (std::size_t period = word.size(); (period = word.rfind('.', period - 1)) != word.npos && period > 0;)
        if (known(word.substr(period)))
            return true;
    return known(word);
}
