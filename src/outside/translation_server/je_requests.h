// How letters ask for something: いただけますと幸いです, いただきたく存じます,
// くださいますようお願い申し上げます.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation::je {

struct Request
{
    std::size_t length = 0;  // in characters; 0: none
    bool isQuestion = false; // "could you", not "please"
};

// What the text asks for that begins with the verb of a favour.
Request requestAt(const Text& text);
bool mayBeginRequest(char16_t first);

} // namespace translation::je
