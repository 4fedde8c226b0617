// What a child frame shows: a translation view, a print preview or a web page. The active frame's view is the
// first to get commands; behind it come document, child frame, main frame and application. A view that gets
// the focus passes it on to the part that the user works in (QWidget::setFocusProxy, or focusInEvent).
#pragma once

#include "platform/window/command_target.h"

#include <QString>
#include <QWidget>

class CdataNBase;
class CqvDeskChildFrame;
class CqvDeskEdit;
class EditDisplayPort;
class RunFrame;

class FrameView : public QWidget, public CommandTarget
{
    Q_OBJECT
public:
    explicit FrameView(CqvDeskChildFrame& frame);

    CqvDeskChildFrame& frame() const { return childFrame; }

    // Only a translation view has these: the edit pane that gets the commands, the document's text, how it is
    // displayed, and the caret's place as the status bar shows it.
    virtual CqvDeskEdit* GetEdit() const { return nullptr; }
    virtual const CdataNBase* text() const { return nullptr; }
    virtual EditDisplayPort* displaySettings() { return nullptr; }
    virtual QString caretText() const { return {}; }
    virtual bool wantsJapaneseInput() const { return false; }

    // What translation runs work in.
    virtual RunFrame* runFrame() const { return nullptr; }

    // The terms of the caret's sentence are to be shown afresh.
    virtual void termDisplayOutdated() {}

    // So that a web search is not for the selected text.
    virtual void clearSelection() {}

    virtual bool isTranslating() const { return false; }
    virtual bool isPrinting() const { return false; }

    // The user has come to this window from one of that direction (none: -1), or has left it. The engine is
    // connected by then, or still is.
    virtual void frameActivated(int /*previousDirection*/) {}
    virtual void frameDeactivated() {}

protected:
    CommandTarget* nextCommandTarget() const override;

private:
    CqvDeskChildFrame& childFrame;
};
