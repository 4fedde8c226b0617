/*
 * Reads text, line and pair files, checks that they are code page 932 and inserts their records
 * into the document. The file functions load and normalise a text, then pass it to the functions
 * that take text, which end in one common import step. That step creates an Insertion, lets a
 * callback add the records, finishes it and reports the outcome. Loaders return 1 to go on; 0 or a
 * negative value is handed straight to the caller.
 */
#include "client/data/formats/importer.h"

#include "client/data/formats/encoding.h"
#include "client/data/formats/insertion.h"
#include "client/data/formats/line_records.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"

#include <algorithm>

using namespace model;

namespace {

constexpr std::size_t CheckedChunk = 32767;
constexpr int MostInvalidChunks = 10;
constexpr std::size_t LongestExtension = 16;

// The number of pieces of the text that are not code page 932; 0 when it is all right.
int countInvalidChunks(std::string_view text, int most)
{
    // Counting stops as soon as the limit is passed, so the result is at most one above it: with a
    // limit of 10, 11 means "more than 10".
    int invalid = 0;
    while (!text.empty() && invalid <= most) {
        std::string_view chunk = text.substr(0, CheckedChunk);
        const SjisCheck check = IsSjisBoundary(chunk);
        // A chunk that ends between the two bytes of a character leaves the first byte to the next
        // chunk: 32766 bytes are taken and the character is checked whole. The last chunk is never
        // shortened, so each round removes something and the loop ends.
        if (check.valid && check.endsInLead && chunk.size() < text.size())
            chunk.remove_suffix(1);
        invalid += !check.valid;
        text.remove_prefix(chunk.size());
    }
    return invalid;
}

// Line files of another encoding are refused by their beginning.
bool acceptsText(std::string_view text)
{
    // Only the first 32767 bytes decide; damage further on does not refuse the text here.
    const bool isShiftJis = IsSjisBoundary(text.substr(0, CheckedChunk)).valid;
    if (!isShiftJis)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::NotShiftJis);
    return isShiftJis;
}

std::string extensionOf(const platform::Path& file)
{
    return platform::toCp932(platform::fromUtf8(file.extension().string())).text;
}

// True: the user has been told.
bool isTooLarge(std::error_code error, const platform::Path& file)
{
    // Any other error is left to the caller, who has to report it or return it.
    if (error != std::errc::file_too_large)
        return false;
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::DocumentTooLarge,
                                {file});
    return true;
}

} // namespace

void CdataNIo::Reset()
{
    kind = SourceKind::Plain;
    extension.clear();
    SetCataloguePath({});
}

void CdataNIo::SetSourceExt(std::string_view text)
{
    extension = platform::cutText(text, LongestExtension);
}

int CdataNIo::readText(const platform::Path& file, bool english, std::string& text, Quotes quotes)
{
    // The extension is set before the file is read, so it changes even when the import fails.
    SetSourceExt(extensionOf(file));
    std::string content;
    // A file that is too large has had its message and counts as refused, hence 0 and not the
    // negative value.
    if (const std::error_code error = ReadDocumentFile(file, content))
        return isTooLarge(error, file) ? 0 : CannotOpen;
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::BytesRead, {content.size()});
    const bool isWestern = english && options.eightBitConv;
    // In Western text the bytes from 0x80 are single letters, so a check for double-byte
    // characters would report errors that are none.
    const int invalid = isWestern ? 0 : countInvalidChunks(content, MostInvalidChunks);
    // More than 10 damaged chunks refuse the file outright; 1 to 10 leave the decision to the user
    // below.
    if (invalid > MostInvalidChunks) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::TooManyInvalidCharacters, {file});
        return 0;
    }
    if (invalid > 0 && !CmsgApi::instance().Ask(nullptr, MessageId::AskImportNotShiftJis, {file}))
        return 0;
    std::erase(content, '\0'); // it would end the text
    text = NormalizeText(content, english && quotes == Quotes::Ascii,
                         isWestern ? EightBit::Transliterate : EightBit::Japanese);
    return 1;
}

int CdataNIo::InsertLines(InsertForm form, std::string_view text, int after, Side side)
{
    // A plain line number selects the constructor without progress display, and the insertion then
    // counts lines: the result includes breaks, not just sentences.
    Insertion insertion(document, after);
    switch (form) {
    case InsertForm::SourceLines:
    case InsertForm::TargetLines:
        addLines(text, insertion, side);
        break;
    case InsertForm::Pairs:
        addAlternatingLines(text, insertion);
        break;
    case InsertForm::RunningText:
        insertion.addSegments(
            text, segmentsOf(text, document.isEnglishSource(), false),
            {.english = document.isEnglishSource(), .dropsBlanks = document.isEnglishSource()});
        break;
    }
    return insertion.finish();
}

int CdataNIo::LoadLineFile(const platform::Path& file, LineAddress after, Side side)
{
    std::string text;
    const int result = readLines(file, text);
    return result <= 0 ? result : LoadLines(text, after, side);
}

int CdataNIo::LoadLines(std::string_view text, LineAddress after, Side side)
{
    if (!acceptsText(text))
        return -1;
    return importRecords(text, after, [side](std::string_view lines, Insertion& insertion) {
        addLines(lines, insertion, side);
        // Every line is a valid record, so none is reported as left out.
        return std::size_t(0);
    });
}

int CdataNIo::ReadPairFile(const platform::Path& file, LineAddress after, PairForm form, bool csv)
{
    std::string text;
    const int result = readLines(file, text);
    // readLines has just set the extension; a pair file must not pass its own on to the document,
    // so it is cleared even after a failure.
    extension.clear();
    return result <= 0 ? result : ReadPairs(text, after, form, csv);
}

int CdataNIo::ReadPairs(std::string_view text, LineAddress after, PairForm form, bool csv)
{
    if (!acceptsText(text))
        return -1;
    const bool finished = form == PairForm::FinishedPairs;
    if (csv)
        return importRecords(text, after, [finished](std::string_view records, Insertion& insertion) {
            return addCsvPairs(records, insertion, finished);
        });
    // Markers are expected but the text does not begin with one. If the user does not cancel, the
    // lines are read as source and target in turn.
    const bool isOdd = form != PairForm::AlternatingLines && !text.empty() && !text.starts_with('-');
    if (isOdd && CmsgApi::instance().Ask(nullptr, MessageId::AskCancelOddPairFile)) {
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::ImportCancelled);
        return 0;
    }
    return importRecords(text, after, [=](std::string_view records, Insertion& insertion) {
        if (isOdd || form == PairForm::AlternatingLines)
            addAlternatingLines(records, insertion);
        else
            addPairs(records, insertion, finished);
        return std::size_t(0);
    });
}

int CdataNIo::readLines(const platform::Path& file, std::string& text)
{
    SetSourceExt(extensionOf(file));
    if (const std::error_code error = ReadDocumentFile(file, text)) {
        if (isTooLarge(error, file))
            return 0;
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotOpened);
        return CannotOpen;
    }
    // Each CR directly before an LF is dropped in place, so "a\r\nb" shrinks from 4 to 3 bytes; a
    // lone CR stays. The write position never overtakes the read position, so nothing unread is
    // overwritten.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] != '\r' || i + 1 == text.size() || text[i + 1] != '\n')
            text[kept++] = text[i];
    text.resize(kept);
    // A few damaged characters behind a good beginning are the user's choice.
    if (countInvalidChunks(std::string_view(text).substr(0, CheckedChunk), 0) == 0 &&
        countInvalidChunks(text, 0) > 0 &&
        !CmsgApi::instance().Ask(nullptr, MessageId::AskImportNotShiftJis, {file}))
        return 0;
    // A text whose very beginning is damaged gets here without a question; acceptsText refuses it
    // afterwards with its own message.
    return 1;
}

int CdataNIo::importRecords(std::string_view text, LineAddress after, const AddRecords& addRecords)
{
    CmsgApi& messages = CmsgApi::instance();
    // This has to come before the first record is added, because the insertion asks for the kind
    // to decide whether it is working inside a page.
    if (after.n < 1)
        kind = SourceKind::Plain;
    Insertion insertion(document, after);
    std::size_t malformed = 0;
    // If memory runs out, attempt takes the lines back and malformed stays 0.
    insertion.attempt([&] { malformed = addRecords(text, insertion); });
    // finish also removes the empty line of a new document, so the caret may be placed only after
    // it.
    const int result = insertion.finish();
    // The caret goes to the first new line or sentence: behind 5 that is 6, in a new document 1.
    if (PanePort* pane = document.linkedPane(); pane && result > 0)
        pane->SetCaretPos({{std::max(after.n, 0) + 1, after.numbering}});
    // Cancelling is tested first, since a cancelled import has a result of 0 and would otherwise
    // be reported as having nothing to import.
    if (insertion.wasCancelled())
        messages.Display(nullptr, MessageKind::StatusLine, MessageId::ImportCancelled);
    else if (malformed > 0)
        messages.Display(nullptr, MessageKind::Box | MessageKind::Warning, MessageId::RecordsLeftOut,
                         {insertion.sentenceCount(), malformed});
    else if (result > 0)
        messages.Display(nullptr, MessageKind::StatusLine, MessageId::SentencesImported,
                         {insertion.sentenceCount()});
    else
        messages.Display(nullptr, MessageKind::StatusLine, MessageId::NothingToImport);
    return result;
}
