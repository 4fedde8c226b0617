// A document as it lies on the pages of one printer. Preview, paper and PDF files are painted by the same
// code. It holds a copy of the texts, so that the document can change or close meanwhile.
#pragma once

#include "client/edit/window/pane_fonts.h"
#include "client/work/print/header_text.h"
#include "client/work/print/print_layout.h"

#include <QPainter>
#include <QPrinter>

class CdataAppParam;

struct PrintSettings
{
    DdataAppParamPrint page;
    platform::FontRecord japanese, european; // in pixels of the screen, as they are stored
};
PrintSettings printSettings(const CdataAppParam& application);

class PrintedDocument
{
public:
    // An empty path: the document has no file.
    PrintedDocument(const CdataNBase& text, const PrintSettings& settings, const QString& title,
                    const platform::Path& path, const QPrinter& printer);
    PrintedDocument(const PrintedDocument&) = delete; // the layout measures with these fonts
    PrintedDocument& operator=(const PrintedDocument&) = delete;

    // 0: there is no text, or no room for it.
    int pageCount() const { return int(layout->pages().size()); }
    bool hasRoom() const { return layout->frame().hasRoom(); }
    int pageOf(int sentence) const { return layout->pageOf(sentence); }

    // Onto the area that the printer can print on.
    void paint(QPainter& painter, int page) const;

private:
    struct Header
    {
        std::array<std::u16string, 3> top, bottom;
    };
    void paintHeader(QPainter& painter, const std::array<std::u16string, 3>& parts, int top, int page) const;
    void paintFrame(QPainter& painter) const;
    void paintText(QPainter& painter, const std::string& text, const PrintedLanguage& language, double x,
                   int top) const;

    DdataAppParamPrint settings;
    QFont headerFont;
    PaneFonts fonts;
    Header header;
    HeaderFields fields;
    std::optional<PrintLayout> layout;
};
