/*
 * Takes documents through the file forms: writeDocument puts one on disk, readDocument loads a
 * file into a document, and insertIntoDocument adds a file's sentences to one that is already
 * open. The fixture holds two English sentences, of which the first is translated, and parts()
 * hands a document's pieces to those functions together with one settings object. The OpenType
 * argument picks the form, whatever the file is called. Results are compared as exact bytes of the
 * written file or as sentence texts in the model.
 */
#include "client/data/document/document_forms.h"
#include "places.h"
#include "tests/client/data/formats/documents_fixture.h"

using namespace model;
using Action = CdataNBase::Action;

namespace {

class DocumentFormsTest : public DocumentsTest
{
protected:
    DocumentFormsTest()
    {
        // Sentences are numbered from 1 and position 0 lies before the first, so this text becomes
        // sentences 1 and 2.
        document.importer->InsertText("One sentence. Another one.\n", atSentence(0));
        // Translations are stored as bytes in code page 932, hence the conversion. Sentence 1 must
        // have one, or the test about replacing translations would get no question; sentence 2 has
        // none.
        document.model.SetText(atSentence(1), Side::Target, cp932("一つの文。"), Action::New);
    }

    // The settings member goes with whichever document is passed, so documents written and read in
    // one test share it.
    DocumentParts parts(TestDocument& of) { return {of.model, *of.importer, settings}; }
    std::string text(TestDocument& of, int sentence, Side side)
    {
        return std::string(of.model.GetText(atSentence(sentence), side));
    }

    TestDocument document;
    StoredSettings settings;
};

TEST_F(DocumentFormsTest, EveryFormWithBothTextsComesBack)
{
    for (const auto& [type, name] : {std::pair{OpenType::WorkFileEr, "a.erh"},
                                     {OpenType::PairFile, "a.txt"},
                                     {OpenType::CsvPairFile, "a.csv"},
                                     {OpenType::MemoryFile, "a.tmx"}}) {
        SCOPED_TRACE(name);
        const platform::Path file = folder.path() / name;
        ASSERT_TRUE(writeDocument(parts(document), file, type));
        // Reads into a new document, so the expected texts can come from the file and not from the
        // fixture's own model.
        TestDocument read;
        const DocumentReading reading = readDocument(parts(read), file, type, {});
        EXPECT_EQ(reading.outcome, DocumentReading::Whole);
        EXPECT_EQ(text(read, 1, Side::Source), "One sentence.");
        EXPECT_EQ(text(read, 1, Side::Target), cp932("一つの文。"));
    }
}

TEST_F(DocumentFormsTest, APageKeepsItsMarkupAndNamesItsEncoding)
{
    const platform::Path file = write("a.html", "<html><head><meta charset=\"utf-8\"><title>T</title></head>"
                                                "<body><p>One <b>bold</b> word.</p></body></html>\n");
    TestDocument page;
    ASSERT_EQ(readDocument(parts(page), file, OpenType::Html, EDITOR_STAGE "/common/DTD/html.cat").outcome,
              DocumentReading::Whole);
    // The charset given here replaces the utf-8 in the page's meta tag. The title does not: the
    // page already has T, and x must not appear. The final \n of the page comes back as \r\n.
    ASSERT_TRUE(writeDocument(parts(page), file, OpenType::Html, {.title = "x", .charset = "Shift_JIS"}));
    EXPECT_EQ(read(file), "<html><head><meta charset=\"Shift_JIS\"><title>T</title></head>"
                          "<body><p>One <b>bold</b> word.</p></body></html>\r\n");
    // Writing the source text of a page also keeps the markup, and its meta tag follows the new
    // charset in the same way.
    ASSERT_TRUE(writeDocument(parts(page), file, OpenType::SourceText, {.title = "x", .charset = "EUC-JP"}));
    EXPECT_THAT(read(file), testing::HasSubstr("<meta charset=\"EUC-JP\">"));
}

TEST_F(DocumentFormsTest, ATranslatedPageNamesTheLanguageOfItsText)
{
    const platform::Path file = write(
        "a.html", "<html xml:lang=\"en\" lang=en-GB><head><meta http-equiv=content-language content=\"en\">"
                  "</head><body><p lang=en>One word.</p></body></html>\n");
    TestDocument page;
    ASSERT_EQ(readDocument(parts(page), file, OpenType::Html, EDITOR_STAGE "/common/DTD/html.cat").outcome,
              DocumentReading::Whole);
    // With no translation the text is still English, so the language attributes must stay as they
    // are, en-GB included.
    ASSERT_TRUE(writeDocument(parts(page), file, OpenType::Html));
    EXPECT_THAT(read(file), testing::HasSubstr("lang=en-GB")) << "nothing is translated yet";
    // One translated sentence is enough to turn xml:lang, lang and the content-language value into
    // ja. An attribute that had no quotes is written without them again.
    page.model.SetText(atSentence(1), Side::Target, cp932("語。"), Action::New);
    ASSERT_TRUE(writeDocument(parts(page), file, OpenType::Html));
    EXPECT_THAT(read(file),
                testing::StartsWith("<html xml:lang=\"ja\" lang=ja><head><meta http-equiv=content-language "
                                    "content=\"ja\"></head>"));
}

TEST_F(DocumentFormsTest, ATranslationWrittenByHandKeepsTheElementsThatCanStay)
{
    // Shows where elements go when the translation is plain text. Tags around the whole sentence
    // stay around it. A link whose words are not in the translation takes in all of it, and an
    // image or empty element keeps its side of the text. A link whose words do occur moves to
    // them: for "2" in 24日のうち2日 that is the number standing alone, not the first digit of 24. If
    // the words occur twice, as A does in the last case, the link is dropped.
    const struct
    {
        const char *page, *translation, *written;
    } cases[] = {
        {"<p><a href=x><b>Our products</b></a></p>", "製品", "<p><a href=x><b>製品</b></a></p>"},
        {"<p><a href=x>Read more</a>.</p>", "続き", "<p><a href=x>続き</a></p>"},
        {"<p><img src=a>Press <i></i>it</p>", "押す", "<p><img src=a>押す<i></i></p>"},
        {"<p>We use <a href=x>Linux</a> a lot.</p>", "Linuxを使う。", "<p><a href=x>Linux</a>を使う。</p>"},
        {"<p>In <a href=x>2</a> of 24 days.</p>", "24日のうち2日。", "<p>24日のうち<a href=x>2</a>日。</p>"},
        {"<p>See <a href=x>A</a> here.</p>", "AかAを見る。", "<p>AかAを見る。</p>"}, // which one?
    };
    for (const auto& c : cases) {
        TestDocument page;
        ASSERT_EQ(readDocument(parts(page), write("a.html", c.page), OpenType::Html,
                               EDITOR_STAGE "/common/DTD/html.cat")
                      .outcome,
                  DocumentReading::Whole);
        page.model.SetText(atSentence(1), Side::Target, cp932(c.translation), Action::New);
        // The result goes to a second file, so the page that was read is not what gets compared.
        const platform::Path file = folder.path() / "b.html";
        ASSERT_TRUE(writeDocument(parts(page), file, OpenType::Html));
        EXPECT_EQ(read(file), c.written) << c.page;
    }
}

TEST_F(DocumentFormsTest, WhatNobodyTouchedIsSavedAsItWas)
{
    // The texts are full of spots where splitting into sentences could lose something: double
    // spaces, colons and full stops without a space, std::, times, blank lines, entities and an
    // unclosed paragraph. The flag says whether the source language is English, which the
    // TestDocument constructor takes.
    const struct
    {
        bool english;
        OpenType type;
        std::string_view text;
    } cases[] = {
        {true, OpenType::Text,
         "One. Two.  Three:   four.Five; six.\r\n\r\nHe said “no.” She’s. std::string; 10:30!\r\n"},
        {false, OpenType::Text,
         "10時: 30分です。 次は.txt: 終わり。それも; です\r\n\r\nSee: this. Or that.\r\n"},
        {true, OpenType::Html,
         "<h1>Apt:: Theme</h1><pre> x</pre>\r\n<p>One.<b>Two:</b> Caf&eacute;<br>London</p>\r\n"},
        {false, OpenType::Html,
         "<p>時刻:<pre> x</pre>\r\n<p>これ。<b>10時:</b>30分. 5&nbsp;&euro;<br>ABC: D.</p>\r\n"},
    };
    const platform::Path catalogue = EDITOR_STAGE "/common/DTD/html.cat", out = folder.path() / "out";
    for (const auto& c : cases) {
        TestDocument opened(c.english), again(c.english);
        const platform::Path file = write("a.txt", c.text), work = folder.path() / "a.erh";
        ASSERT_EQ(readDocument(parts(opened), file, c.type, catalogue).outcome, DocumentReading::Whole);
        // The work file must carry all that is needed to rebuild the source exactly, spacing and
        // entities included. So the document read back from it has to pass the same checks as the
        // one opened directly, and it is read without a catalogue.
        ASSERT_TRUE(writeDocument(parts(opened), work, OpenType::WorkFileEr));
        ASSERT_EQ(readDocument(parts(again), work, OpenType::WorkFileEr, {}).outcome, DocumentReading::Whole);
        for (TestDocument* document : {&opened, &again}) {
            ASSERT_TRUE(writeDocument(parts(*document), out, OpenType::SourceText));
            EXPECT_EQ(read(out), c.text);
            if (c.type == OpenType::Html) {
                // Html writes the translated page. Nothing is translated here, so it must equal
                // the source byte for byte.
                ASSERT_TRUE(writeDocument(parts(*document), out, OpenType::Html));
                EXPECT_EQ(read(out), c.text);
            }
        }
    }
}

TEST_F(DocumentFormsTest, AFailedWriteLeavesTheOldFile)
{
    const platform::Path folderInTheWay = folder.path() / "folder";
    // The inner folder makes the target a folder that is not empty, so it can be neither
    // overwritten by a file nor simply removed to make room.
    std::filesystem::create_directories(folderInTheWay / "in use");
    for (const OpenType type : {OpenType::WorkFileEr, OpenType::PairFile, OpenType::MemoryFile,
                                OpenType::TranslationText, OpenType::Html}) {
        // Cleared in each round, so a message left from the type before cannot satisfy the check.
        messages.clear();
        EXPECT_FALSE(writeDocument(parts(document), folderInTheWay, type)) << int(type);
        EXPECT_FALSE(messages.shown().empty()) << int(type);
    }
}

TEST_F(DocumentFormsTest, WhatCannotBeReadIsRefused)
{
    const platform::Path file = folder.path() / "a.erh";
    // replaceFile gives a true value on failure, hence ASSERT_FALSE. The text is long enough that
    // its content has to be the ground for refusal and not its length.
    ASSERT_FALSE(platform::replaceFile(file, "no translation file at all, but long enough for its header"));
    TestDocument read;
    EXPECT_EQ(readDocument(parts(read), file, OpenType::WorkFileEr, {}).outcome, DocumentReading::Refused);
    EXPECT_EQ(readDocument(parts(read), folder.path() / "missing.txt", OpenType::Text, {}).outcome,
              DocumentReading::Refused);
    // The file exists this time, but the catalogue does not.
    EXPECT_EQ(readDocument(parts(read), file, OpenType::Html, folder.path() / "no.cat").outcome,
              DocumentReading::Refused);
    EXPECT_EQ(readDocument(parts(read), file, OpenType::SourceText, {}).outcome, DocumentReading::Refused);
    // The same document went through all four attempts, so a refused reading must leave nothing
    // behind in the model.
    EXPECT_TRUE(read.model.IsEmpty());
}

TEST_F(DocumentFormsTest, TranslationsAreNotReplacedWithoutAQuestion)
{
    const platform::Path file = folder.path() / "ja.txt";
    ASSERT_FALSE(platform::replaceFile(file, cp932("新しい訳。次の訳。")));
    // This answer serves the first question, and the insertion then returns false with the old
    // translation in place. The second call has no prepared answer and goes ahead.
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_FALSE(insertIntoDocument(parts(document), 1, file, OpenType::TranslationText));
    EXPECT_EQ(text(document, 1, Side::Target), cp932("一つの文。"));
    EXPECT_TRUE(insertIntoDocument(parts(document), 1, file, OpenType::TranslationText));
    // The file holds two sentences. They fill the targets from sentence 1 on, so sentence 2, which
    // had no translation, gets the second.
    EXPECT_EQ(text(document, 1, Side::Target), cp932("新しい訳。"));
    EXPECT_EQ(text(document, 2, Side::Target), cp932("次の訳。"));
}

TEST_F(DocumentFormsTest, InsertingReplacesAnEmptySentence)
{
    const platform::Path file = folder.path() / "en.txt";
    ASSERT_FALSE(platform::replaceFile(file, "Inserted."));
    ASSERT_TRUE(insertIntoDocument(parts(document), 1, file, OpenType::Text));
    EXPECT_EQ(text(document, 2, Side::Source), "Inserted.");

    TestDocument empty;
    empty.model.InsertSent(atSentence(0), {.source = "First."});
    empty.model.InsertSent(atSentence(1), {});
    // A failed insertion must not remove the empty sentence it would have replaced, so the count
    // is still 2.
    ASSERT_FALSE(insertIntoDocument(parts(empty), 2, folder.path() / "missing.txt", OpenType::Text));
    EXPECT_EQ(empty.model.GetSentCount(), 2);
    ASSERT_TRUE(insertIntoDocument(parts(empty), 2, file, OpenType::Text));
    // The empty sentence 2 gives way to the inserted one: 2 - 1 + 1 = 2. In the fixture's document
    // above, sentence 1 has text, so the new sentence went behind it.
    EXPECT_EQ(empty.model.GetSentCount(), 2);
    EXPECT_EQ(text(empty, 2, Side::Source), "Inserted.");
}

TEST_F(DocumentFormsTest, EveryFormWithPairsIsInserted)
{
    for (const OpenType type : {OpenType::PairFile, OpenType::CsvPairFile, OpenType::MemoryFile}) {
        SCOPED_TRACE(int(type));
        const platform::Path file = folder.path() / "pairs";
        ASSERT_TRUE(writeDocument(parts(document), file, type));
        TestDocument other;
        other.model.InsertSent(atSentence(0), {.source = "First."});
        other.model.InsertSent(atSentence(1), {});
        // The fixture's document gives two pairs, the second with an empty target, and both are
        // inserted: 2 sentences - 1 empty + 2 = 3. The translated pair therefore lands at sentence
        // 2.
        EXPECT_TRUE(insertIntoDocument(parts(other), 2, file, type));
        EXPECT_EQ(other.model.GetSentCount(), 3); // the empty sentence has gone
        EXPECT_EQ(text(other, 2, Side::Target), cp932("一つの文。"));
    }
}

} // namespace
