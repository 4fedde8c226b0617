// A translator has a folder of files translated in one go.
#include "client/app/file_translation.h"
#include "client/file/window/translate_files_dialog.h"
#include "client/work/window/desk_view.h"
#include "platform/window/command_ids.h"
#include "tests/client/app/editor_fixture.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QProcess>
#include <QPushButton>
#include <QRadioButton>
#include <gmock/gmock.h>

using platform::control;
using testing::HasSubstr;

namespace {

// Runs batches of files through the real command and its dialog, and compares the files written
// with what the results window says of each. start() queues the answers, runs the command and
// returns while the batch is still going, so a test calls hasEnded() before it judges the outcome.
// In between it can act as the user who goes on working. result() takes the position of a file in
// the list given to start(), and outputs() counts what lies in the output folder.
class FileTranslationTest : public EditorTest
{
protected:
    using Dialog = CtoolTrsFileRunDlg;

    // Filters and dialog choices are kept under the user's settings, not in the temporary folder,
    // and would reach the next test. The application is still alive here, because the base
    // destructor runs later.
    ~FileTranslationTest() override
    {
        for (const char* name : {"prefilter", "postfilter"})
            std::filesystem::remove_all(application->settings.GetUserSubPath(DirectionEJ) / name);
        for (const char* key : {"FNameEJ1", "FNameEJ2", "SName1", "SName2"})
            application->settings.WriteDialogProfileString("ToolTrsFile", key, "");
        application->settings.WriteDialogProfileInt("ToolTrsFile", "StopConf", 0);
        application->settings.WriteDialogProfileInt("ToolTrsFile", "OutFileType", 1);
    }
    void addFilter(const char* place, std::string_view commands)
    {
        const Path filters = application->settings.GetUserSubPath(DirectionEJ) / place;
        std::filesystem::create_directories(filters);
        EXPECT_FALSE(platform::replaceFile(filters / "own.sed", commands));
    }
    // Chooses the files, and what `choose` does, and starts.
    void start(const std::vector<Path>& files, const std::function<void(Dialog&)>& choose = {})
    {
        // The answer has to be queued before the command runs: the click on Add inside the dialog
        // asks for the files.
        script.answerFiles(files);
        script.answerDialog(764, [=, this](platform::Dialog& window) {
            auto& dialog = dynamic_cast<Dialog&>(window);
            EXPECT_FALSE(control<QPushButton>(dialog, Dialog::Start)->isEnabled());
            control<QPushButton>(dialog, Dialog::Add)->click();
            EXPECT_EQ(control<QListWidget>(dialog, Dialog::FileList)->count(), int(files.size()));
            control<QRadioButton>(dialog, Dialog::IntoFolder)->click();
            control<QLineEdit>(dialog, Dialog::OutputFolder)
                ->setText(QString::fromStdString(output.string()));
            // Runs after the defaults are set, so a test can override them, for instance with
            // BesideFiles in place of the output folder.
            if (choose)
                choose(dialog);
            return true;
        });
        EXPECT_TRUE(application->mainFrame()->GetActiveView()->runCommand(CommandId::TranslateFiles));
        // The command has returned but the batch has not ended; it goes on in the event loop.
        EXPECT_TRUE(isOn());
    }
    bool isOn() const { return application->fileTranslations().isOn(DirectionEJ); }
    bool hasEnded()
    {
        return QTest::qWaitFor([&] { return !isOn(); }, 60'000);
    }
    std::string result(std::size_t file) const
    {
        // For a translated file the text is the absolute path of its translation, otherwise a
        // message, so is_absolute() tells them apart.
        const auto* window = application->mainFrame()->findChild<FileBatchWindow*>();
        return window->result(file).text.toStdString();
    }
    std::size_t outputs() const
    {
        // The iterator throws if the folder does not exist, so this is for use after start(), with
        // a batch that writes into it.
        return std::size_t(std::distance(std::filesystem::directory_iterator(output), {}));
    }

    const Path output = folder.path() / "out";
};

TEST_F(FileTranslationTest, TranslatesAFolderOfAllSortsAndTellsWhatFails)
{
    std::vector<Path> files;
    for (int i = 0; i < 40; ++i)
        files.push_back(write(("text" + std::to_string(i) + ".txt").c_str(), "I read the book. It is good."));
    // The six files pushed next must translate too, which makes 46. The four after them must fail,
    // and the assertion further down keeps the number in step with the list.
    const std::size_t good = files.size() + 6;
    files.push_back(write("page.html", "<html><body><p>I read the book.</p></body></html>"));
    files.push_back(write("table.csv", "I read the book."));
    // UTF-16, little endian: two bytes of byte order mark and seven characters of two bytes make
    // 16. The length is given because the text would otherwise end at its first zero byte.
    files.push_back(write("wide.txt", std::string("\xff\xfeI\0 \0r\0e\0a\0d\0.\0", 16)));
    files.push_back(write("fixed.txt", "I read the book."));
    std::filesystem::permissions(files.back(), std::filesystem::perms::owner_read);
    files.push_back(folder.path() / "text0.docx"); // wants the name that the translation of text0.txt has
    ASSERT_EQ(QProcess::execute(u"pandoc"_qs, {QString::fromStdString(files.front().string()), u"-o"_qs,
                                               QString::fromStdString(files.back().string())}),
              0);
    files.push_back(write("accents.txt", "The caf\xc3\xa9 is open. I read the book."));
    const Path opened = write("open.txt", "First.");
    ASSERT_EQ(files.size(), good);
    files.push_back(write("broken.docx", "no document"));
    files.push_back(write("broken.pdf", "no document"));
    files.push_back(write("empty.txt", ""));
    // This file is open in the editor when the batch starts, and must be skipped, as the check of
    // result 49 (good + 3) shows.
    files.push_back(opened);
    CqvDeskDoc& other = openText("open.txt", "First.");

    start(files);
    EXPECT_FALSE(
        application->mainFrame()->GetActiveView()->commandState(CommandId::TranslateFiles).enabled.value());
    // The batch must not bring its own sheet to the front again; the end of the test checks that
    // this one is still active.
    application->mainFrame()->activateSheet(*other.frame()); // the user goes on with his own work
    ASSERT_TRUE(hasEnded());

    // One output for each good file also proves that text0.txt and text0.docx did not overwrite
    // each other.
    EXPECT_EQ(outputs(), good);
    for (std::size_t i = 0; i < files.size(); ++i) {
        const Path translation = result(i);
        if (i >= good) {
            EXPECT_FALSE(translation.is_absolute()) << files[i] << translation;
            EXPECT_NE(translation, "");
        } else {
            // The two bytes are the character in Shift_JIS, the encoding the translations are
            // saved in.
            EXPECT_THAT(read(translation), HasSubstr("\x93\xc7")) << files[i]; // 読
        }
    }
    EXPECT_THAT(result(good + 3), HasSubstr("スキップ"));
    EXPECT_TRUE(script.boxes.empty());
    EXPECT_EQ(application->mainFrame()->GetActiveDocument(), &other);
    EXPECT_EQ(text(other).GetSentCount(), 1);
}

TEST_F(FileTranslationTest, TellsOfFilesInTheOtherLanguage)
{
    openText("open.txt", "First.");
    start({write("english.txt", "I read the book."),
           write("japanese.txt", "私は本を読みます。それは良い本です。")});
    ASSERT_TRUE(hasEnded());
    EXPECT_TRUE(Path(result(0)).is_absolute());
    EXPECT_FALSE(result(0).ends_with("。"));
    // The remark stands in the results only; the file is still translated and saved, hence two
    // outputs.
    EXPECT_THAT(result(1), HasSubstr("日本語の文書"));
    EXPECT_EQ(outputs(), 2u);
}

TEST_F(FileTranslationTest, AStopEndsTheBatchAndSavesNothingOfItsFile)
{
    // This restarts the application, so it comes before the batch. A request with "hang" in it
    // gets no reply for 100 seconds, which holds the batch in the second sentence of b.txt.
    useEngine("*hang*) sleep 100 ;;");
    start({write("a.txt", "One."), write("b.txt", "Two. This will hang."), write("c.txt", "Three.")});
    // One output means that a.txt is finished, and a translation under way means that the batch
    // has reached b.txt.
    ASSERT_TRUE(QTest::qWaitFor(
        [&] { return outputs() == 1 && application->documents().front()->isTranslating(); }, 30'000));
    // Nobody answers for the user what his own work asks meanwhile.
    script.answerBox(platform::BoxButton::No);
    EXPECT_FALSE(application->documents().front()->SaveModified());
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, u"not saved");
    EXPECT_EQ(script.boxes.size(), 2u);

    const auto* window = application->mainFrame()->findChild<FileBatchWindow*>();
    control<QPushButton>(*window, Dialog::cancel)->click();
    // The two waits together last at most 90 seconds, less than the engine's sleep, so a stop that
    // waited for the engine to answer would fail here.
    ASSERT_TRUE(hasEnded());
    // Neither the half-translated b.txt nor c.txt, which was not begun, leaves an output.
    EXPECT_EQ(outputs(), 1u);
    EXPECT_EQ(result(1), "中止しました。");
    EXPECT_EQ(script.boxes.back().text.toStdString(), "ファイル翻訳を中止しました。");
    EXPECT_TRUE(application->documents().front()->isUnused());
    EXPECT_TRUE(application->documents().front()->originalFile().empty());
}

TEST_F(FileTranslationTest, AppliesAndRemembersFiltersAndScripts)
{
    // The first filter changes the source and the second the translation: 本 in the output shows
    // that "colour" became "book" before translating, and "checked " that the result was filtered
    // as well.
    addFilter("prefilter", "s/colour/book/g");
    addFilter("postfilter", "1s/^/checked /");
    const auto choose = [](Dialog& dialog) {
        control<QComboBox>(dialog, Dialog::OutputForm)->setCurrentIndex(3);
        for (const int box : {Dialog::InputFilter, Dialog::OutputFilter})
            control<QComboBox>(dialog, box)->setCurrentText(u"own.sed"_qs);
        control<QComboBox>(dialog, Dialog::InputScript)->setCurrentText(u"文章を整えて開く"_qs);
        control<QComboBox>(dialog, Dialog::OutputScript)->setCurrentText(u"訳文を整えて保存"_qs);
    };
    start({write("a.txt", "I read the col-\r\nour."), write("b.txt", "I read the colour.")}, choose);
    ASSERT_TRUE(hasEnded());
    ASSERT_EQ(outputs(), 2u) << result(0) << result(1);

    EXPECT_THAT(read(result(1)), testing::AllOf(testing::StartsWith("checked "), HasSubstr("\x96\x7b")))
        << "本";
    const CdataAppParam& settings = application->settings;
    // The default is 0, so a choice that was not stored fails here too.
    for (const char* key : {"FIdx1", "FIdx2", "SIdx1", "SIdx2"})
        EXPECT_EQ(settings.GetDialogProfileInt("ToolTrsFile", key, 0), 1) << key;

    // Translation files pass no filter, and its choice stays.
    start({write("c.txt", "I read the colour.")}, [](Dialog& dialog) {
        EXPECT_EQ(control<QComboBox>(dialog, Dialog::OutputFilter)->currentIndex(), 1);
        control<QComboBox>(dialog, Dialog::OutputForm)->setCurrentIndex(0);
        EXPECT_FALSE(control<QComboBox>(dialog, Dialog::OutputFilter)->isEnabled());
    });
    ASSERT_TRUE(hasEnded());
    // The disabled filter box must not overwrite the stored choice with nothing.
    EXPECT_EQ(settings.GetDialogProfileInt("ToolTrsFile", "FIdx2", 0), 1);
    EXPECT_TRUE(std::filesystem::exists(output / "c.erh")) << result(0);
}

// The user asks to close something while a script of the batch runs: nobody answers for him.
TEST_F(FileTranslationTest, AScriptsTimeIsTheUsers)
{
    CqvDeskDoc& own = openText("own.txt", "My work.");
    const Path scripts = application->settings.GetUserPath() / "script";
    std::filesystem::create_directories(scripts);
    // The sleep keeps the script running for 500 ms, long enough for a timer that looks every 10
    // ms to catch it.
    const Path slow = write("slow.js", R"(
        var named = WScript.Arguments.Named, editor = WScript.CreateObject(named("PID"));
        WScript.Sleep(500);
        editor.trpKind = named("TK");
        editor.trpDocType = named("DT") === "New" ? "new" : "opened";
        editor.trpDoc.trmLoad(WScript.Arguments.Unnamed(0), named("IF"), 0);
        WScript.Echo("said");)");
    EXPECT_FALSE(platform::replaceFile(scripts / "mvtr_script_list.csv", "Slow,Input," + slow.string()));

    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] {
        if (!application->mainFrame()->isScriptRunning())
            return;
        // Stopped before the question is shown, so that a further tick cannot ask it a second
        // time.
        user.stop();
        script.answerBox(platform::BoxButton::No);
        CmsgApi::instance().Display(nullptr, MessageKind::Question, u"close?");
        EXPECT_EQ(CmsgApi::instance().GetResultCode(), MessagePresenter::Answer::No);
    });
    user.start(10);
    start({write("a.txt", "I read the book."), write("b.txt", "I read.")}, [](Dialog& dialog) {
        control<QComboBox>(dialog, Dialog::InputScript)->setCurrentText(u"Slow"_qs);
    });
    ASSERT_TRUE(hasEnded());
    std::filesystem::remove_all(scripts);
    // A timer still active would mean that the script was never seen running and the question
    // never asked.
    EXPECT_FALSE(user.isActive());
    ASSERT_EQ(script.boxes.size(), 1u) << "what a script says stops no batch";
    EXPECT_EQ(script.boxes[0].text, u"close?"_qs);
    EXPECT_EQ(outputs(), 2u) << result(0);
    EXPECT_EQ(application->mainFrame()->GetActiveDocument(), &own);
}

TEST_F(FileTranslationTest, TheEnterThatClosesTheResultsIsNotForTheDocument)
{
    openText("own.txt", "My work.");
    start({write("a.txt", "I read the book.")});
    auto* results = application->mainFrame()->findChild<FileBatchWindow*>();
    ASSERT_TRUE(QTest::qWaitFor([&] { return results->isActiveWindow(); }));
    ASSERT_TRUE(hasEnded());
    // Lets any change of active window that the end of the batch has queued take place before the
    // check.
    QCoreApplication::processEvents();
    EXPECT_TRUE(results->isActiveWindow());
}

TEST_F(FileTranslationTest, NoTranslationTakesThePlaceOfWork)
{
    // Each of these holds a name that a translation of a.txt would take: form 0 wants a.erh, form
    // 1 a_ej.txt and form 3 a_j.txt. The batch must turn to a(2).erh, a_ej(2).txt and a_j(2).txt.
    // One of them, a_ej.txt, is itself a source in the batch.
    const Path source = write("a_ej.txt", "I read the book."), work = write("a.erh", "a translator's work"),
               revised = write("a_j.txt", "a revised translation");
    const std::vector<Path> files = {write("a.txt", "One."), source};
    for (const int form : {0, 1, 3}) {
        start(files, [form](Dialog& dialog) {
            control<QComboBox>(dialog, Dialog::OutputForm)->setCurrentIndex(form);
            control<QRadioButton>(dialog, Dialog::BesideFiles)->click();
        });
        ASSERT_TRUE(hasEnded());
    }
    EXPECT_EQ(read(work), "a translator's work");
    EXPECT_EQ(read(revised), "a revised translation");
    EXPECT_EQ(read(source), "I read the book.");
    for (const char* name : {"a(2).erh", "a_ej.erh", "a_ej(2).txt", "a_ej_ej.txt", "a_j(2).txt"})
        EXPECT_TRUE(std::filesystem::exists(folder.path() / name)) << name;

    const auto ask = [](Dialog& dialog) {
        control<QComboBox>(dialog, Dialog::OutputForm)->setCurrentIndex(3);
        control<QRadioButton>(dialog, Dialog::BesideFiles)->click();
        control<QCheckBox>(dialog, Dialog::ShowMessages)->setChecked(true);
    };
    // With messages shown, the user is asked about the existing a_j.txt: No keeps it and Yes
    // replaces it.
    script.answerBox(platform::BoxButton::No);
    start({files.front()}, ask);
    ASSERT_TRUE(hasEnded());
    EXPECT_EQ(read(revised), "a revised translation");
    script.answerBox(platform::BoxButton::Yes);
    start({files.front()}, ask);
    ASSERT_TRUE(hasEnded());
    EXPECT_NE(read(revised), "a revised translation");
}

} // namespace
