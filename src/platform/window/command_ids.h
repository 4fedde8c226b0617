// Every command of the editor and of the memory pane, by number.
//
// The numbers are fixed: keyboard files, saved tool bars, macros and other programs name commands by them.
// Ranges have a First… and a Last… name; a command that no menu offers is posted by the program itself.
#pragma once

enum class CommandId : int {
    None = 0,

    // Files and documents
    InsertAtCaret = 36000,
    Properties = 36001,
    NewEnglishDocument = 36101,  // English to Japanese
    NewJapaneseDocument = 36102, // Japanese to English
    OpenGivenFile = 36163,       // the file is in the parameter
    SaveGivenFile = 36164,
    InsertGivenFile = 36165,
    BrowserView = 38029,
    BrowserPreview = 38030,
    New = 57600,
    Open = 57601,
    Close = 57602,
    Save = 57603,
    SaveAs = 57604,
    PageSetup = 57605,
    PrinterSetup = 57606,
    Print = 57607,
    PrintDirect = 57608,
    PrintPreview = 57609,
    FirstRecentFile = 57616,
    LastRecentFile = 57631,
    Exit = 57665,

    // Editing
    Copy = 57634,
    Cut = 57635,
    Paste = 57637,
    SelectAll = 57642,
    Undo = 57643,
    Redo = 57644,
    PasteLineBySentence = 36051,
    PastePreprocessed = 36166,
    InsertOneSidedBreak = 36114,
    JoinWithPrevious = 36197,
    JoinWithNext = 36198,
    ShowOriginalText = 36052,

    // Find
    Find = 36004,
    FindNext = 36005,
    FindPrevious = 36006,
    Replace = 36007,
    FindUnknownWord = 36053,
    JumpToSentence = 36129,
    ShowJumpTarget = 36155, // the jump dialog has stored a sentence number
    FrameworkFind = 57636,
    FrameworkFindNext = 57640,
    FrameworkReplace = 57641,

    // Translation
    Translate = 36021,
    StopTranslation = 36022,
    FirstTranslationEnd = 36023, // the engine has answered; one number for each window that translates
    LastTranslationEnd = 36032,
    AlternativeTranslation = 36041,
    TranslationAnswered = 36042, // the same, with a server for each window
    TranslateFromCaret = 36056,
    TranslateAll = 36057,
    TranslateAsTitle = 36058,
    TranslateAsListItem = 36059,
    TranslateNormally = 36060,
    TranslationFrameReady = 36109,
    TranslationFrameClosed = 36110,
    LockForTranslation = 36111,
    LockByUser = 36112,
    Unlock = 36113,
    TranslateFiles = 36139,
    SubjectGiven = 36140,
    SubjectI = 36141,
    SubjectYou = 36142,
    SubjectIt = 36143,
    SubjectHe = 36144,
    SubjectShe = 36145,
    SubjectWe = 36146,
    SubjectThey = 36147,
    TranslatePassive = 36148,
    OmitSubjectBaseForm = 36149,
    OmitSubjectFirstPerson = 36150,
    OmitSubjectPlural = 36151,
    OmitSubjectThirdPerson = 36152,
    EnglishFilesTranslated = 36153,
    JapaneseFilesTranslated = 36154,
    TranslateForMemory = 36158,
    TranslateAsClaim = 36167,
    AssignReadings = 36189, // translations written over the source words
    ReadingsAnswered = 36190,
    BackTranslate = 37253,
    BackTranslationAnswered = 37254,
    TranslationSettings = 36170,
    TranslationStyles = 36171,
    ChooseStyle = 36169,
    DefinedWords = 36179,
    RegisterDefinedWord = 36180,

    // Phrases
    SetPhrase = 36062,
    SetPhraseUntranslated = 36063,
    SetNounPhrase = 36064,
    SetAdjectivePhrase = 36065,
    SetPostAdjectivePhrase = 36066,
    SetAdverbPhrase = 36067,
    SetPrepositionPhrase = 36068,
    SetVerbPhrase = 36069,
    SetClause = 36070,
    ChangeToUntranslated = 36072,
    ChangeToAutomatic = 36073,
    ChangeToNounPhrase = 36074,
    ChangeToAdjectivePhrase = 36075,
    ChangeToPostAdjectivePhrase = 36076,
    ChangeToAdverbPhrase = 36077,
    ChangeToPrepositionPhrase = 36078,
    ChangeToVerbPhrase = 36079,
    ChangeToClause = 36080,
    RemovePhrase = 36081,
    SetPhrasesInBatch = 36199,

    // Words and terms
    ShowCorrespondingWord = 36002,
    ShowEquivalents = 36003,
    Thesaurus = 36050,
    ShowPartsOfSpeech = 36107,
    ClearEquivalentList = 36108,
    ForgetPartOfSpeech = 36116,
    ForgetEquivalent = 36125,
    ShowCorrespondingWordAt = 36157,
    ShowTerms = 36225,
    InsertChosenTerm = 36226,
    ExtractTerms = 36227,
    HighlightChosenTerm = 36228,
    FirstEquivalent = 37000,
    LastEquivalent = 37099,
    FirstPartOfSpeech = 37100,
    LastPartOfSpeech = 37199,

    // Dictionaries
    LookUpWord = 36034,
    RegisterWord = 36035,
    RegisterWordsInBatch = 36092,
    ConvertDictionaryDirection = 36093,
    WriteDictionarySource = 36094,
    ChooseTechnicalDictionaries = 36159,
    UserDictionaryBrowser = 36168,

    // Translation memory: the editor's commands
    SearchMemoryExact = 36016,
    SearchMemorySimilar = 36018,
    SearchMemoryKeyword = 36020,
    SendSentenceToMemory = 36033,
    TagForMemory = 36047,
    NumberTagForMemory = 36048,
    RemoveMemoryTag = 36049,
    RegisterMemoryPair = 36087,
    DeleteMemoryPair = 36088,
    ImportMemory = 36089,
    ExportMemory = 36090,
    AdoptMemoryPair = 36091,
    StopMemorySearch = 36115,
    MemorySettings = 36117,
    RegisterSentence = 36130,
    RegisterSentencesInBatch = 36172,

    // Bookmarks
    SetBookmark = 36181,
    RemoveBookmark = 36182,
    NextBookmark = 36183,
    PreviousBookmark = 36184,
    FirstBookmarkMark = 36229, // category 1 to 8 of the caret's sentence
    LastBookmarkMark = 36236,
    EditBookmarkCategories = 36241,
    FirstBookmarkCategory = 36250, // the category that new bookmarks get
    LastBookmarkCategory = 36280,

    // Tools
    RunScript = 36037,
    CheckEnglish = 36096,
    AnalyseSyntax = 36097,
    WriteUnknownWords = 36098,
    WriteWordFrequencies = 36099,
    SelectCheckedWord = 36103,
    ReplaceCheckedWord = 36104,
    AbortScript = 36162,
    WordCount = 38121,

    // Web pages
    OpenWebSearchPage = 36203,
    WebHome = 36204,
    WebReload = 36205,
    WebStop = 36206,
    WebBack = 36207,
    WebForward = 36208,
    WebTextSize = 36209,
    WebHistory = 36210,
    WebSearch = 36211,
    CopyLinkAddress = 36212,
    OpenLinkInNewWindow = 36213,
    WebTextLargest = 36214,
    WebTextLarge = 36215,
    WebTextMedium = 36216,
    WebTextSmall = 36217,
    WebTextSmallest = 36218,
    OpenWebAddress = 36219,
    ToolBarDropDown = 36220, // the arrow of a two-part button
    SearchEngines = 36221,
    WebKeyword = 36222,
    FirstVisitedPage = 37200,
    LastVisitedPage = 37208,
    FirstSearchEngine = 37220,
    LastSearchEngine = 37249,
    TranslateWebSelection = 38019,
    LookUpWebSelection = 38020,
    RegisterWebSelection = 38021,
    CopyFromReadings = 36187,
    CopyFromBackTranslation = 36188,

    // Settings, shared files, help
    CustomizeToolBars = 36038,
    Settings = 36039,
    CustomizeKeys = 36137,
    ReloadSharedFiles = 36201,
    CheckSharedFiles = 36202,
    ShowAdministratorKey = 36223,
    ProductSupport = 38018,
    CheckForUpdate = 38043,
    HelpIndex = 36040,
    About = 57664,
    HelpContents = 57666,
    HelpSearch = 57667,
    ContextHelp = 57669,
    Help = 57670,
    DefaultHelp = 57671,

    // Panes, tool bars and windows
    ShowDictionaryPane = 36036,
    ShowEquivalentPane = 36045,
    ShowMemoryPane = 36046,
    ShowTranslationBar = 36055,
    ShowMemoryBar = 36136,
    ShowWebBar = 36161,
    ShowBookmarkPane = 36185,
    ShowPaneSwitchBar = 36191,
    SwitchDictionaryPane = 36192, // buttons of the pane-switch bar
    SwitchEquivalentPane = 36193,
    SwitchMemoryPane = 36194,
    SwitchBookmarkPane = 36195,
    ShowAssistPane = 37251,
    SwitchAssistPane = 37252,
    ShowStandardBar = 59392,
    ShowProgressBar = 59393,
    MoveTabLeft = 38023,
    MoveTabRight = 38025,
    CloseAllTabs = 38027,
    ArrangeIcons = 57649,
    Cascade = 57650,
    TileHorizontally = 57651,
    TileVertically = 57652,
    SplitView = 57653,
    NextPane = 57680,
    PreviousPane = 57681,

    FirstMenuButton = 59500, // tool-bar buttons that open a menu of the menu bar
    LastMenuButton = 59519,

    // Defined-word list, header and footer codes
    AddDefinedWord = 36174,
    ChangeDefinedWord = 36175,
    DeleteDefinedWord = 36176,
    CopyDefinedWords = 36177,
    PasteDefinedWords = 36178,
    FirstHeaderCode = 37300,
    LastHeaderCode = 37313,
    FirstFooterCode = 37320,
    LastFooterCode = 37333,

    // Second edition
    EnglishMode = 36105,
    JapaneseMode = 36106,
    SelectNextLinked = 37260, // in the linked word processor
    SelectPreviousLinked = 37261,
    TakeSourceFromLink = 37262,
    SendTranslationToLink = 37263,
    OutputExactMatches = 38044,
    OutputSimilarMatches = 38045,
    OutputPatternMatches = 38046,
    OutputMachineTranslation = 38047,
    MemoryKeyword = 38048,

    // The memory pane's own commands
    PaneSearch = 300,
    PaneShowMemorySearch = 1076,
    PaneShowDictionary = 1077,
    PaneTranslate = 3001,
    PaneRegister = 3002,
    PaneDelete = 3003,
    PaneSearchSimilar = 3008,
    PaneSettings = 3013,
    PaneAdoptAndRegister = 3019,
    PaneSearchAgain = 3020,
    PaneLookUpWord = 3023,
    PaneWordList = 3031,
    PaneImport = 3032,
    PaneExport = 3033,
    PaneClose = 3039,
    PaneAdopt = 3040,
    PaneTag = 3041,
    PaneNumberTag = 3042,
    PaneRemoveTag = 3043,
    PaneStop = 3044,
    PaneSearchKeyword = 3045,
    PaneSearchExact = 3046,
    PaneEscape = 3048,
    PaneHelpContents = 3073,
    PaneHelpSearch = 3074,
    PaneAlignInEditor = 3075,
    PaneCopySource = 3249,
    PaneCopyTranslation = 3250,
    PaneRequestHostSearch = 3251,
    PaneRepeatFind = 36160,
    PaneFindNext = 36520,
};

constexpr int commandNumber(CommandId id)
{
    return static_cast<int>(id);
}

// The command `offset` places after the first of its range, and back.
constexpr CommandId commandAt(CommandId first, int offset)
{
    return CommandId(commandNumber(first) + offset);
}
constexpr int commandOffset(CommandId id, CommandId first)
{
    return commandNumber(id) - commandNumber(first);
}

// Tables say what to do by ranges of commands, `first` to `last`. Gives the first entry with this command, or
// null.
template <class Entry, int Count> constexpr const Entry* entryFor(CommandId id, const Entry (&table)[Count])
{
    for (const Entry& entry : table)
        if (entry.first <= id && id <= entry.last)
            return &entry;
    return nullptr;
}
