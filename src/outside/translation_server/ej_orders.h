// A request behind a statement: "The road is open, but mind the holes".
#pragma once

#include "outside/translation_server/english_analysis.h"

#include <cstddef>
#include <vector>

namespace translation::ej {

// Whether the word behind ", but" and ", and" has a form that no verb before it has: it isn't what the same
// one does.
bool beginsOrder(const std::vector<EnglishWord>&, std::size_t at);

} // namespace translation::ej
