/*
 * Shows one or two sheets of a printed document in a graphics scene measured in printer pixels.
 * show() rebuilds the scene from a PreviewState and sets scale and scroll position; a Sheet calls
 * PrintedDocument::paint when Qt needs its picture. The sheets refer back to the view for the
 * document and the paper size.
 */
#include "client/work/print/window/preview_pages.h"

#include <QGraphicsItem>
#include <QScrollBar>
#include <QStyleOptionGraphicsItem>

#include <cmath>

namespace {

constexpr double ZoomStep = 1.7;
constexpr double Margin = 0.02; // around a sheet, of its height

} // namespace

class PreviewPages::Sheet : public QGraphicsItem
{
public:
    Sheet(const PreviewPages& pages, int number) : pages(pages), number(number)
    {
        setCacheMode(DeviceCoordinateCache); // scrolling paints no text
    }
    QRectF boundingRect() const override { return pages.paper; }
    void paint(QPainter* painter, const QStyleOptionGraphicsItem*, QWidget*) override
    {
        painter->setClipRect(pages.paper);
        painter->fillRect(pages.paper, Qt::white);
        // Width 0 is one pixel on the screen at whatever zoom.
        painter->setPen(QPen(Qt::darkGray, 0));
        painter->drawRect(pages.paper);
        // The document counts from the corner of the printable area, the sheet from that of the
        // paper.
        painter->translate(pages.printable.topLeft());
        pages.document->paint(*painter, number);
    }

private:
    const PreviewPages& pages;
    const int number;
};

PreviewPages::PreviewPages(std::unique_ptr<const PrintedDocument> shown, const QPrinter& printer,
                           QWidget* parent)
    : QGraphicsView(parent), document(std::move(shown)),
      paper(printer.pageLayout().fullRectPixels(printer.resolution())),
      printable(printer.pageLayout().paintRectPixels(printer.resolution()))
{
    setScene(new QGraphicsScene(this));
    setBackgroundBrush(palette().brush(QPalette::Dark));
    setDragMode(ScrollHandDrag);
    setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
}

void PreviewPages::show(const PreviewState& state)
{
    // As in a book: the first page stands alone, on the right.
    const int first = state.hasTwoPages ? state.page & ~1 : state.page;
    const int places = state.hasTwoPages ? 2 : 1;
    const double margin = paper.height() * Margin;
    // The scene owns its sheets and deletes them here.
    scene()->clear();
    for (int place = 0; place < places; ++place) {
        // In pairs, page 5 gives 4 and 5. Page 1 gives 0 and 1: there is no page 0, so its place
        // on the left stays empty.
        if (const int page = first + place; 1 <= page && page <= pageCount()) {
            auto* sheet = new Sheet(*this, page);
            sheet->setPos(place * (paper.width() + margin), 0);
            scene()->addItem(sheet);
        }
    }
    // Covers both places even if one is empty, which keeps a lone first page on the right and the
    // scale the same when turning.
    const QRectF all = QRectF(0, 0, places * (paper.width() + margin) - margin, paper.height())
                           .adjusted(-margin, -margin, margin, margin);
    setSceneRect(all);
    fitInView(all, Qt::KeepAspectRatio);
    // fitInView sets the scale anew, so zooming does not add up over calls. Step 0 is the fitted
    // size, step 2 is 1.7 * 1.7 = 2.89 times that.
    const double zoom = std::pow(ZoomStep, state.zoom);
    scale(zoom, zoom);
    centerOn(all.center());
    // centerOn has set the middle of the height as well; reading starts at the top.
    verticalScrollBar()->setValue(verticalScrollBar()->minimum());
}
