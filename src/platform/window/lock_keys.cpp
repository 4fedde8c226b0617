/*
 * Reads the locks from the lowest three indicator lights the X server reports; without an X11
 * display, or when the query fails, all three count as off.
 */
#include "platform/window/lock_keys.h"

#include <QGuiApplication>

#include <X11/XKBlib.h>

namespace platform {

LockKeys lockKeys()
{
    const auto* desktop = qApp->nativeInterface<QNativeInterface::QX11Application>();
    unsigned lights = 0;
    if (!desktop || !desktop->display() ||
        XkbGetIndicatorState(desktop->display(), XkbUseCoreKbd, &lights) != Success)
        return {};
    return {.capitals = (lights & 1) != 0, .numbers = (lights & 2) != 0, .scroll = (lights & 4) != 0};
}

} // namespace platform
