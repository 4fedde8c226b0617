/*
 * Fills blocks of units on a second thread and passes them to the owner's thread through a queue
 * of limited length. One mutex guards the queue and the stop flag, and one condition variable
 * wakes both sides. Failures travel in the queue like entries and are thrown by read, so they
 * reach the owner in file order.
 */
#include "engine/exchange/read_ahead.h"

#include <utility>

namespace mvtm {

namespace {

// As much as an import stores in one step, or the reader would stand still meanwhile.
constexpr std::size_t BlockUnits = 500, BlockCharacters = 1 << 17, MostBlocks = 128;

} // namespace

// The thread is the last member declared, so everything that readAll touches exists before it
// starts.
ReadAhead::ReadAhead(std::unique_ptr<EntryReader> reader)
    : reader(std::move(reader)), thread([this] { readAll(); })
{}

ReadAhead::~ReadAhead()
{
    {
        // The flag frees a thread that waits in hand for room. It is looked at only there, so a
        // block being filled is completed before join returns.
        const std::lock_guard guard(lock);
        isStopped = true;
    }
    changed.notify_all();
    thread.join();
}

void ReadAhead::readAll()
{
    Block block;
    std::size_t characters = 0;
    for (bool isEnd = false; !isEnd;) {
        block.push_back(readUnit());
        isEnd = block.back().isEnd;
        for (const SegmentRecord& segment : block.back().entry.segments)
            characters += segment.text.size();
        if (isEnd || block.size() == BlockUnits || characters > BlockCharacters) {
            if (!hand(block))
                return;
            characters = 0;
        }
    }
}

ReadAhead::Unit ReadAhead::readUnit()
{
    Unit unit;
    try {
        unit.isEnd = !reader->read(unit.entry);
        unit.prepared = PreparedEntry(unit.entry);
        unit.percentage = reader->percentage();
        unit.lineNumber = reader->lineNumber();
    } catch (const DamagedUnit&) {
        unit.failure = std::current_exception();
        unit.percentage = reader->percentage();
        unit.lineNumber = reader->lineNumber();
        unit.lineText = reader->lineText();
    } catch (...) {
        unit.failure = std::current_exception();
        unit.isEnd = true;
    }
    return unit;
}

bool ReadAhead::hand(Block& block)
{
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return isStopped || blocks.size() < MostBlocks; });
    if (isStopped)
        return false;
    blocks.push_back(std::exchange(block, {}));
    changed.notify_all();
    return true;
}

bool ReadAhead::read(EntryRecord& entry)
{
    // After the end or a failure that ends reading no further block comes, and waiting for one
    // would last forever.
    if (last.isEnd)
        return false;
    if (next == current.size()) {
        std::unique_lock guard(lock);
        changed.wait(guard, [this] { return !blocks.empty(); });
        current = std::move(blocks.front());
        blocks.pop_front();
        next = 0;
        changed.notify_all();
    }
    last = std::move(current[next++]);
    if (last.failure)
        std::rethrow_exception(last.failure);
    entry = std::move(last.entry);
    return !last.isEnd;
}

} // namespace mvtm
