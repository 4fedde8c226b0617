// What ている tells of a verb: a state, something under way, or what has been done.
#pragma once

#include <string_view>

namespace translation::je {

// 外出している is "be out"; empty for verbs that no adjective stands for.
std::u16string_view stateNamed(std::string_view verb);
// 濡れた手, 手が濡れている: "wet"
std::u16string_view resultOf(std::string_view verb);
bool isUnderWay(std::string_view verb);  // 増えている: "is increasing"
bool isActivity(std::string_view verb);  // 聞いていた: "was listening"
bool isCompleted(std::string_view verb); // 届いている: "has arrived"

} // namespace translation::je
