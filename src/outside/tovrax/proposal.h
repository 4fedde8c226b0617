// The headword to register for a selected piece of a text: 提出してください is the verb 提出する.
#pragma once

#include "outside/fendil/word_class.h"

#include <string>

struct WordProposal
{
    std::string headword; // UTF-8
    WordClass wordClass = WordClass::Noun;
};

WordProposal proposalFor(int direction, const std::string& selected); // UTF-8
