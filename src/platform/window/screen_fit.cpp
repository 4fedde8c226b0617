/*
 * Keeps a dialog within the space its screen offers. fitInto() compares the wanted size and the
 * least size of the layout with that space; if even the least is too large, letScroll() moves the
 * controls into a scroll area and leaves the row of buttons below it.
 */
#include "platform/window/screen_fit.h"

#include <QDialog>
#include <QDialogButtonBox>
#include <QLayout>
#include <QPointer>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>

namespace platform {

namespace {

bool fits(QSize size, QSize space)
{
    return size.boundedTo(space) == size;
}

void letScroll(QDialog& dialog)
{
    const QPointer<QWidget> focus = dialog.focusWidget();
    // Looked up before the layout moves, since the buttons then become children of the content and
    // would no longer be direct children of the dialog.
    auto* buttons = dialog.findChild<QDialogButtonBox*>(QString(), Qt::FindDirectChildrenOnly);
    auto* area = new QScrollArea;
    auto* content = new QWidget;
    content->setLayout(dialog.layout()); // takes the controls along
    area->setFrameShape(QFrame::NoFrame);
    area->setWidgetResizable(true);
    area->setWidget(content);
    auto* column = new QVBoxLayout(&dialog);
    column->setContentsMargins({});
    column->addWidget(area, 1);
    if (buttons) {
        const QMargins margins = content->layout()->contentsMargins();
        auto* row = new QVBoxLayout;
        row->setContentsMargins(margins.left(), 0, margins.right(), margins.bottom());
        row->addWidget(buttons);
        column->addLayout(row);
    }
    if (focus)
        focus->setFocus();
}

} // namespace

QSize spaceFor(const QDialog& dialog)
{
    constexpr int titleBar = 40;
    return dialog.screen()->availableSize() - QSize(0, titleBar);
}

void fitInto(QDialog& dialog, QSize space)
{
    QSize size = dialog.testAttribute(Qt::WA_Resized) ? dialog.size() : dialog.sizeHint();
    const QSize least = dialog.layout() ? dialog.layout()->totalMinimumSize() : QSize();
    if (fits(size.expandedTo(least), space))
        return;
    size = size.expandedTo(least);
    if (!fits(least, space)) {
        letScroll(dialog);
        size.rwidth() += dialog.findChild<QScrollArea*>()->verticalScrollBar()->sizeHint().width();
    }
    // A minimum size larger than the space would keep resize() from making the dialog small
    // enough.
    dialog.setMinimumSize(dialog.minimumSize().boundedTo(space));
    dialog.resize(size.boundedTo(space));
}

} // namespace platform
