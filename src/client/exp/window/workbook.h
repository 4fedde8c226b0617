// A main window whose documents are sheets of a workbook: child windows with a strip of tabs above or below
// them. A sheet enters itself when it is made; closing it deletes it.
#pragma once

#include "client/exp/sheet_list.h"
#include "client/exp/window/worksheet.h"

#include <QMainWindow>
#include <QPointer>

#include <vector>

class QMdiArea;
class SheetTabs;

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

    bool MoveSheet(int from, int to);
    enum class End { Left, Right };
    bool canMoveActiveSheet(End) const;
    void moveActiveSheet(End);
    // Each one asks for itself whether it may close.
    void CloseAllSheets();

    void setTabs(bool above, bool flat);
    void hideTabs(); // for good
    void updateTabs();
    // At most one web page, whose tab stays last; the others close.
    void setSingleWebPage(bool on);

    void cascade();
    void tile(Qt::Orientation direction); // horizontal: side by side
    void arrangeIcons();                  // of the minimised sheets

signals:
    void lastSheetLeft(); // no document is open any more
    void sheetMenuWanted(CexpWorksheet* sheet, QPoint globalPosition);

protected:
    // For the end of the program: asks nobody.
    void deleteSheets();

private:
    friend class CexpWorksheet;
    void addSheet(CexpWorksheet&);
    void removeSheet(CexpWorksheet&);
    void sheetShown();
    void sheetHidden();

    std::vector<SheetKind> kinds() const;
    std::vector<CexpWorksheet*> visibleSheets() const;
    int placeOf(const CexpWorksheet*) const;
    void followActivation();
    void findActiveSheet();
    void goTo(CexpWorksheet*);
    void tabChosen(int tab);

    QMdiArea* area;
    SheetTabs* tabs;
    std::vector<CexpWorksheet*> order;
    QPointer<CexpWorksheet> current;
    bool singleWebPage = false, hasTabs = true;
};
