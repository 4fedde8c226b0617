// "Can plants feel pain?", "Has your sister arrived?": a question has its subject between helper and verb.
#pragma once

#include "outside/translation_server/english_candidates.h"

#include <vector>

namespace translation {

// Leaves the words of a question only what they can be behind its helper.
void settleQuestion(std::vector<Slot>&);

} // namespace translation
