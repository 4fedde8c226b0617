// Every reader on texts and files that were damaged at random. The tests do a short run; in a build with
// sanitizers
//
//   FUZZ_RUNS=1000000 FUZZ_SEED=7 build-sanitize/tests/client_documents_test --gtest_filter='Fuzz*'
//
// does a long one.
#include "client/data/formats/encoding.h"
#include "client/data/formats/file_kind.h"
#include "client/data/formats/html_table.h"
#include "client/data/formats/work_file.h"
#include "client/data/formats/work_file_format.h"
#include "tests/client/data/formats/documents_fixture.h"

#include <cstdlib>
#include <fstream>
#include <random>

using namespace model;

namespace {

constexpr const char* prose =
    "Chapter 1\n\n  1. Mr. Smith, \"the (well-known) writer\", wrote: don't!  Then 3.5 kg...\n\ta\tb\tc\n"
    "第1章　はじめに\n　「吾輩は猫である。」とｶﾞ言った！？（注）①\n・りんご\n--/M\n\\A{marked\\} \\[x. y\\] "
    "\\| http://a.b/c?d=e&f;\n"
    "--/H\n<p class=\"a > b\">One <b>two</b>.</p>&nbsp;&#8212;\n<$T=>a,\"b\"\"c\",d\n";

class Fuzz : public DocumentsTest
{
protected:
    Fuzz()
    {
        if (const char* runs = std::getenv("FUZZ_RUNS"))
            rounds = std::atoi(runs);
        if (const char* seed = std::getenv("FUZZ_SEED"))
            random.seed(static_cast<unsigned>(std::atoi(seed)));
    }

    std::size_t number(std::size_t below) { return random() % below; }

    // Changes, copies, removes or repeats a few stretches.
    std::string damaged(std::string text)
    {
        static const std::string pieces[] = {"\x81",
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
                                             std::string(1, '\0'),
                                             "\xFF\xFF\xFF\x7F",
                                             "--",
                                             "a.b",
                                             "\x81\x42"};
        for (std::size_t changes = 1 + number(8); changes > 0 && !text.empty(); --changes) {
            const std::size_t at = number(text.size()),
                              length = number(std::min<std::size_t>(text.size() - at, 40)) + 1;
            switch (number(6)) {
            case 0:
                text[at] = static_cast<char>(random());
                break;
            case 1:
                text.erase(at, length);
                break;
            case 2:
                text.insert(number(text.size()), std::string(text, at, length));
                break;
            case 3:
                text.insert(at, pieces[number(std::size(pieces))]);
                break;
            case 4:
                text.resize(number(20) ? text.size() : at);
                break;
            case 5:
                text[at] = static_cast<char>(text[at] ^ 1 << number(8));
                break;
            }
        }
        return text;
    }
    platform::Path save(std::string_view text)
    {
        const platform::Path path = folder.path() / "a.txt";
        std::ofstream(path, std::ios::binary) << text;
        return path;
    }

    int rounds = 300;
    std::mt19937 random{1};
};

TEST_F(Fuzz, Segmenters)
{
    TestDocument documents[] = {TestDocument(true), TestDocument(false)};
    for (int round = 0; round < rounds; ++round) {
        const std::string text = damaged(cp932(prose));
        const SegmentOptions options{number(4) == 0, number(3) == 0};
        const auto segmenter = documents[number(2)].importer->makeSegmenter(number(2), options);
        segmenter->Segment(text);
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
    for (int round = 0; round < rounds; ++round) {
        TestDocument document(number(2));
        CdataNIo importer(document.model, {EDITOR_STAGE, number(4) == 0});
        const platform::Path file = save(damaged(cp932(prose)));
        const auto after = atSentence(static_cast<int>(number(3)));
        const auto side = number(2) ? Side::Source : Side::Target;
        importer.InsertTextFile(file, after, side, number(4) == 0);
        importer.LoadLineFile(file, after, side);
        importer.ReadPairFile(file, after, CdataNIo::PairForm(number(3)), number(2));
        SniffFileType(file);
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
    for (int round = 0; round < rounds; ++round) {
        const int from = pages[number(std::size(pages))], to = pages[number(std::size(pages))];
        const std::string text =
            damaged(CdataMLang::ConvertString(CodePage::ShiftJis, from, damaged(cp932(prose))).text);
        ASSERT_TRUE(CdataMLang::ConvertString(from, to, text));
        int found = 0;
        CdataMLang::ReadDocument(text, found);
    }
}

TEST_F(Fuzz, WorkFiles)
{
    TestDocument document, again;
    StoredSettings settings;
    document.importer->InsertText(cp932(prose), newDocument);
    document.model.SetPhrase(atSentence(1), 0, 3, 4, false, CdataNBase::Action::New);
    document.model.SetBookmark(atSentence(2), true, CdataNBase::Action::New);
    document.model.SetExtraData(atSentence(2), "engine result");
    const platform::Path file = folder.path() / "a.txt";
    ASSERT_EQ(SaveWorkFile(file, document.model, *document.importer, settings), 0);
    std::string bytes;
    ASSERT_FALSE(platform::readFile(file, bytes));
    bytes.resize(bytes.size() - workfile::CheckSize); // the parser must not rely on it
    for (int round = 0; round < rounds; ++round) {
        save(damaged(bytes));
        (void)LoadWorkFile(file, again.model, *again.importer, settings);
        ASSERT_EQ(again.pane.locks, 0);
        for (int line = 1; line <= again.model.GetLineCount(); ++line)
            for (const Side side : {Side::Source, Side::Target})
                ASSERT_EQ(again.model.GetAttrs(atLine(line), side).size(),
                          again.model.GetText(atLine(line), side).size() + 1);
        messages.clear();
    }
}

} // namespace
