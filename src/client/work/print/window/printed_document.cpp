/*
 * Prepares a document for one printer and paints its pages. The constructor brings distances and
 * fonts from stored units to printer pixels, lets PrintLayout cut the text and collects what
 * headers and footers can show. paint() then draws a page from that: header, footer, lines of the
 * frame, and the text in runs of one font. Nothing changes after construction, so pages can be
 * painted in whatever order and as often as needed.
 */
#include "client/work/print/window/printed_document.h"

#include "client/data/settings/app_param.h"
#include "client/data/settings/print_distances.h"
#include "platform/text/cp932.h"
#include "platform/window/fonts.h"
#include "platform/window/stored_text.h"

#include <QFileInfo>
#include <QFontMetricsF>
#include <QGuiApplication>
#include <QScreen>

#include <cmath>

namespace {

constexpr double PointsPerInch = 72;

double screenPixelsPerInch()
{
    return QGuiApplication::primaryScreen()->logicalDotsPerInchY();
}

platform::FontRecord scaled(platform::FontRecord font, double scale)
{
    // From a screen of 96 pixels an inch to a printer of 600 the scale is 6.25, so a height of -16
    // becomes -100. The sign stays.
    font.height = int(std::lround(font.height * scale));
    return font;
}

std::optional<platform::LocalTime> lastChange(const platform::Path& file)
{
    const QFileInfo status(QString::fromStdString(file.string()));
    // Without a file there is no date of change; the field stays empty instead of holding a
    // made-up time.
    if (file.empty() || !status.exists())
        return std::nullopt;
    return platform::localTime(status.lastModified().toSecsSinceEpoch());
}

} // namespace

PrintSettings printSettings(const CdataAppParam& application)
{
    PrintSettings settings{application.print, application.display.japanese, application.display.european};
    // A size set for printing replaces both heights, while 0 or less keeps those of the screen. It
    // is turned into screen pixels because the constructor scales all fonts from there: 10 points
    // at 96 pixels an inch are -13, and at 600 they end up as -81.
    if (const int points = application.accessor()->GetInt("FONT", "PrintBodyFontSize", 0); points > 0)
        settings.japanese.height = settings.european.height =
            -int(std::lround(points * screenPixelsPerInch() / PointsPerInch));
    return settings;
}

PrintedDocument::PrintedDocument(const CdataNBase& text, const PrintSettings& wanted, const QString& title,
                                 const platform::Path& path, const QPrinter& printer)
    : settings(wanted.page)
{
    const int resolution = printer.resolution();
    // Before the layout is made: PageFrame expects distances in pixels of this printer.
    ConvertDistances(settings, resolution, resolution);
    const double scale = resolution / screenPixelsPerInch();
    headerFont = platform::toQFont(scaled(settings.font, scale));
    // The layout measures with these fonts and keeps a reference to them. They have to be set
    // before it is made and must not change later, or the line breaks would no longer match the
    // painted widths.
    fonts.set(scaled(wanted.japanese, scale), scaled(wanted.european, scale), false);
    const QSize area = printer.pageLayout().paintRectPixels(resolution).size();
    layout.emplace(text, settings,
                   PrintPaper{area.width(), area.height(), resolution,
                              int(std::ceil(QFontMetricsF(headerFont).height()))},
                   fonts);

    // Split once into the left, middle and right part; the fields in them are filled in for the
    // page when it is painted.
    header = {splitHeader(platform::fromCp932(settings.header)),
              splitHeader(platform::fromCp932(settings.footer))};
    // After the layout, since the number of pages comes from it. The time is taken once, so that
    // the pages of one print agree.
    fields = {.title = title.toStdU16String(),
              .path = path,
              .pages = pageCount(),
              .now = platform::localTime(platform::currentTime()),
              .changed = lastChange(path)};
    for (std::size_t i = 0; i < fields.pictures.size(); ++i)
        fields.pictures[i] = platform::toUtf8(platform::fromCp932(settings.datePictures[i]));
}

void PrintedDocument::paint(QPainter& painter, int page) const
{
    if (page < 1 || page > pageCount())
        return;
    const PageFrame& frame = layout->frame();
    painter.setPen(Qt::black);
    paintHeader(painter, header.top, frame.area.top, page);
    paintHeader(painter, header.bottom, frame.footerTop, page);
    if (settings.border)
        paintFrame(painter);

    // An empty line between pairs has no number and no text, so it merely moves `top` on.
    int top = frame.text.top;
    for (const PrintedLine& line : layout->pages()[std::size_t(page - 1)]) {
        // Lines that continue a sentence have number 0, and numberWidth is 0 when numbers are
        // switched off.
        if (line.number && frame.numberWidth) {
            painter.setFont(fonts.font(PaneFont::European));
            const QRect column(frame.area.left, top, frame.numberWidth, frame.lineHeight);
            const double digit = fonts.width(PaneFont::European, '8');
            // Aligned to the right by counting digits as wide as an 8: a number of three digits
            // starts 3.5 digit widths before the column's right edge and ends half a digit before
            // it.
            painter.drawText(
                QPointF(column.right() - digit / 2 - digit * double(QString::number(line.number).size()),
                        top + fonts.baseline()),
                QString::number(line.number));
        }
        paintText(painter, line.texts[0], layout->language(0), frame.text.left, top);
        // A single text leaves this one empty, and paintText then draws nothing.
        paintText(painter, line.texts[1], layout->language(1), frame.secondColumn, top);
        top += frame.lineHeight;
    }
}

void PrintedDocument::paintHeader(QPainter& painter, const std::array<std::u16string, 3>& parts, int top,
                                  int page) const
{
    constexpr Qt::Alignment sides[] = {Qt::AlignLeft, Qt::AlignHCenter, Qt::AlignRight};
    const PageFrame& frame = layout->frame();
    // A copy, because only the page number differs between pages and this method may not change
    // `fields`.
    HeaderFields ofPage = fields;
    ofPage.page = page;
    painter.setFont(headerFont);
    const QRect line(frame.area.left, top, frame.area.width(), painter.fontMetrics().height());
    for (std::size_t i = 0; i < parts.size(); ++i) {
        // The place in `parts` picks the alignment from `sides`. A part that is too long is drawn
        // beyond the line's edges rather than cut.
        if (!parts[i].empty())
            painter.drawText(line, int(sides[i] | Qt::AlignTop) | Qt::TextSingleLine | Qt::TextDontClip,
                             QString::fromStdU16String(fillHeader(parts[i], ofPage)));
    }
}

void PrintedDocument::paintFrame(QPainter& painter) const
{
    const PageFrame& frame = layout->frame();
    const auto across = [&](int y) { painter.drawLine(frame.area.left, y, frame.area.right, y); };
    const auto down = [&](int x) { painter.drawLine(x, frame.upperLine, x, frame.lowerLine); };
    // Width 0 is the thinnest line of the device, whatever its resolution.
    painter.setPen(QPen(Qt::black, 0));
    across(frame.upperLine);
    across(frame.lowerLine);
    if (settings.layout != DdataAppParamPrint::Pairs)
        return;
    // The middle of the text area, where the layout has left a gap on both sides.
    down((frame.text.left + frame.text.right) / 2);
    if (frame.numberWidth)
        down(frame.area.left + frame.numberWidth);
}

// In runs of one font.
void PrintedDocument::paintText(QPainter& painter, const std::string& text, const PrintedLanguage& language,
                                double x, int top) const
{
    for (std::size_t start = 0; start < text.size();) {
        const PaneFont font = language.fontAt(text, start);
        std::size_t end = start;
        double width = 0;
        // True at least for the character at `start`, so that the outer loop moves on each time.
        // `end` goes forward by whole characters, because a double-byte one must not be split. In
        // an English text, three letters and two kanji give a run of 3 bytes and one of 4.
        while (end < text.size() && language.fontAt(text, end) == font) {
            width += language.widthAt(text, end);
            end += platform::characterLength(text, end);
        }
        painter.setFont(fonts.font(font));
        painter.drawText(QPointF(x, top + fonts.baseline()),
                         platform::toQString(text.substr(start, end - start)));
        // Moves on by the measured widths that were added up, not by what Qt has drawn.
        x += width;
        start = end;
    }
}
