// The system's stream editor knows ranges of ASCII characters, as in [a-z], and refuses all others.
#pragma once

#include <string>
#include <string_view>

// The same commands with every other range, such as [ァ-ヶ], written out. Only expressions are changed, never
// texts that the commands insert.
std::u16string writeOutRanges(std::u16string_view commands);
