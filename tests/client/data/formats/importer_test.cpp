/*
 * Imports plain text, pair files and line files into a document, compares its lines, flags and
 * messages, and often exports it again to see that nothing was lost. In the expected lines a
 * sentence stands as source, bar, translation, and what lies between sentences stands in square
 * brackets. Messages go to a recording presenter, which can be given an answer before the call
 * that will ask. Other tests cancel, limit the memory or fill the disk and check that the document
 * or the old file is unchanged.
 */
#include "places.h"
#include "tests/client/data/formats/documents_fixture.h"
#include "tests/little_memory.h"

using namespace model;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using ImporterTest = DocumentsTest;
using PairForm = CdataNIo::PairForm;

TEST_F(ImporterTest, PlainTextBecomesSentencesAndWhatLiesBetween)
{
    TestDocument document;
    // The import as a new document must replace this empty sentence; none of the lines expected
    // below shows it.
    document.model.InsertSent(atLine(0), {});
    const auto file =
        write("a.txt", "OVERVIEW\r\n\r\nMr. Smith left.  He said \"no\"\\|today.\r\n\r\n2024\r\n");
    EXPECT_EQ(document.importer->InsertTextFile(file, newDocument), 5);
    // The backslash-bar mark ends a sentence and is dropped, while the period of "Mr." ends none.
    // The number is its own translation. The two blanks after "left." appear in no line, yet the
    // export further down has them again.
    EXPECT_THAT(document.lines(), ElementsAre("OVERVIEW|", "[\n\n]", "Mr. Smith left.|", "He said \"no\"|",
                                              "today.|", "[\n\n]", "2024|2024", "[\n]"));
    EXPECT_EQ(document.model.GetSentStatus(atLine(1)), 1); // a heading
    EXPECT_EQ(document.model.GetSentFlags(atSentence(5)),
              SentenceFlag::Translated | SentenceFlag::TranslationLock);
    EXPECT_EQ(document.importer->GetSourceExt(), ".txt");
    EXPECT_EQ(document.pane.locks, 0);

    EXPECT_EQ(document.exported(TextExport::Content::Source),
              "OVERVIEW\n\nMr. Smith left.  He said \"no\"today.\n\n2024\n");
}

TEST_F(ImporterTest, FullWidthSpacesStayFromFileToFile)
{
    const std::string page = "第１章　概要\r\n\r\n　担当は山田　太郎である。\r\n";
    TestDocument document(false);
    EXPECT_EQ(document.importer->InsertTextFile(write("a.txt", page), newDocument), 2);
    // The indentation of the paragraph belongs to the separator, not to the sentence, while the
    // full-width space inside the name stays in the text.
    EXPECT_THAT(document.lines(),
                ElementsAre("第１章　概要|", "[\n\n　]", "担当は山田　太郎である。|", "[\n]"));
    document.model.SetText(atSentence(1), Side::Target, cp932("x　y"), CdataNBase::Action::New);
    document.model.InsertString(atSentence(1), 0, Side::Target, "z", CdataNBase::Action::New);
    // Offset 0 is behind the indentation, which lies in the separator, so the export has the
    // full-width space first and then the inserted word.
    document.model.InsertString(atSentence(2), 0, Side::Source, cp932("今の"), CdataNBase::Action::New);
    EXPECT_EQ(document.exported(TextExport::Content::Source),
              "第１章　概要\n\n　今の担当は山田　太郎である。\n");
    const auto out = folder.path() / "out";
    for (const bool csv : {false, true}) {
        EXPECT_EQ(document.importer->ExportPairFile(out, 1, -1, csv), 0);
        TestDocument again(false);
        EXPECT_EQ(again.importer->ReadPairFile(out, newDocument, PairForm::Pairs, csv), 2);
        // A pair file holds no separators. The reader puts a line break before each pair, so the
        // blank line and the indentation of the page are gone here, but not the spaces inside the
        // texts.
        EXPECT_THAT(again.lines(),
                    ElementsAre("[\n]", "第１章　概要|zx　y", "[\n]", "今の担当は山田　太郎である。|"));
    }
}

TEST_F(ImporterTest, RemovesOnlyTheMarksOfTheTranslator)
{
    // A mark goes only where it is complete. In the first case the first closing mark ends the A
    // region, so the inner opening mark and the last closing mark have no partner and stay. In the
    // third, the closing bracket inside the sed command has no opener and stays, while the pair
    // around the a goes.
    const struct
    {
        bool english;
        const char *text, *imported;
    } cases[] = {
        {true, "\\A{In the \\{kept\\} region\\} on C:\\dir\\", "In the \\{kept region\\} on C:\\dir\\"},
        {true, "more\\_. A\\|b", "more. Ab"},
        {false, "sed 's/\\]//' \\[a\\]", "sed 's/\\]//' a"},
        {false, "形式は\\D{format}と表\\_です", "形式は\\D{format}と表です"}};
    for (const auto& c : cases) {
        TestDocument document(c.english);
        document.importer->InsertText(cp932(c.text), newDocument);
        // The lines are joined because the backslash-bar mark splits its text into two sentences.
        std::string all;
        for (int line = 1; line <= document.model.GetLineCount(); ++line)
            all += document.model.GetText(atLine(line), Side::Source);
        EXPECT_EQ(platform::toUtf8(platform::fromCp932(all)), c.imported);
    }
}

TEST_F(ImporterTest, TextCanBeInsertedAndCanFillTranslations)
{
    TestDocument document;
    EXPECT_EQ(document.importer->InsertText("One. Two.", newDocument), 2);
    // The line break of the inserted text comes along as a separator behind the new sentence.
    EXPECT_EQ(document.importer->InsertText("New.\n", atSentence(1)), 1);
    EXPECT_THAT(document.lines(), ElementsAre("One.|", "New.|", "[\n]", "Two.|"));
    // Translations fill sentences from the given one onwards and step over separators: the first
    // goes to "New.", the second to "Two.". The third finds no sentence left and gets a line with
    // an empty source.
    EXPECT_EQ(document.importer->InsertText(cp932("二。三。四。"), atSentence(2), Side::Target), 3);
    EXPECT_THAT(document.lines(), ElementsAre("One.|", "New.|二。", "[\n]", "Two.|三。", "|四。"));
    EXPECT_EQ(document.model.GetUndoKind(), 0u); // of many translations not only the last
}

TEST_F(ImporterTest, AsksBeforeItImportsDamagedText)
{
    TestDocument document;
    const auto file = folder.path() / "a.txt";
    // The length is needed because the text holds a zero byte. The literal has 10 characters, so
    // 11 also takes in its terminating zero, and the file ends with a second zero byte.
    ASSERT_FALSE(platform::replaceFile(file, std::string("One \xFF\0two.", 11)));
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_EQ(document.importer->InsertTextFile(file, newDocument), 0);
    EXPECT_EQ(document.model.GetLineCount(), 0);
    // No answer is prepared for this call, so the import goes on; the 0xFF and the zero bytes are
    // dropped.
    EXPECT_EQ(document.importer->InsertTextFile(file, newDocument), 1);
    EXPECT_THAT(document.lines(), ElementsAre("One two.|"));

    // Puts 14 bad bytes into 400,000, at 0, 30,000 and so on up to 390,000. This text is refused
    // with message 40088, although no refusal was prepared.
    std::string damaged(400'000, 'a');
    for (std::size_t i = 0; i < damaged.size(); i += 30'000)
        damaged[i] = '\xFF';
    ASSERT_FALSE(platform::replaceFile(file, damaged));
    EXPECT_EQ(document.importer->InsertTextFile(file, newDocument), 0);
    EXPECT_EQ(lastMessage(), 40088);
    EXPECT_EQ(document.importer->InsertTextFile(folder.path() / "missing", newDocument), CannotOpen);
}

TEST_F(ImporterTest, ADoubleByteCharacterMayLieOnTheEdgeOfWhatIsChecked)
{
    TestDocument document(false);
    // The extra byte moves the characters from even to odd offsets. An edge at an odd offset cuts
    // a character in the first run, one at an even offset in the second, so the test needs no
    // knowledge of where the edge lies.
    for (const int shift : {0, 1}) {
        std::string text(shift, 'a');
        while (text.size() < 80'000)
            text += "\x82\xA0";
        const auto file = folder.path() / "a.txt";
        ASSERT_FALSE(platform::replaceFile(file, text));
        EXPECT_EQ(document.importer->InsertTextFile(file, newDocument), 1);
        // Compared inside EXPECT_TRUE so that a failure does not print two texts of 80,000 bytes.
        EXPECT_TRUE(document.model.GetText(atSentence(1), Side::Source) == text);
    }
    EXPECT_THAT(messages.shown(), testing::Each(testing::Field(&Message::kind, MessageKind::StatusLine)));
}

TEST_F(ImporterTest, WesternTextIsTransliteratedOnRequest)
{
    TestDocument document;
    // Transliteration is an option given at construction, hence an importer of its own on the same
    // document.
    CdataNIo importer(document.model, {EDITOR_STAGE, true});
    const auto file = folder.path() / "a.txt";
    ASSERT_FALSE(platform::replaceFile(file, "Caf\xE9 \xA9 2004."));
    EXPECT_EQ(importer.InsertTextFile(file, newDocument), 1);
    EXPECT_THAT(document.lines(), ElementsAre("Cafe (C) 2004.|"));
}

TEST_F(ImporterTest, CancellingLeavesTheDocumentAsItWas)
{
    TestDocument document;
    document.importer->InsertText("One. Two.", newDocument);
    // From here on the pane reports a cancel. Both readers must return 0 and take back what they
    // had inserted by then.
    document.pane.cancels = true;
    EXPECT_EQ(document.importer->InsertText("A b. C d. E f.", atSentence(1)), 0);
    EXPECT_EQ(document.importer->LoadLines("x\ny", atSentence(1), Side::Source), 0);
    EXPECT_EQ(lastMessage(), 40003);
    EXPECT_THAT(document.lines(), ElementsAre("One.|", "Two.|"));
}

TEST_F(ImporterTest, WithoutMemoryTheDocumentStaysAsItWas)
{
    TestDocument document;
    document.importer->InsertText("One. Two.", newDocument);
    // The text of 64 MB is built before the limit of 32 MB applies, so it is the import that runs
    // out of memory. The short first line must not stay behind either.
    const std::string text = "Three.\n" + std::string(std::size_t(64) << 20, 'x');
    {
        // The inner scope lifts the limit before the expectations below, which need memory
        // themselves.
        const LittleMemory limit(std::size_t(32) << 20);
        EXPECT_EQ(document.importer->LoadLines(text, atSentence(1), Side::Source), 0);
    }
    EXPECT_THAT(messages.shown(), testing::Contains(testing::Field(&Message::number, 40000)));
    EXPECT_THAT(document.lines(), ElementsAre("One.|", "Two.|"));
}

TEST_F(ImporterTest, PairFilesKeepTextsAndOrigins)
{
    TestDocument document;
    // The header gives the origin of a pair: H makes it translated and locked, M marks it as
    // machine output. The second pair has an empty translation line, which must survive as well.
    const std::string pairs = "--/H\r\nOne \"1\".\r\n一、。\r\n--/M\r\nTwo.\r\n\r\n";
    EXPECT_EQ(document.importer->ReadPairFile(write("a.out", pairs), newDocument, PairForm::Pairs), 2);
    const auto lines = document.lines();
    EXPECT_THAT(lines, ElementsAre("[\n]", "One \"1\".|一、。", "[\n]", "Two.|"));
    EXPECT_EQ(document.model.GetSentFlags(atSentence(1)),
              SentenceFlag::Translated | SentenceFlag::TranslationLock);
    EXPECT_EQ(originOf(document.model.GetSentFlags(atSentence(2))), Origin::Machine);

    // Both forms must bring back the same lines and flags. The CSV form doubles the quotes inside
    // a field and puts the origin into a third column; the other form equals the file that was
    // read, byte for byte.
    for (const bool csv : {false, true}) {
        const auto out = folder.path() / "out";
        EXPECT_EQ(document.importer->ExportPairFile(out, 1, -1, csv), 0);
        EXPECT_EQ(read(out), csv ? "\"One \"\"1\"\".\",\"一、。\",\"H\"\r\n\"Two.\",\"\",\"M\"\r\n" : pairs);
        TestDocument again;
        EXPECT_EQ(again.importer->ReadPairFile(out, newDocument, PairForm::Pairs, csv), 2);
        EXPECT_EQ(again.lines(), lines);
        EXPECT_EQ(again.model.GetSentFlags(atSentence(2)), document.model.GetSentFlags(atSentence(2)));
    }
}

TEST_F(ImporterTest, PairFilesOfOtherProgramsAreUnderstood)
{
    // The source and target tags are removed only if both lines of a pair have theirs; with one
    // missing, the other stays as text. A pair with a code such as the b in its text stays without
    // flags when read as Pairs, but as FinishedPairs it is flagged and its lines are kept whole,
    // tags included.
    const struct
    {
        const char* text;
        PairForm form;
        bool csv;
        const char* line;
        int flags;
    } cases[] = {
        {"--\n<$T=>abc\n<$T>xyz\n", PairForm::Pairs, false, "abc|xyz", 3},
        {"--\n<$T=>abc\nxyz\n", PairForm::Pairs, false, "<$T=>abc|xyz", 3},
        {"--\n<$T=>a<$b>\n<$T>x<$b>\n", PairForm::Pairs, false, "a<$b>|x<$b>", 0},
        {"--\n<$T=>a<$b>\n<$T>x<$b>\n", PairForm::FinishedPairs, false, "<$T=>a<$b>|<$T>x<$b>", 3},
        {"<$T=>abc,xyz\n", PairForm::Pairs, true, "abc|xyz", 3},
        {"abc\nxyz", PairForm::AlternatingLines, false, "abc|xyz", 3},
        {"--/H\nabc", PairForm::Pairs, false, "abc|", 0},
    };
    for (const auto& c : cases) {
        TestDocument document;
        EXPECT_EQ(document.importer->ReadPairs(c.text, newDocument, c.form, c.csv), 1) << c.text;
        EXPECT_THAT(document.lines(), ElementsAre("[\n]", c.line));
        EXPECT_EQ(document.model.GetSentFlags(atSentence(1)), c.flags) << c.text;
    }
    TestDocument document;
    EXPECT_EQ(document.importer->ReadPairs("abc\nxyz\n", newDocument, PairForm::Pairs), 0); // Yes: cancel
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_EQ(document.importer->ReadPairs("abc\nxyz\n", newDocument, PairForm::Pairs), 1);
    // The second row has a quote inside an unquoted field and is skipped. The other two are
    // imported, and the message gives the number of rows left out.
    EXPECT_EQ(document.importer->ReadPairs("a,b\na\"b,c\nd,e\n", newDocument, PairForm::Pairs, true), 2);
    EXPECT_THAT(platform::toUtf8(messages.shown().back().text), HasSubstr("1件"));
    // A UTF-16 byte order mark at the start makes the reader refuse the text with -1.
    EXPECT_EQ(document.importer->ReadPairs("\xFF\xFE--", newDocument, PairForm::Pairs), -1);
    EXPECT_EQ(lastMessage(), 40015);
}

TEST_F(ImporterTest, LineFilesHaveASentenceALine)
{
    TestDocument document;
    const auto file = write("a.txt", "One.  Two.\r\n\r\nThree");
    EXPECT_EQ(document.importer->LoadLineFile(file, newDocument, Side::Source), 2);
    // Unlike InsertText, this does not fill the sentences that exist: it inserts lines of its own
    // with an empty source, here before the first line. A line is not split, even where it holds
    // two sentences.
    EXPECT_EQ(document.importer->LoadLineFile(file, atLine(0), Side::Target), 5);
    EXPECT_THAT(document.lines(), ElementsAre("[\n]", "|One.  Two.", "[\n]", "[\n]", "|Three", //
                                              "[\n]", "One.  Two.|", "[\n]", "[\n]", "Three|"));
}

TEST_F(ImporterTest, ExportingNeverLeavesAPartOfAFile)
{
    TestDocument document(false);
    document.importer->InsertText(cp932("一。二。"), newDocument);
    document.model.SetText(atSentence(1), Side::Target, "One.", CdataNBase::Action::New);
    document.model.SetText(atSentence(2), Side::Target, "Two.", CdataNBase::Action::New);
    const auto out = folder.path() / "out.txt";
    EXPECT_EQ(document.importer->ExportPairFile(out), 0);
    const std::string before = read(out);
    EXPECT_EQ(before, "--/H\r\n一。\r\nOne.\r\n--/H\r\n二。\r\nTwo.\r\n");
    EXPECT_EQ(document.importer->ExportPairFile(folder.path() / "no/out.txt"), CannotOpen);
    // Empties the second translation, so a new export would differ from the file on disk. Only
    // then does comparing with the old contents show that the failed export left the file alone.
    document.model.DeleteChars(atSentence(2), 0, Side::Target, 4, CdataNBase::Action::New);

    const FullDisk full;
    EXPECT_EQ(document.importer->ExportPairFile(out), -1);
    EXPECT_EQ(lastMessage(), 40230);
    EXPECT_EQ(read(out), before);
}

} // namespace
