// Printing 200 pages into a PDF file: how long the user waits.
#include "client/work/print/window/print_job.h"
#include "platform/files/path.h"
#include "platform/window/fonts.h"

#include <QApplication>
#include <benchmark/benchmark.h>

using namespace model;

namespace {

// Sentences until the layout has this many pages.
constexpr int Pages = 200, SentencesPerPage = 9;

// Starts at the present number of sentences, so a later call with a higher number only adds the
// missing ones.
void fill(CdataNBase& text, int sentences)
{
    const std::string kanji =
        platform::toCp932(u"翻訳の対象になる文書を読み込み、対訳を一文ずつ編集し、PDFに印刷します。").text;
    for (int n = text.GetSentCount(); n < sentences; ++n) {
        const std::string source =
            "Sentence " + std::to_string(n) + " has about as many words as a sentence of real prose has.";
        text.InsertSent(atLine(n), {.source = source, .target = kanji + std::to_string(n), .flags = 0x101});
    }
}

PrintSettings settings()
{
    PrintSettings settings;
    settings.page.header = "&T||&d &m";
    settings.page.footer = "||Page: &p/&P";
    settings.page.font.height = settings.japanese.height = settings.european.height = -16;
    settings.japanese.characterSet = platform::CharacterSet::Japanese;
    return settings;
}

void printToPdf(benchmark::State& state)
{
    CdataNBase text;
    (void)text.Init(nullptr, EnglishSource);
    const platform::TemporaryFolder folder;
    const platform::Path file = folder.path() / "a.pdf";
    PrintSettings form = settings();
    // The benchmark's argument is the layout, and the number of sentences that fill a page depends
    // on it.
    form.page.layout = int(state.range(0));
    int pages = 0;
    // Starts with 200 * 9 = 1800 sentences and adds a quarter each time, giving 2250 and then
    // 2812, until the layout has at least 200 pages. As `pages` is 0 at first, the text is filled
    // at least once.
    for (int sentences = Pages * SentencesPerPage; pages < Pages; sentences += sentences / 4) {
        fill(text, sentences);
        pages = PrintedDocument(text, form, {}, {}, QPrinter(QPrinter::HighResolution)).pageCount();
    }
    for (auto _ : state) {
        // Printer and layout are made anew in each pass, so the time covers laying out the
        // document as well as painting it.
        QPrinter printer(QPrinter::HighResolution);
        printer.setOutputFileName(QString::fromStdString(file.string()));
        printer.setOutputFormat(QPrinter::PdfFormat);
        // The text may fill more than 200 pages. The range makes every layout print the same
        // number, so that their times can be compared.
        printer.setFromTo(1, Pages);
        printer.setPrintRange(QPrinter::PageRange);
        if (!paintPages(PrintedDocument(text, form, {}, {}, printer), printer))
            state.SkipWithError("not printed");
    }
    state.counters["pages"] = Pages;
    // The size of the last file, as each pass writes to the same path.
    state.counters["bytes"] = double(std::filesystem::file_size(file));
}
BENCHMARK(printToPdf)
    ->ArgName("layout")
    ->DenseRange(DdataAppParamPrint::SourceOnly, DdataAppParamPrint::Pairs)
    ->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    QApplication application(argc, argv);
    platform::addFontSubstitutes();
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
