// Writes a document, or one side of it, as running text or as a web page.
#pragma once

#include "client/data/model/text_model.h"

#include <string>
#include <vector>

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

// One side as it is read on paper: without markup, a paragraph a line.
struct RunningText
{
    std::string text;
    std::vector<std::size_t> lineStarts; // where the text of each line of the document begins
};
RunningText runningText(const CdataNBase& document, TextExport::Content content);

// Every source sentence as it is shown, one a line.
std::string sourceSentences(const CdataNBase& document);
