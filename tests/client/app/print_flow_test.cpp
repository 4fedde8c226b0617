// Printing and its preview, in the whole editor.
#include "client/file/window/print_dialog.h"
#include "client/file/window/printer_setup_dialog.h"
#include "client/work/print/window/preview_view.h"
#include "client/work/print/window/print_job.h"
#include "platform/window/command_ids.h"
#include "tests/client/app/editor_fixture.h"

#include <QComboBox>
#include <QPushButton>
#include <QScopeGuard>
#include <QTimer>

using enum CommandId;
using platform::control;
using platform::Dialog;

namespace {

// Prints and previews a document of 200 sentences and judges the result by counting pages in the
// PDF files. The constructor opens the document, so a test begins with it in the editor.
// answerPrintDialog() has to be called before the print dialog blocks the test, because it leaves
// a timer behind that acts as the user. openPreview() swaps the view in the document's frame, and
// shownPreview() finds the present one again.
class PrintFlowTest : public EditorTest
{
protected:
    PrintFlowTest()
    {
        std::string content;
        // The blank line makes a paragraph of each sentence. That spreads the text over more than
        // five pages, which the tests below count on.
        for (int n = 1; n <= Sentences; ++n)
            content += "This is sentence number " + std::to_string(n) + ".\n\n";
        document = &openText("a.txt", content);
    }
    // The next print dialog.
    void answerPrintDialog(const Path& file, int first = 0, int last = 0)
    {
        // The timer belongs to the application, as it has to live on after this function returns.
        // For the same reason the handler copies what it uses. It looks every 10 ms until the
        // print dialog is the active modal window.
        auto* timer = new QTimer(application.get());
        QObject::connect(timer, &QTimer::timeout, timer, [=] {
            auto* dialog = qobject_cast<CfilePrintDlg*>(QApplication::activeModalWidget());
            if (!dialog)
                return;
            // One call answers one dialog. The timer is running its own handler here, so it may
            // not be deleted on the spot.
            timer->deleteLater();
            EXPECT_GT(dialog->maxPage(), 5);
            QPrinter& printer = *dialog->printer();
            EXPECT_FALSE(printer.docName().isEmpty());
            // With a file name set, QPrinter writes to that file and needs no printer.
            printer.setOutputFileName(QString::fromStdString(file.string()));
            // A first page of 0 leaves the range alone, which prints the whole document.
            if (first) {
                printer.setPrintRange(QPrinter::PageRange);
                printer.setFromTo(first, last);
            }
            dialog->done(QDialog::Accepted);
        });
        timer->start(10);
    }
    static int pagesOf(const std::string& pdf)
    {
        int pages = 0;
        // The line break in the search text matters: "/Type /Pages", the node above the pages,
        // would be counted without it. Stepping on by one keeps the same place from being found
        // twice.
        for (std::size_t at = 0; (at = pdf.find("/Type /Page\n", at)) != std::string::npos; ++at)
            ++pages;
        return pages;
    }
    CqvDeskPreviewView* openPreview()
    {
        EXPECT_TRUE(run(*document, PrintPreview));
        auto* preview = shownPreview();
        // A few rounds of events let the work run that the command has left in the queue, so that
        // page count and state can be read.
        for (int i = 0; i < 5; ++i)
            QApplication::processEvents();
        return preview;
    }
    CqvDeskPreviewView* shownPreview() const
    {
        // The result is null while the frame shows another view, such as the one for editing.
        return dynamic_cast<CqvDeskPreviewView*>(document->frame()->view());
    }

    static constexpr int Sentences = 200;
    CqvDeskDoc* document;
};

TEST_F(PrintFlowTest, ADocumentBecomesAPdfFile)
{
    // The second file exists already, so printing to it must replace the old content.
    const Path whole = folder.path() / "whole.pdf", part = write("part.pdf", "an old file");
    answerPrintDialog(whole);
    EXPECT_TRUE(run(*document, Print));
    EXPECT_GT(pagesOf(read(whole)), 5);
    answerPrintDialog(part, 2, 3);
    EXPECT_TRUE(run(*document, Print));
    // Both ends of the range count: from 2 to 3 makes two pages.
    EXPECT_EQ(pagesOf(read(part)), 2);
    EXPECT_FALSE(document->frame()->view()->isPrinting());

    // The folder does not exist, so the file cannot be created. The command itself still succeeds
    // and the failure is told in a box. A count of exactly one also shows that the two good runs
    // above gave none.
    answerPrintDialog(folder.path() / "missing" / "a.pdf");
    EXPECT_TRUE(run(*document, Print));
    ASSERT_EQ(script.boxes.size(), 1u) << "the user learns of failures";
}

TEST_F(PrintFlowTest, TheQueueGetsTheWholeDocumentOrNothing)
{
    // A script called lp takes the place of the system's program. It copies its last argument, the
    // file to print, to sent.pdf. Its last command sets the exit status, which means failure as
    // soon as a file named "refuses" exists.
    const Path sent = folder.path() / "sent.pdf",
               queue = write("lp", "#!/bin/bash\ncp -- \"${@: -1}\" '" + sent.string() + "'\n[ ! -e '" +
                                       folder.path().string() + "/refuses' ]\n");
    std::filesystem::permissions(queue, std::filesystem::perms::owner_all);
    const QByteArray path = qgetenv("PATH");
    // The folder goes to the front of PATH, so this lp is found before another. The guard puts the
    // old value back even when an ASSERT leaves the test early.
    qputenv("PATH", QByteArray::fromStdString(folder.path().string()) + ':' + path);
    const auto restore = qScopeGuard([&] { qputenv("PATH", path); });

    QPrinter printer(QPrinter::HighResolution);
    const PrintedDocument pages(text(*document), printSettings(application->settings), {}, {}, printer);
    ASSERT_GT(pages.pageCount(), 5);
    // The callback returns false once three pages are done, which ends the job. Nothing may have
    // reached the queue by then.
    EXPECT_FALSE(printPages(pages, printer, [](int done, int) { return done < 3; }));
    EXPECT_FALSE(std::filesystem::exists(sent)) << "stopped on the way";

    printDocument(nullptr, pages, printer);
    EXPECT_EQ(pagesOf(read(sent)), pages.pageCount());
    EXPECT_TRUE(script.boxes.empty());
    // From here on the script reports failure, so the same job must now end with one box.
    write("refuses", "x");
    printDocument(nullptr, pages, printer);
    EXPECT_EQ(script.boxes.size(), 1u) << "the user learns of it";
}

TEST_F(PrintFlowTest, ThePreviewOpensAtTheSentenceOnTheScreen)
{
    document->GetEdit()->ScrollToPos({model::atSentence(150), 0, model::Side::Source}, true);
    CqvDeskPreviewView* preview = openPreview();
    ASSERT_TRUE(preview);
    EXPECT_GT(preview->pageCount(), 5);
    const int page = preview->state().page;
    // Sentence 150 of 200 lies about three quarters into the text, so its page must be in the
    // second half.
    EXPECT_GT(page, preview->pageCount() / 2);
    EXPECT_LT(page, preview->pageCount());

    control<QPushButton>(*preview, 58114)->click();
    EXPECT_EQ(preview->state().page, page + 1);
    EXPECT_FALSE(document->GetEdit()) << "nothing edits behind the preview";
    for (const CommandId editing : {Save, PastePreprocessed})
        EXPECT_FALSE(preview->commandState(editing).enabled.value_or(true)) << int(editing);

    // After these two clicks the editing view is back. The next preview is fetched anew and must
    // still have the zoom that was set in this one.
    control<QPushButton>(*preview, 58117)->click();
    control<QPushButton>(*preview, 58112)->click();
    ASSERT_TRUE(document->GetEdit());
    EXPECT_TRUE(*document->frame()->view()->commandState(Print).enabled);
    EXPECT_EQ(openPreview()->state().zoom, 1) << "it is as the user left it";
}

TEST_F(PrintFlowTest, PaperAndPageSetupChangeTheOpenPreview)
{
    CqvDeskPreviewView* preview = openPreview();
    const int before = preview->pageCount();
    // Two dialogs are nested here: the button for page setup opens 728, and its button 6039 opens
    // the printer setup. Both answers have to be ready before the first click.
    script.answerDialog(commandNumber(PrinterSetup), [](Dialog& dialog) {
        auto* papers = control<QComboBox>(dialog, 1137);
        papers->setCurrentIndex(papers->findText(u"A5"_qs));
        // findText() gives -1 when the list has no A5. The index is then -1 as well, and the
        // answer is false.
        return papers->currentIndex() >= 0;
    });
    script.answerDialog(728, [](Dialog& dialog) {
        control<QPushButton>(dialog, 6039)->click();
        return true;
    });
    control<QPushButton>(*preview, commandNumber(PageSetup))->click();
    for (int i = 0; i < 5; ++i)
        QApplication::processEvents();
    // The view is looked up again, as the old pointer need not be the view the frame shows after
    // the change.
    preview = shownPreview();
    ASSERT_TRUE(preview);
    // A smaller sheet holds less text. An unchanged count would mean that the preview kept its old
    // layout.
    EXPECT_GT(preview->pageCount(), before);
    // The window can be closed with it.
    application->mainFrame()->CloseAllSheets();
}

TEST_F(PrintFlowTest, FilesArePrintedFromTheCommandLine)
{
    // The copy has the same 200 sentences, which the check for more than five pages in
    // answerPrintDialog() needs.
    const Path file = write("b.txt", read(document->originalFile())), first = folder.path() / "first.pdf",
               second = folder.path() / "second.pdf";
    script.answerDialog(730, [](Dialog&) { return true; });
    answerPrintDialog(first); // there is no printer
    const std::vector<CqvDeskDoc*> open = application->documents();
    application->openLater({.files = {file}, .prints = true});
    EXPECT_TRUE(QTest::qWaitFor([&] { return std::filesystem::exists(first); }));
    // The file can exist before the document printed from it is closed. One more turn of the event
    // loop comes before the lists are compared.
    QTest::qWait(0);
    EXPECT_EQ(application->documents(), open) << "the user's own stay open";

    script.answerDialog(730, [](Dialog&) { return true; });
    start({.files = {file}, .prints = true});
    // This follows start() so that the timer belongs to the application that does the printing.
    // The window then has to close by itself, as the program was started just to print.
    answerPrintDialog(second);
    EXPECT_TRUE(QTest::qWaitFor([&] { return !application->mainFrame()->isVisible(); }));
    EXPECT_GT(pagesOf(read(second)), 5);
}

} // namespace
