// Topics that do nothing themselves: 工場見学は参加できません is about who takes part in it, 料金は一か月分を
// いただきます about who charges it, and 課長、すみませんが speaks to him.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void placeTopics(std::vector<Morpheme>&);

} // namespace translation::je
