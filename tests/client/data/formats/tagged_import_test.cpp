/*
 * Imports HTML and other tagged pages, checks which parts become sentences and what the user sees
 * of them, and exports the pages again. Markup between sentences goes into separators; markup
 * inside a sentence stays in its text and is hidden from display by phrases. The kind has to be
 * set before the import, which reads a catalogue that decides how elements are treated. Exports of
 * unchanged pages must equal the input byte for byte, and later tests edit, join, split or
 * translate sentences first to see what then becomes of tags, references and blanks.
 */
#include "client/data/formats/page_text.h"
#include "documents_fixture.h"
#include "places.h"

using namespace model;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

const platform::Path htmlCatalogue = platform::Path(EDITOR_STAGE) / "common/DTD/html.cat";

class TaggedImport : public DocumentsTest
{
protected:
    // Sets the kind first and passes on the result of the import: the number of sentences, or a
    // negative code, such as -2000 for a missing catalogue.
    int import(std::string_view page, const platform::Path& catalogue = htmlCatalogue)
    {
        document.importer->SetKind(SourceKind::Html);
        return document.importer->ImportSgml(write("page.html", page), catalogue);
    }
    // Gives the text as displayed, without hidden tags and with references resolved. Documents
    // hold code page 932, so it is converted to UTF-8 to be compared with the literals here.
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
    // Curly quotes stand in a script, in an attribute and in running text. Only those in running
    // text may become straight ones, and the backslash-bar, a mark in plain text, must neither
    // split nor vanish in a page.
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

    // Each translation is a copy of the stored source, which has straight quotes. The export must
    // still give the curly ones of the page.
    for (int n = 1; n <= 4; ++n)
        document.model.SetText(atSentence(n), Side::Target,
                               document.model.GetText(atSentence(n), Side::Source), CdataNBase::Action::New);
    EXPECT_EQ(document.exported(TextExport::Content::Translation), page);
}

TEST_F(TaggedImport, JoinedSentencesAreWrittenAsTheyStood)
{
    const std::string page =
        "<p>Press “Enter” &amp; wait.  It “works” &copy; now.</p>\n<p>“So” it &lt; ends.</p>\n";
    import(page);
    CdataNBase& text = document.model;
    // The two blanks between the sentences become part of the joined text, and the references of
    // both must still be written as they stood in the page.
    text.JoinWithPrevious(atSentence(2), Side::Source);
    EXPECT_EQ(shown(1), "Press \"Enter\" & wait.  It \"works\" (C) now.");
    EXPECT_EQ(document.exported(TextExport::Content::Source), page);

    // Each half of a sentence has its own part, also behind references.
    const std::string whole(text.GetOriginalText(atSentence(1)));
    // In the displayed sentence these offsets are the starts of "Enter" with its quote, of
    // "wait.", of "It" and of "works" with its quote. Joining again at the end of each round
    // restores the sentence for the next offset.
    for (const int unit : {6, 16, 23, 26}) {
        text.SplitSentence(atSentence(1), unit, Side::Source);
        EXPECT_EQ(std::string(text.GetOriginalText(atSentence(1))) +
                      std::string(text.GetOriginalText(atSentence(2))),
                  whole);
        text.JoinWithPrevious(atSentence(2), Side::Source);
        EXPECT_EQ(document.exported(TextExport::Content::Source), page) << unit;
    }
}

TEST_F(TaggedImport, TagsWithoutTextStandForThemselves)
{
    import("<p>A<b> </b>line<wbr>\nand <i>one <u>more</u>, <a href=x></a>last</p>");
    // The blank inside the b element and the line break behind wbr each show as one blank, so the
    // words do not run together.
    EXPECT_EQ(shown(1), "A line and one more, last");
    std::string families;
    // Elements around words, here i and u, give one phrase for both their tags. The b around a
    // blank, the wbr and the empty a give one phrase for each tag: three, then two pairs, then
    // two, which makes hhhpphh.
    for (const Phrase& phrase : document.model.GetPhrases(atSentence(1), Side::Source))
        families += phrase.code == 0x10 ? 'p' : phrase.code == 0x21 ? 'h' : '?';
    EXPECT_EQ(families, "hhhpphh");

    // More tags than a sentence can keep stay text.
    std::string page = "<p>";
    // Forty bold words bring 80 tags into a single sentence. The import goes on with the tags
    // visible and says so only in the status line.
    for (int i = 0; i < 40; ++i)
        page += "<b>word</b> ";
    import(page);
    EXPECT_THAT(shown(1), HasSubstr("<b>word</b>"));
    EXPECT_TRUE(messages.shown().back().kind & MessageKind::StatusLine);
}

TEST_F(TaggedImport, CatalogueDecides)
{
    // The end tag of line may be omitted, and the page below never writes it. The three tables
    // then treat their elements differently: em stays as a tag inside the sentence, the text of
    // note goes into a separator, and font disappears from the text.
    write("doc.dtd", "<!ELEMENT doc - - (line|note|em)*><!ELEMENT line - O (#PCDATA|em)*>"
                     "<!ELEMENT (em|note) - - (#PCDATA)>");
    write("inline.tbl", "EM /EM");
    write("ignored.tbl", "note");
    write("removed.tbl", "font");
    std::string catalogue = "TRANSLATE inline.tbl\nIGNORE ignored.tbl\nREMOVE removed.tbl\nDTD none.dtd\n";
    // With none.dtd the catalogue names 17 DTDs, but only two boxes may appear. Number 40036 is
    // also what a missing catalogue gives below.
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
    const auto hasLog = [this] {
        const std::u16string& text = messages.shown().back().text;
        const std::string log = platform::toUtf8(text.substr(text.rfind(u'\n') + 1));
        return read(log).find("文書ファイル(1行目)") != std::string::npos;
    };
    messages.prepare(MessagePresenter::Answer::No);
    (void)TestDocument().importer->ImportSgml(write("page.html", page), htmlCatalogue);
    EXPECT_TRUE(hasLog()) << "who refuses a page can still read why";

    // A prepared answer serves one question, so it is set again before each import.
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_EQ(import(page), 0);
    // A refused page must leave as many lines as a document that was just made.
    EXPECT_EQ(document.model.GetLineCount(), TestDocument().model.GetLineCount());
    EXPECT_EQ(lastMessage(), 40098);

    messages.prepare(MessagePresenter::Answer::Yes);
    EXPECT_EQ(import(page), 2);
}

TEST_F(TaggedImport, WorkFilesOfOtherMachinesFindTheCatalogue)
{
    document.importer->SetKind(SourceKind::Html);
    // The stored path has a drive, backslashes and capitals of another machine. The catalogue must
    // be found all the same.
    document.importer->SetCataloguePath(platform::fromStored("C:\\Program Files\\common\\DTD\\HTML.CAT"));
    // Inserted without an import, the line has no phrases yet, so its tags are hidden only once
    // ApplyTagPhrases has read the catalogue.
    document.model.InsertSent(atLine(0), {.source = "a <b>bold</b> word"});
    EXPECT_EQ(document.importer->ApplyTagPhrases(atLine(1)), 0);
    EXPECT_EQ(shown(1), "a bold word");
}

TEST_F(TaggedImport, LineBreaksEndWhatStandsOnALine)
{
    import("<p>Box 4<br>London<BR/>\nEngland</p><p>red wine<br>white wine</p>"
           "<p>A long line of prose that its author wrapped<br>by hand</p>"
           "<p>A long line of prose that its author wrote above a menu<br><a href=x>home</a></p>");
    // A br ends a sentence after short lines such as "Box 4". In the long line that goes on with
    // "by hand" it was only a wrap, so the sentence runs on and the br shows as a blank. Before
    // the link of a menu it ends even a long line.
    const std::vector<std::string> lines = {"Box 4",
                                            "London",
                                            "England",
                                            "red wine",
                                            "white wine",
                                            "A long line of prose that its author wrapped by hand",
                                            "A long line of prose that its author wrote above a menu",
                                            "home"};
    for (int n = 1; n <= int(lines.size()); ++n)
        EXPECT_EQ(shown(n), lines[std::size_t(n - 1)]);

    TestDocument japanese(false);
    japanese.importer->SetKind(SourceKind::Html);
    japanese.importer->ImportSgml(write("page.html",
                                        "<p>東京都千代田区<br>丸の内</p><p>お客様の生活をより豊かにするために"
                                        "開発された新しい<br>製品です。</p>"),
                                  htmlCatalogue);
    // The same choice for Japanese: the short address is split at its br, while the long line goes
    // on behind its br and keeps the tag in its text.
    EXPECT_THAT(japanese.lines(),
                ElementsAre("[<p>]", "東京都千代田区|", "[<br>]", "丸の内|", "[</p><p>]",
                            "お客様の生活をより豊かにするために開発された新しい<br>製品です。|", "[</p>]"));
}

TEST_F(TaggedImport, PicturesFormulasCommentsAndPrefixedElementsStandInTheirSentence)
{
    // Pictures, formulas and comments are hidden together with the text inside them. The blanks
    // before and after them both stay, hence the two blanks in "Click the  button."; the blank
    // behind a picture at the very start is not shown. Of prefixed elements only the tags are
    // hidden, not the words.
    const struct
    {
        const char *page, *text;
    } cases[] = {
        {"<p>Click the <svg width=9><g><path d='M0'/><title>x</title></g></svg> button.</p>",
         "Click the  button."},
        {"<p>So <math><mi>x</mi><mo>=</mo></math> is the answer.</p>", "So  is the answer."},
        {"<p>Enter your <o:p>name</o:p> in the <st1:place w:st=\"on\">box</st1:place>.</p>",
         "Enter your name in the box."},
        {"<p>The train <!-- <b>not</b> the bus -->leaves <!--x-->now.</p>", "The train leaves now."},
        {"<p><svg><path/></svg> Home</p>", "Home"},
    };
    for (const auto& c : cases) {
        TestDocument page;
        page.importer->SetKind(SourceKind::Html);
        ASSERT_EQ(page.importer->ImportSgml(write("page.html", c.page), htmlCatalogue), 1) << c.page;
        EXPECT_EQ(page.model.GetDisplayText(atSentence(1), Side::Source), c.text);
        // What was hidden must come back unchanged in the export.
        EXPECT_EQ(page.exported(TextExport::Content::TranslationOrSource), c.page);
    }
}

TEST_F(TaggedImport, ReferencesAreReadAsCharactersAndWrittenBack)
{
    const std::string page =
        "<p>Caf&#233; &lt;x&gt; &amp; 9&nbsp;a.m. &ldquo;&#x1F600;&rdquo; &lt;b&gt; &amp;lt;</p>"
        "<p>A&T</p><p>5&#13;&#8364;</p><p>Tom &amp Ann&nbsp&#233 &copy 1999 &copy=1 &ne 5 &regal</p>";
    import(page);
    // The character number 1F600 does not exist in code page 932, so its reference stays as text.
    // An escaped b tag shows with a full-width sign, because with a plain one it would look like a
    // real tag; x is no element and needs no such care. The last reference stays written out, so
    // that it is not taken for a less-than sign.
    EXPECT_EQ(shown(1), "Cafe <x> & 9 a.m. \"&#x1F600;\" ＜b> &amp;lt;");
    EXPECT_EQ(shown(3), "5 EUR");
    EXPECT_EQ(shown(4), "Tom & Ann e (C) 1999 &copy=1 &ne 5 &regal") << "as browsers read old pages";
    EXPECT_EQ(document.exported(TextExport::Content::TranslationOrSource), page);

    // A changed source keeps what was not changed; a translation is written anew.
    const LineAddress first = atSentence(1), second = atSentence(2);
    // Offset 5 lies before the x in its angle brackets. The new ampersand is written as a
    // reference, while the old references around it keep their spelling, such as 233 for the
    // accented e.
    document.model.InsertString(first, 5, Side::Source, "& ", CdataNBase::Action::New);
    // A typed ampersand and a lone less-than sign are escaped, but a known tag and a complete
    // reference pass through as markup.
    document.model.SetText(second, Side::Target, "<b>R&D</b> < &eacute;", CdataNBase::Action::New);
    const std::string changed = document.exported(TextExport::Content::TranslationOrSource);
    EXPECT_THAT(changed, HasSubstr("<p>Caf&#233; &amp; &lt;x&gt; &amp; 9&nbsp;a.m."));
    EXPECT_THAT(changed, HasSubstr("<p><b>R&amp;D</b> &lt; &eacute;</p>"));
    // The full-width sign typed before b comes out as an escaped less-than sign, the reverse of
    // how the import shows it, whereas the i tags stay tags.
    document.model.SetText(first, Side::Target, cp932("<x> <i>is</i> ＜b>"), CdataNBase::Action::New);
    EXPECT_THAT(document.exported(TextExport::Content::Translation),
                HasSubstr("<p>&lt;x&gt; <i>is</i> &lt;b&gt;</p>"));
}

TEST_F(TaggedImport, BlanksOfAPageChangeOnlyBetweenTranslations)
{
    // A translation into English gets two blanks behind each sentence, one into Japanese loses the
    // blank there. This reaches up to the next sentence, even if that one is not translated.
    // Blanks farther on, as the one before 42 or the one in the pre element, stay as the page has
    // them.
    const struct
    {
        bool english;
        const char *page, *first, *second, *translated;
    } cases[] = {{false, "<p>これ。それ。<b>10時:</b>30分</p><pre> x</pre>", "This.", "It.",
                  "<p>This.  It.  <b>10時:</b>30分</p><pre> x</pre>"},
                 {true, "<p>One. Two. 日本。 42: x</p>", "一。", "二。", "<p>一。二。日本。 42: x</p>"}};
    for (const auto& c : cases) {
        TestDocument page(c.english);
        page.importer->SetKind(SourceKind::Html);
        page.importer->ImportSgml(write("page.html", c.page), htmlCatalogue);
        // Without translations no blank may change at all.
        EXPECT_EQ(page.exported(TextExport::Content::TranslationOrSource), c.page);
        page.model.SetText(atSentence(1), Side::Target, cp932(c.first), CdataNBase::Action::New);
        page.model.SetText(atSentence(2), Side::Target, cp932(c.second), CdataNBase::Action::New);
        EXPECT_EQ(page.exported(TextExport::Content::TranslationOrSource), c.translated);
    }
}

TEST_F(TaggedImport, TextFromElsewhereIsNoMarkup)
{
    import("<p>One</p>");
    CdataNBase& model = document.model;
    const std::string plain = "The <title> & the <b> of &eacute;";
    const std::string written = "The &lt;title&gt; &amp; the &lt;b&gt; of &amp;eacute;";
    const auto exported = [&] { return document.exported(TextExport::Content::TranslationOrSource); };
    // Appends behind the last line. The inserted texts differ in their first words or digits, so
    // that a search cannot be satisfied by what an earlier step left in the page.
    const auto insert = [&](InsertForm form, const std::string& text) {
        document.importer->InsertLines(form, text, model.GetLineCount(), Side::Source);
    };
    insert(InsertForm::SourceLines, plain);
    EXPECT_THAT(exported(), HasSubstr(written));
    insert(InsertForm::RunningText, "Third. " + plain + ". Second <h1>.");
    EXPECT_THAT(exported(), HasSubstr("\nThird. " + written + ". Second &lt;h1&gt;."));
    insert(InsertForm::Pairs, "x\n2 " + plain);
    EXPECT_THAT(exported(), HasSubstr("2 " + written));
    // Pair files and translations inserted as text take other ways into the document than
    // InsertLines, and must be escaped in the same manner.
    document.importer->ReadPairs("--/H\ny\n3 " + plain, atSentence(1), CdataNIo::PairForm::Pairs);
    EXPECT_THAT(exported(), HasSubstr("3 " + written));
    document.importer->InsertText("4 " + plain, atSentence(1), Side::Target);
    EXPECT_THAT(exported(), HasSubstr("4 " + written));

    EXPECT_EQ(shown(3), "The <title> & the ＜b> of &amp;eacute;") << "as in a page";
    // What a translator types may be markup, but not such as would break the page.
    model.SetText(atSentence(1), Side::Target, "<b>A</b> <title> <!-- x", CdataNBase::Action::New);
    EXPECT_THAT(exported(), HasSubstr("<b>A</b> &lt;title&gt; &lt;!-- x"));
}

TEST_F(TaggedImport, JoinedItemsAreOneItem)
{
    // Joining takes out the end tag of the first item and the start tag of the second, with its
    // attributes, and puts a blank between the texts. Items without end tags keep the line break
    // that stood there, and nested tags, as those of a table cell, go together. A br is simply
    // taken into the sentence.
    const struct
    {
        const char *page, *joined, *text;
    } cases[] = {
        {"<ul><li>One</li>\n<li class=x>Two</li><li>3a</li></ul>", "<ul><li>One Two</li><li>3a</li></ul>",
         "One Two"},
        {"<p>A <b>b</b></p><p><i>c</i> d</p>", "<p>A <b>b</b> <i>c</i> d</p>", "A b c d"},
        {"<ul><li>One\n<li>Two</ul>", "<ul><li>One\nTwo</ul>", "One Two"},
        {"<tr><td><p>One</p></td>\n<td><p>Two</p></td></tr>", "<tr><td><p>One Two</p></td></tr>", "One Two"},
        // What has no counterpart stays behind them, and the page whole.
        {"<h1>One</h1><hr>\n<p>Two</p>", "<h1>One Two</h1><hr>\n<p></p>", "One Two"},
        {"<p>One</p><div><p></p></div><p>Two</p>", "<p>One Two</p><div><p></p></div><p></p>", "One Two"},
        {"<p>Red wine<br>\nTwo</p>", "<p>Red wine<br>\nTwo</p>", "Red wine Two"},
        {"<p>Red wine<br>Two</p>", "<p>Red wine<br>Two</p>", "Red wine Two"},
    };
    for (const auto& c : cases) {
        TestDocument page;
        page.importer->SetKind(SourceKind::Html);
        page.importer->ImportSgml(write("page.html", c.page), htmlCatalogue);
        const std::vector<std::string> before = page.lines();
        page.model.JoinWithPrevious(atSentence(2), Side::Source);
        EXPECT_EQ(page.exported(TextExport::Content::Source), c.joined);
        EXPECT_EQ(page.model.GetDisplayText(atSentence(1), Side::Source), c.text);
        // One undo must bring back the separators and tags that the join moved, not only the two
        // texts.
        page.model.Undo();
        EXPECT_EQ(page.lines(), before);
    }
}

TEST_F(TaggedImport, TagsOfTranslationsStayHiddenWhenSentencesChange)
{
    const std::string page = "<p>Press <b>it</b>. See <img src=a> here.</p>";
    import(page);
    CdataNBase& text = document.model;
    // The translations are copies of the sources, so the same tags stand on both sides and the
    // export can be compared with the page.
    for (const int n : {1, 2})
        text.SetText(atSentence(n), Side::Target, text.GetText(atSentence(n), Side::Source),
                     CdataNBase::Action::New);
    text.JoinWithPrevious(atSentence(2), Side::Source);
    EXPECT_EQ(text.GetDisplayText(atSentence(1), Side::Target), "Press it. See  here.");
    // Sets a phrase on the sentence whose translation has hidden tags; those must not become
    // visible through it.
    text.SetPhrase(atSentence(1), 0, 5, 0, true, CdataNBase::Action::New);
    EXPECT_EQ(text.GetDisplayText(atSentence(1), Side::Target), "Press it. See  here.");
    text.Undo();
    EXPECT_EQ(document.exported(TextExport::Content::Translation), page);

    text.SplitSentence(atSentence(1), 3, Side::Source); // the translation stays with the first part
    EXPECT_EQ(text.GetDisplayText(atSentence(1), Side::Target), "Press it. See  here.");
    text.Undo();
    // Offset 10 counts in the displayed translation, where "Press it." and a blank take up 0 to 9,
    // so the second part starts with "See". Each part must keep its own tags hidden.
    text.SplitSentence(atSentence(1), 10, Side::Target);
    EXPECT_EQ(text.GetDisplayText(atSentence(1), Side::Target), "Press it.");
    EXPECT_EQ(text.GetDisplayText(atSentence(2), Side::Target), "See  here.");
}

TEST_F(TaggedImport, PicturesDoNotTouchTheWordBeforeThem)
{
    TestDocument japanese(false);
    japanese.importer->SetKind(SourceKind::Html);
    japanese.importer->ImportSgml(write("page.html", "<p>ボタン<img src=a>を押す。</p>"), htmlCatalogue);
    japanese.model.SetText(atSentence(1), Side::Target, "Press the button now.", CdataNBase::Action::New);
    const EnginePhrases sent = *japanese.model.GetPhraseList(atSentence(1), Side::Source),
                        places{{1, 16, 15}};
    // Offset 16 of the translation is right behind "button". The export puts the picture there
    // with a blank on either side, although the typed text has only one, and the displayed
    // translation does not show the added blank.
    japanese.model.SetExtraData(atSentence(1), "result", &sent, &places);
    EXPECT_EQ(japanese.exported(TextExport::Content::Translation),
              "<p>Press the button <img src=a> now.</p>");
    EXPECT_EQ(japanese.model.GetDisplayText(atSentence(1), Side::Target), "Press the button now.");
}

TEST_F(TaggedImport, ReadingsAreNoPartOfTheSentence)
{
    // The readings occur in three forms: with parentheses for old browsers, without an end tag,
    // and inside rtc with a separate base. All are left out of the sentences, but the export of
    // the source has them again.
    const std::string page = "<p><ruby>東京<rp>(</rp><rt>とうきょう</rt><rp>)</rp></ruby>の<ruby><b>空</b>"
                             "<rt>そら</ruby>です。<ruby><rb>海</rb><rtc><rt>うみ</rt></rtc></ruby>だ。</p>";
    TestDocument japanese(false);
    japanese.importer->SetKind(SourceKind::Html);
    japanese.importer->ImportSgml(write("page.html", page), htmlCatalogue);
    EXPECT_THAT(japanese.lines(), ElementsAre("[<p>]", "東京の<b>空</b>です。|", "海だ。|", "[</p>]"));
    EXPECT_EQ(japanese.exported(TextExport::Content::Source), page);

    // Another word has another reading.
    japanese.model.SetText(atSentence(1), Side::Source, cp932("京都の<b>空</b>です。"),
                           CdataNBase::Action::New);
    EXPECT_THAT(japanese.exported(TextExport::Content::Source),
                HasSubstr("<p>京都の<ruby><b>空</b><rt>そら</ruby>です。"));
}

TEST_F(TaggedImport, LinesOfPreformattedTextStay)
{
    import(
        "<p>It is\nopen.</p><pre>\nMonday    closed\n\n<b>Hours</b>     9:00 - 17:00\n</pre><p>The\nend</p>");
    // Within the pre element a line break or a wide gap ends a sentence, so the columns "Monday"
    // and "closed" are separate. In ordinary paragraphs the line break stays inside. The check
    // names only some lines and ignores their order.
    EXPECT_THAT(document.lines(),
                testing::IsSupersetOf({"It is\nopen.|", "Monday|", "closed|", "<b>Hours</b>|", "The\nend|"}));
}

TEST(PageText, NamesTheNewEncodingWhereThePageNamedItsOwn)
{
    // The encoding is replaced in the XML declaration and in the meta of the head, but not in a
    // script or in a meta behind the body tag. A page that names none gets a new meta if it has
    // bytes beyond ASCII: behind the head tag, or without a head before the first element. Pure
    // ASCII stays as it is.
    const struct
    {
        const char *page, *written;
    } cases[] = {
        {"<?xml version='1.0' encoding='EUC-JP'?><meta name=a><script charset=x></script>"
         "<meta content='text/html; charset=EUC-JP'><body><meta charset=y>",
         "<?xml version='1.0' encoding='new'?><meta name=a><script charset=x></script>"
         "<meta content='text/html; charset=new'><body><meta charset=y>"},
        {"<!DOCTYPE html>\n<html><head><title>\x8E\x9A</title>",
         "<!DOCTYPE html>\n<html><head><meta charset=\"new\"><title>\x8E\x9A</title>"},
        {"<!-- x --><p>\x8E\x9A", "<!-- x --><meta charset=\"new\"><p>\x8E\x9A"},
        {"<html><p>plain", "<html><p>plain"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(WithCharset(c.page, "new"), c.written);
}
