// What people leave out and shorten when they talk is put as they would write it: ご飯食べた？ as
// ご飯を食べた？, 来ないよ、あの人。 as あの人は来ないよ。
#pragma once

#include "outside/translation_server/japanese_to_english.h"

#include <optional>

namespace translation::je {

// Text in the place of other text; without length: put in there
struct Mending
{
    Range place;
    Text text;
};

std::vector<Mending> mendingsOfTalk(const std::vector<Morpheme>&);

// What was said behind its clause, and where it belongs: あの人, with は for the comma.
struct Afterthought
{
    Range clause, thing; // the one goes behind the other
    Text particle;
};

std::optional<Afterthought> afterthoughtOf(const std::vector<Morpheme>&);

} // namespace translation::je
