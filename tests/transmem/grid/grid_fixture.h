// Results of real searches for the grid.
#pragma once

#include "tests/transmem/memory_test.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/app.h"

class GridTest : public mavo::MemoryTest
{
protected:
    void SetUp() override
    {
        MemoryTest::SetUp();
        // The settings belong to the one application object of the process, so they are put back
        // to their defaults before each test.
        CTransMemApp::GetInstance().settings = {};
        mavo::TmSetting::GetInstance().SetApplication(&application);
    }

    // Without a date or creator given, an entry gets -1 and an empty name.
    struct Entry
    {
        std::u16string english, japanese, creator = {};
        std::int64_t date = -1;
    };
    // In the memories that the module has open.
    std::shared_ptr<mavo::TmMemory> open(const std::string& name, const std::vector<Entry>& entries)
    {
        // The list grows with each call and is passed on whole, so memories opened earlier in a
        // test stay in it. The entries then go into the object that the module itself has open,
        // found by its path.
        opened.push_back(makeMemory(name));
        mavo::App::GetInstance().OpenTmMemories(opened);
        const auto memory = mavo::FindTmMemoryByPath(opened.back());
        memory->SetName(platform::fromUtf8(name));
        for (const Entry& given : entries) {
            const auto made = entry(given.english, given.japanese);
            made->SetCreatorName(given.creator);
            made->SetDate(given.date);
            memory->AddEntryToEngine(made, false);
        }
        return memory;
    }

    // Searches all memories opened so far, in the order in which open() was called.
    std::shared_ptr<mavo::TmResults> search(const std::u16string& query,
                                            std::vector<mavo::TmSearchType> types, double rate = 50) const
    {
        const mavo::TmSearchTerms terms{
            .SearchTypes = std::move(types),
            .SearchOptions = {mavo::TmSearchOption::IgnoreCase, mavo::TmSearchOption::PaneSearch},
            .Rate = rate,
            .Query = query,
            .Items = -1};
        return mavo::SearchTmMemories(opened, terms);
    }

    std::vector<platform::Path> opened;
};
