/*
 * Loads the engine library at first need, makes one engine from it and keeps a list of the
 * memories opened through it. GetEngine() makes the engine; opening, creating and deleting call it
 * before they touch a file. OpenMemory() adds to the list and CloseMemory() takes out, while the
 * handles are shared, so a memory taken out lives on with whoever still holds it. `guard` covers
 * the path of the library, the module, the engine and the list.
 */
#include "transmem/models/sadrel.h"

#include "client/project/models/exception.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/process_object.h"
#include "transmem/models/string_resources.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory.h"
#include "transmem/models/tm_setting.h"

#include <algorithm>

namespace mavo {

using platform::Path;

namespace {

ProcessObject<Sadrel> instance;

constexpr int LibraryNotLoaded = 109, EngineNotMade = 122, EntryNotMade = 133; // string resources

constexpr std::u16string_view OpenFails = u"翻訳メモリのオープンに失敗しました。";
constexpr std::u16string_view NewFileFails = u"翻訳メモリファイルの新規作成に失敗しました。";
constexpr std::u16string_view CreateFails = u"翻訳メモリファイルの作成に失敗しました。";

void makeParentFolders(const Path& file)
{
    const Path folder = file.parent_path();
    if (folder.empty())
        throw Exception(std::u16string(CreateFails));
    if (!platform::makeFolder(folder))
        throw Exception(
            AppendSadrelErrorTextAndPath(std::u16string(CreateFails), mvtm::CannotCreate, folder));
}

} // namespace

Sadrel& Sadrel::GetInstance()
{
    return instance.Get();
}

// References from GetInstance() end here. A later call makes a new object, which needs
// SetLibraryPath() again.
void Sadrel::ReleaseInstance()
{
    instance.Release();
}

void Sadrel::SetLibraryPath(const Path& file)
{
    const std::lock_guard lock(guard);
    libraryPath = file;
}

bool Sadrel::IsLoaded() const
{
    const std::lock_guard lock(guard);
    return bool(engine);
}

// The caller holds `guard`, which one thread cannot lock twice.
void Sadrel::loadLibrary()
{
    if (module.IsLoaded())
        return;
    if (libraryPath.empty())
        throw Exception(LoadStringAppendFileNameEmpty(LibraryNotLoaded));
    if (!PathExists(libraryPath))
        throw Exception(LoadStringAppendFileNotFoundText(LibraryNotLoaded, libraryPath));
    std::string reason;
    if (!module.TryLoad(libraryPath, &reason)) {
        TRACE_LINE(TraceLevel::Error, reason);
        throw Exception(LoadStringAppendPathText(LibraryNotLoaded, libraryPath));
    }
}

EngineObject<mvtm::TMMemoryEngine> Sadrel::GetEngine()
{
    // Held until the engine is stored, so that two first callers do not make two. A failure stores
    // nothing, and the next call tries again.
    const std::lock_guard lock(guard);
    if (engine)
        return engine;
    loadLibrary();
    mvtm::TMMemoryEngine* made = nullptr;
    if (const int code = module.CreateEngine(&made); code != mvtm::Ok)
        throw Exception(LoadStringAppendSadrelErrorText(EngineNotMade, code));
    if (!made)
        throw Exception(LoadStringResource(EngineNotMade));
    return engine = AdoptEngineObject(made);
}

void Sadrel::Initialize()
{
    GetEngine();
}

bool Sadrel::TryInitialize()
{
    try {
        return bool(GetEngine());
    } catch (const Exception&) {
        return false;
    }
}

std::u16string Sadrel::GetVersion()
{
    return GetEngine()->GetVersion();
}

// Locks `guard` itself, so it must not be called with the lock held. The handle that it returns
// stays good after a CloseMemory() on another thread.
EngineObject<mvtm::TMMemory> Sadrel::findOpen(const Path& path) const
{
    const std::lock_guard lock(guard);
    const auto found = std::ranges::find_if(
        openMemories, [&](const OpenMemoryEntry& open) { return platform::samePath(open.path, path); });
    return found == openMemories.end() ? nullptr : found->memory;
}

EngineObject<mvtm::TMMemory> Sadrel::OpenMemory(const Path& wanted, const std::vector<TmOpenOption>& options)
{
    const Path path = platform::resolveCase(wanted);
    const EngineObject<mvtm::TMMemoryEngine> loaded = GetEngine();
    // Tells the listeners first, then throws; it never returns, so the code after a call relies on
    // the check.
    const auto fail = [&](std::u16string text) {
        TmMemoryOpenErrorEventArgs args{path};
        TmMemoryOpenError.Raise(this, args);
        throw Exception(std::move(text));
    };
    if (path.empty())
        fail(AppendFileNameEmpty(std::u16string(OpenFails)));
    if (!PathExists(path)) {
        CloseMemory(path); // it may have been there until now
        fail(AppendFileNotFoundText(std::u16string(OpenFails), path));
    }
    // An open memory is returned whatever the options say: they count only when the file is opened
    // anew.
    if (const auto memory = findOpen(path))
        return memory;

    const bool isReadOnly = std::ranges::find(options, TmOpenOption::ReadOnly) != options.end();
    mvtm::TMMemory* opened = nullptr;
    int code = loaded->OpenMemory(path.c_str(), isReadOnly, &opened);
    const EngineObject<mvtm::TMMemory> memory = AdoptEngineObject(opened);
    // A negative permission is an error code. min() keeps it and turns everything else into 0: -2
    // stays -2, 3 becomes 0.
    if (code == mvtm::Ok)
        code = std::min(memory->GetPermission(), 0); // the first look into the file
    // Thrown without fail(), so TmMemoryOpenError is not raised.
    if (code == mvtm::Busy)                          // nothing is wrong with the memory
        throw Exception(AppendSadrelErrorTextAndPath(std::u16string(OpenFails), code, path));
    if (code != mvtm::Ok)
        fail(AppendSadrelErrorTextAndPath(std::u16string(OpenFails), code, path));

    // `guard` was free while the engine worked, so another thread may have listed the same path.
    // Its object then wins and this one is let go.
    if (const auto meanwhile = findOpen(path))
        return meanwhile;
    const std::lock_guard lock(guard);
    openMemories.push_back({path, memory});
    return memory;
}

void Sadrel::CloseMemory(const Path& path)
{
    if (path.empty())
        throw Exception(AppendFileNameEmpty(u"翻訳メモリのクローズに失敗しました。"));
    // Locals end in reverse order, so this one has to be declared before the lock.
    std::vector<OpenMemoryEntry> closed; // they end after the lock
    const std::lock_guard lock(guard);
    const auto isOther = [&](const OpenMemoryEntry& open) { return !platform::samePath(open.path, path); };
    // Moves the matches to the end and keeps the rest in order. Closing a in the list a, b, a, c
    // gives b, c, a, a with `first` at index 2. Without a match nothing is erased.
    const auto first = std::stable_partition(openMemories.begin(), openMemories.end(), isOther);
    std::move(first, openMemories.end(), std::back_inserter(closed));
    openMemories.erase(first, openMemories.end());
}

void Sadrel::CloseMemoryFiles(const Path& path)
{
    CloseMemory(path);
    // Without an engine no file is open, and none should be loaded just to find that out.
    if (!IsLoaded())
        return;
    // A search may hold it although nobody lists it any more. Nothing is read by opening it here.
    const Path file = platform::resolveCase(path);
    mvtm::TMMemory* opened = nullptr;
    // The engine is asked directly, so this handle is not listed and ends with the statement. A
    // failed open is passed over.
    if (GetEngine()->OpenMemory(file.c_str(), true, &opened) == mvtm::Ok)
        AdoptEngineObject(opened)->CloseFile();
}

bool Sadrel::IsOpen(const Path& path) const
{
    return !path.empty() && findOpen(path);
}

void Sadrel::CreateMemory(const Path& path, TmMemoryPermission permission,
                          const std::vector<TmLanguage>& languages, std::u16string name,
                          const std::u16string& comment)
{
    const EngineObject<mvtm::TMMemoryEngine> loaded = GetEngine();
    if (path.empty())
        throw Exception(AppendFileNameEmpty(std::u16string(NewFileFails)));
    if (languages.empty())
        throw Exception(AppendLanguageNotSpecified(std::u16string(NewFileFails)));
    // Without a name, "/tm/law.ty3" is called "law".
    if (name.empty())
        name = platform::fromUtf8(path.stem().native());
    std::vector<int> ids;
    std::ranges::transform(languages, std::back_inserter(ids), TmLanguageUtil::ToPrimaryLanguageId);

    // Comes after the checks of the arguments, so that a refused call leaves no folder behind.
    makeParentFolders(path);
    const int code = loaded->CreateMemory(path.c_str(), ToEnginePermissionCode(permission), ids.data(),
                                          static_cast<int>(ids.size()));
    if (code != mvtm::Ok)
        throw Exception(AppendSadrelErrorTextAndPath(std::u16string(CreateFails), code, path));
    {
        const EngineObject<mvtm::TMMemory> memory = OpenMemory(path);
        const TmMemoryAutoUpdate update(memory);
        memory->SetDescription(name.c_str());
        memory->SetComment(comment.c_str());
    }
    CloseMemory(path);
}

void Sadrel::DeleteMemory(const Path& path)
{
    const std::u16string failed = u"翻訳メモリファイルの削除に失敗しました。";
    const EngineObject<mvtm::TMMemoryEngine> loaded = GetEngine();
    if (path.empty())
        throw Exception(AppendFileNameEmpty(failed));
    if (!PathExists(path))
        throw Exception(AppendFileNotFoundText(failed, path));
    // The path stays off the list even when the engine then refuses to delete.
    CloseMemory(path);
    if (const int code = loaded->DeleteMemory(path.c_str()); code != mvtm::Ok)
        throw Exception(AppendSadrelErrorTextAndPath(failed, code, path));
}

std::shared_ptr<TmEntry> Sadrel::CreateEntry()
{
    mvtm::TMEntry* made = nullptr;
    {
        // The lock is there for loadLibrary(). An entry needs the library but no engine, so
        // IsLoaded() may still be false afterwards.
        const std::lock_guard lock(guard);
        loadLibrary();
        if (const int code = module.CreateEntry(&made); code != mvtm::Ok)
            throw Exception(LoadStringAppendSadrelErrorText(EntryNotMade, code));
    }
    return std::make_shared<TmEntry>(AdoptEngineObject(made));
}

} // namespace mavo
