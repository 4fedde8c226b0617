// The second edition's main window: serves the commands that only this edition has, or has other ways for.
#pragma once

#include "client/frames/main_frame.h"

class VorbeFrame : public CqvDeskMainFrame
{
    Q_OBJECT
public:
    using CqvDeskMainFrame::CqvDeskMainFrame;

protected:
    // These come before the first edition's for the same command.
    std::span<const Entry> commands() const override;
};
