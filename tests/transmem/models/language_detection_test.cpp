/*
 * Tests how a text is judged to be Japanese or not, with and without regard to pattern tags.
 */
#include "transmem/models/languages.h"

#include <gtest/gtest.h>

using namespace mavo;

namespace {

TEST(LanguageDetection, NeedsOneJapaneseLetterOrManySymbols)
{
    // One kana or kanji is enough, half-width ones included. Symbols need more: three among ten
    // characters suffice, two among seven do not.
    const struct
    {
        std::u16string_view text;
        bool isJapanese;
    } cases[] = {
        {u"", false},  {u"Good morning.", false}, {u"abc ア", true},     {u"plain text の", true},
        {u"漢", true}, {u"、。！abcdefg", true},  {u"、。abcde", false}, {u"ｱ", true},
    };
    for (const auto& [text, isJapanese] : cases)
        EXPECT_EQ(TmLanguageUtil::IsJapaneseText(text, false), isJapanese)
            << std::string(text.begin(), text.end());
}

TEST(LanguageDetection, ReadsPatternTagsAsTheirValues)
{
    const std::u16string_view text = u"I have <$1#日=three> books.";
    // The 日 belongs to the tag, so it counts only while the tag is read as plain text.
    EXPECT_EQ(TmLanguageUtil::DetectLanguage(text, false), TmLanguage::Japanese);
    EXPECT_EQ(TmLanguageUtil::DetectLanguage(text, true), TmLanguage::English);
}

} // namespace
