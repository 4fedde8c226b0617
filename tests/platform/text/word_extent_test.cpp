/*
 * Checks which bytes around a position count as a word in CP932 text. Positions and extents are
 * byte offsets, and a Japanese character takes two bytes here. A position may therefore fall on a
 * second byte: 13 lies inside ー and still gives カーテン.
 */
#include "platform/text/cp932.h"
#include "platform/text/word_extent.h"

#include <gtest/gtest.h>

using platform::GetInflectedWord;
using platform::GetWordExtent;
using platform::WordExtent;

TEST(WordExtent, IsARunOfOneScript)
{
    const std::string text = platform::toCp932(u"the A4判のカーテンだぁー、漢字").text;
    // The mark ー joins the run it stands in, katakana in カーテン and hiragana in だぁー.
    const struct
    {
        std::size_t position;
        const char16_t* word;
    } cases[] = {{1, u"the"},       {3, u" "},         {5, u"A4"},      {6, u"判"},  {8, u"の"},
                 {13, u"カーテン"}, {12, u"カーテン"}, {22, u"だぁー"}, {24, u"、"}, {27, u"漢字"}};
    for (const auto& c : cases) {
        const WordExtent word = GetWordExtent(text, c.position);
        EXPECT_EQ(text.substr(word.start, word.end - word.start), platform::toCp932(c.word).text)
            << c.position;
    }
    EXPECT_EQ(GetWordExtent(text, text.size()).start, text.size());
}

TEST(WordExtent, AJapaneseWordHasItsEnding)
{
    const std::string text = platform::toCp932(u"この辞書で調べました。サービス").text;
    // Position 20 is the full stop and 30 the end of the text; both yield the word before them.
    const struct
    {
        std::size_t position;
        const char16_t* word;
    } cases[] = {{0, u"この"},        {4, u"辞書で"},      {8, u"辞書で"},    {10, u"調べました"},
                 {16, u"調べました"}, {20, u"調べました"}, {22, u"サービス"}, {30, u"サービス"}};
    for (const auto& c : cases) {
        const WordExtent word = GetInflectedWord(text, c.position);
        EXPECT_EQ(text.substr(word.start, word.end - word.start), platform::toCp932(c.word).text)
            << c.position;
    }
    EXPECT_EQ(GetInflectedWord("", 0).end, 0u);
}
