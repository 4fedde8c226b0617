// Makes a tag of the words at a selection, in the texts of an entry that is being registered.
#pragma once

#include "engine/include/engine_api.h"
#include "transmem/text/tag_selection.h"

namespace mavo {

// The selection without blanks before and after it, and with the whole of each Latin word that it touches. A
// mere caret selects the word or the Japanese character behind it. Positions count UTF-16 units; the length
// is 0 when there is nothing to select.
mvtm::Span ExpandSelectionToWord(std::u16string_view text, int start, int end);

// Those words become the value of the first free tag; nothing when there is none, or no word.
std::optional<TextChange> InsertWordTag(std::u16string_view text, int start, int end);

} // namespace mavo
