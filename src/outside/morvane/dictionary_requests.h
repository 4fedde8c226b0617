// Requests about dictionary files, which need no server, and settings in the server's form.
#pragma once

#include "outside/fendil/word_class.h"
#include "outside/morvane/engine_parameter.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>

// Each gives an EngineResult and sets the parameter's dictionary.
int classifyDictionary(CMorvaneParam&, int direction);
int createDictionary(CMorvaneParam&, int direction);
int nameDictionary(CMorvaneParam&, int direction);

// The place of the first dictionary that cannot be used. Creates the learning dictionary's file.
std::optional<std::size_t> firstUnusable(const CMorvaneDataDictList&, int direction);

nlohmann::json jsonOfDictionaries(const CMorvaneDataDictList&, int direction);
nlohmann::json jsonOfMode(const EngineModeEJ&);
nlohmann::json jsonOfMode(const EngineModeJE&);

// As the editor's tables have it, code page 932: "名詞", "不定" for what they do not have.
std::string partOfSpeechName(WordClass, int direction);
