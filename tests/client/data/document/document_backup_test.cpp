#include "client/data/document/document_backup.h"
#include "platform/files/file.h"

#include <gmock/gmock.h>

using platform::Path;

namespace {

bool write(DocumentBackup& backup, const Path& document, bool holdsWork = true)
{
    std::error_code result;
    backup.write(document, holdsWork, "copy", [&](std::error_code error) { result = error; });
    (void)backup.path(); // waits
    return !result;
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
    ASSERT_FALSE(platform::replaceFile(others, "copy"));
    {
        DocumentBackup backup(0, ".erh", work, list);
        ASSERT_TRUE(write(backup, document));
        EXPECT_EQ(backup.path(), folder.path() / "$a-1.erh");
        ASSERT_TRUE(write(backup, document));
        EXPECT_EQ(backup.path(), folder.path() / "$a-1.erh") << "one copy, not one for each time";
        ASSERT_EQ(list.entries().size(), 1u);
        EXPECT_EQ(list.entries()[0].document, document);
        EXPECT_TRUE(list.entries()[0].holdsWork);

        // Saved under another name.
        ASSERT_TRUE(write(backup, folder.path() / "b.erh", false));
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
    ASSERT_TRUE(write(backup, document));
    std::filesystem::remove_all(work);
    EXPECT_FALSE(write(backup, folder.path() / "unplugged" / "b.erh"));
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "$a.erh"));
}

TEST_F(DocumentBackupTest, WhatNobodyClosedIsFoundAgain)
{
    {
        DocumentBackup backup(1, ".jrh", work, list);
        ASSERT_TRUE(write(backup, "無題-JE1"));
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
    ASSERT_TRUE(write(backup, folder.path() / "unplugged" / "a.erh"));
    EXPECT_EQ(backup.path(), work / "$a.erh");
    EXPECT_TRUE(backup.usesWorkFolder());
}

} // namespace
