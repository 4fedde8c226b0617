// What is known of English nouns: how one speaks of such a thing.
#pragma once

#include <string_view>

namespace translation::je {

bool isUsuallyMany(std::string_view noun); // "flower": nobody speaks of only one
bool isPartOfBody(std::string_view noun);
bool isFamily(std::string_view noun);
bool isLookedAt(std::string_view noun); // "clock"
bool isRide(std::string_view noun);     // "taxi"
bool isTravel(std::string_view verb);   // 行く, 運ぶ: one goes by train, but sleeps on it

} // namespace translation::je
