// A document read with tables and DTDs that the test writes down.
#pragma once

#include "client/data/sgml/catalogue.h"
#include "client/data/sgml/sgml_parser.h"
#include "places.h"
#include "platform/files/path.h"

#include <gmock/gmock.h>

#include <fstream>
#include <string>
#include <vector>

// The folder belongs to the object, so a TestFiles must live until everything that uses its paths
// has been read.
class TestFiles
{
public:
    platform::Path write(std::string_view name, std::string_view content) const
    {
        const platform::Path file = folder.path() / name;
        std::ofstream(file, std::ios::binary) << content;
        return file;
    }
    const platform::Path& path() const { return folder.path(); }

private:
    platform::TemporaryFolder folder;
};

// The stretches are copies and stay valid without the document. They keep its bytes, while the log
// is converted from CP932 so that tests can search it for UTF-8 text.
struct Parsed
{
    std::vector<std::string> stretches;
    int faultyPasses = 0, doubtfulPasses = 0;
    std::string log; // UTF-8
};

inline Parsed parseDocument(std::string_view document, const platform::Path& folder,
                            const CSpExtTagTbl& translated, const CSpExtTagTbl& ignored,
                            const std::vector<platform::Path>& dtds)
{
    // The parser gets pointers to the two tables, so both must live until Parse is done.
    CSgmlParser parser(&translated, &ignored);
    const SgmlText text = parser.Parse(document, folder, dtds);
    Parsed parsed{
        {}, text.faultyPasses, text.doubtfulPasses, platform::toUtf8(platform::fromCp932(text.log))};
    // Offset and length count bytes of the document as it was passed in, so a stretch shows inline
    // tags exactly as written.
    for (const SgmlStretch& stretch : text.stretches)
        parsed.stretches.emplace_back(document.substr(stretch.offset, stretch.length));
    return parsed;
}

// With one DTD; B is an inline element, SKIP is ignored.
inline Parsed parseDocument(std::string_view document, std::string_view dtd)
{
    // Lives until the return value is complete, so the DTD is still there when the parser opens
    // it.
    const TestFiles files;
    return parseDocument(document, files.path(), CSpExtTagTbl(files.write("translate.tbl", "<B></B>")),
                         CSpExtTagTbl(files.write("ignore.tbl", "SKIP")), {files.write("test.dtd", dtd)});
}

// With the catalogue that the installation brings.
inline Parsed parseHtml(std::string_view page)
{
    SgmlCatalogue catalogue;
    // The result is an error value, so false means that the catalogue was read.
    EXPECT_FALSE(readSgmlCatalogue(platform::Path(EDITOR_STAGE) / "common/DTD/html.cat", catalogue));
    return parseDocument(page, "/", CSpExtTagTbl(catalogue.translate), CSpExtTagTbl(catalogue.ignore),
                         catalogue.dtds);
}
