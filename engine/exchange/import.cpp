#include "engine/exchange/read_ahead.h"
#include "engine/exchange/transfer.h"
#include "engine/search/index_preparation.h"
#include "engine/store/entry.h"
#include "engine/store/memory.h"

#include <algorithm>
#include <chrono>
#include <exception>
#include <filesystem>

namespace mvtm {

namespace {

constexpr std::int64_t ProgressStep = 50;
constexpr std::size_t BatchCharacters = 16 << 20;
constexpr std::size_t SmallestBatch = 5000;
constexpr std::chrono::seconds LongestStep(2);
constexpr int ReadingPercent = 90; // the rest is for the index

struct Pending
{
    EntryRecord entry;
    PreparedEntry prepared;
    std::uint64_t line;
};

// An entry that was not stored, and why.
struct Conflict
{
    const Pending* imported;
    int code;
    std::int64_t storedId;
};

class Importer
{
public:
    Importer(SharedMemory& memory, const ImportRequest& request)
        : memory(memory), listener(request.listener), mostEntries(request.batchEntries),
          languages(memory.file.languages()),
          reader(openEntryReader({request.path, request.format, request.encoding, languages, request.model})),
          preparation(languages)
    {}

    ImportCounts run();

private:
    bool readEntry();
    void report(int percent);
    bool ask(int code, std::uint64_t line, const std::u16string& text, TMEntry* imported, TMEntry* stored);

    void storeBatch();
    std::vector<Conflict> storeWhatIsNew();
    void askAbout(const std::vector<Conflict>& conflicts);
    void overwrite();
    void prepareIndex();
    void finishIndex();

    SharedMemory& memory;
    TMCallback* const listener;
    const std::size_t mostEntries;
    std::size_t batchEntries = mostEntries; // as many as can be stored in a short time
    const std::vector<int> languages;
    ReadAhead reader;
    IndexPreparation preparation;
    std::vector<Pending> batch;
    std::size_t batchCharacters = 0;
    std::vector<const Pending*> overwriting; // of the batch: take the place of equal entries
    std::exception_ptr fileFailure;
    ImportCounts counts;
};

ImportCounts Importer::run()
{
    report(0);
    for (std::int64_t number = 1; readEntry(); ++number) {
        if (number % ProgressStep == 0)
            report(reader.percentage() * ReadingPercent / 100);
        if (batch.size() >= batchEntries || batchCharacters >= BatchCharacters)
            storeBatch();
    }
    storeBatch();
    finishIndex();
    if (fileFailure)
        std::rethrow_exception(fileFailure);
    report(100);
    return counts;
}

bool Importer::readEntry()
{
    EntryRecord entry;
    try {
        if (!reader.read(entry))
            return false;
    } catch (const DamagedUnit& damage) {
        ask(damage.code(), reader.lineNumber(), reader.lineText(), nullptr, nullptr);
        ++counts.skipped;
        return true;
    } catch (const TMException&) {
        fileFailure = std::current_exception(); // what could be read is stored first
        return false;
    }
    for (const SegmentRecord& segment : entry.segments)
        batchCharacters += segment.text.size();
    batch.push_back({std::move(entry), reader.takePrepared(), reader.lineNumber()});
    return true;
}

// Ends the import when the listener wants it. What was read but not stored by then is left out.
void Importer::report(int percent)
{
    if (const int answer = listener ? listener->Progress(percent) : 0; answer != 0)
        throw TMException(answer, "the listener ended the import");
}

// Whether the imported entry shall take the place of the stored one.
bool Importer::ask(int code, std::uint64_t line, const std::u16string& text, TMEntry* imported,
                   TMEntry* stored)
{
    constexpr int Overwrite = 1;
    const int answer =
        listener ? listener->Importing(code, static_cast<std::uint32_t>(line),
                                       static_cast<std::uint32_t>(line >> 32), text.c_str(), imported, stored)
                 : 0;
    if (answer == 0 || (answer == Overwrite && code == EntryExists))
        return answer == Overwrite;
    throw TMException(answer, "the listener ended the import");
}

// No question is asked while the memory is locked, so everything new is stored first.
void Importer::storeBatch()
{
    if (batch.empty())
        return;
    const std::vector<Conflict> conflicts = storeWhatIsNew();
    try {
        askAbout(conflicts);
    } catch (const TMException&) {
        overwrite(); // what was answered before the import was stopped
        throw;
    }
    overwrite();
    prepareIndex();
    batch.clear();
    batchCharacters = 0;
}

void Importer::prepareIndex()
{
    // With more languages texts can have joined older entries: the index finds out about them by itself.
    if (languages.size() != 2)
        return;
    std::vector<EntryRecord> stored;
    for (Pending& pending : batch)
        if (pending.entry.id >= 0)
            stored.push_back(std::move(pending.entry));
    preparation.add(std::move(stored));
}

std::vector<Conflict> Importer::storeWhatIsNew()
{
    std::vector<Conflict> conflicts;
    const auto start = std::chrono::steady_clock::now();
    memory.change([&](DataFile::Change& change) {
        conflicts.clear();
        for (Pending& pending : batch) {
            pending.entry.id = -1;
            try {
                if (const auto stored = change.store(pending.entry, pending.prepared); stored.equalExists)
                    conflicts.push_back({&pending, EntryExists, stored.ids.front()});
                else
                    pending.entry.id = stored.ids.front();
            } catch (const TMException& refusal) {
                if (refusal.code() != BadArgument && refusal.code() != TextTooLong)
                    throw;
                conflicts.push_back({&pending, refusal.code(), -1});
            }
        }
    });
    // Other programs wait for the memory meanwhile, and give up after some seconds. But each batch changes
    // many of the same pages, so small ones take far longer in all.
    const auto time = std::chrono::steady_clock::now() - start;
    if (time > LongestStep)
        batchEntries = std::min(std::max(batchEntries / 2, SmallestBatch), mostEntries);
    else if (time < LongestStep / 3)
        batchEntries = std::min(batchEntries * 2, mostEntries);
    counts.imported += static_cast<std::int64_t>(batch.size() - conflicts.size());
    return conflicts;
}

void Importer::askAbout(const std::vector<Conflict>& conflicts)
{
    overwriting.clear();
    if (!listener) {
        counts.skipped += static_cast<std::int64_t>(conflicts.size());
        return;
    }
    for (const auto& [pending, code, storedId] : conflicts) {
        const Ref imported(new Entry(pending->entry));
        Ref<Entry> stored;
        if (auto found = memory.file.entries({&storedId, 1}); !found.empty())
            stored = Ref(new Entry(std::move(found.front())));
        if (ask(code, pending->line, lineOf(pending->entry), imported.get(), stored.get()))
            overwriting.push_back(pending);
        else
            ++counts.skipped;
    }
}

void Importer::overwrite()
{
    if (overwriting.empty())
        return;
    memory.change([&](DataFile::Change& change) {
        for (const Pending* pending : overwriting) {
            const auto old = change.store(pending->entry);
            if (!old.equalExists)
                continue; // deleted by somebody meanwhile
            for (const std::int64_t id : old.ids)
                change.remove(id);
            change.store(pending->entry);
        }
    });
    counts.imported += static_cast<std::int64_t>(overwriting.size());
}

// What is left to do at the end of an import, as its last percents.
class IndexingListener final : public TMCallback
{
public:
    explicit IndexingListener(TMCallback* listener) : listener(listener) {}
    int IsAbort() override { return listener ? listener->IsAbort() : 0; }
    int Progress(int percent) override
    {
        const int ofAll = ReadingPercent + percent * (99 - ReadingPercent) / 100;
        return listener ? listener->Progress(ofAll) : 0;
    }
    int Importing(int, std::uint32_t, std::uint32_t, const char16_t*, TMEntry*, TMEntry*) override
    {
        return 0;
    }
    int Translating(int, int, std::intptr_t, const char16_t*, std::intptr_t, std::uint32_t, char16_t*,
                    std::intptr_t, std::intptr_t, int*) override
    {
        return 1;
    }

private:
    TMCallback* const listener;
};

// The import is complete by now; stopping this is no failure of it, and the next search makes up for it.
void Importer::finishIndex()
{
    try {
        IndexingListener indexing(listener);
        memory.index.update(&indexing, preparation);
    } catch (const TMException&) {
    }
}

} // namespace

ImportCounts importEntries(SharedMemory& memory, const ImportRequest& request)
{
    if (!memory.isUpdating())
        throw TMException(NotUsable, "the memory is not in update mode");
    std::error_code failure;
    if (std::filesystem::equivalent(request.path, memory.file.path(), failure))
        throw TMException(BadArgument, "a memory cannot be imported into itself");
    return Importer(memory, request).run();
}

} // namespace mvtm
