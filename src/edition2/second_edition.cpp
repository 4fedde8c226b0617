/*
 * Builds the record that turns the shared editor into the second edition. secondEdition() fills in
 * names, files and document templates, then takes the bars, keys and texts from the helpers above
 * it and the menus from secondEditionMenus(). The command texts start from the first edition's and
 * are changed, while the bars, button groups and keys are written out here. Menus and keys meet
 * through the menu numbers, and everything else about commands through their CommandId, so a new
 * command may need an entry in several tables.
 */
#include "edition2/second_edition.h"

#include "client/app/first_edition.h"
#include "platform/window/command_ids.h"

#include <algorithm>

// clang-format off

namespace {

// The bars with their buttons in order; None stands between groups of related commands. A button
// added here belongs in buttonGroups() as well.
std::vector<ToolBarTable> toolBars()
{
    using enum CommandId;
    return {
        {59392, u"標準", {EnglishMode, JapaneseMode, None, Cut, Copy, Paste}},
        {59396, u"翻訳", {TranslateFromCaret, StopTranslation, SetPhrase, RemovePhrase}},
        {59397, u"翻訳メモリ",
         {MemoryKeyword, SearchMemoryKeyword, SearchMemorySimilar, StopMemorySearch, RegisterMemoryPair, None,
          SelectNextLinked, SelectPreviousLinked, TakeSourceFromLink, SendTranslationToLink, None, MemorySettings}},
    };
}

// Holds each command that stands on a bar in toolBars(), and others besides, such as HelpContents
// and DeleteMemoryPair. The last group has only commands that none of those bars shows.
std::vector<ButtonGroup> buttonGroups()
{
    using enum CommandId;
    return {
        {u"標準", {EnglishMode, JapaneseMode, Cut, Copy, Paste, HelpContents, Settings}},
        {u"翻訳",
         {TranslateFromCaret, StopTranslation, TranslationSettings, SetPhrase, RemovePhrase, ShowTerms, RegisterWord,
          UserDictionaryBrowser}},
        {u"翻訳メモリ",
         {MemoryKeyword, SearchMemoryKeyword, SearchMemorySimilar, StopMemorySearch, SelectNextLinked,
          SelectPreviousLinked, TakeSourceFromLink, SendTranslationToLink, RegisterMemoryPair, DeleteMemoryPair,
          TagForMemory, NumberTagForMemory, RemoveMemoryTag, MemorySettings}},
        {u"その他",
         {TranslateAsTitle, TranslateAsListItem, SubjectGiven, TranslatePassive, OmitSubjectBaseForm, TranslateNormally,
          SetPhraseUntranslated}},
    };
}

// One table of keys for each menu bar. Modifiers are packed into the key, so Ctrl+L and
// Ctrl+Shift+L are different entries and can start different searches.
std::map<int, std::vector<Accelerator>> accelerators()
{
    using enum CommandId;
    using platform::packKey;
    namespace Key = platform::VirtualKey;
    constexpr unsigned shift = platform::KeyFlag::Shift, control = platform::KeyFlag::Control;
    // The function keys have consecutive numbers, so F6 is five after F1.
    constexpr unsigned f1 = Key::F1, f6 = Key::F1 + 5;
    // Also the base for the table without a document. F1 runs Help here, but HelpContents in a
    // document.
    const std::vector<Accelerator> page = {
        {packKey(f1, shift), ContextHelp}, {packKey('C', control), Copy}, {packKey('X', control), Cut},
        {packKey('V', control), Paste},    {packKey('Z', control), Undo}, {packKey(f1), Help},
        {packKey(f6), NextPane},           {packKey(f6, shift), PreviousPane},
    };
    // A copy, so that Ctrl+Insert is added here without reaching the web page's table.
    std::vector<Accelerator> noDocument = page;
    noDocument.push_back({packKey(Key::Insert, control), Copy});
    // Written out in full and not built on `page`: a key changed there has to be changed here too
    // if it is to work the same in documents. Both directions of translation share this table.
    const std::vector<Accelerator> document = {
        {packKey(f1, shift), ContextHelp},              {packKey('C', control), Copy},
        {packKey('X', control), Cut},                   {packKey('Y', control), ShowEquivalents},
        {packKey('B', control), ShowCorrespondingWord}, {packKey(Key::Enter, shift), InsertOneSidedBreak},
        {packKey('V', control), Paste},                 {packKey('A', control), SelectAll},
        {packKey('I', control), TagForMemory},          {packKey('N', control), NumberTagForMemory},
        {packKey('Z', control), Undo},                  {packKey('L', control), SearchMemoryKeyword},
        {packKey('L', control | shift), SearchMemorySimilar}, {packKey('Q', control), StopMemorySearch},
        {packKey('U', control), FindUnknownWord},       {packKey(f1), HelpContents},
        {packKey(f6), NextPane},                        {packKey('K', control), SetPhrase},
        {packKey('E', control), SetPhraseUntranslated}, {packKey(f6, shift), PreviousPane},
        {packKey('M', control), Settings},              {packKey('R', control), RegisterSentence},
        {packKey('G', control), SendSentenceToMemory},  {packKey('M', control | shift), MemorySettings},
        {packKey('T', control), Translate},             {packKey(Key::Escape), StopTranslation},
        {packKey(Key::Backspace, shift), JoinWithPrevious}, {packKey(Key::Delete, shift), JoinWithNext},
    };
    // These are the four menu numbers that secondEditionMenus() gives its menu bars, so keys and
    // menus stay paired.
    return {{MenuNumber::NoDocument, noDocument},
            {MenuNumber::EnglishDocument, document},
            {MenuNumber::JapaneseDocument, document},
            {MenuNumber::WebPage, page}};
}

// Starts from the first edition's texts, drops those that do not fit and appends this edition's
// own.
std::vector<CommandText> commandTexts()
{
    // Each entry has a long description first, then a short label. A command listed here replaces
    // the first edition's entry whole, so both texts must be given even if only one differs.
    const CommandText own[] = {
        {CommandId::EnglishMode, u"英日翻訳モードに切り替え", u"EJ[英→日]"},
        {CommandId::JapaneseMode, u"日英翻訳モードに切り替え", u"JE[日→英]"},
        {CommandId::SelectNextLinked, u"Word文書の次の文を選択します", u"Wordの次の文を選択"},
        {CommandId::SelectPreviousLinked, u"Word文書の前の文を選択します", u"Wordの前の文を選択"},
        {CommandId::TakeSourceFromLink, u"Word文書の選択中のテキストを原文として取得します", u"原文をWordから取得"},
        {CommandId::SendTranslationToLink, u"Word文書の選択中のテキストを訳文で置換します", u"訳文をWordへ転送"},
        {CommandId::OutputExactMatches, u"翻訳メモリの完全一致文を訳文に使う", u"完全一致"},
        {CommandId::OutputSimilarMatches, u"翻訳メモリの類似文を訳文に使う", u"類似文一致"},
        {CommandId::OutputPatternMatches, u"翻訳メモリの文型一致文を訳文に使う", u"文型一致"},
        {CommandId::OutputMachineTranslation, u"機械翻訳を訳文に使う", u"機械翻訳"},
        {CommandId::MemoryKeyword, u"キーワード検索文字列の入力", u"キーワード入力"},
        {CommandId::RegisterMemoryPair, u"カレント文を翻訳メモリへと登録する", u"登録"},
    };
    std::vector<CommandText> texts = firstEditionTexts();
    // Dropped without a replacement: this edition switches between the two modes instead of making
    // new documents.
    constexpr CommandId absent[] = {CommandId::NewEnglishDocument, CommandId::NewJapaneseDocument};
    // Entries that `own` replaces go as well; otherwise the command would be in the list twice,
    // with the old text first.
    std::erase_if(texts, [&](const CommandText& text) {
        return std::ranges::count(absent, text.command) || std::ranges::count(own, text.command, &CommandText::command);
    });
    texts.insert(texts.end(), std::begin(own), std::end(own));
    return texts;
}

// Maps a page of the settings to the controls hidden on it. An empty list stands for the whole
// page, so emptying a list does not bring its controls back.
std::map<int, std::vector<int>> hiddenOptions()
{
    return {
        // Pages
        {746, {}}, // English check
        {748, {}}, // import and export
        {756, {}}, // what the editor shows
        {832, {}}, // web search
        {845, {}}, // bookmarks
        // Where translations come from: one choice in the menu for all documents
        {745, {6105, 6106, 6109, 6111, 6112, 6107, 6108}},
        {750, {6198, 6199, 6204, 6202, 6206, 6200, 6201}},
        {755, {6346, 6390, 6391, 6392}}, // backups, windows at the start
        {867, {6170, 6168, 6172, 6160, 6389, 6415, 6393, 6166, 6398}},
        {868, {6638, 6723, 6642, 6639, 6724, 6643, 6645, 6640, 6725, 6644}}, // readings, back-translation
        {900, {7997}}, // the name of the translation style
    };
}

} // namespace

// Makes a new record on each call, so the caller may keep or change its own without touching
// another.
Edition secondEdition()
{
    Edition edition;
    edition.title = u"Vorbex";
    edition.company = "Mavoretix";
    edition.productKey = "RUK-VorbeV11";
    edition.productName = "RUK-Vorbe";
    edition.productWord = "RUK";
    edition.product = ProductKind::Ruk;
    edition.version = u"Version 11.00";
    // The order is English to Japanese, Japanese to English, then the entry that belongs to
    // neither direction.
    edition.templates = {{
        {u"無題-EJ", "EJ", u"翻訳 ファイル (*.edh)", ".EDH", "Rukvorbe.DocEJ.11", u"RUK-Vorbe EJ 翻訳ファイル"},
        {u"無題-JE", "JE", u"翻訳 ファイル (*.jdh)", ".JDH", "Rukvorbe.DocJE.11", u"RUK-Vorbe JE 翻訳ファイル"},
        {u"無題", "RUK", u"", "", "Rukvorbe.App.11", u"RUK-VorbeV11"},
    }};
    edition.programName = "rukvorbe";
    edition.defaultsFile = "VorbeSettings.ini";
    edition.memoryModule = ".\\Orlamv.dll";
    edition.helpFile = "common\\help\\qvvorbe.chm";
    edition.splashPicture = "SplashB.bmp";
    edition.keysFile = "vorbe.acl";
    edition.sharedFilesLog = "VORBE_LOG_%s.txt";
    edition.styleFolder = "vorbe";
    // The menu map and the key map below use the same numbers; a menu bar added to one needs its
    // keys in the other.
    edition.menus = secondEditionMenus();
    edition.accelerators = accelerators();
    edition.toolBars = toolBars();
    edition.buttonGroups = buttonGroups();
    edition.commandTexts = commandTexts();
    edition.hiddenPanes = {36083}; // equivalent words
    edition.hiddenOptions = hiddenOptions();
    // Designated initializers have to follow the order in which the members are declared. Only the
    // link to the word processor is switched on; a feature not named here would get its default.
    edition.features = {
        .barsAround = false,
        .sheetTabs = false,
        .windowStatus = false,
        .recentFiles = false,
        .documentConverter = false,
        .wordExtraction = false,
        .dictionaryPane = false,
        .bookmarkPane = false,
        .assistPane = false,
        .webPages = false,
        .printing = false,
        .wordCount = false,
        .userTemplates = false,
        .sentenceNumbers = false,
        .manySentences = false,
        .editorLink = true,
    };
    return edition;
}
