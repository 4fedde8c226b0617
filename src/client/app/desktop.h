// Screen, fonts and printer as the settings ask for them.
#pragma once

#include "client/data/settings/settings_ports.h"

class Desktop : public DesktopPort
{
public:
    ScreenArea workArea() const override; // of the first screen
    int pixelsPerInch() const override;
    bool isFaceInstalled(const std::u16string& face) const override;
    std::optional<Printer> defaultPrinter() const override;
};
