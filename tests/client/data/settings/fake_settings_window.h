// A document's window: an engine that answers from a script, and no translation settings.
#pragma once

#include "client/data/settings/settings_ports.h"
#include "outside/morvane/scripted_engine.h"

// The direction passed in goes to the engine as well as to direction(), so the two agree. To its
// callers the window is a visible document frame that is not translating.
class FakeSettingsWindow : public SettingsWindow
{
public:
    explicit FakeSettingsWindow(int direction) : engine(direction), translationDirection(direction) {}

    int direction() const override { return translationDirection; }
    bool isDocumentFrame() const override { return true; }
    bool isVisible() const override { return true; }
    bool isTranslating() const override { return false; }
    void maximize() override {}
    void showProgressBar(bool) override {}
    // Points to the member, so it is valid as long as the window and must not be deleted.
    CMorvaneBase* connection() override { return &engine; }
    CdataDocParam* documentSettings() override { return nullptr; }

    ScriptedEngine engine;

private:
    const int translationDirection;
};
