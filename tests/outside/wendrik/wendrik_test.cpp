/*
 * Checks the conversion of RTF, PDF and word processor documents to plain text, from the readers
 * of single formats up to the calls that work on files. convert() writes bytes to a source file,
 * runs WDRK_ConvertText and gives back the target's content, keeping the message in error. run(),
 * paragraph() and wordPackage() build small XML parts that zipOf() packs. The RTF reader is
 * compared with plain line feeds, converted files with CR LF.
 */
#include "outside/wendrik/wendrik.h"

#include "outside/wendrik/rtf_text.h"
#include "outside/wendrik/word_document.h"
#include "outside/wendrik/word_numbering.h"
#include "outside/wendrik/zip_file.h"
#include "platform/files/file.h"
#include "platform/system/system.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>
#include <map>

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
        // A target that can't be read gives "no file", which is how the tests see that a failed
        // conversion wrote nothing.
        return platform::readFile(target, text) ? "no file" : text;
    }
    platform::TemporaryFolder folder;
    // The name ends in .doc for RTF, PDF and packages alike, so the kind has to come from the
    // content. Both paths are built from folder, which therefore has to be declared first.
    const Path source = folder.path() / "-x.doc", target = folder.path() / "text";
    std::string error;
};

std::string run(const std::string& text, const std::string& properties = "")
{
    return "<w:r><w:rPr>" + properties + "</w:rPr><w:t xml:space='preserve'>" + text + "</w:t></w:r>";
}

std::string paragraph(const std::string& runs, const std::string& properties = "")
{
    return "<w:p><w:pPr>" + properties + "</w:pPr>" + runs + "</w:p>";
}

// The main document lies at w/d.xml and not at the usual word/document.xml, so a reader finds it
// only through the relationship in _rels/.rels. The declaration goes before the root element,
// where a DOCTYPE belongs.
std::map<std::string, std::string> wordPackage(const std::string& content,
                                               const std::string& declaration = "")
{
    return {
        {"_rels/.rels",
         "<Relationships><Relationship Type='x/officeDocument' Target='w/d.xml'/></Relationships>"},
        {"w/d.xml", declaration +
                        "<w:document xmlns:w='http://schemas.openxmlformats.org/wordprocessingml/2006/main' "
                        "xmlns:v='urn:schemas-microsoft-com:vml'>" +
                        content + "</w:document>"}};
}

} // namespace

TEST(Rtf, TextWithoutItsFormat)
{
    struct
    {
        const char* document;
        // A footnote leaves its number at its place and its text after the paragraph; one in
        // deleted text takes no number. The text of a box follows its paragraph in the same way.
        // Input that breaks off keeps what was read so far.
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
        {R"({\rtf1 A\deleted b\deleted0 c{\v d} {\upr{e}{\*\ud{f}}} 10{\super 6} m{\super 2} {\*\x g{h}}i{\v\par}j})",
         "Ac f 10⁶ m² ij"},
        {R"({\rtf1{\fonttbl{\f1\fcharset2 Symbol;}}5 {\f1 m}m {\f1\'b1\u-3933?} \f1\plain m})", "5 μm ±≤ m"},
        {R"({\rtf1 A box{\shp{\*\shpinst{\sp{\sn x}{\sv 1}}{\shptxt In it.\par}}{\shprslt old}} here.\par End.})",
         "A box here.\n\nIn it.\n\nEnd."},
        {R"({\rtf1 A{\super\chftn{\*\footnote {\super\chftn} One.}} b{\footnote\ftnalt Two.} c.{\deleted{\footnote x}}\par})",
         "A[1] b[2] c.\n\n[1] One.\n\n[2] Two.\n\n"},
        {R"({\rtf1 {\field{\*\fldinst EQ \\o\\ad(\\s\\up 9(x),{\b word})}{\fldrslt}} {\field{\*\fldinst A}{\fldrslt b}}})",
         "word b"},
        {R"({\rtf1 {\mmath{\*\moMath{\mf{\mfPr{\mtype bar}}{\mnum{\mr a+b}}{\mden{\mr 2}}}}}{\*\mmathPict x}})",
         "(a+b)/2"},
        {R"({\rtf1 a\nestcell b{\*\nesttableprops\nestrow}{\nonesttables\par}c\cell{\listtext 1.\tab}d\cell\row})",
         "a\tb\n\nc\t1. d\n\n"},
        {"{\\rtf1 a{\\footnote b{\\shptxt c", "a[1]\n\n[1] b\n\nc\n\n"},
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
    // 한 has no place in CP932: it is counted, kept as the first loss and written as "?". £ does
    // not count, as it becomes the wide ￡.
    EXPECT_EQ(converted.lost, 1u);
    EXPECT_EQ(converted.firstLost, U'한');
    std::string text;
    ASSERT_FALSE(platform::readFile(target, text));
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(text)),
              "A title\r\n\r\nAnn\r\n\r\nBob\r\n\r\nOne.\r\n\r\nTwo.\r\n\r\n"
              "The only text of H2O ?.\r\n\r\nFirst item. Second sentence.\r\n\r\nSecond item\r\n\r\n"
              "3. Inner item\r\n\r\nName\tPrice\r\n\r\nApple pie\t￡5\r\n\r\n\tTea\r\n\r\nQuoted.\r\n");
}

TEST_F(Conversion, WordProcessorDocumentsOpenAsTheyLook)
{
    const std::string box =
        "<v:textbox><w:txbxContent>" + paragraph(run("In a box")) + "</w:txbxContent></v:textbox>";
    // Code and result go in as they are, so a field can be put inside another. The result is what
    // shows, apart from EQ, whose text stands in the code.
    const auto field = [](const std::string& code, const std::string& result) {
        return "<w:r><w:fldChar w:fldCharType='begin'/></w:r><w:r><w:instrText>" + code +
               "</w:instrText></w:r><w:r><w:fldChar w:fldCharType='separate'/></w:r>" + result +
               "<w:r><w:fldChar w:fldCharType='end'/></w:r>";
    };
    const struct
    {
        // The 6 behind 10 gets a "^", as 106 would be another number, while m2 can be read without
        // one. A deleted paragraph mark joins "One " to the next paragraph. The last case starts
        // with a field that is never closed, and the text after it still has to appear.
        std::string content, text;
    } cases[] = {
        {paragraph("<w:ins><w:hyperlink>" + run("In") + "</w:hyperlink></w:ins><w:del>" + run("x") +
                   "</w:del>" + "<w:fldSimple>" + run(" a") +
                   "</w:fldSimple><w:r><w:rPr><w:vanish/></w:rPr><w:t>x</w:t></w:r>"),
         "In a"},
        {paragraph("<w:r><w:ruby><w:rt>" + run("x") + "</w:rt><w:rubyBase>" + run("字") +
                   "</w:rubyBase></w:ruby></w:r>" + field("EQ \\o\\ad(\\s\\up 9(x),語)", "") +
                   field("IF " + field("REF", run("x")), run("b"))),
         "字語b"},
        {paragraph(run("A") + "<w:r>" + box + "</w:r>" + run("b")) + paragraph(run("c")),
         "Ab\r\n\r\nIn a box\r\n\r\nc"},
        {paragraph(run("10") + run("6", "<w:vertAlign w:val='superscript'/>") + run(" m") +
                   run("2", "<w:vertAlign w:val='superscript'/>") + run(" 5 ") +
                   run("m", "<w:rFonts w:ascii='Symbol'/>") + run("m") + "<w:r><w:tab/></w:r>" +
                   run("x &lt; y")),
         "10^6 m2 5 μm\tx < y"},
        {paragraph(run("One "), "<w:rPr><w:del/></w:rPr>") + paragraph(run("line")), "One line"},
        {"<w:tbl><w:tr><w:tc>" + paragraph(run("a")) + paragraph(run("b")) + "</w:tc></w:tr><w:tr><w:tc>" +
             paragraph(run("c")) + "</w:tc><w:sdt><w:sdtContent><w:tc>" + paragraph(run("d")) +
             "</w:tc></w:sdtContent></w:sdt></w:tr><w:tr><w:trPr><w:del/></w:trPr><w:tc>" +
             paragraph(run("x")) + "</w:tc></w:tr></w:tbl>",
         "a\r\n\r\nb\t\r\n\r\nc\td"},
        {"<w:p><w:r><w:fldChar w:fldCharType='begin'/></w:r></w:p>" + paragraph(field("A", run("Behind it"))),
         "Behind it"},
    };
    std::string body, expected;
    for (const auto& c : cases) {
        body += c.content;
        expected += c.text + "\r\n\r\n";
    }
    // The loop puts two line ends behind each case, but the file ends with one, so the last CR LF
    // is cut off.
    expected.resize(expected.size() - 2);
    const std::string converted = convert(zipOf(wordPackage("<w:body>" + body + "</w:body>")));
    EXPECT_EQ(error, "");
    EXPECT_EQ(platform::toUtf8(platform::fromCp932(converted)), expected);
}

TEST_F(Conversion, ListsHaveTheNumbersOfTheDocument)
{
    // Levels count from 0 but the places in the label from 1: "%1.%2)" at level 1 takes the number
    // of level 0 and then its own, as in "1.a)".
    const auto level = [](int number, const char* format, const char* text) {
        return "<w:lvl w:ilvl='" + std::to_string(number) + "'><w:start w:val='1'/><w:numFmt w:val='" +
               format + "'/><w:lvlText w:val='" + text + "'/></w:lvl>";
    };
    const std::string numbering =
        "<w:numbering xmlns:w='http://schemas.openxmlformats.org/wordprocessingml/2006/main'>"
        "<w:abstractNum w:abstractNumId='0'>" +
        level(0, "decimal", "第%1条") + level(1, "lowerLetter", "%1.%2)") + level(2, "bullet", "*") +
        "</w:abstractNum><w:num w:numId='1'><w:abstractNumId w:val='0'/></w:num><w:num "
        "w:numId='2'><w:abstractNumId "
        "w:val='0'/><w:lvlOverride w:ilvl='0'><w:startOverride "
        "w:val='7'/></w:lvlOverride></w:num></w:numbering>";
    const std::string styles =
        "<w:styles xmlns:w='http://schemas.openxmlformats.org/wordprocessingml/2006/main'>"
        "<w:style w:styleId='A'><w:pPr><w:numPr><w:numId w:val='1'/></w:numPr></w:pPr></w:style>"
        "<w:style w:styleId='B'><w:basedOn w:val='A'/></w:style></w:styles>";
    WordNumbering numbers(numbering, styles);
    // next() counts on from call to call, so the order of the rows matters. Style B has its list
    // from A and shares the counter of list 1: 第1条, 1.a), 1.b). List 0 switches the style's list
    // off and counts nothing. 第2条 then starts the letters again with 2.a). List 2 uses the same
    // levels but starts at 7, and list 3 is not defined, so it has no label.
    const std::pair<ListPlace, const char16_t*> paragraphs[] = {
        {{.style = "B"}, u"第1条"},
        {{.style = "B", .level = 1}, u"1.a)"},
        {{.list = 1, .level = 1}, u"1.b)"},
        {{.list = 1, .level = 2}, u""},
        {{.style = "B", .list = 0}, u""},
        {{.list = 1}, u"第2条"},
        {{.list = 1, .level = 1}, u"2.a)"},
        {{.list = 2}, u"第7条"},
        {{.list = 2}, u"第8条"},
        {{.list = 3}, u""},
    };
    for (const auto& [place, label] : paragraphs)
        EXPECT_EQ(platform::toUtf8(numbers.next(place)), platform::toUtf8(label));
}

TEST_F(Conversion, PackagesFromOutsideAreNotBelieved)
{
    const std::string body = "<w:body>" + paragraph(run("text")) + "</w:body>";
    // Elements a hundred thousand deep could exhaust the stack of a reader that calls itself for
    // each level.
    std::string nested;
    for (int i = 0; i < 100'000; ++i)
        nested += "<w:sdt>";
    const std::string good = zipOf(wordPackage(body));
    std::string changed = good, cut = good, otherPlace = good;
    // The content is still good XML with "Text" in it, so the checksum in the ZIP has to give the
    // change away. The search for "text" needs an archive that holds this content uncompressed.
    changed[good.find("text")] = 'T';
    cut.resize(good.size() / 2);
    // A ZIP without a comment ends with the four-byte offset of its directory and a two-byte
    // comment length, so the offset begins six bytes before the end. Now it points far outside the
    // file.
    otherPlace.replace(good.size() - 6, 4, "\xFF\xFF\xFF\xFF");
    for (const std::string& bad : {changed, cut, otherPlace, zipOf(wordPackage(nested)), zipOf({}),
                                   zipOf(wordPackage(body, "<!DOCTYPE x [<!ENTITY e 'ee'>]>"))}) {
        EXPECT_EQ(convert(bad), "no file");
        EXPECT_THAT(error, HasSubstr("変換できませんでした"));
    }
    std::ofstream(source, std::ios::binary) << good;
    std::string package;
    // The unchanged package is accepted, which shows that the refusals above come from what was
    // done to it. With a limit of 100 the same one is too large.
    EXPECT_FALSE(readableWordDocument(source, 10'000, package));
    EXPECT_EQ(readableWordDocument(source, 100, package), std::errc::file_too_large);
}

TEST_F(Conversion, FailuresAreTexts)
{
    EXPECT_EQ(convert("no document"), "no file");
    EXPECT_THAT(error, HasSubstr("変換できませんでした"));
    EXPECT_EQ(convert("PK damaged"), "no file");
    EXPECT_THAT(error, HasSubstr("変換できませんでした"));

    EXPECT_EQ(convert("{\\rtf1 {\\pict 00}\\par }"), "no file");
    EXPECT_THAT(error, HasSubstr("文字がありません"));

    // Copied into a string, since setenv may overwrite what getenv points to. PATH belongs to the
    // whole process, so it has to be put back for later tests.
    const std::string path = std::getenv("PATH");
    setenv("PATH", "/nowhere", 1);
    convert("%PDF-1.1");
    setenv("PATH", path.c_str(), 1);
    EXPECT_THAT(error, HasSubstr("pdftotext"));
}

TEST_F(Conversion, ALongOneIsDoneOnceAndCanBeStopped)
{
    const Path program = folder.path() / "pdftotext", runs = folder.path() / "runs";
    // Runs in place of the real pdftotext, as its folder comes first in PATH. Each start adds one
    // byte, a line feed, to runs, so the size of that file is the number of starts. While the file
    // slow exists, the program sleeps for 100 seconds.
    std::ofstream(program) << "#!/bin/sh\necho >>" << runs.string() << "\n[ -e " << folder.path().string()
                           << "/slow ] && sleep 100\necho text\n";
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder.path().string() + ':' + path).c_str(), 1);
    std::ofstream(folder.path() / "slow").put('x');
    std::ofstream(source) << "%PDF-1.1";
    // The callback answers whether to go on. It says no as soon as runs exists, so the program is
    // stopped after it has started and not before.
    EXPECT_FALSE(WDRK_PrepareText(source, [&] { return !std::filesystem::exists(runs); }));
    std::filesystem::remove(folder.path() / "slow");
    std::filesystem::remove(runs);
    EXPECT_TRUE(WDRK_PrepareText(source, [] { return true; }));
    // The text prepared for this content is used again, so the count stays at 1; the changed
    // content below needs a second start.
    EXPECT_EQ(WDRK_ConvertText(source, target).error, u"");
    EXPECT_EQ(std::filesystem::file_size(runs), 1u);
    EXPECT_EQ(convert("%PDF-1.2 changed"), "text\r\n");
    EXPECT_EQ(std::filesystem::file_size(runs), 2u);
    setenv("PATH", path.c_str(), 1);
}
