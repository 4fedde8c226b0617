/*
 * Turns a document into pages of printed lines, ready to be painted. PageFrame first works out
 * from paper, margins and fonts where things stand and how many lines a page takes; PrintLayout
 * then cuts the texts to the column width with fitLine and appends the lines through newLine,
 * which opens pages as they fill up. Pairs run side by side in two columns, a single text runs
 * through one. On the way sentencePages notes the page on which a sentence begins, for pageOf.
 */
#include "client/work/print/print_layout.h"

#include "client/data/document/text_export.h"

#include <algorithm>
#include <cmath>

using namespace model;

namespace {

constexpr int LeastRoom = 40; // pixels
constexpr int ColumnGap = 10; // at 300 pixels an inch

// The digits of the last number and one more, in short documents five.
double widthOfNumbers(int lastSentence, const TextMeasurer& measurer)
{
    // With 1234 sentences there are 4 + 1 digits, so the column is 5.5 digits wide; with 99 the
    // sum is 3, which is raised to 5 and gives 5.5 too. The half digit is the space that
    // PrintedDocument::paint leaves to the right of a number.
    const int digits = int(std::to_string(lastSentence).size()) + 1;
    return ((digits < 4 ? 5 : digits) + 0.5) * measurer.width(PaneFont::European, '8');
}

} // namespace

PageFrame::PageFrame(const DdataAppParamPrint& settings, const PrintPaper& paper,
                     const TextMeasurer& measurer, int lastSentence)
{
    const bool isPairs = settings.layout == DdataAppParamPrint::Pairs;
    const int header = paper.headerHeight;
    area = {settings.marginPixels.left, settings.marginPixels.top, paper.width - settings.marginPixels.right,
            paper.height - settings.marginPixels.bottom};
    if (!settings.footer.empty()) // it must not fall off the paper
        area.bottom = std::min(area.bottom, paper.height - header);
    footerTop = area.bottom;
    // The header takes one header height from the top of the area and the text starts after two,
    // so this line lies halfway between them when headerPixels is 0.
    upperLine = area.top + settings.headerPixels + header * 3 / 2;
    lowerLine = area.bottom - settings.footerPixels - header / 2;
    if (isPairs && settings.sentenceNumbers)
        numberWidth = int(std::ceil(widthOfNumbers(lastSentence, measurer)));
    text = {area.left + numberWidth + header / 2, area.top + settings.headerPixels + 2 * header,
            area.right - header, area.bottom - 2 * header - settings.footerPixels};
    // At least 1, because the text height is divided by it below.
    lineHeight = std::max(measurer.lineHeight(), 1);
    // At 600 pixels an inch the gap is 20. A text area 2000 wide then has columns of 980, the
    // first from 0 and the second from 1020, which leaves 20 on either side of the middle line.
    const int gap = ColumnGap * paper.pixelsPerInch / 300;
    columnWidth = isPairs ? text.width() / 2 - gap : text.width();
    secondColumn = text.right - text.width() / 2 + gap;
    // Otherwise linesPerPage stays 0, which hasRoom reports and which leaves the layout without
    // pages. The same happens when one line is higher than the text area.
    if (text.width() >= LeastRoom && text.height() >= LeastRoom)
        linesPerPage = text.height() / lineHeight;
}

// The pages of sentences start out as 1, so that pageOf has an answer even if nothing is laid out.
// The vector has its full size before addPairs and addText write into it by sentence number.
PrintLayout::PrintLayout(const CdataNBase& document, const DdataAppParamPrint& settings,
                         const PrintPaper& paper, const TextMeasurer& measurer)
    : layout(DdataAppParamPrint::Layout(settings.layout)), isEnglishSource(document.isEnglishSource()),
      measurer(measurer), shape(settings, paper, measurer, document.GetSentCount()),
      sentencePages(std::size_t(document.GetSentCount()), 1)
{
    if (!shape.hasRoom())
        return;
    // newLine looks at the last page, so there must be one before the first line.
    all.emplace_back();
    if (layout == DdataAppParamPrint::Pairs)
        addPairs(document);
    else
        addText(document);
}

PrintedLanguage PrintLayout::language(int column) const
{
    // The two flags are equal exactly when the column is Japanese: the translation of an English
    // source (true, true) or the source of a Japanese one (false, false).
    const bool isTranslation = column == 1 || layout == DdataAppParamPrint::TranslationOnly;
    return {measurer, isEnglishSource == isTranslation};
}

int PrintLayout::pageOf(int sentence) const
{
    // Numbers outside the document go to its nearest end: of 10 sentences, 0 gives the page of the
    // first and 12 that of the last.
    if (sentencePages.empty())
        return 1;
    return sentencePages[std::size_t(std::clamp(sentence, 1, int(sentencePages.size())) - 1)];
}

PrintedLine& PrintLayout::newLine()
{
    // With 50 lines a page, 48 lines and one skipped make 49, so an empty line and the new one
    // still fit. With 49 lines the sum is 50: a new page begins and the skipped line is dropped,
    // so that no page starts with a blank. The reference returned holds until the next call, which
    // may move the lines.
    if (int(all.back().size()) + skipped >= shape.linesPerPage)
        all.emplace_back();
    else
        all.back().resize(all.back().size() + std::size_t(skipped));
    skipped = 0;
    return all.back().emplace_back();
}

// Only between two lines of a page.
void PrintLayout::skipLine()
{
    // Just a note for newLine, so nothing is added after the last sentence.
    skipped = 1;
}

void PrintLayout::addPairs(const CdataNBase& document)
{
    for (int n = 1; n <= document.GetSentCount(); ++n) {
        const std::array texts{document.GetDisplayText(atSentence(n), Side::Source),
                               document.GetDisplayText(atSentence(n), Side::Target)};
        std::array<std::size_t, 2> places{};
        // Both sides advance line by line until the longer one is done; the shorter one leaves its
        // column empty. The first round runs in any case, so that a pair without text still gets
        // its number and its page.
        for (bool isFirst = true; isFirst || places[0] < texts[0].size() || places[1] < texts[1].size();
             isFirst = false) {
            PrintedLine& line = newLine();
            if (isFirst) {
                line.number = n;
                // Read after newLine, which may have opened a page for this line.
                sentencePages[std::size_t(n - 1)] = int(all.size());
            }
            for (std::size_t side = 0; side < texts.size(); ++side) {
                const FittedLine fitted =
                    fitLine(texts[side], places[side], shape.columnWidth, language(int(side)));
                line.texts[side] = texts[side].substr(places[side], fitted.end - places[side]);
                places[side] = fitted.next;
            }
        }
        skipLine();
    }
}

void PrintLayout::addText(const CdataNBase& document)
{
    const RunningText running =
        runningText(document, layout == DdataAppParamPrint::SourceOnly ? TextExport::Content::Source
                                                                       : TextExport::Content::Translation);
    int documentLine = 1;
    for (std::size_t place = 0; place < running.text.size();) {
        const FittedLine fitted = fitLine(running.text, place, shape.columnWidth, language(0));
        newLine().texts[0] = running.text.substr(place, fitted.end - place);
        place = fitted.next;
        // Takes the document lines that begin within the line just printed. With starts at 0, 30
        // and 45 and the next line beginning at 40, the first two belong to this page and the
        // third waits. A start equal to `place` belongs to the next printed line, except at the
        // end of the text, where the remaining ones are taken.
        for (; documentLine <= int(running.lineStarts.size()) &&
               (running.lineStarts[std::size_t(documentLine - 1)] < place || place == running.text.size());
             ++documentLine) {
            bool isSentence = false;
            const int sentence = document.GetSentNo(documentLine, &isSentence);
            if (isSentence)
                sentencePages[std::size_t(sentence - 1)] = int(all.size());
        }
    }
}
