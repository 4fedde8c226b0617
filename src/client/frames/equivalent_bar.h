// The bar with the equivalent-word pane. The pane shows what belongs to the active document.
#pragma once

#include "client/exp/window/control_bar.h"

class COskarnSubWnd;
class CqvDeskChildFrame;
class CqvDeskMainFrame;

class CeqivMainCtrlBar : public CexpControlBar
{
    Q_OBJECT
public:
    explicit CeqivMainCtrlBar(CqvDeskMainFrame& frame);
    COskarnSubWnd& words() const { return *pane; }

private:
    void setUp(CqvDeskChildFrame& frame);

    COskarnSubWnd* pane;
};
