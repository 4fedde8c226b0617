// What people greet, answer and part with: ただいま, どういたしまして, 仕方がない.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

// Puts what such a phrase says in English in the place of its pieces.
void plainGreetings(std::vector<Morpheme>&);

} // namespace translation::je
