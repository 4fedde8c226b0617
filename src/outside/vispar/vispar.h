// What a dictionary says of itself: its description and how much is in it.
#pragma once

#include "platform/files/path.h"

#include <string>

class CVisparHelper
{
public:
    // The folder of a direction below the installation ("…/ej") and the user's work folder; neither is needed
    // to read a dictionary of this kind.
    CVisparHelper(const platform::Path& directionFolder, const platform::Path& workFolder);

    // Both take a dictionary's path without extension, and answer false when there is no such dictionary. The
    // direction is 0 for English to Japanese, 1 for Japanese to English.
    [[nodiscard]] bool GetDesc(int direction, const platform::Path& path, std::string& description) const;
    [[nodiscard]] bool GetProperty(int direction, const platform::Path& path, int& headwords,
                                   int& translations) const;
};
