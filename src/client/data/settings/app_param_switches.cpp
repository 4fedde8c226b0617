// Small groups: memory module, files, single switches, the editor's columns, values of dialogs, find texts.
#include "client/data/settings/app_param.h"
#include "client/data/settings/setting_keys.h"

#include <algorithm>

namespace {

// The settings are the CdataAppParam object itself, so defaults, loading and saving share these
// names.
void fileKeys(const auto& key, auto& settings)
{
    key("BackupInterval", settings.backupInterval);
    key("ExtractDefword", settings.extractDefinedWords);
}

void sharedFilesKeys(const auto& key, auto& switches)
{
    key("DownloadOnBoot", switches.downloadOnBoot);
    key("DLOnBootShowMsg", switches.askBeforeDownload);
    key("WriteLog", switches.writeLog);
}

void editorKeys(const auto& key, auto& record)
{
    key("DispAttr", record.attributes);
    key("DispNum", record.numbers);
    key("ZeroFormat", record.zeroFormat);
    key("RuledLine", record.ruledLine);
    key("DispBookmark", record.bookmarks);
}

std::string findSection(int kind)
{
    constexpr const char* kinds[] = {"DOC\\EJ", "DOC\\JE", "DOC\\APP"};
    // A kind out of range takes the nearest section: -1 reads DOC\EJ and 7 reads DOC\APP.
    return kinds[std::clamp(kind, 0, 2)];
}

} // namespace

void CdataAppParam::LoadFileDefaults()
{
    // The edition supplies the path when the defaults file names none.
    memoryModule = defaultsFile.GetString("TRANSMEM", "DLLPATH", edition.memoryModule);
    helpFile = platform::fromStored(defaultsFile.GetString("FILE", "HelpPath", edition.helpFile));
    const KeyReader key(defaultsFile, "FILE");
    // Stands outside fileKeys(), so LoadFileSettings() and SaveFileSettings() leave this value
    // alone.
    key("EightBitConv", eightBitConv);
    fileKeys(key, *this);
    dictionaryBrowser = defaultsFile.GetString("DICT", "PalvoeDll", "Palvoe.dll");
}

// Keeps the installation's values apart from the current ones. LoadTextRendering() and
// LoadSharedFilesEnv() fall back to them, so this runs first.
void CdataAppParam::LoadSwitchDefaults()
{
    textRenderingDefault = defaultsFile.GetInt("TEXT_RENDERING", "TextRenderingType", 0);
    sharedFilesKeys(KeyReader(defaultsFile, "SHARED_FILES_ENV"), sharedFilesDefaults);
}

void CdataAppParam::LoadSystem(const Path& file)
{
    // A KeyReader holds a reference to the accessor, not the accessor itself. Using both within
    // one statement makes sure that the result of accessor(file) lives long enough; the same holds
    // for the one-line calls below.
    KeyReader(*accessor(file), "SYSTEM")("TMIniSw", memoryStart);
}

void CdataAppParam::SaveSystem(const Path& file)
{
    KeyWriter(*accessor(file), "SYSTEM")("TMIniSw", memoryStart);
}

void CdataAppParam::LoadFileSettings(const Path& file)
{
    fileKeys(KeyReader(*accessor(file), "FILE"), *this);
}

void CdataAppParam::SaveFileSettings(const Path& file)
{
    fileKeys(KeyWriter(*accessor(file), "FILE"), *this);
}

void CdataAppParam::LoadOption(const Path& file)
{
    KeyReader(*accessor(file), "OPTION")("MouseOver", mouseOver);
}

void CdataAppParam::SaveOption(const Path& file)
{
    KeyWriter(*accessor(file), "OPTION")("MouseOver", mouseOver);
}

void CdataAppParam::SaveWorkAssistPaneTab()
{
    accessor()->WriteInt("WORK_ASSIST_PANE", "ActiveTab", assistPaneTab);
}

void CdataAppParam::LoadTextRendering(const Path& file)
{
    // A missing key brings back the installation's value, not the one in use before.
    textRendering = accessor(file)->GetInt("TEXT_RENDERING", "TextRenderingType", textRenderingDefault);
}

void CdataAppParam::SaveTextRendering(const Path& file)
{
    accessor(file)->WriteInt("TEXT_RENDERING", "TextRenderingType", textRendering);
}

void CdataAppParam::LoadSharedFilesEnv(const Path& file)
{
    // Starting from the defaults keeps values of an earlier load from showing through where keys
    // are missing.
    sharedFiles = sharedFilesDefaults;
    sharedFilesKeys(KeyReader(*accessor(file), "SHARED_FILES_ENV"), sharedFiles);
}

void CdataAppParam::SaveSharedFilesEnv(const Path& file)
{
    sharedFilesKeys(KeyWriter(*accessor(file), "SHARED_FILES_ENV"), sharedFiles);
}

void CdataAppParam::LoadYougoEnv(const Path& file)
{
    // Any number but 0 switches it on.
    liveTermUpdate = accessor(file)->GetInt("YOUGO_ENV", "LiveUpdate", 0) != 0;
}

void CdataAppParam::SaveYougoEnv(const Path& file)
{
    accessor(file)->WriteInt("YOUGO_ENV", "LiveUpdate", liveTermUpdate);
}

// Returns a record of its own; the current editor settings change only through LoadEditor().
EditorDisplayRecord CdataAppParam::LoadEditorDefaults() const
{
    EditorDisplayRecord record;
    editorKeys(KeyReader(defaultsFile, "EDITOR"), record);
    return record;
}

void CdataAppParam::LoadEditor(const Path& file)
{
    // Keys that are missing keep what the current record holds.
    editorKeys(KeyReader(*accessor(file), "EDITOR"), editor);
}

void CdataAppParam::SaveEditor(const Path& file)
{
    editorKeys(KeyWriter(*accessor(file), "EDITOR"), editor);
}

// Each dialog has its own section below DIALOG, so two dialogs may use the same key name. The
// three functions after this one build the section in the same way.
int CdataAppParam::GetDialogProfileInt(std::string_view dialog, std::string_view key, int missing) const
{
    return accessor()->GetInt(mavoretix::JoinPath("DIALOG", {dialog}), key, missing);
}

std::string CdataAppParam::GetDialogProfileString(std::string_view dialog, std::string_view key,
                                                  std::string_view missing) const
{
    return accessor()->GetString(mavoretix::JoinPath("DIALOG", {dialog}), key, missing);
}

void CdataAppParam::WriteDialogProfileInt(std::string_view dialog, std::string_view key, int value)
{
    accessor()->WriteInt(mavoretix::JoinPath("DIALOG", {dialog}), key, value);
}

void CdataAppParam::WriteDialogProfileString(std::string_view dialog, std::string_view key,
                                             std::string_view text)
{
    accessor()->WriteString(mavoretix::JoinPath("DIALOG", {dialog}), key, text);
}

FindHistory CdataAppParam::LoadFindHistory(int kind) const
{
    const auto store = accessor();
    // The shorter calls below, which name no section, depend on this one.
    store->SetSection(findSection(kind));
    FindHistory history;
    // The cap keeps a damaged count from causing a huge loop. A negative count reads nothing.
    const int count = std::min(store->GetInt("FindStrCount", 0), LongestStoredList);
    // Keys count from 1. An empty text is kept, so the others hold their places.
    for (int i = 1; i <= count; ++i)
        history.texts.push_back(store->GetString(numberedKey("FindStr", i), ""));
    history.mode = store->GetInt("FindMode", history.mode);
    // Only kind 2 has a window placement. The test uses the kind as passed: 5 reads the section
    // DOC\APP, but no placement.
    if (const std::string placement = store->GetString("Placement", ""); kind == 2 && !placement.empty())
        history.placement.emplace().readText(placement);
    return history;
}

void CdataAppParam::SaveFindHistory(int kind, const FindHistory& history)
{
    const auto store = accessor();
    store->SetSection(findSection(kind));
    // A shorter list leaves old keys with higher numbers behind. They do no harm, as
    // LoadFindHistory() stops at this count.
    store->WriteInt("FindStrCount", static_cast<int>(history.texts.size()));
    for (std::size_t i = 0; i < history.texts.size(); ++i)
        store->WriteString(numberedKey("FindStr", static_cast<int>(i) + 1), history.texts[i]);
    // The mode passes through 16 signed bits, so 65535 is stored as -1.
    store->WriteInt("FindMode", static_cast<std::int16_t>(history.mode));
    // Without a placement in the history the stored one remains.
    if (kind == 2 && history.placement)
        store->WriteString("Placement", history.placement->toText());
}
