#include "client/exp/window/worksheet.h"

#include "client/exp/window/workbook.h"

#include <QMdiArea>
#include <QMenu>

CexpWorksheet::CexpWorksheet(CexpWorkbook& workbook, SheetKind kind) : book(workbook), kind(kind)
{
    setAttribute(Qt::WA_DeleteOnClose);
    for (QAction* action : systemMenu()->actions())
        action->setShortcuts({}); // those keys have other commands here
    book.addSheet(*this);
}

CexpWorksheet::~CexpWorksheet()
{
    book.removeSheet(*this);
}

void CexpWorksheet::setTabIcon(const QIcon& newIcon)
{
    icon = newIcon;
    book.updateTabs();
}

QSize CexpWorksheet::sizeHint() const
{
    return mdiArea() ? mdiArea()->size() * 2 / 3 : QMdiSubWindow::sizeHint();
}

void CexpWorksheet::showEvent(QShowEvent* event)
{
    QMdiSubWindow::showEvent(event);
    book.sheetShown();
}

void CexpWorksheet::hideEvent(QHideEvent* event)
{
    QMdiSubWindow::hideEvent(event);
    book.sheetHidden();
}
