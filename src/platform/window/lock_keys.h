// Which of the keyboard's locks are on.
#pragma once

namespace platform {

struct LockKeys
{
    bool capitals = false, numbers = false, scroll = false;
};

// All off where the desktop does not tell.
LockKeys lockKeys();

} // namespace platform
