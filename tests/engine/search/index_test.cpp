/*
 * Checks that searches agree with the memory while entries come and go and while the index file is
 * reopened, damaged, replaced under an open index or impossible to write. Several tests call
 * fill(), which makes one recognisable sentence the entry 6001 among 6000 sample pairs, then
 * disturb the file and expect findIt() to give the same id. reopen() stands for a new start of the
 * program, and the memory's fullReads tells whether the index came from its file or from reading
 * the texts again. The last two tests check the file names and a stored file of the current
 * format.
 */
#include "engine/search/index_file.h"
#include "engine/search/text_keys.h"
#include "engine/text/folding.h"
#include "engine/text/language.h"
#include "engine/text/tokenizer.h"
#include "places.h"
#include "tests/engine/sample_pairs.h"
#include "tests/engine/search/search_fixture.h"

#include <sys/stat.h>

#include <fstream>
#include <functional>

namespace mvtm {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class IndexTest : public SearchTest
{
protected:
    // The file of the English texts, whatever source is set to at the moment.
    std::filesystem::path file() const { return indexFile(dataFile(), English); }

    // A memory that is large enough for its index to be written at once.
    void fill()
    {
        // Ids count from 1, so sample pair i becomes entry i + 1 and the sentence after the loop
        // gets 6001.
        for (std::uint64_t i = 0; i < 6000; ++i)
            memory.add(sample::pair(i));
        memory.add(u"An unmistakable sentence", u"x");
        // This search makes the index and has it written, so it must come before the check for the
        // file.
        EXPECT_THAT(findIt(), ElementsAre(6001));
        // A failed ASSERT leaves only this helper; the calling test goes on.
        ASSERT_TRUE(std::filesystem::exists(file()));
    }
    // The first word differs from the stored "An", so the entry is found by similarity and not as
    // an equal text.
    std::vector<std::int64_t> findIt() { return ids(find(u"One unmistakable sentence", Fuzzy)); }
};

TEST_F(IndexTest, FollowsEveryChange)
{
    // Equal hits are expected with the newest first, so new ids go to the front.
    std::vector<std::int64_t> expected;
    for (int i = 0; i < 300; ++i) {
        const std::int64_t id = memory.add(u"An unmistakable sentence", u"x");
        expected.insert(expected.begin(), id);
        if (i % 3 == 0) {
            // Takes one from the middle, which tests removal away from both ends. In round 0 the
            // list has one id, so it becomes empty and the search must find nothing.
            memory.remove(expected[expected.size() / 2]);
            expected.erase(expected.begin() + expected.size() / 2);
        }
        EXPECT_EQ(findIt(), expected) << i;
        // A fresh index has to arrive at the same state as the one that followed each change.
        if (i % 50 == 0)
            reopen();
    }
}

TEST_F(IndexTest, IsKeptInItsFile)
{
    fill();
    // fill() itself read the texts, so the count starts again here. If it is still 0 at the end,
    // the index came from the file and took in the two later changes from the log.
    memory.fullReads = 0;
    reopen();
    memory.add(u"An unmistakable sentence!", u"x");
    memory.remove(6001);
    EXPECT_THAT(findIt(), ElementsAre(6002));
    EXPECT_EQ(memory.fullReads, 0);
}

TEST_F(IndexTest, IsNotBelievedForAnotherState)
{
    fill();
    memory.remove(6001);
    // The log is gone and the token has jumped, so the index can't learn of the removal from the
    // changes and has to drop what it knows.
    memory.forgetChanges();
    EXPECT_THAT(findIt(), IsEmpty());
    // The file written by fill() still has entry 6001, so it must not be taken up again after a
    // new start either.
    reopen();
    EXPECT_THAT(findIt(), IsEmpty());
}

TEST_F(IndexTest, DamagedFilesAreMadeAnew)
{
    fill();
    const auto size = std::filesystem::file_size(file());
    const auto damages = std::initializer_list<std::function<void()>>{
        [&] { std::filesystem::remove(file()); },
        [&] { std::filesystem::resize_file(file(), 0); },
        [&] { std::filesystem::resize_file(file(), size / 2); },
        [&] { std::ofstream(file()) << "not an index"; },
        [&] {
            // This file is whole and readable but made for another language, so only a check of
            // what it belongs to can refuse it.
            std::filesystem::copy_file(indexFile(dataFile(), Japanese), file(),
                                       std::filesystem::copy_options::overwrite_existing);
        },
    };
    // The index is made for the source language, so a search from Japanese is needed before the
    // last damage can copy that file.
    std::swap(source, target);
    find(u"x", Fuzzy); // writes the other language's file
    std::swap(source, target);
    // Each round also has to leave a new file behind, because resize_file() throws if the next
    // damage finds none.
    for (const auto& damage : damages) {
        damage();
        reopen();
        EXPECT_THAT(findIt(), ElementsAre(6001));
    }
}

TEST_F(IndexTest, WrongBytesCostNoHit)
{
    fill();
    const auto everything = [&] {
        // Takes in many methods at once, with a low minimum score, so that damage to different
        // tables of the file can show.
        return ids(find(u"One unmistakable sentence",
                        Fuzzy | Keyword | AutoPattern | PartialExact | PartialPattern | Pattern, 50));
    };
    const auto expected = everything();
    // The fixed seed gives the same places and bytes in each run.
    std::mt19937 random(3);
    for (const int wrongBytes : {1, 1, 1, 10, 2000}) {
        // Closes the index before its file is changed, so the wrong bytes are met on opening.
        index.reset();
        const auto size = std::filesystem::file_size(file());
        std::fstream stream(file(), std::ios::in | std::ios::out | std::ios::binary);
        for (int i = 0; i < wrongBytes; ++i) {
            const auto place = static_cast<std::streamoff>(random() % size);
            stream.seekg(place);
            const int old = stream.get();
            // Reading has moved the position on by one, and a file stream needs a seek between
            // reading and writing.
            stream.seekp(place);
            // The mask lies between 1 and 255 and is never 0, so the byte written differs from the
            // one read.
            stream.put(static_cast<char>(old ^ (1 + random() % 255)));
        }
        stream.close();
        reopen();
        EXPECT_EQ(everything(), expected);
        EXPECT_THAT(ids(find(u"unmistakable", Keyword)), ElementsAre(6001));
    }
}

// As a restored backup, a copy or a failing network folder do it.
TEST_F(IndexTest, AFileCanChangeWhileItIsInUse)
{
    fill();
    const auto size = std::filesystem::file_size(file());
    // Has the size of the real file, so the size gives no hint of the change.
    const std::string rubbish(size, 'x');
    for (const auto& change : std::initializer_list<std::function<void()>>{
             [&] { std::filesystem::resize_file(file(), 0); },
             [&] { std::filesystem::resize_file(file(), 100'000); },
             [&] { std::ofstream(file()) << rubbish; },
             [&] { std::filesystem::remove(file()); },
         }) {
        reopen();
        // Without this search the file would be opened only after the change, which is the case of
        // a damaged file and not of one in use.
        find(u"nothing", Fuzzy); // opens the file
        change();
        EXPECT_THAT(findIt(), ElementsAre(6001));
        EXPECT_THAT(ids(find(u"unmistakable", Keyword)), ElementsAre(6001));
        // Leaves the content as it was but adds two changes to the log, so the index must also be
        // able to follow the memory after its file was changed.
        memory.remove(memory.add(u"Another sentence", u"x"));
        EXPECT_THAT(findIt(), ElementsAre(6001));
    }
}

TEST_F(IndexTest, AFileLeftByAKilledProgramIsUsedUp)
{
    // The leftover lies under the name the writer uses before the index file is complete, so
    // fill() runs into it.
    const std::filesystem::path left = CheckedFileWriter::temporaryName(file());
    std::ofstream(left) << std::string(5'000'000, 'x');
    fill();
    EXPECT_FALSE(std::filesystem::exists(left));
    reopen();
    // With no full read after reopening, the file written over the leftover must have been
    // complete and readable.
    memory.fullReads = 0;
    EXPECT_THAT(findIt(), ElementsAre(6001));
    EXPECT_EQ(memory.fullReads, 0);
}

TEST_F(IndexTest, ForeignFilesUnderItsNamesAreNeitherWaitedForNorWritten)
{
    const std::filesystem::path unfinished = CheckedFileWriter::temporaryName(file()),
                                letter = file().replace_filename("letter");
    // Opening a pipe can block until someone opens its other end, and writing through a link would
    // change the letter. The first case takes the index's own name, the others that of the
    // unfinished file.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a pipe for the index", [&] { mkfifo(file().c_str(), 0600); }},
        {"a pipe", [&] { mkfifo(unfinished.c_str(), 0600); }},
        {"a link", [&] { std::filesystem::create_symlink(letter, unfinished); }},
        {"a second name", [&] { std::filesystem::create_hard_link(letter, unfinished); }},
    };
    // fill() would write an index file before anything is planted, and the first mkfifo would then
    // fail because the name is taken.
    for (std::uint64_t i = 0; i < 6000; ++i)
        memory.add(sample::pair(i));
    memory.add(u"An unmistakable sentence", u"x");
    for (const auto& [what, plant] : cases) {
        SCOPED_TRACE(what);
        // The letter has to exist before plant(), as a hard link can't be made to a missing file.
        std::ofstream(letter) << "Dear Ben";
        plant();
        reopen();
        EXPECT_THAT(findIt(), ElementsAre(6001));
        std::string content;
        std::getline(std::ifstream(letter), content);
        EXPECT_EQ(content, "Dear Ben");
        // Both names must be free for the next case. Removing a link leaves the letter itself
        // alone.
        std::filesystem::remove(file());
        std::filesystem::remove(unfinished);
    }
}

TEST_F(IndexTest, WorksWhereNoFileCanBeWritten)
{
    // No folder can be made under /proc, so the index has to do without its file. fill() can't be
    // used here, as it demands that the file exists.
    index = std::make_unique<MemoryIndex>("/proc/no/folder/test.ty3", memory);
    for (std::uint64_t i = 0; i < 6000; ++i)
        memory.add(sample::pair(i));
    memory.add(u"An unmistakable sentence", u"x");
    EXPECT_THAT(findIt(), ElementsAre(6001));
}

TEST(IndexFiles, BelongToTheirMemory)
{
    // Only the last ending is replaced; the dot within the name stays.
    EXPECT_EQ(indexFile("/a/my.memory.ty3", Japanese), "/a/my.memory.ja.tyi");
    EXPECT_EQ(indexFileEndings().size(), AllLanguages().size());
    EXPECT_EQ(indexFileEndings()[0], ".en.tyi");
}

// What the keys and normal forms of stored texts are must not change without the format's number: searches
// would miss entries.
TEST(IndexFile, OfTheCurrentFormatKeepsItsMeaning)
{
    // The order matters: text i must have the id i + 1 in the stored file.
    const std::pair<int, std::vector<std::u16string>> stored[] = {
        {English,
         {u"The voltage is 1.5 V.", u"Wait 5 minutes.", u"Open the file report.", u"Don’t press “Start”!"}},
        {Japanese,
         {u"電圧は1.5 Vです。", u"5分間待ちます。", u"ファイル「報告書」を開く。",
          u"「開始」を押さないで！"}}};
    for (const auto& [id, texts] : stored) {
        const LanguageInfo& language = GetLanguageInfo(id);
        const auto index = readIndexFile(
            std::string(EDITOR_TEST_DATA "/format2.") + std::string(language.tag) + ".tyi", language);
        ASSERT_TRUE(index);
        const IndexPart& rows = *index->parts.at(0).rows;
        for (std::size_t i = 0; i < texts.size(); ++i) {
            // The key is computed by today's code and looked up among the stored ones, so a
            // changed contentKey() finds no row.
            const std::vector<Row> found = rows.withContent(contentKey(texts[i]));
            ASSERT_EQ(found.size(), 1u) << language.tag << " " << i;
            EXPECT_EQ(rows.id(found[0]), std::int64_t(i + 1));
            // The frame key is made from the normal form, so this also notices a change in
            // folding. Several rows may share a frame, hence only the presence of the row is asked
            // for.
            const std::u16string normal = normalForm(texts[i], language.tokenizer().WritesBlanks());
            EXPECT_THAT(rows.withFrame(frameKey(normal, language)), testing::Contains(found[0]));
        }
    }
}

} // namespace
} // namespace mvtm
