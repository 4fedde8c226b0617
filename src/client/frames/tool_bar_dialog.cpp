/*
 * Lets the user edit a copy of the bars' button lists, which reaches the real bars only through
 * apply(). The constructor copies the lists into a map; one page ticks the visible bars, the other
 * edits the buttons of the bar chosen in its box. Edits on that page change the list widget first,
 * and takeButtons() then reads the whole widget back into the map. The rows of the bar list and of
 * the bar box follow the order of the tables, so a row number is also an index into them.
 */
#include "client/frames/tool_bar_dialog.h"

#include "client/frames/command_icons.h"
#include "client/frames/tool_bars.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>
#include <QTabWidget>

using platform::numbered;

namespace {

enum : int {
    SheetNumber = 777,
    BarPage = 20513,
    ButtonPage = 20509,
    BarList = 101,
    LargeButtons,
    ResetBar,
    GroupBox,
    CommandList,
    BarBox,
    ButtonList,
    AddButton,
    RemoveButton,
    MoveUp,
    MoveDown,
};

QPushButton* button(int id, const QString& text, QWidget* page)
{
    auto* result = numbered(id, new QPushButton(text, page));
    // Push buttons in a Qt dialog are auto-default, so Enter could press one of these instead of
    // OK.
    result->setAutoDefault(false);
    return result;
}

// Reads back the number that addCommand() stored in the item; the visible name plays no part.
CommandId commandOf(const QListWidgetItem& item)
{
    return CommandId(item.data(Qt::UserRole).toInt());
}

} // namespace

ToolBarDialog::ToolBarDialog(QWidget* owner, const ToolBars& bars, const Edition& edition)
    : Dialog(owner, SheetNumber, u"ツールバー カスタマイズ"_qs), edition(edition), tables(bars.tables())
{
    // Copied before the pages are made, because makeButtonPage() already shows the first bar from
    // this map.
    for (const ToolBarTable& table : tables)
        buttons[table.id] = bars.buttons(table.id);
    auto* pages = new QTabWidget(this);
    pages->addTab(makeBarPage(bars), u"ツールバー"_qs);
    pages->addTab(makeButtonPage(), u"コマンド"_qs);
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(pages);
    layout->addWidget(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
}

QWidget* ToolBarDialog::makeBarPage(const ToolBars& bars)
{
    auto* page = numbered(BarPage, new QWidget);
    barList = numbered(BarList, new QListWidget(page));
    for (const ToolBarTable& table : tables) {
        auto* item = new QListWidgetItem(QString::fromStdU16String(table.title), barList);
        // isHidden() asks whether the bar itself was hidden. isVisible() would also be false while
        // the main window is not on screen.
        item->setCheckState(bars.bar(table.id).isHidden() ? Qt::Unchecked : Qt::Checked);
    }
    barList->setCurrentRow(0);
    largeButtons = numbered(LargeButtons, new QCheckBox(u"大きいボタン(&L)"_qs, page));
    largeButtons->setChecked(bars.hasLargeButtons());
    auto* reset = button(ResetBar, u"リセット(&R)"_qs, page);
    connect(reset, &QPushButton::clicked, this, &ToolBarDialog::resetBar);

    auto* label = new QLabel(u"ツールバー(&T):"_qs, page);
    label->setBuddy(barList);
    auto* layout = new QGridLayout(page);
    layout->addWidget(label, 0, 0);
    layout->addWidget(barList, 1, 0, 2, 1);
    layout->addWidget(reset, 1, 1, Qt::AlignTop);
    layout->addWidget(largeButtons, 3, 0);
    return page;
}

QWidget* ToolBarDialog::makeButtonPage()
{
    auto* page = numbered(ButtonPage, new QWidget);
    groupBox = numbered(GroupBox, new QComboBox(page));
    barBox = numbered(BarBox, new QComboBox(page));
    for (const ButtonGroup& group : edition.buttonGroups)
        groupBox->addItem(QString::fromStdU16String(group.title));
    // This entry comes after the edition's groups, so its index equals their number; showGroup()
    // knows it by that.
    groupBox->addItem(u"メニュー"_qs);
    for (const ToolBarTable& table : tables)
        barBox->addItem(QString::fromStdU16String(table.title));
    commandList = numbered(CommandList, new QListWidget(page));
    buttonList = numbered(ButtonList, new QListWidget(page));
    buttonList->setDragDropMode(QAbstractItemView::InternalMove);

    auto* add = button(AddButton, u"追加(&A) →"_qs, page);
    auto* remove = button(RemoveButton, u"← 削除(&D)"_qs, page);
    auto* up = button(MoveUp, u"上へ(&U)"_qs, page);
    auto* down = button(MoveDown, u"下へ(&W)"_qs, page);
    // Connected after the boxes have their items: the first addItem() already changes the current
    // index, when the lists to be filled do not exist yet. The two calls at the end of this method
    // do the first filling instead.
    connect(groupBox, &QComboBox::currentIndexChanged, this, &ToolBarDialog::showGroup);
    connect(barBox, &QComboBox::currentIndexChanged, this, &ToolBarDialog::showBar);
    connect(add, &QPushButton::clicked, this, &ToolBarDialog::addButton);
    connect(commandList, &QListWidget::itemDoubleClicked, this, &ToolBarDialog::addButton);
    connect(remove, &QPushButton::clicked, this, [this] {
        // takeItem() hands the item over to the caller, hence the delete. With no current row it
        // gives null, and nothing is removed.
        delete buttonList->takeItem(buttonList->currentRow());
        takeButtons();
    });
    connect(up, &QPushButton::clicked, this, [this] { moveButton(-1); });
    connect(down, &QPushButton::clicked, this, [this] { moveButton(1); });
    // A drag changes nothing but the widget, so the new order has to be read back here. The up and
    // down buttons take an item out and insert it again, which is no row move, and call
    // takeButtons() themselves.
    connect(buttonList->model(), &QAbstractItemModel::rowsMoved, this, &ToolBarDialog::takeButtons);

    auto* groupLabel = new QLabel(u"分類(&C):"_qs, page);
    groupLabel->setBuddy(groupBox);
    auto* barLabel = new QLabel(u"ツールバー(&T):"_qs, page);
    barLabel->setBuddy(barBox);
    auto* layout = new QGridLayout(page);
    layout->addWidget(groupLabel, 0, 0);
    layout->addWidget(groupBox, 1, 0);
    layout->addWidget(commandList, 2, 0, 6, 1);
    layout->addWidget(barLabel, 0, 2);
    layout->addWidget(barBox, 1, 2);
    layout->addWidget(buttonList, 2, 2, 6, 1);
    layout->setRowStretch(2, 1);
    layout->addWidget(add, 3, 1);
    layout->addWidget(remove, 4, 1);
    layout->addWidget(up, 5, 1);
    layout->addWidget(down, 6, 1);
    layout->setRowStretch(7, 1);
    showGroup(0);
    showBar(0);
    return page;
}

// Names the command in one of three ways: a separator, the title of a menu, or the edition's text
// for it. The number goes into the item's data, from which commandOf() rebuilds the command. A row
// equal to the list's count appends.
void ToolBarDialog::addCommand(QListWidget& list, CommandId id, int row) const
{
    QString name = u"(区切り)"_qs;
    if (id >= CommandId::FirstMenuButton && id <= CommandId::LastMenuButton) {
        name = ToolBars::menuButtonText(edition, id);
    } else if (id != CommandId::None) {
        const auto text = std::ranges::find(edition.commandTexts, id, &CommandText::command);
        // A command without a text shows its number, so it can still be seen and removed.
        name = text == edition.commandTexts.end() ? QString::number(commandNumber(id))
                                                  : QString::fromStdU16String(text->name);
    }
    auto* item = new QListWidgetItem(commandIcon(id), name);
    item->setData(Qt::UserRole, commandNumber(id));
    list.insertItem(row, item);
}

void ToolBarDialog::showGroup(int group)
{
    std::vector<CommandId> commands;
    if (group < int(edition.buttonGroups.size())) {
        commands = edition.buttonGroups[std::size_t(group)].buttons;
    } else {
        // Counts the same menu bar as the ToolBars constructor, so the buttons offered here are
        // those that have a control there.
        const int menus = int(edition.menu(MenuNumber::EnglishDocument).size());
        for (int menu = 0; menu < menus; ++menu)
            commands.push_back(commandAt(CommandId::FirstMenuButton, menu));
    }
    // A separator heads each group. The vector is a copy, so the edition's own group stays as it
    // is.
    commands.insert(commands.begin(), CommandId::None);
    commandList->clear();
    for (const CommandId id : commands)
        addCommand(*commandList, id, commandList->count());
    // Selects the first real command: a group of three buttons has four rows, and row 1 is taken.
    // An empty group has just the separator, in row 0.
    commandList->setCurrentRow(commandList->count() > 1 ? 1 : 0);
}

// Goes from the map to the widget, the opposite way to takeButtons(). Clearing the widget does not
// touch the map, since a reset is no row move.
void ToolBarDialog::showBar(int index)
{
    buttonList->clear();
    for (const CommandId id : buttons[tables[std::size_t(index)].id])
        addCommand(*buttonList, id, buttonList->count());
    // The last row, so that an added button goes to the end; for an empty bar this is -1, no row.
    buttonList->setCurrentRow(buttonList->count() - 1);
}

void ToolBarDialog::takeButtons()
{
    // The widget must show the bar that the box names, or the buttons would land in another bar's
    // list. showBar() keeps the two together whenever the box changes.
    std::vector<CommandId>& list = buttons[tables[std::size_t(barBox->currentIndex())].id];
    list.clear();
    for (int row = 0; row < buttonList->count(); ++row)
        list.push_back(commandOf(*buttonList->item(row)));
}

void ToolBarDialog::addButton()
{
    if (!commandList->currentItem())
        return;
    // Goes in after the current row, and at 0 when there is none. The new row becomes current, so
    // several added in turn keep their order: after row 2 come 3, 4 and 5.
    const int row = buttonList->currentRow() + 1;
    addCommand(*buttonList, commandOf(*commandList->currentItem()), row);
    buttonList->setCurrentRow(row);
    takeButtons();
}

void ToolBarDialog::moveButton(int by)
{
    const int row = buttonList->currentRow(), to = row + by;
    if (row < 0 || to < 0 || to >= buttonList->count())
        return;
    // The item is taken out before the insertion, so "to" counts in the shortened list. Moving row
    // 2 of four down leaves three rows, and inserting at 3 puts it last.
    buttonList->insertItem(to, buttonList->takeItem(row));
    buttonList->setCurrentRow(to);
    takeButtons();
}

void ToolBarDialog::resetBar()
{
    const ToolBarTable& table = tables[std::size_t(barList->currentRow())];
    // Puts back the shipped buttons in the map alone; the tick and the button size stay. The other
    // page may be showing this very bar, so it is drawn anew.
    buttons[table.id] = table.buttons;
    showBar(barBox->currentIndex());
}

void ToolBarDialog::apply(ToolBars& bars) const
{
    bars.setLargeButtons(largeButtons->isChecked());
    for (std::size_t row = 0; row < tables.size(); ++row) {
        const int id = tables[row].id;
        // Setting buttons fills the bar again, so bars whose list is unchanged are left alone.
        if (bars.buttons(id) != buttons.at(id))
            bars.setButtons(id, buttons.at(id));
        bars.bar(id).setVisible(barList->item(int(row))->checkState() == Qt::Checked);
    }
}
