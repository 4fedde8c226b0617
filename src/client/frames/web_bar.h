// The controls of the web bar: the box for the keyword of a web search, with earlier keywords, and the
// buttons that open the lists of search engines and of visited pages. An upright bar has no box.
#pragma once

#include "platform/window/command_id.h"

#include <QObject>
#include <QPointer>

struct WebSearchRecord;
class QAction;
class QComboBox;
class QMenu;
class QToolBar;
class QToolButton;

namespace platform {
class CommandBars;
}

class WebBar : public QObject
{
    Q_OBJECT
public:
    static constexpr int KeywordBox = 6564;

    WebBar(platform::CommandBars& bars, WebSearchRecord& settings, QObject* parent);

    QString keyword() const;
    // Shows the keyword; it joins the earlier ones when the settings keep them.
    void add(const QString& keyword);
    void storeLast(); // for the next start
    void enableHistory(bool on);

signals:
    void entered(const QString& keyword);
    void chosen(); // one of the earlier keywords

private:
    QAction* makeBox(QToolBar& bar);
    QString lastKeyword() const;
    QAction* makeList(QToolBar& bar, CommandId button, const QString& name, void (WebBar::*fill)(QMenu&));
    void fillEngines(QMenu& menu);
    void fillPages(QMenu& menu);
    void fillHistory(QMenu& menu);

    platform::CommandBars& bars;
    WebSearchRecord& settings;
    QPointer<QComboBox> box;
    QPointer<QToolButton> history;
};
