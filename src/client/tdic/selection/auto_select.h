// Which technical dictionaries suit a text: those whose typical terms it uses most.
//
// Open the index of the text's direction, run, close. Texts are code page 932. GUI thread only.
#pragma once

#include "platform/files/path.h"

#include <string>
#include <vector>

// `folder` holds "data"; `direction` is 'E' (English texts) or 'J'.
[[nodiscard]] bool tdicOpenSelectIndex(const platform::Path& folder, char direction);

// `keys`: the names of the dictionaries to choose from, afterwards of the chosen ones, best first. Stops
// after `limitSeconds` (negative: never), but not before the first sentence. Gives the number of sentences
// read, -1 without an index or with a damaged one.
[[nodiscard]] int tdicAutoSelect(const std::vector<std::string>& sentences, char direction,
                                 std::vector<std::string>& keys, int limitSeconds);

void tdicCloseSelectIndexes();
