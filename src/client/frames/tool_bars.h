// The tool bars of the main window: the buttons that the user gave each of them, and their size.
#pragma once

#include "common/edition.h"

#include <QMainWindow>
#include <QToolBar>

#include <map>

namespace mavoretix {
class RegIniAccessor;
}
namespace platform {
class CommandBars;
}

class ToolBars : public QObject
{
    Q_OBJECT
public:
    // The tables hold the bars as they are shipped.
    ToolBars(QMainWindow& window, platform::CommandBars& commands, const Edition& edition,
             std::vector<ToolBarTable> tables);

    const std::vector<ToolBarTable>& tables() const { return shipped; }
    bool has(int id) const { return bars.contains(id); } // this edition
    QToolBar& bar(int id) const { return *bars.at(id); }
    const std::vector<CommandId>& buttons(int id) const { return current.at(id); }
    void setButtons(int id, std::vector<CommandId> buttons);
    bool hasLargeButtons() const { return large; }
    void setLargeButtons(bool on);
    void setFont(const QFont& font); // of the buttons' texts

    // The menu that a button opens, by the menu bar of documents.
    static QString menuButtonText(const Edition& edition, CommandId button);
    // The menus that such buttons open now.
    void setMenu(int number) { menuNumber = number; }

    void load(const mavoretix::RegIniAccessor& store);
    void save(mavoretix::RegIniAccessor& store) const;

protected:
    bool eventFilter(QObject*, QEvent*) override;

private:
    void openTextSizes(QToolBar& bar, QAction& action);
    QAction* makeMenuButton(QToolBar& bar, CommandId id);

    platform::CommandBars& commands;
    const Edition& edition;
    const std::vector<ToolBarTable> shipped;
    int menuNumber = MenuNumber::NoDocument;
    std::map<int, QToolBar*> bars;
    std::map<int, std::vector<CommandId>> current;
    bool large = false;
};
