// Painting, the caret, and what the pane's logic asks of its window.
#include "client/edit/window/edit_pane_widget.h"

#include "client/edit/window/desktop_palette.h"
#include "client/edit/window/row_painter.h"
#include "platform/window/command_bars.h"
#include "platform/window/fonts.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethod>
#include <QMimeData>
#include <QPaintEvent>
#include <QScrollBar>
#include <QStyleHints>
#include <QtEndian>

namespace {

// The width is in pixels, the interval in milliseconds: held outside the text, a drag repeats ten
// times a second.
constexpr int caretWidth = 2, dragInterval = 100;
// The flag travels under this name beside the plain text. Reading and writing share it, and must
// go on doing so.
const QString flagFormat = u"application/x-qetazembratclipflag"_qs;

} // namespace

// The members are built in the order of their declaration: fonts before edit, as the pane may ask
// its window for measurements, and edit before input, which is given it.
EditPaneWidget::EditPaneWidget(QWidget* view, PaneOwner& owner)
    : QAbstractScrollArea(view), fonts(std::make_unique<PaneFonts>()), edit(*this, owner), input(edit)
{
    setFrameShape(QFrame::NoFrame);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    setFocusPolicy(Qt::StrongFocus);
    setAttribute(Qt::WA_InputMethodEnabled);
    // Qt no longer clears the background, so the painting has to cover what it is asked to
    // repaint.
    viewport()->setAttribute(Qt::WA_OpaquePaintEvent);
    // Hover and the cursor's shape need mouse moves without a pressed button too.
    viewport()->setMouseTracking(true);

    // This signal tells of the user's actions only. A setValue from setScrollBar does not raise
    // it, so the pane's own scrolling does not come back as a command.
    connect(verticalScrollBar(), &QScrollBar::actionTriggered, this, &EditPaneWidget::onScrollBarAction);
    dragTimer.setInterval(dragInterval);
    connect(&dragTimer, &QTimer::timeout, this, [this] { input.OnDrag(mouse.x(), mouse.y()); });
    // Several caretMoved calls in a row restart the same single shot and end in one placeCaret.
    caretTimer.setSingleShot(true);
    connect(&caretTimer, &QTimer::timeout, this, &EditPaneWidget::placeCaret);
    connect(&blinkTimer, &QTimer::timeout, this, &EditPaneWidget::blink);
}

// Defined here because the header only declares PaneFonts, and deleting it needs the whole type.
EditPaneWidget::~EditPaneWidget() = default;

int EditPaneWidget::lineHeight() const
{
    return fonts->lineHeight();
}

const QFont& EditPaneWidget::textFont(bool japanese) const
{
    return fonts->font(japanese ? PaneFont::Japanese : PaneFont::European);
}

const TextMeasurer& EditPaneWidget::measurer() const
{
    return *fonts;
}

void EditPaneWidget::setFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                              bool condenseLines)
{
    fonts->set(japanese, european, condenseLines);
}

SystemColours EditPaneWidget::systemColours() const
{
    return systemColoursOf(palette());
}

// Painting

void EditPaneWidget::paintEvent(QPaintEvent* event)
{
    // Without a document, or while redrawing is locked, the rows cannot be relied on, so nothing
    // is drawn.
    if (!isReady())
        return;
    QPainter painter(viewport());
    const CeditNDispPair& display = edit.display();
    const PaneLayout& layout = display.layout();
    const std::vector<CeditNDispPair::Row>& rows = display.rows();
    RowPainter rowPainter(painter, layout, *fonts, edit.colours().systemColours().line);
    // Only the rows touched by the damaged area are pictured, and no further than the last one
    // there is.
    const int last = std::min(int(rows.size()) - 1, layout.rowAt(event->rect().bottom()));
    for (int row = layout.rowAt(event->rect().top()); row <= last; ++row) {
        const RowPicture picture = pictureOf(display, edit.model(), edit.colours(), rows[std::size_t(row)]);
        if (row == 0)
            rowPainter.paintMargin(picture);
        rowPainter.paint(picture, layout.rowTop(row));
    }
    // Drawn last, or the rows would cover it.
    if (caretIsOn && !caret.isEmpty())
        painter.fillRect(caret, palette().color(QPalette::Text));
}

// Both ends are included: rows 2 to 3 reach from the top of row 2 to that of row 4. From row 0 on,
// the margin above it is repainted too.
void EditPaneWidget::repaintRows(int first, int last)
{
    const PaneLayout& layout = edit.display().layout();
    const int top = first ? layout.rowTop(first) : 0;
    viewport()->update(0, top, layout.width, layout.rowTop(last + 1) - top);
}

void EditPaneWidget::resizeEvent(QResizeEvent*)
{
    edit.Resize(viewport()->width(), viewport()->height());
}

void EditPaneWidget::showEvent(QShowEvent* event)
{
    QAbstractScrollArea::showEvent(event);
    edit.Resize(viewport()->width(), viewport()->height()); // it may have no document when it got its size
}

void EditPaneWidget::changeEvent(QEvent* event)
{
    if (event->type() == QEvent::PaletteChange && edit.exists()) {
        // The pane keeps its own copy of these colours, so they are replaced before the repaint.
        edit.colours().setSystemColours(systemColours());
        repaintAll();
    }
    QAbstractScrollArea::changeEvent(event);
}

// The caret

void EditPaneWidget::caretMoved()
{
    caretTimer.start(0); // the rows may still be changing
}

void EditPaneWidget::placeCaret()
{
    // The old place is marked for repainting before the rectangle is forgotten, or a stale caret
    // would stay on the screen. From here on an empty rectangle means no caret, as without focus
    // or during a press.
    viewport()->update(caret);
    caret = {};
    if (!isReady())
        return;
    const CeditNDispPair& display = edit.display();
    const auto point = display.PosToPoint(display.caretOnScreen());
    // One pixel to the left, so that the bar of two pixels straddles the gap between the
    // characters.
    if (point && hasFocus() && !input.isPressed())
        caret = QRect(qRound(point->x) - 1, point->y, caretWidth, fonts->lineHeight());
    // A caret that has just moved is visible at once, whatever the phase of its blinking.
    caretIsOn = true;
    // The flash time covers on and off together: 1000 ms means a change every 500. Zero or less
    // means no blinking, and 1 would halve to a timer of 0 that fires without pause.
    if (const int flash = QGuiApplication::styleHints()->cursorFlashTime(); flash > 1 && !caret.isEmpty())
        blinkTimer.start(flash / 2);
    else
        blinkTimer.stop();
    viewport()->update(caret);
    if (hasFocus()) { // Qt does not notice when the windows around this one have moved it
        const QPoint place = mapTo(window(), QPoint());
        QGuiApplication::inputMethod()->setInputItemTransform(
            QTransform::fromTranslate(place.x(), place.y()));
    }
    // Makes the input method ask again where the caret is, so its windows can follow.
    updateMicroFocus();
    platform::CommandBars::updateSoon(); // the status line tells where the caret is
}

void EditPaneWidget::blink()
{
    caretIsOn = !caretIsOn;
    viewport()->update(caret);
}

// The scroll bar counts what the pane tells it to

void EditPaneWidget::setScrollBar(int position, int last)
{
    // Only the latest values are kept; showChanges applies them when it is switched on again.
    if (!showsChanges) {
        laterScrollBar = {position, last};
        return;
    }
    QScrollBar* bar = verticalScrollBar();
    // Positions count from 1, so even an empty text keeps the range 1 to 1. The range goes first
    // because setValue clamps to the one in force.
    bar->setRange(1, std::max(1, last));
    bar->setPageStep(std::max(1, edit.display().layout().rowCount() / 2));
    bar->setValue(position);
}

void EditPaneWidget::showChanges(bool on)
{
    // Set before setScrollBar is called below, which would otherwise store the values again
    // instead of showing them. The exchange empties the store, so they are applied once.
    showsChanges = on;
    viewport()->setUpdatesEnabled(on);
    if (const auto bar = on ? std::exchange(laterScrollBar, std::nullopt) : std::nullopt)
        setScrollBar(bar->first, bar->second);
}

// Qt calls this after moving the slider but before taking over its value, so setting the slider
// position here decides where the bar ends up. The pane scrolls by its own measure, and the bar is
// then set to the result.
void EditPaneWidget::onScrollBarAction(int action)
{
    QScrollBar* bar = verticalScrollBar();
    if (edit.owner().isTranslating()) { // the translation scrolls
        bar->setSliderPosition(edit.GetScrollPosition());
        return;
    }
    switch (action) {
    case QAbstractSlider::SliderSingleStepAdd:
        edit.ScrollRows(1);
        break;
    case QAbstractSlider::SliderSingleStepSub:
        edit.ScrollRows(-1);
        break;
    case QAbstractSlider::SliderPageStepAdd:
        edit.ScrollPage(1);
        break;
    case QAbstractSlider::SliderPageStepSub:
        edit.ScrollPage(-1);
        break;
    default:
        // Dragging and jumps arrive here with the position the user wants. The slider is left
        // where it is, so it does not slip away from the mouse.
        input.OnScrollBar(bar->sliderPosition());
        return;
    }
    bar->setSliderPosition(edit.GetScrollPosition());
}

// Services

PaneWindow::Modifiers EditPaneWidget::pressedModifiers() const
{
    const Qt::KeyboardModifiers keys = QGuiApplication::keyboardModifiers();
    return {keys.testFlag(Qt::ControlModifier), keys.testFlag(Qt::ShiftModifier)};
}

void EditPaneWidget::showWaitCursor(bool on)
{
    waits = on;
    // Uses the last known mouse position, so the shape changes without waiting for a move.
    showCursorAt(mouse);
}

void EditPaneWidget::showCursorAt(QPointF point)
{
    const PaneRegion region =
        edit.exists() ? edit.display().layout().regionAt(point.x()) : PaneRegion::Outside;
    // Being busy goes before the region, so the wait cursor shows everywhere in the pane.
    const bool isBusy = waits || (edit.exists() && edit.owner().isTranslating());
    viewport()->setCursor(isBusy                          ? Qt::WaitCursor
                          : isText(region)                ? Qt::IBeamCursor
                          : region == PaneRegion::Outside ? Qt::ArrowCursor
                                                          : Qt::PointingHandCursor);
}

void EditPaneWidget::preferJapaneseInput(bool japanese)
{
    if (japaneseInput == japanese)
        return;
    japaneseInput = japanese;
    // Qt then asks inputMethodQuery for the hints again, which depend on the value just set.
    QGuiApplication::inputMethod()->update(Qt::ImHints);
    emit inputLanguageChanged(japanese);
}

std::optional<model::ClipboardContent> EditPaneWidget::readClipboard() const
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData();
    if (!data || !data->hasText())
        return std::nullopt;
    model::ClipboardContent content{data->text().toStdU16String(), {}};
    // A flag of another size than two bytes is ignored and the text is taken without it.
    if (const QByteArray flag = data->data(flagFormat); flag.size() == sizeof(std::uint16_t))
        content.flag = qFromLittleEndian<std::uint16_t>(flag.data());
    return content;
}

bool EditPaneWidget::writeClipboard(const model::ClipboardContent& content)
{
    auto data = std::make_unique<QMimeData>();
    data->setText(QString::fromStdU16String(content.text));
    if (content.flag) {
        QByteArray flag(sizeof(std::uint16_t), 0);
        // A fixed byte order, the same as in readClipboard: 0x0102 is stored as 02 01.
        qToLittleEndian(*content.flag, flag.data());
        data->setData(flagFormat, flag);
    }
    // The clipboard takes ownership, hence the release.
    QGuiApplication::clipboard()->setMimeData(data.release());
    return true;
}
