#include "outside/wexfold/file_operation.h"

#include "common/tm_module.h"
#include "outside/tarnell/shared_file_names.h"
#include "outside/wexfold/shared_file_desktop.h"
#include "platform/files/file.h"
#include "platform/system/network_paths.h"
#include "platform/window/notices.h"

#include <QApplication>
#include <gmock/gmock.h>

namespace {

using platform::Path;
using Kind = DfileOperationInfo::Kind;

class Engine
{
public:
    Engine()
    {
        if (!module.TryLoad(mavo::TmModule::GetEngineFile()) || module.CreateEngine(&engine) != mvtm::Ok)
            std::abort();
    }
    ~Engine() { engine->Release(); }
    mvtm::TMMemoryEngine* operator->() const { return engine; }

    std::int64_t entriesIn(const Path& file) const
    {
        mvtm::TMMemory* memory = nullptr;
        if (engine->OpenMemory(file.c_str(), 1, &memory) != mvtm::Ok)
            return -1;
        const std::int64_t count = memory->GetEntryCount();
        memory->Release();
        return count;
    }
    void addTo(const Path& file) const
    {
        mvtm::TMMemory* memory = nullptr;
        mvtm::TMEntry* entry = nullptr;
        std::int64_t id = 0;
        int count = 1;
        ASSERT_EQ(engine->OpenMemory(file.c_str(), 0, &memory), mvtm::Ok);
        ASSERT_EQ(module.CreateEntry(&entry), mvtm::Ok);
        entry->SetText(mvtm::English, u"Good morning.");
        entry->SetText(mvtm::Japanese, u"おはようございます。");
        ASSERT_EQ(memory->Open(), mvtm::Ok);
        EXPECT_EQ(memory->AddEntry(entry, &id, &count), mvtm::Ok);
        memory->Close();
        entry->Release();
        memory->Release();
    }

private:
    mavo::TmModule module;
    mvtm::TMMemoryEngine* engine = nullptr;
};

class FileOperation : public testing::Test
{
protected:
    void SetUp() override
    {
        std::filesystem::create_directory(root / "share");
        ASSERT_TRUE(platform::setNetworkShare("//server/tm", root / "share"));
        const int languages[] = {mvtm::English, mvtm::Japanese};
        ASSERT_EQ(engine->CreateMemory((root / "user.ty3").c_str(), mvtm::UserMemory, languages, 2),
                  mvtm::Ok);
        engine.addTo(root / "user.ty3");
    }
    DfileOperationInfo operation(Kind kind, const Path& destination) const
    {
        DfileOperationInfo info{.kind = kind};
        for (const std::string& extension : SharedFileNames::extensions(SharedFileType::Memory))
            info.pairs.push_back({SharedFileNames::withExtension(root / "user", extension),
                                  SharedFileNames::withExtension(destination, extension)});
        return info;
    }
    static std::size_t filesIn(const Path& folder)
    {
        return static_cast<std::size_t>(std::distance(std::filesystem::directory_iterator(folder), {}));
    }

    platform::TemporaryFolder folder;
    const Path root = folder.path();
    Engine engine;
};

TEST_F(FileOperation, AMemoryIsWholeAtItsNewPlaceAndGoneWithAllItsFiles)
{
    const std::size_t files = filesIn(root);
    EXPECT_GT(files, 2u); // an index, too
    ASSERT_EQ(MVFO_FileOperation(operation(Kind::Move, "//server/tm/team")), 0);
    EXPECT_EQ(engine.entriesIn(root / "share/team.ty3"), 1);
    EXPECT_EQ(filesIn(root / "share"), files - 1); // all but the folder
    EXPECT_EQ(filesIn(root), files);               // the old ones are still there

    ASSERT_EQ(MVFO_FileOperation(operation(Kind::Delete, {})), 0);
    EXPECT_EQ(filesIn(root), 1u);
}

TEST_F(FileOperation, AFailureLeavesNothingAndHarmsNothing)
{
    DfileOperationInfo refused = operation(Kind::Copy, "//server/tm/team");
    refused.before = [] { return int(SharedFileCode::InUse); };
    EXPECT_EQ(MVFO_FileOperation(refused), SharedFileCode::InUse);

    DfileOperationInfo undone = operation(Kind::Copy, "//server/tm/team");
    undone.after = [&] {
        EXPECT_EQ(engine.entriesIn(root / "share/team.ty3"), 1);
        return int(SharedFileCode::NameNotWritten);
    };
    EXPECT_EQ(MVFO_FileOperation(undone), SharedFileCode::NameNotWritten);
    EXPECT_EQ(filesIn(root / "share"), 0u);

    ASSERT_FALSE(platform::replaceFile(root / "share/team.ty3", "a colleague's"));
    EXPECT_EQ(MVFO_FileOperation(operation(Kind::Copy, "//server/tm/team")), SharedFileCode::Exists);
    std::string content;
    EXPECT_FALSE(platform::readFile(root / "share/team.ty3", content));
    EXPECT_EQ(content, "a colleague's");

    std::filesystem::remove(root / "user.ty3");
    EXPECT_EQ(MVFO_FileOperation(operation(Kind::Copy, root / "copy")), SharedFileCode::Missing);
    EXPECT_EQ(MVFO_FileOperation(operation(Kind::Copy, "//nowhere/tm/copy")), SharedFileCode::UnknownShare);
}

TEST(SharedFileDesktop, OtherProgramsHearThatTheyShallClose)
{
    platform::Bus own(u"editor"_qs), other(u"second"_qs);
    QStringList heard;
    QObject::connect(&own, &platform::Bus::received, [&] { heard << u"own"_qs; });
    QObject::connect(&other, &platform::Bus::received, [&](const QString& name) { heard << name; });
    SharedFileDesktop desktop(own, nullptr);
    // Asked for by a worker, as during an import.
    const int result = desktop.run(u"", [&](const TransferProgress&) {
        desktop.closeDictionariesElsewhere();
        desktop.closeMemoriesElsewhere();
        return 7;
    });
    EXPECT_EQ(result, 7);
    for (int tries = 0; tries < 200 && heard.size() < 2; ++tries)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    heard.sort();
    EXPECT_EQ(heard, QStringList({platform::Broadcast::closeUserDictionaries,
                                  platform::Broadcast::closeUserMemories}));
}

} // namespace
