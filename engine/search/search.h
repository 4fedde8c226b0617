// What the store calls for searching: one MemoryIndex beside each open memory, and the search over several of
// them.
//
// Index files are derived from the data file and carry the change token they were built for, so nobody has to
// tell an index about a registration, a deletion or an exchanged data file: it looks for itself at the start
// of a search. A lost, damaged or unwritable index file costs time, never a result.
#pragma once

#include "engine/include/engine_api.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace mvtm {

class EntrySource;
class IndexBuilder;
class IndexPreparation;
class LanguageIndex;
class SearchListener;

// The index file of one language stands beside the data file: «name.ty3» has «name.en.tyi», «name.ja.tyi».
std::filesystem::path indexFile(const std::filesystem::path& dataFile, int language);
// The endings of the index files of all registered languages: ".en.tyi", ".ja.tyi" ...
std::vector<std::string> indexFileEndings();
// Writes the index files of a new, empty memory. Throws TMException(CannotCreate).
void createIndexFiles(const std::filesystem::path& dataFile, const EntrySource& source);
// Removes the index files of every language; missing ones are no failure.
void removeIndexFiles(const std::filesystem::path& dataFile);

// The search state of one open memory, safe for several threads. The source must outlive it.
class MemoryIndex
{
public:
    MemoryIndex(std::filesystem::path dataFile, const EntrySource& source);
    ~MemoryIndex();

    // Brings the index of every language up to date, which a search otherwise does when it begins: worth
    // calling at the end of a large import. Progress and abort questions go to the listener, which may be
    // null; throws TMException with its answer.
    void update(TMCallback* listener);
    // The same with the texts of an import, which the preparation took in while the index was not needed.
    void update(TMCallback* listener, IndexPreparation& preparation);

    // The index of one language as of now; it stays as it is while its holder uses it. Null for a language
    // that the memory does not have.
    std::shared_ptr<const LanguageIndex> language(int id, SearchListener& listener,
                                                  IndexBuilder* prepared = nullptr);

    // Writes the files of what has changed much, if the source can still be read. The destructor does it,
    // too.
    void save() noexcept;

    // After a DamagedIndex: the language's index is made anew, and kept in memory from then on.
    void discard(int language);

    const EntrySource& source() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

struct SearchRequest
{
    std::vector<MemoryIndex*> memories; // must live until search returns
    int source = 0, target = 0;
    std::u16string_view query;
    std::uint32_t methods = 0, options = 0;
    int minimumScore = 0;
    int limit = 0; // compared as unsigned: -1 keeps every hit
    TMCallback* listener = nullptr;
};

// The hits in their final order; the caller owns the one reference. A memory that fails is left out and named
// in the results. Throws TMException: BadArgument for a missing language, method or limit, what the listener
// answered, or the first failure when every memory fails.
TMSearchResults* search(const SearchRequest& request);

} // namespace mvtm
