// A user of his own for each test, with folders for his memories and the real engine.
#pragma once

#include "transmem/models/memory_commands.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_setting.h"

#include <gmock/gmock.h>

#include <fstream>

// Base for tests that work on the singletons of mavo. SetUp gives them names, folders and options
// that belong to this object, and TearDown takes the pointers back before the members die, so a
// derived class that overrides either has to call the base version.
class ModelsTest : public testing::Test
{
protected:
    using Path = platform::Path;

    void SetUp() override
    {
        // Counts on through the whole process: the first test runs as Product1, the second as
        // Product2. The settings key contains the product, so values stored by one test are not
        // found by the next.
        static int user = 0;
        product = u"Product" + Path(std::to_string(++user)).u16string();
        mavo::TmSetting::GetInstance().SetNames(u"Maker", product, u"無題", folder.path() / "Common",
                                                folder.path() / "User");
        mavo::TmSetting::GetInstance().SetApplication(&application);
        mavo::LoadSadrelCommand().Execute();
        application.settingsFile = folder.path() / "Settings.ini";
    }
    void TearDown() override
    {
        mavo::NetSharingUtil::SetHostCallbacks(nullptr);
        // The singletons outlive the fixture. They let go here, while the folder and the options
        // still exist, because the members are destroyed only after TearDown.
        mavo::App::ReleaseInstance();
        mavo::TmSetting::GetInstance().SetApplication(nullptr);
    }

    Path file(const std::string& name) const { return folder.path() / (name + ".ty3"); }
    Path userMemory() const { return folder.path() / "User/dic/user.ty3"; }

    Path makeMemory(const std::string& name) const
    {
        mavo::Sadrel::GetInstance().CreateMemory(file(name), mavo::TmMemoryPermission::User,
                                                 mavo::GetDefaultTmLanguages(), u"", u"");
        return file(name);
    }
    Path makeDamagedMemory(const std::string& name) const
    {
        // The temporary stream closes the file at the end of the statement, so the path is
        // returned only once the 10000 bytes are written.
        std::ofstream(file(name)) << std::string(10000, 'x');
        return file(name);
    }

    static std::shared_ptr<mavo::TmEntry> entry(const std::u16string& english, const std::u16string& japanese)
    {
        auto made = mavo::CreateTmEntry();
        made->SetText(english, mavo::TmLanguage::English);
        made->SetText(japanese, mavo::TmLanguage::Japanese);
        return made;
    }

    // What the exception says, empty without one.
    static std::u16string failureOf(const std::function<void()>& work)
    {
        // Other exception types pass through and fail the test. An exception with an empty message
        // would look the same as success.
        try {
            work();
            return {};
        } catch (const mavo::Exception& failure) {
            return failure.Message();
        }
    }

    const platform::TemporaryFolder folder;
    std::u16string product;
    mavo::TmApplicationOptions application;
};
