/*
 * Carries out operations on one memory file, which Sadrel opens by path on demand; the object
 * itself holds just the path and a name buffer. A write takes the engine's memory, enters update
 * mode through a TmMemoryAutoUpdate, calls the engine and leaves the mode again. The engine's
 * codes become exceptions in the throwing methods and an out parameter in AddEntry() and
 * TryDeleteEntry(). The collection finds its memories by path, and the last function creates a new
 * user memory.
 */
#include "transmem/models/tm_memory.h"

#include "platform/text/cp932.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/sadrel.h"
#include "transmem/models/tm_entry.h"
#include "transmem/models/tm_memory_settings.h"
#include "transmem/models/tm_setting.h"

#include <chrono>
#include <thread>

namespace mavo {

using platform::Path;

namespace {

constexpr int MostEqualEntries = 2;

bool isUsable(const std::shared_ptr<TmEntry>& entry)
{
    return entry && entry->GetEngineEntry();
}

} // namespace

// Refused here because the path is the key for each later call to Sadrel.
TmMemory::TmMemory(const Path& path) : path(path)
{
    if (path.empty())
        throw Exception(AppendFileNameEmpty(u"翻訳メモリオブジェクトの作成に失敗しました。"));
}

TmMemory::~TmMemory()
{
    Sadrel::GetInstance().CloseMemory(path);
}

void TmMemory::Open()
{
    // The handle is dropped at once: the call is made so that the file gets opened, and a failure
    // shows here.
    GetEngineMemory();
}

void TmMemory::Close()
{
    Sadrel::GetInstance().CloseMemoryFiles(path);
}

bool TmMemory::IsOpen() const
{
    return Sadrel::GetInstance().IsOpen(path);
}

EngineObject<mvtm::TMMemory> TmMemory::GetEngineMemory() const
{
    return Sadrel::GetInstance().OpenMemory(path);
}

void TmMemory::Reload()
{
    ThrowFailure(GetEngineMemory()->Reopen(), u"翻訳メモリのリロード");
}

bool TmMemory::IsEntryTmMemory() const
{
    return IsEntryTmMemoryFileName(path);
}

TmMemoryPermission TmMemory::GetPermission() const
{
    // A negative type is an error code. It is asked for once more after the reopening, and that
    // second answer is used whatever it is.
    int type = GetEngineMemory()->GetPermission();
    if (type < 0) { // the file was damaged or replaced since: opening it anew says how
        Sadrel::GetInstance().CloseMemory(path);
        type = GetEngineMemory()->GetPermission();
    }
    return ToTmMemoryPermission(type, IsEntryTmMemory());
}

int TmMemory::GetLanguages(std::vector<TmLanguage>& languages) const
{
    languages.clear();
    const int* ids = nullptr;
    int count = 0;
    // Kept until the end: the ids are read through a pointer the engine hands out, and the handle
    // holds the engine's object until they are copied.
    const EngineObject<mvtm::TMMemory> memory = GetEngineMemory();
    ThrowFailure(memory->GetLanguages(&ids, &count), u"翻訳メモリの言語設定の取得");
    std::transform(ids, ids + count, std::back_inserter(languages), TmLanguageUtil::FromPrimaryLanguageId);
    return count;
}

std::u16string TmMemory::GetName() const
{
    return GetEngineMemory()->GetDescription();
}

const char* TmMemory::GetNameA()
{
    // Asked first because GetName() would open the file. The returned pointer leads into
    // nameBuffer, so it also ends with this object.
    if (!IsOpen())
        return nullptr;
    nameBuffer = platform::toCp932(GetName()).text;
    return nameBuffer.empty() ? nullptr : nameBuffer.c_str();
}

std::u16string TmMemory::GetComment() const
{
    return GetEngineMemory()->GetComment();
}

std::uint32_t TmMemory::GetColor() const
{
    return ReadTmMemoryColor(path);
}

std::int64_t TmMemory::GetEntryCount() const
{
    // A negative count is an engine error code, which goes into the message.
    const std::int64_t count = GetEngineMemory()->GetEntryCount();
    if (count < 0)
        throw Exception(AppendSadrelErrorTextAndPath(u"翻訳メモリのオープンに失敗しました。",
                                                     static_cast<int>(count), path));
    return count;
}

void TmMemory::SetName(const std::u16string& name)
{
    if (name.empty())
        return;
    // The inner block ends the update before listeners are told, so a listener that writes to the
    // memory does not run inside this one. SetComment() does the same.
    const EngineObject<mvtm::TMMemory> memory = GetEngineMemory();
    {
        const TmMemoryAutoUpdate update(memory);
        ThrowFailure(memory->SetDescription(name.c_str()), u"翻訳メモリ名の設定");
    }
    RaisePropertyChanged(u"Name");
}

void TmMemory::SetComment(const std::u16string& comment)
{
    if (comment.empty())
        return;
    const EngineObject<mvtm::TMMemory> memory = GetEngineMemory();
    {
        const TmMemoryAutoUpdate update(memory);
        ThrowFailure(memory->SetComment(comment.c_str()), u"翻訳メモリのコメントの設定");
    }
    RaisePropertyChanged(u"Comment");
}

// Returns the engine's code and leaves it to the caller to throw. An overwriting store first tries
// to add; on EntryExists it replaces the entries whose ids came back. If the replacement meets
// EntryExists in turn, the loop starts again with fresh ids.
int TmMemory::storeEntry(mvtm::TMEntry* entry, bool overwrites) const
{
    const EngineObject<mvtm::TMMemory> memory = GetEngineMemory();
    const TmMemoryAutoUpdate update(memory);
    for (;;) { // another program may store an equal entry between the two steps
        std::int64_t equal[MostEqualEntries];
        // Goes in as the room in `equal` and is passed on as the number of entries to replace, so
        // it has to be set anew in each round.
        int count = MostEqualEntries;
        int code = memory->AddEntry(entry, equal, &count);
        if (code != mvtm::EntryExists || !overwrites)
            return code;
        code = memory->ReplaceEntries(equal, count, entry, nullptr);
        if (code != mvtm::EntryExists)
            return code;
    }
}

void TmMemory::AddEntryToEngine(const std::shared_ptr<TmEntry>& entry, bool overwrites)
{
    if (!isUsable(entry))
        throw Exception(AppendArgumentNull(u"翻訳メモリへのエントリー追加に失敗しました。"));
    ThrowFailure(storeEntry(entry->GetEngineEntry(), overwrites), u"翻訳メモリへのエントリー追加");
    RaisePropertyChanged(u"AddEntry");
}

// The result, not `code`, tells whether it worked: for an unusable entry, or when the memory
// cannot be opened or updated, `code` stays Ok while the answer is false.
bool TmMemory::AddEntry(const std::shared_ptr<TmEntry>& entry, int& code, bool overwrites)
{
    code = mvtm::Ok;
    if (!isUsable(entry))
        return false;
    try {
        code = storeEntry(entry->GetEngineEntry(), overwrites);
        if (code == mvtm::Ok)
            RaisePropertyChanged(u"AddEntry");
        return code == mvtm::Ok;
    } catch (const std::exception&) {
        return false;
    }
}

int TmMemory::deleteEntry(std::int64_t id) const
{
    const EngineObject<mvtm::TMMemory> memory = GetEngineMemory();
    const TmMemoryAutoUpdate update(memory);
    return memory->DeleteEntry(id);
}

void TmMemory::DeleteEntry(std::int64_t id)
{
    ThrowFailure(deleteEntry(id), u"翻訳メモリエントリーの削除");
}

bool TmMemory::TryDeleteEntry(std::int64_t id, int& code)
{
    code = mvtm::Ok;
    try {
        code = deleteEntry(id);
        return code == mvtm::Ok;
    } catch (const std::exception&) {
        return false;
    }
}

TmAnalyzePatternTagResult TmMemory::CheckPatternPair(const std::u16string& source,
                                                     const std::u16string& target) const
{
    return ToTmAnalyzePatternTagResult(GetEngineMemory()->CheckPatternPair(source.c_str(), target.c_str()));
}

int TmMemories::IndexOfPath(const Path& path) const
{
    // An empty path ends the loop before its first round and gives -1. Null elements are passed
    // over.
    for (std::size_t i = 0; i < Count() && !path.empty(); ++i)
        if (const auto memory = At(i); memory && platform::samePath(memory->GetFilePath(), path))
            return static_cast<int>(i);
    return -1;
}

std::shared_ptr<TmMemory> TmMemories::FindByPath(const Path& path) const
{
    const int index = IndexOfPath(path);
    return index < 0 ? nullptr : At(static_cast<std::size_t>(index));
}

// Null elements are left out, so a position in the result may differ from the one in the
// collection.
std::vector<Path> TmMemories::GetFilePaths() const
{
    std::vector<Path> paths;
    for (std::size_t i = 0; i < Count(); ++i)
        if (const auto memory = At(i))
            paths.push_back(memory->GetFilePath());
    return paths;
}

TmMemoryAutoUpdate::TmMemoryAutoUpdate(EngineObject<mvtm::TMMemory> updated) : memory(std::move(updated))
{
    using namespace std::chrono;
    constexpr milliseconds longestWait(5000), pause(50);
    if (!memory)
        return;
    // The end is fixed once and `left` is worked out from it after each pause, so time spent
    // inside OpenAlone() counts too. If the first try with 5000 ms is refused at once, the second
    // gets about 4950. The loop gives up when `left` is negative.
    const auto end = steady_clock::now() + longestWait;
    for (milliseconds left = longestWait; left.count() >= 0;
         left = duration_cast<milliseconds>(end - steady_clock::now())) {
        if (memory->OpenAlone(static_cast<int>(left.count())) == mvtm::Ok)
            return;
        std::this_thread::sleep_for(pause);
    }
    throw Exception(u"翻訳メモリの更新に失敗しました。"
                    u"読取り専用に設定されているか、他のプログラムから更新中の可能性があります。");
}

// Does not run when the constructor threw, so Close() is called only after a successful
// OpenAlone().
TmMemoryAutoUpdate::~TmMemoryAutoUpdate()
{
    if (memory)
        memory->Close();
}

void CreateDefaultUserTmMemory(const Path& path)
{
    if (!path.empty())
        Sadrel::GetInstance().CreateMemory(path, TmMemoryPermission::User, GetDefaultTmLanguages(),
                                           u"ユーザー翻訳メモリ", u"");
}

} // namespace mavo
