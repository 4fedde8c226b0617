/*
 * Checks the cp932 text helpers against fixed examples: the clean-up of incoming text, the kind of
 * a double-byte character, the places where a chunk may end, and the tags in a text. Most Japanese
 * text is written in Unicode and encoded by sjis(), while broken characters are given as escaped
 * bytes. The tests share no state.
 */
#include "client/data/model/sjis.h"

#include <gmock/gmock.h>

using namespace model;

namespace {

std::string sjis(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

TEST(NormalizeText, GivesTheFormThatDocumentsStore)
{
    // A carriage return alone is a line break and one before a line feed is part of it, so
    // "\r\r\n" gives two. A half-width sound mark merges with the letter before it where a
    // combined letter exists: ｶﾞ gives ガ, but ﾅﾞ stays two characters.
    const struct
    {
        std::string source, normal;
        bool asciiQuotes = false;
    } cases[] = {
        {"a\r\nb\rc\vd\fe\n\tf", "a\nb\nc\nd\ne\n\tf"},
        {"\r\r\n", "\n\n"},
        {sjis(u"ｶﾞｷﾞﾊﾟﾎﾟｳﾞﾂﾞﾄﾞﾅﾞ"), sjis(u"ガギパポヴヅドナ゛")},
        {sjis(u"ガﾞ aﾞ ｱﾟ"), sjis(u"ガ゛ a゛ ア゜")},
        {sjis(u"ハ") + "\xDF", sjis(u"パ")},
        {sjis(u"ﾊ") + "\x01\xDF", sjis(u"ハ゜")},
        {std::string("a\x01\x7F\x80\x1B"
                     "b\xFD"),
         "a\x1B"
         "b"},
        {std::string("a\x81 b\x93"), "a b"}, // lead bytes without a second one
        {std::string("ab\0cd", 5), "ab"},
        {sjis(u"“it’s”"), "\"it's\"", true},
        {sjis(u"“it’s”"), sjis(u"“it’s”"), false},
        {sjis(u"表ソ能"), sjis(u"表ソ能")},
    };
    for (const auto& c : cases)
        EXPECT_EQ(NormalizeText(c.source, c.asciiQuotes), c.normal);
}

TEST(NormalizeText, TransliteratesWesternLetters)
{
    EXPECT_EQ(NormalizeText("caf\xE9 \xA9 \xBD\r\n\xDF\xC6", false, EightBit::Transliterate),
              "cafe (C) 1/2\nBAE");
}

TEST(Sjis, KnowsTheKindsOfDoubleByteCharacters)
{
    const std::string text = sjis(u"ーアひ漢Ａ９、　熙");
    const CharacterKind kinds[] = {CharacterKind::Katakana, CharacterKind::Katakana, CharacterKind::Hiragana,
                                   CharacterKind::Kanji,    CharacterKind::Kanji,    CharacterKind::Kanji,
                                   CharacterKind::Symbol,   CharacterKind::Symbol,   CharacterKind::Kanji};
    // The masks are needed where char is signed, as the high bytes would otherwise be negative.
    for (std::size_t i = 0; i < std::size(kinds); ++i)
        EXPECT_EQ(DoubleByteKind(DoubleByte((text[2 * i] & 0xFF) << 8 | (text[2 * i + 1] & 0xFF))), kinds[i])
            << i;
    EXPECT_EQ(DoubleByteKind(0x8130), CharacterKind::Unknown);
}

TEST(Sjis, TellsWhereAChunkOfTextMayEnd)
{
    EXPECT_TRUE(IsSjisBoundary("ab\x82"));
    EXPECT_TRUE(IsSjisBoundary("ab\x82").endsInLead);
    EXPECT_FALSE(IsSjisBoundary("ab\x82\xA0").endsInLead);
    EXPECT_TRUE(IsSjisBoundary("ab\r").endsInCr);
    // A blank cannot be a second byte, so the lead byte before it is broken.
    EXPECT_FALSE(IsSjisBoundary("a\x82 b"));
    EXPECT_FALSE(IsSjisBoundary("a\x80"));
}

TEST(Sjis, DetectsTags)
{
    EXPECT_EQ(DetectTags("a < b"), TagClass::None);
    EXPECT_EQ(DetectTags("a > b <"), TagClass::None);
    EXPECT_EQ(DetectTags("a <b> c"), TagClass::Tags);
    EXPECT_EQ(DetectTags("a <b><$T> c"), TagClass::DollarTags);
}

} // namespace
