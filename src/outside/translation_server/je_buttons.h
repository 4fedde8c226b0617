// What stands on buttons, switches and in menus: 元に戻す is "Undo" there, and nothing is given back.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

// Nothing: it says there what it says anywhere.
std::u16string_view buttonNamed(std::u16string_view words);

// The known ones between the brackets of a sentence, as they are called in English. What the user registered
// stays.
std::vector<FixedStretch> buttonsIn(const Text& source, Range place, const Lexicon&);

} // namespace translation::je
