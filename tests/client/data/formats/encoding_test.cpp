/*
 * Tests the conversion between encodings, the detection of an encoding from bytes alone, and the
 * recognition of file kinds by content. Sample texts are converted with ConvertString() and then
 * compared byte for byte or given to DetectCodePages(), whose first entry is the best guess. Much
 * of the data is ambiguous on purpose, since the same bytes are often valid in several encodings.
 * File conversion and file kinds are checked through files in a temporary folder.
 */
#include "client/data/formats/encoding.h"
#include "client/data/formats/file_kind.h"
#include "platform/files/file.h"

#include <gmock/gmock.h>

using namespace platform;
using testing::ElementsAre;

namespace {

// The encodings that can hold Japanese text; Western is left out because it would lose nearly all
// of it.
constexpr int everyEncoding[] = {CodePage::ShiftJis, CodePage::Utf16, CodePage::Utf16BigEndian,
                                 CodePage::Jis,      CodePage::EucJp, CodePage::Utf8};

// Goes through UTF-8 and ignores lost characters, so callers must pass only what the target
// encoding can hold.
std::string encode(std::u16string_view text, int codePage)
{
    return CdataMLang::ConvertString(CodePage::Utf8, codePage, toUtf8(text)).text;
}

TEST(Encoding, EveryCharacterOfTheCodePageSurvivesEveryEncoding)
{
    std::string all;
    for (unsigned lead = 0x20; lead <= 0xEF; ++lead) // the rows behind belong to the user
        for (unsigned trail = 0x40; trail <= 0xFC; ++trail) {
            // A single byte needs no trail, so it is taken once, at trail 0x40, and skipped for
            // the other 188 values. Single bytes from 0x80 up are skipped altogether: they include
            // half-width katakana, which JIS turns into full-width.
            const bool isDouble = isLeadByte(static_cast<unsigned char>(lead));
            std::string character(1, static_cast<char>(lead));
            if (isDouble)
                character += static_cast<char>(trail);
            else if (trail > 0x40 || lead >= 0x80)
                continue;
            // Some characters have two codes in this code page. Decoding and encoding again leaves
            // the preferred one, without which the byte comparison below would fail although no
            // character was lost.
            if (const WideText wide = decodeCp932(character); !wide.invalid)
                all += toCp932(wide.text).text;
        }
    for (const int codePage : everyEncoding) {
        const CdataMLang::Text there = CdataMLang::ConvertString(CodePage::ShiftJis, codePage, all);
        const CdataMLang::Text back = CdataMLang::ConvertString(codePage, CodePage::ShiftJis, there.text);
        EXPECT_EQ(there.lost + back.lost, 0u) << codePage;
        // A plain truth check, so that a failure does not print the whole character set.
        EXPECT_TRUE(back.text == all) << codePage;
    }
}

TEST(Encoding, WritesTheBytesThatOthersRead)
{
    // ESC $ B switches to two-byte characters and ESC ( B back to ASCII. The half-width ｶ and its
    // voicing mark become one full-width ガ, the bytes "%,".
    EXPECT_EQ(encode(u"aあ①髙ｶﾞ", CodePage::Jis), "a\x1B$B$\"-!|b%,\x1B(B");
    EXPECT_EQ(encode(u"あｶ", CodePage::EucJp), "\xA4\xA2\x8E\xB6");
    EXPECT_EQ(CdataMLang::ConvertString(CodePage::EucJp, CodePage::Utf8, "\x8F\xAB\xB1\xA4\xA2").text, "éあ");
    EXPECT_EQ(CdataMLang::ConvertString(CodePage::Western, CodePage::Utf8, "\x93na\xEFve\x94 \x80").text,
              "“naïve” €");
    // Each character that Shift-JIS lacks becomes one question mark and counts once, even the
    // emoji, which takes four bytes in UTF-8.
    const CdataMLang::Text lost = CdataMLang::ConvertString(CodePage::Utf8, CodePage::ShiftJis, "한x😀");
    EXPECT_EQ(lost.text, "?x?");
    EXPECT_EQ(lost.lost, 2u);
    EXPECT_EQ(lost.firstLost, U'한');
    EXPECT_EQ(CdataMLang::ConvertString(12345, CodePage::Utf8, "x").error, CdataMLang::Error::Conversion);
}

TEST(Encoding, IsRecognised)
{
    const std::u16string prose =
        u"吾輩は猫である。名前はまだ無い。\nどこで生れたかとんと見当がつかぬ。Cats\n";
    for (const int codePage : {CodePage::ShiftJis, CodePage::Jis, CodePage::EucJp, CodePage::Utf8}) {
        const std::string bytes = encode(prose, codePage);
        // Every length from 24 bytes on is tried, so many samples end within a character or an
        // escape sequence. Such a torn end must not count against the right encoding.
        for (std::size_t cut = 24; cut <= bytes.size(); ++cut) // a sample ends anywhere
            EXPECT_EQ(DetectCodePages(std::string_view(bytes).substr(0, cut))[0], codePage) << cut;
    }
    EXPECT_THAT(DetectCodePages("plain"), ElementsAre(CodePage::Ascii));
    EXPECT_THAT(DetectCodePages("na\xEFve caf\xE9 \x97 ok"), ElementsAre(CodePage::Western));
    EXPECT_THAT(DetectCodePages(encode(u"ｶﾅ ﾀﾞｹ", CodePage::ShiftJis)),
                testing::Contains(CodePage::ShiftJis));
    // Empty input gives no candidates at all, so the first entry may be read only for input that
    // has bytes.
    EXPECT_THAT(DetectCodePages(""), ElementsAre());
    // The first sign comes late, or few bytes are damaged.
    const std::string late = std::string(20000, 'x') + " “Yes.” ";
    EXPECT_EQ(DetectCodePages(late)[0], CodePage::Utf8);
    // The prose is repeated so that the two stray bytes are a small share of the text; neither
    // belongs to a valid character.
    for (const int codePage : {CodePage::ShiftJis, CodePage::EucJp, CodePage::Utf8})
        EXPECT_EQ(DetectCodePages(encode(prose + prose + prose + prose, codePage) + "\xFF\x01 end")[0],
                  codePage);
    // Quotation marks and accents of Western texts, each of which is a kanji in Shift-JIS
    EXPECT_EQ(DetectCodePages(CdataMLang::ConvertString(
                                  CodePage::Utf8, CodePage::Western,
                                  "It’s Renée’s. I don’t know that café’s name: “Let’s see…” she said.")
                                  .text)[0],
              CodePage::Western);
    // ReadDocument() detects and converts in one step: it returns Shift-JIS and reports the
    // encoding it found. UTF-16 is included here in both byte orders.
    for (const int codePage : everyEncoding) {
        int found = 0;
        EXPECT_EQ(CdataMLang::ReadDocument(encode(prose, codePage), found).text,
                  encode(prose, CodePage::ShiftJis));
        EXPECT_EQ(found, codePage);
    }
}

TEST(Encoding, OfAPageIsWhatItSaysWhenItsBytesAllowIt)
{
    // A declaration inside a script is only a string and must be ignored. The 20000 spaces push
    // the real one far into the page, where a short look at the start would miss it.
    const std::string script =
        "<script>var s = '<meta charset=utf-8>';" + std::string(20000, ' ') + "</script>";
    const std::string kana = encode(u"ｱｲｳｴｵ", CodePage::ShiftJis), // also kanji of EUC-JP
        kanji = encode(u"亜", CodePage::EucJp);                    // also half-width katakana
    // In the first three pages the bytes fit more than one encoding, so the declaration decides.
    // In the next two they contradict it, and the bytes win. The last page breaks off inside the
    // attribute and leaves plain ASCII. The kana are cut to four bytes because EUC-JP needs whole
    // pairs.
    const struct
    {
        std::string page;
        int codePage;
    } cases[] = {
        {"<html>" + script + "<META http-equiv=x content='text/html; charset=x-sjis'>" + kanji,
         CodePage::ShiftJis},
        {"\n<!-- x --><head><meta charset = \"EUC-JP\"/>" + kanji, CodePage::EucJp},
        {"<?xml version='1.0' encoding='euc-jp'?><p>" + kana.substr(0, 4), CodePage::EucJp},
        {"<meta charset=shift_jis>" + encode(u"日本語", CodePage::Utf8), CodePage::Utf8},
        {"<meta charset=utf-8>" + encode(u"日本語の頁", CodePage::ShiftJis), CodePage::ShiftJis},
        {"<meta charset=\"", CodePage::Ascii},
    };
    for (const auto& c : cases)
        EXPECT_EQ(DetectCodePages(c.page)[0], c.codePage) << c.page.substr(0, 60);
}

TEST(Encoding, ShortTextsWhoseBytesAreAlsoHalfWidthKatakana)
{
    // Two kanji are four bytes here, which could as well be four half-width katakana. No
    // declaration helps, so the likelier reading has to win.
    for (const char16_t* text : {u"見積", u"見本", u"確認\n品名 A\n", u"電話: 03-1234-5678", u"検討"})
        EXPECT_EQ(DetectCodePages(encode(text, CodePage::EucJp))[0], CodePage::EucJp) << toUtf8(text);
    // The reverse case: pairs of these bytes can also be read as kanji of EUC-JP. A voicing mark
    // is a byte of its own, so it shifts how the pairs fall.
    for (const char16_t* text : {u"ﾔﾏﾀﾞ ﾊﾅｺ", u"ｶﾀｶﾅ", u"ｶﾌﾞｼｷｶﾞｲｼﾔ", u"ﾌｧｲﾙ\nﾍﾙﾌﾟ\n", u"ｲﾝｻﾂ"})
        EXPECT_EQ(DetectCodePages(encode(text, CodePage::ShiftJis))[0], CodePage::ShiftJis) << toUtf8(text);
}

TEST(Encoding, ConvertsFilesWithTheirMarks)
{
    TemporaryFolder folder;
    // The second byte of 表 in Shift-JIS is a backslash, so this name would break where paths are
    // handled as bytes of that code page.
    const Path sjis = folder.path() / "表 a.txt", wide = folder.path() / "b.txt",
               back = folder.path() / "c.txt";
    const std::string text = encode(u"日本語\r\n", CodePage::ShiftJis);
    ASSERT_FALSE(replaceFile(sjis, text));
    CdataMLang converter;
    for (const auto& [codePage, mark] :
         std::initializer_list<std::pair<int, std::string>>{{CodePage::Utf8, "\xEF\xBB\xBF"},
                                                            {CodePage::Utf16, "\xFF\xFE"},
                                                            {CodePage::Utf16BigEndian, "\xFE\xFF"}}) {
        // One converter serves all rounds; each Open() has to replace what the previous file left
        // behind.
        ASSERT_TRUE(converter.Open(sjis));
        ASSERT_TRUE(converter.ConvertFromShiftJis(wide, codePage));
        std::string content;
        ASSERT_FALSE(readFile(wide, content));
        EXPECT_TRUE(content.starts_with(mark));
        ASSERT_TRUE(converter.Open(wide));
        // Open() has already examined the file, so the encoding is known before anything is
        // converted.
        EXPECT_EQ(converter.firstCodePage(), codePage);
        ASSERT_TRUE(converter.ConvertToShiftJis(back, codePage));
        ASSERT_FALSE(readFile(back, content));
        // Equality also shows that the mark at the start was removed and the line end kept.
        EXPECT_EQ(content, text);
    }
    EXPECT_FALSE(converter.Open(folder.path() / "missing"));
    EXPECT_EQ(converter.ConvertToShiftJis(folder.path() / "no/folder", CodePage::Utf8).error,
              CdataMLang::Error::File);
}

TEST(Encoding, HasNames)
{
    for (const char* name : {"x-sjis", "SHIFT_JIS"})
        EXPECT_EQ(GetCodePageFromCharset(name), CodePage::ShiftJis);
    // Zero stands for a charset name that is not known.
    EXPECT_EQ(GetCodePageFromCharset("koi8-r"), 0);
    EXPECT_EQ(GetCharsetName(CodePage::Jis), "ISO-2022-JP");
    EXPECT_EQ(GetCharsetDisplayName(CodePage::EucJp), u"日本語(EUC)");
    // Western can be detected and converted, as shown above, yet it is not in the list of
    // supported pages, so the search gives -1.
    EXPECT_EQ(FindSupportedCodePage(CodePage::Western), -1);
    EXPECT_EQ(GetSupportedCodePage(2), CodePage::Jis);
}

TEST(FileKind, IsJudgedByContent)
{
    TemporaryFolder folder;
    const Path file = folder.path() / "x.dat";
    // A pair file in CSV form needs exactly two columns in every line, so a blank line at the end
    // or a missing column makes it text. A comma within a number does not separate: "1,200
    // yen,1,300 yen" has two columns, "1,200円" only one. Prose with a single comma per line must
    // stay text too. In the row of 4095 letters the CR is byte 4096, so a sample cut there would
    // end in a lone CR, which elsewhere means no text.
    const struct
    {
        std::string content;
        FileKind kind;
    } cases[] = {{"a,b\nc,d\n", FileKind::CsvPairFile},
                 {"a,b\nc,d\n\n", FileKind::Text},
                 {"a,b\nc\n", FileKind::Text},
                 {encode(u"本は1,200円です。\n車は1,234,567円です。\n", CodePage::ShiftJis), FileKind::Text},
                 {"1,200 yen,1,300 yen\n\"100\",\"200\"\nStep 1,Step 2\n", FileKind::CsvPairFile},
                 {"We bought apples, pears,\nand figs, 1,200 each.\nIn June, it rains.", FileKind::Text},
                 {"He asked, \"Are you coming?\"\nShe said, \"Yes, I am.\"\n", FileKind::Text},
                 {encode(u"It’s late, he said.\n", CodePage::ShiftJis), FileKind::Text},
                 {encode(u"その結果, 本は売れた。\n", CodePage::ShiftJis), FileKind::Text},
                 {encode(u"server, サーバー\nABC, ABC\n", CodePage::ShiftJis), FileKind::CsvPairFile},
                 {"--/H\r\na\r\nb\r\n", FileKind::PairFile},
                 {"x\n--/H\na\nb\n", FileKind::Text},
                 {encode(u"日本語,英語\n", CodePage::EucJp), FileKind::CsvPairFile},
                 {std::string("a\0b", 3), FileKind::NoText},
                 {"a\rb", FileKind::NoText},
                 {std::string(4095, 'a') + "\r\n", FileKind::Text},
                 {"", FileKind::NoText}};
    for (const auto& c : cases) {
        ASSERT_FALSE(replaceFile(file, c.content));
        EXPECT_EQ(SniffFileType(file), c.kind) << c.content.substr(0, 40);
    }
    // A folder has no content to judge and counts as no text, whereas the two narrower checks
    // answer Text for a missing file.
    EXPECT_EQ(SniffFileType(folder.path()), FileKind::NoText);
    EXPECT_EQ(DetectPairFile(folder.path() / "missing"), FileKind::Text);
    // This content meets both descriptions, a first line starting with the pair mark and two
    // columns throughout. Each check answers only its own question, so both say yes.
    ASSERT_FALSE(replaceFile(file, "--/H,a\na,b\nb,c\n"));
    EXPECT_EQ(DetectPairFile(file), FileKind::PairFile);
    EXPECT_EQ(DetectCsvPairFile(file), FileKind::CsvPairFile);
    EXPECT_EQ(DetectCsvPairFile(folder.path() / "missing"), FileKind::Text);
}

} // namespace
