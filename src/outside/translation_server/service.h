// Answers the editor's requests: one JSON message a line, as docs/translation-server.md describes.
#pragma once

#include "outside/translation_server/japanese_to_english.h"
#include "outside/translation_server/lexicon.h"

#include <memory>
#include <string>

namespace translation {

class Service
{
public:
    // `basicDictionary`: the file of the shipped dictionary.
    Service(bool englishSource, std::string basicDictionary);
    ~Service();
    std::string answer(const std::string& line);

private:
    struct State;
    std::unique_ptr<State> state;
};

} // namespace translation
