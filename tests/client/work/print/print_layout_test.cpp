// How documents are cut into pages. Every byte is 10 pixels wide, every line 20 high.
#include "client/data/formats/importer.h"
#include "client/work/print/header_text.h"
#include "client/work/print/print_layout.h"
#include "tests/client/edit/pane_fixture.h"

using namespace model;
using testing::ElementsAre;

namespace {

// fitLine tells where the printed part ends and where the next line starts; the space or line
// break between the two is dropped. The loop can end only if next lies beyond place.
std::vector<std::string> linesOf(std::string_view text, double width)
{
    const FixedWidths widths;
    std::vector<std::string> lines;
    for (std::size_t place = 0; place < text.size();) {
        const FittedLine line = fitLine(text, place, width, {widths});
        lines.emplace_back(text.substr(place, line.end - place));
        place = line.next;
    }
    return lines;
}

TEST(PrintedLineTest, WordsStayWholeWhereTheyCan)
{
    EXPECT_THAT(linesOf("one two three", 81), ElementsAre("one two", "three"));
    // A word of 16 bytes is too long for a line of 6, so it starts right after "a " and is cut
    // into 4, 6 and 6 bytes.
    EXPECT_THAT(linesOf("a incomprehensible b", 61), ElementsAre("a inco", "mprehe", "nsible", "b"));
    EXPECT_THAT(linesOf("ab\r\n\ncd", 61), ElementsAre("ab", "", "cd"));
    EXPECT_THAT(linesOf(sjis(u"日本語の表"), 61), ElementsAre(sjis(u"日本語"), sjis(u"の表")));
    EXPECT_THAT(linesOf(sjis(u"日本word"), 61), ElementsAre(sjis(u"日本"), "word"));
    // Not even one character of 20 pixels fits, yet each line takes one, as linesOf would not end
    // otherwise.
    EXPECT_THAT(linesOf(sjis(u"日本"), 5), ElementsAre(sjis(u"日"), sjis(u"本"))) << "and never stops";
}

class PrintLayoutTest : public testing::Test
{
protected:
    PrintLayoutTest()
    {
        settings.border = 0;
        settings.marginPixels = {100, 100, 100, 100};
    }
    void add(std::u16string_view source, std::u16string_view target, int flags = 0)
    {
        const std::string first = sjis(source), second = sjis(target);
        text.InsertSent(atLine(text.GetLineCount()),
                        {.source = first, .target = second, .flags = std::uint16_t(flags)});
    }
    PrintLayout lay(int layout, int height)
    {
        settings.layout = layout;
        // Margins of 100 leave 800 of the 1000 pixels across, or 80 bytes, for numbers and
        // columns. The layout stays in settings until the next call.
        return {text, settings, {1000, height, 300, 20}, widths};
    }
    static std::vector<std::string> texts(const PrintLayout& layout, std::size_t column = 0)
    {
        std::vector<std::string> all;
        for (const PrintLayout::Page& page : layout.pages())
            for (const PrintedLine& line : page)
                all.push_back((line.number ? std::to_string(line.number) + " " : "") + line.texts[column]);
        return all;
    }

    CdataNBase text;
    // As a member initialiser this runs Init before the constructor's body, but after text, which
    // has to be declared above it.
    const int initialised = text.Init(nullptr, EnglishSource);
    const FixedWidths widths;
    DdataAppParamPrint settings;
};

TEST_F(PrintLayoutTest, PairsStandInTwoColumnsWithAnEmptyLineBetween)
{
    add(u"One.", u"一。");
    // Takes no number and prints no line of its own: the next sentence is 2, and an empty line
    // also stands between 2 and 3, where there is no such piece.
    add(u"\n", u"\n", SentenceFlag::NotSentence);
    add(u"Two is longer than what fits into a column of paper.", u"二。");
    add(u"Three.", u"三。");
    const PrintLayout layout = lay(DdataAppParamPrint::Pairs, 1000);
    EXPECT_THAT(texts(layout), ElementsAre("1 One.", "", "2 Two is longer than what fits into",
                                           "a column of paper.", "", "3 Three."));
    // Sentence 2 has two lines of source and one of translation, so an empty text fills up this
    // column and 3 stays level.
    EXPECT_THAT(texts(layout, 1), ElementsAre(sjis(u"1 一。"), "", sjis(u"2 二。"), "", "", sjis(u"3 三。")));
}

TEST_F(PrintLayoutTest, LongSentencesGoOnOverPages)
{
    std::u16string words;
    for (int i = 0; i < 2000; ++i)
        words += u"word ";
    add(u"One.", u"");
    add(words, u"");
    add(u"Three.", u"");
    // The words are 100,000 pixels long. Across 800 pixels 16 of them fit, which makes 125 lines,
    // and 400 pixels of height hold at most 20, so even SourceOnly needs 7 pages; the narrower
    // columns of Pairs need more.
    for (const int form : {DdataAppParamPrint::Pairs, DdataAppParamPrint::SourceOnly}) {
        const PrintLayout layout = lay(form, 600);
        int found = 0;
        for (const PrintLayout::Page& page : layout.pages()) {
            EXPECT_LE(int(page.size()), layout.frame().linesPerPage);
            for (const PrintedLine& line : page)
                for (std::size_t at = 0; (at = line.texts[0].find("word", at)) != std::string::npos; ++at)
                    ++found;
        }
        EXPECT_EQ(found, 2000) << form;
        // A sentence belongs to the page where it begins, however far it runs on.
        EXPECT_EQ(layout.pageOf(2), 1) << form;
        EXPECT_EQ(layout.pageOf(3), int(layout.pages().size())) << form;
        EXPECT_GT(layout.pageOf(3), 5) << form;
    }
}

TEST_F(PrintLayoutTest, OneSideFlowsInParagraphs)
{
    add(u"One.", u"一。");
    add(u"Two\ngoes on.", u"二\n続く。");
    add(u"\n\n", u"\n\n", SentenceFlag::NotSentence);
    add(u"Three.", u"三。");
    // English sentences are joined by two spaces and a break inside one becomes a space; Japanese
    // ones get neither. The two line breaks between sentences start a new paragraph after an empty
    // line.
    EXPECT_THAT(texts(lay(DdataAppParamPrint::SourceOnly, 1000)),
                ElementsAre("One.  Two goes on.", "", "Three."));
    EXPECT_THAT(texts(lay(DdataAppParamPrint::TranslationOnly, 1000)),
                ElementsAre(sjis(u"一。二続く。"), "", sjis(u"三。")));
}

TEST_F(PrintLayoutTest, OfPagesOnlyTheTextIsPrinted)
{
    auto importer = std::make_unique<CdataNIo>(text, CdataNIo::Options{});
    importer->SetKind(SourceKind::Html);
    text.SetImporter(std::move(importer));
    add(u"<html>\n<p>", u"", SentenceFlag::NotSentence);
    add(u"One.", u"一。");
    add(u" ", u"", SentenceFlag::NotSentence);
    add(u"Two.", u"");
    add(u"</p>", u"", SentenceFlag::NotSentence);
    add(u"\n<p>", u"", SentenceFlag::NotSentence);
    add(u"Three.", u"三。");
    // Markup is left out, the piece " " gives the single space, and a new <p> starts a line
    // without an empty one before it. "Two." has no translation, so it leaves no trace in the
    // second check.
    EXPECT_THAT(texts(lay(DdataAppParamPrint::SourceOnly, 1000)), ElementsAre("One. Two.", "Three."));
    EXPECT_THAT(texts(lay(DdataAppParamPrint::TranslationOnly, 1000)),
                ElementsAre(sjis(u"一。"), sjis(u"三。")));
}

TEST_F(PrintLayoutTest, MarginsThatLeaveNoRoomGiveNoPages)
{
    add(u"One.", u"");
    settings.marginPixels.left = 900;
    EXPECT_TRUE(lay(DdataAppParamPrint::Pairs, 1000).pages().empty());
}

TEST_F(PrintLayoutTest, TheColumnOfNumbersGrowsWithTheDocument)
{
    const PrintPaper paper{1000, 1000, 300, 20};
    const struct
    {
        int sentences, digits;
    } cases[] = {{7, 5}, {12, 5}, {123, 4}, {1234, 5}, {12345, 6}};
    // For 123 sentences, 4 digits of 10 pixels and 5 more make 45. The larger counts also get one
    // digit more than they have, while 7 and 12 get five.
    for (const auto& [sentences, digits] : cases)
        EXPECT_EQ(PageFrame(settings, paper, widths, sentences).numberWidth, digits * 10 + 5) << sentences;
}

TEST_F(PrintLayoutTest, TheFooterStaysOnThePaper)
{
    settings.marginPixels = {};
    settings.footer = "&p";
    const PageFrame frame(settings, {1000, 1000, 300, 20}, widths, 1);
    EXPECT_EQ(frame.footerTop, 980);
    EXPECT_LE(frame.lowerLine, frame.footerTop);
    EXPECT_LE(frame.text.bottom, frame.lowerLine);
}

TEST(HeaderTextTest, PartsAndCodes)
{
    EXPECT_THAT(splitHeader(u"a|b|c|d"), ElementsAre(u"a", u"b", u"c"));
    EXPECT_THAT(splitHeader(u"a\\|b|\\c"), ElementsAre(u"a|b", u"c", u""));
    // A value that has been put in is not searched for codes again: the "&p" in title and path
    // stays and does not become the page number.
    HeaderFields fields{.title = u"b&p.erh",
                        .path = "/a/b&p.erh",
                        .page = 2,
                        .pages = 3,
                        .pictures = {"yyyy/MM/dd", "ggyy'年'", "HH:mm", "tth'時'"},
                        .now = {2026, 12, 25, 9, 5}};
    EXPECT_EQ(fillHeader(u"&T &f &F &p/&P", fields), u"b&p b&p.erh /a/b&p.erh 2/3");
    // The pictures serve &d, &D, &m and &M in this order. 2026 is year 8 of Reiwa, which began in
    // 2019.
    EXPECT_EQ(fillHeader(u"&d &D &m &M", fields), u"2026/12/25 令和08年 09:05 午前9時");
    // As long as changed is not set, &u and &v stay as written, like the unknown &x and a lone &.
    EXPECT_EQ(fillHeader(u"&u&v & &x &", fields), u"&u&v & &x &");
    fields.changed = platform::LocalTime{2025, 1, 2, 3, 4};
    EXPECT_EQ(fillHeader(u"&u &v", fields), u"2025/01/02 03:04");
}

} // namespace
