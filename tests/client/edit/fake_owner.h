// The surroundings of an edit pane without windows: remembers what the pane asked for.
#pragma once

#include "client/edit/desk_edit.h"

#include <vector>

struct ExecutedCommand
{
    CommandId id{};
    CcmdParam parameter;
};

class FakeOwner : public PaneOwner
{
public:
    std::vector<ExecutedCommand> commands;
    CqvDeskEdit* active = nullptr;
    std::vector<PaneMenu> menus;
    // Null until a test sets it. It is not owned, so the engine must live as long as a pane may
    // ask for it.
    CMorvaneBase* connection = nullptr;
    bool modified = false, translating = false, engineInUse = true, wordsUnderMouse = false, learns = true;
    UnknownWord unknownWord;

    // Gives the commands in the order they were sent but without parameters, so that a test can
    // compare the whole sequence at once.
    std::vector<CommandId> commandIds() const
    {
        std::vector<CommandId> ids;
        for (const ExecutedCommand& command : commands)
            ids.push_back(command.id);
        return ids;
    }

    // Commands are recorded and not carried out. A test that needs their effect, such as
    // highlighted words, must bring it about itself.
    void execute(CommandId id, const CcmdParam& parameter) override { commands.push_back({id, parameter}); }
    void paneActivated(CqvDeskEdit& pane) override { active = &pane; }
    void setDocumentModified(bool on) override { modified = on; }
    // The menu is noted in the order of the calls, and no choice is made from it.
    bool showContextMenu(CqvDeskEdit&, PaneMenu menu, int, int) override
    {
        menus.push_back(menu);
        return false;
    }
    bool isTranslating() const override { return translating; }
    // Shares one switch with isTranslating, so a test can't have something else running while no
    // translation is.
    bool isAnythingRunning() const override { return translating; }
    bool isEngineInUse() const override { return engineInUse; }
    CMorvaneBase* engine() override { return connection; }
    bool isMemorySearching() const override { return false; }
    bool hasTermDictionary() const override { return false; }
    bool canLearnWords() const override { return learns; }
    bool showsWordsUnderMouse() const override { return wordsUnderMouse; }
    bool showsTermsLive() const override { return false; }
    void termDisplayOutdated() override {}
    void clearTermSearch() override {}
    void showBackTranslation() override {}
    void refreshBookmarks() override {}
    void refreshBookmark(int) override {}
    void refreshBookmarkCategories() override {}
    bool editBookmarkCategories(CqvDeskEdit&) override { return false; }
    void openReplaceDialog(CqvDeskEdit&, const std::string&) override {}
    // Keeps the latest word; an earlier one is overwritten.
    void openUnknownWordDialog(CqvDeskEdit&, const UnknownWord& found) override { unknownWord = found; }
    bool updateProgress(const std::u16string&, int, int) override { return false; }
};
