// The commands of a translation window: who runs them, and when they can run.
#include "client/tool/check/english_checker.h"
#include "client/work/window/desk_view.h"
#include "platform/window/command_ids.h"

#include "client/cmd/command_classes.h"
#include "client/data/model/clipboard.h"
#include "client/find/find_histories.h"
#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/tdic/defined_words/extraction_mode.h"
#include "client/trm/assist/work_assist.h"
#include "client/work/window/document_run.h"
#include "platform/window/command_bars.h"
#include "platform/window/composed_text.h"

using enum CommandId;

// The table is built on the first call and shared by all views, which works because its entries
// hold member pointers and no view. First come the commands with handlers of their own, then the
// ranges that runInPane() serves, then entries that only report a state.
std::span<const CommandTarget::Entry> CqvDeskView::commands() const
{
    static const std::vector<Entry> table = [] {
        std::vector<Entry> entries = {
            on(SplitView, &CqvDeskView::splitByMouse),
            on(ExtractTerms, &CqvDeskView::extractTerms),
            on(Print, PrintDirect, &CqvDeskView::print, &CqvDeskView::updateCommand),
            on(PrintPreview, &CqvDeskView::showPreview, &CqvDeskView::updateCommand),
        };
        for (const CommandRange& range : servedCommands())
            entries.push_back(
                on(range.first, range.last, &CqvDeskView::runInPane, &CqvDeskView::updateCommand));
        // Also of commands that the document or the main frame runs.
        for (const CommandRule& rule : commandRules())
            entries.push_back(stateOf(rule.first, rule.last, &CqvDeskView::updateCommand));
        return entries;
    }();
    return table;
}

void CqvDeskView::runInPane(CommandId id)
{
    // The receivers are tried in order: the translation memory if the rule puts it first and its
    // command is enabled, then the assist for Copy, then the active pane. With a selection in the
    // assist and the focus outside the active pane, Copy takes the assist's text; with the focus
    // in the pane, it takes the pane's.
    const CommandRule* rule = commandRule(id);
    if (rule && rule->isMemoryFirst() && mainFrame().IsTmCommandEnabled(rule->memoryCommand))
        mainFrame().ExecTmCommand(rule->memoryCommand);
    else if (WorkAssist* assist = services.workAssist();
             id == Copy && assist && assist->HasViewSelection() && !hasPaneFocus())
        assist->CopySelection();
    else if (active)
        active->Execute(id);
}

bool CqvDeskView::translateAll(RunFrame::BatchFile file)
{
    // Text still being composed has to be in the document before the facts are gathered, or it
    // would count neither for them nor for the translation.
    platform::enterComposedText(this);
    // The result is used without a test, so the rules must keep an entry for TranslateAll.
    const CommandRule& rule = *commandRule(TranslateAll);
    // The caller is another program, so this window need not have the focus; that fact is added by
    // hand, while the other conditions of the rule still have to hold.
    if (!rule.allows(gather(rule.named(), rule.memoryCommand) | Fact::Focus))
        return false;
    // The file has to be known to the run before the command below starts it.
    if (run)
        run->setBatchFile(file);
    runInPane(TranslateAll);
    // True says that the command was handed on, not that the translation is finished.
    return true;
}

void CqvDeskView::updateCommand(CommandId id, CommandState& state)
{
    const CommandRule* rule = commandRule(id);
    // This can only disable a command; a state that passes is left as it came. A command without a
    // rule skips the first test. `menuPane` is set only while a context menu is open, and then the
    // pane under it can rule out further items.
    if ((rule && !rule->allows(gather(rule->named(), rule->memoryCommand))) ||
        (id == WebSearch && !services.webPages()) || (menuPane && !menuPane->allowsInMenu(id)))
        state.enable(false);
    showBookmarkCheck(id, state);
}

void CqvDeskView::showBookmarkCheck(CommandId id, CommandState& state) const
{
    if (!active)
        return;
    const CdataNBase& document = active->model();
    // The shift binds tighter than &, so this picks one bit of the marks on the caret's line. With
    // bits 5 (binary 101), offset 2 gives 5 >> 2 = 1 and a check, while offset 1 gives 2 & 1 = 0
    // and none.
    if (FirstBookmarkMark <= id && id <= LastBookmarkMark)
        state.check(
            document.GetBookmarkBits(active->GetCaretPos().line) >> commandOffset(id, FirstBookmarkMark) & 1);
    // The document has a single current category, so one item at most is checked.
    if (FirstBookmarkCategory <= id && id <= LastBookmarkCategory)
        state.check(document.GetBookmarkCategory() == commandOffset(id, FirstBookmarkCategory));
}

// Facts

struct CqvDeskView::FactTest
{
    // One bit of Facts and the function that decides it. The functions may use view.active without
    // a test, because gather() returns early when it is null.
    Facts fact;
    bool (*holds)(const CqvDeskView& view);
};

std::span<const CqvDeskView::FactTest> CqvDeskView::factTests()
{
    using View = const CqvDeskView&;
    // Static, so that the lambdas below can use it without a capture; a lambda with a capture
    // would not convert to the function pointer in FactTest.
    static constexpr auto textAtCaret = [](View view, model::Side side) {
        return !view.active->model().GetDisplayText(view.active->GetCaretPos().line, side).empty();
    };
    // Static storage keeps the returned span valid after the call. A new fact needs a line here,
    // or gather() will not report it, unless gather() handles it itself as it does Pane and
    // MemoryAllows.
    static constexpr FactTest tests[] = {
        // The window
        {Fact::Focus, [](View view) { return view.hasPaneFocus(); }},
        {Fact::FocusElsewhere, [](View view) { return !view.hasPaneFocus(); }},
        {Fact::NotPrinting, [](View view) { return !view.printing; }},
        {Fact::Idle, [](View view) { return !view.active->IsTranslating(); }},
        {Fact::Translating, // or what else can be stopped
         [](View view) {
             // A running English checker counts here but not for Idle, so both facts can hold at
             // the same time.
             const EnglishChecker* checker = view.services.englishChecker();
             return view.active->IsTranslating() || (checker && checker->isRunning);
         }},
        {Fact::NoRunData, [](View view) { return view.translation.isIdle(); }},
        {Fact::EnglishSource, [](View view) { return view.direction() == DirectionEJ; }},
        {Fact::JapaneseSource, [](View view) { return view.direction() == DirectionJE; }},

        // The engine
        {Fact::Engine, [](View view) { return view.mainFrame().IsEngineInUse(); }},
        {Fact::ServerEach, [](View view) { return view.engines().IsMultiServer(); }},
        {Fact::EngineUnused,
         [](View view) {
             // Only the count written through the pointer matters here; the returned answer is the
             // one that isEngineInUse() uses.
             int actions = 0;
             (void)view.engines().IsUse(view.direction(), &actions);
             return actions == 0;
         }},
        {Fact::NoAssistRun,
         [](View view) {
             // Without an assist nothing can be running there, so the fact holds.
             const WorkAssist* assist = view.services.workAssist();
             return !assist || !assist->runOf(view.runFrame());
         }},
        {Fact::NoExtraction, [](View) { return !DefwordExtractMode::isOn(); }},
        {Fact::NoFileRun, [](View view) { return !view.services.translatesFiles(view.direction()); }},

        // The translation memory
        {Fact::Memory, [](View view) { return view.mainFrame().services().memory != nullptr; }},
        {Fact::MemoryIdle, [](View view) { return !view.mainFrame().isMemorySearching(); }},
        {Fact::MemorySearching, [](View view) { return view.mainFrame().isMemorySearching(); }},

        // The document and the caret
        {Fact::NotEmpty, [](View view) { return !view.active->IsEmptyDocument(); }},
        {Fact::Selection,
         [](View view) { return (view.active->GetSelectionFlags() & ~model::SelectionFlag::ReadOnly) != 0; }},
        {Fact::NoBlock,
         [](View view) { return !(view.active->GetSelectionFlags() & model::SelectionFlag::SentenceBlock); }},
        {Fact::SourceCaret, [](View view) { return view.active->GetCaretPos().side == model::Side::Source; }},
        {Fact::EnglishCaret,
         [](View view) {
             // Two yes-or-no answers are compared: the caret is in English on the source side of
             // an English-Japanese document and on the target side of a Japanese-English one. A
             // target caret in the first kind gives false == true, so the fact does not hold.
             return (view.active->GetCaretPos().side == model::Side::Source) ==
                    (view.direction() == DirectionEJ);
         }},
        {Fact::CanUndo, [](View view) { return view.active->model().GetUndoKind() != 0; }},
        {Fact::CanPaste, [](View view) { return view.active->model().clipboard().CanPaste(); }},
        {Fact::CanSetPhrase, [](View view) { return view.active->CanSetPhrase(); }},
        {Fact::CanChangePhrase, [](View view) { return view.active->CanChangePhrase(); }},
        {Fact::OriginalText,
         [](View view) {
             return !view.active->model().GetOriginalText(view.active->GetCaretPos().line).empty();
         }},
        {Fact::AnyText,
         [](View view) {
             // Either side of the caret's line is enough here, while BothTexts below needs both.
             return textAtCaret(view, model::Side::Source) || textAtCaret(view, model::Side::Target);
         }},
        {Fact::BothTexts,
         [](View view) {
             return textAtCaret(view, model::Side::Source) && textAtCaret(view, model::Side::Target);
         }},
        {Fact::EngineResult,
         [](View view) { return view.active->model().GetWorkOffset(view.active->GetCaretPos().line) >= 0; }},
        {Fact::TermDictionary, [](View view) { return view.hasTermDictionary(); }},

        // Other parts
        {Fact::FindHistory,
         [](View view) { return !view.services.findHistories().of(view.direction()).texts.empty(); }},
        {Fact::PlainFind,
         [](View view) {
             // Holds when the regular expression bit of the stored search mode is clear, whatever
             // the other bits are.
             return !(view.services.findHistories().of(view.direction()).mode &
                      FindOptions::RegularExpression);
         }},
        {Fact::SpellCheck, [](View view) { return view.services.settings().spellCheckAvailable; }},
        {Fact::AssistPaneCopies,
         [](View view) {
             // Here a missing assist makes the fact fail, in contrast to NoAssistRun.
             const WorkAssist* assist = view.services.workAssist();
             return assist && assist->HasViewSelection();
         }},
        {Fact::SearchKeyword, [](View view) { return !view.services.webKeyword().empty(); }},
        {Fact::Printing, [](View view) { return view.services.settings().edition.features.printing; }},
    };
    return tests;
}

Facts CqvDeskView::gather(Facts wanted, CommandId memoryCommand) const
{
    // With no active pane not even Pane is reported, and the tests below, which use the pane
    // freely, are not reached.
    if (!active)
        return 0;
    Facts facts = Fact::Pane;
    // Handled apart from the table because it depends on the memory command of the rule, and the
    // table's functions receive only the view.
    if (wanted & Fact::MemoryAllows && mainFrame().IsTmCommandEnabled(memoryCommand))
        facts |= Fact::MemoryAllows;
    // The bit is checked before the function is called, so the cost follows the rule: one that
    // names only Focus and NotEmpty calls two tests and leaves the rest alone.
    for (const FactTest& test : factTests())
        if (wanted & test.fact && test.holds(*this))
            facts |= test.fact;
    return facts;
}

bool CqvDeskView::hasPaneFocus() const
{
    const QWidget* focus = platform::commandFocus();
    // The focus may be on the pane's widget or on a child of it. The other pane of the same window
    // does not count.
    return focus && (focus == activeWidget() || activeWidget()->isAncestorOf(focus));
}

const CMorvaneManage& CqvDeskView::engines() const
{
    return mainFrame().services().engine;
}
