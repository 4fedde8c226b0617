// What is not so, and what would be or would have been: お金があれば買うのに, 知っていたら行かなかった.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

// Stands behind the verb that tells what would be; no text has it.
inline constexpr std::u16string_view UnrealMark = u"反実仮想";

void plainUnreal(std::vector<Morpheme>&);

} // namespace translation::je
