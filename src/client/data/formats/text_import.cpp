// Plain text becomes sentences; what lies between them is kept in lines of its own, so that an export writes
// the page as it was.
#include "client/data/formats/importer.h"
#include "client/data/formats/insertion.h"
#include "client/data/formats/scanned_text.h"
#include "client/data/segmentation/abbreviations.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include <algorithm>

using namespace model;

namespace {

constexpr std::size_t ManySentences = 2000;

void showStatus(MessageId message, std::initializer_list<MessageArgument> arguments = {})
{
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, message, arguments);
}

} // namespace

// The language is that of the text, which for inserted translations is not the language of the
// document's source.
std::unique_ptr<CSegMgrBase> CdataNIo::makeSegmenter(bool english, SegmentOptions segmentation) const
{
    if (!english)
        return std::make_unique<CSegmentMgr_J>(segmentation);
    const platform::Path tables = options.installFolder / "ej" / "data";
    return std::make_unique<CSegmentMgr_E>(
        CAbbrevMgr::Shared(tables / "non_end_abbrev.tbl", tables / "gen_abbrev.tbl"), segmentation);
}

int CdataNIo::CountSegments(std::string_view text, bool lineMode)
{
    return static_cast<int>(segmentsOf(text, document.isEnglishSource(), lineMode).size());
}

std::vector<CSegPos> CdataNIo::segmentsOf(std::string_view text, bool english, bool lineMode) const
{
    // Without a table of tags the text is plain, so it is curly quotes in English that can change
    // lengths. The segments come back with places in the text given, not in the scanned one.
    ScannedText scanned({english, nullptr});
    scanned.append(text);
    const auto segmenter = makeSegmenter(english, {.lineMode = lineMode});
    segmenter->Segment(scanned.text());
    std::vector<CSegPos> segments = segmenter->takeSegments();
    scanned.restorePlaces(segments);
    return segments;
}

int CdataNIo::InsertTextFile(const platform::Path& file, LineAddress after, Side side, bool lineMode)
{
    std::string text;
    // Source text that is new, or goes into a plain document, is read with its quotes as they
    // stand, because the form on display is derived from it later. Everything else gets ASCII
    // quotes at once.
    const bool keepsOriginal = side != Side::Target && (after.n < 1 || kind == SourceKind::Plain);
    // There are two languages, so this is true exactly when the file is in English: an English
    // source for the source side, a Japanese one for the target side.
    const int result = readText(file, document.isEnglishSource() == (side != Side::Target), text,
                                keepsOriginal ? Quotes::AsWritten : Quotes::Ascii);
    if (result < 0)
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::TextImportFailed, {result});
    // Zero and errors are passed on without inserting anything; a message is shown for errors
    // only.
    return result <= 0 ? result : InsertText(text, after, side, lineMode);
}

// An address below 1 means a new text, which also turns the document's kind to plain. The result
// is negative if a work area has no room, 0 if nothing was inserted or the user declined, and for
// translations the number of segments.
int CdataNIo::InsertText(std::string_view text, LineAddress after, Side side, bool lineMode)
{
    const bool isNew = after.n < 1;
    if (isNew)
        kind = SourceKind::Plain;
    showStatus(MessageId::AnalysingText, {text.size()});
    const bool english = document.isEnglishSource() == (side != Side::Target);
    std::string piece; // a work area has no place for more
    if (document.isOneSentence()) {
        // The view now points into piece, which therefore has to live as long as the function uses
        // text.
        text = piece = JoinLines(std::string(text), english);
        if (side != Side::Target && !document.hasRoomForSource(text.size(), MaxSentenceLength))
            return -1;
    }
    std::vector<CSegPos> segments;
    // A work area holds one sentence, so the joined text is a single segment; one of blanks alone
    // gives none.
    if (!document.isOneSentence())
        segments = segmentsOf(text, english, lineMode);
    else if (!platform::trimText(text).empty())
        segments = {{.length = text.size()}};
    // Asks only if both the document and the insertion exceed the limit: 2001 sentences put into a
    // document of 2000 go in without a question.
    if (!isNew && document.GetSentCount() > int(ManySentences) && segments.size() > ManySentences &&
        !CmsgApi::instance().Ask(nullptr, MessageId::AskInsertManySentences,
                                 {document.GetSentCount(), segments.size()}))
        return 0;

    // Translations without a sentence stand at the end.
    Insertion insertion(document, side == Side::Target ? atLine(document.GetLineCount()) : after);
    int result = 0;
    if (side == Side::Target) {
        result = fillTargets(text, segments, insertion, after);
    } else {
        insertion.addSegments(text, segments, {.english = english, .dropsBlanks = english});
        result = insertion.finish();
    }
    if (insertion.wasCancelled())
        showStatus(MessageId::ImportCancelled);
    else if (result > 0)
        showStatus(MessageId::SentencesImported, {side == Side::Target ? result : insertion.sentenceCount()});
    else
        showStatus(isNew ? MessageId::NothingImported : MessageId::NothingInserted);
    return result;
}

// Each segment becomes the translation of the next sentence; behind the last sentence new ones are made.
int CdataNIo::fillTargets(std::string_view text, const std::vector<CSegPos>& segments, Insertion& insertion,
                          LineAddress first)
{
    constexpr std::uint16_t finished = SentenceFlag::Translated | SentenceFlag::TranslationLock;
    // A line address is turned into the number of its sentence. Anything below 1 becomes 1, so
    // translations for a new text begin with the first sentence.
    int sentence = first.numbering == Numbering::Sentence ? first.n : document.GetSentNo(first.n);
    sentence = std::max(sentence, 1);
    EscapeMarks marks(!document.isEnglishSource());
    document.ClearUndo();
    for (const CSegPos& segment : segments) {
        std::string target = marks.remove(text.substr(segment.start, segment.length));
        // In a page, the importer protects what looks like markup, since the inserted text is
        // plain.
        if (document.importer())
            target = document.importer()->InsertedText(target);
        const LineAddress line = atSentence(sentence++);
        // With 10 sentences and a start at 9, four segments replace the translations of 9 and 10
        // and then add 11 and 12.
        if (line.n <= document.GetSentCount()) {
            document.SetText(line, Side::Target, target, CdataNBase::Action::Continued);
            // Clears the bits that tell where the translation came from and keeps the sentence's
            // other flags.
            document.SetSentFlags(line, (document.GetSentFlags(line) & ~SentenceFlag::OriginMask) | finished,
                                  CdataNBase::Action::Continued);
        } else {
            insertion.add({.target = target, .flags = finished, .status = statusOf(segment)});
        }
    }
    document.ClearUndo(); // undoing the last of many would mislead
    // Lines were added only if there were segments, so back() is valid here. The text behind the
    // last one is kept as a line that is no sentence; if every segment found a sentence, it is
    // dropped.
    if (insertion.lineCount() > 0)
        insertion.addBreak(marks.remove(text.substr(segments.back().end())),
                           SentenceFlag::NotSentence | SentenceFlag::Translated);
    // Counts replaced and added translations alike.
    return static_cast<int>(segments.size());
}
