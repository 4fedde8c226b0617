// The phrase arrays that the host's translation engine exchanges with the module.
//
// Element 0 is the number of phrases; phrase i has elements 3i+1 (not used here), 3i+2 (its first position)
// and 3i+3 (its last position). Positions count bytes of code page 932 or UTF-16 units, depending on the text
// that the array belongs to; the two conversions go from one to the other.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace mavo::PhraseUtil {

// `phrase` must be below the count of the array.
int GetPhraseStart(const std::int16_t* phrases, std::size_t phrase);
int GetPhraseEnd(const std::int16_t* phrases, std::size_t phrase); // behind the last position

// `size` is the number of elements for which there is room.
void SetPhraseStart(std::int16_t* phrases, std::size_t phrase, std::size_t size, int start);
void SetPhraseEnd(std::int16_t* phrases, std::size_t phrase, std::size_t size, int end);

// `text` is the one to which the positions belong so far. A phrase outside of it gets 0 for its position.
void ToBytePositions(std::u16string_view text, std::int16_t* phrases);
void ToCharacterPositions(std::string_view text, std::int16_t* phrases);

} // namespace mavo::PhraseUtil
