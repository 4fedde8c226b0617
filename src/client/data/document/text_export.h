// Writes a document, or one side of it, as running text or as a web page.
#pragma once

#include "client/data/model/text_model.h"

#include <string>

struct TextExport
{
    enum class Content {
        Source = 0,
        Translation = 1,
        TranslationOrSource = 2, // the source, marked in web pages, where there is no translation
    };
    Content content = Content::Source;
    int firstLine = 1, lastLine = -1; // -1: all
    bool html = false;
    std::string title, charset; // of a web page
};

// The text in code page 932, with single line feeds. What the translator left alone reads as in the file that
// was opened; a page's markup stays, whatever `html` says.
std::string exportedText(const CdataNBase& document, const TextExport& form);

// Every source sentence as it is shown, one a line.
std::string sourceSentences(const CdataNBase& document);

// The texts of one side from a line on, up to and including the first that ends a paragraph. `line` moves
// behind them.
std::string textRun(const CdataNBase& document, model::Side side, int& line, int lastLine);
