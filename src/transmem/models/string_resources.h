// The module's numbered texts. Both editions have the same, except where TmApplicationOptions has a text of
// its own.
#pragma once

#include <string>

namespace mavo {

std::u16string LoadStringResource(int id); // empty for an unknown number

} // namespace mavo
