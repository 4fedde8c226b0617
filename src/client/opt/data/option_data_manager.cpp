/*
 * Moves options between the application's settings and two sets of plain copies: current, which is
 * edited, and reference, which holds defaults. Load picks the window and its document settings and
 * fills current; the two loaders of defaults fill reference and rely on what Load found. Apply
 * goes the other way: it stores current into the settings, saves them, then informs the engine and
 * the windows. The mode and the presence of a document decide whether the translation half or the
 * environment half is stored and saved. Export and import use the same save and reload steps on a
 * settings file.
 */
#include "client/opt/data/option_data_manager.h"

#include "client/data/settings/setting_text.h"
#include "client/opt/data/translation_options.h"
#include "platform/files/file.h"
#include "platform/settings/settings_store.h"

#include <algorithm>
#include <utility>

using platform::Path;

namespace {

constexpr const char* headSection = "APPENV";

// Assigns the whole record at once, so no value from an earlier fetch survives. It serves the live
// settings as well as the defaults. Colours are not part of it; the callers copy them separately.
void fetchFonts(CoptFontDataEx& record, const FontColourRecord& display, const RubyDisplayRecord& ruby,
                const BackTranslationDisplayRecord& back)
{
    record = {.japanese = display.japanese,
              .european = display.european,
              .editorSize = display.editorSize,
              .condenseLines = display.condenseLines,
              .memoryList = display.memoryList,
              .memoryListSize = display.memoryListSize,
              .rubySource = ruby.sourceFont,
              .ruby = ruby.rubyFont,
              .rubySourceSize = ruby.sourceSize,
              .rubySize = ruby.rubySize,
              .rubyPosition = ruby.rubyPosition,
              .backTranslation = back.font,
              .backTranslationSize = back.fontSize};
}

// The mirror of fetchFonts: a field added to one must be added to the other, or it is lost between
// fetch and store.
void storeFonts(const CoptFontDataEx& record, CdataAppParam& app)
{
    app.display.japanese = record.japanese;
    app.display.european = record.european;
    app.display.editorSize = record.editorSize;
    app.display.condenseLines = record.condenseLines;
    app.display.memoryList = record.memoryList;
    app.display.memoryListSize = record.memoryListSize;
    app.ruby.sourceFont = record.rubySource;
    app.ruby.rubyFont = record.ruby;
    app.ruby.sourceSize = record.rubySourceSize;
    app.ruby.rubySize = record.rubySize;
    app.ruby.rubyPosition = record.rubyPosition;
    app.backTranslation.font = record.backTranslation;
    app.backTranslation.fontSize = record.backTranslationSize;
}

void fetchWeb(CoptWebData& record, const WebSearchRecord& web, const CdataStyleInfoList& styles)
{
    record = {.engineIndex = web.engineIndex,
              .engines = web.engines,
              .keepPages = web.keepPages,
              .keepKeywords = web.keepKeywords,
              .characterSize = web.characterSize,
              .styles = web.styles,
              .fixedWindow = web.fixedWindow};
    // The assignment above has emptied styleNames, so a second fetch does not list the names
    // twice. The direction is the index into an array of two, and at() throws for any other value.
    for (const CdataStyleInfo& style : styles.all())
        record.styleNames.at(static_cast<std::size_t>(style.direction())).push_back(style.GetName());
}

// styleNames is not written back: it is only the choice on offer, taken from the application's
// styles.
void storeWeb(const CoptWebData& record, WebSearchRecord& web)
{
    web.engineIndex = record.engineIndex;
    web.engines = record.engines;
    web.keepPages = record.keepPages;
    web.keepKeywords = record.keepKeywords;
    web.characterSize = record.characterSize;
    web.styles = record.styles;
    web.fixedWindow = record.fixedWindow;
}

// What would make the editor unusable when it was read as 0.
struct NumberLimits
{
    const char *section, *key;
    int least, most;
};
// Both ends are allowed: an editor size of 2 or 72 passes, 1 or 73 makes the file damaged.
constexpr NumberLimits numberLimits[] = {
    {"FONT", "PointSizeEditor", 2, 72},   {"FONT", "PointSizeTMList", 2, 72},
    {"TRANSRUBI", "OrgFontSize", 2, 72},  {"TRANSRUBI", "RubiFontSize", 2, 72},
    {"TRANSRUBI", "RubiPos", 0, 3},       {"FRAME", "NewType", 1, 3},
    {"FILE", "BackupInterval", -1, 1440}, {"WEBSRCH", "CharSize", -1, 4},
};
// In these sections each key must hold a number, but its range is not checked.
constexpr const char* numberSections[] = {"COLOR", "EDITOR"};
constexpr std::pair<const char*, const char*> fontKeys[] = {
    {"FONT\\JAPANESE", "FaceName"}, {"FONT\\EUROPEAN", "FaceName"}, {"FONT\\TMLIST", "FaceName"},
    {"TRANSRUBI", "OrgFontName"},   {"TRANSRUBI", "RubiFontName"},
};

// Empty text passes, so a key without a value does not make a file damaged.
bool isNumber(const std::string& text)
{
    int number = 0;
    return text.empty() || readNumbers(text, {&number, 1}) == 1;
}

// Takes two views of the same file: content can list the keys of a section, while file looks up
// the known ones.
bool isDamaged(const mavoretix::RegIniAccessor& file, const platform::IniFile& content)
{
    for (const char* section : numberSections) {
        for (const std::string& key : content.keys(section)) {
            if (!isNumber(content.text(section, key).value_or("")))
                return true;
        }
    }
    const auto isWrongNumber = [&](const NumberLimits& limits) {
        const std::string text = file.GetString(limits.section, limits.key, "");
        int number = 0;
        // The count is tested before the range because number starts at 0. Unreadable text for
        // RubiPos could otherwise pass, as 0 lies within its 0 to 3.
        return !text.empty() &&
               (readNumbers(text, {&number, 1}) == 0 || number < limits.least || number > limits.most);
    };
    const auto isWrongFont = [&](const auto& key) {
        const std::string text = file.GetString(key.first, key.second, "");
        platform::FontRecord font;
        return !text.empty() && !readFontInfo(font, text);
    };
    return std::ranges::any_of(numberLimits, isWrongNumber) || std::ranges::any_of(fontKeys, isWrongFont);
}

} // namespace

CoptDataMgr::CoptDataMgr(OpenDocumentSettings& documents, OptionHostPort& host)
    : documents(documents), app(documents.app), host(host)
{}

CMorvaneBase* CoptDataMgr::connection() const
{
    return window ? window->connection() : nullptr;
}

// Takes the given window, else the active one. There may be no document; settings is then null and
// the kind NoDocument. The paths in info must be set before ReloadCurrent, because
// fetchEnvironment builds the path of the settings file from userFolder.
void CoptDataMgr::Load(CoptInfoData::Mode mode, SettingsWindow* of)
{
    window = of ? of : app.windows.active();
    settings = window ? window->documentSettings() : nullptr;
    info.mode = mode;
    info.kind = !settings                            ? CoptInfoData::NoDocument
                : settings->direction == DirectionEJ ? CoptInfoData::English
                                                     : CoptInfoData::Japanese;
    // Without a document this is the English to Japanese folder, since IsJE() is then false.
    info.directionFolder = app.GetUserSubPath(IsJE() ? DirectionJE : DirectionEJ);
    info.userFolder = app.GetUserPath();
    info.userDictionary = settings ? settings->dictionaries.userPath : Path();
    ReloadCurrent();
    // Holds the values found at the start until LoadEnvironmentDefaults replaces them.
    reference.system = current.system;
    // The interval before anything is changed; putToWork compares against it.
    runningBackupInterval = app.backupInterval;
}

// Also runs after an import, and then overwrites edits in current that were not applied.
void CoptDataMgr::ReloadCurrent()
{
    if (settings)
        fetchTranslation(*settings, current, false);
    fetchEnvironment();
}

void CoptDataMgr::fetchEnvironment()
{
    fetchFonts(current.fonts, app.display, app.ruby, app.backTranslation);
    current.colours = {app.display.colours, app.ruby.sourceColour, app.ruby.rubyColour};
    current.editor = {app.mouseOver, app.editor};
    current.bookmarks = app.bookmarkCategories;
    fetchWeb(current.web, app.web, app.styles);
    // The setting for new windows counts from 1, the record from 0: a newType of 3 becomes 2, both
    // directions. storeEnvironment adds the 1 again.
    current.system = {.backupInterval = app.backupInterval,
                      .resetLayout = app.resetWorkspace,
                      .newWindows = app.frame.newType - 1,
                      .readSharedFiles = app.sharedFiles.downloadOnBoot,
                      .askBeforeReading = app.sharedFiles.askBeforeDownload};
    // A path that is already there stays when an import fetches everything again.
    if (current.settingsFile.empty())
        current.settingsFile = info.userFolder / "option.ini";
}

void CoptDataMgr::storeEnvironment()
{
    // Without a document these groups keep their settings, whatever current holds for them.
    if (hasDocument()) {
        storeFonts(current.fonts, app);
        app.display.colours = current.colours.colours;
        app.ruby.sourceColour = current.colours.rubySource;
        app.ruby.rubyColour = current.colours.ruby;
        app.mouseOver = current.editor.mouseOver;
        app.editor = current.editor.display;
        app.bookmarkCategories = current.bookmarks;
    }
    storeWeb(current.web, app.web);
    app.backupInterval = current.system.backupInterval;
    app.resetWorkspace = current.system.resetLayout;
    app.frame.newType = current.system.newWindows + 1;
    app.sharedFiles.downloadOnBoot = current.system.readSharedFiles;
    app.sharedFiles.askBeforeDownload = current.system.askBeforeReading;
}

// Needs Load to have run, for info.userFolder and for the current bookmarks.
void CoptDataMgr::LoadEnvironmentDefaults()
{
    const FontColourRecord display = app.LoadFontColorDefaults();
    fetchFonts(reference.fonts, display, app.rubyDefaults, app.backTranslationDefaults);
    reference.colours = {display.colours, app.rubyDefaults.sourceColour, app.rubyDefaults.rubyColour};
    reference.editor = {app.defaults().GetInt("OPTION", "MouseOver", 1), app.LoadEditorDefaults()};
    // When no default categories can be loaded the current ones are taken, so copying the
    // reference back changes nothing.
    reference.bookmarks = app.LoadBookmarkCategoryDefaults().value_or(current.bookmarks);
    fetchWeb(reference.web, app.LoadWebSearchDefaults(), app.styles);
    // resetLayout is not named here and so becomes 0, its default.
    reference.system = {.backupInterval = app.defaults().GetInt("FILE", "BackupInterval", 10),
                        .newWindows = app.defaults().GetInt("FRAME", "NewType", 3) - 1,
                        .readSharedFiles = app.sharedFilesDefaults.downloadOnBoot,
                        .askBeforeReading = app.sharedFilesDefaults.askBeforeDownload};
    reference.settingsFile = info.userFolder / "option.ini";
}

// Builds a separate set of default settings for the document's direction, so the document's own
// values stay as they are. One thing does happen at once: with a connection, a missing user
// dictionary is created.
void CoptDataMgr::LoadTranslationDefaults(const Path& styleFile)
{
    if (!settings)
        return;
    CMorvaneDataDict own;
    own.SetPathName(settings->dictionaries.userPath);
    if (connection() && !DictionaryLists::exists(own, settings->direction))
        settings->CreateUserDictionary(connection());
    const std::unique_ptr<CdataDocParam> defaults = documents.createDefaults(settings->direction);
    // Read over the defaults, so it must come after createDefaults and before the fetch.
    if (!styleFile.empty())
        defaults->Load(styleFile);
    fetchTranslation(*defaults, reference, true);
}

// The class of from decides which mode record is filled; a cast that fails leaves its record as it
// was. settings must not be null even when from is another object, because the dictionary IDs come
// from the document.
void CoptDataMgr::fetchTranslation(const CdataDocParam& from, OptionRecords& to, bool isReference)
{
    if (const auto* english = dynamic_cast<const CdataDocParamEJ*>(&from))
        to.modeEJ = TranslationOptions::toRecord(*english);
    if (const auto* japanese = dynamic_cast<const CdataDocParamJE*>(&from))
        to.modeJE = TranslationOptions::toRecord(*japanese, isReference);
    to.specification = from.specification;
    to.check = TranslationOptions::checked(from.check);
    to.dictionaries =
        CoptDictData::fromSettings(from.dictionaries, from.direction, settings->dictionaryIds, isReference);
}

void CoptDataMgr::storeTranslation()
{
    // Must come before the mode records: for Japanese, fromRecord writes the chosen number style
    // into specification[0][0], and this assignment would overwrite it.
    settings->specification = current.specification;
    if (auto* english = dynamic_cast<CdataDocParamEJ*>(settings))
        TranslationOptions::fromRecord(current.modeEJ, *english);
    if (auto* japanese = dynamic_cast<CdataDocParamJE*>(settings))
        TranslationOptions::fromRecord(current.modeJE, *japanese);
    settings->check = TranslationOptions::checked(current.check);
    current.dictionaries.toSettings(settings->dictionaries, settings->direction);
}

bool CoptDataMgr::Apply(const Path& file)
{
    // save() tests the same condition, so the half stored here is the half that is written.
    if (info.mode == CoptInfoData::Translation && settings)
        storeTranslation();
    else
        storeEnvironment();
    // A failed save does not keep the options from taking effect; the caller learns of it from the
    // result.
    const bool saved = save(file);
    putToWork();
    return saved;
}

// Like Apply, but without save(). A document must be loaded, as storeTranslation uses settings
// unchecked.
void CoptDataMgr::ApplyToDocument()
{
    storeTranslation();
    putToWork();
}

void CoptDataMgr::putToWork()
{
    const bool isTranslation = info.mode == CoptInfoData::Translation;
    if (settings)
        settings->ApplyToEngine(connection(), isTranslation ? host.activeDisplay() : nullptr);
    if (!isTranslation)
        host.environmentChanged();
    // exchange returns the old interval while it stores the new one. With 10 running and 5 set it
    // yields 10, the two differ and backups restart at 5; the next call compares 5 with 5 and does
    // nothing.
    if (std::exchange(runningBackupInterval, app.backupInterval) != app.backupInterval)
        host.restartBackups(app.backupInterval);
    if (settings)
        documents.port.dictionariesChanged(*settings);
}

bool CoptDataMgr::save(const Path& file) const
{
    platform::IniFile::Batch batch(file);
    bool saved = true;
    if (info.mode == CoptInfoData::Translation && settings) {
        saved = settings->SaveMode(file);
        // The call stands left of && so that it runs even after an earlier failure.
        saved = settings->SaveDictSettings(file) && saved;
        saved = settings->SaveSpell(file) && saved;
    } else {
        const platform::SettingsStore& store = platform::SettingsStore::instance();
        // Failure is read from the store's count of failed writes: if it has changed after the
        // groups were saved, something was not written.
        const std::size_t failedBefore = store.failedWrites();
        app.SaveExchangedGroups(file);
        saved = store.failedWrites() == failedBefore;
    }
    // commit() comes first, so it runs even when saved is already false.
    return batch.commit() && saved;
}

// Exports the settings as last stored, not edits that are still only in current. Each step runs
// only when the one before succeeded, and the target is replaced last, from the complete text.
// readFile and replaceFile give a false value on success, hence the negations.
bool CoptDataMgr::ExportSettingsFile(const Path& file)
{
    // Written elsewhere first: what an older file holds must not mix with it.
    platform::TemporaryFolder folder;
    const Path fresh = folder.path() / "option.ini";
    const std::unique_ptr<mavoretix::RegIniAccessor> head = app.accessor(fresh);
    std::string content;
    return head->WriteString(headSection, "VERSION", app.productKeyName()) &&
           head->WriteInt(headSection, "SETUPMODE", info.mode) && save(fresh) &&
           !platform::readFile(fresh, content) && !platform::replaceFile(file, content);
}

// The checks come before LoadExchangedGroups, the step that changes the settings. Telling the
// engine and the windows is left to a later Apply, which still notices a new backup interval
// because runningBackupInterval is not touched here.
CoptDataMgr::Import CoptDataMgr::ImportSettingsFile(const Path& file)
{
    const std::unique_ptr<mavoretix::RegIniAccessor> head = app.accessor(file);
    // A file without SETUPMODE reads as None, which is -1 and so differs from Environment, 0.
    if (file.empty() || info.mode != CoptInfoData::Environment ||
        head->GetString(headSection, "VERSION", "") != app.productKeyName() ||
        head->GetInt(headSection, "SETUPMODE", CoptInfoData::None) != info.mode)
        return Import::OtherFile;
    if (isDamaged(*head, platform::IniFile(file)))
        return Import::Damaged;
    const platform::IniFile::Batch batch(file);
    app.LoadExchangedGroups(file);
    ReloadCurrent();
    return Import::Done;
}
