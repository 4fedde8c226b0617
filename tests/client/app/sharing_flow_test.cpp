// Dictionaries and memories that go into a shared folder and come back changed, in the whole editor.
#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/memory_commands.h"
#include "client/frames/option_dialogs.h"
#include "client/opt/window/dictionary_page.h"
#include "client/opt/window/option_sheet.h"
#include "client/tool/sharing/file_page.h"
#include "client/tool/sharing/sharing_pages.h"
#include "outside/dictionary/dictionary_file.h"
#include "platform/bus/bus.h"
#include "platform/system/network_paths.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/notices.h"
#include "platform/window/stored_text.h"
#include "tests/client/app/editor_fixture.h"

#include <QComboBox>
#include <QPushButton>
#include <QTabBar>
#include <QTabWidget>
#include <gmock/gmock.h>

using namespace model;
using enum CommandId;
using dictionary::DictionaryFile;
using platform::control;
using platform::Dialog;
using platform::DlgSetItemText;
using platform::ReportList;
using testing::HasSubstr;

namespace {

// The first number in each row is the dialog that answerDialog() waits for; the others are
// controls inside it.
constexpr int OperationDialog = 828, ExecuteButton = 6538, OperationTabs = 6327;
constexpr int ListDialog = 824, ListOfFiles = 6556, TargetBox = 6558;
constexpr int MemorySheet = 3013, MemoryList = 1044, MemoryOperation = 1095;

// The share is a plain local folder that the editor reaches as //office/group, so tests can look
// at the files directly or change them as a colleague would. Dialogs are nested: a settings sheet
// is answered by pressing a button that opens the operation dialog, whose answer must already be
// queued by answerMove().
class SharingFlowTest : public EditorTest
{
protected:
    SharingFlowTest()
    {
        // `share` is a member with an initialiser, so it has its value before this body runs.
        std::filesystem::create_directory(share);
        EXPECT_TRUE(platform::setNetworkShare("//office/group", share));
    }

    static void press(const QWidget& window, int id)
    {
        // A click on a disabled button does nothing in Qt. The check makes that a failure here
        // instead of a missing effect later.
        auto* button = control<QPushButton>(window, id);
        ASSERT_TRUE(button->isEnabled()) << id;
        button->click();
    }
    // In the dialog for the files, which opens next.
    void answerOperation(int page, const std::function<void(Dialog&)>& user)
    {
        // The page and the function are copied, because the dialog opens after this call has
        // returned.
        script.answerDialog(OperationDialog, [page, user](Dialog& dialog) {
            control<QTabWidget>(dialog, OperationTabs)->setCurrentIndex(page);
            user(dialog);
            press(dialog, ExecuteButton);
            // Executing closes the dialog when it succeeds, so its result tells whether the
            // operation went through.
            return dialog.result() == QDialog::Accepted;
        });
    }
    void answerMove(const QString& name)
    {
        // Moving asks for confirmation; the answer has to be ready before the operation is
        // executed.
        script.answerBox(platform::BoxButton::Yes);
        answerOperation(0, [name](Dialog& dialog) {
            control<QAbstractButton>(dialog, CfileOperationFilePage::MoveRadio)->click();
            // The user types backslashes while the share was registered with slashes. Both must
            // lead to the same folder.
            DlgSetItemText(&dialog, CfileOperationFilePage::FolderBox, u"\\\\office\\group"_qs);
            DlgSetItemText(&dialog, CfileOperationFilePage::NameBox, name);
        });
    }
    // On the dictionary page, which the user then leaves without OK.
    static void operateOnDictionary(CqvDeskDoc& document, platform::ScriptedDialogs& script)
    {
        // Read before the sheet opens, because the operation may give the dictionary another name.
        const QString name = platform::toQString(writable(document).GetDictName());
        script.answerDialog(CoptOptionPropertySheet::Number, [&](Dialog& sheet) {
            auto* list = control<ReportList>(sheet, CoptDictPage::ActiveList);
            // Goes down the list until the selected row shows the name, so the dictionary has to
            // be among the active ones.
            for (int row = 0; list->model()->index(list->currentRow(), 0).data() != name; ++row)
                list->setCurrentRow(row);
            press(sheet, CoptDictPage::ActiveOperationButton);
            // The sheet is left without OK, yet the move has been carried out and must remain in
            // force.
            return false;
        });
        document.frame()->mainFrame().options().editTranslation(true);
    }
    static std::string translated(CqvDeskDoc& document)
    {
        EXPECT_TRUE(run(document, TranslateAll));
        EXPECT_TRUE(isDone(document));
        // The document holds code page 932, while the texts expected in this file are UTF-8.
        return platform::toUtf8(
            platform::fromCp932(text(document).GetDisplayText(atSentence(1), Side::Target)));
    }
    static const CMorvaneDataDict& writable(CqvDeskDoc& document)
    {
        // Looked up anew at each call, so after a move it describes the dictionary in its new
        // place.
        return *document.frame()->documentSettings()->dictionaries.active.GetWriteUserDicInfo();
    }
    static void addWord(const Path& file, const char* word, const char* translation)
    {
        // The file is open for writing only within this function, so the editor can use it
        // afterwards.
        const auto dictionary = DictionaryFile::open(file.string(), DictionaryFile::Access::Write);
        ASSERT_TRUE(dictionary &&
                    dictionary->put(dictionary::Entry{.headword = word, .translation = translation}));
    }

    const Path share = folder.path() / "share";
};

TEST_F(SharingFlowTest, ADictionaryGoesIntoTheShareAndTheWordsOfOthersComeBack)
{
    CqvDeskDoc& document = openText("a.txt", "The frobnicator has a grozzle.");
    const Path former = writable(document).GetFile(DirectionEJ);
    // Added before the move, this word shows later that the content has come along.
    addWord(former, "frobnicator", "調整装置");
    answerMove(u"用語"_qs);
    operateOnDictionary(document, script);
    // The file keeps its name in the share; the new name 用語 is stored inside it.
    const Path master = share / former.filename();
    ASSERT_TRUE(std::filesystem::exists(master));
    EXPECT_FALSE(std::filesystem::exists(former));
    EXPECT_EQ(DictionaryFile::open(master.string(), DictionaryFile::Access::Read)->name(), "用語");
    EXPECT_EQ(writable(document).GetDictName(), platform::toCp932(u"用語").text);
    // The open document must use the dictionary from its new place without being opened again.
    EXPECT_THAT(translated(document), HasSubstr("調整装置"));

    // Written past the editor, as someone else in the group would do it. The editor has to
    // discover the change by itself.
    addWord(master, "grozzle", "歯車");
    script.answerDialog(ListDialog, [&](Dialog& dialog) {
        const auto& files = *control<ReportList>(dialog, ListOfFiles)->model();
        // Reads the mark from the list each time it is called, since it turns from ○ to -- once
        // the file has been read.
        const auto changed = [&] { return files.index(0, 3).data().toString(); };
        EXPECT_EQ(files.rowCount(), 1);
        EXPECT_EQ(files.index(0, 4).data().toString(), folderText("//office/group" / former.stem()));
        EXPECT_EQ(changed(), u"○"_qs);
        platform::DlgComboSetCurSel(&dialog, TargetBox, 1);
        press(dialog, Dialog::ok);
        EXPECT_EQ(changed(), u"--"_qs);
        EXPECT_FALSE(control<QPushButton>(dialog, Dialog::ok)->isEnabled()) << "nothing has changed";
        return false;
    });
    ASSERT_TRUE(application->runCommand(CheckSharedFiles));
    EXPECT_EQ(script.boxes.back().text, u"共有ファイルの読み込みが完了しました。"_qs);
    EXPECT_THAT(translated(document), HasSubstr("歯車"));

    // The next start still knows where it is.
    start();
    EXPECT_THAT(translated(openText("b.txt", "The grozzle is new.")), HasSubstr("歯車"));
}

// The other edition has the old copies open.
TEST_F(SharingFlowTest, ReadingSharedFilesClosesThemInTheOtherEdition)
{
    // A second bus in the same process plays the other edition. It listens before the command
    // runs, or the message could be missed.
    platform::Bus other(u"other"_qs);
    QStringList heard;
    QObject::connect(&other, &platform::Bus::received, [&](const QString& name) { heard << name; });
    ASSERT_TRUE(application->runCommand(ReloadSharedFiles));
    // Waits at most 200 times 10 milliseconds, about two seconds, and stops at the first message.
    for (int tries = 0; tries < 200 && heard.isEmpty(); ++tries)
        QTest::qWait(10);
    EXPECT_TRUE(heard.contains(QString::fromLatin1(platform::Broadcast::closeUserDictionaries)));
}

TEST_F(SharingFlowTest, AMemoryMovedIntoTheShareIsFoundAtOnceUnderItsNewName)
{
    CqvDeskDoc& document = openText("a.txt", "The dog waits.");
    text(document).SetText(atSentence(1), Side::Target, platform::toCp932(u"犬は待っている。").text,
                           Action::New);
    // Accepts the dialog that registering opens. The pair of sentences then goes into the memory,
    // which gives the move below something to carry.
    script.answerDialog(797, [](Dialog&) { return true; });
    ASSERT_TRUE(run(document, RegisterSentencesInBatch));

    answerMove(u"仲間のメモリ"_qs);
    QString name, place;
    script.answerDialog(MemorySheet, [&](Dialog& sheet) {
        sheet.findChild<QTabWidget*>()->setCurrentIndex(2);
        auto* memories = control<ReportList>(sheet, MemoryList);
        memories->setCurrentRow(0);
        // Returns after the nested operation dialog has closed, so the list can be read straight
        // afterwards.
        press(sheet, MemoryOperation);
        // Read while the sheet is still open: the list must show the new name without being opened
        // again.
        name = memories->model()->index(0, 0).data().toString();
        return false;
    });
    ASSERT_TRUE(run(document, MemorySettings));
    EXPECT_EQ(name, u"仲間のメモリ"_qs);
    // The name shown to the user has changed, but the file is still called user.ty3.
    EXPECT_TRUE(std::filesystem::exists(share / "user.ty3"));

    CqvDeskDoc& next = openText("b.txt", "The dog waits.");
    // The same English sentence in another document must bring back exactly the stored
    // translation.
    EXPECT_EQ(translated(next), "犬は待っている。");
    // The text alone does not tell where it came from, so the origin bits of the sentence are
    // compared too.
    EXPECT_EQ(text(next).GetSentFlags(atSentence(1)) & SentenceFlag::OriginMask, 0x200);

    // New entries go to the group.
    CqvDeskDoc& more = openText("c.txt", "The fox sleeps.");
    text(more).SetText(atSentence(1), Side::Target, platform::toCp932(u"狐は寝ている。").text, Action::New);
    // An answer serves for one dialog, so the second registration needs its own.
    script.answerDialog(797, [](Dialog&) { return true; });
    ASSERT_TRUE(run(more, RegisterSentencesInBatch));
    EXPECT_THAT(read(share / "user.ty3"), HasSubstr("The fox sleeps."));
}

} // namespace
