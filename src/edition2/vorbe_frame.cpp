/*
 * Runs the main window around the sentence of the window used last. Its command table leads to
 * handlers that work on that sentence's view, on the keyword boxes, on the memory search settings
 * or on the word processor link. The settings are loaded in the constructor and stored again by
 * saveSettings. The link exists only after openLink; until then the commands for the word
 * processor do nothing.
 */
#include "edition2/vorbe_frame.h"

#include "client/data/settings/app_param.h"
#include "client/frames/child_frame.h"
#include "client/frames/memory_access.h"
#include "client/frames/memory_commands.h"
#include "client/trm/run/run_frame.h"
#include "common/edition.h"
#include "edition2/vorbe_view.h"
#include "edition2/word_processor_link.h"
#include "platform/window/command_ids.h"

namespace {

constexpr std::pair<CommandId, int> outputKinds[] = {
    {CommandId::OutputExactMatches, OutputKind::ExactMatches},
    {CommandId::OutputSimilarMatches, OutputKind::SimilarMatches},
    {CommandId::OutputPatternMatches, OutputKind::PatternMatches},
    {CommandId::OutputMachineTranslation, OutputKind::MachineTranslation},
};

// The id must be one of the table's, as the entry found is read without a test for the end. The
// range given to onOutputKind in commands() and this table therefore have to agree.
int outputKind(CommandId id)
{
    return std::ranges::find(outputKinds, id, &std::pair<CommandId, int>::first)->second;
}

bool isForTexts(CommandId id)
{
    using enum CommandId;
    constexpr CommandId all[] = {Undo, Cut, Copy, Paste, SelectAll};
    return std::ranges::count(all, id) != 0;
}

} // namespace

// memorySearch is declared before keywordBoxes, so it is already built when the boxes receive it.
VorbeFrame::VorbeFrame(const EditorServices& services)
    : CqvDeskMainFrame(services), keywordBoxes(new KeywordBoxes(memorySearch, this))
{
    // The defaults come first, so that the user's stored values can take their place.
    memorySearch.LoadTmSearchDefaults(services.settings.defaults());
    memorySearch.LoadTmSearch(*services.settings.accessor());
    setToolBarControl(CommandId::MemoryKeyword,
                      [this](QToolBar& bar) { return keywordBoxes->makeControl(bar); });
    connect(keywordBoxes, &KeywordBoxes::confirmed, this, &VorbeFrame::searchKeyword);
    connect(this, &CqvDeskMainFrame::translationEnded, this,
            [this](CqvDeskChildFrame*, int, bool wasStopped) {
                // When the link stops a run, the next sentence is already waiting, and a search
                // for the old one would only hold it up.
                if (!wasStopped)
                    commandTarget()->runCommand(CommandId::SearchMemorySimilar);
            });
}

// Defined here, where WordProcessorLink is a complete type: the unique_ptr needs that to destroy
// it.
VorbeFrame::~VorbeFrame() = default;

bool VorbeFrame::openLink()
{
    link = std::make_unique<WordProcessorLink>(*this, services().settings.edition.productKey);
    return link->open();
}

VorbeView* VorbeFrame::activeSentence() const
{
    return dynamic_cast<VorbeView*>(GetActiveView());
}

void VorbeFrame::setLinkTitle(const QString& title)
{
    // Set before the memory follows the document, because documentNameForMemory answers with this
    // name.
    linkTitle = title;
    for (const CqvDeskChildFrame* frame : childFrames())
        frame->document()->setTitle(title);
    memory().followDocument();
}

void VorbeFrame::chooseSources(TranslationSources& sources) const
{
    sources.memoryMatches = memorySearch.GetTmSearchKinds();
    sources.isMemoryOnly = memorySearch.IsTmOnlyOutput();
}

void VorbeFrame::saveSettings()
{
    CqvDeskMainFrame::saveSettings();
    memorySearch.SaveTmSearch(*services().settings.accessor());
}

// Commands

std::span<const CommandTarget::Entry> VorbeFrame::commands() const
{
    using Frame = VorbeFrame;
    // Built at the first call and kept until the program ends; later changes to the base class's
    // entries would not show in it.
    static const std::vector<Entry> table = [this] {
        std::vector<Entry> entries = {
            on(CommandId::EnglishMode, CommandId::JapaneseMode, &Frame::onSwitchMode,
               &Frame::updateSwitchMode),
            on(CommandId::RegisterMemoryPair, &Frame::onRegister),
            on(CommandId::SearchMemoryKeyword, &Frame::onSearchKeyword),
            on(CommandId::OutputExactMatches, CommandId::OutputMachineTranslation, &Frame::onOutputKind,
               &Frame::updateOutputKind),
            on(CommandId::SelectNextLinked, CommandId::SendTranslationToLink, &Frame::onAskWordProcessor),
        };
        std::ranges::copy(CqvDeskMainFrame::commands(), std::back_inserter(entries));
        return entries;
    }();
    return table;
}

void VorbeFrame::SwitchTranslationMode(int direction)
{
    const CqvDeskChildFrame* active = GetActiveChildFrame();
    // The subtraction gives the opposite direction, which needs DirectionEJ to be 0: DirectionJE -
    // DirectionJE is then DirectionEJ. In a window that already has the wanted direction nothing
    // happens.
    if (!active || active->direction() != DirectionJE - direction)
        return;
    for (CqvDeskChildFrame* frame : childFrames()) {
        if (frame->direction() != direction)
            continue;
        // Must come before activateSheet: afterwards activeSentence would give the view of the
        // window that was switched to.
        if (VorbeView* left = activeSentence())
            left->DeleteFirstSentence();
        activateSheet(*frame);
        return;
    }
    // No window has this direction yet. On this path the sentence of the old window is not
    // deleted.
    runCommand(direction == DirectionEJ ? CommandId::NewEnglishDocument : CommandId::NewJapaneseDocument);
}

void VorbeFrame::onSwitchMode(CommandId id)
{
    SwitchTranslationMode(id == CommandId::EnglishMode ? DirectionEJ : DirectionJE);
}

void VorbeFrame::updateSwitchMode(CommandState& state)
{
    const VorbeView* view = activeSentence();
    // During a run DeleteFirstSentence does nothing, and a switch would leave the sentence behind
    // in the old window.
    state.enable(view && !view->frame().isTranslating() && IsEngineInUse());
}

// The pane has no texts of its own: what it registers is the editor's sentence.
void VorbeFrame::onRegister()
{
    if (VorbeView* view = activeSentence())
        view->runCommand(CommandId::RegisterSentence);
}

void VorbeFrame::onAskWordProcessor(CommandId id)
{
    using Wish = WordProcessorLink::Wish;
    // The command ids and the wishes must stand in the same order: the id after SelectNextLinked
    // becomes the wish after SelectNext.
    if (link)
        link->ask(
            Wish(int(Wish::SelectNext) + commandNumber(id) - commandNumber(CommandId::SelectNextLinked)));
}

// Keywords

// The pane's find command is for its own keys: it would take every one from the document.
bool VorbeFrame::IsTmCommandEnabled(CommandId id) const
{
    if (id == CommandId::FrameworkFind)
        return false;
    // ExecTmCommand tests the same condition. The two must change together, or one place would
    // enable a command that another one runs.
    return isForTexts(id) && keywordBoxes->hasFocus() ? keywordBoxes->isEnabled(id)
                                                      : CqvDeskMainFrame::IsTmCommandEnabled(id);
}

void VorbeFrame::ExecTmCommand(CommandId id)
{
    if (isForTexts(id) && keywordBoxes->hasFocus())
        keywordBoxes->run(id);
    else
        CqvDeskMainFrame::ExecTmCommand(id);
}

void VorbeFrame::onSearchKeyword()
{
    // A confirmation in a box goes straight to searchKeyword; the command has to record the
    // keywords itself, before the search starts.
    keywordBoxes->record();
    searchKeyword();
}

void VorbeFrame::searchKeyword()
{
    if (MemoryAccess* module = memory().prepare())
        module->SearchKeyword();
}

// Where translations come from

void VorbeFrame::onOutputKind(CommandId id)
{
    memorySearch.ToggleTranOutputKinds(outputKind(id));
}

void VorbeFrame::updateOutputKind(CommandId id, CommandState& state)
{
    state.enable(services().memory && memory().isDocumentReady());
    // The kinds are bits of one number, so several of these items can be checked at the same time.
    state.check((memorySearch.GetTranOutputKinds() & outputKind(id)) != 0);
}
