// "colour" as "color", "cheque" as "check": the word lists have most words in one spelling only.
#pragma once

#include <string>

namespace dictionary {

std::string inAmericanSpelling(std::string words); // in small letters, with blanks between them

} // namespace dictionary
