/*
 * Carries out copying, moving, publishing and deleting as a chain of steps, each of which returns
 * 0 or the code that ends the chain. An operation first finds a free place, then lists pairs of
 * source and destination files, and hands them to MVFO_FileOperation with callbacks for before and
 * after the transfer. The callbacks take the files for this user, check them and enter the new
 * file in the manager's records. Old files are removed only after the transfer has succeeded, by
 * the same removal that deleting uses.
 */
#include "client/tool/sharing/file_operations.h"

#include "outside/tarnell/shared_file_names.h"
#include "outside/wexfold/file_operation.h"
#include "platform/system/network_paths.h"

#include <cerrno>

using platform::Path;
using Kind = DfileOperationInfo::Kind;

namespace {

CsharedFileMgr& manager()
{
    return CsharedFileMgr::GetInstance();
}

Path administratorsOf(SharedFileType type, const Path& base)
{
    // The list is reached through the local path, so a base without one gives an empty path
    // instead of a name made of the extension alone.
    const Path local = platform::localPath(base);
    return local.empty()
               ? local
               : SharedFileNames::withExtension(local, SharedFileNames::administratorsExtension(type));
}

void addPairs(DfileOperationInfo& work, SharedFileType type, const Path& source, const Path& destination)
{
    // One pair for each extension of the type. An empty destination stays empty in the pairs,
    // which is how removeAll() asks for deletion.
    for (const std::string& extension : SharedFileNames::extensions(type))
        work.pairs.push_back(
            {SharedFileNames::withExtension(source, extension),
             destination.empty() ? Path() : SharedFileNames::withExtension(destination, extension)});
}

// Keeps everybody else from a file in a shared folder.
class Hold
{
public:
    // Changes of this user that had not reached the master yet are in it afterwards.
    int takeUpToDate(const FileOperation& operation)
    {
        element = manager().CreateElmObjFromNetPath(operation.type, operation.file);
        // An element exists where the manager knows the file by its network path. Otherwise the
        // permission is checked and the name locked.
        return element ? element->SharedExclusiveForNetFile() : take(operation.type, operation.file);
    }
    int take(SharedFileType type, const Path& file)
    {
        if (const int permission = manager().CheckWritePermission(type, file);
            !SharedFileCode::allowsWriting(permission))
            return permission;
        return takeName(type, file);
    }
    // Also of a file that is not there yet.
    int takeName(SharedFileType type, const Path& file)
    {
        int code = SharedFileCode::Success;
        // A file without a network name needs no lock, so the code stays Success and lock stays
        // empty.
        if (!platform::networkPath(file).empty())
            lock = manager().CreateOpenLocker(type, file, code);
        return code;
    }

private:
    std::unique_ptr<CsharedFileElement> element;
    std::unique_ptr<CopenLocker> lock;
};

// The file of an operation as it was when the work began.
class Source
{
public:
    explicit Source(const FileOperation& operation)
        : file(SharedFileNames::mainFile(operation.type, operation.file))
    {}
    int look() { return stampOf(file, state); }
    const FileStamp& stamp() const { return state; }
    // Another program of this user may have written into a file that nobody shares.
    int mustBeUnchanged() const
    {
        FileStamp now;
        const int code = stampOf(file, now);
        // A failed look returns its own code. Otherwise equal content gives 0 and changed content
        // gives InUse, which ends a move before the old file is removed.
        return code || now.sameContent(state) ? code : int(SharedFileCode::InUse);
    }

private:
    const Path file;
    FileStamp state;
};

using Step = std::function<int()>;

// One after the other, up to the first that fails.
int inOrder(std::initializer_list<Step> steps)
{
    int code = SharedFileCode::Success;
    for (const Step& step : steps)
        if (step && !code)
            code = step();
    return code;
}

int makePlace(const FileOperation& operation, const Path& folder, Path& place)
{
    // Keeps the last part of the base path: /a/dic into the folder /b starts as /b/dic, and
    // makeFree() then has to find it a free name.
    place = folder / operation.file.filename();
    return SharedFileNames::makeFree(operation.type, place) ? int(SharedFileCode::Success)
                                                            : int(SharedFileCode::NoFreeName);
}

int makeDownloadPlace(const FileOperation& operation, Path& place)
{
    return manager().CreateDownloadDirIfNeed(operation.type)
               ? makePlace(operation, manager().GetDownloadFolderPath(operation.type), place)
               : int(SharedFileCode::NoDownloadFolder);
}

int enter(const DsharedFileInfo& info, const std::optional<FileStamp>& copy = {})
{
    // AddInfo() only says yes or no, so a refusal is reported as a general input/output error.
    return manager().AddInfo(info, copy) ? int(SharedFileCode::Success) : SharedFileCode::ofSystem(EIO);
}

// The operation ends without its new file, so the list goes too.
int undoneWith(int code, SharedFileType type, const Path& base)
{
    if (code)
        (void)removeFile(administratorsOf(type, base)); // what was just written can be removed
    return code;
}

int copyAdministrators(SharedFileType type, const Path& from, const Path& to)
{
    // A file without a list is no failure: there is nothing to bring along.
    return manager().IsExistIniFile(type, from)
               ? copyToNewFile(administratorsOf(type, from), administratorsOf(type, to),
                               platform::isNetworkPath(to))
               : int(SharedFileCode::Success);
}

int removeAll(SharedFileType type, const Path& base, std::vector<Path>& left)
{
    DfileOperationInfo work{.kind = Kind::Delete};
    addPairs(work, type, base, {});
    const int code = MVFO_FileOperation(work);
    if (code) {
        manager().WriteErrorLog(code, base.native(), type);
        // The main file stands for the whole set in the list, whichever of its files could not be
        // deleted.
        left.push_back(SharedFileNames::mainFile(type, base));
    }
    return code;
}

// The master first: as long as it is there, the user's copy is needed.
int removeOld(SharedFileType type, const Path& base, std::vector<Path>& left)
{
    // Read first, because the download path is still needed once the master has gone.
    const auto info = manager().GetInfoFromNetPath(type, base);
    if (const int code = removeAll(type, base, left))
        return code;
    // From here on the main file is gone, so failures are only collected in left and no longer
    // change the result.
    if (removeFile(administratorsOf(type, base)))
        left.push_back(administratorsOf(type, base));
    // Only a file with a record has a download copy to remove as well. Without one the work ends
    // here.
    if (info) {
        (void)removeAll(type, info->downloadPath, left);
        (void)manager().RemoveInfoFromNetPath(type,
                                              base); // a record without files is dropped at the next start
    }
    return SharedFileCode::Success;
}

DfileOperationInfo workOf(const FileOperation& operation, Kind kind, const QString& title,
                          const QString& message)
{
    DfileOperationInfo work{.kind = kind};
    work.owner = operation.owner;
    work.title = title;
    work.message = message;
    return work;
}

} // namespace

int FileOperations::copy(const FileOperation& operation, const Path& folder, FilePlaces& places)
{
    places = {};
    if (const int code = makePlace(operation, folder, places.destination))
        return code;
    DfileOperationInfo work =
        workOf(operation, Kind::Copy, u"ファイルのコピー"_qs, u"ファイルをコピーしています。"_qs);
    // A copy takes no hold and enters no record, so even in a network folder it does not become a
    // shared file.
    addPairs(work, operation.type, operation.file, places.destination);
    work.before = operation.before;
    work.after = operation.after;
    return MVFO_FileOperation(work);
}

int FileOperations::move(const FileOperation& operation, const Path& folder, const std::string& title,
                         FilePlaces& places, MoveRemainder& remainder)
{
    places = {};
    const SharedFileType type = operation.type;
    // The form of the folder decides about sharing, so the caller must pass the network name if
    // the file is to be shared.
    const bool isToBeShared = platform::isNetworkPath(folder);
    int code = makePlace(operation, folder, places.destination);
    if (!code && isToBeShared)
        code = makeDownloadPlace(operation, places.download);
    if (code)
        return code;

    DfileOperationInfo work =
        workOf(operation, Kind::Move, u"ファイルの移動"_qs, u"ファイルを移動しています。"_qs);
    addPairs(work, type, operation.file, places.destination);
    // The same source goes to two places, the master and the user's download copy.
    if (isToBeShared)
        addPairs(work, type, operation.file, places.download);
    // Both live until the function returns, so the old file is still held while removeOld()
    // deletes it. The callbacks refer to these locals and must not outlive the call.
    Hold oldFile, newFile;
    Source source(operation);
    // The stamp is taken last: takeUpToDate() may still bring this user's changes into the file,
    // and they must not look like a foreign write later.
    work.before = [&] {
        return inOrder({operation.before, [&] { return oldFile.takeUpToDate(operation); },
                        [&] { return newFile.takeName(type, places.destination); },
                        [&] { return source.look(); }});
    };
    // Answers Success even if the list could not be copied. The code goes into remainder, so that
    // the caller can warn while the move goes on.
    const auto bringAdministrators = [&] {
        remainder.administratorsCode = copyAdministrators(type, operation.file, places.destination);
        return int(SharedFileCode::Success);
    };
    const auto share = [&] {
        const int result = isToBeShared ? enter({type, places.destination, places.download, title})
                                        : int(SharedFileCode::Success);
        return undoneWith(result, type, places.destination);
    };
    work.after = [&] {
        // The record comes last: no later step can fail and leave an entry for a file that was not
        // moved. If entering fails, undoneWith() removes the list copied just before.
        return inOrder(
            {operation.after, [&] { return source.mustBeUnchanged(); }, bringAdministrators, share});
    };
    code = MVFO_FileOperation(work);
    // The new files are complete and entered by now, so what cannot be removed here is reported in
    // remainder and the move still counts as done.
    if (!code)
        (void)removeOld(type, operation.file, remainder.files);
    return code;
}

int FileOperations::publish(const FileOperation& operation, const Path& folder, const std::string& title,
                            bool isAdministered, FilePlaces& places)
{
    places = {};
    const SharedFileType type = operation.type;
    if (const int code = makePlace(operation, folder, places.destination))
        return code;
    DfileOperationInfo work =
        workOf(operation, Kind::Copy, u"ファイルの公開"_qs, u"ネットワーク上にファイルを公開しています。"_qs);
    addPairs(work, type, operation.file, places.destination);
    Hold newFile;
    Source source(operation);
    work.before = [&] {
        // Stamped before copying, so that a write during the copy is not hidden in the stamp that
        // goes into the record.
        return inOrder({operation.before, [&] { return newFile.takeName(type, places.destination); },
                        [&] { return source.look(); }});
    };
    const auto administer = [&] {
        return isAdministered ? manager().CreateIniFile(type, places.destination)
                              : int(SharedFileCode::Success);
    };
    // What the user writes into his file from now on is a change to the shared one.
    const auto share = [&] {
        // The user's own file is entered as the download copy, which is why nothing is removed
        // after publishing.
        return undoneWith(enter({type, places.destination, operation.file, title}, source.stamp()), type,
                          places.destination);
    };
    // Here a list that cannot be created ends the operation before the record is made, unlike in
    // move().
    work.after = [&] { return inOrder({operation.after, administer, share}); };
    return MVFO_FileOperation(work);
}

int FileOperations::remove(const FileOperation& operation, std::vector<Path>& left)
{
    if (!manager().IsActive())
        return SharedFileCode::NotActive;
    Hold file;
    // The hold is taken before the first file goes and lasts until after has run. If the main file
    // cannot be deleted, after is not called.
    return inOrder({operation.before, [&] { return file.take(operation.type, operation.file); },
                    [&] { return removeOld(operation.type, operation.file, left); }, operation.after});
}
