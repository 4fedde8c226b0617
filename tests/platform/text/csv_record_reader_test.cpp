/*
 * Feeds short CSV texts to the reader and checks the fields, the result of ReadRecord and whether
 * the end is reached. Successive calls on one reader depend on how much text the call before
 * consumed. The cases fix how quotes, blanks and line ends interact.
 */
#include "platform/text/csv_record_reader.h"

#include <gmock/gmock.h>

using testing::ElementsAreArray;

namespace {

TEST(CsvRecordReader, ReadsFields)
{
    // Empty lines before a record are passed over, but a lone line end still gives a successful
    // record without fields.
    const struct
    {
        const char* text;
        std::vector<std::string> fields;
    } cases[] = {{"\"x\"\"y\",z\n", {"x\"y", "z"}},
                 {"  a  b  ,c\r\n", {"a  b", "c"}},
                 {"\"a\nb\" , \"\"\n", {"a\nb", ""}},
                 {"\n\na,\n", {"a", ""}},
                 {"a,b", {"a", "b"}},
                 {"a,\"open", {"a", "open"}},
                 {"\n", {}}};
    for (const auto& c : cases) {
        platform::CsvRecordReader reader(c.text);
        EXPECT_TRUE(reader.ReadRecord()) << c.text;
        EXPECT_THAT(reader.fields(), ElementsAreArray(c.fields)) << c.text;
        EXPECT_TRUE(reader.atEnd()) << c.text;
    }
}

TEST(CsvRecordReader, AQuoteThatNobodyClosedTakesInNoOtherLine)
{
    platform::CsvRecordReader reader("a,\"o\"\"pen\r\nb,c\r\nd,e\r\n");
    for (const std::vector<std::string>& fields :
         {std::vector<std::string>{"a", "o\"pen"}, {"b", "c"}, {"d", "e"}}) {
        EXPECT_TRUE(reader.ReadRecord());
        EXPECT_THAT(reader.fields(), ElementsAreArray(fields));
    }
    EXPECT_TRUE(reader.atEnd());
}

TEST(CsvRecordReader, SkipsMalformedLines)
{
    // The quote before open finds its partner before x, where a letter follows; the failure costs
    // just its own line, so e,f is read next.
    platform::CsvRecordReader reader("ab\"c,d\n\"ab\" c,d\n\"open,d\ne,f\n\"x\",y");
    for (int line = 0; line < 3; ++line)
        EXPECT_FALSE(reader.ReadRecord());
    EXPECT_TRUE(reader.ReadRecord());
    EXPECT_THAT(reader.fields(), testing::ElementsAre("e", "f"));
    EXPECT_TRUE(reader.ReadRecord());
    EXPECT_THAT(reader.fields(), testing::ElementsAre("x", "y"));
}

} // namespace
