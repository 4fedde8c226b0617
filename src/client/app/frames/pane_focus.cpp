/*
 * Moves the keyboard focus round the visible panes. The constructor picks one widget in each and
 * notes which pane has the focus; move() goes on from there. Neither list nor position is updated
 * later, so build a new object for each move.
 */
#include "client/app/frames/pane_focus.h"

#include "platform/window/command_bars.h"

#include <QWidget>

namespace {

bool holds(const QWidget& pane, const QWidget* widget)
{
    return &pane == widget || pane.isAncestorOf(widget);
}

QWidget* firstFocusIn(QWidget& pane)
{
    // The focus chain is a ring through the whole window, so widgets outside the pane are skipped.
    QWidget* widget = &pane;
    do {
        if (holds(pane, widget) && widget->isVisible() && widget->isEnabled() && !widget->focusProxy() &&
            widget->focusPolicy() & Qt::TabFocus)
            return widget;
        widget = widget->nextInFocusChain();
    } while (widget != &pane);
    return nullptr;
}

} // namespace

PaneFocus::PaneFocus(const std::vector<QWidget*>& panes)
{
    const QWidget* now = platform::commandFocus();
    for (QWidget* pane : panes) {
        QWidget* focus = pane && pane->isVisible() ? firstFocusIn(*pane) : nullptr;
        if (!focus)
            continue;
        if (now && holds(*pane, now))
            current = int(stops.size());
        stops.push_back(focus);
    }
}

bool PaneFocus::canMove() const
{
    return stops.size() > (current < 0 ? 0u : 1u);
}

void PaneFocus::move(bool forward)
{
    if (!canMove())
        return;
    const int count = int(stops.size());
    // Adding count - 1 steps back without going negative: from 0 of 3, (0 + 2) % 3 = 2.
    const int next = current < 0 ? (forward ? 0 : count - 1) : (current + (forward ? 1 : count - 1)) % count;
    QWidget* focus = stops[std::size_t(next)];
    focus->activateWindow(); // a pane can float
    focus->setFocus(forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
}
