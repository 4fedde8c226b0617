/*
 * Runs imports and exports to their end and checks what is left in the memories and files. Most
 * tests write a small or large pairs file, start a job through run(), which blocks until the
 * completion event, and compare the counts and the error text. Handlers joined with Connect answer
 * while the job is working, whereas those joined with ConnectOnGui need the test to process
 * events. Some tests fork a second process, to show that two programs can share one memory. The
 * last test needs no job and checks how the exchange settings are stored.
 */
#include "tests/transmem/exchange/transfer_test.h"
#include "transmem/exchange/exchange_settings.h"
#include "transmem/models/error_texts.h"

#include <QCoreApplication>

#include <future>

#include <csignal>

#include <sys/wait.h>

using namespace mavo;
using testing::ElementsAre;
using testing::EndsWith;

namespace {

class JobsTest : public TransferTest
{
protected:
    // Tab-separated pairs "number n" and "<prefix>n".
    platform::Path pairsFile(int count, const std::string& name = "pairs.tsv",
                             const std::string& prefix = "数")
    {
        std::string text;
        for (int i = 0; i < count; ++i)
            text += "number " + std::to_string(i) + "\t" + prefix + std::to_string(i) + "\r\n";
        // replaceFile returns an error, so false means that the file was written.
        EXPECT_FALSE(platform::replaceFile(path(name), text));
        return path(name);
    }
};

} // namespace

TEST_F(JobsTest, NamesAreChecked)
{
    std::filesystem::create_directory(path("folder"));
    const platform::Path source = pairsFile(1);
    struct Case
    {
        platform::Path source, target;
        TmImportDirection direction;
        std::u16string message;
    };
    // Each case breaks one rule. The second and third differ only in the direction, which decides
    // whether the message speaks of a missing file or a missing memory.
    const Case imports[] = {
        {"", source, TmImportDirection::NamedFile, u"インポート元ファイル名が指定されていません。"},
        {source, "", TmImportDirection::NamedFile, u"インポート先ファイル名が指定されていません。"},
        {source, "", TmImportDirection::MemoryInUse, u"インポート先翻訳メモリが指定されていません。"},
        {path("folder"), source, TmImportDirection::NamedFile,
         AppendPathText(u"指定されたインポート元ファイルは存在しません。", path("folder"))},
        {source, path("folder"), TmImportDirection::NamedFile,
         AppendPathText(u"インポート先にフォルダが指定されています。", path("folder"))},
    };
    for (const Case& c : imports) {
        // importParam passes its name through file(), so the case's target is put in afterwards,
        // just as it is.
        const auto param = importParam(c.source, "");
        param->DstFileName = c.target;
        param->ImportType = c.direction;
        const auto end = run(param);
        EXPECT_FALSE(end.Succeeded);
        EXPECT_EQ(textOf(end.Error), platform::toUtf8(c.message));
    }
    const auto param = exportParam("missing", path("out.tmx"));
    EXPECT_EQ(textOf(run(param).Error),
              platform::toUtf8(
                  AppendPathText(u"指定されたエクスポート元翻訳メモリは存在しません。", file("missing"))));
    // The same parameters serve a second run. That works because run() makes a new job and drops
    // its completion handler at the end.
    param->SrcFileName.clear();
    EXPECT_EQ(textOf(run(param).Error), platform::toUtf8(u"エクスポート元翻訳メモリが指定されていません。"));
}

TEST_F(JobsTest, AMissingDestinationIsMade)
{
    // Neither the folder "new" nor the memory exists yet. The memory takes its name from the last
    // part of the path.
    const auto end = run(importParam(pairsFile(3), "new/名前"));
    EXPECT_EQ(end.ImportedCount, 3) << textOf(end.Error);
    const TmMemory memory(file("new/名前"));
    EXPECT_EQ(memory.GetName(), u"名前");
    EXPECT_EQ(memory.GetPermission(), TmMemoryPermission::User);
}

TEST_F(JobsTest, TheUserDecidesAboutEqualEntries)
{
    const platform::Path source = pairsFile(3);
    const auto first = importParam(source, "a");
    first->EntryTemplate->SetComment(u"first");
    ASSERT_TRUE(run(first).Succeeded);

    // With no handler to decide, equal entries are skipped and the old ones stay.
    const auto kept = run(importParam(source, "a"));
    EXPECT_EQ(kept.ImportedCount, 0);
    EXPECT_EQ(kept.SkippedCount, 3) << "nobody was asked";

    const auto second = importParam(source, "a");
    second->EntryTemplate->SetComment(u"second");
    second->ImportProgress.Connect([](void*, TmImportProgressEventArgs* args) {
        // ExistingEntry is null in reports that are not about an equal entry, and those need no
        // answer.
        if (!args->ExistingEntry)
            return;
        EXPECT_EQ(args->Code, mvtm::EntryExists);
        EXPECT_EQ(args->ExistingEntry->GetComment(), u"first");
        // "number 0" and "number 2" are overwritten and "number 1" is declined. Declining means
        // Continue true and Overwrite false; overwriting is the reverse. This gives 2 imported and
        // 1 skipped.
        const bool isTaken = args->Entry->GetText(TmLanguage::English) != u"number 1";
        args->Continue = !isTaken;
        args->Overwrite = isTaken;
    });
    const auto overwritten = run(second);
    EXPECT_EQ(overwritten.ImportedCount, 2);
    EXPECT_EQ(overwritten.SkippedCount, 1);
    std::vector<std::u16string> comments;
    for (const auto& entry : allEntries("a"))
        comments.push_back(entry->GetComment());
    // The declined entry stood second in the source but is listed first now, as the overwritten
    // ones come after it.
    EXPECT_THAT(comments, ElementsAre(u"first", u"second", u"second"));
}

TEST_F(JobsTest, ADamagedUnitDoesNotStopWhoOverwritesAll)
{
    // The first unit has no Japanese text and cannot become an entry; the second is complete.
    const std::string broken =
        "<tmx><body><tu><tuv lang='en'><seg>one</seg></tuv></tu>"
        "<tu><tuv lang='en'><seg>two</seg></tuv><tuv lang='ja'><seg>二</seg></tuv></tu>"
        "</body></tmx>";
    ASSERT_FALSE(platform::replaceFile(path("broken.tmx"), broken));
    const auto param = importParam(path("broken.tmx"), "a");
    // Gives the same answer to every report, the one about the damaged unit included. Although
    // Continue is false, the run goes on to the second unit and counts the first as skipped.
    param->ImportProgress.Connect([](void*, TmImportProgressEventArgs* args) {
        args->Continue = false;
        args->Overwrite = true;
    });
    const auto end = run(param);
    EXPECT_EQ(end.ImportedCount, 1) << textOf(end.Error);
    EXPECT_EQ(end.SkippedCount, 1);
}

TEST_F(JobsTest, AnAbortedExportLeavesTheOldFile)
{
    ASSERT_TRUE(run(importParam(pairsFile(200), "a")).Succeeded);
    ASSERT_FALSE(platform::replaceFile(path("out.tmx"), "old"));
    const auto param = exportParam("a", path("out.tmx"));
    // The job is made here and not by run(), because the handler needs it to request the abort.
    TmExporter exporter;
    std::promise<TmExportCompleteEventArgs> end;
    std::atomic<int> reports = 0;
    param->ExportProgress.Connect([&](void*, TmExportProgressEventArgs*) {
        ++reports;
        exporter.RequestAbort();
    });
    // An aborted export still raises its completion event, with the abort as the error. The
    // arguments are copied, so they can be read after the handler has returned.
    param->ExportComplete.Connect([&](void*, TmExportCompleteEventArgs* args) { end.set_value(*args); });
    exporter.Initialize();
    exporter.Export(param);
    EXPECT_EQ(textOf(end.get_future().get().Error),
              platform::toUtf8(u"翻訳メモリのエクスポートを中断しました。"));
    EXPECT_EQ(reports, 1) << "no progress after the request";
    std::string content;
    ASSERT_FALSE(platform::readFile(path("out.tmx"), content));
    // The target keeps its former content, so a partial export must not reach it.
    EXPECT_EQ(content, "old");
}

TEST_F(JobsTest, AnExportNeverTakesTheMemorysPlace)
{
    ASSERT_TRUE(run(importParam(pairsFile(3), "a")).Succeeded);
    // The target is the memory's own file. The export has to fail and leave the 3 entries where
    // they are.
    const auto param = exportParam("a", file("a"));
    param->FileFormat = TmExportFileFormat::Tmx14;
    EXPECT_FALSE(run(param).Succeeded);
    EXPECT_EQ(TmMemory(file("a")).GetEntryCount(), 3);
}

// The windows' thread handles the events; it can close the dialog while the worker waits for it.
TEST_F(JobsTest, AClosedDialogEndsTheRunAtOnce)
{
    // Large enough that the import is still busy after three progress reports.
    const auto param = importParam(pairsFile(30'000), "a");
    int begun = 0, reports = 0, ended = 0;
    {
        // The block stands for the dialog's lifetime: the importer is destroyed at its end while
        // the import is still going on.
        TmImporter importer;
        importer.ConnectOnGui<TmImportBeginEventArgs>(param->ImportBegin, [&](auto&) { ++begun; });
        importer.ConnectOnGui<TmImportProgressEventArgs>(param->ImportProgress, [&](auto&) { ++reports; });
        importer.ConnectEndOnGui<TmImportCompleteEventArgs>(param->ImportComplete, [&](auto&) { ++ended; });
        importer.Initialize();
        importer.Import(param);
        EXPECT_TRUE(importer.IsRunning());
        EXPECT_THROW(importer.Import(param), Exception) << "one at a time";
        // Handlers joined with ConnectOnGui run inside processEvents on this thread. Without this
        // loop no report would arrive, and this is also why plain counters are enough.
        while (reports < 3)
            QCoreApplication::processEvents();
    }
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(ended, 0) << "nobody is there to hear it";
    // Fewer entries than the source has show that the import was cut short and did not run on to
    // its end.
    EXPECT_LT(TmMemory(file("a")).GetEntryCount(), 30'000);
}

TEST_F(JobsTest, ADialogHearsOfEveryRun)
{
    TmImporter importer;
    importer.Initialize();
    // One importer does both runs, but the events belong to the parameters, so the handler is
    // connected anew each time. The second run finds its 10 pairs already stored and still counts
    // as succeeded.
    for (int run = 1; run <= 2; ++run) {
        const auto param = importParam(pairsFile(10), "a");
        std::optional<TmImportCompleteEventArgs> end;
        importer.ConnectEndOnGui<TmImportCompleteEventArgs>(param->ImportComplete,
                                                            [&](auto& args) { end = args; });
        importer.Import(param);
        while (!end)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        EXPECT_TRUE(end->Succeeded);
        // The end can be heard while the worker is still finishing. Import throws as long as the
        // importer is running, so the next round has to wait here.
        while (importer.IsRunning())
            std::this_thread::yield();
    }
}

TEST_F(JobsTest, SearchesGoOnDuringAnImport)
{
    const auto param = importParam(pairsFile(30'000), "a");
    std::size_t found = 0;
    param->ImportProgress.Connect([&](void*, TmImportProgressEventArgs*) {
        // Searches are repeated with each report until "number 7" has been stored, and stop after
        // the first hit.
        if (found > 0)
            return;
        // Opens the file a second time, next to the memory that the import is writing to.
        const auto memory = std::make_shared<TmMemory>(file("a"));
        if (const auto results = TmSearcher().Search(makeParam({memory}, u"number 7", TmSearchType::Exact)))
            found = results->Count();
    });
    EXPECT_EQ(run(param).ImportedCount, 30'000);
    EXPECT_EQ(found, 1u) << "what has been stored is found at once";
}

// Another editor with its own engine, as a program of its own.
template <class Work> static pid_t startEditor(const Work& work)
{
    // The child gets a copy of the test's memory and runs the work there, so nothing it changes in
    // variables is seen by the parent. They share only what is in files.
    const pid_t child = fork();
    if (child == 0) {
        work();
        // Leaves without the exit handlers and static destructors copied from the test program,
        // which are the parent's to run.
        _exit(0);
    }
    return child;
}

TEST_F(JobsTest, AKilledImportKeepsWhatItHadStored)
{
    const platform::Path source = pairsFile(100'000);
    // Made before the fork, so that both processes find the file.
    makeMemory("a");
    const auto param = importParam(source, "a");
    const pid_t editor = startEditor([&] { run(param); });
    // Seen from here as another editor sees it: what is there is complete and stays.
    TmMemory memory(file("a"));
    std::int64_t seen = 0;
    // Waits until the other process has stored something; killing it sooner would prove nothing.
    while (seen == 0)
        seen = memory.GetEntryCount();
    kill(editor, SIGKILL);
    // Once the child is gone the count cannot change any more, so it is taken after this.
    waitpid(editor, nullptr, 0);
    const std::int64_t kept = memory.GetEntryCount();
    // The child may have stored more between the last look and the kill, so equality cannot be
    // expected.
    EXPECT_GE(kept, seen);
    EXPECT_LT(kept, 100'000);
    EXPECT_EQ(static_cast<std::int64_t>(allEntries("a").size()), kept);
    const auto rest = run(importParam(source, "a"));
    // What was kept is recognised as equal and skipped. If 4,000 entries had survived, the repeat
    // would skip 4,000 and import 96,000.
    EXPECT_EQ(rest.SkippedCount, kept) << "the import can simply be repeated";
    EXPECT_EQ(rest.ImportedCount, 100'000 - kept);
}

TEST_F(JobsTest, TwoEditorsRegisterIntoOneMemory)
{
    constexpr int count = 60;
    makeMemory("a");
    // Opens its own TmMemory in whichever process it runs. The letter keeps the texts apart, "a0"
    // to "a59" and "b0" to "b59", so no entry equals another and 120 must remain.
    const auto registerPairs = [&](char16_t letter) {
        TmMemory memory(file("a"));
        for (int i = 0; i < count; ++i) {
            const std::u16string text = letter + platform::fromUtf8(std::to_string(i));
            memory.AddEntryToEngine(entry(text, text), false);
        }
    };
    // Starts with a value that waitpid has to replace. Zero afterwards means that the child
    // reached its normal end.
    int status = -1;
    const pid_t other = startEditor([&] { registerPairs(u'b'); });
    registerPairs(u'a');
    waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);
    EXPECT_EQ(TmMemory(file("a")).GetEntryCount(), 2 * count);
    EXPECT_EQ(allEntries("a").size(), 2u * count);
}

TEST(ExchangeSettings, OnlyKnownValuesAreStored)
{
    TmSetting& stored = TmSetting::GetInstance();
    stored.SetNames(u"", u"", u"", "/common", "/home/user");
    TmExportSetting().Save();
    // 77 is the fallback for a missing value. Getting it back shows that saving untouched settings
    // did not write this one.
    EXPECT_EQ(stored.ReadRegistryDword("ExportType", 77), 77u);
    TmExportSetting setting;
    EXPECT_EQ(setting.ExportDstFileFormatType.Get(), TmExportFileFormat::Tmx11);
    setting.ExportDstFileName.Set("/tmp/日本.tmx");
    setting.Save();
    EXPECT_EQ(stored.ReadRegistryDword("ExportDstFileFormatType", 0), 5u);
    // A new object reads the path back from the store, Japanese characters included.
    EXPECT_EQ(TmExportSetting().ExportDstFileName.Get(), "/tmp/日本.tmx");
    TmImportSetting reset;
    reset.Reset();
    reset.Save();
    EXPECT_EQ(stored.ReadRegistryDword("ImportSrcFileFormatType", 0), 2u);
    EXPECT_THAT(TmImportSetting().ImportDstMemoryFileName.Get().string(), EndsWith("/dic/user.ty3"));
}
