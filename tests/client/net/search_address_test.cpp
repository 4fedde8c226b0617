#include "client/data/formats/encoding.h"
#include "client/net/search_address.h"

#include <gmock/gmock.h>

TEST(SearchAddress, KeywordsAreEncodedForThePage)
{
    const std::string word = "\x95\x5C"; // 表
    EXPECT_EQ(EncodeSearchKeyword(word, CodePage::ShiftJis), "%95%5C");
    EXPECT_EQ(EncodeSearchKeyword(word, CodePage::Utf8), "%E8%A1%A8");
    EXPECT_EQ(EncodeSearchKeyword("wind-energy", CodePage::Utf8), "wind-energy");
    EXPECT_EQ(EncodeSearchKeyword("R&D #1", CodePage::Utf8), "R%26D%20%231");
}
