// The editor's main window: menu bar, tool bars and status bar.
#pragma once

#include "client/modules/data/settings/app_param.h"
#include "platform/window/command_bars.h"
#include "platform/window/message_presenter.h"

#include <QMainWindow>

class QLabel;

class CqvDeskMainFrame : public QMainWindow, public CommandTarget
{
    Q_OBJECT
public:
    CqvDeskMainFrame(CdataAppParam&, CommandTarget& application);
    ~CqvDeskMainFrame() override;

    void SetStatusText(const QString& text);
    // Also shows the window.
    void SetPlacement(const WindowPlacement&);
    WindowPlacement placement() const;

protected:
    std::span<const Entry> commands() const override;
    CommandTarget* nextCommandTarget() const override { return &application; }
    void closeEvent(QCloseEvent*) override;

private:
    void onShowBar(CommandId);
    void updateShowBar(CommandId, CommandState&);
    QToolBar* barOf(CommandId) const;
    std::string keyTextOf(CommandId) const;

    CdataAppParam& settings;
    const Edition& edition;
    CommandTarget& application;
    platform::CommandBars bars;
    QLabel* statusText;
    platform::WindowPresenter presenter;
    MessagePresenter* earlierPresenter;
};
