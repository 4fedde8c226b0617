/*
 * Exercises a memory on real files in the test's own directory, from storing single entries to
 * replacing, damaging and deleting the whole file. Most tests create a memory through the fixture,
 * call it as a client would and check the returned codes. Where a state cannot be reached that
 * way, they change the database directly through a `Connection`. Some look behind the interface
 * with `shared()`, which leads to the data file and the search index.
 */
#include "tests/engine/test_memory.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <thread>

namespace mvtm {

using testing::ElementsAre;

TEST_F(MemoryTest, AnEntryComesBackAsItWasStored)
{
    auto memory = newMemory();
    // Holds what is easily lost on the way: a byte order mark, tabs, line ends, a tag, a character
    // outside the basic plane and two kinds of wave dash. Nothing of it may be normalized in
    // storage.
    EntryRecord entry = texts(u"\uFEFF «<$1=Tokyo>» ～\t𠮷\r\n", u"東京は〜大きい。");
    entry.info = MachineTranslation;
    entry.date = 1700000000;
    entry.author = u"田中";
    entry.title = u"report.doc";
    entry.comment = u"見出し";
    entry.segments[0].type = Phrase;
    entry.segments[1].partOfSpeech = 4002;
    entry.segments[1].position = AtEnd;
    // The new id is written into `entry` itself, so the comparison below covers the id too.
    ASSERT_EQ(add(memory, entry, &entry.id), Ok);
    EXPECT_THAT(all(memory), ElementsAre(entry));
    const auto texts = memory->shared()->file.texts(Japanese, 0, 10);
    ASSERT_EQ(texts.size(), 1u);
    EXPECT_EQ(texts[0].text, entry.segments[1].text);
    EXPECT_EQ(texts[0].date, entry.date);
    EXPECT_EQ(memory->GetEntryCount(), 1);
}

// Both texts have to agree literally: another translation or a small first letter makes an entry
// of its own. A refusal names the entry that is already there. Three of the five attempts are
// stored.
TEST_F(MemoryTest, EqualTextsAreRefusedAndNamed)
{
    auto memory = newMemory();
    std::int64_t first = 0, equal = 0;
    ASSERT_EQ(add(memory, texts(u"Yes", u"はい"), &first), Ok);
    EXPECT_EQ(add(memory, texts(u"Yes", u"ええ")), Ok);
    EXPECT_EQ(add(memory, texts(u"yes", u"はい")), Ok);
    EXPECT_EQ(add(memory, texts(u"Yes", u"はい"), &equal), EntryExists);
    EXPECT_EQ(equal, first);
    EXPECT_EQ(add(memory, texts(u"Yes", u"")), BadArgument);
    EXPECT_EQ(memory->GetEntryCount(), 3);
}

TEST_F(MemoryTest, FurtherLanguagesJoinTheOneEntryThatAgrees)
{
    auto memory = newMemory("three.ty3", {English, Japanese, French});
    EntryRecord french;
    french.segments = {{English, u"Yes"}, {French, u"Oui"}};
    std::int64_t first = 0, joined = 0;
    ASSERT_EQ(add(memory, texts(u"Yes", u"はい"), &first), Ok);
    const ChangeToken before = memory->shared()->file.token();
    ASSERT_EQ(add(memory, french, &joined), Ok);
    EXPECT_EQ(joined, first);
    EXPECT_EQ(all(memory).front().segments.size(), 3u);
    // The entry existed before the token, but having gained a language it is reported as added, so
    // that whoever follows the changes reads it again.
    EXPECT_THAT(memory->shared()->file.changesSince(before)->added, ElementsAre(first));

    // With two candidates nobody knows which one is meant.
    ASSERT_EQ(add(memory, texts(u"No", u"いいえ")), Ok);
    ASSERT_EQ(add(memory, texts(u"No", u"いや")), Ok);
    french.segments = {{English, u"No"}, {French, u"Non"}};
    ASSERT_EQ(add(memory, french), Ok);
    // One entry for "Yes" with three languages, two for "No", and the French "No" by itself.
    EXPECT_EQ(memory->GetEntryCount(), 4);
}

TEST_F(MemoryTest, ReplacingDoesEverythingOrNothing)
{
    auto memory = newMemory();
    std::int64_t old = 0, other = 0, replaced = 0;
    add(memory, texts(u"One", u"一"), &old);
    add(memory, texts(u"Two", u"二"), &other);
    // Equals the entry `other`, which is not among those to be replaced, so the replacement would
    // leave a duplicate.
    const Ref refused(new Entry(texts(u"Two", u"二")));
    EXPECT_EQ(memory->ReplaceEntries(&old, 1, refused.get(), &replaced), EntryExists);
    const Ref broken(new Entry(texts(u"One", u"")));
    EXPECT_EQ(memory->ReplaceEntries(&old, 1, broken.get(), &replaced), BadArgument);
    // Both failures came after `old` had been named for removal, yet it is still there.
    EXPECT_EQ(memory->GetEntryCount(), 2);

    const Ref better(new Entry(texts(u"One", u"ひとつ")));
    ASSERT_EQ(memory->ReplaceEntries(&old, 1, better.get(), &replaced), Ok);
    EXPECT_GT(replaced, other) << "an id is never used again";
    // Two ids are asked for and one entry comes back, since the replaced one is gone.
    EXPECT_THAT(memory->shared()->file.entries(std::array{old, other}), testing::SizeIs(1));
}

TEST_F(MemoryTest, ChangesSinceAKnownState)
{
    auto memory = newMemory();
    const DataFile& file = memory->shared()->file;
    std::int64_t kept = 0, deleted = 0, passing = 0, newer = 0;
    add(memory, texts(u"kept", u"一"), &kept);
    add(memory, texts(u"deleted", u"二"), &deleted);
    const ChangeToken known = file.token();
    EXPECT_TRUE(file.changesSince(known)->added.empty());

    const std::string copy = path("copy.ty3");
    // Copied at the known state, so both files share their history up to this point.
    std::filesystem::copy_file(path("test.ty3"), copy);
    add(memory, texts(u"passing", u"三"), &passing);
    add(memory, texts(u"newer", u"四"), &newer);
    memory->DeleteEntry(deleted);
    memory->DeleteEntry(passing);
    const auto changes = file.changesSince(known);
    ASSERT_TRUE(changes);
    EXPECT_EQ(changes->token, file.token());
    // `passing` came and went after the token, so it is in neither list. Someone who stopped at
    // the token never knew of it.
    EXPECT_THAT(changes->added, ElementsAre(newer));
    EXPECT_THAT(changes->deleted, ElementsAre(deleted));

    // The copy went another way, though it has as many changes.
    auto other = open("copy.ty3");
    other->Open();
    // Four changes, as many as the two additions and two deletions in the first file. A token that
    // merely counted would take the two states for the same.
    for (int i = 0; i < 4; ++i)
        add(other, sample::pair(static_cast<std::uint64_t>(i)));
    EXPECT_FALSE(file.changesSince(other->shared()->file.token()));
    // The state before they parted is known to both files, so the copy can answer for it.
    EXPECT_TRUE(other->shared()->file.changesSince(known));
}

TEST_F(MemoryTest, FindsTextsThatAreEqualUnderAnyOption)
{
    auto memory = newMemory();
    std::int64_t tagged = 0, plain = 0, kana = 0;
    add(memory, texts(u"I live in <$1=Tokyo>.", u"東京"), &tagged);
    add(memory, texts(u"Ｉ　live in TOKYO", u"とうきょう"), &plain);
    add(memory, texts(u"data", u"データ・ガイド"), &kana);
    const DataFile& file = memory->shared()->file;
    // Case, width, blanks, punctuation and tags are all passed over at once, whatever a search
    // would later ignore.
    EXPECT_THAT(file.equalTexts(English, u"i live in tokyo!"), ElementsAre(plain, tagged));
    EXPECT_THAT(file.equalTexts(Japanese, u"ﾃﾞｰﾀ ｶﾞｲﾄﾞ"), ElementsAre(kana));
    // The text exists, but on the English side.
    EXPECT_TRUE(file.equalTexts(Japanese, u"data").empty());
}

// Uses are counted: `newMemory` leaves one active, `Open` adds a second and `Close` ends just one.
// Being alone requires that no other use is left.
TEST_F(MemoryTest, ChangesNeedUpdateMode)
{
    auto memory = newMemory();
    EXPECT_EQ(memory->Open(), Ok);
    EXPECT_EQ(memory->Close(), Ok);
    EXPECT_EQ(add(memory, texts(u"One", u"一")), Ok) << "the first use is still active";
    EXPECT_EQ(memory->OpenAlone(0), Busy);
    // The first use is still active when this thread starts, so it has to wait until the `Close`
    // below ends that use. It must be joined before the next `Close`, which ends the use the
    // thread has gained.
    std::thread other([&] { EXPECT_EQ(memory->OpenAlone(5000), Ok); });
    EXPECT_EQ(memory->Close(), Ok);
    other.join();
    EXPECT_EQ(memory->Close(), Ok);
    EXPECT_EQ(memory->Close(), Ok) << "no use is left to end";
    EXPECT_EQ(add(memory, texts(u"Two", u"二")), NotUsable);
    EXPECT_EQ(memory->SetComment(u"x"), NotUsable);
}

TEST_F(MemoryTest, AReadOnlyMemoryStaysAsItIs)
{
    newMemory()->Close();
    {
        // Written straight into the database, because `CreateMemory` refuses to make a memory of
        // this type.
        Connection connection(path("test.ty3"), Connection::Access::Write);
        connection.run("UPDATE memory SET type = 2");
    }
    auto memory = open();
    EXPECT_EQ(memory->GetPermission(), ReadOnlyUserMemory);
    EXPECT_EQ(memory->Open(), ReadOnly);
    // The test writes no such file. The answer is `ReadOnly` all the same, so the permission is
    // checked before the file to import.
    EXPECT_EQ(memory->Import(path("in.csv").c_str(), FormatAuto, "", 0, nullptr, nullptr, nullptr, nullptr),
              ReadOnly);
    EXPECT_FALSE(memory->IsOpen());
}

TEST_F(MemoryTest, WorksOnWhateverFileThePathNames)
{
    auto memory = newMemory();
    add(memory, texts(u"old", u"古い"));
    auto shared = newMemory("shared.ty3");
    add(shared, texts(u"new", u"新しい"));
    // Gives the object up before its file is moved away from under its path.
    shared = {};
    std::filesystem::rename(path("shared.ty3"), path("test.ty3"));

    // `memory` was opened on the old file but follows its path to the new one, for reading and
    // then for writing.
    EXPECT_EQ(all(memory).front().segments[0].text, u"new");
    EXPECT_EQ(add(memory, texts(u"newer", u"もっと新しい")), Ok);
    memory = {};
    EXPECT_EQ(open()->GetEntryCount(), 2) << "nothing went into the file that is gone";
}

TEST_F(MemoryTest, OneObjectForEachFile)
{
    const auto first = newMemory();
    std::filesystem::create_symlink(path("test.ty3"), path("link.ty3"));
    EXPECT_EQ(open().get(), first.get());
    EXPECT_EQ(open("link.ty3").get(), first.get());
    // No file has exactly this name, so the one that differs only in case is taken.
    EXPECT_EQ(open("Test.TY3").get(), first.get());
    // Only the case differs, but these are two files.
    EXPECT_NE(newMemory("TEST.ty3").get(), first.get());
    // Both must go. With one of them left, the name would still be found by ignoring case.
    std::filesystem::remove(path("test.ty3"));
    std::filesystem::remove(path("TEST.ty3"));
    EXPECT_THROW(open(), TMException);
}

TEST_F(MemoryTest, ThePathStaysAsItWasGiven)
{
    newMemory();
    // The link points to the directory it lies in, so one file can be reached by two paths.
    std::filesystem::create_directory_symlink(path(""), path("home"));
    const auto memory = open("home/test.ty3");
    // The path keeps the link as the caller wrote it, while the file behind it decides which
    // object is handed out.
    EXPECT_EQ(memory->GetPath(), path("home/test.ty3"));
    EXPECT_EQ(open().get(), memory.get());
}

TEST_F(MemoryTest, AClosedFileEndsEveryUse)
{
    const auto memory = newMemory();
    add(memory, texts(u"One", u"一"));
    // Unlike `Close`, this ends the object's work with the file for good: it cannot be opened
    // again, and only its path can still be asked for.
    EXPECT_EQ(memory->CloseFile(), Ok);
    EXPECT_FALSE(memory->IsOpen());
    EXPECT_EQ(memory->GetPath(), path("test.ty3"));
    EXPECT_EQ(add(memory, texts(u"Two", u"二")), NotUsable);
    EXPECT_EQ(memory->Open(), NotUsable);
    EXPECT_EQ(memory->OpenAlone(0), NotUsable);
    EXPECT_EQ(memory->Reopen(), NotUsable);
    EXPECT_EQ(memory->GetPermission(), NotUsable);
    EXPECT_EQ(memory->GetEntryCount(), NotUsable);
    EXPECT_EQ(memory->Close(), Ok);

    const auto opened = open();
    EXPECT_NE(opened.get(), memory.get());
    EXPECT_EQ(opened->GetEntryCount(), 1);
    // Closing the old object again must not touch the new one, which now stands for the same file.
    EXPECT_EQ(memory->CloseFile(), Ok);
    EXPECT_EQ(open().get(), opened.get());
    EXPECT_EQ(Ref(new Engine)->DeleteMemory(path("test.ty3").c_str()), Ok);
    // Deleting the memory also ends the use of an object that is still held.
    EXPECT_EQ(opened->GetEntryCount(), NotUsable);
}

// A large memory writes its index when it ends, but never for a file that is gone.
TEST_F(MemoryTest, NothingStaysOfADeletedMemory)
{
    const auto engine = Ref(new Engine);
    {
        const auto memory = newMemory();
        memory->shared()->change([](DataFile::Change& change) {
            for (std::uint64_t i = 0; i < 2000; ++i)
                change.store(sample::pair(i));
        });
        // Brings the index up to date first, so that there is something to write when the memory
        // ends.
        memory->shared()->index.update(nullptr);
        // `memory` is still alive here and ends with the scope, after its file has been deleted.
        // The directory must be empty even then.
        EXPECT_EQ(engine->DeleteMemory(path("test.ty3").c_str()), Ok);
    }
    EXPECT_TRUE(std::filesystem::is_empty(path("")));
}

// The grid keeps the numbers of the array that it searched.
TEST_F(MemoryTest, ADamagedMemoryAmongSeveralCostsOnlyItself)
{
    const auto first = newMemory("1.ty3"), damaged = newMemory("2.ty3"), last = newMemory("3.ty3");
    for (const auto& memory : {first, damaged, last})
        ASSERT_EQ(add(memory, texts(u"One", u"一")), Ok);
    // Damages the file through a second connection while the memory is open.
    Connection(path("2.ty3"), Connection::Access::Write).run("DROP TABLE segment");
    const Ref engine(new Engine);
    const auto search = [&](std::vector<TMMemory*> memories, Ref<TMSearchResults>& results) {
        TMSearchResults* found = nullptr;
        const int code = engine->Search(&found, memories.data(), static_cast<int>(memories.size()), English,
                                        Japanese, u"One", Exact | Fuzzy, 0, 70, 10, nullptr);
        // After a failure `found` is still null, and this also clears the results of the search
        // before.
        results = Ref(found);
        return code;
    };
    Ref<TMSearchResults> results;
    ASSERT_EQ(search({first.get(), damaged.get(), last.get()}, results), Ok);
    ASSERT_EQ(results->GetCount(), 2);
    // The hit from the last memory keeps its number 2, although only two memories gave results.
    // Numbering the usable ones afresh would make it 1.
    EXPECT_EQ(results->GetHit(1)->IndexOfMemory(0), 2);
    EXPECT_EQ(results->GetFailure(0), Ok);
    EXPECT_EQ(results->GetFailure(1), DataDamaged);
    EXPECT_EQ(results->GetFailure(2), Ok);
    // With no other memory to answer, the damage becomes the result of the whole search.
    EXPECT_EQ(search({damaged.get()}, results), DataDamaged);
    EXPECT_FALSE(results);
}

TEST_F(MemoryTest, AMemoryWhoseTablesComputeIsRefused)
{
    newMemory()->Close();
    // A view and an additional plain column do no harm, and the memory still opens.
    Connection(path("test.ty3"), Connection::Access::Write)
        .run("CREATE VIEW report AS SELECT * FROM entry; ALTER TABLE entry ADD COLUMN note TEXT");
    const Ref engine(new Engine);
    TMMemory* memory = nullptr;
    EXPECT_EQ(engine->OpenMemory(path("test.ty3").c_str(), 0, &memory), Ok);
    {
        // Lets go of the memory before the file is altered, so that the next opening examines it
        // anew.
        const Ref closedAgain(memory);
    }
    // The text column is now computed. Reading it once would build 800 million characters, two for
    // each of the 400 million bytes, so it must be refused by its definition.
    Connection(path("test.ty3"), Connection::Access::Write)
        .run(
            "DROP TABLE segment; CREATE TABLE segment (place INTEGER PRIMARY KEY, key, type, part_of_speech, "
            "position, text AS (hex(zeroblob(400000000))))");
    TMMemory* refused = nullptr;
    EXPECT_EQ(engine->OpenMemory(path("test.ty3").c_str(), 0, &refused), DataDamaged);
}

TEST_F(MemoryTest, FilesThatAreNoMemoryAreToldApart)
{
    const Ref engine(new Engine);
    newMemory();
    std::ofstream(path("text.ty3")) << "This is no memory, whatever its name says. It is only text.";
    std::ofstream(path("empty.ty3")).flush();
    Connection(path("sql.ty3"), Connection::Access::Create).run("CREATE TABLE t (x)");
    std::filesystem::copy_file(path("test.ty3"), path("future.ty3"));
    // A real memory in all but its version, so the answer can be that its format is newer and not
    // that it is no memory.
    Connection(path("future.ty3"), Connection::Access::Write).run("PRAGMA user_version = 99");
    const std::pair<const char*, int> cases[] = {{"text.ty3", NotAMemory}, {"empty.ty3", NotAMemory},
                                                 {"sql.ty3", NotAMemory},  {"future.ty3", NewerFormat},
                                                 {"none.ty3", CannotOpen}, {"", CannotOpen}};
    for (const auto& [name, code] : cases) {
        TMMemory* memory = nullptr;
        // The empty name yields the directory itself, which exists but cannot be opened as a file.
        EXPECT_EQ(engine->OpenMemory(path(name).c_str(), 0, &memory), code) << name;
        EXPECT_EQ(memory, nullptr);
    }

    const int languages[] = {English, Japanese};
    // An existing file is not overwritten. The next call fails because the directory "no" does not
    // exist.
    EXPECT_EQ(engine->CreateMemory(path("test.ty3").c_str(), UserMemory, languages, 2), CannotCreate);
    EXPECT_EQ(engine->CreateMemory(path("no/x.ty3").c_str(), UserMemory, languages, 2), CannotCreate);
    EXPECT_EQ(engine->CreateMemory(path("x.ty3").c_str(), ReadOnlyUserMemory, languages, 2), BadArgument);
    EXPECT_EQ(engine->DeleteMemory(path("test.ty3").c_str()), Ok);
    // The first call has removed the file, so the second finds nothing to delete and says so.
    EXPECT_EQ(engine->DeleteMemory(path("test.ty3").c_str()), CannotDelete);
}

} // namespace mvtm
