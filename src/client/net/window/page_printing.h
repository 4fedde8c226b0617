// Pages of the web on paper. The engine writes them as a PDF document, with text as text; the preview shows
// it, and the printer gets it as it is.
#pragma once

#include "platform/files/path.h"
#include "platform/window/dialog.h"

#include <QByteArray>

class QPrinter;

// Into the file or the queue that the printer stands for. The user hears of a failure.
void printPdf(QWidget* owner, const QByteArray& pdf, const QPrinter& printer);

// Everything about the preview ends with it. OK: the user wants to print.
class PagePreview : public platform::Dialog
{
    Q_OBJECT
public:
    PagePreview(QWidget* owner, const QByteArray& pdf);

private:
    platform::TemporaryFolder folder;
};
