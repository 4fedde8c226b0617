// What fields of word processors show that have no stored result: their instruction says it. Furigana and
// characters with a ring are such fields in many Japanese documents.
#pragma once

#include <string>
#include <string_view>

// For furigana the word without its reading. Empty for instructions that show nothing of themselves.
std::u16string shownByField(std::u16string_view instruction);
