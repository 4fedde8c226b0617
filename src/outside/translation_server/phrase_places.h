// Finds where the phrases of a source are in its translation. Most are elements of a web page: a link whose
// words have no counterpart ("the", "is") still gets a place, and no two lie across each other.
#pragma once

#include "outside/translation_server/sentence.h"

#include <functional>
#include <optional>

namespace translation {

// The translation with every phrase in its place. `translate` is given the source without the exponents and
// notes that are attached to its words; they return behind them. None: no reading fits the sentence.
std::optional<Translation>
translateWithPhrases(const Text& source, const std::vector<Phrase>& phrases,
                     const std::function<std::optional<Translation>(const Text&, const std::vector<Phrase>&)>& translate);

} // namespace translation
