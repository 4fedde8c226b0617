#include "documents_fixture.h"

using namespace model;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

const platform::Path htmlCatalogue = platform::Path(EDITOR_STAGE) / "common/DTD/html.cat";

class TaggedImport : public DocumentsTest
{
protected:
    int import(std::string_view page, const platform::Path& catalogue = htmlCatalogue)
    {
        document.importer->SetKind(SourceKind::Html);
        return document.importer->ImportSgml(write("page.html", page), catalogue);
    }
    std::string shown(int sentence) const
    {
        return platform::toUtf8(
            platform::fromCp932(document.model.GetDisplayText(atSentence(sentence), Side::Source)));
    }
    TestDocument document;
};

} // namespace

TEST_F(TaggedImport, SentencesStandBetweenTheirMarkup)
{
    const std::string page =
        "<!DOCTYPE html>\n<title>Tags</title>\n<script>x(\"“a\\|b”\")</script>\n"
        "<p>Press <b title=\"“x”\">Enter</b> now.  It “works” as\nr1\\|r2 does.<br>\n<p>42</p>\n";
    EXPECT_EQ(import(page), 4);
    EXPECT_THAT(document.lines(),
                ElementsAre("[<!DOCTYPE html>\n<title>]", "Tags|",
                            "[</title>\n<script>x(\"“a\\|b”\")</script>\n<p>]",
                            "Press <b title=\"“x”\">Enter</b> now.|", "[  ]",
                            "It \"works\" as\nr1\\|r2 does.|", "[<br>\n<p>]", "42|42", "[</p>\n]"));
    EXPECT_EQ(shown(2), "Press Enter now.");
    EXPECT_EQ(document.model.GetPhraseKindSummary(atSentence(2), Side::Source), PhraseSummary::Tags);
    EXPECT_EQ(document.pane.locks, 0);

    for (int n = 1; n <= 4; ++n)
        document.model.SetText(atSentence(n), Side::Target,
                               document.model.GetText(atSentence(n), Side::Source), CdataNBase::Action::New);
    EXPECT_EQ(document.exported(TextExport::Content::Translation),
              "<!DOCTYPE html>\n<title>Tags</title>\n<script>x(\"“a\\|b”\")</script>\n"
              "<p>Press <b title=\"“x”\">Enter</b> now.  It \"works\" as\nr1\\|r2 does.<br>\n<p>42</p>\n");
}

TEST_F(TaggedImport, TagsWithoutTextStandForThemselves)
{
    import("<p>A<b> </b>line<br>\nand <i>one <u>more</u>, <a href=x></a>last</p>");
    EXPECT_EQ(shown(1), "A line and one more, last");
    std::string families;
    for (const Phrase& phrase : document.model.GetPhrases(atSentence(1), Side::Source))
        families += phrase.code == 0x10 ? 'p' : phrase.code == 0x21 ? 'h' : '?';
    EXPECT_EQ(families, "hhhpphh");

    // More tags than a sentence can keep stay text.
    std::string page = "<p>";
    for (int i = 0; i < 40; ++i)
        page += "<b>word</b> ";
    import(page);
    EXPECT_THAT(shown(2), HasSubstr("<b>word</b>"));
    EXPECT_TRUE(messages.shown().back().kind & MessageKind::StatusLine);
}

TEST_F(TaggedImport, CatalogueDecides)
{
    write("doc.dtd", "<!ELEMENT doc - - (line|note|em)*><!ELEMENT line - O (#PCDATA|em)*>"
                     "<!ELEMENT (em|note) - - (#PCDATA)>");
    write("inline.tbl", "EM /EM");
    write("ignored.tbl", "note");
    write("removed.tbl", "font");
    std::string catalogue = "TRANSLATE inline.tbl\nIGNORE ignored.tbl\nREMOVE removed.tbl\nDTD none.dtd\n";
    for (int i = 0; i < 16; ++i)
        catalogue += "DTD doc.dtd\n";
    EXPECT_EQ(import("<doc><line>A <font>red <em>word</em></font>\n<line>B word<note>Not this</note></doc>",
                     write("doc.cat", catalogue)),
              2);
    EXPECT_THAT(document.lines(), ElementsAre("[<doc><line>]", "A red <em>word</em>|", "[\n<line>]",
                                              "B word|", "[<note>Not this</note></doc>]"));
    EXPECT_EQ(shown(1), "A red word");
    std::vector<int> boxes;
    for (const Message& message : messages.shown())
        if (message.kind & MessageKind::Box)
            boxes.push_back(message.number);
    EXPECT_THAT(boxes, ElementsAre(40036, 40035));

    EXPECT_EQ(import("<p>x", folder.path() / "missing.cat"), -2000);
    EXPECT_EQ(lastMessage(), 40036);
}

TEST_F(TaggedImport, TheUserDecidesOnErrors)
{
    const std::string page = "<p id=\"x>One</p>\n<p>Two</p>";
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_EQ(import(page), 0);
    EXPECT_EQ(document.model.GetLineCount(), TestDocument().model.GetLineCount());
    EXPECT_EQ(lastMessage(), 40098);

    messages.prepare(MessagePresenter::Answer::Yes);
    EXPECT_EQ(import(page), 2);
    std::string log;
    for (const Message& message : messages.shown())
        if (message.number == 40098)
            log = platform::toUtf8(message.text.substr(message.text.rfind(u'\n') + 1));
    EXPECT_THAT(read(log), HasSubstr("文書ファイル(1行目)"));
}

TEST_F(TaggedImport, WorkFilesOfOtherMachinesFindTheCatalogue)
{
    document.importer->SetKind(SourceKind::Html);
    document.importer->SetCataloguePath(platform::fromStored("C:\\Program Files\\common\\DTD\\HTML.CAT"));
    document.model.InsertSent(atLine(0), {.source = "a <b>bold</b> word"});
    EXPECT_EQ(document.importer->ApplyTagPhrases(atLine(1)), 0);
    EXPECT_EQ(shown(1), "a bold word");
}
