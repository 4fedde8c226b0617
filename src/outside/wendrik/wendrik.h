// Texts of word-processor, RTF and PDF documents.
//
// RTF is read here; for the others there are programs of the system (pandoc, antiword, pdftotext). They need
// not be installed: the error then names the one that is missing.
#pragma once

#include "platform/files/path.h"

#include <functional>
#include <string>

struct ConvertedDocument
{
    std::u16string error;   // for the user; empty after success
    std::size_t lost = 0;   // characters that code page 932 does not have, and that became "?"
    char32_t firstLost = 0; // the first of them
};

// Writes the document's text to `destination`, in code page 932 with CR LF. What kind of document it is shows
// its content, not its name. A long document takes a minute, but only once: the last one stays ready while
// its file does not change.
[[nodiscard]] ConvertedDocument WDRK_ConvertText(const platform::Path& source,
                                                 const platform::Path& destination);
// Makes the document ready, and can be stopped; false: `goesOn` has done so. Failures show at the conversion.
[[nodiscard]] bool WDRK_PrepareText(const platform::Path& source, const std::function<bool()>& goesOn);
