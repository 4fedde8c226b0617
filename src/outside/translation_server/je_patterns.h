// Patterns of everyday grammar, rewritten as the words that the grammar reads already: what one may leave
// undone, what one used to do, how somebody looks, how long ago something began.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

void plainPatterns(std::vector<Morpheme>&);

// What an adverb or a clause before it says about a verb: ほとんど食べない, 来てから三年が経つ
std::vector<JapaneseWord> withDistantEndings(std::vector<JapaneseWord>);

} // namespace translation::je
