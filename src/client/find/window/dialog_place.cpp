/*
 * Chooses the horizontal place by the caret's side and stays two title bars above the view. The
 * dialog moves only if two opposite corners of its preferred rectangle lie on a screen.
 */
#include "client/find/window/dialog_place.h"

#include <QDialog>
#include <QGuiApplication>
#include <QScreen>
#include <QStyle>

void placeBesidePane(QDialog& dialog, const QWidget& view, bool caretInTranslation)
{
    const QRect area(view.mapToGlobal(QPoint()), view.size());
    const int caption = dialog.style()->pixelMetric(QStyle::PM_TitleBarHeight);
    const QPoint place(caretInTranslation ? area.left() - 2 * caption : area.right() / 2,
                       area.top() - 2 * caption);
    // Before a dialog is first shown its actual size may not be settled, so the preferred one is
    // used.
    const QRect wanted(place, dialog.sizeHint());
    if (QGuiApplication::screenAt(wanted.topLeft()) && QGuiApplication::screenAt(wanted.bottomRight()))
        dialog.move(place);
}
