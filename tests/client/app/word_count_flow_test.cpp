// The word count, in the whole editor.
#include "client/tool/count/window/word_count_dialog.h"
#include "platform/window/command_ids.h"
#include "platform/window/report_list.h"
#include "tests/client/app/editor_fixture.h"

#include <QClipboard>
#include <QPushButton>

using platform::control;
using platform::Dialog;

namespace {

// Runs the word count on one open document, then on two files added from its dialog. The rows are
// checked inside the scripted answer, as the dialog is up only then; the message boxes and the
// clipboard are checked after the command.
class WordCountFlowTest : public EditorTest
{};

TEST_F(WordCountFlowTest, OpenDocumentsAndFilesAreCounted)
{
    CqvDeskDoc& document = openText("open.txt", "One two three. Four five.\n");
    const Path file = write("file.txt", "Six seven.\n"), broken = write("broken.erh", "x");
    script.answerDialog(commandNumber(CommandId::WordCount), [&](Dialog& dialog) {
        const QAbstractItemModel& rows =
            *control<platform::ReportList>(dialog, WordCountDialog::List)->model();
        // One row for the document and one for the total, which stays last as files are added.
        EXPECT_EQ(rows.rowCount(), 2);
        script.answerFiles({file, broken});
        control<QPushButton>(dialog, WordCountDialog::Add)->click();
        EXPECT_EQ(rows.rowCount(), 4);
        EXPECT_EQ(rows.index(1, 2).data().toString(), u"2"_qs);
        EXPECT_NE(rows.index(2, 4).data().toString(), QString());
        // Five words of the document plus two of file.txt; broken.erh has a message in its row and
        // adds no words.
        EXPECT_EQ(rows.index(3, 2).data().toString(), u"7"_qs) << "the total";
        control<QPushButton>(dialog, WordCountDialog::Copy)->click();
        return false;
    });
    EXPECT_TRUE(run(document, CommandId::WordCount));
    EXPECT_TRUE(script.boxes.empty()) << "the list tells what went wrong";
    EXPECT_TRUE(QApplication::clipboard()->text().contains(u"合計\t3\t7\t"_qs));
}

} // namespace
