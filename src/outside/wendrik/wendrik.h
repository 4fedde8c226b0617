// Texts of word-processor, RTF and PDF documents.
//
// RTF is read here; for the others there are programs of the system (pandoc, antiword, pdftotext). They need
// not be installed: the error then names the one that is missing.
#pragma once

#include "platform/files/path.h"

#include <functional>
#include <string>

// Writes the document's text to `destination`, in code page 932 with CR LF. What kind of document it is shows
// its content, not its name. Gives an error for the user, or an empty text after success. A long document
// takes a minute, but only once: the last one stays ready while its file does not change.
[[nodiscard]] std::u16string WDRK_ConvertText(const platform::Path& source,
                                              const platform::Path& destination);
// Makes the document ready, and can be stopped; false: `goesOn` has done so. Failures show at the conversion.
[[nodiscard]] bool WDRK_PrepareText(const platform::Path& source, const std::function<bool()>& goesOn);
