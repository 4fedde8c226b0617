// A document cut into printed pages. Everything is in pixels of the printer, from the corner of the area that
// it can print on. The layout holds its own copy of the texts: the document may change meanwhile.
#pragma once

#include "client/data/model/text_model.h"
#include "client/data/settings/setting_records.h"
#include "client/work/print/line_fitting.h"

#include <array>
#include <string>
#include <vector>

struct PrintPaper
{
    int width = 0, height = 0; // of the printable area
    int pixelsPerInch = 300;
    int headerHeight = 0; // of a line in the font of headers and footers
};

// Where things stand on every page.
struct PageFrame
{
    // The distances of `settings` are already those of this printer.
    PageFrame(const DdataAppParamPrint& settings, const PrintPaper& paper, const TextMeasurer& measurer,
              int lastSentence);

    ScreenArea area; // within the margins; the footer stands below it
    int footerTop = 0;
    ScreenArea text;
    int numberWidth = 0; // of the column with sentence numbers
    int lineHeight = 1, linesPerPage = 0;
    int columnWidth = 0, secondColumn = 0; // where the translation of a pair begins
    int upperLine = 0, lowerLine = 0;      // lines between header, text and footer

    bool hasRoom() const { return linesPerPage > 0; }
};

struct PrintedLine
{
    int number = 0;                   // of the sentence that begins here, in pairs
    std::array<std::string, 2> texts; // source and translation; a single text is the first
};

class PrintLayout
{
public:
    using Page = std::vector<PrintedLine>;
    // No pages when the margins leave no room for text.
    PrintLayout(const CdataNBase& document, const DdataAppParamPrint& settings, const PrintPaper& paper,
                const TextMeasurer& measurer);

    const PageFrame& frame() const { return shape; }
    const std::vector<Page>& pages() const { return all; }
    int pageOf(int sentence) const; // from 1
    // Of the single text, or of a column.
    PrintedLanguage language(int column) const;

private:
    void addPairs(const CdataNBase& document);
    void addText(const CdataNBase& document);
    PrintedLine& newLine();
    void skipLine();

    const DdataAppParamPrint::Layout layout;
    const bool isEnglishSource;
    const TextMeasurer& measurer;
    PageFrame shape;
    std::vector<Page> all;
    int skipped = 0;                // empty lines since the last one
    std::vector<int> sentencePages; // by number - 1
};
