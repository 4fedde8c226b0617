// Finds the text to translate in an SGML or HTML document: bytes in, ranges of these bytes out.
//
// The document is text of code page 932. It may begin with a document type declaration of its own, which is
// read before the given DTDs; the first definition of a name counts. What is wrong with the document or a DTD
// is told by the error log; the ranges are then as good as the document allows, and may be none.
#pragma once

#include "client/data/sgml/definitions.h"
#include "client/data/sgml/error_log.h"
#include "client/data/sgml/structure.h"
#include "client/data/sgml/tag_table.h"

#include <string_view>
#include <vector>

struct SgmlText
{
    std::vector<SgmlStretch> stretches; // in the order of the document
    int faultyPasses = 0;               // files (the document counts twice) in which errors were found
    int doubtfulPasses = 0;             // files whose structure does not fit the DTDs
    std::string log;                    // code page 932
};

class CSgmlParser
{
public:
    // The tables must live as long as the parser; either can be missing.
    CSgmlParser(const CSpExtTagTbl* translated, const CSpExtTagTbl* ignored)
        : definitions(translated, ignored)
    {}

    // One document for each parser. `folder` is the document's, for files that its declarations name.
    SgmlText Parse(std::string_view document, const platform::Path& folder,
                   const std::vector<platform::Path>& dtds);

private:
    void endPass(SgmlText& result) const;
    void endDtdPass(SgmlText& result);

    sgml::Definitions definitions;
    sgml::ErrorLog errors;
};
