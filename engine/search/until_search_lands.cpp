// Remove this file with the first real definitions: it only lets the library link.
#include "engine/exception.h"
#include "engine/search/search.h"

namespace mvtm {

struct MemoryIndex::State
{};
std::vector<std::string> indexFileEndings()
{
    return {};
}
void createIndexFiles(const std::filesystem::path&, const EntrySource&) {}
void removeIndexFiles(const std::filesystem::path&) {}
MemoryIndex::MemoryIndex(std::filesystem::path, const EntrySource&) {}
MemoryIndex::~MemoryIndex() = default;
void MemoryIndex::update(TMCallback*) {}
TMSearchResults* search(const SearchRequest&)
{
    throw TMException(Failure, "no search yet");
}
int checkPatternPair(std::u16string_view, std::u16string_view)
{
    return Failure;
}

} // namespace mvtm
