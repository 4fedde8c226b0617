// The tab of the readings.
#pragma once

#include "client/trm/assist/readings.h"
#include "client/trm/window/assist_pane.h"

// Joins the readings' manager to the common pane: the pane passes itself as host and adds no
// controls.
class CassignTranPane : public AssistPane
{
    Q_OBJECT
public:
    CassignTranPane(CworkAssistMainCtrlBar& bar, CqvDeskMainFrame& frame)
        : AssistPane(bar, frame, 6691, u"訳振り"_qs)
    {}
    CassignTranMgr& run() override { return manager; }

private:
    CassignTranMgr manager{*this};
};
