// The strip of tabs of a workbook: one for every visible sheet, all of one width, the active one in bold.
#pragma once

#include <QTabBar>

#include <functional>

class SheetTabs : public QTabBar
{
    Q_OBJECT
public:
    explicit SheetTabs(QWidget* parent);

    // Whether a tab may be dropped on another one.
    std::function<bool(int from, int to)> mayMove;

signals:
    void moveWanted(int from, int to); // a tab was dropped on another
    void closeWanted(int tab);
    void menuWanted(int tab, QPoint globalPosition);

protected:
    QSize tabSizeHint(int tab) const override;
    QSize minimumTabSizeHint(int tab) const override { return tabSizeHint(tab); }
    void resizeEvent(QResizeEvent*) override;
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseMoveEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;
    void contextMenuEvent(QContextMenuEvent*) override;
    void tabRemoved(int tab) override;

private:
    void setTarget(int tab);

    int dragged = -1, target = -1;
};
