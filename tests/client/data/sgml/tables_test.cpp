/*
 * Checks the small text files that tell the program which tags to treat how, and the two functions
 * that work on tags without a full parse. CSpExtTagTbl reads lists of names, and readSgmlCatalogue
 * collects the paths of such lists and of the DTDs. CTagFilter cuts listed tags out of a text,
 * while findTagPhrases pairs them up and returns their places.
 */
#include "parsed.h"

#include "client/data/sgml/tag_filter.h"
#include "client/data/sgml/tag_phrases.h"

using testing::ElementsAre;

TEST(TagTables, NamesAreReadInEveryForm)
{
    const TestFiles files;
    const CSpExtTagTbl table(files.write("t.tbl", "# comment <I></I>\r\n\r\n<Em></EM>\r\nBR\nb /B\n < > \n"));
    for (const char* paired : {"EM", "em", "B"})
        EXPECT_TRUE(table.Find(paired) && table.Find(paired)->isPaired) << paired;
    EXPECT_TRUE(table.Find("br") && !table.Find("br")->isPaired);
    EXPECT_FALSE(table.Find("I"));
    // A missing file is read as an empty table.
    EXPECT_FALSE(CSpExtTagTbl(files.path() / "missing.tbl").Find("B"));
}

TEST(Catalogue, FirstTableCountsAndPathsAreRelativeToIt)
{
    const TestFiles files;
    // The catalogue writes "first.tbl", but the path found is that of the real file, so case does
    // not matter in the lookup. The second TRANSLATE line is ignored, and REMOVE stays empty
    // because its file is missing.
    files.write("second.tbl", "B");
    files.write("First.tbl", "B");
    SgmlCatalogue catalogue;
    ASSERT_FALSE(readSgmlCatalogue(
        files.write("doc.CAT",
                    "About DTDs\r\nDTDs are read in order\r\nTRANSLATE first.tbl\r\nTRANSLATE second.tbl\r\n"
                    "REMOVE missing.tbl\r\nDTD a.dtd\r\nDTD /else/where.dtd"),
        catalogue));
    EXPECT_EQ(catalogue.translate, files.path() / "First.tbl");
    EXPECT_TRUE(catalogue.remove.empty());
    EXPECT_THAT(catalogue.dtds, ElementsAre(files.path() / "a.dtd", platform::Path("/else/where.dtd")));

    // A DTD given in place of a catalogue becomes the only entry, and the two DTDs of the earlier
    // call are gone.
    const platform::Path dtd = files.write("only.dtd", "");
    ASSERT_FALSE(readSgmlCatalogue(dtd, catalogue));
    EXPECT_THAT(catalogue.dtds, ElementsAre(dtd));
    EXPECT_TRUE(readSgmlCatalogue(files.path() / "none.cat", catalogue));
}

TEST(TagFilter, RemovesListedTagsOnly)
{
    const TestFiles files;
    const CTagFilter filter(files.write("remove.tbl", "font\nbr\no:p\n"));
    const std::string longValue(5000, 'x');
    // The ">" inside quotes does not end a tag, so all of the first FONT tag goes. The whole name
    // must match: "fonts" and "font:x" stay although both begin with "font". A tag with a value of
    // 5000 characters or without an end is left as text.
    const std::pair<std::string, std::string> cases[] = {
        {"<FONT color=\"a>b\">Hi</font>!", "Hi!"},
        {"a<br/>b<br />c", "abc"},
        {"<font face=http://a.example/b/c/ size=1>x", "x"},
        {"<fonts a='1'\r\n>x</fonts>", "<fonts a='1'\r\n>x</fonts>"},
        {"1 < 2 <3 > <", "1 < 2 <3 > <"},
        {"<font a='" + longValue + "'>x", "<font a='" + longValue + "'>x"},
        {"end <font", "end <font"},
        {"<o:p>a</o:p><font:x> <font color=#fff/ size=1> b", "a<font:x>  b"},
    };
    for (const auto& [document, kept] : cases)
        EXPECT_EQ(filter.Apply(document), kept);
}

namespace {

// "start tag|content|end tag" of each phrase.
std::vector<std::string> phrasesOf(std::string_view text)
{
    const TestFiles files;
    std::vector<std::string> result;
    // A phrase that lacks a tag has a place of length 0 for it, which shows as nothing between the
    // bars.
    const auto part = [&](const CPosData& place) {
        return std::string(text.substr(place.start, place.length));
    };
    for (const CTagPhrase& phrase :
         findTagPhrases(text, CSpExtTagTbl(files.write("t.tbl", "<B></B>\n<I></I>\nBR"))))
        result.push_back(part(phrase.startTag) + "|" + part(phrase.content) + "|" + part(phrase.endTag));
    return result;
}

} // namespace

// Phrases come in the order in which they end, so an inner one stands before the outer one. In
// "<b>1<i>2</b>3</i>" the </b> closes b and leaves the open i with "2" and no end tag. The later
// </i> finds no start and takes everything from the beginning of the text as its content.
TEST(TagPhrases, ElementsWithTheirContent)
{
    EXPECT_THAT(phrasesOf("Press <b class='a>b'>Enter</B > now.<u>x</u>"),
                ElementsAre("<b class='a>b'>|Enter|</B >"));
    // BR is listed without an end tag, so its phrase is complete at once and has no content.
    EXPECT_THAT(phrasesOf("a<br/>b"), ElementsAre("<br/>||"));
    EXPECT_THAT(phrasesOf("<b>1 <i>2</i></b>"), ElementsAre("<i>|2|</i>", "<b>|1 <i>2</i>|</b>"));
    // Begun or ended in another sentence.
    EXPECT_THAT(phrasesOf("one</i> <b>two"), ElementsAre("|one|</i>", "<b>|two|"));
    // Crossing elements: every tag belongs to a phrase.
    EXPECT_THAT(phrasesOf("<b>1<i>2</b>3</i>"),
                ElementsAre("<i>|2|", "<b>|1<i>2|</b>", "|<b>1<i>2</b>3|</i>"));
    // A name must follow "<" or "</" directly, so none of these is a tag.
    EXPECT_THAT(phrasesOf("1 < 2 <> </ >"), ElementsAre());
    // Neither a "<" nor an apostrophe hides the next tag.
    EXPECT_THAT(phrasesOf("I <3 <b title=it's>you</b>, don't <i>I</i>"),
                ElementsAre("<b title=it's>|you|</b>", "<i>|I|</i>"));
}
