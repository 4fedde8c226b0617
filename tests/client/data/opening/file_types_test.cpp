/*
 * Checks how files are classified by name and content, which questions the user gets about a type,
 * and which filters and file names the program builds. ClassifyFile first goes by the extension
 * and then refines the result from the content. ConfirmOpenType compares such a type with the form
 * that was expected and asks only if they conflict. The remaining tests derive names from
 * direction, output type and product, and look for names that are still free in a folder.
 */
#include "client/data/opening/file_types.h"
#include "platform/window/command_ids.h"

#include "client/data/opening/work_names.h"
#include "outside/kelpra/kelpra.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <fstream>

using platform::Path;

namespace {

void write(const Path& path, std::string_view text)
{
    std::ofstream(path, std::ios::binary) << text;
}

// Converted to UTF-8, the filters can be compared with the literals below, and a mismatch is
// readable in the test's output.
std::string utf8Filter(CommandId command, int direction, ProductKind product)
{
    return platform::toUtf8(GetFileFilter(command, direction, product));
}

} // namespace

TEST(FileTypes, ByNameAndContent)
{
    const platform::TemporaryFolder folder;
    const std::string pairs = "--/\r\nsource\r\ntarget\r\n", csv = "a,b\r\nc,d\r\n";
    struct
    {
        // The extension alone gives type, whatever its case, and the content may then change
        // refined. A .txt with a pair marker stays Text in the first and becomes PairFile in the
        // second. An unknown extension gives None, yet readable content still yields a refined
        // type, while a zero byte in it does not. Only work files tell their direction; the others
        // have -1.
        const char* name;
        std::string content;
        OpenType type, refined;
        int direction;
    } const cases[] = {
        {"a.EDH", "", OpenType::WorkFileEd, OpenType::WorkFileEd, DirectionEJ},
        {"a.jrh", "", OpenType::WorkFileEr, OpenType::WorkFileEr, DirectionJE},
        {"a.HTML", "", OpenType::Html, OpenType::Html, -1},
        {"a.docx", "", OpenType::Word, OpenType::Word, -1},
        {"a.tmx", "", OpenType::MemoryFile, OpenType::MemoryFile, -1},
        {"a.csv", "", OpenType::CsvPairFile, OpenType::CsvPairFile, -1},
        {"plain.txt", "text\n", OpenType::Text, OpenType::Text, -1},
        {"pairs.txt", pairs, OpenType::Text, OpenType::PairFile, -1},
        {"wide.txt",
         "\xFF\xFE" +
             [&] {
                 // A zero byte after each character gives little-endian UTF-16, matching the byte
                 // order mark in front, so the pair marker must be found in wide text too.
                 std::string wide;
                 for (const char c : pairs) {
                     wide += c;
                     wide += '\0';
                 }
                 return wide;
             }(),
         OpenType::Text, OpenType::PairFile, -1},
        {"csv.txt", csv, OpenType::Text, OpenType::CsvPairFile, -1},
        {"a.cs", csv, OpenType::None, OpenType::CsvPairFile, -1},
        {"List 3.TMueller", "text\n", OpenType::None, OpenType::Text, -1},
        {"a.bin", std::string("a\0b", 3), OpenType::None, OpenType::None, -1},
        {"missing", "", OpenType::None, OpenType::None, -1},
    };
    for (const auto& c : cases) {
        // Cases without content are never written to disk, so their extension has to be enough.
        if (!c.content.empty())
            write(folder.path() / c.name, c.content);
        const FileClass found = ClassifyFile(folder.path() / c.name);
        EXPECT_EQ(found.type, c.type) << c.name;
        EXPECT_EQ(found.refined, c.refined) << c.name;
        EXPECT_EQ(found.direction, c.direction) << c.name;
    }
}

TEST(FileTypes, TheUserIsAskedOnlyAboutSurprises)
{
    RecordingPresenter messages;
    MessagePresenter* before = CmsgApi::instance().setPresenter(&messages);
    // Pairs were expected and plain text was found. The user is told, and the type remains Text.
    EXPECT_EQ(ConfirmOpenType(ExpectedForm::PairFile, "x", OpenType::Text), OpenType::Text);
    EXPECT_EQ(messages.shown().size(), 1u);
    // The answer has to be prepared before the call that asks. No opens the file as plain text,
    // and Yes keeps the comma-separated pairs.
    messages.prepare(MessagePresenter::Answer::No);
    EXPECT_EQ(ConfirmOpenType(ExpectedForm::Any, "x", OpenType::CsvPairFile), OpenType::Text);
    messages.prepare(MessagePresenter::Answer::Yes);
    EXPECT_EQ(ConfirmOpenType(ExpectedForm::Text, "x", OpenType::CsvPairFile), OpenType::CsvPairFile);
    EXPECT_EQ(messages.shown().size(), 3u);
    // No question here, as the count below stays at 3: pairs are accepted when any form will do,
    // and also in place of comma-separated pairs.
    EXPECT_EQ(ConfirmOpenType(ExpectedForm::Any, "x", OpenType::PairFile), OpenType::PairFile);
    EXPECT_EQ(ConfirmOpenType(ExpectedForm::CsvPairFile, "x", OpenType::PairFile), OpenType::PairFile);
    EXPECT_EQ(messages.shown().size(), 3u);
    // The presenter is global and the recording one is local to this test, so the former must
    // return before the end.
    CmsgApi::instance().setPresenter(before);
}

TEST(FileTypes, FiltersOfTheFileDialogs)
{
    // An entry is a description and its patterns, divided by a bar, and two bars end the list. The
    // first entry gathers the patterns of those after it. The work file extension of the product
    // comes first, *.erh in this case.
    EXPECT_EQ(utf8Filter(CommandId::Open, DirectionEJ, ProductKind::Ruk),
              "入力ファイル (*.erh *.edh *.ezh *.txt *.out *.csv *.html *.doc *.docx *.pdf *.rtf *.tmx)|"
              "*.erh;*.edh;*.ezh;*.txt;*.out;*.csv;*.htm;*.html;*.doc;*.docx;*.pdf;*.rtf;*.tmx|"
              "テキストファイル (*.txt)|*.txt|対訳ファイル (*.txt *.out)|*.txt;*.out|"
              "対訳ファイル(カンマ区切り) (*.csv *.txt)|*.csv;*.txt|HTMLファイル (*.htm *.html)|*.htm;*.html|"
              "Wordファイル (*.doc *.docx)|*.doc;*.docx|PDFファイル (*.pdf)|*.pdf|RTFファイル (*.rtf)|*.rtf|"
              "TMXファイル (*.tmx)|*.tmx|翻訳ファイル (*.erh *.edh *.ezh)|*.erh;*.edh;*.ezh|"
              "全てのファイル (*.*)|*.*||");
    EXPECT_EQ(utf8Filter(CommandId::SaveAs, DirectionJE, ProductKind::Ruk),
              "翻訳ファイル (*.jrh)|*.jrh|対訳ファイル (*.txt *.out)|*.txt;*.out|"
              "対訳ファイル(カンマ区切り) (*.csv *.txt)|*.csv;*.txt|訳文ファイル (*.txt)|*.txt|"
              "原文ファイル (*.txt)|*.txt|HTMLファイル(訳文) (*.htm *.html)|*.htm;*.html|TMXファイル "
              "(*.tmx)|*.tmx||");
    // With -1 for the direction, work files of both are offered and their entries carry a prefix.
    // This product's filter has no Word files, and its own extension, *.edh, leads the list.
    const std::string both = utf8Filter(CommandId::Open, -1, ProductKind::Corvel);
    EXPECT_THAT(both, testing::HasSubstr("|EJ 翻訳ファイル (*.edh *.ezh *.erh)|"));
    EXPECT_THAT(both, testing::Not(testing::HasSubstr("doc")));
    EXPECT_THAT(utf8Filter(CommandId::InsertAtCaret, DirectionEJ, ProductKind::Ruk),
                testing::StartsWith("入力ファイル (*.txt *.out *.csv *.tmx)|*.txt;*.out;*.csv;*.tmx|"));
    // A command that opens no file dialog has an empty filter.
    EXPECT_EQ(utf8Filter(CommandId::Copy, DirectionEJ, ProductKind::Ruk), "");
}

TEST(FileTypes, NamesOfOutputFiles)
{
    // Only the last extension is replaced, so b.c stays whole, and the translation gets the suffix
    // of its language.
    EXPECT_EQ(
        ReplaceExtensionByType("/a/b.c.doc", DirectionJE, OutputType::TranslationText, ProductKind::Ruk),
        "/a/b.c_e.txt");
    EXPECT_EQ(ReplaceExtensionByType("/a/b", DirectionEJ, OutputType::WorkFile, ProductKind::Zub),
              "/a/b.ezh");
    EXPECT_EQ(GetDefaultExtension(DirectionEJ, OutputType::CsvPairFile, ProductKind::Ruk, false), ".csv");
    // Only an extension that belongs to a known kind of document is replaced. The dots in a date
    // or in Co.Ltd are part of the name, so the new extension is appended there; cutting at the
    // last dot would turn "minutes 2026.12.26" into "minutes 2026.12.erh".
    constexpr std::pair<const char*, const char*> own[] = {
        {"/a/minutes 2026.12.26", "/a/minutes 2026.12.26.erh"},
        {"/a/Smith & Co.Ltd", "/a/Smith & Co.Ltd.erh"},
        {"/a/notes.md", "/a/notes.erh"},
        {"/a/PLAN.DOCX", "/a/PLAN.erh"},
        {"/a/v1.2.edh", "/a/v1.2.erh"},
    };
    for (const auto& [source, work] : own)
        EXPECT_EQ(ReplaceDocumentExtension(DirectionEJ, source, ProductKind::Ruk), work);
    // A suffix counts only as a complete part between underscores or at the end. _ej and _j go
    // from the middle and the end, whereas the _j in _journal is left alone.
    EXPECT_EQ(RemoveKindSuffix("a_ej_b_j.txt"), "a_b.txt");
    EXPECT_EQ(RemoveKindSuffix("my_english_journal_je"), "my_english_journal");
}

TEST(WorkNames, AreFree)
{
    const platform::TemporaryFolder folder;
    const Path first = MakeSavePath(folder.path(), "CONV", ".txt");
    EXPECT_TRUE(first.filename().string().starts_with("$$CONV"));
    // The second name differs although the test itself has created no file in between.
    EXPECT_NE(first, MakeSavePath(folder.path(), "CONV", ".txt"));
    // Given a document, the name takes over .csv but falls back to .txt for a PDF.
    EXPECT_EQ(MakeSavePath(folder.path(), Path("x/表.pdf")).extension(), ".txt");
    EXPECT_EQ(MakeSavePath(folder.path(), Path("x/表.csv")).extension(), ".csv");
    write(folder.path() / "n1.txt", "");
    // n1.txt is taken, so counting goes on to 2.
    EXPECT_EQ(MakeUniqueFileName(folder.path(), "n", ".txt"), folder.path() / "n2.txt");

    write(folder.path() / "WEB-EJ1.txt", "");
    write(folder.path() / "WEB-EJ1.erh", "");
    // Of the two WEB files only the text file is a leftover to remove. The work file with the same
    // stem has to survive, and so does a text file under another name.
    DeleteWebWorkFiles(folder.path());
    EXPECT_FALSE(std::filesystem::exists(folder.path() / "WEB-EJ1.txt"));
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "WEB-EJ1.erh")); // the user's
    EXPECT_TRUE(std::filesystem::exists(folder.path() / "n1.txt"));
}
