/*
 * Passes commands on to the child frame and signals a title only when it differs.
 */
#include "client/frames/frame_document.h"

#include "client/frames/child_frame.h"

void FrameDocument::setTitle(const QString& title)
{
    if (title == documentTitle)
        return;
    documentTitle = title;
    emit titleChanged();
}

CommandTarget* FrameDocument::nextCommandTarget() const
{
    return owner;
}
