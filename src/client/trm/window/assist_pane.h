// A page of the work-assist bar: the results of readings or back-translations above, the controls below. It
// is the host of its run: it steps it, and knows the main window.
#pragma once

#include "client/trm/assist/assist_run.h"

#include <QTimer>
#include <QWidget>

class CqvDeskHtmlDlg;
class CqvDeskMainFrame;
class CworkAssistMainCtrlBar;
class QBoxLayout;
class QPushButton;

class AssistPane : public QWidget, protected AssistHost
{
    Q_OBJECT
public:
    virtual AssistRun& run() = 0;
    CqvDeskHtmlDlg& result() const { return *page; }
    void UpdateRunButton();

protected:
    AssistPane(CworkAssistMainCtrlBar& bar, CqvDeskMainFrame& frame, int buttonId, const QString& buttonText);

    CdataAppParam& settings() const override;
    DesktopColours colours() const override;
    Document activeDocument() const override;
    RunFrame* activeWindow() override;
    bool isScriptRunning() const override;
    bool isBarVisible() const override;
    bool isTabActive() const override;
    void showBar() override;
    void SelectTab() override;
    void WriteHtml(const std::u16string& text) override;
    void ShowMessage(std::u16string_view text) override;
    void StartRefreshTimer() override;

    bool event(QEvent*) override;
    void changeEvent(QEvent*) override;

    CqvDeskMainFrame& mainFrame;
    QBoxLayout* controls;  // side by side, or below each other in a narrow pane
    QBoxLayout* buttonRow; // the last of them

private:
    CworkAssistMainCtrlBar& bar;
    CqvDeskHtmlDlg* page;
    QPushButton* button;
    QTimer timer;
};
