// The settings of the whole editor: one object, made at the program's start and passed to whoever needs it.
//
// A value comes from up to three places: what the code has, the installation's defaults file beside the
// program, and the user's store; the later counts. The start calls LoadAll(); from then on everybody reads
// and changes the records below directly, and a group is stored with its Save function. Given a file, the
// same functions import and export: the file has the store's sections and keys. Writes report nothing; who
// exports holds an IniFile::Batch on the file and asks its commit(). GUI thread only.
#pragma once

#include "client/data/settings/folders.h"
#include "client/data/settings/setting_records.h"
#include "client/data/settings/settings_ports.h"
#include "client/data/settings/style_list.h"
#include "client/data/settings/window_registry.h"
#include "common/edition.h"
#include "common/settings_accessor.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// The find texts of one kind of document.
struct FindHistory
{
    std::vector<std::string> texts;
    int mode = 10;
    std::optional<WindowPlacement> placement; // of the page window
};

class CdataAppParam
{
public:
    using Path = platform::Path;

    // An empty program folder means that of the running program. Reads nothing yet.
    CdataAppParam(const Edition&, const DesktopPort&, Path programFolder = {});
    ~CdataAppParam();
    CdataAppParam(const CdataAppParam&) = delete;
    CdataAppParam& operator=(const CdataAppParam&) = delete;

    // False: the program cannot run, and errorText() tells the user why.
    [[nodiscard]] bool LoadAll();
    const std::u16string& errorText() const { return error; }
    // At the program's end, after the main window has stored its groups with SaveAtExit().
    void Term();
    // What the main window stores when it closes; `resetWorkspace` forgets how it stood instead.
    void SaveAtExit(const WindowPlacement& mainWindow);
    // After the user has changed options. Does something in network mode only, as Term() does.
    void ExportUserSettings() const;
    // The groups that exported settings hold.
    void SaveExchangedGroups(const Path& file);
    void LoadExchangedGroups(const Path& file);

    const Edition& edition; // names, product, features
    // Where the user's values lie: below HKEY_CURRENT_USER, each group in a key of its own.
    const std::string& registryKey() const { return baseKey; }
    const std::string& companyKeyName() const { return company; }
    const std::string& productKeyName() const { return productKey; }
    // For reading. Its sections have a dot where the store has a sub-key: "MODE.EJ" for "MODE\EJ".
    const mavoretix::IniAccessor& defaults() const { return defaultsFile; }
    // The store, or the file when one is given; sections count from the product's key.
    std::unique_ptr<mavoretix::RegIniAccessor> accessor(const Path& file = {}) const;

    // Folders
    DdataAppParamPath m_path;
    const Path& GetProgramPath() const { return programFolder; }
    const Path& GetSystemPath() const { return m_path.m_strSystemPath; }
    const Path& GetSystemSubPath(int direction) const
    {
        return m_path.m_strSystemSubPath.at(std::size_t(direction));
    }
    const Path& GetCommonPath() const { return m_path.m_strCommonPath; }
    const Path& GetUserPath() const { return m_path.m_strUserPath; }
    const Path& GetUserSubPath(int direction) const
    {
        return m_path.m_strUserSubPath.at(std::size_t(direction));
    }
    const Path& GetUserTmPath() const { return m_path.m_strUserTmPath; }
    const Path& GetWorkPath() const { return m_path.m_strWorkPath; }
    const Path& GetSharedEnvPath() const { return m_path.m_strNetSharePath; }
    Path GetSystemStylePath(int direction) const;
    Path GetUserStylePath(int direction) const;
    // A stored path with %SystemDir%, %UserDir%, %CommonDir%, %InfoDir% or %InstallDir% in it, made absolute.
    Path ExpandPathMacros(std::string_view stored) const;

    // Windows and their translation settings
    WindowRegistry windows;
    CdataDocParam* GetDocParam(const SettingsWindow* window = nullptr) const; // none: the active one
    bool CanOpenWindow(int direction) const;
    // Only the first document window of a run, and only when the settings want it.
    void MaximizeFirstChild(SettingsWindow&);
    // The next first window looks like the last one did.
    void lastChildCloses(bool isMaximised);

    // Engine and frame
    EngineSettings engine;
    FrameSettings frame;
    bool resetWorkspace = false;
    bool spellCheckAvailable = false;
    void LoadFrame(WindowPlacement* mainWindow = nullptr, const Path& file = {});
    void SaveFrame(const WindowPlacement* mainWindow = nullptr, const Path& file = {});
    bool HasFramePlacement() const;
    bool ClearToolBarWorkspace();

    // Memory module, files, switches
    int memoryStart = 0;      // 0 on a thread of its own, 1 at once, 2 when it is first used
    std::string memoryModule; // as the settings name it; see platform::Module
    std::string dictionaryBrowser;
    Path helpFile;
    std::string supportPage;
    int backupInterval = 10; // minutes; below 1: no backups
    int extractDefinedWords = 0;
    int eightBitConv = 1; // English texts: bytes from 0x80 are Western letters
    int mouseOver = 1;    // show corresponding words under the mouse
    int assistPaneTab = 0;
    int textRendering = 0;
    SharedFilesSettings sharedFiles, sharedFilesDefaults;
    bool liveTermUpdate = false;
    void LoadSystem(const Path& file = {});
    void SaveSystem(const Path& file = {});
    void LoadFileSettings(const Path& file = {});
    void SaveFileSettings(const Path& file = {});
    void LoadOption(const Path& file = {});
    void SaveOption(const Path& file = {});
    void SaveWorkAssistPaneTab();
    void LoadTextRendering(const Path& file = {});
    void SaveTextRendering(const Path& file = {});
    void LoadSharedFilesEnv(const Path& file = {});
    void SaveSharedFilesEnv(const Path& file = {});
    void LoadYougoEnv(const Path& file = {});
    void SaveYougoEnv(const Path& file = {});

    // Editor display
    EditorDisplayRecord editor;
    EditorDisplayRecord LoadEditorDefaults() const;
    void LoadEditor(const Path& file = {});
    void SaveEditor(const Path& file = {});
    void ApplyEditorSettings(EditDisplayPort&) const;

    // Fonts and colours
    FontColourRecord display;
    MemoryDisplayPort* memoryDisplay = nullptr; // while the memory module is ready
    FontColourRecord LoadFontColorDefaults() const;
    void LoadFontColor(const Path& file = {});
    void SaveFontColor(const Path& file = {});
    void ApplyDisplaySettings(EditDisplayPort&) const;
    platform::FontRecord MakeLogFont(std::string_view face, int points,
                                     int characterSet = platform::CharacterSet::Japanese) const;

    // Translations above the source text, and back-translation
    RubyDisplayRecord ruby, rubyDefaults; // the installation's
    BackTranslationDisplayRecord backTranslation, backTranslationDefaults;
    void LoadTransRubi(const Path& file = {});
    void SaveTransRubi(const Path& file = {});
    void LoadVerifyTran(const Path& file = {});
    void SaveVerifyTran(const Path& file = {});

    // Translation styles: the current one of each direction, and when its settings last changed
    CdataStyleInfoList styles;
    const std::string& GetStyleName(int direction) const { return setup.at(std::size_t(direction)).style; }
    void SetStyleName(int direction, std::string_view name);
    void StampSetupUpdateTime(int direction);
    void LoadSetup(const Path& file = {});
    void SaveSetup(const Path& file = {});
    // The form in which work files hold it.
    std::string BuildSetupBlock(int direction, std::string_view documentStyle) const;
    // False for a block of another kind; the direction then has no style name.
    bool ApplySetupBlock(int direction, std::string_view block);

    // Bookmark categories
    std::vector<BookmarkCategory> bookmarkCategories;
    // None, after a message, when the installation has no list.
    std::optional<std::vector<BookmarkCategory>> LoadBookmarkCategoryDefaults() const;
    void LoadBookmarkCategories(const Path& file = {});
    void SaveBookmarkCategories(const Path& file = {});

    // Printing
    DdataAppParamPrint print;
    enum class Margins { Good = 0, TooWide = 1, TooTall = 2, NoPrinter = 3 };
    // Turns the distances into pixels of the default printer. Whoever starts a print calls it: asking for
    // printers takes too long for the program's start.
    Margins ComputePrintMargins();
    DdataAppParamPrint LoadPrintDefaults() const;
    void LoadPrint(const Path& file = {});
    void SavePrint(const Path& file = {});

    // Web search
    WebSearchRecord web;
    WebSearchRecord LoadWebSearchDefaults() const;
    void LoadWebSearch(const Path& file = {});
    // Histories go to the store only.
    void SaveWebSearch(const Path& file = {});
    void AddVisitedPage(const WebPage& page); // while the user keeps them
    // Whether the keyword is in the history afterwards.
    bool AddFindString(std::string_view keyword);

    // Values that dialogs keep for themselves, by the dialog's own name
    int GetDialogProfileInt(std::string_view dialog, std::string_view key, int missing) const;
    std::string GetDialogProfileString(std::string_view dialog, std::string_view key,
                                       std::string_view missing = {}) const;
    void WriteDialogProfileInt(std::string_view dialog, std::string_view key, int value);
    void WriteDialogProfileString(std::string_view dialog, std::string_view key, std::string_view text);

    // Find texts by kind of document: a direction, or 2 for pages
    FindHistory LoadFindHistory(int kind) const;
    void SaveFindHistory(int kind, const FindHistory&);

private:
    // The steps of LoadAll(), in their order.
    void InitRegistryKey();
    void LoadEngineDefaults();
    void LoadFrameDefaults();
    void LoadTransRubiDefaults();
    void LoadVerifyTranDefaults();
    void LoadSwitchDefaults();
    void LoadSetupStyleNames();
    bool InitPaths();
    bool InitSystemPath();
    void initHomePath();
    bool initUserPath();
    bool InitUserData(bool created);
    void LoadFileDefaults();
    bool importUserSettings();
    void AttachRegistry();
    void ScanStyleFiles();

    bool fail(std::u16string text);
    void changeHomeFolder(const Path& home);
    void copyLearningFiles();

    struct Setup
    {
        std::string style, updateTime;
    };

    const DesktopPort& desktop;
    const Path programFolder;
    Path homeFolder; // the user's folder is in it
    mavoretix::DefaultSettingsAccessor defaultsFile;
    std::string baseKey, company, productKey;
    std::u16string error;
    std::array<Setup, 2> setup;
    int textRenderingDefault = 0;
    bool firstChildSeen = false;
    bool networkMode = false; // see CnetMediation
};
