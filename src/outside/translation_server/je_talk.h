// Says in other Japanese words what people say to each other every day, where those translate as they are:
// 六時半 is 六時三十分, 僕 is 私.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainTalk(std::vector<Morpheme>&);

} // namespace translation::je
