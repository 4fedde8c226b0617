#include "edition2/vorbe_frame.h"

#include "client/data/settings/app_param.h"
#include "client/frames/child_frame.h"
#include "client/frames/memory_commands.h"
#include "client/trm/run/run_frame.h"
#include "common/edition.h"
#include "edition2/vorbe_view.h"
#include "edition2/word_processor_link.h"
#include "platform/window/command_ids.h"

VorbeFrame::VorbeFrame(const EditorServices& services) : CqvDeskMainFrame(services)
{
    memorySearch.LoadTmSearchDefaults(services.settings.defaults());
    memorySearch.LoadTmSearch(*services.settings.accessor());
    connect(this, &CqvDeskMainFrame::translationEnded, this,
            [this](CqvDeskChildFrame*, int, bool wasStopped) {
                if (!wasStopped)
                    commandTarget()->runCommand(CommandId::SearchMemorySimilar);
            });
}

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
    linkTitle = title;
    for (const CqvDeskChildFrame* frame : childFrames())
        frame->document()->setTitle(title);
    memory().followDocument();
}

std::string VorbeFrame::GetKeywordText() const
{
    const VorbeView* view = activeSentence();
    return view ? view->GetEdit()->GetSelectedText() : std::string();
}

void VorbeFrame::chooseSources(TranslationSources& sources) const
{
    sources.memoryMatches = memorySearch.GetTmSearchKinds();
    sources.machine = memorySearch.GetTranOutputKinds() == 0 ||
                      memorySearch.GetTranOutputKinds() & OutputKind::MachineTranslation;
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
    static const std::vector<Entry> table = [this] {
        std::vector<Entry> entries = {
            on(CommandId::EnglishMode, CommandId::JapaneseMode, &Frame::onSwitchMode,
               &Frame::updateSwitchMode),
            on(CommandId::RegisterMemoryPair, &Frame::onRegister),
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
    if (!active || active->direction() != DirectionJE - direction)
        return;
    for (CqvDeskChildFrame* frame : childFrames()) {
        if (frame->direction() != direction)
            continue;
        if (VorbeView* left = activeSentence())
            left->DeleteFirstSentence();
        activateSheet(*frame);
        return;
    }
    runCommand(direction == DirectionEJ ? CommandId::NewEnglishDocument : CommandId::NewJapaneseDocument);
}

void VorbeFrame::onSwitchMode(CommandId id)
{
    SwitchTranslationMode(id == CommandId::EnglishMode ? DirectionEJ : DirectionJE);
}

void VorbeFrame::updateSwitchMode(CommandState& state)
{
    const VorbeView* view = activeSentence();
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
    if (link)
        link->ask(Wish(int(Wish::SelectNext) + commandNumber(id) - commandNumber(CommandId::SelectNextLinked)));
}
