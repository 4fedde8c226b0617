/*
 * Narrows Qt's print dialog through its options; SetPageRange() then sets the pages allowed, the
 * range proposed and a single copy.
 */
#include "client/file/window/print_dialog.h"

#include <QPrinter>

CfilePrintDlg::CfilePrintDlg(QPrinter& printer, QWidget* owner) : QPrintDialog(&printer, owner)
{
    setOption(PrintSelection, false);
    setOption(PrintCurrentPage, false);
    setOption(PrintPageRange);
    setOption(PrintCollateCopies);
}

void CfilePrintDlg::SetPageRange(int from, int to, int minimum, int maximum)
{
    setMinMax(minimum, maximum);
    setFromTo(from, to);
    printer()->setCopyCount(1);
}
