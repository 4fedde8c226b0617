// A document window with an engine that answers from a script, and a page of the work-assist bar.
#pragma once

#include "client/data/settings/app_param.h"
#include "client/trm/assist/assist_run.h"
#include "outside/morvane/scripted_engine.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/client/edit/pane_fixture.h"

// Plays the host, the window frame and the engine's client in one object, so a run started by a
// test calls back into the fixture. Its effects land in plain fields such as page, record and
// translating, and a test sets document, visible or inFront to change what the run finds.
class AssistTest : public PaneTest, public AssistHost, public RunFrame, public MorvaneClient
{
protected:
    AssistTest() { CmsgApi::instance().setPresenter(&messages); }

    // Takes the place of the timer. After the loop the run must have cleaned up: not running,
    // status idle, translating switched off.
    void runTimer(AssistRun& run)
    {
        // The bound turns a run that never ends into a failed isRunning check instead of a hanging
        // test.
        for (int steps = 0; steps < 10000 && run.Step(); ++steps)
            if (std::exchange(hasAnswer, false))
                run.OnEngineAnswered();
        EXPECT_FALSE(run.isRunning());
        EXPECT_TRUE(record.isIdle());
        EXPECT_FALSE(translating);
    }
    bool holds(std::u16string_view part) const { return page.find(part) != page.npos; }

    // The window
    CqvDeskEdit& edit() override { return pane; }
    DtrsStatus& status() override { return record; }
    TranslationSources sources() const override { return {.engineTimeOut = std::chrono::seconds(10)}; }
    TranslationMemory* memory() override { return known; }
    CMorvaneBase* engine() override { return &ownEngine; }
    int completionCommand() const override { return 0; }
    void setTranslating(bool on) override { translating = on; }
    bool releaseEngine() override { return false; }
    void startResponseTimer(std::chrono::milliseconds) override {}
    void stopResponseTimer() override {}
    void postNext() override {}
    bool isActive() const override { return document == Document::Text; }
    void activate() override {}
    void ShowProgress(int, int, const std::u16string&) override {}
    void showError(const std::u16string&) override {}
    void runEnded(const RunEnd&) override {}

    // Only notes the answer; runTimer hands it over after the step, so the run is not entered
    // again from within its own request.
    void postEngineCommand(int) override { hasAnswer = true; }

    // The bar
    CdataAppParam& settings() const override { return *loaded; }
    DesktopColours colours() const override { return {}; }
    Document activeDocument() const override { return document; }
    RunFrame* activeWindow() override { return document == Document::Text ? this : nullptr; }
    bool isScriptRunning() const override { return false; }
    bool isBarVisible() const override { return visible; }
    bool isTabActive() const override { return visible && inFront; }
    void showBar() override { visible = true; }
    void SelectTab() override { inFront = true; }
    void WriteHtml(const std::u16string& text) override { page = text; }
    void ShowMessage(std::u16string_view text) override { page = text; }
    void StartRefreshTimer() override {}

    // A gtest fixture is abstract until TestBody exists. The member must stand before loaded,
    // whose initializer calls start() on it.
    class Installation : public SettingsTest
    {
        void TestBody() override {}
    } installation;
    std::unique_ptr<CdataAppParam> loaded = installation.start();
    ScriptedEngine ownEngine{DirectionEJ, this};
    TranslationMemory* known = nullptr;
    DtrsStatus record;
    Document document = Document::Text;
    bool hasAnswer = false, translating = false, visible = true, inFront = true;
    std::u16string page;
};
