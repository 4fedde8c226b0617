// The tag commands for a sentence of the editor: text in code page 932, the selection in bytes.
#pragma once

#include <string>

// The word at the selection becomes the value of the first free tag; the selection becomes the caret behind
// it. False: nothing has changed.
[[nodiscard]] bool TagWord(std::string& text, int& start, int& end);

// The tags at the selection become their values.
[[nodiscard]] bool RemoveTags(std::string& text, int& start, int& end);
