// Chooses the printer, the size of its paper and how the paper lies.
#pragma once

#include "client/file/window/printer_choice.h"
#include "platform/window/dialog.h"

class QComboBox;
class QRadioButton;

class PrinterSetupDialog : public platform::Dialog
{
    Q_OBJECT
public:
    PrinterSetupDialog(PrinterChoice& choice, QWidget* owner);
    void accept() override;

private:
    void usePrinter();
    void fillPapers();

    PrinterChoice& choice;
    QPrinter printer{QPrinter::HighResolution};
    QComboBox *printers, *papers;
    QRadioButton *upright, *across;
};
