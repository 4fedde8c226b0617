/*
 * Checks where the backup copy of an open document is written, how long it stays, and what the
 * list of backups says about it. A copy lies beside its document under the name with a "$" in
 * front, or in the work folder when the document's own folder cannot be used. Destroying the
 * DocumentBackup removes the copy and its entry, unless keep() was called before. The tests wait
 * for each write before they look at files or entries.
 */
#include "client/data/document/document_backup.h"
#include "platform/files/file.h"

#include <gmock/gmock.h>

#include <unistd.h>

using platform::Path;

namespace {

bool write(DocumentBackup& backup, const Path& document, bool holdsWork = true)
{
    std::error_code result;
    // The result arrives through a callback into a local variable, so it may be read, and the
    // function left, only after path() has waited for the write.
    backup.write(
        document, holdsWork, [] { return "copy"; }, [&](std::error_code error) { result = error; });
    (void)backup.path(); // waits
    return !result;
}

class DocumentBackupTest : public testing::Test
{
protected:
    DocumentBackupTest() { std::filesystem::create_directories(work); }

    platform::TemporaryFolder folder;
    const Path work = folder.path() / "work", document = folder.path() / "a.erh";
    // Members are built before the constructor's body runs, so the list gets its path while the
    // work folder does not exist yet.
    BackupList list{work / "list"};
};

TEST_F(DocumentBackupTest, LiesBesideItsDocumentUntilThatIsClosed)
{
    // Takes the name that the backup would use, which forces it to "$a-1.erh". This foreign file
    // must survive to the end.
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
    // Now both places are missing, the document's folder and the work folder. The write fails, and
    // the earlier copy must not have been deleted for it.
    std::filesystem::remove_all(work);
    EXPECT_FALSE(write(backup, folder.path() / "unplugged" / "b.erh"));
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "$a.erh"));
}

TEST_F(DocumentBackupTest, WhatNobodyClosedIsFoundAgain)
{
    {
        DocumentBackup backup(1, ".jrh", work, list);
        // A document never saved has no folder, so its copy goes to the work folder, with the
        // extension given to the constructor.
        ASSERT_TRUE(write(backup, "無題-JE1"));
        // Makes the destructor leave the copy and its entry behind, as if the program had ended
        // without closing the document.
        backup.keep();
    }
    ASSERT_EQ(list.entries().size(), 1u);
    const BackupList::Entry left = list.entries()[0];
    EXPECT_EQ(left.backup, work / "$無題-JE1.jrh");
    EXPECT_EQ(left.document, "無題-JE1");
    EXPECT_EQ(left.direction, 1);
    // An entry whose file is gone is no longer listed.
    std::filesystem::remove(left.backup);
    EXPECT_TRUE(list.entries().empty());
}

// Also for root, whom no permission keeps from writing.
class ReadOnlyFolder
{
public:
    explicit ReadOnlyFolder(const Path& folder) : folder(folder)
    {
        using std::filesystem::perms;
        std::filesystem::permissions(folder, perms::owner_read | perms::owner_exec | perms::others_read |
                                                 perms::others_exec);
        // Root may write in spite of the permissions, so the effective user changes as well. This
        // comes after permissions(), which the new user could not do on a folder of root's.
        if (geteuid() == 0)
            isRoot = seteuid(Nobody) == 0;
    }
    ~ReadOnlyFolder()
    {
        // Root comes back first, since the other user may not change the folder's permissions. If
        // that fails, the tests that follow would run as the wrong user, so the program ends.
        if (isRoot && seteuid(0) != 0)
            std::abort();
        std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    }

private:
    static constexpr uid_t Nobody = 65534;
    const Path folder;
    bool isRoot = false;
};

TEST_F(DocumentBackupTest, GoesOnElsewhereWhenTheDiskTurnsReadOnly)
{
    const Path documents = folder.path() / "documents";
    std::filesystem::create_directories(documents);
    // When root runs the test, the writing is done as another user, who needs access to these
    // folders, too.
    for (const Path& open : {folder.path(), work})
        std::filesystem::permissions(open, std::filesystem::perms::all);
    DocumentBackup backup(0, ".erh", work, list);
    ASSERT_TRUE(write(backup, documents / "a.erh"));
    EXPECT_TRUE(DocumentBackup::isUsed(documents / "$a.erh"));
    {
        const ReadOnlyFolder disk(documents);
        // The second round shows that the backup keeps its new place and does not take its own
        // file for a foreign one, which would give "$a-1.erh".
        for (int i = 0; i < 2; ++i) {
            ASSERT_TRUE(write(backup, documents / "a.erh"));
            EXPECT_EQ(backup.path(), work / "$a.erh");
        }
        EXPECT_TRUE(backup.usesWorkFolder());
    }
    // The list follows the move with a single entry. The old copy could not be deleted on the
    // read-only disk, but it no longer counts as used.
    ASSERT_EQ(list.entries().size(), 1u);
    EXPECT_EQ(list.entries()[0].backup, work / "$a.erh");
    EXPECT_FALSE(DocumentBackup::isUsed(documents / "$a.erh")) << "the user's to open";
    EXPECT_TRUE(DocumentBackup::isUsed(work / "$a.erh"));
}

TEST_F(DocumentBackupTest, GoesElsewhereWhenTheFolderIsGone)
{
    DocumentBackup backup(0, ".erh", work, list);
    // A missing folder is no failure as long as the work folder can take the copy.
    ASSERT_TRUE(write(backup, folder.path() / "unplugged" / "a.erh"));
    EXPECT_EQ(backup.path(), work / "$a.erh");
    EXPECT_TRUE(backup.usesWorkFolder());
}

} // namespace
