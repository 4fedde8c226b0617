/*
 * Tests the list of extracted terms: Add either puts a new term at its place in the order or, when
 * word and translation are both known, adds a place to the existing one. The order is checked
 * against a plain model built from the same words.
 */
#include "client/tdic/terms/term_list.h"

#include <gmock/gmock.h>

#include <random>

using testing::ElementsAre;

namespace {

// Places made here differ in sentence and start alone.
CyougoExtractPos at(int sentence, int start)
{
    CyougoExtractPos position{sentence, {}};
    position.place.sourceCount = 1;
    position.place.words[0] = {std::int16_t(start), 4};
    return position;
}

std::vector<std::string> wordsOf(const CyougoExtractRecordList& terms)
{
    std::vector<std::string> words;
    for (std::size_t i = 0; i < terms.GetCount(); ++i)
        words.push_back(terms.GetAt(i).word);
    return words;
}

TEST(TermListTest, ATermCountsOnceInEachPlaceAndIsAnotherWithAnotherTranslation)
{
    CyougoExtractRecordList terms;
    const CyougoExtractRecord file{.word = "file", .translation = "A"},
        other{.word = "file", .translation = "B"};
    terms.Add(file, at(2, 0));
    terms.Add(file, at(2, 8));
    // Repeats the first place, so four additions leave three places.
    terms.Add(file, at(2, 0));
    terms.Add(other, at(2, 0));
    terms.Add(file, at(5, 0));
    ASSERT_EQ(terms.GetCount(), 2u);
    EXPECT_EQ(terms.GetAt(0).places.size(), 3u);
    EXPECT_EQ(terms.GetAt(1).places.size(), 1u);
    EXPECT_THAT(terms.sentences(), ElementsAre(2, 5));
}

// A word and its own beginnings count as equal, so that the order is none that can be searched by halves.
TEST(TermListTest, EachWordStandsBeforeTheFirstThatIsGreaterInTheCharactersOfBoth)
{
    // A fixed seed gives the same words on each run.
    std::mt19937 random(1);
    for (int round = 0; round < 300; ++round) {
        CyougoExtractRecordList terms;
        std::vector<std::string> expected;
        for (int i = 0; i < 30; ++i) {
            std::string word;
            for (auto length = random() % 4 + 1; length > 0; --length)
                word += "ab\x83"[random() % 3];
            // The number as translation keeps equal words apart as terms of their own.
            terms.Add({.word = word, .translation = std::to_string(i)}, at(1, 0));
            const auto isGreater = [&](const std::string& other) {
                const std::size_t both = std::min(word.size(), other.size());
                return other.substr(0, both) > word.substr(0, both);
            };
            // With "ab" and "b" in the list, "a" goes between them: it equals "ab" over one
            // character, and "b" is the first that is greater. Strings compare as unsigned bytes,
            // so \x83 lies above both letters.
            expected.insert(std::ranges::find_if(expected, isGreater), word);
        }
        ASSERT_EQ(wordsOf(terms), expected);
    }
}

} // namespace
