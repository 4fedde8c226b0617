// A document's text in the forms of files: every type that the editor opens, inserts or saves goes through
// here. The user has been told of every failure.
#pragma once

#include "client/data/formats/importer.h"
#include "client/data/formats/settings_port.h"
#include "client/data/model/text_model.h"
#include "client/data/opening/file_types.h"

#include <string>

// An open document, as files see it.
struct DocumentParts
{
    CdataNBase& text;
    CdataNIo& files;
    DocumentSettingsPort& settings;
};

struct DocumentReading
{
    enum Outcome {
        Refused,
        Partial, // the file is damaged: what could be read is there, and must not replace the file
        Whole
    };
    Outcome outcome = Refused;
    int sentences = 0;
};
// Into a document without text. `htmlCatalogue` tells how web pages are read; in line mode every line break
// ends a sentence of a text.
[[nodiscard]] DocumentReading readDocument(const DocumentParts& document, const platform::Path& file,
                                           OpenType type, const platform::Path& htmlCatalogue,
                                           bool lineMode = false);

// Behind this sentence, or in its place when it is empty; a translation text fills the translations from it
// on. False: the document is as it was.
[[nodiscard]] bool insertIntoDocument(const DocumentParts& document, int sentence, const platform::Path& file,
                                      OpenType type, bool lineMode = false);

// Of a web page; code page 932. A document that was read from a page is written with the markup it had.
struct PageNames
{
    std::string title, charset;
};
// False: the old file is as it was.
[[nodiscard]] bool writeDocument(const DocumentParts& document, const platform::Path& file, OpenType type,
                                 const PageNames& page = {});

// Only this form holds all of a translator's work; the others are drawn from it.
bool isWorkFile(OpenType type);
