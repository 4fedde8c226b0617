// What makes one edition of the editor differ from the other: names, files, menus and features.
//
// The program makes one object at its start and passes it to whoever needs it. Nothing else asks which
// edition runs: a difference is a field here. Plain data without Qt.
#pragma once

#include "common/editor_tables.h"
#include "platform/window/command_tables.h"

#include <array>
#include <map>
#include <string>

// A document template's names, as the desktop and the file dialogs show them.
struct DocumentTemplate
{
    std::u16string newTitle; // of a document that has no file yet
    std::string shortName;
    std::u16string filterName;
    std::string extension;
    std::string programId; // under which scripts find it
    std::u16string typeName;
};

struct ButtonGroup
{
    std::u16string title;
    std::vector<CommandId> buttons;
};

struct Edition
{
    // Names
    std::u16string title;   // captions of the main window and of message boxes
    std::string company;    // the first two parts of the settings key
    std::string productKey; // also names the single instance
    std::string productName;
    std::string productWord;
    ProductKind product = ProductKind::Ruk;
    std::u16string version;
    std::array<DocumentTemplate, 3> templates; // English to Japanese, Japanese to English, web pages

    // Files, beside the program unless said otherwise
    std::string programName;
    std::string defaultsFile;
    std::string memoryModule;
    std::string helpFile; // in the installation's folder
    std::string splashPicture;
    std::string keysFile;       // in the user's folder, which editions can share
    std::string sharedFilesLog; // "%s" stands for the installation's identifier
    std::string styleFolder;    // below a direction's "style" folder; may be empty

    // Resources
    std::map<int, Menu> menus; // by number: see MenuNumber
    std::map<int, std::vector<Accelerator>> accelerators;
    std::vector<ToolBarTable> toolBars;
    std::vector<ButtonGroup> buttonGroups; // that the user chooses buttons from
    std::vector<CommandText> commandTexts;
    std::vector<int> hiddenPanes; // by number: a new user does not see them
    // What the options dialog does not show, by the numbers of page (or dialog) and controls. No controls:
    // the whole page. The settings behind them stay as they are.
    std::map<int, std::vector<int>> hiddenOptions;

    // Features
    struct Features
    {
        bool barsAround = true; // tool bars on several sides of the window; false: all at the top
        bool sheetTabs = true;
        bool windowStatus = true; // each document window has a status line
        bool recentFiles = true;
        bool documentConverter = true;
        bool wordExtraction = true; // defined words from a document that is opened
        bool dictionaryPane = true, bookmarkPane = true, assistPane = true;
        bool webPages = true;
        bool printing = true;
        bool wordCount = true;     // of files
        bool userTemplates = true; // copies the installation's styles and word lists for the user
        bool sentenceNumbers = true;
        bool manySentences = true; // false: a window works on one sentence
        bool editorLink = false;   // works beside a word processor
    } features;

    const Menu& menu(int number) const { return menus.at(number); }
};

namespace MenuNumber {
enum : int {
    NoDocument = 610,
    EnglishDocument = 611,
    JapaneseDocument = 612,
    WebPage = 613,
    EnglishText = 700, // context menus of the edit pane
    JapaneseText = 701,
    TrayIcon = 704,
    EnglishSentence = 818,
    JapaneseSentence = 819,
    WebContext = 825,
    SheetTab = 849,
};
}
