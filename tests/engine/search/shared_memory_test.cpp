// The search over real data files, while they change.
#include "engine/store/memory.h"
#include "tests/engine/sample_pairs.h"
#include "tests/engine/search/search_fixture.h"

#include <atomic>
#include <thread>

namespace mvtm {
namespace {

using testing::ElementsAre;

class SharedMemorySearch : public SearchTest
{
protected:
    std::string path(const char* name) const { return dataFile().parent_path() / name; }
    // A change has to lie between the beginning and the end of an update, so this wraps one stored
    // entry in both.
    static void add(SharedMemory& memory, std::u16string english)
    {
        memory.beginUpdate();
        memory.change([&](DataFile::Change& change) {
            change.store({.segments = {{English, english}, {Japanese, u"x"}}});
        });
        memory.endUpdate();
    }
    static std::vector<std::int64_t> find(SharedMemory& memory, std::u16string_view query)
    {
        return ids(Ref(search({{&memory.index}, English, Japanese, query, Exact | Fuzzy, 0, 80, -1})));
    }
};

TEST_F(SharedMemorySearch, FindsWhatWasRegisteredBeforeItBegan)
{
    DataFile::create(path("a.ty3"), {UserMemory, {English, Japanese}});
    SharedMemory memory(path("a.ty3"));
    std::atomic<std::size_t> registered = 0;
    std::atomic<bool> isDone = false;
    const auto watch = [&] {
        while (!isDone) {
            // Read before the search begins. Entries added meanwhile may be found or not, so the
            // result may be larger but never smaller.
            const std::size_t before = registered;
            EXPECT_GE(find(memory, u"Every sentence is found").size(), before);
        }
    };
    std::jthread first(watch), second(watch);
    for (int i = 0; i < 25; ++i) {
        add(memory, u"Every sentence is found" + std::u16string(1 + i % 3, u'!') + sample::digits(i));
        // Counts an entry once `add` has returned, so the number never runs ahead of what is
        // stored.
        ++registered;
    }
    // The threads end only when they see this, and their destructors wait for them at the end of
    // the scope. Without it the test would hang.
    isDone = true;
}

// As the sharing of memories does it.
TEST_F(SharedMemorySearch, SeesAnotherDataFileInThePlaceOfTheOldOne)
{
    DataFile::create(path("a.ty3"), {UserMemory, {English, Japanese}});
    std::filesystem::copy_file(path("a.ty3"), path("b.ty3"));
    SharedMemory memory(path("a.ty3"));
    add(memory, u"The old sentence");
    EXPECT_THAT(find(memory, u"The old sentence"), ElementsAre(1));
    {
        // The inner scope lets go of the second memory before its file is moved over the first.
        SharedMemory other(path("b.ty3"));
        add(other, u"Something else");
        add(other, u"The new sentence!");
    }
    std::filesystem::rename(path("b.ty3"), path("a.ty3"));
    // `memory` was never told of the exchange. Id 2 is the second entry of the new file; the old
    // one had just one.
    EXPECT_THAT(find(memory, u"The new sentence"), ElementsAre(2));
    EXPECT_THAT(find(memory, u"Something"), testing::IsEmpty());
}

} // namespace
} // namespace mvtm
