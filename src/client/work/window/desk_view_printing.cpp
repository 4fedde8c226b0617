// How a document gets from its window onto paper.
#include "client/work/window/desk_view.h"

#include "client/file/window/print_dialog.h"
#include "client/file/window/printer_choice.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/work/print/window/preview_view.h"
#include "client/work/print/window/print_job.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"
#include "platform/window/wait_cursor.h"

// Works on the active pane, so there must be one. A frame without a document gives an empty title
// and path instead of failing.
PrintedDocument CqvDeskView::printedDocument(const QPrinter& printer) const
{
    const FrameDocument* document = frame().document();
    const platform::WaitCursor wait;
    return {active->model(), printSettings(services.settings()), document ? document->title() : QString(),
            document ? document->path() : platform::Path(), printer};
}

// Else the user learns why not.
bool CqvDeskView::isPrintable(const PrintedDocument& document)
{
    // No pages can have two causes. With room on the paper the text itself is empty; without it
    // the margins have used the paper up, and the message has to say so.
    if (document.pageCount() > 0)
        return true;
    TRACE_LINE(TraceLevel::Warning, "印刷するページがない");
    if (document.hasRoom())
        CmsgApi::instance().Display(window(), MessageKind::Box | MessageKind::Warning,
                                    u"印刷する文がありません。");
    else
        CmsgApi::instance().Display(window(), MessageKind::Box | MessageKind::Error,
                                    MessageId::MarginsTooLarge);
    return false;
}

// The direct command asks nothing, unless it is a file that has to get a name.
void CqvDeskView::print(CommandId id)
{
    PrinterChoice& choice = *services.printerChoice();
    QPrinter printer(QPrinter::HighResolution);
    choice.applyTo(printer);
    if (const FrameDocument* document = frame().document())
        printer.setDocName(document->title()); // in the printer's queue, and proposed for a file
    // Dialogs and message boxes run an event loop of their own, in which this view can be
    // destroyed. After them, members may be touched only if this pointer still holds.
    const QPointer<CqvDeskView> alive(this);   // the program lives on meanwhile
    printing = true;
    const bool asks = id == CommandId::Print || printer.outputFormat() == QPrinter::PdfFormat;
    // The order counts: the dialog runs first, and only then is the view looked at again, before
    // anything below uses it.
    if ((!asks || choosePages(printer)) && alive) {
        // Kept before the page check, so the chosen printer is remembered even if nothing gets
        // printed.
        choice.takeFrom(printer);
        const PrintedDocument document = printedDocument(printer); // perhaps on other paper
        if (isPrintable(document))
            printDocument(window(), document, printer);
    }
    if (alive)
        printing = false;
}

bool CqvDeskView::choosePages(QPrinter& printer)
{
    const PrintedDocument document = printedDocument(printer);
    if (!isPrintable(document))
        return false;
    CfilePrintDlg dialog(printer, window());
    // Both pairs run from 1 to the last page: a document of 12 pages gets 1 to 12 twice.
    dialog.SetPageRange(1, document.pageCount(), 1, document.pageCount());
    if (dialog.exec() != QDialog::Accepted)
        return false;
    // From here on only the printer is used, no member, since the view may have gone during
    // exec().
    PrinterChoice::useWholePage(printer);
    return true;
}

void CqvDeskView::showPreview()
{
    QPrinter printer(QPrinter::HighResolution);
    services.printerChoice()->applyTo(printer);
    // On the heap because the preview takes it over and goes on using it after this method has
    // returned.
    std::unique_ptr<const PrintedDocument> document(new PrintedDocument(printedDocument(printer)));
    if (!isPrintable(*document))
        return;
    // Only the page is set anew, to the one with the topmost visible sentence. Everything else is
    // as the last preview left it.
    lastPreview.page = document->pageOf(active->GetTopSentence());
    auto* preview = new CqvDeskPreviewView(frame(), std::move(document), printer, lastPreview);
    // With this view as context the connection ends with it, so the lambda cannot run on a
    // destroyed view.
    connect(preview, &CqvDeskPreviewView::closed, this, [this, preview] {
        lastPreview = preview->state();
        printing = false;
        mainFrame().ShowIdleText();
        TRACE_LINE(TraceLevel::Information, "CqvDeskView::OnEndPrintPreview() プレビュー終了");
    });
    // Stays set after the return, until the preview reports that it has closed.
    printing = true;
    frame().showView(preview);
    preview->setFocus();
}
