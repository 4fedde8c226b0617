/*
 * Loads tag lists into a hash map keyed by the name in small letters and answers lookups from it;
 * lowering the case on both sides is what lets a lookup ignore it.
 */
#include "client/data/sgml/tag_table.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

namespace {

std::string_view nextWord(std::string_view& line)
{
    constexpr std::string_view delimiters = " \t\r\n</>";
    line.remove_prefix(std::min(line.find_first_not_of(delimiters), line.size()));
    const std::string_view word = line.substr(0, line.find_first_of(delimiters));
    line.remove_prefix(word.size());
    return word;
}

} // namespace

CSpExtTagTbl::CSpExtTagTbl(const platform::Path& file)
{
    platform::TextReader reader;
    if (reader.open(file))
        return;
    for (std::string line; reader.readLine(line);) {
        std::string_view rest = line;
        // "<B></B>" gives the words "B" and "B" and so a pair; for "BR" the second word is empty.
        // try_emplace keeps the first entry when a later line repeats a name.
        const std::string_view name = rest.starts_with('#') ? std::string_view() : nextWord(rest);
        if (!name.empty())
            tags.try_emplace(platform::toLowerAscii(name),
                             CExtTag{platform::equalIgnoringCase(name, nextWord(rest))});
    }
}

const CExtTag* CSpExtTagTbl::Find(std::string_view name) const
{
    auto tag = tags.find(platform::toLowerAscii(name));
    if (tag == tags.end() && name.find(':') != name.npos)
        tag = tags.find("*:*");
    return tag == tags.end() ? nullptr : &tag->second;
}
