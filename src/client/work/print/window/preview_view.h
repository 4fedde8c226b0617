// Shows pages on the screen as they will be printed, in front of a document's view. Whoever opens it says how
// the pages are painted, and keeps its state for the next time.
#pragma once

#include "client/frames/frame_view.h"
#include "client/work/print/window/preview_state.h"

#include <QPrinter>

#include <functional>
#include <memory>

class QAbstractButton;
class QLabel;
class QPrintPreviewWidget;

class CqvDeskPreviewView : public FrameView
{
    Q_OBJECT
public:
    using PaintPages = std::function<void(QPrinter*)>;
    CqvDeskPreviewView(CqvDeskChildFrame& frame, std::unique_ptr<QPrinter> printer, PaintPages paint,
                       const PreviewState& state);
    ~CqvDeskPreviewView() override;

    const PreviewState& state() const { return shown; }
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
    void scrollToTop();
    void updateBar();

    const std::unique_ptr<QPrinter> printer;
    PreviewState shown;
    QPrintPreviewWidget* pages;
    QAbstractButton *next, *previous, *onePageOrTwo, *zoomIn, *zoomOut;
    QLabel* place;
    bool isApplying = true; // the state comes from here, not from the user
};
