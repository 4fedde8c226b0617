// The tool bars of the main window: the buttons that the user gave each of them, and their size.
#pragma once

#include "platform/window/command_tables.h"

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
    ToolBars(QMainWindow& window, platform::CommandBars& commands, const std::vector<ToolBarTable>& tables);

    const std::vector<ToolBarTable>& tables() const { return standard; } // as they are shipped
    QToolBar& bar(int id) const { return *bars.at(id); }
    const std::vector<CommandId>& buttons(int id) const { return current.at(id); }
    void setButtons(int id, std::vector<CommandId> buttons);
    bool hasLargeButtons() const { return large; }
    void setLargeButtons(bool on);

    void load(const mavoretix::RegIniAccessor& store);
    void save(mavoretix::RegIniAccessor& store) const;

private:
    platform::CommandBars& commands;
    const std::vector<ToolBarTable>& standard;
    std::map<int, QToolBar*> bars;
    std::map<int, std::vector<CommandId>> current;
    bool large = false;
};
