/*
 * Paints the chosen pages of a document into a PDF file, which either becomes the user's file or
 * goes to the printer's queue. printDocument picks the way by whether the printer has an output
 * file name, and shows progress and errors. Both ways share paintPages and the check for a
 * complete file, and neither passes a file on before both have succeeded.
 */
#include "client/work/print/window/print_job.h"

#include "client/file/window/print_queue.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/window/progress.h"

#include <QPageRanges>

#include <algorithm>

using platform::Path;

namespace {

std::vector<int> wantedPages(const PrintedDocument& document, const QPrinter& printer)
{
    const QPageRanges ranges = printer.pageRanges();
    // Ranges count only if the user chose them. Of 5 pages, a range of 2 to 4 gives 2, 3, 4, or 4,
    // 3, 2 with the last page first. A range beyond the end gives no pages, which paintPages
    // reports as a failure.
    const bool isAll = printer.printRange() != QPrinter::PageRange || ranges.isEmpty();
    std::vector<int> pages;
    for (int page = 1; page <= document.pageCount(); ++page) {
        if (isAll || ranges.contains(page))
            pages.push_back(page);
    }
    if (printer.pageOrder() == QPrinter::LastPageFirst)
        std::ranges::reverse(pages);
    return pages;
}

// A full disk cuts the file off, and the library says nothing.
bool isComplete(const Path& pdf)
{
    // A PDF file ends with this mark; 16 bytes leave room for a line break behind it.
    constexpr std::size_t ending = 16;
    return platform::InputFile(pdf).end(ending).find("%%EOF") != std::string::npos;
}

bool paintFile(const PrintedDocument& document, QPrinter& printer, const Path& target,
               const PageProgress& goOn)
{
    // Painting goes to a temporary path beside the real name, which is taken over by commit() at
    // the very end. A stop or failure before that leaves an old file as it was.
    platform::AtomicFile file(target);
    if (file.error())
        return false;
    printer.setOutputFileName(QString::fromStdString(file.temporaryPath().string()));
    printer.setOutputFormat(QPrinter::PdfFormat); // the name does not tell it
    const bool isDone = paintPages(document, printer, goOn) && isComplete(file.temporaryPath());
    return isDone && !file.commit();
}

} // namespace

bool paintPages(const PrintedDocument& document, QPrinter& printer, const PageProgress& goOn)
{
    const std::vector<int> pages = wantedPages(document, printer);
    QPainter painter;
    if (pages.empty() || !painter.begin(&printer))
        return false;
    for (std::size_t i = 0; i < pages.size(); ++i) {
        // begin() has already opened the first page, so newPage() is for the later ones. goOn is
        // asked before a page is painted and gets the number of finished ones: 0 of 12 at first.
        if ((i > 0 && !printer.newPage()) || (goOn && !goOn(int(i), int(pages.size())))) {
            printer.abort();
            return false;
        }
        document.paint(painter, pages[i]);
    }
    // end() comes first, since it finishes the output; errors from that show up in the state
    // afterwards.
    return painter.end() && printer.printerState() != QPrinter::Error;
}

// The printer gets the document only when it is complete: the library would send it what was painted until
// the user stopped, and never says that a job was refused.
bool printPages(const PrintedDocument& document, const QPrinter& printer, const PageProgress& goOn)
{
    platform::TemporaryFolder folder;
    const Path file = folder.newFile("document", ".pdf");
    QPrinter paper;
    paper.setOutputFormat(QPrinter::PdfFormat);
    paper.setOutputFileName(QString::fromStdString(file.string()));
    // The document was laid out for the resolution and page layout of `printer`. The PDF must have
    // the same ones, or the text would stand in other places and sizes.
    paper.setResolution(printer.resolution());
    paper.setPageLayout(printer.pageLayout());
    paper.setColorMode(printer.colorMode());
    paper.setPrintRange(printer.printRange());
    paper.setPageRanges(printer.pageRanges());
    // In this order: painting closes the file, then its end is checked, then it is queued.
    return paintPages(document, paper, goOn) && isComplete(file) && sendToQueue(file, printer);
}

void printDocument(QWidget* owner, const PrintedDocument& document, QPrinter& printer)
{
    platform::ProgressDialog window(owner, {.title = u"印刷"_qs, .message = u"印刷しています..."_qs});
    // A stop by the user and a failure both come back as false. This tells them apart, so that
    // stopping brings no error message.
    bool isStopped = false;
    const PageProgress report = [&](int done, int pages) {
        // Shows the page in work: 0 done of 12 reads as 1 / 12.
        isStopped = !window.report(done, pages, u"%1 / %2 ページ"_qs.arg(done + 1).arg(pages));
        return !isStopped;
    };
    // Read before paintFile, which sets the printer to a temporary name; the message below needs
    // the real one.
    const Path file = printer.outputFileName().toStdString();
    const bool isDone =
        file.empty() ? printPages(document, printer, report) : paintFile(document, printer, file, report);
    if (isDone || isStopped)
        return;
    if (file.empty())
        CmsgApi::instance().Display(owner, MessageKind::Box | MessageKind::Error,
                                    u"印刷できませんでした。プリンタの状態を確認してください。");
    else
        CmsgApi::instance().Display(owner, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved,
                                    {file});
}
