#include "platform/window/notices.h"

#include <QCoreApplication>

namespace platform {

Notices& Notices::instance()
{
    // Made in whichever thread asks first, but it lives with the windows.
    static Notices* const only = [] {
        auto* notices = new Notices; // for the whole run: modules may still post while the program ends
        if (QCoreApplication* application = QCoreApplication::instance())
            notices->moveToThread(application->thread());
        return notices;
    }();
    return *only;
}

} // namespace platform
