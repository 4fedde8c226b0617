/*
 * Checks which menu commands are allowed in which situation. A situation is a set of bit flags,
 * and the rule of a command decides from that set alone whether it is allowed. The cases start
 * from the flags of a user who is typing, take some away and add others, and list commands that
 * must be allowed or refused. A separate test covers the commands that the memory pane handles
 * first.
 */
#include "client/work/command_rules.h"

#include "platform/window/command_ids.h"

#include <gmock/gmock.h>

using enum CommandId;

namespace {

// A translator types in the source of an English document, and nothing else goes on.
constexpr Facts typing = Fact::Pane | Fact::Focus | Fact::NotPrinting | Fact::Printing | Fact::Idle |
                         Fact::NoRunData | Fact::NoAssistRun | Fact::EnglishSource | Fact::Engine |
                         Fact::ServerEach | Fact::EngineUnused | Fact::NoExtraction | Fact::NoFileRun |
                         Fact::Memory | Fact::MemoryIdle | Fact::NotEmpty | Fact::NoBlock |
                         Fact::SourceCaret | Fact::EnglishCaret | Fact::CanUndo | Fact::CanPaste |
                         Fact::OriginalText | Fact::AnyText | Fact::BothTexts | Fact::TermDictionary |
                         Fact::FindHistory | Fact::PlainFind | Fact::SpellCheck;

// For commands that have a rule, since the result is dereferenced at once.
bool allowed(CommandId id, Facts facts)
{
    return commandRule(id)->allows(facts);
}

// One situation with samples from both sides. A command in neither list is not checked, so a new
// command has to be added here to be covered.
struct Case
{
    // Printed with the command number when a check fails, as the loop over the cases would
    // otherwise not tell which one it was.
    const char* occasion;
    Facts facts;
    std::vector<CommandId> allowed, refused;
};

} // namespace

TEST(CommandRules, TheMemoryPaneTakesOnlyWhatItEditsItself)
{
    for (const CommandId id : {Undo, Cut, Copy, Paste, SelectAll, Find, FindNext})
        EXPECT_TRUE(commandRule(id)->isMemoryFirst()) << commandNumber(id);
    // Commands close to those above that must not go to the memory pane first. FindNext does and
    // FindPrevious does not.
    for (const CommandId id : {AdoptMemoryPair, FindPrevious, Translate})
        EXPECT_FALSE(commandRule(id)->isMemoryFirst()) << commandNumber(id);
}

TEST(CommandRules, FollowWhatTheUserDoes)
{
    // Opposite states have flags of their own, so a case has to clear one and set the other.
    // Setting Translating without clearing Idle would describe a state that is both.
    constexpr Facts translating = (typing & ~(Fact::Idle | Fact::NoRunData)) | Fact::Translating;
    constexpr Facts elsewhere = (typing & ~Fact::Focus) | Fact::FocusElsewhere;
    // Many cases differ from typing in one or two flags, so a failure points to the flag a rule
    // depends on. Without MemoryIdle, for example, Translate and MemorySettings are refused while
    // Undo stays allowed. While a translation runs MemoryIdle is still set, and MemorySettings is
    // allowed. The printing case clears NotPrinting alone, because typing contains Printing as
    // well. The last case has no flags, and even commands that work on files, such as
    // TranslateFiles, are refused there.
    const Case cases[] = {
        {"typing",
         typing,
         {Undo,
          Paste,
          PastePreprocessed,
          SelectAll,
          JoinWithNext,
          Translate,
          TranslateAll,
          TranslateAsTitle,
          AssignReadings,
          Find,
          FindNext,
          FindPrevious,
          Replace,
          FindUnknownWord,
          WriteUnknownWords,
          RegisterSentence,
          RegisterSentencesInBatch,
          CheckEnglish,
          ShowPartsOfSpeech,
          PrintPreview,
          TranslationSettings,
          LookUpWord,
          EditBookmarkCategories},
         {Cut, Copy, StopTranslation, StopMemorySearch, SubjectI, Thesaurus, SetPhrase, RemovePhrase,
          AdoptMemoryPair, RegisterMemoryPair, AnalyseSyntax, WebReload, TranslateWebSelection, WebSearch}},
        {"a translation runs",
         translating,
         {StopTranslation, MemorySettings},
         {Undo, Paste, SelectAll, Translate, AssignReadings, LockByUser, Find, SetBookmark, PageSetup, Print,
          TranslationSettings, FindUnknownWord, RegisterSentence}},
        {"the focus is in another pane",
         elsewhere,
         {TranslationSettings, LookUpWord, RegisterSentence, Print, AssignReadings},
         {Undo, Paste, SelectAll, Translate, Find, SetBookmark, Copy}},
        {"the assist pane has a selection", elsewhere | Fact::AssistPaneCopies, {Copy}, {Cut}},
        {"the memory pane edits", elsewhere | Fact::MemoryAllows, {Copy, Cut, Paste, Undo, Find}, {Replace}},
        {"the memory is searched",
         (typing & ~Fact::MemoryIdle) | Fact::MemorySearching | Fact::MemoryAllows,
         {StopMemorySearch, Undo, RegisterSentencesInBatch},
         {Translate, SearchMemorySimilar, SendSentenceToMemory, MemorySettings}},
        {"the caret is in the translation",
         typing & ~(Fact::SourceCaret | Fact::EnglishCaret),
         {Paste, Translate},
         {PastePreprocessed, FindUnknownWord, WriteWordFrequencies, CheckEnglish}},
        {"whole sentences are selected",
         (typing & ~Fact::NoBlock) | Fact::Selection,
         {Copy, Cut, Translate},
         {Find, FindNext, FindPrevious, Replace, ShowOriginalText, WriteUnknownWords}},
        {"after a search for a regular expression", typing & ~Fact::PlainFind, {FindNext}, {FindPrevious}},
        {"a Japanese document",
         (typing & ~Fact::EnglishSource) | Fact::JapaneseSource | Fact::CanSetPhrase,
         {SubjectGiven, OmitSubjectThirdPerson, Thesaurus, TranslateNormally, SetNounPhrase},
         {TranslateAsTitle, TranslateAsClaim, AlternativeTranslation, ShowPartsOfSpeech, SetClause,
          SetPostAdjectivePhrase}},
        {"one translation server for all windows, which is busy elsewhere",
         typing & ~(Fact::ServerEach | Fact::Engine | Fact::EngineUnused),
         {Undo, Paste, SetBookmark},
         {Translate, AssignReadings, BackTranslate, LookUpWord, TranslationStyles}},
        {"printing", typing & ~Fact::NotPrinting, {PageSetup}, {Undo, Print, PrintPreview, Translate}},
        {"no document", 0, {}, {Undo, Find, PageSetup, ExtractTerms, TranslateFiles}},
    };
    for (const Case& each : cases) {
        // The checks do not end the test at a failure, so one run reports every command that is
        // judged wrongly.
        for (const CommandId id : each.allowed)
            EXPECT_TRUE(allowed(id, each.facts)) << each.occasion << ": " << commandNumber(id);
        for (const CommandId id : each.refused)
            EXPECT_FALSE(allowed(id, each.facts)) << each.occasion << ": " << commandNumber(id);
    }
}
