// The bar with the memory module's pane, which fills it. Without the module it stays empty.
#pragma once

#include "client/exp/window/control_bar.h"

class CqvDeskMainFrame;
class MemoryAccess;

class CtrmMainCtrlBar : public CexpControlBar
{
    Q_OBJECT
public:
    explicit CtrmMainCtrlBar(CqvDeskMainFrame& frame);

protected:
    bool eventFilter(QObject* watched, QEvent*) override;

private:
    MemoryAccess* const module;
};
