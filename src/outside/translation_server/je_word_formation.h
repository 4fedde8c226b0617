// Words that a rule makes and no dictionary lists, said as clauses: 締め忘れ is 締めるのを忘れること.
#pragma once

#include "outside/translation_server/je_dropped.h"

namespace translation::je {

std::vector<Mending> mendingsOfFormedWords(const Text& sentence, const JapaneseAnalyser&);

} // namespace translation::je
