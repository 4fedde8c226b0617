// Memories with given pairs, and what is in a memory.
#pragma once

#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "tests/transmem/models/models_fixture.h"
#include "transmem/search/searcher.h"

namespace mavo {

// Builds memories from literal pairs and reads them back by the ordinary import and search, so
// tests based on it depend on both working. The files lie in the folder of the fixture.
class MemoryTest : public ModelsTest
{
protected:
    using Pairs = std::vector<std::pair<std::u16string, std::u16string>>; // English, Japanese

    platform::Path path(const std::string& name) const { return folder.path() / name; }

    // Writes the pairs to a TSV file beside the memory and imports it. A pair must contain no tab
    // or line break, since these separate the fields and the lines.
    std::shared_ptr<TmMemory> memoryOf(const std::string& name, const Pairs& pairs) const
    {
        auto memory = std::make_shared<TmMemory>(makeMemory(name));
        std::string lines;
        for (const auto& [english, japanese] : pairs)
            lines += platform::toUtf8(english + u"\t" + japanese + u"\n");
        // replaceFile gives back something that tests false when the file was written.
        EXPECT_FALSE(platform::replaceFile(path(name + ".tsv"), lines));
        std::int64_t imported = 0, skipped = 0;
        memory->Import(path(name + ".tsv"), TmImportFileFormat::Tsv, TmCharacterSet::Utf8, {},
                       CreateTmEntry(), imported, skipped, nullptr);
        return memory;
    }

    // Sets one search type and no option. The memories are shared with the caller, not copied.
    static std::shared_ptr<TmSearchParam> makeParam(const std::vector<std::shared_ptr<TmMemory>>& memories,
                                                    const std::u16string& query, TmSearchType type)
    {
        auto param = std::make_shared<TmSearchParam>();
        param->Memories = std::make_shared<TmMemories>();
        for (const auto& memory : memories)
            param->Memories->Add(memory);
        param->Query = query;
        param->SearchTypes = {type};
        param->SearchOptions = {TmSearchOption::None};
        param->Items = -1;
        return param;
    }

    // Every entry, in the order of storing.
    std::vector<std::shared_ptr<TmEntry>> allEntries(const std::string& memory) const
    {
        // Opens the memory anew by its file and lets a lone asterisk match every text.
        const std::shared_ptr<TmResults> results = TmSearcher().Search(
            makeParam({std::make_shared<TmMemory>(file(memory))}, u"*", TmSearchType::Wildcard));
        std::vector<std::shared_ptr<TmEntry>> entries;
        // A search may give no results object at all, which counts as an empty memory here.
        for (std::size_t i = 0; results && i < results->Count(); ++i)
            entries.push_back(results->At(i)->GetEntry(0));
        return entries;
    }
};

// Its message, empty without one.
inline std::string textOf(const std::optional<Exception>& error)
{
    return error ? error->what() : "";
}

} // namespace mavo
