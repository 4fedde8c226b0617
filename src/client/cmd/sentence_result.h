// Changes of a sentence's translation by commands. Each is one step for Undo.
#pragma once

#include "client/data/model/text_model.h"

class CMorvaneParam;

// The translation that the engine gives, with its analysis and phrases. False: it cannot be stored.
[[nodiscard]] bool storeTranslation(CdataNBase& text, int sentence, const CMorvaneParam& result,
                                    const model::EnginePhrases& sourcePhrases, std::uint16_t flags);

// Puts a text in the place of some units of the translation, which keeps its phrases.
void replaceInTranslation(CdataNBase& text, int sentence, int unit, int units, const std::string& replacement,
                          model::Action action);
