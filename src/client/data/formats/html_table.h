// A bilingual page: the sentence pairs of a document in a table of two columns.
//
// The texts are in code page 932, or in the encoding that `charset` names when the caller converted them.
// Those of HTML documents hold markup that is to be shown as such; all others are escaped.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class HtmlTableResult { Written = 0, NoPairFile = -1, NotCreated = -2, Failed = -99 };

enum class PageTexts { Plain, Markup };

// What a browser shows as this text.
std::string escapedForHtml(std::string_view);

// Each pair stands behind a line that begins with "--".
[[nodiscard]] HtmlTableResult ConvertPairFileToHtmlTable(std::string_view title,
                                                         const platform::Path& pairFile,
                                                         const platform::Path& page, std::string_view charset,
                                                         PageTexts);

using TextPairs = std::vector<std::pair<std::string_view, std::string_view>>;
[[nodiscard]] HtmlTableResult WriteBilingualHtmlTable(std::string_view title, const platform::Path& page,
                                                      std::string_view charset, const TextPairs& pairs,
                                                      PageTexts);
