// Every reader on texts and files that were damaged at random: see tests/damage.h.
#include "client/data/formats/encoding.h"
#include "client/data/formats/file_kind.h"
#include "client/data/formats/html_table.h"
#include "client/data/formats/work_file.h"
#include "client/data/formats/work_file_format.h"
#include "places.h"
#include "tests/client/data/formats/documents_fixture.h"
#include "tests/damage.h"

#include <fstream>

using namespace model;

namespace {

// Mixes what the different readers act on: headings and abbreviations, tabs, Japanese text with
// half-width kana, a pair header, translator marks, a web address, HTML and a tagged CSV row.
// Damage therefore starts from text that reaches many of their branches.
constexpr const char* prose =
    "Chapter 1\n\n  1. Mr. Smith, \"the (well-known) writer\", wrote: don't!  Then 3.5 kg...\n\ta\tb\tc\n"
    "第1章　はじめに\n　「吾輩は猫である。」とｶﾞ言った！？（注）①\n・りんご\n--/M\n\\A{marked\\} \\[x. y\\] "
    "\\| http://a.b/c?d=e&f;\n"
    "--/H\n<p class=\"a > b\">One <b>two</b>.</p>&nbsp;&#8212;\n<$T=>a,\"b\"\"c\",d\n";

// Fragments handed to damaged() along with the text, among them openers of marks and tags without
// their ends. The zero byte needs its explicit length of 1, because a string_view made from the
// plain literal would stop before it and be empty.
constexpr std::string_view Pieces[] = {"\x81",
                                       "\x82\xA0",
                                       "\xFF",
                                       "\n\n",
                                       "\r",
                                       "\\[",
                                       "\\{",
                                       "\\A{",
                                       "\\}",
                                       "<a ",
                                       "\"",
                                       ". ",
                                       ".",
                                       "    ",
                                       "\t",
                                       "\x1B$B",
                                       "\x81\x40",
                                       "&",
                                       std::string_view("\0", 1),
                                       "\xFF\xFF\xFF\x7F",
                                       "--",
                                       "a.b",
                                       "\x81\x42"};

// One Damage object supplies the random numbers, the damaged texts and the end of the loops, so
// the choices of a round and its text come from the same source.
class Fuzz : public DocumentsTest
{
protected:
    std::size_t number(std::size_t below) { return damage.number(below); }
    std::string damaged(std::string text) { return damage.damaged(std::move(text), Pieces); }
    // Binary mode keeps line ends and odd bytes as they are. The temporary stream closes at the
    // end of its statement, so the file is complete before a reader opens the path. Each call
    // overwrites the same a.txt.
    platform::Path save(std::string_view text)
    {
        const platform::Path path = folder.path() / "a.txt";
        std::ofstream(path, std::ios::binary) << text;
        return path;
    }

    Damage damage{300};
};

TEST_F(Fuzz, Segmenters)
{
    TestDocument documents[] = {TestDocument(true), TestDocument(false)};
    while (damage.goesOn()) {
        const std::string text = damaged(cp932(prose));
        const SegmentOptions options{number(4) == 0, number(3) == 0};
        const auto segmenter = documents[number(2)].importer->makeSegmenter(number(2), options);
        segmenter->Segment(text);
        // Carries the end of the previous segment. Gaps between segments are allowed, overlaps and
        // empty segments are not: after a segment that ends at 5 the next may start at 5 or 7, but
        // not at 4.
        std::size_t end = 0;
        for (const CSegPos& segment : segmenter->segments()) {
            ASSERT_GE(segment.start, end);
            ASSERT_GT(segment.length, 0u);
            end = segment.end();
        }
        ASSERT_LE(end, text.size());
        messages.clear();
    }
}

TEST_F(Fuzz, TextReaders)
{
    while (damage.goesOn()) {
        TestDocument document(number(2));
        CdataNIo importer(document.model, {EDITOR_STAGE, number(4) == 0});
        const platform::Path file = save(damaged(cp932(prose)));
        // The document is new in each round, so the sentence 0, 1 or 2 named here need not exist
        // when the first reader is called.
        const auto after = atSentence(static_cast<int>(number(3)));
        const auto side = number(2) ? Side::Source : Side::Target;
        importer.InsertTextFile(file, after, side, number(4) == 0);
        importer.LoadLineFile(file, after, side);
        importer.ReadPairFile(file, after, CdataNIo::PairForm(number(3)), number(2));
        SniffFileType(file);
        // Whatever the readers made of the damage, they must have released the locks they took on
        // the pane.
        ASSERT_EQ(document.pane.locks, 0);
        if (number(20) == 0) { // writing waits for the disk
            ASSERT_EQ(importer.ExportPairFile(folder.path() / "b"), 0);
            (void)ConvertPairFileToHtmlTable("", file, folder.path() / "b", "", PageTexts::Plain);
        }
        messages.clear();
    }
}

TEST_F(Fuzz, Encodings)
{
    constexpr int pages[] = {932, 1200, 1201, 1252, 20127, 28591, 50220, 51932, 65001};
    while (damage.goesOn()) {
        const int from = pages[number(std::size(pages))], to = pages[number(std::size(pages))];
        // Damaged twice: before the conversion, which breaks Shift_JIS characters, and after it,
        // which breaks the byte sequences of the encoding that is read next.
        const std::string text =
            damaged(CdataMLang::ConvertString(CodePage::ShiftJis, from, damaged(cp932(prose))).text);
        ASSERT_TRUE(CdataMLang::ConvertString(from, to, text));
        int found = 0;
        CdataMLang::ReadDocument(text, found);
    }
}

TEST_F(Fuzz, WorkFiles)
{
    // The first document only supplies the bytes. The second takes each load without being reset,
    // so a load also has to cope with what the previous round left there.
    TestDocument document, again;
    StoredSettings settings;
    document.importer->InsertText(cp932(prose), newDocument);
    // A phrase, a bookmark and extra data give the saved file more than plain text to be damaged.
    document.model.SetPhrase(atSentence(1), 0, 3, 4, false, CdataNBase::Action::New);
    document.model.SetBookmark(atSentence(2), true, CdataNBase::Action::New);
    document.model.SetExtraData(atSentence(2), "engine result");
    const platform::Path file = folder.path() / "a.txt";
    ASSERT_EQ(SaveWorkFile(file, document.model, *document.importer, settings), 0);
    std::string bytes;
    ASSERT_FALSE(platform::readFile(file, bytes));
    bytes.resize(bytes.size() - workfile::CheckSize); // the parser must not rely on it
    while (damage.goesOn()) {
        // Overwrites the work file itself, as both paths are a.txt; its contents are already held
        // in bytes.
        save(damaged(bytes));
        (void)LoadWorkFile(file, again.model, *again.importer, settings);
        ASSERT_EQ(again.pane.locks, 0);
        // A loaded line must keep one attribute more than its text has bytes, on both sides: a
        // text of 5 bytes has 6. A damaged file must not bring the two sizes apart.
        for (int line = 1; line <= again.model.GetLineCount(); ++line)
            for (const Side side : {Side::Source, Side::Target})
                ASSERT_EQ(again.model.GetAttrs(atLine(line), side).size(),
                          again.model.GetText(atLine(line), side).size() + 1);
        messages.clear();
    }
}

} // namespace
