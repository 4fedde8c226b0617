// Network mode: the user's settings follow him to other machines in a file of his home folder. They are taken
// from it before the start reads any, and written to it after the options have changed and at the end.
//
// The file has the form of SettingsStore::exportTree(). The installation's defaults file switches the
// mode on: NetworkMode=1 in its section [Product].
#pragma once

#include "platform/files/path.h"

#include <string>

class CnetMediation
{
public:
    // The key below HKEY_CURRENT_USER that holds all settings: CdataAppParam::registryKey().
    explicit CnetMediation(std::string registryKey) : registryKey(std::move(registryKey)) {}

    enum class Exchange { Import = 0, Export = 1 };
    // Negative after a failure. Nothing is done without a home folder, or when nothing was exported yet.
    [[nodiscard]] int UpdateUserSetupData(Exchange direction, const platform::Path& home) const;

private:
    const std::string registryKey;
};
