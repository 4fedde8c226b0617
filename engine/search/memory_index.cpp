#include "engine/search/index_file.h"
#include "engine/search/search.h"
#include "engine/search/search_listener.h"
#include "engine/text/language.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <set>

namespace mvtm {

namespace {

// A file is written again when reading the changes since it was made would be felt at the next start, and
// long before the memory forgets them.
constexpr std::size_t changesWorthAFileAtEnd = 1000, changesWorthAFileAtOnce = 5000;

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
    SearchListener listener(callback);
    const std::vector<int> languages = state->source.languages();
    for (std::size_t i = 0; i < languages.size(); ++i) {
        const SearchListener::Step step(listener, i, languages.size());
        language(languages[i], listener);
    }
}

std::shared_ptr<const LanguageIndex> MemoryIndex::language(int id, SearchListener& listener)
{
    const std::vector<int> languages = state->source.languages();
    if (std::ranges::find(languages, id) == languages.end())
        return nullptr;
    const LanguageInfo& language = GetLanguageInfo(id);
    std::shared_ptr<const LanguageIndex> index;
    try {
        index = updatedIndex(state->knownIndex(language), state->source, language, listener);
    } catch (const DamagedIndex&) {
        discard(id);
        index = updatedIndex(nullptr, state->source, language, listener);
    }
    if (index->changesNotInFile >= changesWorthAFileAtOnce && state->writeFile(language, *index)) {
        auto written =
            state->isReliable(language) ? readIndexFile(indexFile(state->dataFile, id), language) : nullptr;
        if (written && written->token == index->token) {
            index = std::move(written); // takes memory only for what is needed
        } else {
            const auto kept = std::make_shared<LanguageIndex>(*index);
            kept->changesNotInFile = 0;
            index = kept;
        }
    }
    state->keep(language, index);
    return index;
}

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
    for (const int language : source.languages())
        writeIndexFile(indexFile(dataFile, language), GetLanguageInfo(language),
                       LanguageIndex(source.token()));
}

void removeIndexFiles(const std::filesystem::path& dataFile)
{
    for (const LanguageInfo& language : AllLanguages()) {
        std::error_code ignored;
        const std::filesystem::path file = indexFile(dataFile, language.id);
        std::filesystem::remove(file, ignored);
        std::filesystem::remove(CheckedFileWriter::temporaryName(file), ignored);
    }
}

} // namespace mvtm
