/*
 * Keeps the indexes of one memory by language and moves them between RAM and files beside the data
 * file. `language` is the centre: it takes an index from the map or else from its file, lets
 * updatedIndex bring it to the source's present state, writes it out when many changes have
 * gathered, and puts it into the map. `update` runs that on a thread for each language while the
 * calling thread reports progress, and `save`, which the destructor calls too, writes what is
 * worth a file. After a DamagedIndex, `language` discards the file and starts from the texts.
 */
#include "engine/search/index_file.h"
#include "engine/search/index_preparation.h"
#include "engine/search/search.h"
#include "engine/search/search_listener.h"
#include "engine/text/language.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <functional>
#include <future>
#include <map>
#include <mutex>
#include <set>

namespace mvtm {

namespace {

// A file is written again when reading the changes since it was made would be felt at the next start, and
// long before the memory forgets them.
constexpr std::size_t changesWorthAFileAtEnd = 1000, changesWorthAFileAtOnce = 5000;

// Work on a thread of its own, which its owner can watch and end.
class BackgroundUpdate final : private TMCallback
{
public:
    using Work = std::function<void(SearchListener&)>;
    // The thread starts inside this initializer and holds `this`, so the object must keep its
    // address; `update` therefore stores it behind a unique_ptr while the vector grows.
    explicit BackgroundUpdate(Work work)
        : result(std::async(std::launch::async, [this, work = std::move(work)] {
              SearchListener listener(this);
              work(listener);
          }))
    {}
    ~BackgroundUpdate() override { isUnwanted = true; }

    bool waitFor(std::chrono::milliseconds time) const
    {
        return result.wait_for(time) == std::future_status::ready;
    }
    int percent() const { return percentDone; }
    void rethrow() { result.get(); }

private:
    int IsAbort() override { return isUnwanted ? Aborted : Ok; }
    int Progress(int percent) override
    {
        percentDone = percent;
        return Ok;
    }
    int Importing(int, std::uint32_t, std::uint32_t, const char16_t*, TMEntry*, TMEntry*) override
    {
        return Ok;
    }
    int Translating(int, int, std::intptr_t, const char16_t*, std::intptr_t, std::uint32_t, char16_t*,
                    std::intptr_t, std::intptr_t, int*) override
    {
        return NotUsable;
    }

    // Declared before `result`, so both atomics exist when the thread starts and outlive it:
    // members are destroyed in reverse order, and the wait in `result` comes first.
    std::atomic<bool> isUnwanted = false;
    std::atomic<int> percentDone = 0;
    std::future<void> result; // whose destructor waits for the end
};

} // namespace

struct MemoryIndex::State
{
    std::filesystem::path dataFile;
    const EntrySource& source;

    std::mutex lock; // for `known` alone, never held while anything is read or built
    std::map<int, std::shared_ptr<const LanguageIndex>> known;
    std::set<int> unreliable; // languages whose files turned out to be damaged

    std::shared_ptr<const LanguageIndex> knownIndex(const LanguageInfo& language)
    {
        {
            const std::lock_guard guard(lock);
            if (const auto found = known.find(language.id); found != known.end())
                return found->second;
        }
        return readIndexFile(indexFile(dataFile, language.id), language);
    }

    bool isReliable(const LanguageInfo& language)
    {
        const std::lock_guard guard(lock);
        return !unreliable.contains(language.id);
    }

    void keep(const LanguageInfo& language, std::shared_ptr<const LanguageIndex> index)
    {
        const std::lock_guard guard(lock);
        known[language.id] = std::move(index);
    }

    // False where no file can be written, as in a folder that is read-only.
    bool writeFile(const LanguageInfo& language, const LanguageIndex& index) noexcept
    {
        try {
            writeIndexFile(indexFile(dataFile, language.id), language, index);
            return true;
        } catch (...) {
            return false;
        }
    }
};

MemoryIndex::MemoryIndex(std::filesystem::path dataFile, const EntrySource& source)
    : state(new State{
          .dataFile = std::move(dataFile), .source = source, .lock = {}, .known = {}, .unreliable = {}})
{}

MemoryIndex::~MemoryIndex()
{
    save();
}

void MemoryIndex::save() noexcept
{
    try {
        const std::lock_guard guard(state->lock);
        for (auto& [language, index] : state->known) {
            if (index->changesNotInFile < changesWorthAFileAtEnd)
                continue;
            state->source.token(); // a memory that is closed or deleted needs no index
            if (state->writeFile(GetLanguageInfo(language), *index))
                index = nullptr;
        }
        // Written indexes were set to null above and leave the map here, after the loop, since
        // erasing inside it would invalidate its iterator. The next use reads the file.
        std::erase_if(state->known, [](const auto& entry) { return !entry.second; });
    } catch (...) { // the next use makes up for it
    }
}

const EntrySource& MemoryIndex::source() const
{
    return state->source;
}

void MemoryIndex::update(TMCallback* callback)
{
    IndexPreparation nothing({});
    update(callback, nothing);
}

void MemoryIndex::update(TMCallback* callback, IndexPreparation& preparation)
{
    // The threads use `this` and `preparation`. Should the listener below throw, the destructors
    // of these updates ask the threads to stop and wait for them before the caller can let go of
    // either.
    std::vector<std::unique_ptr<BackgroundUpdate>> updates;
    for (const int id : state->source.languages())
        updates.push_back(
            std::make_unique<BackgroundUpdate>([this, id, &preparation](SearchListener& listener) {
                IndexBuilder prepared = preparation.take(id);
                language(id, listener, &prepared);
            }));
    // The caller's listener is asked here alone, also while the threads have nothing to report.
    SearchListener listener(callback);
    // A round waits up to 20 ms for each language. With three of them at 100, 50 and 0 percent it
    // reports 150 of 300. The last report is 1 of 1, since an index that needed no work may not
    // have set a percentage.
    for (bool isDone = false; !isDone;) {
        std::size_t percent = 0;
        isDone = true;
        for (const auto& update : updates) {
            isDone &= update->waitFor(std::chrono::milliseconds(20));
            percent += update->percent();
        }
        listener.reached(isDone ? 1 : percent, isDone ? 1 : 100 * updates.size());
    }
    for (const auto& update : updates)
        update->rethrow();
}

std::shared_ptr<const LanguageIndex> MemoryIndex::language(int id, SearchListener& listener,
                                                           IndexBuilder* prepared)
{
    const std::vector<int> languages = state->source.languages();
    if (std::ranges::find(languages, id) == languages.end())
        return nullptr;
    const LanguageInfo& language = GetLanguageInfo(id);
    std::shared_ptr<const LanguageIndex> index;
    try {
        index = updatedIndex(state->knownIndex(language), state->source, language, listener, prepared);
    } catch (const DamagedIndex&) {
        discard(id);
        // `prepared` is not passed again: the first try may have moved its contents out, and
        // without a known index the texts are all read anyway.
        index = updatedIndex(nullptr, state->source, language, listener);
    }
    if (index->changesNotInFile >= changesWorthAFileAtOnce && state->writeFile(language, *index)) {
        auto written =
            state->isReliable(language) ? readIndexFile(indexFile(state->dataFile, id), language) : nullptr;
        if (written && written->token == index->token) {
            index = std::move(written); // takes memory only for what is needed
        } else {
            // The index is const and may be in use elsewhere, so the count is cleared in a copy,
            // which shares the parts. Without that, the next call would write the same file once
            // more.
            const auto kept = std::make_shared<LanguageIndex>(*index);
            kept->changesNotInFile = 0;
            index = kept;
        }
    }
    state->keep(language, index);
    return index;
}

// Searches that hold the old index keep it through their shared pointer. From now on, `language`
// does not read back a file that it has just written for this language, but keeps the index it
// built.
void MemoryIndex::discard(int language)
{
    const std::lock_guard guard(state->lock);
    state->known.erase(language);
    state->unreliable.insert(language);
    std::error_code ignored;
    std::filesystem::remove(indexFile(state->dataFile, language), ignored);
}

std::filesystem::path indexFile(const std::filesystem::path& dataFile, int language)
{
    std::filesystem::path file = dataFile;
    return file.replace_extension("." + std::string(GetLanguageInfo(language).tag) + ".tyi");
}

std::vector<std::string> indexFileEndings()
{
    std::vector<std::string> endings;
    for (const LanguageInfo& language : AllLanguages())
        endings.push_back("." + std::string(language.tag) + ".tyi");
    return endings;
}

void createIndexFiles(const std::filesystem::path& dataFile, const EntrySource& source)
{
    // Files without rows but with the present token count as up to date, so the source must still
    // be empty here: entries it already held would not be indexed.
    for (const int language : source.languages())
        writeIndexFile(indexFile(dataFile, language), GetLanguageInfo(language),
                       LanguageIndex(source.token()));
}

void removeIndexFiles(const std::filesystem::path& dataFile)
{
    // Goes through all languages, as there is no source to ask which ones were in use; a missing
    // file is no error.
    for (const LanguageInfo& language : AllLanguages()) {
        std::error_code ignored;
        const std::filesystem::path file = indexFile(dataFile, language.id);
        std::filesystem::remove(file, ignored);
        std::filesystem::remove(CheckedFileWriter::temporaryName(file), ignored);
    }
}

} // namespace mvtm
