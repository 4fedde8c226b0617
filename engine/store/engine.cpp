/*
 * Checks the arguments of the interface's calls and passes them on: making and deleting to the
 * data and index files, opening to the list of open memories, searching to search(). Exceptions
 * raised inside guarded() come back as result codes, and new objects come back through pointers
 * that are set to null beforehand.
 */
#include "engine/store/engine.h"

#include "engine/store/memory.h"
#include "engine/text/language.h"
#include "platform/files/database_file.h"

#include <algorithm>
#include <filesystem>

namespace mvtm {

namespace {

// A bit, not a value to compare with: readOnly 3 opens for reading, 2 for writing.
constexpr int ReadOnlyAccess = 1;

// The file need not exist, as the path is tidied as text: /a/b/../c.ty3 becomes /a/c.ty3. Symbolic
// links are not followed.
std::string absolutePath(const char* path)
{
    if (!path || !*path)
        throw TMException(BadArgument, "no path");
    return std::filesystem::absolute(path).lexically_normal();
}

// Runs before DataFile::create, so a bad list of languages leaves no file behind. The languages
// keep the caller's order.
MemoryHeader newHeader(int type, const int* languages, int count)
{
    if ((type != UserMemory && type != LearningMemory) || !languages || count < 2 ||
        count > static_cast<int>(DataFile::MaximumLanguages))
        throw TMException(BadArgument, "no memory of this kind can be made");
    MemoryHeader header{static_cast<MemoryType>(type), {}};
    for (int i = 0; i < count; ++i) {
        GetLanguageInfo(languages[i]); // throws for an unknown language
        if (std::ranges::find(header.languages, languages[i]) != header.languages.end())
            throw TMException(BadArgument, "a language is named twice");
        header.languages.push_back(languages[i]);
    }
    return header;
}

} // namespace

const char16_t* Engine::GetVersion() const
{
    return u"11.0";
}

int Engine::CreateMemory(const char* path, int type, const int* languages, int count)
{
    return guarded([&] {
        const std::string file = absolutePath(path);
        DataFile::create(file, newHeader(type, languages, count));
        createIndexFiles(file, DataFile(file));
        return Ok;
    });
}

int Engine::DeleteMemory(const char* path)
{
    return guarded([&] {
        const std::string file = absolutePath(path);
        std::error_code failure;
        if (!std::filesystem::is_regular_file(file, failure))
            return CannotDelete;
        // An open memory is closed first; callers that still hold its object keep one without an
        // open file. The data file goes last, so a failure there can leave it without its index
        // files.
        OpenMemories::instance()->giveUp(file);
        removeIndexFiles(file);
        return platform::removeDatabase(file) ? CannotDelete : Ok;
    });
}

int Engine::OpenMemory(const char* path, int readOnly, TMMemory** memory)
{
    if (!memory)
        return BadArgument;
    *memory = nullptr;
    return guarded([&] {
        *memory = OpenMemories::instance()->open(absolutePath(path), readOnly & ReadOnlyAccess).release();
        return Ok;
    });
}

int Engine::Search(TMSearchResults** results, TMMemory* const* memories, int count, int source, int target,
                   const char16_t* query, std::uint32_t methods, std::uint32_t options, int minimumScore,
                   int limit, TMCallback* listener)
{
    if (!results)
        return BadArgument;
    *results = nullptr;
    return guarded([&] {
        if (count < 0 || (count > 0 && !memories))
            return BadArgument;
        // Keeps the searched memories alive until the search ends, even if another thread releases
        // them. The request points at the index inside each SharedMemory, which stays in place
        // when this vector grows.
        std::vector<std::shared_ptr<SharedMemory>> held;
        SearchRequest request{{},           source, target,  query ? query : u"", methods, options,
                              minimumScore, limit,  listener};
        for (int i = 0; i < count; ++i) {
            if (!memories[i])
                return BadArgument;
            held.push_back(static_cast<Memory*>(memories[i])->shared());
            request.memories.push_back(&held.back()->index);
        }
        *results = search(request);
        return Ok;
    });
}

int Engine::GetFileExtensions(const char* const** extensions) const
{
    // Both lists are made once and live until the program ends, because callers receive bare
    // pointers. The second points into the strings of the first, which therefore must not change.
    static const std::vector<std::string> endings = [] {
        std::vector<std::string> all = indexFileEndings();
        all.insert(all.begin(), {".ty3", ".ty3-journal"});
        return all;
    }();
    static const std::vector<const char*> pointers = [] {
        std::vector<const char*> all;
        for (const std::string& ending : endings)
            all.push_back(ending.c_str());
        return all;
    }();
    if (extensions)
        *extensions = pointers.data();
    return static_cast<int>(pointers.size());
}

} // namespace mvtm
