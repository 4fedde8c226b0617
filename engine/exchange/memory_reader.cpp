// Another memory as a source of entries. Its index files are not touched.
#include "engine/exchange/entry_reader.h"
#include "engine/store/data_file.h"

#include <algorithm>

namespace mvtm {

namespace {

class MemoryReader final : public EntryReader
{
public:
    explicit MemoryReader(const ReadRequest& request)
        : file(request.path), model(request.model), total(file.entryCount())
    {}

    bool read(EntryRecord& entry) override
    {
        constexpr std::size_t BatchSize = 1000;
        if (next == batch.size()) {
            // The next batch starts after the last id of the one used up. That is why entries are
            // copied out of the batch below and changed only in the copy.
            batch = file.entriesAfter(batch.empty() ? 0 : batch.back().id, BatchSize);
            next = 0;
            if (batch.empty())
                return false;
        }
        entry = batch[next++];
        entry.id = -1;
        // The model fills gaps only: a date of -1 or an empty text is replaced, and what the entry
        // has itself stays.
        if (entry.date == -1)
            entry.date = model.date;
        for (const auto text : {&EntryRecord::author, &EntryRecord::title, &EntryRecord::comment})
            if ((entry.*text).empty())
                entry.*text = model.*text;
        ++done;
        line = lineOf(entry);
        return true;
    }
    int percentage() const override
    {
        // The total dates from opening, so the cap holds the result at 100 should more be read. An
        // empty memory counts as finished, which also avoids a division by zero.
        return total > 0 ? static_cast<int>(std::min<std::int64_t>(done * 100 / total, 100)) : 100;
    }
    std::uint64_t lineNumber() const override { return static_cast<std::uint64_t>(done); }
    std::u16string lineText() const override { return line; }

private:
    DataFile file;
    const EntryRecord model;
    const std::int64_t total;
    std::int64_t done = 0;
    std::vector<EntryRecord> batch;
    std::size_t next = 0;
    std::u16string line;
};

} // namespace

std::unique_ptr<EntryReader> openMemoryReader(const ReadRequest& request)
{
    return std::make_unique<MemoryReader>(request);
}

} // namespace mvtm
