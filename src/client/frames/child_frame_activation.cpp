// The user comes to a document's window, or leaves it.
#include "client/frames/child_frame.h"
#include "outside/kelpra/message_ids.h"

#include "client/frames/document_template.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "outside/kelpra/kelpra.h"

#include <QApplication>

#include <algorithm>

// Both the window that is entered and the one that is left come through here; a frame that is not
// the activated one takes the call as leaving.
void CqvDeskChildFrame::OnMDIActivate(CexpWorksheet* activated, CexpWorksheet* deactivated)
{
    if (activated == this)
        enter(static_cast<CqvDeskChildFrame*>(deactivated));
    else
        leave();
}

void CqvDeskChildFrame::enter(CqvDeskChildFrame* previous)
{
    // When this fails the frame does not become the active one in the settings, so a later leave()
    // has nothing to undo.
    if (direction() != WebPages && !connectEngine())
        return;
    owner.services().settings.windows.setActive(this);
    owner.childActivated(*this);
    if (!view())
        return;
    // -1 stands for no previous frame; other values are directions.
    view()->frameActivated(previous ? previous->direction() : -1);
    view()->setFocus();
    if (engine && !isTranslating()) {
        // The window shows first: the engine may have to start for this.
        QMetaObject::invokeMethod(this, &CqvDeskChildFrame::applySettings, Qt::QueuedConnection);
    }
}

// False: another window keeps the engine, and the user is back there.
bool CqvDeskChildFrame::connectEngine()
{
    CMorvaneManage& manager = owner.services().engine;
    int actions = 0;
    // IsUse() also fills actions, which the tests further down need when it gives false.
    if (manager.IsUse(direction(), &actions)) {
        // A frame that is translating has kept its connection since leave() and is only marked
        // active again. Any other frame connects anew.
        if (isTranslating())
            manager.SetActivate(direction(), this, true);
        else
            engine = manager.Connect(direction(), this, 0, false);
        return true;
    }
    // The user may enter without a new connection if there are no actions or they are this frame's
    // own; engine stays as it was, null if it was never set.
    if (actions == 0 || manager.IsAction(direction(), this))
        return true;
    const auto frames = owner.childFrames();
    const auto busy = std::ranges::find_if(frames, [&](CqvDeskChildFrame* frame) {
        return frame->isVisible() && manager.IsAction(direction(), frame);
    });
    // No visible frame can be shown as the busy one, so the user is let in.
    if (busy == frames.end())
        return true;
    CmsgApi::instance().Display(&owner, MessageKind::StatusLine | MessageKind::Warning,
                                MessageId::EngineBusyElsewhere);
    owner.activateSheet(**busy);
    return false;
}

void CqvDeskChildFrame::applySettings()
{
    // This runs from the event queue, so the user may have moved on or a translation may have
    // begun since enter() asked for it. A set engine also implies settings, as web pages never
    // connect.
    if (owner.GetActiveChildFrame() == this && engine && view() && !isTranslating())
        settings->ApplyToEngine(engine, view()->displaySettings());
}

void CqvDeskChildFrame::leave()
{
    if (owner.services().settings.windows.active() != this)
        return; // the user never got here
    // The view is told first, while this frame is still the active window in the settings.
    if (view())
        view()->frameDeactivated();
    owner.childDeactivated(*this);
    owner.services().settings.windows.setActive(nullptr);
    CMorvaneManage& manager = owner.services().engine;
    if (direction() == WebPages || !manager.IsUse(direction()))
        return;
    // A running translation needs its connection, so it is only marked as not active; enter()
    // marks it active again.
    if (isTranslating())
        manager.SetActivate(direction(), this, false);
    else
        manager.DisConnect(this);
}

bool CqvDeskChildFrame::mayActivate() const
{
    // Only web pages are refused, during a script or while a document opens. If both hold, the
    // message names the script.
    const bool isBusy = owner.isScriptRunning() || CqvMultiDocTemplate::isOpening();
    if (direction() != WebPages || !isBusy)
        return true;
    CmsgApi::instance().Display(&owner, MessageKind::StatusLine | MessageKind::Beep,
                                owner.isScriptRunning()
                                    ? u"スクリプトの実行中は、Webページに切り替えられません。"
                                    : u"文書を開いている間は、Webページに切り替えられません。");
    return false;
}
