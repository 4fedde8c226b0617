// The print dialog: the whole document or a range of its pages, never a selection.
#pragma once

#include <QPrintDialog>

class CfilePrintDlg : public QPrintDialog
{
    Q_OBJECT
public:
    CfilePrintDlg(QPrinter& printer, QWidget* owner);
    void SetPageRange(int from, int to, int minimum, int maximum);
};
