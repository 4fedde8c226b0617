// A document of two panes, and the program around it, for command objects.
#pragma once

#include "client/cmd/command_classes.h"
#include "client/cmd/command_services.h"
#include "client/cmd/command_view.h"
#include "client/find/find_histories.h"
#include "client/frames/dictionary_pane.h"
#include "outside/oskarn/equivalent_pane.h"
#include "tests/client/data/settings/fake_settings_window.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/client/edit/pane_fixture.h"

// Keeps the words and the tab that commands hand over. No term is selected until a test sets one,
// and nothing can be learned from this pane.
class FakeEquivalentPane : public EquivalentPane
{
public:
    std::string word, partsWord;
    std::optional<Term> term;
    std::optional<Tab> tab;

    void ActiveTab(Tab chosen) override { tab = chosen; }
    void SetWordList(const std::string& text, const CMorvaneParam&) override { word = text; }
    void SetHinshiList(const std::string& text, const CMorvaneParam&) override { partsWord = text; }
    void ClearList() override { word = partsWord = {}; }
    int GetNextEquivIndex() const override { return 0; }
    bool EquivIsCanLearn() const override { return false; }
    int GetNextHinshiIndex() const override { return 0; }
    bool HinshiIsCanLearn() const override { return false; }
    void SetYougoSearchResult(const CMorvaneParam&, const CMorvaneParam&) override {}
    void ClearYougoSearchResult() override {}
    std::optional<Term> GetSelectedYougoSearchResult() const override { return term; }
};

// The test object is the services and the view at once, so run() can pass itself for both. What a
// command would ask the user is answered from fields that a test sets before it runs the command.
class CommandTest : public PaneTest, public CommandServices, public CommandView
{
protected:
    CommandTest() { CmsgApi::instance().setPresenter(&messages); }

    void run(CommandId id, const CcmdParam& parameter = {})
    {
        runCommandObject(id, *this, nullptr, parameter);
    }
    // Empty when nothing was shown, so that back() is not called on an empty list.
    std::u16string lastMessage() const
    {
        return messages.shown().empty() ? u"" : messages.shown().back().text;
    }

    CdataAppParam& settings() override { return *loaded; }
    FindHistories& findHistories() override { return histories; }
    // With isOpen set to false a command finds no view, although the pane and its text are still
    // there.
    CommandView* activeView() override { return isOpen ? this : nullptr; }
    DictionaryPane* dictionaryPane() override { return dictionaries; }
    std::string webKeyword() const override { return keyword; }
    MemoryAccess* memory() override { return module; }
    bool isShiftDown() const override { return shift; }
    void addWebKeyword(const std::string& text) override { keyword = text; }

    EquivalentPane& equivalentPane() override { return words; }
    void showEquivalentPane() override {}

    SettingsWindow& translationWindow() override { return translationFrame; }
    // The function is const but must give out a pane that can be changed. The cast is allowed
    // because the pane itself is not a const object.
    CqvDeskEdit* GetEdit() const override { return const_cast<CqvDeskEdit*>(&pane); }
    void takeFocus() override {}
    void ShowFindDialog() override {}
    void ShowJumpDialog() override {}
    void ShowPhraseDialog() override {}
    void showWordMenu(const WordMenu& menu) override { wordMenu = menu; }
    bool showOriginalText(const std::string& text) override
    {
        shownOriginal = text;
        return true;
    }
    std::optional<int> chooseInterpretation(const std::vector<std::string>& translations) override
    {
        // The last one is chosen: 2 of three translations, but -1 when there are none.
        return int(translations.size()) - 1;
    }
    std::optional<BatchChoice> chooseSentencesToRegister(const DtrmEntryCounts& counts) override
    {
        // Kept before the answer, so a test can look at the counts even if it leaves batch empty,
        // which stands for a cancelled dialog.
        counted = counts;
        return batch;
    }
    bool updateRegistration(const std::u16string&, int position, int range) override
    {
        // True stops the run. It needs the exact position, so a run that never reports the number
        // in stopsAt is not stopped; the initial -1 matches no position from 0 up.
        return range > 0 && position == stopsAt;
    }
    void showSyntax(const std::string& block, int) override { shownSyntax = block; }
    std::optional<std::string> chooseSynonym(const std::string& word) override { return word + "s"; }

    // SettingsTest is a test fixture, and an object of it can be made only once TestBody is
    // defined. Here it never runs as a test but supplies the settings.
    class Installation : public SettingsTest
    {
        void TestBody() override {}
    } installation;
    // Members are built in the order of their declaration: installation has to stand before the
    // settings that it starts, and these before the histories, which take *loaded.
    std::unique_ptr<CdataAppParam> loaded = installation.start();
    FindHistories histories{*loaded};
    FakeSettingsWindow translationFrame{DirectionEJ};
    FakeEquivalentPane words;
    std::optional<WordMenu> wordMenu;
    DtrmEntryCounts counted;
    std::optional<BatchChoice> batch;
    int stopsAt = -1;
    MemoryAccess* module = nullptr;
    std::string shownOriginal, shownSyntax;
    bool isOpen = true, shift = false;
    std::string keyword;
    DictionaryPane* dictionaries = nullptr;
};
