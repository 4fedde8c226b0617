// What the dictionary page does to dictionaries at once: register, rename, count.
#include "client/opt/data/option_data_manager.h"

#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/vispar/vispar.h"
#include "platform/system/network_paths.h"

using platform::Path;

namespace {

void warn(std::u16string text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, std::move(text));
}

// An empty path is not on a share; RegisterDictionary counts on this when sharing is off.
bool isOnShare(const Path& path)
{
    return path.string().starts_with("//");
}

// Whether this user may change the shared original now; tells why not.
bool canChange(SharedFilesPort& shared, int direction, const Path& original)
{
    // Two of the answers allow writing; any other is explained to the user. Only then is it tested
    // whether the file can be opened, and just that failure is logged.
    const int permission = shared.CheckWritePermission(direction, original);
    if (permission != SharedFilesPort::Writable && permission != SharedFilesPort::WritableNotAdministrator) {
        warn(shared.GetWritePermissionErrorMessage(permission));
        return false;
    }
    if (!shared.CanOpen(direction, original)) {
        warn(u"現在、共有辞書に書き込みができないため処理を中断します。");
        shared.WriteErrorLog(SharedFilesPort::InUse, original);
        return false;
    }
    return true;
}

} // namespace

// Registers the entry first and only then exchanges a shared file for its local copy, so that
// adoptShared finds the entry in place and can remove it.
int CoptDataMgr::CreateDictionary(CoptDictParam& request, bool shared)
{
    if (!settings)
        return BadRequest;
    CMorvaneDataDict entry = request.toEntry();
    if (!settings->AddRegisteredDictionary(connection(), entry))
        return OperationFailed;
    // Rebuilt from the entry after registration, so the caller's record carries the entry's ID. id
    // and firstId start out equal.
    request = {.kind = entry.GetKind(),
               .name = entry.GetDictName(),
               .path = entry.GetPathName(),
               .colour = entry.GetColor(),
               .id = entry.GetID(),
               .firstId = entry.GetID()};
    const bool isShared = shared && documents.sharedFiles && documents.sharedFiles->isActive();
    // After a failure the lists are not saved, since adoptShared has taken the entry out again.
    const int failure = isShared ? adoptShared(request) : 0;
    if (!failure)
        (void)settings->SaveDictSettings(); // it stays known when the user cancels the dialog
    return failure;
}

// One made in a shared folder is used through a local copy from now on.
int CoptDataMgr::adoptShared(CoptDictParam& entry)
{
    // CreateDictionary, the caller, has checked that settings and sharedFiles are not null.
    SharedFilesPort& files = *documents.sharedFiles;
    const int direction = settings->direction;
    const Path original = files.Local2UNCPath(entry.path);
    if (!isOnShare(original))
        return 0;
    Path localCopy;
    const int failure = files.Download(direction, original, localCopy);
    // Done whether or not the download worked: after success the local copy is added below, after
    // failure the dictionary must not stay registered. It has to run before entry.path changes,
    // because it looks for the path that was registered.
    settings->dictionaries.known->RemoveForDictPath(entry.path);
    if (failure) {
        files.DeleteFiles(direction, original);
        warn(u"ネットワーク上に生成した辞書の読み込みに失敗しました。\n\n" + platform::shownPath(original));
        files.WriteErrorLog(failure, original);
        return failure;
    }
    files.AddInfo(direction, original, localCopy, entry.name);
    files.UpdateModTimeWithNetPath(direction, original);
    // Set before toEntry(), so that the list gets the local path.
    entry.path = localCopy;
    settings->dictionaries.known->Add(entry.toEntry());
    return 0;
}

// Goes one of three ways. A local file, or any file while sharing is off, is registered as it
// stands; a shared file that already has a local copy is registered through that copy; otherwise a
// copy is downloaded first. CreateDictionary gets false for shared each time, because the path is
// by then the one to use.
int CoptDataMgr::RegisterDictionary(CoptDictParam& request)
{
    SharedFilesPort* const files = documents.sharedFiles;
    const Path original = files && files->isActive() ? files->Local2UNCPath(request.path) : Path();
    // Past this point files is not null: without it original is empty and the function returns
    // here. Null settings end as BadRequest in CreateDictionary.
    if (!settings || !isOnShare(original))
        return CreateDictionary(request, false);
    const int direction = settings->direction;
    if (const std::optional<Path> known = files->localCopy(direction, original)) { // of another program
        request.path = *known;
        return CreateDictionary(request, false);
    }
    Path localCopy;
    if (const int failure = files->Download(direction, original, localCopy)) {
        warn(u"辞書の追加に失敗しました。");
        files->WriteErrorLog(failure, original);
        return failure;
    }
    request.path = localCopy;
    // When registering fails, the copy that was just downloaded is deleted again.
    if (const int failure = CreateDictionary(request, false)) {
        files->DeleteFiles(direction, localCopy);
        return failure;
    }
    // Stands after CreateDictionary, which has refilled request.name from the registered entry.
    files->AddInfo(direction, original, localCopy, request.name);
    files->UpdateModTimeWithNetPath(direction, original);
    return 0;
}

int CoptDataMgr::RenameDictionary(const CoptDictParam& request, const std::string& newName)
{
    if (!settings || newName.empty())
        return BadRequest;
    const int direction = settings->direction;
    SharedFilesPort* const files =
        documents.sharedFiles && documents.sharedFiles->isActive() ? documents.sharedFiles : nullptr;
    // Set only when files is not null, so the code below may use files wherever original has a
    // value.
    const std::optional<Path> original = files ? files->networkPath(direction, request.path) : std::nullopt;
    if (original && !canChange(*files, direction, *original))
        return BadRequest;
    // The shared original is renamed before the user's own entry, so a failure here leaves the
    // settings as they were. failure can be nonzero only when original is set, which makes
    // *original valid below.
    if (const int failure = original ? files->RenameDictionary(direction, request.path, newName) : 0) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::DictionaryNotRenamed);
        files->WriteErrorLog(failure, *original);
        return OperationFailed;
    }
    CMorvaneDataDict renamed = request.toEntry();
    renamed.SetDictName(newName);
    if (!settings->RenameDictionary(request.toEntry(), renamed))
        return OperationFailed;
    (void)settings->SaveDictSettings(); // the name stays when the user cancels the dialog
    return 0;
}

// A document must be loaded, as settings is used unchecked.
void CoptDataMgr::FollowDictionary(const Path& former, CoptDictParam* now)
{
    // Does nothing when the list lacks the former path. Otherwise the entry is removed, or
    // replaced at the same place with its other values kept. The ID comes from the document that
    // is passed in, not from the current one.
    const auto follow = [&](CdataDocParam& document, CMorvaneDataDictList& list) {
        const std::optional<std::size_t> place = list.Find(former);
        if (!place)
            return;
        if (!now)
            return list.RemoveAt(*place);
        CMorvaneDataDict entry = list.GetAt(*place);
        entry.SetPathName(now->path);
        entry.SetDictName(now->name);
        entry.AssignDictID(document.dictionaryIds);
        list.ReplaceAt(*place, std::move(entry));
    };
    follow(*settings, *settings->dictionaries.known);
    follow(*settings, settings->dictionaries.active);
    // The current document can turn up here again. follow then finds no former path or, when only
    // the name has changed, writes the same values once more.
    for (SettingsWindow* each : app.windows.all())
        if (CdataDocParam* document = each->documentSettings();
            document && document->direction == settings->direction)
            follow(*document, document->dictionaries.active);
    if (now) {
        // Assigned first, so that the entry for the styles is made from the finished record. When
        // the dictionary is gone the styles are not touched.
        now->id = settings->dictionaryIds.AssignDictID(now->path);
        settings->FollowDictionaryInStyles(former, now->toEntry());
    }
    (void)settings->SaveDictSettings();
}

std::optional<CoptDataMgr::DictionarySize> CoptDataMgr::GetDictProperty(const CoptDictParam& request) const
{
    DictionarySize size;
    // Without a document the helper is not even built. Counts from a failed call are dropped
    // instead of being returned half filled.
    if (!settings || !CVisparHelper(app.GetSystemSubPath(settings->direction), app.GetWorkPath())
                          .GetProperty(settings->direction, request.path, size.headwords, size.translations))
        return std::nullopt;
    return size;
}
