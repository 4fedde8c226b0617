/*
 * Holds the table from commands to the facts they need, and the test of a rule against the facts
 * that hold. The constants build on each other from the weakest condition up, so a fact added to
 * one of them reaches every rule and constant made from it. The small functions fill in the rule's
 * alternatives; allows() is content with one of these that holds whole. A caller looks up the rule
 * by commandRule, finds out the facts in named() and passes them to allows().
 */
#include "client/work/command_rules.h"

#include "platform/window/command_ids.h"

#include <algorithm>

namespace {

using namespace Fact;
using enum CommandId;

// The base of most rules. StopTranslation cannot use it, as it needs Translating where this asks
// for Idle.
constexpr Facts usable = Pane | NotPrinting | Idle;
constexpr Facts editing = usable | Focus;
constexpr Facts engine = usable | Engine;
constexpr Facts editingWithEngine = editing | Engine;
// For commands that set how to translate: they need neither the focus nor the end of an extraction
// or assist run, which the next constant adds.
constexpr Facts optionTranslation = engine | MemoryIdle;
constexpr Facts translation = optionTranslation | Focus | NoExtraction | NoAssistRun;
// Takes the focus out again, so the settings can be reached from elsewhere, but asks in addition
// that the engine is unused. The other conditions of a translation stay.
constexpr Facts translationSettings = (translation & ~Focus) | EngineUnused;
// The other way to readings and back-translations: with a server for each window they need no
// focus and no Engine fact, and may start while the document prints.
constexpr Facts ownServer = ServerEach | Pane | Idle;
constexpr Facts memory = engine | Memory | MemoryIdle | NoExtraction;
// NoBlock also holds without a selection, so a bare caret in the source text is enough.
constexpr Facts wordList = editingWithEngine | NotEmpty | SourceCaret | NoBlock | NoRunData;

// The two alternatives that are not given become 0, which allows() passes over.
constexpr CommandRule one(CommandId id, Facts facts)
{
    return {id, id, {facts}};
}
// Covers whatever lies between the two in the numbering of CommandId: a command inserted there
// gets this rule too.
constexpr CommandRule range(CommandId first, CommandId last, Facts facts)
{
    return {first, last, {facts}};
}
// The memory pane gets it when it wants to, else the document.
constexpr CommandRule memoryFirst(CommandId id, CommandId memoryCommand, Facts facts, Facts more = 0)
{
    // The first alternative must be MemoryAllows and nothing else, since isMemoryFirst() compares
    // for equality. The facts for the document come second; `more` is a third way, and 0 means
    // there is none.
    return {id, id, {MemoryAllows, facts, more}, memoryCommand};
}
// MemoryIdle beside MemoryAllows keeps isMemoryFirst() false for these.
constexpr CommandRule memoryPane(CommandId id, CommandId memoryCommand)
{
    return {id, id, {MemoryIdle | MemoryAllows}, memoryCommand};
}

// Alternatives in braces are separate ways to enable a command: WebSearch runs with a
// SearchKeyword alone, or with a pane and a selection. Copy has three: the memory pane allows it,
// the document has focus and selection, or the focus is elsewhere and the assist pane can copy.
// Printing and NotPrinting are no opposites: the first is about the edition, and Print needs both.
// Never is an ordinary bit to allows() and blocks a command as long as nobody reports it.
constexpr CommandRule rules[] = {
    // Editing
    memoryFirst(Undo, Undo, editing | CanUndo),
    memoryFirst(Cut, Cut, editing | Selection),
    memoryFirst(Copy, Copy, editing | Selection, FocusElsewhere | AssistPaneCopies),
    memoryFirst(Paste, Paste, editing | CanPaste),
    one(PasteLineBySentence, editing | CanPaste),
    one(PastePreprocessed, editing | CanPaste | SourceCaret),
    memoryFirst(SelectAll, SelectAll, editing),
    one(InsertOneSidedBreak, editing | NotEmpty),
    range(JoinWithPrevious, JoinWithNext, editing | NotEmpty),
    one(ShowOriginalText, editing | OriginalText | NoBlock),

    // Translation
    one(Translate, translation),
    range(TranslateFromCaret, TranslateAll, translation),
    one(StopTranslation, Pane | NotPrinting | Translating),
    one(TranslateFiles, engine | MemoryIdle | NoExtraction | NoFileRun),
    range(LockForTranslation, Unlock, usable),
    {AssignReadings, AssignReadings, {ownServer, translation}},
    {BackTranslate, BackTranslate, {ownServer, translation}},
    range(ChooseStyle, TranslationStyles, translationSettings),
    one(DefinedWords, translationSettings),
    one(TranslateNormally, optionTranslation),
    range(TranslateAsTitle, TranslateAsListItem, optionTranslation | EnglishSource),
    one(TranslateAsClaim, optionTranslation | EnglishSource),
    one(AlternativeTranslation, optionTranslation | EnglishSource),
    range(SubjectGiven, OmitSubjectThirdPerson, optionTranslation | JapaneseSource),

    // Phrases
    one(SetPostAdjectivePhrase, editing | CanSetPhrase | EnglishSource),
    one(SetPrepositionPhrase, editing | CanSetPhrase | EnglishSource),
    one(SetClause, editing | CanSetPhrase | EnglishSource),
    range(SetPhrase, SetVerbPhrase, editing | CanSetPhrase),
    one(SetPhrasesInBatch, editing | CanSetPhrase),
    one(ChangeToPostAdjectivePhrase, editingWithEngine | CanChangePhrase | EnglishSource),
    one(ChangeToPrepositionPhrase, editingWithEngine | CanChangePhrase | EnglishSource),
    one(ChangeToClause, editingWithEngine | CanChangePhrase | EnglishSource),
    range(ChangeToUntranslated, RemovePhrase, editingWithEngine | CanChangePhrase),

    // Words and dictionaries
    range(ShowCorrespondingWord, ShowEquivalents, editingWithEngine),
    one(ShowPartsOfSpeech, editingWithEngine | EnglishSource),
    one(Thesaurus, usable | JapaneseSource),
    one(FindUnknownWord, editingWithEngine | NoBlock | NoRunData | SourceCaret),
    range(LookUpWord, RegisterWord, engine),
    range(RegisterWordsInBatch, WriteDictionarySource, engine),
    one(ChooseTechnicalDictionaries, engine | NotEmpty),
    one(UserDictionaryBrowser, engine),
    one(ShowTerms, editingWithEngine | TermDictionary),
    one(ExtractTerms, Engine | Pane | Idle | TermDictionary),

    // Translation memory
    one(SendSentenceToMemory, memory | AnyText),
    one(RegisterSentence, memory | BothTexts),
    {AdoptMemoryPair, AdoptMemoryPair, {memory | MemoryAllows}, PaneAdoptAndRegister},
    one(RegisterSentencesInBatch, engine | Memory | NoExtraction | NotEmpty),
    memoryPane(RegisterMemoryPair, PaneRegister),
    memoryPane(DeleteMemoryPair, PaneDelete),
    memoryPane(SearchMemoryExact, PaneSearchExact),
    memoryPane(SearchMemorySimilar, PaneSearchSimilar),
    memoryPane(SearchMemoryKeyword, PaneSearchKeyword),
    memoryPane(TagForMemory, PaneTag),
    memoryPane(NumberTagForMemory, PaneNumberTag),
    memoryPane(RemoveMemoryTag, PaneRemoveTag),
    one(StopMemorySearch, MemorySearching),
    one(MemorySettings, Memory | MemoryIdle),

    // Find
    memoryFirst(Find, FrameworkFind, editing | NoBlock),
    memoryFirst(FindNext, PaneRepeatFind, editing | NoBlock | FindHistory),
    one(FindPrevious, editing | NoBlock | FindHistory | PlainFind),
    one(Replace, editing | NoBlock),
    one(JumpToSentence, editing),
    {WebSearch, WebSearch, {SearchKeyword, Pane | Selection}},

    // Tools
    one(CheckEnglish, engine | NotEmpty | SpellCheck | EnglishCaret),
    one(AnalyseSyntax, engine | NotEmpty | EngineResult),
    range(WriteUnknownWords, WriteWordFrequencies, wordList),

    // Bookmarks
    range(SetBookmark, PreviousBookmark, editing),
    one(EditBookmarkCategories, usable),
    range(FirstBookmarkMark, LastBookmarkMark, usable),
    range(FirstBookmarkCategory, LastBookmarkCategory, usable),

    // Files and printing
    one(BrowserView, usable | NotEmpty),
    one(PageSetup, Pane | Idle | Printing),
    range(Print, PrintPreview, usable | Printing),

    // Only in web pages
    range(WebReload, WebHistory, Never),
    range(TranslateWebSelection, RegisterWebSelection, Never),
};

} // namespace

bool CommandRule::allows(Facts facts) const
{
    // Facts beyond the needed ones do no harm. Pane | Focus is 3: facts of 11 hold it, as 11 & 3
    // is 3, but facts of 9 do not, as 9 & 3 is 1. The test for 0 is necessary, because an unused
    // alternative would otherwise match any facts.
    return std::ranges::any_of(alternatives,
                               [facts](Facts needed) { return needed && (facts & needed) == needed; });
}

std::span<const CommandRule> commandRules()
{
    // The table is a constant of the program, so the span and pointers into it stay valid.
    return rules;
}

// A pointer, because a command may have no rule.
const CommandRule* commandRule(CommandId id)
{
    return entryFor(id, rules);
}
