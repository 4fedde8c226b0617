// The numbered messages by name. Only sources include this, so that a new message compiles few files again.
#pragma once

#include "outside/kelpra/kelpra.h"

enum class MessageId : int {
#define MESSAGE(name, number, text) name,
#include "outside/kelpra/messages.def"
#undef MESSAGE
};
