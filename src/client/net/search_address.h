// Words in the address of a web search.
#pragma once

#include <string>
#include <string_view>

// The keyword, which is in code page 932, in the search page's encoding with every character written as %XX
// that an address cannot hold. A plain English word stays as it is.
std::string EncodeSearchKeyword(std::string_view keyword, int codePage);

// The code page of an engine's keywords, by the place of their encoding in the settings' list.
int keywordCodePage(int encoding);
