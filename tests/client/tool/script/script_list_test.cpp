/*
 * Checks how the script manager reads its lists and how a script is turned into arguments for its
 * host. Lists are CSV files in an installation folder and a user folder; Load merges them in that
 * order and leaves out rows it cannot use. The same reading is then repeated with damaged lists,
 * where the one demand is that a script offered to the user exists on disk. The last test needs no
 * folders, as it works on a single CtoolScriptData.
 */
#include "client/tool/script/script_manager.h"
#include "tests/client/data/settings/settings_fixture.h"
#include "tests/damage.h"

namespace {

using testing::ElementsAre;

class ScriptListTest : public SettingsTest
{
protected:
    // Puts a list and empty script files into one folder. Empty files are enough, because these
    // tests load the lists but run no script.
    static void add(const Path& folder, std::string_view list, const std::vector<const char*>& files)
    {
        std::filesystem::create_directories(folder);
        write(folder / "mvtr_script_list.csv", list);
        for (const char* file : files)
            write(folder / file, "");
    }
};

TEST_F(ScriptListTest, TheInstallationsScriptsComeBeforeTheUsers)
{
    const auto settings = start();
    CtoolScriptManager manager(*settings);
    // Neither folder has a list yet, and Load reports this as false.
    EXPECT_FALSE(manager.Load());

    // Of these five rows two survive. The one with "#" is a comment, "missing" names a file that
    // is not there, and "short" has no path. "INPUT" and the backslashes show that the case of a
    // category and the kind of slash do not matter. The quoted name keeps its comma, an unknown
    // category still lets the script in, and the surplus fifth column is ignored.
    add(manager.systemFolder(),
        "#消す,Input,%CommonDir%/script/a.js\r\n" + narrow(u"表示") +
            ",INPUT,%CommonDir%\\script\\a.js\r\n"
            "missing,Input,%CommonDir%/script/none.js\r\n"
            "short,Input\r\n"
            "\"a, b\",other,%CommonDir%/script/b.js,a note,more\r\n",
        {"a.js", "b.js"});
    add(manager.userFolder(), "表示,System,%UserDir%/script/c.js", {"c.js"}); // written as UTF-8
    ASSERT_TRUE(manager.Load());
    ASSERT_TRUE(manager.Load()); // does not add them twice

    std::vector<std::u16string> names;
    std::vector<int> categories;
    for (const CtoolScriptData& script : manager.scripts()) {
        names.push_back(script.name);
        categories.push_back(script.category);
    }
    EXPECT_THAT(names, ElementsAre(u"表示", u"a, b", u"表示"));
    EXPECT_THAT(categories,
                ElementsAre(CtoolScriptData::Input, CtoolScriptData::Unknown, CtoolScriptData::System));
    EXPECT_EQ(manager.scripts()[1].note, u"a note");

    using Key = CtoolScriptManager::Key;
    // Two scripts are called 表示, and the search by name returns the first, which is the
    // installation's. Only the path can reach the user's one.
    EXPECT_EQ(manager.FindScript(Key::Name, u"表示"), &manager.scripts()[0]);
    EXPECT_EQ(manager.FindScript(Key::Path, (manager.userFolder() / "c.js").u16string()),
              &manager.scripts()[2]);
    // Names are compared with their case: "A, B" does not find "a, b".
    EXPECT_EQ(manager.FindScript(Key::Name, u"A, B"), nullptr);
}

// Lists that others have made, see tests/damage.h.
TEST_F(ScriptListTest, DamagedListsNameOnlyScriptsThatAreThere)
{
    const auto settings = start();
    CtoolScriptManager manager(*settings);
    // These are the marks that carry meaning in a list: separators, quotes, line ends, comments
    // and placeholders. The single byte \x81 is not valid UTF-8 by itself, so the decoding is
    // tried as well.
    constexpr std::string_view pieces[] = {",", "\"", "\r\n", "#", "%UserDir%", "%", "../", "\x81", "Input"};
    const std::string list =
        "a,Input,%CommonDir%/script/a.js,note\r\n\"b, c\",System,%UserDir%\\script\\b.js\r\n";
    for (Damage damage(200); damage.goesOn();) {
        std::filesystem::remove(manager.systemFolder() / "mvtr_script_list.csv");
        // Both files go to the system folder, while the second row looks for b.js below %UserDir%.
        // That row is therefore one to be left out even while it is undamaged.
        add(manager.systemFolder(), damage.damaged(list, pieces), {"a.js", "b.js"});
        (void)manager.Load();
        // Load's result is ignored above, since a damaged list may well contain no usable script.
        // What counts is that no entry points to a missing file.
        for (const CtoolScriptData& script : manager.scripts())
            EXPECT_TRUE(std::filesystem::exists(script.path)) << script.path;
    }
}

TEST(ToolScript, ItsHostGetsEveryArgumentAsItIs)
{
    CtoolScriptData script{.path = "/a b/x.js"};
    // The direction is passed as /TK: and is empty for -1; further down 1 gives JE and 0 gives EJ.
    // /DT, /IF and /OF are absent as long as the script has no data type and file types.
    EXPECT_THAT(script.hostArguments(-1, "Editor.App"),
                ElementsAre("/a b/x.js", "/ST:1", "/PID:Editor.App", "/TK:"));
    EXPECT_EQ(script.BuildCommandLine(-1, "Editor.App"),
              "wscript.exe \"/a b/x.js\" /ST:1 /PID:Editor.App /TK: ");
    script.dataType = "New";
    script.fileType = {"text", "out"};
    // In the list of arguments each one stands alone, so its blank and quote need no treatment.
    // The command line puts quotes around the path and these arguments, but not around the
    // switches.
    script.arguments = {"/t/in \".txt", "/t/out.txt"};
    EXPECT_THAT(script.hostArguments(1, "Editor.App"),
                ElementsAre("/a b/x.js", "/ST:1", "/PID:Editor.App", "/TK:JE", "/DT:New", "/IF:text",
                            "/OF:out", "/t/in \".txt", "/t/out.txt"));
    EXPECT_EQ(script.BuildCommandLine(0, "Editor.App"),
              "wscript.exe \"/a b/x.js\" /ST:1 /PID:Editor.App /TK:EJ /DT:New /IF:text /OF:out "
              "\"/t/in \".txt\" \"/t/out.txt\" ");
}

} // namespace
