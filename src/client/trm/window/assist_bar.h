// What the work-assist pane of the main window holds: a tab for readings and one for the back-translation.
// The application makes it and puts it into the pane, which owns it from then on.
#pragma once

#include "client/trm/assist/work_assist.h"

#include <QTabWidget>

class CassignTranPane;
class CexpControlBar;
class CqvDeskMainFrame;
class CverifyTranPane;

class CworkAssistMainCtrlBar : public QTabWidget, public WorkAssist
{
    Q_OBJECT
public:
    explicit CworkAssistMainCtrlBar(CqvDeskMainFrame& frame);

    AssistRun& GetAssignTranMgr() const override;
    AssistRun& GetVerifyTranMgr() const override;

    bool HasViewSelection() const override;
    void ClearViewSelections() override;
    void CopySelection() override;

private:
    void followWindows();
    void showOrHide();

    const CexpControlBar& pane;
    CassignTranPane* readings;
    CverifyTranPane* backTranslation;
    bool wasShown = false; // as long as the main window has not appeared, no pane is hidden
};
