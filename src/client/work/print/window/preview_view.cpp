/*
 * Puts a bar of buttons above the preview pages and keeps the state that they show. Buttons and
 * keys change page, zoom or the number of sheets in `shown`, then apply() hands it to PreviewPages
 * and brings the bar into line. Printing and closing go through ClosePreview, which gives the
 * frame back to the document's view. The first apply() comes from showEvent, after the constructor
 * has made the buttons.
 */
#include "client/work/print/window/preview_view.h"

#include "client/frames/child_frame.h"
#include "client/work/print/window/preview_pages.h"
#include "platform/window/accelerators.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/keys.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QTimer>

#include <algorithm>

namespace {

enum Control : int {
    CloseButton = 58112,
    PagesButton = 58113,
    NextButton = 58114,
    PreviousButton = 58115,
    PrintButton = 58116,
    ZoomInButton = 58117,
    ZoomOutButton = 58118,
};

// Only keys run these as commands.
constexpr CommandId Close{CloseButton}, NextPage{NextButton}, PreviousPage{PreviousButton};

// The same range that PreviewState gives for its zoom.
constexpr int MostZoom = 2;

} // namespace

CqvDeskPreviewView::CqvDeskPreviewView(CqvDeskChildFrame& frame,
                                       std::unique_ptr<const PrintedDocument> document,
                                       const QPrinter& printer, const PreviewState& state)
    : FrameView(frame), shown(state), pages(new PreviewPages(std::move(document), printer, this))
{
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->setSpacing(0);
    // Must come before the first apply(): makeBar sets the button pointers that updateBar uses,
    // and they have no value until then.
    column->addWidget(makeBar());
    column->addWidget(pages, 1);
    // Focus given to this view lands on the pages, so the arrow keys scroll them.
    setFocusProxy(pages);

    namespace Key = platform::VirtualKey;
    platform::setAccelerators(this,
                              {{platform::packKey(Key::Escape), Close},
                               {platform::packKey(Key::PageDown), NextPage},
                               {platform::packKey(Key::PageUp), PreviousPage}},
                              [this] { return this; });
}

int CqvDeskPreviewView::pageCount() const
{
    return pages->pageCount();
}

std::span<const CommandTarget::Entry> CqvDeskPreviewView::commands() const
{
    // Static, because the span returned merely points to it.
    static const Entry table[] = {
        on(CommandId::Print, &CqvDeskPreviewView::closeAndRun),
        on(Close, &CqvDeskPreviewView::ClosePreview),
        on(NextPage, &CqvDeskPreviewView::turnOn),
        on(PreviousPage, &CqvDeskPreviewView::turnBack),
    };
    return table;
}

QWidget* CqvDeskPreviewView::makeBar()
{
    auto* bar = new QWidget(this);
    auto* row = new QHBoxLayout(bar);
    row->setContentsMargins(4, 4, 4, 4);
    // Returns the button, so that those whose state changes can be kept for updateBar. `run` is a
    // method of this view or a lambda.
    const auto add = [&](int id, const QString& text, auto run) {
        auto* button = platform::numbered(id, new QPushButton(text, bar));
        // Reached with Tab, but a click leaves the focus where it was, on the pages as a rule.
        button->setFocusPolicy(Qt::TabFocus);
        row->addWidget(button);
        connect(button, &QPushButton::clicked, this, run);
        return button;
    };
    add(PrintButton, u"印刷(&P)..."_qs, [this] { closeAndRun(CommandId::Print); });
    add(commandNumber(CommandId::PageSetup), u"ページ設定(&S)..."_qs,
        [this] { runCommand(CommandId::PageSetup); });
    next = add(NextButton, u"次ページ(&N)"_qs, &CqvDeskPreviewView::turnOn);
    previous = add(PreviousButton, u"前ページ(&V)"_qs, &CqvDeskPreviewView::turnBack);
    // Without a text here: updateBar names it after what a click would do.
    onePageOrTwo = add(PagesButton, {}, [this] { showTwoPages(!shown.hasTwoPages); });
    zoomIn = add(ZoomInButton, u"拡大(&I)"_qs, [this] { zoomBy(1); });
    zoomOut = add(ZoomOutButton, u"縮小(&O)"_qs, [this] { zoomBy(-1); });
    add(CloseButton, u"閉じる(&C)"_qs, &CqvDeskPreviewView::ClosePreview);
    row->addStretch(1);
    row->addWidget(place = new QLabel(bar));
    return bar;
}

void CqvDeskPreviewView::ClosePreview()
{
    // Sent before the frame lets go of the view, so that a directly connected receiver can still
    // read state().
    emit closed();
    frame().closeView(this);
}

void CqvDeskPreviewView::closeAndRun(CommandId id)
{
    // The frame is fetched first, since this view is on its way out after ClosePreview. What
    // window.view() returns then is the document's view, and the command runs there.
    CqvDeskChildFrame& window = frame();
    ClosePreview();
    if (FrameView* document = window.view())
        document->runCommand(id);
}

void CqvDeskPreviewView::turn(int by)
{
    // With two sheets a step is two pages: from 5, which shows 4 and 5, to 7, which shows 6 and 7.
    // Back from 2 would be 0 and becomes 1. The upper bound is at least 1, because std::clamp
    // needs bounds in order even when there are no pages.
    shown.page = std::clamp(shown.page + by * (shown.hasTwoPages ? 2 : 1), 1, std::max(pageCount(), 1));
    apply();
}

void CqvDeskPreviewView::zoomBy(int steps)
{
    shown.zoom = std::clamp(shown.zoom + steps, 0, MostZoom);
    apply();
}

void CqvDeskPreviewView::showTwoPages(bool on)
{
    shown.hasTwoPages = on;
    apply();
}

void CqvDeskPreviewView::apply()
{
    // Both halves read `shown`, so whoever changes it has to call this afterwards.
    pages->show(shown);
    updateBar();
}

void CqvDeskPreviewView::updateBar()
{
    const int count = pageCount();
    // Page 4 in pairs stands beside 5, so 5 is the last one shown and in a document of 5 pages
    // there is no next. Page 1 gives 1, as it stands alone.
    const int lastShown = shown.hasTwoPages ? shown.page | 1 : shown.page; // the first page stands alone
    next->setEnabled(lastShown < count);
    previous->setEnabled(shown.page > 1);
    onePageOrTwo->setEnabled(count > 1);
    onePageOrTwo->setText(shown.hasTwoPages ? u"1ページ(&1)"_qs : u"2ページ(&2)"_qs);
    zoomIn->setEnabled(shown.zoom < MostZoom);
    zoomOut->setEnabled(shown.zoom > 0);
    // Names the page of the state, not the pair: with 4 and 5 on view it may be either.
    place->setText(u"%1 / %2 ページ"_qs.arg(shown.page).arg(count));
}

// The sheets are laid out once the window has its size.
void CqvDeskPreviewView::showEvent(QShowEvent* event)
{
    FrameView::showEvent(event);
    // A delay of 0 runs it after the events that are already waiting. With `this` as context the
    // call is dropped if the view is gone by then.
    QTimer::singleShot(0, this, &CqvDeskPreviewView::apply);
}

void CqvDeskPreviewView::resizeEvent(QResizeEvent* event)
{
    FrameView::resizeEvent(event);
    // The sheets are fitted to the new size, which also takes the view back to the top of the
    // page.
    QTimer::singleShot(0, this, &CqvDeskPreviewView::apply);
}
