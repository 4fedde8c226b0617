// The import and the export dialog, each played by a user.
#include "dialog_fixture.h"
#include "platform/window/dialog.h"
#include "platform/window/dialog_items.h"
#include "platform/window/report_list.h"
#include "transmem/dialogs/exchange_dialogs.h"
#include "transmem/dialogs/memory_dialogs.h"

#include <QComboBox>
#include <QLineEdit>
#include <QProgressBar>
#include <QThread>

using namespace mavo;
using platform::Dialog;
using platform::DlgGetItemText;
using platform::DlgSetItemText;

namespace {

// Start also stops a run while it lasts, and Close is disabled meanwhile.
constexpr int Start = 1, Close = 2;

// Runs a whole import or export inside its modal dialog: a test passes a function that plays the
// user, and it is called while the dialog is open. The dialog always ends as cancelled, since the
// work is done by its Start button and not by confirming.
class ExchangeTest : public DialogTest
{
protected:
    platform::Path writeLines(const std::string& name, int first, int count) const
    {
        std::string lines;
        // From 0 with a count of 3 come the tab-separated pairs "Sentence 0" to "Sentence 2", each
        // with its 文 and number.
        for (int i = first; i < first + count; ++i)
            lines += "Sentence " + std::to_string(i) + "\t文" + std::to_string(i) + "\n";
        EXPECT_FALSE(platform::replaceFile(path(name), lines));
        return path(name);
    }

    void import(std::function<void(Dialog&)> play)
    {
        user.answerDialog(171, [&](Dialog& dialog) {
            EXPECT_TRUE(isEnabled(dialog, 1112)) << "a memory in use is proposed";
            // Switches the target from the list of memories in use to a file named in 1109, which
            // most import tests need.
            platform::control<QAbstractButton>(dialog, 1106)->click();
            play(dialog);
            return false; // closed at the end
        });
        ShowTmImportDialog(nullptr, importSetting, memories);
    }
    void exportMemory(std::function<void(Dialog&)> play)
    {
        user.answerDialog(172, [&](Dialog& dialog) {
            play(dialog);
            return false;
        });
        // Each export gets fresh settings, so nothing carries over from an earlier one; an import
        // shares `importSetting` with the test, which can look at what was remembered.
        ShowTmExportDialog(nullptr, std::make_shared<TmExportSetting>(), memories);
    }
    // Until it says how it ended.
    std::vector<std::u16string> run(Dialog& dialog)
    {
        // Messages must be empty at this point, or the first wait ends before the work does. The
        // message may come while Close is still disabled, hence the second wait; told() then
        // empties the record for the next run.
        press(dialog, Start);
        waitUntil([&] { return !messages.shown().empty(); });
        waitUntil([&] { return isEnabled(dialog, Close); });
        QThread::msleep(20); // the worker's last step
        return told();
    }
    void choose(Dialog& dialog, int button, const platform::Path& file)
    {
        // The file dialog opens inside the click, so its answer has to be queued first.
        user.answerFiles({file});
        press(dialog, button);
    }

    const std::shared_ptr<TmImportSetting> importSetting = std::make_shared<TmImportSetting>();
    std::shared_ptr<TmMemorySettings> memories; // the user's memory
    void SetUp() override
    {
        DialogTest::SetUp();
        // Made here and not as an initializer, because its constructor reads the stored list,
        // which has to wait for the base SetUp.
        memories = std::make_shared<TmMemorySettings>();
    }
};

} // namespace

TEST_F(ExchangeTest, WhatIsKnownOfAFileIsChosenForTheUser)
{
    ASSERT_FALSE(platform::replaceFile(path("a.TMX"), "<tmx version='1.4'>文</tmx>"));
    ASSERT_FALSE(platform::replaceFile(path("b.txt"), "a\tb"));
    // Same content as b.txt, so only the ending can make the difference between a known and an
    // unknown format.
    ASSERT_FALSE(platform::replaceFile(path("b.odd"), "a\tb"));
    import([&](Dialog& dialog) {
        EXPECT_FALSE(isEnabled(dialog, 1128));
    EXPECT_EQ(platform::control<QWidget>(dialog, 1103)->nextInFocusChain(),
              platform::control<QWidget>(dialog, 1127));
    // The ending is recognised in capitals too, and it brings format, encoding and description
    // with it.
    choose(dialog, 1103, path("a.TMX"));
    EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1127), u"TMX (バージョン 1.1 ～ 1.4)"_qs);
    EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1128), u"UTF-8"_qs);
    EXPECT_TRUE(isEnabled(dialog, 1128));
    EXPECT_EQ(DlgGetItemText(&dialog, 1104), u"Translation Memory eXchange Version 1.1 - 1.4 Format"_qs);
    choose(dialog, 1103, path("b.odd"));
    EXPECT_FALSE(isEnabled(dialog, 1128)) << "no format can be told";
    choose(dialog, 1103, path("b.txt"));
    EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1127), u"TSV (タブ区切り)"_qs);
    // No file is queued this time, so the dialog is cancelled: the name stays, and the dialog had
    // opened at that file.
    press(dialog, 1103); // and cancelled
    EXPECT_EQ(DlgGetItemText(&dialog, 1102).toStdString(), path("b.txt").string());
    EXPECT_EQ(user.fileDialogs.back().start, path("b.txt"));
    choose(dialog, 1110, makeMemory("m"));
    EXPECT_EQ(DlgGetItemText(&dialog, 1111), u"[m] [0 件] Zembrat Translation Memory Version 3"_qs);
    // A target that does not exist yet is accepted silently.
    choose(dialog, 1110, path("new.ty3"));
    EXPECT_TRUE(told().empty()) << "an import makes it";
});
}

TEST_F(ExchangeTest, ATypedNameSaysWhatAChosenOneDoes)
{
    const auto write = [](Dialog& dialog, int id, const platform::Path& text) {
        // Selecting everything first makes the insertion replace the old name, and Return then
        // commits it as a user would.
        auto* box = platform::control<QLineEdit>(dialog, id);
        box->selectAll();
        box->insert(QString::fromStdString(text.string()));
        type(*box, Qt::Key_Return);
    };
    import([&](Dialog& dialog) {
        write(dialog, 1102, writeLines("a.tsv", 0, 3));
    write(dialog, 1109, path("new.ty3"));
    EXPECT_THAT(run(dialog), testing::ElementsAre(u"3 件をインポートしました。"));
    // A wrong encoding is set on purpose; naming another source has to work it out anew.
    platform::DlgComboSetCurSel(&dialog, 1128, 0);
    write(dialog, 1102, writeLines("b.tsv", 0, 3));
    EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1128), u"UTF-8"_qs) << "or its texts are garbled";
});
exportMemory([&](Dialog& dialog) {
    write(dialog, 1109, path("a.tmx"));
    // The user picks version 1.4. Another .tmx name leaves that choice alone, since it fits the
    // ending, while .csv forces a change of format.
    platform::DlgComboSetCurSel(&dialog, 1129, 1);
    write(dialog, 1109, path("b.tmx"));
    EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1129), u"TMX バージョン 1.4 形式"_qs);
    write(dialog, 1109, path("b.csv"));
    EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1129), u"CSV カンマ区切り形式"_qs);
});
}

TEST_F(ExchangeTest, RefusesWhatCannotBeImported)
{
    import([&](Dialog& dialog) {
        platform::control<QAbstractButton>(dialog, 1107)->click();
    EXPECT_FALSE(isEnabled(dialog, 1109));
    EXPECT_TRUE(isEnabled(dialog, 1112));
    // Target and source are now both unusable, and the missing target is reported first. Once a
    // file is the target, the same Start reports the source.
    platform::control<platform::ReportList>(dialog, 1112)->setCurrentRow(-1);
    DlgSetItemText(&dialog, 1102, u"/nowhere.tmx"_qs);
    press(dialog, Start);
    EXPECT_THAT(told(), testing::ElementsAre(u"インポート先翻訳メモリが指定されていません。"));
    platform::control<QAbstractButton>(dialog, 1106)->click();
    press(dialog, Start);
    EXPECT_THAT(told(), testing::ElementsAre(u"指定されたインポート元ファイルは存在しません。/nowhere.tmx"));
});
// Neither failed Start reached the settings, so the source is still the folder it began with.
EXPECT_EQ(importSetting->ImportSrcFileName.Get(), TmSetting::GetInstance().GetUserDictionaryFolder())
    << "only what was begun is remembered";
}

TEST_F(ExchangeTest, AsksAboutEqualEntriesAndRemembersAnAnswerForOneImport)
{
    const auto source = writeLines("a.txt", 0, 5);
    int asked = 0;
    const auto answer = [&](TmOverwriteAnswer wanted) {
        // `wanted` is captured by value because the function runs long after answer() has
        // returned; the counter is shared by reference.
        user.answerDialog(166, [&, wanted](Dialog& dialog) {
            ++asked;
            EXPECT_TRUE(DlgGetItemText(&dialog, 1067).contains(u"Sentence"_qs));
            press(dialog, int(wanted));
            return true;
        });
    };
    import([&](Dialog& dialog) {
        choose(dialog, 1103, source);
    DlgSetItemText(&dialog, 1109, QString::fromStdString(path("new").string()));
    EXPECT_THAT(run(dialog), testing::ElementsAre(u"5 件をインポートしました。"));
    EXPECT_EQ(DlgGetItemText(&dialog, 1111), u"[new] [5 件] Zembrat Translation Memory Version 3"_qs);
    EXPECT_TRUE(isEnabled(dialog, 1128));
    EXPECT_EQ(asked, 0);
    // All five entries exist by now. The first is skipped, and the answer for the second also
    // covers the other three, so 4 are imported after two questions.
    answer(TmOverwriteAnswer::Skip);
    answer(TmOverwriteAnswer::OverwriteAll);
    EXPECT_THAT(run(dialog), testing::ElementsAre(u"4 件をインポートしました。"));
    // The third import asks again, which shows that OverwriteAll ended with the second. One
    // SkipAll then settles all five entries, making three questions in total.
    answer(TmOverwriteAnswer::SkipAll);
    EXPECT_THAT(run(dialog), testing::ElementsAre(u"0 件をインポートしました。"));
    EXPECT_EQ(asked, 3);
});
EXPECT_EQ(importSetting->ImportSrcFileFormatType.Get(), TmImportFileFormat::Tsv);
// Overwriting replaced entries instead of adding them, so there are still five.
EXPECT_EQ(allEntries("new").size(), 5u);
}

TEST_F(ExchangeTest, TellsOfLinesThatAreNoPairs)
{
    // The second line opens a quote that never ends and the fourth has no second column. The open
    // quote must not swallow the line after it: "Three" still counts, which gives two imported and
    // two left out, with the first of those quoted.
    ASSERT_FALSE(platform::replaceFile(path("a.csv"), "One,一\n\"Never closed,二\nThree,三\nonly one\n"));
    import([&](Dialog& dialog) {
        choose(dialog, 1103, path("a.csv"));
    DlgSetItemText(&dialog, 1109, QString::fromStdString(path("new").string()));
    EXPECT_THAT(run(dialog), testing::ElementsAre(
                                 u"2 件をインポートしました。\r\n2 件は対訳文として読み取れず、除かれました。"
                                 u"\r\n最初のもの: \"Never closed,二"));
});
}

TEST_F(ExchangeTest, TheButtonThatBeganAnImportStopsIt)
{
    // Long enough for the import to be still running when the button is pressed again.
    const auto source = writeLines("long.tsv", 0, 50000);
    import([&](Dialog& dialog) {
        choose(dialog, 1103, source);
    DlgSetItemText(&dialog, 1109, QString::fromStdString(path("long.ty3").string()));
    press(dialog, Start);
    const auto* progress = platform::control<QProgressBar>(dialog, 1066);
    // Waiting for progress makes sure that entries are already being read when the stop comes.
    waitUntil([&] { return progress->value() > 0; });
    EXPECT_EQ(DlgGetItemText(&dialog, Start), u"中断(&A)"_qs);
    EXPECT_FALSE(isEnabled(dialog, Close));
    EXPECT_FALSE(isEnabled(dialog, 1102));
    press(dialog, Start);
    waitUntil([&] { return isEnabled(dialog, Close); });
    // Below 100 the import really ended early, and did not just finish before the stop.
    EXPECT_LT(progress->value(), 100);
    EXPECT_THAT(told(), testing::ElementsAre(u"翻訳メモリのインポートを中断しました。"));
    EXPECT_EQ(DlgGetItemText(&dialog, Start), u"開始(&B)"_qs);
});
}

TEST_F(ExchangeTest, EnterAndEscapeNeitherBeginNorClose)
{
    import([&](Dialog& dialog) {
        // The dialog has to be visible at first, or isVisible could not show that a key closed it.
        dialog.show();
    for (const int id : {1102, Start})
        for (const auto key : {Qt::Key_Return, Qt::Key_Escape})
            type(*platform::control<QWidget>(dialog, id), key);
    EXPECT_TRUE(dialog.isVisible());
    EXPECT_TRUE(told().empty());
});
}

TEST_F(ExchangeTest, ExportsAMemoryInUse)
{
    const auto entries = memoryOf("m", {{u"Yes", u"はい"}, {u"No", u"いいえ"}});
    memories->Add(DescribeTmMemory(file("m")));
    const auto target = path("out.TMX");
    exportMemory([&](Dialog& dialog) {
        EXPECT_EQ(platform::DlgComboGetCurText(&dialog, 1129), u"TMX バージョン 1.1 形式"_qs);
        // Rows follow the order of `memories`, so the memory added last is in the last row.
        platform::control<platform::ReportList>(dialog, 1117)->setCurrentRow(int(memories->Count()) - 1);
        EXPECT_EQ(DlgGetItemText(&dialog, 1118), u"[m] [2 件] Zembrat Translation Memory Version 3"_qs);
        choose(dialog, 1110, target);
        platform::DlgComboSetCurSel(&dialog, 1129, 1);
        platform::DlgComboSelectString(&dialog, 1130, u"UTF-16"_qs);
        EXPECT_THAT(run(dialog), testing::ElementsAre(u"2 件をエクスポートしました。"));
        // The target is now the user's own memory file; the single message is the refusal to write
        // there.
        DlgSetItemText(&dialog, 1109, QString::fromStdString(userMemory().string()));
        EXPECT_EQ(run(dialog).size(), 1u) << "never over a memory";
    });
    std::string written;
    ASSERT_FALSE(platform::readFile(target, written));
    // These two bytes are the byte order mark of little-endian UTF-16.
    EXPECT_TRUE(written.starts_with("\xFF\xFE"));
}

TEST_F(ExchangeTest, AnExportTellsWhatItsEncodingLacks)
{
    // Code page 932 lacks ö, ß and this wave dash (U+301C), which makes three; the curly quotes
    // and the kanji are in it.
    memoryOf("m", {{u"Größe 〜", u"“大きさ”"}, {u"Go", u"行く"}});
    memories->Add(DescribeTmMemory(file("m")));
    exportMemory([&](Dialog& dialog) {
        platform::control<platform::ReportList>(dialog, 1117)->setCurrentRow(int(memories->Count()) - 1);
        choose(dialog, 1110, path("out.csv"));
        platform::DlgComboSetCurSel(&dialog, 1129, 3);
        platform::DlgComboSelectString(&dialog, 1130, u"Shift-JIS"_qs);
        EXPECT_THAT(run(dialog),
                    testing::ElementsAre(u"2 件をエクスポートしました。\r\n選択した文字コードにない 3 "
                                         u"文字を、似た文字または「?」に置き換えました。"));
        // The same entries in the same dialog lose nothing in UTF-8, so the note about replaced
        // characters disappears.
        platform::DlgComboSelectString(&dialog, 1130, u"UTF-8"_qs);
        EXPECT_THAT(run(dialog), testing::ElementsAre(u"2 件をエクスポートしました。"));
    });
}

TEST_F(ExchangeTest, ATypedExportNameGetsItsEndingAndReplacesNothingUnasked)
{
    memoryOf("m", {{u"Yes", u"はい"}});
    memories->Add(DescribeTmMemory(file("m")));
    exportMemory([&](Dialog& dialog) {
        platform::control<platform::ReportList>(dialog, 1117)->setCurrentRow(int(memories->Count()) - 1);
        // ".2026" looks like an ending but is none the export knows, so ".tmx" is added after it
        // and does not replace it.
        DlgSetItemText(&dialog, 1109, QString::fromStdString(path("顧客.2026").string()));
        EXPECT_THAT(run(dialog), testing::ElementsAre(u"1 件をエクスポートしました。"));
        EXPECT_TRUE(exists(path("顧客.2026.tmx")));

        // A bare name has no folder, and the file lands beside the others of this test.
        DlgSetItemText(&dialog, 1109, u"beside"_qs);
        EXPECT_THAT(run(dialog), testing::ElementsAre(u"1 件をエクスポートしました。"));
        EXPECT_TRUE(exists(path("beside.tmx")));
        // A folder as target is refused. Only the start of the message is compared, as the rest
        // depends on where the test runs.
        DlgSetItemText(&dialog, 1109, QString::fromStdString(path("").parent_path().string()));
        EXPECT_THAT(run(dialog), testing::ElementsAre(testing::Truly([](const std::u16string& text) {
                        return text.starts_with(u"エクスポート先にフォルダ");
                    })));

        ASSERT_FALSE(platform::replaceFile(path("old.tmx"), "old"));
        // "old" becomes "old.tmx" before the check for an existing file, so the question does
        // come.
        DlgSetItemText(&dialog, 1109, QString::fromStdString(path("old").string()));
        user.answerBox(platform::BoxButton::No);
        // Not run(), which waits for a message: after a No there is none, and it would never
        // return.
        press(dialog, Start);
        std::string kept;
        EXPECT_FALSE(platform::readFile(path("old.tmx"), kept));
        EXPECT_EQ(kept, "old");
        EXPECT_TRUE(isEnabled(dialog, Close));
    });
}
