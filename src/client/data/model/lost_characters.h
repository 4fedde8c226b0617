// Tells the user that a text brought into a document held characters that the document cannot hold.
#pragma once

#include <cstddef>

void ReportLostCharacters(std::size_t count, char32_t first);
