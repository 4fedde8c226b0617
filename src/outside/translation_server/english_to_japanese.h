// Translates English sentences into Japanese: by dictionary, with the word order and the endings of simple
// Japanese sentences.
#pragma once

#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <optional>

namespace translation {

enum class EnglishKind { Normal = 0, Title = 1, ListItem = 2, Claim = 3 };

// `variant` 0 is the best translation; each further one takes another meaning of one word. None when there
// are no more, and none at all for a sentence that cannot be read.
std::optional<Translation> englishToJapanese(const Text& source, EnglishKind, std::vector<Phrase> phrases,
                                             const Lexicon&, const Style&, int variant = 0);

} // namespace translation
