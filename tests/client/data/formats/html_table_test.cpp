/*
 * Converts small pair files to HTML tables and compares the page that was written with the
 * expected text. The page texts option decides whether markup in the pairs is escaped or passed
 * through, and the result code tells a missing pair file from a page that cannot be created.
 */
#include "client/data/formats/html_table.h"
#include "tests/client/data/formats/documents_fixture.h"

namespace {

using testing::HasSubstr;

using HtmlTableTest = DocumentsTest;

TEST_F(HtmlTableTest, PlainTextsShowEveryCharacter)
{
    const auto page = folder.path() / "a.html";
    // In Shift_JIS the second byte of ソ is a backslash, so escaping has to leave double-byte
    // characters whole.
    const auto pairs = write("a.txt", "--/H\r\na < b & <c>\r\nソ<b>\r\n");
    ASSERT_EQ(ConvertPairFileToHtmlTable("x<y", pairs, page, "Shift_JIS", PageTexts::Plain),
              HtmlTableResult::Written);
    const std::string text = read(page);
    EXPECT_THAT(text, HasSubstr("<title>x&lt;y</title>"));
    EXPECT_THAT(text, HasSubstr("\na &lt; b &amp; &lt;c&gt;\r\n"));
    EXPECT_THAT(text, HasSubstr("ソ&lt;b&gt;"));
}

TEST_F(HtmlTableTest, ShowsPairsSideBySide)
{
    const auto page = folder.path() / "a.html";
    // Only two rows come out: the x before the first header and the last record, which has no
    // translation line, are left out. The empty translation of the first pair becomes a
    // non-breaking space.
    const auto pairs = write("a.txt", "x\r\n--/H\r\n<b>One</b>\r\n\r\n--/M\r\nTwo\r\n二\r\n--/H\r\nThree");
    ASSERT_EQ(ConvertPairFileToHtmlTable("T", pairs, page, "Shift_JIS", PageTexts::Markup),
              HtmlTableResult::Written);
    EXPECT_EQ(
        read(page),
        "<html>\r\n<head>\r\n<meta http-equiv=\"Content-Type\" content=\"text/html; charset=Shift_JIS\">\r\n"
        "<title>T</title>\r\n</head>\r\n<body>\r\n<table BORDER CELLPADDING=4 RULES=\"all\">\r\n"
        "<tr bgcolor=#f0f0f0>\r\n<th>原文</th><th>訳文</th></tr>\r\n"
        "<tr bgcolor=#e0ffff>\r\n<td width=50%>\r\n<b>One</b>\r\n</td>\r\n<td "
        "width=50%>\r\n&nbsp;</td>\r\n</tr>\r\n"
        "<tr bgcolor=#f0f0f0>\r\n<td width=50%>\r\nTwo\r\n</td>\r\n<td width=50%>\r\n二\r\n</td>\r\n</tr>\r\n"
        "</table>\r\n</body>\r\n</html>\r\n");
    EXPECT_EQ(ConvertPairFileToHtmlTable("T", folder.path() / "no", page, "", PageTexts::Markup),
              HtmlTableResult::NoPairFile);
    EXPECT_EQ(ConvertPairFileToHtmlTable("T", pairs, folder.path() / "no/a", "", PageTexts::Markup),
              HtmlTableResult::NotCreated);
}

} // namespace
