/*
 * Shows the tabs, finds out what the mouse wants with them and reports it by signals; it neither
 * moves nor closes a tab itself. A drag lives in two numbers: dragged is set on pressing, target
 * follows the mouse, and both are cleared on release or when a tab goes. mayMove has to be set
 * before the first drag, since it is called without a check.
 */
#include "client/exp/window/sheet_tabs.h"

#include "client/exp/sheet_list.h"

#include <QContextMenuEvent>
#include <QMouseEvent>
#include <QStyleOptionTab>
#include <QStylePainter>

#include <utility>

SheetTabs::SheetTabs(QWidget* parent) : QTabBar(parent)
{
    setFocusPolicy(Qt::NoFocus); // the document keeps it
    setExpanding(false);
    setUsesScrollButtons(false);
    setElideMode(Qt::ElideRight);
    setContextMenuPolicy(Qt::DefaultContextMenu);
}

QSize SheetTabs::tabSizeHint(int tab) const
{
    // Only the height comes from the base class; the width depends on the bar's own width and the
    // number of tabs.
    return {tabWidth(width(), count()), QTabBar::tabSizeHint(tab).height()};
}

void SheetTabs::resizeEvent(QResizeEvent* event)
{
    // Makes the base class ask for the widths again.
    setElideMode(elideMode());
    QTabBar::resizeEvent(event);
}

void SheetTabs::paintEvent(QPaintEvent*)
{
    QStylePainter painter(this);
    const auto draw = [&](int tab) {
        QStyleOptionTab option;
        initStyleOption(&option, tab);
        QFont font = this->font();
        font.setBold(tab == currentIndex());
        painter.setFont(font);
        const int room = style()->subElementRect(QStyle::SE_TabBarTabText, &option, this).width();
        // Shortened here with the font that is really drawn, as bold text needs more room. The
        // mnemonic flag makes a doubled ampersand count as the single one that is shown.
        option.text = QFontMetrics(font).elidedText(tabText(tab), elideMode(), room, Qt::TextShowMnemonic);
        painter.drawControl(QStyle::CE_TabBarTab, option);
    };
    for (int tab = 0; tab < count(); ++tab) {
        if (tab != currentIndex())
            draw(tab);
    }
    // The active tab comes last, so that it lies over the edges of its neighbours.
    if (currentIndex() >= 0)
        draw(currentIndex());
    if (target >= 0) {
        painter.setOpacity(0.3);
        painter.fillRect(tabRect(target).adjusted(1, 1, -1, -1), palette().highlight());
    }
}

// Only the active tab can be dragged; pressing another one has activated it, unless its sheet refused.
void SheetTabs::mousePressEvent(QMouseEvent* event)
{
    // The base class goes first, because it may change currentIndex(), which is compared below.
    QTabBar::mousePressEvent(event);
    const int tab = tabAt(event->pos());
    dragged = event->button() == Qt::LeftButton && tab == currentIndex() ? tab : -1;
    setTarget(-1);
}

void SheetTabs::mouseMoveEvent(QMouseEvent* event)
{
    if (dragged < 0 || !(event->buttons() & Qt::LeftButton))
        return;
    const int over = tabAt(event->pos());
    // The target is only ever a tab that accepts the drop, so the release needs no second check.
    setTarget(over >= 0 && over != dragged && mayMove(dragged, over) ? over : -1);
    if (target >= 0)
        setCursor(Qt::DragMoveCursor);
    else if (over == dragged)
        unsetCursor();
    else
        setCursor(Qt::ForbiddenCursor);
}

void SheetTabs::mouseReleaseEvent(QMouseEvent* event)
{
    QTabBar::mouseReleaseEvent(event);
    if (event->button() == Qt::MiddleButton && tabAt(event->pos()) >= 0)
        emit closeWanted(tabAt(event->pos()));
    if (event->button() != Qt::LeftButton)
        return;
    // The drag is over before the signal goes out, as its receiver may change the tabs.
    const int from = std::exchange(dragged, -1), to = target;
    setTarget(-1);
    unsetCursor();
    if (from >= 0 && to >= 0)
        emit moveWanted(from, to);
}

void SheetTabs::tabRemoved(int)
{
    // Tab numbers shift when one is removed, so those of a running drag would point to the wrong
    // tabs.
    dragged = -1;
    setTarget(-1);
}

void SheetTabs::setTarget(int tab)
{
    if (tab == target)
        return;
    target = tab;
    update();
}

void SheetTabs::contextMenuEvent(QContextMenuEvent* event)
{
    const int tab = tabAt(event->pos());
    if (tab >= 0)
        emit menuWanted(tab, event->globalPos());
}
