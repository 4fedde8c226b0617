/*
 * Puts together the description of one edition of the program: its names and files, menus, keys,
 * tool bars and command texts. firstEdition is the entry; it fills an Edition from the tables here
 * and from the functions for menus and texts, then derives the groups of buttons from the tool
 * bars. The tables hold only command ids, so a command means the same on a bar, on a key and in a
 * group.
 */
#include "client/app/first_edition.h"

#include "platform/window/command_ids.h"

// clang-format off

std::vector<ToolBarTable> firstEditionToolBars()
{
    using enum CommandId;
    // None is no command but the gap between two sets of buttons; firstEdition takes it out where
    // only real buttons count. The order within a bar is kept in the groups made from it.
    return {
        {59392, u"標準",
         {NewEnglishDocument, NewJapaneseDocument, OpenWebSearchPage, Open, Save, None, Cut, Copy, Paste, None,
          Print, HelpContents}},
        {59396, u"翻訳",
         {TranslateFromCaret, AssignReadings, BackTranslate, StopTranslation, ChooseStyle, TranslationSettings,
          TranslationStyles, SetPhrase, RemovePhrase, ShowTerms, None, RegisterWord, UserDictionaryBrowser,
          CheckEnglish, None, SendSentenceToMemory, RegisterSentence, None, Settings}},
        {59397, u"翻訳メモリ",
         {AdoptMemoryPair, None, SearchMemoryKeyword, SearchMemorySimilar, StopMemorySearch, None,
          RegisterMemoryPair, DeleteMemoryPair, None, TagForMemory, NumberTagForMemory, RemoveMemoryTag, None,
          MemorySettings}},
        {59398, u"ペインスイッチ",
         {SwitchDictionaryPane, SwitchEquivalentPane, SwitchMemoryPane, SwitchBookmarkPane, SwitchAssistPane}},
        {59399, u"Web",
         {WebBack, WebForward, WebReload, WebStop, WebTextSize, WebHistory, None, TranslateWebSelection,
          LookUpWebSelection, RegisterWebSelection, None, SearchEngines, WebKeyword, WebSearch}},
    };
}

// Gives each menu number its own keys. The flags are part of a packed key, so Ctrl+V and
// Ctrl+Shift+V are two different keys and can have two commands.
std::map<int, std::vector<Accelerator>> firstEditionAccelerators()
{
    using enum CommandId;
    using platform::packKey;
    namespace Key = platform::VirtualKey;
    // Flags are joined with |, as in control | shift; a key packed without any stands for the bare
    // key.
    constexpr unsigned shift = platform::KeyFlag::Shift, control = platform::KeyFlag::Control;
    // The codes of the function keys follow each other, so F3 is F1 + 2 and F6 is F1 + 5.
    constexpr unsigned f1 = Key::F1, f3 = Key::F1 + 2, f6 = Key::F1 + 5;
    // Keys of the text itself, such as Ctrl+Enter, are in client/edit/pane_input.cpp.
    // The order counts: where two commands have one key, the first keeps it.
    const std::vector<Accelerator> document = {
        {packKey(f1, shift), ContextHelp},           {packKey('C', control), Copy},
        {packKey('X', control), Cut},                {packKey('Y', control), ShowEquivalents},
        {packKey('B', control), ShowCorrespondingWord}, {packKey(Key::Enter, shift), InsertOneSidedBreak},
        {packKey('V', control), Paste},              {packKey('A', control), SelectAll},
        {packKey('I', control), TagForMemory},       {packKey('N', control), NumberTagForMemory},
        {packKey('Z', control), Undo},               {packKey('N', control), New},
        {packKey('O', control), Open},               {packKey('P', control), Print},
        {packKey('S', control), Save},               {packKey('J', control), JumpToSentence},
        {packKey(f3), FindNext},                     {packKey(f3, shift), FindPrevious},
        {packKey('H', control), Replace},            {packKey('F', control), Find},
        {packKey('L', control), SearchMemoryKeyword}, {packKey('L', control | shift), SearchMemorySimilar},
        {packKey('Q', control), StopMemorySearch},   {packKey('U', control), FindUnknownWord},
        {packKey(f1), HelpContents},                 {packKey(f6), NextPane},
        {packKey('K', control), SetPhrase},          {packKey('E', control), SetPhraseUntranslated},
        {packKey(f6, shift), PreviousPane},          {packKey('D', control), LookUpWord},
        {packKey('M', control), Settings},           {packKey('R', control), RegisterSentence},
        {packKey('W', control), AdoptMemoryPair},    {packKey('G', control), SendSentenceToMemory},
        {packKey('M', control | shift), MemorySettings}, {packKey('T', control), Translate},
        {packKey(Key::Escape), StopTranslation},     {packKey(Key::Backspace, shift), JoinWithPrevious},
        {packKey(Key::Delete, shift), JoinWithNext}, {packKey('V', control | shift), PastePreprocessed},
    };
    // Ctrl+N shows how the order works: with a document, NumberTagForMemory stands before New and
    // keeps the key, while here New is the only one and gets it. F1 differs too: Help here,
    // HelpContents there. A key that should work in both states has to be entered in both tables.
    const std::vector<Accelerator> noDocument = {
        {packKey(f1, shift), ContextHelp}, {packKey('C', control), Copy}, {packKey('X', control), Cut},
        {packKey('V', control), Paste},    {packKey('Z', control), Undo}, {packKey('N', control), New},
        {packKey('O', control), Open},     {packKey('P', control), Print}, {packKey('S', control), Save},
        {packKey(f1), Help},               {packKey(f6), NextPane},       {packKey(f6, shift), PreviousPane},
        {packKey(Key::Insert, control), Copy},
    };
    // Both directions get a copy of the same table, so a key changed above changes for English and
    // Japanese documents alike.
    return {{MenuNumber::NoDocument, noDocument},
            {MenuNumber::EnglishDocument, document},
            {MenuNumber::JapaneseDocument, document}};
}

// The others of the first edition's commands that have a picture.
const std::vector<CommandId> otherButtons = {
    CommandId::Find, CommandId::FindUnknownWord, CommandId::PrintPreview, CommandId::TranslateAsTitle,
    CommandId::TranslateAsListItem, CommandId::SubjectGiven, CommandId::TranslatePassive,
    CommandId::OmitSubjectBaseForm, CommandId::TranslateNormally, CommandId::TranslateFiles,
    CommandId::AlternativeTranslation, CommandId::Thesaurus, CommandId::SetPhraseUntranslated, CommandId::LookUpWord,
    CommandId::AnalyseSyntax,
};

// Returns a new value on each call and keeps nothing. otherButtons is set up when the program
// starts, so a call from another file's static initialisation could come before it is filled.
Edition firstEdition()
{
    Edition edition;
    edition.title = u"rivaro";
    edition.company = "Mavoretix";
    edition.productKey = "RUK-ZembratV11";
    edition.productName = "RUK-Zembrat";
    edition.productWord = "RUK";
    edition.product = ProductKind::Ruk;
    edition.version = u"Version 11.00";
    // The first two entries are document types with a file pattern and an extension. The third
    // stands for the program itself and has both empty, so code that goes through all three must
    // expect empty texts.
    edition.templates = {{
        {u"無題-EJ", "EJ", u"翻訳 ファイル (*.erh)", ".ERH", "RukzemEJ.Document.11", u"RUK-Zembrat EJ 翻訳ファイル"},
        {u"無題-JE", "JE", u"翻訳 ファイル (*.jrh)", ".JRH", "RukzemJE.Document.11", u"RUK-Zembrat JE 翻訳ファイル"},
        {u"無題", "RUK", u"", "", "Rukzem.App.11", u"RUK-Zembrat V11"},
    }};
    edition.programName = "rukzem";
    edition.defaultsFile = "DefaultSettings.ini";
    edition.memoryModule = ".\\Orlam.dll";
    edition.helpFile = "common\\help\\qvdesk.chm";
    edition.splashPicture = "Splash.bmp";
    edition.keysFile = "user.acl";
    // The %s has to be filled in before this is a file name.
    edition.sharedFilesLog = "ZEMBRAT_LOG_%s.txt";
    edition.menus = firstEditionMenus();
    edition.accelerators = firstEditionAccelerators();
    edition.toolBars = firstEditionToolBars();
    // Needs toolBars filled in above. The loop adds to another vector than the one it walks
    // through, so bar stays valid.
    for (const ToolBarTable& bar : edition.toolBars) {
        edition.buttonGroups.push_back({bar.title, bar.buttons});
        // Works on the group's own buttons, and the bar keeps its gaps. The first bar has 12
        // entries, two of them None, so its group has 10 buttons.
        std::erase(edition.buttonGroups.back().buttons, CommandId::None);
    }
    // Comes last, after the five groups named after bars. None of its commands is on a bar, so
    // each button is in one group only; a command moved to a bar should leave otherButtons.
    edition.buttonGroups.push_back({u"その他", otherButtons});
    edition.commandTexts = firstEditionTexts();
    edition.hiddenPanes = {36085, 37250}; // bookmarks, assist
    return edition;
}
