/*
 * Reads a catalogue line by line and sorts the files it names into three single tables and a list
 * of DTDs. Each line is tried against every keyword, and namedFile() returns an empty path for
 * those that do not match.
 */
#include "client/data/sgml/catalogue.h"

#include "client/data/sgml/markup.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <unistd.h>

using platform::Path;

namespace {

// The path of a line "KEYWORD path"; empty when the line has another keyword.
Path namedFile(std::string_view line, std::string_view keyword, const Path& folder)
{
    // Exactly one character that is not a letter must follow the keyword, with at least one more
    // behind it. Keywords are case-sensitive.
    if (!line.starts_with(keyword) || line.size() <= keyword.size() + 1 ||
        sgml::isLetter(line[keyword.size()])) // a comment such as "DTDs are …"
        return {};
    const Path named = platform::fromStored(platform::trimText(line.substr(keyword.size() + 1)));
    if (named.empty())
        return {};
    return platform::resolveCase(platform::isAbsolute(named) ? named : folder / named);
}

void takeFirst(Path& table, const Path& named)
{
    if (table.empty())
        table = named;
}

void clearUnreadable(Path& table)
{
    if (access(table.c_str(), R_OK) != 0)
        table.clear();
}

} // namespace

std::error_code readSgmlCatalogue(const Path& file, SgmlCatalogue& catalogue)
{
    catalogue = {};
    platform::TextReader reader;
    if (const std::error_code error = reader.open(file))
        return error;
    // The file has been opened by now, so an unreadable DTD given directly is reported as an error
    // too.
    if (!platform::equalIgnoringCase(file.extension().string(), ".cat")) {
        catalogue.dtds.push_back(file);
        return {};
    }
    const Path folder = file.parent_path();
    for (std::string line; reader.readLine(line);) {
        takeFirst(catalogue.translate, namedFile(line, "TRANSLATE", folder));
        takeFirst(catalogue.ignore, namedFile(line, "IGNORE", folder));
        takeFirst(catalogue.remove, namedFile(line, "REMOVE", folder));
        if (const Path dtd = namedFile(line, "DTD", folder); !dtd.empty())
            catalogue.dtds.push_back(dtd);
    }
    // Done after the loop, so that an unreadable first file still keeps later lines of its keyword
    // from counting.
    for (Path* table : {&catalogue.translate, &catalogue.ignore, &catalogue.remove})
        clearUnreadable(*table);
    return {};
}
