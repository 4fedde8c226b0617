/*
 * Lays out the frame that the list pages share: a heading, a list that takes the spare height, and
 * a row of text buttons. Subclasses connect the actions they get back and fill the rows
 * themselves.
 */
#include "outside/oskarn/pane_page.h"

#include <QHeaderView>
#include <QVBoxLayout>

PanePage::PanePage(const QStringList& columns, const QString& hint)
    : list(new QTreeWidget(this)), heading(new QLabel(hint, this)), buttons(new QToolBar(this)), hint(hint)
{
    heading->setWordWrap(true);
    heading->setTextFormat(Qt::PlainText);
    list->setColumnCount(int(columns.size()));
    list->setHeaderLabels(columns);
    list->setHeaderHidden(columns.size() < 2);
    list->setRootIsDecorated(false);
    list->setUniformRowHeights(true);
    list->setAllColumnsShowFocus(true);
    list->header()->setStretchLastSection(true);
    list->header()->setMinimumSectionSize(40);
    buttons->setToolButtonStyle(Qt::ToolButtonTextOnly);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(2, 2, 2, 0);
    layout->setSpacing(2);
    layout->addWidget(heading);
    layout->addWidget(list, 1);
    layout->addWidget(buttons);
}

QAction* PanePage::addButton(const QString& text, const QString& toolTip)
{
    QAction* action = buttons->addAction(text);
    action->setToolTip(toolTip);
    return action;
}

QAction* PanePage::addSwitch(const QString& text, const QString& toolTip)
{
    QAction* action = addButton(text, toolTip);
    // The action's triggered signal then carries the new state, which TermPage hands on as its
    // follow wish.
    action->setCheckable(true);
    return action;
}

void PanePage::setHeading(const QString& text)
{
    heading->setText(text.isEmpty() ? hint : text);
}

void PanePage::addRow(const QStringList& cells)
{
    auto* item = new QTreeWidgetItem(list, cells);
    for (int i = 0; i < cells.size(); ++i)
        item->setToolTip(i, cells[i]);
}

int PanePage::currentRow() const
{
    // Without a current item the lookup of null finds nothing, which gives -1.
    return list->indexOfTopLevelItem(list->currentItem());
}

void PanePage::clearRows()
{
    list->clear();
    // Empty text brings the hint back, so a page that sets no heading after this shows it.
    setHeading({});
}
