#include "platform/window/web_engine.h"

#include <QByteArray>

#include <sys/statvfs.h>
#include <unistd.h>

namespace platform {

namespace {

constexpr char driverSwitch[] = "QT_XCB_GL_INTEGRATION";

// Containers often have little shared memory, and an engine that uses it up crashes.
bool hasSharedMemory()
{
    constexpr unsigned long long enough = 256ull << 20;
    struct statvfs memory
    {};
    return statvfs("/dev/shm", &memory) == 0 && 1ull * memory.f_bavail * memory.f_frsize >= enough;
}

} // namespace

void prepareWebEngine()
{
    qputenv(driverSwitch, "none");
    if (geteuid() == 0)
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1"); // it does not work for root
    constexpr char switches[] = "QTWEBENGINE_CHROMIUM_FLAGS";
    if (!hasSharedMemory())
        qputenv(switches, qgetenv(switches) + " --disable-dev-shm-usage");
}

void endWebEnginePreparation()
{
    qunsetenv(driverSwitch);
}

} // namespace platform
