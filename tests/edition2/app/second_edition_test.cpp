// The second edition as its user has it: one sentence beside a word processor.
#include "client/exp/window/control_bar.h"
#include "client/find/window/text_dialog.h"
#include "client/frames/command_icons.h"
#include "edition2/second_edition.h"
#include "edition2/vorbe_frame.h"
#include "edition2/vorbe_parts.h"
#include "edition2/vorbe_view.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "places.h"
#include "platform/window/command_ids.h"
#include "platform/window/web_engine.h"
#include "tests/client/app/editor_fixture.h"
#include "tests/menu_letters.h"

#include <QAbstractScrollArea>
#include <QClipboard>
#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QProcess>
#include <QScrollBar>
#include <QTabWidget>
#include <QToolBar>
#include <gmock/gmock.h>

#include <set>

using namespace model;
using testing::ElementsAre;

namespace {

// Runs the whole second edition inside the test process and works it as a user would, by commands,
// pasted text, menus and dialogs, then checks the text model, the widgets and the message boxes.
// frame(), view() and text() look up the current objects on each call, because a restart or a
// change of direction puts others in their place. Answers to boxes and dialogs are given to script
// before the step that raises them, and script.boxes collects the boxes that came. endAndStart()
// closes the editor and starts it again, for whatever has to outlast a session. The last test
// needs no editor and works on an ini file alone.
class SecondEditionTest : public EditorTest
{
protected:
    SecondEditionTest() : EditorTest(secondEdition(), std::make_unique<VorbeParts>) {}

    VorbeFrame& frame() { return static_cast<VorbeFrame&>(*application->mainFrame()); }
    // Needs an open sentence window: activeSentence() is null once all are closed, so tests that
    // close windows ask for that first.
    VorbeView& view() { return *frame().activeSentence(); }
    CdataNBase& text() { return view().activePane().model(); }
    // Cuts each title at its first bracket, so an access key written behind the name, as in
    // "ファイル(F)", does not matter to the comparison.
    std::vector<std::string> menuBar()
    {
        std::vector<std::string> titles;
        for (const QAction* menu : frame().menuBar()->actions())
            titles.push_back(menu->text().section(u'(', 0, 0).toStdString());
        return titles;
    }
    // Pointers and references to the old window must not be used after this. The answer has to be
    // there before close(), which asks about an unsaved sentence.
    void endAndStart()
    {
        script.answerBox(platform::BoxButton::No); // unsaved
        ASSERT_TRUE(frame().close());
        start();
    }
    void paste(const std::string& pasted)
    {
        QApplication::clipboard()->setText(QString::fromStdString(pasted));
        view().setFocus();
        // Lets the change of focus arrive before the command runs. The result of Paste is ignored,
        // since some tests paste what must be refused.
        QApplication::processEvents();
        view().runCommand(CommandId::Paste);
    }
};

TEST_F(SecondEditionTest, ShowsOnlyWhatItHas)
{
    EXPECT_THAT(menuBar(), ElementsAre("ファイル", "編集", "表示", "翻訳メモリ", "機械翻訳", "ヘルプ"));
    EXPECT_FALSE(frame().hasPane(WorkPane::Dictionary));
    EXPECT_TRUE(frame().pane(WorkPane::EquivalentWords).isHidden()); // for a new user
    const QList<QAction*> memoryButtons = frame().findChild<QToolBar*>("59397")->actions();
    EXPECT_EQ(std::ranges::count_if(memoryButtons, &QAction::isSeparator), 2);
    // What it lacks does nothing, whoever asks for it.
    for (const CommandId id :
         {CommandId::ShowDictionaryPane, CommandId::ShowAssistPane, CommandId::ShowWebBar})
        EXPECT_TRUE(frame().runCommand(id));

    QString name;
    // The handler only runs while the About command below is at work. If the dialog never came,
    // name would stay empty and the comparison after it would fail.
    script.answerDialog(720, [&](platform::Dialog& about) {
        name = about.findChild<QLabel*>("6339")->text();
        EXPECT_EQ(about.windowTitle(), u"Vorbex のバージョン情報"_qs);
        return true;
    });
    EXPECT_TRUE(frame().commandTarget()->runCommand(CommandId::About));
    EXPECT_EQ(name, "RUK-VorbeV11"); // the other edition lies in the same folder

    for (CqvDeskChildFrame* child : frame().childFrames())
        child->close();
    // Work that closing has put off until the event loop runs must be done before the menu bar is
    // read again.
    QApplication::processEvents();
    EXPECT_THAT(menuBar(), ElementsAre("ファイル", "表示", "ヘルプ"));
}

TEST_F(SecondEditionTest, AccessKeysAreUniqueInEveryMenu)
{
    for (const auto& [number, menu] : edition.menus)
        checkAccessKeys(menu, std::to_string(number));
}

TEST_F(SecondEditionTest, ContextMenusNameTheKeysOfWhatOnlyTheyHave)
{
    QMenu menu;
    frame().commandBars().fillMenu(menu, edition.menu(MenuNumber::EnglishText).front().items);
    // The menu is never popped up here, so the signal that Qt sends before showing one is sent by
    // hand, before the texts are read.
    emit menu.aboutToShow();
    // Takes what stands behind the tab in an item's text: "Copy\tCtrl+C" would give "Ctrl+C". A
    // missing item and an item without a key both give an empty string.
    const auto keyOf = [&](CommandId id) {
        const QList<QAction*> items = menu.actions();
        const auto item = std::ranges::find_if(
            items, [id](const QAction* action) { return platform::commandOf(*action) == id; });
        return item == items.end() ? QString() : (*item)->text().section(u'\t', 1);
    };
    EXPECT_EQ(keyOf(CommandId::Copy), "Ctrl+C");
    EXPECT_EQ(keyOf(CommandId::ShowEquivalents), "Ctrl+Y");
}

TEST_F(SecondEditionTest, EveryButtonHasAPictureAndAName)
{
    // A set, so a command that stands in several groups counts once in the total below.
    std::set<CommandId> pictures;
    for (const ButtonGroup& group : edition.buttonGroups) {
        for (const CommandId id : group.buttons) {
            EXPECT_FALSE(commandIcon(id).isNull()) << commandNumber(id);
            // Exactly one text: a command listed twice fails just as one without a text does.
            EXPECT_EQ(std::ranges::count(edition.commandTexts, id, &CommandText::command), 1)
                << commandNumber(id);
            if (id != CommandId::MemoryKeyword) // a box
                pictures.insert(id);
        }
    }
    // Goes with the edition's button groups: a new or removed button changes this number.
    EXPECT_EQ(pictures.size(), 35u);
}

TEST_F(SecondEditionTest, PastedTextStaysOneSentenceOfLimitedLength)
{
    // Two full stops and a line break would make three sentences elsewhere; here the break becomes
    // a space and all stays in one.
    paste("One. Two.\r\nThree.");
    EXPECT_EQ(text().GetSentCount(), 1);
    EXPECT_EQ(text().GetText(atSentence(1), Side::Source), "One. Two. Three.");

    // With everything selected, an accepted paste would replace the old sentence, so finding it
    // unchanged shows that the paste was refused as a whole and not cut.
    view().runCommand(CommandId::SelectAll);
    paste(std::string(1025, 'a'));
    EXPECT_EQ(text().GetText(atSentence(1), Side::Source), "One. Two. Three.");
    ASSERT_EQ(script.boxes.size(), 1u);
    // 1024 is the longest source that is taken and 1025 the shortest that is refused. The refused
    // insertion leaves the 1024 letters standing.
    EXPECT_TRUE(view().ReplaceCurrentSideText(std::string(1024, 'a'), Side::Source));
    EXPECT_FALSE(view().InsertSourceSentence(std::string(1025, 'b')));
    EXPECT_EQ(view().GetCurrentSideText(Side::Source), std::string(1024, 'a'));
}

TEST_F(SecondEditionTest, OthersReadAndWriteTheFirstSentence)
{
    EXPECT_EQ(view().GetCurrentSideText(Side::Source), "");
    ASSERT_TRUE(view().InsertSourceSentence("First one."));
    // A translation that is too long is cut to 2048 and still reported as a success, unlike a
    // source sentence, which is refused.
    const std::string longTranslation(3001, 'x');
    ASSERT_TRUE(view().ReplaceCurrentSideText(longTranslation, Side::Target));
    EXPECT_EQ(view().GetCurrentSideText(Side::Target).size(), 2048u);
    ASSERT_TRUE(view().ReplaceCurrentSideText("short", Side::Target));
    EXPECT_EQ(text().GetText(atSentence(1), Side::Target), "short");

    // Positions 6 to 9 of "First one." are "one"; the end is the position after the last selected
    // letter.
    view().activePane().SetSelection({atSentence(1), 6, Side::Source}, {atSentence(1), 9, Side::Source});
    const VorbeView::TextAndSelection selected = view().GetCurTextAndSel();
    EXPECT_EQ(selected.text, "First one.");
    EXPECT_EQ(std::pair(selected.start, selected.end), std::pair(6, 9));

    // Inserting replaces the one sentence instead of adding another, and the translation of the
    // old one goes with it.
    ASSERT_TRUE(view().InsertSourceSentence("Second one."));
    EXPECT_EQ(text().GetSentCount(), 1);
    EXPECT_EQ(view().GetCurrentSideText(Side::Target), "");
    EXPECT_TRUE(view().ReplaceCurrentSideText("", Side::Source));
    EXPECT_EQ(view().GetCurrentSideText(Side::Source), "");
}

TEST_F(SecondEditionTest, FindingIsTheDocumentsOwn)
{
    ASSERT_TRUE(view().InsertSourceSentence("A sentence."));
    // Find goes by the focus, so the text must have it before the command is run.
    view().setFocus();
    QApplication::processEvents();
    EXPECT_TRUE(view().runCommand(CommandId::Find)); // not the memory pane's
    EXPECT_TRUE(view().findChild<CfindTextDlg*>());
}

TEST_F(SecondEditionTest, TheScrollBarRunsOverTheRowsOfTheSentence)
{
    ASSERT_TRUE(view().InsertSourceSentence("a"));
    // Pairs the scroll bar's maximum with the number of rows less one, which must be equal. If no
    // scroll area is visible the result is (0, 0), which fails the first check.
    const auto range = [&] {
        const CeditNDispPair& shown = view().activePane().display();
        for (const auto* pane : view().findChildren<QAbstractScrollArea*>())
            if (pane->isVisible())
                return std::pair(pane->verticalScrollBar()->maximum(), shown.GetSentenceRows(1) - 1);
        return std::pair(0, 0);
    };
    // Even a single letter has two rows here, so the bar can move by one.
    EXPECT_EQ(range(), std::pair(1, 1));
    std::string words;
    // Each round adds 14 characters, so the loop ends after 65 rounds with 910, still within the
    // limit of 1024 for a source.
    while (words.size() < 900)
        words += "several words ";
    ASSERT_TRUE(view().InsertSourceSentence(words));
    EXPECT_GT(range().first, 3);
    EXPECT_EQ(range().first, range().second);
}

TEST_F(SecondEditionTest, TheDirectionSwitchesBetweenTwoWindows)
{
    // The number of windows at the start is kept because the check below allows as many as there
    // were, or two.
    const std::size_t before = frame().childFrames().size();
    frame().SwitchTranslationMode(DirectionEJ);
    ASSERT_TRUE(view().InsertSourceSentence("A sentence."));
    VorbeView& english = view();
    // Asking for the direction that is already shown must keep the same window.
    frame().SwitchTranslationMode(DirectionEJ);
    EXPECT_EQ(&view(), &english);

    EXPECT_TRUE(frame().commandTarget()->runCommand(CommandId::JapaneseMode));
    EXPECT_EQ(view().direction(), DirectionJE);
    EXPECT_TRUE(frame().commandTarget()->runCommand(CommandId::EnglishMode));
    // Coming back finds the very window that was left, not a new one for the same direction.
    EXPECT_EQ(&view(), &english);
    EXPECT_LE(frame().childFrames().size(), std::max<std::size_t>(before, 2));
    EXPECT_TRUE(frame().commandTarget()->runCommand(CommandId::JapaneseMode));
    // The sentence does not stay behind in the window that was left. That is why closing the frame
    // next raises no question, although a sentence was inserted and never saved.
    EXPECT_EQ(english.GetCurrentSideText(Side::Source), "");
    EXPECT_TRUE(frame().close());
    EXPECT_THAT(script.boxes, testing::IsEmpty()); // nobody is asked to save an empty window
}

TEST_F(SecondEditionTest, ACrashCostsNeitherTheSentenceNorAnAnswer)
{
    ASSERT_TRUE(view().InsertSourceSentence("Left behind."));
    // Starting again without close() stands for a crash: the backups are all that the next start
    // finds of the sentence.
    application->leaveBackups();
    start();
    // The sentence comes back some time after start() has returned, so the window is waited for
    // before view() is used.
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame().activeSentence() != nullptr; }, 10'000));
    EXPECT_EQ(view().GetCurrentSideText(Side::Source), "Left behind.");
    EXPECT_TRUE(script.boxes.empty());
    // What was brought back still counts as unsaved, so closing asks about it under the name of an
    // untitled document.
    script.answerBox(platform::BoxButton::No);
    EXPECT_TRUE(frame().close());
    EXPECT_EQ(script.boxes.back().text, u"無題-EJ への変更を保存しますか？"_qs);
}

TEST_F(SecondEditionTest, TheTitleOfTheWordProcessorsDocumentIsNoPath)
{
    // One title has a slash inside, one looks like an absolute path, and one has 400 characters,
    // 1200 bytes in UTF-8 and more than the 255 that Linux file systems commonly allow for a name.
    // The backup must work with each of them.
    for (const QString& title : {u"見積 1/2"_qs, u"/none/report"_qs, QString(400, u'長')}) {
        SCOPED_TRACE(title.toStdString());
        frame().setLinkTitle(title);
        ASSERT_TRUE(view().InsertSourceSentence("Left behind."));
        application->leaveBackups();
        start();
        EXPECT_TRUE(QTest::qWaitFor([&] { return frame().activeSentence() != nullptr; }, 10'000));
        EXPECT_EQ(view().GetCurrentSideText(Side::Source), "Left behind.");
        EXPECT_TRUE(script.boxes.empty());
    }
}

TEST_F(SecondEditionTest, OnlyPlainTextCanBeOpened)
{
    // Compared again further down: neither refused files nor opened ones may change the number of
    // windows.
    const std::size_t windows = frame().childFrames().size();
    struct
    {
        const char* name;
        const char16_t* message;
    } const cases[] = {
        {"a.docx", u"サポートしていないファイルです。"},
        {"a.html", nullptr},
        {"a.erh", nullptr},
    };
    // Each file must raise exactly one box, so the list is emptied first. A null message means
    // that only the box is checked and not its words.
    for (const auto& [name, message] : cases) {
        script.boxes.clear();
        EXPECT_FALSE(application->OpenDocumentFile(write(name, "text"))) << name;
        ASSERT_EQ(script.boxes.size(), 1u) << name;
        if (message) {
            EXPECT_EQ(script.boxes.front().text.toStdU16String(), message);
        }
    }
    script.boxes.clear();
    ASSERT_TRUE(view().InsertSourceSentence("The sentence at work."));
    // A refused file must not touch the sentence that is being worked on.
    for (const char* refused : {"a.csv", "a.jrh"})
        EXPECT_FALSE(application->OpenDocumentFile(write(refused, "a,b"))) << refused;
    EXPECT_EQ(view().GetCurrentSideText(Side::Source), "The sentence at work.");
    // The loop above may have left boxes behind. Emptying the list makes the check below speak of
    // the csv file alone, which is refused without a word.
    script.boxes.clear();
    EXPECT_FALSE(application->OpenDocumentFile(write("a.csv", "a,b")));
    EXPECT_TRUE(script.boxes.empty());
    EXPECT_EQ(frame().childFrames().size(), windows);

    // A script asks for a type that other editions have.
    QString listed;
    // Returning no paths is like cancelling the dialog; the test only wants to know which filter
    // was chosen.
    script.answerFileDialog([&](platform::FileDialog& dialog) {
        listed = dialog.selectedNameFilter();
        return std::vector<Path>();
    });
    application->files().Open(OpenType::Word);
    EXPECT_TRUE(listed.startsWith(u"入力ファイル"_qs)) << listed.toStdString();

    // The user would never see a second window of the direction.
    script.answerBox(platform::BoxButton::Cancel);
    // A file takes the place of the unsaved sentence, so the user is asked first. Cancel keeps the
    // sentence and opening fails; No, further down, gives it up and the file opens in the same
    // window.
    EXPECT_FALSE(open(write("blank.txt", " \r\n")));
    EXPECT_EQ(view().GetCurrentSideText(Side::Source), "The sentence at work.");
    script.answerBox(platform::BoxButton::No);
    ASSERT_TRUE(open(write("blank.txt", " \r\n")));
    EXPECT_EQ(frame().childFrames().size(), windows);
    EXPECT_EQ(text().GetLockKind(atSentence(1)),
              LockKind::None); // else nothing would ever be translated here
    // Opened text follows the same rule as pasted text and stays one sentence.
    ASSERT_TRUE(open(write("a.txt", "One. Two.\r\n")));
    EXPECT_EQ(text().GetSentCount(), 1);
    // Only the text is taken from the file: the document gets no path and the list of recent files
    // no entry.
    EXPECT_TRUE(application->recentFiles.all().empty());
    EXPECT_TRUE(frame().GetActiveDocument()->path().empty());
}

TEST_F(SecondEditionTest, KeywordsAreTypedInABoxAndKept)
{
    // Looked up on each call, because the restart at the end of the test builds a new box.
    const auto box = [&] { return frame().findChild<QComboBox*>("6700"); };
    // Sends the key straight to the line edit, so this works without the box having the focus.
    const auto enter = [&](const QString& keyword) {
        box()->setEditText(keyword);
        QKeyEvent pressed(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier);
        QApplication::sendEvent(box()->lineEdit(), &pressed);
    };
    const auto listed = [&] {
        std::vector<std::string> items;
        for (int i = 0; i < box()->count(); ++i)
            items.push_back(box()->itemText(i).toStdString());
        return items;
    };
    // Reads the enabled part of the state without checking that it is set, so it suits only
    // commands whose state says so.
    const auto isEnabled = [&](CommandId id) { return *view().commandState(id).enabled; };
    ASSERT_TRUE(box());
    EXPECT_FALSE(isEnabled(CommandId::SearchMemoryKeyword));
    // With "Dog" and "dog" these make 23 keywords, of which the newest 20 are kept. The numbers 1
    // to 3 fall out and "4" becomes the last.
    for (int i = 1; i <= 21; ++i)
        enter(QString::number(i));
    // The wide space in front and the plain one behind are taken off before the keyword is kept.
    enter(u"　Dog "_qs);
    enter(u"dog"_qs); // another keyword, but the same item
    EXPECT_EQ(listed().front(), "Dog");
    EXPECT_EQ(frame().memorySearch.keywords.size(), 20u);
    EXPECT_EQ(frame().memorySearch.keywords.front(), "dog");
    EXPECT_EQ(frame().memorySearch.keywords.back(), "4");
    // A keyword that is already known stays at its place instead of moving to the front.
    enter("4");
    EXPECT_EQ(frame().memorySearch.keywords.back(), "4");
    // Enter has started searches that run on in the background, so their end is waited for before
    // the state of the search command is read.
    EXPECT_TRUE(QTest::qWaitFor([&] { return !frame().isMemorySearching(); }, 30'000));
    EXPECT_TRUE(isEnabled(CommandId::SearchMemoryKeyword));

    // Commands for texts are the box's while the user types there, and those of the document go on.
    ASSERT_TRUE(view().InsertSourceSentence("A sentence."));
    frame().activateWindow();
    box()->setFocus();
    QApplication::processEvents();
    // The commands are sent to the view, yet they must act on the box, which has the focus: the
    // clipboard gets the keyword "4" and not the sentence.
    EXPECT_TRUE(view().runCommand(CommandId::SelectAll));
    EXPECT_TRUE(view().runCommand(CommandId::Copy));
    EXPECT_EQ(QApplication::clipboard()->text(), "4");
    // With nothing selected in the box there is nothing to copy, whatever the document could
    // offer. Undo must likewise be off, although a sentence has just been inserted there.
    box()->lineEdit()->deselect();
    EXPECT_FALSE(isEnabled(CommandId::Copy));
    EXPECT_FALSE(isEnabled(CommandId::Undo));
    // Which of the two is possible may differ, so one enabled command of the document is enough.
    EXPECT_TRUE(isEnabled(CommandId::Translate) || isEnabled(CommandId::SendSentenceToMemory));

    endAndStart();
    ASSERT_FALSE(listed().empty());
    // Still "Dog", although "4" was typed last, because typing a known keyword again did not move
    // it.
    EXPECT_EQ(listed().front(), "Dog");
    EXPECT_EQ(box()->currentText(), "Dog");
}

TEST_F(SecondEditionTest, TheMenuSaysWhereTranslationsComeFrom)
{
    frame().SwitchTranslationMode(DirectionEJ);
    // Waits for the engine and for the memory search, since either may supply the translation, and
    // returns the target text. Inserting a sentence clears the old translation, so an empty result
    // means that nothing was put out this time.
    const auto translated = [&](std::string_view sentence) {
        EXPECT_TRUE(view().InsertSourceSentence(sentence));
        view().setFocus();
        QApplication::processEvents();
        EXPECT_TRUE(view().runCommand(CommandId::Translate));
        EXPECT_TRUE(QTest::qWaitFor(
            [&] { return !view().frame().isTranslating() && !frame().isMemorySearching(); }, 30'000));
        return view().GetCurrentSideText(Side::Target);
    };
    EXPECT_NE(translated("The cat sleeps."), "");
    EXPECT_EQ(view().commandState(CommandId::OutputMachineTranslation).checked, true);
    // The command is a switch: running it once turns the engine's output off, and the menu's check
    // mark goes with it.
    ASSERT_TRUE(view().runCommand(CommandId::OutputMachineTranslation));
    EXPECT_EQ(view().commandState(CommandId::OutputMachineTranslation).checked, false);
    EXPECT_EQ(translated("The cat sleeps again."), "");

    endAndStart(); // with the same choice
    frame().SwitchTranslationMode(DirectionEJ);
    // The engine is still off after the restart, so the choice was stored.
    EXPECT_EQ(translated("The cat sleeps."), "");
    // This switches exact matches off as well. With no source left, the engine is used all the
    // same.
    ASSERT_TRUE(view().runCommand(CommandId::OutputExactMatches)); // no source at all is the engine's
    EXPECT_NE(translated("The cat sleeps."), "");

    for (const CommandId id : {CommandId::OutputExactMatches, CommandId::OutputMachineTranslation})
        view().runCommand(id); // as other tests expect it
    // The choice outlasts a session, so the restored one is carried over by closing the editor
    // once more.
    endAndStart();
}

TEST_F(SecondEditionTest, WhatTheUserWroteIsTranslatedAgain)
{
    frame().SwitchTranslationMode(DirectionEJ);
    ASSERT_TRUE(view().InsertSourceSentence("The cat sleeps."));
    ASSERT_TRUE(view().ReplaceCurrentSideText("mine", Side::Target));
    // The call reports no error, but the sentence stays unlocked. That is why the translation
    // below may overwrite what the user wrote.
    EXPECT_EQ(text().SetLock(atSentence(1), LockKind::User, Action::New), 0);
    EXPECT_EQ(text().GetLockKind(atSentence(1)), LockKind::None);
    view().setFocus();
    QApplication::processEvents();
    EXPECT_TRUE(view().runCommand(CommandId::TranslateFromCaret));
    EXPECT_TRUE(QTest::qWaitFor([&] { return !view().frame().isTranslating(); }, 30'000));
    // The engine's wording is not fixed here; it is enough that the user's text is gone.
    EXPECT_NE(view().GetCurrentSideText(Side::Target), "mine");
}

TEST_F(SecondEditionTest, AFileOnTheCommandLineOpensInTheRunningEditorOrANewOne)
{
    // Runs the installed program as a process of its own and returns its exit code, or -1 if it
    // crashed. qWaitFor keeps this process's event loop going meanwhile, so the editor in here can
    // take the request; a blocking wait would hold it up. An empty path means no argument.
    const auto startWith = [](const Path& file) {
        QProcess program;
        program.start(EDITOR_STAGE "/bin/rukvorbe", file.empty() ? QStringList() : QStringList(file.c_str()));
        EXPECT_TRUE(QTest::qWaitFor([&] { return program.state() == QProcess::NotRunning; }, 60'000));
        return program.exitStatus() == QProcess::NormalExit ? program.exitCode() : -1;
    };
    const Path file = write("a.txt", "One sentence.");
    script.answerDialog(730, [](platform::Dialog&) { return true; });
    EXPECT_EQ(startWith(file), 0);
    // The other process may end before the file is shown here, so its exit code alone does not
    // prove that the file was opened.
    EXPECT_TRUE(
        QTest::qWaitFor([&] { return view().GetCurrentSideText(Side::Source) == "One sentence."; }, 30'000));

    // A user who has closed all windows gets one again.
    script.answerBox(platform::BoxButton::No); // unsaved
    for (CqvDeskChildFrame* child : frame().childFrames())
        child->close();
    QApplication::processEvents();
    ASSERT_FALSE(frame().activeSentence());
    // Without a file, the program still has to make the running editor open a window.
    EXPECT_EQ(startWith({}), 0);
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame().activeSentence() != nullptr; }, 30'000));

    script.answerDialog(730, [](platform::Dialog&) { return true; });
    // Now the file is given to the editor's own start, with no second process in between.
    start({.files = {file}});
    EXPECT_TRUE(QTest::qWaitFor(
        [&] {
            // activeSentence() comes first because view() must not be called before there is a
            // window.
            return frame().activeSentence() && view().GetCurrentSideText(Side::Source) == "One sentence.";
        },
        30'000));
}

TEST_F(SecondEditionTest, TranslationSettingsAndDictionariesStay)
{
    constexpr const char* PoliteStyle = "6103";
    // Switches to English and looks the settings up each time, so after the restart it returns
    // those of the new window and not a reference to the old.
    const auto settings = [&]() -> CdataDocParam& {
        frame().SwitchTranslationMode(DirectionEJ);
        return *view().frame().documentSettings();
    };
    // The opposite of the present value, so that a default cannot pass for what was stored.
    const int usesLearning = !settings().dictionaries.UseLearnDic;
    settings().dictionaries.UseLearnDic = usesLearning;
    bool isPolite = false;
    // The button is clicked and not set to a fixed state, so the test holds whatever the earlier
    // choice was. Returning true accepts the dialog; the second handler returns false, as it only
    // looks.
    script.answerDialog(900, [&](platform::Dialog& dialog) {
        auto* box = dialog.findChild<QAbstractButton*>(PoliteStyle);
        box->click();
        isPolite = box->isChecked();
        return true;
    });
    ASSERT_TRUE(view().runCommand(CommandId::TranslationSettings));
    endAndStart();
    EXPECT_EQ(settings().dictionaries.UseLearnDic, usesLearning);
    script.answerDialog(900, [&](platform::Dialog& dialog) {
        EXPECT_EQ(dialog.findChild<QAbstractButton*>(PoliteStyle)->isChecked(), isPolite);
        return false;
    });
    EXPECT_TRUE(view().runCommand(CommandId::TranslationSettings));
}

// The dialog shows less; what it does not show keeps its value.
TEST_F(SecondEditionTest, OptionsOfTheOtherEditionAreHiddenAndKept)
{
    // A value that the test can recognise. It must be the same after the dialog has been accepted.
    application->settings.backupInterval = 17;
    std::vector<std::string> pages;
    // A part that does not exist counts as not seen, just as a hidden one does.
    const auto isSeen = [](const QWidget& dialog, const char* number) {
        const auto* part = dialog.findChild<QWidget*>(number);
        return part && !part->isHidden() && part->parentWidget()->isVisibleTo(&dialog);
    };
    const auto lookThrough = [&](platform::Dialog& dialog) {
        auto& tabs = *dialog.findChild<QTabWidget*>();
        for (int i = 0; i < tabs.count(); ++i) {
            tabs.setCurrentIndex(i);
            pages.push_back(tabs.tabText(i).toStdString());
        }
        for (const char* number : {"6346", "6390", "6640", "6415", "6170", "6105", "7997"})
            EXPECT_FALSE(isSeen(dialog, number)) << number;
        return true;
    };
    // Two answers are set, one for each of the dialogs opened below; both go by the number 900.
    script.answerDialog(900, lookThrough);
    script.answerDialog(900, lookThrough);
    frame().SwitchTranslationMode(DirectionEJ);
    EXPECT_TRUE(view().runCommand(CommandId::Settings));
    EXPECT_THAT(pages, ElementsAre("フォント", "配色", "システム共通"));
    EXPECT_EQ(application->settings.backupInterval, 17);
    // The handler adds to the same list each time, so the pages of the first dialog have to go
    // before the second one opens.
    pages.clear();
    EXPECT_TRUE(view().runCommand(CommandId::TranslationSettings));
    EXPECT_THAT(pages, ElementsAre("翻訳", "訳の指定", "辞書"));
}

TEST(MemorySearchSettings, KeepWhatTheUserChose)
{
    const platform::TemporaryFolder folder;
    mavoretix::IniAccessor store(folder.path() / "a.ini", "TRANSMEM");
    DdataAppParamTmSearch settings;
    // The file is still empty, so this shows the defaults: exact matches and machine translation,
    // without similar matches.
    settings.LoadTmSearch(store);
    EXPECT_EQ(settings.GetTranOutputKinds(), OutputKind::ExactMatches | OutputKind::MachineTranslation);

    // Any value but zero should count as chosen; saving turns the 5 into a plain 1.
    store.WriteInt("TMSrchNear", 5);
    // Three keywords are announced, but the second is missing. It is skipped and leaves no empty
    // entry between the others.
    store.WriteInt("KeywordCount", 3);
    store.WriteString("Keyword01", "new");
    store.WriteString("Keyword03", "old");
    settings.LoadTmSearch(store);
    EXPECT_TRUE(settings.GetTranOutputKinds() & OutputKind::SimilarMatches);
    EXPECT_THAT(settings.keywords, ElementsAre("new", "old"));
    settings.SaveTmSearch(store);
    EXPECT_EQ(store.GetInt("TMSrchNear"), 1);
    // The stored count is now 2, so the old Keyword03 is not read although it is still in the
    // file.
    settings.LoadTmSearch(store); // a third keyword is still there
    EXPECT_THAT(settings.keywords, ElementsAre("new", "old"));
}

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    // Qt WebEngine has to be set up before the application object exists, so this cannot move
    // below the next line. That one QApplication then serves all tests, however often they start
    // the editor.
    platform::prepareWebEngine();
    const QApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
