/*
 * Runs document preparation, document export and the list of recent files on real files in a test
 * folder. The fake filter joins its first two argument files into the third, so the content of a
 * result tells whether the filter ran. Two tests then switch the filter's success off and expect
 * the unfiltered text. The last test uses no filter and checks order, limit and storage of the
 * list.
 */
#include "client/file/export_file.h"
#include "client/file/prepared_file.h"
#include "client/file/recent_files.h"
#include "outside/kelpra/message_ids.h"
#include "tests/client/data/settings/settings_fixture.h"

using platform::Path;

namespace {

// Works like a filter that puts its rules in front of the document.
class FakeScripts : public ToolScripts
{
public:
    bool works = true;

    bool run(int, const CtoolScriptData& filter) override
    {
        const auto& files = filter.arguments;
        // The arguments are the rules, the document and the output, in that order. The output is
        // written even when works is false, so the tests also show that the result of a failed run
        // is not picked up.
        SettingsTest::write(files.at(2), SettingsTest::read(files.at(0)) + SettingsTest::read(files.at(1)));
        return works;
    }
};

class FilePreparationTest : public SettingsTest
{
protected:
    FilePreparationTest() { write(rules, "rules:"); }

    // These can use folder because the base class is built before them, and the constructor body
    // can write to rules because members are built before it.
    const Path rules = folder.path() / "rules", file = folder.path() / "文書.txt";
    FakeScripts scripts;
};

TEST_F(FilePreparationTest, ADocumentIsReadInCodePage932AndThroughItsFilter)
{
    write(file, "\xEF\xBB\xBF日本語の文。");
    FileToPrepare wanted{.file = file};
    {
        const auto prepared = PreparedFile::make(wanted, ProductKind::Ruk, scripts);
        ASSERT_TRUE(prepared);
        EXPECT_EQ(read(prepared->path()), narrow(u"日本語の文。"));
        EXPECT_EQ(prepared->path().filename(), file.filename());
    }
    wanted.filter = {rules, "runner"};
    // The temporary PreparedFile lives until the end of the full expression, so it still exists
    // while read() runs.
    EXPECT_EQ(read(PreparedFile::make(wanted, ProductKind::Ruk, scripts)->path()),
              "rules:" + narrow(u"日本語の文。"));
    scripts.works = false;
    EXPECT_EQ(read(PreparedFile::make(wanted, ProductKind::Ruk, scripts)->path()), narrow(u"日本語の文。"));

    // ASCII bytes are the same in both encodings, and without a filter the original path itself
    // comes back.
    write(file, "Plain text.");
    wanted.filter = {};
    EXPECT_EQ(PreparedFile::make(wanted, ProductKind::Ruk, scripts)->path(), file);
    std::filesystem::remove(file);
    EXPECT_FALSE(PreparedFile::make(wanted, ProductKind::Ruk, scripts));
    EXPECT_FALSE(messages.shown().empty());
}

TEST_F(FilePreparationTest, AnExportReplacesTheOldFileOnlyWhenItIsComplete)
{
    const std::string byteOrderMark = "\xEF\xBB\xBF";
    const auto writer = [](const Path& path) {
        write(path, narrow(u"訳文"));
        return true;
    };
    FileToExport wanted{.file = file, .typeName = "tra", .codePage = 65001, .filter = {rules, "runner"}};
    ASSERT_TRUE(exportDocument(wanted, writer, scripts));
    // The writer delivers narrow() text, but code page 65001 is UTF-8, so the text is converted.
    // The mark stands before the filter's rules.
    EXPECT_EQ(read(file), byteOrderMark + "rules:訳文");
    scripts.works = false;
    ASSERT_TRUE(exportDocument(wanted, writer, scripts));
    EXPECT_EQ(read(file), byteOrderMark + "訳文");

    EXPECT_FALSE(exportDocument(
        wanted, [](const Path&) { return false; }, scripts));
    // A writer that reports failure leaves the result of the previous export in place.
    EXPECT_EQ(read(file), byteOrderMark + "訳文");
    wanted.file = folder.path() / "missing" / "a.txt";
    EXPECT_FALSE(exportDocument(wanted, writer, scripts));
    EXPECT_EQ(messages.shown().back().number, CmsgApi::Number(MessageId::FileNotSaved));
}

TEST_F(FilePreparationTest, TheLastEightFilesAreRemembered)
{
    const auto settings = start();
    RecentFiles recent(*settings);
    std::vector<Path> files;
    for (int i = 0; i < 10; ++i) {
        files.push_back(folder.path() / ("表" + std::to_string(i) + ".txt"));
        write(files.back(), "x");
        recent.add(files.back());
    }
    // After ten additions the list holds 9 down to 2. Adding 5 again moves it instead of doubling
    // it: 5, 9, 8, 7, 6, 4, 3, 2.
    recent.add(files[5]);
    write(folder.path() / "$$a.tmp", "x");
    recent.add(folder.path() / "$$a.tmp");
    recent.add(folder.path() / "missing.txt");
    // A second object over the same settings sees the list, so add() has stored it without a
    // separate save. Neither the "$$" file, which exists, nor the missing file got in.
    const auto all = RecentFiles(*settings).all();
    ASSERT_EQ(all.size(), 8u);
    EXPECT_EQ(all[0], files[5]);
    EXPECT_EQ(all[1], files[9]);
    recent.remove(files[9]);
    EXPECT_EQ(recent.all()[1], files[8]);
    EXPECT_EQ(recent.all().size(), 7u);
}

} // namespace
