/*
 * Keeps plain pointers to the open settings windows and answers questions about them by asking
 * each window anew, so no count is stored that could become stale. A window must be removed before
 * it is destroyed. The counting methods share isOf() as their filter by direction.
 */
#include "client/data/settings/window_registry.h"

#include <algorithm>

namespace {

bool isOf(const SettingsWindow& window, int direction)
{
    return direction == WindowRegistry::AnyDirection || window.direction() == direction;
}

} // namespace

void WindowRegistry::remove(SettingsWindow& window)
{
    std::erase(windows, &window);
    // Otherwise active() would go on returning a pointer to a window that is about to end.
    if (activeWindow == &window)
        activeWindow = nullptr;
}

SettingsWindow* WindowRegistry::FindDocParamWindow(const CdataDocParam* settings) const
{
    // A window without settings yet reports null, so a null argument would match it.
    if (!settings)
        return nullptr;
    const auto window = std::ranges::find(windows, settings, &SettingsWindow::documentSettings);
    return window == windows.end() ? nullptr : *window;
}

int WindowRegistry::CountVisibleWindows(int direction) const
{
    return static_cast<int>(std::ranges::count_if(windows, [&](const SettingsWindow* window) {
        return isOf(*window, direction) && window->isVisible();
    }));
}

int WindowRegistry::CountChildFrames(int direction) const
{
    return static_cast<int>(std::ranges::count_if(windows, [&](const SettingsWindow* window) {
        return isOf(*window, direction) && window->isDocumentFrame() && window->isVisible();
    }));
}

int WindowRegistry::CountTranslating(int direction) const
{
    return static_cast<int>(std::ranges::count_if(windows, [&](const SettingsWindow* window) {
        return isOf(*window, direction) && window->isDocumentFrame() && window->isTranslating();
    }));
}

bool WindowRegistry::IsAnyWindowTranslating() const
{
    return std::ranges::any_of(windows, &SettingsWindow::isTranslating);
}

void WindowRegistry::ShowProgressBars(bool on) const
{
    // showProgressBar() must not add or remove windows, since that would invalidate this loop over
    // the vector.
    for (SettingsWindow* window : windows)
        if (window->isDocumentFrame())
            window->showProgressBar(on);
}
