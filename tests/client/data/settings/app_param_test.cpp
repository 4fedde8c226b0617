/*
 * Takes CdataAppParam through the life of an installation: start, change, save, start again.
 * Values are looked up first among the user's stored ones, then in the installation's defaults,
 * which writeDefaults() supplies, and last in the program itself. A value therefore proves to be
 * stored when a new start() brings it back, so most tests replace their settings object before
 * they check. Other tests pass groups through an exchange file, damage the stored data, or change
 * the desktop that the settings ask about screen and printer.
 */
#include "client/data/settings/setting_text.h"
#include "outside/morvane/dictionary_list.h"
#include "places.h"
#include "settings_fixture.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

using AppParam = SettingsTest;

TEST_F(AppParam, ANewUserStartsWithTheShippedInstallation)
{
    // The staged program folder is used here in place of the fixture's small installation, so the
    // test fails if a shipped default, style or word list does not fit the code.
    CdataAppParam settings(edition, desktop, Path(EDITOR_STAGE) / "bin");
    ASSERT_TRUE(settings.LoadAll()) << platform::toUtf8(settings.errorText());
    EXPECT_THAT(messages.shown(), IsEmpty());
    EXPECT_TRUE(settings.frame.restore);
    EXPECT_GE(settings.bookmarkCategories.size(), 2u);
    EXPECT_STREQ(settings.display.japanese.face, "Noto Sans CJK JP");
    for (const int direction : {DirectionEJ, DirectionJE}) {
        EXPECT_TRUE(settings.styles.Find(settings.GetStyleName(direction), direction, StyleFlag::Any));
        // The direction serves as index into the web styles, and at() throws if the list has no
        // entry for it.
        const std::string webStyle = settings.web.styles.at(std::size_t(direction));
        EXPECT_TRUE(settings.styles.StyleFileExists(webStyle, direction));
        EXPECT_TRUE(std::filesystem::exists(settings.GetUserSubPath(direction) / "stopwords.txt"));
    }
}

TEST_F(AppParam, TheUsersValueCountsBeforeTheInstallationsAndThatBeforeTheProgramsOwn)
{
    auto settings = start();
    EXPECT_EQ(settings->editor.numbers, 1);
    EXPECT_EQ(settings->backupInterval, 10);
    // Of the three values checked here, mouseOver is the one that SaveOption() stores. That is why
    // the defaults written next can still change numbers and backupInterval, while their
    // MouseOver=1 loses to the user's 0.
    settings->mouseOver = 0;
    settings->SaveOption();

    writeDefaults("[EDITOR]\r\nDispNum=0\r\n[FILE]\r\nBackupInterval=3\r\n[OPTION]\r\nMouseOver=1\r\n");
    settings = start();
    EXPECT_EQ(settings->editor.numbers, 0);
    EXPECT_EQ(settings->backupInterval, 3);
    EXPECT_EQ(settings->mouseOver, 0);
    settings->editor.numbers = 1;
    // Zero is a value like others and must not be taken for a missing one: the next start has to
    // return 0, not the installation's 3 or the program's 10.
    settings->backupInterval = 0;
    settings->SaveAtExit({});

    settings = start();
    EXPECT_EQ(settings->editor.numbers, 1);
    EXPECT_EQ(settings->backupInterval, 0);
}

// Every exchanged group is written in a form that a person can read, and comes back.
TEST_F(AppParam, ExportedSettingsAreImportedByAnotherUser)
{
    const Path file = folder.path() / "option.ini";
    const auto settings = start();
    // In code page 932 the second byte of ソ, like that of 表 below, is the code of a backslash.
    // These names show that writing and reading do not treat it as an escape or a separator. The
    // 18 points become a height of -24 in the file: 18 * 96 / 72, negative for a character height.
    settings->display.japanese = settings->MakeLogFont(narrow(u"ソフト明朝"), 18);
    settings->display.colour(DisplayColour::Machine) = 0x123456;
    settings->editor.ruledLine = 1;
    settings->ruby.rubyColour = 0xFF00FF;
    settings->web.engines = {{narrow(u"辞書"), "https://a/", "https://a/?q=", 1}};
    settings->web.keywords = {"secret"};
    settings->bookmarkCategories = {{narrow(u"表"), 0x0000FF}, {"b", 0x00FF00}};
    settings->sharedFiles.writeLog = false;
    settings->frame.newType = 2;
    settings->frame.restore = 1;
    {
        // The groups are written while the batch on the same file is open. It has to be committed,
        // and is closed by the end of this block, before the file is read.
        platform::IniFile::Batch batch(file);
        settings->SaveExchangedGroups(file);
        ASSERT_TRUE(batch.commit());
    }
    const std::string text = read(file);
    EXPECT_THAT(text,
                HasSubstr("[FONT\\JAPANESE]\r\nFaceName=-24,0,0,0,400,128,0,0,0,0," + narrow(u"ソフト明朝")));
    // Two notations occur: 0x123456 is written as the decimal number 1193046, but a category's
    // colour as red, green, blue. Red is the lowest byte, so 0x0000FF gives 255,0,0.
    EXPECT_THAT(text, HasSubstr("\r\nMTRN=1193046\r\n"));
    EXPECT_THAT(text, HasSubstr("\r\nCategoryColor01=255,0,0\r\n"));
    // The words a user has searched for do not go into a file meant for others.
    EXPECT_THAT(text, testing::Not(HasSubstr("secret")));

    writeDefaults("[FRAME]\r\nRestore=1\r\n");
    // A fresh object without the changes made above, so that what the checks find has come from
    // the file.
    const auto other = start();
    other->LoadExchangedGroups(file);
    EXPECT_STREQ(other->display.japanese.face, narrow(u"ソフト明朝").c_str());
    EXPECT_EQ(other->display.colours, settings->display.colours);
    EXPECT_EQ(other->editor, settings->editor);
    EXPECT_EQ(other->ruby.rubyColour, 0xFF00FFu);
    EXPECT_EQ(other->web.engines, settings->web.engines);
    EXPECT_EQ(other->bookmarkCategories, settings->bookmarkCategories);
    EXPECT_FALSE(other->sharedFiles.writeLog);
    EXPECT_EQ(other->frame.newType, 2);
}

TEST_F(AppParam, GroupsThatAFileLacksStayOrFallBackToTheInstallation)
{
    writeDefaults("CategoryName01=installed\r\n[TRANSRUBI]\r\nRubiFontColor=255,0,0\r\nRubiFontSize=7\r\n");
    const auto settings = start();
    settings->ruby.rubySize = 20;
    settings->sharedFiles.downloadOnBoot = false;
    settings->backupInterval = 42;
    settings->bookmarkCategories.clear();
    // The file has one group, and the rest shows three outcomes. DispAttr is taken from it. The
    // backup interval is not exchanged and keeps its 42. Ruby, shared files and categories are
    // exchanged but missing here, so the changes made above give way to the installation: size 7
    // instead of 20, and the category "installed", whose colour is 0 because none is given.
    write(folder.path() / "some.ini", "[EDITOR]\r\nDispAttr=0\r\n");
    settings->LoadExchangedGroups(folder.path() / "some.ini");
    EXPECT_EQ(settings->editor.attributes, 0);
    EXPECT_EQ(settings->backupInterval, 42);
    EXPECT_EQ(settings->ruby.rubySize, 7);
    EXPECT_EQ(settings->ruby.rubyColour, 255u);
    EXPECT_TRUE(settings->sharedFiles.downloadOnBoot);
    EXPECT_THAT(settings->bookmarkCategories, ElementsAre(BookmarkCategory{"installed", 0}));
}

TEST_F(AppParam, DamagedFilesNeitherStopTheStartNorLoseTheUsersLists)
{
    auto settings = start();
    settings->bookmarkCategories = {{"mine", 1}};
    settings->web.keywords = {"kept"};
    // Saved before the damage is done, so that the user's own lists are in the store and can be
    // looked for afterwards.
    settings->SaveAtExit({});
    const auto store = settings->accessor();
    // A count from the store must not set the amount of work or memory: the find history is
    // checked against LongestStoredList below. With the first engine's name gone and an index of
    // -5, there must still be a current engine, namely the first in the list.
    store->WriteInt("WEBSRCH", "EngineCount", 2'000'000'000);
    store->DeleteKey("WEBSRCH", "EngineName01");
    store->WriteInt("WEBSRCH", "EngineIndex", -5);
    store->WriteInt("DOC\\EJ", "FindStrCount", 2'000'000'000);
    store->WriteString("FRAME", "Placement", "1,garbage");
    store->WriteString("SYSTEM", "TMIniSw", "text in place of a number");
    // The zero byte is added as a string of length one because a literal would end at it. Broken
    // headings follow, then a valid part whose last line has no line end.
    write(installation / "bin/DefaultSettings.ini",
          std::string(1, '\0') + "[RegistryKey\r\n\xFF[[[\r\n[RegistryKey]\r\nCompany=Mavoretix\r\nProduct=" +
              product + "\r\n[FRAME]\r\nRestore=1");

    settings = start();
    EXPECT_THAT(messages.shown(), SizeIs(1)); // the installation's categories are missing
    EXPECT_THAT(settings->bookmarkCategories, ElementsAre(BookmarkCategory{"mine", 1}));
    EXPECT_THAT(settings->web.keywords, ElementsAre("kept"));
    ASSERT_TRUE(settings->web.currentEngine());
    EXPECT_EQ(settings->web.currentEngine()->name, settings->web.engines[0].name);
    EXPECT_LE(settings->LoadFindHistory(DirectionEJ).texts.size(), std::size_t(LongestStoredList));
    // The stored placement cannot be read, so the window gets the initial frame.
    WindowPlacement placement;
    settings->LoadFrame(&placement);
    EXPECT_EQ(placement.normal, settings->frame.initialFrame);
}

TEST_F(AppParam, TheMainWindowReturnsToItsPlaceOrToTheScreen)
{
    writeDefaults("[FRAME]\r\nRestore=1\r\n");
    desktop.area = {0, 0, 2480, 1028};
    auto settings = start();
    EXPECT_EQ(settings->frame.arrangeWidth, 540);
    EXPECT_EQ(settings->frame.arrangeHeight, 230);
    // Four fifths of the desktop, rounded down: 2480 * 4 / 5 = 1984 and 1028 * 4 / 5 = 822.
    const ScreenArea initial{0, 0, 1984, 822};
    EXPECT_EQ(settings->frame.initialFrame, initial);

    // Nothing has been saved yet, and without a saved placement the window opens maximised.
    WindowPlacement placement;
    settings->LoadFrame(&placement);
    EXPECT_EQ(placement.show, WindowPlacement::Maximised);

    // The state and the rectangle are judged separately. A minimised window comes back as normal
    // in its old place. A rectangle that leaves the desktop, by starting at -10 or by reaching
    // past 2480, is replaced by the initial frame, but the state is kept.
    struct
    {
        int show;
        ScreenArea normal;
        int expectedShow;
        ScreenArea expected;
    } const cases[] = {
        {WindowPlacement::Normal, {10, 20, 800, 600}, WindowPlacement::Normal, {10, 20, 800, 600}},
        {WindowPlacement::Minimised, {10, 20, 800, 600}, WindowPlacement::Normal, {10, 20, 800, 600}},
        {WindowPlacement::Maximised, {-10, 20, 800, 600}, WindowPlacement::Maximised, initial},
        {WindowPlacement::Normal, {2000, 20, 2500, 600}, WindowPlacement::Normal, initial},
    };
    for (const auto& c : cases) {
        settings->SaveAtExit({.show = c.show, .normal = c.normal});
        settings = start();
        WindowPlacement restored;
        settings->LoadFrame(&restored);
        EXPECT_EQ(restored.show, c.expectedShow);
        EXPECT_EQ(restored.normal, c.expected);
    }
    EXPECT_TRUE(settings->HasFramePlacement());
    // With this set, SaveAtExit() removes the stored placement although it is handed one.
    settings->resetWorkspace = true;
    settings->SaveAtExit(placement);
    EXPECT_FALSE(settings->HasFramePlacement());
}

TEST_F(AppParam, WebHistoriesKeepTheNewestAndCanBeSwitchedOff)
{
    auto settings = start();
    // The two lists run in opposite directions. Pages have the newest at the back, so 12 leave
    // pages 4 to 12; keywords have it at the front, so 21 leave words 21 down to 2.
    for (int i = 1; i <= 12; ++i)
        settings->web.pages.push_back({"page " + std::to_string(i), "https://p/"});
    for (int i = 1; i <= 21; ++i)
        EXPECT_TRUE(settings->AddFindString("word " + std::to_string(i)));
    // Ordinary and wide blanks around a word are removed, which makes this the same as the newest
    // entry. Were it added again, the oldest word kept would be 3 and not 2. Text of blanks alone
    // is refused.
    EXPECT_TRUE(settings->AddFindString(narrow(u"　word 21 ")));
    EXPECT_FALSE(settings->AddFindString(narrow(u" 　")));
    settings->SaveWebSearch();

    settings = start();
    EXPECT_THAT(settings->web.pages, SizeIs(9));
    EXPECT_EQ(settings->web.pages.front().name, "page 4");
    EXPECT_EQ(settings->web.pages.back().name, "page 12");
    EXPECT_THAT(settings->web.keywords, SizeIs(20));
    EXPECT_EQ(settings->web.keywords.front(), "word 21");
    EXPECT_EQ(settings->web.keywords.back(), "word 2");

    // Switching the histories off also clears what is stored: "gone" is the fallback that
    // GetString() returns when there is no such key.
    settings->web.keepPages = settings->web.keepKeywords = 0;
    settings->SaveWebSearch();
    EXPECT_FALSE(settings->AddFindString("more"));
    EXPECT_EQ(settings->accessor()->GetString("WEBSRCH", "Keyword01", "gone"), "gone");
    EXPECT_EQ(settings->accessor()->GetString("WEBSRCH", "WebPageUrl09", "gone"), "gone");
}

TEST_F(AppParam, EnginesOfTheInstallationEndAtTheFirstGap)
{
    EXPECT_THAT(start()->web.engines, SizeIs(6));
    // Number 02 is missing, so reading stops after the first engine and "three" is not reached.
    writeDefaults("[WEBSRCH]\r\nEngineIndex=1\r\nEngineName01=one\r\nEngineName03=three\r\n");
    const auto settings = start();
    ASSERT_THAT(settings->web.engines, SizeIs(1));
    EXPECT_EQ(settings->web.currentEngine()->name, "one");
}

TEST_F(AppParam, PrintSettingsAndMargins)
{
    auto settings = start();
    EXPECT_EQ(settings->print.header, "&T||&d &m");
    EXPECT_EQ(settings->ComputePrintMargins(), CdataAppParam::Margins::NoPrinter);
    // With a printer present the margins can be computed: 236 dots are 10 mm at 600 dots per inch.
    desktop.printer = {600, 600, 190, 290};
    EXPECT_EQ(settings->ComputePrintMargins(), CdataAppParam::Margins::Good);
    EXPECT_EQ(settings->print.marginPixels.left, 236);

    // Margins of 60 and 80 leave too little of the width of 190. The call reports it and keeps the
    // earlier pixel values, hence 236 once more.
    settings->print.marginLeft = 60;
    settings->print.marginRight = 80;
    EXPECT_EQ(settings->ComputePrintMargins(), CdataAppParam::Margins::TooWide);
    EXPECT_EQ(settings->print.marginPixels.left, 236);

    // An empty header is a choice of the user and must not bring the default header back. The
    // character set is not kept: 0 returns as 128, while the height of the same font survives.
    // Term() has to save all this, since nothing else does so before the next start.
    settings->print.header = "";
    settings->print.font.characterSet = 0;
    settings->print.font.height = -30;
    settings->Term();
    settings = start();
    EXPECT_EQ(settings->print.header, "");
    EXPECT_EQ(settings->print.marginRight, 80);
    EXPECT_EQ(settings->print.font.height, -30);
    EXPECT_EQ(settings->print.font.characterSet, 128);
}

TEST_F(AppParam, FindHistories)
{
    const auto settings = start();
    settings->SaveFindHistory(DirectionEJ, {{"a", "b", "c", "d", "e"}, 40000, {}});
    // The shorter list replaces the longer one, so "d" and "e" must not reappear, and the empty
    // text in the middle must not end the reading. The mode is kept in 16 bits with a sign: 40000
    // - 65536 = -25536. A placement without an area counts as none.
    settings->SaveFindHistory(DirectionEJ, {{"a", "", narrow(u"表")}, 40000, WindowPlacement{}});
    const FindHistory history = settings->LoadFindHistory(DirectionEJ);
    EXPECT_THAT(history.texts, ElementsAre("a", "", narrow(u"表")));
    EXPECT_EQ(history.mode, -25536);
    EXPECT_FALSE(history.placement);
    settings->SaveFindHistory(2, {{}, 10, WindowPlacement{.normal = {1, 2, 3, 4}}});
    EXPECT_EQ(settings->LoadFindHistory(2).placement->normal, (ScreenArea{1, 2, 3, 4}));
}

TEST_F(AppParam, EngineLimits)
{
    // Without its own entry multiTranMax follows MultiBootMax, and it cannot exceed it: 9 becomes
    // 4, while 2 stays. If neither is given, it is -1.
    struct
    {
        const char* text;
        int expected;
    } const cases[] = {{"", -1},
                       {"MultiBootMax=4\r\n", 4},
                       {"MultiBootMax=4\r\nMultiTranMax=2\r\n", 2},
                       {"MultiBootMax=4\r\nMultiTranMax=9\r\n", 4}};
    for (const auto& c : cases) {
        writeDefaults("[ENGINE]\r\n" + std::string(c.text));
        EXPECT_EQ(start()->engine.multiTranMax, c.expected) << c.text;
    }
}
