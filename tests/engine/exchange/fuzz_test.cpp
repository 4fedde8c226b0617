// Every reader on files that were damaged at random: see tests/damage.h. After a crash the file is still in
// the test's temporary folder.
#include "engine/exchange/entry_reader.h"
#include "engine/exchange/entry_writer.h"
#include "tests/damage.h"
#include "tests/engine/test_memory.h"

#include <fstream>

namespace mvtm {

namespace {

// Takes well-formed files, damages copies of them at random and checks that reading them ends in a
// result or in an exception of the expected kind. The seeds are written by the program's own
// writers and kept as bytes in memory; the fragments listed here are passed along as material for
// the damage. Each round saves one damaged copy and opens it again from disk. Exchange files are
// read to their end, while memories are also searched and written to, so that damage found late is
// met as well.
constexpr std::string_view Pieces[] = {"<",
                                       ">",
                                       "&",
                                       "\"",
                                       "<seg>",
                                       "</tu>",
                                       "<!DOCTYPE x [",
                                       "<!ENTITY a 'b'>",
                                       "&a;",
                                       "]]>",
                                       "<![CDATA[",
                                       "&#0;",
                                       "&#xD800;",
                                       "\xFF\xFE",
                                       "\x81",
                                       "\r\n",
                                       ",",
                                       "\t",
                                       "\xEF\xBB\xBF",
                                       "encoding='utf-16'",
                                       "<?xml version='1.0'?>"};

} // namespace

class FuzzTest : public MemoryTest
{
protected:
    // The format follows from the ending of the name. finish() comes before load(), so that the
    // bytes read back are those of a complete file.
    std::string seedFile(const std::string& name, const std::string& encoding)
    {
        const auto writer = openEntryWriter(
            {path(name), FormatAuto, encoding, {English, Japanese}, {{"description", u"説明"}}});
        for (std::uint64_t i = 0; i < 4; ++i)
            writer->write(sample::pair(i));
        writer->finish();
        return load(name);
    }
    std::string load(const std::string& name)
    {
        std::ifstream file(path(name), std::ios::binary);
        // Binary mode and the raw stream iterators give the bytes unchanged, including zeros and
        // line ends; the empty second iterator marks the end of the stream.
        return {std::istreambuf_iterator<char>(file), {}};
    }
    void save(const std::string& name, const std::string& content)
    {
        std::filesystem::remove(path(name)); // overwriting would wait for the disk
        // The stream is a temporary and closes at the end of this statement, so the content is
        // written out before a reader opens the file.
        std::ofstream(path(name), std::ios::binary) << content;
    }
};

TEST_F(FuzzTest, ExchangeFiles)
{
    // The ending is kept with the content because the damaged copy needs it in its name for the
    // format to be recognised.
    struct Seed
    {
        std::string ending, content;
    };
    std::vector<Seed> seeds;
    // Three endings in three encodings make nine seeds. The encodings of one ending share a file
    // name, so each is loaded into memory before the next replaces it.
    for (const std::string ending : {".tmx", ".csv", ".tsv"})
        for (const std::string encoding : {"UTF-8", "UTF-16", "Shift_JIS"})
            seeds.push_back({ending, seedFile("seed" + ending, encoding)});
    Damage damage(1000);
    while (damage.goesOn()) {
        // The seed is referenced and stays whole; the damage goes into the copy that is saved.
        const auto& [ending, content] = seeds[damage.number(seeds.size())];
        save("fuzz" + ending, damage.damaged(content, Pieces));
        std::size_t entries = 0, units = 0;
        try {
            const auto reader =
                openEntryReader({path("fuzz" + ending), FormatAuto, "", {English, Japanese}, {}});
            // Counts readable and damaged units alike. A DamagedUnit concerns one unit, so it is
            // caught inside the loop and reading goes on with the same reader; another TMException
            // ends the file.
            for (EntryRecord entry;; ++units)
                try {
                    if (!reader->read(entry))
                        break;
                    ++entries;
                } catch (const DamagedUnit&) {
                    // The reader must still be usable after the exception, and its progress must
                    // not be negative.
                    ASSERT_FALSE(reader->percentage() < 0);
                }
        } catch (const TMException& failure) {
            // Errors are reported as negative codes, so zero or more would look like success to a
            // caller.
            ASSERT_LT(failure.code(), 0);
        }
        // A seed holds four pairs, so a count in the thousands cannot come from real content.
        ASSERT_LT(units, 10000u) << "reading does not end";
    }
}

TEST_F(FuzzTest, Memories)
{
    auto memory = newMemory("seed.ty3");
    for (std::uint64_t i = 0; i < 4; ++i)
        add(memory, sample::pair(i));
    // Lets go of the memory before its file is read as bytes for the seed.
    memory = {};
    const std::string seed = load("seed.ty3");
    Damage damage(100);
    while (damage.goesOn()) {
        save("fuzz.ty3", damage.damaged(seed, Pieces));
        try {
            // Opening may already throw. The object lives inside the try block, so the file is
            // closed again before the next round replaces it.
            DataFile file(path("fuzz.ty3"));
            // At most 1000 entries are asked for and the seed has four, so a full result would
            // mean that the damage makes entries appear without end.
            const std::size_t count = file.entriesAfter(0, 1000).size();
            ASSERT_LT(count, 1000u);
            // The results of these queries are not checked, since damaged data may give anything;
            // what counts is that they return or throw a TMException.
            file.changesSince(file.token());
            file.texts(Japanese, 0, 1000);
            file.equalTexts(English, sample::pair(1).segments[0].text);
            file.beginWriting();
            file.change([](DataFile::Change& change) {
                // Covers three kinds of change: pair 1 is already among the seeds 0 to 3, pair 9
                // is new, and the entry 2 is removed.
                change.store(sample::pair(1));
                change.store(sample::pair(9));
                change.remove(2);
            });
        } catch (const TMException& failure) {
            ASSERT_LT(failure.code(), 0);
        }
        // A journal left by an interrupted change belongs to this round's content. The next file
        // has the same name and must not be opened together with it. Removing a file that does not
        // exist is no error.
        std::filesystem::remove(path("fuzz.ty3-journal"));
    }
}

} // namespace mvtm
