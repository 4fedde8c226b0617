// Follows the elements of a document and collects what is to be translated.
//
// Tags that were left out are inferred from the element definitions; what cannot be reconciled with them is a
// warning, never lost text. A stretch is a range of the document in which text and inline elements touch, so
// a sentence never reaches over the tags of other elements.
#pragma once

#include "client/data/sgml/definitions.h"
#include "client/data/sgml/document_scanner.h"
#include "client/data/sgml/error_log.h"

struct SgmlStretch
{
    std::size_t offset = 0, length = 0;
    bool isPreformatted = false; // its line breaks show
};

namespace sgml {

std::vector<SgmlStretch> collectStretches(const std::vector<CSgmlPos>& items, Name documentType,
                                          const Definitions& definitions, ErrorLog& errors);

} // namespace sgml
