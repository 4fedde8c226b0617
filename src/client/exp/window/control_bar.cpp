/*
 * Draws the caption of a docked pane by hand and leaves a floating one to Qt. The side where the
 * pane docks decides whether the caption is upright, and DrawCaption() reads that back from the
 * style option.
 */
#include "client/exp/window/control_bar.h"

#include <QPainter>
#include <QStyle>
#include <QStyleOptionDockWidget>

CexpControlBar::CexpControlBar(int number, const QString& title, QWidget* mainWindow)
    : QDockWidget(title, mainWindow)
{
    // QMainWindow saves and restores the places of dock widgets by object name, so the number must
    // be unique and stay the same.
    setObjectName(QString::number(number));
    connect(this, &QDockWidget::dockLocationChanged, this, [this](Qt::DockWidgetArea side) {
        setFeatures(features().setFlag(DockWidgetVerticalTitleBar,
                                       side == Qt::TopDockWidgetArea || side == Qt::BottomDockWidgetArea));
    });
}

void CexpControlBar::paintEvent(QPaintEvent* event)
{
    if (isFloating())
        QDockWidget::paintEvent(event);
    else
        DrawCaption();
}

// The buttons are widgets of their own.
void CexpControlBar::DrawCaption()
{
    QStyleOptionDockWidget option;
    initStyleOption(&option);
    QPainter painter(this);
    const QRect strip = option.rect.adjusted(1, 1, -2, -2);
    painter.fillRect(strip, palette().button());
    painter.setPen(palette().color(QPalette::Dark));
    // The four lines stop one pixel short of the corners, which makes these look rounded.
    painter.drawLine(strip.left() + 1, strip.top(), strip.right() - 1, strip.top());
    painter.drawLine(strip.left() + 1, strip.bottom(), strip.right() - 1, strip.bottom());
    painter.drawLine(strip.left(), strip.top() + 1, strip.left(), strip.bottom() - 1);
    painter.drawLine(strip.right(), strip.top() + 1, strip.right(), strip.bottom() - 1);

    constexpr int fontSize = 8, margin = 4;
    // Set before the text is shortened, since fontMetrics() measures with the painter's current
    // font.
    painter.setFont(QFont(u"MS UI Gothic"_qs, fontSize));
    painter.setPen(palette().color(QPalette::ButtonText));
    QRect room = style()->subElementRect(QStyle::SE_DockWidgetTitleBarText, &option, this);
    if (option.verticalTitleBar) { // upwards
        // After the turn x runs up the strip from its lower end, so a room of 20 by 100 becomes
        // one of 100 by 20 at the origin.
        painter.translate(room.bottomLeft());
        painter.rotate(-90);
        room = QRect(QPoint(), room.size().transposed());
    }
    room.adjust(margin, 0, -margin, 0);
    painter.drawText(room, Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine,
                     painter.fontMetrics().elidedText(option.title, Qt::ElideRight, room.width()));
}
