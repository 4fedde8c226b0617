// Whether a word of a sentence can be taken for another part of speech where it stands. Whatever its
// dictionary entries say, "the office is quiet" has no place for the verb "quiet".
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation {

// `words`: of the source sentence, as it was understood. `isInflected`: the word stands there in another form
// than the entry's headword.
bool fitsAsClass(WordClass wanted, Range place, const std::vector<Word>& words, bool isInflected,
                 bool english);

} // namespace translation
