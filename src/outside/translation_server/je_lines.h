// What stands around the sentences of a text and is no part of them: line breaks between short lines, bullets
// and the numbers of paragraphs.
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation::je {

struct Line
{
    Text mark; // "1. " in English
    Range text;
};

// One without a mark for a text that has nothing of the kind.
std::vector<Line> linesOf(const Text& source);

} // namespace translation::je
