// What the pages of the options dialog show and change: plain copies, so that nothing has happened when the
// user cancels. CoptDataMgr fills them and writes them back.
#pragma once

#include "client/data/document_settings/mode_records.h"
#include "client/data/document_settings/tran_spec.h"
#include "client/data/settings/setting_records.h"
#include "client/opt/data/dictionary_options.h"

#include <array>
#include <string>
#include <vector>

// What the dialog was opened for.
struct CoptInfoData
{
    enum Kind { English = 0, Japanese = 1, NoDocument = 2 }; // the active document's direction
    enum Mode { None = -1, Environment = 0, Translation = 1 };
    Kind kind = NoDocument;
    Mode mode = None;
    platform::Path directionFolder; // for new dictionaries
    platform::Path userFolder;      // for exported settings
    platform::Path userDictionary;  // the document's own, without extension
    int dictionary = 0;             // selected at first among those in use
};

struct CoptSystemData
{
    int backupInterval = 0; // minutes; 0: no backups
    int resetLayout = 0;    // of the panes, at the next start
    int newWindows = 0;     // at the start: 0 English to Japanese, 1 the other way, 2 both
    int readSharedFiles = 1, askBeforeReading = 1;
    bool operator==(const CoptSystemData&) const = default;
};

struct CoptWebData
{
    static constexpr std::size_t MaxEngines = 30;
    int engineIndex = -1;
    std::vector<WebEngine> engines;
    int keepPages = 1, keepKeywords = 1;
    int characterSize = -1;
    std::array<std::string, 2> styles; // by direction
    int fixedWindow = 1;
    std::array<std::vector<std::string>, 2> styleNames; // to choose from
    bool operator==(const CoptWebData&) const = default;
};

struct CoptEditorData
{
    int mouseOver = 1; // mark corresponding words under the mouse
    EditorDisplayRecord display;
    bool operator==(const CoptEditorData&) const = default;
};

struct CoptFontDataEx
{
    platform::FontRecord japanese, european;
    int editorSize = 0; // sizes are points
    int condenseLines = 1;
    platform::FontRecord memoryList;
    int memoryListSize = 0;
    platform::FontRecord rubySource, ruby;
    int rubySourceSize = 0, rubySize = 0, rubyPosition = 0;
    platform::FontRecord backTranslation;
    int backTranslationSize = 0;
};

struct CoptColorData
{
    std::array<std::uint32_t, DisplayColourCount> colours{}; // by DisplayColour
    std::uint32_t rubySource = 0, ruby = 0;
    std::uint32_t& colour(DisplayColour which) { return colours[static_cast<std::size_t>(which)]; }
    bool operator==(const CoptColorData&) const = default;
};

struct CoptModeData
{
    EnglishModeRecord options;
    TranslationModeRecord sources;
    bool operator==(const CoptModeData&) const = default;
};

struct CoptModeJEData
{
    enum Subject { Supply = 0, Passive = 1, Omit = 2 }; // of a sentence that has none
    int subject = Supply;
    int subjectIndex = 0; // 0: the user's own word, else from 1 in JapaneseModeRecord::subjectWords
    std::string subjectWord;
    int verbForm = 0; // place in EditorTables::subjectForms
    int supplyObject = 0;
    int objectIndex = 0;
    std::string objectWord;
    int shortNegations = 0;
    int progressive = 0; // of "している": 0 present tense, 1 progressive, 2 perfect
    int romanizeUnknown = 0;
    int fewerArticles = 0;
    std::string numbers; // how they are written; see numberStyleName()
    TranslationModeRecord sources;
    bool operator==(const CoptModeJEData&) const = default;
};

struct OptionRecords
{
    // Environment
    CoptFontDataEx fonts;
    CoptColorData colours;
    CoptEditorData editor;
    std::vector<BookmarkCategory> bookmarks;
    CoptWebData web;
    CoptSystemData system;
    platform::Path settingsFile; // offered for import and export
    // Translation of the active document
    CoptModeData modeEJ;
    CoptModeJEData modeJE;
    TranSpecValues specification;
    CoptDictData dictionaries;
    EnglishCheckRecord check;
};
