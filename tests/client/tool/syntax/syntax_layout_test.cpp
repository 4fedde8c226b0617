/*
 * Packs a small analysis record and checks what layOutSyntax makes of the bytes. Entries are words
 * or groups, and groups reach their members through a shared child list, so a test bends the tree
 * just by changing that list. The expected spans and depths follow from the places in the sample
 * sentence.
 */
#include "client/tool/syntax/syntax_layout.h"

#include "outside/morvane/dictionary_list.h"

#include <gmock/gmock.h>

namespace {

using Entry = AnalysisRecord::Entry;

Entry word(int start, int length, int partOfSpeech)
{
    return {.source = {{start, length}}, .translation = {{0, 2}}, .partOfSpeech = partOfSpeech};
}
// firstChild is an index into record.children, not into entries.
Entry group(int firstChild, int children, int partOfSpeech)
{
    return {.firstChild = firstChild, .children = children, .attribute = -1, .partOfSpeech = partOfSpeech};
}

AnalysisRecord record()
{
    AnalysisRecord record;
    record.source = "Oh,  the old dog barks .";
    record.translation = "犬";
    // The words come in any order.
    record.entries = {word(13, 3, 0x10), word(9, 3, 0x22),  word(5, 3, 0x40),
                      word(17, 5, 0x21), group(0, 3, 0x10), group(3, 2, 0x100)};
    // Entry 4 takes the first three numbers, entries 2, 1 and 0: "the old dog", from 5 up to 16,
    // length 11. Entry 5 takes the last two, entry 4 and "barks", so it reaches 22 and has length
    // 17.
    record.children = {2, 1, 0, 4, 3};
    return record;
}

TEST(SyntaxLayout, WordsGapsAndPhrases)
{
    const SyntaxLayout layout = layOutSyntax(record().pack(), DirectionEJ);
    std::vector<std::string> texts;
    for (const SyntaxSegment& segment : layout.segments)
        texts.push_back(
            layout.source.substr(std::size_t(segment.source.start), std::size_t(segment.source.length)));
    // "Oh," belongs to no entry and still becomes a segment, with partOfSpeech -1, while the lone
    // full stop at the end gives none.
    EXPECT_THAT(texts, testing::ElementsAre("Oh,", "the", "old", "dog", "barks"));
    EXPECT_EQ(layout.segments[0].partOfSpeech, -1);
    EXPECT_FALSE(layout.segments[0].translation);
    EXPECT_EQ(layout.depth, 2);
    ASSERT_EQ(layout.phrases.size(), 2u);
    EXPECT_EQ(layout.phrases[0].depth, 1);
    EXPECT_EQ(layout.phrases[0].text.start, 5);
    EXPECT_EQ(layout.phrases[0].text.length, 11);
    EXPECT_EQ(layout.phrases[1].text.length, 17);
    EXPECT_EQ(layout.markOf(0x21), u"動");
}

TEST(SyntaxLayout, DamagedBlocksGiveNoTree)
{
    EXPECT_TRUE(layOutSyntax("", DirectionEJ).segments.empty());
    EXPECT_TRUE(layOutSyntax("nonsense", DirectionJE).segments.empty());

    AnalysisRecord endless = record();
    endless.children = {2, 1, 5, 4, 3}; // the first phrase holds the second one, which holds the first
    const SyntaxLayout layout = layOutSyntax(endless.pack(), DirectionEJ);
    EXPECT_TRUE(layout.phrases.empty());
    // The words survive although the tree is dropped.
    EXPECT_EQ(layout.segments.size(), 5u);
}

TEST(SyntaxLayout, JapaneseNames)
{
    const std::pair<int, std::u16string> names[] = {
        {256, u"文"}, {0x13, u"名詞"}, {0x24, u"活用語"}, {0x71, u""}};
    for (const auto& [code, name] : names)
        EXPECT_EQ(GetJapanesePosName(code), name) << code;
}

} // namespace
