// The dictionaries of a document: which there are, which it uses, and where that is kept.
#include "client/data/document_settings/doc_param.h"

#include "client/data/document_settings/engine_dictionary.h"
#include "client/data/document_settings/installed_dictionaries.h"
#include "client/data/document_settings/open_document_settings.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

#include <algorithm>

using platform::Path;

namespace {

// Appended to the name of the DICT section; the two lists lie in sections of their own below it.
constexpr const char* activeList = "\\A";
constexpr const char* knownList = "\\P"; // in the user's store only

bool isUserDictionary(const CMorvaneDataDict& entry)
{
    return entry.GetKind() == DictionaryKind::UserWritable || entry.GetKind() == DictionaryKind::UserReadOnly;
}

// Works on a copy of each entry and puts it back, because the id has to end up in the list itself.
void assignIds(CMorvaneDataDictList& list, CMorvaneManageDictID& ids)
{
    for (std::size_t i = 0; i < list.GetCount(); ++i) {
        CMorvaneDataDict entry = list.GetAt(i);
        entry.AssignDictID(ids);
        list.ReplaceAt(i, std::move(entry));
    }
}

} // namespace

// Of the installation: a path in its defaults file, or the usual one below the user's folder.
Path CdataDocParam::storedOrDefault(const char* key, const Path& standard) const
{
    // The defaults file joins its section names with a dot, while the user's store and style files
    // use the separator that section() takes by default. Macros are expanded only in a stored
    // path; the standard one is already complete.
    const std::string stored = app().defaults().GetString(section("DICT", '.'), key, "");
    return stored.empty() ? standard : app().ExpandPathMacros(stored);
}

// Sets the paths first, since the search for installed dictionaries needs userPath, and only then
// builds the active list from what the search has made known. The active order is the user's own
// dictionary, the numbered ones of the defaults file, and the basic one last.
void CdataDocParam::LoadDictDefaults(CMorvaneBase* engine)
{
    const auto side = static_cast<std::size_t>(direction);
    const mavoretix::IniAccessor& defaults = app().defaults();
    const std::string name = section("DICT", '.');
    const EditorTables::DocumentNames& names =
        EditorTables::documentNames(app().edition.product, static_cast<TranslationDirection>(direction));
    // A pointer into the list that the open documents share for this direction, not a copy: what
    // one document adds or changes there, the others see.
    dictionaries.known = &documents.knownDictionaries.at(side);
    dictionaries.UseLearnDic = defaults.GetInt(name, "UseLearnDic", 1);
    dictionaries.LearnDicReadOnly = defaults.GetInt(name, "LearnDicReadOnly", 0);
    dictionaries.learningPath = storedOrDefault("LearnDic", app().GetUserPath() / Path(names.learningFolder));
    dictionaries.userPath = storedOrDefault("UserDic", app().GetUserPath() / Path(names.userFolder));

    findInstalledDictionaries(engine);
    CMorvaneDataDictList& known = *dictionaries.known;
    // A dictionary can have been deleted since it was listed.
    const auto isThere = [&](const CMorvaneDataDict& entry) {
        return DictionaryLists::exists(entry, direction);
    };
    // Being listed is not enough: when the files of the known user dictionaries are all gone, a
    // new one is still wanted.
    dictionaries.createUserDictionary = std::ranges::none_of(
        known, [&](const CMorvaneDataDict& entry) { return isUserDictionary(entry) && isThere(entry); });

    CMorvaneDataDictList active;
    // The kind is changed in the copy for the active list only; the entry in the known list keeps
    // its own.
    if (const auto own = known.Find(dictionaries.userPath); own && isThere(known.GetAt(*own))) {
        CMorvaneDataDict entry = known.GetAt(*own);
        entry.SetKind(DictionaryKind::UserWritable);
        active.Add(std::move(entry));
    }
    // The keys run UseDic01 to UseDic09, then UseDic10 to UseDic99. The first empty one ends the
    // search, so with UseDic03 absent, UseDic04 is not read. A value that matches no known
    // dictionary is merely skipped.
    for (int number = 1; number < 100; ++number) {
        const std::string value =
            defaults.GetString(name, (number < 10 ? "UseDic0" : "UseDic") + std::to_string(number), "");
        if (value.empty())
            break;
        if (const std::optional<std::size_t> found = known.Find2(value)) {
            // Unlike the user's own dictionary above, this one is marked as technical and used in
            // the shared known list too.
            CMorvaneDataDict entry = known.GetAt(*found);
            entry.SetKind(DictionaryKind::Technical);
            entry.SetUsed(true);
            known.ReplaceAt(*found, entry);
            active.Add(std::move(entry));
        }
    }
    active.Add(DictionaryLists::basicDictionary());
    SetActiveDictionaries(active);
}

// What is known already keeps the name, kind and colour that it has.
void CdataDocParam::findInstalledDictionaries(CMorvaneBase* engine)
{
    // Gathers from five sources in turn: the user's own dictionary, the system folder, the user's
    // folder, the list file and the optional dictionaries. The order matters, because an entry
    // found earlier decides the kind and name.
    CMorvaneDataDictList& known = *dictionaries.known;
    const auto add = [&](CMorvaneDataDict entry) {
        entry.AssignDictID(dictionaryIds);
        DictionaryLists::addMissing(known, std::move(entry));
    };

    // Entered before the folders are searched. They pass over paths already known, so this
    // dictionary stays writable even if it lies in the user's folder, whose entries come in as
    // read-only.
    CMorvaneDataDict own;
    own.SetPathName(dictionaries.userPath);
    own.SetDictName(platform::toCp932(u"ユーザー辞書").text);
    own.SetKind(DictionaryKind::UserWritable);
    own.SetUsed(true);
    if (DictionaryLists::exists(own, direction))
        add(std::move(own));

    // Names in the folders are asked of the active window's engine, not of the one passed in,
    // which serves only for the kinds in the list file below.
    SettingsWindow* active = app().windows.active();
    CMorvaneBase* const activeEngine = active ? active->connection() : nullptr;
    const auto addFolder = [&](const Path& folder, DictionaryKind kind) {
        for (CMorvaneDataDict entry : InstalledDictionaries::inFolder(folder, direction, kind)) {
            // Checked before the engine is asked, which saves a query for each dictionary already
            // known.
            if (known.Find(entry.GetPathName()))
                continue;
            // Without a name from the engine the entry keeps the name it was found with, but
            // becomes technical instead of taking the folder's kind.
            if (const std::string name = QueryDictName(activeEngine, entry.GetPathName()); !name.empty())
                entry.SetDictName(name);
            else
                entry.SetKind(DictionaryKind::Technical);
            add(std::move(entry));
        }
    };
    addFolder(app().GetSystemSubPath(direction) / "dic", DictionaryKind::System);
    addFolder(app().GetUserSubPath(direction), DictionaryKind::UserReadOnly);

    const Path listFile = storedOrDefault(
        "OptDicList", app().GetSystemPath() /
                          Path(EditorTables::dictionaryListFiles.at(static_cast<std::size_t>(direction))));
    for (CMorvaneDataDict entry :
         InstalledDictionaries::inListFile(listFile, app().GetSystemPath(), direction)) {
        // A read-only user dictionary from the installation's list is entered as a system one.
        // Otherwise it would count as a user dictionary in LoadDictDefaults(), and none would be
        // created for the user.
        if (engine) {
            const DictionaryKind kind = QueryDictKind(engine, entry.GetPathName());
            entry.SetKind(kind == DictionaryKind::UserReadOnly ? DictionaryKind::System : kind);
        }
        add(std::move(entry));
    }
    for (CMorvaneDataDict entry : InstalledDictionaries::optional(app().GetProgramPath(), direction))
        add(std::move(entry));
}

// Lays stored values over the present ones, so LoadDictDefaults() has to come first: it also
// points `known` to its list. A key that is absent leaves the value as it is.
void CdataDocParam::LoadDictSettings(const Path& file)
{
    const std::string name = section("DICT");
    const std::unique_ptr<mavoretix::RegIniAccessor> accessor = app().accessor(file);
    const auto readPath = [this](const std::string& stored) { return app().ExpandPathMacros(stored); };
    if (const std::string stored = accessor->GetString(name, "LearnDic", ""); !stored.empty())
        dictionaries.learningPath = readPath(stored);
    dictionaries.UseLearnDic = accessor->GetInt(name, "UseLearnDic", dictionaries.UseLearnDic);
    dictionaries.LearnDicReadOnly = accessor->GetInt(name, "LearnDicReadOnly", dictionaries.LearnDicReadOnly);

    CMorvaneDataDictList& known = *dictionaries.known;
    // Here the stored entry replaces the one that the search found, so the user's names and kinds
    // prevail. A style file brings no known list.
    if (file.empty())
        for (CMorvaneDataDict entry :
             DictionaryLists::read(*accessor, name + knownList, direction, readPath)) {
            entry.AssignDictID(dictionaryIds);
            DictionaryLists::replaceOrAdd(known, std::move(entry));
        }
    CMorvaneDataDictList active = DictionaryLists::read(*accessor, name + activeList, direction, readPath);
    // Without a stored selection the present one stays, basic dictionary included.
    if (active.IsEmpty())
        return;
    // A damaged list may lack the one without which nothing can be translated.
    if (std::ranges::find(active, DictionaryKind::Basic, &CMorvaneDataDict::GetKind) == active.end())
        active.Add(DictionaryLists::basicDictionary());
    // The loop below reads dictionaries.active rather than the local list, because only the former
    // has the ids of this document. The basic dictionary is not entered among the known ones.
    SetActiveDictionaries(active);
    for (const CMorvaneDataDict& entry : dictionaries.active)
        if (entry.GetKind() != DictionaryKind::Basic)
            DictionaryLists::addMissing(known, entry);
}

bool CdataDocParam::SaveDictSettings(const Path& file) const
{
    platform::IniFile::Batch batch(file);
    const std::string name = section("DICT");
    const std::unique_ptr<mavoretix::RegIniAccessor> accessor = app().accessor(file);
    // In the lines that follow, each write stands before `&& saved`, so that a failure does not
    // keep the later ones from running. The commit comes first in the last line for the same
    // reason.
    bool saved = accessor->WriteString(name, "LearnDic", platform::toStored(dictionaries.learningPath));
    saved = DictionaryLists::write(*accessor, name + activeList, dictionaries.active, true) && saved;
    if (file.empty())
        saved = DictionaryLists::write(*accessor, name + knownList, *dictionaries.known, false) && saved;
    saved = accessor->WriteInt(name, "UseLearnDic", dictionaries.UseLearnDic) && saved;
    saved = accessor->WriteInt(name, "LearnDicReadOnly", dictionaries.LearnDicReadOnly) && saved;
    return batch.commit() && saved;
}

void CdataDocParam::FollowDictionaryInStyles(const Path& former, const CMorvaneDataDict& now) const
{
    const auto readPath = [this](const std::string& stored) { return app().ExpandPathMacros(stored); };
    for (const CdataStyleInfo& style : app().styles.all()) {
        const Path file = app().styles.GetStyleFilePath(style.GetName(), direction);
        // With an error code, a path that cannot be examined counts as absent instead of throwing,
        // and the loop goes on to the next style.
        std::error_code error;
        if (style.direction() != direction || !std::filesystem::exists(file, error))
            continue;
        platform::IniFile::Batch batch(file);
        DictionaryLists::follow(*app().accessor(file), section("DICT") + activeList, readPath, former, now);
        (void)batch.commit(); // a style that cannot be written leaves the dictionary out
    }
}

// In the file of the style that stands for none, when the user has no such file.
bool CdataDocParam::WriteStyleFileDefaults(CMorvaneBase* engine)
{
    const Path file = app().styles.GetStyleFilePath(emptyStyleName(), direction, StyleFlag::None);
    if (file.empty())
        return true;
    // LoadDictDefaults() overwrites the document's own selection, so it is set aside here and put
    // back at the end. Only the pointer to the known list is saved: dictionaries added to that
    // list meanwhile remain.
    const DdataDocParamDictInfo current = dictionaries;
    LoadDictDefaults(engine);
    bool saved = Save(file);
    // The defaults are loaded again after the dictionary was created, so that the file's second
    // version can list it. Only the dictionary group is rewritten; the first Save() has dealt with
    // the others.
    if (dictionaries.createUserDictionary && engine) {
        CreateUserDictionary(engine);
        LoadDictDefaults(engine);
        saved = SaveDictSettings(file) && saved;
    }
    dictionaries = current;
    return saved;
}

bool CdataDocParam::HasTermDictionary() const
{
    return std::ranges::any_of(dictionaries.active, &CMorvaneDataDict::IsYougo);
}

void CdataDocParam::ExchangeDictInfo(DdataDocParamDictInfo& other, bool toThis)
{
    // Copies in one direction and leaves the source as it is; nothing is swapped. The pointer to
    // the known list goes along, so both sides then work on the same list.
    toThis ? dictionaries = other : other = dictionaries;
}

void CdataDocParam::SetActiveDictionaries(const CMorvaneDataDictList& list)
{
    dictionaries.active = list;
    assignIds(dictionaries.active, dictionaryIds);
}

void CdataDocParam::RemapDictIDs()
{
    // Both lists draw on the same dictionaryIds, so an entry that stands in each is numbered from
    // one source.
    assignIds(*dictionaries.known, dictionaryIds);
    assignIds(dictionaries.active, dictionaryIds);
}

std::string CdataDocParam::SaveDict() const
{
    return DictionaryLists::toBlock(dictionaries.active);
}

// The block is decoded before anything is cleared, so a damaged one leaves the present
// dictionaries in place.
bool CdataDocParam::LoadDict(std::string_view block)
{
    const std::optional<CMorvaneDataDictList> list = DictionaryLists::fromBlock(block);
    if (!list)
        return false;
    // Copied, since the pointer leads into the list that is cleared next. It goes back in at the
    // front, where LoadDictDefaults() puts it too, but only if the known list still has its path.
    std::optional<CMorvaneDataDict> own;
    if (const CMorvaneDataDict* writable = dictionaries.active.GetWriteUserDicInfo())
        own = *writable;
    dictionaries.active.Clear();
    unavailableDictionaries.clear();
    for (const CMorvaneDataDict& entry : *list)
        takeDictionary(entry);
    // The file was made with a user dictionary that is not here: this user's own takes its place.
    if (list->IsWriteUserDic() && !dictionaries.active.IsWriteUserDic() && own &&
        dictionaries.known->Find(own->GetPathName()))
        dictionaries.active.Insert(0, *own);
    return true;
}

void CdataDocParam::takeDictionary(CMorvaneDataDict entry)
{
    // The basic dictionary is identified by its fixed id alone, so a path from the file is
    // dropped. For others, the file's id is offered to dictionaryIds together with the path, and
    // the id that comes back is used.
    if (entry.GetKind() == DictionaryKind::Basic) {
        entry.SetPathName({});
        entry.SetID(DictionaryId::Basic);
    } else if (!entry.GetPathName().empty()) {
        entry.SetID(dictionaryIds.KeepDictID(entry.GetID(), entry.GetPathName()));
        // Only a dictionary not yet known is looked for on disk. If it is absent, it is noted for
        // the user and stays out of the active list.
        if (!dictionaries.known->Find(entry.GetPathName())) {
            if (!DictionaryLists::exists(entry, direction)) {
                unavailableDictionaries.push_back(platform::fromCp932(entry.GetDictName()) + u"(" +
                                                  platform::shownPath(entry.GetPathName()) + u")");
                return;
            }
            dictionaries.known->Add(entry);
            // The new entry's name comes from the work file, so the known names no longer count as
            // checked.
            dictionaries.namesChecked = false;
        }
    }
    dictionaries.active.Add(std::move(entry));
}
