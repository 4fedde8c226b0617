// What somebody says, asks and orders: who hears it stands beside who tells it, and an order is told as what
// the other is to do.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainReportedSpeech(std::vector<Morpheme>&);

} // namespace translation::je
