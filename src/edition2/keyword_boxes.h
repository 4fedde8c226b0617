// The boxes in tool bars to type the keyword in that the memory is searched for. The user can put several on
// his bars; the one that came or was confirmed last counts. All of them offer the keywords of earlier
// searches. While the user types in a box, it takes the commands to copy, cut, paste and select all.
#pragma once

#include "edition2/memory_search_settings.h"
#include "platform/window/command_id.h"

#include <QObject>
#include <QPointer>

class QAction;
class QComboBox;
class QToolBar;

class KeywordBoxes : public QObject
{
    Q_OBJECT
public:
    static constexpr int Number = 6700;

    KeywordBoxes(DdataAppParamTmSearch& history, QObject* parent) : QObject(parent), history(history) {}

    QAction* makeControl(QToolBar& bar); // on an upright bar a button that shows the box
    std::string GetKeywordText() const;
    // The keyword of the box that counts joins the earlier ones.
    void record();

    bool hasFocus() const { return focused() != nullptr; }
    // While a box has the focus.
    bool isEnabled(CommandId editCommand) const;
    void run(CommandId editCommand);

signals:
    void confirmed(); // with Enter, and recorded

private:
    QComboBox* makeBox();
    void fill(QComboBox& box) const;
    QComboBox* focused() const;

    DdataAppParamTmSearch& history;
    std::vector<QPointer<QComboBox>> boxes;
    QPointer<QComboBox> current;
};
