// The code pages of RTF documents, which name them by the numbers of Windows and by the character sets of
// fonts.
#pragma once

#include <string>
#include <string_view>

namespace rtf {

constexpr int ShiftJis = 932, Western = 1252, Utf8 = 65001, Macintosh = 10000;
constexpr int Signs = 2; // the codes of a font that has signs in place of letters

// Western for code pages that are not known.
std::u16string decode(std::string_view bytes, int codePage);
// For \fcharset; 0 and unknown ones mean the document's own.
int codePageOfCharset(int charset);

} // namespace rtf
