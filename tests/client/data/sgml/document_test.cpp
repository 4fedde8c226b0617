/*
 * Feeds whole documents to the SGML parser and compares the stretches of text it finds, the lines
 * it logs and the number of faulty passes. The Structure tests use small DTDs to check inferred
 * tags, the Document tests check markup that is no element or is damaged, and the Html tests use
 * the installed catalogue. Stretches are compared as raw pieces of the document, so inline tags
 * such as b appear inside them. Damage is expected to cost a log line or a faulty pass, while the
 * text found around it is still returned.
 */
#include "parsed.h"

#include <random>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// In each declaration the first "-" or "O" is for the start tag and the second for the end tag;
// "O" means that it may be left out. The parser is also told that B is inline and SKIP ignored, so
// b stays inside a stretch while skip and its content split one.
constexpr std::string_view lists = "<!ELEMENT doc O O (head?, body)>\n"
                                   "<!ELEMENT head O O (title)>\n"
                                   "<!ELEMENT body O O (p | ul | skip | b | #PCDATA)*>\n"
                                   "<!ELEMENT title - - (#PCDATA)>\n"
                                   "<!ELEMENT p - O (#PCDATA | b | skip)*>\n"
                                   "<!ELEMENT ul - - (li)+>\n"
                                   "<!ELEMENT li - O (#PCDATA | b | ul | p)*>\n"
                                   "<!ELEMENT (b | skip) - - (#PCDATA | b | p)*>\n"
                                   "<!ELEMENT stop - O EMPTY>\n";

// Expected stretches stand in document order. The warnings are counted as lines of the log, so a
// message that took two lines would count twice.
struct Case
{
    std::string_view document;
    std::vector<std::string> stretches;
    int warnings = 0;
};

int linesIn(const std::string& log)
{
    return static_cast<int>(std::count(log.begin(), log.end(), '\n'));
}

} // namespace

TEST(Structure, FollowsTheTablesAndInfersTags)
{
    // In "<ul><li>one<li>two</ul>" the second li ends the first, whose end tag may be missing, and
    // </ul> ends the second li before the list. In "<p>a</ul>b</ul></li><p></ul>c" all four end
    // tags have no open element and each gives a warning, but only the first has text on both
    // sides and stays in "a</ul>b"; the others are cut off.
    const Case cases[] = {
        {"<p>Hello <b>big</b> world</p>", {"Hello <b>big</b> world"}},
        {"<p>one<skip>two <b>three</b></skip>four</p>", {"one", "four"}},
        {"<ul><li>one<li>two</ul>", {"one", "two"}},
        {"<ul><li>a<ul><li>b</ul>c<li>d<p>e</ul>f", {"a", "b", "c", "d", "e", "f"}},
        // The document element and its parts are implied.
        {"<!DOCTYPE doc><title>t</title><p>x</doc>", {"t", "x"}},
        {"<!DOCTYPE doc><doc><body><p>x</body></doc>", {"x"}},
        // An end tag without an element stays in the text around it.
        {"<p>a</b>b</p>", {"a</b>b"}, 1},
        {"<p>a<new>b</new>c", {"a", "b", "c"}, 3},
        // ... unless there is none on one of its sides.
        {"<p>a</ul>b</ul></li><p></ul>c", {"a</ul>b", "c"}, 4},
        {"<ul><p>a</ul>", {"a"}, 1},
    };
    for (const Case& test : cases) {
        const Parsed parsed = parseDocument(test.document, lists);
        EXPECT_EQ(parsed.stretches, test.stretches) << test.document;
        EXPECT_EQ(linesIn(parsed.log), test.warnings) << test.document << "\n" << parsed.log;
        EXPECT_EQ(parsed.faultyPasses, 0) << test.document;
    }
}

TEST(Structure, SequencesRepeat)
{
    // An x implies the start of h. After p the sequence is complete, so the second x begins a new
    // round with another implied h. That round has no p when doc ends, and still nothing is
    // logged.
    const Parsed parsed = parseDocument("<doc><x>1</x><p>2</p><x>3</x></doc>",
                                        "<!ELEMENT doc - - ((h, p))*><!ELEMENT h O O (x)>"
                                        "<!ELEMENT (p|x) - - (#PCDATA)>");
    EXPECT_THAT(parsed.stretches, ElementsAre("1", "2", "3"));
    EXPECT_EQ(parsed.log, "");
}

TEST(Structure, CirclesOfOmittedTagsEnd)
{
    // An a may begin with an implied b and a b with an implied a, so looking for a way to x could
    // go round without end. The depth limit stops it, which counts as one faulty pass.
    const Parsed parsed =
        parseDocument("<!DOCTYPE a><x>1</x>", "<!ELEMENT a O O (b?, x)><!ELEMENT b O O (a?, x)>"
                                              "<!ELEMENT x - - (#PCDATA)>");
    EXPECT_EQ(parsed.faultyPasses, 1);
    EXPECT_THAT(parsed.log, HasSubstr("入れ子が深すぎる"));
    // An implied element that excludes what it was implied for.
    EXPECT_THAT(parseDocument("<!DOCTYPE a><x>1</x>", "<!ELEMENT a O O ((b)*, c)><!ELEMENT b O O (x)* -(x)>"
                                                      "<!ELEMENT x - - (#PCDATA)>")
                    .stretches,
                ElementsAre("1"));
}

TEST(Document, MarkupIsNoText)
{
    // Conditional comments are markup, but the text between them stays, while the content of a
    // CDATA section is dropped and that of an INCLUDE section is kept. "<?x y>" ends at its first
    // ">", but the php instruction only at "?>", so the "->" inside it does no harm. In the script
    // case "</b>" and "</scriptx" are still script, and only "</SCRIPT >" ends it, in spite of its
    // case and space.
    const Case cases[] = {
        {"a<!-- <p>no</p> -- -->b", {"a", "b"}},
        {"a<!--[if gt IE 8]><!-->b<!--<![endif]-->c", {"a", "b", "c"}},
        {"a<![if !vml]>b<![endif]>c", {"a", "b", "c"}},
        {"a<![CDATA[ b < c ]]>d<![ INCLUDE [e]]>f", {"a", "d", "e", "f"}},
        {"a<?x y>b<?php $a->b() ?>c<!>d", {"a", "b", "c", "d"}},
        {"1 < 2 & 3 &lt; 4 &#RS;B ] <> 5", {"1 < 2 & 3 &lt; 4 &#RS;B ] <> 5"}},
        {"<p class=x/y id = 'a > b' @click=\"c\" checked width=>a<p\n/>b", {"a", "b"}},
        {"<b/text/ more", {"<b/text/ more"}},
        {"<skip><script>if (a</b>c) '</scriptx'</SCRIPT ></skip>a", {"a"}, 3},
        // The second byte of the character before "]>" looks like a bracket.
        {"\x83]]>a", {"\x83]]>a"}},
    };
    for (const Case& test : cases) {
        const Parsed parsed = parseDocument(test.document, lists);
        EXPECT_EQ(parsed.stretches, test.stretches) << test.document;
        EXPECT_EQ(linesIn(parsed.log), test.warnings) << test.document << "\n" << parsed.log;
    }
}

TEST(Document, AMissingQuoteCostsLittle)
{
    // A properly quoted value of 5000 characters must not be mistaken for a missing quote; the tag
    // stays in the stretch.
    const std::string longValue = "<b title='" + std::string(5000, 'x') + "'>a</b>";
    EXPECT_THAT(parseDocument(longValue, lists).stretches, ElementsAre(longValue));
    EXPECT_EQ(parseDocument(longValue, lists).faultyPasses, 0);

    const Parsed openQuote = parseDocument("<p>a</p><p id=\"x>b</p>\n<p>c</p>", lists);
    EXPECT_EQ(openQuote.faultyPasses, 1);
    EXPECT_THAT(openQuote.log, HasSubstr("文書ファイル(1行目)"));
    EXPECT_THAT(openQuote.stretches, ElementsAre("a", "b", "c"));

    // The public identifier has no quotes, so the declaration is faulty, but the paragraph behind
    // it is still read.
    const Parsed doctype = parseDocument("<!DOCTYPE doc PUBLIC -//X//DTD Y//EN><p>a</p>", lists);
    EXPECT_EQ(doctype.faultyPasses, 1);
    EXPECT_THAT(doctype.stretches, ElementsAre("a"));

    // No ">" comes before the text b here, so it is the blank line that ends the open tag.
    EXPECT_THAT(parseDocument("a<p id=\"x\n\nb</p>", lists).stretches, ElementsAre("a", "b"));
}

TEST(Document, TruncatedFilesAreErrors)
{
    // Each document breaks off inside something still open: a tag, a section, a comment, a script
    // or the document type. That makes one faulty pass, and the text found before it is kept.
    const Case cases[] = {{"<p>a<b id=", {"a"}},         {"<p>a<![CDATA[ b", {"a"}}, {"<p>a<!-- b", {"a"}},
                          {"<p>a<script>b", {"a", "b"}}, {"<!DOCTYPE doc", {}},      {"<p>a</p", {"a"}}};
    for (const Case& test : cases) {
        const Parsed parsed = parseDocument(test.document, lists);
        EXPECT_EQ(parsed.faultyPasses, 1) << test.document;
        EXPECT_EQ(parsed.stretches, test.stretches) << test.document;
    }
    // ESC $ B switches to two-byte JIS characters and ESC ( B back to ASCII. Such text is
    // reported, and no stretch is taken from it.
    const Parsed jis = parseDocument("<p>a</p><p>\x1B$B$\"\x1B(B</p>", lists);
    EXPECT_THAT(jis.log, HasSubstr("JISコード"));
    EXPECT_THAT(jis.stretches, ElementsAre("a"));
}

TEST(Html, PagesOfToday)
{
    // All four pages must pass without a single log line, although they leave out end tags, use
    // conditional comments and nest a drawing in a paragraph. The svg stays in the stretch around
    // it with its own text, as does the second a, which begins before the first has ended. Title
    // text is a stretch, style and script content is not, and br does not split its paragraph.
    const Case cases[] = {
        {"<!DOCTYPE html>\n<!--[if IE 8]><html class=ie><![endif]-->\n<!--[if gt IE "
         "8]><!--><html><!--<![endif]-->\n"
         "<head><meta charset=utf-8><title>T &amp; t</title><style>a > b "
         "{}</style><script>x('<p>')</script></head>"
         "<body><main><h1>H</h1><p>See <a href=x><code>y</code></a>,<br>or not.<ul><li>1<li>2</ul></main>"
         "<script>z</script></body></html>\n",
         {"T &amp; t", "H", "See <a href=x><code>y</code></a>,<br>or not.", "1", "2"}},
        {"<?xml version=\"1.0\"?>\n<!DOCTYPE html PUBLIC \"-//W3C//DTD XHTML 1.0 Strict//EN\" "
         "\"http://x/y.dtd\">\n"
         "<html xmlns=\"x\"><head><title>t</title></head><body><p><a id=\"i\"/>a "
         "<b>b</b></p><hr></hr></body></html>",
         {"t", "<a id=\"i\"/>a <b>b</b>"}},
        {"<body><p>Icon <svg viewBox='0'><g><path d='M'/><text>no</text></g></svg> "
         "yes<table><tr><td>1<td>2<tr><td>3</table>",
         {"Icon <svg viewBox='0'><g><path d='M'/><text>no</text></g></svg> "
          "yes",
          "1", "2", "3"}},
        {"<dl><div><dt>a<dd>b</div><dt>c</dl><select><option>d<option selected>e</select><a name=f>f<a "
         "name=g>g",
         {"a", "b", "c", "d", "e", "<a name=f>f<a name=g>g"}},
    };
    for (const Case& test : cases) {
        const Parsed parsed = parseHtml(test.document);
        EXPECT_EQ(parsed.stretches, test.stretches) << test.document;
        EXPECT_EQ(parsed.log, "") << test.document;
    }
}

TEST(Html, DeepNestingEndsWithAnError)
{
    // Nothing is ever closed, so the page asks for up to 400000 levels. The parser must stop at
    // its own limit with an error instead of using up the stack.
    std::string page;
    for (int i = 0; i < 200000; ++i)
        page += "<div><b>x";
    const Parsed parsed = parseHtml(page);
    EXPECT_EQ(parsed.faultyPasses, 1);
    EXPECT_THAT(parsed.log, HasSubstr("入れ子が深すぎる"));
}

TEST(Html, DamagedPagesGiveRangesInOrder)
{
    // Most pieces open or close something, so a random row of them leaves quotes, comments,
    // sections and entity references unfinished. "\x83" is the first half of a CP932 character and
    // can swallow the byte behind it.
    const std::string_view pieces[] = {"<",
                                       ">",
                                       "\"",
                                       "<!--",
                                       "-->",
                                       "<![",
                                       "]]>",
                                       "</p>",
                                       "<td>",
                                       "\n\n",
                                       "<script>",
                                       "</script>",
                                       "\x83",
                                       "=",
                                       "/",
                                       "<a b='",
                                       "<!DOCTYPE x [",
                                       "]",
                                       "%flow;",
                                       "<!ENTITY % e '%e;'>",
                                       "<b>x</b>",
                                       "text",
                                       "<p>",
                                       " "};
    // With a fixed seed this generator gives the same numbers on every platform, so a failing page
    // comes back in each run.
    std::minstd_rand random(1);
    for (int round = 0; round < 300; ++round) {
        std::string page = round % 2 ? "<!DOCTYPE html>" : "";
        for (int i = 0; i < 40; ++i)
            page += pieces[random() % std::size(pieces)];
        // Each stretch is searched from the end of the one before. If one were out of order or
        // overlapped its neighbour, the search would normally run past its place and fail. The
        // page is printed then, so that it can be tried alone.
        std::size_t end = 0;
        for (const std::string& stretch : parseHtml(page).stretches) {
            ASSERT_FALSE(stretch.empty()) << page;
            end = page.find(stretch, end);
            ASSERT_NE(end, std::string::npos) << page;
            end += stretch.size();
        }
    }
}
