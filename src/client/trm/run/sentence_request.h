// What the engine is asked for when it is to translate a sentence of a document.
#pragma once

#include "outside/morvane/morvane.h"

// `kind` as the document counts it: a title, a list item …
inline CMorvaneParam sentenceRequest(int direction, int kind, std::string source, EnginePhrases phrases)
{
    constexpr int JapaneseKindShift = 4;
    CMorvaneParam parameter;
    parameter.SetTranslateOriginalText(direction == DirectionEJ ? kind : kind << JapaneseKindShift,
                                       std::move(source));
    parameter.SetTranslatePhraseOrg(std::move(phrases));
    return parameter;
}
