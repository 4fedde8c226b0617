// Says plainly what Japanese says with a denial that English has none for, or the other way round:
// 参考にすぎない is 参考だ, and 編集不可 is 編集できない.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainDenials(std::vector<Morpheme>&);

// Whether the text denies something that its translation says nowhere. A translator who trusts the
// translation would tell his reader the opposite.
bool losesDenial(const std::vector<Morpheme>& text, const Text& translation);

} // namespace translation::je
