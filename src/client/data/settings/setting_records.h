// The values of the setting groups: plain records, each with the values that hold without any settings file.
//
// Texts are code page 932, colours 0x00BBGGRR. Switches are integers because settings files written by others
// hold any number there, and it is kept. What a key means to its reader stands beside it.
#pragma once

#include "client/data/bookmark_category.h"
#include "platform/window/font_record.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// In pixels, right and bottom outside.
struct ScreenArea
{
    int left = 0, top = 0, right = 0, bottom = 0;
    int width() const { return right - left; }
    int height() const { return bottom - top; }
    bool contains(const ScreenArea& other) const
    {
        return other.left >= left && other.top >= top && other.right <= right && other.bottom <= bottom;
    }
    bool operator==(const ScreenArea&) const = default;
};

// How a main window stood on the screen. Stored as ten numbers with commas between them, in this order.
struct WindowPlacement
{
    enum Show : int { Hidden = 0, Normal = 1, Minimised = 2, Maximised = 3 };
    unsigned flags = 0;
    int show = Normal;
    int minimisedX = -1, minimisedY = -1, maximisedX = -1, maximisedY = -1;
    ScreenArea normal;

    std::string toText() const;
    // Numbers that the text lacks stay as they are.
    void readText(const std::string& text);
};

struct EngineSettings
{
    int forcedStart = 0;
    int timeOut = 60000, retryTime = 500; // milliseconds
    int multiBootMax = -1;                // windows of one direction; below 0: no limit
    int multiTranMax = -1; // documents of one direction that translate at once; below 0: no limit
};

struct FrameSettings
{
    int newType = 3, activeType = 1; // what a new document is made from
    int splash = 0;
    platform::FontRecord toolBarFont;
    ScreenArea workArea;     // the screen without the desktop's own bars
    ScreenArea initialFrame; // where the main window opens when no place is stored
    int restore = 0;         // 0: the user's values of this group are not read
    int maximize = 1;        // the first document window
    int progressBar = 1;
    int tabFlat = 0, tabTop = 1;
    int arrangePattern = 0;
    int arrangeWidth = 270, arrangeHeight = 230; // of the panes, in pixels of this screen
    int paneDockingLayout = 0;
};

struct EditorDisplayRecord
{
    int attributes = 1, numbers = 1, zeroFormat = 0, ruledLine = 0, bookmarks = 0;
    bool choosesSentences = true; // by a click beside the texts; the edition decides, not the user
    bool operator==(const EditorDisplayRecord&) const = default;
};

// Words of the translation set above the source text.
struct RubyDisplayRecord
{
    int maxSentences = 1;
    platform::FontRecord sourceFont, rubyFont;
    int sourceSize = 11, rubySize = 8; // points
    std::uint32_t sourceColour = 0, rubyColour = 0xFF0000;
    int rubyPosition = 0;
};

struct BackTranslationDisplayRecord
{
    std::array<std::string, 2> styles; // by the direction of the back-translation
    int autoStyle = 1;
    platform::FontRecord font;
    int fontSize = 14; // points
};

struct SharedFilesSettings
{
    bool downloadOnBoot = true, askBeforeDownload = true, writeLog = true;
};

enum class DisplayColour {
    F1, // backgrounds that the translator gives to sentences
    F2,
    F3,
    F4,
    Html, // tags
    NotTranslated,
    MemoryMatch, // origins of translations
    Pattern,
    AutoPattern,
    PartialPerfect,
    PartialPattern,
    Fuzzy,
    Machine,
    Untranslatable, // words that stay as they are
    Learned,
    Automatic,
    EditorBackground1,
    EditorBackground2,
    SearchHit, // the installation's, never the user's
    DefinedWord,
};
constexpr std::size_t DisplayColourCount = 20;

struct FontColourRecord
{
    int editorSize = 14, memoryListSize = 10; // points
    int condenseLines = 1;
    platform::FontRecord japanese, european, memoryList;
    std::array<std::uint32_t, DisplayColourCount> colours{};

    std::uint32_t& colour(DisplayColour which) { return colours[static_cast<std::size_t>(which)]; }
    std::uint32_t colour(DisplayColour which) const { return colours[static_cast<std::size_t>(which)]; }
};

// Page settings of the whole editor. Distances are millimetres.
struct DdataAppParamPrint
{
    enum Layout : int { SourceOnly = 0, TranslationOnly = 1, Pairs = 2 };
    int layout = Pairs;
    int marginTop = 10, marginBottom = 10, marginLeft = 10, marginRight = 10;
    int sentenceNumbers = 1, border = 1;
    std::string header, footer; // with the field codes of EditorTables::printCodes
    int headerDistance = 0, footerDistance = 0;
    platform::FontRecord font;
    std::array<std::string, 4> datePictures; // date, date with era, time, time in words

    // In the printer's pixels, from CdataAppParam::ComputePrintMargins().
    ScreenArea marginPixels; // the four margins, not a rectangle
    int headerPixels = 0, footerPixels = 0;

    // Of the running print, filled by the print code in its own copy.
    int pageCount = 0;
    std::string documentPath, datedFile;
};

struct WebEngine
{
    std::string name, homePage;
    std::string searchAddress; // the keyword comes behind it
    int keywordEncoding = 0;   // place in EditorTables::webEncodings
    bool operator==(const WebEngine&) const = default;
};

struct WebPage
{
    std::string name, address;
    bool operator==(const WebPage&) const = default;
};

struct WebSearchRecord
{
    int engineIndex = 0; // see currentEngine()
    std::vector<WebEngine> engines;
    std::vector<WebPage> pages;        // visited, oldest first
    std::vector<std::string> keywords; // newest first
    std::string lastKeyword;
    int keepPages = 1, keepKeywords = 1;
    int characterSize = 2;
    std::array<std::string, 2> styles;
    int fixedWindow = 1; // one window for all pages

    // Null only when there are no engines: an index from a settings file may lie anywhere.
    const WebEngine* currentEngine() const;
};
