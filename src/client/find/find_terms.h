// What a user types into a search box, and what the dialogs make of it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// Every line is a term of its own; the nearest match of any of them counts. Text without a line break is one
// term.
std::vector<std::string> findTerms(std::string_view text);

// Back into lines, as the search boxes show them.
std::string termLines(const std::vector<std::string>& terms);
