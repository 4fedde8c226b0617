/*
 * Sends a view's unserved commands to the document, or to the frame if there is none.
 */
#include "client/frames/frame_view.h"

#include "client/frames/child_frame.h"

FrameView::FrameView(CqvDeskChildFrame& frame) : childFrame(frame) {}

CommandTarget* FrameView::nextCommandTarget() const
{
    if (FrameDocument* document = childFrame.document())
        return document;
    return &childFrame;
}
