// This system's keys and the packed keys of accelerator tables, in both directions.
#pragma once

#include "platform/window/keys.h"

#include <QKeyEvent>

namespace platform {

// The modifiers that are held, as key flags.
unsigned heldModifiers(const QKeyEvent& event);

// 0 for a key without a code. A modifier pressed alone gives its own code.
PackedKey packedKey(const QKeyEvent& event);

} // namespace platform
