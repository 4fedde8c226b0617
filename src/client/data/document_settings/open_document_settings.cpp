/*
 * Makes the settings of single documents and carries dictionary changes to the open ones. A change
 * of dictionaries runs as a pair: ReleaseUserDictionaries() begins it with DictionaryLending,
 * ApplyDictionaries() ends it, and ReloadAllDictionaries() does its rereading between the two.
 * When there are shared folders, titles from the descriptions go to the shared files, the known
 * dictionaries and the open documents of that direction.
 */
#include "client/data/document_settings/open_document_settings.h"

#include "client/data/document_settings/dictionary_lending.h"
#include "client/data/document_settings/doc_param_ej.h"
#include "client/data/document_settings/doc_param_je.h"
#include "client/data/document_settings/installed_dictionaries.h"
#include "outside/vispar/vispar.h"

OpenDocumentSettings::OpenDocumentSettings(CdataAppParam& app, TranslationSettingsPort& port,
                                           bool severalServers)
    : app(app), port(port), severalServers(severalServers)
{}

namespace {

// Any direction other than DirectionEJ gives settings for JE, so AnyDirection must not be passed
// in.
std::unique_ptr<CdataDocParam> make(int direction, OpenDocumentSettings& documents, SettingsWindow* window)
{
    std::unique_ptr<CdataDocParam> settings;
    if (direction == DirectionEJ)
        settings = std::make_unique<CdataDocParamEJ>(documents, window);
    else
        settings = std::make_unique<CdataDocParamJE>(documents, window);
    settings->LoadDefaults();
    return settings;
}

// The entry is changed as a copy and put back at its old place, so the list keeps its order. A
// path that is not in the list changes nothing.
void giveName(CMorvaneDataDictList& list, const platform::Path& path, const std::string& name)
{
    if (const auto place = list.Find(path)) {
        CMorvaneDataDict entry = list.GetAt(*place);
        entry.SetDictName(name);
        list.ReplaceAt(*place, std::move(entry));
    }
}

} // namespace

std::unique_ptr<CdataDocParam> OpenDocumentSettings::create(int direction, SettingsWindow* window)
{
    std::unique_ptr<CdataDocParam> settings = make(direction, *this, window);
    // The order matters: the defaults from make() are there already, the user's values go over
    // them, and the current style comes last.
    settings->Load();
    settings->SelectStyle({}, false);
    return settings;
}

std::unique_ptr<CdataDocParam> OpenDocumentSettings::createDefaults(int direction)
{
    return make(direction, *this, nullptr);
}

// With one server the result is the active window or nothing, whatever direction was asked for.
// Windows without document settings are left out in both cases, which is why the callers use
// documentSettings() without testing it for null.
std::vector<SettingsWindow*> OpenDocumentSettings::windowsOf(int direction) const
{
    std::vector<SettingsWindow*> found;
    if (!severalServers) {
        SettingsWindow* active = app.windows.active();
        return active && active->documentSettings() ? std::vector{active} : found;
    }
    for (SettingsWindow* window : app.windows.all()) {
        const CdataDocParam* settings = window->documentSettings();
        if (settings && (direction == AnyDirection || settings->direction == direction))
            found.push_back(window);
    }
    return found;
}

bool OpenDocumentSettings::ReleaseUserDictionaries(int direction)
{
    // Opens the change that endChange() in ApplyDictionaries() closes, so a caller has to follow
    // up with that call, even when there is no window to release.
    DictionaryLending::instance().beginChange(app.edition.programName);
    bool released = true;
    for (SettingsWindow* window : windowsOf(direction))
        released = window->documentSettings()->ReleaseUserDictionaries();
    return released;
}

bool OpenDocumentSettings::ApplyDictionaries(int direction, int messages)
{
    bool applied = true;
    for (SettingsWindow* window : windowsOf(direction))
        applied = window->documentSettings()->SetupDictionaries(window->connection(), true, false, messages);
    DictionaryLending::instance().endChange();
    return applied;
}

bool OpenDocumentSettings::ReloadAllDictionaries()
{
    ReleaseUserDictionaries();
    // All windows with settings reread their lists, also with one server, where the release before
    // and the setup after reach just the active window. A style's dictionaries are loaded last,
    // and a style without a file is passed over.
    for (SettingsWindow* window : app.windows.all())
        if (CdataDocParam* settings = window->documentSettings()) {
            settings->LoadDictDefaults();
            settings->LoadDictSettings();
            if (const platform::Path style = settings->FindStyleInfo(); !style.empty())
                settings->LoadDictSettings(style);
        }
    LoadDictDescriptions();
    return ApplyDictionaries();
}

void OpenDocumentSettings::LoadDictDescriptions(int direction)
{
    for (const int each : {DirectionEJ, DirectionJE})
        if (sharedFiles && (direction == AnyDirection || direction == each))
            loadDescriptions(each);
}

void OpenDocumentSettings::loadDescriptions(int direction)
{
    // The direction is an array index here, so it has to be DirectionEJ or DirectionJE.
    // LoadDictDescriptions() breaks AnyDirection up into these two and calls this with sharedFiles
    // set.
    CMorvaneDataDictList& known = knownDictionaries[std::size_t(direction)];
    const CVisparHelper descriptions(app.GetSystemSubPath(direction), app.GetWorkPath());
    // The loop runs over a copy because giveName() replaces entries in `known` on the way. An
    // entry with an empty path, without a network path or without a description keeps its name.
    for (const CMorvaneDataDict& entry : CMorvaneDataDictList(known)) {
        const platform::Path& path = entry.GetPathName();
        std::string title;
        if (path.empty() || !sharedFiles->networkPath(direction, path) ||
            !descriptions.GetDesc(direction, path, title))
            continue;
        sharedFiles->SetTitle(direction, path, title);
        giveName(known, path, title);
        for (SettingsWindow* window : app.windows.all())
            if (CdataDocParam* settings = window->documentSettings();
                settings && settings->direction == direction)
                giveName(settings->dictionaries.active, path, title);
    }
}

// Merges two sources: the dictionaries in the user's folder, then the user dictionaries of the
// stored list that are still missing. From these it registers the ones for which sharedFiles
// reports an ini file but no network path yet.
void OpenDocumentSettings::RegisterUserDictsWithSharedFiles(int direction)
{
    if (!sharedFiles)
        return;
    CMorvaneDataDictList own;
    for (CMorvaneDataDict& entry : InstalledDictionaries::inFolder(app.GetUserSubPath(direction), direction,
                                                                   DictionaryKind::UserReadOnly))
        own.Add(std::move(entry));
    const std::string section = direction == DirectionEJ ? "DICT\\EJ\\P" : "DICT\\JE\\P";
    const auto readPath = [this](const std::string& stored) { return app.ExpandPathMacros(stored); };
    for (const CMorvaneDataDict& entry : DictionaryLists::read(*app.accessor(), section, direction, readPath))
        if (entry.GetKind() == DictionaryKind::UserWritable ||
            entry.GetKind() == DictionaryKind::UserReadOnly)
            DictionaryLists::addMissing(own, entry);
    const CVisparHelper descriptions(app.GetSystemSubPath(direction), app.GetWorkPath());
    for (const CMorvaneDataDict& entry : own) {
        const platform::Path& path = entry.GetPathName();
        if (!sharedFiles->IsExistIniFile(direction, path) || sharedFiles->networkPath(direction, path))
            continue;
        // The base name is put in first because the result of GetDesc() is ignored.
        std::string title = CMorvaneDataDict::GetBaseName(path);
        (void)descriptions.GetDesc(direction, path, title); // without one the file's name stays
        sharedFiles->AddInfo(direction, path, path, title);
    }
}
