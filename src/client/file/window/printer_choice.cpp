/*
 * Carries printer and paper from one QPrinter to the next: takeFrom() remembers them, applyTo()
 * sets them.
 */
#include "client/file/window/printer_choice.h"

#include <QPrinterInfo>

void PrinterChoice::applyTo(QPrinter& printer) const
{
    const QPrinterInfo chosen =
        name.isEmpty() ? QPrinterInfo::defaultPrinter() : QPrinterInfo::printerInfo(name);
    // A remembered printer that is gone gives a null info, as does a missing default; both lead to
    // PDF.
    if (isFile || chosen.isNull())
        printer.setOutputFormat(QPrinter::PdfFormat);
    else
        printer.setPrinterName(chosen.printerName());
    if (paper) {
        printer.setPageSize(paper->pageSize());
        printer.setPageOrientation(paper->orientation());
    }
    // Comes last, because the smallest margins depend on printer, paper and orientation.
    useWholePage(printer);
}

void PrinterChoice::useWholePage(QPrinter& printer)
{
    const QPageLayout layout = printer.pageLayout();
    printer.setPageMargins(layout.minimumMargins(), layout.units());
}

void PrinterChoice::choose(const QString& printer)
{
    name = printer;
    isFile = false;
}

void PrinterChoice::takeFrom(const QPrinter& printer)
{
    isFile = printer.outputFormat() == QPrinter::PdfFormat;
    name = isFile ? QString() : printer.printerName();
    paper = printer.pageLayout();
}
