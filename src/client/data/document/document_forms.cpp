/*
 * Chooses the reader or writer for a file type and turns their differing results into one answer.
 * readDocument() fills an empty document, insertIntoDocument() adds behind a sentence or fills in
 * translations, and writeDocument() produces a file. They share the text, importer and settings
 * that DocumentParts refers to. The kind held by the importer matters beyond reading: on writing
 * it decides whether the document brings its own markup or gets a page built around it.
 */
#include "client/data/document/document_forms.h"

#include "client/data/document/text_export.h"
#include "client/data/formats/page_text.h"
#include "client/data/formats/work_file.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <algorithm>

using namespace model;
using platform::Path;
using PairForm = CdataNIo::PairForm;

namespace {

constexpr unsigned ErrorBox = MessageKind::Box | MessageKind::Error;
// Sentences count from 1, so behind number 0 is the start of the text.
constexpr LineAddress newDocument = atSentence(0);

void refuse(const Path& file)
{
    CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::NamedFileTypeUnsupported, {file});
}

int importPage(CdataNIo& files, const Path& file, const Path& catalogue, bool lineMode)
{
    // Checked before the kind is set, so that a missing catalogue leaves the importer's kind as it
    // was. The -1 makes readDocument() refuse the file.
    if (!std::filesystem::is_regular_file(catalogue)) {
        CmsgApi::instance().Display(nullptr, ErrorBox, MessageId::HtmlCatalogueMissing, {catalogue});
        return -1;
    }
    files.SetKind(SourceKind::Html);
    return files.ImportSgml(file, catalogue, lineMode);
}

DocumentReading readWorkFile(const DocumentParts& document, const Path& file)
{
    const LoadedWorkFile loaded = LoadWorkFile(file, document.text, document.files, document.settings);
    // A negative result means refused. Anything else that is incomplete becomes Partial, which
    // keeps the caller from writing it over the damaged file.
    if (loaded.result < 0)
        return {};
    return {loaded.isComplete ? DocumentReading::Whole : DocumentReading::Partial,
            document.text.GetSentCount()};
}

DocumentReading readMemoryFile(const DocumentParts& document, const Path& file)
{
    const int result = document.files.ReadTmx(file, newDocument);
    // A failed read may still have brought sentences. It is refused only if the document is empty,
    // otherwise it is Partial.
    if (result < 0 && document.text.IsEmpty())
        return {};
    return {result < 0 ? DocumentReading::Partial : DocumentReading::Whole, document.text.GetSentCount()};
}

// Whether translations would be written over.
bool hasTranslations(const CdataNBase& text, int firstSentence)
{
    for (int n = firstSentence; n <= text.GetSentCount(); ++n) {
        if (!text.GetText(atSentence(n), Side::Target).empty())
            return true;
    }
    return false;
}

int fillTranslations(const DocumentParts& document, int sentence, const Path& file, bool lineMode)
{
    // The question comes up only if something from this sentence on is translated already. A No
    // gives 0, which insertIntoDocument() treats as nothing done.
    if (hasTranslations(document.text, sentence) &&
        !CmsgApi::instance().Ask(nullptr, MessageId::AskReplaceTranslations, {file.filename()}))
        return 0;
    return document.files.InsertTextFile(file, atSentence(sentence), Side::Target, lineMode);
}

// Rather than the language of the source.
bool isMostlyTranslated(const CdataNBase& text)
{
    int translated = 0;
    for (int n = 1; n <= text.GetSentCount(); ++n)
        translated += !text.GetText(atSentence(n), Side::Target).empty();
    // More than half, without the rounding of a division: 3 of 5 gives 6 > 5 and counts, 2 of 4
    // gives 4 > 4 and does not. Without sentences it is 0 > 0, so the page keeps its language.
    return 2 * translated > text.GetSentCount();
}

bool writeText(const DocumentParts& document, const Path& file, const TextExport& form)
{
    std::string text = exportedText(document.text, form);
    // A page goes on naming the encoding that it was read in; now it has another.
    if (document.files.GetKind() == SourceKind::Html && !form.charset.empty())
        text = WithCharset(std::move(text), form.charset);
    // A page written as source keeps its language. Otherwise it gets that of the translation, so
    // an English source leads to "ja".
    if (document.files.GetKind() == SourceKind::Html && form.content != TextExport::Content::Source &&
        isMostlyTranslated(document.text))
        text = WithLanguage(text, document.text.isEnglishSource() ? "ja" : "en");
    // An error code converts to true on failure, so the negated test is the success. The export
    // has bare line feeds inside; they become CR LF just before writing.
    if (!platform::replaceFile(file, platform::withCrLf(text)))
        return true;
    CmsgApi::instance().Display(nullptr, ErrorBox | MessageKind::Beep, MessageId::FileNotSaved, {file});
    return false;
}

} // namespace

DocumentReading readDocument(const DocumentParts& document, const Path& file, OpenType type,
                             const Path& htmlCatalogue, bool lineMode)
{
    CdataNIo& files = document.files;
    int result = 0;
    // Work and memory files return from inside the switch because they can be Partial. The other
    // types leave a result for the test at the end, where negative means failure.
    switch (type) {
    case OpenType::PairFile:
        result = files.ReadPairFile(file, newDocument, PairForm::Pairs);
        break;
    case OpenType::CsvPairFile:
        result = files.ReadPairFile(file, newDocument, PairForm::Pairs, true);
        break;
    case OpenType::Html:
        result = importPage(files, file, htmlCatalogue, lineMode);
        break;
    case OpenType::Text:
    case OpenType::WorkText:
    case OpenType::Word: // as the text that was made of it
    case OpenType::Pdf:
    case OpenType::Rtf:
        result = files.InsertTextFile(file, newDocument, Side::Source, lineMode);
        break;
    case OpenType::WorkFileEd:
    case OpenType::WorkFileEz:
    case OpenType::WorkFileEr:
        return readWorkFile(document, file);
    case OpenType::MemoryFile:
        return readMemoryFile(document, file);
    default:
        refuse(file);
        return {};
    }
    std::error_code error;
    // A reader's success is not enough: a file with bytes that gave no text is refused, while an
    // empty file is Whole with 0 sentences. If the size cannot be read, file_size() returns the
    // largest value, and the file is refused too.
    const bool isRefused =
        result < 0 || (document.text.IsEmpty() && std::filesystem::file_size(file, error) > 0);
    return {isRefused ? DocumentReading::Refused : DocumentReading::Whole, document.text.GetSentCount()};
}

bool insertIntoDocument(const DocumentParts& document, int sentence, const Path& file, OpenType type,
                        bool lineMode)
{
    CdataNBase& text = document.text;
    const LineAddress after = atSentence(sentence);
    // Stays 1 for a translation text, which settles its own failure in its case. The other types
    // put their result here, and 0 or less means that nothing was inserted.
    int result = 1;
    switch (type) {
    case OpenType::PairFile:
    case OpenType::CsvPairFile:
        result = document.files.ReadPairFile(file, after, PairForm::Pairs, type == OpenType::CsvPairFile);
        break;
    case OpenType::Text:
        result = document.files.InsertTextFile(file, after, Side::Source, lineMode);
        break;
    case OpenType::MemoryFile: {
        // Its result does not tell whether anything came; what a damaged file still gave is kept.
        const int before = text.GetLineCount();
        (void)document.files.ReadTmx(file, after);
        // Counts the lines that came: from 10 to 14 gives 4, and an unchanged count gives 0, which
        // ends below as a failure.
        result = text.GetLineCount() - before;
        break;
    }
    case OpenType::TranslationText:
        if (fillTranslations(document, sentence, file, lineMode) <= 0)
            return false;
        break;
    default:
        refuse(file);
        return false;
    }
    if (result <= 0)
        return false;
    // The new sentences stand behind this one, so if it is empty on both sides it was just the
    // place to insert at and goes now. A translation text adds no sentences but fills this one, so
    // nothing is removed then. The count makes sure that the document is not left without a
    // sentence.
    const bool replaces = type != OpenType::TranslationText && text.GetSentCount() > 1 &&
                          text.GetText(after, Side::Source).empty() &&
                          text.GetText(after, Side::Target).empty();
    if (replaces)
        text.DeleteSent(after);
    return true;
}

bool writeDocument(const DocumentParts& document, const Path& file, OpenType type, const PageNames& page)
{
    using Content = TextExport::Content;
    switch (type) {
    case OpenType::WorkFileEd:
    case OpenType::WorkFileEz:
    case OpenType::WorkFileEr:
        // The work, pair and memory writers report success as 0, unlike writeText(), which returns
        // true.
        return SaveWorkFile(file, document.text, document.files, document.settings) == 0;
    case OpenType::PairFile:
    case OpenType::CsvPairFile:
        return document.files.ExportPairFile(file, 1, -1, type == OpenType::CsvPairFile) == 0;
    case OpenType::MemoryFile:
        return document.files.WriteTmx(file) == 0;
    case OpenType::SourceText:
        return writeText(document, file, {.content = Content::Source, .charset = page.charset});
    case OpenType::TranslationText:
        return writeText(document, file, {.content = Content::Translation, .charset = page.charset});
    case OpenType::Html:
    case OpenType::HtmlExport:
        // Only a plain text is escaped and wrapped in a new page. A document of another kind has
        // markup already, which would otherwise show up as text. Sentences without a translation
        // appear in the source language.
        return writeText(document, file,
                         {.content = Content::TranslationOrSource,
                          .html = document.files.GetKind() == SourceKind::Plain,
                          .title = page.title,
                          .charset = page.charset});
    default:
        refuse(file);
        return false;
    }
}

bool isWorkFile(OpenType type)
{
    // A new work file type must be added here and to the switches for reading and writing.
    return type == OpenType::WorkFileEd || type == OpenType::WorkFileEz || type == OpenType::WorkFileEr;
}
