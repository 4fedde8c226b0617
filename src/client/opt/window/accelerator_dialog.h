// Where the user gives keys to commands. The dialog works on a copy of the keys, with everything that can be
// done to them; they hold when its owner takes them over after OK:
//
//     CoptAccelDlg dialog(this, keys, edition.commandTexts);
//     if (dialog.run())
//         keys.SetCurrent(dialog.GetAccelData());
#pragma once

#include "client/opt/data/accelerator_manager.h"
#include "platform/window/dialog.h"

#include <span>

class CoptAccelKeyEdit;
class QLabel;
class QListWidget;
class QPushButton;

class CoptAccelDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CoptAccelDlg(QWidget* owner, const CoptAccelDataMgr& manager, std::span<const CommandText> texts);

    const CoptAccelData& GetAccelData() const { return keys; }

private:
    void makeControls();
    void layOut();
    QPushButton* makeButton(int id, const QString& text, void (CoptAccelDlg::*action)());

    void refresh();
    void fillCommands();
    void showCommand();
    void fillKeys(int selected);
    void updateKeyButtons();
    void showAssignment();
    const CoptAccelMenuElement* command() const; // the selected one
    QString nameOf(CommandId) const;

    void assignKey();
    void deleteKey();
    void moveKeyToTop();
    void resetKeys();
    void importKeys();
    void exportKeys();
    void showList();

    const CoptAccelDataMgr& manager;
    const std::span<const CommandText> texts;
    CoptAccelData keys;
    QListWidget *categoryList, *commandList, *keyList;
    CoptAccelKeyEdit* keyBox;
    QLabel *description, *holderTitle, *holder;
    QPushButton *assignButton, *deleteButton, *topButton;
};
