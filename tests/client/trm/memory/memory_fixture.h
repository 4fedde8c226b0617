// The fake memory module in an installation of its own. Every test loads a copy, which remembers nothing.
#pragma once

#include "client/trm/memory/access_manage.h"
#include "platform/system/system.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/client/trm/memory/module/fake_orlam.h"

#include <QApplication>

class MemoryTest : public SettingsTest
{
protected:
    std::unique_ptr<CtrmAccessManage> load(const std::string& variant = {})
    {
        settings->memoryModule = ".\\Orlam.dll";
        std::filesystem::copy_file(Path(FAKE_MODULES) / ("libFakeOrlam" + variant + ".so"),
                                   installation / "bin/libOrlam.so");
        if (const auto library = platform::Module::load(installation / "bin", settings->memoryModule))
            module = library->function<FakeOrlam*()>("fakeOrlam")();
        return CtrmAccessManage::Load(*settings);
    }

    const std::unique_ptr<CdataAppParam> settings = start();
    FakeOrlam* module = nullptr;
};
