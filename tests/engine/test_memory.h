// A folder of the test's own, and memories in it.
#pragma once

#include "engine/store/engine.h"
#include "engine/store/entry.h"
#include "engine/store/memory.h"
#include "tests/engine/sample_pairs.h"

#include <gtest/gtest.h>

#include <filesystem>

#include <unistd.h>

namespace mvtm {

// Gtest builds a new fixture for each test, so each starts with a folder made by the constructor
// and loses it, with all memories inside, in the destructor.
class MemoryTest : public testing::Test
{
protected:
    MemoryTest() { std::filesystem::create_directories(folder); }
    ~MemoryTest() override { std::filesystem::remove_all(folder); }

    std::string path(const std::string& name) const { return folder / name; }

    // A new memory in update mode.
    Ref<Memory> newMemory(const std::string& name = "test.ty3",
                          std::vector<int> languages = {English, Japanese})
    {
        Engine* engine = new Engine;
        const Ref owned(engine);
        EXPECT_EQ(engine->CreateMemory(path(name).c_str(), UserMemory, languages.data(),
                                       static_cast<int>(languages.size())),
                  Ok);
        // Creating and opening are separate: the engine makes the file, and the Ref that tests
        // work with comes from open().
        Ref<Memory> memory = open(name);
        EXPECT_EQ(memory->Open(), Ok);
        return memory;
    }
    // Does not start update mode; tests that add entries to the result call Open() on it first.
    Ref<Memory> open(const std::string& name = "test.ty3")
    {
        return OpenMemories::instance()->open(path(name), false);
    }

    static EntryRecord texts(std::u16string english, std::u16string japanese)
    {
        EntryRecord entry;
        entry.segments = {{English, std::move(english)}, {Japanese, std::move(japanese)}};
        return entry;
    }
    static int add(const Ref<Memory>& memory, const EntryRecord& record, std::int64_t* id = nullptr)
    {
        const Ref entry(new Entry(record));
        // `id` receives the first slot, which is still -1 if AddEntry() has written nothing there.
        std::int64_t ids[2] = {-1, -1};
        int count = 2;
        const int result = memory->AddEntry(entry.get(), ids, &count);
        if (id)
            *id = ids[0];
        return result;
    }
    static std::vector<EntryRecord> all(const Ref<Memory>& memory)
    {
        return memory->shared()->file.entriesAfter(0, 1 << 20);
    }

private:
    // In memory where that is possible: what these tests kill are processes, and every change waits for the
    // disk.
    static std::filesystem::path base()
    {
        return access("/dev/shm", W_OK) == 0 ? "/dev/shm" : std::filesystem::temp_directory_path();
    }
    // The process id keeps test programs that run at once apart. A forked child inherits the
    // finished value and so works in its parent's folder.
    const std::filesystem::path folder = base() / ("engine-test-" + std::to_string(getpid()));
};

} // namespace mvtm
