/*
 * Ties a sheet to its workbook: it enters itself when made, leaves when destroyed, and reports
 * being shown or hidden.
 */
#include "client/modules/exp/window/worksheet.h"

#include "client/modules/exp/window/workbook.h"

CexpWorksheet::CexpWorksheet(CexpWorkbook& workbook, SheetKind kind) : book(workbook), kind(kind)
{
    // Without this a closed sheet would live on and stay in the workbook's list.
    setAttribute(Qt::WA_DeleteOnClose);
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
