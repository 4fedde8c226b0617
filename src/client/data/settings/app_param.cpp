/*
 * Loads an edition's settings at the start and writes them back at the end. LoadAll() first
 * settles the registry key, then reads the defaults, sets up the paths, imports the user's
 * settings in network mode and reads the registry last. The same groups can go through a file
 * instead, by way of accessor() and the two methods for exchanged groups. A smaller part keeps
 * track of open windows: their settings, their number and whether the first one opens maximised.
 */
#include "client/data/settings/app_param.h"
#include "client/data/settings/net_mediation.h"

#include "outside/kelpra/kelpra.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <algorithm>

using platform::Path;

// The initialiser of defaultsFile reads the member programFolder, so the class must declare
// programFolder first, whatever the order here.
CdataAppParam::CdataAppParam(const Edition& edition, const DesktopPort& desktop, Path folder)
    : edition(edition), desktop(desktop),
      programFolder(folder.empty() ? platform::programFolder() : std::move(folder)),
      defaultsFile(programFolder / edition.defaultsFile)
{}

CdataAppParam::~CdataAppParam() = default;

bool CdataAppParam::fail(std::u16string text)
{
    // The first message stays, as later failures may only follow from it. Returning false lets
    // callers write `return ok || fail(...)`.
    if (error.empty())
        error = std::move(text);
    return false;
}

// An empty path means the current user's registry under baseKey, so InitRegistryKey() must have
// run before.
std::unique_ptr<mavoretix::RegIniAccessor> CdataAppParam::accessor(const Path& file) const
{
    if (!file.empty())
        return std::make_unique<mavoretix::IniAccessor>(file, "");
    return std::make_unique<mavoretix::RegistryAccessor>(platform::SettingsTree::CurrentUser, baseKey, "");
}

bool CdataAppParam::LoadAll()
{
    InitRegistryKey();
    LoadEngineDefaults();
    LoadFrameDefaults();
    display = LoadFontColorDefaults();
    editor = LoadEditorDefaults();
    if (edition.features.assistPane) {
        LoadTransRubiDefaults();
        LoadVerifyTranDefaults();
    }
    LoadSwitchDefaults();
    LoadSetupStyleNames();
    if (!InitPaths())
        return false;
    LoadFileDefaults();
    if (edition.features.webPages)
        web = LoadWebSearchDefaults();
    if (edition.features.printing)
        print = LoadPrintDefaults();
    // The import works under the same baseKey that AttachRegistry() reads, so it has to be
    // finished first. If it fails, the registry is not read at all.
    if (!importUserSettings())
        return false;
    AttachRegistry();
    ScanStyleFiles();
    return true;
}

// Both names, or neither, come from the defaults file.
void CdataAppParam::InitRegistryKey()
{
    baseKey = defaultsFile.GetProductKeyPath();
    // The key path alone decides: once it is there, a missing company or product name stays empty
    // and is not filled in from the edition.
    const bool isNamed = !baseKey.empty();
    company = isNamed ? defaultsFile.GetString("RegistryKey", "Company", "") : edition.company;
    productKey = isNamed ? defaultsFile.GetString("RegistryKey", "Product", "") : edition.productKey;
    if (!isNamed)
        baseKey = mavoretix::JoinPath("Software", {company, productKey});

    // Without an entry the present value stands. Only 0 to 2 are valid; 3 or -1 becomes 0.
    memoryStart = defaultsFile.GetInt("TRANSMEM", "InitSwitch", memoryStart);
    if (memoryStart < 0 || memoryStart > 2)
        memoryStart = 0;
    supportPage = defaultsFile.GetString("Product", "SupportPage", supportPage);
    // Beside a word processor, which has settings on this machine too, they stay here.
    networkMode = !edition.features.editorLink && defaultsFile.GetInt("Product", "NetworkMode", 0) != 0;
}

bool CdataAppParam::importUserSettings()
{
    if (!networkMode)
        return true;
    // Zero and positive results are success. A negative one stops LoadAll(), and its number
    // appears in the message.
    const int result =
        CnetMediation(baseKey).UpdateUserSetupData(CnetMediation::Exchange::Import, homeFolder);
    return result >= 0 || fail(u"初期設定情報がセットできませんでした。(" +
                               platform::fromUtf8(std::to_string(result)) + u")");
}

void CdataAppParam::ExportUserSettings() const
{
    if (!networkMode)
        return;
    // A failure here is only traced, unlike one of the import: the method returns nothing and
    // Term() goes on.
    if (CnetMediation(baseKey).UpdateUserSetupData(CnetMediation::Exchange::Export, homeFolder) < 0)
        TRACE_LINE(TraceLevel::Warning, "settings not written to " + homeFolder.string());
}

void CdataAppParam::AttachRegistry()
{
    LoadSystem();
    // The value held so far is the fallback, so an absent entry leaves it as it is.
    frame.paneDockingLayout = accessor()->GetInt("FRAME", "PaneDockingLayoutType", frame.paneDockingLayout);
    LoadOption();
    LoadSetup();
    LoadFileSettings();
    if (edition.features.printing)
        LoadPrint();
    assistPaneTab = accessor()->GetInt("WORK_ASSIST_PANE", "ActiveTab", 0);
    LoadTransRubi();
    LoadVerifyTran();
    LoadTextRendering();
    LoadSharedFilesEnv();
    LoadYougoEnv();
    LoadFontColor();
    LoadEditor();
    if (edition.features.webPages)
        LoadWebSearch();
    if (edition.features.bookmarkPane)
        LoadBookmarkCategories();
}

void CdataAppParam::Term()
{
    // Print settings are written before the export, so that they are in place when it runs.
    // SaveAtExit() does not export by itself; what it writes after this call misses the exchange.
    if (edition.features.printing)
        SavePrint();
    ExportUserSettings();
}

void CdataAppParam::SaveAtExit(const WindowPlacement& mainWindow)
{
    SaveSystem();
    // SaveFrame() would write the present layout again and undo the reset, so only newType is
    // kept.
    if (resetWorkspace) {
        ClearToolBarWorkspace();
        accessor()->WriteInt("FRAME", "NewType", frame.newType); // no part of the layout
    } else {
        SaveFrame(&mainWindow);
    }
    SaveFileSettings();
    SaveTextRendering();
    SaveSharedFilesEnv();
    SaveYougoEnv();
    SaveFontColor();
    SaveEditor();
    if (edition.features.assistPane)
        SaveVerifyTran();
    if (edition.features.webPages)
        SaveWebSearch();
    if (edition.features.bookmarkPane)
        SaveBookmarkCategories();
}

// Keep the groups and their conditions in step with LoadExchangedGroups(), or a group is written
// that is not read back. Print, text rendering and some other groups are not exchanged, and no
// window placement is passed.
void CdataAppParam::SaveExchangedGroups(const Path& file)
{
    SaveFontColor(file);
    SaveEditor(file);
    SaveOption(file);
    SaveTransRubi(file);
    if (edition.features.webPages)
        SaveWebSearch(file);
    SaveSystem(file);
    SaveFrame(nullptr, file);
    SaveSharedFilesEnv(file);
    SaveFileSettings(file);
    if (edition.features.bookmarkPane)
        SaveBookmarkCategories(file);
}

void CdataAppParam::LoadExchangedGroups(const Path& file)
{
    // To accessor() an empty path means the registry, which is no exchange file.
    if (file.empty())
        return;
    LoadFontColor(file);
    LoadEditor(file);
    LoadOption(file);
    LoadTransRubi(file);
    if (edition.features.webPages)
        LoadWebSearch(file);
    LoadSystem(file);
    LoadFrame(nullptr, file);
    LoadSharedFilesEnv(file);
    LoadFileSettings(file);
    if (edition.features.bookmarkPane)
        LoadBookmarkCategories(file);
}

CdataDocParam* CdataAppParam::GetDocParam(const SettingsWindow* window) const
{
    const auto& open = windows.all();
    // A null window stands for the active one. The pointer is only compared until it is found
    // among the open windows, so a closed one gives null, which callers must expect.
    const auto found = std::ranges::find(open, window ? window : windows.active());
    return found == open.end() ? nullptr : (*found)->documentSettings();
}

bool CdataAppParam::CanOpenWindow(int direction) const
{
    // A negative maximum means no limit. With 3, a window may open while 2 are counted for this
    // direction, but not at 3; 0 permits none.
    return engine.multiBootMax < 0 || windows.CountChildFrames(direction) < engine.multiBootMax;
}

void CdataAppParam::MaximizeFirstChild(SettingsWindow& window)
{
    if (!firstChildSeen && frame.maximize)
        window.maximize();
    // Set even if the window was not maximised, so later ones keep their size until
    // lastChildCloses() starts a new round.
    firstChildSeen = true;
}

void CdataAppParam::lastChildCloses(bool isMaximised)
{
    // What the last window looked like decides how the first of the next round opens.
    frame.maximize = isMaximised;
    firstChildSeen = false;
}
