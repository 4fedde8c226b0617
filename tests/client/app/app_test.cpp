/*
 * Tests the edition's tables and then the program itself: start, commands, command line,
 * registration with the desktop and end. The edition is built once and shared, while a test that
 * needs the window starts a CqvDeskApp of its own, with scripted dialogs in place of a user.
 * Settings, files under HOME and the message presenter outlive an application, which some tests
 * check and others have to clean up after.
 */
#include "client/app/application.h"
#include "client/app/desktop_registration.h"
#include "client/app/first_edition.h"
#include "client/app/program_end.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"

#include "client/exp/window/control_bar.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "outside/kelpra/kelpra.h"
#include "places.h"
#include "platform/files/file.h"
#include "platform/settings/settings_store.h"
#include "platform/system/network_paths.h"
#include "platform/window/dialog.h"
#include "platform/window/scripted_dialogs.h"
#include "platform/window/web_engine.h"
#include "tests/menu_letters.h"

#include <QApplication>
#include <QComboBox>
#include <QLabel>
#include <QMenu>
#include <gmock/gmock.h>
#include <qtestsupport_core.h>

#include <csignal>
#include <fstream>
#include <set>

using namespace platform;

namespace {

const Edition& edition()
{
    static const Edition first = firstEdition();
    return first;
}

template <class Visit> void visitCommands(const Menu& menu, Visit visit)
{
    for (const MenuItem& item : menu) {
        if (item.isSubMenu())
            visitCommands(item.items, visit);
        else if (!item.isSeparator())
            visit(item.command);
    }
}

TEST(Edition, AccessKeysAreUniqueInEveryMenu)
{
    for (const auto& [number, menu] : edition().menus)
        checkAccessKeys(menu, std::to_string(number));
}

TEST(Edition, EveryCommandThatIsShownHasItsTexts)
{
    std::set<CommandId> described;
    // `second` tells whether the command was new, so a command with two texts fails as well.
    for (const CommandText& text : edition().commandTexts)
        EXPECT_TRUE(described.insert(text.command).second) << commandNumber(text.command);
    const auto check = [&](CommandId id) {
        EXPECT_TRUE(id == CommandId::None || described.contains(id)) << commandNumber(id);
    };
    for (const auto& [number, menu] : edition().menus)
        visitCommands(menu, check);
    for (const ToolBarTable& bar : edition().toolBars)
        std::ranges::for_each(bar.buttons, check);
}

// A key whose command no menu offers is dropped from the user's keys.
TEST(Edition, KeysBelongToMenuCommands)
{
    std::set<CommandId> offered;
    for (int number : {MenuNumber::NoDocument, MenuNumber::EnglishDocument, MenuNumber::JapaneseDocument})
        visitCommands(edition().menu(number), [&](CommandId id) { offered.insert(id); });
    const std::set<CommandId> withoutMenu = {CommandId::New, CommandId::Help};
    for (const auto& [number, keys] : edition().accelerators) {
        // The two answers must differ: a command is either in a menu or in the list of exceptions.
        // An exception that gets a menu entry fails too and has to leave the list.
        for (const Accelerator& key : keys)
            EXPECT_NE(offered.contains(key.command), withoutMenu.contains(key.command))
                << commandNumber(key.command);
    }
}

TEST(Application, RunsCommandsShowsItsDialogAndEnds)
{
    ScriptedDialogs script;
    CqvDeskApp application(edition(), EDITOR_STAGE);
    ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
    CqvDeskMainFrame& frame = *application.mainFrame();

    EXPECT_EQ(control<QComboBox>(frame, 6434)->currentText(), u"標準"_qs); // the style of a new user
    EXPECT_TRUE(*frame.commandState(CommandId::ShowWebBar).checked);
    EXPECT_TRUE(frame.runCommand(CommandId::ShowWebBar));
    EXPECT_FALSE(*frame.commandState(CommandId::ShowWebBar).checked);
    EXPECT_FALSE(frame.runCommand(CommandId::Translate));

    std::u16string version;
    // The answer must be ready before the command runs, since the dialog is read while it is
    // shown; its version text is kept for the comparison afterwards.
    script.answerDialog(720, [&](Dialog& about) {
        version = control<QLabel>(about, 6411)->text().toStdU16String();
        return true;
    });
    EXPECT_TRUE(frame.runCommand(CommandId::About));
    EXPECT_EQ(version, edition().version);

    CmsgApi::instance().Display(&frame, MessageKind::StatusLine, MessageId::CopyDone);
    EXPECT_THAT(frame.findChildren<QLabel*>(),
                testing::Contains(testing::Property(&QLabel::text, u"コピーしました。"_qs)));
    EXPECT_TRUE(frame.runCommand(CommandId::Exit));
    EXPECT_FALSE(frame.isVisible());
    // No message box came up between the start and the end.
    EXPECT_TRUE(script.boxes.empty());
}

TEST(Application, TheWindowComesBackWhereItWas)
{
    const ScriptedDialogs script;
    const WindowPlacement place{.normal = {40, 50, 640, 550}};
    {
        // The block ends the first application before the second one starts, so that only what it
        // stored can bring the window back.
        CqvDeskApp application(edition(), EDITOR_STAGE);
        ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
        application.mainFrame()->SetPlacement(place);
        EXPECT_TRUE(application.mainFrame()->runCommand(CommandId::Exit));
    }
    CqvDeskApp application(edition(), EDITOR_STAGE);
    ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
    EXPECT_EQ(application.mainFrame()->placement().normal, place.normal);
}

TEST(Application, TheWindowComesBackAfterTheDesktopEndedTheProgram)
{
    const ScriptedDialogs script;
    const WindowPlacement place{.normal = {60, 70, 660, 770}};
    {
        CqvDeskApp application(edition(), EDITOR_STAGE);
        ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
        application.mainFrame()->SetPlacement(place);
        application.mainFrame()->showPane(WorkPane::Bookmarks, true);
        // Has to exist before the signal is raised, since SIGTERM by default ends the process at
        // once. The signal comes before exec, so the end that it asks for must still take effect
        // once the event loop runs, or the test hangs.
        const ProgramEnd end(application);
        std::raise(SIGTERM);
        QApplication::exec();
    }
    CqvDeskApp application(edition(), EDITOR_STAGE);
    ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
    EXPECT_EQ(application.mainFrame()->placement().normal, place.normal);
    EXPECT_TRUE(application.mainFrame()->pane(WorkPane::Bookmarks).isVisible());
}

TEST(Application, OnlySwitchesItKnowsAreNoFiles)
{
    const auto files = [](std::initializer_list<std::string> words) {
        return parseCommandLine(words, "/home/u").files;
    };
    // "/dde" is a switch and disappears; "/etc/p" and "-draft.txt" look like switches but are
    // none, so they stay files. Relative names are taken from the folder in the second argument.
    EXPECT_EQ(files({"/dde", "a.txt", "/etc/p", "-draft.txt"}),
              (std::vector<Path>{"/home/u/a.txt", "/etc/p", "/home/u/-draft.txt"}));
    EXPECT_EQ(files({"/p", "a.txt"}), std::vector<Path>{"/home/u/a.txt"});
    ASSERT_TRUE(platform::setNetworkShare("//office/docs", "/srv/docs"));
    EXPECT_EQ(files({"\\\\office\\docs\\a\\表.txt"}), std::vector<Path>{"/srv/docs/a/表.txt"});
    // After "/PT" the first word is the file and the second the printer; driver and port must not
    // turn up as files.
    const CommandLine print = parseCommandLine({"/PT", "a.txt", "printer", "driver", "port"}, "/home/u");
    EXPECT_EQ(print.files, std::vector<Path>{"/home/u/a.txt"});
    EXPECT_TRUE(print.prints);
    EXPECT_EQ(print.printer, "printer");
}

// The desktop opens translation files with this editor, wherever it is installed, until it is unregistered.
TEST(Application, RegistersItsFilesWithTheDesktop)
{
    const Path folder = Path(std::getenv("HOME")) / ".local/share";
    const Path program = folder / "applications/rukzem.desktop", types = folder / "mime/packages/rukzem.xml";
    const auto read = [](const Path& file) {
        std::string text;
        EXPECT_FALSE(readFile(file, text)) << file;
        return text;
    };
    ASSERT_EQ(registerWithDesktop(edition(), "/opt/a \"b\" 5%/$x/rukzem"), Path());
    // The path is escaped twice, for the Exec rules and for the strings of a desktop file: a
    // quotation mark or "$" gets a backslash that is itself doubled. "%" is doubled because a
    // single one begins a field code such as %F.
    EXPECT_THAT(read(program), testing::HasSubstr("\nExec=\"/opt/a \\\\\"b\\\\\" 5%%/\\\\$x/rukzem\" %F\n"));
    const auto run = [](const char* word) {
        return CqvDeskApp(edition(), EDITOR_STAGE).InitInstance(parseCommandLine({word}, "/"));
    };
    EXPECT_EQ(run("/Register"), CqvDeskApp::Start::Done);
    EXPECT_THAT(read(program), testing::HasSubstr("Exec=\"" EDITOR_STAGE "/bin/rukzem\" %F\n"));
    EXPECT_THAT(read(types), testing::AllOf(testing::HasSubstr("*.erh"), testing::HasSubstr("*.jrh")));

    // A file next to its own, which unregistering must leave alone.
    const Path other = folder / "applications/rukvorbe.desktop";
    ASSERT_FALSE(replaceFile(other, "the other edition's"));
    EXPECT_EQ(run("-unregserver"), CqvDeskApp::Start::Done);
    EXPECT_FALSE(std::filesystem::exists(program));
    EXPECT_FALSE(std::filesystem::exists(types));
    EXPECT_TRUE(std::filesystem::exists(other));
}

TEST(Application, TheFirstDocumentLooksLikeTheLastOneDid)
{
    const ScriptedDialogs script;
    CqvDeskApp application(edition(), EDITOR_STAGE);
    ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
    CqvDeskMainFrame& frame = *application.mainFrame();
    // In the first round a new document must open in normal size. In the second the window from
    // the first is maximised and closed, and the next document must open maximised.
    for (const bool maximised : {false, true}) {
        for (CqvDeskChildFrame* child : frame.childFrames()) {
            maximised ? child->showMaximized() : child->showNormal();
            child->close();
        }
        QTest::qWait(0); // closed windows go away
        ASSERT_TRUE(frame.runCommand(CommandId::NewEnglishDocument));
        EXPECT_EQ(frame.GetActiveChildFrame()->isMaximized(), maximised);
    }
}

TEST(Application, TellsOfADamagedSettingsFile)
{
    ScriptedDialogs script;
    const Path folder = SettingsStore::folder();
    // Adds a damaged line behind the existing settings. The unnamed stream closes at the end of
    // the statement, so the line is written before the application starts.
    std::ofstream(folder / "settings.txt", std::ios::app) << "number\tdamaged\n";
    CqvDeskApp application(edition(), EDITOR_STAGE);
    ASSERT_EQ(application.InitInstance(), CqvDeskApp::Start::Running);
    ASSERT_EQ(script.boxes.size(), 1u);
    EXPECT_TRUE(script.boxes[0].text.contains("settings-damaged-1.txt"));
}

TEST(Application, TellsWhyItCannotStart)
{
    RecordingPresenter presenter;
    MessagePresenter* before = CmsgApi::instance().setPresenter(&presenter);
    const TemporaryFolder folder;
    // One reason for each check to fail: the folder lacks VersionInfo.ini, and "file" is a plain
    // file, below which no settings folder can be made.
    std::ofstream(folder.path() / "file").put('x');
    EXPECT_FALSE(checkInstallation(folder.path()));
    EXPECT_FALSE(checkSettingsFolder(folder.path() / "file" / "settings"));
    // Put back before the ASSERT, which can leave the test; the singleton would otherwise keep a
    // pointer to the local presenter.
    CmsgApi::instance().setPresenter(before);
    ASSERT_EQ(presenter.shown().size(), 2u);
    EXPECT_NE(presenter.shown()[0].text.find(u"VersionInfo.ini"), std::u16string::npos);
    EXPECT_NE(presenter.shown()[1].text.find(u"settings"), std::u16string::npos);
}

} // namespace

int main(int argc, char** argv)
{
    // The order matters: Google Mock takes its own switches out of argv before Qt reads it, and Qt
    // WebEngine has to be prepared before the QApplication exists. That object then serves all
    // tests.
    testing::InitGoogleMock(&argc, argv);
    platform::prepareWebEngine();
    const QApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
