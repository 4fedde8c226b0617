// A page of the equivalent-word pane: a line of text, a list, and buttons that go into a menu where the pane
// is too narrow for them.
#pragma once

#include <QAction>
#include <QLabel>
#include <QToolBar>
#include <QTreeWidget>

class PanePage : public QWidget
{
public:
    PanePage(const QStringList& columns, const QString& hint);

protected:
    QAction* addButton(const QString& text, const QString& toolTip);
    QAction* addSwitch(const QString& text, const QString& toolTip);
    void setHeading(const QString& text); // empty: the hint
    void addRow(const QStringList& cells);
    int currentRow() const; // -1: none
    void clearRows();

    QTreeWidget* list;

private:
    QLabel* heading;
    QToolBar* buttons;
    const QString hint;
};
