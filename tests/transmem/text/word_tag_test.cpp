/*
 * Checks the edits that wrap a word in a numbered tag or take tags away again. Both functions
 * return an optional change, a range with an exclusive end and its new text, which the tests apply
 * themselves before comparing the whole string.
 */
#include "transmem/text/word_tag.h"

#include <gmock/gmock.h>

using namespace mavo;

// The selection is what stands between the bars, or the place of the one bar.
TEST(WordTag, WidensToWordsAndTagsThem)
{
    // An empty expectation means no change is offered. A new tag's number follows the count of
    // tags, not the highest name: one tag named 10 gives 2. In the last case nine tags would give
    // 10, which is already used.
    const std::pair<std::u16string, std::u16string> cases[] = {
        {u"he|l|lo world", u"<$1=hello> world"},
        {u"hel|lo world", u"<$1=hello> world"},
        {u"hello| |world", u"hello <$1=world>"},
        {u"(he|llo w|orld).", u"(<$1=hello world>)."},
        {u"hello |world |again", u"hello <$1=world> again"},
        {u"電源|ボタン|を押す", u"電源<$1=ボタン>を押す"},
        {u"電源|ボタン", u"電源<$1=ボ>タン"},
        {u"新USB|端子", u"新USB<$1=端>子"},
        {u"新U|S|B端子", u"新<$1=USB>端子"},
        {u"<$1=a> <$2=b> |c", u"<$1=a> <$2=b> <$3=c>"},
        {u"<$10=a> |c", u"<$10=a> <$2=c>"},
        {u"hello|", u""},
        {u"hello| |", u""},
        {u"<$10><$2><$3><$4><$5><$6><$7><$8><$9> |c", u""},
    };
    for (const auto& [marked, expected] : cases) {
        std::u16string text = marked;
        const std::size_t start = text.find(u'|');
        // The first bar goes before the second is looked for, so both offsets fit the unmarked
        // text: he|l|lo gives 2 and 3.
        text.erase(start, 1);
        std::size_t end = text.find(u'|');
        if (end == text.npos)
            end = start;
        else
            text.erase(end, 1);
        const std::optional<TextChange> change = InsertWordTag(text, int(start), int(end));
        if (change)
            text.replace(std::size_t(change->start), std::size_t(change->end - change->start), change->text);
        EXPECT_EQ(change ? text : u"", expected);
    }
}

TEST(TagSelection, RemovedTagsLeaveTheirValuesAsTheyWere)
{
    std::u16string text = u"ﬁne “café” <$1=naïve> and <$2=ﬂat™> end";
    // The range starts inside the first tag and ends after the second, so one change must unwrap
    // both.
    const int first = int(text.find(u"naïve")), last = int(text.find(u" end"));
    const std::optional<TextChange> change = RemoveTag(text, first, last);
    ASSERT_TRUE(change);
    text.replace(std::size_t(change->start), std::size_t(change->end - change->start), change->text);
    EXPECT_EQ(text, u"ﬁne “café” naïve and ﬂat™ end");
}
