// The dictionaries of a document and the translation engine.
#include "client/data/document_settings/doc_param.h"
#include "outside/kelpra/message_ids.h"

#include "client/data/document_settings/dictionary_lending.h"
#include "client/data/document_settings/dictionary_setup.h"
#include "client/data/document_settings/engine_dictionary.h"
#include "client/data/document_settings/open_document_settings.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

namespace {

using Users = DictionarySetup::UserDictionaries;

void tell(MessageId message, unsigned severity)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | severity, message);
}

} // namespace

bool CdataDocParam::SetupDictionaries(CMorvaneBase* engine, bool readOnly, bool withDefinedWords,
                                      int messages)
{
    // Lending comes first: while dictionaries are lent, the user dictionaries are left out
    // whatever readOnly says.
    const Users users = DictionaryLending::instance().isLent() ? Users::LeftOut
                        : readOnly                             ? Users::ReadOnly
                                                               : Users::Writable;
    // Without an engine the result is false and no setup is run.
    return engine && DictionarySetup(*this, *engine, users, messages).run(withDefinedWords);
}

// Runs the same setup as SetupDictionaries, but with the user dictionaries left out and without
// the defined words. The engine is the one the settings window is connected to; with no window or
// no connection the result is false.
bool CdataDocParam::ReleaseUserDictionaries()
{
    CMorvaneBase* const engine = window ? window->connection() : nullptr;
    return engine && DictionarySetup(*this, *engine, Users::LeftOut, DictionaryMessage::All).run(false);
}

// Lets the engine classify the file and accepts the entry, refuses it with a message, or goes on
// to create the dictionary. A missing engine or a failed request also gives false, but without a
// message.
bool CdataDocParam::RegisterDictWithEngine(CMorvaneBase* engine, CMorvaneDataDict& entry)
{
    CMorvaneParam parameter;
    parameter.SetDictionaryData(entry);
    if (!engine || !engine->Request(EngineRequest::ClassifyDictionary, &parameter))
        return false;
    // The engine answers in the same parameter that carried the question; entry itself is changed
    // only once the kind is accepted.
    const DictionaryKind kind = parameter.GetDictionaryData().GetKind();
    switch (kind) {
    case DictionaryKind::None:
        tell(MessageId::NotADictionary, MessageKind::Warning);
        return false;
    case DictionaryKind::Basic:
        tell(MessageId::IsBasicDictionary, MessageKind::Warning);
        return false;
    case DictionaryKind::Unusable:
        tell(MessageId::DictionaryUnusable, MessageKind::Warning);
        return false;
    case DictionaryKind::NotYetCreated:
        return createDictionary(*engine, entry);
    default:
        break;
    }
    entry.SetKind(kind);
    const std::string name = QueryDictName(engine, entry.GetPathName());
    // QueryDictName is empty when the engine has no answer, and the file's base name then stands
    // in.
    entry.SetDictName(name.empty() ? CMorvaneDataDict::GetBaseName(entry.GetPathName()) : name);
    // The ID comes last, so a refused entry takes nothing from dictionaryIds.
    entry.AssignDictID(dictionaryIds);
    return true;
}

// Reached from RegisterDictWithEngine when the engine reports that the file does not exist as a
// dictionary yet. The kind of the entry stays as the caller set it; only a missing name and the ID
// are filled in.
bool CdataDocParam::createDictionary(CMorvaneBase& engine, CMorvaneDataDict& entry)
{
    if (entry.GetDictName().empty()) {
        const auto name =
            documents.port.askDictionaryName(CMorvaneDataDict::GetBaseName(entry.GetPathName()));
        // The user cancelled, so there is no error to show.
        if (!name)
            return false;
        entry.SetDictName(*name);
    }
    CMorvaneParam parameter;
    parameter.SetDictionaryData(entry);
    if (!engine.Request(EngineRequest::CreateDictionary, &parameter)) {
        tell(MessageId::DictionaryNotCreated, MessageKind::Error);
        return false;
    }
    entry.AssignDictID(dictionaryIds);
    return true;
}

bool CdataDocParam::AddRegisteredDictionary(CMorvaneBase* engine, CMorvaneDataDict& entry)
{
    if (!RegisterDictWithEngine(engine, entry))
        return false;
    // A dictionary that the engine classifies as writable is still listed as read-only when it is
    // added this way.
    if (entry.GetKind() == DictionaryKind::UserWritable)
        entry.SetKind(DictionaryKind::UserReadOnly);
    DictionaryLists::replaceOrAdd(*dictionaries.known, entry);
    return true;
}

void CdataDocParam::CreateUserDictionary(CMorvaneBase* engine)
{
    CMorvaneDataDict entry;
    entry.SetPathName(dictionaries.userPath);
    entry.SetDictName(platform::toCp932(u"ユーザー辞書").text);
    entry.SetUsed(true);
    // If the active list already has its writable user dictionary, the new one is entered as
    // read-only.
    const DictionaryKind kind =
        dictionaries.active.IsWriteUserDic() ? DictionaryKind::UserReadOnly : DictionaryKind::UserWritable;
    entry.SetKind(kind);
    if (!RegisterDictWithEngine(engine, entry))
        return;
    // Registration may have replaced the kind with the engine's own classification, so the choice
    // made above is set again.
    entry.SetKind(kind);
    // At the limit the active list stays as it is, but the dictionary still becomes known and the
    // request to create it is still cleared.
    if (!dictionaries.active.IsOverLimit())
        dictionaries.active.Insert(0, entry);
    dictionaries.known->RemoveForDictPath(entry.GetPathName()); // another document may have been first
    dictionaries.known->Insert(0, entry);
    // Cleared only after success: a failed registration returns earlier and leaves the request
    // standing.
    dictionaries.createUserDictionary = false;
}

// Brings kind and name of each known dictionary up to date with the engine's answers. Each entry
// is changed as a copy and put back at its own index, so the order of the list stays.
void CdataDocParam::RefreshDictionaries(CMorvaneBase* engine)
{
    CMorvaneDataDictList& known = *dictionaries.known;
    for (std::size_t i = 0; i < known.GetCount(); ++i) {
        CMorvaneDataDict entry = known.GetAt(i);
        if (entry.GetKind() != DictionaryKind::System) {
            const DictionaryKind kind = QueryDictKind(engine, entry.GetPathName());
            // Entries from a list file start as NotYetCreated, see
            // InstalledDictionaries::inListFile. If the engine answers UserReadOnly for one, it
            // becomes System, and the next refresh no longer asks for its kind; an entry that was
            // UserWritable before becomes plain UserReadOnly.
            const bool wasListed = entry.GetKind() == DictionaryKind::NotYetCreated;
            // Unknown means no engine or no answer, and the old kind is then kept.
            if (kind != DictionaryKind::Unknown)
                entry.SetKind(kind == DictionaryKind::UserReadOnly && wasListed ? DictionaryKind::System
                                                                                : kind);
        }
        // Tests the kind as just updated, so an entry that has this moment become System keeps its
        // listed name.
        if (entry.GetKind() != DictionaryKind::Technical && entry.GetKind() != DictionaryKind::System)
            if (const std::string name = QueryDictName(engine, entry.GetPathName()); !name.empty())
                entry.SetDictName(name);
        known.ReplaceAt(i, std::move(entry));
    }
    dictionaries.namesChecked = true;
}

bool CdataDocParam::RenameDictionary(const CMorvaneDataDict& oldEntry, const CMorvaneDataDict& newEntry)
{
    const platform::Path& path = oldEntry.GetPathName();
    // Both places are looked up first; renaming replaces entries in place, so the indexes stay
    // valid.
    const auto inActive = dictionaries.active.Find(path), inKnown = dictionaries.known->Find(path);
    if (!inActive && !inKnown)
        return false;
    // The file goes first: if it can't be renamed, both lists keep the old name and still agree
    // with it.
    if (!RenameDictFile(path, direction, newEntry.GetDictName())) {
        tell(MessageId::DictionaryNotRenamed, MessageKind::Error);
        return false;
    }
    // Only the name: the rest of the new entry may be choices that the user still cancels.
    const auto rename = [&](CMorvaneDataDictList& list, std::size_t place) {
        CMorvaneDataDict entry = list.GetAt(place);
        entry.SetDictName(newEntry.GetDictName());
        list.ReplaceAt(place, entry);
    };
    if (inActive)
        rename(dictionaries.active, *inActive);
    if (inKnown)
        rename(*dictionaries.known, *inKnown);
    return true;
}
