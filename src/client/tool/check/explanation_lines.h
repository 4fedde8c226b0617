// The lines of a rule's explanation: wrapped by the rules of Japanese text, tables in columns.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// Code page 932. Lines of `text` end with a carriage return or a byte 1; tabs part the cells of a table.
std::vector<std::string> DuckWrapExplanation(std::string_view text, std::size_t width = 72);
