// A document's window inside the main window, with a tab of its own.
#pragma once

#include "client/exp/sheet_list.h"

#include <QIcon>
#include <QMdiSubWindow>

class CexpWorkbook;

class CexpWorksheet : public QMdiSubWindow
{
    Q_OBJECT
public:
    CexpWorksheet(CexpWorkbook& workbook, SheetKind kind);
    ~CexpWorksheet() override;

    CexpWorkbook& workbook() const { return book; }
    SheetKind sheetKind() const { return kind; }
    virtual QString toolTip() const { return windowTitle(); }
    const QIcon& tabIcon() const { return icon; }
    void setTabIcon(const QIcon&);
    QSize sizeHint() const override; // when sheets overlap

protected:
    friend class CexpWorkbook;
    // The user goes from one sheet to another: first the left one is told, then the new one. Either may be
    // none: before the first sheet, and after the last.
    virtual void OnMDIActivate(CexpWorksheet* /*activated*/, CexpWorksheet* /*deactivated*/) {}
    // Whether a click may bring the user here now. If not, he is told why.
    virtual bool mayActivate() const { return true; }

    void showEvent(QShowEvent*) override;
    void hideEvent(QHideEvent*) override;

private:
    CexpWorkbook& book;
    const SheetKind kind;
    QIcon icon;
};
