// What hangs on a sentence before or behind a comma without a verb of its own form: "…, creating the largest
// chain", "…, with most of them going to Asia", "With sales falling, …". It becomes a clause that says who
// does what.
#pragma once

#include "outside/translation_server/english_tokens.h"

#include <vector>

namespace translation {

void tellSideClausesApart(std::vector<Token>&);

} // namespace translation
