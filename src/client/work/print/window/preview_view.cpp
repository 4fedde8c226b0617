#include "client/work/print/window/preview_view.h"

#include "client/frames/child_frame.h"
#include "platform/window/accelerators.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog.h"
#include "platform/window/keys.h"

#include <QGraphicsItem>
#include <QGraphicsView>
#include <QHBoxLayout>
#include <QLabel>
#include <QPrintPreviewWidget>
#include <QPushButton>
#include <QScrollBar>
#include <QTimer>

#include <algorithm>
#include <cmath>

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

constexpr int MostZoom = 2;
constexpr double ZoomStep = 1.7;

} // namespace

CqvDeskPreviewView::CqvDeskPreviewView(CqvDeskChildFrame& frame, std::unique_ptr<QPrinter> onPrinter,
                                       PaintPages paint, const PreviewState& state)
    : FrameView(frame), printer(std::move(onPrinter)), shown(state),
      pages(new QPrintPreviewWidget(printer.get(), this))
{
    connect(pages, &QPrintPreviewWidget::paintRequested, this, std::move(paint));
    connect(pages, &QPrintPreviewWidget::previewChanged, this, [this] {
        if (!isApplying)
            shown.page = pages->currentPage();
        updateBar();
    });
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->setSpacing(0);
    column->addWidget(makeBar());
    column->addWidget(pages, 1);
    setFocusProxy(pages);

    namespace Key = platform::VirtualKey;
    platform::setAccelerators(this,
                              {{platform::packKey(Key::Escape), Close},
                               {platform::packKey(Key::PageDown), NextPage},
                               {platform::packKey(Key::PageUp), PreviousPage}},
                              [this] { return this; });
}

CqvDeskPreviewView::~CqvDeskPreviewView()
{
    delete pages; // before its printer
}

std::span<const CommandTarget::Entry> CqvDeskPreviewView::commands() const
{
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
    const auto add = [&](int id, const QString& text, auto run) {
        auto* button = platform::numbered(id, new QPushButton(text, bar));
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
    emit closed();
    frame().closeView(this);
}

void CqvDeskPreviewView::closeAndRun(CommandId id)
{
    CqvDeskChildFrame& window = frame();
    ClosePreview();
    if (FrameView* document = window.view())
        document->runCommand(id);
}

void CqvDeskPreviewView::turn(int by)
{
    shown.page =
        std::clamp(shown.page + by * (shown.hasTwoPages ? 2 : 1), 1, std::max(pages->pageCount(), 1));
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
    isApplying = true;
    pages->setViewMode(shown.hasTwoPages ? QPrintPreviewWidget::FacingPagesView
                                         : QPrintPreviewWidget::SinglePageView);
    pages->fitInView();
    if (shown.zoom > 0)
        pages->setZoomFactor(pages->zoomFactor() * std::pow(ZoomStep, shown.zoom));
    pages->setCurrentPage(shown.page);
    scrollToTop();
    isApplying = false;
    updateBar();
}

// An enlarged page would else show its middle.
void CqvDeskPreviewView::scrollToTop()
{
    auto* view = pages->findChild<QGraphicsView*>();
    if (!view || shown.zoom == 0)
        return;
    const QList<QGraphicsItem*> sheets = view->items(view->viewport()->rect().center());
    if (sheets.isEmpty())
        return;
    QScrollBar& bar = *view->verticalScrollBar();
    bar.setValue(bar.value() + view->mapFromScene(sheets.front()->sceneBoundingRect().topLeft()).y());
}

void CqvDeskPreviewView::updateBar()
{
    const int count = pages->pageCount();
    const int lastShown = shown.hasTwoPages ? shown.page | 1 : shown.page; // the first page stands alone
    next->setEnabled(lastShown < count);
    previous->setEnabled(shown.page > 1);
    onePageOrTwo->setEnabled(count > 1);
    onePageOrTwo->setText(shown.hasTwoPages ? u"1ページ(&1)"_qs : u"2ページ(&2)"_qs);
    zoomIn->setEnabled(shown.zoom < MostZoom);
    zoomOut->setEnabled(shown.zoom > 0);
    place->setText(u"%1 / %2 ページ"_qs.arg(shown.page).arg(count));
}

// The pages are painted and laid out once the window has its size.
void CqvDeskPreviewView::showEvent(QShowEvent* event)
{
    FrameView::showEvent(event);
    QTimer::singleShot(0, this, &CqvDeskPreviewView::apply);
}

void CqvDeskPreviewView::resizeEvent(QResizeEvent* event)
{
    FrameView::resizeEvent(event);
    QTimer::singleShot(0, this, &CqvDeskPreviewView::apply);
}
