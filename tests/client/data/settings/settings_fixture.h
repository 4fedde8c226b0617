// An installation and a user of their own for each test, and a desktop that can be changed.
#pragma once

#include "client/app/first_edition.h"
#include "client/data/settings/app_param.h"
#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>

// Stands in for the real desktop. A test changes the public fields through the fixture's desktop,
// which start() hands to each new CdataAppParam.
class FakeDesktop : public DesktopPort
{
public:
    ScreenArea area{0, 0, 1240, 1028};
    bool hasFaces = false;
    std::optional<Printer> printer;

    ScreenArea workArea() const override { return area; }
    int pixelsPerInch() const override { return 96; }
    bool isFaceInstalled(const std::u16string&) const override { return hasFaces; }
    std::optional<Printer> defaultPrinter() const override { return printer; }
};

// Converts to CP932, the encoding in which the tests pass style names and settings text.
inline std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

// The constructor builds the folders and DefaultSettings.ini, points HOME into the temporary
// folder and puts its own presenter in place, all before a test can call start(). Settings objects
// in one test share the store key, the home folder and the installation, so what one saves the
// next one can load.
class SettingsTest : public testing::Test
{
public:
    using Path = platform::Path;

    SettingsTest()
    {
        for (const char* sub : {"bin", "ej/data", "ej/style", "je/data", "je/style"})
            std::filesystem::create_directories(installation / sub);
        for (const char* sub : {"ej", "je"})
            write(installation / sub / "data/stopwords.txt", "the\r\n");
        writeDefaults("");
        std::filesystem::create_directory(home);
        setenv("HOME", home.c_str(), 1);
        // The previous presenter is kept, because the destructor must put it back before the
        // messages member dies with the fixture.
        before = CmsgApi::instance().setPresenter(&messages);
    }
    ~SettingsTest() override { CmsgApi::instance().setPresenter(before); }

    static void write(const Path& file, std::string_view text)
    {
        std::ofstream(file, std::ios::binary) << text;
    }
    static std::string read(const Path& file)
    {
        std::string content;
        // The result of readFile is an error value, so false means that the file was read.
        EXPECT_FALSE(platform::readFile(file, content)) << file;
        return content;
    }
    // With categories: without them every start complains.
    void writeDefaults(std::string_view text)
    {
        // Replaces the whole file, so a second call drops the settings of the first. The given
        // text comes last and may open sections of its own.
        write(installation / "bin/DefaultSettings.ini",
              "[RegistryKey]\r\nCompany=Mavoretix\r\nProduct=" + product +
                  "\r\n[BOOKMARK_ENV]\r\nCategoryCount=1\r\n" + std::string(text));
    }
    // As a new start of the program would have them.
    std::unique_ptr<CdataAppParam> start()
    {
        // Every call builds a new object from what is stored; values that were set but not saved
        // in an earlier object are not carried over.
        auto settings = std::make_unique<CdataAppParam>(edition, desktop, installation / "bin");
        EXPECT_TRUE(settings->LoadAll()) << platform::toUtf8(settings->errorText());
        return settings;
    }

    const Edition edition = firstEdition();
    FakeDesktop desktop;
    // Must be declared before the two paths, which are initialised from it in this order.
    platform::TemporaryFolder folder;
    const Path installation = folder.path() / "installation", home = folder.path() / "home";
    // A key of its own in the store that all tests of this program share.
    const std::string product = testing::UnitTest::GetInstance()->current_test_info()->name();
    RecordingPresenter messages;
    MessagePresenter* before;
};
