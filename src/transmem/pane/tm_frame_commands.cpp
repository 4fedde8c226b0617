// The pane's commands, and when they can be used.
#include "transmem/pane/tm_frame.h"

#include "client/project/models/message_box.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/dialogs/exchange_dialogs.h"
#include "transmem/exchange/exchange_commands.h"
#include "transmem/models/app.h"
#include "transmem/models/net_sharing.h"
#include "transmem/models/string_resources.h"
#include "transmem/pane/help_file.h"
#include "transmem/pane/settings_sheet.h"
#include "transmem/pane/text_box.h"
#include "transmem/text/pattern_tags.h"

namespace {

// Commands arrive through a table that pairs each command number with a handler and, for most, a
// state check, and the search pointer shared with the search code serves as the busy flag for
// those checks. The handlers for registering, deleting, settings, import and export do their work
// inside Guarded, which turns exceptions into messages. Registration first picks a writable
// memory, then checks the texts, then asks, then stores. Deletion runs over the selection twice,
// once to ask and once to act. IsCommandEnabled and ExecCommand are a second route, which follows
// the keyboard focus to the grid or a text box.
constexpr int RegisteredText = 115, NoMemoryText = 137, CancelledText = 159, ExistsText = 182;

bool isSystemMemory(const mavo::TmMemory& memory)
{
    return memory.GetPermission() == mavo::TmMemoryPermission::System;
}

// The entries of a result that the user may delete.
std::vector<std::pair<std::shared_ptr<mavo::TmMemory>, std::shared_ptr<mavo::TmEntry>>>
deletableEntries(const mavo::TmResult& result)
{
    std::vector<std::pair<std::shared_ptr<mavo::TmMemory>, std::shared_ptr<mavo::TmEntry>>> entries;
    // Entries whose memory cannot be found are left out along with those of system memories. A
    // result with three entries, one of them in a system memory, gives two pairs.
    for (unsigned i = 0; i < result.GetEntryCount(); ++i)
        if (const auto memory = result.FindMemory(i); memory && !isSystemMemory(*memory))
            entries.emplace_back(memory, result.GetEntry(i));
    return entries;
}

// A search that finds nothing looks in the other direction too, and a user may type either language into
// either box: the texts themselves tell which way round they stand.
mavo::TmLanguage languageOfSource(std::u16string_view source, std::u16string_view translation,
                                  mavo::TmLanguage ofPane)
{
    // Two equal answers say nothing about direction, so the language of the pane stands. With
    // Japanese detected in the source and English in the translation the result is Japanese, even
    // in a pane set to English.
    const mavo::TmLanguage found = mavo::TmLanguageUtil::DetectLanguage(source, true);
    return found == mavo::TmLanguageUtil::DetectLanguage(translation, true) ? ofPane : found;
}

} // namespace

// Failures go to the user; nothing else may leave a command.
template <class Work> void CTMFrame::Guarded(const Work& work)
{
    // What does not derive from std::exception passes through, so work done here should throw
    // nothing else.
    try {
        work();
    } catch (const std::exception& failure) {
        DisplayException(ToException(failure));
    }
}

std::span<const CommandTarget::Entry> CTMFrame::commands() const
{
    // Built on the first call and shared by all panes, so the entries hold member pointers and no
    // object. Being static also keeps the returned span valid after the call.
    static const Entry table[] = {
        on(CommandId::PaneSearch, &CTMFrame::OnSearch, &CTMFrame::UpdateIdle),
        on(CommandId::PaneSearchAgain, &CTMFrame::OnSearch, &CTMFrame::UpdateIdle),
        on(CommandId::PaneSearchSimilar, &CTMFrame::OnSearchKind, &CTMFrame::UpdateIdle),
        on(CommandId::PaneSearchKeyword, &CTMFrame::OnSearchKind, &CTMFrame::UpdateIdle),
        on(CommandId::PaneSearchExact, &CTMFrame::OnSearchKind, &CTMFrame::UpdateIdle),
        on(CommandId::PaneRequestHostSearch, &CTMFrame::RequestHostSearch, &CTMFrame::UpdateIdle),
        on(CommandId::PaneStop, &CTMFrame::Stop, &CTMFrame::UpdateBusy),
        on(CommandId::PaneRegister, &CTMFrame::Register, &CTMFrame::UpdateRegister),
        on(CommandId::PaneDelete, &CTMFrame::DeleteSelectedEntries, &CTMFrame::UpdateDelete),
        on(CommandId::PaneAdoptAndRegister, &CTMFrame::AdoptAndRegister, &CTMFrame::UpdateAdopt),
        on(CommandId::PaneSettings, &CTMFrame::ShowSettings, &CTMFrame::UpdateIdle),
        on(CommandId::PaneImport, &CTMFrame::ShowImport, &CTMFrame::UpdateExchange),
        on(CommandId::PaneExport, &CTMFrame::ShowExport, &CTMFrame::UpdateExchange),
        on(CommandId::PaneHelpContents, &CTMFrame::OnHelp),
        on(CommandId::PaneHelpSearch, &CTMFrame::OnHelp),
        on(CommandId::HelpContents, &CTMFrame::OnHelp), // the index, in the pane
    };
    return table;
}

CommandTarget* CTMFrame::nextCommandTarget() const
{
    // Null when the active part is no command target or there is no such part. SendToActivePart
    // relies on this to drop the command.
    return dynamic_cast<CommandTarget*>(PartOf(activePart));
}

void CTMFrame::UpdateIdle(CommandState& state)
{
    // The pointer is set from the start of a search until its results have been shown, so it
    // covers more than the time the worker runs.
    state.enable(!search);
}
void CTMFrame::UpdateBusy(CommandState& state)
{
    state.enable(bool(search));
}
void CTMFrame::UpdateRegister(CommandState& state)
{
    state.enable(!search && !GetSourceText().empty() && !GetTranslationText().empty());
}
void CTMFrame::UpdateDelete(CommandState& state)
{
    // The order matters: while a search runs, the selected results and their memories are not
    // touched.
    state.enable(!search && HasDeletableSelection());
}
void CTMFrame::UpdateAdopt(CommandState& state)
{
    // The source text is not asked for here. AdoptAndRegister checks it itself, and just for a
    // pane that has text boxes.
    state.enable(!search && !GetTranslationText().empty());
}
void CTMFrame::UpdateExchange(CommandState& state)
{
    state.enable(!search && !CTransMemApp::GetInstance().isExchangeOff);
}

void CTMFrame::OnSearch()
{
    // StartSearch writes the kind it is given into this setting, so a plain search repeats the
    // latest kind unless reloaded settings say otherwise.
    SearchInBackground(PaneSearchKind(CTransMemApp::GetInstance().settings.searchKind));
}

void CTMFrame::OnSearchKind(CommandId id)
{
    // Any command other than the exact and keyword ones counts as a similar search, so a new kind
    // needs its own branch here as well as a row in the table.
    SearchInBackground(id == CommandId::PaneSearchExact     ? PaneSearchKind::Exact
                       : id == CommandId::PaneSearchKeyword ? PaneSearchKind::Keyword
                                                            : PaneSearchKind::Similar);
}

void CTMFrame::OnHelp(CommandId id)
{
    using platform::HelpView;
    // The general help command has no test of its own and ends in the index, as would any further
    // command sent to this handler.
    ShowPaneHelp(window(), id == CommandId::PaneHelpContents ? HelpView::Contents
                           : id == CommandId::PaneHelpSearch ? HelpView::Search
                                                             : HelpView::Index);
}

void CTMFrame::Register()
{
    Guarded([&] { RegisterPair(CTransMemApp::GetInstance().settings.hidesRegistrationDialog); });
}

std::vector<RegisterResult> CTMFrame::RegisterDirect(std::span<const TmSentencePair> pairs) const
{
    // Building a std::string from a null pointer is undefined, so a missing text becomes an empty
    // one.
    const auto textOf = [](const char* text) { return std::string(text ? text : ""); };
    std::vector<TmRegistration> registrations;
    // The direction of these pairs is the pane's language for all of them. Unlike RegisterPair,
    // nothing here looks at the texts to find it.
    for (const TmSentencePair& pair : pairs)
        registrations.push_back(
            MakeRegistration(textOf(pair.source), textOf(pair.translation), pair.isHuman, language));
    return RegisterSentencePairsDirect(registrations);
}

void CTMFrame::RegisterPair(bool withoutDialog, bool tellsWhenExists)
{
    if (!pair->IsAvailable())
        return;
    // Before any question: the editor may have another sentence afterwards.
    const std::string source = pair->GetText(PaneSide::Source), translation = GetTranslationText();
    std::vector<mavo::Exception> failures; // of memories that no search has tried yet
    const auto memories =
        mavo::App::GetInstance().FindTmMemories(mavo::GetEntryTmMemoryPermissions(), &failures);
    // A memory that fails to open is reported but does not end the registration, which goes on
    // with those that did open.
    for (const mavo::Exception& failure : failures)
        mavo::ShowException(failure, this);
    // The first memory of the list is the one that receives the entry, so the order of the list
    // decides where it goes.
    const std::shared_ptr<mavo::TmMemory> memory = memories->Count() > 0 ? memories->At(0) : nullptr;
    // A memory without a file path is treated like none at all, because the write check and the
    // dialog below both work from the path.
    if (!memory || memory->GetFilePath().empty()) {
        mavo::ShowMessage(mavo::LoadStringResource(NoMemoryText), MessageKind::Box, this);
        return;
    }
    // The pair is confirmed only once the memory is known to be writable, so the user is not
    // questioned for nothing.
    if (!mavo::NetSharingUtil::CanWriteMemory(memory->GetFilePath(), true) || !ConfirmPair())
        return;

    CTransMemApp& application = CTransMemApp::GetInstance();
    const int flag = application.settings.translationFlag;
    // Language detection and tag analysis take UTF-16, while the registration itself keeps the
    // CP932 texts read above.
    const std::u16string wideSource = platform::fromCp932(source),
                         wideTranslation = platform::fromCp932(translation);
    const mavo::TmAnalyzePatternTagResult checked =
        mavo::PatternTagUtil::Analyze(wideSource, wideTranslation);
    // The results are ordered: from FirstRefusal upwards they refuse the pair, and lower ones let
    // it pass. A new result must be placed on the right side of that value.
    if (checked >= mavo::TmAnalyzePatternTagResult::FirstRefusal) {
        mavo::ShowMessage(mavo::GetAnalyzePatternTagResultText(checked), MessageKind::Box, this);
        return;
    }

    // Flag 0 takes the answer of the pair, 2 marks the entry as human, and any other value, such
    // as 1, marks it as not human.
    TmRegistration registration =
        MakeRegistration(source, translation, flag == 0 ? pair->IsHuman() : flag == 2,
                         languageOfSource(wideSource, wideTranslation, language));
    if (!withoutDialog) {
        // A memory with a network path is shown under that one, otherwise under its file path.
        // This makes text for the dialog; the entry is stored through the memory object, not
        // through this path.
        const platform::Path shared = mavo::NetSharingUtil::GetNetPath(memory->GetFilePath());
        const platform::Path& shown = shared.empty() ? memory->GetFilePath() : shared;
        registration.memory =
            platform::toCp932(mavo::DisplayName(mavo::TmMemoryPermissionNames(), memory->GetPermission()) +
                              u" " + platform::shownPath(shown))
                .text;
        // Cancelling returns before the lines that save the dialog's check, so a choice not to see
        // it again is forgotten along with the registration.
        if (!AskTmRegistration(notificationWindow ? notificationWindow.data() : window(), registration)) {
            ShowStatusText(mavo::LoadStringResource(CancelledText));
            return;
        }
        // The setting in memory must change together with the stored one, since Register reads the
        // one in memory next time. Nothing is written when the choice is unchanged.
        if (registration.hidesNextTime != application.settings.hidesRegistrationDialog) {
            application.settings.hidesRegistrationDialog = registration.hidesNextTime;
            application.WriteProfileIntEx("TRANSMEM", "REGHIDE", registration.hidesNextTime);
        }
    }
    // A false return is taken to mean that the entry exists already, and the caller decides
    // whether the user hears of it.
    if (RegisterSentencePair(memory, registration, this))
        ShowStatusText(mavo::LoadStringResource(RegisteredText));
    else if (tellsWhenExists)
        ShowStatusText(mavo::LoadStringResource(ExistsText));
}

void CTMFrame::AdoptAndRegister()
{
    // In a pane with boxes an empty side ends the adoption here, before the translation type
    // changes. A pane without boxes goes on and leaves the check to RegisterPair.
    if (boxes[0] && (pair->GetText(PaneSide::Source).empty() || GetTranslationText().empty()))
        return;
    // This takes place even when adoption does not register anything.
    if (pair->IsHumanAdopted())
        translationType = TmTranslationType::Human;
    const TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
    // The true leaves out the dialog, so adopting a sentence is not held up by it.
    if (settings.registersOnAdoption)
        Guarded([&] { RegisterPair(true, settings.tellsWhenAdoptedExists); });
}

// The try covers the whole body, since both reading the selection and looking up memories may
// throw. This answers a state check, where the command is turned off instead of a message being
// shown.
bool CTMFrame::HasDeletableSelection() const
try {
    const auto selected = grid->GetSelectedResults();
    return std::ranges::any_of(selected,
                               [](const auto& result) { return !deletableEntries(*result).empty(); });
} catch (const mavo::Exception&) {
    return false; // a memory that cannot be opened any more
}

void CTMFrame::DeleteSelectedEntries()
{
    Guarded([&] { DeleteEntries(); });
}

void CTMFrame::DeleteEntries()
{
    std::u16string list;
    const auto selected = grid->GetSelectedResults();
    // This pass deletes nothing. Every memory concerned is checked before the question, and one
    // that cannot be written to calls off the whole deletion, so a refusal here leaves no
    // half-done work.
    for (const auto& result : selected)
        for (const auto& [memory, entry] : deletableEntries(*result)) {
            if (!mavo::NetSharingUtil::CanWriteMemory(memory->GetFilePath(), true))
                return;
            list += u"\r\n英語 : " + entry->GetText(mavo::TmLanguage::English) + u"\r\n日本語 : " +
                    entry->GetText(mavo::TmLanguage::Japanese) + u"\r\n";
        }
    // An empty list ends the command without a question, for instance when the selection holds
    // just system entries. Any answer but Yes leaves everything as it was.
    if (list.empty() || mavo::ShowMessage(u"次の登録を削除します。よろしいですか？\r\n" + list,
                                          MessageKind::Question, this) != MessagePresenter::Answer::Yes)
        return;

    std::vector<std::shared_ptr<mavo::TmResult>> deleted;
    for (const auto& result : selected) {
        bool isDeleted = false;
        // The guard stands around each entry, so one failure is shown and the remaining entries
        // are still tried.
        for (const auto& [memory, entry] : deletableEntries(*result))
            Guarded([&] {
                mavo::NetSharingAutoUpdate update(memory->GetFilePath());
                memory->DeleteEntry(entry->GetId());
                // Set between the deletion and Finish: if Finish throws, the entry is gone all the
                // same and its row must go too.
                isDeleted = true;
                update.Finish();
            });
        // One deleted entry is enough to remove the result. If a result has three entries and two
        // deletions fail, its row still leaves the grid.
        if (isDeleted)
            deleted.push_back(result);
    }
    grid->RemoveDeletedRows(deleted);
}

void CTMFrame::ShowSettings()
{
    Guarded([&] {
        CTransMemApp& application = CTransMemApp::GetInstance();
        application.LoadSettings(); // others may have changed them
        CSetup sheet(window(), application);
        const bool isConfirmed = sheet.run();
        // The last page is remembered even when the sheet is cancelled, and a page index of -1 is
        // stored as 0.
        application.settings.firstPage = std::max(sheet.pageIndex(), 0);
        application.SaveSettings();
        // Results found under the old settings are dropped, but a cancelled sheet leaves them in
        // the grid.
        if (isConfirmed)
            grid->ClearResults();
    });
}

void CTMFrame::ShowImport()
{
    Guarded([&] {
        // The command receives the dialog as a callback that uses this pane's window, so it must
        // be called while the pane exists.
        mavo::CommandInvoker::InvokeCommand(std::make_shared<mavo::DisplayTmImportDialogCommand>(
            [this](auto setting, auto memories) { ShowTmImportDialog(window(), setting, memories); }));
    });
}

void CTMFrame::ShowExport()
{
    Guarded([&] {
        mavo::CommandInvoker::InvokeCommand(std::make_shared<mavo::DisplayTmExportDialogCommand>(
            [this](auto setting, auto memories) { ShowTmExportDialog(window(), setting, memories); }));
    });
}

bool CTMFrame::IsCommandEnabled(CommandId id)
{
    // Tries the tag edit on the selection and throws the outcome away: the command is enabled when
    // the edit would give a result. An empty selection disables it without a try.
    const auto canChange = [&](auto* make) {
        const SentencePair::Selection selection = pair->GetSelection(activePart);
        return !selection.text.empty() && make(selection.text, selection.start, selection.end).has_value();
    };
    const bool isInGrid = platform::commandFocus() == grid;
    CTMView* const box = FocusedBox();
    switch (id) {
    case CommandId::PaneRegister:
    case CommandId::PaneDelete:
        // Both commands have a state check in the table that sets this value in every case. A
        // command without one must not be added to these cases, since the value is dereferenced.
        return *commandState(id).enabled;
    case CommandId::PaneSearchSimilar:
    case CommandId::PaneSearchExact:
        // A running search is not looked at here; StartSearch refuses a second one by itself.
        return !GetSourceText().empty();
    case CommandId::PaneSearchKeyword:
        return !pair->GetKeywords().empty();
    case CommandId::PaneAdoptAndRegister:
        return !GetTranslationText().empty();
    case CommandId::PaneTag:
        return canChange(&mavo::InsertPatternTag);
    case CommandId::PaneNumberTag:
        return canChange(&mavo::InsertNumberPatternTag);
    case CommandId::PaneRemoveTag:
        return canChange(&mavo::RemoveTag);
    case CommandId::PaneFindNext:
        // The grid keeps its own search text, while the text boxes share one set of find options.
        return isInGrid ? grid->HasFindText() : box && !CTMView::FindOptions().text.empty();
    case CommandId::FrameworkFind:
        // A pane without boxes accepts the command even when nothing in it has the focus, because
        // ExecCommand then moves the focus there.
        return isInGrid || box || !boxes[0];
    case CommandId::Copy:
    case CommandId::Cut:
    case CommandId::Paste:
    case CommandId::SelectAll:
    case CommandId::Undo:
        // The focused box answers for itself. With the focus in the grid all of these are off.
        return box && *box->commandState(id).enabled;
    default:
        return false;
    }
}

void CTMFrame::ExecCommand(CommandId id)
{
    // Just these commands are confirmed in the status line; others succeed without a message.
    constexpr std::pair<CommandId, MessageId> done[] = {
        {CommandId::Undo, MessageId::Undone},
        {CommandId::Cut, MessageId::CutDone},
        {CommandId::Copy, MessageId::CopyDone},
        {CommandId::Paste, MessageId::PasteDone},
    };
    TRACE_LINE(TraceLevel::Detail, "CTMFrame::ExecCommand " + std::to_string(commandNumber(id)));
    const QPointer<QWidget> focused = platform::commandFocus(); // the command's dialog may outlive it
    CommandTarget* part = FocusedBox();
    if (focused == grid)
        part = grid;
    const bool isFinding = id == CommandId::FrameworkFind || id == CommandId::PaneFindNext;
    // The part stays null, so this call ends at the next check having moved nothing but the focus.
    if (!part && isFinding && !boxes[0])
        setFocus(); // there the next one finds
    // The order counts: the focused widget is tested last because running the command may have
    // destroyed it, and the lines below still use it.
    if (!part || !IsCommandEnabled(id) || !part->runCommand(id) || !focused)
        return;
    for (const auto& [command, message] : done)
        if (command == id && messages)
            messages->Display(this, MessageKind::StatusLine, message);
    if (isFinding)
        focused->setFocus();
}

void CTMFrame::SendToActivePart(CommandId id)
{
    // Neither the command's state nor its outcome is looked at here.
    if (CommandTarget* part = nextCommandTarget())
        part->runCommand(id);
}
