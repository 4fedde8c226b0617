// The open windows that have translation settings, and which of them is the active one.
//
// Windows enter themselves when they are made and leave before they end; nothing here owns them.
#pragma once

#include "client/data/settings/settings_ports.h"

#include <vector>

class WindowRegistry
{
public:
    static constexpr int AnyDirection = -1;

    void add(SettingsWindow& window) { windows.push_back(&window); }
    void remove(SettingsWindow& window);
    void setActive(SettingsWindow* window) { activeWindow = window; }
    SettingsWindow* active() const { return activeWindow; }
    const std::vector<SettingsWindow*>& all() const { return windows; } // in the order of their making

    SettingsWindow* FindDocParamWindow(const CdataDocParam* settings) const;
    int CountVisibleWindows(int direction) const;
    int CountChildFrames(int direction) const; // visible ones
    int CountTranslating(int direction) const; // documents
    // Documents' frames or hidden windows whose translation is on.
    bool IsAnyWindowTranslating() const;
    void ShowProgressBars(bool on) const;

private:
    std::vector<SettingsWindow*> windows;
    SettingsWindow* activeWindow = nullptr;
};
