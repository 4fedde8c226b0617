// Memories that are searched as callers do it, with their index files in a folder of the test's own.
#pragma once

#include "engine/object.h"
#include "engine/search/search.h"
#include "tests/engine/search/memory_in_vector.h"

#include <gmock/gmock.h>

#include <memory>

#include <unistd.h>

namespace mvtm {

// Gives each test an empty memory and an index on it. The entries live in the memory object, so
// they outlast reopen(), while the index must rebuild or reread what it knows.
class SearchTest : public testing::Test
{
protected:
    static constexpr std::uint32_t IgnoreAll = IgnoreCase | IgnoreSpaces | IgnorePunctuation;

    // Members are set up before this body runs, so the first index object exists before its folder
    // does.
    SearchTest() { std::filesystem::create_directories(folder); }
    ~SearchTest() override
    {
        // The index goes first, so that it no longer uses the files when the folder is removed.
        index.reset();
        std::filesystem::remove_all(folder);
    }

    std::filesystem::path dataFile() const { return folder / "test.ty3"; }
    // As when the memory is closed and opened again.
    void reopen()
    {
        // Without this line the new index would be made while the old one still exists, since an
        // assignment destroys the old object last.
        index.reset();
        index = std::make_unique<MemoryIndex>(dataFile(), memory);
    }

    Ref<TMSearchResults> find(std::u16string_view query, std::uint32_t methods, int minimumScore = 70,
                              std::uint32_t options = IgnoreAll, int limit = -1)
    {
        // Takes source and target as they are at the call, so a test can swap them between two
        // searches.
        SearchRequest request{{index.get()}, source,       target, query,   methods,
                              options,       minimumScore, limit,  listener};
        return Ref(search(request));
    }

    // The ids of the entries behind the hits, in their order.
    static std::vector<std::int64_t> ids(const Ref<TMSearchResults>& results)
    {
        // A hit joined from several entries gives several ids, so the list can be longer than the
        // number of hits.
        std::vector<std::int64_t> result;
        for (int i = 0; i < results->GetCount(); ++i)
            for (int entry = 0; entry < results->GetHit(i)->GetEntryCount(); ++entry)
                result.push_back(results->GetHit(i)->GetEntry(entry)->GetId());
        return result;
    }

    // The getter is passed in because part spans and matched spans are read the same way. Without
    // spans the loop never asks for the text, which may be null for a language the hit lacks.
    static std::vector<std::u16string> pieces(TMSearchHit& hit, int language,
                                              int (TMSearchHit::*spansOf)(int, const Span**) const)
    {
        const Span* spans = nullptr;
        std::vector<std::u16string> result;
        for (int i = 0, count = (hit.*spansOf)(language, &spans); i < count; ++i)
            result.push_back(std::u16string(hit.GetText(language)).substr(spans[i].offset, spans[i].length));
        return result;
    }

    MemoryInVector memory;
    int source = English, target = Japanese;
    TMCallback* listener = nullptr;

private:
    // The process id keeps test programs that run at the same time apart. Tests within one process
    // share the name, so each must remove the folder at its end.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("search-test-" + std::to_string(getpid()));

protected:
    // Has to stay below memory and folder: members are set up in the order of their declaration,
    // and this one uses both.
    std::unique_ptr<MemoryIndex> index = std::make_unique<MemoryIndex>(dataFile(), memory);
};

} // namespace mvtm
