/*
 * Holds the two assist tabs and passes what happens in the main window on to their runs. A change
 * of window, settings or environment refreshes both panes, and the end of a translation can start
 * the runs by themselves. Hiding the pane clears the results and showing it fetches them again.
 * The selection calls look at the result pages of both tabs, since either may hold one.
 */
#include "client/trm/window/assist_bar.h"

#include "client/exp/window/control_bar.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/trm/window/back_translation_pane.h"
#include "client/trm/window/html_page.h"
#include "client/trm/window/readings_pane.h"

CworkAssistMainCtrlBar::CworkAssistMainCtrlBar(CqvDeskMainFrame& frame)
    : pane(frame.pane(WorkPane::Assist)), readings(new CassignTranPane(*this, frame)),
      backTranslation(new CverifyTranPane(*this, frame))
{
    setMinimumSize(200, 80);
    setDocumentMode(true);
    addTab(readings, u"訳振り"_qs);
    addTab(backTranslation, u"逆翻訳"_qs);
    CdataAppParam& settings = frame.services().settings;
    setCurrentIndex(settings.assistPaneTab);
    // Connected only after the tabs were added and the saved one was chosen; both can change the
    // current tab and would otherwise overwrite the setting.
    connect(this, &QTabWidget::currentChanged, this, [&settings](int tab) {
        settings.assistPaneTab = tab;
        settings.SaveWorkAssistPaneTab();
    });

    connect(&frame, &CqvDeskMainFrame::childFrameActivated, this, &CworkAssistMainCtrlBar::followWindows);
    // The frame that is left is still the active one.
    connect(&frame, &CqvDeskMainFrame::childFrameDeactivated, this, &CworkAssistMainCtrlBar::followWindows,
            Qt::QueuedConnection);
    connect(&frame, &CqvDeskMainFrame::documentSettingsChanged, this, &CworkAssistMainCtrlBar::followWindows);
    connect(&frame, &CqvDeskMainFrame::environmentChanged, this, &CworkAssistMainCtrlBar::followWindows);
    // Without a positive sentence number the end of a translation starts nothing.
    connect(&frame, &CqvDeskMainFrame::translationEnded, this, [this](CqvDeskChildFrame*, int sentence) {
        for (AssistRun* run : runs()) {
            if (sentence > 0)
                run->Start(AssistRun::Mode::Automatic);
        }
    });
    connect(&frame.commandBars(), &platform::CommandBars::updated, this, [this] {
        readings->UpdateRunButton();
        backTranslation->UpdateRunButton();
    });
    // A pane that starts or stops to float is hidden for a moment.
    connect(&pane, &QDockWidget::visibilityChanged, this, &CworkAssistMainCtrlBar::showOrHide,
            Qt::QueuedConnection);
    // Brings the panes in line with the window that is already active, for which no signal will
    // come.
    followWindows();
}

AssistRun& CworkAssistMainCtrlBar::GetAssignTranMgr() const
{
    return readings->run();
}

AssistRun& CworkAssistMainCtrlBar::GetVerifyTranMgr() const
{
    return backTranslation->run();
}

void CworkAssistMainCtrlBar::followWindows()
{
    for (AssistRun* run : runs())
        run->RefreshPane();
    backTranslation->RefreshStyleList();
}

// Also told when the main window is minimised, and when another pane lies over this one: results stay then.
void CworkAssistMainCtrlBar::showOrHide()
{
    // The signal also comes when nothing has changed for this pane. Only a real change between
    // hidden and not hidden gets past here, so flipping wasShown gives the new state.
    if (wasShown == !pane.isHidden())
        return;
    wasShown = !wasShown;
    for (AssistRun* run : runs())
        wasShown ? run->RefreshPane() : run->ClearPane();
}

// Selections

bool CworkAssistMainCtrlBar::HasViewSelection() const
{
    return readings->result().HasSelection() || backTranslation->result().HasSelection();
}

void CworkAssistMainCtrlBar::ClearViewSelections()
{
    readings->result().ClearSelection();
    backTranslation->result().ClearSelection();
}

void CworkAssistMainCtrlBar::CopySelection()
{
    // If both tabs have a selection, the visible one decides: the back-translation wins only while
    // it is on top. If the readings have none, the call goes to the back-translation, selected or
    // not.
    const bool isReading = readings->result().HasSelection() &&
                           !(backTranslation->isVisible() && backTranslation->result().HasSelection());
    (isReading ? readings->result() : backTranslation->result()).CopySelection();
}
