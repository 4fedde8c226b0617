// Reads an exchange file on a thread of its own while its owner stores what has been read. It behaves as the
// reader inside: entries, damaged units and the end come in their order. It also works out there what the
// data file needs of each entry.
#pragma once

#include "engine/exchange/entry_reader.h"
#include "engine/store/data_file.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>

namespace mvtm {

class ReadAhead final : public EntryReader
{
public:
    explicit ReadAhead(std::unique_ptr<EntryReader> reader);
    ~ReadAhead() override;

    bool read(EntryRecord& entry) override;
    PreparedEntry takePrepared() { return std::move(last.prepared); } // of the entry last read
    int percentage() const override { return last.percentage; }
    std::uint64_t lineNumber() const override { return last.lineNumber; }
    std::u16string lineText() const override { return last.lineText; }

private:
    struct Unit
    {
        EntryRecord entry;
        PreparedEntry prepared;
        bool isEnd = false;
        std::exception_ptr failure; // instead of an entry
        int percentage = 0;
        std::uint64_t lineNumber = 0;
        std::u16string lineText; // of a failure
    };
    using Block = std::vector<Unit>;

    void readAll();
    Unit readUnit();
    bool hand(Block& block); // false when nobody wants more

    const std::unique_ptr<EntryReader> reader;
    std::mutex lock;
    std::condition_variable changed;
    std::deque<Block> blocks;
    bool isStopped = false;

    Block current; // of the owner's thread
    std::size_t next = 0;
    Unit last;
    std::thread thread;
};

} // namespace mvtm
