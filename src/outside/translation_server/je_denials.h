// Says plainly what Japanese says with a denial that English has none for, or the other way round:
// 参考にすぎない is 参考だ, and 編集不可 is 編集できない.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainDenials(std::vector<Morpheme>&);

} // namespace translation::je
