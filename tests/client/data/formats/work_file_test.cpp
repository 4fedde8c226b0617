/*
 * Checks that a document, its importer's state and the settings survive a save and a load, and
 * that damaged, cut, huge or interrupted files are told from whole ones. WorkFileTest fills one
 * document with a little of everything. saved() writes it and returns the bytes, a test may alter
 * these, and load() writes them over the same file and reads them into a second document.
 * contentOf() turns a model into text, so that two documents compare in one step. Because load()
 * replaces the file, a test that needs the bytes as saved keeps the string from saved().
 */
#include "client/data/formats/work_file.h"
#include "client/data/formats/work_file_format.h"
#include "tests/client/data/formats/documents_fixture.h"
#include "tests/little_memory.h"

#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <fstream>
#include <future>
#include <optional>
#include <random>
#include <thread>

using namespace model;
using Action = CdataNBase::Action;

namespace {

// Everything that a document holds, as text.
std::string contentOf(const CdataNBase& document)
{
    std::string all = document.GetCategoryString() + std::to_string(document.GetBookmarkCategory()) + "\n";
    // Goes by line number, which counts from 1, so lines that do not count as sentences are
    // compared too.
    for (int n = 1; n <= document.GetLineCount(); ++n) {
        const LineAddress line = atLine(n);
        std::string block;
        // The block may hold zero bytes, as the one set by the fixture does. A std::string keeps
        // them, so a block cut at its zero would show up as a difference.
        EXPECT_GE(document.GetSentExtraData(line, block), 0);
        all += std::to_string(document.GetSentFlags(line)) + " " +
               std::to_string(document.GetSentStatus(line)) + " " +
               std::to_string(document.GetBookmarkBits(line)) + " " +
               std::string(document.GetOriginalText(line)) + "|" + block;
        for (const Side side : {Side::Source, Side::Target}) {
            all += "|" + std::string(document.GetText(line, side)) + "|";
            for (const AttributeWord word : document.GetAttrs(line, side))
                all += std::to_string(word) + ",";
            // All five numbers go in, the second range as well, so a phrase that kept its place
            // but lost its inner limits still differs.
            for (const Phrase& phrase : document.GetPhrases(line, side))
                for (const int word : {phrase.code, phrase.start, phrase.end, phrase.start2, phrase.end2})
                    all += std::to_string(word) + ";";
        }
        all += "\n";
    }
    return all;
}

// The constructor gives document and settings their content before each test. loadedSettings only
// receives what load() reads, and it keeps that between two loads of the same test.
class WorkFileTest : public DocumentsTest
{
protected:
    WorkFileTest()
    {
        CdataNBase& model = document.model;
        model.LoadCategories({{cp932("後で"), 0x0000FF}, {"x", 0x123456}});
        document.importer->InsertText("The first sentence  is long. A second one.\n\n2004\n", newDocument);
        // Mixes two-byte characters with katakana that take one byte in code page 932, so both
        // widths pass through the file.
        model.SetText(atSentence(1), Side::Target, cp932("最初のｶﾞ文。"), Action::New);
        model.SetPhrase(atSentence(1), 4, 8, 4, false, Action::New);
        model.SetBookmarkBits(atSentence(2), 2, Action::New);
        model.SetBookmarkCategory(1);
        // The explicit length, 6 + 1 + 6 = 13, keeps the zero in the middle. Without it the string
        // would end after "engine".
        model.SetExtraData(atSentence(2), std::string("engine\0result", 13));
        model.SetLock(atSentence(3), LockKind::User, Action::New);
        document.importer->SetKind(SourceKind::Html);
        document.importer->SetCataloguePath("/somewhere/DTD/html.cat");
        document.importer->SetSourceExt(".html");
        // Block n gets n copies of the letter 'a' + n, so no two blocks are alike: block 0 is
        // empty and block 3 is "ddd". One of the tests finds its place in the file by these
        // letters.
        for (int block = 0; block <= int(SettingsBlock::DefinedWords); ++block)
            settings.LoadBlock(SettingsBlock(block), std::string(block, char('a' + block)));
    }

    int save() { return SaveWorkFile(file, document.model, *document.importer, settings); }
    std::string saved()
    {
        // Only a result of 0 is a success. The file is then read back from the disk, so the bytes
        // are those really written.
        EXPECT_EQ(save(), 0);
        std::string bytes;
        EXPECT_FALSE(platform::readFile(file, bytes));
        return bytes;
    }
    LoadedWorkFile load(TestDocument& into, std::string_view bytes)
    {
        // The stream is a temporary that closes at the end of this statement. Without that, the
        // load in the next line could miss bytes that are still buffered.
        std::ofstream(file, std::ios::binary) << bytes; // many times: without waiting for the disk
        return LoadWorkFile(file, into.model, *into.importer, loadedSettings);
    }

    TestDocument document;
    StoredSettings settings, loadedSettings;
    platform::Path file = folder.path() / "a.edh";
};

TEST_F(WorkFileTest, ADocumentReopensAsItWasLeft)
{
    const std::string bytes = saved();
    // The length 40 is passed because the literal holds zero bytes. The extension and the word
    // behind it fill 16 bytes each, padded with zeros, so the last number stands at 4 + 16 + 16 =
    // 36. It is 5, low byte first, the same number that the load returns below.
    EXPECT_EQ(bytes.substr(0, 40),
              std::string("\1\0\0\1.html\0\0\0\0\0\0\0\0\0\0\0rivaro\0\0\0\0\0\0\0\0\0\0\5\0\0\0", 40));
    TestDocument again;
    const LoadedWorkFile loaded = load(again, bytes);
    EXPECT_EQ(loaded.result, 5);
    EXPECT_TRUE(loaded.isComplete);
    EXPECT_EQ(contentOf(again.model), contentOf(document.model));
    EXPECT_EQ(again.importer->GetKind(), SourceKind::Html);
    EXPECT_EQ(again.importer->GetCataloguePath(), "/somewhere/DTD/html.cat");
    EXPECT_EQ(again.importer->GetSourceExt(), ".html");
    for (int block = 0; block <= int(SettingsBlock::DefinedWords); ++block)
        EXPECT_EQ(loadedSettings.SaveBlock(SettingsBlock(block)), settings.SaveBlock(SettingsBlock(block)));
    // Loading goes through the model, yet it must look like a fresh start: not modified, redraw
    // unlocked as often as locked, and nothing to undo.
    EXPECT_FALSE(again.pane.documentModified);
    EXPECT_EQ(again.pane.locks, 0);
    EXPECT_EQ(again.model.GetUndoKind(), 0u);
    // This saves document, not again, a second time. Equal bytes show that the output depends only
    // on the content and not on how often it was saved.
    EXPECT_EQ(saved(), bytes);
}

TEST_F(WorkFileTest, ACopyIsWrittenWhileTheDocumentChangesAndCloses)
{
    std::optional<TestDocument> open;
    ASSERT_TRUE(load(open.emplace(), saved()).isComplete);
    open->model.SetText(atSentence(1), Side::Source, "Typed just now.", Action::New); // not stored yet
    // Taken before the copy and before the edits below, so it is the state that the copy has to
    // keep.
    const std::string now = contentOf(open->model);
    const WorkFileCopy copy(open->model, *open->importer, settings);
    std::atomic<bool> isRunning = false;
    auto content = std::async(std::launch::async, [&] {
        std::string last;
        // The flag is set in the loop's step, thus after the first content() has returned. The
        // edits then start while up to 199 further rounds are to come.
        for (int i = 0; i < 200; ++i, isRunning = true)
            last = copy.content();
        return last;
    });
    while (!isRunning)
        std::this_thread::yield();
    for (int i = 0; i < 500; ++i) { // the engine's old results make room for new ones
        open->model.SetExtraData(atSentence(2), "other " + std::to_string(i));
        open->model.SetText(atSentence(1), Side::Target, std::to_string(i), Action::New);
        open->model.DeleteSent(atSentence(3));
    }
    // Destroys the model while the other thread may still be writing, so the copy must not refer
    // to anything that the document owns.
    open.reset();
    TestDocument again;
    EXPECT_TRUE(load(again, content.get()).isComplete);
    EXPECT_EQ(contentOf(again.model), now);
}

TEST_F(WorkFileTest, OtherDirectionsAndOlderFilesOpen)
{
    std::string bytes = saved();
    TestDocument japanese(false);
    EXPECT_TRUE(load(japanese, bytes).isComplete);
    // The message before the last one is meant, as the load shows another one after it.
    EXPECT_EQ(messages.shown()[messages.shown().size() - 2].number, 40224);

    // Without everything behind the lines.
    const std::size_t lines = bytes.find(std::string("\3\0\0\0ddd", 7));
    ASSERT_NE(lines, bytes.npos);
    TestDocument old;
    // loadedSettings still holds what the first load left in it, so the check of Setup below also
    // shows that nothing of an earlier file remains.
    EXPECT_TRUE(load(old, bytes.substr(0, lines)).isComplete);
    EXPECT_EQ(old.model.GetSentCount(), 3);
    EXPECT_EQ(old.model.GetBookmarkBits(atSentence(2)), 1u); // which one is not known
    EXPECT_EQ(loadedSettings.SaveBlock(SettingsBlock::Setup), "");
}

TEST_F(WorkFileTest, SenselessBookmarksOfOlderFilesAreLeftOut)
{
    std::string bytes = saved();
    // The check at the end has to go first. With it in place a single changed byte makes the load
    // incomplete, as the damage test shows, and the bookmarks would not be tried by themselves.
    bytes.resize(bytes.size() - workfile::CheckSize);
    // The last 12 bytes are the one bookmark entry, which begins with its line, and the four bytes
    // before them are the count.
    const std::size_t line = bytes.size() - 12, count = line - 4;
    for (const std::size_t at : {line, count}) {
        std::string senseless = bytes;
        senseless[at] = 99;
        TestDocument old;
        EXPECT_TRUE(load(old, senseless).isComplete);
        // An impossible count gives the same 1 as a file that ends before the bookmarks. With a
        // good count but an impossible line the bookmark is dropped, so the result is 0. The
        // sentences are there in both cases.
        EXPECT_EQ(old.model.GetBookmarkBits(atSentence(2)), at == count ? 1u : 0u);
        EXPECT_EQ(old.model.GetSentCount(), 3);
    }
}

TEST_F(WorkFileTest, DamageIsToldAndNeverFatal)
{
    const std::string bytes = saved();
    TestDocument other;
    other.importer->InsertText("Mine.", newDocument);
    // These three fail before anything is replaced: a changed first byte, a header cut at 30 bytes
    // and a file that does not exist. Each has its own result, and other keeps its text.
    EXPECT_EQ(load(other, "\2" + bytes.substr(1)).result, -3003);
    EXPECT_EQ(load(other, bytes.substr(0, 30)).result, ReadError);
    EXPECT_EQ(LoadWorkFile(folder.path() / "no", other.model, *other.importer, loadedSettings).result,
              CannotOpen);
    EXPECT_THAT(other.lines(), testing::ElementsAre("Mine.|")); // untouched

    TestDocument again;
    // Loads into the same document again and again, so each round also replaces whatever the last
    // damaged file left. The last message must be an error exactly when the load is incomplete, so
    // a loss never passes in silence.
    const auto check = [&](const std::string& damaged, const std::string& what) {
        messages.clear();
        const LoadedWorkFile loaded = load(again, damaged);
        const bool isTold = messages.shown().back().kind & MessageKind::Error;
        EXPECT_NE(loaded.isComplete, isTold) << what;
        return loaded.isComplete;
    };
    std::size_t accepted = 0;
    // Tries each length from 0 up to one byte short of the whole file. check() returns a bool, so
    // accepted counts the lengths that pass as complete files.
    for (std::size_t size = 0; size < bytes.size(); ++size)
        accepted += check(bytes.substr(0, size), "cut at " + std::to_string(size));
    EXPECT_EQ(accepted, 5u); // the ends of older files
    // The fixed seed lets a failing offset fail again in the next run.
    std::mt19937 random(1);
    for (std::size_t at = 0; at < bytes.size(); ++at) {
        std::string damaged = bytes;
        // Flips exactly one bit of the byte, so the damaged file always differs from the good one.
        damaged[at] = static_cast<char>(damaged[at] ^ (1 << random() % 8));
        EXPECT_FALSE(check(damaged, "flipped at " + std::to_string(at)));
        damaged = bytes;
        damaged.insert(at, 1 + random() % 3, static_cast<char>(random()));
        EXPECT_FALSE(check(damaged, "lengthened at " + std::to_string(at)));
    }
    EXPECT_FALSE(check(bytes + "x", "lengthened"));
}

TEST_F(WorkFileTest, AFileLargerThanAnyDocumentIsNotReadWhole)
{
    const std::string bytes = saved();
    // The first line's text follows its header directly, so going back by the header's size finds
    // the header's start, and 4 more bytes lead to the length field.
    const std::size_t originalLength = bytes.find("The first") - workfile::LineHeaderSize + 4;
    const std::size_t cataloguePath = workfile::HeaderSize;
    for (const std::size_t length : {originalLength, cataloguePath}) {
        std::ofstream(file, std::ios::binary) << bytes;
        // With 6 GiB behind it, the false length below fits into the file, so comparing it with
        // the file's size is not enough to refuse it. The cast is needed because 6 << 30 overflows
        // an int.
        std::filesystem::resize_file(file, std::uintmax_t(6) << 30); // without taking place on the disk
        // Opened for reading as well as writing, since writing alone would empty the file. The
        // four bytes, low byte first, make 0x70000000, which is 1.75 GiB against the 64 MiB of
        // memory allowed below.
        std::fstream(file, std::ios::binary | std::ios::in | std::ios::out)
                .seekp(static_cast<std::streamoff>(length))
            << std::string("\0\0\0\x70", 4);

        TestDocument again;
        const LittleMemory little(64 << 20);
        EXPECT_LT(LoadWorkFile(file, again.model, *again.importer, loadedSettings).result, 0);
        EXPECT_EQ(lastMessage(), 49019);
        // After the refusal the document has as many lines as a new one, so no half-read lines
        // stay behind.
        EXPECT_EQ(again.model.GetLineCount(), TestDocument().model.GetLineCount());
    }
}

TEST_F(WorkFileTest, PiecesThatHadTheWholeTextGetTheirOwn)
{
    const std::string whole(5000, 'x');
    TestDocument pieces, again;
    for (const char* piece : {"xx & a", "xx b"})
        pieces.model.InsertSent(atLine(0), {.source = piece, .original = whole});
    ASSERT_EQ(SaveWorkFile(file, pieces.model, *pieces.importer, settings), 0);
    ASSERT_TRUE(LoadWorkFile(file, again.model, *again.importer, loadedSettings).isComplete);
    EXPECT_EQ(again.model.GetOriginalText(atLine(1)), whole);
    EXPECT_EQ(again.model.GetOriginalText(atLine(2)), "xx & a");
}

TEST_F(WorkFileTest, AFailedSaveLeavesTheOldFile)
{
    const std::string bytes = saved();
    // Makes the document differ from the file, so a file that was overwritten after all would be
    // noticed.
    document.model.SetText(atSentence(1), Side::Target, "new", Action::New);
    {
        // Limited to this block, so that the file is read and saved under normal conditions
        // afterwards.
        const FullDisk full;
        EXPECT_GT(save(), 0);
    }
    EXPECT_EQ(lastMessage(), 40230);
    std::string left;
    ASSERT_FALSE(platform::readFile(file, left));
    EXPECT_EQ(left, bytes);
    EXPECT_EQ(SaveWorkFile(folder.path() / "no/a", document.model, *document.importer, settings), CannotOpen);
}

TEST_F(WorkFileTest, AProcessKilledWhileSavingLeavesAWholeFile)
{
    // 2000 sentences of 20 characters make 40,000 characters, so a save takes long enough to be
    // hit in the middle.
    std::string text;
    for (int i = 0; i < 2000; ++i)
        text += "This is a sentence. ";
    document.importer->InsertText(text, newDocument);
    // A whole file must exist before the first round, because the child may be killed before it
    // has finished any save.
    ASSERT_EQ(save(), 0);
    for (int round = 0; round < 20; ++round) {
        const pid_t child = fork();
        if (child == 0) {
            // The child never leaves this loop and so never runs the rest of the tests. Only the
            // signal ends it.
            for (;;)
                (void)SaveWorkFile(file, document.model, *document.importer, settings);
        }
        // The wait grows from 500 to 13,800 microseconds over the 20 rounds, so the kill falls at
        // different points of a save.
        usleep(500 + round * 700);
        kill(child, SIGKILL);
        // Waits until the child is gone, so nothing writes to the file during the load and no dead
        // process is left over.
        waitpid(child, nullptr, 0);
        TestDocument again;
        ASSERT_TRUE(LoadWorkFile(file, again.model, *again.importer, loadedSettings).isComplete);
        ASSERT_EQ(again.model.GetSentCount(), document.model.GetSentCount());
    }
}

} // namespace
