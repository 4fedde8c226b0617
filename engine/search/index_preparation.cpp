/*
 * Builds the index of each language on its own thread while entries are still coming in. add()
 * puts the same shared batch into every worker's queue, run() adds the texts of its language to
 * the builder, and take() ends the worker and hands the builder out. The lock guards the queue and
 * isEnding; the builder belongs to the thread until finish() has joined it. No add() may follow a
 * take(), because nothing would empty that queue any more.
 */
#include "engine/search/index_preparation.h"

#include "engine/text/language.h"

#include <utility>

namespace mvtm {

// The thread is the last member, so everything run() uses exists before it starts.
IndexPreparation::Worker::Worker(const LanguageInfo& language)
    : language(language), builder(language), thread([this] { run(); })
{}

void IndexPreparation::Worker::run()
{
    bool isSound = true;
    for (;;) {
        Entries entries;
        {
            std::unique_lock guard(lock);
            changed.wait(guard, [this] { return isEnding || !waiting.empty(); });
            // An ending worker still works off what is waiting, and leaves only when the queue is
            // empty.
            if (waiting.empty())
                return;
            entries = std::move(waiting.front());
            waiting.pop_front();
            changed.notify_all();
        }
        try {
            for (const EntryRecord& entry : *entries)
                if (const SegmentRecord* segment = entry.find(language.id); segment && isSound)
                    builder.add({entry.id, segment->text, entry.info, entry.date});
        } catch (...) { // out of memory: the index reads everything from the memory itself
            // Later batches are still taken out but ignored, or add() would wait forever for room.
            isSound = false;
            builder = IndexBuilder(language);
        }
    }
}

void IndexPreparation::Worker::finish()
{
    {
        const std::lock_guard guard(lock);
        isEnding = true;
    }
    changed.notify_all();
    // The destructor calls this again after take(); by then there is nothing to join.
    if (thread.joinable())
        thread.join();
}

IndexPreparation::IndexPreparation(const std::vector<int>& languages)
{
    for (const int language : languages)
        workers.push_back(std::make_unique<Worker>(GetLanguageInfo(language)));
}

IndexPreparation::~IndexPreparation()
{
    for (const auto& worker : workers) {
        {
            const std::lock_guard guard(worker->lock);
            // Nobody wants these batches now, so at most the one in work is completed.
            worker->waiting.clear();
        }
        worker->finish();
    }
}

void IndexPreparation::add(std::vector<EntryRecord> entries)
{
    constexpr std::size_t MostWaiting = 3;
    const auto shared = std::make_shared<const std::vector<EntryRecord>>(std::move(entries));
    for (const auto& worker : workers) {
        std::unique_lock guard(worker->lock);
        worker->changed.wait(guard, [&] { return worker->waiting.size() < MostWaiting; });
        worker->waiting.push_back(shared);
        worker->changed.notify_all();
    }
}

IndexBuilder IndexPreparation::take(int language)
{
    for (const auto& worker : workers)
        if (worker->language.id == language) {
            worker->finish();
            return std::exchange(worker->builder, IndexBuilder(worker->language));
        }
    return IndexBuilder(GetLanguageInfo(language));
}

} // namespace mvtm
