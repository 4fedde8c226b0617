// Sends pages to a printer, or into a PDF file, while a window shows how far it has come.
#pragma once

#include "client/work/print/window/printed_document.h"

// The pages that the printer is set to. Tells the user of failures. A PDF file takes the place of an old one
// only when it is complete.
void printDocument(QWidget* owner, const PrintedDocument& document, QPrinter& printer);

// Every page, without a window. False: the printer has failed, or `goOn` has said no.
using PageProgress = std::function<bool(int done, int pages)>;
[[nodiscard]] bool paintPages(const PrintedDocument& document, QPrinter& printer,
                              const PageProgress& goOn = {});
// The pages that the printer is set to, into its queue: all of them or none.
[[nodiscard]] bool printPages(const PrintedDocument& document, const QPrinter& printer,
                              const PageProgress& goOn = {});
