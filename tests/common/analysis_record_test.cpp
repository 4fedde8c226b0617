/*
 * Unpacks analysis records, reads them into entries with their ranges, and packs them again to
 * compare. Records that are cut short or too large must be refused, while for damaged ones it is
 * enough that reading returns. The texts follow the packed numbers as they are, with a zero byte
 * after each.
 */
#include "common/analysis_record.h"

#include <gmock/gmock.h>

using namespace std::string_literals;

namespace {

// Two numbers a word: 14 head words, one entry, two ranges.
std::string record()
{
    // Places are counted in unpacked bytes, two for each number: the 14 of the head end at 28, the
    // 7 of the entry at 42, the 4 of the ranges at 50, and "cat" with its zero at 54.
    const int head[] = {1, 0, 28, 42, 0, 50, 54, 0, 0, 0, 0, 0, 0, 0};
    const int entry[] = {0, 1, 1, 0, 0, 12, 0};
    const int ranges[] = {0, 3, 0, 2};
    std::string packed = "xx";
    packed += char(std::size(head) + std::size(entry) + std::size(ranges));
    for (const auto& numbers :
         {std::vector(std::begin(head), std::end(head)), std::vector(std::begin(entry), std::end(entry)),
          std::vector(std::begin(ranges), std::end(ranges))})
        for (const int number : numbers)
            packed += char(number);
    return packed + "cat\0\x94\x4C\0"s;
}

TEST(AnalysisRecord, ExpandsPackedNumbers)
{
    std::string expanded;
    // The count is 4. FF gives -1, 80 05 gives 5, C1 02 03 gives 0x0203, whose low byte comes
    // first in the result, and 7F stands for itself.
    EXPECT_EQ(td_get_data_je("..\x04\xFF\x80\x05\xC1\x02\x03\x7F"s + "a\0b\0"s, expanded), 0);
    EXPECT_EQ(expanded, "\xFF\xFF\x05\0\x03\x02\x7F\0a\0b\0"s);
    // With FF as the count no numbers are unpacked, and the rest is text.
    EXPECT_EQ(td_get_data_je("..\xFF"
                             "a\0b\0"s,
                             expanded),
              0);
    EXPECT_EQ(expanded, "a\0b\0"s);
    // The texts take 4 bytes, one more than the limit.
    EXPECT_EQ(td_get_data_je("..\0a\0b\0"s, expanded, 3), -1);
}

TEST(AnalysisRecord, GivesTheWordsThatBelongTogether)
{
    const auto analysis = AnalysisRecord::read(record());
    ASSERT_TRUE(analysis);
    ASSERT_EQ(analysis->entries.size(), 1u);
    EXPECT_EQ(analysis->source, "cat");
    EXPECT_EQ(analysis->entries[0].source[0].length, 3);
    EXPECT_EQ(analysis->entries[0].translation[0].length, 2);
    EXPECT_EQ(analysis->entries[0].attribute, 12);
}

TEST(AnalysisRecord, ComesBackFromItsPackedForm)
{
    AnalysisRecord record;
    record.source = "The cat";
    record.translation = "\x94\x4C";
    // 1260 and 256 do not fit into one byte, so they go through the longer packed forms.
    record.entries = {
        {{{0, 3}}, {}, 0, 0, 1, 64}, {{{4, 3}}, {{0, 2}}, 0, 0, 1260, 16}, {{{0, 3}}, {}, 0, 2, -1, 256}};
    record.children = {0, 1};
    const auto read = AnalysisRecord::read(record.pack());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->source, record.source);
    EXPECT_EQ(read->translation, record.translation);
    ASSERT_EQ(read->entries.size(), 3u);
    EXPECT_EQ(read->entries[1].translation[0].length, 2);
    EXPECT_EQ(read->entries[1].attribute, 1260);
    EXPECT_EQ(read->entries[2].attribute, -1);
    EXPECT_EQ(read->entries[2].partOfSpeech, 256);
    EXPECT_EQ(read->children, record.children);

    // Too many words for the editor's buffer: the groups go first, then everything but the texts.
    record.entries.resize(1700, record.entries[1]);
    record.entries.push_back({{{0, 3}}, {}, 0, 2, -1, 256});
    record.entries[2].children = 0;
    // What pack leaves of the record still unpacks without an error, but read refuses it; 1100
    // entries come back in full.
    ASSERT_FALSE(AnalysisRecord::read(record.pack()));
    std::string expanded;
    EXPECT_EQ(td_get_data_je(record.pack(), expanded), 0);
    record.entries.resize(1100);
    EXPECT_EQ(AnalysisRecord::read(record.pack())->entries.size(), 1100u);
}

TEST(AnalysisRecord, SurvivesEveryDamagedRecord)
{
    const std::string good = record();
    for (std::size_t cut = 0; cut < good.size(); ++cut)
        EXPECT_FALSE(AnalysisRecord::read(good.substr(0, cut))) << cut;
    for (std::size_t i = 0; i < good.size(); ++i)
        for (const char byte : {'\0', '\x7F', '\xFF', '\xE0'}) {
            std::string damaged = good;
            damaged[i] = byte;
            // Nothing is expected of the result, since a changed byte may still leave a readable
            // record.
            AnalysisRecord::read(damaged);
        }
}

} // namespace
