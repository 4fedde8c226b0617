/*
 * Checks which word a lookup sends to the dictionary pane, and what happens when there is no such
 * pane. The recording pane joins its calls into one string, so that a comparison covers their
 * order, too.
 */
#include "platform/window/command_ids.h"
#include "tests/client/cmd/command_fixture.h"

namespace {

class RecordingPane : public DictionaryPane
{
public:
    std::string said;

    void setUpFor(SettingsWindow&) override { said += "other window; "; }
    void show() override { said += "show; "; }
    bool hasSecondMode() const override { return true; }
    void activate(Tab tab) override { said += tab == Tab::Source ? "source tab; " : "translation tab; "; }
    void lookUp(const std::string& word) override { said += word + "; "; }
    void lookUpSecond(int direction, const std::string& word) override
    {
        said += std::to_string(direction) + " " + word + "; ";
    }
};

} // namespace

TEST_F(CommandTest, LooksUpTheWordOfTheSideWhereTheCaretIs)
{
    RecordingPane dictionary;
    dictionaries = &dictionary;
    open();
    add(u"The cat sleeps.", u"猫が眠る。");
    // Clears the record first, so the result holds the calls of this one command.
    const auto lookUp = [&](const CcmdParam& parameter) {
        dictionary.said.clear();
        run(CommandId::LookUpWord, parameter);
        return dictionary.said;
    };
    const CcmdParam byMenu{.activateTab = true, .showPane = true};

    pane.MoveCaret(at(1, 5));
    EXPECT_EQ(lookUp(byMenu), "show; source tab; cat; 0 cat; ");
    EXPECT_EQ(lookUp({}), "cat; 0 cat; "); // a double click leaves the pane as it is
    // A word in the parameter goes before the one at the caret, and without activateTab no tab is
    // chosen.
    EXPECT_EQ(lookUp({.word = "dog", .showPane = true}), "show; dog; 0 dog; ");

    pane.MoveCaret(at(1, 0, target));
    // On the translation side only the second lookup is made, with direction 1; the source side
    // made both, with direction 0.
    EXPECT_EQ(lookUp(byMenu), sjis(u"show; translation tab; 1 猫が; "));
    pane.MoveCaret(at(1, 8, target)); // at the end of its ending
    EXPECT_EQ(lookUp(byMenu), sjis(u"show; translation tab; 1 眠る; "));
    // Only 眠 is selected. A lookup without the menu's options still takes the ending along.
    pane.SelectWordAt(at(1, 4, target));
    EXPECT_EQ(lookUp({}), sjis(u"1 眠る; "));
    EXPECT_EQ(lookUp(byMenu), sjis(u"show; translation tab; 1 眠; ")); // what the user selected
}

TEST_F(CommandTest, WithoutADictionaryPaneTheEquivalentsAreShown)
{
    open();
    add(u"The cat sleeps.", u"猫が眠る。");
    // A plain lookup leaves the equivalents' tab alone; only the one with both options chooses it.
    run(CommandId::LookUpWord);
    EXPECT_FALSE(words.tab);
    run(CommandId::LookUpWord, {.activateTab = true, .showPane = true});
    EXPECT_EQ(words.tab, EquivalentPane::Tab::Equivalents);
}
