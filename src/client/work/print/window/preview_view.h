// Shows a document's pages on the screen as they will be printed, in front of its view. Whoever opens it keeps
// its state for the next time.
#pragma once

#include "client/frames/frame_view.h"
#include "client/work/print/window/preview_state.h"

#include <memory>

class PreviewPages;
class PrintedDocument;
class QAbstractButton;
class QLabel;
class QPrinter;

class CqvDeskPreviewView : public FrameView
{
    Q_OBJECT
public:
    // `document` was laid out for `printer`.
    CqvDeskPreviewView(CqvDeskChildFrame& frame, std::unique_ptr<const PrintedDocument> document,
                       const QPrinter& printer, const PreviewState& state);

    const PreviewState& state() const { return shown; }
    int pageCount() const;
    // The document's view is back afterwards; this one goes with the next events.
    void ClosePreview();
    void closeAndRun(CommandId id); // in the document's view

signals:
    void closed();

protected:
    std::span<const Entry> commands() const override;
    void showEvent(QShowEvent*) override;
    void resizeEvent(QResizeEvent*) override;

private:
    QWidget* makeBar();
    void turn(int pages);
    void turnOn() { turn(1); }
    void turnBack() { turn(-1); }
    void zoomBy(int steps);
    void showTwoPages(bool on);
    void apply(); // the state
    void updateBar();

    PreviewState shown;
    PreviewPages* pages;
    QAbstractButton *next, *previous, *onePageOrTwo, *zoomIn, *zoomOut;
    QLabel* place;
};
