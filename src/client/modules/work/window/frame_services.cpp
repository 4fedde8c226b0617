/*
 * Gives commands the frame's web keyword and its active view, or null when that is no CommandView.
 */
#include "client/modules/work/window/frame_services.h"

#include "client/app/frames/frame_view.h"
#include "client/app/frames/main_frame.h"
#include "client/modules/cmd/command_view.h"

CommandView* FrameServices::activeView()
{
    return dynamic_cast<CommandView*>(frame.GetActiveView());
}

std::string FrameServices::webKeyword() const
{
    return frame.GetWebKeywordText();
}
