// What people say in many ways is put more plainly before it is read, in Japanese: 何もする気が起きない as
// 何もしたくない.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

#include <functional>

namespace translation::je {

// `mayChange` tells of a stretch whether its words can be replaced by others, and `isWhole` whether it can be
// moved as one: the user may have words of his own for it, or have marked it.
struct Rephrasing
{
    std::function<bool(Range)> mayChange, isWhole;
};

// The words of this part of the sentence, its set phrases said plainly. Each word still tells where it is from.
std::vector<Morpheme> analysedPlainly(const Text& sentence, Range part, const JapaneseAnalyser&,
                                      const Rephrasing&);

} // namespace translation::je
