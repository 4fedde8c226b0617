// The sheets of a print preview: one, or two that face each other. Only what is looked at gets painted, so a
// long document is there as soon as a short one.
#pragma once

#include "client/work/print/window/preview_state.h"
#include "client/work/print/window/printed_document.h"

#include <QGraphicsView>

#include <memory>

class PreviewPages : public QGraphicsView
{
    Q_OBJECT
public:
    // `document` was laid out for `printer`.
    PreviewPages(std::unique_ptr<const PrintedDocument> document, const QPrinter& printer, QWidget* parent);

    int pageCount() const { return document->pageCount(); }
    // The top of the sheets that hold its page.
    void show(const PreviewState& state);

private:
    class Sheet;
    const std::unique_ptr<const PrintedDocument> document;
    const QRectF paper, printable; // in pixels of the printer
};
