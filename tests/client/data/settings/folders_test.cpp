/*
 * Checks which folders and files a start creates for the user, and with what message it gives up.
 * The tests work on real files below the fixture's home and installation, so what one step leaves
 * behind is the starting point of the next.
 */
#include "outside/morvane/dictionary_list.h"
#include "settings_fixture.h"

namespace fs = std::filesystem;

using Folders = SettingsTest;

TEST_F(Folders, TheUserGetsFoldersAndCopiesThatAreNeverWrittenOver)
{
    fs::create_directory(installation / "learn");
    write(installation / "learn/words.ldc", "new");
    write(installation / "ej/style/Legal.INI", "installed");
    // Where the home has a Documents folder, the user's path lies in it; without one it lies
    // directly in the home.
    fs::create_directories(home / "Documents");
    auto settings = start();
    EXPECT_EQ(settings->GetUserPath(), home / "Documents/Mavoretix/RUK");
    for (const Path& made : {settings->GetUserTmPath(), settings->GetWorkPath(), settings->GetSharedEnvPath(),
                             settings->m_path.m_strUserCommonPath, settings->GetUserStylePath(DirectionJE)})
        EXPECT_TRUE(fs::is_directory(made)) << made;
    EXPECT_EQ(read(settings->GetUserPath() / "learn/words.ldc"), "new");

    const Path words = settings->GetUserSubPath(DirectionEJ) / "stopwords.txt";
    const Path style = settings->GetUserStylePath(DirectionEJ) / "Legal.INI";
    // Both files were copied by the first start. The second must find them changed and leave them
    // alone.
    write(words, "mine");
    write(style, "mine");
    // Not an .ini file, so it must not be counted among the styles.
    write(settings->GetUserStylePath(DirectionEJ) / "notes.txt", "");
    write(settings->GetUserStylePath(DirectionEJ) / "Own.ini", "");
    settings = start();
    EXPECT_EQ(read(words), "mine");
    EXPECT_EQ(read(style), "mine");
    EXPECT_TRUE(settings->styles.Find("Legal", DirectionEJ, StyleFlag::System));
    EXPECT_TRUE(settings->styles.Find("Own", DirectionEJ, StyleFlag::User));
    EXPECT_EQ(settings->styles.CountKind(DirectionEJ), 3);
}

TEST_F(Folders, TheStartSaysWhatIsWrong)
{
    // Each call uses an object of its own because the start is meant to fail, and returns the
    // error for comparison.
    const auto errorOfStart = [&](const Path& program) {
        CdataAppParam settings(edition, desktop, program);
        EXPECT_FALSE(settings.LoadAll());
        return platform::toUtf8(settings.errorText());
    };
    const std::string reinstall = "環境設定に誤りがあります。\n再インストールして下さい。";
    EXPECT_EQ(errorOfStart(installation / "ej"), reinstall);
    write(home / "Mavoretix", "a file where the folder should be");
    fs::create_directories(fs::temp_directory_path());
    // Now two things are wrong, and the message is the one about the installation: it is checked
    // before the user's folders.
    fs::rename(installation / "je", installation / "away");
    EXPECT_EQ(errorOfStart(installation / "bin"), reinstall);
    // The folder returns in capitals, and the next start gets past the installation check, so case
    // does not matter in its name.
    fs::rename(installation / "away", installation / "JE");
    fs::remove(home / "Mavoretix");
    fs::create_directories(home / "Mavoretix/RUK");
    write(home / "Mavoretix/RUK/work", "");
    EXPECT_EQ(errorOfStart(installation / "bin"),
              (home / "Mavoretix/RUK/work").string() + "\nが利用できないため起動できません。");
}

TEST_F(Folders, AMissingWordListOfTheInstallationStopsNoStart)
{
    fs::remove(installation / "ej/data/stopwords.txt");
    // Started twice, since the copy is still missing the second time and must not cause a message
    // then either.
    start();
    start();
    EXPECT_THAT(messages.shown(), testing::IsEmpty());
}

TEST_F(Folders, TheHomeOfTheOlderProductIsTakenOverOnce)
{
    const Path old = folder.path() / "old";
    const mavoretix::RegistryAccessor qeta(platform::SettingsTree::CurrentUser, "Software", "Qeta");
    mavoretix::RegistryAccessor store(qeta);
    store.WriteString("UserDir", platform::toStored(old));
    EXPECT_EQ(start()->GetUserPath(), home / "Mavoretix/RUK"); // it does not exist
    EXPECT_THAT(messages.shown(), testing::IsEmpty());
    fs::create_directory(old);
    // This start takes the old home over and says so. The next one uses it without a second
    // message.
    start();
    EXPECT_EQ(start()->GetUserPath(), old / "Mavoretix/RUK");
    EXPECT_THAT(messages.shown(), testing::SizeIs(1));
    // Both entries are removed again, so that no later start finds the old home through them.
    store.DeleteSection();
    mavoretix::RegistryAccessor(platform::SettingsTree::CurrentUser, "Software", "Mavoretix")
        .DeleteKey("HomeDir");
}

TEST_F(Folders, PathMacros)
{
    const auto settings = start();
    const Path user = settings->GetUserPath();
    // Macro names are case-sensitive, so %userdir% stays an ordinary relative name. %InfoDir%
    // expands to nothing here. Backslashes become separators, but not the second byte of ソ, which
    // has the same code.
    struct
    {
        std::string text;
        Path expected;
    } const cases[] = {
        {"%UserDir%\\ej\\a", user / "ej/a"},
        {"%UserDir%ej/a", user / "ej/a"},
        {"%SystemDir%/../x", installation.parent_path() / "x"},
        {"%userdir%", fs::current_path() / "%userdir%"},
        {"%InfoDir%\\a", fs::current_path() / "a"},
        {narrow(u"ソ\\表"), fs::current_path() / "ソ/表"},
        {"/absolute", "/absolute"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(settings->ExpandPathMacros(c.text), c.expected) << c.text;
}
