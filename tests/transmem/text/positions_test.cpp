/*
 * Checks the maps between UTF-16 positions and CP932 byte positions, and the conversion of phrase
 * arrays in both directions. The sample text has three characters but four bytes, since あ takes
 * two, so confusing the two counts changes the results.
 */
#include "transmem/text/phrases.h"
#include "transmem/text/position_maps.h"

#include "client/project/models/exception.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace mavo;
using testing::ElementsAre;

constexpr std::u16string_view Text = u"aあb";

TEST(Positions, MapsGoBothWays)
{
    const PosLenW2A bytes(Text);
    // Each pair is a character's first and last byte, so あ gives 1 and 2. The closing pair starts
    // with the total length, 4.
    EXPECT_THAT(bytes.map(), ElementsAre(0, 0, 1, 2, 3, 3, 4, 0));
    EXPECT_EQ(bytes.Position(3), 4);
    EXPECT_EQ(bytes.Position(9), 0);
    EXPECT_EQ(bytes.Range(0, 2), (ByteRange{0, 2}));
    EXPECT_THAT(PosLenA2W(platform::toCp932(Text).text).map(), ElementsAre(0, 1, 1, 2, 3));
    EXPECT_THAT(PosLenW2A(u"").map(), ElementsAre(0, 0));
    // Characters outside the code page are as long as what stands for them.
    EXPECT_EQ(PosLenW2A(u"é한😀b").Position(4), 3);
    EXPECT_THAT(PosLenW2A(u"™ﬁx").map(), ElementsAre(0, 3, 4, 5, 6, 6, 7, 0));
}

TEST(Positions, PhrasesAreConverted)
{
    // A count, then three entries per phrase: one that conversion leaves alone, the start and the
    // inclusive end. Character 1 to 1 becomes bytes 1 to 2.
    std::int16_t phrases[] = {2, 7, 1, 1, 7, 0, 9};
    PhraseUtil::ToBytePositions(Text, phrases);
    EXPECT_THAT(phrases, ElementsAre(2, 7, 1, 2, 7, 0, -1)) << "an end outside the text becomes 0";
    std::int16_t one[] = {1, 0, 1, 2};
    PhraseUtil::ToCharacterPositions(platform::toCp932(Text).text, one);
    EXPECT_THAT(one, ElementsAre(1, 0, 1, 1));
    PhraseUtil::ToBytePositions(Text, nullptr);
}

TEST(Positions, PhrasesOutsideTheArrayAreRefused)
{
    std::int16_t phrases[] = {1, 0, 1, 2};
    EXPECT_THROW(PhraseUtil::GetPhraseStart(phrases, 1), Exception);
    EXPECT_THROW(PhraseUtil::GetPhraseEnd(nullptr, 0), Exception);
    EXPECT_THROW(PhraseUtil::SetPhraseEnd(phrases, 0, 3, 1), Exception);
}
