// Takes in the texts of an import while it runs, on a thread for each language, so that little is left to do
// for the index at its end.
#pragma once

#include "engine/search/index_builder.h"

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

namespace mvtm {

class IndexPreparation
{
public:
    explicit IndexPreparation(const std::vector<int>& languages);
    ~IndexPreparation();

    // New entries, whose ids are above all earlier ones. Waits when the threads are far behind.
    void add(std::vector<EntryRecord> entries);
    // What there is for one language by now, once; no entries when something went wrong.
    IndexBuilder take(int language);

private:
    using Entries = std::shared_ptr<const std::vector<EntryRecord>>;
    struct Worker
    {
        explicit Worker(const LanguageInfo& language);
        void run();
        void finish();

        const LanguageInfo& language;
        IndexBuilder builder;
        std::mutex lock;
        std::condition_variable changed;
        std::deque<Entries> waiting;
        bool isEnding = false;
        std::thread thread;
    };

    std::vector<std::unique_ptr<Worker>> workers;
};

} // namespace mvtm
