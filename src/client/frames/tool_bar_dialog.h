// Where the user decides which tool bars there are to see, and which buttons they have.
#pragma once

#include "common/edition.h"
#include "platform/window/dialog.h"

#include <map>

class QCheckBox;
class QComboBox;
class QListWidget;
class QListWidgetItem;
class ToolBars;

class ToolBarDialog : public platform::Dialog
{
    Q_OBJECT
public:
    ToolBarDialog(QWidget* owner, const ToolBars& bars, const Edition& edition);
    // After OK.
    void apply(ToolBars& bars) const;

private:
    QWidget* makeBarPage(const ToolBars& bars);
    QWidget* makeButtonPage();
    void addCommand(QListWidget& list, CommandId id, int row) const;
    void showGroup(int group);
    void showBar(int index);
    void takeButtons();
    void addButton();
    void moveButton(int by);
    void resetBar();

    const Edition& edition;
    const std::vector<ToolBarTable>& tables;
    std::map<int, std::vector<CommandId>> buttons; // as they will be
    QListWidget *barList, *commandList, *buttonList;
    QComboBox *groupBox, *barBox;
    QCheckBox* largeButtons;
};
