// Whole files into memories and out of them.
#include "engine/exchange/file_writer.h"
#include "engine/exchange/transfer.h"
#include "tests/engine/test_memory.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>
#include <functional>

namespace mvtm {

using testing::ElementsAre;

namespace {

// Records what an import or export reports and lets each test supply the answers. Without a
// function of its own a test answers 0 to everything, and the work goes on.
class Listener : public TMCallback
{
public:
    std::function<int(int)> onProgress = [](int) { return 0; };
    std::function<int(int, std::u16string, TMEntry*, TMEntry*)> onProblem = [](int, std::u16string, TMEntry*,
                                                                               TMEntry*) { return 0; };
    // Grows over the whole life of the listener, so a test that wants the numbers of one run has
    // to look before the next one starts.
    std::vector<int> percents;
    // Stays -1 until Exported is called; 0 is a real result, as the export to TMX below shows.
    std::int64_t replaced = -1;

    void Exported(std::int64_t replacedCharacters) override { replaced = replacedCharacters; }
    int IsAbort() override { return 0; }
    int Progress(int percent) override
    {
        // Noted before the answer is asked for, so the percentage at which a test stops the work
        // is in the list too.
        percents.push_back(percent);
        return onProgress(percent);
    }
    int Importing(int code, std::uint32_t, std::uint32_t, const char16_t* line, TMEntry* imported,
                  TMEntry* stored) override
    {
        // The line becomes a std::u16string on the way, so it must be a zero-terminated text and
        // not null.
        return onProblem(code, line, imported, stored);
    }
    int Translating(int, int, std::intptr_t, const char16_t*, std::intptr_t, std::uint32_t, char16_t*,
                    std::intptr_t, std::intptr_t, int*) override
    {
        return 1;
    }
};

// Reads raw bytes, without translating line ends. A file that cannot be opened gives an empty
// string and no error.
std::string content(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

} // namespace

class TransferTest : public MemoryTest
{
protected:
    // A memory gives its entries ids of its own, so copies in two memories are compared with the
    // ids levelled. The vector is taken by value, and the caller's entries keep theirs.
    static std::vector<EntryRecord> withoutIds(std::vector<EntryRecord> entries)
    {
        for (EntryRecord& entry : entries)
            entry.id = -1;
        return entries;
    }
};

// PAIRS=1000000 makes this the long run.
TEST_F(TransferTest, EverythingComesBackThroughEveryFormat)
{
    const char* wanted = std::getenv("PAIRS");
    auto source = newMemory("source.ty3");
    source->SetDescription(u"私のメモリ");
    // A value of PAIRS that is not a number becomes 0, and the test then runs with the odd entry
    // alone.
    const std::uint64_t pairs = wanted ? std::strtoull(wanted, nullptr, 10) : 500;
    source->shared()->change([&](DataFile::Change& change) {
        for (std::uint64_t i = 0; i < pairs; ++i)
            change.store(sample::pair(i));
        // Gathers what means something to one of the formats: markup, quotes, tabs, commas, line
        // ends and the "]]>" of XML. The spaces at both ends would fall to trimming, and a bare
        // carriage return to the line end rules of XML, if the writers did not protect them.
        EntryRecord odd = texts(u" <$1=a&b> \"q\"\t\r\nx, y ", u"\n「<seg>」]]>\r，\uFEFF");
        odd.author = u"A\n\"<&>\tB";
        odd.title = u"C:\\表\\file,1.doc";
        odd.comment = u"'";
        change.store(odd);
    });
    const std::vector<EntryRecord> expected = withoutIds(all(source));

    // Shift_JIS is tried with TMX alone. The next test shows that csv and tsv replace characters
    // which it lacks, and then the entries could not come back equal.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"a.tmx", FormatTmx11, "UTF-8"}, {"b.tmx", FormatTmx14, "UTF-16"}, {"c.tmx", FormatAuto, "Shift_JIS"},
        {"d.csv", FormatAuto, "UTF-8"},  {"e.tsv", FormatAuto, "UTF-16"},  {"f.csv", FormatCsv, ""}};
    for (const auto& [name, format, encoding] : cases) {
        ASSERT_EQ(source->Export(path(name).c_str(), format, encoding, 0, nullptr), Ok) << name;
        auto target = newMemory(std::string(name) + ".ty3");
        std::int64_t imported = 0, skipped = 0;
        // Whatever the export was told, the import gets FormatAuto and no encoding, so it has to
        // find out both from the file.
        ASSERT_EQ(
            target->Import(path(name).c_str(), FormatAuto, "", 0, nullptr, nullptr, &imported, &skipped), Ok);
        // The one more is the odd entry: 501 without PAIRS.
        EXPECT_EQ(imported, static_cast<std::int64_t>(pairs + 1));
        EXPECT_EQ(skipped, 0);
        // Vectors are compared place by place, so the entries must also come back in the same
        // order.
        EXPECT_TRUE(withoutIds(all(target)) == expected) << name;
    }
    auto target = newMemory("target.ty3");
    ASSERT_EQ(
        target->Import(path("source.ty3").c_str(), FormatTy3, "", 0, nullptr, nullptr, nullptr, nullptr), Ok);
    EXPECT_TRUE(withoutIds(all(target)) == expected);
}

// Shift_JIS has no „ and no line separator; what stands for them must not end a field or a line.
TEST_F(TransferTest, CharactersThatAnEncodingLacksCostNoPair)
{
    auto source = newMemory("source.ty3");
    for (const char16_t* text : {u"„Go“, he said", u"one\u2028two", u"tab\u2003and „quote“", u"plain"})
        add(source, texts(text, u"訳"));
    // Four characters are lost to Shift_JIS: one „ in the first text, the line separator in the
    // second, the wide space and another „ in the third. The closing “ exists there. TMX reports 0
    // because it can write such characters as references.
    constexpr std::pair<const char*, int> files[] = {{"a.csv", 4}, {"a.tsv", 4}, {"a.tmx", 0}};
    for (const auto& [name, replaced] : files) {
        Listener listener;
        ASSERT_EQ(source->Export(path(name).c_str(), FormatAuto, "Shift_JIS", 0, &listener), Ok);
        EXPECT_EQ(listener.replaced, replaced) << name;
        auto target = newMemory(std::string(name) + ".ty3");
        ASSERT_EQ(target->Import(path(name).c_str(), FormatAuto, "", 0, nullptr, nullptr, nullptr, nullptr),
                  Ok);
        ASSERT_EQ(all(target).size(), 4u) << name;
        // A field that a replaced character cut in two would push 訳 out of its column, so the
        // translation is checked besides the number of entries.
        for (const EntryRecord& entry : all(target))
            EXPECT_EQ(entry.find(Japanese)->text, u"訳") << name;
    }
}

TEST_F(TransferTest, AnotherMemoryLacksPropertiesToo)
{
    const auto source = newMemory("source.ty3");
    EntryRecord complete = texts(u"a", u"あ");
    complete.author = u"Anna";
    complete.date = 7;
    add(source, complete);
    add(source, texts(u"b", u"い"));
    // The first entry has its own author and date and takes just the comment from here; the second
    // has none of the three. A model fills gaps and must not overwrite.
    EntryRecord model;
    model.author = u"Model";
    model.comment = u"imported";
    model.date = 5;
    const Ref entry(new Entry(model));
    const auto target = newMemory();
    ASSERT_EQ(
        target->Import(path("source.ty3").c_str(), FormatAuto, "", 0, nullptr, entry.get(), nullptr, nullptr),
        Ok);
    const auto entries = all(target);
    EXPECT_EQ(entries[0].author, u"Anna");
    EXPECT_EQ(entries[0].date, 7);
    EXPECT_EQ(entries[0].comment, u"imported");
    EXPECT_EQ(entries[1].author, u"Model");
    EXPECT_EQ(entries[1].date, 5);
}

TEST_F(TransferTest, TheListenerDecidesAboutEqualEntries)
{
    auto memory = newMemory();
    EntryRecord stored = texts(u"Yes", u"はい");
    stored.author = u"old";
    add(memory, stored);
    // The rows are one that equals the stored entry but for its author, a new one, one with a
    // misplaced quote and one without a translation.
    std::ofstream(path("in.csv")) << "Yes,はい,H,,new\nNo,いいえ\nbad\"line,x\nAlone,\n";

    Listener listener;
    std::vector<int> codes;
    int answer = 0;
    // Takes answer and codes by reference, so setting answer between the runs changes what the
    // same function replies.
    listener.onProblem = [&](int code, const std::u16string& line, TMEntry* imported, TMEntry* old) {
        codes.push_back(code);
        EXPECT_FALSE(line.empty());
        if (code != EntryExists)
            return 0;
        EXPECT_EQ(std::u16string(imported->GetAuthor()), u"new");
        EXPECT_EQ(std::u16string(old->GetAuthor()), u"old");
        return answer;
    };
    const auto import = [&](std::int64_t imported, std::int64_t skipped) {
        // Starting at -1 shows whether Import wrote the counts at all.
        std::int64_t counts[2] = {-1, -1};
        const int result = memory->Import(path("in.csv").c_str(), FormatAuto, "", 0, &listener, nullptr,
                                          &counts[0], &counts[1]);
        EXPECT_EQ(counts[0], imported);
        EXPECT_EQ(counts[1], skipped);
        return result;
    };

    // "No" is imported. "Yes" is skipped because the answer is 0, and the two bad rows are skipped
    // as well, which makes 3.
    EXPECT_EQ(import(1, 3), Ok);
    EXPECT_THAT(codes, testing::UnorderedElementsAre(EntryExists, DataDamaged, BadArgument));
    EXPECT_EQ(all(memory)[0].author, u"old");
    answer = Aborted;
    // A stopped import leaves both counts untouched.
    EXPECT_EQ(import(-1, -1), Aborted);
    // Takes out "No", which the first run stored, so that the last run finds it new again. With
    // the answer 1 the new "Yes" replaces the old one: 2 imported, 2 skipped, and still 2 entries
    // in the memory.
    memory->DeleteEntry(all(memory)[1].id);
    answer = 1;
    EXPECT_EQ(import(2, 2), Ok);
    EXPECT_EQ(memory->GetEntryCount(), 2);
    EXPECT_THAT(all(memory), testing::Contains(testing::Field(&EntryRecord::author, u"new")));
}

TEST_F(TransferTest, ADamagedFileGivesWhatItHasAndACode)
{
    auto memory = newMemory();
    std::ofstream(path("in.tmx"))
        << "<tmx><body><tu><tuv lang='en'><seg>A</seg></tuv><tuv lang='ja'><seg>B</seg></tuv>"
           "</tu><tu>";
    // The code reports the damage, yet the unit before it is stored. A caller must not take a
    // failed import for one that changed nothing.
    EXPECT_EQ(memory->Import(path("in.tmx").c_str(), FormatTmx, "", 0, nullptr, nullptr, nullptr, nullptr),
              DataDamaged);
    EXPECT_EQ(memory->GetEntryCount(), 1);
}

TEST_F(TransferTest, ProgressReachesTheEndAndCanStopTheWork)
{
    auto memory = newMemory();
    memory->shared()->change([](DataFile::Change& change) {
        for (std::uint64_t i = 0; i < 97; ++i)
            change.store(sample::pair(i));
    });
    Listener listener;
    ASSERT_EQ(memory->Export(path("out.tmx").c_str(), FormatAuto, "", 0, &listener), Ok);
    EXPECT_THAT(listener.percents, ElementsAre(0, 50, 99, 100));

    const std::string before = content(path("out.tmx"));
    // Makes the memory differ from the exported file. Without it a finished export would write the
    // same pairs again, and the comparison below could not tell it from a stopped one.
    add(memory, texts(u"new", u"新"));
    // Stopping at 100 must work too, so that report has to come before the new file takes the
    // place of the old one.
    for (const int stopAt : {0, 50, 100}) {
        listener.onProgress = [&](int percent) { return percent >= stopAt ? Aborted : 0; };
        EXPECT_EQ(memory->Export(path("out.tmx").c_str(), FormatAuto, "", 0, &listener), Aborted);
        EXPECT_EQ(content(path("out.tmx")), before) << "an export that was stopped leaves the old file";
    }
    auto target = newMemory("target.ty3");
    listener.onProgress = [&](int) { return Aborted; };
    EXPECT_EQ(
        target->Import(path("out.tmx").c_str(), FormatAuto, "", 0, &listener, nullptr, nullptr, nullptr),
        Aborted);
}

// The index takes in the texts while they are imported, whatever else happens to the memory meanwhile.
TEST_F(TransferTest, EverythingImportedIsFoundOnceAtTheEnd)
{
    // The pairs are written once and then imported into four new memories: with two or three
    // languages, left alone or used during the import.
    constexpr std::uint64_t Entries = 3000;
    const auto writer = openEntryWriter({path("pairs.tmx"), FormatTmx, "", {English, Japanese}, {}});
    for (std::uint64_t i = 0; i < Entries; ++i)
        writer->write(sample::pair(i));
    writer->finish();
    for (const bool isUsedMeanwhile : {false, true})
        for (const std::size_t count : {2, 3}) {
            std::vector<int> languages{English, Japanese, French};
            languages.resize(count);
            // The name holds both settings, as in "2.ty3" or "3used.ty3", so each run starts with
            // a file of its own.
            const auto memory =
                newMemory(std::to_string(count) + (isUsedMeanwhile ? "used.ty3" : ".ty3"), languages);
            const auto found = [&] {
                const Ref results(search(
                    {{&memory->shared()->index}, English, Japanese, u"t", Keyword, IgnoreCase, 70, -1}));
                // A multiset, because an entry that is in the index twice would vanish in a set
                // and go unnoticed.
                std::multiset<std::int64_t> ids;
                for (int i = 0; i < results->GetCount(); ++i)
                    ids.insert(results->GetHit(i)->GetEntry(0)->GetId());
                return ids;
            };
            Listener listener;
            int reports = 0;
            listener.onProgress = [&](int) {
                // Each twentieth report interrupts the import with a search, a removal and an
                // addition. The hits do not matter here; the search makes the index work while it
                // is still being filled. The added text begins with "the", so it belongs to what
                // must be found in the end.
                if (isUsedMeanwhile && ++reports % 20 == 0) {
                    found();
                    memory->DeleteEntry(memory->GetEntryCount() / 2);
                    add(memory, texts(u"the " + sample::digits(static_cast<std::uint64_t>(reports)), u"x"));
                }
                return 0;
            };
            importEntries(*memory->shared(), {path("pairs.tmx"), FormatAuto, "", &listener, {}, 500});
            EXPECT_TRUE(std::ranges::is_sorted(listener.percents));
            EXPECT_EQ(listener.percents.back(), 100);
            // The hundred may be reported only when the index is complete too, since a search
            // follows directly.
            EXPECT_EQ(std::ranges::count(listener.percents, 100), 1) << "nothing is left to do then";
            std::multiset<std::int64_t> expected;
            // Works out the hits without the index. The space in front lets the first word count
            // as well: "the 20" becomes " the 20" and contains " t". This comparison heeds case
            // and the search does not, so a sample word with a capital T would make the two
            // differ.
            for (const EntryRecord& entry : all(memory))
                if ((u" " + entry.find(English)->text).find(u" t") != std::u16string::npos)
                    expected.insert(entry.id);
            EXPECT_EQ(found(), expected);
        }
}

TEST_F(TransferTest, RefusesWhatWouldCostAMemory)
{
    auto memory = newMemory();
    add(memory, texts(u"a", u"b"));
    // A real memory under the name of a text file: the ending says tmx and the content says
    // otherwise.
    newMemory("other.ty3");
    std::filesystem::rename(path("other.ty3"), path("other.tmx"));
    EXPECT_EQ(memory->Export(path("test.ty3").c_str(), FormatTmx, "", 0, nullptr), CannotCreate);
    // Going by the ending, this would be an ordinary file to replace. Export has to look at what
    // is there before it writes.
    EXPECT_EQ(memory->Export(path("other.tmx").c_str(), FormatAuto, "", 0, nullptr), CannotCreate);
    const auto import = [&](const char* name, int format) {
        return memory->Import(path(name).c_str(), format, "", 0, nullptr, nullptr, nullptr, nullptr);
    };
    EXPECT_EQ(import("test.ty3", FormatTy3), BadArgument);
    EXPECT_EQ(import("other.tmx", FormatAuto), CannotOpen) << "reading it as text would drop its locks";
    // None of old.ty2, x.doc and x.tmx is created in this test, so these codes come from the name
    // and the format number before a file is needed.
    EXPECT_EQ(import("old.ty2", FormatAuto), NotAMemory);
    EXPECT_EQ(import("x.doc", FormatAuto), BadArgument);
    EXPECT_EQ(import("x.tmx", 0), BadArgument);
    EXPECT_EQ(memory->Export(path("x.ty3").c_str(), FormatAuto, "", 0, nullptr), BadArgument);
    memory->Close();
    // After Close an import is refused, but the number of entries can still be asked for.
    EXPECT_EQ(import("x.tmx", FormatAuto), NotUsable);
    EXPECT_EQ(memory->GetEntryCount(), 1);
}

TEST_F(TransferTest, AWriterThatIsNotClosedLeavesTheOldFile)
{
    std::ofstream(path("doc.tmx")) << "old";
    const int languages[] = {English, Japanese};
    const Ref entry(new Entry(texts(u"a", u"b")));
    Ref writer(new FileWriter);
    EXPECT_EQ(writer->Write(entry.get()), NotUsable);
    ASSERT_EQ(writer->Open(path("doc.tmx").c_str(), FormatTmx11, "UTF-8", languages, 2, nullptr, 0), Ok);
    EXPECT_EQ(writer->Write(entry.get()), Ok);
    // Drops the writer without closing it. What was written must then disappear, and the old
    // document must be as before.
    writer = {};
    EXPECT_EQ(content(path("doc.tmx")), "old");
    // The one file in the directory is doc.tmx, so the writer has left no half-written file beside
    // it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(path("")), {}), 1);
}

} // namespace mvtm
