// Direct speech in 「」, which is translated by itself: 「帰ろう」と男は言った
#pragma once

#include "outside/translation_server/sentence.h"

namespace translation::je {

// The quotations behind which somebody says, asks or thinks so, with their brackets
std::vector<Range> speechesIn(const Text& source, Range place);

// 「お前に渡したい物がある」: the place is one quotation, and no name or button.
bool isSpeech(const Text& source, Range place);

} // namespace translation::je
