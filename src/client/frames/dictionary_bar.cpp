/*
 * Keeps the dictionary pane in step with the active document and passes look-ups on to it.
 * Activation and changed settings reach setUpFor() through the main frame's signals; commands can
 * also call it for a window of their choice. The pane is given a dictionary list for both
 * directions, not just the document's. Words arrive as code page 932 and become QString here.
 */
#include "client/frames/dictionary_bar.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/option_dialogs.h"
#include "outside/ulvrin/ulvrin.h"
#include "platform/window/command_ids.h"
#include "platform/window/stored_text.h"

namespace {

// For a translation in the other direction no document has chosen any: all that the user has.
CMorvaneDataDictList ownDictionaries(const CMorvaneDataDictList& known)
{
    CMorvaneDataDictList own;
    for (const CMorvaneDataDict& dictionary : known)
        if (dictionary.GetKind() != DictionaryKind::Basic)
            own.Add(dictionary);
    // The loop leaves basic dictionaries out, so that this one stands in the list just once and
    // after the user's own.
    own.Add(DictionaryLists::basicDictionary());
    return own;
}

} // namespace

CtdicMainCtrlBar::CtdicMainCtrlBar(CqvDeskMainFrame& frame)
    : CexpControlBar(int(WorkPane::Dictionary), u"辞書ペイン"_qs, &frame), frame(frame),
      pane(new CUlvrinSubWnd(frame.services().settings.GetSystemPath(),
                             frame.services().settings.frame.tabFlat != 0,
                             frame.services().settings.frame.tabTop != 0))
{
    setWidget(pane);
    // Settings can also change in a document that is not active; the comparison keeps it from
    // replacing what the pane shows.
    const auto follow = [this, &frame](CqvDeskChildFrame* changed) {
        if (changed == frame.GetActiveChildFrame())
            setUpFor(*changed);
    };
    connect(&frame, &CqvDeskMainFrame::childFrameActivated, this, follow);
    connect(&frame, &CqvDeskMainFrame::documentSettingsChanged, this, follow);
    connect(&frame, &CqvDeskMainFrame::childFrameDeactivated, pane, &CUlvrinSubWnd::ResetUlvrin);

    connect(pane, &CUlvrinSubWnd::settingsWanted, this,
            [this, &frame] { frame.options().editTranslation(true, pane->GetListIndex()); });
    connect(&frame.commandBars(), &platform::CommandBars::updated, this, [this, &frame] {
        pane->enableSettings(*frame.commandTarget()->commandState(CommandId::TranslationSettings).enabled);
    });
}

void CtdicMainCtrlBar::setUpFor(SettingsWindow& window)
{
    // A window without settings leaves the pane as it was.
    const CdataDocParam* settings = window.documentSettings();
    if (!settings)
        return;
    // For a DirectionEJ document its active dictionaries go into the EJ slot and the user's known
    // ones into the JE slot. Both constants index an array of two, so they have to be 0 and 1.
    const int other = settings->direction == DirectionEJ ? DirectionJE : DirectionEJ;
    std::array<CMorvaneDataDictList, 2> dictionaries;
    dictionaries[std::size_t(settings->direction)] = settings->dictionaries.active;
    dictionaries[std::size_t(other)] =
        ownDictionaries(frame.services().documentSettings.knownDictionaries[std::size_t(other)]);
    pane->SetupUlvrin(settings->direction, dictionaries);
}

void CtdicMainCtrlBar::show()
{
    if (isHidden())
        frame.showPane(WorkPane::Dictionary, true);
}

bool CtdicMainCtrlBar::hasSecondMode() const
{
    return pane->IsSecondMode();
}

void CtdicMainCtrlBar::activate(Tab tab)
{
    pane->ActiveTab(tab == Tab::Source ? CUlvrinSubWnd::SourceWords : CUlvrinSubWnd::TargetWords);
}

void CtdicMainCtrlBar::lookUp(const std::string& word)
{
    pane->SetWordRef(platform::toQString(word));
}

void CtdicMainCtrlBar::lookUpSecond(int direction, const std::string& word)
{
    pane->SetWordSecondMode(direction, platform::toQString(word));
}
