// What a clause behind the last comma adds: "…, which takes five hours", "… the winter of 1998, when the
// pipes froze". Before a noun it would often be read with the wrong one; as a sentence of its own it is
// clear.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void tellRemarksApart(std::vector<Token>&);

} // namespace translation
