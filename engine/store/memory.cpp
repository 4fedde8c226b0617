/*
 * Keeps the open memories of the process and carries out the calls on them. OpenMemories lists the
 * Memory objects by file, so opening a listed file again yields the same object; Memory answers
 * the callers, and SharedMemory holds the data file and the index. Open() or OpenAlone() must come
 * before the calls that change descriptions, comments or single entries, and Close() ends one such
 * use. The list has its own lock, and so has the count of updates.
 */
#include "engine/store/memory.h"

#include "engine/exchange/transfer.h"
#include "engine/patterns/pattern_tags.h"
#include "engine/store/entry.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <filesystem>

namespace mvtm {

// Only the first use begins writing and only the last one ends it: two Open() and two Close() take
// uses through 1, 2, 1, 0 with one beginWriting and one endWriting. uses grows last, so a failed
// start is not counted.
void SharedMemory::beginUpdate()
{
    const std::lock_guard guard(lock);
    if (uses == 0)
        file.beginWriting();
    ++uses;
}

void SharedMemory::beginUpdateAlone(std::chrono::milliseconds wait)
{
    std::unique_lock guard(lock);
    // The lock is free during the wait but held when the condition is checked, so no other update
    // can start between seeing 0 and beginWriting.
    if (!becameFree.wait_for(guard, wait, [this] { return uses == 0; }))
        throw TMException(Busy, "the memory is being updated");
    file.beginWriting();
    ++uses;
}

void SharedMemory::endUpdate()
{
    const std::lock_guard guard(lock);
    if (uses == 0 || --uses > 0)
        return;
    file.endWriting();
    becameFree.notify_all();
}

bool SharedMemory::isUpdating() const
{
    const std::lock_guard guard(lock);
    return uses > 0;
}

void SharedMemory::close()
{
    file.close();
    const std::lock_guard guard(lock);
    // Later Close() calls then find nothing to end, and a waiting beginUpdateAlone() wakes up
    // instead of sitting out its time.
    uses = 0;
    becameFree.notify_all();
}

void SharedMemory::change(const std::function<void(DataFile::Change&)>& steps)
{
    if (!isUpdating())
        throw TMException(NotUsable, "the memory is not in update mode");
    file.change(steps);
}

std::shared_ptr<OpenMemories> OpenMemories::instance()
{
    // Each Memory holds a copy of this pointer, so the list outlives the static one while objects
    // are left at the end of the program.
    static const auto memories = std::make_shared<OpenMemories>();
    return memories;
}

// The caller must hold the lock. An existing path is compared by its real path and then as a file,
// which also finds hard links. A missing one is compared without case, and the listed file must
// exist: with /tm/Main.ty3 open, /tm/main.ty3 finds it even where file names are case-sensitive.
Memory* OpenMemories::find(const std::string& path) const
{
    std::error_code failure;
    const std::filesystem::path real = std::filesystem::canonical(path, failure);
    const bool exists = !failure;
    // Callers compare paths without case; only two files that both exist are two memories.
    const auto isSame = [&](const Memory* memory) {
        return exists ? memory->state->file.path() == real ||
                            std::filesystem::equivalent(memory->path, real, failure)
                      : platform::equalIgnoringCase(memory->path, path) &&
                            std::filesystem::exists(memory->path, failure);
    };
    const auto found = std::ranges::find_if(memories, isSame);
    return found == memories.end() ? nullptr : *found;
}

Ref<Memory> OpenMemories::open(const std::string& path, bool readOnly)
{
    const std::lock_guard guard(lock);
    if (Memory* const memory = find(path)) {
        // The object is shared, so asking for writing once lifts the restriction for everybody,
        // and a later reader does not bring it back.
        if (!readOnly)
            memory->readOnly = false;
        // Counted under the lock, so a Release() in another thread cannot destroy the object
        // first.
        memory->AddRef();
        return Ref(memory);
    }
    std::error_code failure;
    const std::filesystem::path real = std::filesystem::canonical(path, failure);
    if (failure)
        throw TMException(CannotOpen, "there is no such file");
    memories.reserve(memories.size() + 1); // nothing may fail between making the object and listing it
    Ref memory(new Memory(shared_from_this(), path, real, readOnly));
    memories.push_back(memory.get());
    return memory;
}

// Callers keep their object, now closed. As it is no longer listed, the next open() of the path
// makes a new one.
void OpenMemories::giveUp(const std::string& path)
{
    const std::lock_guard guard(lock);
    if (Memory* const memory = find(path)) {
        memory->state->close();
        std::erase(memories, memory);
    }
}

Memory::Memory(std::shared_ptr<OpenMemories> owner, const std::string& path, const std::string& realPath,
               bool readOnly)
    : owner(std::move(owner)), path(path), state(std::make_shared<SharedMemory>(realPath)), readOnly(readOnly)
{}

// Needs the owner's lock, which Delete() and Release() take. After giveUp() or CloseFile() there
// is nothing left to erase.
Memory::~Memory()
{
    std::erase(owner->memories, this);
}

void Memory::Delete()
{
    const ErrnoKeeper keeper;
    // Destroying the object takes its member owner with it, so this copy keeps the lock alive
    // until the guard has let it go.
    const auto memories = owner;
    const std::lock_guard guard(memories->lock);
    Counted::Delete();
}

// Under the lock, so that nobody is handed an object that is about to go.
int Memory::Release()
{
    const ErrnoKeeper keeper;
    const auto memories = owner;
    const std::lock_guard guard(memories->lock);
    return Counted::Release();
}

// Callers get bare pointers, so texts are collected instead of replaced: an older pointer stays
// valid after the description changes, and equal texts are stored once.
const char16_t* Memory::keep(std::u16string text) const
{
    const std::lock_guard guard(keptLock);
    return keptTexts.insert(std::move(text)).first->c_str();
}

void Memory::refuseReadOnly() const
{
    if (readOnly)
        throw TMException(ReadOnly, "the memory was opened for reading");
}

int Memory::Reopen()
{
    return guarded([&] {
        if (!readOnly)
            state->file.reopen();
        return Ok;
    });
}

int Memory::Open()
{
    return guarded([&] {
        refuseReadOnly();
        state->beginUpdate();
        return Ok;
    });
}

int Memory::OpenAlone(int milliseconds)
{
    // The copy of state keeps the file and the lock alive if another thread releases this object
    // during the wait. A negative time counts as 0, which checks once without waiting.
    return guarded([&, shared = state] {
        refuseReadOnly();
        shared->beginUpdateAlone(std::chrono::milliseconds(std::max(milliseconds, 0)));
        return Ok;
    });
}

int Memory::Close()
{
    return guarded([&] {
        state->endUpdate();
        return Ok;
    });
}

int Memory::GetPermission() const
{
    return guarded([&] { return static_cast<int>(state->file.type()); });
}

int Memory::GetLanguages(const int** languages, int* count) const
{
    return guarded([&] {
        if (!languages || !count)
            return BadArgument;
        std::vector<int> ids = state->file.languages();
        const std::lock_guard guard(keptLock);
        // A changed list becomes a new element, so arrays handed out earlier stay valid.
        const std::vector<int>& kept = *keptLanguages.insert(std::move(ids)).first;
        *languages = kept.data();
        *count = static_cast<int>(kept.size());
        return Ok;
    });
}

const char16_t* Memory::GetDescription() const
{
    const char16_t* text = u"";
    guarded([&] {
        text = keep(state->file.description());
        return Ok;
    });
    return text;
}

const char16_t* Memory::GetComment() const
{
    const char16_t* text = u"";
    guarded([&] {
        text = keep(state->file.comment());
        return Ok;
    });
    return text;
}

int Memory::SetDescription(const char16_t* text)
{
    return guarded([&] {
        state->change([clean = cleanText(text)](DataFile::Change& change) { change.setDescription(clean); });
        return Ok;
    });
}

int Memory::SetComment(const char16_t* text)
{
    return guarded([&] {
        state->change([clean = cleanText(text)](DataFile::Change& change) { change.setComment(clean); });
        return Ok;
    });
}

std::int64_t Memory::GetEntryCount() const
{
    std::int64_t count = 0;
    const int result = guarded([&] {
        count = state->file.entryCount();
        return Ok;
    });
    return result == Ok ? count : result;
}

int Memory::AddEntry(TMEntry* entry, std::int64_t* ids, int* count)
{
    return guarded(
        [&, shared = state]() -> int {
            if (!entry)
                return BadArgument;
            // The cast is unchecked, so callers must pass entries of this engine, not a TMEntry
            // class of their own.
            auto* const own = static_cast<Entry*>(entry);
            DataFile::Change::Stored stored;
            shared->change([&](DataFile::Change& change) { stored = change.store(own->data()); });
            if (!stored.equalExists)
                own->setId(stored.ids.front());
            // count brings the room in ids and takes back the number written. With three ids and
            // room for two, two are copied, *count becomes 2 and the result is TooManyResults,
            // which comes before EntryExists; the change itself is done by then.
            const std::size_t capacity = ids && count ? static_cast<std::size_t>(std::max(*count, 0)) : 0;
            const std::size_t written = std::min(capacity, stored.ids.size());
            std::copy_n(stored.ids.begin(), written, ids);
            if (count)
                *count = static_cast<int>(written);
            if (ids && written < stored.ids.size())
                return TooManyResults;
            return stored.equalExists ? EntryExists : Ok;
        },
        Unexpected);
}

int Memory::AddEntries(TMEntry* const* entries, int count, int* results)
{
    return guarded([&, shared = state] {
        if (count < 0 || (count > 0 && (!entries || !results)))
            return BadArgument;
        const auto store = [](DataFile::Change& change, TMEntry* entry) -> int {
            if (!entry)
                return BadArgument;
            try {
                return change.store(static_cast<Entry*>(entry)->data()).equalExists ? EntryExists : Ok;
            } catch (const TMException& failure) {
                // Only what is wrong with the entry itself, which is found before anything is written.
                if (failure.code() != BadArgument && failure.code() != TextTooLong)
                    throw;
                return failure.code();
            }
        };
        // One change for the whole list: with a null entry between two new ones the results are
        // Ok, BadArgument, Ok and both are stored, while a failure that store() passes on undoes
        // them all.
        shared->change([&](DataFile::Change& change) {
            std::transform(entries, entries + count, results,
                           [&](TMEntry* entry) { return store(change, entry); });
        });
        return Ok;
    });
}

int Memory::DeleteEntry(std::int64_t id)
{
    return guarded([&, shared = state] {
        bool removed = false;
        shared->change([&](DataFile::Change& change) { removed = change.remove(id); });
        return removed ? Ok : BadArgument;
    });
}

int Memory::ReplaceEntries(const std::int64_t* oldIds, int oldCount, TMEntry* entry, std::int64_t* newId)
{
    return guarded([&, shared = state] {
        if (!entry || oldCount < 0 || (oldCount > 0 && !oldIds))
            return BadArgument;
        auto* const own = static_cast<Entry*>(entry);
        DataFile::Change::Stored stored;
        // The old entries go first, so that the new one is not refused for being equal to one it
        // replaces.
        shared->change([&](DataFile::Change& change) {
            for (const std::int64_t id : std::span(oldIds, static_cast<std::size_t>(oldCount)))
                change.remove(id); // somebody else may have deleted it
            stored = change.store(own->data());
            if (stored.equalExists)
                throw TMException(EntryExists, "another equal entry is stored"); // and nothing is deleted
        });
        // Reached only when the change is complete, so the entry's id and newId stay untouched
        // after a failure.
        own->setId(stored.ids.front());
        if (newId)
            *newId = stored.ids.front();
        return Ok;
    });
}

int Memory::CheckPatternPair(const char16_t* source, const char16_t* target) const
{
    return guarded([&] { return checkPatternPair(source ? source : u"", target ? target : u""); });
}

int Memory::Import(const char* source, int format, const char* encoding, int, TMCallback* listener,
                   TMEntry* model, std::int64_t* imported, std::int64_t* skipped)
{
    return guarded([&, shared = state] {
        if (!source || !*source)
            return BadArgument;
        // The first check is about how this object was opened, the second is the file's own; both
        // come before the import begins.
        refuseReadOnly();
        shared->file.refuseReadOnly();
        const ImportRequest request{source, format, encoding ? encoding : "", listener,
                                    model ? static_cast<Entry*>(model)->data() : EntryRecord()};
        const ImportCounts counts = importEntries(*shared, request);
        if (imported)
            *imported = counts.imported;
        if (skipped)
            *skipped = counts.skipped;
        return Ok;
    });
}

int Memory::Export(const char* target, int format, const char* encoding, int, TMCallback* listener)
{
    return guarded([&, shared = state] {
        if (!target || !*target)
            return BadArgument;
        exportEntries(*shared, {target, format, encoding ? encoding : "", listener});
        return Ok;
    });
}

int Memory::CloseFile()
{
    return guarded([&] {
        {
            // Taken off the list first, so that nobody is handed a memory that is closing. The
            // lock is free again before the index is saved, which happens while the data file is
            // still open.
            const std::lock_guard guard(owner->lock);
            std::erase(owner->memories, this);
        }
        state->index.save();
        state->close();
        return Ok;
    });
}

} // namespace mvtm
