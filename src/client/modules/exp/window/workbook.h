// A main window whose documents are sheets of a workbook: child windows with a strip of tabs above or below
// them. Tabs are grouped by kind and can be dragged to another place.
#pragma once

#include "client/modules/exp/sheet_list.h"

#include <QMainWindow>
#include <QPointer>

#include <vector>

class CexpWorksheet;
class QMdiArea;
class SheetTabStrip;

class CexpWorkbook : public QMainWindow
{
    Q_OBJECT
public:
    explicit CexpWorkbook(QWidget* parent = nullptr);
    ~CexpWorkbook() override;

    // In the order of their tabs, hidden ones too.
    const std::vector<CexpWorksheet*>& sheets() const { return order; }
    CexpWorksheet* activeSheet() const { return current; }
    void activateSheet(CexpWorksheet&);
    void CloseAllSheets();

signals:
    void sheetActivated(CexpWorksheet* sheet); // none after the last one closed

private:
    friend class CexpWorksheet;
    QMdiArea* area;
    SheetTabStrip* tabs;
    std::vector<CexpWorksheet*> order;
    QPointer<CexpWorksheet> current;
};
