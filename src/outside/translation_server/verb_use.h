// How a verb is used in an English sentence: what it is done to decides which verbs can stand for it.
#pragma once

#include "outside/translation_server/sentence.h"

#include <functional>

namespace translation {

enum class VerbUse {
    Unknown,
    Alone,      // "I had to stand."
    WithObject, // "stand the ladder against the wall"
    Passive     // "the ladder was moved"
};

VerbUse useOfVerb(const Text& sentence, Range verb);
// "He cooks", "the painter cooks", "tired of cooking", "Cook", but "The soup cooks"
bool isDoneByPeople(const Text& sentence, Range verb,
                    const std::function<bool(const std::string&)>& isPerson);

} // namespace translation
