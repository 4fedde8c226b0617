// What somebody says, asks and orders: who hears it stands beside who tells it, and an order is told as what
// the other is to do.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainReportedSpeech(std::vector<Morpheme>&);
// 彼は結婚しているとは知らなかった, この車は燃費がいいと聞いた: it is the writer who did not know, or heard
// it. `quoted` is the place of と.
void sayWhoKnows(std::vector<Morpheme>&, std::size_t quoted);

} // namespace translation::je
