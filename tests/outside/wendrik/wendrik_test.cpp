#include "outside/wendrik/wendrik.h"

#include "platform/files/file.h"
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
        error = platform::toUtf8(WDRK_ConvertText(source, target));
        std::string text;
        return platform::readFile(target, text) ? "no file" : text;
    }
    platform::TemporaryFolder folder;
    const Path source = folder.path() / "-x.doc", target = folder.path() / "text";
    std::string error;
};

} // namespace

TEST_F(Conversion, ADocumentIsKnownByItsContent)
{
    EXPECT_THAT(convert(R"({\rtf1\ansi Some \b bold\b0  text.\par \u34920?.\par})"),
                HasSubstr("Some bold text.\r\n\r\n" + platform::toCp932(u"表").text + ".\r\n"));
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

TEST_F(Conversion, FailuresAreTexts)
{
    EXPECT_EQ(convert("no document"), "no file");
    EXPECT_THAT(error, HasSubstr("変換できませんでした"));
    EXPECT_EQ(convert("PK damaged"), "no file");
    EXPECT_THAT(error, HasSubstr("変換できませんでした"));

    const std::string path = std::getenv("PATH");
    setenv("PATH", "/nowhere", 1);
    convert("%PDF-1.1");
    setenv("PATH", path.c_str(), 1);
    EXPECT_THAT(error, HasSubstr("pdftotext"));
}
