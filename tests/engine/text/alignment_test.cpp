/*
 * Checks which stretches of two texts the word alignment pairs, and how far a number, token or tag
 * at the start of a text reaches. The alignment tests pass through `common`, which writes the
 * paired spans as one bracketed string, so what is missing from it is the difference.
 */
#include "engine/text/alignment.h"

#include "engine/text/language.h"
#include "engine/text/token_length.h"

#include <gmock/gmock.h>

using namespace mvtm;

// The texts of each pair of spans, one for all when they are equal.
static std::u16string common(std::u16string_view first, std::u16string_view second, int language = English,
                             std::uint32_t options = 0)
{
    std::u16string result;
    for (const AlignedSpans& pair : AlignWords(first, second, GetLanguageInfo(language), options)) {
        // Each span of a pair counts from the start of its own text, so the two offsets may
        // differ.
        const auto a = first.substr(pair.first.offset, pair.first.length);
        const auto b = second.substr(pair.second.offset, pair.second.length);
        result.append(u"[").append(a);
        if (a != b)
            result.append(u"|").append(b);
        result += u"]";
    }
    return result;
}

TEST(AlignWords, leavesTheDifferenceBetweenItsSpans)
{
    EXPECT_EQ(common(u"It costs $1,200 today.", u"It costs $300 today."), u"[It costs][today.]");
    // b was replaced by x, and an e was inserted after c. The insertion splits `c d e` into two
    // pairs.
    EXPECT_EQ(common(u"a b c d e", u"a x c e d e"), u"[a][c][d e]");
    EXPECT_EQ(common(u"会議は3日です。", u"会議は15日です。", Japanese), u"[会議は][日です。]");
    EXPECT_EQ(common(u"Press <b>OK</b> now", u"Press <i>OK</i> now"), u"[Press][OK][now]");
    EXPECT_EQ(common(u"", u"a"), u"");
    EXPECT_EQ(common(u"x", u"y"), u"");
}

TEST(AlignWords, obeysItsOptions)
{
    // Without options `Yes,` and `yes` differ and drop out; with both options they match, and the
    // pair shows each text as it was written.
    EXPECT_EQ(common(u"Yes, we can", u"yes we can"), u"[we can]");
    EXPECT_EQ(common(u"Yes, we can", u"yes we can", English, IgnoreCase | IgnorePunctuation),
              u"[Yes, we can|yes we can]");
}

TEST(TokenLength, measuresTokens)
{
    EXPECT_EQ(NumberRunLength(u"1,200.50"), 8u);
    // A comma counts when a digit follows, so the run ends after the 1.
    EXPECT_EQ(NumberRunLength(u"1,,2"), 1u);
    EXPECT_EQ(NumberRunLength(u".5"), 2u);
    EXPECT_EQ(NumberRunLength(u""), 0u);
    EXPECT_EQ(TokenLength(u"abc,def", u" ,"), 3u);
    EXPECT_EQ(TokenLength(u"$1,200.50 ", u" ,"), 9u);
    EXPECT_EQ(TokenLength(u"12,", u" ,"), 2u);
    EXPECT_EQ(TokenLength(u"7th", u" ,"), 1u);

    // 0 means that no tag starts here, as with a digit or `あ` after the bracket. Inner brackets
    // are counted, and a tag that is not closed runs to the end of the text: `<b rest` gives 7.
    const std::pair<std::u16string_view, std::size_t> tags[] = {
        {u"<$name>", 7}, {u"</b> rest", 4}, {u"<b rest", 7}, {u"<5>", 0},       {u"<a <b> c>", 9},
        {u"<a<>", 4},    {u"b>", 0},        {u"<あ> b", 0},  {u"<a<b>c> d", 7},
    };
    for (const auto& [text, length] : tags)
        EXPECT_EQ(TagLength(text), length) << testing::PrintToString(text);
}
