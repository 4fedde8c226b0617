// A page that the program writes itself, with readings over words and coloured phrases, in a pane.
//
// Pages are shown by the web engine, whose start takes a moment: it happens with the first page. Until then,
// and in place of a page, there are plain messages. A page opens nothing and has no menu; what can be
// selected on it can be copied.
#pragma once

#include "platform/window/command_target.h"

#include <QStackedWidget>
#include <QTemporaryDir>

class QLabel;
class QWebEngineView;

class CqvDeskHtmlDlg : public QStackedWidget, public CommandTarget
{
    Q_OBJECT
public:
    explicit CqvDeskHtmlDlg(QWidget* parent = nullptr);

    void WriteHtml(const QString& page);
    void ShowMessage(const QString& text);

    bool HasSelection() const;
    void ClearSelection();
    void CopySelection();

protected:
    std::span<const Entry> commands() const override;

private:
    void startEngine();

    QLabel* message;
    QWebEngineView* view = nullptr;
    QTemporaryDir folder;
};
