// Part of every test program: it runs with a home and settings of its own, fresh each time, and without a
// display, however it was started. Nothing a test does can reach the settings of the person who runs it.
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

namespace {

struct OwnSettings
{
    std::string folder = std::filesystem::temp_directory_path() / "editor-test-XXXXXX";
    const pid_t owner = getpid();

    OwnSettings()
    {
        if (!mkdtemp(folder.data()))
            std::abort();
        setenv("EDITOR_SETTINGS_DIR", (folder + "/settings").c_str(), 1);
        setenv("XDG_RUNTIME_DIR", folder.c_str(), 1);
        setenv("HOME", folder.c_str(), 1);
        unsetenv("XDG_DATA_HOME");
        setenv("QT_QPA_PLATFORM", "offscreen", 0);
    }
    ~OwnSettings()
    {
        std::error_code ignored;
        if (getpid() == owner)
            std::filesystem::remove_all(folder, ignored);
    }
} const ownSettings;

} // namespace
