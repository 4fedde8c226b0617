#include "client/frames/pane_focus.h"

#include "platform/window/command_bars.h"

#include <QAbstractItemView>
#include <QTabBar>

namespace {

bool holds(const QWidget& pane, const QWidget* widget)
{
    return &pane == widget || pane.isAncestorOf(widget);
}

// An empty list would not even show that it has the focus.
bool isLastChoice(const QWidget* widget)
{
    const auto* list = qobject_cast<const QAbstractItemView*>(widget);
    return qobject_cast<const QTabBar*>(widget) || (list && list->model() && !list->model()->rowCount());
}

// The first text box, as the user wants to type there; else the first control that is more than a row of
// tabs.
QWidget* firstFocusIn(QWidget& pane)
{
    QWidget* first = nullptr;
    QWidget* widget = &pane;
    do {
        if (holds(pane, widget) && widget->isVisible() && widget->isEnabled() && !widget->focusProxy() &&
            widget->focusPolicy() & Qt::TabFocus) {
            if (widget->testAttribute(Qt::WA_InputMethodEnabled))
                return widget;
            if (!first || (isLastChoice(first) && !isLastChoice(widget)))
                first = widget;
        }
        widget = widget->nextInFocusChain();
    } while (widget != &pane);
    return first;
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
    const int next = current < 0 ? (forward ? 0 : count - 1) : (current + (forward ? 1 : count - 1)) % count;
    QWidget* focus = stops[std::size_t(next)];
    focus->activateWindow();                                   // a pane can float
    focus->window()->setAttribute(Qt::WA_KeyboardFocusChange); // shows where it is
    focus->setFocus(forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
}
