/*
 * Copies or deletes the pairs of an operation under a progress window, between the caller's
 * `before` and `after`. Copies remembers the files it has written and removes them when it is
 * destroyed, unless keep() was called first. That happens only when the work and `after` have both
 * given 0. Deleting has no such way back.
 */
#include "outside/wexfold/file_operation.h"

#include "outside/tarnell/file_transfer.h"
#include "outside/tarnell/shared_file.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/system/network_paths.h"
#include "platform/window/progress.h"

using platform::Path;

namespace {

class Copies
{
public:
    ~Copies()
    {
        for (const Path& file : made)
            (void)removeFile(file); // what cannot be removed now was just written: there is nothing to tell
    }

    int copy(const DfileOperationInfo::Pair& pair, const TransferProgress& progress)
    {
        if (pair.source.native().ends_with("-journal"))
            return SharedFileCode::Success;
        const Path source = platform::localPath(pair.source),
                   destination = platform::localPath(pair.destination);
        if (source.empty() || destination.empty())
            return SharedFileCode::UnknownShare;
        const int code =
            copyToNewFile(source, destination, platform::isNetworkPath(pair.destination), progress);
        if (!code)
            made.push_back(destination);
        // A file that may be missing counts as a success, but does not get into `made`, as nothing
        // was written for it.
        return code == SharedFileCode::Missing && SharedFileNames::isOptional(source)
                   ? int(SharedFileCode::Success)
                   : code;
    }

    void keep() { made.clear(); }

private:
    std::vector<Path> made;
};

int copyAll(const DfileOperationInfo& operation, Copies& copies, const TransferProgress& progress)
{
    const int count = static_cast<int>(operation.pairs.size());
    for (int i = 0; i < count; ++i) {
        // Each file has an equal share of the whole: with four files, the second at 50 percent
        // gives (100 + 50) / 4 = 37. Without pairs the loop does not run, so there is no division
        // by zero.
        const int code = copies.copy(operation.pairs[static_cast<std::size_t>(i)],
                                     [&](int percent) { return progress((i * 100 + percent) / count); });
        if (code)
            return code;
    }
    return SharedFileCode::Success;
}

// Goes on after a failure, so that as little as possible stays; the first one is the result.
int deleteAll(const DfileOperationInfo& operation)
{
    int result = SharedFileCode::Success;
    for (const DfileOperationInfo::Pair& pair : operation.pairs) {
        const Path file = platform::localPath(pair.source);
        const int code = file.empty() ? int(SharedFileCode::UnknownShare) : removeFile(file);
        // Codes 0, 5 and 7 in turn give 5.
        result = result ? result : code;
    }
    return result;
}

} // namespace

int MVFO_FileOperation(const DfileOperationInfo& operation)
{
    if (const int code = operation.before ? operation.before() : 0)
        return code;
    // Lives outside the work, so that the new files are still removed when `after` fails.
    Copies copies;
    int code = platform::runWithProgress(
        operation.owner, {.title = operation.title, .message = operation.message},
        [&](platform::Progress& progress) {
            return operation.kind == DfileOperationInfo::Kind::Delete
                       ? deleteAll(operation)
                       : copyAll(operation, copies, [&](int percent) { return progress.report(percent); });
        });
    if (!code && operation.after)
        code = operation.after();
    if (!code)
        copies.keep();
    return code;
}
