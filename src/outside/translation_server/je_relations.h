// What stands between a Japanese noun and the verb or noun that it belongs to, and is more than a particle:
// に応じて, を除く.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation::je {

struct Relation
{
    std::string_view japanese, english;
    bool describesNoun = false; // を除く製品, but 製品を除いて
};

bool mayBeginRelation(char16_t first);
const Relation* relationOf(std::string_view japanese); // null: it is none

} // namespace translation::je
