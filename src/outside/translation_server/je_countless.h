// English nouns that have no "a" and no plural: "water", "information", "swordsmanship".
#pragma once

#include <string_view>

namespace translation::je {

bool isCountless(std::string_view noun);

} // namespace translation::je
