// A document of two panes, and the program around it, for command objects.
#pragma once

#include "client/modules/cmd/command_classes.h"
#include "client/modules/cmd/command_services.h"
#include "client/modules/cmd/command_view.h"
#include "client/modules/find/find_histories.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/client/edit/pane_fixture.h"

class CommandTest : public PaneTest, public CommandServices, public CommandView
{
protected:
    CommandTest() { CmsgApi::instance().setPresenter(&messages); }

    void run(CommandId id, const CcmdParam& parameter = {})
    {
        runCommandObject(id, *this, nullptr, parameter);
    }
    std::u16string lastMessage() const
    {
        return messages.shown().empty() ? u"" : messages.shown().back().text;
    }

    CdataAppParam& settings() override { return *loaded; }
    FindHistories& findHistories() override { return histories; }
    CommandView* activeView() override { return isOpen ? this : nullptr; }
    std::string webKeyword() const override { return keyword; }

    SettingsWindow& translationWindow() override { throw std::logic_error("not needed"); }
    CqvDeskEdit* GetEdit() const override { return const_cast<CqvDeskEdit*>(&pane); }
    void takeFocus() override {}
    void ShowFindDialog() override {}
    void ShowJumpDialog() override {}
    void ShowPhraseDialog() override {}

    class Installation : public SettingsTest
    {
        void TestBody() override {}
    } installation;
    std::unique_ptr<CdataAppParam> loaded = installation.start();
    FindHistories histories{*loaded};
    bool isOpen = true;
    std::string keyword;
};
