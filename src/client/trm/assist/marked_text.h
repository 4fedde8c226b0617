// A back-translation with its phrases, as markup.
#pragma once

#include "outside/morvane/engine_phrase.h"

#include <string>

struct MarkedText
{
    // Classes in the markup: phrs0, phrs1 … by how many phrases lie around one, ntrn_phrs0 … for those that
    // the engine left untranslated; phrs for all parts of a pattern.
    enum class Marks { Nested, Pattern };
    std::u16string markup(Marks marks, int untranslatedCode) const;

    std::string text; // code page 932
    EnginePhrases phrases;
};
