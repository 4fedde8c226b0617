/*
 * Ties the equivalent-word pane to the main frame's signals: activation and changed settings set
 * it up for the active document, deactivation closes the document there. After a set-up the view
 * is told that its terms are outdated.
 */
#include "client/frames/equivalent_bar.h"

#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "outside/oskarn/oskarn.h"
#include "platform/window/command_ids.h"

CeqivMainCtrlBar::CeqivMainCtrlBar(CqvDeskMainFrame& frame)
    : CexpControlBar(int(WorkPane::EquivalentWords), u"訳語ペイン"_qs, &frame)
{
    const CdataAppParam& settings = frame.services().settings;
    pane = new COskarnSubWnd(this, {settings.frame.tabFlat != 0, settings.frame.tabTop != 0});
    pane->SetYougoLiveUpdate(settings.liveTermUpdate);
    setWidget(pane);
    const auto follow = [this, &frame](CqvDeskChildFrame* changed) {
        if (changed == frame.GetActiveChildFrame())
            setUp(*changed);
    };
    connect(&frame, &CqvDeskMainFrame::childFrameActivated, this, follow);
    connect(&frame, &CqvDeskMainFrame::documentSettingsChanged, this, follow);
    connect(&frame, &CqvDeskMainFrame::childFrameDeactivated, pane, &COskarnSubWnd::closeDocument);
    // Without an active view, or when the view says nothing of the command, registration is off.
    connect(&frame.commandBars(), &platform::CommandBars::updated, this, [this, &frame] {
        FrameView* view = frame.GetActiveView();
        pane->allowRegistration(view && view->commandState(CommandId::RegisterWord).enabled.value_or(false));
    });
}

void CeqivMainCtrlBar::setUp(CqvDeskChildFrame& frame)
{
    const CdataDocParam* settings = frame.documentSettings();
    if (!settings)
        return;
    // Comes first, so that the terms renewed below meet the new direction and dictionaries.
    pane->OskarnSetup(frame.direction(), settings->dictionaries.active);
    if (frame.view())
        frame.view()->termDisplayOutdated();
}
