// Whether an English verb that somebody picks can have what its sentence says beside it: "notice that it is
// hot", but "caution that it is hot"; "work on the plan", but "work on with two people".
#pragma once

#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <string>

namespace translation {

// `old`: the verb that the sentence `before` has there.
bool takesWhatFollows(const Text& before, const std::string& old, const Text& after, const std::string& verb,
                      const Lexicon&);

} // namespace translation
