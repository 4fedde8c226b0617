// What an HTML page tells without being parsed: the encoding that it names, and its text in short. For pages
// whose encoding is not known yet, so names and tags are read as ASCII.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// By a <meta> element or an XML declaration; CodePage::None when there is none, or when it is no page.
int DeclaredCodePage(std::string_view page);

// The page with the name of its encoding; nothing else changes. One that names none gets it only when it has
// other characters than ASCII ones.
std::string WithCharset(std::string page, std::string_view charset);

// The page whose root element names the language of its text, where it names any.
std::string WithLanguage(std::string_view page, std::string_view language);

// The first `most` bytes of text, without tags, comments, scripts and styles, and with single blanks. In code
// page 932.
std::string TextOfPage(std::string_view page, std::size_t most);
