/*
 * Answers the requests of command objects by passing most of them on to the main frame, so that
 * commands need not know it. What belongs to no single view is kept here, such as the find
 * histories and the time of the last event handling. Panes are opened only if hidden, and the
 * style dialog works on the active child window.
 */
#include "client/work/window/frame_services.h"

#include "client/cmd/command_view.h"
#include "client/frames/child_frame.h"
#include "client/frames/dictionary_bar.h"
#include "client/frames/equivalent_bar.h"
#include "client/frames/frame_view.h"
#include "client/frames/kept_settings.h"
#include "client/frames/main_frame.h"
#include "client/frames/memory_commands.h"
#include "client/frames/option_dialogs.h"
#include "client/tool/window/style_dialog.h"
#include "outside/oskarn/oskarn.h"

#include <QGuiApplication>

FrameServices::FrameServices(CqvDeskMainFrame& frame, CdataAppParam& settings)
    : frame(frame), appSettings(settings), histories(settings), dictionaryDialogs(frame, settings)
{}

CommandView* FrameServices::activeView()
{
    // Null if no view is active, and also if the active one takes no commands of this kind.
    return dynamic_cast<CommandView*>(frame.GetActiveView());
}

EquivalentPane& FrameServices::equivalentPane()
{
    return frame.equivalentWords().words();
}

void FrameServices::showEquivalentPane()
{
    // A pane that is already visible is left as it is.
    if (frame.equivalentWords().isHidden())
        frame.showPane(WorkPane::EquivalentWords, true);
}

DictionaryPane* FrameServices::dictionaryPane()
{
    return frame.dictionaryPane();
}

MemoryAccess* FrameServices::memory()
{
    return frame.memory().prepare();
}

void FrameServices::showMemoryPane()
{
    if (frame.pane(WorkPane::Memory).isHidden())
        frame.showPane(WorkPane::Memory, true);
}

std::string FrameServices::webKeyword() const
{
    return frame.GetWebKeywordText();
}

bool FrameServices::isShiftDown() const
{
    // Asks for the keys held at this moment. The state Qt keeps from the last handled event may be
    // out of date during long work.
    return QGuiApplication::queryKeyboardModifiers() & Qt::ShiftModifier;
}

void FrameServices::editTranslationSettings()
{
    frame.options().editTranslation();
}

bool FrameServices::editDictionarySettings()
{
    // The result tells whether the user confirmed; CqvDeskView::chooseTechnicalDictionaries()
    // takes its dictionaries back if not.
    return frame.options().editTranslation(true);
}

// Painting after every step would take longer than the steps.
void FrameServices::letEventsThrough()
{
    constexpr int pause = 50; // milliseconds
    // The first call gets through because the timer is not yet valid. After that the pause counts
    // from the end of the last handling: with steps of 10 milliseconds, about every fifth call
    // lets events in.
    if (sinceEvents.isValid() && sinceEvents.elapsed() < pause)
        return;
    // Any event can be handled here, also one that closes a window or starts a command, so callers
    // must be ready for a changed state.
    QCoreApplication::processEvents();
    sinceEvents.start();
}

void FrameServices::chooseTranslationStyle(bool mayEdit)
{
    CqvDeskChildFrame* child = frame.GetActiveChildFrame();
    // Without an active window or its settings there is nothing to choose a style for, and no
    // dialog appears.
    CdataDocParam* settings = child ? child->documentSettings() : nullptr;
    if (!settings)
        return;
    const KeptSettings change(*child);
    using Dialog = CtoolTrsStyleDlg;
    (void)Dialog(frame, *settings, mayEdit ? Dialog::Purpose::Edit : Dialog::Purpose::Choose).run();
    const std::string style = settings->GetStyleInfoName(); // whatever the answer
    // The list is filled for the document's direction before the style is selected in it.
    frame.FillStyleCombo(style, settings->direction);
    frame.SelectStyle(style, true);
}

void FrameServices::addWebKeyword(const std::string& text)
{
    frame.AddWebKeyword(text);
}
