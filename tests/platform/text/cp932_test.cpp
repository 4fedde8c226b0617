#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace platform;

namespace {

TEST(Cp932, EveryCodeComesBackAsOneUnitAndKeepsItsMeaning)
{
    for (unsigned lead = 0x81; lead <= 0xFC; ++lead) {
        if (!isLeadByte(static_cast<unsigned char>(lead)))
            continue;
        for (unsigned trail = 0x40; trail <= 0xFC; ++trail) {
            const std::string text = {static_cast<char>(lead), static_cast<char>(trail)};
            const WideText wide = decodeCp932(text);
            // Pairs without a character are passed over, so the loops may run across the gaps.
            if (wide.invalid)
                continue;
            ASSERT_EQ(wide.text.size(), 1u);
            // Compares characters instead of bytes, because CP932 has some characters under two
            // codes and only one of these can come back.
            EXPECT_EQ(fromCp932(toCp932(wide.text, Unmappable::QuestionMark).text), wide.text)
                << std::hex << lead << trail;
        }
    }
}

TEST(Cp932, FollowsTheWindowsTable)
{
    // Here tables for Shift_JIS differ: 81 60 is the fullwidth tilde, not the wave dash, and 5C
    // stays a backslash. B6 DE is two half-width characters of one byte each.
    const struct
    {
        const char* bytes;
        const char16_t* text;
    } cases[] = {{"\x81\x60", u"～"}, {"\x81\x7C", u"－"}, {"\x81\x61", u"∥"},
                 {"\x81\xCA", u"￢"}, {"\x87\x40", u"①"},  {"\x87\x54", u"Ⅰ"},
                 {"\xFB\xFC", u"髙"}, {"\xB6\xDE", u"ｶﾞ"}, {"\x5C\x7E", u"\\~"}};
    for (const auto& c : cases) {
        EXPECT_EQ(fromCp932(c.bytes), c.text);
        EXPECT_EQ(toCp932(c.text).text, c.bytes);
    }
}

TEST(Cp932, ReportsLostCharactersAndUsesNearEquivalents)
{
    EXPECT_EQ(fromCp932(toCp932(u"a—b–c\u00A0é").text), u"a―b-c e");
    // A mark or an accent as a character of its own, and the variant of a name's character.
    const NarrowText combined = toCp932(u"か\u3099ハ\u309Aウ\u3099ん\u3099 e\u0301 葛\U000E0100城");
    // A mark joins its letter where CP932 has the pair; for the last one there is none, so the
    // mark stands alone.
    EXPECT_EQ(fromCp932(combined.text), u"がパヴん゛ e 葛城");
    EXPECT_TRUE(combined);
    // What a raised digit becomes depends on what stands before it: "m2" after a unit, "10^2"
    // after a number, "[2]" after the end of a sentence. A soft hyphen vanishes within a line but
    // shows at its end.
    const struct
    {
        const char16_t *text, *narrow;
    } cases[] = {
        {u"The ﬁrst oﬃce in Tōkyō, Łódź", u"The first office in Tokyo, Lodz"},
        {u"£5 ¢5 ¬a ≤ b ≥ c", u"￡5 ￠5 ￢a ≦ b ≧ c"},
        {u"\u2FAF\u2F8A\u2F70\u2F17\u2F0A \u2ED1い \uF90A", u"面色示十入 長い 金"}, // as in PDF documents
        {u"剝がす \U00020B9Fる \U00020BB7田", u"剥がす 叱る 吉田"},
        {u"2½ m² 10² (a + b)² H₂O ½ Ca(OH)₂", u"2 1/2 m2 10^2 (a + b)^2 H2O 1/2 Ca(OH)2"},
        {u"10¹² 10⁻⁶ m s⁻¹ C₆H₁₂O₆ Ca²⁺ 101₂", u"10^12 10^-6 m s-1 C6H12O6 Ca2+ 101_2"},
        {u"It was long.² Then “yes.”¹³ 長い。³次", u"It was long.[2] Then “yes.”[13] 長い。[3]次"},
        {u"☐ A ☒ B", u"□ A ■ B"},
        {u"co\u00ADoperate co\u00AD\r\noperate", u"cooperate co-\r\noperate"},
        {u"㌖㍿", u"キロメートル株式会社"},
    };
    for (const auto& c : cases) {
        const NarrowText near = toCp932(c.text);
        EXPECT_EQ(toUtf8(fromCp932(near.text)), toUtf8(c.narrow));
        EXPECT_TRUE(near);
    }
    const NarrowText lost = toCp932(u"x\U0001F600한y");
    EXPECT_EQ(lost.text, "x??y");
    // The first character takes two UTF-16 units but counts once, and firstLost holds its whole
    // code point.
    EXPECT_EQ(lost.lost, 2u);
    EXPECT_EQ(lost.firstLost, U'\U0001F600');
    // In this mode even the dash and the accented letter become references instead of near
    // equivalents.
    EXPECT_EQ(toCp932(u"—é\U0001F600", Unmappable::CharacterReference).text, "&#8212;&#233;&#128512;");
}

TEST(Cp932, NeverSearchesOrCutsInsideACharacter)
{
    const std::string text = toCp932(u"ソ表\\能\\x").text; // ソ, 表 and 能 end in the byte of a backslash
    // The bytes are 0-1, 2-3, the backslash at 4, 5-6, the backslash at 7, and x at 8. Position 3
    // is the second byte of a character, so a cut there falls back to 2.
    EXPECT_EQ(findCharacter(text, '\\'), 4u);
    EXPECT_EQ(findLastCharacter(text, '\\'), 7u);
    EXPECT_EQ(cutText(text, 3), text.substr(0, 2));
    EXPECT_EQ(previousCharacter(text, 4), 2u);
    EXPECT_EQ(characterStart(text, 3), 2u);
    EXPECT_EQ(characterLength("\x83", 0), 1u); // a lead byte at the end
    // F0 is the second byte of the last character, so it is no match.
    EXPECT_EQ(findText(toCp932(u"るを").text, std::string("\xF0")), std::string::npos);
}

TEST(Utf8, RefusesWhatIsNoCharacter)
{
    // In order: an overlong form, a surrogate, a code beyond U+10FFFF, a sequence cut short, and a
    // continuation byte alone.
    for (const char* bad : {"\xC0\x80", "\xED\xA0\x80", "\xF5\x80\x80\x80", "\xE3\x81", "\x80"})
        EXPECT_FALSE(isValidUtf8(bad));
    EXPECT_EQ(toUtf8(fromUtf8("日本\U0001F600")), "日本\U0001F600");
}

} // namespace
