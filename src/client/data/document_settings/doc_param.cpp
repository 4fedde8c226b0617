#include "client/data/document_settings/doc_param.h"

#include "client/data/document_settings/open_document_settings.h"
#include "platform/text/cp932.h"

using mavoretix::RegIniAccessor;
using platform::IniFile;
using platform::Path;

namespace {

constexpr std::string_view directionNames[] = {"EJ", "JE"};
constexpr const char* checkSection = "SPELL";

} // namespace

CdataDocParam::CdataDocParam(int direction, OpenDocumentSettings& documents, SettingsWindow* window)
    : direction(direction), window(window), documents(documents),
      specification(defaultTranSpecValues(direction))
{
    dictionaries.known = &documents.knownDictionaries.at(static_cast<std::size_t>(direction));
    SetStyleName({});
}

CdataDocParam::~CdataDocParam() = default;

CdataAppParam& CdataDocParam::app() const
{
    return documents.app;
}

std::string CdataDocParam::section(std::string_view group, char separator) const
{
    return std::string(group) + separator + std::string(directionNames[direction]);
}

void CdataDocParam::LoadDefaults(CMorvaneBase* engine)
{
    LoadModeDefaults();
    LoadDictDefaults(engine);
    LoadSpellDefaults();
}

void CdataDocParam::Load(const Path& file)
{
    const IniFile::Batch batch(file);
    LoadMode(file);
    LoadDictSettings(file);
    LoadSpell(file);
}

void CdataDocParam::LoadAsNew(std::string_view style)
{
    LoadDefaults();
    Load();
    SelectStyle(style, false);
    unavailableDictionaries.clear();
    if (definedWords)
        definedWords->ReadBlock({});
}

bool CdataDocParam::Save(const Path& file, CMorvaneBase* engine)
{
    IniFile::Batch batch(file);
    bool saved = SaveMode(file);
    saved = SaveDictSettings(file) && saved;
    saved = SaveSpell(file) && saved;
    saved = batch.commit() && saved;
    if (!file.empty())
        return saved;
    app().StampSetupUpdateTime(direction);
    app().SaveSetup();
    return (app().styles.StyleFileExists(emptyStyleName(), direction) || WriteStyleFileDefaults(engine)) &&
           saved;
}

void CdataDocParam::CopyValues(const CdataDocParam& other)
{
    styleName = other.styleName;
    mode = other.mode;
    check = other.check;
    specification = other.specification;
    dictionaries = other.dictionaries;
}

void CdataDocParam::ApplyToEngine(CMorvaneBase* engine, EditDisplayPort* display)
{
    if (engine) {
        if (dictionaries.createUserDictionary)
            CreateUserDictionary(engine);
        if (!dictionaries.namesChecked)
            RefreshDictionaries(engine);
        ApplyModeToEngine(engine);
        // The first time also creates what can be written; after it, others may write too.
        if (SetupDictionaries(engine, false, false))
            SetupDictionaries(engine, true, true);
    }
    ApplyGrammarLevel();
    if (display) {
        app().ApplyDisplaySettings(*display);
        app().ApplyEditorSettings(*display);
    }
}

void CdataDocParam::SetStyleName(std::string_view name)
{
    styleName = name.empty() ? app().GetStyleName(direction) : std::string(name);
}

Path CdataDocParam::FindStyleInfo() const
{
    return app().styles.GetStyleFilePath(styleName, direction);
}

void CdataDocParam::SelectStyle(std::string_view name, bool saveToRegistry)
{
    // What a document without a style starts with is the user's choice, not what this document or its style
    // says.
    if (saveToRegistry && !app().styles.StyleFileExists(emptyStyleName(), direction)) {
        const std::unique_ptr<CdataDocParam> usual = documents.createDefaults(direction);
        usual->Load();
        usual->WriteStyleFileDefaults(nullptr);
    }
    SetStyleName(name);
    if (const Path file = FindStyleInfo(); !file.empty())
        Load(file);
    if (saveToRegistry)
        Save();
}

void CdataDocParam::LoadModeDefaults()
{
    mode = {};
    mode.useMemory = direction == DirectionEJ;
    specification = defaultTranSpecValues(direction);
    resetOptions();
    readMode(app().defaults(), section("MODE", '.'));
}

void CdataDocParam::LoadMode(const Path& file)
{
    const IniFile::Batch batch(file);
    readMode(*app().accessor(file), section("MODE"));
}

void CdataDocParam::readMode(const RegIniAccessor& accessor, const std::string& section)
{
    readSettings(accessor, section, mode);
    readOptions(accessor, section);
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    for (std::size_t list = 0; list < lists.size(); ++list)
        for (std::size_t i = 0; i < specification[list].size(); ++i) {
            std::string& value = specification[list][i];
            value =
                currentWording(lists[list].key(i), accessor.GetString(section, lists[list].key(i), value));
        }
}

bool CdataDocParam::SaveMode(const Path& file) const
{
    IniFile::Batch batch(file);
    const std::unique_ptr<RegIniAccessor> accessor = app().accessor(file);
    const std::string name = section("MODE");
    bool saved = writeSettings(*accessor, name, mode);
    saved = writeOptions(*accessor, name) && saved;
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    for (std::size_t list = 0; list < lists.size(); ++list)
        for (std::size_t i = 0; i < specification[list].size(); ++i)
            saved = accessor->WriteString(name, lists[list].key(i), specification[list][i]) && saved;
    return batch.commit() && saved;
}

bool CdataDocParam::CanSearchTM() const
{
    return !mode.machine && GetTMSearchFlags() != 0;
}

void CdataDocParam::LoadSpellDefaults()
{
    check = {};
    readSettings(app().defaults(), checkSection, check);
}

void CdataDocParam::LoadSpell(const Path& file)
{
    readSettings(*app().accessor(file), checkSection, check);
}

bool CdataDocParam::SaveSpell(const Path& file) const
{
    return writeSettings(*app().accessor(file), checkSection, check);
}

void CdataDocParam::ApplyGrammarLevel() const
{
    if (app().spellCheckAvailable)
        documents.port.SetGrammarLevel(check.level);
}

bool CdataDocParam::ApplyModeToEngine(CMorvaneBase* engine) const
{
    if (!engine || !sendSpecification(*engine))
        return false;
    CMorvaneParam options = engineOptions();
    return engine->Request(EngineRequest::Attributes, &options);
}

// Neighbours with one headword go out together.
bool CdataDocParam::sendSpecification(CMorvaneBase& engine) const
{
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    for (std::size_t list = 0; list < lists.size(); ++list) {
        const std::vector<DdataTranSpecEntry>& entries = lists[list].entries;
        for (std::size_t i = 0; i < entries.size();) {
            const DdataTranSpecEntry& first = entries[i];
            std::string notes = platform::toCp932(first.note).text, values = specification[list][i];
            for (++i; i < entries.size() && entries[i].headword == first.headword; ++i) {
                notes += '\t' + platform::toCp932(entries[i].note).text;
                values += '\t' + specification[list][i];
            }
            CMorvaneParam group;
            group.SetAttributeModeTranSpec(platform::toCp932(first.headword).text, first.code, notes, values);
            if (!engine.Request(EngineRequest::Specification, &group))
                return false;
        }
    }
    return true;
}
