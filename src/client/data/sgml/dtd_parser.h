// Reads the declarations of a DTD, or those at the beginning of a document, into the definitions.
//
// Element and parameter entity declarations count; attribute lists, notations and short references are read
// over. An error in one of these, in an entity declaration or at the beginning of the document type
// declaration costs that declaration, any other ends the reading.
#pragma once

#include "client/data/sgml/definitions.h"
#include "client/data/sgml/dtd_scanner.h"
#include "client/data/sgml/error_log.h"

#include <optional>

namespace sgml {

struct Prolog
{
    Name documentType = noName;
    // Where the document itself begins: at the first thing that cannot be a declaration.
    std::optional<std::size_t> instanceStart;
};

Prolog readDeclarations(std::string_view file, DeclarationSource source, const platform::Path& folder,
                        Definitions& definitions, ErrorLog& errors);

} // namespace sgml
