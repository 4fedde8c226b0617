// Settings of the engine and of the main window.
#include "client/data/settings/app_param.h"
#include "client/data/settings/setting_keys.h"

#include <cmath>

namespace {

// The screen for which the pane sizes of the defaults file are meant.
constexpr int ReferenceWidth = 1240, ReferenceHeight = 1028;
constexpr std::string_view Section = "FRAME";

// The ratio is taken in floating point, as an integer division would reduce it to whole steps. A
// size of 200 on a screen 1920 wide against 1240 gives 309.67, and the cast cuts it to 309. A
// negative size comes out positive.
int scaled(int size, int screen, int reference)
{
    return static_cast<int>(std::abs(static_cast<double>(screen) / reference * size));
}

} // namespace

void CdataAppParam::LoadEngineDefaults()
{
    const KeyReader key(defaultsFile, "ENGINE");
    key("ForcedStart", engine.forcedStart);
    key("TimeOut", engine.timeOut);
    key("RetryTime", engine.retryTime);
    key("MultiBootMax", engine.multiBootMax);
    key("MultiTranMax", engine.multiTranMax);
    // Both limits must have been read by now. -1 stands for "as many as multiBootMax", and a
    // larger number is cut to it: with a multiBootMax of 4, -1 and 9 both become 4, while 2 stays.
    if (engine.multiTranMax == -1 || engine.multiTranMax > engine.multiBootMax)
        engine.multiTranMax = engine.multiBootMax;
}

// Has to run before LoadFrame(), which relies on the restore switch, the work area and the initial
// frame set here.
void CdataAppParam::LoadFrameDefaults()
{
    const KeyReader key(defaultsFile, Section);
    key("NewType", frame.newType);
    key("ActiveType", frame.activeType);
    key("Splash", frame.splash);
    std::string toolBarFace = "MS UI Gothic";
    // These locals are the fallbacks, because a missing key leaves its variable unchanged.
    int toolBarPoints = 8, left = 0, top = 0, width = 80, height = 80; // width and height in percent
    key("ToolBarFontName", toolBarFace);
    key("ToolBarFontSize", toolBarPoints);
    frame.toolBarFont = MakeLogFont(toolBarFace, toolBarPoints);
    key("Left", left);
    key("Top", top);
    key("Width", width);
    key("Height", height);

    frame.workArea = desktop.workArea();
    ScreenArea& start = frame.initialFrame;
    start.left = frame.workArea.left + left;
    start.top = frame.workArea.top + top;
    // The size is a share of the whole work area, counted from the shifted corner, so Left and Top
    // move the window without shrinking it. On a work area 1920 wide, 80 percent gives 1536.
    // Multiplying before dividing keeps the integer result exact to the pixel.
    start.right = start.left + std::abs(width) * frame.workArea.width() / 100;
    start.bottom = start.top + std::abs(height) * frame.workArea.height() / 100;

    key("Restore", frame.restore);
    key("Maximize", frame.maximize);
    key("TabFlat", frame.tabFlat);
    key("TabTop", frame.tabTop);
    key("ArrangePattern", frame.arrangePattern);
    key("ArrangeWidthSize", frame.arrangeWidth);
    key("ArrangeHeightSize", frame.arrangeHeight);
    // The result replaces the value read. Where the key is missing, a second call would therefore
    // scale a size that is already scaled.
    frame.arrangeWidth = scaled(frame.arrangeWidth, frame.workArea.width(), ReferenceWidth);
    frame.arrangeHeight = scaled(frame.arrangeHeight, frame.workArea.height(), ReferenceHeight);
    key("PaneDockingLayoutType", frame.paneDockingLayout);
}

void CdataAppParam::LoadFrame(WindowPlacement* mainWindow, const Path& file)
{
    // With restoring switched off neither the settings nor the window passed in are touched.
    if (!frame.restore)
        return;
    const auto store = accessor(file);
    const KeyReader key(*store, Section);
    key("Maximize", frame.maximize);
    key("ProgressBar", frame.progressBar);
    key("NewType", frame.newType);
    if (!mainWindow)
        return;

    const std::string placement = store->GetString(Section, "Placement", "");
    if (placement.empty()) {
        // Beside a word processor the window leaves room for it.
        mainWindow->show = edition.features.editorLink ? WindowPlacement::Normal : WindowPlacement::Maximised;
    } else {
        mainWindow->readText(placement);
        // Any other stored state, such as minimised, opens as a normal window.
        if (mainWindow->show != WindowPlacement::Maximised)
            mainWindow->show = WindowPlacement::Normal;
    }
    // Catches a missing or damaged rectangle as well as one from a screen that is no longer there.
    // The show state stays, so a maximised window gets the initial frame as its size for later.
    if (mainWindow->normal.width() <= 0 || mainWindow->normal.height() <= 0 ||
        !frame.workArea.contains(mainWindow->normal))
        mainWindow->normal = frame.initialFrame;
}

void CdataAppParam::SaveFrame(const WindowPlacement* mainWindow, const Path& file)
{
    const auto store = accessor(file);
    const KeyWriter key(*store, Section);
    // These four go only to the user's own settings; a named file gets just the new type and the
    // placement.
    if (file.empty()) {
        key("Maximize", frame.maximize);
        key("ProgressBar", frame.progressBar);
        key("TabFlat", frame.tabFlat);
        key("TabTop", frame.tabTop);
    }
    key("NewType", frame.newType);
    // Without a window the stored placement stays as it is.
    if (mainWindow)
        key("Placement", mainWindow->toText());
}

bool CdataAppParam::HasFramePlacement() const
{
    return !accessor()->GetString(Section, "Placement", "").empty();
}

bool CdataAppParam::ClearToolBarWorkspace()
{
    const auto store = accessor();
    store->DeleteSection("WORKSPACE-Summary");
    store->DeleteSection("WORKSPACE-ToolBarManager");
    // Removes the whole section, so the stored placement goes too and HasFramePlacement() turns
    // false. The result tells about this last deletion alone.
    return store->DeleteSection(Section);
}
