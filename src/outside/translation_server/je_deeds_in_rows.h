// 車の運転や機械の操作をする: two deeds that one する tells, each with its own thing
#pragma once

#include "outside/translation_server/je_plain.h"

namespace translation::je {

void tellDeedsApart(List&, std::size_t i); // 車を運転したり機械を操作したりする

} // namespace translation::je
