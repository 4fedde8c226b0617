/*
 * Tests moving between marked sentences and counting them against a limit. The manager asks a
 * function for the active document on each use, so the fixture can swap it or take it away.
 */
#include "client/data/model/bookmark_list.h"
#include "client/tool/bookmark_manager.h"
#include "tests/client/data/model/model_fixture.h"

namespace {

class BookmarkManager : public ModelTest
{
protected:
    void addSentences(int count)
    {
        for (int line = 0; line < count; ++line)
            add("a");
    }
    CdataNBase* active = &text;
    CbookmarkMgr bookmarks{[this] { return active; }};
};

TEST_F(BookmarkManager, GoesRoundAtTheEndsOfTheDocument)
{
    addSentences(15);
    // Without any mark the search ends with no result instead of going round for ever.
    EXPECT_FALSE(BookmarkList(text).next(1, true));
    for (const int sentence : {3, 7, 12})
        text.SetBookmarkRange(sentence, sentence, true);
    EXPECT_EQ(bookmarks.GetBookmarkCount(), 3);
    const struct
    {
        int from;
        bool forward;
        int to;
    } cases[] = {{7, true, 12}, {12, true, 3}, {0, true, 3}, {3, false, 12}, {8, false, 7}};
    // The start need not be marked: 8 backwards gives 7, while 12 forwards wraps to 3.
    for (const auto& [from, forward, to] : cases)
        EXPECT_EQ(BookmarkList(text).next(from, forward), to) << from;
    active = nullptr;
    EXPECT_EQ(bookmarks.GetBookmarkCount(), 0);
}

TEST_F(BookmarkManager, CountsMarkedSentencesOnce)
{
    EXPECT_TRUE(bookmarks.IsOverLimit(1, 10001));
    EXPECT_FALSE(bookmarks.IsOverLimit(1, 10000));
    addSentences(10002);
    text.SetBookmarkRange(1, 9999, true);
    // Of this range only sentence 10000 is new, which makes exactly 10000 marks; the next range
    // adds two and makes 10001.
    EXPECT_FALSE(bookmarks.IsOverLimit(1, 10000));
    EXPECT_TRUE(bookmarks.IsOverLimit(10000, 10001));
}

} // namespace
