#include "client/modules/data/document/document_backup.h"
#include "platform/files/file.h"

#include <gmock/gmock.h>

using platform::Path;

namespace {

bool writeCopy(const Path& file)
{
    return !platform::replaceFile(file, "copy");
}

class DocumentBackupTest : public testing::Test
{
protected:
    DocumentBackupTest() { std::filesystem::create_directories(work); }

    platform::TemporaryFolder folder;
    const Path work = folder.path() / "work", document = folder.path() / "a.erh";
    BackupList list{work / "list"};
};

TEST_F(DocumentBackupTest, LiesBesideItsDocumentUntilThatIsClosed)
{
    const Path others = folder.path() / "$a.erh";
    ASSERT_TRUE(writeCopy(others));
    {
        DocumentBackup backup(0, ".erh", work, list);
        ASSERT_TRUE(backup.write(document, true, writeCopy));
        EXPECT_EQ(backup.path(), folder.path() / "$a-1.erh");
        ASSERT_TRUE(backup.write(document, true, writeCopy));
        EXPECT_EQ(backup.path(), folder.path() / "$a-1.erh") << "one copy, not one for each time";
        ASSERT_EQ(list.entries().size(), 1u);
        EXPECT_EQ(list.entries()[0].document, document);
        EXPECT_TRUE(list.entries()[0].holdsWork);

        // Saved under another name.
        ASSERT_TRUE(backup.write(folder.path() / "b.erh", false, writeCopy));
        EXPECT_FALSE(std::filesystem::exists(folder.path() / "$a-1.erh"));
        ASSERT_EQ(list.entries().size(), 1u);
        EXPECT_FALSE(list.entries()[0].holdsWork);
    }
    EXPECT_FALSE(std::filesystem::exists(folder.path() / "$b.erh"));
    EXPECT_TRUE(std::filesystem::exists(others));
    EXPECT_TRUE(list.entries().empty());
}

TEST_F(DocumentBackupTest, TheLastGoodCopyOutlivesAFailure)
{
    DocumentBackup backup(0, ".erh", work, list);
    ASSERT_TRUE(backup.write(document, true, writeCopy));
    EXPECT_FALSE(backup.write(folder.path() / "b.erh", true, [](const Path&) { return false; }));
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "$a.erh"));
    EXPECT_FALSE(std::filesystem::exists(folder.path() / "$b.erh"));
}

TEST_F(DocumentBackupTest, WhatNobodyClosedIsFoundAgain)
{
    {
        DocumentBackup backup(1, ".jrh", work, list);
        ASSERT_TRUE(backup.write("無題-JE1", true, writeCopy));
        backup.keep();
    }
    ASSERT_EQ(list.entries().size(), 1u);
    const BackupList::Entry left = list.entries()[0];
    EXPECT_EQ(left.backup, work / "$無題-JE1.jrh");
    EXPECT_EQ(left.document, "無題-JE1");
    EXPECT_EQ(left.direction, 1);
    std::filesystem::remove(left.backup);
    EXPECT_TRUE(list.entries().empty());
}

TEST_F(DocumentBackupTest, GoesElsewhereWhenTheFolderIsGone)
{
    DocumentBackup backup(0, ".erh", work, list);
    ASSERT_TRUE(backup.write(folder.path() / "unplugged" / "a.erh", true, writeCopy));
    EXPECT_EQ(backup.path(), work / "$a.erh");
    EXPECT_TRUE(backup.usesWorkFolder());
}

} // namespace
