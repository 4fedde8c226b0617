/*
 * Reads translation memories in TMX into a document and writes them out again. The fixture builds
 * small files from units, gives the document a fake pane and records the messages. The tests check
 * the pairs and their flags, the way back through a second document with the languages swapped,
 * and what remains after a cancel or a damaged file. Success is 0 and failure is -1, so the
 * messages tell the reason.
 */
#include "client/data/formats/importer.h"

#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"
#include "tests/client/data/model/fake_pane.h"

#include <gmock/gmock.h>

using namespace model;

namespace {

class MemoryFileTest : public testing::Test
{
protected:
    MemoryFileTest()
    {
        EXPECT_EQ(document.Init(&pane, EnglishSource, folder.path()), 0);
        // The presenter is shared by the whole process. The previous one is kept and put back in
        // the destructor, since this one is destroyed with the fixture.
        previous = CmsgApi::instance().setPresenter(&messages);
    }
    ~MemoryFileTest() override
    {
        CmsgApi::instance().setPresenter(previous);
        // Checked after each test, so a read or write that fails must release its locks and wait
        // cursors too.
        EXPECT_EQ(pane.locks, 0);
        EXPECT_EQ(pane.waitCursors, 0);
    }

    // Writes only the opening part. The units argument must bring the closing tags, which lets a
    // test leave them out to get a file that is cut short.
    platform::Path tmx(std::string_view units)
    {
        const platform::Path file = folder.path() / "in.tmx";
        EXPECT_FALSE(platform::replaceFile(file, "<tmx version='1.1'><body>" + std::string(units)));
        return file;
    }
    static std::string unit(std::string english, std::string japanese)
    {
        return "<tu><tuv lang='en'><seg>" + english + "</seg></tuv><tuv lang='ja'><seg>" + japanese +
               "</seg></tuv></tu>";
    }
    // Tells whether some message needed a box; messages of other kinds, such as the status line,
    // do not count.
    bool saidBox() const
    {
        return std::ranges::any_of(messages.shown(),
                                   [](const Message& m) { return m.kind & MessageKind::Box; });
    }

    platform::TemporaryFolder folder;
    FakePane pane;
    RecordingPresenter messages;
    MessagePresenter* previous;
    CdataNBase document;
    // Declared after the document because it is constructed with a reference to it.
    CdataNIo importer{document, {}};
};

const std::string End = "</body></tmx>";

} // namespace

TEST_F(MemoryFileTest, UnitsBecomePairsBehindSeparators)
{
    // The second unit has no Japanese text. It still becomes a sentence, with an empty translation
    // and no flags, and each sentence gets a separator before it: four lines for two sentences.
    const auto file = tmx(unit("File", "ファイル") + "<tu><tuv lang='en'><seg>Alone</seg></tuv></tu>" + End);
    ASSERT_EQ(importer.ReadTmx(file, atLine(0)), 0);
    ASSERT_EQ(document.GetLineCount(), 4);
    ASSERT_EQ(document.GetSentCount(), 2);
    EXPECT_EQ(document.GetText(atLine(1), Side::Target), "\n");
    EXPECT_EQ(document.GetText(atSentence(1), Side::Source), "File");
    EXPECT_EQ(document.GetOriginalText(atSentence(1)), "File");
    EXPECT_EQ(document.GetText(atSentence(1), Side::Target), platform::toCp932(u"ファイル").text);
    EXPECT_EQ(document.GetSentFlags(atSentence(1)), SentenceFlag::Translated | SentenceFlag::TranslationLock);
    EXPECT_EQ(document.GetText(atSentence(2), Side::Target), "");
    EXPECT_EQ(document.GetSentFlags(atSentence(2)), 0);
    EXPECT_EQ(messages.shown().back().text, u"2文を読み込みました。");

    ASSERT_EQ(importer.ReadTmx(tmx(unit("Second", "二") + End), atSentence(1)), 0);
    EXPECT_EQ(document.GetText(atSentence(2), Side::Source), "Second");
    EXPECT_EQ(pane.caret.line.n, 2) << "the caret stands on what was inserted";
    EXPECT_FALSE(saidBox());
}

TEST_F(MemoryFileTest, ADocumentComesBack)
{
    std::string units;
    // Odd units have no translation, and the empty unit added behind them has no text at all. The
    // first kind must survive the way out and back, the second is not written or read as a pair.
    for (int i = 0; i < 25; ++i)
        units += unit("Sentence &lt;" + std::to_string(i) + ">", i % 2 ? "" : "文～" + std::to_string(i));
    ASSERT_EQ(importer.ReadTmx(tmx(units + "<tu/>" + End), atLine(0)), 0);
    const platform::Path file = folder.path() / "out.tmx";
    ASSERT_EQ(importer.WriteTmx(file), 0);

    CdataNBase japanese;
    // Opened without a pane and without EnglishSource, so the same file is read with Japanese as
    // the source. Sources and translations therefore change places in the comparison below.
    ASSERT_EQ(japanese.Init(nullptr, 0, folder.path()), 0);
    ASSERT_EQ(CdataNIo(japanese, {}).ReadTmx(file, atLine(0)), 0);
    ASSERT_EQ(japanese.GetSentCount(), 25) << "a pair without text is left out";
    for (int n = 1; n <= 25; ++n) {
        EXPECT_EQ(japanese.GetText(atSentence(n), Side::Target),
                  document.GetText(atSentence(n), Side::Source));
        EXPECT_EQ(japanese.GetText(atSentence(n), Side::Source),
                  document.GetText(atSentence(n), Side::Target));
    }
}

TEST_F(MemoryFileTest, CancellingIsNoSuccess)
{
    pane.cancels = true;
    std::string units;
    for (int i = 0; i < 25; ++i)
        units += unit("x", "文");
    // After a cancel nothing stays in the document, unlike after a damaged file.
    EXPECT_EQ(importer.ReadTmx(tmx(units + End), atLine(0)), -1);
    EXPECT_TRUE(document.IsEmpty());
    EXPECT_EQ(messages.shown().back().number, 40003);
}

TEST_F(MemoryFileTest, DamageIsNoSuccess)
{
    const int before = document.GetLineCount();
    EXPECT_EQ(importer.ReadTmx(folder.path() / "none.tmx", atLine(0)), -1);
    EXPECT_EQ(document.GetLineCount(), before);
    EXPECT_TRUE(saidBox());
    messages.clear();

    // The file breaks off inside its second unit. The result is a failure with a box, but the unit
    // that was read whole stays in the document.
    EXPECT_EQ(importer.ReadTmx(tmx(unit("Whole", "全部") + "<tu><tuv"), atLine(0)), -1);
    EXPECT_EQ(document.GetText(atSentence(1), Side::Source), "Whole");
    EXPECT_TRUE(saidBox());

    messages.clear();
    EXPECT_EQ(importer.WriteTmx(folder.path() / "no folder" / "out.tmx"), -1);
    EXPECT_TRUE(saidBox());
}

TEST_F(MemoryFileTest, CharactersThatDocumentsCannotHoldAreReported)
{
    // The Korean syllable has no place in the code page of documents and becomes a question mark.
    // The read still counts as a success, so the box is the only sign of the loss.
    ASSERT_EQ(importer.ReadTmx(tmx(unit("한 €", "x") + End), atLine(0)), 0);
    EXPECT_EQ(document.GetText(atSentence(1), Side::Source).substr(0, 2), "? ");
    EXPECT_TRUE(saidBox());
}
