// The boxes in tool bars: the translation style of the document, and web searches.
#include "client/frames/main_frame.h"
#include "platform/window/command_ids.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/child_frame.h"
#include "client/frames/kept_settings.h"
#include "client/frames/style_box.h"
#include "client/frames/web_bar.h"
#include "platform/bus/bus.h"
#include "platform/window/notices.h"
#include "platform/window/stored_text.h"

// Translation styles

void CqvDeskMainFrame::connectStyles()
{
    // Both signals of the box give the keyboard back to the document, so that the user can type
    // on. Without a document nothing happens.
    const auto focusView = [this] {
        if (FrameView* view = GetActiveView())
            view->setFocus();
    };
    connect(styleBox, &StyleBox::left, this, focusView);
    connect(styleBox, &StyleBox::chosen, this, [this, focusView](const QString& style) {
        if (CqvDeskChildFrame* frame = GetActiveChildFrame()) {
            // Lives until the end of this block, so its destructor runs after SelectStyle() has
            // changed the settings and before the focus moves.
            const KeptSettings change(*frame);
            SelectStyle(platform::fromQString(style), true);
        }
        focusView();
    });
}

void CqvDeskMainFrame::FillStyleCombo(const std::string& style, int direction)
{
    QStringList names;
    // Only styles for the given translation direction are offered, in the order of the settings.
    for (const CdataStyleInfo& entry : editor.settings.styles.all()) {
        if (entry.direction() == direction)
            names += platform::toQString(entry.GetName());
    }
    styleBox->fill(names, platform::toQString(style));
}

void CqvDeskMainFrame::SelectStyle(const std::string& style, bool apply)
{
    CqvDeskChildFrame* frame = GetActiveChildFrame();
    // Without a document, or before it has settings, nothing is remembered either: the style name
    // is kept per direction, and the direction comes from the frame.
    if (!frame || !frame->documentSettings())
        return;
    editor.settings.SetStyleName(frame->direction(), style);
    CdataDocParam& settings = *frame->documentSettings();
    // Without a style the document's settings are its own, and not what the next one starts with.
    if (style != emptyStyleName() || settings.GetStyleInfoName() != style)
        settings.SelectStyle(style, true);
    // With `apply` false, or before the frame has a view, only the settings change and the engine
    // is left as it is.
    if (apply && frame->view())
        settings.ApplyToEngine(frame->connection(), frame->view()->displaySettings());
    // Listeners are told last, when settings and engine agree. The bus is optional.
    emit documentSettingsChanged(frame);
    if (editor.bus)
        editor.bus->broadcast(platform::Broadcast::translationSetupChanged);
}

void CqvDeskMainFrame::EnableStyleCombo(bool enable)
{
    styleBox->enable(enable);
}

// Web searches

void CqvDeskMainFrame::connectWebBar()
{
    const auto clearSelection = [this] {
        if (FrameView* view = GetActiveView())
            view->clearSelection();
    };
    connect(webControls, &WebBar::chosen, this, clearSelection);
    // The history is part of a control and not a plain button, so its state is asked for by hand
    // each time the bars are updated.
    connect(&bars, &platform::CommandBars::updated, this, [this] {
        webControls->enableHistory(*commandTarget()->commandState(CommandId::WebHistory).enabled);
    });
    connect(webControls, &WebBar::entered, this, [this, clearSelection](const QString& keyword) {
        AddWebKeyword(platform::fromQString(keyword));
        clearSelection();
        // The keyword is stored before the search is tried. If no target runs the command, the
        // user learns that it was at least registered.
        if (!commandTarget()->runCommand(CommandId::WebSearch))
            SetStatusText(u"検索キーワード「%1」を登録しました。"_qs.arg(keyword));
    });
}

std::string CqvDeskMainFrame::GetWebKeywordText() const
{
    return platform::fromQString(webControls->keyword());
}

void CqvDeskMainFrame::AddWebKeyword(const std::string& keyword)
{
    // Settings and box are filled together, so that the list kept for later and the one on screen
    // do not drift apart.
    editor.settings.AddFindString(keyword);
    webControls->add(platform::toQString(keyword));
}

void CqvDeskMainFrame::onChooseSearchEngine(CommandId id)
{
    // The command's distance from the first one is the place in the list of engines.
    editor.settings.web.engineIndex = commandOffset(id, CommandId::FirstSearchEngine);
}

void CqvDeskMainFrame::updateChooseSearchEngine(CommandId id, CommandState& state)
{
    const WebSearchRecord& web = editor.settings.web;
    const auto place = std::size_t(commandOffset(id, CommandId::FirstSearchEngine));
    // The range of commands can be longer than the list, so the place is checked before it is used
    // as an index. With three engines, offsets 0 to 2 can be checked and offset 3 stays unchecked.
    state.check(place < web.engines.size() && web.currentEngine() == &web.engines[place]);
}
