// Scripts and filters of a translator, run by the shipped host against the whole editor.
#include "client/app/forsaken_dialog.h"
#include "client/data/formats/encoding.h"
#include "client/file/window/file_dialogs.h"
#include "client/tool/script/window/script_dialog.h"
#include "client/tool/script_runner.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "tests/client/app/editor_fixture.h"

#include <QAbstractButton>
#include <QClipboard>
#include <QComboBox>
#include <QListWidget>
#include <QPlainTextEdit>
#include <gmock/gmock.h>

using namespace model;
using namespace std::chrono_literals;
using platform::BoxButton;
using platform::control;
using platform::Path;
using testing::Contains;
using testing::Field;
using testing::Truly;

namespace {

// Answers to dialogs are queued in `script` before the step that opens them, because that step
// returns after its dialog has closed. There are two ways to run a script: choose() starts one
// from the menu and returns while it may still be running, so its callers wait with hasEnded();
// runText() returns when the script is over and keeps its result in lastResult.
class ScriptFlowTest : public EditorTest
{
protected:
    ScriptFlowTest()
    {
        // Where an earlier test has ended the program, event loops run again only after a new start.
        QTimer::singleShot(0, qApp, [] { QCoreApplication::exit(); });
        // The zero timer above fires inside this loop and ends it at once. Without the timer this
        // call would block the test.
        QApplication::exec();
    }
    // The user's settings and folders outlive a single test, so what a test has put there is taken
    // away again. remove_all accepts a folder that does not exist, so tests without filters or
    // scripts of their own need no special case.
    ~ScriptFlowTest() override
    {
        for (const char* dialog : {"FileOpen", "FileSaveAs"}) {
            for (const char* choice : {"FNameEJ", "SName"})
                application->settings.WriteDialogProfileString(dialog, choice, "");
        }
        for (const char* name : {"prefilter", "postfilter"})
            std::filesystem::remove_all(application->settings.GetUserSubPath(DirectionEJ) / name);
        // AnEndlessScriptCanBeStopped puts its own script list here, which must not reach the
        // tests after it.
        std::filesystem::remove_all(application->settings.GetUserPath() / "script");
    }

    ScriptRunner& runner() { return application->mainFrame()->scripts(); }
    bool hasEnded()
    {
        // qWaitFor handles events while it waits, so the end of the script can be noticed. After
        // 30 seconds it gives false instead of hanging, and it returns at once when nothing is
        // running.
        return QTest::qWaitFor([&] { return !runner().isRunning(); }, 30'000);
    }
    void addFilter(const char* folderName, std::string_view commands)
    {
        const Path place = application->settings.GetUserSubPath(DirectionEJ) / folderName;
        std::filesystem::create_directories(place);
        // replaceFile gives an error, so false means success. The name is fixed: a second call for
        // the same folder replaces the filter of the first.
        EXPECT_FALSE(platform::replaceFile(place / "own.sed", commands));
    }
    // As the user runs it from the menu.
    void choose(const QString& name)
    {
        // The name is captured by value, because the answer is kept for later and must not depend
        // on the argument of this call.
        script.answerDialog(759, [=](platform::Dialog& dialog) {
            auto* box = control<QComboBox>(dialog, 6570);
            box->setCurrentText(name);
            // A box that cannot be edited ignores a text missing from its list. This check makes a
            // script that is not offered fail here and not later.
            EXPECT_EQ(box->currentText(), name);
            return true;
        });
        EXPECT_TRUE(application->runCommand(CommandId::RunScript));
    }
    // Runs the text with the editor as `editor`; gives what it says.
    std::string runText(std::string_view code)
    {
        const Path file =
            write("test.js",
                  "var editor = WScript.CreateObject(WScript.Arguments.Named('PID'));\n" + std::string(code));
        // Boxes of an earlier run are dropped, so the last one found below belongs to this script.
        script.boxes.clear();
        // The test's folder is the one unnamed argument. Scripts build the paths of their files
        // from WScript.Arguments.Unnamed(0) and a slash.
        lastResult = application->scripts().run(DirectionEJ, {.path = file, .arguments = {folder.path()}});
        // Whatever the run has left in the event queue is handled before the boxes are read.
        QApplication::processEvents();
        if (script.boxes.empty())
            return {};
        // The message follows a heading and an empty line. "Head\n\nA\n\nB" gives "A\n\nB":
        // everything after the first empty line is kept. A box without an empty line gives an
        // empty text.
        return script.boxes.back().text.section(u"\n\n"_qs, 1).toStdString();
    }
    // Result of the latest runText(). It is false after an uncaught error, after an abort and
    // after WScript.Quit with a code such as 3.
    bool lastResult = false;
};

// The two filters depend on each other: "colour" becomes "color" on opening, and "color" becomes
// "COLOR" on saving. The second pattern does not match "colour", so the saved text also proves
// that the first filter has changed the document itself.
TEST_F(ScriptFlowTest, ChosenFiltersChangeTheDocumentOnItsWayInAndOut)
{
    addFilter("prefilter", "s/colour/color/g");
    addFilter("postfilter", "s/color/COLOR/g");
    const auto chooseFilter = [](QWidget& dialog) {
        auto* filters = control<QComboBox>(dialog, 6569);
        filters->setCurrentText(u"own.sed"_qs);
        // Exactly one entry stands before the user's filter in the list.
        EXPECT_EQ(filters->currentIndex(), 1);
    };
    script.answerDialog(730, [&](platform::Dialog& dialog) {
        chooseFilter(dialog);
        return true;
    });
    auto* document =
        dynamic_cast<CqvDeskDoc*>(application->OpenDocumentFile(write("a.txt", "The colour fades.")));
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Source), "The color fades.");

    const Path saved = folder.path() / "out.txt";
    script.answerFileDialog([&](platform::FileDialog& dialog) {
        // A pair file holds the source text too, so the filtered source sentence can be looked for
        // in the output.
        static_cast<CfileCustomOpenDlg&>(dialog).selectForm(int(OutputType::PairFile));
        chooseFilter(dialog);
        return std::vector<Path>{saved};
    });
    application->files().SaveAs(*document);
    EXPECT_THAT(read(saved), testing::HasSubstr("The COLOR fades."));
}

// A filter takes its time, and the user goes on.
TEST_F(ScriptFlowTest, WhatTheUserDoesWhileAFilterRunsIsNotLost)
{
    addFilter("postfilter", "s/a/b/");
    addFilter("prefilter", "s/a/b/");
    CqvDeskDoc& document = openText("a.txt", "First.");
    // The new translation gives the document an unsaved change and gives the filter an "a" to
    // replace.
    text(document).SetText(atSentence(1), Side::Target, "a", CdataNBase::Action::New);
    // Does something at the moment the next script starts, while the save or insertion is still
    // waiting for it. The connection is used up by the first start, so a second save runs
    // undisturbed unless this is called again.
    const auto onceRunning = [&](std::function<void()> act) {
        QObject::connect(&runner(), &ScriptRunner::started, application.get(), std::move(act),
                         Qt::SingleShotConnection);
    };
    const FileFilter filter{application->settings.GetUserSubPath(DirectionEJ) / "postfilter/own.sed",
                            application->settings.GetCommonPath() / "script/filter.js"};
    const FileChoice target{.file = folder.path() / "a.out",
                            .direction = DirectionEJ,
                            .type = OpenType::PairFile,
                            .filter = filter};
    // This edit comes after the text has been handed to the filter, so the first output must not
    // contain it.
    onceRunning(
        [&] { text(document).SetText(atSentence(1), Side::Target, "later", CdataNBase::Action::New); });
    EXPECT_TRUE(application->files().execSaveProcess(document, target));
    EXPECT_THAT(read(target.file), testing::Not(testing::HasSubstr("later")));
    // The file lacks the later edit, so the document must still count as modified although saving
    // has succeeded.
    EXPECT_TRUE(document.isModified());
    EXPECT_TRUE(application->files().execSaveProcess(document, target));
    // The second save includes the edit. The filter replaces the first "a" in a line, so "later"
    // arrives as "lbter".
    EXPECT_THAT(read(target.file), testing::HasSubstr("lbter"));
    (void)application->files().execSaveProcess(
        document, {.file = folder.path() / "a.erh", .direction = DirectionEJ, .type = OpenType::WorkFileEr});
    EXPECT_FALSE(document.isModified());

    // The document is destroyed during the insertion below, after which the reference must not be
    // used. A QPointer becomes null by itself and can still be asked.
    const QPointer<CqvDeskDoc> open(&document);
    const FileChoice source{.file = write("b.txt", "Second."), .type = OpenType::Text, .filter = filter};
    // The document has no unsaved changes at this point. It goes away in the middle of the
    // insertion, which has to notice this when the filter returns and report failure.
    onceRunning([&] { document.frame()->close(); });
    EXPECT_FALSE(application->files().execInsertProcess(document, source));
    EXPECT_FALSE(open);
}

TEST_F(ScriptFlowTest, AShippedScriptWorksInTheActiveDocument)
{
    CqvDeskDoc& document = openText("a.txt", "First.");
    QApplication::clipboard()->setText(u"This is a book."_qs);
    choose(u"クリップボードの文章を挿入して翻訳"_qs);
    // The script is still at work here. It has to find its document without a visible main window.
    application->mainFrame()->hide(); // the user has turned to another program
    ASSERT_TRUE(hasEnded());
    // One sentence was opened and one comes from the clipboard. The test stops here if the count
    // differs, since the checks below would say nothing.
    ASSERT_EQ(text(document).GetSentCount(), 2);
    EXPECT_FALSE(text(document).GetText(atSentence(1), Side::Target).empty());
    EXPECT_TRUE(document.isModified());
    // An error in the script would have shown a box.
    EXPECT_TRUE(script.boxes.empty());
}

TEST_F(ScriptFlowTest, ShippedScriptsOpenAndSaveTidyTexts)
{
    script.answerDialog(730, [](platform::Dialog& dialog) {
        // Box 6570 offers scripts, as in the dialog that choose() answers, while 6569 offers
        // filters.
        control<QComboBox>(dialog, 6570)->setCurrentText(u"文章を整えて開く"_qs);
        return true;
    });
    // A word is divided at the end of a line. Tidying removes the hyphen and the line break, so
    // "trans-\r\nlation" becomes "translation".
    const Path file = write("a.txt", "A trans-\r\nlation of it.");
    auto* document = dynamic_cast<CqvDeskDoc*>(application->OpenDocumentFile(file));
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Source), "A translation of it.");
    // The text has passed through a script, yet the document must name the file that the user
    // opened.
    EXPECT_EQ(document->originalFile(), file);

    // The two spaces at the end are what the script has to remove. The comparison below is exact,
    // so an added line break would fail as well.
    text(*document).SetText(atSentence(1), Side::Target, "a  ", CdataNBase::Action::New);
    const Path saved = folder.path() / "out.txt";
    script.answerFileDialog([&](platform::FileDialog& dialog) {
        static_cast<CfileCustomOpenDlg&>(dialog).selectForm(int(OutputType::TranslationText));
        control<QComboBox>(dialog, 6570)->setCurrentText(u"訳文を整えて保存"_qs);
        return std::vector<Path>{saved};
    });
    application->files().SaveAs(*document);
    EXPECT_EQ(read(saved), "a");
}

// From the menu the same scripts ask for their file.
TEST_F(ScriptFlowTest, AScriptAsksForItsFile)
{
    const Path file = write("a.txt", "A trans-\r\nlation of it.");
    // The script asks for its file after it has started, so this answer is used while hasEnded()
    // waits.
    script.answerFiles({file});
    choose(u"文章を整えて開く"_qs);
    ASSERT_TRUE(hasEnded());
    auto* document = dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Source), "A translation of it.");
    EXPECT_EQ(document->originalFile(), file);

    // The space between the Japanese characters has to go. The second byte of 表 in code page 932
    // is 0x5C, the backslash, so the text survives only where it is treated as characters and not
    // as single bytes.
    text(*document).SetText(atSentence(1), Side::Target, platform::toCp932(u"表 だ").text,
                            CdataNBase::Action::New);
    const Path saved = folder.path() / "out.txt";
    script.answerFileDialog([&](platform::FileDialog& dialog) {
        // The document holds code page 932 and the file is to be UTF-8, which is also the form of
        // the text expected below.
        control<QComboBox>(dialog, 6440)->setCurrentText(u"Unicode(UTF-8)"_qs);
        return std::vector<Path>{saved};
    });
    choose(u"訳文を整えて保存"_qs);
    ASSERT_TRUE(hasEnded());
    EXPECT_THAT(read(saved), testing::HasSubstr("表だ"));
    EXPECT_TRUE(script.boxes.empty());
}

TEST_F(ScriptFlowTest, AnEndlessScriptCanBeStopped)
{
    const Path place = application->settings.GetUserPath() / "script";
    std::filesystem::create_directories(place);
    EXPECT_FALSE(platform::replaceFile(place / "endless.js", "for (;;) {}"));
    // A row gives the name in the menu's dialog, the kind and the file. %UserDir% stands for the
    // user's folder, where the script has just been written.
    EXPECT_FALSE(platform::replaceFile(place / "mvtr_script_list.csv",
                                       "止まらない,Operation,%UserDir%/script/endless.js"));
    openText("a.txt", "First.");
    choose(u"止まらない"_qs);
    ASSERT_TRUE(runner().isRunning());
    EXPECT_TRUE(application->mainFrame()->runCommand(CommandId::AbortScript));
    EXPECT_TRUE(hasEnded());

    // Also while the editor works for it.
    QTimer::singleShot(500, application->mainFrame(), [this] { runner().abort(); });
    // A label and a jump back to it: sed never finishes its first line.
    write("endless.sed", ":a\nba");
    // The input needs at least one line, because sed does not enter its commands for an empty
    // file.
    write("text", "x");
    runText("var f = WScript.Arguments.Unnamed(0) + '/'; editor.trpTool.trmSed(f + 'text', f + "
            "'endless.sed', f + 'o');");
    EXPECT_FALSE(lastResult);
    EXPECT_TRUE(hasEnded());
}

TEST_F(ScriptFlowTest, ToolsTellWhatTheyHaveDone)
{
    write("a.txt", "One sentence.");
    write("b.txt", "x");
    // The expected text lists the results in the order of the calls. Checking a.txt gives 0 and
    // fills the three properties read after it. Renaming onto the existing b.txt gives 0, to the
    // free name c.txt 1. Deleting a missing file and creating a folder both give 1. The conversion
    // gives -1 with its message, writing trpFileType raises error 438, trpKind accepts a new
    // value, and two temporary names differ.
    EXPECT_EQ(runText(R"js(
        var tool = editor.trpTool, folder = WScript.Arguments.Unnamed(0) + '/', said = [];
        said.push(tool.trmCheckFile(folder + 'a.txt'), tool.trpKind, tool.trpFileType, tool.trpCharSet);
        said.push(tool.trmRenameFile(folder + 'a.txt', folder + 'b.txt'), tool.trmRenameFile(folder + 'a.txt', folder + 'c.txt'));
        said.push(tool.trmDeleteFile(folder + 'none'), tool.trmCreateDirectory(folder + 'new'));
        said.push(tool.trmConvertDocument(folder + 'b.txt', folder + 'd.txt'), tool.trmGetErrMsg());
        try { tool.trpFileType = 'x'; } catch (error) { said.push(error.number); }
        tool.trpKind = 'other';
        said.push(tool.trpKind, tool.trmGetTempName('txt') !== tool.trmGetTempName('txt'));
        WScript.Echo(said.join('|'));
    )js"),
              "0|EJ|text|US-ASCII|0|1|1|1|-1|変換対象のファイル種別ではありません|438|other|true");
    EXPECT_TRUE(lastResult);
    // The refused renaming has left its target alone, and the second one has moved the content.
    EXPECT_EQ(read(folder.path() / "b.txt"), "x");
    EXPECT_EQ(read(folder.path() / "c.txt"), "One sentence.");

    EXPECT_THAT(runText("nothing();"), testing::HasSubstr("test.js (2): ReferenceError"));
    EXPECT_FALSE(lastResult);
    // The host offers scripts none of these three objects. Quit with a code other than 0 counts as
    // failure even though the script has said its words.
    EXPECT_EQ(runText("WScript.Echo(typeof Qt, typeof XMLHttpRequest, typeof require); WScript.Quit(3);"),
              "undefined undefined undefined");
    EXPECT_FALSE(lastResult);
}

// An editor that nobody has started himself shows what scripts have left in it.
TEST_F(ScriptFlowTest, WorkOfScriptsIsNeverOutOfReach)
{
    start({.isAutomated = true});
    // The script loads its own file, which runText() has just written, so no other text is needed.
    EXPECT_EQ(runText("editor.trpDoc.trmLoadLine(WScript.Arguments.Unnamed(0) + '/test.js', 0);"), "");
    EXPECT_TRUE(lastResult);
    // The window may appear only after the script has ended, hence the wait.
    EXPECT_TRUE(QTest::qWaitFor([&] { return application->mainFrame()->isVisible(); }));
    EXPECT_EQ(application->documents().size(), 1U);
}

TEST_F(ScriptFlowTest, ADialogOfAScriptDoesNotWaitForNobody)
{
    // Runs a dialog under a watch and tells whether it was closed for lack of an answer. The watch
    // is declared after the dialog, so it is destroyed first.
    const auto show = [](std::optional<std::chrono::milliseconds> patience, std::function<bool()> isWanted) {
        QDialog dialog;
        // If the watch fails, the dialog is accepted after five seconds. The test then fails at
        // the check for Rejected instead of hanging.
        QTimer::singleShot(5s, &dialog, &QDialog::accept);
        const ForsakenDialog watch(patience, std::move(isWanted));
        EXPECT_EQ(dialog.exec(), QDialog::Rejected);
        return watch.wasUnanswered();
    };
    EXPECT_TRUE(show(patienceWithUser(), [] { return true; })) << "there is no screen here";
    // With no limit of time the dialog still closes once nobody wants it, but this does not count
    // as unanswered.
    EXPECT_FALSE(show({}, [] { return false; })) << "the script is gone";
}

// A question that nobody sees would never be answered, and the script would wait for ever.
TEST_F(ScriptFlowTest, NobodyIsAskedWhereNobodySeesIt)
{
    write("odd.out", "One.\n\x88\xEA\x81\x42\n"); // 一。
    // The script hides the editor before it loads a file of the wrong form. It then reports the
    // result, whether the editor is still hidden, and the error.
    const std::string load =
        "editor.trpWindow.trpVisible = 0;"
        "var good = editor.trpDoc.trmLoad(WScript.Arguments.Unnamed(0) + '/odd.out', 'out', 0);"
        "WScript.Echo(good, editor.trpWindow.trpVisible, editor.trpTool.trmGetErrMsg());";
    for (const bool isAutomated : {true, false}) {
        start({.isAutomated = isAutomated});
        EXPECT_THAT(runText(load), testing::StartsWith("0 0 対訳ファイルの形式ではない"));
        // A question put to the user would have been a second box.
        EXPECT_EQ(script.boxes.size(), 1U) << "what the script says at its end";
        EXPECT_TRUE(QTest::qWaitFor([&] { return application->mainFrame()->isVisible(); }));
    }
}

TEST_F(ScriptFlowTest, TextsAreReadInTheEncodingThatTheUserHasChosen)
{
    const std::string eucJp = "\xB0\xEC\xA1\xA3"; // 一。, and half-width katakana in Shift_JIS
    openText("a.txt", "First.");
    // Prepares the answer to a file dialog but opens nothing. It hides the fixture's function of
    // the same name, which is therefore called through `this` below.
    const auto choose = [&](const Path& file, const QString& encoding) {
        script.answerFileDialog([=](platform::FileDialog& dialog) {
            control<QComboBox>(dialog, 6440)->setCurrentText(encoding);
            EXPECT_EQ(control<QComboBox>(dialog, 6440)->currentText(), encoding);
            return std::vector<Path>{file};
        });
    };
    const QString euc = QString::fromStdU16String(GetCharsetDisplayName(CodePage::EucJp));
    choose(write("one.txt", "One."), QString::fromStdU16String(GetCharsetDisplayName(CodePage::Ascii)));
    // The script asks for the source text first and for the translation second, and the answers
    // are used in that order.
    choose(write("two.txt", eucJp), euc);
    this->choose(u"原文と訳文のファイルから対訳を作る"_qs);
    ASSERT_TRUE(hasEnded());
    auto* document = dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
    ASSERT_TRUE(document);
    // Documents hold code page 932: the bytes B0 EC A1 A3 of the file must have become 88 EA 81
    // 42.
    const std::string sentence = platform::toCp932(u"一。").text;
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Target), sentence);

    choose(write("three.txt", eucJp), euc);
    this->choose(u"文章を整えて開く"_qs);
    ASSERT_TRUE(hasEnded());
    document = dynamic_cast<CqvDeskDoc*>(application->mainFrame()->GetActiveDocument());
    ASSERT_TRUE(document);
    EXPECT_EQ(text(*document).GetText(atSentence(1), Side::Source), sentence);
}

TEST_F(ScriptFlowTest, TheScriptEditorWritesRunsAndStopsScripts)
{
    // The names decide the rows used below: own.js is row 0 and shipped.js is row 1.
    const Path own = write("own.js", "WScript.Echo('one');"), fixed = write("shipped.js", "for (;;) {}");
    // Without the right to write, the dialog must treat this script as one that can be run but not
    // changed.
    std::filesystem::permissions(fixed, std::filesystem::perms::owner_read);
    // The main window is the parent and owns the dialog. The function passed in starts the host
    // with the file as its argument, through the same runner that the tests watch.
    auto* dialog = new CtoolScriptDlg(
        folder.path(),
        [&](const Path& file) {
            return runner().start({file,
                                   QString::fromStdString(application->settings.GetProgramPath() / "wscript"),
                                   {QString::fromStdString(file)}});
        },
        application->mainFrame());
    dialog->show();
    auto* editor = control<QPlainTextEdit>(*dialog, 6361);
    auto* list = control<QListWidget>(*dialog, 6353);
    const auto button = [&](int id) { return control<QAbstractButton>(*dialog, id); };
    enum { Run = 6355, New = 6448, Save = 6451 };
    EXPECT_EQ(editor->toPlainText(), u"WScript.Echo('one');"_qs);

    editor->setPlainText(u"WScript.Echo('二');"_qs);
    // setPlainText counts as loading and not as typing, so the mark of a user's change is set by
    // hand.
    editor->document()->setModified();
    button(Save)->click();
    EXPECT_EQ(read(own), "WScript.Echo('二');");
    button(Run)->click();
    EXPECT_FALSE(button(Run)->isEnabled());
    ASSERT_TRUE(hasEnded());
    // The dialog learns of the end through events, and only then is its button enabled again.
    QApplication::processEvents();
    EXPECT_THAT(script.boxes.back().text.toStdString(), testing::EndsWith("二"));
    EXPECT_TRUE(button(Run)->isEnabled());

    // What the user has written is not lost on the way to another file.
    editor->document()->setModified();
    script.answerBox(BoxButton::Cancel);
    list->setCurrentRow(1);
    // Cancel must also put the selection back, or the list would point to one file while the
    // editor shows another.
    EXPECT_EQ(list->currentRow(), 0);
    script.answerBox(BoxButton::Cancel);
    EXPECT_FALSE(application->mainFrame()->close());
    script.answerBox(BoxButton::No);
    list->setCurrentRow(1);
    EXPECT_TRUE(editor->isReadOnly());
    EXPECT_FALSE(button(Save)->isEnabled());

    // A new script does not replace it either.
    button(New)->click();
    // A new script has no file yet that could be run.
    EXPECT_FALSE(button(Run)->isEnabled());
    editor->setPlainText(u"x"_qs);
    editor->document()->setModified();
    // The user picks the protected file as the place for the new script. Saving must fail and
    // leave its content as it was.
    script.answerFiles({fixed});
    button(Save)->click();
    EXPECT_EQ(read(fixed), "for (;;) {}");

    script.answerBox(BoxButton::No);
    list->setCurrentRow(1);
    button(Run)->click();
    EXPECT_TRUE(runner().isRunning());
    // Closing the dialog has to stop the endless script, since nothing else here would.
    dialog->close();
    EXPECT_TRUE(hasEnded());
}

} // namespace
