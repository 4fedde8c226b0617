/*
 * Runs commands through the invoker and checks what they do to the open memories, to the engine
 * and to the memory files, and with which text they fail. A command takes its input as constructor
 * arguments and writes what it finds through a pointer among them.
 */
#include "models_fixture.h"

#include "transmem/models/error_texts.h"

using namespace mavo;

namespace {

using Commands = ModelsTest;

template <class Command, class... Arguments> void run(Arguments&&... arguments)
{
    CommandInvoker::InvokeCommand(std::make_shared<Command>(std::forward<Arguments>(arguments)...));
}

TEST_F(Commands, OpenTheMemoriesOfTheListAndMakeTheUsersOwn)
{
    const auto list = std::make_shared<TmMemorySettings>(TmMemorySettingMode::FileNamesOnly);
    const auto user = std::make_shared<TmMemorySetting>();
    user->SetFileName(userMemory());
    // An entry without a file name stands before the real one, and loading has to get past it.
    list->Add(std::make_shared<TmMemorySetting>());
    list->Add(user);
    run<LoadTmMemoriesCommand>(list);
    // This test makes no memory itself, so the name shows that loading the list made one.
    EXPECT_EQ(App::GetInstance().GetEntryTmMemory()->GetName(), u"ユーザー翻訳メモリ");
    Path path;
    run<GetEntryTmMemoryFileNameCommand>(&path);
    EXPECT_EQ(path, userMemory());
}

TEST_F(Commands, CloseAndReloadOnlyTheMemoriesTheyAreFor)
{
    const Path user = makeMemory("user");
    // A memory of another kind is open too, to show that closing the user memories spares it.
    Sadrel::GetInstance().CreateMemory(file("learned"), TmMemoryPermission::Learning, GetDefaultTmLanguages(),
                                       u"", u"");
    App::GetInstance().OpenTmMemories({user, file("learned")});
    run<RefreshAllTmMemoriesCommand>();
    run<CloseUserTmMemoriesCommand>();
    EXPECT_FALSE(Sadrel::GetInstance().IsOpen(user));
    EXPECT_TRUE(Sadrel::GetInstance().IsOpen(file("learned")));
    run<CloseTmMemoryCommand>(file("learned"));
    EXPECT_FALSE(Sadrel::GetInstance().IsOpen(file("learned")));
    // Reloading a memory that is not open passes quietly, whereas closing an empty path is a
    // failure.
    run<RefreshTmMemoryCommand>(file("unknown"));
    EXPECT_EQ(failureOf([] { run<CloseTmMemoryCommand>(Path()); }),
              u"翻訳メモリのクローズに失敗しました。ファイル名が空です。");
}

TEST_F(Commands, NameMemories)
{
    const Path open = makeMemory("open"), copied = makeMemory("copied");
    App::GetInstance().OpenTmMemories({open});
    run<SetTmMemoryNameCommand>(open, u"用語集");
    const char* name = nullptr;
    run<GetTmMemoryNameBufferACommand>(open, &name);
    // The name comes as code page 932 bytes, two for each of its three characters.
    EXPECT_STREQ(name, "\x97\x70\x8c\xea\x8f\x57");
    // This memory exists but is not open, so the name is empty and no failure is raised.
    run<GetTmMemoryNameBufferACommand>(copied, &name);
    EXPECT_STREQ(name, "");

    // Unlike reading into the buffer, setting a name or comment works on a memory that is not
    // open. A new TmMemory on the file reads them back.
    run<SetTmMemoryNameCommand>(copied, u"写し");
    run<SetTmMemoryCommentCommand>(copied, u"注釈");
    EXPECT_EQ(TmMemory(copied).GetName(), u"写し");
    EXPECT_EQ(TmMemory(copied).GetComment(), u"注釈");
    EXPECT_EQ(failureOf([&] { run<SetTmMemoryNameCommand>(open, u""); }), ErrorText::ArgumentEmpty());
}

TEST_F(Commands, SayWhatIsMissing)
{
    Path path;
    // No memory has been opened, so there is none to take new entries.
    EXPECT_EQ(failureOf([&] { run<GetEntryTmMemoryFileNameCommand>(&path); }),
              u"登録用の翻訳メモリが見つかりませんでした。");
    EXPECT_EQ(failureOf([] { run<SaveSettingCommand>(nullptr); }), ErrorText::ArgumentNull());
    EXPECT_EQ(failureOf([] { CommandInvoker::InvokeCommand(nullptr); }), ErrorText::ArgumentNull());
    // The base command has no work of its own and fails when it is executed directly.
    EXPECT_EQ(failureOf([] { Command().Execute(); }), u"未実装です。");
}

} // namespace
