#include "outside/wendrik/wendrik.h"

#include "outside/wendrik/rtf_text.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>

using platform::Path;
using testing::HasSubstr;

namespace {

class Conversion : public testing::Test
{
protected:
    std::string convert(std::string_view content)
    {
        std::ofstream(source, std::ios::binary) << content;
        error = platform::toUtf8(WDRK_ConvertText(source, target).error);
        std::string text;
        return platform::readFile(target, text) ? "no file" : text;
    }
    platform::TemporaryFolder folder;
    const Path source = folder.path() / "-x.doc", target = folder.path() / "text";
    std::string error;
};

} // namespace

TEST(Rtf, TextWithoutItsFormat)
{
    struct
    {
        const char* document;
        const char* text;
    } const cases[] = {
        {R"({\rtf1\ansi{\fonttbl{\f0 Arial;}}{\*\generator x;}Some \b bold\b0  text.\par More\'97\{\}\par})",
         "Some bold text.\n\nMore—{}\n\n"},
        {R"({\rtf1\ansi \u34920?end{\uc2 \u34920\'95\'5c\u-30616\'95\'5cend}\uc0\u34920 end})",
         "表end表表end表end"},
        {R"({\rtf1\ansi\deff0{\fonttbl{\f0\fcharset0 A;}{\f1\fcharset128 M;}}caf\'e9 \f1\'95\'5c\plain \'e9})",
         "café 表é"},
        {R"({\rtf1\ansi\ansicpg932 \'83\'5c\'83\\})", "ソソ"},
        {"{\\rtf1 a\r\nb\\pict x}}}{\\bin99999999 ", "ab"},
        {"{\\rtf1 a\\", "a"},
        {"{\\rtf1 a\\'", "a"},
    };
    for (const auto& c : cases) {
        std::string text = platform::toUtf8(textOfRtf(c.document));
        std::erase(text, '\0');
        EXPECT_EQ(text, c.text) << c.document;
    }
}

TEST_F(Conversion, ADocumentIsKnownByItsContent)
{
    EXPECT_EQ(convert("{\\rtf1 A heading\\par a\\line b}"), "A heading\r\n\r\na\r\nb");
    EXPECT_EQ(error, "");
    EXPECT_THAT(
        convert("%PDF-1.1\n"
                "1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj\n"
                "2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1/MediaBox[0 0 300 100]>>endobj\n"
                "3 0 obj<</Type/Page/Parent 2 0 R/Contents 4 0 R/Resources<</Font<</F<</Type/Font"
                "/Subtype/Type1/BaseFont/Helvetica>>>>>>>>endobj\n"
                "4 0 obj<</Length 41>>stream\nBT /F 12 Tf 20 50 Td (Page text.) Tj ET   \nendstream endobj\n"
                "trailer<</Root 1 0 R/Size 5>>"),
        HasSubstr("Page text."));
}

TEST_F(Conversion, OnlyTheTextOfAWordProcessorDocumentCounts)
{
    const Path markdown = folder.path() / "source.md", document = folder.path() / "source.docx";
    std::ofstream(markdown)
        << "---\ntitle: A *title*\nauthor: [Ann, Bob]\nabstract: |\n  One.\n\n  Two.\n---\n\n"
           "The *only* **text** of H~2~O 한.\n\n"
           "- First item. Second sentence.\n- Second item\n    3. Inner item\n\n"
           "| Name | Price |\n|------|-------|\n| Apple pie | £5 |\n| | Tea |\n\n"
           "> Quoted.\n";
    ASSERT_EQ(platform::runProgram("pandoc", {markdown, "-o", document}, folder.path() / "log",
                                   {std::chrono::minutes(1)}),
              0);
    const ConvertedDocument converted = WDRK_ConvertText(document, target);
    EXPECT_EQ(converted.error, u"");
    EXPECT_EQ(converted.lost, 1u);
    EXPECT_EQ(converted.firstLost, U'한');
    std::string text;
    ASSERT_FALSE(platform::readFile(target, text));
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(text)),
              "A title\r\n\r\nAnn\r\n\r\nBob\r\n\r\nOne.\r\n\r\nTwo.\r\n\r\n"
              "The only text of H2O ?.\r\n\r\nFirst item. Second sentence.\r\n\r\nSecond item\r\n\r\n"
              "3. Inner item\r\n\r\nName\tPrice\r\n\r\nApple pie\t￡5\r\n\r\n\tTea\r\n\r\nQuoted.\r\n");
}

TEST_F(Conversion, FailuresAreTexts)
{
    EXPECT_EQ(convert("no document"), "no file");
    EXPECT_THAT(error, HasSubstr("変換できませんでした"));
    EXPECT_EQ(convert("PK damaged"), "no file");
    EXPECT_THAT(error, HasSubstr("変換できませんでした"));

    EXPECT_EQ(convert("{\\rtf1 {\\pict 00}\\par }"), "no file");
    EXPECT_THAT(error, HasSubstr("文字がありません"));

    const std::string path = std::getenv("PATH");
    setenv("PATH", "/nowhere", 1);
    convert("%PDF-1.1");
    setenv("PATH", path.c_str(), 1);
    EXPECT_THAT(error, HasSubstr("pdftotext"));
}

TEST_F(Conversion, ALongOneIsDoneOnceAndCanBeStopped)
{
    const Path program = folder.path() / "pdftotext", runs = folder.path() / "runs";
    std::ofstream(program) << "#!/bin/sh\necho >>" << runs.string() << "\n[ -e " << folder.path().string()
                           << "/slow ] && sleep 100\necho text\n";
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder.path().string() + ':' + path).c_str(), 1);
    std::ofstream(folder.path() / "slow").put('x');
    std::ofstream(source) << "%PDF-1.1";
    EXPECT_FALSE(WDRK_PrepareText(source, [&] { return !std::filesystem::exists(runs); }));
    std::filesystem::remove(folder.path() / "slow");
    std::filesystem::remove(runs);
    EXPECT_TRUE(WDRK_PrepareText(source, [] { return true; }));
    EXPECT_EQ(WDRK_ConvertText(source, target).error, u"");
    EXPECT_EQ(std::filesystem::file_size(runs), 1u);
    EXPECT_EQ(convert("%PDF-1.2 changed"), "text\r\n");
    EXPECT_EQ(std::filesystem::file_size(runs), 2u);
    setenv("PATH", path.c_str(), 1);
}
