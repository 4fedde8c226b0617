#include "client/exp/window/sheet_tabs.h"

#include "client/exp/sheet_list.h"

#include <QContextMenuEvent>
#include <QMouseEvent>
#include <QStyleOptionTab>
#include <QStylePainter>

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
        option.text = QFontMetrics(font).elidedText(tabText(tab), elideMode(), room, Qt::TextShowMnemonic);
        painter.drawControl(QStyle::CE_TabBarTab, option);
    };
    for (int tab = 0; tab < count(); ++tab) {
        if (tab != currentIndex())
            draw(tab);
    }
    if (currentIndex() >= 0)
        draw(currentIndex());
}

void SheetTabs::mousePressEvent(QMouseEvent* event)
{
    QTabBar::mousePressEvent(event);
    dragged = event->button() == Qt::LeftButton ? tabAt(event->pos()) : -1;
}

void SheetTabs::mouseMoveEvent(QMouseEvent* event)
{
    const int over = tabAt(event->pos());
    if (dragged < 0 || !(event->buttons() & Qt::LeftButton) || over < 0 || over == dragged)
        return;
    emit moveWanted(dragged, over);
    dragged = currentIndex();
}

void SheetTabs::mouseReleaseEvent(QMouseEvent* event)
{
    dragged = -1;
    QTabBar::mouseReleaseEvent(event);
    if (event->button() == Qt::MiddleButton && tabAt(event->pos()) >= 0)
        emit closeWanted(tabAt(event->pos()));
}

void SheetTabs::contextMenuEvent(QContextMenuEvent* event)
{
    const int tab = tabAt(event->pos());
    if (tab >= 0)
        emit menuWanted(tab, event->globalPos());
}
