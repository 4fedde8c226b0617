/*
 * Keeps user dictionaries out of use for as long as one object lives, and holds shared ones locked
 * meanwhile. take and takeAll both wait until a dictionary is free, ask the manager for its shared
 * element, see that the network file is there and may be written, and pass the element to lock,
 * which stores it in `shared`. The destructor writes changed elements of that list back before the
 * documents get their dictionaries again.
 */
#include "client/tdic/dictionaries/dictionary_change.h"

#include "platform/text/cp932.h"

namespace {

constexpr int Patience = 6000; // milliseconds

// The cast works only as long as the values of SharedFileType are the same numbers as the
// directions.
SharedFileType typeOf(int direction)
{
    return static_cast<SharedFileType>(direction);
}

void warn(std::u16string text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, std::move(text));
}

} // namespace

DictionaryChange::DictionaryChange(OpenDocumentSettings& documents, int direction)
    : documents(documents), manager(CsharedFileMgr::GetInstance()), direction(direction)
{
    // This program lets go first, then the others are asked to close theirs. waitFor later gives
    // each dictionary up to Patience to become free.
    documents.ReleaseUserDictionaries(direction);
    manager.BroadcastCloseAllUserDict();
}

DictionaryChange::~DictionaryChange()
{
    // Write back first: ApplyDictionaries lets translations open the files again, and by then the
    // changed copies must be uploaded and `shared` empty.
    writeBack();
    documents.ApplyDictionaries(direction);
}

bool DictionaryChange::waitFor(const CMorvaneDataDict& dictionary) const
{
    const SharedFileType type = typeOf(direction);
    const platform::Path& path = dictionary.GetPathName();
    // Where IsExist says no, there is nothing to wait for and the answer is yes at once. Otherwise
    // the call may block for 6000 ms, and only then is the user told.
    if (!manager.IsExist(type, path) || manager.WaitForAccess(type, path, Patience))
        return true;
    manager.ShowErrorMessageForAnotherClientUsing(type, dictionary.GetDictName(), {});
    return false;
}

// Null has two causes: sharing is not active, or the manager has made no element for this path.
// take tells them apart by asking IsActive again.
DictionaryChange::Element DictionaryChange::sharedElement(const CMorvaneDataDict& dictionary) const
{
    return manager.IsActive()
               ? manager.CreateElmObjFromDownloadPath(typeOf(direction), dictionary.GetPathName())
               : nullptr;
}

bool DictionaryChange::take(const CMorvaneDataDict& dictionary)
{
    if (!waitFor(dictionary))
        return false;
    Element element = sharedElement(dictionary);
    // Without an element nothing is locked or written back later. If sharing is inactive the
    // dictionary is free to change at once; if it is active, the permission for the path still
    // decides.
    if (!element)
        return !manager.IsActive() ||
               mayWrite(manager.CheckWritePermission(typeOf(direction), dictionary.GetPathName()),
                        dictionary.GetDictName());
    if (element->FindNetFile() == SharedFileCode::Missing) {
        offerToForget(*element, u"以下の共有辞書が見つからないため辞書登録できません。");
        return false;
    }
    // The permission comes first, so a dictionary that may not be written never gets locked.
    return mayWrite(element->CheckWritePermission(), element->info().title) && lock(std::move(element));
}

std::optional<std::vector<BrowsedDictionary>> DictionaryChange::takeAll(const CMorvaneDataDictList& all)
{
    std::vector<BrowsedDictionary> browsed;
    for (const CMorvaneDataDict& dictionary : all)
        if (dictionary.GetKind() == DictionaryKind::UserWritable ||
            dictionary.GetKind() == DictionaryKind::UserReadOnly) {
            // All waiting is done in this loop, before the first lock below. One dictionary in use
            // therefore ends the call with no new locks taken.
            if (!waitFor(dictionary))
                return std::nullopt;
            browsed.push_back({dictionary, !DictionaryLists::isReadOnly(dictionary, direction)});
        }
    for (std::size_t i = 0; i < browsed.size();) {
        Element element = sharedElement(browsed[i].dictionary);
        if (element && element->FindNetFile() == SharedFileCode::Missing) {
            offerToForget(*element, u"以下の共有辞書が見つかりません。");
            // The next entry moves to position i, so i must not grow here: when entry 1 of 0, 1, 2
            // goes, the former 2 is looked at next as 1.
            browsed.erase(browsed.begin() + std::ptrdiff_t(i));
            continue;
        }
        // One that may not be written stays in the list for reading, unlocked and without a
        // message. If a lock fails instead, the whole call gives nothing, but elements locked
        // before stay in `shared` until the destructor.
        if (element && !SharedFileCode::allowsWriting(element->CheckWritePermission()))
            browsed[i].canChange = false;
        else if (element && !lock(std::move(element)))
            return std::nullopt;
        ++i;
    }
    return browsed;
}

bool DictionaryChange::lock(Element element)
{
    // Zero means success. After a failure the element ends with this call, so writeBack meets only
    // elements whose lock succeeded.
    if (const int code = element->SharedExclusiveForNetFile()) {
        warn(CsharedFileMgr::GetErrorMessage(code, SharedFileAction::Other));
        manager.WriteErrorLog(code, element->info().networkPath.string(), typeOf(direction));
        return false;
    }
    shared.push_back(std::move(element));
    return true;
}

bool DictionaryChange::mayWrite(int code, const std::string& name) const
{
    if (SharedFileCode::allowsWriting(code))
        return true;
    warn(CsharedFileMgr::GetWritePermissionErrorMessage(code, name));
    manager.WriteErrorLog(code, name, typeOf(direction));
    return false;
}

void DictionaryChange::offerToForget(const CsharedFileElement& element, const std::u16string& problem) const
{
    const DsharedFileInfo& info = element.info();
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(nullptr, MessageKind::Question | MessageKind::Warning,
                     problem + u"\n\n【名称】 " + platform::fromCp932(info.title) + u"\n【場所】 " +
                         MessageArgument(info.networkPath).value() + u"\n\n共有情報を破棄しますか？");
    const bool forgets = messages.GetResultCode() == MessagePresenter::Answer::Yes;
    // Yes removes the shared entry, any other answer only clears its stored time. The missing file
    // is logged below in both cases; a failure of this step adds an entry of its own.
    if (!(forgets ? element.RemoveFromDB() : element.ClearModTime()))
        manager.WriteErrorLog(SharedFileCode::NotShared, info.networkPath.string(), typeOf(direction));
    manager.WriteErrorLog(SharedFileCode::Missing, info.networkPath.string(), typeOf(direction));
}

// All of them, whatever happens to one: a change that stays behind would be a word lost to the others.
void DictionaryChange::writeBack()
{
    for (const Element& element : shared) {
        if (!element->IsChangedModTimeForDLFile())
            continue;
        // RescueUpSync runs only after a failed upload, and its answer decides whether the failure
        // is logged. The loop then goes on with the next element.
        if (const int code = element->UpSync(); code && element->RescueUpSync(code)) // has told the user
            manager.WriteErrorLog(code, element->info().networkPath.string(), typeOf(direction));
    }
    shared.clear();
}
