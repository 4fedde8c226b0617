/*
 * Tests memories and the engine behind them: creating, adding and deleting entries, finding a
 * memory by its path, and use by several threads and processes. It also covers files that are
 * replaced or damaged while in use. Most tests make a memory file with the fixture and work on it
 * through TmMemory. Several such objects on one path share the same engine memory, so closing one
 * affects the others. The last tests go through App, which opens a list and sorts out what cannot
 * be used.
 */
#include "models_fixture.h"

#include <future>

#include <sys/wait.h>
#include <unistd.h>

using namespace mavo;

namespace {

using Memory = ModelsTest;

TEST_F(Memory, IsMadeWithAllItsFoldersAndNamedAfterItsFile)
{
    // Neither folder exists yet, and the name is left empty so that it has to come from the file
    // name without its extension.
    const Path path = folder.path() / "a/b/翻訳.ty3";
    Sadrel::GetInstance().CreateMemory(path, TmMemoryPermission::Registration, GetDefaultTmLanguages(), u"",
                                       u"");
    const TmMemory memory(path);
    EXPECT_EQ(memory.GetName(), u"翻訳");
    // The engine does not tell a registration memory from other user memories, so it reads back as
    // User.
    EXPECT_EQ(memory.GetPermission(), TmMemoryPermission::User);
    std::vector<TmLanguage> languages;
    EXPECT_EQ(memory.GetLanguages(languages), 2);
    EXPECT_EQ(languages, GetDefaultTmLanguages());
}

TEST_F(Memory, IsNotMadeWithWrongArguments)
{
    const auto failure = [&](const Path& path, TmMemoryPermission kind,
                             const std::vector<TmLanguage>& languages) {
        return failureOf([&] { Sadrel::GetInstance().CreateMemory(path, kind, languages, u"", u""); });
    };
    const std::vector<TmLanguage> both = GetDefaultTmLanguages();
    // An empty path and a missing language have texts of their own. The system kind is refused
    // with a code of the engine, and that text names the file as well.
    EXPECT_EQ(failure("", TmMemoryPermission::User, both),
              u"翻訳メモリファイルの新規作成に失敗しました。ファイル名が空です。");
    EXPECT_EQ(failure(file("x"), TmMemoryPermission::User, {}),
              u"翻訳メモリファイルの新規作成に失敗しました。言語の指定がありません。");
    EXPECT_EQ(failure(file("x"), TmMemoryPermission::System, both),
              u"翻訳メモリファイルの作成に失敗しました。[-1001] 引数が異常です。" + file("x").u16string());
}

TEST_F(Memory, KeepsAllThatIsKnownAboutAnEntry)
{
    TmMemory memory(makeMemory("tm"));
    const auto made = entry(u"Good morning.", u"おはようございます。");
    made->SetTranslationKind(TmTranslation::Machine);
    // This date does not fit into 32 bits.
    made->SetDate(5'000'000'000);
    made->SetCreatorName(u"Ångström");
    made->SetDocumentName(u"手紙");
    made->SetComment(u"朝");
    made->SetSegmentType(TmSegment::Phrase, TmLanguage::English);
    // Adding gives the entry its id, and the checks below read the same object afterwards.
    memory.AddEntryToEngine(made, false);
    EXPECT_GE(made->GetId(), 0);
    EXPECT_EQ(made->GetTranslationKind(), TmTranslation::Machine);
    EXPECT_EQ(made->GetDate(), 5'000'000'000);
    EXPECT_EQ(made->GetCreatorName(), u"Ångström");
    EXPECT_EQ(made->GetSegmentType(TmLanguage::English), TmSegment::Phrase);
    // The kind was set for English alone, so Japanese keeps the default.
    EXPECT_EQ(made->GetSegmentType(TmLanguage::Japanese), TmSegment::Sentence);
    EXPECT_EQ(made->GetText(TmLanguage::French), u"");
}

TEST_F(Memory, TakesAnEqualEntryOnlyToOverwriteTheOldOne)
{
    TmMemory memory(makeMemory("tm"));
    int added = 0;
    // Counts the additions that succeeded; a refused entry raises no such event.
    memory.PropertyChanged.Connect(
        [&](void*, PropertyChangedEventArgs* args) { added += args->Name == u"AddEntry"; });
    memory.AddEntryToEngine(entry(u"Yes", u"はい"), false);
    EXPECT_EQ(failureOf([&] { memory.AddEntryToEngine(entry(u"Yes", u"はい"), false); }),
              u"翻訳メモリへのエントリー追加に失敗しました。[-1009] 重複登録のエラーです。");
    int code = 0;
    // The same refusal as above, told by the return value and the code instead of an exception.
    EXPECT_FALSE(memory.AddEntry(entry(u"Yes", u"はい"), code, false));
    EXPECT_EQ(code, mvtm::EntryExists);
    EXPECT_EQ(added, 1);

    const auto newer = entry(u"Yes", u"はい");
    // Overwriting counts as an addition, yet the number of entries stays 1 because the old one is
    // replaced. The new entry carries the id by which it can be deleted.
    memory.AddEntryToEngine(newer, true);
    EXPECT_EQ(added, 2);
    EXPECT_EQ(memory.GetEntryCount(), 1);
    memory.DeleteEntry(newer->GetId());
    EXPECT_EQ(memory.GetEntryCount(), 0);
    // The entry is gone already, so deleting throws while trying to delete returns false with a
    // code.
    EXPECT_THROW(memory.DeleteEntry(newer->GetId()), Exception);
    EXPECT_FALSE(memory.TryDeleteEntry(newer->GetId(), code));
    EXPECT_NE(code, mvtm::Ok);
}

TEST_F(Memory, EngineThatIsMissingIsNoFailureForWhoeverOnlyTries)
{
    // An engine of its own, so that the shared one stays ready for the other tests. Both without a
    // path and with a wrong one the attempt returns false and does not throw.
    Sadrel engine;
    EXPECT_FALSE(engine.TryInitialize());
    engine.SetLibraryPath(file("none"));
    EXPECT_FALSE(engine.TryInitialize());
    EXPECT_TRUE(Sadrel::GetInstance().TryInitialize());
    EXPECT_FALSE(Sadrel::GetInstance().GetVersion().empty());
}

TEST_F(Memory, IsFoundInAListByItsFile)
{
    TmMemories memories;
    EXPECT_EQ(memories.IndexOfPath(file("b.ty3")), -1);
    // A null entry keeps its place, so b is at index 2, and a search by path has to step over it.
    memories.Add(nullptr);
    for (const char* name : {"a", "b"})
        memories.Add(std::make_shared<TmMemory>(makeMemory(name)));
    EXPECT_EQ(memories.IndexOfPath(memories.At(2)->GetFilePath()), 2);
    EXPECT_EQ(memories.FindByPath(memories.At(1)->GetFilePath()), memories.At(1));
    EXPECT_EQ(memories.FindByPath(file("c")), nullptr);
    EXPECT_EQ(memories.IndexOfPath({}), -1);
}

TEST_F(Memory, CanBeUsedAfterAnotherHolderClosedItAndItsFileWasReplaced)
{
    const Path path = makeMemory("tm");
    TmMemory first(path);
    first.AddEntryToEngine(entry(u"one", u"一"), false);
    {
        // The block ends the replacement's objects before their file is moved.
        TmMemory replacement(makeMemory("other"));
        replacement.AddEntryToEngine(entry(u"two", u"二"), false);
        replacement.AddEntryToEngine(entry(u"three", u"三"), false);
    }
    // Holds the engine's memory directly, to compare it with the TmMemory that opens its file
    // again when needed.
    const auto held = first.GetEngineMemory();
    TmMemory(path).Close();
    std::filesystem::rename(file("other"), path);
    // Counts the two entries of the file that took the old one's place, not the single entry added
    // at first.
    EXPECT_EQ(first.GetEntryCount(), 2);
    first.AddEntryToEngine(entry(u"four", u"四"), false);
    EXPECT_EQ(TmMemory(path).GetEntryCount(), 3);
    EXPECT_EQ(held->GetEntryCount(), mvtm::NotUsable) << "its file was closed for everybody";
}

TEST_F(Memory, IsOneMemoryHoweverItsPathIsWritten)
{
    makeMemory("Memory");
    // Paths that differ in case lead to the same engine memory, so closing by a third spelling
    // closes it for all.
    EXPECT_EQ(Sadrel::GetInstance().OpenMemory(file("Memory")),
              Sadrel::GetInstance().OpenMemory(file("mEMORY")));
    Sadrel::GetInstance().CloseMemory(file("MEMORY"));
    EXPECT_FALSE(Sadrel::GetInstance().IsOpen(file("Memory")));
}

TEST_F(Memory, WritesWhenAnotherThreadHasFinishedItsUpdate)
{
    TmMemory memory(makeMemory("tm"));
    std::promise<void> updating;
    // The other thread holds an update for 200 milliseconds. It gives the signal once the update
    // has begun, so SetName below surely meets it and has to wait for its end.
    const auto other = std::async(std::launch::async, [&] {
        const TmMemoryAutoUpdate update(memory.GetEngineMemory());
        updating.set_value();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    });
    updating.get_future().wait();
    memory.SetName(u"新しい名前");
    EXPECT_EQ(memory.GetName(), u"新しい名前");
}

TEST_F(Memory, LosesNoEntryOfTwoEditors)
{
    constexpr int each = 40;
    const Path path = makeMemory("tm");
    std::vector<pid_t> editors;
    for (const char16_t* const name : {u"a", u"b"}) {
        // Real processes, because threads would share one engine. Each child opens the memory
        // itself after the fork.
        const pid_t editor = fork();
        if (editor == 0) {
            TmMemory memory(path);
            int code = 0, added = 0;
            // The texts are a or b followed by 1 to 40 times x, so no two entries are equal and
            // none may be refused as a duplicate.
            for (int i = 0; i < each; ++i)
                added += memory.AddEntry(entry(name + std::u16string(i + 1, u'x'), u"訳"), code, false);
            // Leaves without running the parent's destructors or the rest of the tests; the status
            // tells whether every entry was taken.
            _exit(added == each ? 0 : 1);
        }
        editors.push_back(editor);
    }
    for (const pid_t editor : editors) {
        int status = 0;
        ASSERT_EQ(waitpid(editor, &status, 0), editor);
        EXPECT_EQ(status, 0);
    }
    EXPECT_EQ(TmMemory(path).GetEntryCount(), 2 * each);
}

TEST_F(Memory, ThatIsDamagedCostsOnlyItselfAndIsNamed)
{
    const Path first = makeMemory("a"), damaged = makeDamagedMemory("b"), last = makeMemory("c");
    // The failing call below drops the damaged memory from the open ones, so the list is opened
    // again before the variant that collects failures.
    const auto open = [&] { App::GetInstance().OpenTmMemories({first, damaged, last}); };
    open();
    EXPECT_TRUE(failureOf([] {
                    App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions());
                }).ends_with(damaged.u16string()));
    EXPECT_THAT(App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions())->GetFilePaths(),
                testing::ElementsAre(first, last));
    open();
    std::vector<Exception> failures;
    EXPECT_EQ(App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions(), &failures)->Count(), 2u);
    EXPECT_EQ(failures.size(), 1u);

    // Moving a damaged file over an open memory must be noticed at the next use. The failure joins
    // the one already in the vector, which makes two.
    std::filesystem::rename(makeDamagedMemory("copy"), first); // while it is open
    EXPECT_THAT(App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions(), &failures)->GetFilePaths(),
                testing::ElementsAre(last));
    EXPECT_EQ(failures.size(), 2u);
}

TEST_F(Memory, ThatIsDamagedLeavesTheUsersOwnForNewEntries)
{
    const Path damaged = makeDamagedMemory("a"), last = makeMemory("b");
    // Stores which memory takes new entries. It stands behind the damaged one in the list and must
    // be found all the same.
    WriteEntryTmMemoryFileName(last);
    App::GetInstance().OpenTmMemories({damaged, last});
    EXPECT_EQ(App::GetInstance().GetEntryTmMemory()->GetFilePath(), last); // before any search
    App::GetInstance().OpenTmMemories({damaged});
    // With nothing but the damaged memory open there is none left to take entries, and the text
    // ends with its path.
    EXPECT_TRUE(failureOf([] { App::GetInstance().GetEntryTmMemory(); }).ends_with(damaged.u16string()));
}

} // namespace
